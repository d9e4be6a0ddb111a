// The letters of a word stand above their shadows. When the child has dragged each down, they close up, and the
// word's picture and sound come. A button changes between small and capital letters, from the next word on.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/shadows/ShadowQuiz.h"

namespace WhApp::Quiz {

class SequentialMatchTheShadow : public ShadowQuiz {
public:
    AttributeQuizSchema* getData() override;
    void onSolutionSpriteClicked(Node* letter) override;
    void onQuizProcessingComplete() override;

private:
    std::vector<std::string> getLetters() const;
    void setupLayouts(int letterCount);
    void addLetter(AttributeQuizSchema* quiz, const std::string& letter, std::size_t place);
    void addToggle();
    void toggleCaseButtonPresses();
    std::vector<Node*> lettersAndShadows() const;
    void fadeLayoutTo(int opacity);
    void adjustLayout();
    void showObject();

    bool isLowerCase_ = true;
    GridSchema pieceGrid, shadowGrid;
    const QuizSetObjectDataSchema* currentObject = nullptr;
};

}  // namespace WhApp::Quiz
