/*
 * Plays one activity from the landing to the replay button as a single guided run. Most steps
 * first wait for a prompt and then answer it, so a step works only after the ones before it. Taps
 * and feeding come first, then two sorting rounds tell the pictures apart by their path.
 */
#include "tests/play/GuidedStory.h"

using play::Player;

TEST(PlantsAndAnimalsActivityLayer, AnimalsMoveAndEatPlantsDoNotAndBothAreSorted) {
    play::play([](Player& child) {
        child.opensGame("PlantsAndAnimalsActivityLayer");
        listensUntil(child, "I have landed");
        child.takesPicture("landed");
        listensUntil(child, "snail");
        EXPECT_FALSE(child.sees("kangaroo"));
        tapsWhenAsked(child, "Tap the kangaroo");
        listensUntil(child, "Animals move");
        EXPECT_FALSE(child.sees("kangaroo"));
        tapsWhenAsked(child, "Tap the plant");
        listensUntil(child, "roots");
        child.waits(0.2f);
        EXPECT_EQ(child.seesAll("text").size(), 1);
        child.takesPicture("the plant stays");

        tapsWhenAsked(child, "give them");
        EXPECT_EQ(child.seesPictures("happy_bunny").size(), 4);
        EXPECT_FALSE(child.sees("carrotIcon"));
        child.takesPicture("fed");
        tapsWhenAsked(child, "Does a plant eat");
        tapsWhenAsked(child, "water it");
        EXPECT_FALSE(child.sees("carrot"));
        EXPECT_TRUE(child.seesPicture("watering_can"));
        child.takesPicture("watering");
        tapsWhenAsked(child, "the sun");
        listensUntil(child, "Now the plant");
        EXPECT_TRUE(child.sees("sun"));
        child.takesPicture("sunshine");

        // The two rounds swap the path arguments: what has to be tapped in the first is the wrong
        // choice in the second.
        sortsOut(child, "Tap all the plants", "/plants/plants_", "/animals/animals_", 6);
        sortsOut(child, "all the animals", "/animals/animals_", "/plants/plants_", 6);
        child.waitsFor("replayButton");
        EXPECT_FALSE(child.sees("boxDiv"));
        // Checked before leaving, so the one report must come from finishing the sorting and not
        // from closing the game.
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}
