// A letter waits on the left, and a board of pictures stands on the right. The child drags the letter onto the
// picture that begins with it. Any two sets that share a property can take the place of letters and pictures.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

// Four pictures, and one letter.
class MatchItemsGridQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* picture) override;

private:
    std::string solutionAudioId_;
};

// Nine pictures, and four letters that come in one after the other.
class MatchItemsGridV2Quiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* picture) override;
    void onNonSolutionSpriteClicked(Node* picture) override;

private:
    void setupGridElements(AttributeQuizSchema* quiz, const GridSchema& optionGrid, Size questionCell) const;
    void moveOptionSpToLocation();

    Point questionCellPosition_;
};

}  // namespace WhApp::Quiz
