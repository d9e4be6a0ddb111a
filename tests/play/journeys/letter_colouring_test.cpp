/*
 * Plays the letter colouring page as a child would: a tap opens a picture on the board, a pencil
 * colours it, and the cross or the back key closes it. The two helpers hold that opening and
 * closing, with the second each needs to settle. Sessions played on one Tablet share what was
 * saved, and that is how kept pictures are checked. Further cases cover timing, the order of the
 * letters and letter files that only point to one another.
 */
#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "kit/SavedPictures.h"
#include "services/ConfigurationBase.h"
#include "tests/play/Player.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Colouring = "ColoringActivityPageV2";

// Returns the node that was tapped, so that a caller can still find the middle of the picture on
// the board or tap it again once the board is closed.
Node* opensBoard(Player& child, std::string_view selector) {
    Node* picture = child.waitsFor(selector);
    child.taps(picture);
    child.waits(1);
    return picture;
}

void closesBoard(Player& child) {
    child.tapsPicture("cross_set_0");
    child.waits(1);
}

// A wide range rather than one exact value, as paint mixes with the picture below it: 230, 60, 60
// passes, while an orange of 230, 140, 40 fails on green.
bool isRed(Color4 color) {
    return color.r > 200 && color.g < 110 && color.b < 110;
}

TEST(LetterColouring, AColouredPictureIsNamedKeptAndFollowedByTheNextLetter) {
    Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame(Colouring, "alphabet=a");
        child.waitsForWords("This is the letter A");
        // The letter is opened and closed without a stroke. The second session relies on that when
        // it expects no _user.png for the letter.
        opensBoard(child, "letter");
        closesBoard(child);
        EXPECT_TRUE(child.said("lovely letter A"));
        child.waitsForWords("Tap the apple");
        Node* apple = opensBoard(child, "apple");
        child.tapsPicture("pencils/red");
        // A point beside the middle; the same point is tapped and then read back, so the colour
        // found there can only be that of the tap.
        const Point cheek = child.middleOf(apple) + Point{35, 15};
        child.taps(cheek);
        EXPECT_TRUE(isRed(child.colorAt(cheek)));
        child.takesPicture("colouring");
        closesBoard(child);
        EXPECT_TRUE(child.said("A is for apple"));
        // A second tap on the finished apple must not open the board again, which the missing
        // cross below shows.
        child.taps(apple);
        child.waits(1);
        child.takesPicture("back in its place");
        EXPECT_FALSE(child.seesPicture("cross_set_0")) << "the board opens once";
        child.waitsForWords("This is the letter B");
        child.pressesBack();
        child.waits(1);
        EXPECT_TRUE(child.page().ends_with("id=Tallycove"));
    });
    tablet.play([](Player& child) {
        // A name that is no letter. That the apple coloured in the first session turns up here
        // shows that the page fell back to A and that the tablet kept the picture.
        child.opensGame(Colouring, "alphabet=../nothing");
        EXPECT_FALSE(child.seesPicture("_user.png")) << "the letter was left white";
        opensBoard(child, "letter");
        closesBoard(child);
        child.waitsForPicture("apple_user.png");
    });
}

TEST(LetterColouring, TheDogDancesInTheSkirtThatWasColoured) {
    play::play([](Player& child) {
        child.opensGame(Colouring, "alphabet=d");
        for (const char* picture : {"letter", "duck", "skirt_hearts"}) {
            child.waitsFor(picture);
            child.waits(2);
            child.takesPicture(picture);
            // The first tap, inside opensBoard, opens the board; the second lands on the same node
            // there and colours it. No pencil is picked, so the one already chosen is used.
            // Without this second tap there would be no skirt_hearts_user for the dog to wear.
            child.taps(opensBoard(child, picture));
            closesBoard(child);
        }
        child.waitsForWords("her dance");
        child.takesPicture("the dance");
        EXPECT_TRUE(child.shows(child.sees("seclected_dog_skirt"), "skirt_hearts_user"));
        child.waitsForWords("letter E");
    });
}

TEST(LetterColouring, TheDuckTurnsRoundAndSwimsAway) {
    play::play([](Player& child) {
        child.opensGame(Colouring, "alphabet=d");
        opensBoard(child, "letter");
        closesBoard(child);
        Node* duck = opensBoard(child, "duck");
        closesBoard(child);
        // Read after the board has closed and before the duck sets off. A negative scaleX then
        // means she is mirrored, and a smaller x that she has moved left.
        const float home = duck->position().x;
        child.waits(1.6f);
        child.takesPicture("swimming away");
        EXPECT_LT(duck->scaleX(), 0);
        EXPECT_LT(duck->position().x, home);
    });
}

