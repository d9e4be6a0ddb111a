// Rhyme lines. Both columns hold words; the child joins those that rhyme with a red line, and hears the two.
#pragma once

#include "quiz/lines/LineMatchQuiz.h"

namespace WhApp::Quiz {

class RhymingWordsMatchQuiz : public LineMatchQuiz {
public:
    RhymingWordsMatchQuiz();
    void onCorrectSpriteMatch(Sprite* start, Sprite* partner) override;

private:
    QuizObjects getCandidates() const override;
    std::string pairKeyOf(const RealWorldObjectSchema& word) const override { return word.rhyme; }
    Box createOption(const RealWorldObjectSchema& word, const std::string& pairColor) const override;
    Box createSolution(const RealWorldObjectSchema& word, const std::string& pairColor) const override;
    QuizObjects getRhymesOf(const RealWorldObjectSchema& word) const;
};

}  // namespace WhApp::Quiz
