// What is remembered of the child's quizzes, and what follows from it.
#include "common/Utilities.h"
#include "engine/http.h"
#include "storage/KVStore.h"
#include "tests/quiz/session_page.h"
#include "tests/support/http_server.h"

#include <ctime>
#include <set>

using namespace session;

namespace {

// The manager is the one shared instance, so a test that needs a given past writes a serialized
// AppScore under AppScoreDbKey and then calls start(). The manager answers from that record
// afterwards.
struct Score : QuizPageTest {
    QuizManager& manager = *QuizManager::getInstance();

    // Gives a local date in the form of a dateStamp: year times 10000 plus month times 100 plus
    // day, so 2 January 2026 becomes 20260102. tm_year counts from 1900 and tm_mon from 0, hence
    // the two additions.
    static int daysAgo(int days) {
        const std::time_t then = wallMilliseconds() / 1000 - days * 86400;
        std::tm day{};
        localtime_r(&then, &day);
        return (day.tm_year + 1900) * 10000 + (day.tm_mon + 1) * 100 + day.tm_mday;
    }
    // Fills in nothing but the two counts, so the accuracies that the tests expect follow from
    // correct out of total.
    void play(int correct, int total) {
        manager.updateAppScore("SortItOut", {.totalAttempts = total, .correctAttempts = correct}, 3);
    }
};

}  // namespace

TEST_F(Score, IsWrittenInAFixedFormAndReadBack) {
    AppScore score;
    score.stars = 2;
    // The empty id must not reach the text: the expected list below holds the owl alone.
    score.stickers = {"owl", ""};
    score.quizList["A"] = {.totalAttempts = 5, .nQuizPlayed = 1};
    score.progressGraphData = {{20260102, 75, 1}};
    const std::string text = QuizManager::serializeAppScore(score);
    // Compares the whole text, so the order of the keys, the indentation and the zeros that are
    // written out are all part of the form.
    EXPECT_EQ(text, R"({
    "totalScore": 0,
    "maxScore": 0,
    "stars": 2,
    "maxStars": 0,
    "nQuizPlayed": 0,
    "nQuizCancelled": 0,
    "level": 0,
    "stickers": [
        {
            "id": "owl"
        }
    ],
    "quizList": [
        {
            "id": "A",
            "totalScore": 0,
            "maxScore": 0,
            "totalAttempts": 5,
            "correctAttempts": 0,
            "wrongAttempts": 0,
            "totalTimeSpent": 0,
            "stars": 0,
            "maxStars": 0,
            "nQuizPlayed": 1,
            "nQuizCancelled": 0
        }
    ],
    "progressGraphData": [
        {
            "dateStamp": 20260102,
            "accuracyPercentage": 75,
            "nQuizPlayed": 1
        }
    ]
})");
    // Goes through text, object and text again. A field that the reader lost would show as a
    // difference if it was set above; one left at zero would look the same either way.
    EXPECT_EQ(QuizManager::serializeAppScore(QuizManager::deSerializeAppScore(text)), text);
    // Text that can't be parsed gives a score with zero stars instead of a failure.
    EXPECT_EQ(QuizManager::deSerializeAppScore("{broken").stars, 0);
}

TEST_F(Score, LearnsQuizzesThatTheAppOffersLater) {
    AppScore earlier;
    // The saved record knows one quiz, with 2 of 3 stars. OddOneOut has no entry in it yet.
    earlier.quizList["SortItOut"] = {.stars = 2, .maxStars = 3};
    AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(earlier));
    start();
    // A quiz that is offered but missing from the record is accepted, while an unknown id is
    // refused with false.
    EXPECT_TRUE(manager.updateAppScore("OddOneOut", 3, 3));
    EXPECT_FALSE(manager.updateAppScore("Dodo", 3, 3));
    // Starting again makes the manager read back what the update saved, so the stars below don't
    // come from memory alone.
    start();
    EXPECT_EQ(manager.getQuizEarnedStars("OddOneOut"), 3);
    EXPECT_FLOAT_EQ(manager.getQuizAvgScore("SortItOut"), 2 / 3.f);
    // Without any result the average is 0, not a division by zero.
    EXPECT_EQ(manager.getQuizAvgScore("MemoryGame"), 0);
    EXPECT_EQ(manager.getAllQuizStatsForParentsSection().size(), 3u);
}

