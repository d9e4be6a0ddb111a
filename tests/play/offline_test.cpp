// What a child sees without the network.
#include "controls/dialogs/NetworkChecker.h"
#include "tests/play/Player.h"

using namespace WhApp;

TEST(NoInternet, TheDialogLiesOverTheQuizAndLeavesTheWayHomeFree) {
    play::playOnBothFrames([](play::Player& child) {
        child.opensGame("BalloonPopQuiz");
        // Called directly, so the test needs no broken connection.
        NetworkChecker::getInstance()->showNoInternetDialog();
        child.waits(1);
        child.takesPicture("offline");
        EXPECT_TRUE(child.isOnTop(child.seesText("No internet")));
        // The home button has to lie above the dialog, or the child couldn't leave the quiz while
        // offline.
        EXPECT_TRUE(child.isOnTop(child.seesPicture("home_button")));
        child.leaves();
    });
}
