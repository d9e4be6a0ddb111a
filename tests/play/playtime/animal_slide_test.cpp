/*
 * Plays the colouring game through two slides, with the second one left and opened again before it
 * is coloured. coloursTheSlide fills all spots of the current slide and waits for the picture that
 * follows. The test calls it once for each slide, and between the calls checks which slide is
 * shown.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

void coloursTheSlide(Player& child) {
    // The map is walked in the order of its keys, not as written: blue, green, red, yellow.
    for (const auto& [spot, crayon] : std::map<std::string, std::string>{
             {"spot_red", "ff282c"}, {"spot_blue", "0b88ff"}, {"spot_green", "95f761"}, {"spot_yellow", "ffd600"}}) {
        for (Node* block : child.seesAll(spot)) {
            child.taps("crayon_" + crayon);
            child.waits(0.4f);
            child.taps(block);
            child.waits(0.4f);
            EXPECT_FALSE(child.heardId("negative_ding_3"));
        }
    }
    EXPECT_TRUE(child.said("You did it"));
    child.waits(0.7f);
    child.takesPicture("sliding");
    child.waitsForPicture("character_3");
}

TEST(AnimalSlide, TwoSlidesAreColouredOneAfterTheOther) {
    play::play([](Player& child) {
        child.opensGame("AnimalSlideActivityLayer");
        child.waitsForWords("crayon");
        // No crayon has been tapped yet, so the blue spot must answer with the sound of a mistake.
        child.taps("spot_blue");
        child.waits(0.4f);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        EXPECT_EQ(child.sees("body")->color(), (Color3{0xff, 0x28, 0x2c}));
        coloursTheSlide(child);
        EXPECT_EQ(child.sees("body")->color(), (Color3{0x0b, 0x88, 0xff}));

        child.waitsForPicture("dinosaur");
        EXPECT_FALSE(child.sees("replayButton"));
        child.leaves();
        child.opensGame("AnimalSlideActivityLayer");
        EXPECT_TRUE(child.seesPicture("dinosaur")) << "the slide that was left comes again";
        coloursTheSlide(child);
        child.taps(child.waitsFor("replayButton"));
        child.waitsForPicture("elephant");
        EXPECT_EQ(child.reported("GameComplete"), 2);
        EXPECT_EQ(child.reported("GameReplay"), 2);
        child.leaves();
    });
}

}  // namespace
