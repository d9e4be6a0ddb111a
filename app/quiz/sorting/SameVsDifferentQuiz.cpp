/*
 * Takes two objects from the set and shows one of them three times and the other once, asking for
 * either the three or the single one. The base class shuffles the places afterwards.
 */
#include "quiz/sorting/SameVsDifferentQuiz.h"

#include "common/Utilities.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SameVsDifferentQuiz> row("SameVsDifferent");

}  // namespace

// The quiz's keys: 1 the question for those that are the same, 2 for the other one.
AttributeQuizSchema* SameVsDifferentQuiz::getData() {
    QuizObjects objects;
    for (const auto& object : open("SameVsDifferentQuiz", 2).objects) objects.push_back(&objectWithId(object.objectId));
    const QuizObjects pair = pickObjects(objects, 2, &RealWorldObjectSchema::imageUri);

    const bool asksForSame = Utilities::getRandomNumberWithinRange(0, 2) == 0;
    // A copy, so that changing the question and clearing the background leave the quiz's own
    // description as it was.
    QuizTextsSchema texts = *quizDescription;
    texts.question = texts.bgMusic = asksForSame ? texts.customKey1 : texts.customKey2;
    texts.bgImg.clear();
    AttributeQuizSchema* quiz = createQuizSchema(texts);
    const int solutions = asksForSame ? PictureCount - 1 : 1;
    for (int i = 0; i < PictureCount; ++i) {
        const bool isSolution = i < solutions;
        // pair[0] is the answer either way: shown three times when asking for the same, and once,
        // beside three of pair[1], when asking for the different one.
        quiz->add(createQuizSprite(pair[isSolution ? 0 : 1]->imageUri, isSolution));
    }
    return quiz;
}

}  // namespace WhApp::Quiz
