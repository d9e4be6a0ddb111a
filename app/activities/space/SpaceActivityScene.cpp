/*
 * Registers the space game as a page and exchanges its screens. The manager, a child of the scene,
 * shows the introduction on its first entry; from then on each game-load event removes the current
 * screen and builds the one that its type names. The event carries a plain pointer to its
 * arguments, which is good only while the event is being sent.
 */
#include "activities/space/SpaceActivityScene.h"

#include "activities/space/GameIntroLayer.h"
#include "activities/space/GameplayLayer.h"
#include "activities/space/PlanetSelectionLayer.h"
#include "activities/space/SpaceshipAssemblyLayer.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::ActivityCommon {

namespace {

const struct SpaceRow {
    SpaceRow() {
        QuizFactory::addPage("ActivityCommon.SpaceActivityScene",
                             [](const std::string&) -> Node* { return make<SpaceActivityScene>(); });
    }
} row;

}  // namespace

SpaceActivityManager::SpaceActivityManager() {
    on(SpaceActivityEvent::SpaceActivityEvent_RaiseGameLoadEvent,
       [this](void* arguments) { OnGameLevelLoadEvent(*static_cast<SpaceActivityEventArgs*>(arguments)); });
}

void SpaceActivityManager::onFirstEnter() {
    OnGameLevelLoadEvent({SpaceActivityEventArgs::GameIntro});
}

void SpaceActivityManager::OnGameLevelLoadEvent(const SpaceActivityEventArgs& arguments) {
    events().dropFingers();
    // The screen that raised the event can be among these children, with its tap handler still
    // running.
    removeChildren();
    switch (arguments.type) {
        case SpaceActivityEventArgs::GameIntro:
            return add(make<GameIntroLayer>());
        case SpaceActivityEventArgs::SpaceshipAssembly:
            return add(make<SpaceshipAssemblyLayer>());
        case SpaceActivityEventArgs::PlanetSelection:
            return add(make<PlanetSelectionLayer>());
        case SpaceActivityEventArgs::Gameplay:
            return add(make<GameplayLayer>(arguments));
    }
}

SpaceActivityScene::SpaceActivityScene() {
    add(make<SpaceActivityManager>());
}

void SpaceActivityScene::leave() {
    // The count is static and outlives the scene, so without this the next visit would begin with
    // the old number.
    nPlanetsVisited = 0;
    BaseScene::leave();
}

}  // namespace WhApp::ActivityCommon
