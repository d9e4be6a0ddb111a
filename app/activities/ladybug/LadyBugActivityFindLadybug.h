// The second series' first game: a ladybug and two locusts hide under leaves. The child drags the leaves away and taps
// the ladybug; the sooner, the more stars.
#pragma once

#include "activities/ladybug/LadyBugLayer.h"

namespace WhApp::ActivityCommon {

class LadyBugActivityFindLadybug : public LadyBugLayer {
public:
    explicit LadyBugActivityFindLadybug(const Url& uri);

private:
    void loadView() override;
    void createClock();
    void updateTick();
    void updateTimeOnClock(int seconds);
    void showBugOptions();
    void showLeaves();
    static void enableTouchBehavior(Node* leaf);
    void onBugClicked(Node* bug);

    int elapsedSeconds = 0;
};

}  // namespace WhApp::ActivityCommon
