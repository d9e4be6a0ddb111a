/*
 * Plays two games in which parts are dragged from a tray to build a ship or a letter, and checks
 * the order in which the pictures follow each other. showsShip and showsLetter tell which one is
 * on screen, assembles puts the parts in place, and values collects what was reported. One story
 * per game follows a single picture closely, down to a part let go in the wrong place, and another
 * goes through the whole row until it begins again. The rest cover a restart of the app and files
 * that can't be read.
 */
#include "platform/AdsManager.h"
#include "startup/AppInit.h"
#include "tests/play/assembly/assembling.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Ships = "ShipPartsAssemblingActivityLayer";
constexpr const char* Letters = "AlphabetShadowActivityLayer";

// The slash closes the number. Without it, ship 1 would also be found in the pictures of sets 10
// to 17.
bool showsShip(const Player& child, int number) {
    return child.seesPicture("ship_parts_set" + std::to_string(number) + "/");
}

bool showsLetter(const Player& child, char letter) {
    return child.seesPicture(std::string("alphabet_parts_alphabet_") + letter + "/");
}

// The values that were reported under this key with events of this type.
Texts values(const Player& child, std::string_view type, const std::string& key) {
    // Repeats are kept and reports without the key are passed over. Comparing the whole list
    // therefore checks how many there were as well as what they said.
    Texts all;
    for (const Report& report : child.reports())
        if (report.type == type && report.parameters.contains(key)) all.push_back(report.parameters.at(key));
    return all;
}

void stepsTo(Player& child, const std::string& direction) {
    child.tapsPicture(direction + "_alphabet.png");
    child.waits(0.5f);
}

}  // namespace

TEST(ShipParts, AChildBuildsAShipWhichSailsOffAndTheNextComes) {
    play::play([](Player& child) {
        child.opensGame(Ships);
        EXPECT_TRUE(showsShip(child, 9) && child.isPlaying("ships_activity/background.mp3"));
        child.waitsForWords("build a ship");
        EXPECT_TRUE(child.heardId("alphabet_s") && child.heardId("alphabet_phonic_s") && child.heardId("word_basics_ship"));
        EXPECT_EQ(waitingParts(child).size(), 3u);
        child.takesPicture("a ship to build");

        Node* cabin = child.sees("peg_cabin");
        // Place and size are noted while the cabin still lies in the tray, since picking it up
        // changes both.
        const Point slot = cabin->position();
        const float small = cabin->scale();
        // In the tray a part is shrunk to the tray's width less 10, so a tray 80 wide would hold a
        // cabin 70 wide.
        EXPECT_NEAR(cabin->boundingBox().width, child.sees("strip_tray")->contentSize().width - 10, 0.1f);
        child.putsDown(child.middleOf(cabin));
        // This is off the cabin's place in the ship. In the hand it grows to full size, and once
        // let go it returns to its slot and its small scale without the drop sound.
        child.movesTo({slot.x + 40, 250}, 0.6f);
        EXPECT_FLOAT_EQ(cabin->scale(), 1);
        child.lifts();
        child.waits(1.1f);
        EXPECT_LT(cabin->position().distanceTo(slot), 0.1f);
        EXPECT_FLOAT_EQ(cabin->scale(), small);
        EXPECT_FALSE(child.heard("drop.mp3"));

        assembles(child);
        EXPECT_TRUE(child.heard("ships_activity/drop.mp3"));
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
        // Replay is reported as soon as the ship is whole, without a tap and before the next ship
        // comes.
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        child.waitsUntilGone("strip_tray", 1);
        child.takesPicture("it is whole");
        child.waitsForSound("horn", 2.5f);
        WhApp::AdsManager::getInstance()->setRetryFlag(true);  // the next ship waits for an ad, but it comes
        child.waits(7);
        EXPECT_FALSE(showsShip(child, 10));
        WhApp::AdsManager::getInstance()->setRetryFlag(false);
        child.waitsForPicture("ship_parts_set10/");
        child.taps("homeButtonSp");
        child.waits(0.5f);
        // The list must match as a whole: one cancelled visit, named without the "Layer" at the
        // end.
        EXPECT_EQ(values(child, "ActivityCancelled", "pageName"), Texts{"ShipPartsAssemblingActivity"});
    });
}

TEST(ShipParts, EveryShipCanBePutTogetherAndThenTheyBeginAgain) {
    const Story story = [](Player& child) {
        child.opensGame(Ships);
        // The row starts at 9, has no 12 and goes on with 1 after 17. That makes sixteen ships,
        // the number of completions expected below.
        for (const int number : {9, 10, 11, 13, 14, 15, 16, 17, 1, 2, 3, 4, 5, 6, 7, 8}) {
            EXPECT_TRUE(showsShip(child, number)) << number;
            // Starts carry no context during the first round. One appears when ship 9 comes back,
            // and it says restart.
            EXPECT_EQ(values(child, "ActivityStart", "context"), Texts{});
            child.waits(0.5f);
            if (number > 14) child.takesPicture("another ship");
            assembles(child);
            // If this tap counted, a ship would be passed over and the check at the top of the
            // next round would fail.
            child.taps(child.sees("navMenuDiv")->children().back().get());  // during the ending, this skips none
            child.waits(0.5f);
        }
        EXPECT_TRUE(showsShip(child, 9));
        EXPECT_EQ(child.reported("ActivityComplete"), 16);
        EXPECT_EQ(values(child, "ActivityStart", "context"), Texts{"ShipPartsAssemblingActivity_restart"});
        child.leaves();
    };
    play::play(story, FourByThree);
}