TEST_F(Score, OfAnOlderVersionIsTakenOverOnce) {
    KVStore& older = *KVStore::getInstance();
    older.add("AppStars", "7");
    older.add("TotalAppStars", "9");
    older.add("SortItOutGameStars", "5");
    older.add("json/scoreboard/stickersets.json", R"({"sets": [{"earnedstickers": [
        {"sticker": "stickers/birds/owl.png"}, {"sticker": "stickers/birds/hen.png", "isearned": false}]}]})");
    AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, "");
    // The second start must find the same values as the first. Adding the older stars again would
    // make 14 of the 7.
    for (int starts = 0; starts < 2; ++starts) {
        start();
        const AppScore& score = manager.getAppScore();
        // Both scores come to 50 for each star: 7 stars make 350, and 9 make 450.
        EXPECT_EQ((std::vector{score.stars, score.maxStars, score.totalScore, score.maxScore, score.nQuizPlayed,
                               score.nQuizCancelled}),
                  (std::vector{7, 9, 350, 450, 3, 1}));
        EXPECT_EQ(manager.getQuizEarnedStars("SortItOut"), 5);
        // The id is built from the picture's path. The owl has no isearned mark and counts as
        // earned; the hen is marked false and stays out.
        EXPECT_EQ(score.stickers, std::vector<std::string>{"sticker_bird_set0_owl"});
    }
    EXPECT_EQ(older.get("AppStars"), "");
}

TEST_F(Score, TheDaysAccuracyCountsEachQuizAlike) {
    struct Quiz {
        int correct, total, accuracy;
    };
    // The last one had nothing to be right or wrong about.
    for (const auto& [correct, total, accuracy] : {Quiz{3, 4, 75}, {1, 2, 62}, {4, 4, 75}, {0, 0, 75}}) {
        // The day's value is the mean of the quizzes' percentages, however many questions they
        // had: 75, then (75 + 50) / 2 = 62.5 cut to 62, then (75 + 50 + 100) / 3 = 75. Counting
        // questions instead would give 4 of 6, or 66, after the second.
        play(correct, total);
        EXPECT_EQ(manager.getProgressGraphData().back().accuracyPercentage, accuracy);
    }
    ASSERT_EQ(manager.getProgressGraphData().size(), 1u);
    // The quiz without attempts leaves the accuracy alone but still counts as played.
    EXPECT_EQ(manager.getProgressGraphData().back().nQuizPlayed, 4);
    EXPECT_EQ(manager.getProgressGraphData().back().dateStamp, daysAgo(0));
}

TEST_F(Score, ADayThatBeginsWithAPictureToColourCanStillBePerfect) {
    // Taken as 0 percent, this first quiz would hold the day at (0 + 100) / 2 = 50.
    play(0, 0);
    play(4, 4);
    EXPECT_EQ(manager.getProgressGraphData().back().accuracyPercentage, 100);
    EXPECT_EQ(manager.getProgressGraphData().back().nQuizPlayed, 2);
}

TEST_F(Score, PicturesToColourHaveNoShareInTheDaysAccuracy) {
    for (int i = 0; i < 3; ++i) play(0, 0);
    play(4, 4);
    // How many quizzes had a share in the accuracy must survive the restart. If the four played so
    // far all weighed in, the next one would give (4 * 100 + 50) / 5 = 90 instead of (100 + 50) /
    // 2 = 75.
    start();
    play(2, 4);
    EXPECT_EQ(manager.getProgressGraphData().back().accuracyPercentage, 75);
}

TEST_F(Score, ALongDayDoesNotWearTheAccuracyDown) {
    for (int i = 0; i < 20; ++i) {
        play(1, 1);
        play(1, 2);
    }
    // Forty quizzes alternate between 100 and 50 percent. The tolerance allows for rounding, but
    // not for a loss that adds up with each quiz.
    EXPECT_NEAR(manager.getProgressGraphData().back().accuracyPercentage, 75, 2);
}

TEST_F(Score, QuizzesThatTheServerAddsCountFromTheNextStartOn) {
    HttpServer server;
    rules.server = server.url("");
    const std::string path =
        "/app/Resources/" + device.getOsName() + "/Tallycove/1.0/json/quiz/TallycoveSupportedQuizList.json";
    offer({"SortItOut"});
    // An answer without quizzes doesn't take away those that there are.
    for (const char* answer : {R"({"error": "busy"})", R"({"quizList": [{"id": "SortItOut"}, {"id": "OddOneOut"}]})"}) {
        server.answer(path, {.body = answer});
        start();
        // Still one quiz, even after the answer that lists two: an answer doesn't change the list
        // of the run that asked for it.
        EXPECT_EQ(manager.getAvailableQuizzes().size(), 1u);
        bool hasAnswered = false;  // also what was asked before
        http().send({.url = server.url("/last")}, [&](const HttpResponse&) { hasAnswered = true; });
        // Waiting here makes sure that the answer has come in before the next start relies on it.
        ASSERT_TRUE(waitFor([&] { return hasAnswered; }));
    }
    // This start is the first to use the second answer, so OddOneOut is offered and can be scored
    // from here on.
    start();
    rules.server.clear();
    EXPECT_EQ(manager.getAvailableQuizzes().size(), 2u);
    EXPECT_TRUE(manager.updateAppScore("OddOneOut", 3, 3));
}

