/*
 * Takes the whale past its obstacles, first waste that goes at a tap and then mountains that must
 * be rubbed away. In the full game each obstacle is awaited until the sea stands still, since its
 * box is needed for the touch and for the checks. The other tests put their own list of objects in
 * place of the shipped one, to try the order of turns and a list that can't be played.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "WhaleActivityLayer";

// Once the sea has stopped, it lies wholly on the screen, ahead of the whale.
Node* reaches(Player& child, const std::string& obstacle) {
    // An obstacle exists before it has arrived, so it must also lie still before its box is
    // compared with the screen and the whale.
    Node* thing = child.waitsFor(obstacle);
    child.waitsUntilStill(thing);
    EXPECT_LE(thing->worldBox().maxX(), stage().visibleSize().width) << obstacle;
    EXPECT_GE(thing->worldBox().minX(), child.sees("whale_animation_frame_object")->worldBox().maxX()) << obstacle;
    return thing;
}

}  // namespace

TEST(WhaleActivityLayer, WasteIsTappedAndMountainsAreScratchedAwayAndReplayBeginsWithTheWaste) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Game, "screenId=welcome_screen");
        child.waits(4);
        child.takesPicture("welcome");
        child.waitsForWords("Tap it");
        for (std::string waste : {"bottle", "can", "boot", "bag", "tyre"}) {
            Node* thing = reaches(child, "waste_" + waste);
            child.takesPicture(waste);
            child.taps(thing);
            EXPECT_TRUE(child.heardId("whale_activity_push_waste"));
            // Each piece of waste that blocks the way earns some words, unlike the litter in the
            // next test.
            EXPECT_NE(child.words(), "");
        }
        EXPECT_TRUE(child.heardId("effect_clap"));

        child.waitsForWords("Rub it away");
        for (std::string name : {"mountain_1", "mountain_2", "mountain_3"}) {
            Node* mountain = reaches(child, name);
            const Rect box = mountain->worldBox();
            // This stroke is only 50 long, from the middle to {30, 40} beside it, and must not be
            // enough to earn praise.
            child.strokes({box.center(), box.center() + Point{30, 40}});
            EXPECT_EQ(child.words(), "") << "one scratch isn't enough";
            child.takesPicture(name);
            // The scribble keeps 10 away from each edge, so a box 100 wide is rubbed over a width
            // of 80.
            child.scribbles(Rect(box.x + 10, box.y + 10, box.width - 20, box.height - 20), 25);
            EXPECT_NE(child.words(), "");
        }
        child.waitsFor("replayButton");
        child.waitsForWords("whale");
        EXPECT_TRUE(child.heardId("alphabet_phonic_w"));
        child.takesPicture("the end");
        child.taps("replayButton");
        // The replay starts at the first waste, not at the welcome.
        child.waitsFor("waste_bottle");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        child.leaves();
    });
}

TEST(WhaleActivityLayer, EachObstacleWaitsForItsTurnAndCountsOnceAndLitterNotAtAll) {
    // `more` is pasted in right after x, so it must be empty or begin with a comma.
    auto waste = [](std::string id, int x, std::string more) {
        return R"({"imgSrc": "activities/whale_activity/waste/can.png", "y": 160, "obstacleType": "match",
                   "isObstacle": true, "objectId": ")" +
               id + R"(", "x": )" + std::to_string(x) + more + "}";
    };
    play::Tablet tablet;
    // The far can stands first in the list, but the near one at x = 280 has its turn first.
    tablet.replaces("json/activities/whale_activity/gameplay_screen_2.json",
                    R"({"objects": [)" + waste("far", 420, R"(, "pathBlocker": true)") + "," +
                        waste("near", 280, R"(, "pathBlocker": true, "scale": 0.5)") + "," + waste("litter", 150, "") +
                        "]}");
    tablet.play([](Player& child) {
        child.opensGame(Game, "screenId=screen2_gameplay");
        child.taps("far");
        EXPECT_FALSE(child.heardId("whale_activity_push_waste"));
        // The litter has no "pathBlocker", so it makes its sound when tapped but earns no words.
        child.taps("litter");
        EXPECT_TRUE(child.heardId("whale_activity_push_waste"));
        EXPECT_EQ(child.words(), "");
        child.taps(child.middleOf(child.sees("near")) + Point{20, 20});
        child.waitsUntilGone("near");
        // The place is read only now, when the near can is gone and the far one's turn has come.
        const Point last = child.middleOf(child.sees("far"));
        // Two fingers 10 apart hit the same can in one moment, and the applause may be heard only
        // once.
        child.tapsTogether({last, last + Point{10, 0}});
        EXPECT_EQ(std::ranges::count_if(child.sounds(), [](auto& sound) { return sound.find("clap") != sound.npos; }),
                  1);
        child.waitsFor("mountain_1");
    });
}

TEST(WhaleActivityLayer, ASeaThatCouldNeverBeClearedIsLeft) {
    // The first text is sound JSON without any objects, the second breaks off inside the list.
    // Either way the game must have left the page within seven seconds.
    for (const char* file : {"{}", R"({"objects": [)"}) {
        play::Tablet tablet;
        tablet.replaces("json/activities/whale_activity/gameplay_screen_2.json", file);
        tablet.play([](Player& child) {
            child.opensGame(Game, "screenId=welcome_screen");
            child.waits(7);
            EXPECT_EQ(child.page().find(Game), std::string::npos);
        });
    }
}
