// What a child does in every game that puts a thing together.
#pragma once

#include "activities/kit/DraggableSprite.h"
#include "tests/play/Player.h"

namespace play {

inline Nodes waitingParts(const Player& child) {
    return child.seesAll([](engine::Node* node) {
        const auto* part = dynamic_cast<WhApp::DraggableSprite*>(node);
        return part && part->isDraggable;
    });
}

// Drags part after part onto its shadow. Each has to be large enough for a finger, and lie free on the screen.
inline void assembles(Player& child) {
    constexpr float SmallestSide = 30, TopBar = 56;
    const engine::Size screen = engine::stage().visibleSize();
    for (Nodes waiting = waitingParts(child); !waiting.empty(); waiting = waitingParts(child)) {
        auto* part = static_cast<WhApp::DraggableSprite*>(waiting.front());
        const std::string& picture = part->partData.imageUri;
        const engine::Size size = part->contentSize();
        const engine::Point at = child.middleOf(part);
        const engine::Size shown = size * std::min(part->scale(), 1.f);  // a hint makes it larger for a moment
        EXPECT_GE(std::min(shown.width, shown.height), SmallestSide) << picture;
        EXPECT_LE(shown.width / 2, std::min(at.x, screen.width - at.x)) << picture;
        EXPECT_LE(at.y + shown.height / 2, screen.height - TopBar) << picture;
        child.drags(part, part->freeShadows().at(0)->worldPosition(), 0.2f);
        if (part->isDraggable) child.fails(picture + " doesn't snap");
    }
}

}  // namespace play
