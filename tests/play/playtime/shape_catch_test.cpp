/*
 * Steers a basket with two on-screen buttons and watches its position. The first test catches
 * three shapes, loses a touch, lets shapes fall for a long while and then leaves; the second lays
 * two thumbs on the buttons to see which one steers.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

TEST(ShapeCatch, CountsWhatFallsIntoTheBasketAndForgetsTheRest) {
    play::play([](Player& child) {
        child.opensGame("ShapeCatchActivityLayer");
        Node* basket = child.sees("basket");
        const Point left = child.middleOf(child.sees("leftButton")), right = child.middleOf(child.sees("rightButton"));
        for (const char* count : {"1", "2", "3"}) {
            // The shape's x is read once and steered to, which relies on the shape falling
            // straight down.
            const float x = child.waitsFor("gameObject")->position().x;
            child.putsDown(x < basket->position().x ? left : right);
            child.waitsUntil([&] { return std::abs(basket->position().x - x) < 50; }, "the basket under the shape");
            child.lifts();
            child.waits(0.6f);
            child.takesPicture("catching");
            child.waitsUntil([&] { return child.seesText(count) != nullptr; }, "the catch to count", 4);
        }
        EXPECT_TRUE(child.cutOff().empty());

        child.putsDown(right);
        child.losesTouch();
        // A lost touch must stop the basket as a lifted finger does, or it would never come to
        // rest here.
        child.waitsUntilStill(basket, 0.9f);
        child.holds(left, 4);
        EXPECT_GT(basket->position().x, 0);
        child.waits(4);
        const std::size_t nodes = child.nodeCount();
        child.waits(30);
        // Shapes that nobody catches must be removed: after 30 more seconds at most two nodes may
        // have been added.
        EXPECT_LE(child.nodeCount(), nodes + 2);
        // The game has no end of its own, so completion is reported on leaving and not before.
        EXPECT_EQ(child.reported("GameComplete"), 0);
        child.leaves();
        EXPECT_EQ(child.reported("GameComplete"), 1);
    });
}

TEST(ShapeCatch, TheThumbThatCameDownLastSteersAlsoWhenTheOtherLifts) {
    play::play([](Player& child) {
        child.opensGame("ShapeCatchActivityLayer");
        Node *basket = child.sees("basket"), *left = child.sees("leftButton"), *right = child.sees("rightButton");
        child.putsDown(child.middleOf(right), 1);
        child.waits(0.3f);
        child.putsDown(child.middleOf(left), 2);
        child.lifts(1);
        // Measured after the right thumb has lifted, so the move of more than 50 is the left
        // thumb's work alone.
        const float x = basket->position().x;
        child.waits(0.6f);
        EXPECT_LT(basket->position().x, x - 50);
        EXPECT_LT(left->scaleX(), right->scaleX());

        // The second thumb slides off the button without lifting, which must stop the basket and
        // give the button its full size back.
        child.movesTo(child.middleOf(left) + Point{0, 100}, 0.1f, 2);
        child.waits(0.2f);
        const float stopped = basket->position().x;
        child.waits(0.5f);
        EXPECT_EQ(basket->position().x, stopped);
        EXPECT_EQ(left->scaleX(), 1);
    });
}

}  // namespace
