// The third screen of the space game: the solar system through the rocket's window. A tap on a planet flies there.
#pragma once

#include "activities/space/SpaceActivityBase.h"

namespace WhApp::ActivityCommon {

class PlanetSelectionLayer : public SpaceActivityBase {
private:
    void loadView() override;
    void populatePlanets();
    void createSpaceshipPanel();
    static void OnPlanetSelection(const std::string& objectId);
};

}  // namespace WhApp::ActivityCommon
