// A quiz page with made-up quizzes, for tests of what stands around them.
#pragma once

#include "common/AppManager.h"
#include "common/BaseScene.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "controls/ui/DomUtils.h"
#include "platform/AdsCoreSchema.h"
#include "platform/DeviceInfoBase.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/rewards/ScoreboardLayer.h"
#include "quiz/framework/rewards/StoryManager.h"
#include "quiz/framework/session/QuizBaseScene.h"
#include "quiz/framework/session/QuizController.h"
#include "quiz/framework/session/QuizManager.h"
#include "tests/support/fingers.h"
#include "tests/support/package.h"

namespace session {

using namespace WhApp;

// Comes up at once, and ends when the test says so.
struct MadeUpQuiz : QuizBaseLayer {
    using QuizBaseLayer::load;
    // Announces itself as loaded from within load, so the page around it needs no real quiz
    // content to get going. play is dereferenced and must not be null.
    bool load(AvailableQuizTypeSetSchema* play) override {
        QuizBaseLayer::load(play);
        descriptorCopy = *play;
        // Lives on the stack and is sent by pointer, so a listener may use it during the send but
        // must not keep it.
        WhAdSchema banner("WHAdId_Quiz_Top");
        events().send(GameLayer::GameLayerEvent_RaiseGameLoadEvent, &banner);
        return true;
    }
};

// The getters read the fields at the time of the call, so a test can change a field at any moment
// without handing the settings over again.
struct Rules : PackageTest::Settings {
    int boardEvery = 1;
    bool hasBoards = true;
    std::string look = "scoreboard_5";
    int minutesWithoutAds = 0;
    // One switch for the banners of both the quiz page and the scoreboard.
    bool hasBanners = false;
    bool hasBalloons = false;
    bool hasSuggestions = false;
    std::string server;
    bool isCacheEnabled() override { return false; }
    std::string getResourceServer() override { return server; }
    bool isScoreboardSupported() override { return hasBoards; }
    int getScoreboardSkipQuizCount() override { return boardEvery; }
    std::string getScoreboardType() override { return look; }
    bool hasGamePageAdSupport() override { return hasBanners; }
    bool hasScoreboardAdSupport() override { return hasBanners; }
    std::string getScoreboardAd1Id() override { return "WHAdId_Board_Top"; }
    bool hasFullscreenAdSupport() override { return true; }
    bool hasFullscreenAdOnBackButtonSupport() override { return true; }
    int getFullscreenAdThreshold() override { return 3; }
    bool hasBalloonsOnScoreboard() override { return hasBalloons; }
    bool isSuggestionListViewEnabled() override { return hasSuggestions; }
    int getGlobalAdSkipThreshold() override { return minutesWithoutAds; }
};

// The app offers three quizzes. A fourth one that it lists hasn't been built.
struct QuizPageTest : PackageTest, testing_support::Fingers {
    static constexpr const char* Home = "appprotocol://scene/?id=Tallycove";
    static constexpr const char* PlayAll = "appprotocol://page?id=PlayGroundPage&type=play";
    static constexpr const char* quizNames[] = {"SortItOut", "OddOneOut", "MemoryGame"};
    static constexpr const char* unbuilt = "ScratchTheItems";

    QuizPageTest() {
        // Every picture that a page asks for is the same one.
        ship("any.png", Image::create(48, 48));
        // Answers for paths that end in .png and leaves the rest alone: "s.png" gets the shipped
        // picture, "lost.jpg" stays missing.
        files().setStandIn([](std::string_view path) -> std::optional<std::string> {
            if (!path.ends_with(".png")) return std::nullopt;
            return files().package() + "/any.png";
        });
        AppManager::get()->setConfigInstance(&rules);
        AppManager::get()->setDeviceInfoInstance(&device);
        // Has to be shipped before the call to offer, which ends by starting the app and so
        // initializes the managers.
        ship("json/quiz/QuizInfoStore.json", R"({"quizList": [
            {"id": "SortItOut", "complexity": "low"}, {"id": "OddOneOut", "complexity": "medium"},
            {"id": "MemoryGame", "complexity": "high"}, {"id": "ScratchTheItems"}]})");
        offer({"SortItOut", "OddOneOut", "MemoryGame"});
        // addQuiz hands back the creator that it replaces. It is kept here so that the destructor
        // can put it back for later tests.
        for (auto name : quizNames) replaced_[name] = QuizFactory::addQuiz(name, [] { return make<MadeUpQuiz>(); });
        BigFactory::getInstance()->registerwithFactory(
            "HomePage", [](const std::string&, const std::string&) { return BaseScene::create(); });
    }
    ~QuizPageTest() override {
        // The scene goes first, while the pictures, settings and creators that it may use are
        // still in place.
        stage().reset();
        files().setStandIn({});
        Navigator::navStack().clear();
        for (auto& [name, creator] : replaced_) QuizFactory::addQuiz(name, creator);
        QuizFactory::registerWithBigFactory();
        // The package must be switched back before the start below, or the managers would be
        // initialized from this test's files.
        files().setPackage(SOURCE_FOLDER "/content");
        AppManager::get()->setDeviceInfoInstance(nullptr);
        start();
    }

    void offer(const std::vector<std::string>& ids) {
        std::string list;
        // Puts a comma before all but the first entry, so two ids give two objects with one comma
        // between them, and no ids give an empty list.
        for (const std::string& id : ids) list += (list.empty() ? "" : ", ") + ("{\"id\": \"" + id + "\"}");
        ship("json/quiz/TallycoveSupportedQuizList.json", "{\"quizList\": [" + list + "]}");
        start();
    }
    // As after the app was ended and opened again.
    static void start() {
        // The manager instances must survive this, since Rewards keeps references to them across
        // restarts.
        restart();
        QuizManager::getInstance()->Initialize();
        StoryManager::getInstance()->Initialize();
    }

    void open(const std::string& uri) {
        // Home lies beneath the page, so that going back has somewhere to lead.
        Navigator::navStack() = {Home, uri};
        Scene* scene = QuizBaseScene::createWithUri(uri);
        // The cast is unchecked and relies on the controller being the scene's first child. The
        // Ref keeps it alive, so a test can still ask it things after its scene has gone.
        controller = static_cast<QuizController*>(scene->children().front().get());
        stage().replaceScene(scene);
        stage().step();
    }
    // The first check matters: with an empty stage and a controller outside a scene, two nulls
    // would compare as equal.
    bool isOnPage() const { return stage().scene() && stage().scene() == controller->scene(); }
    std::string played() const { return controller->getCurrentQuizType(); }
    static void finish(int stars = 3, int correct = 4, int wrong = 1) {
        // The third value is the sum of right and wrong answers, 4 + 1 = 5 by default, so the
        // numbers agree whatever a test passes.
        QuizStatsSchema stats{60, stars, correct + wrong, correct, wrong, 12};
        events().send(GameLayer::GameLayerEvent_RaiseLevelCompleteEvent, &stats);
    }
    static Node* board() { return DomUtils::querySelector(stage().scene(), ScoreboardLayer::Selector); }
    static void tap(Point place) {
        Fingers::tap(place);
        // One frame passes, so that a test sees what the tap has changed in the scene.
        stage().step();
    }

    Rules rules;
    DeviceInfoBase device;
    Ref<QuizController> controller;

private:
    std::map<std::string, QuizFactory::QuizCreator> replaced_;
};

}  // namespace session
