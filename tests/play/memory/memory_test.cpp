/*
 * Plays the memory games from what can be seen. looksAtTheCards notes where each thing lies while
 * the cards are open, and findsAllPairs later taps those places, so the layout is never read from
 * the quiz. Around these two steps the tests check unlike cards, the order of levels with their
 * reports, and a board that cannot be laid.
 */
#include "quiz/framework/QuizBaseLayer.h"
#include "tests/play/Player.h"

#include <gtest/gtest.h>

#include <set>

using play::Player;
using Quiz = WhApp::Quiz::QuizBaseLayer;

namespace {

// What the child keeps in mind from the first look.
struct Board {
    // Two different pictures of one thing share an entry here but count separately in pictures, so
    // 4 pairs can have 8 pictures.
    std::map<std::string, std::vector<engine::Point>> places;  // by the thing shown
    std::set<std::string> pictures;
};

Board looksAtTheCards(Player& child) {
    child.waitsFor("cardFace");
    child.waits(0.5f);
    child.takesPicture("the first look");
    Board board;
    for (engine::Node* face : child.seesAll("cardFace")) {
        const std::string picture = child.pictureOf(child.topmostAt(face->worldPosition()));
        board.pictures.insert(picture);
        // Keeps the name from the last slash on, so "a/cat.png" and "b/cat.png" both become
        // "/cat.png". A path without a slash would make substr throw.
        board.places[picture.substr(picture.rfind('/'))].push_back(face->worldPosition());
    }
    // The cards must be face down again before anyone taps.
    child.waitsUntilGone("cardFace");
    return board;
}

void findsAllPairs(Player& child, const Board& board) {
    for (const auto& [thing, places] : board.places) {
        for (engine::Point place : places) child.taps(place);
        // Waits for each pair to be accepted, since a card tapped too early would not turn.
        child.waitsForSound("sparkle");
    }
    child.waitsForScoreboard();
}

}  // namespace

TEST(MemoryGame, UnlikeCardsTurnBackAndAThirdOneWaits) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<Quiz>("MemoryGame");
        EXPECT_TRUE(child.said("same"));
        const Board board = looksAtTheCards(child);
        // The map's first and last keys are different things, so their cards cannot match.
        const auto &first = board.places.begin()->second, &last = board.places.rbegin()->second;
        child.taps(first[0]);
        child.taps(last[0]);
        child.taps(first[1]);
        EXPECT_FALSE(child.heardId("effect_card_flip"));
        child.waitsUntil([quiz] { return quiz->wrongAttempts == 1; }, "the check");
        child.taps(first[0]);  // while it is still turning down
        child.waits(1);
        EXPECT_EQ(child.seesAll("cardFace").size(), 1u);
        child.takesPicture("one card is open");
        // Begins with the card that is still open; tapping it again must not spoil its pair.
        findsAllPairs(child, board);
    });
}

TEST(MemoryGameV2, TheBoardGrowsWithTheLevelsAndBeginsAgain) {
    struct Case {
        std::string masterLevel, level;
        std::size_t pairs, pictures;
        std::string stage, nextLevels, set = "animals";
    };
    // Level 9 leads to level 0 of the next master level, and after "5", "9" all begins again at "0
    // 0". Nothing stored, or values out of range such as "-4" and "77", start from the beginning
    // and so lead to "0 1".
    for (const Case& each : {Case{"", "", 2, 2, "61", "0 1"}, Case{"1", "9", 3, 3, "70", "2 0"},
                             Case{"2", "9", 4, 8, "70", "3 0"}, Case{"3", "0", 5, 10, "61", "3 1"},
                             Case{"4", "0", 6, 12, "61", "4 1"}, Case{"5", "0", 8, 8, "61", "5 1", "painted_cards"},
                             Case{"5", "9", 8, 16, "70", "0 0"}, Case{"-4", "77", 2, 2, "61", "0 1"}}) {
        play::playOnBothFrames([&each](Player& child) {
            child.stores("mgMasterLevel", each.masterLevel);
            child.stores("mgLevel", each.level);
            child.opensGame("MemoryGameV2", "set_id=" + each.set);
            const Board board = looksAtTheCards(child);
            EXPECT_EQ(board.places.size(), each.pairs);
            for (engine::Node* card : child.seesAll("cardBack")) {
                for (const char* button : {"homeButton", "nextButton"}) {
                    EXPECT_FALSE(card->worldBox().intersects(child.sees(button)->worldBox())) << button;
                }
            }
            EXPECT_EQ(board.pictures.size(), each.pictures);
            findsAllPairs(child, board);
            EXPECT_EQ(child.stored("mgMasterLevel") + " " + child.stored("mgLevel"), each.nextLevels);
            EXPECT_EQ(child.reported("quizCycleComplete"), each.nextLevels == "0 0" ? 1 : 0);
            play::Texts stages;
            for (const play::Report& report : child.reports()) {
                if (report.parameters.contains("stage"))
                    stages.push_back(report.type + " " + report.parameters.at("stage"));
            }
            const std::string complete = "quizComplete " + each.stage;
            EXPECT_EQ(stages, (play::Texts{"quizStart " + each.stage, complete, complete}));
        });
    }
}

TEST(MemoryGameV2, ABoardThatCannotBeLaidIsNotScored) {
    play::Tablet tablet;
    tablet.replaces("json/quiz/MemoryGameQuizV2.json", R"({"sets": [{"id": "empty"}]})");
    tablet.play([](Player& child) {
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=MemoryGameV2}");
        child.waits(3);
        EXPECT_NE(child.log().find("too few pictures"), std::string::npos);
        EXPECT_EQ(child.quizzesFinished(), 0);
    });
}
