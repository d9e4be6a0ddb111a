// The base of the quizzes that show numbers as boxes with so many copies of one picture.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"

namespace WhApp::Quiz {

class MathsBoxQuizLayer : public AttributeBasedQuizLayer {
public:
    void onSolutionSpriteClicked(Node* box) override;
    void onNonSolutionSpriteClicked(Node* box) override;

protected:
    explicit MathsBoxQuizLayer(float boxSide) : boxSide_(boxSide) {}

    void openDescription(const std::string& name);                             // and chooses the picture
    static AttributeQuizSchema* createQuestion(const QuizTextsSchema& texts);  // on a page without scenery
    static constexpr std::string_view BubbleColor = "003366";
    AttributeSpriteSchema* createBoxRecord(int itemCount, Point position, float scale) const;
    AttributeQuizBaseSprite* addBox(AttributeSpriteSchema* record);
    AttributeQuizBaseSprite* createContainer(Size size) const;
    void addSign(std::string_view name, Point position);
    float boxSide() const { return boxSide_; }

    std::string picture;

private:
    float boxSide_;
};

}  // namespace WhApp::Quiz
