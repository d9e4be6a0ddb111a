/*
 * Plays the car race as a child would, from the choice of a car to the cup, and checks what is
 * then seen, heard and reported. Several stories share `races`, which steers by what lies on the
 * road: a careful driver goes for coins and fuel and avoids the rest, a careless one does the
 * opposite. The traffic comes by chance, so a story either expects what holds for whatever comes,
 * or tries again, or lays its own obstacle. Times are counted from the first sight of the road or
 * from the start of the race music.
 */
#include "activities/cars/RoadObjects.h"
#include "platform/AdsManager.h"
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

constexpr const char* Race = "CarRacingActivityLayerV1";
constexpr Point Anywhere{220, 220};
// The heights at which the car rests in its two lanes. `isUp` divides them at their middle, 89.5,
// so a car that is changing lanes already counts for the lane it is nearer to.
constexpr float LowerLane = 52, UpperLane = 127;

bool isUp(const Node* node) {
    return node->position().y > (LowerLane + UpperLane) / 2;
}

// One picture stands for ten units, so ten of them make a full 100.
int fuelSeen(const Player& child) {
    return 10 * int(child.seesPictures("fuel_bar").size());
}

// Steers for the nearest thing if it is wanted, and else round it, until the race is over or the story's
// clock shows `until`.
void races(Player& child, bool isCareful, float until = INFINITY) {
    Node* car = child.sees("racingCar");
    while (!child.seesPicture("_cup.png") && child.seconds() < until) {
        child.waits(0.1f);
        Node* nearest = nullptr;
        for (Node* thing : child.seesAll("gameobject")) {
            const float x = thing->position().x;
            // A thing still counts until it is 100 points behind the car, so that the car doesn't
            // swerve into what is beside it. With the car at 150, a thing at 60 is considered and
            // one at 40 is passed over.
            if (x > car->position().x - 100 && (!nearest || x < nearest->position().x)) nearest = thing;
        }
        if (!nearest) continue;
        const bool isGood = child.shows(nearest, "coin") || child.shows(nearest, "fuel_tank");
        // Stays in the lane if that already suits the driver. For a careful one a coin in the same
        // lane gives true == true and a hole in the other lane false == false, so both go on
        // without a tap. A coin in the other lane or a hole in the same one leads to the tap. For
        // a careless driver the right side flips, and with it each of these choices.
        if ((isUp(nearest) == isUp(car)) == (isGood == isCareful)) continue;
        child.taps(Anywhere);
        // Gives the car time to cross the middle between the lanes. Otherwise the next round would
        // still find it in the old lane and tap again.
        child.waits(0.4f);
    }
}

// How far the road goes by in the first moments of a race.
float roadSpeed(Player& child) {
    child.waitsForSound("background_car_racing");
    child.waits(0.1f);
    const Node* road = child.seesPicture("/road");
    const float before = road->worldPosition().x;
    child.waits(0.5f);
    // The road moves to the left, so the earlier place minus the later one is positive. It is the
    // way of half a second, which is enough because the results are only compared with each other.
    return before - road->worldPosition().x;
}

}  // namespace

TEST(CarSelection, TheArrowsShowFiveCarsAndTheOneThatIsTappedRaces) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("CarSelectionActivityLayerV1");
        child.waitsForWords("tap your car");
        // Taps an arrow, waits until the old car has rolled away, and answers the picture of the
        // one that is left.
        const auto rolls = [&](const char* arrow) {
            child.tapsPicture(arrow);
            child.waits(1.5f);
            EXPECT_EQ(child.seesAll("car").size(), 1u);
            return child.pictureOf(child.sees("car"));
        };
        std::vector<std::string> shown{child.pictureOf(child.sees("car"))};
        // There is nothing before the first car, so the back arrow leaves it in place.
        EXPECT_EQ(rolls("back_arrow"), shown.front());
        // Four taps on the arrow add four pictures to the first. The set below then proves that no
        // car came twice.
        while (shown.size() < 5) {
            child.takesPicture("a car");
            shown.push_back(rolls("next_arrow"));
        }
        EXPECT_EQ(std::set(shown.begin(), shown.end()).size(), 5u);
        // The row doesn't go round: after the fifth car the next arrow changes nothing, and one
        // step back shows the fourth, which is the one that is tapped below.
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
        child.waitsForWords("to steer");
        Node* car = child.sees("racingCar");
        child.waitsForPicture("red_on");
        child.waitsForPicture("yellow_on");
        // A tap before the green light must have no effect, so the car is still expected in the
        // lower lane after it.
        child.taps(Anywhere);
        child.waitsForPicture("green_on");
        EXPECT_NEAR(car->position().y, LowerLane, 1);
        child.waitsForSound("background_car_racing");

        // Counted while the start lights and the smoke are still there, so that the later count
        // must be smaller.
        const std::size_t nodes = child.nodeCount();
        // The taps come faster than the car can change lanes. Their number is odd, so from the
        // lower lane it has to end exactly in the upper one and not somewhere between.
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

