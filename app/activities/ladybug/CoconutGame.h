// The first series' last game: a ladybug hides under one of three coconuts, which swap places three times. The child
// taps the one that she is under.
#pragma once

#include "activities/ladybug/LadyBugLayer.h"

namespace WhApp::ActivityCommon {

class CoconutGame : public LadyBugLayer {
public:
    explicit CoconutGame(const Url& uri);

private:
    void loadView() override;
    void renderCoconuts();
    void createOptions();
    void showOptions();
    void animateCoconuts();
    void enableTouchOnCoconuts();
    void liftCoconut(Node* holder);

    std::vector<Node*> coconutHolders;  // each carries a coconut, and what is under it
};

}  // namespace WhApp::ActivityCommon
