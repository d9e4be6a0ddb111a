/*
 * Plays the quizzes of a page in a ring. On first entry the page's URI becomes a play list and a
 * quiz is loaded; after that the events of the quiz layer drive everything. A finished quiz is
 * recorded, gets its applause and perhaps a board, and then goOn() loads the next one. The current
 * layer is the state that most steps share, and it may be gone when an event arrives. Completing,
 * skipping and quitting therefore log first and clean up second, because the log reads the layer
 * that the clean-up removes.
 */
#include "quiz/framework/session/QuizController.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/dialogs/SuggestionListView.h"
#include "controls/ui/DomUtils.h"
#include "kit/Script.h"
#include "platform/AdsCoreSchema.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/rewards/ScoreboardLayer.h"
#include "quiz/framework/rewards/StickerBoard2Layer.h"
#include "quiz/framework/rewards/StoryManager.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

// The id goes in as a nested parameter: abc gives q1={id=abc}, which LoadQuizLayer() asks for as
// q1_id.
constexpr std::string_view quizUri = "appprotocol://scene/?id=PlayGroundPage&q1={id={0}}";
constexpr std::string_view numberedQuizUri = "appprotocol://scene/?id=PlayGroundPage&q1={0}";
constexpr std::string_view playAll = "play";
constexpr int texturePurgeInterval = 4;  // quizzes

}  // namespace

QuizController* QuizController::createWithUri(const std::string& uri) {
    return make<QuizController>(uri);
}

QuizController::QuizController(const std::string& uri)
    : pageUri_(uri), fullscreenAdThreshold_(config()->getFullscreenAdThreshold()) {}

// The order matters. Loading falls back on the play list, so the list comes first, and the
// listeners must be in place before a layer loads, because it may raise an event while it is still
// loading.
void QuizController::onFirstEnter() {
    loadQuizList(pageUri_);
    registerEvents();
    LoadQuizLayer(pageUri_);
    logExperimentEvent();
}

void QuizController::registerEvents() {
    on(GameLayer::GameLayerEvent_RaiseLevelCompleteEvent, [this](void* stats) {
        // Stats sent with the event take precedence; without them the current layer is asked for
        // its own.
        if (stats)
            showScoreBoard(*static_cast<const QuizStatsSchema*>(stats));
        else if (currentQuizLayer_)
            showScoreBoard(currentQuizLayer_->getGameStats());
    });
    // The payload serves only as a flag: if it isn't null, the same quiz comes again.
    on(GameLayer::GameLayerEvent_RaiseGameSkipEvent, [this](void* quiz) { onQuizSkipped(quiz != nullptr); });
    on(GameLayer::GameLayerEvent_RaiseGameQuitEvent, [this](void*) { onQuizQuit(); });
    on(GameLayer::GameLayerEvent_RaiseGameLoadEvent,
       [this](void* banner) { onQuizLoad(banner ? static_cast<const WhAdSchema*>(banner)->adId : ""); });
    on(GameLayer::GameLayerEvent_RaiseScoreBoardBannerAdDisposeEvent, [this](void*) { disposeScoreboardBannerAds(); });
    on("userEnteredHomepageOnBackKeyPress", [this](void*) { showFullscreenAdOnBackButton(); });
    on(EnterBackgroundEvent, [this](void*) {  // its ending goes on when the app comes back
        // isRecorded_ keeps the later showScoreBoard() from counting this quiz a second time.
        if (currentQuizLayer_ && currentQuizLayer_->isComplete) record(currentQuizLayer_->getGameStats());
    });
}

void QuizController::loadQuizList(const std::string& uri) {
    QuizManager* manager = QuizManager::getInstance();
    const Url page(uri);
    playList_.clear();
    currentIndex_ = 0;
    auto append = [this](QuizMetaInfo* quiz, std::string_view form, const std::string& value) {
        // This writes into the catalogue's own entry, so the entry keeps the address that the
        // latest page gave it.
        quiz->uri = Utilities::format(form, value);
        playList_.push_back(quiz);
    };
    auto appendNamed = [&](const std::string& id, std::string_view form, const std::string& value) {
        if (QuizMetaInfo* quiz = manager->getQuizInfo(id)) return append(quiz, form, value);
        log("the quiz " + id +
            " isn't offered: it needs its lines in TallycoveSupportedQuizList.json and QuizInfoStore.json");
    };

    // A page names its quizzes in one of three ways: type=play for those on offer, type=abc,def
    // for a list of ids, or numbered parameters q1, q2 and so on.
    const std::string type = page.getParam("type");
    if (type == playAll) {
        for (QuizMetaInfo* quiz : manager->getAvailableQuizzes())
            if (!quiz->skipPlay) append(quiz, quizUri, quiz->id);  // the others are tools, opened by their name
        // The index counts places in this list, from which the tools are already left out. goOn()
        // stores it in the same terms.
        currentIndex_ = std::size_t(manager->getQuizTimeQuizIndex());
    } else if (!type.empty()) {
        for (const std::string& id : Utilities::commaSeparatedStringToVector(type)) appendNamed(id, quizUri, id);
    } else {
        for (int n = 1;; ++n) {
            const std::string name = "q" + Utilities::itos(n);
            const std::string id = page.getParam(name + "_id");
            // The first gap ends the list: with q1 and q3 but no q2, only q1 is taken.
            if (id.empty()) break;
            appendNamed(id, numberedQuizUri, page.getParam(name));
        }
        setId_ = page.getParam("set_id");
    }
}

