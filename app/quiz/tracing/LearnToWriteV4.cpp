/*
 * Sets up tracing on a lined strip at the bottom of the screen, with a column of six brushes on
 * the left. loadView places buttons, brushes, lines and character, then starts the demonstration
 * by the hand. Picking a brush moves the highlight in setCrayonActive, and a finished character
 * sets off two bursts in patternMatchedEvent before the round completes.
 */
#include "quiz/tracing/LearnToWriteV4.h"

#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteV4> row("LearnToWriteV4");

const TracingSettings settings{
    .buttonEvent = EventType::click,
    .crayons = {.objectId = "crayon_set6_crayon_{0}",
                .rotation = 180,
                .hasOwnColors = true,
                .firstColor = ColorPicker::YELLOW,
                .keptColors = {0, 4, 9, 13, ColorPicker::GoldTextureTag, ColorPicker::BlueTextureTag},
                .markShift = {15, 0}},
    .brushScales = {{"cursive_alphabets", 0.45f}, {"cursive_alphabets_2", 0.45f}, {"hindi", 0.7f}},
    .reports = {.walk = TracingSettings::Reports::Walk::InFull,
                .context = "tracing_image_{0}",
                .start = TracingSettings::Reports::Start::Both},
};
TracingTurn turn;

constexpr std::string_view WritingLines = "common/backgrounds/background_fullbleed/cursive_letters_lines.png";
constexpr std::string_view Highlight = "crayonSelectedHighlight";
constexpr int CrayonCount = 6;
constexpr int LinesZ = 10, CrayonZ = 6000;
// The negative value puts the shadow behind the brush, while cover and highlight lie in front of
// it.
constexpr int ShadowZ = -50, CoverZ = 1000, HighlightZ = 1500;  // on a brush

}  // namespace

LearnToWriteV4::LearnToWriteV4() : TracingQuizLayer(settings, turn) {}

AttributeQuizSchema* LearnToWriteV4::getData() {
    openTracingSet();
    return createQuestion(takeNextObject().text);
}

void LearnToWriteV4::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    createPlainButtons(Side::Right);  // the brushes take the left edge
    addBrushes();
    // The strip's lower edge ends up 5 above the bottom of the screen: a picture 300 high is
    // centred at 155. The character takes the same point, so both must move together.
    const Point middle = onScreen(0.5f, 0) + Point{0, sizeOf(WritingLines).height / 2 + 5};
    addPicture(this, WritingLines, middle, LinesZ);
    addCharacter(middle)->showGuideHandDemo();
}

void LearnToWriteV4::addBrushes() {
    const auto [width, height] = canvasSize;
    const float beyondEdge = Utilities::isAspect4by3() ? 0.05f : 23;
    // One column of six. On a canvas 600 high it starts at 54 + 40 = 94 and is 372 tall, which
    // leaves 62 for each brush.
    add(createColorBoard({-beyondEdge, 0.09f * height + 40, 0.15f * width, 0.62f * height}, CrayonCount, 1), CrayonZ);
    putCoverOnCrayons(imageOf("quizchrome_set1_crayon_cover"), CoverZ);
    putCoverOnCrayons(imageOf("quizchrome_set1_crayon_selected_shadow"), ShadowZ);
}

void LearnToWriteV4::setCrayonActive(Node* crayon) {
    TracingQuizLayer::setCrayonActive(crayon);
    // Removed before the texture check below, so that picking a glitter brush also clears the
    // highlight of the brush used before.
    if (Node* earlier = findNode(Highlight)) earlier->remove();
    const Color3 color = ColorPicker::getInstance()->getColor().rgb();
    // A textured colour stands for a glitter pattern and is no tint for the highlight, so these
    // brushes go without one.
    if (TraceableSprite::isColorTextureType(color)) return;
    addPictureInCenter(crayon, imageOf("quizchrome_set1_crayon_selected_highlight"), HighlightZ, Highlight)
        ->setColor(color);
}

// "customKey1": the kind of character; some kinds say their names.
void LearnToWriteV4::patternMatchedEvent(TraceableSprite* character) {
    // Either the object's own text or the set's kind is enough to have the name spoken.
    if (isSpokenKind(currentObject->text) || isSpokenKind(quizSet->customKey1)) playSound(character->audioId);
    // The bursts go off one after the other at two points 170 apart, and completion waits a
    // further 1.2 seconds.
    run(sequence(wait(1.2f), particalExplosion(character, {20, 40}), wait(0.4f),
                 particalExplosion(character, {190, 40}), wait(1.2f), completion()));
}

}  // namespace WhApp::Quiz
