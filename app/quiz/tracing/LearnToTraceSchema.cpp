/*
 * Reads the JSON description of the tracing quiz into plain structs, from the outside in: the
 * general settings, then the sets with their pictures and the images of each, then the colours.
 * The order of the file is kept throughout, and it matters: LearnToTrace tells number, letter and
 * shape apart by the set's place.
 */
#include "quiz/tracing/LearnToTraceSchema.h"

#include "schema/ColorBoardJson.h"

namespace WhApp::Quiz {

namespace {

LearnToTraceQuizSetSchema parsePicture(const JsonDictionary& json) {
    // Filled by position, so the background must stay before the sound, as in the struct. Both are
    // strings, and a swap would compile.
    LearnToTraceQuizSetSchema picture{json.getItemStringValue("background"), json.getItemStringValue("sound")};
    for (const JsonDictionary& image : json.getItems("imageSet")) {
        picture.imageSet.push_back({.img = image.getItemStringValue("img"),
                                    .type = image.getItemStringValue("type"),
                                    .x = image.getItemIntValue("x"),
                                    .y = image.getItemIntValue("y"),
                                    .sx = image.getItemIntValue("sx"),
                                    .sy = image.getItemIntValue("sy"),
                                    .zIndex = image.getItemIntValue("zIndex")});
    }
    return picture;
}

}  // namespace

LearnToTraceSchema parseLearnToTraceJson(const JsonDictionary& json) {
    LearnToTraceSchema quiz{.directory = json.getItemStringValue("directory"),
                            .titleBGColor = json.getItemStringValue("titleBGColor"),
                            .isFullBleed = json.getItemBoolvalue("isFullBleed")};
    for (const JsonDictionary& set : json.getItems("sets")) {
        // The set goes in before its pictures, which are then added through back(), so they land
        // in the set just read.
        quiz.sets.push_back({.quizType = set.getItemStringValue("quizType"),
                             .question = set.getItemStringValue("question"),
                             .bgMusic = set.getItemStringValue("bgMusic")});
        for (const JsonDictionary& picture : set.getItems("objects"))
            quiz.sets.back().objects.push_back(parsePicture(picture));
    }
    for (const JsonDictionary& color : json.getItems("colorSets")) {
        quiz.colorSets.push_back(parseColorBoardJson(color));
        quiz.colorSets.back().colorValue.clear();  // always the palette's
    }
    return quiz;
}

}  // namespace WhApp::Quiz
