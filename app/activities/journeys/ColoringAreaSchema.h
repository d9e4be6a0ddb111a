// The colouring scenes of one letter, as its file describes them.
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::ActivityCommon {

struct sceneActionSchema {
    std::string name, type, nodeId;
    float delay = 0, duration = 0;
    Point target;  // on a screen 568 wide
};

struct ColoringObjectDataSchema {
    std::string imgSrc, objectId;
    float rotation = 0, scaleX = 1, scaleY = 1;
    Point position;
    int zIndex = 2;
    bool isColoringImage = false, isSelectionImage = false, isVisible = true;
    float postActionsDelay = 1;
    std::string letterName;
    std::vector<sceneActionSchema> postActions, preActions;  // when the art board has closed; when the scene begins
};

struct sceneSqSchema {
    std::string path;
    float startTime = 0;
};

struct ColoringSceneDataSchema {
    std::string bgUri, phonicAudio;
    std::vector<sceneSqSchema> audios;
    float autoNav = 0;  // seconds until it ends by itself; 0: never
    std::vector<ColoringObjectDataSchema> objects;
};

struct ColoringAreaDataSchema {
    std::string name, prev, next;
    std::vector<ColoringSceneDataSchema> scenes;

    static ColoringAreaDataSchema parsePageJson(const JsonDictionary& json);
};

}  // namespace WhApp::ActivityCommon
