// The screen of a flight, with its banner. A tap beside the ship steers it that way.
#pragma once

#include "activities/space/SpaceActivityBase.h"

namespace WhApp::ActivityCommon {

class GameplayLayer : public SpaceActivityBase {
public:
    explicit GameplayLayer(SpaceActivityEventArgs arguments);

private:
    void loadView() override;

    std::string destinationPlanet_;
};

}  // namespace WhApp::ActivityCommon
