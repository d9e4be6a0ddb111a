/*
 * Drives the hill ride with fingers that stay on the pedals, and checks the car's movement, the
 * coins, the sounds and the level that is stored for next time. The level is read from storage
 * when the ride opens, so a story that wants a certain one stores it first. Other stories replace
 * a level or the shape of the road, to tip the car over or to see that a senseless description is
 * refused. The motor's sound tells whether the car is being driven.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Ride = "RoadAdventures";
constexpr const char* LevelKey = "CarRacing_CurrentGameLevelIndexKey";

std::string coinsSeen(const Player& child) {
    // The number is the text of the first child of `coinLabel`. The cast to a reference throws if
    // that child isn't a label, so a changed layout fails the test at once.
    return dynamic_cast<Label&>(*child.sees("coinLabel")->children().front()).text();
}

long timesHeard(const Player& child, std::string_view sound) {
    return std::ranges::count_if(child.sounds(), [&](auto& path) { return path.find(sound) != path.npos; });
}

}  // namespace

TEST(RoadAdventures, BothLevelsAreDrivenToTheFlagAndTheCoinsComeAlong) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Ride);
        child.waitsForWords("find the flag");
        std::string coins = "0";
        // Each land comes with the level that is stored once its flag is reached: after the meadow
        // the second one, \"1\", and after the dunes the first again, \"0\".
        for (const auto& [land, stored] : {std::pair{"meadow", "1"}, {"dunes", "0"}}) {
            child.waitsForPicture(land);
            EXPECT_EQ(coinsSeen(child), coins);
            child.waits(1);
            // This finger stays down until the car is at the flag. Nothing else drives the car, so
            // the levels must be passable with the one pedal.
            child.putsDown(child.middleOf(child.sees("accButton")));
            for (int i = 0; i < 3; ++i) {
                child.waits(2.5f);
                child.takesPicture("on the way");
            }
            EXPECT_TRUE(child.isPlaying("background_car_racing"));
            child.waitsForSound("effect_fireworks", 60);
            EXPECT_TRUE(child.sees("finishIndicator"));
            for (Node* other : child.seesAll("passingCar"))
                EXPECT_LT(std::abs(std::remainder(other->rotation(), 360)), 30) << "the others wait on their wheels";
            EXPECT_EQ(child.stored(LevelKey), stored);
            EXPECT_GT(timesHeard(child, "coin_collect"), 10);
            EXPECT_LE(timesHeard(child, "passing_by"), 5);
            // A coin's sound stands for two on the label: from \"0\", twelve sounds make \"24\".
            // The next level has to begin with that number.
            coins = std::to_string(std::stoi(coins) + 2 * timesHeard(child, "coin_collect"));
            EXPECT_EQ(coinsSeen(child), coins);
            child.lifts();
            child.waits(1);
            child.takesPicture("at the flag");
        }
        child.leaves();
        child.opensGame(Ride);
        // The coins last from level to level but not beyond the ride, so a new one begins at
        // nothing.
        EXPECT_EQ(coinsSeen(child), "0");
    });
}

TEST(RoadAdventures, TheCarReversesAndJumpsAndALostFingerStopsTheMotor) {
    play::Tablet tablet;
    // There is no such level, and the ride must then open with the first one.
    tablet.stores(LevelKey, "7");
    tablet.play([](Player& child) {
        child.opensGame(Ride);
        EXPECT_TRUE(child.seesPicture("meadow"));
        // Lets the car settle on the road, so that its place can serve as the start for the
        // comparisons below.
        child.waits(2);
        Node* car = child.sees("carSprite");
        const Point start = car->position(), onTheHills = stage().visibleSize().center();
        // Reversing moves the car back by more than ten points but is silent, so the motor's sound
        // stands for the other pedal.
        child.holds(child.middleOf(child.sees("revButton")), 0.6f);
        EXPECT_LT(car->position().x, start.x - 10);
        EXPECT_FALSE(child.heard("background_car_racing"));

        child.waits(1);
        // Finger 1 stays on the pedal while the taps that follow are made with another, as with
        // two hands.
        child.putsDown(child.middleOf(child.sees("accButton")), 1);
        child.taps("jumpButton");
        child.waitsUntil([&] { return car->position().y > start.y + 15; }, "for the car to jump", 0.5f);
        // The button goes away with the jump and comes back within two seconds, which is looked
        // for further down.
        child.waitsUntilGone("jumpButton", 1);
        EXPECT_TRUE(child.isPlaying("background_car_racing")) << "the other hand still drives";
        child.taps(onTheHills);
        EXPECT_TRUE(child.isPlaying("background_car_racing")) << "a tap beside the pedals isn't meant for the car";
        // The touch is taken away without being lifted. The pedal must let go all the same, or the
        // car would drive on with no finger on it.
        child.losesTouch(1);
        EXPECT_FALSE(child.isPlaying("background_car_racing"));
        child.waitsFor("jumpButton", 2);

        child.putsDown(child.middleOf(child.sees("revButton")), 1);
        child.putsDown(child.middleOf(child.sees("accButton")), 2);
        child.lifts(1);
        EXPECT_TRUE(child.isPlaying("background_car_racing")) << "the pedal that was pressed last is still held";
    });
}

TEST(RoadAdventures, ACarThatFallsOnItsRoofGetsUpAgain) {
    play::Tablet tablet;
    // The shape has three parts, and each is steeper than the one before. The first rises by 75
    // over a length of 200, about 21 degrees, the second by 100 over 70, about 55 degrees, and the
    // last is an upright wall from 20 to 240.
    tablet.replaces("json/activities/car_racing_physics/meadow_road.plist", R"(<plist><dict><key>bodies</key><dict>
        <key>road_2</key><dict><key>fixtures</key><array><dict>
          <key>friction</key><real>2</real><key>fixture_type</key><string>POLYGON</string><key>polygons</key><array>
          <array><string>{-200,-75}</string><string>{0,-75}</string><string>{0,0}</string></array>
          <array><string>{-70,-30}</string><string>{0,-30}</string><string>{0,70}</string></array>
          <array><string>{-30,20}</string><string>{0,20}</string><string>{0,240}</string><string>{-30,240}</string></array>
        </array></dict></array></dict></dict></dict></plist>)");  // a ramp that ends in a wall
    tablet.play([](Player& child) {
        child.opensGame(Ride);
        Node* car = child.sees("carSprite");
        // Turns are taken off before the comparison, so 890 degrees counts as 170 and 350 as 10.
        const auto tilt = [car] { return std::abs(std::remainder(car->rotation(), 360)); };
        child.putsDown(child.middleOf(child.sees("accButton")));
        child.waitsUntil([&] { return tilt() > 140; }, "for the car to fall over");
        // The pedal is released first, so that the car gets up by itself and isn't driven against
        // the wall again.
        child.lifts();
        child.waitsUntil([&] { return tilt() < 5; }, "for the car to get up", 3);
        child.waits(3);
        // A while later it must still be upright, and not have tipped over once more.
        EXPECT_LT(tilt(), 45);
    });
}

TEST(RoadAdventures, TheWheelsStandOnTheGroundThatIsSeen) {
    for (const char* level : {"0", "1"}) {
        play::play([level](Player& child) {
            // This has to come before the game opens, because that is when the level is read.
            child.stores(LevelKey, level);
            child.opensGame(Ride);
            child.waits(2);
            Node* car = child.sees("carSprite");
            child.putsDown(child.middleOf(child.sees("accButton")));
            child.waitsUntil([car] { return car->position().x > 840; }, "to have landed beyond the first hill");
            const Point wheel = child.seesPictures("wheel.png").back()->worldPosition();
            // Looks at two pixels in the wheel's column, one 19 points below its centre and one
            // deep in the ground. The edge has more than 20 less blue than the soil, so a wheel
            // that floats above the road or sinks into it fails the test.
            const Color4 edge = child.colorAt(wheel - Point{0, 19}), soil = child.colorAt({wheel.x, 45});
            EXPECT_LT(edge.b, soil.b - 20) << "the strong colour of the road's edge lies right under the tyre";
        });
    }
}

TEST(RoadAdventures, WithoutASensibleLevelTheChildGoesBack) {
    // A road without parts and a scene of absurd width are both refused, with a line in the log
    // that names the file.
    for (const char* level : {R"({"nRoadParts": 0})", R"({"sceneWidth": 1e30})"}) {
        play::Tablet tablet;
        tablet.replaces("json/activities/car_racing_physics/car_racing_level_0.json", level);
        tablet.play([](Player& child) {
            child.opens(std::string("appprotocol://page?id=ActivityPage&name=") + Ride);
            child.waits(1);
            EXPECT_THAT(child.page(), testing::Not(testing::HasSubstr(Ride)));
            EXPECT_THAT(child.log(), testing::HasSubstr("car_racing_level_0.json has no"));
        });
    }
}
