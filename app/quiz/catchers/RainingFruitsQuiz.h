// Fruit falls from the sky, and the child drags the girl to and fro beneath it until she has caught ten.
#pragma once

#include "quiz/catchers/CatcherQuizLayer.h"

namespace WhApp::Quiz {

class RainingFruitsQuiz : public CatcherQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    // A tapped fruit just says its name.
    void onSolutionSpriteClicked(Node*) override {}
    void onNonSolutionSpriteClicked(Node*) override {}

private:
    static AttributeSpriteSchema* createFruit(const std::string& image, Point position, const std::string& audioId);
    void letCatcherFollowFinger();
    void showHandHint();
    void dropFruit();
    void detectFloorCollision();
    void catchFruit(Node* fruit, Point basket);
    void addNewFruits(Node* fruit);

    int caughtCount_ = 0;  // none of them is an answer
};

}  // namespace WhApp::Quiz
