// Shows a time as four digits on a background, with blinking dots between hours and minutes.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

class DigitalClock : public Node {
public:
    static constexpr std::string_view DigitalNumberIdFormat = "number_set30_xx_large_{0}";
    static constexpr std::string_view SelectorFormat = "number_item_{0}";

    static DigitalClock* create(int hours, int minutes, std::string_view backgroundImage);
    DigitalClock(int hours, int minutes, std::string_view backgroundImage);

    void update(int hours, int minutes);
    using Node::update;

private:
    void createArtifacts();
    void updateDigitAtIndex(int index, int digit);
    static std::string getDigitSpriteUri(std::string_view value);  // "0" to "9", or "dots"
};

}  // namespace WhApp::ActivityCommon
