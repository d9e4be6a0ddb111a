/*
 * Checks where the home button and the back key lead. The first test presses the key at about the
 * moment when the button's click arrives, and the app must stay open. The second enters games from
 * a shelf and compares the page reached afterwards with the pages noted on the way in.
 */
#include "tests/play/Player.h"

using play::Player;

// The button's click comes a fifth of a second after the finger lifts.
TEST(GoingBack, TheHomeButtonAndTheBackKeyInOneStepDontEndTheApp) {
    for (const int steps : {9, 10, 11}) {
        play::play([steps](Player& child) {
            child.opens("appprotocol://page?id=ActivityPage&name=PoppingBallsActivityLayer");
            child.waits(3);
            child.taps("homeButtonSp");
            child.waits(float(steps) * engine::Stage::Step);
            child.pressesBack();
            EXPECT_FALSE(child.hasLeft()) << steps;
        });
    }
}

TEST(GoingBack, TheHouseLeadsToTheShelfAndOutOfAJourneyHome) {
    const struct {
        std::string shelf, tile;
        bool isJourney;
    } games[] = {{"letters_meet", "AlphabetActivityPageV2", true},
                 {"letters_meet", "AlphabetActivityPageV3", true},
                 {"action_popping", "PoppingBallsActivityLayer", false}};
    for (const auto& [shelf, tile, isJourney] : games) {
        SCOPED_TRACE(tile);
        play::play([&](Player& child) {
            child.waitsForHome();
            // Noted before the shelf is opened, as it is the page to which a journey must return.
            // The popping game is no journey, so there the shelf's page is expected instead.
            const std::string home = child.page();
            child.opens("appprotocol://page?id=Tallycove_" + shelf + "&id=HomePage");
            child.waits(1);
            const std::string before = child.page();
            child.tapsPicture("tiles/" + tile);
            child.waits(2);
            EXPECT_NE(child.page(), before);
            child.taps("homeButtonSp");
            child.waits(1);
            EXPECT_EQ(child.page(), isJourney ? home : before);
        });
    }
}
