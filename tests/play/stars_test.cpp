// A careful five-year-old earns all three stars: no mistake, two seconds for each touch, and the question heard out.
#include "desktop/Games.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizManager.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

class Stars : public testing::TestWithParam<std::string> {};

TEST_P(Stars, AreAllForACarefulChild) {
    constexpr float Touch = 2;
    play::play([](Player& child) {
        child.opensGame(GetParam());
        const Ref<AttributeBasedQuizLayer> quiz = child.sees<AttributeBasedQuizLayer>();
        const QuizMetaInfo* known = QuizManager::getInstance()->getQuizInfo(GetParam());
        if (!quiz || !known || known->complexity.empty()) return;
        child.waitsForSilence();
        child.solves(Touch);
        printf("STARS %s k=%d c=%d w=%d t=%lld stars=%d\n", GetParam().c_str(), quiz->complexityFactor, quiz->correctAttempts, quiz->wrongAttempts, (long long)quiz->getTimeTaken(), quiz->getStars());
        EXPECT_EQ(quiz->getStars(), 3);
    });
}
INSTANTIATE_TEST_SUITE_P(Quizzes, Stars, testing::ValuesIn(QuizFactory::getQuizNames()), [](const auto& info) { return info.param; });
