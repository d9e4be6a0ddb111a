// One part of a thing that is put together, as its set file tells it. The fields are named as the file's keys.
#pragma once

#include <string>
#include <vector>

namespace WhApp::Schema {

struct PartsList {
    std::string objectId, name, imageUri;
    std::string type;           // a "tyre" has a sound of its own, and bumps
    std::string dropAudioFile;  // empty: the usual sound
    bool isShadow = false;      // the child has to place it; otherwise it is there from the start

    float w = 0, h = 0;
    float x = 0, y = 0;
    int zorder = 1;
    float scale = 1, rotateBy = 0;
    bool flipX = false, flipY = false;

    // What it does once the thing is whole: "frameAnimation", "rotate", "blink", "bouncing".
    std::vector<std::string> animationType;
    std::vector<std::string> frames;
    float frameInterval = 0.2f;
    float rotationAngle = 0;  // in a tenth of a second
    float bounceX = 0, bounceY = 0;

    bool isTyre() const { return type == "tyre"; }
};

}  // namespace WhApp::Schema