QuizMetaInfo* QuizController::getNextQuiz() const {
    // The range check covers an empty list as well as a stored index that lies past the end of
    // today's list.
    return currentIndex_ < playList_.size() ? playList_[currentIndex_] : nullptr;
}

void QuizController::LoadQuizLayer(const std::string& uri) {
    // Layers are counted, not calls. With three made so far, 3 + 1 is a multiple of 4, so the
    // textures are dropped before the fourth.
    if ((loadedCount_ + 1) % texturePurgeInterval == 0) textures().dropAll();
    Utilities::countScreen(this);
    // A skip still waiting from an earlier failure would otherwise throw out the quiz that is
    // loaded now.
    unschedule("skipFailedQuiz");
    isFinished_ = isRecorded_ = false;
    // Each load counts as fruitless in advance and the count goes back to 0 only once a quiz is
    // playable, so the early returns below need no counting of their own.
    ++fruitlessLoads_;

    const Url url(uri);
    std::string id = url.getParam("type");
    if (id.empty()) id = url.getParam("q1_id");
    QuizMetaInfo* quiz = QuizManager::getInstance()->getQuizInfo(id);
    if (!quiz) quiz = getNextQuiz();  // the page's own URI may name a whole list
    if (!quiz) return skipFailedQuiz();
    Instrumentation::getInstance()->logEventWithName(EventType::quizStart, quiz->id);
    QuizBaseLayer* layer = QuizFactory::createQuizLayer(quiz->id);
    if (!layer) {
        log("the quiz " + quiz->id + " is passed over: no source file has its row");
        return skipFailedQuiz();
    }
    // The tune goes on from quiz to quiz, unless one has put something else in its place.
    if (layer->hasOwnMusic)
        AudioManager::getInstance()->stopAllBackgroundAudio();
    else if (!audio().music().ends_with(ResourceLoader::getInstance()->getAudio("background_quiz")))
        AudioManager::getInstance()->playBackgroundMusicFromId("background_quiz", 1);
    DomUtils::setSelector(layer, "quizLayer");
    add(layer);
    AvailableQuizTypeSetSchema play;
    play.quizId = quiz->id;
    play.setId = setId_;
    play.complexity = quiz->complexity;
    play.networkConstraint = quiz->networkConstraint;
    play.setAvailabilityConstraint = quiz->setAvailabilityConstraint;
    play.setIndex = quiz->setIndex;
    play.setPermutation = quiz->setPermutation;
    // goOn() and onQuizSkipped() put these flags into the URI they ask for; here they are carried
    // over to the one that the quiz receives.
    play.uri = Url::updateParam(quiz->uri, "quizSkipped", url.getParam("quizSkipped"));
    play.uri = Url::updateParam(play.uri, "quizCompleted", url.getParam("quizCompleted"));
    layer->quizMetaInfo = quiz;
    // Must be set before tryLoad(), because a skip or quit raised during loading works on the
    // current layer. Such an event may also remove the layer, so afterwards the pointer is
    // compared before anything else is done with it.
    currentQuizLayer_ = layer;
    ++loadedCount_;
    const bool isPlayable = layer->tryLoad(&play);
    if (currentQuizLayer_ != layer) return;  // it has already sent the child on
    // The unplayable layer stays current until the delayed skip cleans it away.
    if (!isPlayable) return skipFailedQuiz();
    fruitlessLoads_ = 0;

    createPanelAd();
    showPanelAd();
    addSuggestionListView();
}

void QuizController::onQuizLoad(const std::string& bannerAdId) {
    createBannerAds(bannerAdId);
    showGamePageBannerAds();
}

