/*
 * Copies lists of quiz descriptors so that fields tied to earlier plays fall back to their
 * defaults: a copy of a quiz at setIndex 5 starts at 0.
 */
#include "quiz/framework/AvailableQuizTypeSetSchema.h"

namespace WhApp::Schema {

AvailableQuizTypeDataSchema::AvailableQuizTypeDataSchema(const AvailableQuizTypeDataSchema& other) {
    for (const AvailableQuizTypeSetSchema& quiz : other.quizzes) {
        quizzes.push_back({.quizId = quiz.quizId,
                           .extraId = quiz.extraId,
                           .setId = quiz.setId,
                           .complexity = quiz.complexity,
                           .setCount = quiz.setCount,
                           .setPermutation = quiz.setPermutation});
    }
}

AvailableQuizTypeDataSchema& AvailableQuizTypeDataSchema::operator=(const AvailableQuizTypeDataSchema& other) {
    // Goes through the copy constructor, so assignment resets the same fields, even when assigning
    // to itself.
    quizzes = AvailableQuizTypeDataSchema(other).quizzes;
    return *this;
}

}  // namespace WhApp::Schema
