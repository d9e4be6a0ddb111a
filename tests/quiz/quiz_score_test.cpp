/*
 * Checks how a quiz turns time and attempts into points and stars, and how its JSON description
 * becomes sets of objects. The score tests set ticks and attempts on a bare layer and read the
 * stats. The description tests parse text directly, or ship files first and let a layer load them
 * by name, since the catalogue and the quiz files are looked up in the package. One test also
 * answers from a local HTTP server, and the last two follow a descriptor to the set that gets
 * opened.
 */
#include "tests/quiz/quiz_table.h"

#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "quiz/framework/session/QuizMetaInfo.h"
#include "schema/RealWorldSceneSchema.h"
#include "tests/support/http_server.h"

namespace WhApp {
namespace {

using testing::ElementsAre;
using testing::SizeIs;

// The first two lines are what goes in, the last one is what must come out.
struct Played {
    const char* complexity;
    int milliseconds, correct, wrong;
    int score, stars, seconds;
};

class QuizScore : public QuizTable {};

TEST_F(QuizScore, rewardsBeingQuickAndRight) {
    // The rows without attempts show the limits for low: 50 points up to and including 5000 ms, 40
    // up to 10000 and 25 beyond, with 3, 2 and 1 stars. Seconds are rounded up, so 5001 ms counts
    // as 6. In the third row the wrong answers would take the score below the floor, so it stays
    // at 50/3, cut to 16. An unknown word such as High scores like low.
    for (const Played& p : {
             Played{"low", 4000, 3, 1, 60, 3, 4}, Played{"medium", 15000, 2, 4, 70, 2, 15},
             Played{"low", 12000, 0, 3, 16, 1, 12},  // never less than a third
             Played{"low", 5000, 0, 0, 50, 3, 5}, Played{"low", 5001, 0, 0, 40, 2, 6},
             Played{"low", 10000, 0, 0, 40, 2, 10}, Played{"low", 10001, 0, 0, 25, 1, 11},
             Played{"high", 20000, 0, 0, 120, 2, 20}, Played{"High", 1, 0, 0, 50, 3, 1},  // no such word
         }) {
        QuizBaseLayer* quiz = make<QuizBaseLayer>();
        quiz->setComplexityFactor(p.complexity);
        // The end is set relative to the start rather than by waiting, so a limit can be hit to
        // the millisecond.
        quiz->endTicks = quiz->startTicks + p.milliseconds;
        quiz->correctAttempts = p.correct;
        quiz->wrongAttempts = p.wrong;
        const QuizStatsSchema stats = quiz->getGameStats();
        const std::string which = std::string(p.complexity) + " " + std::to_string(p.milliseconds);
        EXPECT_EQ(stats.score, p.score) << which;
        EXPECT_EQ(stats.stars, p.stars) << which;
        EXPECT_EQ(stats.timeTakenSeconds, p.seconds) << which;
        EXPECT_EQ(stats.totalAttempts, p.correct + p.wrong) << which;
    }
}

TEST_F(QuizScore, aPauseDoesntCountAsThinking) {
    // The layer is never put on a scene, so this reference is what keeps it while the stage plays.
    const Ref<QuizBaseLayer> quiz = make<QuizBaseLayer>();
    quiz->startTimer();
    stage().play(2);
    quiz->stopTimer();
    // The time is in milliseconds. The slack of 20 leaves room for the length of a frame.
    EXPECT_NEAR(double(quiz->getTimeTaken()), 2000, 20);
}

// --- description files

class QuizDescription : public QuizTable {
protected:
    static std::unique_ptr<QuizDataSchema> parse(const std::string& text) {
        JsonDictionary json;
        // A fatal ASSERT can't stand here, because it returns without a value and this function
        // has a result. Text that doesn't parse is reported and the function goes on.
        EXPECT_TRUE(json.initWithDescription(text));
        return QuizBaseLayer::parseQuizDataSchema(json);
    }
};

TEST_F(QuizDescription, aSetFallsBackOnTheQuiz) {
    const auto quiz = parse(R"({"id": "Fruit", "title": "t", "bgImg": "b.png", "customKey2": "k", "isFullBleed": true,
        "sets": [{"id": "one", "title": "own", "objects": [
                      {"objectId": "apple", "imgSrc": "a.png", "x": 3, "zIndex": 2}, {"objectId": "pear"}]},
                 {"id": "two", "objectSrc": "objectsList", "isFullBleed": false, "objects": [{"objectId": "fig"}]},
                 {"id": "room", "objectSrc": "RealWorldScene_1", "objects": [{"objectId": "fig"}],
                  "sceneExclusionList": [{"objectId": "chair", "w": 5}]}]})");
    ASSERT_THAT(quiz->sets, SizeIs(3));
    const QuizSetDataSchema& one = quiz->sets[0];
    // The set's own title wins over the quiz's t, while the picture and the key, which the set
    // lacks, come from the quiz.
    EXPECT_EQ(one.title + one.bgImg + one.customKey2, "ownb.pngk");
    // The second set says false and still ends up true: a set can't switch off what the quiz has
    // switched on.
    EXPECT_TRUE(one.isFullBleed && quiz->sets[1].isFullBleed);
    ASSERT_THAT(one.objects, SizeIs(2));
    EXPECT_EQ(one.objects[0].imgSrc, "a.png");
    EXPECT_EQ(one.objects[0].x + one.objects[0].zIndex, 5);
    EXPECT_THAT(quiz->sets[1].objects, SizeIs(1));
    // With a scene as the source, the objects listed in the set are dropped, but its exclusion
    // list is kept.
    EXPECT_THAT(quiz->sets[2].objects, SizeIs(0));
    ASSERT_THAT(quiz->sets[2].sceneExclusionList, SizeIs(1));
    EXPECT_EQ(quiz->sets[2].sceneExclusionList[0]->w, 5);
}

TEST_F(QuizDescription, takesObjectsFromTheCatalogue) {
    // This has to be shipped before parsing, as the objects are fetched then. The part of
    // objectSrc after realworld_set_ is the name of the file, and that shorter name is what the
    // set keeps.
    ship("json/objectMeta/testfruit_set1.json", R"({"name": "testfruit_set1", "objectList": [
        {"objectId": "testfruit_set1_apple", "name": "apple", "imageUri": "a.png", "x": 12.9, "y": -3.7, "w": 1, "h": 1},
        {"objectId": "testfruit_set1_pear", "imageUri": "p.png", "w": 1, "h": 1}]})");
    const auto quiz = parse(R"({"sets": [
        {"objectSrc": "realworld_set_testfruit_set1"},
        {"objectSrc": "realworld_set_testfruit_set1", "includeObjectIds": ["testfruit_set1_pear"]},
        {"objectSrc": "realworld_set_unknown_set"},
        {"objectSrc": "realworld_set_testfruit_set1", "excludeObjectIds": ["testfruit_set1_apple"]}]})");
    ASSERT_THAT(quiz->sets, SizeIs(4));
    EXPECT_EQ(quiz->sets[0].objectSrc, "testfruit_set1");
    ASSERT_THAT(quiz->sets[0].objects, SizeIs(2));
    EXPECT_EQ(quiz->sets[0].objects[0].imgSrc, "a.png");
    EXPECT_EQ(quiz->sets[0].objects[0].y, -3);
    ASSERT_THAT(quiz->sets[1].objects, SizeIs(1));
    EXPECT_EQ(quiz->sets[1].objects[0].imgSrc, "p.png");
    // An unknown name leaves a set without objects but doesn't remove the set, so the later ones
    // keep their index.
    EXPECT_THAT(quiz->sets[2].objects, SizeIs(0));
    ASSERT_THAT(quiz->sets[3].objects, SizeIs(1));
    EXPECT_EQ(quiz->sets[3].objects[0].imgSrc, "p.png");
}

