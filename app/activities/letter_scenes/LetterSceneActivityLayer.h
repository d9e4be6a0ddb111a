// A scene that belongs to a letter. However it ends, its going is reported as a cancellation.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class LetterSceneActivityLayer : public ActivityLayer {
public:
    void leave() override {
        reportEvent(EventType::ActivityCancelled);
        ActivityLayer::leave();
    }

protected:
    using ActivityLayer::ActivityLayer;
};

inline constexpr ActivitySettings::Music CosyMusic{"common/music/casual/background_cosy.mp3", 1};
inline constexpr ActivitySettings::ReplayButton PulsingReplay{ActivitySettings::ReplayButton::Pulsing,
                                                              "activities/zebra_crossing_activity/buttons/replay.png"};

}  // namespace WhApp::ActivityCommon
