// The description of the figure to dress, which has a format of its own: bodies, and lists of what goes on them.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct BodyPartsObjectDataSchema {
    std::string imgSrc, audioId;
    float scale = 1;
    float x = 0, y = 0;  // its place on the figure, already shifted to this screen's middle
};

struct BodyPartsSetSchema {
    std::string id;
    std::vector<BodyPartsObjectDataSchema> objects;  // in the order in which they are offered
};

struct BodyPartsQuizSchema {
    bool isFullBleed = false;
    std::string background, question, bgMusic;
    std::vector<BodyPartsSetSchema> sets;
    std::vector<BodyPartsObjectDataSchema> dresses, hairs, eyes, specs, shoes;
};

}  // namespace WhApp::Schema
