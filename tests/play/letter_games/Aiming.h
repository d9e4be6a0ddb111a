// What the stories of the games in which a child aims have in common.
#pragma once

#include "tests/play/letter_games/LetterGames.h"

namespace play {

inline constexpr engine::Point OpenSpace{150, 225};  // nothing but the game hears a tap there

// Of a row that is numbered from 1.
inline int countSeen(const Player& child, const std::string& selectorStem) {
    int count = 0;
    while (child.sees(selectorStem + std::to_string(count + 1))) ++count;
    return count;
}

inline int pointsSeen(const Player& child) {
    return std::stoi(dynamic_cast<engine::Label&>(*child.sees("pointsLabel")).text());
}

// Sees the moment come, and taps as late as a child does.
inline void tapsWhen(Player& child, const std::function<bool()>& isTime, engine::Point where = OpenSpace) {
    child.waitsUntil(isTime, "for the moment to tap", 60);
    child.waits(ReactionSeconds);
    child.taps(where);
}

inline bool isNear(float a, float b, float within = 4) {
    return std::abs(a - b) < within;
}

}  // namespace play
