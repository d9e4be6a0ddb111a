// The records of a scene file: a background, narration and a tree of pictures with their animations.
// content/json/activities/README.md tells the format.
//
// A game whose files have further keys reads them from a record's `json`; one whose files are built in
// another way reads their objects and animations with the `parse` functions.
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::Schema {

struct AnimationAttributesSchema;

// Copies share their attributes, and with them the taps that are left.
struct AnimationSchema {
    std::string type;                                       // when it runs: "time", "click" or "dClick"
    std::string name;                                       // what it does
    std::string animId;                                     // by which a tapped object's `dClickAnim` picks it
    std::shared_ptr<AnimationAttributesSchema> attributes;  // null for an unknown name, which never runs

    static AnimationSchema parse(const JsonDictionary& json);
};

struct AnimationAttributesSchema {
    // --- of every animation
    bool repeatForever = false;
    int nRepeate = 1000;  // repetitions; of a "click" animation also the taps that it still answers
    float delay = 0.1f;
    float duration = 0;
    std::string sfxId;
    float clickDelay = 0;                          // until the object listens for taps
    std::vector<AnimationSchema> afterAnimations;  // start when the taps are used up

    // --- of some
    std::string direction, parentId;
    int distance = 0, angle = 0, zIndex = 1;
    float scaleF = 1.1f, scale = 1, opacity = 255, speed = 0, leftAngle = -5, rightAngle = 5;
    float x = 0, y = 0;
    bool hasXfactor = false;
    std::vector<Point> points;
    std::vector<std::string> frames;
    float frameDelay = 0.1f, repeatDelay = 0.1f;
};

struct SceneClickActionSchema {
    std::string clickUri;
    std::string clickSfx, transitionSfx;  // audio ids
    float transitionDelay = 0;
};

struct SceneObjectDataSchema {
    std::string objectId;  // the selector of its node
    std::string imgSrc;
    float x = 0, y = 0;  // at the top level on a screen 568 wide, below it in the parent's space
    float width = 0, height = 0;
    std::string anchor;
    float scale = 1, rotation = 0, zIndex = 0, opacity = 255;
    bool isFlippedX = false, isFlippedY = false;
    bool hasAnimation = false;
    std::vector<AnimationSchema> animations;
    bool hasClickAction = false;
    SceneClickActionSchema clickAction;
    std::vector<std::string> dClickIds;   // the objects whose "dClick" animations a tap on this one starts,
    std::vector<std::string> dClickAnim;  // and which of them; none: all
    std::vector<SceneObjectDataSchema> objects;

    // --- for the games' own use
    std::string name;
    int direction = 0;
    std::string clickUri, colorHexCode;  // these three at the top level only
    bool isOpenlyPlacedItem = false;
    JsonDictionary json;

    Point position() const { return {x, y}; }
    static SceneObjectDataSchema parse(const JsonDictionary& json, int level = 1);
};

// What a game obeys in its scene files besides an object's picture, place, size, opacity and depth. The records keep
// the rest too.
struct SceneKeys {
    bool rotation = false, onlyClockwise = false;  // the second: none below 0
    bool anchor = false, flips = false, clicks = false, animations = false;
    int childLevels = 0;
};

struct NarationAudioSchema {
    float startTime = 1;
    std::string audioId;
};

struct SceneDescriptionSchema {
    std::string sceneId, bgImageSrc, bgAudioId, nextSceneUri;
    std::vector<NarationAudioSchema> narationAudios;
    std::vector<SceneObjectDataSchema> objects;
    JsonDictionary json;

    SceneObjectDataSchema* find(std::string_view objectId);  // at any level; null when there is none
};

// An entry of a set file, from which the matching games draw their things.
struct SpriteDataSchema {
    std::string imageUri, color;
    bool isUsed = false;  // the game's own mark
};

}  // namespace WhApp::Schema
