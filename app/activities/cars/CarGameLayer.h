// What the race and the ride over the hills share: meters at the right edge, the count of coins, and fireworks.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class CarGameLayer : public ActivityLayer {
protected:
    static constexpr std::string_view RacingMusic = "background_car_racing";
    static constexpr float FireworkSeconds = 6;

    using ActivityLayer::ActivityLayer;

    // Answers the box at the picture's left end that is to show the reading.
    div* addMeter(std::string_view picture, Size reading, float belowTop, int z);
    void createCoinMeter(float belowTop, int z);
    void updateCoinCount(int count);
    void showFireworks(Node* sky, int z);

    int coinCount = 0;
    div* coinLabel = nullptr;
};

}  // namespace WhApp::ActivityCommon
