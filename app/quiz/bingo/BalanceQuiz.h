// The scales. One pan holds fewer things than the other; the child drags more onto it until both have as many.
#pragma once

#include "quiz/bingo/PanStripQuiz.h"

namespace WhApp::Quiz {

class BalanceQuiz : public PanStripQuiz {
public:
    AttributeQuizSchema* getData() override;

private:
    AttributeSpriteSchema* createPanData(AttributeQuizSchema* quiz, Rect area, int count);
    void getStripData(AttributeQuizSchema* quiz, const AttributeSpriteSchema& pan) const;

    const RealWorldObjectSchema* balanceObject_ = nullptr;
    int maxObjectCount_ = 0;  // on the fuller pan
    Size panObjectSize_;
};

}  // namespace WhApp::Quiz
