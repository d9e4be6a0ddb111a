// A set file: one vehicle, ship or letter, and the parts that it is made of. Its places are those of a screen 568
// points wide; the record has them for this screen.
#pragma once

#include "activities/kit/PartsList.h"
#include "services/JsonDictionary.h"

namespace WhApp::Schema {

struct VehicleSetSchema {
    std::string name, type, suffix;
    std::string background, finishSoundEffect;
    std::string flag;  // a picture that is hoisted at the end; empty: none
    float flagX = 0, flagY = 0;
    std::vector<PartsList> partsList;
};

VehicleSetSchema parseVehicleSetJson(const JsonDictionary& json);
std::shared_ptr<const VehicleSetSchema> loadVehicleSetJson(const std::string& path);  // null when it can't be read

}  // namespace WhApp::Schema
