/*
 * Builds a rocket from four parts and follows it to the moon, checking that the chosen parts are
 * the ones that fly. The parts are taken in the order head, middle, bottom and side, each through
 * waitsForOption, before the button to the launch pad is used. The first test goes on through the
 * countdown, the dropping of the stages and the landing to the replay; the second repeats taps
 * that should count once.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "RocketActivityLayer";

// Waits for the picture and then until it has stopped moving, so that a tap doesn't miss it. The
// option is a folder and a number: "head/4" is looked for as screen2/show/head/4.png.
Node* waitsForOption(Player& child, const std::string& option) {
    Node* picture = child.waitsForPicture("screen2/show/" + option + ".png", 30);
    child.waitsUntilStill(picture);
    return picture;
}

}  // namespace

TEST(RocketActivityLayer, TheRocketThatWasBuiltDropsItsStagesAndItsHeadLandsOnTheMoon) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("I am Rex");
        const std::string mouth = child.pictureOf(child.sees("rex"));
        child.waits(0.2f);
        // A fifth of a second later Rex must show another picture, as his mouth moves while he
        // speaks.
        EXPECT_NE(child.pictureOf(child.sees("rex")), mouth);
        child.waits(2);
        child.takesPicture("Rex explains");
        for (const std::string option : {"head/4", "middle/2", "bottom/3", "side/1"}) {
            Node* picture = waitsForOption(child, option);
            child.takesPicture("the carts");
            child.taps(picture);
            EXPECT_TRUE(child.seesPicture("assemble/fill/" + option));
        }
        child.waitsForSilence();
        child.takesPicture("it is built");
        child.taps("nextBtnContainer");

        child.waitsForPicture("dialogue_5");
        child.takesPicture("on the pad");
        // From here on the bottom part is called lower, so the choice of bottom/3 shows up as
        // lower/3.
        for (const std::string part : {"head/4", "middle/2", "lower/3", "side/1"})
            EXPECT_TRUE(child.seesPicture("rocket/fill/" + part)) << part;
        child.waitsForPicture("countdown/3.png");
        EXPECT_FALSE(child.sees("rex"));
        child.waitsFor("bigFlame");
        child.waits(0.6f);
        child.takesPicture("lift-off");
        // From the outside and from below: side, lower, middle. The head has no button here, as it
        // is what lands.
        for (const std::string stage : {"side", "lower", "middle"}) {
            child.taps("button_" + stage);  // too early
            child.waitsForWords("yellow button");
            child.takesPicture("a stage may go");
            EXPECT_TRUE(child.sees(stage));
            child.taps("button_" + stage);
            // The second tap comes while the stage may still be leaving, and must not disturb it.
            child.taps("button_" + stage);
            child.waitsUntilGone(stage);
        }

        child.waitsForPicture("screen4/4.png");
        child.waitsForWords("in space");
        child.waits(1.5f);
        child.takesPicture("in space");
        // Number 4 is the head chosen at the start.
        Node* capsule = child.waitsForPicture("screen5/head/4.png");
        child.waitsForWords("We have landed");
        EXPECT_NEAR(capsule->worldBox().minY(), 32, 1);
        child.waits(1.5f);
        child.takesPicture("landed");
        child.waitsFor("replayButton");
        child.takesPicture("the end");
        EXPECT_EQ(child.reported("ActivityComplete"), 2);  // entering any activity records one too
        // The child's taps may cut off only requests to tap; anything else that was cut short
        // fails here.
        for (const std::string& words : child.cutOff()) EXPECT_NE(words.find("Tap"), words.npos) << words;
        child.taps("replayButton");
        child.waitsForPicture("screen1/graphics");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
    });
}

TEST(RocketActivityLayer, SecondTapsNeitherChangeAPartNorBuildThePadTwice) {
    play::play([](Player& child) {
        child.opensGame(Game);
        for (const std::string option : {"head/1", "middle/1", "bottom/1", "side/3"})
            child.taps(waitsForOption(child, option));
        // The side is already filled with number 3, so a tap on number 2 must leave it as it is.
        child.tapsPicture("show/side/2");
        EXPECT_TRUE(child.seesPicture("fill/side/3"));
        EXPECT_EQ(child.seesAll("nextBtnContainer").size(), 1);
        child.taps("nextBtnContainer");
        // A second tap during the change of screens must not start another change, nor put a
        // second head on the pad later.
        child.taps("nextBtnContainer");
        EXPECT_EQ(child.seesPictures("transition_screen").size(), 1);
        child.waitsForPicture("dialogue_5");
        EXPECT_EQ(child.seesAll("head").size(), 1);
        child.leaves();
    });
}
