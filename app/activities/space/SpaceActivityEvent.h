// How a screen of the space game asks for the next one.
#pragma once

#include "common/WhApp.h"

namespace WhApp::ActivityCommon {

struct SpaceActivityEventArgs {
    enum Level { GameIntro = 203, SpaceshipAssembly = 204, PlanetSelection = 205, Gameplay = 206 };

    Level type;
    std::string message = {};  // why the level changes
    std::map<std::string, std::string> data = {};
};

struct SpaceActivityEvent {
    static constexpr std::string_view SpaceActivityEvent_RaiseGameLoadEvent = "SpaceActivityEvent_RaiseGameLoadEvent";
    static constexpr const char* DestinationPlanet = "DestinationPlanet";  // in the data of a flight

    // The screen that calls this is off the stage when it returns.
    static void raiseGameLoad(SpaceActivityEventArgs arguments) {
        events().send(SpaceActivityEvent_RaiseGameLoadEvent, &arguments);
    }
};

}  // namespace WhApp::ActivityCommon