// A moment later, so that nobody goes round in circles at once.
void QuizController::skipFailedQuiz() {
    once(0.2f, "skipFailedQuiz", [this] { onQuizSkipped(); });
}

void QuizController::recordIfSolved() {
    // This covers the time between the solving of a quiz and its scoreboard: isComplete is set,
    // but showScoreBoard() hasn't run yet.
    if (currentQuizLayer_ && currentQuizLayer_->isComplete && !isFinished_) currentQuizLayer_->complete();
}

void QuizController::showScoreBoard(const QuizStatsSchema& stats) {
    // The first call wins. A second event for the same quiz does nothing, until LoadQuizLayer()
    // clears the flag.
    if (!currentQuizLayer_ || std::exchange(isFinished_, true)) return;
    auto clap = call([this] { playClapEffect(); });
    auto next = call([this] { onQuizComplete(); });
    if (!config()->isScoreboardSupported()) {
        run(sequence(wait(2), clap, wait(3), next), EndSequenceTag);
        return;
    }
    // This reports the stars to StoryManager, so it has to happen before isEligibleForReward() is
    // asked below.
    record(stats);
    kudosInfo_ = QuizManager::getInstance()->getKudosInfoFromStar(stats.stars);

    const int cycle = config()->getScoreboardSkipQuizCount();
    // With a cycle of 3 the counter runs 1, 2, 3, 1. At 1 and 2 it is below 3 and the board is
    // skipped, at 3 the board is shown, and 3 % 3 + 1 starts over at 1. A cycle of 0 or 1 gives
    // every quiz a board, and 0 is kept away from the modulo.
    const bool skipsBoard = scoreboardCounter_ < cycle;
    scoreboardCounter_ = (cycle ? scoreboardCounter_ % cycle : scoreboardCounter_) + 1;

    auto kudos = call([this] { playKudosEffect(); });
    std::vector<Action> ending{wait(getFirstEffectDelay()), clap, wait(2)};
    if (skipsBoard) {
        // Only this branch goes on by itself. Where a board is shown, its hide callback calls
        // onQuizComplete() instead.
        ending.insert(ending.end(), {kudos, wait(2), next});
    } else {
        // The stats are captured by value, since the caller's object may be gone when the waits
        // are over.
        ending.insert(ending.end(), {call([this, stats] { displayScoreBoard(stats); }), kudos});
        if (StoryManager::getInstance()->isEligibleForReward())
            ending.insert(ending.end(), {wait(1), call([this] { playChooseYourRewardEffect(); })});
    }
    run(sequence(std::move(ending)), EndSequenceTag);
}

void QuizController::record(const QuizStatsSchema& stats) {
    if (!config()->isScoreboardSupported() || std::exchange(isRecorded_, true)) return;
    // Listeners get a copy they may write to; the numbers recorded below stay as they were.
    QuizStatsSchema announced = stats;
    events().send(GameLayer::GameLayerEvent_RaiseScoreBoardCalledEvent, &announced);
    QuizManager::getInstance()->updateAppScore(getCurrentQuizType(), stats, MaxStars);
    StoryManager::getInstance()->onScoreEarnedEvent(getCurrentQuizType(), stats.stars, MaxStars);
}

void QuizController::displayScoreBoard(const QuizStatsSchema& stats) {
    // Asked before updateShowFullScreenAdThresHold() runs, which may set the count back to 0 and
    // so change the answer.
    const bool isTimeForAd = isTimeToShowFullScreenAd();
    const bool hasFullscreenAds = config()->hasFullscreenAdSupport();
    if (config()->hasScoreboardAdSupport()) disposeGamePageBannerAds();
    // The board stands over the quiz, whose buttons would still be there for a finger.
    if (currentQuizLayer_) currentQuizLayer_->removeNavigationMenu();

    if (StoryManager::getInstance()->isEligibleForReward()) {
        StickerBoard2Layer* board = StickerBoard2Layer::create(StickerBoard2Layer::Selection);
        board->setOnHideCallback([this](Node*) { onQuizComplete(); });
        // The sticker board hangs on the scene and not on this node, and scoreboardCleanup()
        // doesn't cover it.
        scene()->add(board, Topmost, StickerBoard2Layer::SceneTag);
        // No full-screen ad is shown with the sticker board. If one is due, the count is left
        // alone, so it is still due at the next scoreboard.
        if (hasFullscreenAds && !isTimeForAd) updateShowFullScreenAdThresHold();
    } else {
        scoreboard_ = make<ScoreboardLayer>();
        scoreboard_->setOnHideCallback([this](Node*) { onQuizComplete(); });
        scoreboard_->setBackgroundUri(config()->getScoreboardBgUri(scoreboard_->getScoreboardType()));
        add(scoreboard_);
        scoreboard_->setKudosInfo(kudosInfo_);
        scoreboard_->show(stats.stars, stats.score);
        updateShowFullScreenAdThresHold();
        // The full-screen ad takes the place of the scoreboard banners, which are not created on
        // this path.
        if (hasFullscreenAds && isTimeForAd) return showInterstitialAd();
    }
    createScoreboardBannerAds();
    showScoreboardBannerAds();
}

