// Rows that follow a pattern, in a rocket, a ship and a submarine.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

#include <set>

namespace {

using engine::Node;
using play::Nodes;
using play::Player;
using Quiz = WhApp::Quiz::AttributeBasedQuizLayer;

// "ABABA": a letter for each kind of thing in the row, from left to right, without the question mark.
std::string rowOf(Player& child, const std::string& scene) {
    // seesAll answers in drawing order, which needn't run from left to right, so the items are
    // sorted by x before their letters are given.
    Nodes row = child.seesAll(scene + "_destination_item");
    std::ranges::sort(row, {}, [](const Node* item) { return item->worldPosition().x; });
    std::map<std::string, char> letters;
    std::string pattern;
    for (Node* item : row) {
        // The gap is skipped before it can take a letter, so an unfinished row comes out one
        // shorter than a finished one.
        if (child.shows(item, "question_mark")) continue;
        // The size is read before the new picture goes in, so a first picture gets A and the next
        // new one B, while a known picture keeps its letter: apple, pear, apple reads "ABA".
        pattern += letters.try_emplace(child.pictureOf(item), char('A' + letters.size())).first->second;
    }
    return pattern;
}

// Counts different pictures, not options: three draggable sprites with the same picture give 1.
std::size_t kindsOfOptions(const Player& child, const Quiz* quiz) {
    std::set<std::string> pictures;
    for (const auto& sprite : quiz->quizSprites)
        if (sprite->isDraggable) pictures.insert(child.pictureOf(sprite));
    return pictures.size();
}

TEST(PatternMatchingQuiz, TheFinishedRowLeaves) {
    struct Case {
        std::string game, set, scene, sound;
        bool leaves = true;
    };
    // An empty sound means that neither rocket nor horn may be heard, and leaves is true unless a
    // row says otherwise, as the one with the toys does.
    for (const Case& row : {Case{"PatternMatchingQuiz", "colored_shapes_set28", "rws213", "effect_rocket_launch"},
                            Case{"PatternMatchingQuiz", "fruits", "rws213", "effect_rocket_launch"},
                            Case{"PatternMatchingQuiz", "colored_smileys_set1", "rws215"},
                            Case{"PatternMatchingQuizV3", "animals", "rws214", "ship_horn_1"},
                            Case{"PatternMatchingQuizV3", "toys", "rws216", "", false}}) {
        play::play([&row](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>(row.game, "set_id=" + row.set);
            EXPECT_TRUE(child.said("What comes next?")) << child.words();
            EXPECT_EQ(kindsOfOptions(child, quiz), 4u);
            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            child.solves();
            // By now the gap is filled, so V3 rows have six things and may follow one of five
            // patterns, while the others have five and must alternate.
            if (row.game.ends_with("V3"))
                EXPECT_THAT(rowOf(child, row.scene), testing::AnyOf("ABABAB", "AABAAB", "ABBABB", "AAABBB", "ABCABC"));
            else
                EXPECT_EQ(rowOf(child, row.scene), "ABABA");
            EXPECT_FALSE(child.seesPicture("question_mark_1"));
            // Counts rockets and horns together, so a second launch fails as well as the sound of
            // the wrong vehicle. The check after it tells which of them it was.
            EXPECT_EQ(
                std::ranges::count_if(
                    child.sounds(),
                    [](auto& sound) { return sound.find("rocket") != sound.npos || sound.find("horn") != sound.npos; }),
                row.sound.empty() ? 0 : 1);
            EXPECT_TRUE(row.sound.empty() || child.heardId(row.sound));

            const Nodes travellers = quiz->findNodes({row.scene + "_main_object", row.scene + "_destination_item"});
            // The references keep the nodes alive if the game removes them during the four seconds
            // of waiting, so that their places can still be asked for.
            const std::vector<engine::Ref<Node>> kept(travellers.begin(), travellers.end());
            child.waits(1.5f);
            child.takesPicture("leaving");
            child.waits(2.5f);
            // The vehicle and its row must be beyond x = 600 together, or, where nothing leaves,
            // must all still be at 600 or less.
            for (Node* traveller : kept) EXPECT_EQ(traveller->worldPosition().x > 600, row.leaves);
            child.waitsForScoreboard();
        });
    }
}

TEST(PatternMatchingQuiz, AfterTenPlaysOtherPatternsComeAndTheBackgroundsGoRound) {
    play::play([](Player& child) {
        std::vector<std::string> rows, backgrounds;
        // The rounds share one player, since what is tested depends on how often the game was
        // opened before.
        for (int round = 0; round < 20; ++round) {
            child.opensGame("PatternMatchingQuiz", "set_id=colored_shapes_set27");
            rows.push_back(rowOf(child, "rws215"));
            backgrounds.push_back(child.pictureOf(child.sees("realworld_scene_background")));
            child.leaves();
        }
        // The first ten rounds must all show "ABAB". For the whole list to hold fewer than 20 of
        // them, at least one of the last ten has to differ.
        EXPECT_EQ(std::count(rows.begin(), rows.begin() + 10, "ABAB"), 10);
        EXPECT_LT(std::ranges::count(rows, "ABAB"), 20);
        // Twenty rounds show 13 different backgrounds, and the fourteenth, at index 13, is the
        // first one again.
        EXPECT_EQ(std::set(backgrounds.begin(), backgrounds.end()).size(), 13u);
        EXPECT_EQ(backgrounds[13], backgrounds[0]);
    });
}

TEST(PatternMatchingQuiz, ARowThatCouldGoOnInTwoWaysOffersOnlyOne) {
    play::play([](Player& child) {
        int rowsSeen = 0;
        // Which pattern comes isn't known beforehand, so games are opened until four rows of the
        // wanted kind were seen. The bound of 150 ends the search, and the count after the loop
        // then fails.
        for (int round = 0; round < 150 && rowsSeen < 4; ++round) {
            Quiz* quiz = child.opensGame<Quiz>("PatternMatchingQuiz", "set_id=fruits");
            if (rowOf(child, "rws213") == "AAAB") {
                ++rowsSeen;
                const std::string first = child.pictureOf(quiz->findNode("rws213_destination_item"));
                // After "AAAB" both A and B could follow. The three pictures counted are those in
                // the row itself, so an option with the same picture would make it four.
                EXPECT_EQ(child.seesPictures(first).size(), 3u);
            }
            child.leaves();
        }
        EXPECT_EQ(rowsSeen, 4);
    });
}

TEST(PatternMatchingQuiz, TooFewThingsArePassedOver) {
    play::Tablet tablet;
    // The set has just two things, and it must be in place before the tablet plays, as the quiz is
    // opened from it.
    tablet.replaces("json/quiz/PatternMatchingQuiz.json", R"({"sets": [{"id": "few",
        "objectSrc": "realworld_set_fruit_set1", "includeObjectIds": ["fruit_set1_apple", "fruit_set1_pear"],
        "bgImg": "potsprite://scene/?id=RealWorldScene_213"}]})");
    tablet.play([](Player& child) {
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=PatternMatchingQuiz}");
        child.waitsForHome();
        EXPECT_THAT(child.log(), testing::HasSubstr("too few things"));
        EXPECT_EQ(child.quizzesFinished(), 0);
    });
}

