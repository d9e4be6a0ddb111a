/*
 * Plays the balloon quiz in five themes and checks the question, a wrong move, a right move and
 * the scoreboard. open starts the game with a theme's set and returns its layer, whose solution
 * set and counters the checks read. The moves themselves are left to the Player, which picks the
 * balloon, so the stories name no particular one. A separate test has the Player solve a quiz with
 * six right answers.
 */
#include "common/Url.h"
#include "controls/ui/DomUtils.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "services/ResourceLoader.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

// A theme ties a set to the sound of a hit and to the selector of what rides along. "none" matches
// no node, so such themes skip the checks of the fall.
struct Theme {
    const char* set;
    const char* popSound;
    const char* passenger;  // falls when its vehicle is hit
    // GoogleTest finds this friend through its argument and prints a theme as its set. The test
    // names are made from the same text, so sets must differ and keep to letters, digits and
    // underscores.
    friend void PrintTo(const Theme& theme, std::ostream* out) { *out << theme.set; }
};

AttributeBasedQuizLayer* open(Player& child, const std::string& set) {
    return child.opensGame<AttributeBasedQuizLayer>("BalloonPopQuiz", "set_id=" + set);
}

class BalloonPop : public testing::TestWithParam<Theme> {};

// A child of three has only the voice to go by.
TEST_P(BalloonPop, TheQuestionAsksForWhatTheRightOneShows) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, GetParam().set);
        ASSERT_EQ(quiz->solutionSet.size(), 1u);
        const std::string& type = quiz->quizSet->type;
        // The asked value comes from the picture's address, under the quiz's type. For type
        // "alphabet" and alphabet=b it is "b", and the voice must then be question_pop_alphabet_b.
        const std::string value = Url(AttributeSpriteSchema::of(quiz->solutionSet.front())->imageUri).getParam(type);
        const ResourceLoader* texts = ResourceLoader::getInstance();
        EXPECT_EQ(quiz->quizSchema->questionText, "Pop the " + texts->getLocString(type + "_" + value) + "!");
        EXPECT_TRUE(child.heardId("question_pop_" + type + "_" + value)) << value;
        for (AttributeQuizBaseSprite* other : quiz->quizSprites) {
            if (quiz->isInSolutionSet(other)) continue;
            // The value has to be unique to the right balloon, or the spoken question would have
            // two answers.
            EXPECT_NE(Url(AttributeSpriteSchema::of(other)->imageUri).getParam(type), value);
        }
    });
}

TEST_P(BalloonPop, WrongOnesStayAndTheRightOneEndsTheQuiz) {
    const Theme theme = GetParam();
    play::play([&](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, theme.set);
        EXPECT_TRUE(child.said("Pop the"));
        child.makesWrongMove();
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        // A wrong move must leave the balloons in play, the right one among them, or the quiz
        // could not be finished.
        for (const auto& balloon : quiz->quizSprites) EXPECT_FALSE(balloon->isDone);
        EXPECT_EQ(quiz->wrongAttempts, 1);

        // Taken before the right move, while the solution is still in the set. It has one member
        // here, so this is the vehicle that will be hit. The Ref keeps its passenger alive beyond
        // that.
        const Ref<Node> passenger = DomUtils::querySelector(quiz->solutionSet.front(), theme.passenger);
        child.makesRightMove();
        EXPECT_TRUE(child.heardId(theme.popSound));
        // Read after the hit, so the fall is measured over the 0.3 seconds that follow.
        const float height = passenger ? passenger->worldPosition().y : 0;
        child.waits(0.3f);
        child.takesPicture("popped");
        if (passenger) {
            constexpr float Ground = 40;
            // The passenger now hangs on the quiz itself and no longer on the vehicle it rode in.
            EXPECT_EQ(passenger->parent(), quiz);
            // A passenger at 120 has to be at 110 or lower. One at 42 only has to reach the ground
            // at 40, as 32 would be beneath it.
            EXPECT_LE(passenger->worldPosition().y, std::max(height - 10, Ground));
        }
        child.waitsForScoreboard();
        EXPECT_EQ(quiz->correctAttempts, 1);
    });
}
INSTANTIATE_TEST_SUITE_P(Themes, BalloonPop,
                         testing::Values(Theme{"balloon_number", "effect_balloon_pop_1", "none"},
                                         Theme{"bubble_alphabet", "effect_balloon_pop_1", "none"},
                                         Theme{"balloon_alphabet", "effect_balloon_pop_1", "none"},
                                         Theme{"ufo_number", "effect_metallic_boing", "cow_selector"},
                                         Theme{"spaceship_alphabet", "effect_metallic_boing", "gnome_selector"}),
                         testing::PrintToStringParamName());

TEST(BalloonPopAll, AllHaveToGoWhenAllAreAskedFor) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "balloon_all");
        // Makes sure that there are six to pop, so that the count of correct attempts below means
        // the whole set.
        ASSERT_EQ(quiz->solutionSet.size(), 6u);
        child.solves();
        child.waitsForScoreboard();
        EXPECT_EQ(quiz->correctAttempts, 6);
        // Where six balloons are right, popping them one after another must not count as a
        // mistake.
        EXPECT_EQ(quiz->wrongAttempts, 0);
    });
}

}  // namespace