void QuizController::onQuizComplete() {
    disposeAds();
    logInstEvent(EventType::quizComplete);
    cleanAndPrepareForNextQuiz();
    goOn("quizCompleted");
}

void QuizController::onQuizSkipped(bool comesAgain) {
    disposeAds();
    logInstEvent(EventType::quizCancelled);
    cleanAndPrepareForNextQuiz();
    // currentIndex_ hasn't moved, so this is the quiz just left, and its setIndex stays the same
    // too.
    if (comesAgain) return LoadQuizLayer(Url::updateParam(getNextQuiz()->uri, "quizSkipped", "true"));
    // With three quizzes in the list, the third failed load in a row brings the count to 3 and
    // sends the child home. An empty list ends here at once, before goOn() would take a remainder
    // by its size.
    if (fruitlessLoads_ >= playList_.size()) {
        Navigator::navigateToHome();  // a whole round, and nothing to play
        return;
    }
    goOn("quizSkipped");
}

void QuizController::onQuizQuit() {
    // disposeAds() isn't called on this way out, because it would drop the full-screen ad that may
    // be shown below.
    logInstEvent(EventType::quizCancelled);
    cleanAndPrepareForNextQuiz();
    if (config()->hasFullscreenAdOnBackButtonSupport()) showInterstitialAd();
    Navigator::navigateBack();
}

// Loads the same entry again without goOn(), so neither currentIndex_ nor setIndex moves, and no
// event is logged.
void QuizController::onQuizReplay() {
    cleanAndPrepareForNextQuiz();
    if (const QuizMetaInfo* quiz = getNextQuiz()) LoadQuizLayer(quiz->uri);
}

void QuizController::goOn(std::string_view reason) {
    // Done while currentIndex_ still points at the quiz just left, so that this quiz gets a higher
    // setIndex on its next turn.
    ++getNextQuiz()->setIndex;
    // In a list of three, index 2 leads to 3 % 3 = 0, the first quiz again.
    currentIndex_ = (currentIndex_ + 1) % playList_.size();
    // Only a completed quiz moves the stored place; after a skip it stays where it was until the
    // next completion.
    if (reason == "quizCompleted" && Url::getParam(pageUri_, "type") == playAll)
        QuizManager::getInstance()->updateQuizTimeQuizIndex(int(currentIndex_));
    LoadQuizLayer(Url::updateParam(getNextQuiz()->uri, reason, "true"));
}

void QuizController::cleanAndPrepareForNextQuiz() {
    stopActions(EndSequenceTag);  // no board or applause for a quiz that is gone
    scoreboardCleanup();
    // The member is cleared before remove() runs, so whatever the removal sets off finds no
    // current quiz.
    if (currentQuizLayer_) std::exchange(currentQuizLayer_, nullptr)->remove();
    events().dropFingers();
}

void QuizController::scoreboardCleanup() {
    if (scoreboard_) std::exchange(scoreboard_, nullptr)->remove();
}

std::string QuizController::getCurrentQuizType() const {
    // quizMetaInfo needs no check, since LoadQuizLayer() sets it just before it makes the layer
    // current.
    return currentQuizLayer_ ? currentQuizLayer_->quizMetaInfo->id : "";
}

float QuizController::getFirstEffectDelay() const {
    return currentQuizLayer_ ? currentQuizLayer_->scoreboardDelay : 0;
}

void QuizController::playKudosEffect() {
    if (kudosInfo_) AudioManager::getInstance()->playAudioFromId(kudosInfo_->audioId);
}

void QuizController::playClapEffect() {
    AudioManager::getInstance()->playAudioFromId("effect_clap");
}

void QuizController::playChooseYourRewardEffect() {
    AudioManager::getInstance()->playAudioFromId("caption_please_choosereward");
}

void QuizController::addSuggestionListView() {
    if (suggestionList_) suggestionList_->remove();
    suggestionList_ = SuggestionListView::create(getCurrentQuizType());
    add(suggestionList_);
}

}  // namespace WhApp::Quiz
