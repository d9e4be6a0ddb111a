/*
 * Plays the umbrella story from the choice of an umbrella to the goodbye and the replay. The
 * colour passed in runs through the whole tale: it picks the umbrella to tap, the word to expect
 * and the picture the cat must carry. Each stage waits for its words or pictures before the next
 * touch, and silence is awaited before the patches are dragged. A last test taps two umbrellas at
 * once.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "UmbrellaActivityLayer";
// From the umbrella's middle.
const std::map<std::string, Point> Holes = {{"circle", {-61, 72}}, {"square", {0, 42}}, {"triangle", {72, 65}}};

// The patch and the hole are named apart so that a wrong pair can be tried: "circle" on "triangle"
// drops the circle at {72, 65} from the umbrella's middle. The umbrella is looked up for each
// call, so the offset follows it.
void bringsPatch(Player& child, const std::string& shape, const std::string& hole) {
    child.drags(child.seesPicture(shape + ".png"), child.middleOf(child.sees("umbrellaWithHole")) + Holes.at(hole));
}

void tellsTheStory(Player& child, const std::string& colour) {
    child.opensGame(Game);
    child.waitsForWords("Tap an umbrella");
    child.waitsFor("pink_umbrella");
    child.waitsForSilence();
    EXPECT_LE(child.sees("pink_umbrella")->worldBox().maxX(), stage().visibleSize().width + 0.1f);
    child.takesPicture("three umbrellas");
    child.taps(colour + "_umbrella");
    child.waitsForWords(colour, 1);
    child.waitsForWords("patch it up");
    child.waitsForSilence();
    child.takesPicture("holes");

    const Point home = child.middleOf(child.seesPicture("circle.png"));
    // A wrong hole has to send the circle back to exactly the place noted above.
    bringsPatch(child, "circle", "triangle");
    EXPECT_TRUE(child.heardId("negative_ding_1"));
    EXPECT_EQ(child.middleOf(child.seesPicture("circle.png")), home);
    for (std::string shape : {"triangle", "circle", "square"}) {
        bringsPatch(child, shape, shape);
        child.waitsForWords(shape);
        child.waitsForSilence();
    }
    child.waits(4);
    child.takesPicture("mended");

    child.waitsForWords("puddles");
    EXPECT_TRUE(child.shows(child.sees("catSprite"), colour + "_umbrella_2"));
    for (int puddle = 0; puddle < 3; ++puddle) {
        child.waitsForPicture("cat_jump/frame_3");
        if (puddle == 0) child.takesPicture("a jump");
        // Waiting for the splash in between keeps one jump from being counted as the next.
        child.waitsForPicture("cat1_splash");
    }
    child.waitsForWords("no umbrella");
    child.takesPicture("the friend");
    child.waitsForPicture("give_3");
    child.takesPicture("the gift");
    child.waitsForWords("together");
    EXPECT_TRUE(child.shows(child.sees("cat2"), "yellow_umbrella_2"));
    child.waits(7);
    child.takesPicture("at school");
    child.waitsForWords("Bye");
    // No speech may have been cut off so far. This has to be asked before the replay button is
    // tapped.
    EXPECT_EQ(child.cutOff(), play::Texts{});
    child.takesPicture("goodbye");

    child.taps("replayButton");
    child.waitsForWords("Tap an umbrella");
    EXPECT_EQ(child.reported("ActivityReplay"), 1);
    child.leaves();
}

}  // namespace

TEST(UmbrellaActivityLayer, EachUmbrellaIsPatchedAndCarriedToSchool) {
    play::play([](Player& child) { tellsTheStory(child, "green"); });
    play::play([](Player& child) { tellsTheStory(child, "pink"); }, play::FourByThree);
    play::play([](Player& child) { tellsTheStory(child, "yellow"); });
}

TEST(UmbrellaActivityLayer, OfTwoUmbrellasTappedTogetherOneIsChosen) {
    play::play([](Player& child) {
        child.opensGame(Game);
        child.tapsTogether(
            {child.middleOf(child.waitsFor("green_umbrella")), child.middleOf(child.sees("pink_umbrella"))});
        child.waits(5);
        // Both are yes-or-no answers, so being unequal means that exactly one colour was said.
        EXPECT_NE(child.said("green"), child.said("pink"));
        // A second circle would mean that the patches had been laid out for both umbrellas.
        EXPECT_EQ(child.seesPictures("circle.png").size(), 1u);
    });
}
