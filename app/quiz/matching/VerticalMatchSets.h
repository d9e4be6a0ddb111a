// The word jigsaws and the counting bands share one description, in which each has sets of its own: those of
// the bands list their things, and the others name a set of the catalogue.
#pragma once

#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Quiz {

// For `QuizOpening::chooseSet`. Without a set of the wanted kind, any.
inline int chooseVerticalMatchSet(QuizBaseLayer& quiz, bool withOwnList) {
    std::vector<int> fitting;
    for (std::size_t i = 0; i < quiz.quizDescription->sets.size(); ++i) {
        const std::string& source = quiz.quizDescription->sets[i].objectSrc;
        if ((source.empty() || source == "objectsList") == withOwnList) fitting.push_back(int(i));
    }
    if (fitting.empty()) return quiz.getSetIndex(quiz.quizDescription->sets.size());
    return fitting[std::size_t(quiz.getSetIndex(fitting.size()))];
}

}  // namespace WhApp::Quiz
