/*
 * Plays the burger game from the first choice to the last bite, and checks the name under which
 * its page is known. The long test goes scene by scene: it lets the narration finish, makes a
 * mistake where the scene allows one, then does the right thing. Waiting for silence matters,
 * because the test ends by checking that no sound was cut off. The second test empties the first
 * scene and gets to the next page through a small JSON of its own.
 */
#include "common/AppManager.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

void listens(Player& child, const std::string& clip) {
    child.waitsForSound(clip + ".mp3");
    child.waitsForSilence();
    child.takesPicture(clip);
}

// Dropping the piece at height 300 straight above or below its home is a miss, so it has to be
// back at home afterwards.
void missesWith(Player& child, Node* piece) {
    const Point home = child.middleOf(piece);
    child.drags(piece, Point{home.x, 300});
    EXPECT_TRUE(child.heard("wrong_1"));
    EXPECT_EQ(child.middleOf(piece), home);
    child.waitsForSilence();
}

}  // namespace

TEST(Burger, IsMixedKneadedBakedFilledAndEatenInSpiteOfSlips) {
    play::play([](Player& child) {
        child.opensGame("BurgerActivityLayer");
        listens(child, "screen_1");
        listens(child, "screen_3");
        child.waits(1);
        child.taps("4");
        listens(child, "wrong_1");
        child.taps("5");
        child.taps("5");  // skips no scene

        listens(child, "screen_4");
        missesWith(child, child.sees("12"));
        const Point bowl = child.middleOf(child.sees("10"));
        // The first pair is spelled out to give the list its type. Stage "30" stands twice because
        // it shows after "11" and must still show after "14".
        for (auto [ingredient, stage] : {std::pair{"13", "20"}, {"11", "30"}, {"14", "30"}, {"12", "40"}}) {
            child.drags(child.sees(ingredient), bowl);
            EXPECT_FALSE(child.sees(ingredient));
            EXPECT_TRUE(child.sees(stage));
            child.waitsForSilence();
        }

        listens(child, "screen_5");
        child.taps("kneeding_1");
        // The second tap has to wait until the kneading pictures have reached the seventh.
        child.waitsForPicture("kneeding_7");
        child.taps("kneeding_1");

        listens(child, "screen_7");
        missesWith(child, child.sees("11"));
        child.drags(child.sees("11"), child.sees("10"));
        child.waitsForSound("oven_bell");

        listens(child, "screen_8");
        child.waitsFor("14");
        child.takesPicture("the fillings");
        for (const char* filling : {"11", "12", "13", "14"}) {
            child.drags(child.sees(filling), child.sees("10"));
            EXPECT_FALSE(child.sees(filling));
            child.takesPicture("filled");
            child.waitsForSilence();
        }
        listens(child, "screen_9");
        child.waitsFor("replayButton");
        EXPECT_TRUE(child.heard("crunching") && child.heard("screen_10"));
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        // The count above has to be 1, or this loop could pass without checking a name.
        for (const play::Report& report : child.reports()) {
            if (report.type != "GameComplete") continue;
            EXPECT_EQ(report.parameters.at("pageName"), "b_BurgerActivityLayer");
        }
        child.leaves();
    });
}

TEST(Burger, ItsNextPageAndItsReportsGoByANameOfTheirOwn) {
    play::Tablet tablet;
    tablet.replaces("activities/burger_activity/scene_1.json", "{}");
    // The entry uses the name with "b_" in front, while the game is opened without it.
    tablet.replaces("next.json", R"({"elementList": [{"activityName": "b_BurgerActivityLayer",
        "nextPageUri": "appprotocol://page?id=ActivityPage&name=PuzzleActivityLayer"}]})");
    tablet.play([](Player& child) {
        child.opensGame("BurgerActivityLayer");
        WhApp::AppManager::get()->loadQuizTimeJson("next.json");
        child.taps(child.waitsFor("nextButton"));
        child.waitsFor("board");
        const auto skip = std::ranges::find(child.reports(), "GameSkipNext", &play::Report::type);
        // ASSERT leaves the lambda here, since the next line reads through the iterator.
        ASSERT_NE(skip, child.reports().end());
        EXPECT_EQ(skip->parameters.at("pageName"), "b_BurgerActivityLayer");
        child.leaves();
    });
}
