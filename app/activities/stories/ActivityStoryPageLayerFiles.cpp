// Reading the list of stories and their pages.
#include "activities/stories/ActivityStoryPageLayer.h"

#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

// The folder is put in front even of an empty name, so a picture that the file leaves out comes
// back as packLocation alone. loadBackground and addObject compare with packLocation to tell that
// there is no picture. packLocation has to be set before a page is parsed.
std::string inPack(const std::string& picture) {
    return ActivityStoryPageLayer::packLocation + picture;
}

// objectPosition already includes the shift. Where a second argument is given, the schema's own
// default stays in force when the key is absent.
ActivityStoryfAnimationSchema parseAnimation(const JsonDictionary& json, Point objectPosition, float shift) {
    ActivityStoryfAnimationSchema animation;
    animation.animationType = json.getItemStringValue("animationType");
    animation.delay = json.getItemFloatValue("delay");
    animation.duration = json.getItemFloatValue("duration", animation.duration);
    animation.repeatDelay = json.getItemFloatValue("repeatDelay");
    animation.nRepeat = json.getItemIntValue("nRepeat", animation.nRepeat);
    animation.repeatForever = json.getItemBoolvalue("repeatForever");
    for (const std::string& frame : json.getStrings("frames")) animation.frames.push_back(inPack(frame));
    animation.frameInterval = json.getItemFloatValue("frameInterval", animation.frameInterval);
    animation.rotationSpeed = json.getItemFloatValue("rotationSpeed");
    // The fallback takes the shift off before it is added again. With x 100 in the file and a
    // shift of 20 the object stands at 120; without a finalPosX the target is 20 + (120 - 20) =
    // 120, so the object stays where it is, while a finalPosX of 300 becomes 320.
    animation.finalPosX = shift + json.getItemFloatValue("finalPosX", objectPosition.x - shift);
    animation.finalPosY = json.getItemFloatValue("finalPosY", objectPosition.y);
    animation.audioId = json.getItemStringValue("audioId");
    animation.audioUri = json.getItemStringValue("audioUri");
    animation.audioUri2 = json.getItemStringValue("audioUri2");
    animation.dispatchEventOnFinish = json.getItemStringValue("dispatchEventOnFinish");
    animation.delayDispatchEventOnFinish = json.getItemFloatValue("delayDispatchEventOnFinish");
    animation.animStage = json.getItemIntValue("animStage", animation.animStage);
    animation.animCustomeName = json.getItemStringValue("animCustomeName");
    return animation;
}

// nClicks is more than a setting: animStageElementClick raises it in this same record with each
// tap that counts.
ActivityStoryObjStageSchema parseStage(const JsonDictionary& json) {
    ActivityStoryObjStageSchema stage;
    stage.nClicks = json.getItemIntValue("nClicks");
    stage.animStageNumber = json.getItemIntValue("animStageNumber", stage.animStageNumber);
    stage.animStageParts = json.getItemIntValue("animStageParts", stage.animStageParts);
    stage.requiredPagePart = json.getItemIntValue("requiredPagePart");
    stage.shouldRetainInNextStages = json.getItemBoolvalue("shouldRetainInNextStages");
    stage.finalOpacity = json.getItemIntValue("finalOpacity", stage.finalOpacity);
    stage.onAppearAudioUri = json.getItemStringValue("onAppearAudioUri");
    return stage;
}

