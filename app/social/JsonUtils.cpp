/*
 * Turns JSON text into the app's values and back by way of rapidjson. Reading parses the whole
 * text, refuses what is nested too deeply, and only then converts it by recursion in json2Value.
 * Writing walks the value with a visitor that picks one write overload for each kind of data and
 * calls itself for the elements of lists and maps.
 */
#include "social/JsonUtils.h"

#include "social/ValuePaths.h"

#include <rapidjson/document.h>
#include <rapidjson/writer.h>

namespace WhApp::Social {

namespace {

// Values are copied and freed by recursion, so a document from outside mustn't choose their depth.
constexpr int DeepestNesting = 100;

// The outermost value has depth 0, so 101 arrays inside one another still pass and 102 don't. The
// check stops at the first value beyond the limit, which bounds its own recursion too.
bool isTooDeep(const rapidjson::Value& json, int depth = 0) {
    if (depth > DeepestNesting) return true;
    if (json.IsArray())
        for (const auto& element : json.GetArray())
            if (isTooDeep(element, depth + 1)) return true;
    if (json.IsObject())
        for (const auto& member : json.GetObject())
            if (isTooDeep(member.value, depth + 1)) return true;
    return false;
}

std::string textOf(const rapidjson::Value& json) {
    // The length is passed along because a JSON string may contain a zero character, where a plain
    // C string would end.
    return {json.GetString(), json.GetStringLength()};
}

// Writes each kind of value.
class ValueJsonStringVisitor {
public:
    explicit ValueJsonStringVisitor(rapidjson::StringBuffer& text) : writer_(text) {}

    void visit(const Value& value) {
        std::visit([this](const auto& data) { write(data); }, value.data());
    }

private:
    void write(std::monostate) { writer_.Null(); }
    // A bool is also std::integral, but the overload that is no template wins, so it is written as
    // true or false and not as 1 or 0.
    void write(bool truth) { writer_.Bool(truth); }
    void write(std::integral auto number) { writer_.Int64(number); }
    void write(const std::string& text) { writer_.String(text.data(), rapidjson::SizeType(text.size())); }
    void write(const ValueMap& map) { visitMap(map); }
    void write(const IntValueMap& map) { visitMap(map); }

    void write(std::floating_point auto number) {
        // JSON has no infinity and no NaN, so these become null.
        const std::string text = std::isfinite(number) ? StringUtils::toString(number) : "null";
        writer_.RawValue(text.data(), text.size(), rapidjson::kNumberType);
    }

    void write(const ValueList& list) {
        writer_.StartArray();
        for (const Value& element : list) visit(element);
        writer_.EndArray();
    }

    template <class Map>
    void visitMap(const Map& map) {
        writer_.StartObject();
        for (const auto& [key, value] : map) {
            // Names in JSON must be strings, so an integer key such as 7 is written as "7".
            write(Value(key).asString());
            visit(value);
        }
        writer_.EndObject();
    }

    rapidjson::Writer<rapidjson::StringBuffer> writer_;
};

}  // namespace

Value JsonUtils::parse(const std::string& text, bool* parsed) {
    rapidjson::Document document;
    // The iterative parser keeps its state off the call stack, so deeply nested text can't exhaust
    // it before isTooDeep has had a look.
    document.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
    const bool isJson = !document.HasParseError() && !isTooDeep(document);
    if (parsed) *parsed = isJson;
    return isJson ? json2Value(document) : Value();
}

bool JsonUtils::parse(const std::string& text, ValueMap& map) {
    bool parsed = false;
    const Value value = parse(text, &parsed);
    // The result tells only whether the text was JSON: "[1]" gives true and leaves the map as it
    // was.
    if (std::holds_alternative<ValueMap>(value.data())) map = value.asMap();
    return parsed;
}

Value JsonUtils::json2Value(const rapidjson::Value& json) {
    if (json.IsObject()) {
        ValueMap map;
        // When a name occurs twice, the later member wins.
        for (const auto& member : json.GetObject()) map[textOf(member.name)] = json2Value(member.value);
        return map;
    }
    if (json.IsArray()) {
        ValueList list;
        for (const auto& element : json.GetArray()) list.push_back(json2Value(element));
        return list;
    }
    if (json.IsString()) return textOf(json);
    if (json.IsBool()) return json.GetBool();
    // The order matters, as the narrowest type has to be asked first: 2147483647 stays an int,
    // while 2147483648 fails this test and becomes the text "2147483648".
    if (json.IsInt()) return json.GetInt();
    if (json.IsInt64()) return std::to_string(json.GetInt64());
    if (json.IsUint64()) return std::to_string(json.GetUint64());
    if (json.IsNumber()) return json.GetDouble();
    return {};
}

std::string JsonUtils::toJsonString(const Value& value) {
    rapidjson::StringBuffer text;
    ValueJsonStringVisitor(text).visit(value);
    return {text.GetString(), text.GetSize()};
}

}  // namespace WhApp::Social
