/*
 * Plays the three trips of the road safety game, each started from its tile in the menu. The
 * helpers follow a common course: listen until an object takes touches, pack the bag, then hold an
 * arrow until the sound at the goal is heard. Traffic moves on its own, so some tests watch the
 * vehicles and step out at a chosen moment. Only the third trip is expected to report the game as
 * complete. The last tests cover a lost touch, a repeated collision and a scene without content.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "RoadSafetyActivityLayer";
constexpr const char *ThumbUp = "button_1", *ThumbDown = "button_2";
constexpr const char *Left = "button_3", *Right = "button_4", *Up = "button_6";

void listensUntilItMayTouch(Player& child, std::string_view words, const char* selector) {
    child.waitsForWords(words);
    child.waitsForSilence();
    // Silence alone is not enough, as the object may start to take touches a little later. It must
    // exist by then, because it is used without a check for null.
    child.waitsUntil([&] { return child.sees(selector)->hearsTouches(); }, "for its turn");
    child.takesPicture(std::string(words));
}

void packs(Player& child, std::string_view words) {
    listensUntilItMayTouch(child, words, "object_1");
    for (const char* thing : {"object_1", "object_2", "object_3"}) child.drags(child.sees(thing), child.sees("bag"));
}

// The finger stays down until the goal's sound is heard, so the walk may take as long as it needs.
// Without the lift at the end the arrow would still be held in the next scene.
void walks(Player& child, const char* arrow, std::string_view soundAtTheGoal) {
    child.putsDown(child.middleOf(child.sees(arrow)));
    child.waitsForSound(soundAtTheGoal);
    child.takesPicture("arrived");
    child.lifts();
}

void startsTrip(Player& child, int trip) {
    child.opensGame(Game);
    // The menu itself has no back button, which shows that the game starts there and not within a
    // trip.
    EXPECT_FALSE(child.sees("topBackButton"));
    child.taps("submenu_task" + std::to_string(trip) + "_tile");
}

// Three tests start from here, at the roadside of the third trip with the bag already packed.
void reachesTheManyLanes(Player& child) {
    startsTrip(child, 3);
    packs(child, "into her bag");
    child.waitsFor("girl");
    child.waits(0.1f);
}

// A swipe straight up, with sideways 0, scores. One that drifts 100 to the side misses.
void throwsBall(Player& child, float sideways) {
    Node* ball = child.sees("basketball");
    child.drags(ball, child.middleOf(ball) + Point{sideways, 150}, 0.2f);
}

}  // namespace

TEST(RoadSafety, BenWaitsForTheCarsAndCrossesToSchool) {
    play::playOnBothFrames([](Player& child) {
        startsTrip(child, 1);
        listensUntilItMayTouch(child, "Drag them", "object_1");
        Node* book = child.sees("object_1");
        const Point home = book->position();
        // A drop 60 above its place misses the bag, so the book has to return.
        child.drags(book, home + Point{0, 60});
        EXPECT_EQ(book->position(), home);
        for (const char* thing : {"object_1", "object_2", "object_3"})
            child.drags(child.sees(thing), child.sees("bag"));

        listensUntilItMayTouch(child, "May Ben cross", ThumbUp);
        child.taps(ThumbUp);
        EXPECT_TRUE(child.said("cars are driving"));
        child.waitsForSilence();
        child.taps(ThumbDown);
        // The question has been answered by now, so the wrong thumb must no longer bring the
        // explanation.
        child.taps(ThumbUp);
        EXPECT_FALSE(child.said("cars are driving"));

        child.waitsFor("traffic_light_red");
        listensUntilItMayTouch(child, "walk to the stripes", Right);
        // He may only walk once red and yellow are both gone.
        EXPECT_FALSE(child.sees("traffic_light_red") || child.sees("traffic_light_yellow"));
        EXPECT_FALSE(child.sees(Up)) << "no way across but at the stripes";
        walks(child, Right, "task_1_audio_8");
        // At the stripes the arrows along the pavement disappear, which leaves the way across.
        EXPECT_FALSE(child.sees(Left) || child.sees(Right));
        child.waitsForSilence();
        const Node* boy = child.sees("boy_side");
        // Waits until the middle of some vehicle is less than 5 from the given distance to the
        // boy. With -120 that is a middle between 125 and 115 to his left.
        auto waitsForVehicle = [&](float toTheRight) {
            auto isThere = [&](const Node* vehicle) {
                return std::abs(vehicle->boundingBox().center().x - boy->position().x - toTheRight) < 5;
            };
            child.waitsUntil([&] { return std::ranges::any_of(child.seesAll("gameVechiles"), isThere); }, "for a car");
        };
        waitsForVehicle(-120);
        // With a car that close on his left, one second of walking is enough to meet it.
        child.holds(child.middleOf(child.sees(Up)), 1);
        EXPECT_TRUE(child.heard("task_1_wrong_1"));
        // A car 70 to his right leaves the way free, so the same arrow now takes him across.
        waitsForVehicle(70);
        EXPECT_LT(boy->position().y, 110) << "the car pushed him back to his side";
        walks(child, Up, "task_1_audio_10");

        listensUntilItMayTouch(child, "Do we look", ThumbUp);
        child.taps(ThumbDown);
        EXPECT_TRUE(child.heard("task_1_wrong_4"));
        child.taps(ThumbUp);
        child.waitsUntilGone("boy_side");
        child.waitsForSilence();
        // The first trip ends without a report of completion.
        EXPECT_EQ(child.reported("GameComplete"), 0);
        child.taps("topBackButton");
        child.waitsFor("submenu_task1_tile");
        child.leaves();
    });
}

TEST(RoadSafety, BenShopsAndHelpsAnOldManAcross) {
    play::playOnBothFrames([](Player& child) {
        startsTrip(child, 2);
        packs(child, "into the bag");
        listensUntilItMayTouch(child, "pavement", Right);
        EXPECT_TRUE(child.isPlaying("road_traffic"));
        walks(child, Right, "/audio.mp3");
        EXPECT_NEAR(child.sees("boy")->position().x, child.seesPicture("activity/flag")->position().x, 10);
        listensUntilItMayTouch(child, "bridge", Up);
        // The noise of the road belongs to the first walk and must have stopped at the bridge.
        EXPECT_FALSE(child.isPlaying("road_traffic"));
        walks(child, Up, "/audio.mp3");
        listensUntilItMayTouch(child, "tunnel", Up);
        walks(child, Up, "/audio.mp3");
        listensUntilItMayTouch(child, "There is the shop", Left);
        walks(child, Left, "/audio.mp3");
        EXPECT_NEAR(child.sees("boy")->position().x, child.seesPicture("activity/shop")->position().x, 10);

        listensUntilItMayTouch(child, "hundred coins", "a1");
        child.tapsPicture("item_melon");
        child.tapsPicture("item_grapes");
        // Melon and grapes cost 90 together and leave 10 of the hundred coins.
        EXPECT_TRUE(child.seesText("10"));
        child.tapsPicture("item_broccoli");
        // Broccoli costs more than the 10 that are left, so it stays on the shelf and the coins
        // stay too. The apple then takes exactly the rest.
        EXPECT_TRUE(child.seesPicture("item_broccoli") && child.seesText("10"));
        child.tapsPicture("item_apple");
        EXPECT_TRUE(child.seesText("0") && child.heard("task_2_audio_7"));

        listensUntilItMayTouch(child, "Shall Ben help", ThumbUp);
        child.taps(ThumbDown);
        EXPECT_TRUE(child.heard("task_2_wrong_1"));
        child.taps(ThumbUp);
        child.waitsFor(Right);
        child.waits(0.1f);
        child.holds(child.middleOf(child.sees(Right)), 2.2f);

        listensUntilItMayTouch(child, "cross together", Up);
        const Node *boy = child.sees("boy"), *oldMan = child.sees("old_man");
        // The distance between the two is kept here, to show that a car pushes both of them back
        // together.
        const float apart = oldMan->position().y - boy->position().y;
        // Setting off at once is too early and has to bring the warning. The walk after it shows
        // that a second try is possible.
        child.holds(child.middleOf(child.sees(Up)), 0.8f);
        child.waitsForSound("task_1_wrong_1");
        EXPECT_NEAR(oldMan->position().y - boy->position().y, apart, 1);
        walks(child, Up, "task_2_audio_11");
        listensUntilItMayTouch(child, "walk Ben home", Right);
        walks(child, Right, "task_2_audio_13");
        // At the end of the trip he has gone into the house and is no longer shown.
        EXPECT_FALSE(child.sees("boy"));
    });
}

TEST(RoadSafety, MiaCrossesFourRoadsAndThrowsFiveBaskets) {
    play::playOnBothFrames([](Player& child) {
        reachesTheManyLanes(child);
        child.waitsForSilence();
        // One praise for each of the four roads, in the order they are crossed.
        for (const char* praise : {"correct_4", "correct_6", "correct_1", "correct_2"}) {
            walks(child, Up, praise);
            // The pause lets the next road get ready before the arrow is held again.
            child.waits(2.5f);
        }

        listensUntilItMayTouch(child, "Swipe the ball", "basketball");
        throwsBall(child, 100);
        // The ball needs time to fall and come back before the score is read and the next throw
        // starts.
        child.waits(3);
        EXPECT_TRUE(child.seesText("0/5"));
        for (int basket = 1; basket <= 5; ++basket) {
            throwsBall(child, 0);
            child.waits(0.8f);
            child.taps("basketball");  // in flight it can't be thrown again
            // Together with the 0.8 before the tap this makes 2.9 seconds, after which the basket
            // must be counted.
            child.waits(2.1f);
            EXPECT_TRUE(child.seesText(std::to_string(basket) + "/5"));
        }

        listensUntilItMayTouch(child, "Time to go home", Right);
        child.holds(child.middleOf(child.sees(Right)), 2);
        child.waitsFor("replayButton");
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.taps("topBackButton");
        EXPECT_TRUE(child.sees("submenu_task3_tile"));
        EXPECT_FALSE(child.sees("replayButton"));
    });
}

TEST(RoadSafety, ALostTouchStopsTheWalkerAndVehiclesDoNotPileUp) {
    play::play([](Player& child) {
        reachesTheManyLanes(child);
        const Node* girl = child.sees("girl");
        const float start = girl->position().x;
        child.putsDown(child.middleOf(child.sees(Right)));
        child.waits(0.5f);
        // The touch ends without a lift, and the walker has to stop all the same.
        child.losesTouch();
        child.waits(7);
        // Half a second of walking makes about 55. Had she walked on during the seven seconds, she
        // would be far beyond the 10 allowed.
        EXPECT_NEAR(girl->position().x - start, 55, 10);

        const std::size_t nodes = child.nodeCount();
        child.waits(35);
        // Vehicles keep coming for 35 seconds, so the number of nodes can only be the same if
        // those that have left the road are cleared away.
        EXPECT_EQ(child.nodeCount(), nodes);
        child.taps("topBackButton");
        child.waits(5);
        // Going back must also end the traffic, or new vehicles would appear over the menu.
        EXPECT_FALSE(child.sees("gameVechiles"));
    });
}

TEST(RoadSafety, AChildWhoKeepsWalkingIntoACarHearsTheWarningOnce) {
    play::play([](Player& child) {
        reachesTheManyLanes(child);
        child.waitsForSilence();
        const Point girl = child.sees("girl")->position();
        // A car counts as coming when its box covers the point 60 to the right of the girl and 35
        // above her position.
        auto carIsComing = [&](const Node* car) { return car->boundingBox().contains(girl + Point{60, 35}); };
        child.waitsUntil([&] { return std::ranges::any_of(child.seesAll("gameVechiles"), carIsComing); }, "for a car");
        // The arrow stays held through the collision, so she goes on pushing against the car.
        child.holds(child.middleOf(child.sees(Up)), 1);
        // The sounds are counted, since heard would not tell one warning from several.
        EXPECT_EQ(
            std::ranges::count_if(child.sounds(), [](auto& sound) { return sound.find("wrong_1") != sound.npos; }), 1);
    });
}

TEST(RoadSafety, ASceneWithoutItsBagLeadsBack) {
    play::Tablet tablet;
    // The empty scene has no bag and no objects, so the trip can't be played.
    tablet.replaces("activities/road_safety_activity/task_1_0.json", "{}");
    tablet.play([](Player& child) {
        startsTrip(child, 1);
        // The page's name must no longer contain the game, so falling back to the game's own menu
        // would not be enough.
        child.waitsUntil([&] { return child.page().find(Game) == std::string::npos; }, "for the home page");
        // The log has to name the scene that failed, so that the cause can be found.
        EXPECT_NE(child.log().find("task_1_0.json"), std::string::npos);
    });
}
