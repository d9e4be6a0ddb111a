/*
 * Shows one image at four scales and marks either end of the range as the answer. The base class
 * deals out the places afterwards, so the pictures can be added here from largest to smallest.
 */
#include "quiz/sorting/OddOneOutQuiz.h"

#include "common/Utilities.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<OddOneOutQuiz> row("OddOneOut");
}  // namespace

AttributeQuizSchema* OddOneOutQuiz::getData() {
    const std::string& image = open("OddOneOutQuiz", 1).objects.front().imgSrc;
    const bool asksForSmallest = Utilities::getRandomNumberWithinRange(0, 2) == 0;
    AttributeQuizSchema* quiz = createQuizSchema(*quizDescription, asksForSmallest ? "smallest" : "largest");
    quiz->backgroundImage.clear();
    // The loop gives scales 1, 0.9, 0.8 and 0.7, so index 0 is the largest and index 3 the
    // smallest.
    const int solution = asksForSmallest ? PictureCount - 1 : 0;
    for (int i = 0; i < PictureCount; ++i) {
        quiz->add(createQuizSprite(image, i == solution))->scale = 1 - 0.1f * float(i);
    }
    return quiz;
}

}  // namespace WhApp::Quiz