TEST(PatternMatchingQuizV2, AnyOptionFillsTheGapAndTheSubmarineComesUp) {
    for (const bool withTwoFingers : {false, true}) {
        play::play([withTwoFingers](Player& child) {
            Quiz* quiz =
                child.opensGame<Quiz>("PatternMatchingQuizV2", withTwoFingers ? "set_id=shapes" : "set_id=sea_animals");
            EXPECT_TRUE(child.said("Tap one")) << child.words();
            // The three options share one picture, so it doesn't matter which is tapped.
            EXPECT_EQ(kindsOfOptions(child, quiz), 1u);
            const Nodes options = child.seesAll("solutionObject");
            ASSERT_EQ(options.size(), 3u);
            // With two fingers the first and the last option are touched at once. The checks below
            // are the same for both ways: the options go, the gap is filled once and one correct
            // attempt is counted.
            if (withTwoFingers)
                child.tapsTogether({child.middleOf(options[0]), child.middleOf(options[2])});
            else
                child.taps(options[1]);
            EXPECT_FALSE(child.sees("solutionObject"));
            // The options are gone at once, but the row is read after a little more than a second.
            child.waits(1.1f);
            EXPECT_EQ(rowOf(child, "rws220"), "ABABA");
            EXPECT_FALSE(child.seesPicture("question_mark_1"));
            EXPECT_EQ(quiz->getCorrectAttempts(), 1);
            child.waits(1);
            child.takesPicture("rising");
            child.waitsForPicture("full_background_6", 3);
            child.takesPicture("at the surface");
            EXPECT_NEAR(child.middleOf(child.sees("bgPart_3")).y, 160, 1);
            child.waitsForScoreboard(3);
            EXPECT_EQ(child.quizzesFinished(), 1);
        });
    }
}

}  // namespace
