// What passes by behind a flight: a nebula, the stars, and at first the earth.
#include "activities/space/GameplayManager.h"

namespace WhApp::ActivityCommon {

namespace {
// Slower than the obstacles, which fall 2 a step, so the stars seem farther off.
constexpr float StarsPerStep = 1.5f, EarthSeconds = 4;
constexpr int NebulaOpacity = 127;
}  // namespace

void GameplayManager::createBackgroundNodes() {
    addPictureInCenter(this, SpaceActivityAssetStore::Sky);
    createNebulaLayer();
    createStarsLayer();
}

void GameplayManager::createNebulaLayer() {
    static bool isGalaxy = false;  // flights take turns
    // Turned before use and kept between flights: the first gets the galaxy, the second the cloud.
    isGalaxy = !isGalaxy;
    const int height = int(contentSize().height);
    const Point start{onScreen(0.5f, 0).x, anyBetween(height, 2 * height)};
    Sprite* nebula = addPicture(
        this, filled("SpaceActivity/space_artifacts/atrifact_nebula_{0}.png", isGalaxy ? "galaxy" : "cloud"), start);
    nebula->setOpacity(NebulaOpacity);
    // Ends as far below the middle of the screen as it began above it. At a height of 320, a start
    // at 400 ends at -80.
    nebula->run(moveTo(FlightSeconds, {start.x, float(height) - start.y}));
}

void GameplayManager::createStarsLayer() {
    const std::array fields{addPicture(this, SpaceActivityAssetStore::Stars, onScreen(0.5f, 0.5f)),
                            addPicture(this, SpaceActivityAssetStore::Stars, onScreen(0.5f, 1.5f))};
    everyStep(StarsKey, [fields, height = contentSize().height] {
        for (Sprite* field : fields) {
            const float y = field->position().y - StarsPerStep;
            // A field that has left the screen goes up by two heights, which keeps it one height
            // above the other, even with an overshoot. At a height of 320, one at -161 goes to 479
            // while the other stands at 159.
            field->setPosition(field->position().x, y <= -height / 2 ? y + 2 * height : y);
        }
    });
}

void GameplayManager::createPlanetNode() {
    Sprite* earth =
        addPicture(this, SpaceActivityAssetStore::Earth, onScreen(0.5f, 0), Space, "gameplay_layer_planet_earth");
    nudge(earth, 0, -0.2f);
    // Sinks until its centre is half its height below the edge, then removes itself.
    earth->run(sequence(moveTo(EarthSeconds, onScreen(0.5f, 0) - shareOf(earth, 0, 0.5f)), removeSelf()));
}

}  // namespace WhApp::ActivityCommon
