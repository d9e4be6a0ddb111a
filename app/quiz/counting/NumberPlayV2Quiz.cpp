/*
 * Keeps the court and the throw of the base game but shows one running count where that has ten
 * cells. getData builds its own board and doesn't call the base version. The inherited throw
 * reaches this board through the overridden animateScoreboard.
 */
#include "quiz/counting/NumberPlayV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberPlayV2Quiz> row("NumberPlayV2Quiz");

constexpr std::string_view Counter = "pointsLabel", Amber = "ffc107";

}  // namespace

AttributeQuizSchema* NumberPlayV2Quiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    createCourt(quiz, {.goalLift = 0.076f, .goalScale = 1});

    const Rect board = partOf(mainRect(), 0.35f, 0.3f, 0.3f, 0.5f);
    const GridSchema scoreGrid = gridOver(partOf(board, 0.1f, 0.51f, 0.8f, 0.25f), 2, 1);
    quiz->add(createDecorativeSprite(objectWithId("rws181_scoreboard").imageUri, board.center()));
    quiz->add(createBoardText(resourceLoader->getLocString("text_score"), 10, Amber, scoreGrid.cells[0]));
    // Starts at 0 in the upper cell, above the caption. The selector is how animateScoreboard
    // finds the text again, to replace it with 1, 2 and so on.
    quiz->add(createBoardText("0", 30, Amber, scoreGrid.cells[1]))->selector = Counter;
    return quiz;
}

void NumberPlayV2Quiz::animateScoreboard(int count) {
    particalExplosion(Counter)->setText(Utilities::itos(count));
}

}  // namespace WhApp::Quiz
