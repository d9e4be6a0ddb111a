// A tortoise holds up a shape, and six shapes float by in bubbles. The child pops those that match, and they jump into
// the treasure box.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class ShapesMatchingQuiz : public AttributeBasedQuizLayer {
public:
    static constexpr std::string_view tortoiseAnimationFrameFormat = "common/chrome/quiz/tortoise_frame_{0}.png";
    static constexpr std::string_view treasureBoxGemsObjectIdFormat = "shape_set16_xx_large_{0}";

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* bubble) override;

private:
    void createObjectSprites(AttributeQuizSchema* quiz, const std::string& targetValue,
                             const QuizObjects& options) const;
    void processSolutionSprite(Node* bubble);
};

}  // namespace WhApp::Quiz
