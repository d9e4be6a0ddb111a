// A row of pictures that are all alike but one. When the child taps that one, a bucket or a fruit cart drives
// underneath and catches it.
#pragma once

#include "controls/ui/LayoutHelper.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class OddInGroupQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* picture) override;

private:
    bool hasCart() const { return quizSet->id == "fruit_color_odd_2"; }
    bool showsObject() const { return quizSet->customKey3 == "showObject"; }
    void getQuizSprites(AttributeQuizSchema* quiz, const RealWorldObjectSchema& usual, const std::string& oddValue);
    void createCatcher();
    void findBucket();
    void onCatcherMoved(Node* picture);
    void showGroupObject(Point place);
    void addSolutionSpriteToCatcherContainer(Node* picture);

    GridSchema itemCells_;
    const RealWorldObjectSchema* oddObject_ = nullptr;
    std::string groupValue_;  // what all the others have as their property "customKey1"
    Node* catcher_ = nullptr;
};

}  // namespace WhApp::Quiz
