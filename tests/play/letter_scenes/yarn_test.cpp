/*
 * Plays a story in which a cat fetches balls of yarn and granny knits a chosen garment from them,
 * part by part. For each part the cat is sent to the counter, a ball is picked, and two more taps
 * bring the cat back to where it started. The tests check the colours of the finished parts, that
 * the cat covers no ball, and what happens when a child taps two things at once or does nothing.
 * All of them begin with the same helper, which stops where a garment can be chosen.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "YarnActivityLayer";

void waitsForTheChoice(Player& child) {
    child.opensGame(Game);
    child.waitsForWords("is for yarn");
    child.waits(2.5f);
    child.takesPicture("the title");
    child.waitsForWords("What shall");
    child.waits(1);
    child.takesPicture("the choice");
}

// The seconds are the time the cat's walk takes; the 0.3 on top lets it arrive before the caller
// looks.
void sendsTheCat(Player& child, float seconds) {
    child.taps("cat");
    child.waits(seconds + 0.3f);
}

}  // namespace

TEST(YarnActivityLayer, EachGarmentTakesTheColoursOfTheFourBalls) {
    // The first word is how the nodes are named, the second what is said at the end; they differ
    // for the scarf and the sweater.
    const std::pair<std::string, const char*> garments[] = {
        {"scaff", "scarf"}, {"hat", "hat"}, {"socks", "socks"}, {"shirt", "sweater"}};
    for (const auto& garment : garments) {
        play::play([&](Player& child) {
            // Purple comes twice, so a colour can be used again for a later part.
            const std::pair<std::string, Color3> balls[] = {{"purple", {0xEC, 0x01, 0x8C}},
                                                            {"yellow", {0xFF, 0xC3, 0x00}},
                                                            {"blue", {0x2E, 0xB3, 0xFF}},
                                                            {"purple", {0xEC, 0x01, 0x8C}}};
            waitsForTheChoice(child);
            child.taps(garment.first + "Div");
            // The place the cat must be back at after each ball, to within 1.
            const Point start = child.waitsFor("cat")->worldPosition();
            child.waits(0.5f);
            // part goes from 1 to 4 and is raised only in the colour check at the end of the
            // round, so the picture is taken during the third ball.
            for (int part = 1; const auto& [name, color] : balls) {
                sendsTheCat(child, 3);
                EXPECT_TRUE(child.said("Pick a ball"));
                // Of several balls of one colour the last is taken, and it must lie on top, or the
                // tap would go to something else.
                Node* ball = child.seesPictures("ball_" + name).back();
                EXPECT_TRUE(child.isOnTop(ball));
                child.taps(ball);
                child.waitsForWords("Tap the cat");
                // With a ball the way back takes two taps, as the cat stops half way.
                sendsTheCat(child, 1.5f);
                sendsTheCat(child, 1.5f);
                child.waits(2);
                if (part == 3) child.takesPicture("granny knits");
                child.waits(3);
                // The first ball for the hat must colour hat_1 purple, the second hat_2 yellow,
                // and so on.
                EXPECT_EQ(child.seesAll(garment.first + "_" + std::to_string(part++)).back()->color(), color);
                EXPECT_LT(child.sees("cat")->worldPosition().distanceTo(start), 1);
            }
            EXPECT_TRUE(child.said(garment.second));
            child.takesPicture("finished");
            child.waitsFor("replayButton", 4);
            child.taps("replayButton");
            child.waitsForWords("is for yarn");
            EXPECT_EQ(child.reported("ActivityReplay"), 1);
        });
    }
}

TEST(YarnActivityLayer, OnANarrowScreenTheCatHidesNoBall) {
    const play::Story story = [](Player& child) {
        waitsForTheChoice(child);
        child.taps("shirtDiv");
        child.waitsFor("cat");
        sendsTheCat(child, 3);
        const auto balls = child.seesPictures("y_yarn_ball_");
        EXPECT_EQ(balls.size(), 15);
        // The cat stands at the counter now, and a ball that its box touched might be hard to see
        // or tap.
        for (Node* ball : balls) EXPECT_FALSE(ball->worldBox().intersects(child.sees("cat")->worldBox()));
        child.takesPicture("at the counter");
    };
    play::play(story, play::FourByThree);
}

TEST(YarnActivityLayer, OneGarmentAndOneBallAtATimeAndWhoWaitsDozesOff) {
    play::play([](Player& child) {
        waitsForTheChoice(child);
        // Two garments touched in the same moment must start just one: one cat and one workboard.
        child.tapsTogether({child.middleOf(child.sees("hatDiv")), child.middleOf(child.sees("socksDiv"))});
        child.waitsForPicture("granny_sleep");
        EXPECT_EQ(child.seesAll("cat").size(), 1);
        EXPECT_EQ(child.seesAll("workboard").size(), 1);
        EXPECT_TRUE(child.isPlaying("snoring"));
        child.waits(2);
        child.takesPicture("granny sleeps");

        sendsTheCat(child, 3);
        // Sending the cat wakes granny, so the snoring has to stop as well.
        EXPECT_FALSE(child.isPlaying("snoring"));
        // Without a ball the cat must not leave the counter; its place is compared exactly after
        // the tap.
        const Point counter = child.sees("cat")->worldPosition();
        sendsTheCat(child, 1);  // not without a ball
        EXPECT_EQ(child.sees("cat")->worldPosition(), counter);
        // Left alone at the counter, the cat sits down and purrs until a ball is picked.
        child.waitsFor("catSitting");
        EXPECT_TRUE(child.isPlaying("purr"));
        child.takesPicture("the cat sits");

        child.tapsPicture("ball_red");
        child.waitsForWords("Tap the cat");
        EXPECT_FALSE(child.isPlaying("purr"));
        // A second ball picked after the red one must change nothing: only one selectedYarn is on
        // the way.
        child.tapsPicture("ball_green");
        sendsTheCat(child, 1.5f);
        EXPECT_EQ(child.seesAll("selectedYarn").size(), 1);
        child.takesPicture("half way");
        // The cat also sits down at the half-way stop, and the game is then left with the yarn not
        // yet delivered.
        child.waitsFor("catSitting");
        child.leaves();
    });
}
