/*
 * Turns the JSON of one letter into nested records: the letter holds its scenes, a scene its
 * sounds and objects, and an object its two lists of actions. The work goes from the outside in,
 * and each list keeps the order of the file. Entries that are left out get defaults, and nothing
 * is checked here, so whoever uses the records has to cope with empty names and paths.
 */
#include "activities/journeys/ColoringAreaSchema.h"

namespace WhApp::ActivityCommon {

namespace {

// The key tells which of an object's two lists is read; both have the same form.
std::vector<sceneActionSchema> parseActions(const JsonDictionary& object, std::string_view key) {
    std::vector<sceneActionSchema> actions;
    for (const JsonDictionary& json : object.getItems(key))
        actions.push_back({.name = json.getItemStringValue("name"),
                           .type = json.getItemStringValue("type"),
                           .nodeId = json.getItemStringValue("nodeId"),
                           .delay = json.getItemFloatValue("delay"),
                           .duration = json.getItemFloatValue("duration"),
                           .target = {json.getItemFloatValue("mx"), json.getItemFloatValue("my")}});
    return actions;
}

// The letter's name is copied into each object because a scene is later handed on without its
// letter, and the path of the object's word sound needs both names.
ColoringObjectDataSchema parseObject(const JsonDictionary& json, const std::string& letterName) {
    // An object that gives only a picture and a place is shown unturned, at its own size and
    // visible. The initializers have to stay in the order in which the struct declares its fields.
    return {.imgSrc = json.getItemStringValue("imgSrc"),
            .objectId = json.getItemStringValue("objectId"),
            .rotation = json.getItemFloatValue("rotation"),
            .scaleX = json.getItemFloatValue("scaleX", 1),
            .scaleY = json.getItemFloatValue("scaleY", 1),
            .position = {json.getItemFloatValue("x"), json.getItemFloatValue("y")},
            .zIndex = json.getItemIntValue("zIndex", 2),
            .isColoringImage = json.getItemBoolvalue("isColoringImage"),
            .isSelectionImage = json.getItemBoolvalue("isSelectionImage"),
            .isVisible = json.getItemBoolvalue("isVisible", true),
            .postActionsDelay = json.getItemFloatValue("postActionsDelay", 1),
            .letterName = letterName,
            .postActions = parseActions(json, "postActions"),
            .preActions = parseActions(json, "preActions")};
}

}  // namespace

ColoringAreaDataSchema ColoringAreaDataSchema::parsePageJson(const JsonDictionary& json) {
    ColoringAreaDataSchema letter{.name = json.getItemStringValue("name"),
                                  .prev = json.getItemStringValue("prev"),
                                  .next = json.getItemStringValue("next")};
    for (const JsonDictionary& item : json.getItems("scenes")) {
        // The two lists start out empty and are filled below.
        ColoringSceneDataSchema scene{.bgUri = item.getItemStringValue("bgUri"),
                                      .phonicAudio = item.getItemStringValue("phonicAudio"),
                                      .autoNav = item.getItemFloatValue("autoNav")};
        for (const JsonDictionary& audio : item.getItems("audios"))
            scene.audios.push_back({audio.getItemStringValue("path"), audio.getItemFloatValue("startTime")});
        for (const JsonDictionary& object : item.getItems("objects"))
            scene.objects.push_back(parseObject(object, letter.name));
        // The scene is moved, not copied, and mustn't be used after this; the next round makes a
        // new one.
        letter.scenes.push_back(std::move(scene));
    }
    return letter;
}

}  // namespace WhApp::ActivityCommon
