// What a child does in any game with a runner.
#pragma once

#include "tests/play/letter_games/LetterGames.h"

namespace play {

inline constexpr engine::Point OpenSpace{250, 150};

inline void tapsAfterAMoment(Player& child) {
    child.waits(ReactionSeconds);
    child.taps(OpenSpace);
}

// All that comes may keep to the other lane, so after a while the runner changes over, or begins a new game.
inline void waitsForAHit(Player& child, std::string_view soundOfAHit) {
    constexpr float Patience = 15;
    for (float since = child.seconds(); !child.heard(soundOfAHit); child.waits(0.1f)) {
        if (child.seconds() - since < Patience) continue;
        child.sees("replayButton") ? child.taps("replayButton") : child.taps(OpenSpace);
        since = child.seconds();
    }
}

// The next of these pictures that comes so near in front of the runner, or null when `isOver`.
inline engine::Node* seesComing(
    Player& child, const Texts& pictures, float distance, const std::function<bool()>& isOver = [] { return false; }) {
    constexpr float Glance = 12;  // more than anything moves in a step
    const float runner = child.waitsFor("runner")->position().x;
    engine::Node* coming = nullptr;
    child.waitsUntil(
        [&] {
            for (const std::string& picture : pictures)
                for (engine::Node* node : child.seesPictures(picture)) {
                    const float ahead = node->worldPosition().x - runner;
                    if (ahead <= distance && ahead > distance - Glance) coming = node;
                }
            return coming || isOver();
        },
        "for something to come", 120);
    return coming;
}

inline bool isPictureOf(const Player& child, engine::Node* node, std::string_view part) {
    return child.pictureOf(node).find(part) != std::string::npos;
}

// The end of a game with a high score: it is stored, and shown by the next game.
inline void playsAgainAfterTheLastHeart(Player& child, std::string_view highScoreKey, int hearts) {
    child.waitsFor("replayButton", 600);
    child.waits(1.1f);
    child.takesPicture("the end");
    const std::string score = std::to_string(scoreSeen(child));
    EXPECT_EQ(heartsSeen(child), 0);
    EXPECT_EQ(child.stored(highScoreKey), score);
    EXPECT_EQ(child.reported("GameComplete"), 1);
    child.taps("replayButton");
    child.waitsUntil([&] { return child.seesText("Hi-Score: " + score); }, "for the high score");
    EXPECT_EQ(heartsSeen(child), hearts);
    child.leaves();
}

}  // namespace play
