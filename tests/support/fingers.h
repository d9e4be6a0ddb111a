// Fingers on the screen, and the back key, for any fixture.
#pragma once

#include "engine/engine.h"

namespace testing_support {

// Turns gestures into the engine's touch and key events, each touch event with a single finger.
// The gestures build on one another down to touch(), and a node stands for its world position.
// Only pressBack() steps the stage, once the key has gone down and up; after touches the test does
// so itself.
struct Fingers {
    static void touch(engine::TouchPhase phase, engine::Point at, int finger = 0) {
        engine::events().touch(phase, {{finger, at}});
    }
    static void press(engine::Point at, int finger = 0) { touch(engine::TouchPhase::Began, at, finger); }
    static void slide(engine::Point to, int finger = 0) { touch(engine::TouchPhase::Moved, to, finger); }
    static void lift(engine::Point at, int finger = 0) { touch(engine::TouchPhase::Ended, at, finger); }
    static void tap(engine::Point at, int finger = 0) {
        press(at, finger);
        lift(at, finger);
    }
    static void drag(engine::Point from, engine::Point to) {
        press(from);
        // One jump to the end, with no points in between.
        slide(to);
        lift(to);
    }
    static void tap(const engine::Node* node) { tap(node->worldPosition()); }
    static void drag(const engine::Node* node, engine::Point to) { drag(node->worldPosition(), to); }
    static void pressBack() {
        for (bool pressed : {true, false}) engine::events().key(engine::KeyEvent::Back, pressed);
        engine::stage().step();
    }
};

}  // namespace testing_support
