/*
 * Has DataController parse one scene file into plain structs, and leaves the raw touchAndVisible
 * text for selector and isHidden to interpret.
 */
#include "activities/playtime/BurgerSceneSchema.h"

#include "services/DataController.h"

namespace WhApp::Schema {

std::string BurgerSceneObjectDataSchema::selector() const {
    // "eyes_open" keeps its own name whatever touchAndVisible says, so it can be found even when
    // it would otherwise count as decoration.
    if (touchAndVisible == "true" || touchAndVisible == "false" || objectId == "eyes_open") return objectId;
    return touchAndVisible == "bowl" ? "bowl" : "";
}

bool BurgerSceneObjectDataSchema::isHidden() const {
    // The same exception holds here: "eyes_open" with "false" starts visible, while another
    // picture with "false" starts hidden.
    return touchAndVisible == "false" && objectId != "eyes_open";
}

BurgerSceneDataSchema parseBurgerJson(const JsonDictionary& json) {
    BurgerSceneDataSchema scene{.nextJsonPath = json.getItemStringValue("nextJsonPath")};
    for (const JsonDictionary& item : json.getItems("myScene")) {
        // The initialisers must keep the order of the struct's fields, as C++ requires. A missing
        // scale becomes 1, since 0 would shrink the picture to nothing.
        scene.objects.push_back({.height = item.getItemFloatValue("height"),
                                 .rotation = item.getItemFloatValue("rotation"),
                                 .scaleX = item.getItemFloatValue("scaleX", 1),
                                 .scaleY = item.getItemFloatValue("scaleY", 1),
                                 .width = item.getItemFloatValue("width"),
                                 .x = item.getItemFloatValue("x"),
                                 .y = item.getItemFloatValue("y"),
                                 .zIndex = item.getItemFloatValue("zIndex"),
                                 .imgSrc = item.getItemStringValue("imgSrc"),
                                 .objectId = item.getItemStringValue("objectId"),
                                 .touchAndVisible = item.getItemStringValue("touchAndVisible")});
    }
    return scene;
}

std::shared_ptr<const BurgerSceneDataSchema> loadBurgerJson(const std::string& path) {
    return DataController::getInstance()->Request({.localPath = path}, parseBurgerJson);
}

}  // namespace WhApp::Schema
