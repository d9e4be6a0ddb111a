// The ladybug games in which leaves are dragged to where they belong. A leaf (a peg) belongs to the hole that has its
// selector, and vanishes there; the last one ends the game.
#pragma once

#include "activities/ladybug/LadyBugLayer.h"

namespace WhApp::ActivityCommon {

class LeafDragLayer : public LadyBugLayer {
protected:
    using LadyBugLayer::LadyBugLayer;

    // Each goes to the place of its own index.
    void renderPairs(const std::vector<Point>& holePlaces, const std::vector<Point>& pegPlaces);
    virtual void onWrongDrop() {}  // for each wrong hole that a dropped leaf touches before it meets its own

    std::vector<Sprite*> pegSprites, holeSprites;

private:
    void enableTouchBehavior(Sprite* peg);
    bool drop(Sprite* peg);
    Sprite* findMatch(const Sprite* peg);

    std::size_t pegsLeft = 0;
};

}  // namespace WhApp::ActivityCommon
