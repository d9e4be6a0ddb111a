/*
 * Plays the two acts of the circus show, first the rings and then the mice on the rope, without a
 * miss as well as with ways to fail or leave. One helper jumps until an act ends and returns how
 * often, from which the expected score follows at three points a jump. Another searches the node
 * tree for the full-screen ad, which has to be loaded well before it is shown. Tests that need the
 * rope clear the rings first.
 */
#include "platform/WhAd.h"
#include "tests/play/letter_games/Runners.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Game = "ActivityCommon.CircusActivityLayer";
constexpr const char* Interstitial = "WHAdId_Activities_Interstitial";

// Jumps at each until the act is over, sometimes a little late, and answers how often.
int performs(Player& child, const std::string& obstacle, float distance) {
    int jumps = 0;
    auto isOver = [&] { return child.seesPicture("level_up") || child.sees("replayButton"); };
    while (seesComing(child, {obstacle}, distance, isOver)) {
        // The added delay goes round 0, 0.1 and 0.2 seconds, so a prompt jump and a late one must
        // both clear the obstacle.
        child.waits(ReactionSeconds + 0.1f * float(jumps % 3));
        // The act can end during the wait, and the tap would then land on whatever comes next.
        if (isOver()) break;
        child.taps(OpenSpace);
        if (!child.heard("jump.mp3")) break;  // the act ended under the finger
        child.waits(0.6f);
        // The count rises only after the jump was heard, so a tap that came too late does not
        // upset the expected score.
        if (++jumps == 2) child.takesPicture("a jump");
        EXPECT_TRUE(spansTheScreen(child, "backgroundPart"));
        EXPECT_TRUE(obstacle != "mouse" || spansTheScreen(child, "ropePart"));
    }
    return jumps;
}

int jumpsThroughTheRings(Player& child) {
    return performs(child, "left_ring", 110);
}

// Searches depth first and returns the first match, or null if the tree holds none. The node
// passed in must not be null.
Node* interstitialIn(Node* node) {
    const auto* ad = dynamic_cast<WhApp::Common::WhAd*>(node);
    if (ad && ad->getAdId() == Interstitial) return node;
    for (const auto& inner : node->children())
        if (Node* found = interstitialIn(&*inner)) return found;
    return nullptr;
}

}  // namespace

TEST(Circus, TheLionClearsBothActsAndKeepsItsScore) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        int jumps = jumpsThroughTheRings(child);
        EXPECT_TRUE(child.seesText("5"));
        child.waitsForSound("voice_word_lion", 3);
        child.takesPicture("the first act is over");

        child.waitsFor("ropePart", 3);
        child.waitsForWords("jump over the mice");
        // The rings alone have set the high score by now: 8 jumps would read 24. The mice then add
        // to the same total.
        EXPECT_TRUE(child.seesText("Hi-Score: " + std::to_string(3 * jumps)));
        const std::size_t atFirst = child.nodeCount();
        jumps += performs(child, "mouse", 165);
        EXPECT_LE(child.nodeCount(), atFirst + 4);  // the banner and its shower
        EXPECT_TRUE(spansTheScreen(child, "ropePart"));
        child.waitsFor("replayButton", 4);
        child.takesPicture("the show is over");
        EXPECT_TRUE(child.seesText("5"));
        EXPECT_EQ(scoreSeen(child), 3 * jumps);
        EXPECT_EQ(child.stored("CircusActivityLayerHighScore"), std::to_string(3 * jumps));
        EXPECT_EQ(child.reported("ActivityComplete"), 3);

        child.taps("replayButton");
        child.waits(1);
        EXPECT_EQ(child.page().find("Circus"), std::string::npos);
    });
}

TEST(Circus, FiveRingsEndTheFirstActAndItStartsAgainFromNothing) {
    play::play([](Player& child) {
        child.opensGame(Game);
        // One jump at the very start and none after it, which must earn nothing.
        child.taps(OpenSpace);
        child.waitsFor("replayButton", 29);
        child.takesPicture("lost");
        EXPECT_TRUE(child.heard("crash") && child.seesText("0"));
        child.taps("replayButton");
        child.waits(2.5f);
        EXPECT_TRUE(child.sees("leftPart"));
        EXPECT_EQ(scoreSeen(child), 0);
    });
}

TEST(Circus, FiveMiceEndTheShow) {
    play::play([](Player& child) {
        child.opensGame(Game);
        jumpsThroughTheRings(child);
        child.waitsFor("ropePart", 4);
        child.waitsFor("replayButton", 25);
        EXPECT_TRUE(child.seesText("0"));
        // After the second act the button leads out of the game, whereas after a loss among the
        // rings it starts them again.
        child.taps("replayButton");
        child.waits(1);
        EXPECT_EQ(child.page().find("Circus"), std::string::npos);
    });
}

TEST(Circus, TheAdThatLoadsOnTheTightropeIsShownOnlyAfterAWholeShow) {
    // Both runs reach the rope and so load the ad; only the run that also clears the mice may
    // report it as shown.
    for (bool clearsTheRope : {true, false}) {
        Tablet tablet;
        tablet.replaces("config/Tallycove.xlf", R"(<xliff><app id="Tallycove"><platform id="Android"><custom>
            <hasActivityFullscreenAdSupport>true</hasActivityFullscreenAdSupport>
            <globalAdSkipThresshold>0</globalAdSkipThresshold></custom></platform></app></xliff>)");
        tablet.play([clearsTheRope](Player& child) {
            child.opensGame(Game);
            jumpsThroughTheRings(child);
            EXPECT_FALSE(interstitialIn(stage().scene()));
            child.waitsFor("ropePart", 4);
            // Kept to be compared by address at the end of the act, where the very same node must
            // still be waiting.
            const Ref<Node> loadedAhead = interstitialIn(stage().scene());
            ASSERT_TRUE(loadedAhead);
            if (clearsTheRope) performs(child, "mouse", 165);
            child.waitsFor("replayButton", 25);
            EXPECT_EQ(interstitialIn(stage().scene()), loadedAhead.get());
            EXPECT_EQ(child.reported("showAd", Interstitial), 0);
            // The ad is due on the way out, so the report is counted once before this tap and once
            // after it.
            child.taps("replayButton");
            child.waits(1);
            EXPECT_EQ(child.reported("showAd", Interstitial), clearsTheRope ? 1 : 0);
        });
    }
}

TEST(Circus, WhoLeavesDuringTheApplauseBeginsWithTheRingsNextTime) {
    play::play([](Player& child) {
        child.opensGame(Game);
        jumpsThroughTheRings(child);
        // Leaves between the acts, so that a remembered second act would show up at the next
        // opening.
        child.leaves();
        child.opensGame(Game);
        child.waits(2.5f);
        EXPECT_TRUE(child.sees("leftPart"));
        EXPECT_EQ(scoreSeen(child), 0);
    });
}