TEST(CarRace, ACarefulDriverWinsAllFiveLevelsAndBeginsAgainFaster) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=texi}");
        float firstSpeed = 0;
        for (const std::string land : {"country", "town", "desert", "snow", "night"}) {
            child.waitsForPicture(land + "/road");
            const float start = child.seconds();
            child.waits(3);
            child.takesPicture(land);
            if (land == "country") firstSpeed = roadSpeed(child);
            races(child, true);
            // From the road's first sight to the cup it takes 4 + 60 + 2.2 = 66.2 seconds in the
            // country and 81.2 in the other lands, give or take one.
            EXPECT_NEAR(child.seconds() - start, 4 + (land == "country" ? 60 : 75) + 2.2f, 1);
            EXPECT_TRUE(child.seesPicture("winner_cup"));
            EXPECT_EQ(fuelSeen(child), 100);
            EXPECT_FALSE(child.isPlaying("background_car_racing"));
            child.waitsForSound("effect_fireworks");
            child.taps(child.waitsFor("replayButton"));
        }
        // After the fifth land the first comes round again, which is reported as one complete
        // cycle and raises the speed by a tenth.
        child.waitsForPicture("country/road");
        EXPECT_EQ(child.reported("ActivityComplete", "CarRacingActivityLayerV1Complete"), 5);
        EXPECT_EQ(child.reported("ActivityStart", "CarRacingActivityLayerV1Replay"), 5);
        EXPECT_EQ(child.reported("CycleComplete"), 1);
        EXPECT_NEAR(roadSpeed(child) / firstSpeed, 1.1f, 0.02f);
    });
}

TEST(CarRace, ATankThatEmptiesInTheLastSecondWinsNoCup) {
    using namespace WhApp::ActivityCommon;
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=redcar}");
        child.waitsForSound("background_car_racing");
        // The first race lasts 60 seconds from the start of its music, so this moment is 0.6
        // seconds before its end.
        const float lastSecond = child.seconds() + 59.4f;
        // One round of `races` can take half a second. Stopping a second early keeps it from
        // overshooting, and the wait below fills the exact rest.
        races(child, true, lastSecond - 1);
        child.waits(lastSecond - child.seconds());

        // The traffic comes by chance, so the story itself lays a very deep hole under the car.
        Node* car = child.sees("racingCar");
        auto* hole = make<GameObjects>(racePicture("mud_pothole.png"),
                                       GameObjectsDataSchema{.score = -100, .objectType = "mudhole"});
        hole->setPosition(car->position());
        WhApp::DomUtils::setSelector(hole, "gameobject");
        car->parent()->add(hole);
        // This second reaches past the end of the race, so both the end and the empty tank fall
        // into it and both are reported. Still, a single ending may be shown, the runner-up's.
        child.waits(1);
        EXPECT_EQ(child.reported("ActivityComplete", "CarRacingActivityLayerV1Complete"), 1);
        EXPECT_EQ(child.reported("ActivityComplete", "CarRacingActivityLayerV1Failed"), 1);

        child.waitsFor("replayButton");
        EXPECT_EQ(child.seesPictures("runner_up").size(), 1u);
        EXPECT_FALSE(child.seesPicture("winner_cup"));
    });
}