TEST(ShipParts, TheyBeginAgainWhenTheAppStartsAnewInTheSameProcess) {
    play::play([](Player& child) {
        child.opensGame(Ships);
        EXPECT_TRUE(showsShip(child, 9));
        // The process goes on, so static data could outlive the end of the app. A place in the row
        // remembered that way would show here as a ship other than 9.
        WhApp::Common::endApp();
        WhApp::Common::startApp();
        stage().launch();
        child.opensGame(Ships);
        EXPECT_TRUE(showsShip(child, 9));
    });
}

TEST(AlphabetShadow, AChildBuildsALetterWhichTurnsIntoAnApple) {
    play::play([](Player& child) {
        child.opensGame(Letters);
        EXPECT_TRUE(showsLetter(child, 'a') && child.heardId("caption_match_picture_shadow"));
        EXPECT_EQ(child.reported("ActivityStart", "AlphabetShadowActivityStart"), 1);
        EXPECT_EQ(child.sees("guide")->opacity(), 80);
        EXPECT_EQ(waitingParts(child).size(), 2u);
        child.takesPicture("a letter to build");

        Node* piece = child.sees("peg_first");
        const Point slot = piece->position();
        // Let go 80 above its slot, the piece is back exactly in place after a tenth of a second,
        // with no sound of dropping.
        child.drags(piece, slot + Point{0, 80});
        child.waits(0.1f);
        EXPECT_EQ(piece->position(), slot);
        EXPECT_FALSE(child.heardId("effect_drop"));

        assembles(child);
        EXPECT_TRUE(child.heardId("effect_drop") && child.heardId("effect_puzzle_piece_drop"));
        child.waits(0.5f);
        child.takesPicture("it is whole");
        child.waitsForWords("apple", 3);
        EXPECT_TRUE(child.heardId("alphabet_a") && child.heardId("alphabet_phonic_a"));
        EXPECT_TRUE(child.sees("animObject"));
        // The built letter has to be gone once the object that stands for it appears.
        EXPECT_FALSE(child.sees("letterParent"));
        child.takesPicture("a is for apple");
        child.waitsForPicture("alphabet_b/", 3);
        child.leaves();
        // Stages count from 0, so a starts as "0" and b as "1". Both reports of quitting carry
        // "1".
        EXPECT_EQ(values(child, "ActivityStart", "stage"), (Texts{"0", "1"}));
        EXPECT_EQ(values(child, "ActivityQuit", "stage"), (Texts{"1", "1"}));
    });
}

TEST(AlphabetShadow, EveryLetterCanBePutTogetherAndTheButtonsGoRound) {
    const Story story = [](Player& child) {
        child.opensGame(Letters);
        for (char letter = 'a'; letter <= 'z'; ++letter) {
            EXPECT_TRUE(showsLetter(child, letter)) << letter;
            // Takes a picture of four letters: e, k, q and w. For e the code is 101, and 101 % 6
            // is 5.
            if (letter % 6 == 5) child.takesPicture("another letter");
            assembles(child);
            // Long enough for the object to appear, and short enough that the next letter has not
            // replaced it yet.
            child.waits(2.8f);
            const char sound = letter == 'x' ? 'z' : letter;  // as in xylophone
            EXPECT_TRUE(child.heardId(std::string("alphabet_phonic_") + sound));
            EXPECT_TRUE(child.shows(child.sees("animObject"), std::string("/") + letter)) << letter;
            stepsTo(child, "next");  // during the ending, this skips none
        }
        // The row is closed at both ends: after z comes a, and one step back from a leads to z.
        EXPECT_TRUE(showsLetter(child, 'a'));
        stepsTo(child, "previous");
        EXPECT_TRUE(showsLetter(child, 'z'));
    };
    play::play(story, FourByThree);
}

TEST(AlphabetShadow, BrokenFilesLockNobodyOut) {
    Tablet tablet;
    // A lone brace is not valid JSON, so the parts of letter a can't be read.
    tablet.replaces("json/activities/alphabet_parts/alphabet_parts_alphabet_a.json", "{");
    tablet.replaces("json/objectMeta/alphabet_object_set12.json", "{");
    tablet.play([](Player& child) {
        child.waitsForHome();
        const std::string home = child.page();
        child.opens(std::string("appprotocol://page?id=ActivityCommon.") + Letters);
        child.waits(1);
        // The first try ends where it began, on the home page. The second passes over the broken
        // letter and starts with b.
        EXPECT_EQ(child.page(), home);
        child.opensGame(Letters);
        EXPECT_TRUE(showsLetter(child, 'b'));
        assembles(child);
        // Building b has to lead on to c by itself, with the second broken file still in place.
        child.waitsForPicture("alphabet_c/", 6);
    });
}
