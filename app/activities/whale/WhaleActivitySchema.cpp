/*
 * Reads the whale game's own keys from the JSON of a general scene object, on top of what the base
 * record has already taken over.
 */
#include "activities/whale/WhaleActivitySchema.h"

namespace WhApp::ActivityCommon {

WhaleActivityObjectDataSchema::WhaleActivityObjectDataSchema(const SceneObjectDataSchema& object)
    : SceneObjectDataSchema(object),
      isObstacle(json.getItemBoolvalue("isObstacle")),
      pathBlocker(json.getItemBoolvalue("pathBlocker")),
      scrollPercentage(json.getItemFloatValue("scrollPercentage")),
      whaleShift(json.getItemFloatValue("whaleShift")),
      obstacleType(json.getItemStringValue("obstacleType")),
      placement(json.getItemStringValue("placement")) {
    // Of the animations just three kinds are kept, so putIntoSea never runs another one.
    std::erase_if(animations, [](const AnimationSchema& animation) {
        return animation.name != "frame" && animation.name != "moveto" && animation.name != "cloud_move_animation";
    });
}

}  // namespace WhApp::ActivityCommon
