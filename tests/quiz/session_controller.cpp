// A child's way through a quiz page.
#include "common/Url.h"
#include "common/UserDataManager.h"
#include "kit/Script.h"
#include "platform/InstEvent.h"
#include "platform/PlatformInteropBase.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"
#include "quiz/framework/rewards/StickersDatabaseManager.h"
#include "tests/quiz/session_page.h"
#include "tests/support/Phone.h"
#include "tests/support/nodes.h"

using namespace session;

namespace {

// Counted from finish(). The steps are added up by the tests, so a longer ending in the code means
// a larger number here.
constexpr float untilTheBoard = 2.6f;       // half a second, the applause
// Until this has passed as well, the board is up but leaves taps unanswered.
constexpr float untilTheBoardTakes = 3.4f;  // its opening

using QuizPage = QuizPageTest;

std::vector<std::string> ids(const std::vector<QuizMetaInfo*>& quizzes) {
    std::vector<std::string> names;
    for (const QuizMetaInfo* quiz : quizzes) names.push_back(quiz->id);
    return names;
}

}  // namespace

TEST_F(QuizPage, EachFinishedQuizIsRecordedAndLeadsToTheNext) {
    open(PlayAll);
    // Three quizzes are offered, so the fourth round comes back to the first.
    for (std::string name : {"SortItOut", "OddOneOut", "MemoryGame", "SortItOut"}) {
        EXPECT_EQ(played(), name);
        finish(2);
        stage().play(untilTheBoard);
        // This one is fatal, since without a board the tap below would land on the quiz.
        ASSERT_TRUE(board());
        stage().play(untilTheBoardTakes);
        tap({50, 200});
        EXPECT_FALSE(board());
    }
    // The last play was of the quiz at index 0, so index 1 is next, and a newly opened page starts
    // there.
    EXPECT_EQ(QuizManager::getInstance()->getQuizTimeQuizIndex(), 1);

    // The play goes on there, and the stars are still there after a restart.
    open(PlayAll);
    EXPECT_EQ(played(), "OddOneOut");
    start();
    // Four plays with 2 stars each make 8. SortItOut was played twice, so it has earned 4 out of 2
    // times 3.
    EXPECT_EQ(QuizManager::getInstance()->getTotalStars(), 8);
    EXPECT_EQ(QuizManager::getInstance()->getQuizEarnedStars("SortItOut"), 4);
    EXPECT_EQ(QuizManager::getInstance()->getQuizTotalStars("SortItOut"), 6);
}

TEST_F(QuizPage, TheLayerKnowsWhatToPlay) {
    open("appprotocol://scene/?id=PlayGroundPage&q1={id=MemoryGame}&q2={id=Dodo}&q3={id=SortItOut}&set_id=s2");
    // Dodo is not a quiz that can be played, so it drops out of the list without ending it.
    EXPECT_EQ(ids(controller->getPlayList()), (std::vector<std::string>{"MemoryGame", "SortItOut"}));
    // This refers into the current layer, so it is read before the skips replace that layer, and
    // fetched anew afterwards.
    const AvailableQuizTypeSetSchema& play = controller->getCurrentQuizLayer()->descriptorCopy;
    EXPECT_EQ(play.quizId, "MemoryGame");
    EXPECT_EQ(play.setId, "s2");
    EXPECT_EQ(play.complexity, "high");
    EXPECT_EQ(play.setIndex, 0);

    // Two quizzes are left in the list, so two skips lead back to the first. Its set index has
    // then gone from 0 to 1.
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    EXPECT_EQ(played(), "MemoryGame");
    const AvailableQuizTypeSetSchema& again = controller->getCurrentQuizLayer()->descriptorCopy;
    EXPECT_EQ(again.setIndex, 1);
    EXPECT_EQ(Url::getParam(again.uri, "quizSkipped"), "true");
}

TEST_F(QuizPage, PlaysTheListThatItsAddressNames) {
    // A list can be named in three ways: not at all, which gives what is on offer, by names after
    // type, or by numbered q entries. Unknown names are dropped from it.
    const std::pair<std::string, std::vector<std::string>> cases[] = {
        {PlayAll, {"SortItOut", "OddOneOut", "MemoryGame"}},
        {"appprotocol://page?id=PlayGroundPage&type=MemoryGame,Dodo,SortItOut", {"MemoryGame", "SortItOut"}},
        {"appprotocol://page?id=PlayGroundPage&q1={id=OddOneOut}", {"OddOneOut"}},
    };
    for (const auto& [uri, quizzes] : cases) {
        open(uri);
        EXPECT_EQ(ids(controller->getPlayList()), quizzes) << uri;
        EXPECT_EQ(played(), quizzes.front()) << uri;
    }
}