TEST(CarRace, WhoHitsEverythingRunsOutOfFuelAndGetsNoCup) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=hovercraft}");
        for (int tries = 0; !child.seesPicture("runner_up"); ++tries) {  // with luck the fuel lasts
            // A failed ASSERT leaves the story, so a run of lucky races can't go on without end.
            ASSERT_LT(tries, 5);
            if (tries > 0) child.taps(child.waitsFor("replayButton"));
            child.waitsForPicture("green_on");
            races(child, false);
        }
        EXPECT_FALSE(child.seesPicture("winner_cup"));
        EXPECT_GE(child.reported("ActivityComplete", "CarRacingActivityLayerV1Failed"), 1);
        child.waits(2);
        child.takesPicture("out of fuel");
        // A copy of the position, so the comparison below shows whether the tap moved the car
        // after the fuel ran out.
        const Point stands = child.sees("racingCar")->position();
        child.taps(Anywhere);
        child.waitsFor("replayButton");
        EXPECT_EQ(child.sees("racingCar")->position(), stands);
    });
}

TEST(CarRace, EachCarIsHeardOnceAndCoinsAreCounted) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=bluecar}");
        // The references keep cars alive that have left the road. Without them a new car could get
        // the address of an old one and be missed in the count, and the pictures couldn't be asked
        // for at the end.
        std::set<Ref<Node>> cars;
        while (child.seconds() < 60) {
            child.waits(0.25f);
            for (Node* thing : child.seesAll("gameobject"))
                if (child.shows(thing, "wheel") && cars.insert(thing).second) child.takesPicture("a car comes");
        }
        const auto times = [&](std::string_view sound) {
            return std::ranges::count_if(child.sounds(), [&](auto& path) { return path.find(sound) != path.npos; });
        };
        // One may differ, because the clock can stop between a car's appearance and its sound.
        EXPECT_NEAR(times("passing_by"), cars.size(), 1);
        EXPECT_TRUE(child.seesText(std::to_string(times("coin_collect"))));
        for (Node* car : cars) EXPECT_THAT(child.pictureOf(car), testing::Not(testing::HasSubstr("blue_car")));
    });
}

TEST(CarRace, ThePoliceCarMeetsNoOtherAndTheRaceIsNotLeftWhileAnAdIsRetried) {
    play::play([](Player& child) {
        child.opensGame(Race, "params={carType=policecar}");
        EXPECT_TRUE(child.shows(child.sees("racingCar"), "police_car"));
        races(child, true);
        EXPECT_THAT(child.sounds(), testing::Each(testing::Not(testing::HasSubstr("siren"))));

        Node* replay = child.waitsFor("replayButton");
        // The flag belongs to the one shared manager, so it has to be taken back below before the
        // home button can work again.
        WhApp::AdsManager::getInstance()->setRetryFlag(true);
        child.taps(replay);
        child.taps("homeButtonSp");
        child.waits(1);
        EXPECT_TRUE(child.seesPicture("_cup.png"));
        EXPECT_EQ(child.reported("ActivityQuit"), 0);

        WhApp::AdsManager::getInstance()->setRetryFlag(false);
        child.taps("homeButtonSp");
        child.waits(1);
        // The report is taken by value because `[]` on its parameters would add a missing key,
        // which mustn't happen to the recorded one.
        EXPECT_TRUE(std::ranges::any_of(child.reports(), [](play::Report report) {
            return report.type == "ActivityQuit" && report.parameters["pageName"] == "CarRacingActivityLayer" &&
                   report.parameters.contains("stage");
        }));
    });
}

TEST(CarRace, WithoutItsLevelsTheChildGoesBack) {
    play::Tablet tablet;
    tablet.replaces("json/activities/car_racing_activity_v1/CarRacingActivityLayerV1Levels.json", R"({"levels": []})");
    tablet.play([](Player& child) {
        // Opened by its address and not with `opensGame`, since the game isn't expected to stay on
        // the screen.
        child.opens(std::string("appprotocol://page?id=ActivityPage&name=") + Race);
        child.waits(1);
        EXPECT_THAT(child.page(), testing::Not(testing::HasSubstr(Race)));
        EXPECT_THAT(child.log(), testing::HasSubstr("has no road"));
    });
}
