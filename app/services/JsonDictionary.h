// Reads a JSON object by the names of its members. A member that is absent, or of another kind than was
// asked for, gives the default: content also comes from a server, so nothing about it is certain.
//
//     for (const JsonDictionary& item : json.getItems("objectList")) add(item.getItemStringValue("name"));
#pragma once

#include "common/WhApp.h"

#include <rapidjson/fwd.h>
#include <cstdint>

namespace WhApp::Services {

// A small handle. What it reads from is shared, so a nested dictionary may outlive the one it came from.
class JsonDictionary {
public:
    JsonDictionary() = default;
    explicit JsonDictionary(const rapidjson::Value& value) : value_(&value) {}  // which has to outlive it

    bool initWithDescription(std::string_view json);  // false, and empty, when it doesn't parse

    bool hasMember(std::string_view name) const;
    std::string getItemStringValue(std::string_view name) const;
    int getItemIntValue(std::string_view name, int otherwise = 0) const;
    std::uint64_t getItemInt64Value(std::string_view name, std::uint64_t otherwise = 0) const;
    bool getItemBoolvalue(std::string_view name, bool otherwise = false) const;  // present, but not `true`: false
    double getItemDoubleValue(std::string_view name, double otherwise = 0) const;
    float getItemFloatValue(std::string_view name, float otherwise = 0) const;
    JsonDictionary getSubDictionary(std::string_view name) const;

    int getArrayItemCount(std::string_view name) const;
    JsonDictionary getSubItemFromArray(std::string_view name, int index) const;
    std::string getSubStringFromArray(std::string_view name, int index) const;
    int getSubIntFromArray(std::string_view name, int index) const;
    // A whole array at once.
    std::vector<JsonDictionary> getItems(std::string_view name) const;
    std::vector<std::string> getStrings(std::string_view name) const;
    std::vector<int> getInts(std::string_view name) const;
    // An array of objects that each hold a "name" and a "value"; the last of a repeated name counts.
    std::map<std::string, std::string> getAttributes(std::string_view name = "attributes") const;

    static std::string serilizeMapToJsonString(const std::map<std::string, std::string>& map);
    // Only the members that are texts.
    static std::map<std::string, std::string> deserilizeJsonStringPropertiesToMap(std::string_view json);
    // The first element of an array, as indented text.
    static std::string getFirstResultJsonFromArrayJson(std::string_view json, std::string_view name);

private:
    JsonDictionary(std::shared_ptr<const rapidjson::Document> document, const rapidjson::Value* value)
        : document_(std::move(document)), value_(value) {}
    const rapidjson::Value* find(std::string_view name) const;  // null when absent
    const rapidjson::Value* element(std::string_view name, int index) const;

    std::shared_ptr<const rapidjson::Document> document_;
    const rapidjson::Value* value_ = nullptr;
};

}  // namespace WhApp::Services