TEST_F(QuizPage, SkippingOrLeavingEndsWhatWasToCome) {
    for (bool hasBoards : {true, false}) {
        rules.hasBoards = hasBoards;
        open("appprotocol://page?id=PlayGroundPage&type=SortItOut,OddOneOut,MemoryGame");
        finish();
        // One second into the ending the board is still to come, at 2.6 seconds. The skip must
        // call off that wait, or the page would move on a second time during the ten seconds
        // below.
        stage().play(1);
        events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
        stage().play(10);
        EXPECT_EQ(played(), "OddOneOut");  // once, not twice
        EXPECT_FALSE(board());

        finish();
        events().send(GameLayer::GameLayerEvent_RaiseGameQuitEvent);
        stage().play(10);
        EXPECT_FALSE(isOnPage());
        // Leaving removes the page itself from the stack, not just from the screen.
        EXPECT_EQ(Navigator::navStack(), std::vector<std::string>{Home});
    }
}

TEST_F(QuizPage, AQuizThatIsLeftDuringItsEndingCountsAndOneThatIsLeftBeforeDoesNot) {
    // The four ways out of a quiz: skip, quit, back and the app going to the background. Each is
    // tried on an unsolved and on a solved quiz.
    const std::function<void()> exits[] = {
        [] { events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent); },
        [] { events().send(GameLayer::GameLayerEvent_RaiseGameQuitEvent); },
        [] { Navigator::navigateBack(); },
        [] { events().send(EnterBackgroundEvent); },
    };
    int counted = 0;
    for (const auto& leaves : exits) {
        for (bool isSolved : {false, true}) {
            open(PlayAll);
            if (isSolved) controller->getCurrentQuizLayer()->endPlay();
            leaves();
            stage().play(10);
            // The expected number is raised within the comparison, by 1 for a solved quiz and by 0
            // otherwise. The score isn't reset between rounds, so it runs 0, 1, 1, 2 and so on up
            // to 4.
            EXPECT_EQ(QuizManager::getInstance()->getAppScore().nQuizPlayed, counted += isSolved);
        }
    }
}

TEST_F(QuizPage, TheShelfBehindAQuizThatIsLeftDuringItsEndingIsBuiltWithItsStars) {
    // Static, so that the function below can write to it without capturing anything.
    static int counted;
    BigFactory::getInstance()->registerwithFactory("HomePage", [](const std::string&, const std::string&) {
        // Read at the moment the home page is built. The play must therefore be recorded before
        // the page is left, not after.
        counted = QuizManager::getInstance()->getAppScore().nQuizPlayed;
        return BaseScene::create();
    });
    open(PlayAll);
    controller->getCurrentQuizLayer()->endPlay();
    pressBack();
    EXPECT_EQ(counted, 1);
}

TEST_F(QuizPage, AnEndingThatWasInTheBackgroundGoesOnBeforeTheBoardComes) {
    open(PlayAll);
    controller->getCurrentQuizLayer()->endPlay();
    events().send(EnterBackgroundEvent);
    // Going to the background records the play at once, as the app may not come back.
    EXPECT_EQ(QuizManager::getInstance()->getAppScore().nQuizPlayed, 1);
    stage().play(untilTheBoard);
    // The ending was interrupted, so its wait must not bring up the board. It takes a new finish()
    // for that, and the play must not be counted again.
    EXPECT_FALSE(board());
    finish();
    stage().play(untilTheBoard);
    EXPECT_TRUE(board());
    EXPECT_EQ(QuizManager::getInstance()->getAppScore().nQuizPlayed, 1);
}

TEST_F(QuizPage, ABoardFollowsEveryThirdQuiz) {
    rules.boardEvery = 3;
    open(PlayAll);
    std::vector<bool> boards;
    for (int i = 0; i < 6; ++i) {
        finish();
        stage().play(untilTheBoard);
        boards.push_back(board());
        stage().play(untilTheBoardTakes);
        // Without a board the next quiz is already there, and the tap would go to it.
        if (boards.back()) tap({50, 200});
    }
    EXPECT_EQ(boards, (std::vector<bool>{false, false, true, false, false, true}));
    // Stars are earned whether or not a board follows: 6 quizzes with 3 stars each.
    EXPECT_EQ(QuizManager::getInstance()->getTotalStars(), 18);
}

