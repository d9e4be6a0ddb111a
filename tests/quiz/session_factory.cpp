// Quizzes and pages by their names.
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizType.h"
#include "tests/quiz/session_page.h"

using namespace session;

// The cases stand on both sides of each end of the range: 99 and 257 lie just outside and give
// "none", while 100 and 256 are the first and last with a name of their own.
TEST(QuizNames, EachTypeHasOne) {
    const std::pair<int, const char*> cases[] = {{99, "none"},
                                                 {100, "ColorTheObjects"},
                                                 {129, "SortItOut"},
                                                 {158, "BalloonPopQuiz"},
                                                 {256, "RhymingWordsMatchQuiz"},
                                                 {257, "none"}};
    for (const auto& [type, name] : cases) EXPECT_EQ(QuizName::getQuizNameFromQuizType(type), name);
    // Building the map twice must leave it as it was. The 157 entries are 256 - 100 + 1, so two
    // types that shared a name would show as a smaller map.
    QuizFactory::createQuizNameToKeyMap();
    QuizFactory::createQuizNameToKeyMap();
    EXPECT_EQ(QuizFactory::quizNameToKeyMap.size(), 157u);
    EXPECT_EQ(QuizFactory::quizNameToKeyMap.at("SortItOut"), 129);
}

TEST(QuizNames, AllButTwoHaveALayer) {
    const std::vector<std::string> built = QuizFactory::getQuizNames();
    std::vector<std::string> others;
    // Walks up the type numbers, so the leftover names come in that order, which ElementsAre
    // checks too.
    for (QuizType type = QuizName::First; type <= QuizName::Last; ++type) {
        const std::string name = QuizName::getQuizNameFromQuizType(type);
        if (std::ranges::count(built, name) == 0) others.push_back(name);
    }
    EXPECT_THAT(others, testing::ElementsAre("ScratchTheItems", "WordsSpellingQuiz"));
    // A name without a layer gives null. "sortitout" is among them because upper and lower case
    // matter.
    for (auto name : {"ScratchTheItems", "none", "", "sortitout"}) EXPECT_FALSE(QuizFactory::createQuizLayer(name));
}

struct Pages : QuizPageTest {};

TEST_F(Pages, OpenUnderEachOfTheirNames) {
    for (auto name : {"QuizPage", "PlayGroundPage", "VaveZoz.QuizBaseScene"})
        EXPECT_TRUE(dynamic_cast<QuizBaseScene*>(QuizFactory::createNode(name, PlayAll))) << name;
    for (auto name : {"stickerboard", "StickerBoard", "storypage", "StoryPage", "exitAppScreen"})
        EXPECT_TRUE(dynamic_cast<Scene*>(QuizFactory::createNode(name, ""))) << name;
    // An unknown page name gives null, even one that begins like a known name.
    for (auto name : {"StickerBoard_v2", "Nothing", ""}) EXPECT_FALSE(QuizFactory::createNode(name, "")) << name;
}
