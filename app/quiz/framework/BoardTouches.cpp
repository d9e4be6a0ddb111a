/*
 * Feeds a board the touches of one finger at a time: the first to press is followed until it lifts
 * or is cancelled, and others are ignored meanwhile.
 */
#include "quiz/framework/BoardTouches.h"

namespace WhApp::Quiz {

Listener* listenOnBoard(BaseLayer* board) {
    constexpr int none = -1;
    // Shared, because the handlers are separate copies that must see the same finger.
    auto finger = std::make_shared<int>(none);
    auto began = [=](const Touch& touch) {
        if (*finger == none) {
            *finger = touch.id;
            board->onTouchesBegan({touch});
        }
        // Further fingers are claimed too, so they are swallowed here.
        return true;
    };
    auto moved = [=](const Touch& touch) {
        if (touch.id == *finger) board->onTouchesMoved({touch});
    };
    auto ended = [=](const Touch& touch) {
        if (touch.id != *finger) return;
        *finger = none;
        board->onTouchesEnded({touch});
    };
    auto cancelled = [=](const Touch& touch) {
        if (touch.id != *finger) return;
        *finger = none;
        board->onTouchesCancelled({touch});
    };
    return board->onTouch({.began = began, .moved = moved, .ended = ended, .cancelled = cancelled, .swallow = true});
}

}  // namespace WhApp::Quiz
