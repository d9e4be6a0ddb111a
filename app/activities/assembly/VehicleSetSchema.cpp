/*
 * Turns a set file into a record of a vehicle and its parts. loadVehicleSetJson() has
 * DataController read the file and hands it parseVehicleSetJson() as the parser, which calls
 * parsePart() for each entry of the parts list. Horizontal places are shifted for the width of the
 * screen on the way, so whoever uses the record must not shift them again.
 */
#include "activities/assembly/VehicleSetSchema.h"

#include "common/Utilities.h"
#include "services/DataController.h"

namespace WhApp::Schema {

namespace {

PartsList parsePart(const JsonDictionary& json) {
    PartsList part;
    part.objectId = json.getItemStringValue("objectId");
    part.name = json.getItemStringValue("name");
    part.imageUri = json.getItemStringValue("imageUri");
    part.type = json.getItemStringValue("type");
    part.dropAudioFile = json.getItemStringValue("dropAudioFile");
    part.isShadow = json.getItemBoolvalue("isShadow");
    part.w = json.getItemFloatValue("w");
    part.h = json.getItemFloatValue("h");
    // Shifted even when the file gives no x. With a factor of 44 an x of 100 becomes 144. The y
    // and the sizes stay as they are.
    part.x = json.getItemFloatValue("x") + Utilities::getVisibleWidthAdjustmentFactor();
    part.y = json.getItemFloatValue("y");
    // Here, and for scale and frameInterval, the default from PartsList is handed in, so a part
    // that leaves them out keeps it.
    part.zorder = json.getItemIntValue("zorder", part.zorder);
    part.scale = json.getItemFloatValue("scale", part.scale);
    part.rotateBy = json.getItemFloatValue("rotateBy");
    part.flipX = json.getItemBoolvalue("flipX");
    part.flipY = json.getItemBoolvalue("flipY");
    part.animationType = json.getStrings("animationType");
    part.frames = json.getStrings("frames");
    part.frameInterval = json.getItemFloatValue("frameInterval", part.frameInterval);
    part.rotationAngle = json.getItemFloatValue("rotationAngle");
    part.bounceX = json.getItemFloatValue("bounceX");
    part.bounceY = json.getItemFloatValue("bounceY");
    return part;
}

}  // namespace

VehicleSetSchema parseVehicleSetJson(const JsonDictionary& json) {
    VehicleSetSchema set;
    set.name = json.getItemStringValue("name");
    set.type = json.getItemStringValue("type");
    set.suffix = json.getItemStringValue("suffix");
    set.background = json.getItemStringValue("background");
    set.finishSoundEffect = json.getItemStringValue("finishSoundEffect");
    set.flag = json.getItemStringValue("flag");
    // The flag gets the same shift as the parts, so that it stays in place on the vehicle.
    set.flagX = json.getItemFloatValue("flagX") + Utilities::getVisibleWidthAdjustmentFactor();
    set.flagY = json.getItemFloatValue("flagY");
    // The parts keep the order of the file.
    for (const JsonDictionary& part : json.getItems("partsList")) set.partsList.push_back(parsePart(part));
    return set;
}

// The record comes back const, so a caller that wants to change its parts needs a copy.
std::shared_ptr<const VehicleSetSchema> loadVehicleSetJson(const std::string& path) {
    return DataController::getInstance()->Request({.localPath = path}, parseVehicleSetJson);
}

}  // namespace WhApp::Schema
