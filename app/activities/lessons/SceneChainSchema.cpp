/*
 * Turns a lesson file into a `SceneChainSchema`. `load` asks `DataController` for the file and
 * gives it `parse` as the converter. `parse` doesn't find out which layout it has: it reads the
 * keys of all three, and the lists go through `parseMyScene` or `parseObjects`, which share
 * `parseObject` for the common fields.
 */
#include "activities/lessons/SceneChainSchema.h"

#include "services/DataController.h"

namespace WhApp::Schema {

namespace {

// Reads what both kinds of object have in common. The key of the z order is passed in because the
// layouts name it differently; the callers add the fields of their own kind.
SceneChainObjectSchema parseObject(const JsonDictionary& json, std::string_view zKey) {
    SceneChainObjectSchema object;
    object.imgSrc = json.getItemStringValue("imgSrc");
    object.objectId = json.getItemStringValue("objectId");
    object.x = json.getItemFloatValue("x");
    object.y = json.getItemFloatValue("y");
    // A share of 0 or less leaves the field empty, and the object is then placed by its x.
    if (const float share = json.getItemFloatValue("xShare"); share > 0) object.xShare = share;
    object.width = json.getItemFloatValue("width");
    object.height = json.getItemFloatValue("height");
    // The record's own default is passed along, so an object without a scale keeps 1 and doesn't
    // shrink to nothing.
    object.scaleX = json.getItemFloatValue("scaleX", object.scaleX);
    object.scaleY = json.getItemFloatValue("scaleY", object.scaleY);
    object.rotation = json.getItemFloatValue("rotation");
    object.zOrder = json.getItemFloatValue(zKey);
    return object;
}

SceneChainObjects parseMyScene(const JsonDictionary& json) {
    SceneChainObjects objects;
    for (const JsonDictionary& item : json.getItems("myScene"))
        objects.emplace_back(parseObject(item, "zOrder")).answer = item.getItemIntValue("answer");
    return objects;
}

SceneChainObjects parseObjects(const JsonDictionary& json, bool withChildren) {
    SceneChainObjects objects;
    for (const JsonDictionary& item : json.getItems("objects")) {
        // The reference holds until the next `emplace_back` on this list. The recursive call below
        // fills a list of its own and so doesn't disturb it.
        SceneChainObjectSchema& object = objects.emplace_back(parseObject(item, "zIndex"));
        object.name = item.getItemStringValue("name");
        object.opacity = item.getItemFloatValue("opacity", object.opacity);
        object.isPlaced = item.getItemBoolvalue("isPlaced");
        object.isShape = item.getItemBoolvalue("isShape");
        // The recursion stops after one level: children are read with `withChildren` false, so an
        // "objects" list inside a child is ignored.
        if (withChildren) object.objects = parseObjects(item, false);
    }
    return objects;
}

}  // namespace

SceneChainSchema SceneChainSchema::parse(const JsonDictionary& json) {
    SceneChainSchema file;
    file.nextJsonPath = json.getItemStringValue("nextJsonPath");

    file.myScene = parseMyScene(json);
    file.question = json.getItemStringValue("question");
    file.answer = json.getItemStringValue("answer");
    file.animalSound = json.getItemStringValue("animalSound");
    file.animalName = json.getItemStringValue("animalName");
    file.quizSound = json.getItemStringValue("quizSound");
    file.currentSceneAudio = json.getItemStringValue("currentSceneAudio");
    file.totalCorrectOptions = json.getItemIntValue("totalCorrectOptions");

    // Each listed scene has a "myScene" of its own, so the same reader is used on the item instead
    // of the whole file. The values follow the order of the fields in `ListedScene`; two swapped
    // strings would still compile, and the task and the praise would change places.
    for (const JsonDictionary& scene : json.getItems("sceneList"))
        file.sceneList.push_back(
            {scene.getItemStringValue("onWhichTap"), scene.getItemStringValue("onAppreciate"), parseMyScene(scene)});
    file.nextStartScreen = json.getItemStringValue("nextStartScreen");
    file.nextStartAudio = json.getItemStringValue("nextStartAudio");
    // A file that gives no delay keeps the record's 3 seconds.
    file.nextDelayTime = json.getItemFloatValue("nextDelayTime", file.nextDelayTime);

    file.sceneId = json.getItemStringValue("sceneId");
    file.bgImageSrc = json.getItemStringValue("bgImageSrc");
    file.bgAudioId = json.getItemStringValue("bgAudioId");
    file.nextSceneUri = json.getItemStringValue("nextSceneUri");
    file.objects = parseObjects(json, true);
    return file;
}

// The result is shared and constant, so a lesson can keep it while its scenes run but can't change
// it.
std::shared_ptr<const SceneChainSchema> SceneChainSchema::load(const std::string& path) {
    return DataController::getInstance()->Request({.localPath = path}, parse);
}

}  // namespace WhApp::Schema
