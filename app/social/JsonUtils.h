// JSON text to values and back. A whole number beyond 32 bits becomes its decimal text, so ids stay exact.
#pragma once

#include "common/WhApp.h"

#include <rapidjson/fwd.h>

namespace WhApp::Social {

class JsonUtils {
public:
    static Value parse(const std::string& text, bool* parsed = nullptr);  // null when it isn't JSON
    static bool parse(const std::string& text, ValueMap& map);            // only an object replaces the map
    static Value json2Value(const rapidjson::Value& json);
    static std::string toJsonString(const Value& value);  // without white space
};

}  // namespace WhApp::Social
