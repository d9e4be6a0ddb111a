/*
 * Two screens share one flow: getData opens the set and settles on a character, then loadView
 * draws it and puts a coloured square beside it. The drawing reads currentObject, so getData has
 * to come before loadView. On the recording screen the square ends the recording; on the trying
 * screen it prints how far the painting is from the model.
 */
#include "quiz/tracing/TracingTools.h"

#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<LearnToWriteTrain> trainRow("LearnToWriteTrain");
const QuizRow<LearnToWriteTest> testRow("LearnToWriteTest");

const TracingSettings settings{.setChoice = TracingSettings::SetChoice::InTurn, .ownBanner = false};
// One object at namespace scope, handed to each tool that is made, so it outlives any single
// screen.
TracingTurn trainingTurn;

constexpr int ButtonZ = 1500, CharacterZ = 2000, LabelZ = 1234567;

}  // namespace

TracingTool::TracingTool() : TracingQuizLayer(settings, trainingTurn) {}

QuizObjects TracingTool::openCharacters() {
    openTracingSet();
    panelAdSupported = false;
    return objectsOfSet(quizSet->objectSrc);
}

TraceableSprite* TracingTool::addPlainCharacter() {
    TraceableSprite* character = createTraceableSprite(*currentObject);
    // On a narrow screen it gives way to the square.
    constexpr float SquaresRight = 150;
    // The left edge stays at 150 or beyond: a character 200 wide on a canvas with its middle at
    // 200 is moved to 150 + 100 = 250, while with the middle at 400 it stays centred.
    character->setPosition(std::max(canvas().midX(), SquaresRight + character->contentSize().width / 2),
                           canvas().midY());
    // No crayon is offered, and the colour of "none chosen" can't be seen on white.
    if (ColorPicker::getInstance()->noColorSelected()) ColorPicker::getInstance()->setColor(Color3::Red);
    add(character, CharacterZ);
    return character;
}

div* TracingTool::addSquare(float side, Point position, Color3 color) {
    div* square = div::create({side, side});
    square->setColor(color);
    square->setPosition(position);
    square->setName("square");
    add(square, Topmost);
    return square;
}

// --- recording

AttributeQuizSchema* LearnToWriteTrain::getData() {
    takeNextObject(openCharacters());
    return createQuizSchema(*quizSet);
}

void LearnToWriteTrain::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    setColor(Color3::Blue);
    TraceableSprite* character = addPlainCharacter();
    character->setTrainingActive();
    character->brushScale = 0.4f;
    const auto [width, height] = Utilities::getVisibleSize();
    createNextPreviousButtons({0.05f * width, 0.02f * height, 0.9f * width, 0.1f * height}, ButtonZ,
                              "common/chrome/buttons/share_button.png", "common/chrome/buttons/skip_button.png");
    div* square = addSquare(100, {100, 100}, Color3::Red);
    // The square turns green only if finishTraining succeeds. Otherwise it stays red and can be
    // pressed again.
    square->onClick([character, square] {
        if (character->finishTraining()) square->setColor(Color3::Green);
    });
}

// --- trying

AttributeQuizSchema* LearnToWriteTest::getData() {
    currentObject = anyOf(openCharacters());
    return createQuizSchema(*quizSet);
}

void LearnToWriteTest::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    TraceableSprite* character = addPlainCharacter();
    character->setTestingActive();  // loads the model
    character->setInActive();
    character->setScratching(true);

    Label* result = WhLabel::createTitleLabel("press here to get result", 12);
    result->setColor(Color3::Black);
    result->setPosition(100, 250);
    add(result, LabelZ);
    addSquare(50, {100, 200}, Color3::Black)->onClick([character, result] {
        // Each press asks for the distance anew and replaces the text, so one can paint on and
        // compare again. The value is rounded to a whole number, 12.4 showing as 12.
        result->setText(filled("distance: {0}", std::lround(character->getDTWCoefficient())));
    });
}

}  // namespace WhApp::Quiz
