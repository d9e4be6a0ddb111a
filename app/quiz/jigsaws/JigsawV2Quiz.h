// The first jigsaw: a picture in two strips, which the child lays on its faint copy. Then it is named; a letter
// brings a thing that begins with it.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/jigsaws/Slices.h"

namespace WhApp::Quiz {

class JigsawV2Quiz : public AttributeBasedQuizLayer {
public:
    AttributeQuizSchema* getData() override;
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }
    void onQuizProcessingComplete() override;

private:
    void setupQuizElements(AttributeQuizSchema* quiz, Rect area, Slice::Role role) const;
    AttributeSpriteSchema* createFaintPicture(std::size_t objectIndex) const;
    void completionAnimation(const std::string& letter, Point point);

    const RealWorldObjectSchema* puzzleObject_ = nullptr;
    Rect pieceArea_, targetArea_;
};

}  // namespace WhApp::Quiz