TEST_F(QuizPage, AQuizThatCannotBePlayedIsPassedOver) {
    struct Empty : AttributeBasedQuizLayer {};
    struct Broken : AttributeBasedQuizLayer {
        AttributeQuizSchema* getData() override { throw std::runtime_error("broken"); }
    };
    struct Skipping : MadeUpQuiz {
        bool load(AvailableQuizTypeSetSchema*) override {
            // The skip arrives while the page is still in the middle of loading this quiz. It must
            // lead on by one quiz and not by two, once for the skip and once for the failed load.
            events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
            return false;
        }
    };
    // Four faults: no creator at all, a quiz without records, one that throws while its data is
    // made, and one that asks to be skipped while loading.
    const QuizFactory::QuizCreator faults[] = {nullptr, [] { return make<Empty>(); }, [] { return make<Broken>(); },
                                               [] { return make<Skipping>(); }};
    for (const auto& fault : faults) {
        // Begins anew for each fault, so that the play list starts at SortItOut again and the
        // count at 0.
        start();
        QuizFactory::addQuiz("SortItOut", fault);
        open(PlayAll);
        stage().play(1);
        EXPECT_EQ(played(), "OddOneOut");
        // The first layer found under the page must be the current one, so nothing of the failed
        // quiz was left in front of it.
        EXPECT_EQ(DomUtils::querySelector(controller, "quizLayer"), controller->getCurrentQuizLayer());
        EXPECT_EQ(QuizManager::getInstance()->getAppScore().nQuizPlayed, 0);
    }
}

// Not each of them tells when its screen stands.
TEST_F(QuizPage, TheOnlyQuizComesAgainWhenItIsSkipped) {
    struct Silent : MadeUpQuiz {
        // Calls the base class directly and so passes over what MadeUpQuiz does when it loads.
        bool load(AvailableQuizTypeSetSchema* play) override { return QuizBaseLayer::load(play); }
    };
    QuizFactory::addQuiz("SortItOut", [] { return make<Silent>(); });
    open("appprotocol://page?id=PlayGroundPage&q1={id=SortItOut}");
    // The skips come without a step between them, so each one meets a layer that was made in the
    // same frame.
    for (int i = 0; i < 3; ++i) events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    stage().step();
    EXPECT_TRUE(isOnPage());
    EXPECT_EQ(played(), "SortItOut");
}

TEST_F(QuizPage, WithNothingToPlayTheChildGoesHome) {
    // One offer holds just a quiz that can't be made, the other is empty. Both must end the same
    // way.
    for (const std::vector<std::string>& quizzes : {std::vector<std::string>{unbuilt}, {}}) {
        offer(quizzes);
        open(PlayAll);
        // The page doesn't leave while it is being opened. The way home is taken a little later.
        EXPECT_TRUE(isOnPage());
        stage().play(1);
        EXPECT_FALSE(isOnPage());
        EXPECT_EQ(Navigator::navStack(), std::vector<std::string>{Home});
    }
}

TEST_F(QuizPage, TheBoardKeepsTouchesFromTheQuizBeneath) {
    open(PlayAll);
    int touched = 0;
    // The listener claims the touch by returning true, as the count is above 0 after the first
    // increase.
    controller->getCurrentQuizLayer()->onTouch({.began = [&](const Touch&) { return ++touched > 0; }});
    tap({20, 20});
    EXPECT_EQ(touched, 1);
    finish();
    stage().play(untilTheBoard);
    tap({20, 20});  // the board doesn't answer yet, but it's there
    EXPECT_TRUE(board());
    stage().play(untilTheBoardTakes);
    tap({20, 20});
    // Still 1, though two more taps went to the same spot: one during the board's opening and one
    // that closed it.
    EXPECT_EQ(touched, 1);
    EXPECT_EQ(played(), "OddOneOut");
}

TEST_F(QuizPage, BackOnTheBoardMeansNext) {
    open(PlayAll);
    finish();
    stage().play(untilTheBoard);
    // The board is still opening and takes no taps yet, but the back button already works. It
    // closes the board and not the page.
    pressBack();
    EXPECT_TRUE(isOnPage());
    EXPECT_EQ(played(), "OddOneOut");
}

