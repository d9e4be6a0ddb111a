/*
 * Plays the ice cream truck game as a child would and checks what is seen, heard and reported. The
 * stories run inside play::play and go through the stages in order: a container, scoops, fruits,
 * toppings. picks turns short names into taps and presses pauses after each one, while
 * standsAtTheStation hands back the layer itself, so that a story can put up the dispenser, the
 * syrups or a tray by calling its methods. Taps that come too early, too late or once too often
 * are mixed in, and the checks behind them cover how the game turns them down.
 */
#include "activities/assembly/IceCreamTruckActivityLayer.h"
#include "platform/AdsManager.h"
#include "tests/play/Player.h"

using namespace engine;
using namespace play;
using Truck = WhApp::ActivityCommon::IceCreamTruckActivityLayer;

namespace {

constexpr const char* Game = "IceCreamTruckActivityLayer";

// The half second gives the game time to react, so that a caller can check the result or tap again
// straight away.
void presses(Player& child, const std::string& selector) {
    child.taps(selector);
    child.waits(0.5f);
}

// Goes through the options strictly in order. "next" stands for the done button and the rest get
// the shelf prefix, so {"cup", "next"} taps shelfOption_cup and then doneButton.
void picks(Player& child, const Texts& options) {
    for (const std::string& option : options) presses(child, option == "next" ? "doneButton" : "shelfOption_" + option);
}

// The question box marks the end of the opening scene. Before it appears there is no shelf to tap,
// so the layer is handed over only then.
Truck* standsAtTheStation(Player& child) {
    Truck* truck = child.opensGame<Truck>(Game);
    child.waitsFor("question_box");
    return truck;
}

}  // namespace

TEST(IceCreamTruck, AChildMakesAnIceCreamStageByStage) {
    play::play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.heard("i_van.mp3"));
        EXPECT_EQ(child.reported("ActivityStart", "IceCreamTruckActivityStart"), 1);
        child.waitsForWords("make me an ice cream");
        child.waits(2);
        EXPECT_TRUE(child.sees("truck") && child.sees("boy") && child.seesPicture("toping_syrup_strawberry"));
        child.takesPicture("the boy's wish");
        child.waitsFor("question_box", 2.5f);
        child.takesPicture("the station");

        // The cone is picked after the cup and takes its place, so one container is left and the
        // question box is gone.
        picks(child, {"next", "cup", "cone"});  // not without a base
        EXPECT_TRUE(child.sees("cone"));
        EXPECT_FALSE(child.sees("cup") || child.sees("question_box"));
        // The first "next" leaves the containers. The second finds no scoop yet and must not move
        // on, or the three scoops after it would miss their shelf.
        picks(child, {"next", "next", "scoop_1", "scoop_4", "scoop_3"});  // nor without a scoop
        EXPECT_TRUE(child.heard("scoop.mp3"));
        // This would be the fourth scoop. It is turned down with the negative sound, and the cone
        // keeps its three children: scoops 1, 4 and 3.
        picks(child, {"scoop_2"});
        EXPECT_TRUE(child.heardId("negative_ding_1"));
        EXPECT_EQ(child.sees("cone")->childCount(), 3u);
        child.takesPicture("three scoops");

        // There is no wait after this tap, so the "next" that opens the list below follows at
        // once. If both counted, the fruit shelf would be passed before a fruit is picked.
        child.taps("doneButton");  // an impatient second tap passes no shelf
        picks(child,
              {"next", "fruits_kiwi", "fruits_cherries", "fruits_strawberry", "fruits_blueberry", "fruits_kiwi"});
        // The kiwi was tapped first and again last. One is left, so a repeated pick neither adds a
        // second nor takes the first away.
        EXPECT_EQ(child.seesAll("fruits_kiwi").size(), 1u);
        EXPECT_EQ(child.seesAll("shelf").size(), 4u);
        child.takesPicture("fruits");
        picks(child, {"next", "topping_rolls"});
        EXPECT_TRUE(child.heard("roll.mp3"));
        picks(child, {"topping_mint", "topping_sprinkles"});
        EXPECT_TRUE(child.heard("sprinkle.mp3"));
        child.takesPicture("toppings");

        // The first "next" ends the ice cream. The second one and the jelly come too late: no
        // jelly may show, and completion is reported once.
        picks(child, {"next", "next", "topping_jelly"});  // finished is finished
        child.waitsFor("replayButton", 8);
        EXPECT_TRUE(child.heardId("alphabet_i") && child.heardId("alphabet_phonic_i") && child.heardId("word_icecream"));
        EXPECT_FALSE(child.sees("topping_jelly"));
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
        child.takesPicture("the reward");
        child.leaves();
    });
}

