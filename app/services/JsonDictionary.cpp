/*
 * Gives read access to parsed JSON, and turns string maps into JSON and back. A dictionary is a
 * share in the whole document plus a pointer to one value in it, so dictionaries taken from it
 * stay valid after their parent is gone. Lookups go through find() and element(), which give null
 * for what is absent, and the small helpers turn null or a wrong type into a default. A getter can
 * therefore be called on a missing part or after a failed parse.
 */
#include "services/JsonDictionary.h"

#include <rapidjson/document.h>
#include <rapidjson/prettywriter.h>
#include <span>

namespace WhApp::Services {

namespace {

// Iterative, so that a deeply nested document from outside can't exhaust the stack.
constexpr unsigned ParseFlags = rapidjson::kParseDefaultFlags | rapidjson::kParseIterativeFlag;

// A value may be null, for a member that is absent.
std::string textOf(const rapidjson::Value* value) {
    return value && value->IsString() ? value->GetString() : "";  // ends at the first NUL
}
// Negative numbers wrap to unsigned and come back when the caller casts to int: -5 becomes 2^64 -
// 5 and then -5 again. A number written as 3.0 is a double to RapidJSON and gives the default.
std::uint64_t wholeOf(const rapidjson::Value* value, std::uint64_t otherwise) {
    if (value && value->IsUint64()) return value->GetUint64();
    return value && value->IsInt64() ? std::uint64_t(value->GetInt64()) : otherwise;
}
// The span points into the document, so it must not outlive it.
std::span<const rapidjson::Value> elementsOf(const rapidjson::Value* value) {
    if (!value || !value->IsArray()) return {};
    return {value->Begin(), value->Size()};
}

}  // namespace

bool JsonDictionary::initWithDescription(std::string_view json) {
    auto document = std::make_shared<rapidjson::Document>();
    document->Parse<ParseFlags>(json.data(), json.size());
    const bool parsed = !document->HasParseError();
    // Taken before the document is moved away in the next line. After a failed parse both are
    // null, so nothing of an earlier text remains.
    value_ = parsed ? document.get() : nullptr;
    document_ = parsed ? std::move(document) : nullptr;
    return parsed;
}

const rapidjson::Value* JsonDictionary::find(std::string_view name) const {
    // RapidJSON allows a member search on objects only, so arrays and plain values are turned away
    // first.
    if (!value_ || !value_->IsObject()) return nullptr;
    // The key refers to the caller's characters without copying them, which is enough as it is
    // used only within this call.
    const rapidjson::Value key(rapidjson::StringRef(name.data(), name.size()));
    const auto member = value_->FindMember(key);
    return member == value_->MemberEnd() ? nullptr : &member->value;
}
const rapidjson::Value* JsonDictionary::element(std::string_view name, int index) const {
    const auto elements = elementsOf(find(name));
    return index >= 0 && std::size_t(index) < elements.size() ? &elements[std::size_t(index)] : nullptr;
}

bool JsonDictionary::hasMember(std::string_view name) const {
    // A member whose value is a JSON null counts as present.
    return find(name);
}
std::string JsonDictionary::getItemStringValue(std::string_view name) const {
    return textOf(find(name));
}
int JsonDictionary::getItemIntValue(std::string_view name, int otherwise) const {
    // Keeps the low 32 bits of a larger number: 4294967297 gives 1. A negative default survives
    // the trip through the unsigned type.
    return int(wholeOf(find(name), std::uint64_t(otherwise)));
}
std::uint64_t JsonDictionary::getItemInt64Value(std::string_view name, std::uint64_t otherwise) const {
    return wholeOf(find(name), otherwise);
}
bool JsonDictionary::getItemBoolvalue(std::string_view name, bool otherwise) const {
    const auto* value = find(name);
    // The default is for an absent member only. One that is present but isn't a JSON true, such as
    // 1 or "true", gives false.
    return value ? value->IsTrue() : otherwise;
}
double JsonDictionary::getItemDoubleValue(std::string_view name, double otherwise) const {
    const auto* value = find(name);
    return value && value->IsNumber() ? value->GetDouble() : otherwise;
}
float JsonDictionary::getItemFloatValue(std::string_view name, float otherwise) const {
    return static_cast<float>(getItemDoubleValue(name, otherwise));
}
JsonDictionary JsonDictionary::getSubDictionary(std::string_view name) const {
    // An absent member gives an empty dictionary, so calls can be chained: the default of the last
    // getter then comes through.
    return {document_, find(name)};
}

int JsonDictionary::getArrayItemCount(std::string_view name) const {
    // Zero for an empty array, an absent member and one that is no array alike.
    return int(elementsOf(find(name)).size());
}
JsonDictionary JsonDictionary::getSubItemFromArray(std::string_view name, int index) const {
    return {document_, element(name, index)};
}
std::string JsonDictionary::getSubStringFromArray(std::string_view name, int index) const {
    return textOf(element(name, index));
}
int JsonDictionary::getSubIntFromArray(std::string_view name, int index) const {
    return int(wholeOf(element(name, index), 0));
}

std::vector<JsonDictionary> JsonDictionary::getItems(std::string_view name) const {
    std::vector<JsonDictionary> items;
    for (const rapidjson::Value& value : elementsOf(find(name))) items.push_back({document_, &value});
    return items;
}
std::vector<std::string> JsonDictionary::getStrings(std::string_view name) const {
    std::vector<std::string> items;
    // An element that is no string becomes an empty one and isn't skipped, so positions match
    // those in the array.
    for (const rapidjson::Value& value : elementsOf(find(name))) items.push_back(textOf(&value));
    return items;
}
std::vector<int> JsonDictionary::getInts(std::string_view name) const {
    std::vector<int> items;
    // Keeps positions in the same way: [1, "x", 3] gives 1, 0, 3.
    for (const rapidjson::Value& value : elementsOf(find(name))) items.push_back(int(wholeOf(&value, 0)));
    return items;
}
// Flattens [{"name": "a", "value": "1"}] into a map from "a" to "1". Of two items with the same
// name the later one wins, and items without a name end up under the empty key.
std::map<std::string, std::string> JsonDictionary::getAttributes(std::string_view name) const {
    std::map<std::string, std::string> attributes;
    for (const JsonDictionary& item : getItems(name))
        attributes[item.getItemStringValue("name")] = item.getItemStringValue("value");
    return attributes;
}

std::string JsonDictionary::serilizeMapToJsonString(const std::map<std::string, std::string>& map) {
    rapidjson::StringBuffer text;
    rapidjson::Writer<rapidjson::StringBuffer> writer(text);
    writer.StartObject();
    for (const auto& [key, value] : map) {
        // Keys and values are passed as C strings, so each ends at its first NUL. The members come
        // out in the map's sorted order.
        writer.Key(key.c_str());
        writer.String(value.c_str());
    }
    writer.EndObject();
    return text.GetString();
}
std::map<std::string, std::string> JsonDictionary::deserilizeJsonStringPropertiesToMap(std::string_view json) {
    std::map<std::string, std::string> map;
    JsonDictionary dictionary;
    // A successful parse may also yield an array or a plain value, which has no members to walk
    // through.
    if (!dictionary.initWithDescription(json) || !dictionary.value_->IsObject()) return map;
    for (const auto& member : dictionary.value_->GetObject()) {
        // Other types are left out, not converted: {"a": "1", "b": 2} gives only "a".
        if (member.value.IsString()) map[textOf(&member.name)] = textOf(&member.value);
    }
    return map;
}
std::string JsonDictionary::getFirstResultJsonFromArrayJson(std::string_view json, std::string_view name) {
    JsonDictionary dictionary;
    // The result needn't be checked, since after a failed parse element() finds nothing and the
    // answer is empty.
    dictionary.initWithDescription(json);
    const auto* first = dictionary.element(name, 0);
    if (!first) return "";
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(text);
    // Writes the first element back as indented JSON, whatever its type, so a string keeps its
    // quotes.
    first->Accept(writer);
    return text.GetString();
}

}  // namespace WhApp::Services
