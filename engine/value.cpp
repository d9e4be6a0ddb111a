/*
 * Converts a `Value` from one kind to another, into text for people to read, and to and from XML
 * property lists. Reading goes from the parsed document through `dictionary` and `fromElement`,
 * which call each other for what is nested; writing mirrors this with `appendDictionary` and
 * `appendValue`. Nothing here reports a wrong kind: a conversion without a sensible answer gives
 * 0, an empty text or an empty container.
 */
#include "engine/value.h"

#include "engine/files.h"
#include "engine/system.h"

#include <tinyxml2.h>

#include <algorithm>
#include <charconv>
#include <limits>
#include <type_traits>

#include <cstdlib>
#include <cstring>

namespace engine {
namespace {

template <class T>
std::string numberText(T number) {
    // Enough for the longest `double` or 64-bit integer. `to_chars` writes no closing zero, so the
    // text ends at the pointer it returns.
    char text[32];
    return {text, std::to_chars(text, text + sizeof text, number).ptr};
}

// The nearest number of the wanted kind.
template <class To>
To clamped(double number) {
    // Only a NaN differs from itself. `clamp` would let it through, and casting it to an integer
    // is undefined.
    if (number != number) return 0;
    // 3000000000 becomes 2147483647 for an `int`, and 2.9 becomes 2, as the cast cuts off the
    // fraction.
    return To(std::clamp(number, double(std::numeric_limits<To>::min()), double(std::numeric_limits<To>::max())));
}

// Text counts as far as it reads as a number: "12px" is 12 and "abc" is 0. A true is 1; containers
// and null are 0.
struct ToNumber {
    double operator()(const std::string& text) const { return std::strtod(text.c_str(), nullptr); }
    template <class T>
    double operator()(const T& data) const {
        if constexpr (std::is_arithmetic_v<T>)
            return data;
        else
            return 0;
    }
};

template <class T>
const T& containerOr(const Value::Data& data) {
    // The result is a reference, so the empty container must outlive the call. There is one for
    // each type, shared by all callers.
    static const T none;
    const T* found = std::get_if<T>(&data);
    return found ? *found : none;
}

// With the overload for `int` below, one template can serve maps with either kind of key.
std::string keyText(const std::string& key) {
    return key;
}
std::string keyText(int key) {
    return std::to_string(key);
}

void describe(const Value& value, int depth, std::string& out);

template <class Entries>
void describeEntries(const Entries& entries, char open, char close, int depth, std::string& out) {
    out += open;
    out += '\n';
    for (const auto& entry : entries) {
        // Four blanks a level. The caller has already written what stands before the opening
        // bracket, so a nested container opens on the line of its key.
        out.append(std::size_t(depth + 1) * 4, ' ');
        if constexpr (std::is_same_v<Entries, ValueList>) {
            describe(entry, depth + 1, out);
        } else {
            out += keyText(entry.first) + ": ";
            describe(entry.second, depth + 1, out);
        }
        out += '\n';
    }
    out.append(std::size_t(depth) * 4, ' ');
    out += close;
}

// Strings appear without quotes or escapes, so the result can't be parsed back reliably.
void describe(const Value& value, int depth, std::string& out) {
    if (const auto* list = std::get_if<ValueList>(&value.data()))
        describeEntries(*list, '[', ']', depth, out);
    else if (const auto* map = std::get_if<ValueMap>(&value.data()))
        describeEntries(*map, '{', '}', depth, out);
    else if (const auto* ints = std::get_if<IntValueMap>(&value.data()))
        describeEntries(*ints, '{', '}', depth, out);
    else if (value.isNull())
        out += "null";
    else
        out += value.asString();
}

}  // namespace

bool Value::operator==(const Value& o) const {
    // Compares the kind as well: an integer 1 and a floating-point 1 are not equal.
    return data_ == o.data_;
}
int Value::asInt() const {
    return clamped<int>(asDouble());
}
float Value::asFloat() const {
    return float(asDouble());
}
double Value::asDouble() const {
    return std::visit(ToNumber(), data_);
}

bool Value::asBool() const {
    // Text isn't read as a number here: anything but these two exact words is true, even an empty
    // string or "0.0".
    if (const auto* text = std::get_if<std::string>(&data_)) return *text != "0" && *text != "false";
    return asDouble() != 0;
}

std::string Value::asString() const {
    // `bool` is an arithmetic type too, so its branch has to come before the general one.
    // Containers and null give an empty string.
    return std::visit(
        [](const auto& data) -> std::string {
            using T = std::decay_t<decltype(data)>;
            if constexpr (std::is_same_v<T, std::string>)
                return data;
            else if constexpr (std::is_same_v<T, bool>)
                return data ? "true" : "false";
            else if constexpr (std::is_same_v<T, unsigned char>)
                return numberText(int(data));
            else if constexpr (std::is_arithmetic_v<T>)
                return numberText(data);
            else
                return {};
        },
        data_);
}

// Refers into this value, or to a shared empty list if it holds something else, so the reference
// mustn't outlive the value or a change to it.
const ValueList& Value::asList() const {
    return containerOr<ValueList>(data_);
}
const ValueMap& Value::asMap() const {
    return containerOr<ValueMap>(data_);
}

std::string Value::description() const {
    std::string out;
    describe(*this, 0, out);
    return out;
}

// --- property lists ---------------------------------------------------------------------------------

namespace {

Value fromElement(const tinyxml2::XMLElement& element);

// Pairs each key with the element after it. If that is another key, the first had no value and is
// left out: key a, key b, string x gives only b. A key at the very end is dropped, and of two
// equal keys the later wins.
ValueMap dictionary(const tinyxml2::XMLElement& element) {
    ValueMap map;
    const tinyxml2::XMLElement* key = element.FirstChildElement("key");
    while (key) {
        const tinyxml2::XMLElement* value = key->NextSiblingElement();
        if (!value) break;
        if (std::strcmp(value->Name(), "key") != 0) map[key->GetText() ? key->GetText() : ""] = fromElement(*value);
        key = std::strcmp(value->Name(), "key") == 0 ? value : value->NextSiblingElement("key");
    }
    return map;
}

Value fromElement(const tinyxml2::XMLElement& element) {
    const std::string_view kind = element.Name();
    // An element without text gives a null pointer, which a string can't be made from.
    const char* text = element.GetText() ? element.GetText() : "";
    if (kind == "dict") return dictionary(element);
    if (kind == "array") {
        ValueList list;
        for (auto* item = element.FirstChildElement(); item; item = item->NextSiblingElement())
            list.push_back(fromElement(*item));
        return list;
    }
    // Goes through `Value` for its lenient reading: a number too large for an `int` ends at the
    // limit, and text that is no number gives 0.
    if (kind == "integer") return Value(std::string(text)).asInt();
    if (kind == "real") return Value(std::string(text)).asDouble();
    if (kind == "true") return true;
    if (kind == "false") return false;
    return std::string(text);  // string, date, data
}

void appendEscaped(std::string_view text, std::string& out) {
    // A reader drops text that is nothing but blanks, and turns a carriage return into a line end.
    const bool blank = text.find_first_not_of(" \t\r\n") == std::string_view::npos;
    // Two blanks become "&#32;&#32;", which a reader keeps. Only blanks and carriage returns are
    // written by number, so the bytes of a UTF-8 letter pass through unchanged.
    for (char c : text) {
        if (c == '&')
            out += "&amp;";
        else if (c == '<')
            out += "&lt;";
        else if (c == '>')
            out += "&gt;";
        else if (c == '\r' || blank)
            out += "&#" + std::to_string(int(c)) + ";";
        else
            out += c;
    }
}

void appendElement(std::string_view name, std::string_view text, std::string& out) {
    out.append("<").append(name).append(">");
    appendEscaped(text, out);
    out.append("</").append(name).append(">\n");
}

void appendValue(const Value& value, std::string& out);

template <class Map>
void appendDictionary(const Map& map, std::string& out) {
    out += "<dict>\n";
    for (const auto& [key, value] : map) {
        // A property list has no null, so the key goes too. Integer keys are written as text and
        // come back as strings.
        if (value.isNull()) continue;
        appendElement("key", keyText(key), out);
        appendValue(value, out);
    }
    out += "</dict>\n";
}

void appendValue(const Value& value, std::string& out) {
    // `bool` is an integral type as well, so it must be caught before the integers. A null in a
    // list ends up as an empty string, which keeps the items after it in their places.
    std::visit(
        [&](const auto& data) {
            using T = std::decay_t<decltype(data)>;
            if constexpr (std::is_same_v<T, ValueMap> || std::is_same_v<T, IntValueMap>) {
                appendDictionary(data, out);
            } else if constexpr (std::is_same_v<T, ValueList>) {
                out += "<array>\n";
                for (const Value& item : data) appendValue(item, out);
                out += "</array>\n";
            } else if constexpr (std::is_same_v<T, bool>) {
                out += data ? "<true/>\n" : "<false/>\n";
            } else if constexpr (std::is_floating_point_v<T>) {
                appendElement("real", value.asString(), out);
            } else if constexpr (std::is_integral_v<T>) {
                appendElement("integer", value.asString(), out);
            } else {
                appendElement("string", value.asString(), out);
            }
        },
        value.data());
}

}  // namespace

// Broken XML, a missing root and an empty dictionary all give the same empty map. The values are
// copied out, since the elements die with the document.
ValueMap parsePropertyList(std::string_view xml) {
    tinyxml2::XMLDocument document;
    if (document.Parse(xml.data(), xml.size()) != tinyxml2::XML_SUCCESS) return {};
    const tinyxml2::XMLElement* root = document.FirstChildElement("plist");
    const tinyxml2::XMLElement* map = root ? root->FirstChildElement("dict") : nullptr;
    return map ? dictionary(*map) : ValueMap();
}

// A file that can't be read looks just like an empty list to the caller.
ValueMap readPropertyList(std::string_view path) {
    const std::optional<std::string> text = files().read(path);
    return text ? parsePropertyList(*text) : ValueMap();
}

std::string toPropertyList(const ValueMap& map) {
    std::string out = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<plist version=\"1.0\">\n";
    appendDictionary(map, out);
    out += "</plist>\n";
    return out;
}

// The whole text is built before the file is touched.
bool writePropertyList(const std::string& file, const ValueMap& map) {
    return files().write(file, toPropertyList(map));
}

}  // namespace engine
