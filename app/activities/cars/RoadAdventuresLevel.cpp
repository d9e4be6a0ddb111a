/*
 * Turns a level's JSON into the structure the ride is built from. The loader gives the data
 * controller a local path together with the parser; the parser fills the plain fields, then runs
 * the object parser once for each entry of the object list and keeps the entries in their order.
 */
#include "activities/cars/RoadAdventuresLevel.h"

#include "common/Utilities.h"
#include "services/DataController.h"

namespace WhApp::Schema {

namespace {

CarRacingObjectList parseObject(const JsonDictionary& json) {
    CarRacingObjectList object;
    object.imgSrc = json.getItemStringValue("imgSrc");
    object.objectId = json.getItemStringValue("objectId");
    object.type = json.getItemStringValue("type");
    // The field's own initial value is passed as the fallback, so the defaults stand in one place,
    // the struct: an object without a zIndex gets 1.
    object.zIndex = json.getItemIntValue("zIndex", object.zIndex);
    object.x = json.getItemFloatValue("x");
    object.y = json.getItemFloatValue("y");
    object.isVisible = json.getItemBoolvalue("isVisible", object.isVisible);
    return object;
}

RoadAdventuresLevel parseCarRacingLevelJson(const JsonDictionary& json) {
    RoadAdventuresLevel level;
    // This fallback is asked for at run time: a level that gives no width has rounds as wide as
    // the visible screen.
    level.sceneWidth = json.getItemFloatValue("sceneWidth", Utilities::getVisibleSize().width);
    level.sceneRepeatTimes = json.getItemIntValue("sceneRepeatTimes", level.sceneRepeatTimes);
    level.carBodyImg = json.getItemStringValue("carBodyImg");
    level.carGuardBackImg = json.getItemStringValue("carGuardBackImg");
    level.carGuardFrontImg = json.getItemStringValue("carGuardFrontImg");
    level.carWheelImg = json.getItemStringValue("carWheelImg");
    level.roadImgFormat = json.getItemStringValue("roadImgFormat");
    level.roadPlist = json.getItemStringValue("roadPlist");
    level.nRoadParts = json.getItemIntValue("nRoadParts", level.nRoadParts);
    level.coinImgFormat = json.getItemStringValue("coinImgFormat");
    level.nCoinFrames = json.getItemIntValue("nCoinFrames");
    level.finishIndicatorImg = json.getItemStringValue("finishIndicatorImg");
    level.finishIndicatorPosY = json.getItemFloatValue("finishIndicatorPosY", level.finishIndicatorPosY);
    for (const JsonDictionary& object : json.getItems("objectList")) level.objectList.push_back(parseObject(object));
    return level;
}

}  // namespace

// The level comes back shared and const, so one holder can't change it under another.
std::shared_ptr<const RoadAdventuresLevel> loadCarRacingLevelJson(const std::string& path) {
    return DataController::getInstance()->Request({.localPath = path}, parseCarRacingLevelJson);
}

}  // namespace WhApp::Schema
