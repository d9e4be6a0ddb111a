/*
 * Hosts a GameplayManager, which runs the flight to the planet named in the event, and adds the
 * banner, the music and the steering by touch.
 */
#include "activities/space/GameplayLayer.h"

#include "activities/space/GameplayManager.h"

namespace WhApp::ActivityCommon {

GameplayLayer::GameplayLayer(SpaceActivityEventArgs arguments)
    : destinationPlanet_(arguments.data[SpaceActivityEvent::DestinationPlanet]) {}

void GameplayLayer::loadView() {
    auto* manager = make<GameplayManager>(destinationPlanet_);
    add(manager);
    showAds("WHAdId_SpaceActivityGamePlayLayer_Top");
    // Where several fingers lift together, the first one steers, and its height doesn't matter.
    onTouches({.ended = [manager](const Touches& touches) { manager->steerTowards(touches.front().location.x); }});
    AudioManager::getInstance()->playBackgroundMusic("SpaceActivity/background/background_gameplay_3.mp3", 1, true);
    playSound("space_activity_steer");
}

}  // namespace WhApp::ActivityCommon
