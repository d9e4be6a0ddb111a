// A truck drives in with two empty containers and a word ending on its door. Of four pictures, the child loads
// the two whose words end like that; then the light turns green and the truck drives off with them.
#pragma once

#include "quiz/kit/QuizScene.h"
#include "quiz/words/WordQuizLayer.h"

namespace WhApp::Quiz {

class WordRecognitionQuiz : public WordQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* container) override;
    void onQuizProcessingComplete() override;

private:
    QuizObjects getFilteredObjectList(QuizObjects objects);  // also chooses the ending
    bool hasEnding(const RealWorldObjectSchema& word) const;
    void setupSceneElements(AttributeQuizSchema* quiz) const;
    void setupOptionGridElements(AttributeQuizSchema* quiz, const QuizObjects& words) const;
    std::vector<Node*> nodesOf(const QuizScene::Objects& things) const;
    void addHintLabel();
    void placeTruckOutOfScreen();
    void rotateTruckWheels();
    void startAnimation();

    std::optional<QuizScene> scene_;
    std::string wordEnding_;
    Node* truckNode_ = nullptr;
    Node* greenSignal_ = nullptr;
};

}  // namespace WhApp::Quiz
