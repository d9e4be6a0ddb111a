// One picture under a grey cover, or under snow or dust. The child rubs it free, and it moves and sounds in the way
// of its theme. The themes, and the pictures of each, take turns from play to play.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class ScratchToRevealQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* picture) override;
    void onQuizProcessingComplete() override;
    QuizReport getQuizReport(EventType type) const override;
    void onQuizQuitEvent() override;
    void leave() override;

private:
    bool hasOwnCover() const { return quizSet->customKey4 == "hasScratchLayerFileUri"; }
    Rect getPictureArea() const;
    void createQuizSprite(AttributeQuizSchema* quiz) const;
    void createClockSprite(AttributeQuizSchema* quiz, int hour) const;
    std::string getRewardSound() const;
    Action getEnding();

    const QuizSetObjectDataSchema* currentObject_ = nullptr;
    Node* revealedSprite_ = nullptr;
};

}  // namespace WhApp::Quiz
