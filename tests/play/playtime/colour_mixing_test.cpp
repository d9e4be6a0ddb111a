/*
 * Plays the colour mixing game: two colours are tapped on balls, and their mixture is sprayed on a
 * shape until it is painted. The recipe of a round isn't known beforehand, so readsRecipe works it
 * out from the screen, and the row it returns tells which balls to tap and which mixture to
 * expect. The second test keeps a finger on a ball of the wrong colour while the mixing is
 * finished.
 */
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "ColorMixActivityLayer";

struct Recipe {
    std::string first, second, wrong;
    Color3 mixed;
};
const Recipe Recipes[] = {{"red", "yellow", "blue", {0xff, 0xac, 0x33}},
                          {"red", "blue", "yellow", {0xd7, 0x33, 0xff}},
                          {"yellow", "blue", "red", {0x28, 0xad, 0x41}}};

const Recipe& readsRecipe(Player& child) {
    child.waitsForWords("mix two colours");
    // Each recipe leaves out a different colour, so the missing layer settles it: without the blue
    // one it is red and yellow, mixed to ffac33.
    for (const Recipe& recipe : Recipes)
        if (!child.sees("block_color_layer_" + recipe.wrong)) return recipe;
    // No return follows, so this relies on fails not coming back.
    child.fails("all three colours are asked for");
}

Node* ball(Player& child, const std::string& colour) {
    Node* found = nullptr;
    child.waitsUntil(
        [&] {
            // A ball counts while it is between 100 and 250 high, so one at 90 or 260 is passed
            // over. With several in that band the last one is taken.
            for (Node* each : child.seesAll(colour))
                if (each->position().y > 100 && each->position().y < 250) found = each;
            return found != nullptr;
        },
        "a ball");
    return found;
}

}  // namespace

TEST(ColorMixActivityLayer, ThreeShapesArePaintedWithMixedColours) {
    play::play([](Player& child) {
        child.opensGame(Game);
        std::set<std::string> shapes;
        for (int round = 0; round < 3; ++round) {
            const Recipe& recipe = readsRecipe(child);
            shapes.insert(child.pictureOf(child.sees("shape")));
            child.waitsForWords("Tap the balls");
            EXPECT_TRUE(round > 0 || child.cutOff().empty());
            child.takesPicture("the balls");
            child.taps("watergun_animation");
            EXPECT_FALSE(child.sees("gun_fire"));
            child.taps(ball(child, recipe.wrong));
            EXPECT_TRUE(child.heardId("color_mix_activity_audio_6"));
            child.taps(ball(child, recipe.first));
            EXPECT_TRUE(child.heardId("color_mix_activity_audio_4"));
            child.taps(ball(child, recipe.second));
            EXPECT_EQ(child.sees("watergun_color")->color(), recipe.mixed);

            for (int spray = 0; spray < 3; ++spray) {
                // shape_top must be missing before each of the three sprays and present after the
                // third, so neither fewer sprays nor an extra one by the early tap can pass.
                EXPECT_FALSE(child.sees("shape_top"));
                child.taps("watergun_animation");
                child.waits(1);
                if (spray == 2) child.takesPicture("spraying");
                // This comes about 1 second after the spray and must not count; the next spray
                // comes after about 2.1 seconds and must.
                child.taps("watergun_animation");  // too soon
                child.waits(1.1f);
            }
            EXPECT_EQ(child.waitsFor("shape_top")->color(), recipe.mixed);
            child.takesPicture("painted");
        }
        EXPECT_EQ(shapes.size(), 3);
        child.waitsFor("replayButton");
        EXPECT_FALSE(child.sees("shape"));
        EXPECT_EQ(child.reported("GameComplete"), 1);
    });
}

TEST(ColorMixActivityLayer, OnceBothColoursAreInAHeldBallDoesNothingAndNoMoreAreAskedFor) {
    play::play([](Player& child) {
        child.opensGame(Game);
        const Recipe& recipe = readsRecipe(child);
        child.waits(3.8f);
        // Finger 3 goes down before the two colours are in and is lifted after them, when letting
        // go of the ball must no longer have an effect.
        child.putsDown(child.middleOf(child.sees(recipe.wrong)), 3);
        child.taps(recipe.first);
        child.taps(recipe.second);
        child.taps("watergun_animation");
        child.lifts(3);
        child.taps("watergun_animation");
        child.waits(5);
        EXPECT_EQ(child.words(), "");
        EXPECT_TRUE(child.seesPicture("splash_1"));
        child.leaves();
    });
}
