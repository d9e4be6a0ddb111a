/*
 * Washes, paints and fuels each of the five cars, and also breaks a run off in the middle of the
 * foam and starts again. getsCar leaves the game open on the wanted car, and rinsesAndTakesTheFoam
 * carries either test as far as the foam. From there rubs does the work with whichever tool has
 * just been taken. The tools have an order, and some are tapped too early on purpose to see that
 * nothing happens.
 */
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

namespace {

// To and fro across the car, without letting go.
void rubs(Player& child, std::string_view tool, int passes) {
    const Point car = child.middleOf(child.sees("car_base"));
    child.putsDown(child.middleOf(child.waitsFor(tool)));
    // Even passes end 130 to the right of the car's middle and odd ones 10, while the height goes
    // through 0, -20 and -40. Passes 0 to 3 end at (130, 0), (10, -20), (130, -40) and (10, 0), so
    // six different points are reached before one comes again.
    for (int pass = 0; pass < passes; ++pass)
        child.movesTo(car + Point{pass % 2 ? 10.f : 130.f, float(pass % 3) * -20}, 1);
    child.takesPicture(std::string(tool));
    child.lifts();
}

// The car comes by chance, so the child begins anew until it is this one.
void getsCar(Player& child, int number) {
    // The bound turns a car that doesn't turn up into a failure instead of an endless loop.
    for (int visit = 0; visit < 100; ++visit) {
        child.opensGame("CarV2ActivityLayer");
        // Returning here keeps the game open for the caller; a visit with another car is left
        // before the next begins.
        if (child.shows(child.waitsFor("car_base"), "car_set_" + std::to_string(number))) return;
        child.leaves();
    }
    child.fails("this car never comes");
}

void rinsesAndTakesTheFoam(Player& child) {
    child.waits(3);
    child.takesPicture("in the mud");
    child.waits(9);
    child.takesPicture("at the car wash");
    child.waitsForWords("Tap the drop");
    // The foam is tapped before the water on purpose and must stay away.
    child.taps("foam_icon");
    EXPECT_FALSE(child.sees("foam_animation_1"));
    child.taps("water_icon");
    child.waits(2.5f);
    rubs(child, "water_animation_1", 2);
    // The rinse thins the mud but leaves some of it, for the foam and the second rinse to take
    // off.
    EXPECT_EQ(child.sees("car_mud")->opacity(), 175);
    child.waitsFor("foam_icon_lit", 3.5f);
    child.taps("foam_icon");
}

class EachCar : public testing::TestWithParam<int> {};

}  // namespace

// testing::Range leaves out its end, so these are cars 1 to 5.
INSTANTIATE_TEST_SUITE_P(CarV2ActivityLayer, EachCar, testing::Range(1, 6));

TEST_P(EachCar, IsWashedPaintedAndFuelled) {
    play::play([](Player& child) {
        // GetParam is static, so the lambda can call it without capturing the test.
        getsCar(child, GetParam());
        rinsesAndTakesTheFoam(child);
        rubs(child, "foam_animation_1", 9);
        rubs(child, "water_animation_1_2", 4);
        EXPECT_FALSE(child.sees("car_mud") || child.sees("foam_layer"));
        child.waitsFor("cloth_icon_lit");
        child.taps("cloth_icon");
        rubs(child, "cloth_animation_1", 1);
        child.waitsForWords("great job");

        child.waitsForWords("Tap a colour");
        child.taps("spray_icon");
        // No colour has been chosen yet, so the spray must not come out.
        EXPECT_FALSE(child.sees("spray_animation_1"));
        std::set<std::string> paints;
        for (int swatch = 1; swatch <= 6; ++swatch) {
            child.taps("color_swatch_" + std::to_string(swatch));
            child.taps("spray_icon");
            child.taps("spray_animation_1");
            paints.insert(child.pictureOf(child.sees("body")));
        }
        // The set drops duplicates, so six entries mean that each swatch gave a paint of its own.
        EXPECT_EQ(paints.size(), 6);
        // Single taps change the paint but don't finish the job; the praise is due after the
        // rubbing below.
        EXPECT_FALSE(child.said("great job"));
        // The car still wears swatch 6 here, so swatch 4 is sure to be a change that oldPaint can
        // show.
        child.taps("color_swatch_4");
        child.taps("spray_icon");
        EXPECT_EQ(child.seesAll("overlayCanvas").size(), 1);
        const std::string oldPaint = child.pictureOf(child.sees("body"));
        rubs(child, "spray_animation_1", 2);
        const std::string paint = child.pictureOf(child.sees("body"));
        EXPECT_NE(paint, oldPaint);
        EXPECT_TRUE(child.said("great job"));

        child.waitsForWords("needs fuel");
        child.taps("fuel_icon");
        child.takesPicture("the pipe");
        const Point pipe = child.sees("fuel_out")->position() + Point{0, 80};
        // A pull of 10 units ends far from the tank and must not count as filling; the next stroke
        // goes all the way.
        child.strokes({pipe, pipe + Point{0, 10}});
        EXPECT_FALSE(child.seesPicture("fuel_in"));
        child.strokes({pipe, child.middleOf(child.sees("fuel_tank_open"))});
        EXPECT_TRUE(child.seesPicture("fuel_in"));
        child.takesPicture("filling up");
        child.waitsForWords("Goodbye");
        EXPECT_EQ(child.pictureOf(child.sees("body")), paint);
        child.takesPicture("goodbye");
        child.waitsFor("replayButton");
        child.leaves();
    });
}

TEST(CarV2ActivityLayer, ARunThatWasBrokenOffLeavesNoFoamForTheNext) {
    // The second run does the checking: rinsesAndTakesTheFoam expects no foam_animation_1 before
    // the rinse, and foam left over from the first run would break that.
    play::play([](Player& child) {
        for (int run = 0; run < 2; ++run) {
            child.opensGame("CarV2ActivityLayer");
            rinsesAndTakesTheFoam(child);
            rubs(child, "foam_animation_1", 5);
            EXPECT_TRUE(child.sees("foam_animation_1"));
            child.leaves();
        }
    });
}