TEST_F(QuizPage, AGoodQuizEarnsAStickerToChoose) {
    // The first milestone asks for two quizzes per sticker. The files are shipped before start(),
    // so that they are there when the managers begin anew.
    ship("json/story/Tallycove.json", R"({"milestones": [{"nQuizPerSticker": 2}, {}]})");
    ship("json/stickerboard_v2/stickers.json", R"({"stickersList": [{"id": "lion"}, {"id": "owl"}]})");
    start();
    open(PlayAll);
    // A play without stars doesn't count towards the sticker. That is why it comes with the third
    // quiz and not with the second.
    finish(0);  // earns nothing, and least of all a sticker
    stage().play(untilTheBoard);
    EXPECT_TRUE(board());
    stage().play(untilTheBoardTakes);
    tap({50, 200});
    finish();
    stage().play(untilTheBoard + untilTheBoardTakes);
    tap({50, 200});
    EXPECT_EQ(played(), "MemoryGame");

    finish();
    stage().play(untilTheBoard);
    // The sticker board takes the place of the usual one, so the two must not be up together.
    EXPECT_FALSE(board());
    auto* stickers = dynamic_cast<StickerBoard2Layer*>(stage().scene()->child(StickerBoard2Layer::SceneTag));
    ASSERT_TRUE(stickers);
    stickers->onNextButtonTouched();
    // The layer is gone after this step, and the list of three starts over with SortItOut.
    stage().step();
    EXPECT_FALSE(stage().scene()->child(StickerBoard2Layer::SceneTag));
    EXPECT_EQ(played(), "SortItOut");
}

TEST_F(QuizPage, OnlyScreensThatStayAreCounted) {
    auto count = [] { return AppManager::userSettings()->getKey("UserScreenCounter"); };
    open(PlayAll);
    stage().play(3);
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    stage().play(3);
    // Six seconds have passed in all, but no screen has stood for more than three, so the time
    // starts again with each quiz.
    EXPECT_EQ(count(), "");
    stage().play(1.1f);
    // The second screen has now stood for 4.1 seconds. It counts once, however long it stays after
    // that.
    EXPECT_EQ(count(), "1");
    stage().play(10);
    EXPECT_EQ(count(), "1");
}

TEST_F(QuizPage, AFullScreenAdComesEveryFourthQuizAndNeverToANewUser) {
    // With no waiting time the fourth quiz brings the ad and sets the count back to 0. For a user
    // within the first five minutes there is no ad, and the count just runs on.
    const std::pair<int, std::vector<std::string>> cases[] = {{0, {"1", "2", "3", "0", "1"}},
                                                              {5, {"1", "2", "3", "4", "5"}}};
    for (const auto& [minutes, expected] : cases) {
        rules.minutesWithoutAds = minutes;
        // Both the count and the first launch are set anew, so the second case doesn't begin where
        // the first ended.
        AppManager::userSettings()->setKey(QuizController::FullScreenAdCountKey, "");
        UserDataManager::getInstance()->setFirstLaunchTimeStamp();
        open(PlayAll);
        std::vector<std::string> counts;
        for (std::size_t i = 0; i < expected.size(); ++i) {
            finish();
            stage().play(untilTheBoard);
            // Read while the board is up, before the back button leads on to the next quiz.
            counts.push_back(AppManager::userSettings()->getKey(QuizController::FullScreenAdCountKey));
            pressBack();
        }
        EXPECT_EQ(counts, expected) << minutes;
    }
}

TEST_F(QuizPage, EachBannerGoesWithItsQuizItsBoardOrThePage) {
    using testing::AllOf, testing::HasSubstr, testing::Not;
    testing_support::Phone phone(*this);
    phone.fillAdSlots({"WHAdId_Quiz_Top", "WHAdId_Board_Top"});
    rules.hasBanners = true;
    keepLog(true);
    open(PlayAll);
    EXPECT_THAT(takeLog(), AllOf(HasSubstr("(showAd, WHAdId_Quiz_Top)"), Not(HasSubstr("(showAd, WHAdId_Board_Top)"))));
    finish();
    stage().play(untilTheBoard);
    // The quiz's banner gives way as the board comes up, and the two are swapped back when the
    // board is closed.
    EXPECT_THAT(takeLog(), AllOf(HasSubstr("(hideAd, WHAdId_Quiz_Top)"), HasSubstr("(showAd, WHAdId_Board_Top)")));
    pressBack();
    EXPECT_THAT(takeLog(), AllOf(HasSubstr("(hideAd, WHAdId_Board_Top)"), HasSubstr("(showAd, WHAdId_Quiz_Top)")));

    events().send(GameLayer::GameLayerEvent_RaiseGameQuitEvent);
    stage().play(1);
    // Leaving takes the banner away and brings a full screen ad. The page must not hide that ad as
    // it goes, so the log is also checked for what it lacks.
    EXPECT_THAT(takeLog(),
                AllOf(HasSubstr("(hideAd, WHAdId_Quiz_Top)"), HasSubstr("(showAd, WHAdId_Interstitial_Gamepage)"),
                      Not(HasSubstr("(hideAd, WHAdId_Interstitial_Gamepage)"))));
    keepLog(false);
}

