// What the screens of the whale game, their obstacles and their manager tell each other.
#pragma once

#include "activities/framework/SceneSchema.h"

namespace WhApp::ActivityCommon {

struct WhaleActivityConstants {
    static constexpr std::string_view ObstacleResolvedEvent = "WhaleActivity_ObstacleResolvedEvent";  // with its record
    static constexpr std::string_view ScreenGameplayCompleteEvent = "WhaleActivity_ScreenGameplayCompleteEvent";
};

// An object of a scene file, with the keys that only this game has.
struct WhaleActivityObjectDataSchema : SceneObjectDataSchema {
    explicit WhaleActivityObjectDataSchema(const SceneObjectDataSchema& object);
    bool blocksTheWay() const { return isObstacle && pathBlocker; }

    bool isObstacle, pathBlocker;
    // When its turn comes, the sea scrolls this far, and the whale swims on by so many percent of its length.
    float scrollPercentage, whaleShift;
    std::string obstacleType;  // "match" or "scratch"
    std::string placement;     // "layer": it doesn't scroll
};

}  // namespace WhApp::ActivityCommon