ASObjectsList parseObject(const JsonDictionary& json) {
    // The shift is horizontal only. An object that opts out gets 0 here, and so do its animations,
    // which keeps its start and its targets in the same coordinates.
    const float shift =
        json.getItemBoolvalue("ignoreWidthAdjustmentFactor") ? 0 : Utilities::getVisibleWidthAdjustmentFactor();
    ASObjectsList object;
    object.objectId = json.getItemStringValue("objectId");
    object.imgSrc = inPack(json.getItemStringValue("imgSrc"));
    object.x = json.getItemFloatValue("x") + shift;
    object.y = json.getItemFloatValue("y");
    object.scale = json.getItemFloatValue("scale", object.scale);
    object.rotation = json.getItemFloatValue("rotation");
    object.zIndex = json.getItemIntValue("zIndex", object.zIndex);
    object.opacity = json.getItemIntValue("opacity", object.opacity);
    object.flippedX = json.getItemBoolvalue("flippedX");
    object.flippedY = json.getItemBoolvalue("flippedY");
    object.hasClickAction = json.getItemBoolvalue("hasClickAction");
    object.clickActionType = json.getItemStringValue("clickActionType");
    object.navigationUri = json.getItemStringValue("navigationUri");
    object.onClickEvent = json.getItemStringValue("onClickEvent");
    object.audioName = json.getItemStringValue("audioName");
    object.audioUri = json.getItemStringValue("audioUri");
    object.customEventListeners = json.getStrings("customEventListeners");
    // The stage's keys lie flat among the object's own, not in a nested record, so the same json
    // is passed on.
    object.stage = parseStage(json);
    // This has to follow the reading of x and y, which serve as the default target of each
    // animation.
    for (const JsonDictionary& item : json.getItems("animations"))
        object.animations.push_back(parseAnimation(item, {object.x, object.y}, shift));
    return object;
}

}  // namespace

// The list holds nothing that depends on the screen or the pack, so it is requested without
// noCache.
std::shared_ptr<const ActivityStorySetSchema> ActivityStoryPageLayer::loadStoryJson(const std::string& path) {
    return DataController::getInstance()->Request({.localPath = path}, parseStoryJson);
}

// Not from the cache: the record holds this screen's shift and this story's pack, and counts the child's taps.
std::unique_ptr<ActivityStorySceneSchema> ActivityStoryPageLayer::loadSceneJson(const std::string& path) {
    const auto page = DataController::getInstance()->Request({.localPath = path, .noCache = true}, parseSceneJson);
    // The received record is const and shared, so the page gets a copy of its own in which taps
    // can be counted. A failed request becomes nullptr, which openPage tests.
    return page ? std::make_unique<ActivityStorySceneSchema>(*page) : nullptr;
}

ActivityStorySetSchema ActivityStoryPageLayer::parseStoryJson(const JsonDictionary& json) {
    ActivityStorySetSchema set;
    // The three values are matched by position with the fields of ActivityStoryDataSchema, so the
    // order here and there must agree. A story without nPages counts as one page.
    for (const JsonDictionary& story : json.getItems("stories"))
        set.stories.push_back({story.getItemStringValue("name"), story.getItemIntValue("nPages", 1),
                               story.getItemStringValue("jsonUriFormat")});
    return set;
}

ActivityStorySceneSchema ActivityStoryPageLayer::parseSceneJson(const JsonDictionary& json) {
    ActivityStorySceneSchema page;
    page.background = inPack(json.getItemStringValue("background"));
    page.backgroundAudio = json.getItemStringValue("backgroundAudio");
    page.backgroundAudio2 = json.getItemStringValue("backgroundAudio2");
    page.backgroundAudioUri = json.getItemStringValue("backgroundAudioUri");
    page.pageNarrationAudioUri = json.getItemStringValue("pageNarrationAudioUri");
    page.pageSkipEnableTime = json.getItemFloatValue("pageSkipEnableTime", page.pageSkipEnableTime);
    page.maxAnimStage = json.getItemIntValue("maxAnimStage", page.maxAnimStage);
    page.pageClickEventsType = json.getStrings("pageClickEventsType");
    page.customEventListeners = json.getStrings("customEventListeners");
    page.preloadAudioEffectsSet = json.getStrings("preloadAudioEffectsSet");
    // The list is complete once parsing ends. It must not grow after the page is built, because
    // nodes and tap handlers then point at its elements.
    for (const JsonDictionary& item : json.getItems("objectsList")) page.objectsList.push_back(parseObject(item));
    return page;
}

}  // namespace WhApp::ActivityCommon