TEST(IceCreamTruck, TheThirdInARowEndsTheVisitAlsoAfterAnAd) {
    play::play([](Player& child) {
        child.waitsForHome();
        // Noted before the game opens, because the end of the visit is recognised by coming back
        // to this very page.
        const std::string home = child.page();
        child.opensGame(Game);
        presses(child, "homeButtonSp");  // this one doesn't count
        child.opensGame(Game);
        for (const std::string base : {"cup", "waffle", "glass_bowl"}) {
            child.waitsFor("question_box");
            // After the container, the first "next" leads to the scoops, the second to the fruits,
            // which are passed over, and the third to the toppings.
            picks(child, {base, "next", "scoop_2", "scoop_3", "next", "next", "topping_jelly"});
            child.takesPicture("in a " + base);
            picks(child, {"next"});
            // The third ice cream brings no replay button, so the loop has to end before it waits
            // for one.
            if (base == "glass_bowl") break;
            child.taps(child.waitsFor("replayButton"));
        }
        // The flag is held up for six seconds and lowered again before the story waits for the
        // home page.
        WhApp::AdsManager::getInstance()->setRetryFlag(true);
        child.waits(6);
        EXPECT_FALSE(child.sees("replayButton"));
        WhApp::AdsManager::getInstance()->setRetryFlag(false);
        child.waitsUntil([&] { return child.page() == home; }, "for the end of the visit");
        EXPECT_EQ(std::ranges::count(child.cutOff(), "ice cream"), 0);
        // Replay was tapped after the cup and the waffle but not after the glass bowl.
        EXPECT_EQ(child.reported("ActivityReplay"), 2);
        EXPECT_EQ(child.reported("ActivityCancelled"), 2);
    });
}

TEST(IceCreamTruck, TheDispenserServesOneSwirl) {
    play::play([](Player& child) {
        standsAtTheStation(child)->createSoftyDispenser();
        // No container stands there yet, so the dispenser refuses to pour.
        presses(child, "softyOption_green");
        EXPECT_TRUE(child.heardId("negative_ding_1"));
        picks(child, {"cone"});
        Node* cone = child.sees("cone");
        // The place is noted before the cone travels to the nozzle, so that its return can be
        // measured afterwards.
        const Point stand = cone->position();
        presses(child, "softyOption_green");
        child.waitsForPicture("softy_animation_00030.png", 6);
        EXPECT_TRUE(child.heard("dispensor.mp3"));
        // A world position is compared with a local one. This works as long as the dispenser's
        // parent has no sideways offset of its own.
        EXPECT_NEAR(cone->worldPosition().x, child.sees("dispenser")->position().x, 0.1f);
        child.takesPicture("under the nozzle");
        child.waits(3);
        EXPECT_LT(cone->position().distanceTo(stand), 0.1f);
        // The parentheses around the colour are needed: without them the macro would split its
        // arguments at the commas inside the braces.
        EXPECT_EQ(child.seesPicture("softy_animation_00036.png")->color(), (Color3{0x6d, 0xb5, 0x6b}));

        presses(child, "softyOption_red");
        EXPECT_TRUE(child.heardId("negative_ding_1"));
        // The scoop is not added to the soft serve. The swirl stays the cone's one child, and the
        // next tap on the done button already completes the ice cream.
        picks(child, {"next", "scoop_1"});
        EXPECT_EQ(cone->childCount(), 1u);
        picks(child, {"next"});
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
    });
}

