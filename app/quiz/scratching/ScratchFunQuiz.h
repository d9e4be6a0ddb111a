// The scratch pad with one large thing in place of a scene. When it is free it pulses and makes its sound.
#pragma once

#include "quiz/scratching/ScratchPad.h"

namespace WhApp::Quiz {

class ScratchFunQuiz : public ScratchPad {
    void choosePictures() override;
    void onRevealed() override;

    const RealWorldObjectSchema* revealObject_ = nullptr;
};

}  // namespace WhApp::Quiz
