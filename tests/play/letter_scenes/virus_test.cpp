/*
 * Plays a ride on which masks fall off and people step out of line, and puts each back where it
 * belongs. Whatever needs help is recognised by being draggable, and its pegKey tells both what it
 * is and which target fits. The tests ask for the next trouble again and again until the replay
 * button shows instead, so they don't depend on the order in which troubles come.
 */
#include "controls/interactive/CommonDraggableSprite.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;
using WhApp::Controls::CommonDraggableSprite;

namespace {

constexpr const char* Game = "VirusActivityLayer";

// The fallen mask, or who has stepped out of line.
CommonDraggableSprite* trouble(Player& child) {
    // The cast gives null for nodes of other types, so only draggable sprites pass, which is what
    // makes the static_cast below right.
    const auto found = child.seesAll([](Node* node) {
        const auto* item = dynamic_cast<CommonDraggableSprite*>(node);
        return item && item->isDraggable;
    });
    return found.empty() ? nullptr : static_cast<CommonDraggableSprite*>(found.front());
}

Point placeFor(const CommonDraggableSprite* item, bool fits) {
    // With fits true this finds the target named like the item's pegKey, otherwise the first with
    // another name. The result is used unchecked, so the item needs a target of each kind.
    const auto target =
        std::ranges::find_if(item->targets, [&](const auto& each) { return (each->name() == item->pegKey) == fits; });
    return (*target)->worldPosition();
}

// Null when the game has ended instead.
CommonDraggableSprite* waitsForTrouble(Player& child) {
    // Waits for either outcome, since a wait for trouble alone would fail once the last one has
    // gone.
    child.waitsUntil([&] { return trouble(child) || child.sees("replayButton"); }, "something to do", 90);
    return trouble(child);
}

}  // namespace

TEST(VirusActivityLayer, MasksAndPeopleArePutBackUntilAllSixHaveGone) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.waitsForWords("virus");
        child.waits(3);
        child.takesPicture("the ride");
        // The null that stands for the end of the game also ends the loop; count only limits the
        // pictures to the first three.
        for (int count = 0; CommonDraggableSprite* item = waitsForTrouble(child); ++count) {
            const bool isMask = item->pegKey == "unmasked";
            // Long enough without help for the spoken hint, all 19 viruses and the fourth frame of
            // the thermometer to appear.
            child.waits(5.5f);
            EXPECT_TRUE(child.said(isMask ? "mask" : "spot"));
            EXPECT_EQ(child.seesAll("virus").size(), 19);
            EXPECT_TRUE(child.shows(child.sees("tempMeter"), "frame_4"));
            if (count < 3) child.takesPicture("the queue waits");

            // Noted before the wrong drop, after which the item must be back at exactly this
            // place.
            const Point home = item->position();
            child.drags(item, placeFor(item, false));
            EXPECT_TRUE(child.heardId("negative_ding_1"));
            EXPECT_EQ(item->position(), home);
            child.drags(item, placeFor(item, true));
            EXPECT_TRUE(child.heardId("effect_bubble_2"));
            // Once the right place is found the harm has to be undone: three masked people again,
            // and no virus left.
            child.waits(5.2f);
            EXPECT_EQ(child.seesPictures("_masked").size(), 3);
            EXPECT_FALSE(child.sees("virus"));
        }
        EXPECT_TRUE(child.heardId("word_virus"));
        EXPECT_FALSE(child.seesPicture("_masked"));
        child.taps("replayButton");
        child.waitsForWords("virus");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        EXPECT_EQ(child.reported("ActivityCancelled"), 1);
        child.leaves();
    });
}

TEST(VirusActivityLayer, WhoIsPutBackWhileStillSteppingOutStaysOnTheSpot) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // Chance decides what comes first, so masks are put back on the way, and a finished game
        // is replayed, until a person has had a turn.
        for (bool wasPerson = false; !wasPerson;) {
            CommonDraggableSprite* item = waitsForTrouble(child);
            if (!item) {
                child.taps("replayButton");
                child.waitsUntilGone("replayButton");
                continue;
            }
            wasPerson = item->pegKey != "unmasked";
            const Point place = placeFor(item, true);
            // Quick, and begun as soon as the person can be dragged, so that the stepping out is
            // still under way when the drop comes.
            child.drags(item, place, 0.2f);
            if (!wasPerson) continue;
            // Time for a leftover of that movement to pull the person away again, which the next
            // check would notice.
            child.waits(2);
            EXPECT_LT(item->worldPosition().distanceTo(place), 1);
        }
    });
}
