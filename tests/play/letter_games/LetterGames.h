// What a child sees of any letter game.
#pragma once

#include "tests/play/Player.h"

namespace play {

// Nobody of five is quicker: a story waits this long between seeing a thing and tapping.
inline constexpr float ReactionSeconds = 1.f / 3;

inline int heartsSeen(const Player& child) {
    int hearts = 0;
    while (child.sees("heartSet_" + std::to_string(hearts + 1))) ++hearts;
    return hearts;
}

inline int scoreSeen(const Player& child) {
    int score = 0;
    for (int place = 1; engine::Node* digit = child.sees("digit_" + std::to_string(place)); ++place) {
        const std::string picture = child.pictureOf(digit);
        score = 10 * score + (picture[picture.rfind('.') - 1] - '0');
    }
    return score;
}

// They leave no gap from the screen's left edge to its right one, or from its foot to its top.
inline bool spansTheScreen(Nodes parts, bool upwards = false) {
    auto start = [upwards](engine::Node* part) { return upwards ? part->worldBox().minY() : part->worldBox().minX(); };
    std::ranges::sort(parts, {}, start);
    float reached = 0;
    for (engine::Node* part : parts)
        if (start(part) <= reached) reached = upwards ? part->worldBox().maxY() : part->worldBox().maxX();
    const engine::Size screen = engine::stage().visibleSize();
    return reached >= (upwards ? screen.height : screen.width);
}

inline bool spansTheScreen(const Player& child, std::string_view selector) {
    return spansTheScreen(child.seesAll(selector));
}

// One move after the other, and a new game whenever one ends. What has flown by must not pile up meanwhile.
inline void playsTenMinutes(Player& child, const std::function<void()>& move) {
    constexpr std::size_t InFlight = 8;  // bonuses, bursts and the ads
    const std::size_t atFirst = child.nodeCount();
    while (child.seconds() < 600) {
        if (child.sees("replayButton")) {
            child.taps("replayButton");
            child.waits(0.5f);
        }
        ASSERT_LE(child.nodeCount(), atFirst + InFlight) << "after " << child.seconds();
        move();
    }
}

}  // namespace play
