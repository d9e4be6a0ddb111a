// A level of the ride over the hills: the car's pictures, the pieces of the road, and what stands along it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct CarRacingObjectList {  // one thing of the scenery
    std::string imgSrc, objectId;
    std::string type;  // "coin" can be collected
    int zIndex = 1;
    float x = 0, y = 0;
    bool isVisible = true;
};

struct RoadAdventuresLevel {
    float sceneWidth = 0;  // of one round of road and scenery
    int sceneRepeatTimes = 1;
    std::string carBodyImg, carGuardBackImg, carGuardFrontImg, carWheelImg;
    std::string roadImgFormat, roadPlist;  // pictures and shapes "road_{0}" of the pieces, from 1
    int nRoadParts = 1;
    std::string coinImgFormat;  // from 0
    int nCoinFrames = 0;
    std::string finishIndicatorImg;
    float finishIndicatorPosY = 112;
    std::vector<CarRacingObjectList> objectList;
};

std::shared_ptr<const RoadAdventuresLevel> loadCarRacingLevelJson(const std::string& path);  // null when unreadable

}  // namespace WhApp::Schema
