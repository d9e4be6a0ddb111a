// A child that traces characters, as wobbly as children do.
#pragma once

#include "controls/interactive/TraceableSprite.h"
#include "engine/window.h"
#include "tests/play/Player.h"
#include "tests/play/player/Screen.h"
#include "tests/support/tracing.h"

namespace WhApp::Writing {

using play::Player;
using testing_support::Way;

inline void follows(Player& child, const Way& way) {
    child.putsDown(way.front());
    for (Point point : way) child.movesTo(point, Stage::Step);
    child.lifts();
}

// Without a character: the foremost.
inline std::vector<Way> strokesOf(Player& child, const Node* character = nullptr) {
    constexpr float Wobble = 13;  // points: the finger's middle goes right to a print character's outline
    const auto* sprite = character ? dynamic_cast<const TraceableSprite*>(character) : child.sees<TraceableSprite>();
    if (!sprite || !sprite->hasModel()) child.fails("there is nothing to trace");
    return testing_support::wobblyStrokes(sprite, sprite->modelPoints, Wobble, child.seed());
}

// True when the character is accepted with its last stroke, and no sooner.
inline bool traces(Player& child, const Node* character = nullptr) {
    bool wasAccepted = false;
    for (const Way& stroke : strokesOf(child, character)) {
        if (wasAccepted) return false;
        follows(child, stroke);
        wasAccepted = child.noticed("patternMatched");
    }
    return wasAccepted;
}

// True when that is accepted. All at once, or a set's scribbles would take half an hour of play.
inline bool scribblesOver(Player& child, const Node* character) {
    const Way scribble = testing_support::scribble(character, child.seed());
    child.putsDown(scribble.front());
    for (Point point : scribble) {
        play::reportTouch(TouchPhase::Moved, 0, point);
        pollWindow();
    }
    child.lifts();
    return child.noticed("patternMatched");
}

inline void leafs(Player& child, std::string_view button) {
    child.taps(button);
    child.waits(0.5f);
}

inline Node* crayon(Player& child, int colorCode) {
    for (Node* item : child.seesAll("menuItem")) {
        if (item->tag() == colorCode) return item;
    }
    child.fails("there is no crayon " + std::to_string(colorCode));
}

// Some crayons only stick out of the screen's edge.
inline void picks(Player& child, int colorCode) {
    constexpr float Inside = 12;
    const Point middle = crayon(child, colorCode)->worldBox().center();
    child.taps(Point{std::min(middle.x, stage().visibleSize().width - Inside), std::max(middle.y, Inside)});
}

inline int reportedContext(const Player& child, std::string_view type, std::string_view context) {
    return int(std::ranges::count_if(child.reports(), [&](const play::Report& report) {
        const auto found = report.parameters.find("context");
        return report.type == type && found != report.parameters.end() && found->second == context;
    }));
}

}  // namespace WhApp::Writing
