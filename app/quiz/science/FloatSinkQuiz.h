// Three things hang above the water. Whichever the child taps drops in, and floats or sinks; the set's "type" says
// which of the two is looked for. Trying things out is the point, so no tap counts.
#pragma once

#include "quiz/science/ScienceQuiz.h"

namespace WhApp::Quiz {

class FloatSinkQuiz : public ScienceQuiz {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override;
    void onSolutionSpriteClicked(Node* thing) override { AnimateSpriteandCallComplete(thing); }
    void onNonSolutionSpriteClicked(Node* thing) override;
    void onQuizProcessingComplete() override;

private:
    void createHangingSpriteAndLabel(AttributeQuizSchema* quiz, RealWorldObjectSchema& object, bool isSolution,
                                     Point at, Size room) const;
    void hangingStripSetup(AttributeQuizSchema* quiz, Point at);
    void addWaves();
    void AnimateSpriteandCallComplete(Node* thing);
    void splashDropAnimation(Point at);
};

}  // namespace WhApp::Quiz
