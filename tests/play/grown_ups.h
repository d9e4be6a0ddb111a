// What the stories about grown-ups share.
#pragma once

#include "controls/dialogs/ParentalFlyout.h"
#include "tests/play/Player.h"

namespace play {

inline void passesTheGate(Player& parent) {
    parent.waits(0.5f);
    auto* gate = parent.sees<WhApp::ParentalFlyout>();
    ASSERT_TRUE(gate);
    parent.taps(parent.seesText(std::to_string(gate->question().getAnswer())));
    parent.waits(0.5f);
}

}  // namespace play
