// Christmas lights.
#include "tests/play/Player.h"

namespace {

using play::Player;

// The three sets are opened in one run, in this order, because the carol is expected to move on
// with the next opening.
TEST(ThemesInteractionQuiz, EverythingLightsUpAndEachPlayHasTheNextCarol) {
    play::playOnBothFrames([](Player& child) {
        const std::pair<std::string, std::string> plays[] = {
            {"lights", "jingle_bell"}, {"counting", "joy_to_the_world"}, {"shapes", "merry_christmas"}};
        for (const auto& [set, carol] : plays) {
            child.opensGame("ThemesInteractionQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("cookies"));
            EXPECT_TRUE(child.isPlaying(carol));
            child.waits(1);
            child.takesPicture("dark");
            // The count starts again at 1 for every set and goes up with every light, so in the
            // counting set the third light must say number_3.
            for (int count = 1; engine::Node * light : child.seesAll("type1")) {
                child.taps(light);
                EXPECT_THAT(child.pictureOf(light), testing::EndsWith("_2.png"));
                // Comparing with the set's name checks both ways: the number must be heard in the
                // counting set and must stay silent in the other two.
                EXPECT_EQ(child.heardId("number_" + std::to_string(count++)), set == "counting");
                EXPECT_EQ(child.heard("shape_"), set == "shapes");
            }
            child.taps("type2");
            child.takesPicture("lit");
            EXPECT_TRUE(child.seesPicture("cookie_enable"));
            EXPECT_EQ(child.heardId("effect_monkey_laugh"), set == "shapes");
            EXPECT_TRUE(child.seesPicture("reindeer_eyes"));
            EXPECT_FALSE(child.seesPicture("reindeer_eyes_0"));
            child.solves();
            child.waitsForScoreboard();
        }
    });
}

}  // namespace
