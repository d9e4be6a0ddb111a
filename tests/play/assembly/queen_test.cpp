/*
 * Plays the make-up game, in which a tap on a choice changes one of six kinds of things the queen
 * wears. The stories open a tab with opensTab, bring a choice into view and tap it with chooses,
 * and then ask wears for the result. The helpers share the order of Kinds, which ties a tab's
 * number to its name. The last story leaves the choices aside and counts the ads asked for during
 * a short and a long visit.
 */
#include "tests/play/Player.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Queen = "QueenMakeupActivityLayer";
// The order is that of the tab buttons: index 2 means button_2 and earringDiv. A kind moved here
// without its button breaks opensTab.
const Texts Kinds{"hair", "crown", "earring", "necklace", "eyes", "lips"};

// Exactly one node of the kind must be there, so an old choice left beneath the new one counts as
// a failure too.
bool wears(const Player& child, const std::string& kind, const std::string& choice) {
    const Nodes worn = child.seesAll(kind);
    return worn.size() == 1 && child.shows(worn.front(), kind + "_" + choice);
}

Node* opensTab(Player& child, std::size_t index) {
    child.taps("button_" + std::to_string(index));
    child.waits(0.4f);
    return child.waitsFor(Kinds[index] + "Div", 1);
}

// Scrolls down until the choice is in view, and taps it.
void chooses(Player& child, Node* choice) {
    const float x = choice->worldPosition().x;
    // A round drags the list up by 140, from 60 to 200, until the choice is at height 30 or more.
    // There is no way back for a choice above the view, so callers work down the list.
    while (choice->worldPosition().y < 30) {
        child.putsDown({x, 60});
        child.movesTo({x, 200}, 0.1f);
        // The finger rests before it lifts, so that the list gets little swing, and the tap waits
        // until the choice is still.
        child.waits(0.3f);
        child.lifts();
        child.waitsUntilStill(choice);
        child.waits(0.4f);
    }
    child.taps(choice);
    child.waits(0.4f);
}

}  // namespace

TEST(QueenMakeup, EachChoiceReplacesOnlyItsOwnKind) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Queen);
        EXPECT_EQ(child.reported("ActivityStart", "QueenMakeupActivityStart"), 1);
        for (const std::string& kind : Kinds) EXPECT_TRUE(wears(child, kind, kind == "hair" ? "4_a" : "1_a")) << kind;
        const Point a = child.seesPicture("brd_hair_1_a")->worldPosition();
        const Point c = child.seesPicture("brd_hair_1_c")->worldPosition();
        // On a wide screen the choices a and c lie side by side with a on the left. On a narrow
        // one they are stacked with a below c.
        EXPECT_TRUE(stage().visibleSize().width > 500 ? a.x < c.x && a.y == c.y : a.x == c.x && a.y < c.y);
        child.takesPicture("the queen as she comes");

        for (std::size_t tab = 0; tab < Kinds.size(); ++tab) {
            // Choices come in threes, ordered c, b, a. Index 4 is therefore 2_b: 4 / 3 + 1 is 2,
            // and 4 % 3 is 1, the b.
            chooses(child, opensTab(child, tab)->children().at(4).get());
            child.takesPicture("new " + Kinds[tab]);
        }
        // Checked after the last tab, so a choice that undid one made earlier would be noticed.
        for (const std::string& kind : Kinds) EXPECT_TRUE(wears(child, kind, "2_b")) << kind;
        child.leaves();
    });
}

TEST(QueenMakeup, ScrollingTheListChoosesNothing) {
    play::play([](Player& child) {
        child.opensGame(Queen);
        Node* choice = child.seesPicture("brd_hair_1_b");
        const Point start = choice->worldPosition();
        // The drag begins on a choice, so a touch that has turned into scrolling must not count as
        // a tap when it ends.
        child.drags(choice, start + Point{0, 100}, 1);
        child.waits(1);
        EXPECT_GT(choice->worldPosition().y, start.y + 50);
        EXPECT_TRUE(wears(child, "hair", "4_a"));
    });
}

TEST(QueenMakeup, SheCanWearEverythingOnTheBoard) {
    play::play([](Player& child) {
        child.opensGame(Queen);
        for (std::size_t tab = 0; tab < Kinds.size(); ++tab) {
            const auto choices = opensTab(child, tab)->children();
            ASSERT_EQ(choices.size(), 18u);
            for (std::size_t index = 0; index < choices.size(); ++index) {
                chooses(child, choices[index].get());
                // Index 0 gives 1_c, 5 gives 2_a and 17, the last, gives 6_a.
                const std::string name = std::to_string(index / 3 + 1) + "_" + "cba"[index % 3];
                EXPECT_TRUE(wears(child, Kinds[tab], name)) << Kinds[tab] << name;
            }
        }
    });
}

TEST(QueenMakeup, TheBannerIsRenewedAndHomeShowsAnAdOnlyAfterAWhile) {
    Tablet tablet;
    tablet.replaces("config/Tallycove.xlf", R"(<xliff><app id="Tallycove"><platform id="Android"><custom>
        <hasActivityFullscreenAdSupport>true</hasActivityFullscreenAdSupport>
        <globalAdSkipThresshold>0</globalAdSkipThresshold></custom></platform></app></xliff>)");
    tablet.play([](Player& child) {
        child.opensGame(Queen);
        child.leaves();
        EXPECT_EQ(child.reported("showAd", "WHAdId_Activities_Interstitial"), 0);
        const std::string home = child.page();
        child.opensGame("ShipPartsAssemblingActivityLayer");  // home is not the page before
        child.opens(std::string("appprotocol://page?id=ActivityCommon.") + Queen);
        child.waits(61);
        // Four requests in two visits mean that the banner was asked for more than once while the
        // page stayed open.
        EXPECT_EQ(child.reported("showAd", "WHAdId_QueenMakeupActivity_Top"), 1 + 3);
        child.taps("homeButtonSp");
        child.waits(1);
        EXPECT_EQ(child.page(), home);
        // The long stay brings one full-screen ad on the way home, where the quick visit above
        // brought none.
        EXPECT_EQ(child.reported("showAd", "WHAdId_Activities_Interstitial"), 1);
    });
}
