/*
 * Flies the aeroplane game from the captain's introduction to its end and checks how a flight may
 * finish: a landing, a parachute descent or a return home. The flying itself is shared: a test
 * passes a rule saying which pictures are wanted, and the plane is steered by holding the arrows
 * until they disappear. That disappearance is the signal that the flight is over, so the checks on
 * the ending come after it. Another test works the arrows by hand to try touches that are lost or
 * never lifted.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "AeroplaneActivityLayer";
constexpr float Runway = 88;

Point arrow(Player& child, const std::string& name) {
    return child.middleOf(child.waitsForPicture("buttons/" + name + ".png", 30));
}

bool isSteering(Player& child) {
    return child.seesPicture("buttons/up.png");
}

// Flies into the things whose picture is wanted and round the others, for as long as there are arrows.
void flies(Player& child, const std::function<bool(const std::string&)>& wants) {
    // Waiting for both arrows must come before the loop. The loop ends as soon as the up arrow
    // isn't seen, so a call made during the introduction would otherwise return without flying.
    const Point up = arrow(child, "up"), down = arrow(child, "down");
    Node* plane = child.sees("aeroplane");
    for (int shown = 0; isSteering(child);) {
        const play::Nodes things = child.seesAll("gameObject");
        if (things.empty()) {
            child.waits(0.2f);
            continue;
        }
        const Ref<Node> thing = things.front();
        // An unwanted thing is avoided by going to the other half of the sky. One at 200 sends the
        // plane to 70; one at 100 sends it to 215.
        const float lane = thing->position().y, awayFromIt = lane > 150 ? 70 : 215;
        const float way = (wants(child.pictureOf(thing)) ? lane : awayFromIt) - plane->position().y;
        // The hold time assumes about 150 units of height a second. From 88 to a wanted thing at
        // 163 is 75, so up is held for 0.5. Differences of 8 or less are left alone.
        if (std::abs(way) > 8) child.holds(way > 0 ? up : down, std::abs(way) / 150);
        if (shown++ < 5) child.takesPicture("in the air");
        // One thing is dealt with at a time: the next is chosen when this one is out of sight, or
        // the same thing would be steered for again.
        child.waitsUntil([&] { return !child.canSee(thing); }, "the thing to go");
    }
}

}  // namespace

TEST(AeroplaneActivityLayer, ItLandsWhenTheFuelIsUsedUpAndReplayIsTheSameFlightAgain) {
    const struct {
        const char *game, *scene;
        play::Texts lessons;
    } flights[] = {
        {Game, "scene=scene1", {"aeroplane"}},
        {"AeroplaneActivityLayerV2", "scene=scene2", {"circle", "oval", "rectangle", "square", "star", "triangle"}}};
    for (const auto& flight : flights)
        play::play([&](Player& child) {
            child.opensGame(flight.game, flight.scene);
            const std::string page = child.page();
            child.waitsForWords("Captain");
            child.takesPicture("the pilot");
            child.waitsForWords("arrows", 30);
            // Marks where the introduction ends, so that a lesson word spoken in it doesn't count
            // as learned in flight.
            const std::size_t introduction = child.allWords().size();
            const auto hasLearned = [&] {
                const std::string words = child.allWords().substr(introduction);
                return std::ranges::any_of(flight.lessons, [&](auto& word) { return words.find(word) != words.npos; });
            };
            flies(child, [&](const std::string& picture) {
                const auto has = [&](const char* part) { return picture.find(part) != picture.npos; };
                // The round_up pictures are avoided until a lesson word has been heard. The rule
                // is asked again for each new thing, so they become wanted in the middle of the
                // flight.
                return has("a_cloud") || has("shapes/") || has("health") || (has("round_up") && hasLearned());
            });
            EXPECT_TRUE(hasLearned());
            EXPECT_TRUE(child.seesPicture("fuel_meter/frame_1.png"));
            child.waitsForWords("What a flight");
            ASSERT_TRUE(child.sees("aeroplane"));
            EXPECT_NEAR(child.sees("aeroplane")->position().y, Runway, 1);
            child.waitsFor("replayButton");
            child.waits(2);
            child.takesPicture("landed");
            child.taps("replayButton");
            child.waitsForWords("Captain");
            EXPECT_EQ(child.page(), page);
            child.leaves();
        });
}

TEST(AeroplaneActivityLayer, AfterThreeBirdsThePilotComesDownByParachute) {
    play::play([](Player& child) {
        child.opensGame(Game, "scene=../../config");  // no plain name, so the first scene
        flies(child, [](const std::string& picture) { return picture.find("bird") != picture.npos; });
        EXPECT_FALSE(child.sees("aeroplane"));
        EXPECT_TRUE(child.seesText("0"));
        child.takesPicture("the last bird");
        child.waitsForPicture("parachute/frame_16");
        child.takesPicture("the parachute");
        child.waitsFor("replayButton");
        child.leaves();
    });
}

TEST(AeroplaneActivityLayer, ALostFingerStopsTheClimbAndAHeldOneDoesNotSteerTheLanding) {
    play::play([](Player& child) {
        child.opensGame(Game, "scene=scene1");
        const Point up = arrow(child, "up"), down = arrow(child, "down");
        const Ref<Node> plane = child.sees("aeroplane");
        child.putsDown(up);
        child.waits(0.2f);
        child.losesTouch();
        child.waits(2);
        EXPECT_GT(plane->position().y, Runway);
        // The finger was down for 0.2, worth about 30 units at the rate flies reckons with. A
        // climb that went on through the wait of 2 would break this limit.
        EXPECT_LT(plane->position().y, 150);

        // Up and down without rest, so that a finger is on an arrow whenever the flight ends.
        for (bool climbs = true; isSteering(child); climbs = !climbs) {
            child.putsDown(climbs ? up : down);
            child.waits(0.6f);
            // Once the arrows are gone the finger stays down, which is the case wanted here: it is
            // still held while the plane lands.
            if (isSteering(child)) child.lifts();
        }
        child.waitsForWords("What a flight");
        if (child.canSee(plane)) {
            EXPECT_NEAR(plane->position().y, Runway, 1);
        }
    });
}

TEST(AeroplaneActivityLayer, WithoutAPlaneTheChildIsTakenHome) {
    play::Tablet tablet;
    tablet.replaces("json/activities/aeroplane_activity/scene1.json", "{}");
    tablet.play([](Player& child) {
        child.opens("appprotocol://page?id=ActivityPage&name=AeroplaneActivityLayer&scene=scene1");
        child.waitsForHome();
        EXPECT_NE(child.log().find("has no aeroplane"), std::string::npos);
    });
}