TEST(IceCreamTruck, ASecondSyrupReplacesTheFirst) {
    play::play([](Player& child) {
        Truck* truck = standsAtTheStation(child);
        picks(child, {"cup", "next", "scoop_1"});
        truck->createSyrupOptions();
        // The bottle's resting place, to check later that it was put back after pouring.
        const Point stand = child.sees("syrupOption_orange")->position();
        for (const std::string flavour : {"orange", "greenapple"}) {
            presses(child, "syrupOption_" + flavour);
            child.waitsFor("syrupAnim", 3);
            child.waits(0.3f);
            child.takesPicture("pouring");
            EXPECT_TRUE(child.shows(child.waitsFor("syrup", 3), flavour));
            EXPECT_TRUE(child.heard("syrup.mp3"));
            EXPECT_FALSE(child.sees("syrupAnim"));
        }
        // Two flavours were poured, yet one syrup is left, so the second did not settle on top of
        // the first.
        EXPECT_EQ(child.seesAll("syrup").size(), 1u);
        EXPECT_LT(child.sees("syrupOption_orange")->position().distanceTo(stand), 0.1f);
        // Heights grow upwards, so taking 20 off moves the tap down from the button's centre, to a
        // spot the bottles leave free.
        child.taps(child.sees("doneButton")->position() - Point{0, 20});  // below the bottles
        child.taps(child.waitsFor("shelfOption_fruits_kiwi"));
        child.waits(0.5f);
        // With a fruit already on the ice cream it is too late for syrup.
        presses(child, "syrupOption_strawberry");
        EXPECT_TRUE(child.heardId("negative_ding_1"));
    });
}

TEST(IceCreamTruck, TraysOfferWhatTheShelfDoes) {
    play::play([](Player& child) {
        Truck* truck = standsAtTheStation(child);
        // A plain div serves as the tray. The populate methods called below fill it in turn, and
        // takes then taps its pictures by path instead of by shelf name.
        auto* tray = WhApp::div::create({200, 50});
        tray->setPosition(220, 26);
        truck->add(tray, 2);
        const auto takes = [&](const std::string& picture) {
            child.tapsPicture("tray_items/" + picture);
            child.waits(0.5f);
        };
        truck->populateFruitsOptions(tray);
        takes("fruits/fruits_kiwi");
        EXPECT_TRUE(child.heardId("negative_ding_1"));
        truck->populateConesOptions(tray);
        // The tray has been filled twice by now. A single lid shows that a new filling does not
        // pile up on the old one.
        EXPECT_EQ(child.seesPictures("tray_lid").size(), 1u);
        takes("cones/tray_cups");
        EXPECT_TRUE(child.sees("cup"));
        truck->populateTopingsOptions(tray);  // only for soft serve
        child.waits(0.1f);
        EXPECT_TRUE(child.heardId("negative_ding_1") && child.sees("coneDiv"));

        truck->createSoftyDispenser();
        presses(child, "softyOption_brown");
        // Gives the pouring time to finish, so that the next refusal is due to the filled cup and
        // not to a swirl still under way.
        child.waits(8);
        takes("cones/tray_cone");
        EXPECT_TRUE(child.heardId("negative_ding_1") && child.sees("cup"));
        truck->populateScoopsOptions(tray);
        EXPECT_EQ(child.seesPictures("tray_items/scoops/").size(), 4u);
        // The same call was refused above. Now that there is soft serve in the cup, the sprinkles
        // can be taken.
        truck->populateTopingsOptions(tray);
        takes("toppings/topping_sprinkles");
        EXPECT_TRUE(child.sees("topping_sprinkles"));
        child.takesPicture("a tray");
    });
}
