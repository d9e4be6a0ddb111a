// The number train. It rolls in with a row of numbers of which one or two are missing; the child drags the
// right tiles onto the question marks, and the train leaves with them. The rows grow harder after each one
// without a mistake, and easier after any other.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizScene.h"
#include "services/SequenceManager.h"

namespace WhApp::Quiz {

class NumberSequenceQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onQuizProcessingComplete() override;

private:
    void createDestinationSprites(AttributeQuizSchema* quiz) const;
    void createOptionSprites(AttributeQuizSchema* quiz) const;
    bool isMissing(int number) const;
    void bringTrainIn();
    void addTrainBackToScene();
    void moveTrain();
    void turnWheels(std::uint32_t seconds);

    std::optional<QuizScene> scene_;
    SequenceManager* sequenceManager_ = nullptr;
    std::unique_ptr<SequenceData> sequenceData_;
    Node* trainNode_ = nullptr;  // has wheels and smoke, and takes the rest on board for a journey
};

}  // namespace WhApp::Quiz
