// A plain coloured rectangle with a text in its middle, from which flyouts build their buttons.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class FlyoutButton : public Sprite {
public:
    static FlyoutButton* create(std::string_view title, float fontSize, Size size, Color3 text, Color3 background);
};

}  // namespace WhApp::Controls
