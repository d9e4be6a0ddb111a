// For stories that look at what a move in a quiz brings about, and at the ending after the last one.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace play {

inline constexpr float FlightSeconds = 0.5f;  // a piece has arrived by then

inline void placesOne(Player& child) {
    child.makesRightMove();
    child.waits(FlightSeconds);
}

inline void misplacesOne(Player& child) {
    child.makesWrongMove();
    child.waits(FlightSeconds);
}

// Unlike `solves`, it doesn't wait for the ending to pass.
inline void placesAll(Player& child) {
    const auto* quiz = child.sees<WhApp::AttributeBasedQuizLayer>();
    while (!quiz->solutionSet.empty()) placesOne(child);
}

}  // namespace play
