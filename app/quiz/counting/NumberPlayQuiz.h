// Basketball. Each ball that is tapped flies into the hoop, is counted aloud, and lights the next of ten numbers on
// the board.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class NumberPlayQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

    void onSolutionSpriteClicked(Node* ball) override;

protected:
    struct Court {
        float goalLift;  // as a share of the main area's height
        float goalScale;
    };

    Rect mainRect() const;
    void createCourt(AttributeQuizSchema* quiz, Court court);
    virtual void animateScoreboard(int count);
    static AttributeSpriteSchema* createBoardText(const std::string& text, int size, std::string_view color,
                                                  Point place);
    // Sprays stars from the text of that selector, and answers its label.
    Label* particalExplosion(std::string_view selector);

private:
    void createBalls(AttributeQuizSchema* quiz) const;
    void createScoreboard(AttributeQuizSchema* quiz) const;
    void animateBasket(Node* hoop);
    Action ballFallingAnimation(Point hoop) const;

    Rect basketPoleRect_;
};

}  // namespace WhApp::Quiz
