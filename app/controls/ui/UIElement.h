// A tile of a page that is described by data. A tap opens its record's click target, or plays it if it is a sound:
//
//     "clicktarget": "ms-audio:///app/cat.mp3"    plays "audio/APP/cat.mp3"
#pragma once

#include "controls/ui/GestureLayer.h"

namespace WhApp::Controls {

class UIElement : public GestureLayer {
public:
    bool init() override;
    void onTapGesture(Point point) override;
};

}  // namespace WhApp::Controls