TEST_F(QuizDescription, aNewerOneFromTheServerReachesWhoIsStillThere) {
    struct Online : Settings {
        std::string server;
        std::string getResourceServer() override { return server; }
    } online;
    HttpServer server;
    online.server = server.url("");
    DeviceInfoBase device;
    AppManager::get()->setConfigInstance(&online);
    AppManager::get()->setDeviceInfoInstance(&device);
    ship("json/quiz/Fruit.json", R"({"title": "shipped", "sets": []})");
    const std::string url = Utilities::getServerResPathFromLocalResPath("json/quiz/Fruit.json");
    // The local path is turned into a full address, and the server's part is cut off to get the
    // path that will be asked for. The settings with the server must be in place before that.
    server.answer(url.substr(online.server.size()), {.body = R"({"title": "newer", "sets": []})"});

    const Ref<QuizBaseLayer> quiz = make<QuizBaseLayer>();
    // A weak pointer doesn't keep the first description alive. If it is still there after the
    // newer one has arrived, something in the quiz holds on to it.
    const std::weak_ptr<const QuizDataSchema> played = quiz->loadQuizJson("Fruit");
    EXPECT_EQ(quiz->quizData->title, "shipped");
    EXPECT_TRUE(waitFor([&] { return quiz->quizData->title == "newer"; }));
    EXPECT_FALSE(played.expired()) << "the game is still playing it";

    // Nothing holds this layer, so it can be gone when its answer comes, and the answer must not
    // touch it. The second request shows that it did ask.
    make<QuizBaseLayer>()->loadQuizJson("Pears");  // gone before the answer comes
    stage().step();
    EXPECT_TRUE(waitFor([&] { return server.requests().size() >= 2; }));
    stage().play(0.1f);
    // Both objects are locals of this test, so the manager must let go of them before it returns.
    AppManager::get()->setDeviceInfoInstance(nullptr);
    AppManager::get()->setConfigInstance(&settings);
}

