// The base of the quizzes with four swinging pictures in a row, of which the child taps the right ones.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class FourInARowQuiz : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* picture) override;

protected:
    static constexpr int PictureCount = 4;

    const QuizSetDataSchema& open(const std::string& description, std::size_t objectsNeeded);
    // Without a place: `loadView` deals them out.
    static AttributeSpriteSchema* createQuizSprite(const std::string& image, bool isSolution);
};

}  // namespace WhApp::Quiz
