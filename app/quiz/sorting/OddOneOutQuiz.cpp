#include "quiz/sorting/OddOneOutQuiz.h"

#include "common/Utilities.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<OddOneOutQuiz> row("OddOneOut");

constexpr float Scales[] = {1, 0.75f, 0.56f, 0.4f};  // far enough apart to be told at a glance

}  // namespace

AttributeQuizSchema* OddOneOutQuiz::getData() {
    const std::string& image = open("OddOneOutQuiz", 1).objects.front().imgSrc;
    const bool asksForSmallest = Utilities::getRandomNumberWithinRange(0, 2) == 0;
    AttributeQuizSchema* quiz = createQuizSchema(*quizDescription, asksForSmallest ? "smallest" : "largest");
    const int solution = asksForSmallest ? PictureCount - 1 : 0;
    for (int i = 0; i < PictureCount; ++i) {
        quiz->add(createQuizSprite(image, i == solution))->scale = Scales[i];
    }
    return quiz;
}

}  // namespace WhApp::Quiz
