// Up to four monkeys run behind mushrooms, or gnomes behind trees, and the child taps the places to find them.
// At an empty mushroom a monkey peeks out where it hides; at an empty tree a gnome shakes its head.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizScene.h"

namespace WhApp::Quiz {

class HideAndSeekQuiz : public AttributeBasedQuizLayer {
public:
    struct HidingPlace {
        Point place, hint;
    };

    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;

private:
    void createSceneObjects();
    void hideMonkeys();
    AttributeQuizBaseSprite* checkIfSolution(const Node* cover);  // counts the attempt; null: nobody is there
    void animateTree(Node* tree);
    void animateMushroom(Node* mushroom, const std::string& name);
    void showHintSprite(Point place);
    void onHiderFound(AttributeQuizBaseSprite* hider);

    QuizScene::Objects sceneObjects_;
    std::map<const Node*, Point> hintPositions_;  // by hider
    bool isSearching_ = false;
};

}  // namespace WhApp::Quiz
