#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

constexpr const char* Race = "CarRacingActivityLayerV1";
constexpr Point Anywhere{220, 220};
constexpr float LowerLane = 52, UpperLane = 127;

bool isUp(const Node* node) {
    return node->position().y > (LowerLane + UpperLane) / 2;
}

int fuelSeen(const Player& child) {
    return 10 * int(child.seesPictures("fuel_bar").size());
}

// Steers for the nearest thing if it is wanted, and else round it, until the race is over.
void races(Player& child, bool isCareful) {
    Node* car = child.sees("racingCar");
    while (!child.seesPicture("_cup.png")) {
        child.waits(0.1f);
        Node* nearest = nullptr;
        for (Node* thing : child.seesAll("gameobject")) {
            const float x = thing->position().x;
            if (x > car->position().x - 100 && (!nearest || x < nearest->position().x)) nearest = thing;
        }
        if (!nearest) continue;
        const bool isGood = child.shows(nearest, "coin") || child.shows(nearest, "fuel_tank");
        if ((isUp(nearest) == isUp(car)) == (isGood == isCareful)) continue;
        child.taps(Anywhere);
        child.waits(0.4f);
    }
}

}  // namespace

TEST(CarSelection, TheArrowsShowFiveCarsAndTheOneThatIsTappedRaces) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("CarSelectionActivityLayerV1");
        child.waitsForWords("tap your car");
        const auto rolls = [&](const char* arrow) {
            child.tapsPicture(arrow);
            child.waits(1.5f);
            EXPECT_EQ(child.seesAll("car").size(), 1u);
            return child.pictureOf(child.sees("car"));
        };
        std::vector<std::string> shown{child.pictureOf(child.sees("car"))};
        EXPECT_EQ(rolls("back_arrow"), shown.front());
        while (shown.size() < 5) {
            child.takesPicture("a car");
            shown.push_back(rolls("next_arrow"));
        }
        EXPECT_EQ(std::set(shown.begin(), shown.end()).size(), 5u);
        EXPECT_EQ(rolls("next_arrow"), shown[4]);
        EXPECT_EQ(rolls("back_arrow"), shown[3]);

        child.taps("car");
        EXPECT_EQ(child.pictureOf(child.waitsFor("racingCar")), shown[3]);
        child.taps("homeButtonSp");
        child.waitsFor("car");
        child.leaves();
    });
}

TEST(CarRace, BeginsAtGreenAndQuickTapsKeepTheCarInItsLanes) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=redcar}");
        child.waitsForWords("change lanes");
        Node* car = child.sees("racingCar");
        child.waitsForPicture("red_on");
        child.waitsForPicture("yellow_on");
        child.taps(Anywhere);
        child.waitsForPicture("green_on");
        EXPECT_NEAR(car->position().y, LowerLane, 1);
        child.waitsForSound("background_car_racing");

        const std::size_t nodes = child.nodeCount();
        for (int i = 0; i < 5; ++i) {
            child.taps(Anywhere);
            child.waits(0.1f);
        }
        child.takesPicture("changing lanes");
        child.waits(1.2f);
        EXPECT_NEAR(car->position().y, UpperLane, 1);
        EXPECT_LT(child.nodeCount(), nodes) << "the smoke and the lights have gone";
        child.leaves();
    });
}

TEST(CarRace, ACarefulDriverWinsAllFiveLevelsAndBeginsAgain) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=texi}");
        for (const std::string land : {"country", "town", "desert", "snow", "night"}) {
            child.waitsForPicture(land + "/road");
            const float start = child.seconds();
            child.waits(3);
            child.takesPicture(land);
            races(child, true);
            EXPECT_NEAR(child.seconds() - start, 4 + (land == "country" ? 60 : 75) + 2.2f, 1);
            EXPECT_TRUE(child.seesPicture("winner_cup"));
            EXPECT_EQ(fuelSeen(child), 100);
            EXPECT_FALSE(child.isPlaying("background_car_racing"));
            child.waitsForSound("effect_fireworks");
            child.taps(child.waitsFor("replayButton"));
        }
        child.waitsForPicture("country/road");
        EXPECT_THAT(child.allWords(), testing::HasSubstr("You won the cup"));
        EXPECT_EQ(child.reported("ActivityComplete", "CarRacingActivityLayerV1Complete"), 5);
        EXPECT_EQ(child.reported("ActivityStart", "CarRacingActivityLayerV1Replay"), 5);
    });
}

TEST(CarRace, WhoHitsEverythingRunsOutOfFuelAndGetsNoCup) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=hovercraft}");
        for (int tries = 0; !child.seesPicture("runner_up"); ++tries) {  // with luck the fuel lasts
            ASSERT_LT(tries, 5);
            if (tries > 0) child.taps(child.waitsFor("replayButton"));
            child.waitsForPicture("green_on");
            races(child, false);
        }
        EXPECT_FALSE(child.seesPicture("winner_cup"));
        EXPECT_THAT(child.allWords(), testing::HasSubstr("tank is empty"));
        EXPECT_GE(child.reported("ActivityComplete", "CarRacingActivityLayerV1Failed"), 1);
        child.waits(2);
        child.takesPicture("out of fuel");
        const Point stands = child.sees("racingCar")->position();
        child.taps(Anywhere);
        child.waitsFor("replayButton");
        EXPECT_EQ(child.sees("racingCar")->position(), stands);
    });
}

TEST(CarRace, EachCarIsHeardOnceAndCoinsAreCounted) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=bluecar}");
        std::set<Ref<Node>> cars;
        while (child.seconds() < 60) {
            child.waits(0.25f);
            for (Node* thing : child.seesAll("gameobject"))
                if (child.shows(thing, "wheel") && cars.insert(thing).second) child.takesPicture("a car comes");
        }
        const auto times = [&](std::string_view sound) {
            return std::ranges::count_if(child.sounds(), [&](auto& path) { return path.find(sound) != path.npos; });
        };
        EXPECT_NEAR(times("passing_by"), cars.size(), 1);
        EXPECT_TRUE(child.seesText(std::to_string(times("coin_collect"))));
        for (Node* car : cars) EXPECT_THAT(child.pictureOf(car), testing::Not(testing::HasSubstr("blue_car")));
    });
}

TEST(CarRace, WithoutItsLevelsTheChildGoesBack) {
    play::Tablet tablet;
    tablet.replaces("json/activities/car_racing_activity_v1/CarRacingActivityLayerV1Levels.json", R"({"levels": []})");
    tablet.play([](Player& child) {
        child.opens(std::string("appprotocol://page?id=ActivityPage&name=") + Race);
        child.waits(1);
        EXPECT_THAT(child.page(), testing::Not(testing::HasSubstr(Race)));
        EXPECT_THAT(child.log(), testing::HasSubstr("has no road"));
    });
}
