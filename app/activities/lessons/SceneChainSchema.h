// The records of the files that lessons are made of. A file has one of three layouts, and what its layout lacks stays
// empty: a scene ("myScene"), a list of scenes ("sceneList"), or a scene on a background ("objects").
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::Schema {

struct SceneChainObjectSchema {
    std::string imgSrc;
    std::string objectId;         // each lesson makes its own of it: a selector, or the name of a film or a sound
    int answer = 0;               // its role in the lesson
    float x = 0, y = 0;           // on a screen 568 wide
    std::optional<float> xShare;  // of the real screen's width, in place of x
    float width = 0, height = 0;
    float scaleX = 1, scaleY = 1, rotation = 0;
    float zOrder = 0;  // among "objects" its key is "zIndex"

    // --- among "objects" only
    std::string name;
    float opacity = 255;
    bool isPlaced = false, isShape = false;
    std::vector<SceneChainObjectSchema> objects;  // these have none of their own
};
using SceneChainObjects = std::vector<SceneChainObjectSchema>;

struct SceneChainSchema {
    struct ListedScene {
        std::string onWhichTap, onAppreciate;  // sounds: the task and the praise
        SceneChainObjects myScene;
    };

    std::string nextJsonPath;  // empty in the last file of a chain

    // --- a scene, with the sounds that its lesson asks for
    SceneChainObjects myScene;
    std::string question, answer, animalSound, animalName, quizSound, currentSceneAudio;
    int totalCorrectOptions = 0;

    // --- a list of scenes, and how the next file is announced
    std::vector<ListedScene> sceneList;
    std::string nextStartScreen, nextStartAudio;
    float nextDelayTime = 3;

    // --- a scene on a background
    std::string sceneId, bgImageSrc, bgAudioId, nextSceneUri;
    SceneChainObjects objects;

    static SceneChainSchema parse(const JsonDictionary& json);
    static std::shared_ptr<const SceneChainSchema> load(const std::string& path);  // null when missing or broken
};

}  // namespace WhApp::Schema
