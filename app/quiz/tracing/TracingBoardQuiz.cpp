/*
 * Gives the tracing quizzes on a board their settings, question, screen pieces and ending.
 * `getData` settles the set and the character first, and the helpers that fill the screen build on
 * that choice. Once a character is traced, `patternMatchedEvent` speaks its name where that fits
 * and hands over to the completion effects.
 */
#include "quiz/tracing/TracingBoardQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"

namespace WhApp::Quiz {

// The base layer keeps only a reference to its settings, so a quiz must store this result
// somewhere that outlives its layers.
TracingSettings TracingBoardQuiz::boardSettings(std::string crayonId, int rotation, bool isTinted,
                                                std::map<std::string, float> brushScales) {
    return {
        .setChoice = TracingSettings::SetChoice::ButtonsOrLink,
        .buttonEvent = EventType::click,
        .crayons = {.objectId = std::move(crayonId),
                    .rotation = rotation,
                    .isTinted = isTinted,
                    .hasOwnColors = true,
                    .firstColor = ColorPicker::RED,
                    .keptColors = {0, 4, 7, 8, ColorPicker::GoldTextureTag, ColorPicker::BlueTextureTag},
                    .markShift = {-14, 0}},
        .brushScales = std::move(brushScales),
        .reports = {.walk = TracingSettings::Reports::Walk::ByName,
                    .context = "tracing_image_{0}",
                    .start = TracingSettings::Reports::Start::Both,
                    .setButtons = {{"capital_alphabets", EventType::LearnToWrite_CapitalAlphabetsTabSelection},
                                   {"small_alphabets", EventType::LearnToWrite_SmallAlphabetsTabSelection},
                                   {"numbers", EventType::LearnToWrite_NumbersTabSelection},
                                   {"shapes", EventType::LearnToWrite_ShapesAlphabetsTabSelection},
                                   {"hindi", EventType::LearnToWrite_HindiAlphabetsTabSelection},
                                   {"spanish", EventType::LearnToWrite_SpanishAlphabetsTabSelection}}},
    };
}

AttributeQuizSchema* TracingBoardQuiz::getData() {
    openTracingSet();
    takeNextObject();
    return createQuestion(quizSet->customKey1);
}

void TracingBoardQuiz::addCharacterOnBoard(float belowMiddle, const std::string& interactingObjects) {
    const Point place = canvas().center() - Point{0, belowMiddle};
    addCharacter(place);
    addInteractingObject(interactingObjects, place);
}

void TracingBoardQuiz::addCrayons(int count, float top, float length) {
    constexpr int CrayonZ = 5000;
    const auto [width, height] = canvasSize;
    // On a canvas 1000 wide the column runs from 945 to 1095, so its middle lies 20 past the right
    // edge.
    add(createColorBoard({0.96f * width - 15, (top - length) * height, 0.15f * width, length * height}, count, 1),
        CrayonZ);
}

std::vector<Node*> TracingBoardQuiz::addSetButtons(float left, Size cell, const ButtonFace& face) {
    constexpr int ButtonZ = 800;
    if (quizSet->customKey2 == "no_set_selection_bar") return {};
    // One cell's height for each set: four sets of 80 make 320, which starts at 140 when 600 are
    // free below the banner.
    const float height = cell.height * float(quizDescription->sets.size());
    return createOptionButtons({left, (heightBelowBanner() - height) / 2, cell.width, height}, ButtonZ, face);
}

void TracingBoardQuiz::patternMatchedEvent(TraceableSprite* character) {
    // A set with things stays silent here, since a thing brings its own sounds.
    if (isSpokenKind(quizSet->customKey1) && !wantsInteractingObject()) playSound(character->audioId);
    // The effects are put together before the 0.8 seconds begin, so the hidden thing must already
    // be on the layer.
    run(sequence(wait(0.8f), showCompletionEffects(character)));
}

}  // namespace WhApp::Quiz
