/*
 * Shows an animal with four shadows, onto which the child drags the matching shapes. When the
 * fourth has arrived, the animal rocks and says thank you, and then loadPuzzle sets up another
 * random one on the same layer. animalIndex and placedShapeCount belong to the current puzzle and
 * are set anew each time.
 */
#include "activities/playtime/SpringRideActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings rideSettings{.name = "SpringRideActivityLayer",
                                    .folder = "activities/spring_ride_activity/",
                                    .sceneKeys = {.rotation = true},
                                    .music = {"common/backgrounds/game_music_loop.mp3", 0.4f}};
const GameRow<SpringRideActivityLayer> row{rideSettings.name};

// Two animals in three variants make six scene files, numbered from 1.
constexpr int AnimalCount = 2, VariantCount = 3, ShapeCount = 4;
constexpr Color3 ShadowColor{85, 85, 85};
constexpr int ShadowOpacity = 200;
constexpr int RockingFrames = 31, ThankingFrames = 12;
constexpr float SecondsPerFrame = 0.25f;

}  // namespace

SpringRideActivityLayer::SpringRideActivityLayer(const Url& uri) : ActivityLayer(rideSettings, uri) {}

void SpringRideActivityLayer::loadView() {
    if (loadPuzzle()) speak("spring_ride_activity_intro");
}

bool SpringRideActivityLayer::loadPuzzle() {
    placedShapeCount = 0;
    animalIndex = 1 + randomBelow(AnimalCount);
    const std::string file =
        asset("spring_ride_activity_animal_{0}_{1}.json", animalIndex, 1 + randomBelow(VariantCount));
    // These are the names looked up below. Returning early on a failed load keeps the loop from
    // touching nodes that aren't there.
    if (!loadScene(file, {"frame", "1", "2", "3", "4", "shadow_1", "shadow_2", "shadow_3", "shadow_4"})) return false;
    showScene();
    for (int shape = 1; shape <= ShapeCount; ++shape) {
        Node* shadow = node(filled("shadow_{0}", shape));
        shadow->setColor(ShadowColor);
        shadow->setOpacity(ShadowOpacity);
        shapeTouchListener(node(std::to_string(shape)), shadow);
    }
    return true;
}

void SpringRideActivityLayer::shapeTouchListener(Node* shape, Node* shadow) {
    auto arrived = [this, shape, shadow] {
        // The animal's own picture has the shape, under the shadow.
        shape->setVisible(false);
        shadow->setVisible(false);
        // Counts before it compares, so the fourth arrival starts the rocking. Each shape may
        // arrive just once.
        if (++placedShapeCount == ShapeCount) rockAndThank();
    };
    onDragTo(shape, shadow, arrived);
}

void SpringRideActivityLayer::rockAndThank() {
    const std::string folder = asset("animation_file/animal_{0}/", animalIndex);
    // The frame's "{0}" is joined on after asset has filled in the animal, so it stays open for
    // the film.
    const std::string rocking = folder + "animation_1/frame_{0}.png", thanking = folder + "animation_2/{0}.png";
    preloadFilm(rocking, 1, RockingFrames);
    preloadFilm(thanking, 1, ThankingFrames);
    // The rocking lasts 31 * 0.25 = 7.75 s, from 1 to 8.75, and the thanks follow a second later.
    // They take 12 * 0.25 = 3 s and end at 12.75, a second before the next puzzle loads at 13.75.
    // Other frame counts need other times.
    node("frame")->run(timeline({{1, film(rocking, 1, RockingFrames, SecondsPerFrame)},
                                 {9.75f, say("spring_ride_activity_thankyou")},
                                 {9.75f, film(thanking, 1, ThankingFrames, SecondsPerFrame)}}));
    after(13.75f, [this] {
        // Later puzzles get the short reminder to drag; the intro is for the first one.
        if (loadPuzzle()) play(sequence(wait(1), say("spring_ride_activity_drag")));
    });
}

}  // namespace WhApp::ActivityCommon
