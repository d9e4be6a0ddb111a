/*
 * Lets the child trace one character after another, building on TracingQuizLayer with its own
 * settings. getData opens the set before it takes the next object, whose text becomes the
 * question. loadView then puts buttons, crayons and character on the page.
 */
#include "quiz/tracing/LearnToWrite.h"

#include "controls/interactive/ColorPicker.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWrite> row("LearnToWrite");

const TracingSettings settings{
    .ownBanner = false,
    .buttonEvent = EventType::click,
    .crayons = {.objectId = "crayon_set1_crayon_{0}", .rotation = -90, .firstColor = ColorPicker::YELLOW},
    .brushScales = {{"cursive_alphabets", 0.45f}, {"hindi", 0.7f}},
};
// Lives as long as the program, so it outlasts any single layer that is given it.
TracingTurn turn;

constexpr int CrayonCount = 6;
constexpr int CrayonZ = 6000;

}  // namespace

LearnToWrite::LearnToWrite() : TracingQuizLayer(settings, turn) {}

AttributeQuizSchema* LearnToWrite::getData() {
    openTracingSet();
    return createQuestion(takeNextObject().text);
}

void LearnToWrite::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    createPlainButtons(Side::Left);
    const auto [width, height] = canvasSize;
    // A strip along the right edge, from 17 to 83 percent of the height, with the crayons in one
    // column.
    add(createColorBoard({0.85f * width, 0.17f * height, 0.15f * width, 0.66f * height}, CrayonCount, 1), CrayonZ);
    addCharacter(canvas().center());
}

// Three bursts form a triangle over the character. Completion is the last step of the sequence,
// after waits of 0.4 + 0.4 + 1.2 = 2 seconds.
void LearnToWrite::patternMatchedEvent(TraceableSprite* character) {
    run(sequence(particalExplosion(character, {20, 40}), wait(0.4f), particalExplosion(character, {105, 230}),
                 wait(0.4f), particalExplosion(character, {190, 40}), wait(1.2f), completion()));
}

}  // namespace WhApp::Quiz
