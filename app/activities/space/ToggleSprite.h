// Things with two pictures: a light that blinks or a flame that flickers, and a lever that a tap throws.
#pragma once

#include "controls/ui/div.h"

namespace WhApp::ActivityCommon {

class ToggleSprite : public Sprite {
public:
    // Flips by itself so many times, after each interval.
    ToggleSprite(std::string_view first, std::string_view second, float interval, std::uint32_t times = Endless);
    void toggleState();

private:
    std::string shown_, other_;
};

class TapToggleSprite : public div {
public:
    TapToggleSprite(std::string_view first, std::string_view second);
};

}  // namespace WhApp::ActivityCommon
