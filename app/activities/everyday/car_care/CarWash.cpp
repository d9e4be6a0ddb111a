// Water, foam, water again, and the cloth.
#include "activities/everyday/car_care/CarV2ActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view Spread = "water_spread_animation_1";
constexpr float RinseSeconds = 5, PolishSeconds = 6;
constexpr int FaintestMud = 180, FaintestFoam = 51;  // opacities
// Strokes are counted as moves of the finger. A bubble on every fifth of 500 makes 100 bubbles.
constexpr int FoamStrokes = 500, StrokesPerBubble = 5, StrokesPerRinse = 5;
constexpr Point BubbleFromFinger{-90, 20};
constexpr float BubbleScale = 3, SparkleScale = 2;
constexpr int BubblesZ = 500, FoamZ = 510, SparkleZ = 1000;

}  // namespace

void CarV2ActivityLayer::loadThirdScene() {
    if (!showWorkshop(3, {"water_icon", "foam_icon", "cloth_icon"},
                      {"water_icon_lit", "foam_icon_lit", "cloth_icon_lit", "water_icon_lit_2"},
                      {"water_animation_1", "water_animation_1_2", Spread, "foam_animation_1", "cloth_animation_1",
                       "background_cutout"}) ||
        !loadVehicleParts(Washing))
        return;
    sprite("background_cutout")->setTexture(carAsset("background_cutout.png"));
    // Comes after loadVehicleParts because it lifts car_base along with the platform.
    platformAnimation(1);
    buttonClickListener("water_icon", "water_icon_lit", &Car::waterHoseTouchListener);
    announce("intro_tap_water_icon");
}

// Water flows while the hose is held; its time counts from the first touch.
void CarV2ActivityLayer::bringOutHose(std::string_view hose, std::function<void()> rinse, std::function<void()> done) {
    auto finish = [=, this] {
        // Each touch starts another timer. The first to run out stops the rest here, so that done
        // runs once; it must come before done, which begins the next step.
        contentNode->stopActions();
        putAway(hose);
        putAway(Spread);
        done();
    };
    auto flow = [=, this](const Touch&) {
        node(Spread)->setVisible(true);
        loopFilm(sprite(Spread), asset("water_spread_animation/water_spread_animation_{0}.png"), 1, 17, 0.2f);
        // Both hoses come through here, but only the rinsing of the foam reads this count.
        rinseStrokeCount = 0;
        after(RinseSeconds, finish);
    };
    bringOut(hose, "water_animation", "drag_water_pipe",
             {.began = flow, .moved = [=](const Touch&) { rinse(); }, .missed = [this] { putAway(Spread); }});
}

void CarV2ActivityLayer::waterHoseTouchListener() {
    node("background_cutout")->setVisible(true);
    // The mud only fades here: from 255 it drops by 10 a move, down to 175, the first value not
    // above 180. The foam covers what is left, and it is removed beneath that. One opacity is read
    // for all three pictures, which keeps them alike.
    auto rinse = [this] {
        if (const int opacity = node("car_mud")->opacity(); opacity > FaintestMud)
            for (auto name : {"car_mud", "tyre_mud_1", "tyre_mud_2"}) node(name)->setOpacity(opacity - 10);
    };
    bringOutHose("water_animation_1", rinse, [this] {
        buttonClickListener("foam_icon", "foam_icon_lit", &Car::foamTouchListener);
        announce("tap_foam_icon");
    });
}

void CarV2ActivityLayer::foamTouchListener() {
    const Node* car = node("car_base");
    Node* bubbles = Node::create();
    // The layer takes the car's size, anchor and position, so the bubbles lie over the car
    // although they are not its children.
    bubbles->setContentSize(car->contentSize());
    bubbles->setAnchor(car->anchor());
    bubbles->setPosition(car->position());
    DomUtils::setSelector(bubbles, "foam_layer");
    contentNode->add(bubbles, BubblesZ);
    // The full foam starts out transparent above the bubbles and fades in when enough of them have
    // been spread.
    addPicture(contentNode, asset("foam.png"), car->position(), FoamZ, "foam")->setOpacity(0);
    bringOut("foam_animation_1", "foam_animation", "drag_foam_machine",
             {.moved = [this](const Touch& touch) { spreadFoam(touch.location); }});
}

void CarV2ActivityLayer::spreadFoam(Point finger) {
    const int stroke = foamStrokeCount++;
    // The count goes up by one with each move, so it equals 500 once, on the 501st move, and the
    // end is started a single time.
    if (stroke == FoamStrokes) {
        putAway("foam_animation_1");
        node("foam")->run(fadeIn(1.5f));
        // The wait outlasts the fade of 1.5 seconds, so the foam is opaque before the hose returns
        // and the mud is taken away behind it.
        after(2.5f, [this] { waterHoseTouchListener2(); });
    } else if (stroke % StrokesPerBubble == 0) {
        Node* bubbles = node("foam_layer");
        addPicture(bubbles, asset("bubble_{0}.png", Utilities::getRandomNumberWithinRange(1, 5)),
                   bubbles->toLocal(finger) + BubbleFromFinger, 1)
            ->setScale(BubbleScale);
    }
}

void CarV2ActivityLayer::waterHoseTouchListener2() {
    // Bubbles and mud vanish while the foam hides them. The 2 seconds must stay below
    // RinseSeconds, because the end of the rinse stops whatever is still waiting on contentNode.
    after(2, [this] {
        node("foam_layer")->remove();
        removeMud();
    });
    // Every fifth move takes 5 off the opacity. From 255 that is 41 steps to 50, the first value
    // below 51, and the next move hides the foam altogether.
    auto rinse = [this, foam = node("foam")] {
        if (foam->opacity() < FaintestFoam)
            foam->setVisible(false);
        else if (rinseStrokeCount++ % StrokesPerRinse == 0)
            foam->setOpacity(foam->opacity() - 5);
    };
    bringOutHose("water_animation_1_2", rinse, [this] {
        buttonClickListener("cloth_icon", "cloth_icon_lit", &Car::clothTouchListener);
        announce("tap_cloth_icon");
    });
}

// Its time counts from the latest touch.
void CarV2ActivityLayer::clothTouchListener() {
    // The rinse ends by time, however little the hose was moved, so some foam may be left to hide.
    node("foam")->setVisible(false);
    Node* car = node("car_base");
    const std::string frames = asset("sparkle_animation/sparkle_animation_{0}.png");
    const std::array sparkles{addPicture(car, filled(frames, 1), shareOf(car, 0.75f, 0.6f), SparkleZ),
                              addPicture(car, filled(frames, 1), shareOf(car, 0.25f, 0.4f), SparkleZ)};
    for (Sprite* sparkle : sparkles) sparkle->setScale(SparkleScale);
    auto finish = [this] {
        putAway("cloth_animation_1");
        cheer();
        after(7, [this] { loadFourthScene(); });
    };
    auto polish = [=, this](const Touch&) {
        // Drops the timer of the touch before, so the 6 seconds start afresh. Without this, an
        // earlier timer would end the polishing while the child is still at it, and a second one
        // would cheer again.
        contentNode->stopActions();
        for (Sprite* sparkle : sparkles) loopFilm(sparkle, frames, 1, 5, 0.3f);
        after(PolishSeconds, finish);
    };
    bringOut("cloth_animation_1", "cloth_animation", "drag_the_cloth", {.began = polish});
}

}  // namespace WhApp::ActivityCommon
