/*
 * Plays the zebra crossing page as a child would, with taps, waits and looks at the screen through
 * Player. The first test follows one whole game, from a tap refused on red through three crossings
 * to the replay button. The second measures the pace of a zebra tapped while it is still coming
 * in. The third swaps the activity's JSON for one without objects and expects the page to be left.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

TEST(ZebraActivityLayer, ItWaitsOnRedAndCrossesThreeTimesOnGreen) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("ZebraActivityLayer");
        EXPECT_TRUE(child.said("tap the zebra"));
        child.waits(3);
        Node* zebra = child.sees("zebra");
        // Noted before the first tap, to show that the refused tap moves nothing and, later, that
        // the zebra comes in from well to the right.
        const Point kerb = zebra->position();
        EXPECT_LE(zebra->worldBox().maxX(), zebra->parent()->contentSize().width + 1);
        child.taps(zebra);
        child.waitsForWords("Wait", 1);
        EXPECT_EQ(zebra->position(), kerb);
        child.takesPicture("red");

        for (int crossing = 0; crossing < 3; ++crossing) {
            EXPECT_FALSE(child.sees("replayButton"));
            child.waitsForPicture("crossinglight_green");
            // The two lights must be opposed: green for the zebra goes with red on the traffic
            // light.
            EXPECT_TRUE(child.shows(child.sees("trafficlight"), "trafficlight_red"));
            child.taps(zebra);
            child.waits(2);
            if (crossing == 0) child.takesPicture("it crosses");
            child.taps(zebra);  // counts for nothing
            child.waitsUntilGone("zebra", 3);
            // The replay button follows the third crossing, so there is no further zebra or red
            // light to wait for.
            if (crossing == 2) break;
            child.waitsFor("zebra");
            EXPECT_GT(zebra->position().x, kerb.x + 100);  // it comes in from the edge
            child.waitsForPicture("crossinglight_red");
        }
        child.waitsFor("replayButton", 3);
        EXPECT_TRUE(child.heardId("effect_clap_1"));
        child.taps("replayButton");
        child.waitsForWords("tap the zebra");
        EXPECT_EQ(child.reported("ActivityCancelled"), 1);
        child.leaves();
    });
}

TEST(ZebraActivityLayer, TappedOnItsWayToTheKerbItCrossesAtAnEvenPace) {
    play::play([](Player& child) {
        child.opensGame("ZebraActivityLayer");
        child.waitsForPicture("crossinglight_green");
        Node* zebra = child.sees("zebra");
        child.taps(zebra);
        child.waitsUntilGone("zebra", 5);
        child.waitsFor("zebra");
        child.waits(0.4f);
        child.taps(zebra->position() - Point{45, 0});  // only its head is on the screen yet
        child.waits(0.3f);
        // The zebra walks towards smaller x, so start minus end gives a positive distance.
        const auto wayInASecond = [&] {
            const float from = zebra->position().x;
            child.waits(1);
            return from - zebra->position().x;
        };
        const float first = wayInASecond();
        EXPECT_GT(first, 100);
        EXPECT_NEAR(wayInASecond(), first, 5);
    });
}

TEST(ZebraActivityLayer, WithoutItsZebraThePageGoesBack) {
    play::Tablet tablet;
    tablet.replaces("json/activities/zebra_crossing_v2/zebra_crossing_v2.json", R"({"objects": []})");
    tablet.play([](Player& child) {
        child.opens("appprotocol://page?id=ActivityPage&name=ZebraActivityLayer");
        child.waits(1);
        EXPECT_EQ(child.page().find("Zebra"), std::string::npos);
    });
}
