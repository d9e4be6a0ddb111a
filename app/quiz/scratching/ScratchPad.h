// A scene lies in the dark. The child rubs it back to colour, with sparkles at the finger; when little is left,
// the rest of the cover vanishes.
#pragma once

#include "kit/ScratchCover.h"
#include "quiz/framework/QuizBaseLayer.h"

#include <set>

namespace WhApp::Quiz {

class ScratchPad : public QuizBaseLayer {
public:
    bool load(AvailableQuizTypeSetSchema* play) override;
    void registerTouchHandlers() override;
    void onQuizLoadEvent() override {}  // the page's own report of the start is the only one

protected:
    virtual void choosePictures();  // the set, and the two sprites below
    virtual void onRevealed() {}

    Ref<Node> coverSprite_, revealSprite_;

private:
    void drawCover();
    void beginStroke(const Touches& touches);
    void endStroke();
    void stopSparkles();

    ScratchCover* cover_ = nullptr;
    Ref<Particles> sparkleEmitter_;
    std::set<int> fingers_;  // on the screen; they come down one by one
};

}  // namespace WhApp::Quiz
