/*
 * Runs an activity as a page by itself: `enterPage` makes the ads node, and `onFirstEnter` lays
 * the bar, the suggestions and the menu over the game, shows the ads and reports the start.
 * Replaying reloads the whole page, so the counts of exits and replays are kept outside the layer,
 * by activity name. `ads` is null until `enterPage` has run, and `onFirstEnter` and `reloadPage`
 * rely on it.
 */
#include "activities/kit/OwnPageActivityLayer.h"

#include "common/Navigator.h"
#include "controls/dialogs/SuggestionListView.h"

namespace WhApp::ActivityCommon {

OwnPageActivityLayer::OwnPageActivityLayer(const OwnPageSettings& page, const Url& uri)
    : ActivityLayer(page.activity, uri), pageSettings(page) {
    if (page.activity.interstitialAdId.empty()) setInterstitialAdId("WHAdId_Activities_Interstitial");
}

OwnPageActivityLayer::Counters& OwnPageActivityLayer::counters() const {
    // Static, so the counts outlast the layer that a reload replaces. A name's first use makes an
    // entry of zeros, and a map's entries stay in place as others are added, which keeps the
    // pointer to `exits` that `enterPage` hands to the ads valid.
    static std::map<std::string, Counters> ofGames;
    return ofGames[activityName];
}

bool OwnPageActivityLayer::init() {
    return initWithColor(activitySettings.color);  // the start is reported once the screen stands
}

void OwnPageActivityLayer::enterPage() {
    ads = make<ActivityAds>(pageSettings.interstitial == OwnPageSettings::AfterVisits ? &counters().exits : nullptr);
    ads->bannerAdId = adId;
    ads->interstitialAdId = interstitialAdId;
    add(ads);
    Utilities::countScreen(ads);  // a game may end the layer's own timers
}

void OwnPageActivityLayer::onFirstEnter() {
    ActivityLayer::onFirstEnter();
    if (!pageSettings.topBarColor.empty())
        add(Utilities::getTopBarForAdsSafety(pageSettings.topBarColor), pageSettings.topBarZ);
    if (!pageSettings.suggestionPage.empty()) {
        suggestionListView = SuggestionListView::create(std::string(pageSettings.suggestionPage));
        add(suggestionListView, Topmost);
    }
    std::function<void()> next;
    if (pageSettings.hasNextButton) next = [this] { navigateNextCallback(); };
    add(Utilities::createActivityNavigationMenu([this] { navigateBackCallback(); }, next), Topmost);
    ads->createAds();
    ads->showAds();
    report(Moment::Start);
}

void OwnPageActivityLayer::leave() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    textures().cancelPreloads();
    ColorLayer::leave();
}

void OwnPageActivityLayer::navigateBackCallback() {
    reportBack();
    Navigator::navigateBack();
}

void OwnPageActivityLayer::reportBack() {
    if (activitySettings.reports == Reports::ActivityAndGame) {
        reportEvent(EventType::ActivityQuit);
        reportEvent(EventType::GameQuit);
    } else if (activitySettings.reports != Reports::None) {
        reportEvent(EventType::ActivityCancelled);
    }
}

void OwnPageActivityLayer::replayActivity() {
    if (isLastPlay()) {
        // Back to zero, so that the next visit has its full number of plays.
        counters().replays = 0;
        replayRefused();
        return navigateBackCallback();
    }
    ++counters().replays;
    report(Moment::Replay);
    reloadPage();
}

bool OwnPageActivityLayer::isLastPlay() const {
    // With a limit of 3, the plays begin with 0, 1 and 2 replays counted, and 2 == 3 - 1 makes the
    // third the last. A limit of 0 compares with -1, which the count doesn't reach.
    return counters().replays == pageSettings.replayLimit - 1;
}

void OwnPageActivityLayer::reloadPage() {
    ads->isGoingOn = true;
    Navigator::reloadCurrentPage();
}

}  // namespace WhApp::ActivityCommon
