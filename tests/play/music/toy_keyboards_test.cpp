// The two keyboards among the quizzes.
#include "tests/play/Player.h"

namespace {

using engine::Node;
using engine::Point;
using play::Player;

TEST(MusicInstrumentQuiz, TheKeysPlayTheScaleAndTheDogDances) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("MusicInstrumentQuiz");
        child.waits(1);
        EXPECT_FALSE(child.isPlaying("background"));
        // The key number goes up in the last check of the round, so the lines before it still mean
        // the same key. The picture "key_on" shows a key at rest and "key_off" one that is held.
        for (int key = 1; const std::string note : {"do", "re", "mi", "fa", "sol", "la", "ti", "doo"}) {
            child.putsDown(child.middleOf(child.seesPicture("key_on_" + std::to_string(key))));
            // The notes exist under two prefixes, and either will do.
            EXPECT_TRUE(child.heardId("piano_" + note) || child.heardId("piano_2_" + note)) << note;
            EXPECT_TRUE(child.seesPicture("key_off_" + std::to_string(key++)));
            child.lifts();
        }
        // The second tap comes while the dog is already dancing. It is found by the start of its
        // picture's name, as any step may be showing.
        for (int tap = 0; tap < 2; ++tap) {
            child.tapsPicture("dog_");
            child.waits(0.3f);
            child.waitsForPicture("dog_3", 1);
        }
        EXPECT_TRUE(child.heardId("party_horn"));
        child.waits(3);
        EXPECT_TRUE(child.seesPicture("dog_1"));
        // This is a toy with nothing to solve, so playing it must not count as a finished quiz.
        EXPECT_EQ(child.quizzesFinished(), 0);
        child.leaves();
    });
}

TEST(MusicInstrumentV2Quiz, EachKeyAndButtonHasItsSoundAndNoNotesPileUp) {
    for (const std::string voice : {"piano", "organ", "marimba"}) {
        play::play([&voice](Player& child) {
            child.opensGame("MusicInstrumentV2Quiz", "set_id=" + voice);
            child.waits(1);
            // Counted before the first touch, so that notes which stay behind show up at the end.
            const std::size_t nodes = child.nodeCount();
            const auto plays = [&](Point place, const std::string& kind, int number) {
                child.taps(place);
                child.waits(0.3f);
                EXPECT_TRUE(child.heardId("keyboard_" + voice + "_" + kind + "_" + std::to_string(number)));
                EXPECT_EQ(child.sounds().size(), 1u) << kind << number;
            };
            std::vector<Point> white;
            // Aims 45 below the middle, because the black keys cover the upper part of the white
            // ones.
            for (Node* key : child.seesPictures("white_key_off")) white.push_back(child.middleOf(key) - Point{0, 45});
            ASSERT_EQ(white.size(), 10u);
            for (int key = 1; key <= 10; ++key) plays(white[key - 1], "white", key);
            // A black key lies between two white ones, but none follows the third or the seventh.
            // For 4 the point is midway between the fourth and fifth white keys, raised by 70, and
            // belongs to black key 3.
            for (int key = 1; int after : {1, 2, 4, 5, 6, 8, 9}) {
                plays((white[after - 1] + white[after]) / 2 + Point{0, 70}, "black", key++);
            }
            for (int button = 1; button <= 5; ++button) {
                plays(child.middleOf(child.seesPicture("music_button_" + std::to_string(button))), "effect", button);
            }
            // The last tap was 0.3 seconds ago, so its notes must still be rising.
            EXPECT_GT(child.nodeCount(), nodes);
            child.takesPicture("notes rise");
            child.waits(2.5f);
            EXPECT_EQ(child.nodeCount(), nodes);
            child.leaves();
        });
    }
}

}  // namespace
