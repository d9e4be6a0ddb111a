/*
 * Plays the dinosaur game: pieces are dragged into place twice for each animal, first while
 * digging and then while putting it together, and a colouring page follows. The fifth dinosaur has
 * no such page and simply stays, so the game never reports its completion here. Two shorter tests
 * cover a child who is faster than the narration and one who returns to a stored colouring page.
 * The layer's own header is needed to find places that are still hidden.
 */
#include "activities/lessons/DinosaurActivityLayer.h"
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char *Game = "DinosaurActivityLayer", *PathKey = "DinosaurActivityLayer_CurrentRunningJson";

void placesPieces(Player& child, int count) {
    // Pieces are numbered in tens and their places lie five above: with count 5 the pieces 10 to
    // 50 go to the places 15 to 55.
    for (int piece = 10; piece <= 10 * count; piece += 10) {
        const std::string place = std::to_string(piece + 5);
        // The place can't be found with child.sees before it is filled, so the layer's tree is
        // searched directly.
        const Node* hidden = WhApp::DomUtils::querySelector(child.sees<WhApp::DinosaurActivityLayer>(), place);
        child.drags(child.waitsFor(std::to_string(piece)), hidden->worldBox().center(), 0.1f);
        EXPECT_TRUE(child.sees(place));
        if (piece == 20) child.takesPicture("two pieces are in");
    }
}

}  // namespace

TEST(Dinosaurs, FiveAreDugUpAndNamedAndTheLastOneStays) {
    play::play([](Player& child) {
        const std::pair<std::string, int> dinosaurs[] = {
            {"Triceratops", 5}, {"Pterodactyl", 5}, {"Tyrannosaurus", 5}, {"Stegosaurus", 7}, {"Brachiosaurus", 6}};
        child.opensGame(Game);
        for (const auto& [name, pieces] : dinosaurs) {
            child.waitsForSound("bg.mp3");
            placesPieces(child, pieces);
            child.waitsForWords("Drag each part");
            child.waitsForSilence();
            placesPieces(child, pieces);
            child.waitsForWords(name);
            EXPECT_TRUE(child.sees("hide_node"));
            child.takesPicture(name);
            // No crayons follow the last dinosaur, so waiting for their words would fail.
            if (name == "Brachiosaurus") break;
            child.waitsForWords("Pick a crayon");
            child.waitsForSilence();
            child.tapsPicture("next.png");
        }
        child.waits(10);
        EXPECT_TRUE(child.sees("hide_node"));
        EXPECT_EQ(child.stored(PathKey), "");
        EXPECT_EQ(child.stored(""), "14");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 0);
        child.leaves();
    });
}

TEST(Dinosaurs, AQuickChildDoesNotHearTheLastScenesNarration) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // A drop on another picture must not fill the place, and the piece has to stay usable for
        // placesPieces below.
        child.drags(child.sees("10"), child.seesPicture("jim"), 0.1f);
        EXPECT_FALSE(child.sees("15"));
        placesPieces(child, 5);
        child.waitsForWords("Drag each part");
        EXPECT_FALSE(child.said("Drag each bone"));
    });
}

TEST(Dinosaurs, AChildComesBackToItsColouringPageAndColoursIt) {
    play::Tablet tablet;
    tablet.stores(PathKey, "activities/dinosaur_activity/dino_3.json");
    tablet.stores("", "2");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        const Point belly = child.middleOf(child.sees("touch_dino")) + Point{10, -15};
        // The first crayon gives the line in which the unused ones stand.
        const float inLine = child.middleOf(child.sees("c_1")).x;
        child.taps(belly);
        // No crayon has been picked yet, so the tap must leave the belly white.
        EXPECT_EQ(child.colorAt(belly), (Color4{255, 255, 255, 255}));
        child.taps("c_9");
        child.taps(belly);
        child.taps("c_4");
        // A second tap on the chosen crayon must neither put it back nor move it further out.
        child.taps("c_4");
        child.taps(belly);
        EXPECT_EQ(child.colorAt(belly), (Color4{0x00, 0x68, 0x37, 255}));
        // The chosen crayon stands 11 out of the line, and the one used before it must have gone
        // back.
        EXPECT_NEAR(child.middleOf(child.sees("c_4")).x, inLine - 11, 0.01);
        EXPECT_NEAR(child.middleOf(child.sees("c_9")).x, inLine, 0.01);
        child.takesPicture("coloured");
        child.leaves();

        child.stores("", "no number");
        child.opensGame(Game);
        EXPECT_TRUE(child.seesPicture("triceratops/hollow"));
    });
}