TEST_F(QuizDescription, aQuizOpensTheSetThatThePageAsksFor) {
    ship("json/quiz/SharedByTwo.json", R"({"isHintOnLeft": true, "sets": [
        {"id": "pears"}, {"id": "figs", "isFullBleed": true}, {"id": "plums"}]})");
    QuizBaseLayer* quiz = make<QuizBaseLayer>();
    AvailableQuizTypeSetSchema descriptor{.quizId = "OneOfTheTwo", .setId = "figs"};
    quiz->load(&descriptor);
    // Without a name the quizId is used, and there is no file called OneOfTheTwo.
    EXPECT_THROW(quiz->openQuizSet(), NothingToPlay);  // has no description of its own
    EXPECT_EQ(quiz->openQuizSet({.name = "SharedByTwo"}).id, "figs");
    // The chosen set is full bleed, so the canvas covers the whole visible stage.
    EXPECT_EQ(quiz->canvas().size(), stage().visibleSize());
    EXPECT_TRUE(quiz->isHintOnLeft);
}

TEST_F(QuizDescription, setsComeInAnOrderThatIsKept) {
    QuizMetaInfo entry;
    // Each call stands for a new play of the same quiz. The layer is new, but the entry lives on:
    // its index goes up by one per call, and the order is carried over from one play to the next.
    auto next = [&entry](std::size_t sets) {
        QuizBaseLayer* quiz = make<QuizBaseLayer>();
        quiz->quizMetaInfo = &entry;
        AvailableQuizTypeSetSchema descriptor{.setIndex = entry.setIndex++, .setPermutation = entry.setPermutation};
        quiz->load(&descriptor);
        return quiz->getSetIndex(sets);
    };
    std::vector<int> first, second;
    for (int i = 0; i < 4; ++i) first.push_back(next(4));
    for (int i = 0; i < 4; ++i) second.push_back(next(4));
    // Indexes 4 to 7 must give the same sets as 0 to 3. This is compared before sorting, which
    // destroys the order of the first round.
    EXPECT_EQ(first, second);
    std::ranges::sort(first);
    EXPECT_THAT(first, ElementsAre(0, 1, 2, 3));
    // The order that is kept was made for four sets, so it can hold 2 and 3. The result must still
    // fit the two that are left.
    EXPECT_LT(next(2), 2);  // a newer file has fewer
    EXPECT_EQ(next(0), -1);
}

}  // namespace
}  // namespace WhApp
