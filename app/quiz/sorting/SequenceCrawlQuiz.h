// A caterpillar carries five numbers or letters in their order, and two of them are hidden. The child taps the empty
// parts to see them; then each part in turn swells and says its name.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class SequenceCrawlQuiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onSolutionSpriteClicked(Node* bodyPart) override;
    void onQuizProcessingComplete() override;

private:
    QuizObjects generateSequenceQbjectList() const;
    void getCaterpillarQuizSprites(AttributeQuizSchema* quiz, const QuizObjects& objects) const;
};

}  // namespace WhApp::Quiz
