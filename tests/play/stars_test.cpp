// A careful five-year-old earns all three stars: no mistake, two seconds for each touch, and the question heard out.
// The parents' table tells the same: nothing wrong.
// A quiz that fails here wants another `complexity` in QuizInfoStore.json, or fewer things to do.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/QuizFactory.h"
#include "tests/play/Player.h"

#include <map>
#include <set>

using namespace WhApp;
using play::Player;

namespace {

// Not offered, endless, or played by other moves than `solves` knows.
const std::set<std::string> LeftOut = {"BalloonPopUnlimitedQuiz",
                                       "BalloonPopUnlimitedQuizV2",
                                       "ChristmasTreeDecorationQuiz",
                                       "ConnectTheDotsAndFillColorQuiz",
                                       "ConnectTheDotsAndTraceQuiz",
                                       "CountTheFeaturesQuiz",
                                       "GobbleVowelQuiz",
                                       "HalloweenQuiz",
                                       "HideAndSeekQuiz",
                                       "Ivyreach",
                                       "IvyreachV2",
                                       "IvyreachV3",
                                       "JigsawWordQuiz",
                                       "MemoryGame",
                                       "MemoryGameV2",
                                       "MusicInstrumentQuiz",
                                       "MusicInstrumentV2Quiz",
                                       "ScratchFunQuiz",
                                       "ScratchPad",
                                       "TrickyMaze"};
// Longer than the slowest pace that three stars allow, at least in their largest sets: the fewest stars that are left.
const std::map<std::string, int> TooLong = {
    {"ColorAndLearnWordsQuiz", 2}, {"ColorTheObjects", 2}, {"ColorTheObjectsQuizV2", 2}, {"ColorTheObjectsQuizV3", 2},
    {"ColorTheObjectsQuizV5", 2},  {"CutItOffQuiz", 2},    {"MathsMatchCount", 2},       {"RainingFruitsQuiz", 1},
    {"ScratchToRevealQuiz", 2},    {"SortItOut", 2},       {"TensAndOnesQuiz", 2}};

std::vector<std::string> quizzes() {
    std::vector<std::string> names = QuizFactory::getQuizNames();
    std::erase_if(names, [](const auto& name) { return LeftOut.contains(name) || name.starts_with("LearnToWrite"); });
    return names;
}

class Stars : public testing::TestWithParam<std::string> {};

}  // namespace

TEST_P(Stars, AreAllForACarefulChild) {
    constexpr float Touch = 2;
    play::play([](Player& child) {
        child.opensGame(GetParam());
        const Ref<AttributeBasedQuizLayer> quiz = child.sees<AttributeBasedQuizLayer>();
        ASSERT_TRUE(quiz);
        child.waitsForSilence();
        child.solves(Touch);
        const auto tooLong = TooLong.find(GetParam());
        EXPECT_GE(quiz->getStars(), tooLong == TooLong.end() ? 3 : tooLong->second)
            << "after " << quiz->getTimeTaken() / 1000.0 << " s and " << quiz->correctAttempts << " answers";
        EXPECT_EQ(quiz->wrongAttempts, 0);
    });
}
INSTANTIATE_TEST_SUITE_P(Quizzes, Stars, testing::ValuesIn(quizzes()), [](const auto& info) { return info.param; });