TEST(LetterColouring, OnlyThePhonicsAppSoundsTheLetterThreeTimesBeforeTheWord) {
    struct PhonicsApp : WhApp::ConfigurationBase {
        std::string appName() override { return std::string(WhApp::RegisteredApps::Cindermoss); }
    };
    for (const bool teachesPhonics : {false, true})
        play::play([teachesPhonics](Player& child) {
            child.opensGame(Colouring, "alphabet=a");
            opensBoard(child, "letter");
            // Static, because the manager is given a bare pointer and the object has to outlive
            // this lambda.
            static PhonicsApp phonicsApp;
            child.allowsMissing("config/Cindermoss");
            // Set only after the letter's board is open, so both runs are alike up to the cross.
            // The plain run comes first in the loop and cannot meet this instance.
            if (teachesPhonics) WhApp::AppManager::get()->setConfigInstance(&phonicsApp);
            child.tapsPicture("cross_set_0");
            const float closed = child.seconds();
            child.waitsForSound("a/letter.mp3");
            // Counted from the tap on the cross: with phonics the sound may start between 3.1 and
            // 3.7 seconds later, without it within 0.3.
            EXPECT_NEAR(child.seconds() - closed, teachesPhonics ? 3.4f : 0, 0.3f);
            const auto isPhonic = [](const std::string& sound) { return sound.ends_with("a/phonic.mp3"); };
            EXPECT_EQ(std::ranges::count_if(child.sounds(), isPhonic), teachesPhonics ? 3 : 0);
            child.waitsFor("apple");
            // Measured from the same tap, not from the sound: the apple comes after about 7
            // seconds instead of 4, so the phonics put it off by 3.
            EXPECT_NEAR(child.seconds() - closed, teachesPhonics ? 7 : 4, 0.3f);
        });
}

// Each letter has its own page and a thing, and leads to the next.
TEST(LetterColouring, GoesFromAToZ) {
    play::play([](Player& child) {
        child.opensGame(Colouring, "alphabet=e");  // the dog has her own story
        // Twenty-five letters in the order in which the pages lead on, Z being followed by A; D is
        // only awaited at the end. The std::string drops the closing zero, which a loop over the
        // bare literal would take for one more letter.
        for (const char letter : std::string("EFGHIJKLMNOPQRSTUVWXYZABC")) {
            child.waitsForWords(std::string("This is the letter ") + letter);
            opensBoard(child, "letter");
            closesBoard(child);
            // Matches whichever thing the letter has by its folder, so no list of 25 names is
            // needed.
            child.taps(child.waitsForPicture("v2/pictures/"));
            child.waits(1);
            closesBoard(child);
            // One side of the plus has to be a std::string; a char added to a bare literal would
            // move a pointer instead of joining text.
            EXPECT_TRUE(child.said(letter + std::string(" is for"))) << child.words();
        }
        child.waitsForWords("This is the letter D");
    });
}

TEST(LetterColouring, APencilFromDownTheListColoursAndTheBackKeyKeepsThePicture) {
    play::play([](Player& child) {
        child.opensGame(Colouring, "alphabet=i");
        Node* letter = opensBoard(child, "letter");
        child.takesPicture("the board");
        const Point middle = child.middleOf(child.waitsForPicture("pencils/yellow"));
        // Each stroke runs 130 units, from 60 below the yellow pencil to 70 above it. Three of
        // them, and a second to come to rest, bring the brown pencil within reach.
        for (int i = 0; i < 3; ++i) child.strokes({middle - Point{0, 60}, middle + Point{0, 70}}, 0.4f);
        child.waits(1);
        child.tapsPicture("pencils/brown");
        child.taps(letter);
        const Color4 brown = child.colorAt(child.middleOf(letter));
        // Brown is known by the order of its channels: 150, 90, 40 passes, while a bright yellow
        // such as 255, 220, 0 fails on red.
        EXPECT_TRUE(brown.r < 200 && brown.r > brown.g && brown.g > brown.b);
        child.takesPicture("the last pencils");
        // The board is still open here and the cross is never pressed, so leaving has to save the
        // picture for the second visit.
        child.pressesBack();
        child.waits(1);
        EXPECT_TRUE(child.page().ends_with("id=Tallycove"));
        child.opensGame(Colouring, "alphabet=i");
        EXPECT_TRUE(child.shows(child.sees("letter"), "i_user.png"));
    });
}

TEST(LetterColouring, APictureOfAnEarlierVersionIsFound) {
    play::play([](Player& child) {
        const WhApp::SavedPictures earlier("cbv2_cached/activities-coloring_activity_v2-letters-");
        // Saved before the page opens, since the letter is looked at directly after opening.
        // Stored as i.png under the old prefix, it must come up as i_user.png in cbv2_cached.
        earlier.saveImageToDisk("i.png", Image::create(8, 8));
        child.opensGame(Colouring, "alphabet=i");
        EXPECT_TRUE(child.shows(child.sees("letter"), "cbv2_cached/i_user.png"));
    });
}

TEST(LetterColouring, LettersWithoutScenesDoNotForwardForEver) {
    Tablet tablet;
    // None of the three replaced letters has scenes, only a name and a next. From x the way leads
    // to y, which is left as it was and can be shown; b and c name each other, so following them
    // has to end at the home page.
    tablet.replaces("json/activities/coloring_activity_v2/x.json", R"({"name": "x", "next": "y"})");
    tablet.replaces("json/activities/coloring_activity_v2/b.json", R"({"name": "b", "next": "c"})");
    tablet.replaces("json/activities/coloring_activity_v2/c.json", R"({"name": "c", "next": "b"})");
    tablet.play([](Player& child) {
        child.opensGame(Colouring, "alphabet=x");
        child.waitsForWords("letter Y");
        child.leaves();
        child.opens("appprotocol://page?id=ColoringActivityPageV2&alphabet=b");
        child.waits(2);
        EXPECT_TRUE(child.page().ends_with("id=Tallycove"));
    });
}

}  // namespace
