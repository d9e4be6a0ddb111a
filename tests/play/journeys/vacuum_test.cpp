/*
 * Cleans the rooms of the vacuum page one piece of rubbish at a time. A shared helper does the
 * tapping and counts what is left before each piece, so a piece lost or taken twice shows up in
 * the next round. One test goes through both rooms from the intro, the other swaps in a room with
 * a single piece.
 */
#include "tests/play/journeys/Reported.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Vacuum = "VaccumActivityPage";

// The number must match the rubbish on screen exactly. A failed ASSERT_EQ leaves only this helper,
// and the calling test goes on.
void cleans(Player& child, std::size_t pieces) {
    for (; pieces > 0; --pieces) {
        const Nodes rubbish = child.seesAll("garbage");
        ASSERT_EQ(rubbish.size(), pieces);
        child.taps(rubbish.back());
        child.waitsForSound("vaccum_sound_1");
        // If this tap counted, two pieces would be gone and the next round's ASSERT_EQ would fail.
        // With one piece left, front and back are the same node.
        child.taps(rubbish.front());  // the cleaner is busy
        child.waits(0.8f);
        // Taken once in a room of five, in the third round, and not at all in a room of one.
        if (pieces == 3) child.takesPicture("sucking");
        child.waits(2.5f);
    }
    child.waitsForWords("All clean");
}

TEST(VacuumCleaner, BothRoomsAreCleanedPieceByPiece) {
    play::play([](Player& child) {
        child.opensGame(Vacuum, "scene=intro_scene");
        child.waitsForWords("Vroomy");
        EXPECT_EQ(child.seesAll("homeButtonSp").size(), 1u);
        for (const std::string room : {"tile1", "tile2"}) {
            child.waitsForWords("Which room");
            child.tapsPicture(room);
            child.waitsForWords("Tap the rubbish");
            // Lets the spoken request end before the first tap.
            child.waitsForSilence();
            cleans(child, 5);
            child.waitsFor("replay");
            // Only the first room is left by the button; after the second the tiles have to come
            // back without a tap.
            if (room == "tile1") child.taps("replay");
        }
        child.waitsFor("tile");
        EXPECT_EQ(timesReported(child, "Vacuum_activity_complete"), 2);
        child.leaves();
    });
}

TEST(VacuumCleaner, ARoomWithLittleRubbishCanBeFinishedToo) {
    Tablet tablet;
    // A room with one piece where the other test finds five, so the end must depend on the rubbish
    // present and not on a fixed number.
    tablet.replaces("json/activities/vacuume_cleaner_activity/game_scene1.json", R"({
        "bgImageSrc": "activities/vacuume_cleaner_activity/hall.png", "screenTime": 0,
        "objects": [{"imgSrc": "activities/vacuume_cleaner_activity/character_animation/cleaner.png", "y": 80,
                     "hasActions": true, "actions": ["moveVacuumCleanerIn"]}],
        "garbageobjects": [{"imgSrc": "activities/vacuume_cleaner_activity/garbage/peas.png"}]})");
    tablet.play([](Player& child) {
        child.opensGame(Vacuum, "scene=game_scene1");
        // Time for the cleaner's opening action before the first tap.
        child.waits(3);
        cleans(child, 1);
    });
}

}  // namespace
