// The records of the picture stories: the list of stories, and a page with its objects.
// content/json/activities/stories/README.md tells the format.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct ActivityStoryDataSchema {
    std::string name;  // the "storyId" of its URI
    int nPages = 1;
    std::string jsonUriFormat;  // "{0}" is the page's number, from 1
};

struct ActivityStorySetSchema {
    std::vector<ActivityStoryDataSchema> stories;
};

struct ActivityStoryfAnimationSchema {
    std::string animationType;
    float delay = 0, duration = 1, repeatDelay = 0;
    int nRepeat = 1;
    bool repeatForever = false;
    std::vector<std::string> frames;
    float frameInterval = 0.2f;
    float rotationSpeed = 0;  // degrees a second
    float finalPosX = 0, finalPosY = 0;
    std::string audioId, audioUri, audioUri2;
    std::string dispatchEventOnFinish;
    float delayDispatchEventOnFinish = 0;
    int animStage = 1;            // to which a "stageTextureSeq" belongs
    std::string animCustomeName;  // the stage and click at which a follower acts
};

// An object's place in the parts and stages of its page.
struct ActivityStoryObjStageSchema {
    int nClicks = 0;
    int animStageNumber = 1;  // the stage in which its clicks count
    int animStageParts = 1;   // the clicks that finish it
    int requiredPagePart = 0;
    bool shouldRetainInNextStages = false;
    int finalOpacity = 255;
    std::string onAppearAudioUri = {};
};

// One picture of a page.
struct ASObjectsList {
    std::string objectId, imgSrc;
    float x = 0, y = 0, scale = 1, rotation = 0;
    int zIndex = 1, opacity = 255;
    bool flippedX = false, flippedY = false;
    std::vector<ActivityStoryfAnimationSchema> animations;
    bool hasClickAction = false;
    std::string clickActionType, navigationUri, onClickEvent, audioName, audioUri;
    std::vector<std::string> customEventListeners;  // its roles
    ActivityStoryObjStageSchema stage;
};

// One page.
struct ActivityStorySceneSchema {
    std::string background;
    std::string backgroundAudio, backgroundAudio2;  // ids
    std::string backgroundAudioUri, pageNarrationAudioUri;
    float pageSkipEnableTime = 10;
    std::vector<std::string> pageClickEventsType;
    std::vector<ASObjectsList> objectsList;
    std::vector<std::string> customEventListeners;  // the events that it answers
    std::vector<std::string> preloadAudioEffectsSet;
    int maxAnimStage = 1;
};

// The data of the event that a "throwEvent" object raises.
struct StoryClickEventData {
    std::string objectId;
};

}  // namespace WhApp::Schema
