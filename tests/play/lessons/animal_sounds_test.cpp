/*
 * Plays the whole game of animal sounds once, then a single quiz reached from stored progress. The
 * first test walks through five groups, each a title, some animals to tap and some quizzes. The
 * expected sound is always read off the picture on the screen, so picture and sound are checked
 * against each other. The second test fills the two stored keys before the game opens, because the
 * game picks up its scene from them.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "AnimalAndSoundActivityLayer";
// NumberKey is built from PathKey, which works because declarators are initialised from left to
// right.
const std::string PathKey = "AnimalAndSoundActivityLayer_CurrentRunningJson", NumberKey = PathKey + "Number";

// "cow" of ".../card_cow.png" or ".../name_cow.png".
std::string animalOn(Player& child, Node* picture) {
    const std::string path = child.pictureOf(picture);
    // For ".../card_cow.png" the name starts after the last underscore and ends before the last
    // dot, which leaves "cow".
    const std::size_t start = path.rfind('_') + 1;
    return path.substr(start, path.rfind('.') - start);
}

}  // namespace

TEST(AnimalSounds, EveryAnimalSpeaksAndEveryQuizAsksForTheOneThatIsHeard) {
    play::play([](Player& child) {
        const std::pair<int, int> groups[] = {{17, 7}, {9, 4}, {14, 6}, {5, 2}, {8, 4}};
        child.opensGame(Game);
        for (const auto& [animals, quizzes] : groups) {
            child.waitsForPicture("title_");
            child.waits(1);
            child.takesPicture("announcement");
            for (int i = 0; i < animals; ++i) {
                child.waitsForWords("Tap the animal");
                const std::string animal = animalOn(child, child.seesPicture("name_"));
                EXPECT_TRUE(child.shows(child.sees("animal"), "/" + animal + "/"));
                child.waits(2.1f);
                child.takesPicture(animal);
                child.taps("animal");
                EXPECT_TRUE(child.heard("sound_" + animal));
                child.waitsForWords("The " + animal + "!");
            }
            for (int i = 0; i < quizzes; ++i) {
                // The right card is node "9" in each quiz, so its picture tells which sound must
                // come.
                child.waitsForSound("sound_" + animalOn(child, child.waitsFor("9")));
                child.waits(3.1f);
                child.takesPicture("quiz");
                child.taps("9");
                child.waitsUntil([&] { return child.sounds().size() > 1; }, "for the praise");
                child.waits(1.6f);
            }
        }
        child.waitsFor("replayButton");
        // 5 titles, 53 animals and 23 quizzes make 81.
        EXPECT_EQ(child.stored(NumberKey), "81");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_EQ(child.reported("GameComplete"), 1);
        child.taps("replayButton");
        child.waitsForPicture("title_opening");
        child.leaves();
    });
}

TEST(AnimalSounds, AChildComesBackToItsQuizAndMayTryAgain) {
    play::Tablet tablet;
    tablet.stores(PathKey, "activities/animal_sound_activity/quiz_1.json");
    tablet.stores(NumberKey, "19");
    tablet.play([](Player& child) {
        child.opensGame(Game);
        EXPECT_TRUE(child.said("Who says this?"));
        // This tap comes too early and must be ignored, although it is the right card.
        child.taps("9");
        EXPECT_FALSE(child.heard("select_sound"));
        child.waits(6);
        child.taps("10");
        child.waitsForWords("Try again");
        child.taps("10");
        child.taps("9");
        child.waitsForPicture("card_cat");
        EXPECT_TRUE(child.said("Awesome work"));
        EXPECT_FALSE(child.said("Try again"));
        EXPECT_EQ(child.stored(NumberKey), "20");
    });
}
