/*
 * Plays one round of the egg game and the start of the next: an egg is painted, partly rubbed out,
 * hidden in a basket and found again. Colours are read from the screen at fixed offsets from the
 * egg's middle, before and after each tool is used, so the order of the steps matters.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr Color3 Yellow{0xff, 0xde, 0x73};

TEST(EasterEgg, IsPaintedHiddenAndFoundAgain) {
    play::play([](Player& child) {
        child.opensGame("EasterEggActivityLayer");
        child.waitsForWords("Happy Easter");
        child.waits(3.5f);
        child.takesPicture("the title");
        const Point egg = child.middleOf(child.waitsForPicture("egg_inner"));
        child.waitsForSilence();
        EXPECT_TRUE(child.cutOff().empty());
        // corner lies beside the egg and must keep its colour though the brush passes over it. low
        // lies on the shell, gets painted and must return to this colour when rubbed out.
        const Point corner = egg + Point{-72, 92}, low = egg - Point{0, 50};
        const Color4 table = child.colorAt(corner), shell = child.colorAt(low);
        const Point brush = child.middleOf(child.sees("brushColor"));

        child.taps("pot_ffde73");
        child.waits(0.5f);
        child.strokes({brush, corner, egg, low});
        EXPECT_EQ(child.colorAt(egg).rgb(), Yellow);
        EXPECT_EQ(child.colorAt(corner), table);
        child.putsDown(child.middleOf(child.sees("eraser")));
        child.movesTo(low);
        child.takesPicture("rubbing out");
        // The touch is lost, not lifted, and the eraser must still turn back upright.
        child.losesTouch();
        EXPECT_EQ(child.sees("eraser")->rotation(), 0);
        EXPECT_EQ(child.colorAt(low), shell);

        child.taps("next");
        EXPECT_EQ(child.colorAt(child.middleOf(child.waitsFor("ownBasket"))).rgb(), Yellow);
        child.taps("basket");
        child.waitsForWords("not your egg");
        EXPECT_TRUE(child.seesPicture("character_3"));
        child.taps("ownBasket");
        child.waitsForWords("You found");
        child.takesPicture("found");
        child.taps("basket");
        child.waits(3);
        EXPECT_TRUE(child.seesPicture("character_2"));

        // The brush keeps its colour for the new round, while the new egg starts without it.
        EXPECT_EQ(child.waitsFor("brushColor")->color(), Yellow);
        EXPECT_NE(child.colorAt(egg).rgb(), Yellow);
        EXPECT_EQ(child.reported("GameComplete"), 1);
        EXPECT_EQ(child.reported("GameReplay"), 1);
        child.leaves();
    });
}

}  // namespace
