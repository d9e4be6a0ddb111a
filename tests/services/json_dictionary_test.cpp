/*
 * Checks how JSON text is read through JsonDictionary, and how flat objects turn into string maps
 * and back. Text that has to be accepted goes through parse, and the tests then ask the resulting
 * dictionary for members by name and kind. Text that has to be refused goes straight to
 * initWithDescription. The map and first-element helpers are static and take raw text, so they
 * need no dictionary.
 */
#include "services/JsonDictionary.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using WhApp::Services::JsonDictionary;

namespace {

// A refused text is recorded as a failure but doesn't stop the test, so the caller still gets a
// dictionary.
JsonDictionary parse(std::string_view json) {
    JsonDictionary dictionary;
    EXPECT_TRUE(dictionary.initWithDescription(json)) << json;
    return dictionary;
}

}  // namespace

TEST(Json, ReadsMembersByTheirKind) {
    const auto json = parse(R"({"text": "x\u0000y", "n": 3, "big": 4294967295, "minus": -1, "half": 0.5, "on": true})");
    EXPECT_EQ(json.getItemStringValue("text"), "x") << "ends at the first NUL";
    EXPECT_EQ(json.getItemIntValue("n", 7), 3);
    EXPECT_EQ(json.getItemDoubleValue("n"), 3.0);
    // 4294967295 is 2^32 - 1: its low 32 bits are all ones, which an int reads as -1. A whole
    // number that is too big wraps and doesn't give the default.
    EXPECT_EQ(json.getItemIntValue("big"), -1);
    EXPECT_EQ(json.getItemInt64Value("minus"), ~0ull);
    EXPECT_EQ(json.getItemFloatValue("half"), 0.5f);
    EXPECT_TRUE(json.getItemBoolvalue("on"));
    EXPECT_EQ(parse(R"({"a": 1, "a": 2})").getItemIntValue("a"), 1) << "the first of a repeated name";
}

TEST(Json, AnythingUnexpectedGivesTheDefault) {
    // The last three have no member "m" at all. An array or a bare number as the whole text still
    // parses, and then acts like an object without members.
    for (const char* text : {R"({"m": null})", R"({"m": {}})", R"({"m": [[]]})", R"({"m": "5"})", R"({"m": 2.5})",
                             R"({"m": 2})", R"({"m": true})", "{}", "[1]", "5"}) {
        SCOPED_TRACE(text);
        const auto json = parse(text);
        // One side has to be a string_view, or two addresses would be compared instead of the
        // characters.
        const bool isWhole = text == std::string_view(R"({"m": 2})"),
                   isText = text == std::string_view(R"({"m": "5"})");
        // Nothing is converted: 2.5 isn't cut to 2, and the text "5" isn't read as a number, so
        // both give 7.
        EXPECT_EQ(json.getItemIntValue("m", 7), isWhole ? 2 : 7);
        EXPECT_EQ(json.getItemStringValue("m"), isText ? "5" : "");
        EXPECT_EQ(json.getSubStringFromArray("m", 0), "");
        EXPECT_EQ(json.getSubIntFromArray("m", 3), 0);
        EXPECT_EQ(json.getSubDictionary("m").getItemIntValue("deeper", 7), 7);
        // A wrong kind or index gives an empty dictionary that can be asked in turn, so chained
        // calls need no check in between.
        EXPECT_EQ(json.getSubItemFromArray("m", -1).getItemIntValue("deeper", 7), 7);
    }
}

TEST(Json, OnlyTrueIsTrue) {
    const auto json = parse(R"({"a": true, "b": 1, "c": "true", "d": false, "e": null})");
    // Both defaults are tried because the default counts for an absent member alone. "e" is null
    // but present, so it is false even when the default is true.
    for (bool otherwise : {false, true}) {
        EXPECT_TRUE(json.getItemBoolvalue("a", otherwise));
        for (const char* name : {"b", "c", "d", "e"}) EXPECT_FALSE(json.getItemBoolvalue(name, otherwise)) << name;
        EXPECT_EQ(json.getItemBoolvalue("absent", otherwise), otherwise);
    }
}

TEST(Json, BrokenTextLeavesNothingBehind) {
    auto json = parse(R"({"a": 1})");
    // A failed call also drops what was loaded before: "a" was 1 and reads as 7 after the empty
    // text. The million brackets would exhaust the stack of a parser that recurses without a
    // limit.
    for (const std::string& text : {std::string(), std::string("{"), std::string("{} x"), std::string("{\"a\": 1,}"),
                                    std::string(1000000, '[')}) {
        EXPECT_FALSE(json.initWithDescription(text));
        EXPECT_EQ(json.getItemIntValue("a", 7), 7);
        EXPECT_EQ(json.getArrayItemCount("a"), 0);
    }
}

TEST(Json, NestedPartsOutliveTheWhole) {
    std::vector<JsonDictionary> items;
    JsonDictionary part;
    {
        auto json = parse(R"({"list": [{"id": "a"}, {"id": "b"}], "part": {"texts": ["x", "y"], "numbers": [1, 2]}})");
        items = json.getItems("list");
        part = json.getSubDictionary("part");
        // The source is first refilled and then destroyed at the end of the block, so the parts
        // taken from it may not depend on it.
        json.initWithDescription("{}");
    }
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[1].getItemStringValue("id"), "b");
    EXPECT_THAT(part.getStrings("texts"), ElementsAre("x", "y"));
    EXPECT_THAT(part.getInts("numbers"), ElementsAre(1, 2));
}

TEST(Json, MapsGoThereAndBack) {
    // A std::map is sorted by key, so "a" is written first although "b" stands first here.
    const std::map<std::string, std::string> map{{"b", "2"}, {"a", "\"1\"\n"}};
    const std::string text = JsonDictionary::serilizeMapToJsonString(map);
    EXPECT_EQ(text, R"({"a":"\"1\"\n","b":"2"})");
    EXPECT_EQ(JsonDictionary::deserilizeJsonStringPropertiesToMap(text), map);
    // Here the last of a repeated name wins, unlike in getItemIntValue, where the first does.
    // Members that aren't text, such as 2 and {}, are left out.
    EXPECT_THAT(JsonDictionary::deserilizeJsonStringPropertiesToMap(R"({"a": "x", "a": "y", "b": 2, "c": {}})"),
                ElementsAre(Pair("a", "y")));
    EXPECT_THAT(JsonDictionary::deserilizeJsonStringPropertiesToMap("[1]"), IsEmpty());
}

TEST(Json, FirstElementAsText) {
    EXPECT_EQ(JsonDictionary::getFirstResultJsonFromArrayJson(R"({"r": [{"a": 1}, {}]})", "r"), "{\n    \"a\": 1\n}");
    for (const char* json : {"", "{", "{}", R"({"r": []})", R"({"r": 1})"})
        EXPECT_EQ(JsonDictionary::getFirstResultJsonFromArrayJson(json, "r"), "") << json;
}
