// The three hungry frogs.
#include "common/Utilities.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace {

using engine::Node;
using play::Player;
using WhApp::AttributeBasedQuizLayer;

TEST(HungryFrogQuiz, APerfectPlayCountsEveryBug) {
    const std::pair<const char*, const char*> games[] = {{"HungryFrogQuiz", "set_id=frog"},
                                                         {"HungryFrogQuiz", "set_id=lizzy"},
                                                         {"HungryFrogV2Quiz", "set_id=all_kinds"},
                                                         {"HungryFrogV3Quiz", ""}};
    for (const auto& [game, set] : games) {
        play::play([&](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>(game, set);
            EXPECT_TRUE(child.said("bugs"));
            // Taken before the first move, because the solution set shrinks with each right bug
            // until the loop below finds it empty.
            const int rightBugs = int(quiz->solutionSet.size());
            while (!quiz->solutionSet.empty()) child.makesRightMove();
            EXPECT_EQ(quiz->correctAttempts, rightBugs);
            EXPECT_EQ(quiz->wrongAttempts, 0);
            child.waitsForScoreboard();
        });
    }
}

TEST(HungryFrogQuiz, AWrongBugStaysAndLizzyTakesTheColourOfARightOne) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = nullptr;
        // The draw differs from one opening to the next, so the game is opened again until it
        // fits. Green is refused because the frog is green to begin with, and a change to the same
        // colour couldn't be seen.
        do quiz = child.opensGame<AttributeBasedQuizLayer>("HungryFrogQuiz", "set_id=lizzy");
        while (quiz->solutionSet.size() == 4 || quiz->quizFlavorId == "color_green");
        // Cuts off the six characters of "color_", so "color_red" leaves "red", which serves both
        // for the spoken words and for the frog's picture.
        const std::string color = quiz->quizFlavorId.substr(6);
        EXPECT_TRUE(child.said("the " + color + " bugs"));
        child.makesWrongMove();
        child.waits(0.5f);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        // A wrong bug must not colour the frog; only the right move further down may do that.
        EXPECT_TRUE(child.seesPicture("frog_green"));
        child.makesRightMove();
        EXPECT_TRUE(child.seesPicture("frog_" + color));
        EXPECT_FALSE(child.heardId("effect_frog_ribbet"));
    });
}

TEST(HungryFrogQuiz, TwoQuickTapsLeaveNoTongueBehind) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = nullptr;
        // Two right bugs are needed for the two taps, so smaller draws are thrown away.
        do quiz = child.opensGame<AttributeBasedQuizLayer>("HungryFrogQuiz", "set_id=frog");
        while (quiz->solutionSet.size() < 2);
        child.waits(0.6f);
        // A copy, since the quiz takes caught bugs out of its own set while this test still needs
        // both.
        const auto bugs = quiz->solutionSet;
        for (Node* bug : {bugs[0].get(), bugs[1].get()}) {
            // The finger goes down and up with no wait in between, so the second tap comes while
            // the first tongue is still out.
            child.putsDown(child.middleOf(bug));
            child.lifts();
        }
        // Both tongues must be there at once, or the check further down would not show that two
        // were cleared away.
        EXPECT_EQ(quiz->findNodes({"frog_tongue"}).size(), 2u);
        child.waits(0.32f);
        child.takesPicture("the tongue");
        child.waits(0.2f);
        // The waits add up to 0.52 seconds after the taps, by which time both tongues must have
        // been removed.
        EXPECT_FALSE(quiz->findNode("frog_tongue"));
        EXPECT_FALSE(child.canSee(bugs[0]));
        EXPECT_TRUE(child.heardId("effect_frog_ribbet"));
    });
}

TEST(HungryFrogV2Quiz, TheFrogTurnsTheColourThatIsSaid) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<AttributeBasedQuizLayer>("HungryFrogV2Quiz", "set_id=flies");
        child.waits(0.6f);
        Node* bug = quiz->solutionSet.front();
        // The record is fetched before the tap, and its image address is then the measure for both
        // the spoken colour and the drawn one.
        const WhApp::AttributeSpriteSchema* record = WhApp::AttributeSpriteSchema::of(bug);
        child.taps(bug);
        child.takesPicture("the tongue");
        const std::string code = WhApp::Utilities::color3bToHex(child.sees("rws190_frog_body")->color());
        // The word just spoken must be the value of the address's "color" parameter: for "red" it
        // looks for "color=red&". The closing "&" keeps a word from matching the beginning of a
        // longer one.
        EXPECT_THAT(record->imageUri, testing::HasSubstr("color=" + child.words() + "&"));
        // The last six characters of the address are a hex colour, compared with the frog body's
        // tint without regard to case, so "FF8800" equals "ff8800". The address must be at least
        // six characters long for the cut to work.
        EXPECT_STRCASEEQ(record->imageUri.substr(record->imageUri.size() - 6).c_str(), code.c_str());
        child.solves();
        child.waitsForScoreboard();
    });
}

TEST(HungryFrogV3Quiz, ALotusOpensForASecondAndTheTadpolesWriggleAtTheEnd) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<AttributeBasedQuizLayer>("HungryFrogV3Quiz");
        child.waits(0.6f);
        child.taps("rws190_2_lotus_1");
        // The flower must open within half a second and be closed again within the next second and
        // a half.
        child.waitsForPicture("lotus_2", 0.5f);
        child.waitsForPicture("lotus_1", 1.5f);
        // Tapping a lotus is play and not an answer, so it must not count as a mistake.
        EXPECT_EQ(quiz->wrongAttempts, 0);
        while (!quiz->solutionSet.empty()) child.makesRightMove();
        // The tadpoles come only after the last right bug, so this wait has to stand between the
        // moves and the scoreboard.
        child.waitsForPicture("tadpole_4", 1);
        child.waitsForScoreboard();
    });
}

}  // namespace
