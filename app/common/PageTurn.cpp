/*
 * Covers a page for 0.3 seconds with a topmost node that swallows every touch which begins
 * meanwhile.
 */
#include "common/PageTurn.h"

namespace WhApp::Common {

void restAfterTurn(Node* parent) {
    constexpr float Seconds = 0.3f;
    Node* cover = Node::create();
    cover->onTouch({.began = [](const Touch&) { return true; }, .swallow = true});
    cover->run(sequence(wait(Seconds), removeSelf()));
    parent->add(cover, Node::Topmost);
}

}  // namespace WhApp::Common
