// A value of any of the kinds that property lists know.
#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

class Value;
using ValueList = std::vector<Value>;
using ValueMap = std::map<std::string, Value, std::less<>>;
using IntValueMap = std::map<int, Value>;

// Conversions never fail: null gives false, 0 and ""; containers give "" and 0; a text is false only
// when it is "0", "false" or empty.
class Value {
public:
    using Data = std::variant<std::monostate, unsigned char, int, unsigned, float, double, bool, std::string, ValueList,
                              ValueMap, IntValueMap>;
    Value() = default;
    Value(unsigned char v) : data_(v) {}
    Value(int v) : data_(v) {}
    Value(unsigned v) : data_(v) {}
    Value(float v) : data_(v) {}
    Value(double v) : data_(v) {}
    Value(bool v) : data_(v) {}
    Value(const char* v) : data_(std::string(v)) {}
    Value(std::string v) : data_(std::move(v)) {}
    Value(ValueList v) : data_(std::move(v)) {}
    Value(ValueMap v) : data_(std::move(v)) {}
    Value(IntValueMap v) : data_(std::move(v)) {}

    const Data& data() const { return data_; }
    bool isNull() const { return data_.index() == 0; }
    bool operator==(const Value& o) const;
    int asInt() const;
    float asFloat() const;
    double asDouble() const;
    bool asBool() const;
    std::string asString() const;
    const ValueList& asList() const;  // empty for other kinds
    const ValueMap& asMap() const;
    std::string description() const;  // over several lines

private:
    Data data_;
};

// XML property lists. Reading a broken one answers an empty map.
ValueMap readPropertyList(std::string_view path);
ValueMap parsePropertyList(std::string_view xml);
std::string toPropertyList(const ValueMap& map);
bool writePropertyList(const std::string& file, const ValueMap& map);

}  // namespace engine
