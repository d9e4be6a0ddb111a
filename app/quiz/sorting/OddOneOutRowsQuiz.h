// The base of the quizzes in which one thing doesn't belong to a row. Things belong together when they have the same
// "alphabet" in the catalogue, be that a letter, a colour or a kind; a row takes them from different sets of the quiz,
// and its picture tells what they share.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class OddOneOutRowsQuiz : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onNonSolutionSpriteClicked(Node* picture) override;

protected:
    struct Row {
        std::string picture;
        QuizObjects candidates;  // shuffled
        const RealWorldObjectSchema* odd;
    };

    AttributeQuizSchema* setupPageProperties();
    std::vector<Row> getFilteredObjectList(std::size_t rowCount, std::size_t sameGroupSize) const;
    std::string voiceOf(const Node* picture) const;

private:
    QuizObjects getPairObjectList(const RealWorldObjectSchema& base) const;
};

}  // namespace WhApp::Quiz
