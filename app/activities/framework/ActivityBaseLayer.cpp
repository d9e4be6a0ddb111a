#include "activities/framework/ActivityBaseLayer.h"

#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/SuggestionListView.h"
#include "controls/ui/LayoutHelper.h"
#include "controls/ui/div.h"
#include "platform/AdsManager.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {
bool isExchangingAds() {
    return AdsManager::getInstance()->getRetryFlag();
}
}  // namespace

std::string ActivityBaseLayer::getJoinedActivityName() const {
    return Utilities::getTokenizedName(activityName);
}

void ActivityBaseLayer::onEnter() {
    ColorLayer::onEnter();
    if (!suggestionListView) {  // the first time
        addSuggestionListView();
        add(Utilities::createActivityNavigationMenu([this] { navigateCallback(); }, {}), Topmost);
    }
    Utilities::countScreen(this);
    Instrumentation::getInstance()->logEventWithName(EventType::ActivityComplete, activityName);
    Instrumentation::getInstance()->logFBAEvent(EventType::ActivityStart, {{"pageName", activityName}});
}

void ActivityBaseLayer::leave() {
    ColorLayer::leave();
    Instrumentation::getInstance()->logEventWithName(EventType::ActivityComplete, activityName);
    Instrumentation::getInstance()->logFBAEvent(EventType::ActivityComplete, {{"pageName", activityName}});
}

void ActivityBaseLayer::addSuggestionListView() {
    suggestionListView = SuggestionListView::create(activityName);
    add(suggestionListView, Topmost);
}

// --- leaving

void ActivityBaseLayer::navigateCallback() {
    if (isExchangingAds()) return;
    onActivityExitHandle();
    Instrumentation::getInstance()->logFBAEvent(EventType::GameQuit, {{"pageName", activityName}});
    Navigator::navigateBack();
}

void ActivityBaseLayer::navigateToHome() {
    if (!isExchangingAds()) Navigator::navigateToHome();
}

void ActivityBaseLayer::navigateToNextPage(const std::string& uri) {
    if (!isExchangingAds()) Navigator::navigateToUri(uri);
}

void ActivityBaseLayer::navigateToPrevPage(const std::string& uri) {
    if (!isExchangingAds()) Navigator::navigateToUri(uri);
}

void ActivityBaseLayer::playAudioFromId(const std::string& id) {
    AudioManager::getInstance()->playAudioFromId(id);
}

void ActivityBaseLayer::showLayoutDebugGrid(const GridSchema& grid, std::string_view hexColor) {
    LayoutHelper::showLayoutDebugGrid(this, grid, hexColor);
}

}  // namespace WhApp::ActivityCommon
