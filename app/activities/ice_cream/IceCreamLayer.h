// What both ice-cream games share: a truck that drives in to its jingle, the letter I at the end, and their reports.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class IceCreamLayer : public ActivityLayer {
protected:
    static constexpr float DriveSeconds = 13;

    struct Truck {
        std::string body, wheel;        // pictures
        std::array<Point, 2> wheelsAt;  // from the body's lower left corner
        int wheelZ = 0;                 // the body's is 2
        float bob = 0, jingleVolume = 0;
    };

    IceCreamLayer(std::string_view name, std::string_view folder, const Url& uri);

    // Drives from there to the right edge of the screen. Answers the body, which bobs inside the truck's node.
    Sprite* driveIn(const Truck& look, Point start);
    Action sayLetterAndComplete();
};

}  // namespace WhApp::ActivityCommon
