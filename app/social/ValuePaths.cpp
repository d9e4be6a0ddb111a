#include "social/ValuePaths.h"

#include <iomanip>
#include <sstream>

namespace WhApp::Social {

namespace {

std::string withDecimals(double number, int decimals) {
    std::ostringstream text;
    text.imbue(std::locale::classic());
    text << std::fixed << std::setprecision(decimals) << number;
    return text.str();
}

// The value's own map, to be changed in place. A value of another kind becomes an empty map.
ValueMap& mapOf(Value& value) {
    if (!std::holds_alternative<ValueMap>(value.data())) value = ValueMap();
    return const_cast<ValueMap&>(value.asMap());
}

Value& placeOf(Value& root, const Texts& keys) {
    Value* place = &root;
    for (const std::string& key : keys) place = &mapOf(*place)[key];
    return *place;
}

}  // namespace

Texts StringUtils::split(std::string_view text, std::string_view separator) {
    Texts pieces;
    for (std::size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::string StringUtils::toString(float number) {
    return withDecimals(number, 7);
}

std::string StringUtils::toString(double number) {
    return withDecimals(number, 16);
}

const Value& ValueGetter::get(const Value& root, const Texts& keys) {
    static const Value nothing;
    const Value* value = &root;
    for (const std::string& key : keys) {
        const auto found = value->asMap().find(key);
        if (found == value->asMap().end()) return nothing;
        value = &found->second;
    }
    return *value;
}

const Value& ValueGetter::get(const Value& root, std::string_view path) {
    return get(root, StringUtils::split(path, "/"));
}

std::int64_t ValueGetter::getLong(const Value& root, std::string_view path) {
    const Value& value = get(root, path);
    // A double's own text may have an exponent.
    const double* number = std::get_if<double>(&value.data());
    const std::string text = number ? StringUtils::toString(*number) : value.asString();
    return std::strtoll(text.c_str(), nullptr, 10);
}

void ValueSetter::put(Value& root, std::string_view path, Value value) {
    placeOf(root, StringUtils::split(path, "/")) = std::move(value);
}

void ValueSetter::clear(Value& root, std::string_view path) {
    Texts keys = StringUtils::split(path, "/");
    const std::string last = keys.back();
    keys.pop_back();
    if (ValueGetter::get(root, keys).asMap().contains(last)) mapOf(placeOf(root, keys)).erase(last);
}

PathBuilder& PathBuilder::append(std::string_view segment) {
    path_.append(separator_).append(segment);
    return *this;
}

PathBuilder& PathBuilder::setSeprator(std::string_view separator) {
    separator_ = separator;
    return *this;
}

}  // namespace WhApp::Social
