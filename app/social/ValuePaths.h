// Nested values, read and written by paths of map keys: "profiles/4/score". Numbers that a value can't hold
// exactly, or that must keep their form, are kept as text.
#pragma once

#include "common/Utilities.h"

namespace WhApp::Social {

using Texts = std::vector<std::string>;

class StringUtils {
public:
    static Texts split(std::string_view text, std::string_view separator);  // keeps empty pieces
    static std::string join(const Texts& texts, std::string_view separator) {
        return Utilities::convertStringListToString(texts, separator);
    }
    static std::string toString(int number) { return std::to_string(number); }
    static std::string toString(std::int64_t number) { return std::to_string(number); }
    static std::string toString(float number);   // with 7 decimals
    static std::string toString(double number);  // with 16
    static std::string toString(bool truth) { return truth ? "1" : "0"; }
};

// A path that leads nowhere reads as null, false, 0 or "".
class ValueGetter {
public:
    static const Value& get(const Value& root, const Texts& keys);
    static const Value& get(const Value& root, std::string_view path);
    static bool getBool(const Value& root, std::string_view path) { return get(root, path).asBool(); }
    static int getInt(const Value& root, std::string_view path) { return get(root, path).asInt(); }
    static std::int64_t getLong(const Value& root, std::string_view path);
    static float getFloat(const Value& root, std::string_view path) { return get(root, path).asFloat(); }
    static double getDouble(const Value& root, std::string_view path) { return get(root, path).asDouble(); }
    static std::string getString(const Value& root, std::string_view path) { return get(root, path).asString(); }
};

class ValueSetter {
public:
    // Makes the maps on the way, also in the place of values of another kind.
    template <class T>
    static void set(Value& root, std::string_view path, const T& value) {
        if constexpr (std::is_same_v<T, std::int64_t> || std::is_floating_point_v<T>)
            put(root, path, StringUtils::toString(value));
        else
            put(root, path, value);
    }
    static void clear(Value& root, std::string_view path);

private:
    static void put(Value& root, std::string_view path, Value value);
};

class PathBuilder {
public:
    explicit PathBuilder(std::string_view root) : path_(root) {}
    static PathBuilder create(std::string_view root) { return PathBuilder(root); }
    PathBuilder& append(std::string_view segment);
    PathBuilder& setSeprator(std::string_view separator);
    std::string build() const { return path_; }

private:
    std::string path_, separator_ = "/";
};

// The base of classes that are one nested value.
class ValueTree {
public:
    Value& getValue() { return value_; }
    const Value& getValue() const { return value_; }
    bool hasProperty(std::string_view path) const { return !get(path).isNull(); }
    const Value& get(std::string_view path) const { return ValueGetter::get(value_, path); }
    bool getBool(std::string_view path) const { return ValueGetter::getBool(value_, path); }
    int getInt(std::string_view path) const { return ValueGetter::getInt(value_, path); }
    std::int64_t getLong(std::string_view path) const { return ValueGetter::getLong(value_, path); }
    float getFloat(std::string_view path) const { return ValueGetter::getFloat(value_, path); }
    double getDouble(std::string_view path) const { return ValueGetter::getDouble(value_, path); }
    std::string getString(std::string_view path) const { return ValueGetter::getString(value_, path); }

    template <class T>
    void set(std::string_view path, const T& value) {
        ValueSetter::set(value_, path, value);
    }
    void clear(std::string_view path) { ValueSetter::clear(value_, path); }

private:
    Value value_ = ValueMap();
};

}  // namespace WhApp::Social
