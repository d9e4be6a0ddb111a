// One file of the burger's chain: the pictures of a scene, and the name of the file that follows.
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::Schema {

struct BurgerSceneObjectDataSchema {
    float height = 0, rotation = 0, scaleX = 1, scaleY = 1, width = 0;
    float x = 0, y = 0, zIndex = 0;  // on a screen 568 wide
    std::string imgSrc, objectId;
    std::string touchAndVisible;  // "true", "false" (hidden at first), "bowl"; anything else is decoration

    std::string selector() const;  // empty for decoration
    bool isHidden() const;
};

struct BurgerSceneDataSchema {
    std::string nextJsonPath;  // empty in the last file
    std::vector<BurgerSceneObjectDataSchema> objects;
};

BurgerSceneDataSchema parseBurgerJson(const JsonDictionary& json);
std::shared_ptr<const BurgerSceneDataSchema> loadBurgerJson(const std::string& path);  // null when missing or broken

}  // namespace WhApp::Schema
