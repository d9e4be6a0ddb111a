/*
 * Gives an activity its common frame: the home button, the suggestion strip, event listeners and
 * the records sent on entering and leaving. `onFirstEnter` builds the frame; a tap on the home
 * button runs `navigateCallback`, and an upward swipe reaches the strip through `onSwipe`.
 * Listeners are held as handles, so that a layer can take back its own without touching those of
 * others.
 */
#include "activities/framework/ActivityBaseLayer.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/dialogs/SuggestionListView.h"
#include "controls/interactive/SwipeGestureRecognizer.h"
#include "controls/ui/LayoutHelper.h"
#include "controls/ui/div.h"
#include "platform/DeviceInfoBase.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"

namespace WhApp::ActivityCommon {

std::string ActivityBaseLayer::getJoinedActivityName() const {
    return Utilities::getTokenizedName(activityName);
}

void ActivityBaseLayer::onFirstEnter() {
    addSuggestionListView();
    addHomeButton();
    Utilities::countScreen(this);
    Instrumentation::getInstance()->logEventWithName(EventType::ActivityComplete, activityName);
    Instrumentation::getInstance()->logFBAEvent(EventType::ActivityStart, {{"pageName", activityName}});
}

void ActivityBaseLayer::leave() {
    ColorLayer::leave();
    Instrumentation::getInstance()->logEventWithName(EventType::ActivityComplete, activityName);
    Instrumentation::getInstance()->logFBAEvent(EventType::ActivityComplete, {{"pageName", activityName}});
}

std::string ActivityBaseLayer::assetPackRootOf(const std::string& uri) {
    AppManager* app = AppManager::get();
    // A pack is looked for on Android alone, and for a URI that asks for one; otherwise the answer
    // is empty and picture paths stay as they are.
    if (!Utilities::hasOnDemandAssetPack(uri) || app->getDeviceInfo()->getOsName() != "Android") return {};
    const std::string story = Url::getParam(uri, "storyId");
    // The story id becomes part of the pack's name: "the_thirsty_crow" asks for
    // "the_thirsty_crow_ap". An id that isn't a plain name gets no lookup.
    if (!Utilities::isPlainName(story)) return {};
    const std::string folder = app->getPlatformInterop()->getPackLocation(story + "_ap");
    // An empty folder must stay empty: with "/" added, the relative picture paths put behind it
    // would start at the root of the file system.
    return folder.empty() ? "" : folder + "/";
}

// --- events

void ActivityBaseLayer::registerEventListeners() {
    // The call names this class, so an override of `unregisterEventListeners` isn't run by
    // registering. Dropping the old handles first keeps a second call from making every event
    // heard twice.
    ActivityBaseLayer::unregisterEventListeners();
    for (const auto& [event, heard] : eventListeners) registeredListeners_.emplace_back(on(event, heard));
}

void ActivityBaseLayer::unregisterEventListeners() {
    // The member is emptied before the first `remove`, so a repeated call finds nothing left to
    // remove.
    for (const Ref<Listener>& listener : std::exchange(registeredListeners_, {})) listener->remove();
}

// --- suggestions

void ActivityBaseLayer::addSuggestionListView() {
    if (suggestionListView) return;
    suggestionListView = SuggestionListView::create(activityName);
    add(suggestionListView, Topmost);
}

void ActivityBaseLayer::showSuggestionListView() {
    if (suggestionListView) suggestionListView->toggle();
}

void ActivityBaseLayer::addGestureRecognizers() {
    SwipeGestureRecognizer* recognizer = SwipeGestureRecognizer::create();
    recognizer->onSwipe = [this](const SwipeGestureRecognizer* swipe) { onSwipe(swipe); };
    add(recognizer, Topmost);
}

void ActivityBaseLayer::onSwipe(const SwipeGestureRecognizer* swipe) {
    if (swipe->state == GestureState::Recognized && swipe->direction == SwipeDirection::Up) showSuggestionListView();
}

// --- leaving

void ActivityBaseLayer::addHomeButton() {
    // The button calls the virtual `navigateCallback` at the tap, so a class changes what it does
    // by overriding that method, without building a button of its own.
    add(Utilities::createActivityNavigationMenu([this] { navigateCallback(); }, {}), Topmost);
}

void ActivityBaseLayer::navigateCallback() {
    // The hook runs while the page is still there; navigation comes last.
    onActivityExitHandle();
    Instrumentation::getInstance()->logFBAEvent(EventType::GameQuit, {{"pageName", activityName}});
    Navigator::navigateBack();
}

void ActivityBaseLayer::navigateToHome() {
    Navigator::navigateToHome();
}

void ActivityBaseLayer::navigateToNextPage(const std::string& uri) {
    Navigator::navigateToUri(uri);
}

void ActivityBaseLayer::navigateToPrevPage(const std::string& uri) {
    Navigator::navigateToUri(uri);
}

void ActivityBaseLayer::playAudioFromId(const std::string& id) {
    AudioManager::getInstance()->playAudioFromId(id);
}

void ActivityBaseLayer::showLayoutDebugGrid(const GridSchema& grid, std::string_view hexColor) {
    LayoutHelper::showLayoutDebugGrid(this, grid, hexColor);
}

}  // namespace WhApp::ActivityCommon