TEST_F(QuizPage, AnUpwardSwipeSuggestsOtherGames) {
    rules.hasSuggestions = true;
    // The first entry names no source quiz and so applies here too. Together with the two for
    // SortItOut that makes three thumbs.
    ship("json/suggestions/Tallycove.json", R"({"quizList": [
        {"suggestionItemList": [{"targetQuizName": "MemoryGame", "imageUri": "m.png", "clickTarget": "appprotocol://scene/?id=Tallycove"}]},
        {"sourceQuizName": "SortItOut", "suggestionItemList": [{"imageUri": "a.png"}, {"imageUri": "b.png"}]}]})");
    open(PlayAll);
    // Collected afresh at each call, since the lists and their items go away with the quiz and
    // older pointers would no longer hold.
    auto thumbs = [&] {
        std::vector<const Node*> found;
        for (const ListView* list : testing_support::all<ListView>(controller))
            for (const auto& item : list->container()->children()) found.push_back(item);
        return found;
    };
    ASSERT_EQ(thumbs().size(), 3u);
    // Below zero is under the lower edge: the thumbs are there from the start, but out of sight
    // until the swipe.
    EXPECT_LT(thumbs().front()->worldPosition().y, 0);
    stage().step();
    drag({200, 100}, {200, 180});
    stage().play(1);
    EXPECT_GE(thumbs().front()->worldPosition().y, 0);
    tap({5, 300});  // beside the thumbs
    stage().play(1);
    EXPECT_LT(thumbs().front()->worldPosition().y, 0);

    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    EXPECT_TRUE(thumbs().empty());  // nothing is suggested beside the next quiz
}

TEST_F(QuizPage, AQuizCanBePlayedAgain) {
    open(PlayAll);
    // Holding on to the first layer keeps its address in use. Otherwise the new one could be made
    // at the same place and the comparison below would fail by chance.
    const Ref<QuizBaseLayer> first = controller->getCurrentQuizLayer();
    controller->onQuizReplay();
    EXPECT_NE(controller->getCurrentQuizLayer(), first.get());
    EXPECT_EQ(played(), "SortItOut");
    // A replay stays with the same set, whereas coming round to a quiz again moves on to the next
    // one.
    EXPECT_EQ(controller->getCurrentQuizLayer()->descriptorCopy.setIndex, 0);
}

TEST_F(QuizPage, ItIsReportedWhatWasPlayedAndHow) {
    struct Reports : PlatformInteropBase {
        std::vector<std::string> quizzes;
        float seconds = 0;  // of the last play
        void logGoogleAnalyticsEvent(EventType type, EventParameters* parameters) override {
            // Other events also pass through here and would disturb the list that is compared at
            // the end.
            if (type != EventType::quizStart && type != EventType::quizComplete && type != EventType::quizCancelled)
                return;
            quizzes.push_back(InstEvent::GetStringFromInstType(type));
            for (const auto& [name, value] : *parameters) {
                // The time differs a little from run to run, so it is kept out of the text and
                // compared with some slack. It arrives in milliseconds.
                if (name == "time")
                    seconds = std::stof(value) / 1000;
                else
                    quizzes.back() += " " + name + "=" + value;
            }
        }
    } platform;
    // This local hides the fixture's member of the same name, and it takes over before the page is
    // opened so that the first start is reported to it.
    AppManager::get()->setPlatformInteropInstance(&platform);
    open(PlayAll);
    QuizBaseLayer* quiz = controller->getCurrentQuizLayer();
    quiz->correctAttempts = 4;
    quiz->wrongAttempts = 1;
    // The first argument turns up as setid in the report. The second quiz is never given one, so
    // its report has no setid.
    quiz->setQuizRehydrationParameters("animals", "", "");
    finish();
    stage().play(untilTheBoard);
    pressBack();
    stage().play(2);
    // OddOneOut is left unsolved after two seconds, so it is reported as cancelled, with the time
    // played so far.
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    EXPECT_NEAR(platform.seconds, 2, 0.1f);
    // The stage is emptied while the local platform is still set, so layers that report on their
    // way out reach a living object.
    stage().reset();
    AppManager::get()->setPlatformInteropInstance(nullptr);
    EXPECT_EQ(
        platform.quizzes,
        (std::vector<std::string>{
            "quizStart eventName=SortItOut",
            "quizComplete eventName=SortItOut ncorrect=4 ninteractions=0 nwrong=1 setid=animals stars=3",
            "quizStart eventName=OddOneOut", "quizCancelled eventName=OddOneOut ncorrect=0 ninteractions=0 nwrong=0",
            "quizStart eventName=MemoryGame"}));
}
