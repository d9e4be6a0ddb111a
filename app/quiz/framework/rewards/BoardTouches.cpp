/*
 * Turns a board's raw touches into single-finger events by remembering the finger that counts and
 * dropping moves, ends and cancels of the others. The four callbacks share that record, which
 * therefore has to outlive this call.
 */
#include "quiz/framework/rewards/BoardTouches.h"

namespace WhApp::Quiz {

Listener* listenOnBoard(BaseLayer* board) {
    auto finger = std::make_shared<std::optional<Touch>>();  // the newest one, while it is down
    auto isHeard = [=](const Touch& touch) { return *finger && (*finger)->id == touch.id; };
    auto began = [=](const Touch& touch) {
        // The earlier finger is cancelled before the new one begins, so the board can undo one
        // press before it starts the next.
        if (const auto earlier = std::exchange(*finger, touch)) board->onTouchesCancelled({*earlier});
        board->onTouchesBegan({touch});
        return true;
    };
    auto moved = [=](const Touch& touch) {
        if (isHeard(touch)) board->onTouchesMoved({touch});
    };
    auto ended = [=](const Touch& touch) {
        if (!isHeard(touch)) return;
        finger->reset();
        board->onTouchesEnded({touch});
    };
    auto cancelled = [=](const Touch& touch) {
        if (!isHeard(touch)) return;
        finger->reset();
        board->onTouchesCancelled({touch});
    };
    return board->onTouch({.began = began, .moved = moved, .ended = ended, .cancelled = cancelled, .swallow = true});
}

}  // namespace WhApp::Quiz
