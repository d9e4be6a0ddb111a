// What the stories about grown-ups share.
#pragma once

#include "controls/dialogs/ParentalFlyout.h"
#include "tests/play/Player.h"

namespace play {

// The foremost of its kind on the screen.
template <class Kind>
Kind* find(const Player& parent) {
    const auto found = parent.seesAll([](engine::Node* node) { return dynamic_cast<Kind*>(node); });
    return found.empty() ? nullptr : static_cast<Kind*>(found.back());
}

inline engine::Node* findText(const Player& parent, const std::string& wanted) {
    const auto found = parent.seesAll([&](engine::Node* node) {
        auto* label = dynamic_cast<engine::Label*>(node);
        return label && label->text() == wanted;
    });
    return found.empty() ? nullptr : found.back();
}

inline void passesTheGate(Player& parent) {
    parent.waits(0.5f);
    auto* gate = find<WhApp::ParentalFlyout>(parent);
    ASSERT_TRUE(gate);
    parent.taps(findText(parent, std::to_string(gate->question().getAnswer())));
    parent.waits(0.5f);
}

}  // namespace play
