/*
 * Reads a scene file into a page record with its narration, objects, tiles and garbage objects.
 * getPageData requests the file with parsePageJson as the parser and then decides whether the
 * result counts as a page. The parser itself turns nothing down and fills gaps with defaults, some
 * of which affect how the page runs.
 */
#include "activities/journeys/ScenePageSchema.h"

#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

ScenePageSchema::Object parseObject(const JsonDictionary& json) {
    ScenePageSchema::Object object{.imgSrc = json.getItemStringValue("imgSrc"),
                                   .objectId = json.getItemStringValue("objectId"),
                                   .hasTouch = json.getItemBoolvalue("hasTouch"),
                                   .hasWrapper = json.getItemBoolvalue("hasWrapper"),
                                   .position = {json.getItemFloatValue("x"), json.getItemFloatValue("y")},
                                   .scale = json.getItemFloatValue("scale", 1),
                                   .zIndex = int(json.getItemFloatValue("zIndex", 1)),
                                   .opacity = int(json.getItemFloatValue("opacity", 255))};
    // The list counts only when its flag is set: "actions" without "hasActions" is ignored. In the
    // same way, touch actions are read only for an object with "hasTouch".
    if (json.getItemBoolvalue("hasActions")) object.actions = json.getStrings("actions");
    if (!object.hasTouch) return object;
    for (const JsonDictionary& item : json.getItems("touchActions"))
        object.touchActions.push_back(
            {item.getItemStringValue("action"), item.getItemIntValue("nAction"), item.getItemIntValue("actionDone")});
    return object;
}

}  // namespace

ScenePageSchema ScenePageSchema::parsePageJson(const JsonDictionary& json) {
    // A file without "screenTime" gets 1, and its page turns after one second. A page that should
    // wait for the child has to say 0.
    ScenePageSchema page{.sceneId = json.getItemStringValue("sceneId"),
                         .bgImageSrc = json.getItemStringValue("bgImageSrc"),
                         .bgAudioId = json.getItemStringValue("bgAudioId"),
                         .nextSceneUri = json.getItemStringValue("nextSceneUri"),
                         .screenTime = json.getItemFloatValue("screenTime", 1)};
    for (const JsonDictionary& item : json.getItems("narationAudios"))
        page.narationAudios.push_back({item.getItemFloatValue("startTime", 1), item.getItemStringValue("audioId")});
    for (const JsonDictionary& item : json.getItems("objects")) page.objects.push_back(parseObject(item));
    for (const JsonDictionary& item : json.getItems("tiles"))
        page.tiles.push_back({.zIndex = int(item.getItemFloatValue("zIndex", 1)),
                              .imgSrc = item.getItemStringValue("imgSrc"),
                              .objectId = item.getItemStringValue("objectId"),
                              .nextSceneUri = item.getItemStringValue("nextSceneUri"),
                              .isDone = item.getItemBoolvalue("isDone")});
    // This key is written entirely in lower case, unlike the field it fills.
    for (const JsonDictionary& item : json.getItems("garbageobjects"))
        page.garbageObjects.push_back({item.getItemStringValue("imgSrc"), item.getItemStringValue("objectId")});
    return page;
}

std::optional<ScenePageSchema> ScenePageSchema::getPageData(const std::string& path) {
    const auto page = DataController::getInstance()->Request({.localPath = path}, parsePageJson);
    // The background picture is what makes a page: a file that was read but names none is treated
    // like one that couldn't be read.
    if (!page || page->bgImageSrc.empty()) return {};
    // The caller gets a copy of its own, because the layer changes addresses in its record while
    // the page runs.
    return *page;
}

}  // namespace WhApp::ActivityCommon
