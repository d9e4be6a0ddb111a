// The written question comes up over the game for some seconds. Those who play on meanwhile must see what with.
#include "controls/ui/div.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

using namespace WhApp::Quiz;
using play::Player;

TEST(Question, HidesNothingThatCanBeTouched) {
    for (const char* game : {"TensAndOnesQuiz", "MathsAddSubtract"}) {
        const play::Story story = [game](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>(game);
            child.waits(5);
            child.taps("hintButton");
            child.waits(0.5f);
            ASSERT_TRUE(quiz->isQuestionBubbleShown);
            for (const auto& sprite : quiz->quizSprites) {
                const bool isHidden = sprite->worldBox().intersects(quiz->questionBubble->worldBox());
                EXPECT_FALSE(isHidden && sprite->isTouchable) << game;
            }
            child.takesPicture("the question");
        };
        play::play(story);
        play::play(story, play::FourByThree);
    }
}
