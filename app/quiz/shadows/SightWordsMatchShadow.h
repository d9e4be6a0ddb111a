// A word whose middle letter is only a shadow. The child drags the letter into it, and hears the word spelt and
// read. Each play takes the next word of the list.
#pragma once

#include "quiz/shadows/ShadowQuiz.h"

namespace WhApp::Quiz {

class SightWordsMatchShadow : public ShadowQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* piece) override;

private:
    AttributeQuizSchema::Sprites getAllSprites() const;
    void handleFinalAnimationOfNodeSprite();

    std::string currentWord;
};

}  // namespace WhApp::Quiz
