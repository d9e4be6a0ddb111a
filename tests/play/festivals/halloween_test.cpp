/*
 * Plays the pumpkin game through its stages, with one helper for each: gathering, carving, sorting
 * and, in the second set only, counting. The helpers have to run in that order, because each
 * begins on the screen where the one before it ended. Each also tries something that must not
 * work, such as a green pumpkin, an early choice of face, a wrong box or a tap that comes too
 * soon.
 */
#include "tests/play/Player.h"

#include <gtest/gtest.h>

using play::Player;

namespace {

void gathers(Player& child) {
    EXPECT_TRUE(child.said("orange pumpkins"));
    child.tapsPicture("green_pumpkin");
    EXPECT_TRUE(child.heardId("voice_nope"));
    EXPECT_TRUE(child.seesPicture("cross_set_0"));
    const play::Nodes pumpkins = child.seesPictures("small_pumpkin");
    ASSERT_EQ(pumpkins.size(), 8u);
    for (engine::Node* pumpkin : pumpkins) {
        // Looked for before every tap, so the table may not come while there are still pumpkins to
        // gather.
        EXPECT_FALSE(child.sees("table"));
        child.taps(pumpkin);
        child.waitsForSound("drop");
        child.taps(pumpkin);  // in the basket it doesn't count again
    }
    child.takesPicture("a full basket");
    child.waitsUntilGone("basketFront");
}

void carves(Player& child) {
    child.taps("face_1");
    child.waits(0.5f);
    EXPECT_FALSE(child.sees("okButton"));  // the pumpkin hasn't landed yet
    child.waitsUntilStill(child.waitsFor("pumpkin"));
    // The second face is chosen after the first has been carved, so a choice can still be changed
    // until the button is tapped.
    for (const std::string face : {"face_1", "face_3"}) {
        child.taps(face);
        child.waitsForPicture("pumpkin_" + face);
    }
    child.takesPicture("carved");
    child.taps("okButton");
    // A second tap straight after the first must not keep the sorting from coming.
    child.taps("okButton");
    child.waitsForWords("box");
    child.waitsUntilGone("okButton");
    child.waits(1);
}

// A box takes pumpkins wherever it is seen, and no others.
engine::Point lowerLeftOf(const engine::Node* box) {
    const engine::Rect area = box->worldBox();
    // A box at (100, 50) that is 200 wide and 100 high gives (150, 80).
    return {area.x + 0.25f * area.width, area.y + 0.3f * area.height};
}

void sorts(Player& child) {
    EXPECT_EQ(child.seesPictures("pumpkin_face_").size(), 6u);
    child.takesPicture("sorting");
    engine::Node* stray = child.seesPicture("pumpkin_face_1");
    const engine::Point home = stray->position();
    // Face 1 is brought to box 2, so it has to return to where it lay.
    child.drags(stray, lowerLeftOf(child.sees("pumpkinBox_2")));
    EXPECT_EQ(stray->position(), home);
    child.strokes({stray->worldBox().origin() + engine::Point{1, 1}, lowerLeftOf(child.sees("pumpkinBox_1"))});
    EXPECT_EQ(stray->position(), home) << "it is picked up by its picture, not by the corner beside it";
    for (const std::string face : {"1", "2", "3"}) {
        for (engine::Node* pumpkin : child.seesPictures("pumpkin_face_" + face)) {
            child.drags(pumpkin, lowerLeftOf(child.sees("pumpkinBox_" + face)));
        }
    }
}

void counts(Player& child) {
    child.waitsForWords("count");
    child.waits(0.2f);
    // This tap comes early, 0.2 seconds after the word, and must not bring out any pumpkins.
    child.taps("pumpkinBox_2");
    EXPECT_FALSE(child.seesPicture("pumpkin_face_"));
    for (const std::string face : {"1", "2", "3"}) {
        child.taps("pumpkinBox_" + face);
        child.takesPicture("counting");
        // Equal lists mean that the pumpkins in view are exactly those of the opened box, with
        // none left over from the box before.
        EXPECT_EQ(child.seesPictures("pumpkin_face_"), child.seesAll("pumpkin_face_" + face));
        // The count starts anew for every box, so the first pumpkin tapped in it must always be
        // called number_1.
        int counted = 0;
        for (engine::Node* pumpkin : child.seesAll("pumpkin_face_" + face)) {
            child.taps(pumpkin);
            child.waits(0.1f);
            EXPECT_TRUE(child.heardId("number_" + std::to_string(++counted)));
        }
        EXPECT_GE(counted, 3);
    }
}

}  // namespace

TEST(HalloweenQuiz, OnlyTheSecondSetGoesOnToCounting) {
    for (const std::string set : {"set1", "set2"}) {
        play::play([&set](Player& child) {
            child.opensGame("HalloweenQuiz", "set_id=" + set);
            EXPECT_TRUE(child.isPlaying("dreams_and_fantasies"));
            gathers(child);
            carves(child);
            sorts(child);
            if (set == "set2") counts(child);
            child.waitsForScoreboard();
        });
    }
}
