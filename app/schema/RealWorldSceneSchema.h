// Ready-made picture scenes and the things placed on them.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct RealWorldSceneObjectSchema {
    std::string objectId;
    std::string parentId;
    std::string name;
    std::string imgSrc;
    std::string musicSrc;
    std::string color;
    float rotate = 0;
    float scale = 1;
    float x = 0;
    float y = 0;
    float h = 0;
    float w = 0;
    int zIndex = 0;
    // From 0 to 255; the default is fully opaque.
    int opacity = 255;
    bool visible = true;
    bool isFlipX = false;
    bool isFlipY = false;
    std::string animationName;
    std::string animationType;
    std::string objectType;
    int animationRepeatCount = 0;
    int animationStartTime = 0;
    int animationEndTime = 0;
    int rhymeTimeLength = 0;
    std::map<std::string, std::string> attributes;
    // Parts are held by value, so copying an object copies the whole tree below it.
    std::vector<RealWorldSceneObjectSchema> components;
};

struct RealWorldSceneSchema {
    std::string id;
    std::string name;
    std::string bgImgSrc;
    std::string bgMusicSrc;
    std::string customKey1;
    std::string customKey2;
    std::string customKey3;
    std::string customKey4;
    float h = 0;
    float w = 0;
    // These pointers own nothing. They are valid only as long as `objects`, or a copy of it,
    // lives, so whoever keeps a pointer must keep that too.
    std::vector<RealWorldSceneObjectSchema*> objectList;
    // Whatever type the storage has, a shared_ptr<void> still destroys it with the deleter it was
    // made with.
    std::shared_ptr<void> objects;  // keeps alive what the list points to
};

}  // namespace WhApp::Schema
