/*
 * Lays out a round in which cookies lie in a grid between two characters with trays. CookieQuiz
 * supplies the page, the characters and the cookies; getData chooses numbers and places, and
 * finalAnimation clears the cookies away before the shared ending runs.
 */
#include "quiz/sorting/SortTheObjectsQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SortTheObjectsQuiz> row("SortTheObjectsQuiz");

constexpr float LayoutWidth = 568, LeftX = 116, RightX = 452, CharacterY = 143, TrayY = 51;

int getNColumns(int cookies) {
    return cookies == 2 || cookies == 4 ? 2 : 3;
}

// Rounds up: 7 cookies in three columns give (7 - 1) / 3 + 1 = 3 rows, and 4 in two columns give
// 2.
int getNRows(int cookies) {
    return (cookies - 1) / getNColumns(cookies) + 1;
}

}  // namespace

AttributeQuizSchema* SortTheObjectsQuiz::getData() {
    AttributeQuizSchema* quiz = setupPageProperties(false);
    // The upper bound is left out, so 12 is the most. The last argument below therefore stays
    // under the count: 6 to 8 for 12 cookies.
    const int cookieCount = Utilities::getRandomNumberWithinRange(2, 13);
    setupQuizProperties({"EE3D6F", "A6CB4A", "E1E158", "7F386F", "F9AE41", "F37933", "EA2127", "18C7FF", "1D8836"},
                        cookieCount,
                        Utilities::getRandomNumberWithinRange(cookieCount / 2, cookieCount - cookieCount / 4));

    // On a narrow screen the two move closer, or the right one would stand outside it.
    const float squeeze = std::min(canvasSize.width / LayoutWidth, 1.f);
    for (const auto& [group, layoutX] : {std::pair{&one, LeftX}, {&two, RightX}}) {
        // Scales the distance from the middle, 168 on either side: a canvas 284 wide halves it to
        // 84.
        const float x = canvas().midX() + (layoutX - LayoutWidth / 2) * squeeze;
        addCharacter(quiz, *group, {x, CharacterY}, {x, TrayY});
    }
    const Size holder = sizeOf(picture("cookies_holder"));
    const Rect cookieAreaRect({canvas().midX() - holder.width / 2, canvasOrigin.y + 15}, holder);
    addCookies(quiz, gridOver(cookieAreaRect, getNRows(cookieCount), getNColumns(cookieCount)));
    return quiz;
}

void SortTheObjectsQuiz::finalAnimation() {
    for (Node* cookie : findNodes({Cookie})) cookie->setVisible(false);
    CookieQuiz::finalAnimation();
}

}  // namespace WhApp::Quiz
