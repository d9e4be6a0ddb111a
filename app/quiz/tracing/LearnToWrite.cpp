#include "quiz/tracing/LearnToWrite.h"

#include "common/Utilities.h"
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
TracingTurn turn;

constexpr int CrayonCount = 6;
constexpr int ButtonZ = 100, CharacterZ = 2000, CrayonZ = 6000;

std::string setButtonFace(const std::string& setName, bool isPlayed) {
    return imageOf((isPlayed ? "quizchrome_set1_button_press_" : "quizchrome_set1_button_") + setName);
}

}  // namespace

LearnToWrite::LearnToWrite() : TracingQuizLayer(settings, turn) {}

AttributeQuizSchema* LearnToWrite::getData() {
    openTracingSet();
    return createQuizSchema(*quizSet, takeNextObject().text);
}

void LearnToWrite::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    addButtons();
    const auto [width, height] = canvasSize;
    add(createColorBoard({0.85f * width, 0.17f * height, 0.15f * width, 0.66f * height}, CrayonCount, 1), CrayonZ);

    TraceableSprite* character = createTraceableSprite(*currentObject);
    character->setPosition(canvas().center());
    add(character, CharacterZ);
    startTracing(character);
}

void LearnToWrite::addButtons() {
    const auto [width, height] = Utilities::getVisibleSize();
    const float column = 0.15f * height * float(quizDescription->sets.size());
    createOptionButtons({0, (height - column) / 2, 0.085f * width, column}, ButtonZ, setButtonFace);
    createNextPreviousButtons({0, 0.4f * height, width, 0.1f * height}, ButtonZ, imageOf("quizchrome_set1_swipe_left"),
                              imageOf("quizchrome_set1_swipe_right"));
}

void LearnToWrite::patternMatchedEvent(TraceableSprite* character) {
    run(sequence(particalExplosion(character, {20, 40}), wait(0.4f), particalExplosion(character, {105, 230}),
                 wait(0.4f), particalExplosion(character, {190, 40}), wait(1.2f), completion()));
}

}  // namespace WhApp::Quiz
