// A page of the snail's garden or of the vacuum cleaner, as its file describes it.
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::ActivityCommon {

struct ScenePageSchema {
    struct Narration {
        float startTime = 1;
        std::string audioId;
    };
    struct TouchAction {
        std::string action;
        int nAction = 0;  // the taps that complete it
        int actionDone = 0;
    };
    struct Object {
        std::string imgSrc, objectId;
        bool hasTouch = false, hasWrapper = false;
        Point position;  // on a screen 568 wide
        float scale = 1;
        int zIndex = 1, opacity = 255;
        std::vector<std::string> actions;
        std::vector<TouchAction> touchActions;
    };
    struct Tile {
        int zIndex = 1;
        std::string imgSrc, objectId, nextSceneUri;
        bool isDone = false;
    };
    struct Garbage {
        std::string imgSrc, objectId;
    };

    std::string sceneId, bgImageSrc, bgAudioId, nextSceneUri;
    float screenTime = 1;  // 0: the page waits for the child
    std::vector<Narration> narationAudios;
    std::vector<Object> objects;
    std::vector<Tile> tiles;
    std::vector<Garbage> garbageObjects;

    static ScenePageSchema parsePageJson(const JsonDictionary& json);
    static std::optional<ScenePageSchema> getPageData(const std::string& path);  // a copy of one's own
};

}  // namespace WhApp::ActivityCommon
