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

// The pictures with this selector leave no gap from the screen's left edge to its right one.
inline bool spansTheScreen(const Player& child, std::string_view selector) {
    Nodes parts = child.seesAll(selector);
    std::ranges::sort(parts, {}, [](engine::Node* part) { return part->worldBox().minX(); });
    float reached = 0;
    for (engine::Node* part : parts)
        if (part->worldBox().minX() <= reached) reached = part->worldBox().maxX();
    return reached >= engine::stage().visibleSize().width;
}

}  // namespace play
