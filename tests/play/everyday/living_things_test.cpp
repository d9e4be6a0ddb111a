/*
 * Plays the lesson on living and non-living things. Growing, moving, a heartbeat and having young
 * are each tried on something alive and then on something that isn't. A task is awaited and
 * tapped, then learns checks the sentence that sums it up along with its picture. After that
 * everything is sorted in two rounds, and a replay has to begin from the start.
 */
#include "tests/play/GuidedStory.h"

using play::Player;

TEST(LivingNonLivingActivityLayer, EachThingIsTriedAndThenAllAreSorted) {
    play::play([](Player& child) {
        auto learns = [&](const std::string& words, const std::string& picture) {
            listensUntil(child, words);
            child.waits(0.2f);
            EXPECT_TRUE(child.seesPicture(picture)) << picture;
            // Exactly one text may stand there, so the sentence of the lesson before must have
            // gone.
            EXPECT_EQ(child.seesAll("text").size(), 1) << words;
            child.takesPicture(words);
        };
        child.opensGame("LivingNonLivingActivityLayer");
        tapsWhenAsked(child, "water it");
        child.takesPicture("watering");
        learns("Living things grow", "plant/frame_4");
        tapsWhenAsked(child, "Tap the snail");
        learns("Living things move", "snail");
        tapsWhenAsked(child, "Tap the boy");
        learns("heart beats", "stethoscope_animation/frame_5");

        listensUntil(child, "Tap each egg");
        // This tap comes right on the request and is too early to count, so egg1 is tapped again
        // later.
        child.taps("egg1");
        EXPECT_FALSE(child.heard("egg_crack"));
        child.waits(5);
        child.taps("egg2");
        child.taps("egg2");
        child.waits(1);
        // Two quick taps on egg2 must crack one egg, not both. The silence checked next shows that
        // the lesson waits for the other one.
        EXPECT_EQ(child.seesPictures("egg_crack_animation/frame_2").size(), 1);
        EXPECT_EQ(child.words(), "");
        child.taps("egg1");
        learns("have babies", "egg_crack_animation/frame_2");

        tapsWhenAsked(child, "Water the scarecrow");
        learns("does not grow", "scarecrow");
        tapsWhenAsked(child, "Tap the stone");
        learns("cannot move", "stone");
        tapsWhenAsked(child, "Tap the teddy");
        learns("No heartbeat", "blank_screen");
        // The screen without a heartbeat must not cover the teddy it belongs to.
        EXPECT_FALSE(child.seesPicture("stethoscope_screen")
                         ->worldBox()
                         .intersects(child.seesPicture("teddy_bear")->worldBox()));
        tapsWhenAsked(child, "Tap the toy duck");
        learns("cannot lay eggs", "egg.png");

        // The leading slash matters, since "living/" alone is also part of "/non_living/". In the
        // second round the two folders change places.
        sortsOut(child, "Tap all the living", "/living/", "/non_living/", 4);
        sortsOut(child, "not alive", "/non_living/", "/living/", 4);
        child.waitsFor("replayButton");
        EXPECT_FALSE(child.sees("boxDiv"));
        child.taps("replayButton");
        child.waitsFor("spaceship");
        child.waitsForWords("Hello");
        child.leaves();
    });
}
