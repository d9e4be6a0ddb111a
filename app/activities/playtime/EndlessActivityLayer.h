// An activity that goes on for as long as the child likes. It counts as complete when the page is left.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class EndlessActivityLayer : public ActivityLayer {
public:
    void leave() override {
        completeActivity();
        ActivityLayer::leave();
    }

protected:
    using ActivityLayer::ActivityLayer;
    void showReplayButton() override {}
};

}  // namespace WhApp::ActivityCommon
