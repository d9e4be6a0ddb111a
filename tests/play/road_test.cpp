// The main road through the app: from the start over the home page into the games and out again.
#include "tests/play/Player.h"

using play::Player;

TEST(Road, TheBackKeyLeadsFromHomeToTheExitScreen) {
    play::play([](Player& child) {
        child.waitsForHome();
        EXPECT_EQ(child.page(), "appprotocol://scene/?id=Tallycove");
        child.takesPicture("home");
        child.pressesBack();
        child.waits(1);
        child.takesPicture("exit");
        EXPECT_FALSE(child.hasLeft());
    });
}

TEST(Road, SessionsAreCountedOverRestarts) {
    play::Tablet tablet;
    for (const char* sessions : {"1", "2", "3"})
        tablet.play([&](Player& child) { EXPECT_EQ(child.stored("SessionCounter"), sessions); });
}

TEST(Road, SettingsSurviveAKill) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.opens("appprotocol://musicToggle");
        child.waits(1);
        child.killsTheApp();
    });
    tablet.play([](Player& child) { EXPECT_EQ(child.stored("music_enabled"), "false"); });
}
