/*
 * Draws two counts, marks the larger or the smaller as the solution and shows each as a box. The
 * mode picks both the answer and the question, so the two agree.
 */
#include "quiz/sums/MathsGreaterLessQuizLayer.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MathsGreaterLessQuizLayer> row("MathsGreaterLess");

constexpr float BoxX[] = {0.25f, 0.75f};

}  // namespace

AttributeQuizSchema* MathsGreaterLessQuizLayer::getData() {
    openDescription("MathsGreaterLessQuiz");
    std::string mode = descriptor->setId;
    // Any set id but these two leaves the choice to chance.
    if (mode != "more" && mode != "fewer") mode = numberFromTo(0, 1) == 0 ? "more" : "fewer";
    // Both small or both large, so that it takes counting.
    const std::vector<int> counts =
        numberFromTo(1, 9) <= 5 ? numbersAmongOthers({}, 1, 5, 2) : numbersAmongOthers({}, 6, 9, 2);
    const int answer = mode == "more" ? std::ranges::max(counts) : std::ranges::min(counts);

    AttributeQuizSchema* quiz = createQuestion(askingAloud(*quizDescription, mode));
    const float room = 2 * (BoxX[0] * canvasSize.width - CornerButtonRoom);
    // The room is twice the way from the left box's centre to the corner buttons, and no box grows
    // beyond full size. With 120 points of room the scale is 120 / 150 = 0.8.
    const float scale = std::min(1.f, room / boxSide());
    for (std::size_t i = 0; i < counts.size(); ++i) {
        quiz->add(createBoxRecord(counts[i], onScreen(BoxX[i], 0.5f), scale))->isSolution = counts[i] == answer;
    }
    return quiz;
}

void MathsGreaterLessQuizLayer::loadView(AttributeQuizSchema* quiz) {
    for (AttributeSpriteSchema* record : quiz->sprites) addBox(record);
}

}  // namespace WhApp::Quiz
