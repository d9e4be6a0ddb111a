/*
 * Builds a round with a single character and a small board of cookies on napkins. getData fixes
 * the number of rows, lets CookieQuiz choose the looks, and then places scenery, character and
 * cookies by the edges of the screen. Napkins and cookies share one grid, so they lie on the same
 * points.
 */
#include "quiz/sorting/SortTheObjectsV2Quiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SortTheObjectsV2Quiz> row("SortTheObjectsV2Quiz");

constexpr float TrayY = 62;
constexpr float LeastMargin = 100;  // right of the character: on 4:3 its tray has to stay clear of the buttons

}  // namespace

AttributeQuizSchema* SortTheObjectsV2Quiz::getData() {
    AttributeQuizSchema* quiz = setupPageProperties(true);
    requireContent(quizSet->type != "size", "one character gives no size to compare with");
    // The upper bound is left out: one or two rows of two, so 2 or 4 cookies.
    const int rows = Utilities::getRandomNumberWithinRange(1, 3);
    one.trayImage = picture("tray");
    setupQuizProperties({"FFF700", "FF1111", "FF66FF", "FF9933", "06C2AC", "7DF9FF", "EA2127", "18C7FF", "1D8836"},
                        2 * rows, rows);

    const float shift = Utilities::getVisibleWidthAdjustmentFactor();
    const float left = canvasOrigin.x + shift, boardY = canvasSize.height / 2 - 38;
    // A shift of 10 puts the character 122 from the right edge; one of -30 would give 82, so
    // LeastMargin holds it at 100.
    const float x = canvas().maxX() - std::max(shift + 112, LeastMargin);
    const std::string board = picture("background_board"), window = picture("background_window");
    const Size boardSize = sizeOf(board);
    quiz->add(createDecorativeSprite(board, {left + 70 + boardSize.width / 2, boardY}));
    quiz->add(createDecorativeSprite(window, {x + 50 - sizeOf(window).width / 2, boardY}));

    // The board's left edge is at left + 70, so the cookies' area starts 30 inside it and ends 10
    // short of its right edge.
    const Rect cookieAreaRect(left + 100, canvasOrigin.y + 15, boardSize.width - 40, boardSize.height);
    const GridSchema cookieGrid = gridOver(cookieAreaRect, rows, 2);
    for (Point cell : cookieGrid.cells) quiz->add(createDecorativeSprite(picture("napkin"), cell));
    addCharacter(quiz, one, {x, Utilities::getVisibleSize().height / 2}, {x, TrayY});
    addCookies(quiz, cookieGrid);
    // At the tray's own point and in the character's colour, it shows which cookies to look for.
    quiz->add(createDecorativeSprite(picture(one.shape + "_glow"), {x, TrayY}))->color =
        Utilities::parseHexColor(one.color);
    return quiz;
}

}  // namespace WhApp::Quiz
