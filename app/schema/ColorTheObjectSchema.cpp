/*
 * Turns one JSON description of pictures to colour into plain records. parseColorTheObjectJson
 * reads the top level and hands the sets, pictures and colours to a small reader each. Pictures
 * from the top level and from inside the sets end in one flat objectsList, which doesn't record
 * the set that a picture came from. From such a picture, drawing() then picks the element of type
 * "quiz".
 */
#include "schema/ColorTheObjectSchema.h"

#include "schema/ColorBoardJson.h"
#include "services/JsonDictionary.h"

namespace WhApp::Schema {

namespace {

// The choice hangs on whether the key "id" exists, not on its value: an "id" that is there but
// empty is still the one read.
ColorTheObjectSetSchema parseSet(const JsonDictionary& json) {
    return {.id = json.getItemStringValue(json.hasMember("id") ? "id" : "quizType"),
            .name = json.getItemStringValue("name"),
            .customKey1 = json.getItemStringValue("customKey1"),
            .question = json.getItemStringValue("question"),
            .bgMusic = json.getItemStringValue("bgMusic"),
            .bgImage = json.getItemStringValue("bgImage"),
            .isFullBleed = json.getItemBoolvalue("isFullBleed")};
}

ColorTheObjectImageSetSchema parseElement(const JsonDictionary& json) {
    return {.img = json.getItemStringValue("img"),
            .type = json.getItemStringValue("type"),
            .background = json.getItemStringValue("background"),
            .animationType = json.getItemStringValue("animationType"),
            .word = json.getItemStringValue("word"),
            .audioId = json.getItemStringValue("audioId"),
            .alphabet = json.getItemStringValue("alphabet"),
            .scale = json.getItemDoubleValue("scale", 1),
            .zIndex = json.getItemIntValue("zIndex"),
            .x = json.getItemIntValue("x"),
            .y = json.getItemIntValue("y"),
            .r = json.getItemIntValue("r"),
            .g = json.getItemIntValue("g"),
            .b = json.getItemIntValue("b")};
}

// The elements keep the order of the file, on which drawing() relies when it takes the first
// match.
ColorTheObjectQuizSetSchema parsePicture(const JsonDictionary& json) {
    ColorTheObjectQuizSetSchema picture{.sound = json.getItemStringValue("sound"),
                                        .setIndex = json.getItemIntValue("setIndex")};
    for (const JsonDictionary& element : json.getItems("imgSet")) picture.imgSet.push_back(parseElement(element));
    return picture;
}

}  // namespace

// Returns a copy, so the result doesn't depend on how long the picture lives. Without a match its
// strings are empty and its scale is 1.
ColorTheObjectImageSetSchema ColorTheObjectQuizSetSchema::drawing() const {
    const auto found = std::ranges::find(imgSet, "quiz", &ColorTheObjectImageSetSchema::type);
    return found == imgSet.end() ? ColorTheObjectImageSetSchema{} : *found;
}

ColorTheObjectSchema parseColorTheObjectJson(const JsonDictionary& json) {
    ColorTheObjectSchema description{.directory = json.getItemStringValue("directory"),
                                     .titleBGColor = json.getItemStringValue("titleBGColor"),
                                     .background = json.getItemStringValue("background")};
    auto addPicturesOf = [&description](const JsonDictionary& holder) {
        for (const JsonDictionary& picture : holder.getItems("objectsList"))
            description.objectsList.push_back(parsePicture(picture));
    };
    // The top level comes first, then the sets in turn: with two pictures here and three in the
    // first set, that set's pictures get the indexes 2 to 4.
    addPicturesOf(json);
    for (const JsonDictionary& set : json.getItems("sets")) {
        description.sets.push_back(parseSet(set));
        addPicturesOf(set);  // where the dots' colouring pages stand
    }
    for (const JsonDictionary& color : json.getItems("colorSets"))
        description.colorSets.push_back(parseColorBoardJson(color));
    return description;
}

}  // namespace WhApp::Schema
