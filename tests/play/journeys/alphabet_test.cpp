/*
 * Follows two alphabet games, one that flies on by itself and one in which letters are found under
 * clouds. The tests move along by waiting for spoken words, so the order of the speech is what
 * holds them together. Small helpers blow the clouds away, find a round of four letters and make
 * sure that two voices never overlap. Both games are followed past Z to see that they begin again
 * at A, and a last test flies over a list of screens with a single entry.
 */
#include "tests/play/journeys/Reported.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Flight = "AlphabetActivityPageV2";
constexpr const char* Clouds = "AlphabetActivityPageV3";

int timesIn(const std::string& text, const std::string& part) {
    int times = 0;
    // The search goes on one character after the last find, so overlapping finds count too: "aa"
    // is twice in "aaa".
    for (auto at = text.find(part); at != text.npos; at = text.find(part, at + 1)) ++times;
    return times;
}

void waitsForGame(Player& child, char letter) {
    child.waitsForWords(std::string("find the letter ") + letter + "!", 40);
}

// Both clouds that lie on the letter go towards the middle of the screen.
void blowsAway(Player& child, Node* letter) {
    const Point from = child.middleOf(letter) + Point{8, -8};
    // The stroke starts 8 points to the right of the letter's middle and 8 below it. On a screen
    // 480 wide, a letter at 100 is stroked from 108 to 218, and one at 400 from 408 to 298.
    child.strokes({from, from + Point{from.x < stage().visibleSize().width / 2 ? 110.f : -110.f, 0}}, 0.3f);
}

// The sounds of letters that were found one right after the other.
void waitsForOneVoice(Player& child, const std::string& words) {
    auto hasBeenSaid = [&] {
        const auto isVoice = [](const std::string& path) { return path.find("voice/") != path.npos; };
        // This runs at every check while waiting, so two voices at the same time fail the test
        // even if the words come in the end.
        if (std::ranges::count_if(child.playing(), isVoice) > 1) child.fails("two speak at once");
        return child.said(words);
    };
    child.waitsUntil(hasBeenSaid, words);
}

void findsAllFour(Player& child) {
    for (Node* letter : child.seesPictures("tiny/letters/")) {
        blowsAway(child, letter);
        EXPECT_TRUE(child.said("You found it"));
        // Holds after the fourth letter too: the call for the next letter may not cut into the
        // praise.
        EXPECT_FALSE(child.said("next letter"));
        child.waits(1);
    }
}

TEST(BeeAlphabet, TheFlightGoesFromAToZAndOnWithoutTheGreeting) {
    play::play([](Player& child) {
        child.opensGame(Flight);
        child.waitsForWords("Bella");
        child.waitsForWords("letter A");
        const Rect letter = child.seesPicture("/letters/a.png")->worldBox();
        // A point halfway across the letter and about a fifth of the way up. On a letter 200 high
        // it lies 43 above the lower edge, and the cloud must be on top there.
        const Point hidingPlace{letter.x + letter.width / 2, letter.y + 0.215f * letter.height};
        EXPECT_EQ(child.topmostAt(hidingPlace), child.seesPicture("common/cloud.png"));
        child.takesPicture("the letter hides");
        child.waitsUntil([&] { return child.heardId("alphabet_phonic_a"); }, "its sound");
        child.waits(0.3f);
        child.takesPicture("it peeks out");
        EXPECT_TRUE(child.canSee(child.seesPicture("/letters/a.png")));
        child.waitsForWords("A is for apple");
        EXPECT_TRUE(child.heardId("alphabet_phonic_a"));
        child.waits(1.5f);
        child.takesPicture("its thing");
        EXPECT_TRUE(child.seesPicture("objects/a.png"));
        // Counted while the thing for A is shown, to be compared with the same moment one alphabet
        // later. At most five more nodes may be there by then, so the letters passed on the way
        // can't have piled up.
        const std::size_t nodes = child.nodeCount();
        child.waits(5.5f);
        child.takesPicture("on the way");
        for (char letter = 'B'; letter <= 'W'; ++letter) child.waitsForWords(letter + std::string(" is for"));
        child.waitsForWords("X is at the end of fox");  // no word begins with its sound
        child.waits(1.5f);
        child.takesPicture("the fox");
        for (char letter : {'Y', 'Z'}) child.waitsForWords(letter + std::string(" is for"));
        // All the words since the start are searched, so the second mention proves that the flight
        // went on from Z to A.
        child.waitsUntil([&] { return timesIn(child.allWords(), "A is for apple") == 2; }, "for A again");
        EXPECT_LE(child.nodeCount(), nodes + 5);
        EXPECT_EQ(timesIn(child.allWords(), "Bella"), 1);
        EXPECT_EQ(timesReported(child, "Alphabet_activity_complete"), 1);
        child.leaves();
    });
}

TEST(LetterClouds, FourFoundLettersBringTheNextOne) {
    play::play([](Player& child) {
        child.opensGame(Clouds);
        child.waitsForWords("letter A", 25);
        child.takesPicture("the letter");
        child.waitsForWords("A is for apple");
        child.waits(1.5f);
        child.takesPicture("its thing");
        waitsForGame(child, 'A');
        child.takesPicture("hidden");
        child.tapsPicture("cloud_small");
        child.waits(1.5f);
        // Four letters with two clouds each make eight. The tap before must not have removed one,
        // since only a stroke does that.
        EXPECT_EQ(child.seesPictures("cloud_small").size(), 8u);
        findsAllFour(child);
        child.takesPicture("found");
        waitsForOneVoice(child, "next letter");
        child.takesPicture("four things");
        EXPECT_EQ(child.seesPictures("tiny/objects/a.png").size(), 4u);
        waitsForGame(child, 'B');
        child.leaves();
    });
}

TEST(LetterClouds, SkippingGoesOneLetterOnEvenDuringTheEnding) {
    play::play([](Player& child) {
        child.opensGame(Clouds);
        waitsForGame(child, 'A');
        findsAllFour(child);
        // The ending of A is still going on when the first skip comes. It must lead to B and not
        // jump past it.
        child.waitsForWords("next letter");
        for (char letter = 'B'; letter <= 'Z'; ++letter) {
            child.taps("skip");
            waitsForGame(child, letter);
        }
        // One more skip after Z has to lead round to A.
        child.taps("skip");
        waitsForGame(child, 'A');
    });
}

TEST(BeeAlphabet, OneScreenRepeatsItself) {
    Tablet tablet;
    // The list is replaced before the play begins, so that the game finds only one screen. After
    // 12 seconds that screen has to be in view still, as there is no other to follow it.
    tablet.replaces("json/activities/alphabet_activity/alphabet_activity_v2.json",
                    R"({"screens": [{"bgUri": "activities/alphabet_activity/lands/lake.png", "screenTime": 1}]})");
    tablet.play([](Player& child) {
        child.opensGame(Flight);
        child.waits(12);
        EXPECT_TRUE(child.seesPicture("lands/lake"));
        child.leaves();
    });
}

}  // namespace
