/*
 * Exchanges the pages of one activity within a scene and reports its start and exit. onFirstEnter
 * loads the first page before the music and the start report; from then on showPage does each
 * change, with the old ads cleared away before it and new ones made after it.
 */
#include "activities/kit/MultiPageActivityManager.h"

#include "kit/kit.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

MultiPageActivityManager::MultiPageActivityManager(const ManagerSettings& settings, std::string uri)
    : pageUri(std::move(uri)), settings_(settings) {
    // An adName of "Activity" gives "WHAdId_Activity_Top".
    bannerAdId = filled("WHAdId_{0}_Top", settings.adName);
    interstitialAdId = filled("WHAdId_{0}_Interstitial", settings.adName);
}

void MultiPageActivityManager::onFirstEnter() {
    loadFirstPage();
    if (settings_.hasMusic) AudioManager::getInstance()->playBackgroundMusicFromId("phonics_background", 0.2f);
    report(EventType::ActivityStart, "_start");
}

void MultiPageActivityManager::leave() {
    ActivityAds::leave();
    report(EventType::ActivityQuit, "_exit");
}

void MultiPageActivityManager::addNavigationMenu(std::function<void()> left, std::function<void()> right) {
    add(Utilities::createActivityNavigationMenu(std::move(left), std::move(right)), Topmost);
}

bool MultiPageActivityManager::showPage(Node* page) {
    if (!page) return false;
    disposeAds();
    // Touches under way are dropped while the old page still stands, before its nodes go.
    events().dropFingers();
    // A caller that wants to keep the old page sets activityLayer to null beforehand.
    if (activityLayer) activityLayer->remove();
    add(activityLayer = page);
    createAds();
    showAds();
    return true;
}

void MultiPageActivityManager::report(EventType event, std::string_view contextEnding) const {
    if (settings_.pageName.empty()) return;
    std::string name(settings_.pageName);
    Utilities::tolower(name);
    const std::string context = std::string(settings_.context) + std::string(contextEnding);
    Instrumentation::getInstance()->logFBAEvent(event, {{"pageName", name}, {"context", context}});
}

}  // namespace WhApp::ActivityCommon
