// The ads and the analytics of a quiz page.

#include "common/AppManager.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "platform/AdsManager.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "platform/WhAd.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/rewards/StoryManager.h"
#include "quiz/framework/session/QuizController.h"
#include "services/ConfigurationBase.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

namespace {

void show(WhAd* ad) {
    if (ad) ad->show();
}

}  // namespace

// Nobody sees an ad in their first minutes with the app.
void QuizController::createAd(WhAd*& ad, const std::string& adId) {
    if (ad || !AppManager::isUserFirstAdReady()) return;
    ad = WhAd::create(adId);
    add(ad, Topmost);
}

void QuizController::createBannerAds(const std::string& adId) {
    const bool isTimeForAd = isTimeToShowFullScreenAd();
    if (config()->hasGamePageAdSupport() && !adId.empty())
        createGamePageBannerAds(adId);
    else if (!isTimeForAd)
        createScoreboardBannerAds();
    if (config()->hasFullscreenAdSupport() && (config()->hasFullscreenAdOnBackButtonSupport() || isTimeForAd))
        createInterstitialAd();
}

void QuizController::createGamePageBannerAds(const std::string& adId) {
    if (AdsManager::getInstance()->hasAdConfig(adId)) createAd(gamePageBannerAd_, adId);
}

void QuizController::createScoreboardBannerAds() {
    if (!config()->hasScoreboardAdSupport()) return;
    const std::string first = config()->getScoreboardAd1Id(), second = config()->getScoreboardAd2Id();
    if (AdsManager::getInstance()->hasAdConfig(first)) createAd(scoreboardBannerAd1_, first);
    if (AdsManager::getInstance()->hasAdConfig(second)) createAd(scoreboardBannerAd2_, second);
}

void QuizController::createInterstitialAd() {
    disposeAd(interstitialAd_);
    createAd(interstitialAd_, std::string(InterstitialAdId));
}

void QuizController::createPanelAd() {
    if (currentQuizLayer_->isPanelAdSuppoted() && config()->hasPlatformPanelAdSupport())
        createAd(panelAd_, std::string(PanelAdId));
}

void QuizController::showGamePageBannerAds() {
    show(gamePageBannerAd_);
}

void QuizController::showPanelAd() {
    show(panelAd_);
}

void QuizController::showScoreboardBannerAds() {
    show(scoreboardBannerAd1_);
    // The second one would lie on the stickers to choose from.
    if (!StoryManager::getInstance()->isEligibleForReward()) show(scoreboardBannerAd2_);
}

void QuizController::showInterstitialAd() {
    if (AppManager::isUserFirstAdReady()) show(interstitialAd_);
}

void QuizController::showFullscreenAdOnBackButton() {
    if (config()->hasFullscreenAdOnBackButtonSupport()) showInterstitialAd();
}

void QuizController::disposeAd(WhAd*& ad) {
    if (!ad) return;
    ad->hide();
    std::exchange(ad, nullptr)->remove();
}

void QuizController::disposeScoreboardBannerAds() {
    disposeAd(scoreboardBannerAd1_);
    disposeAd(scoreboardBannerAd2_);
}

void QuizController::disposeAds() {
    disposeGamePageBannerAds();
    disposeScoreboardBannerAds();
    disposeAd(interstitialAd_);
    disposeAd(panelAd_);
}

// The banners go with the page. A full-screen ad stays up over the page that follows.
void QuizController::leave() {
    for (WhAd* banner : {gamePageBannerAd_, scoreboardBannerAd1_, scoreboardBannerAd2_, panelAd_})
        if (banner) banner->hide();
    Node::leave();
}

bool QuizController::isTimeToShowFullScreenAd() const {
    return AppManager::userSettings()->getIntKey(FullScreenAdCountKey) >= fullscreenAdThreshold_;
}

void QuizController::updateShowFullScreenAdThresHold() {
    const bool startsOver = interstitialAd_ && isTimeToShowFullScreenAd();
    const int count = startsOver ? 0 : AppManager::userSettings()->getIntKey(FullScreenAdCountKey) + 1;
    AppManager::userSettings()->setKey(FullScreenAdCountKey, Utilities::itos(count));
}

void QuizController::logInstEvent(EventType event) {
    QuizBaseLayer* layer = currentQuizLayer_;
    if (!layer) return;
    layer->endPlay();  // also when it is left in the middle
    EventParameters parameters{{"eventName", getCurrentQuizType()},
                               {"ncorrect", Utilities::itos(layer->getCorrectAttempts())},
                               {"nwrong", Utilities::itos(layer->getWrongAttempts())},
                               {"time", Utilities::i64tos(layer->getTimeTaken())},
                               {"ninteractions", Utilities::itos(layer->getInteractionCount())}};
    if (event == EventType::quizComplete) parameters["stars"] = Utilities::itos(layer->getStars());
    if (!layer->getQuizSetId().empty()) parameters["setid"] = layer->getQuizSetId();
    if (!layer->getQuizSetPermId().empty()) parameters["permid"] = layer->getQuizSetPermId();
    if (!layer->getQuizFlavorId().empty()) parameters["flavorid"] = layer->getQuizFlavorId();
    Instrumentation::getInstance()->logEvent(event, std::move(parameters));
}

void QuizController::logExperimentEvent() {
    const std::string userType = AppManager::get()->getPlatformInterop()->getUserTypeFromFirebase();
    if (userType.empty()) return;
    Instrumentation::getInstance()->logFBAEvent(EventType::experiment,
                                                {{"quizName", Url::getParam(pageUri_, "q1")}, {"userType", userType}});
}

}  // namespace WhApp::Quiz