TEST_F(Score, TheGraphKeepsTheLastTenDays) {
    AppScore score;
    score.quizList["SortItOut"];
    // Twelve days, oldest first, ending yesterday. Today's quiz makes a thirteenth, and the three
    // oldest have to go, which leaves 9 days ago up to today.
    for (int days = 12; days > 0; --days) score.progressGraphData.push_back({daysAgo(days), 50, 2});
    AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(score));
    start();
    play(1, 1);
    const auto days = manager.getProgressGraphData();
    ASSERT_EQ(days.size(), 10u);
    EXPECT_EQ(days.front().dateStamp, daysAgo(9));
    EXPECT_EQ(days.back().dateStamp, daysAgo(0));
    // Today starts afresh; the 50 percent of the days before has no part in it.
    EXPECT_EQ(days.back().accuracyPercentage, 100);
}

TEST_F(Score, PraiseFitsTheStars) {
    // Pairs a number of stars with how many different sounds it can bring. Neither 0 nor 4 stars
    // has any praise, so the manager gives null there.
    const std::pair<int, std::size_t> groups[] = {{0, 0}, {1, 2}, {2, 6}, {3, 4}, {4, 0}};
    for (const auto& [stars, count] : groups) {
        std::set<std::string> sounds;
        // The choice varies from call to call, so it is asked often enough to meet each sound.
        // With six equally likely ones, 200 draws practically never miss one.
        for (int i = 0; i < 200; ++i)
            if (const KudosInfo* kudos = manager.getKudosInfoFromStar(stars)) sounds.insert(kudos->audioId);
        EXPECT_EQ(sounds.size(), count) << stars;
    }
}

TEST_F(Score, TheBadgeRoundsToWholeStars) {
    const std::string litStar = "common/scenes/scene197/rws197_star_enable.png";
    // The two pictures differ in size so that a lit star can be told from an unlit one by its
    // content size.
    ship(litStar, Image::create(40, 40));
    ship("common/scenes/scene197/rws197_star_disable.png", Image::create(20, 20));
    // The share of the three stars is rounded, halves upwards: 2 of 6 is 1, 3 of 6 is 1.5 and
    // lights 2, 5 of 6 is 2.5 and lights 3. A maximum of 0 lights none.
    const std::tuple<int, int, int> cases[] = {{0, 0, 0}, {0, 3, 0}, {2, 6, 1}, {3, 6, 2}, {5, 6, 3}, {6, 6, 3}};
    for (const auto& [stars, maxStars, lit] : cases) {
        AppScore score;
        score.quizList["SortItOut"] = {.stars = stars, .maxStars = maxStars};
        AppManager::userSettings()->setKey(QuizManager::AppScoreDbKey, QuizManager::serializeAppScore(score));
        start();
        int shown = 0;
        const auto views = manager.getQuizScoreBadge("SortItOut", StarTypes::Train)->children();
        EXPECT_EQ(views.size(), 3u);
        for (const auto& view : views) shown += view->contentSize() == Utilities::getSpriteDimensions(litStar);
        EXPECT_EQ(shown, lit) << stars << " of " << maxStars;
    }
}

TEST_F(Score, TheCatalogueOffersWhatItKnowsWithTheNamedSets) {
    // One named set doesn't exist and one quiz is unknown; both have to be passed over without
    // harm to the rest.
    ship("json/quiz/TallycoveSupportedQuizList.json", R"({"quizList": [
        {"id": "SortItOut", "sets": ["s2", "none", "s1"], "setIndex": 4}, {"id": "Dodo"}, {"id": "OddOneOut"}]})");
    for (auto id : {"SortItOut", "OddOneOut"})
        ship("json/quiz/" + std::string(id) + ".json", R"({"sets": [{"id": "s1"}, {"id": "s2"}, {"id": "s3"}]})");
    start();
    EXPECT_EQ(manager.getAvailableQuizzes().size(), 2u);
    EXPECT_EQ(manager.getQuizInfo("Dodo"), nullptr);
    // The index is handed on as it stands, though only two sets remain. The complexity isn't given
    // in the list and falls back to "low".
    EXPECT_EQ(manager.getQuizInfo("SortItOut")->setIndex, 4);
    EXPECT_EQ(manager.getQuizInfo("SortItOut")->complexity, "low");

    auto sets = [&](const std::string& quiz) {
        std::string ids;
        for (const QuizSetDataSchema& set : manager.getQuizData(quiz)->sets) ids += set.id;
        return ids;
    };
    // The sets come in the order in which the catalogue names them, not in that of the quiz's
    // file. A quiz that names none gets the whole file.
    EXPECT_EQ(sets("SortItOut"), "s2s1");
    EXPECT_EQ(sets("OddOneOut"), "s1s2s3");
    // Asking twice gives the same object, not a second one with equal contents.
    EXPECT_EQ(manager.getQuizData("SortItOut"), manager.getQuizData("SortItOut"));
    EXPECT_EQ(manager.getQuizData("MemoryGame"), nullptr);
}
