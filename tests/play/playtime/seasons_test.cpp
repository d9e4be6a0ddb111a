/*
 * Plays a year of four seasons, each of which opens with dressing and, in the first test, goes on
 * to a small task of its own. The helpers wait for an offered picture, let the narrator finish and
 * only then tap, while a watch on the playing sounds fails the run if two voices overlap. The
 * second test leaves those pauses out for the spring, to show that a hasty child is still counted
 * for correctly.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// Waits for a picture, and all the while the narrator never talks over herself.
Node* listensUntil(Player& child, const std::string& picture) {
    // Voices and effects share the "season_activity/" part of the path, so effects are sorted out
    // by their folder name, which must be spelled here as it is in the path.
    const auto isVoice = [](const std::string& path) {
        return path.find("season_activity/") != path.npos && path.find("sound_effets") == path.npos;
    };
    child.waitsUntil(
        [&] {
            // Sits inside the wait's condition, so overlapping voices are looked for each time the
            // condition is tried and not just once the picture is there.
            if (std::ranges::count_if(child.playing(), isVoice) > 1) child.fails("two voices: " + child.words());
            return child.seesPicture(picture) != nullptr;
        },
        picture, 30);
    child.waitsForSilence();
    // Looks the picture up anew, because the screen may have changed during the silence; the
    // result is null if it has gone.
    return child.seesPicture(picture);
}

// The garments must be listed in the order the game offers them, since each is waited for in turn.
// For "spring" and "pant" the bar offers "bar_dress/spring_pant", and after the tap the node
// "pant" must show "spring_pant".
void dresses(Player& child, const std::string& season, const play::Texts& garments) {
    for (const std::string& garment : garments) {
        Node* offered = listensUntil(child, "bar_dress/" + season + "_" + garment);
        EXPECT_FALSE(child.sees(garment));
        if (garment == "shoes") child.takesPicture("dressing");
        child.taps(offered);
        EXPECT_TRUE(child.shows(child.sees(garment), season + "_" + garment));
    }
    EXPECT_FALSE(child.sees("offered"));
}

}  // namespace

TEST(SeasonActivityLayer, TheYearGoesRoundWithEverythingInReach) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("SeasonActivityLayer");
        dresses(child, "spring", {"pant", "shirt", "shoes"});
        listensUntil(child, "butterfly_");
        child.takesPicture("butterflies");
        child.taps(Point{150, 150});
        // The tap at a fixed point before this must not use up a butterfly, or the count to five
        // below would come out short.
        EXPECT_EQ(child.seesPictures("butterfly_").size(), 5);
        for (const char* count : {"One", "Two", "Three", "Four", "Five"}) {
            child.waitsForSilence();
            child.tapsPicture("butterfly_");
            EXPECT_TRUE(child.said(count));
        }

        dresses(child, "summer", {"pant", "shirt", "shoes"});
        listensUntil(child, "bar_ingredient/water");
        EXPECT_FALSE(child.heardId("season_activity_pour"));
        for (const std::string ingredient : {"water", "lemon", "honey"}) {
            Node* offered = listensUntil(child, "bar_ingredient/" + ingredient);
            child.taps(offered);
            EXPECT_TRUE(child.said(ingredient));
            // The first tap has the ingredient named; a second one on the same node must leave no
            // words.
            child.taps(offered);
            EXPECT_EQ(child.words(), "");
            child.waits(0.5f);
            child.takesPicture(ingredient);
        }

        dresses(child, "autumn", {"pant", "shirt", "shoes"});
        listensUntil(child, "collecting_leaf_activity/leaf");
        child.takesPicture("leaves");
        EXPECT_FALSE(child.sees("dryleaf"));
        EXPECT_EQ(child.findsUnderButtons(), play::Texts{});
        for (Node* leaf : child.seesPictures("collecting_leaf_activity/leaf")) child.taps(leaf);
        // Asked for again after the taps, so that the positions are those of the gathered leaves.
        const play::Nodes pile = child.seesPictures("collecting_leaf_activity/leaf");
        ASSERT_EQ(pile.size(), 6);
        // The first and last leaf share an x and lie 25 apart in y, which over six leaves is 5 for
        // each step if they are evenly spaced.
        EXPECT_EQ(pile.front()->worldPosition() - pile.back()->worldPosition(), (Point{0, 25}));
        child.takesPicture("the pile");

        dresses(child, "winter", {"pant", "shirt", "shoes", "cap", "gloves"});
        for (const std::string part : {"buttons", "cap", "hand", "nose", "scalf"}) {
            Node* offered = listensUntil(child, "bar_assets/winter_" + part);
            // The scarf is the last part, so the picture shows the snowman with the other four on.
            if (part == "scalf") child.takesPicture("the snowman");
            child.taps(offered);
            EXPECT_TRUE(child.shows(child.sees("snowman"), "snowman_" + part));
        }
        listensUntil(child, "replay_button");
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.leaves();
    });
}

TEST(SeasonActivityLayer, AQuickChildHearsOneVoice) {
    play::play([](Player& child) {
        child.opensGame("SeasonActivityLayer");
        for (const char* garment : {"pant", "shirt", "shoes"})
            child.taps(child.waitsForPicture("bar_dress/spring_" + std::string(garment)));
        child.waitsForPicture("butterfly_");
        for (const char* count : {"One", "Two", "Three", "Four", "Five"}) {
            // There is no wait for silence before the tap, unlike in the test above, so the next
            // number is asked for just 0.3 seconds after the last was heard.
            child.tapsPicture("butterfly_");
            EXPECT_TRUE(child.said(count));
            child.waits(0.3f);
        }
        child.waitsForPicture("bar_dress/summer_pant", 30);
    });
}
