/*
 * Plays the claw machine, where the right piece has to be told from a piece of junk. The first
 * test follows a single piece from the refusal of the junk through grip and carrying to the next
 * shadow. The second builds everything to the end and then counts the reports the game has sent.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// Keeps the path before "matching_shapes", which tells the picture a piece belongs to:
// "a/b/matching_shapes/1.png" gives "a/b/". A path without that word comes back whole, because
// find then returns npos.
std::string folderOf(const std::string& piece) {
    return piece.substr(0, piece.find("matching_shapes"));
}

}  // namespace

TEST(PickNPlaceActivityLayer, JunkIsRefusedAndTheClawCarriesTheRightPiece) {
    play::play([](Player& child) {
        child.opensGame("PickNPlaceActivityLayer");
        child.waitsForWords("shadow");
        child.taps("junkObject");
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        EXPECT_TRUE(child.seesPicture("cross_set_0"));
        child.takesPicture("junk");

        Node* piece = child.sees("correctObject");
        child.taps(piece);
        EXPECT_TRUE(child.heard("metal_creaking"));
        // The claw is already on its way, so a second tap must not set it off again.
        child.taps(piece);
        EXPECT_FALSE(child.heard("metal_creaking"));
        child.waitsForPicture("picking_up_keyframes/1");
        EXPECT_NEAR(child.middleOf(child.sees("claw")).x, child.middleOf(piece).x, 1);
        child.takesPicture("gripped");
        child.waitsForSound("open_the_can");
        EXPECT_NEAR(child.middleOf(piece).x, child.middleOf(child.seesPicture("big_artboard")).x, 2);
        child.takesPicture("carried");
        child.waitsForSound("success");
        EXPECT_TRUE(child.seesPicture("/colour/1.png"));
        child.waitsForPicture("/shadow/2.png");
        child.leaves();
    });
}

TEST(PickNPlaceActivityLayer, ThirteenPicturesAreBuiltOfFortyNineParts) {
    play::play([](Player& child) {
        child.opensGame("PickNPlaceActivityLayer");
        for (int part = 0; part < 49; part++) {
            child.waitsForPicture("/shadow/");
            // Junk has to come from another picture than the right piece, or there would be no
            // telling which one is wrong.
            EXPECT_NE(folderOf(child.pictureOf(child.sees("junkObject"))),
                      folderOf(child.pictureOf(child.sees("correctObject"))));
            child.taps("correctObject");
            child.waits(11.3f);
            if (part < 12 && child.heard("kids_cheering")) child.takesPicture("finished");
        }
        child.waitsFor("replayButton");
        std::vector<std::map<std::string, std::string>> events;
        for (const play::Report& report : child.reports())
            if (report.type == "PickNPlaceActivityLayer") events.push_back(report.parameters);
        // Twenty-six is two reports for each of thirteen pictures. The assertion also guards
        // front() and back(), which need a list that isn't empty.
        ASSERT_EQ(events.size(), 26);
        EXPECT_EQ(events.front()["itemIndex"], "0");
        // The index at the start counts from 0, so 13 here stands for all thirteen being done. A
        // missing key would read as an empty string and fail the comparison.
        EXPECT_EQ(events.back()["itemIndexFinished"], "13");
    });
}
