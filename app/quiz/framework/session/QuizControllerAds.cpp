// The ads and the analytics of a quiz page.

#include "common/AppManager.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "platform/AdsManager.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "quiz/framework/rewards/StoryManager.h"
#include "quiz/framework/session/QuizController.h"
#include "services/ConfigurationBase.h"
#include "storage/DataStore.h"

namespace WhApp::Quiz {

// Nobody sees an ad in their first minutes with the app.
void QuizController::createAd(AdSlot& slot, std::string_view adId) {
    // A filled slot is left as it is, so callers may ask repeatedly. A fresh ad needs a dispose()
    // first.
    if (!slot && AppManager::isUserFirstAdReady()) slot.create(this, adId);
}

void QuizController::createBannerAds(const std::string& adId) {
    const bool isTimeForAd = isTimeToShowFullScreenAd();
    // The scoreboard's banners are prepared early only if the game page gets none and no
    // full-screen ad is due, because displayScoreBoard() shows a due ad in place of those banners.
    if (config()->hasGamePageAdSupport() && !adId.empty())
        createGamePageBannerAds(adId);
    else if (!isTimeForAd)
        createScoreboardBannerAds();
    // Prepared when the quiz loads, because it is shown at the quiz's end or on the way back, when
    // it has to be at hand.
    if (config()->hasFullscreenAdSupport() && (config()->hasFullscreenAdOnBackButtonSupport() || isTimeForAd))
        createInterstitialAd();
}

void QuizController::createGamePageBannerAds(const std::string& adId) {
    if (AdsManager::getInstance()->hasAdConfig(adId)) createAd(gamePageBannerAd_, adId);
}

void QuizController::createScoreboardBannerAds() {
    if (!config()->hasScoreboardAdSupport()) return;
    const std::string first = config()->getScoreboardAd1Id(), second = config()->getScoreboardAd2Id();
    // This runs at loading and again when the board appears; the second time createAd() passes
    // over slots that are already filled.
    if (AdsManager::getInstance()->hasAdConfig(first)) createAd(scoreboardBannerAd1_, first);
    if (AdsManager::getInstance()->hasAdConfig(second)) createAd(scoreboardBannerAd2_, second);
}

void QuizController::createInterstitialAd() {
    // Without this, createAd() would find the slot taken and keep the earlier ad.
    interstitialAd_.dispose();
    createAd(interstitialAd_, InterstitialAdId);
}

void QuizController::createPanelAd() {
    // Reads the current layer without a check, so it may be called only while there is one.
    // LoadQuizLayer() does so after tryLoad() has succeeded.
    if (currentQuizLayer_->isPanelAdSuppoted() && config()->hasPlatformPanelAdSupport()) createAd(panelAd_, PanelAdId);
}

void QuizController::showScoreboardBannerAds() {
    scoreboardBannerAd1_.show();
    // The second one would lie on the stickers to choose from.
    if (!StoryManager::getInstance()->isEligibleForReward()) scoreboardBannerAd2_.show();
}

void QuizController::showInterstitialAd() {
    if (AppManager::isUserFirstAdReady()) interstitialAd_.show();
}

void QuizController::showFullscreenAdOnBackButton() {
    if (config()->hasFullscreenAdOnBackButtonSupport()) showInterstitialAd();
}

void QuizController::disposeScoreboardBannerAds() {
    scoreboardBannerAd1_.dispose();
    scoreboardBannerAd2_.dispose();
}

void QuizController::disposeBanners() {
    disposeGamePageBannerAds();
    disposeScoreboardBannerAds();
    panelAd_.dispose();
}

void QuizController::disposeAds() {
    disposeBanners();
    // Kept out of disposeBanners(), because leave() uses that one and must spare the full-screen
    // ad.
    interstitialAd_.dispose();
}

// A full-screen ad stays up over the page that follows.
void QuizController::leave() {
    recordIfSolved();
    disposeBanners();
}

bool QuizController::isTimeToShowFullScreenAd() const {
    // The count lives in the user settings and not in this object, so it carries on from one quiz
    // page to the next. With a threshold of 5, an ad is due from a count of 5 on.
    return AppManager::userSettings()->getIntKey(FullScreenAdCountKey) >= fullscreenAdThreshold_;
}

void QuizController::updateShowFullScreenAdThresHold() {
    // The count starts over only if an ad is at hand. With a threshold of 3 and a count of 3 it
    // then goes to 0; with an empty slot it goes to 4, and the ad stays due.
    const bool startsOver = interstitialAd_ && isTimeToShowFullScreenAd();
    const int count = startsOver ? 0 : AppManager::userSettings()->getIntKey(FullScreenAdCountKey) + 1;
    AppManager::userSettings()->setKey(FullScreenAdCountKey, Utilities::itos(count));
}

void QuizController::logInstEvent(EventType event) {
    QuizBaseLayer* layer = currentQuizLayer_;
    // A load that failed before its layer was made ends up here as a skip, and is not logged.
    if (!layer) return;
    recordIfSolved();
    // Play is ended before the attempts and the time are read for the event below.
    layer->endPlay();  // also when it is left in the middle
    EventParameters parameters{{"eventName", getCurrentQuizType()},
                               {"ncorrect", Utilities::itos(layer->getCorrectAttempts())},
                               {"nwrong", Utilities::itos(layer->getWrongAttempts())},
                               {"time", Utilities::i64tos(layer->getTimeTaken())},
                               {"ninteractions", Utilities::itos(layer->getInteractionCount())}};
    if (event == EventType::quizComplete) parameters["stars"] = Utilities::itos(layer->getStars());
    // The ids are optional: an empty one is left out of the event instead of being sent as an
    // empty value.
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
