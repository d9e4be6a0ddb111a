/*
 * Steps through the sleepy sounds with the arrows, pauses them and opens the game with a broken
 * list. The sounds form a ring that begins with rain, so the order in which the tests name them
 * matters. What plays is checked together with the picture behind it and the button on show.
 */
#include "tests/play/Player.h"

using play::Player;

namespace {

constexpr const char* Game = "BabyAmbientMusicActivityLayer";

}  // namespace

TEST(SleepySounds, GoRoundBothWaysEachWithItsScenery) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap an arrow");
        // In the order of the ring; the flag tells whether something moves in front of the
        // background.
        const std::pair<std::string, bool> sounds[] = {
            {"rain", true}, {"river_stream", true}, {"car", true}, {"waves", false}, {"lullaby", false}};
        for (const auto& [type, moves] : sounds) {
            child.waits(1.5f);
            EXPECT_TRUE(child.isPlaying(type + ".mp3"));
            EXPECT_TRUE(child.shows(child.sees("backgroundSprite"), type));
            EXPECT_EQ(child.seesAll("animatingBgObject").size(), moves ? 1u : 0u);
            child.takesPicture(type);
            child.tapsPicture("play_next");
        }
        // The fifth tap on next went from the lullaby past the end and back to the start. The
        // arrow below goes round the other way.
        EXPECT_TRUE(child.isPlaying("rain.mp3"));
        child.tapsPicture("play_previous");
        EXPECT_TRUE(child.isPlaying("lullaby.mp3"));
        child.leaves();
    });
}

TEST(SleepySounds, StayPausedUntilPlayOrNextIsTapped) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.tapsPicture("recording/pause");
        // A sound that the child has paused must not start again on the return to the app.
        child.goesToBackground();
        EXPECT_FALSE(child.isPlaying("rain.mp3"));
        child.tapsPicture("recording/play_button");
        EXPECT_TRUE(child.isPlaying("rain.mp3"));
        child.tapsPicture("recording/pause");
        // Next doesn't keep the pause: the following sound starts, and the pause button is back.
        child.tapsPicture("play_next");
        EXPECT_TRUE(child.isPlaying("river_stream.mp3"));
        EXPECT_TRUE(child.seesPicture("recording/pause"));
        // One entry for each tap above. Previous is never tapped and must report nothing.
        for (const auto& [button, times] : {std::pair{"Pause", 2}, {"Resume", 1}, {"Next", 1}, {"Previous", 0}})
            EXPECT_EQ(child.reported("ActivityStart", "BabyAmbientMusic" + std::string(button) + "ButtonClicked"),
                      times);
    });
}

TEST(SleepySounds, WithoutAListTheChildIsLedBack) {
    // The first list is sound JSON without an entry, the second breaks off inside a key. Both must
    // end on the page the child came from, with the same line in the log.
    for (const char* list : {R"({"effectTypes": []})", R"({"effectTy)"}) {
        play::Tablet tablet;
        tablet.replaces("json/activities/BabyAmbientMusic.json", list);
        tablet.play([](Player& child) {
            child.waitsForHome();
            const std::string home = child.page();
            child.opens(std::string("appprotocol://page?id=ActivityPage&name=") + Game);
            child.waits(0.5f);
            EXPECT_EQ(child.page(), home);
            EXPECT_THAT(child.log(), testing::HasSubstr("BabyAmbientMusic.json has no sounds"));
        });
    }
}
