// A gallery of three pictures, of which one at a time is lit. The child taps the first vowel of its word, which
// is then spelt and spoken. Who waits sees the spelling, and later the right vowel swells.
#pragma once

#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Controls {
class TouchableSprite;
}

namespace WhApp::Quiz {

class GobbleVowelQuiz : public WordQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* button) override;
    void onNonSolutionSpriteClicked(Node* button) override;

private:
    Rect centredRow(float width, float bottom, float height) const;
    void createObjectOptions();
    void createVowelOptions();

    void activateObject();  // the next one
    void deactivateObject();
    Node* coverOf(int painting) const;
    Node* lightOf(int painting) const;
    void showObjectSpelling();
    Node* showObjectLabel();
    void highlightHint();
    void vowelOptionTouched(TouchableSprite* button);

    QuizObjects objects_;  // from left to right
    std::vector<int> pendingPaintings_;
    int activePainting_ = 0;
    std::string targetVowel_;
};

}  // namespace WhApp::Quiz
