/*
 * Turns the JSON of a scene file into records and finds objects among them. An object's `parse`
 * reads its own keys, then its animations and click action if their switches are on, and calls
 * itself for the nested objects. The dictionary is kept in the record, so keys that are not read
 * here stay within reach.
 */
#include "activities/framework/SceneSchema.h"

#include "activities/framework/BaseActivityLayer.h"

namespace WhApp::Schema {

namespace {

constexpr int DeepestLevel = 3;

// A block counts only with its switch, which is easily forgotten in a file that is written by hand.
bool isSwitchedOn(const JsonDictionary& json, const std::string& flag, const std::string& block) {
    // A flag that is present but false logs nothing: that is the plain way to switch a block off.
    if (json.hasMember(block) && !json.hasMember(flag))
        log("the scene object \"" + json.getItemStringValue("objectId") + "\" has \"" + block + "\" without \"" + flag +
            "\"");
    return json.getItemBoolvalue(flag);
}

SceneObjectDataSchema* findAmong(std::vector<SceneObjectDataSchema>& objects, std::string_view objectId) {
    // Goes depth first, an object before its children and these before its next sibling, so of two
    // equal ids the first in that order wins. The pointer leads into the vectors and holds only
    // while they are not changed.
    for (SceneObjectDataSchema& object : objects) {
        if (object.objectId == objectId) return &object;
        if (auto* found = findAmong(object.objects, objectId)) return found;
    }
    return nullptr;
}

}  // namespace

AnimationSchema AnimationSchema::parse(const JsonDictionary& json) {
    const std::string name = json.getItemStringValue("name");
    auto attributes = BaseActivityLayer::getAnimationAttributes(name, json.getSubDictionary("attributes"));
    // An unknown name is logged but not refused: the record is still returned, with null
    // attributes.
    if (!attributes) log("there is no scene animation \"" + name + "\"");
    return {json.getItemStringValue("type"), name, json.getItemStringValue("animId"), std::move(attributes)};
}

SceneObjectDataSchema SceneObjectDataSchema::parse(const JsonDictionary& json, int level) {
    SceneObjectDataSchema object;
    object.json = json;
    object.objectId = json.getItemStringValue("objectId");
    object.name = json.getItemStringValue("name");
    object.imgSrc = json.getItemStringValue("imgSrc");
    object.x = json.getItemFloatValue("x");
    object.y = json.getItemFloatValue("y");
    object.width = json.getItemFloatValue("width");
    object.height = json.getItemFloatValue("height");
    object.anchor = json.getItemStringValue("anchor");
    // The field's initial value serves as the default, here 1 and for the opacity 255. With 0 an
    // object that leaves these keys out could not be seen.
    object.scale = json.getItemFloatValue("scale", object.scale);
    object.rotation = json.getItemFloatValue("rotation");
    object.zIndex = json.getItemFloatValue("zIndex");
    object.opacity = json.getItemFloatValue("opacity", object.opacity);
    object.isFlippedX = json.getItemBoolvalue("isFlippedX");
    object.isFlippedY = json.getItemBoolvalue("isFlippedY");
    object.direction = json.getItemIntValue("direction");
    if (level == 1) {
        object.colorHexCode = json.getItemStringValue("colorHexCode");
        object.clickUri = json.getItemStringValue("clickUri");
        object.isOpenlyPlacedItem = json.getItemBoolvalue("isOpenlyPlacedItem");
    }

    object.hasAnimation = isSwitchedOn(json, "hasAnimation", "animations");
    if (object.hasAnimation)
        for (const JsonDictionary& item : json.getItems("animations"))
            object.animations.push_back(AnimationSchema::parse(item));

    object.hasClickAction = isSwitchedOn(json, "hasClickAction", "clickAction");
    if (object.hasClickAction) {
        const JsonDictionary action = json.getSubDictionary("clickAction");
        // A click action without a delay gets 1 here, although the field itself starts at 0.
        object.clickAction = {action.getItemStringValue("clickUri"), action.getItemStringValue("clickSfx"),
                              action.getItemStringValue("transitionSfx"),
                              action.getItemFloatValue("transitionDelay", 1)};
    }
    object.dClickIds = json.getStrings("dClickIds");
    object.dClickAnim = json.getStrings("dClickAnim");

    // Starting from level 1, children are read at levels 2 and 3. What lies deeper gets no record
    // and is found only in `json`.
    if (level < DeepestLevel)
        for (const JsonDictionary& item : json.getItems("objects")) object.objects.push_back(parse(item, level + 1));
    return object;
}

SceneObjectDataSchema* SceneDescriptionSchema::find(std::string_view objectId) {
    return findAmong(objects, objectId);
}

}  // namespace WhApp::Schema
