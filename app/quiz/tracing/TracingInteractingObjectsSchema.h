// The things that come out of traced letters: an apple for the A.
#pragma once

#include "common/WhApp.h"
#include "services/JsonDictionary.h"

namespace WhApp::Quiz {

struct TracingInteractingObjectsSetSchema {
    std::string objectId;  // the name of its character
    std::string imageUri;
    std::string name;
    std::string audioSrc1, audioSrc2, audioSrc3;  // audio ids, said in turn
    float w = 0, h = 0;
    int frameCount = 1;
    std::vector<std::string> frameList;
};

struct TracingInteractingObjectsSchema {
    std::string name, type, suffix;
    std::vector<TracingInteractingObjectsSetSchema> objectList;
};

TracingInteractingObjectsSchema parseObjectsSetJson(const JsonDictionary& json);

}  // namespace WhApp::Quiz
