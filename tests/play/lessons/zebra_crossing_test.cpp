/*
 * Plays the crossing game, in which a zebra and then its foal may be sent over the street while
 * the vehicles have red. Taps at the wrong time must bring a horn and no step, taps at the right
 * time a crossing, and after the foal the replay button. A last test breaks one needed file at a
 * time and expects to be led off the game's page.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "ZebraCrossingActivityLayer";

// An animal's middle lies on the screen's edge.
void tapsAnimal(Player& child, const char* name) {
    // The tap goes 50 towards the inside of the screen: an animal at x 0 is tapped at 50, one at
    // the right edge 50 to the left of it.
    const Point middle = child.waitsFor(name)->position();
    child.taps(middle + Point{middle.x > 0 ? -50.f : 50.f, 0});
}

void waitsForTheGreenMan(Player& child) {
    child.waitsForPicture("cross_on");
    EXPECT_TRUE(child.seesPicture("red_on") && child.seesPicture("stop_off"));
    EXPECT_FALSE(child.sees("vehicle_signal_stop_sign"));
}

}  // namespace

TEST(ZebraCrossing, TwoZebrasCrossOnlyWhileTheVehiclesHaveRed) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("tap the zebra");
        EXPECT_TRUE(child.seesPicture("yellow_on"));
        tapsAnimal(child, "zebra");
        EXPECT_TRUE(child.heardId("effect_car_horn") && child.seesPicture("cross_set_0"));
        child.takesPicture("too early");
        // Long enough for a walk to show: the zebra must still stand at x 0.
        child.waits(1.5f);
        EXPECT_EQ(child.sees("zebra")->position().x, 0);

        waitsForTheGreenMan(child);
        child.waitsForPicture("timer_5");
        tapsAnimal(child, "zebra");
        child.waits(1);
        child.takesPicture("crossing");
        // A further tap on the walking zebra must not keep the foal from coming.
        child.taps("zebra");
        child.waitsFor("foal");

        child.waitsForPicture("green_on");
        child.takesPicture("the cars' turn");
        tapsAnimal(child, "foal");
        EXPECT_TRUE(child.heardId("effect_car_horn"));
        EXPECT_FALSE(child.sees("replayButton"));
        waitsForTheGreenMan(child);
        tapsAnimal(child, "foal");
        child.waitsFor("replayButton");
        child.waitsForSound("zebra_crossing.mp3");
        EXPECT_TRUE(child.heardId("effect_clap") && child.heardId("alphabet_phonic_z"));
        // The lights rest once the game is over: after ten seconds the vehicles still have red. No
        // GameComplete is reported here.
        child.waits(10);
        EXPECT_TRUE(child.seesPicture("red_on"));
        EXPECT_EQ(child.reported("GameComplete"), 0);

        child.taps("replayButton");
        child.waitsFor("zebra");
        child.leaves();
    });
}

TEST(ZebraCrossing, WithoutAnimalsLightsOrStreetItLeadsBack) {
    for (std::string file : {"activities/zebra_crossing/animals.json", "json/activities/zebra_crossing/scene1.json",
                             "activities/zebra_crossing/redlight_components.json"}) {
        play::Tablet tablet;
        // A lone brace is unfinished JSON, so the file is there but can't be read. The log must
        // name it.
        tablet.replaces(file, "{");
        tablet.play([&](Player& child) {
            child.opens(std::string("appprotocol://page?id=ActivityPage&name=") + Game);
            child.waitsUntil([&] { return child.page().find(Game) == std::string::npos; }, "for the home page");
            EXPECT_NE(child.log().find(file), std::string::npos);
        });
    }
}
