/*
 * Looks for three runaway zebras in the jungle, the pond and the desert, in that order, and brings
 * them home. comesTo waits at each place until the question has been asked, and the test then taps
 * the zebra, which leads to the next place. The first test plays the whole story, the second taps
 * in the middle of a hint, and the third puts zebras into the first and last scenes to show that
 * they don't move the story on.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "ZooActivityLayer";

// Arrives at the next place. When its name is spoken, the sounds of the find or the flight before
// it must be over. It returns in silence after the question, so a tap that follows cuts nothing
// off, which the first test relies on when it expects cutOff to be empty.
void comesTo(Player& child, const std::string& place) {
    child.waitsForWords(place, 40);
    EXPECT_FALSE(child.isPlaying("found_") || child.isPlaying("zebras_ran"));
    child.waits(1);
    child.takesPicture("the map shows the " + place);
    child.waitsForWords("Tap the zebra");
    child.waitsForSilence();
}

}  // namespace

TEST(ZooActivityLayer, ThreeZebrasRunAwayAndAreFoundEachInItsPlace) {
    play::play([](Player& child) {
        child.opensGame(Game);
        EXPECT_FALSE(child.sees("opening_lion"));
        child.waits(10);
        for (auto animal : {"opening_elephant", "opening_zebra", "opening_lion", "opening_kangroo"})
            EXPECT_TRUE(child.sees(animal)) << animal;
        child.takesPicture("the zoo is open");
        child.waitsForWords("running away");
        child.takesPicture("in their pen");
        child.waits(6);
        child.takesPicture("they have run off");
        const Node* zebra = child.sees("zebra_1");
        // Stops the story here if there is no zebra, as the next line reads through the pointer.
        ASSERT_TRUE(zebra);
        // The bounding box is measured in the parent's coordinates, so this asks whether the
        // zebra's right edge is still within the parent's width.
        EXPECT_LT(zebra->boundingBox().maxX(), zebra->parent()->contentSize().width);
        for (std::string place : {"jungle", "pond", "desert"}) {
            comesTo(child, place);
            EXPECT_TRUE(child.seesPicture(place + "/background"));
            child.takesPicture("where is it?");
            // A neighbour makes a sound of its own but isn't the one sought, so "found" must not
            // be said even nine seconds later.
            child.taps("neighbour_1");
            child.waits(9);
            EXPECT_TRUE(child.heard("zoo_activity"));
            EXPECT_FALSE(child.said("found"));
            child.taps("zebra");
            child.waitsForWords("You found me");
            child.taps("zebra");  // counts once
        }
        child.waitsForWords("are back");
        child.waits(2);
        EXPECT_TRUE(child.isOnTop(child.sees("zebra_2")));
        child.takesPicture("home again");
        child.waitsFor("replayButton");
        child.takesPicture("the gate is shut");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        child.taps("replayButton");
        child.waitsForWords("Welcome");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
    });
}

TEST(ZooActivityLayer, TheZebraTakesATapWhileItsHintPulses) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("Tap the zebra", 60);
        child.tapsPicture("parrot");
        child.waitsForWords("Hello", 1);  // instead of the question
        Node* zebra = child.seesPicture("hiding_zebra");
        const float calm = zebra->scale();
        // Measured against its size at rest, as that needn't be 1: a zebra of scale 0.5 counts as
        // pulsing above 0.525. The tap then falls while it is enlarged.
        child.waitsUntil([&] { return zebra->scale() > 1.05f * calm; }, "the hint");
        child.taps("zebra");
        child.waitsForWords("You found me", 1);
        child.leaves();
    });
}

// At the beginning and in the end nothing is sought: a zebra there only speaks, and needs no hint.
TEST(ZooActivityLayer, AZebraThatIsntSoughtLeadsNowhere) {
    std::string objects;
    // name[6] is the digit at the end of the name and is written in front of "50", so the zebras
    // stand at x 150, 250 and 350. Each object ends with a comma, which is why another one has to
    // follow them in the list.
    for (const char* name : {"zebra_1", "zebra_2", "zebra_3"})
        objects += R"({"objectId": ")" + std::string(name) + R"(", "name": "zebra", "x": )" + name[6] + R"(50, "y": 200,
            "imgSrc": "activities/zoo_activity/zebra.png",
            "hasClickAction": true, "clickAction": {"clickSfx": "zoo_activity_found_jungle"}},)";
    play::Tablet tablet;
    for (const char* scene : {"scene_1", "scene_6"})
        tablet.replaces(
            "json/activities/zoo_activity/" + std::string(scene) + ".json",
            R"({"objects": [)" + objects +
                R"({"objectId": "zoo_entrance", "imgSrc": "activities/zoo_activity/gate.png", "x": 284, "y": -170}]})");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        child.taps("zebra_1");
        child.waitsForWords("You found me", 1);
        child.waits(10);
        // After ten seconds the second zebra still has scale 1, so no hint is pulsing.
        EXPECT_EQ(child.seesPictures("zoo_activity/zebra").at(1)->scale(), 1);
        for (const std::string place : {"jungle", "pond", "desert"}) {
            comesTo(child, place);
            child.taps("zebra");
        }
        child.waitsForWords("are back", 40);
        // A zebra tapped after the homecoming must not keep the story from reaching its end.
        child.taps("zebra_1");
        child.waitsFor("replayButton");
    });
}
