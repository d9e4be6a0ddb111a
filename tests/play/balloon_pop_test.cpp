/*
 * Plays the balloon quiz in several themes, opened through a page address, and checks the
 * question, a wrong tap, a right tap and the end. open returns the quiz layer, whose solution set
 * decides which balloons are right. findBalloon then waits until one of the wanted sort has
 * floated into reach, so that the taps don't miss. The themed tests run once per Theme, and a last
 * one covers a quiz in which six balloons have to go.
 */
#include "common/Url.h"
#include "controls/ui/DomUtils.h"
#include "services/ResourceLoader.h"
#include "tests/play/balloons.h"

using namespace WhApp;
using play::findBalloon;
using play::Player;

namespace {

// One row of test data. Themes without a passenger have "none" as the selector, which finds
// nothing and so skips the checks of the fall.
struct Theme {
    const char* set;
    const char* popSound;
    const char* passenger;  // falls when its vehicle is hit
};

// The address names the quiz in braces and the theme in set_id. The cast gives null when the node
// found is of another class.
AttributeBasedQuizLayer* open(Player& child, std::string_view set) {
    child.opens("appprotocol://page?id=PlayGroundPage&q1={id=BalloonPopQuiz}&set_id=" + std::string(set));
    return dynamic_cast<AttributeBasedQuizLayer*>(child.waitsFor("quizLayer"));
}

class BalloonPop : public testing::TestWithParam<Theme> {};

// A child of three has only the voice to go by.
TEST_P(BalloonPop, TheQuestionAsksForWhatTheRightOneShows) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, GetParam().set);
        ASSERT_EQ(quiz->solutionSet.size(), 1u);
        const std::string& type = quiz->quizSet->type;
        // The value is read from the parameters of the picture's address. With the type "number"
        // and number=3 in the address it is "3", and the text and the sound are then looked up
        // under number_3.
        const std::string value = Url(AttributeSpriteSchema::of(quiz->solutionSet.front())->imageUri).getParam(type);
        const ResourceLoader* texts = ResourceLoader::getInstance();
        EXPECT_EQ(quiz->quizSchema->questionText, "Pop the " + texts->getLocString(type + "_" + value) + "!");
        EXPECT_TRUE(child.heard(texts->getAudio("question_pop_" + type + "_" + value))) << value;
        for (AttributeQuizBaseSprite* other : quiz->quizSprites) {
            // No other balloon may carry the value asked for, or a child who listened well could
            // still be told it was wrong.
            if (quiz->isInSolutionSet(other)) continue;
            EXPECT_NE(Url(AttributeSpriteSchema::of(other)->imageUri).getParam(type), value);
        }
    });
}

TEST_P(BalloonPop, WrongOnesStayAndTheRightOneEndsTheQuiz) {
    const Theme theme = GetParam();
    play::play([&](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, theme.set);
        ASSERT_TRUE(quiz);
        EXPECT_TRUE(child.heard("pop_the"));
        AttributeQuizBaseSprite* wrong = findBalloon(child, quiz, false);
        child.taps(wrong);
        EXPECT_TRUE(child.heard("negative_ding_3"));
        // The balloon can still be tapped after the mistake, which is only counted.
        EXPECT_TRUE(wrong->isTouchable);
        EXPECT_EQ(quiz->wrongAttempts, 1);

        AttributeQuizBaseSprite* right = findBalloon(child, quiz, true);
        // Looked up while the vehicle is whole. The Ref keeps the passenger alive when the vehicle
        // goes.
        const Ref<Node> passenger = DomUtils::querySelector(right, theme.passenger);
        // Measured before the tap, so the fall is counted from where the vehicle was hit.
        const float height = passenger ? passenger->worldPosition().y : 0;
        child.taps(right);
        EXPECT_TRUE(child.heard(theme.popSound));
        child.waits(0.3f);
        child.takesPicture(std::string("balloon_pop_") + theme.set);
        if (passenger) {
            constexpr float Ground = 40;
            EXPECT_EQ(passenger->parent(), quiz);
            // It must have fallen by 10 or reached the ground. From 200 it may be at 190 at most,
            // and from 45 at 40, since 35 would lie below the ground.
            EXPECT_LE(passenger->worldPosition().y, std::max(height - 10, Ground));
        }
        child.waitsForEvent(GameLayer::GameLayerEvent_RaiseScoreBoardCalledEvent);
        EXPECT_EQ(quiz->correctAttempts, 1);
    });
}
// The last argument names a test after its set. The names have to differ and may hold only
// letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Themes, BalloonPop,
                         testing::Values(Theme{"balloon_number", "effect_balloon_pop_1", "none"},
                                         Theme{"bubble_alphabet", "effect_balloon_pop_1", "none"},
                                         Theme{"ufo_number", "effect_metallic_boing", "cow_selector"},
                                         Theme{"spaceship_alphabet", "effect_metallic_boing", "gnome_selector"}),
                         [](const auto& info) { return std::string(info.param.set); });

TEST(BalloonPopAll, AllHaveToGoWhenAllAreAskedFor) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "balloon_all");
        // Six are right at the start. The loop below runs until the set is empty, looking for a
        // reachable balloon anew each time.
        ASSERT_EQ(quiz->solutionSet.size(), 6u);
        while (!quiz->solutionSet.empty()) child.taps(findBalloon(child, quiz, true));
        child.waitsForEvent(GameLayer::GameLayerEvent_RaiseScoreBoardCalledEvent);
        EXPECT_EQ(quiz->correctAttempts, 6);
        EXPECT_EQ(quiz->wrongAttempts, 0);
    });
}

}  // namespace
