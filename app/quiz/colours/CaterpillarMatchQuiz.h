// A caterpillar in four colours. The child drags each of four things onto the part of its body that has its colour.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class CaterpillarMatchQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* candidate) override;
    void onQuizProcessingComplete() override { completeAfter(0.3f); }

private:
    std::string valueOf(const RealWorldObjectSchema* object) const;  // an id of a text and of a sound: "color_red"
    void getQuizSprites(AttributeQuizSchema* quiz, QuizObjects objects) const;
    void getCaterpillarQuizSprites(AttributeQuizSchema* quiz, const QuizObjects& objects) const;
};

}  // namespace WhApp::Quiz
