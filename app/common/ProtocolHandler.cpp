/*
 * Turns a URI into an effect by trying four readings in turn: a registered handler whose key
 * occurs in it, an exact entry in the table of actions, a link out of the app or into a pack, and
 * last a page to navigate to. What `executeBehindGate` holds back returns through
 * `executeAccepted` to `execute` and takes the same path again. Callers with a gate of their own
 * leave their URI in `pendingUri_`, which is emptied when that gate is answered.
 */
#include "common/ProtocolHandler.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "common/PlatformServices.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/dialogs/ParentalFlyout.h"
#include "controls/dialogs/ParentsControl.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"
#include "social/FacebookManager.h"

namespace WhApp::Common {

namespace {

PlatformInteropBase* platform() {
    return AppManager::get()->getPlatformInterop();
}
Instrumentation* analytics() {
    return AppManager::get()->getInstMgr();
}
std::string text(std::string_view id) {
    return ResourceLoader::getInstance()->getLocString(id);
}

// An empty part is found at position 0 of every string, so a protocol configured as empty would
// claim every URI.
bool contains(const std::string& uri, std::string_view part) {
    return !part.empty() && uri.find(part) != uri.npos;
}

// What an adult has agreed to.
void executeAccepted(const std::string& uri) {
    analytics()->logFBAEvent(EventType::FlyoutButtonClick, {{"ExecutedUri", uri}});
    ProtocolHandler::getInstance()->execute(uri);
}

void shareOnSocialMedia() {
    platform()->shareOnSocialMedia(config()->getKey("appId"), config()->getKey("socialShareSubject"),
                                   config()->getKey("socialShareTitle"));
    analytics()->logFBAEvent(EventType::SocialShareButtonClick, {{"action", "socialDialogOpen"}});
}

void shareOnFacebook() {
    analytics()->logEvent(EventType::ParentsFacebookShareClicked);
    const std::string appId = config()->getFacebookAppId(), link = config()->getAppWebUri();
    logDetail("appId = " + appId + " and shareLink = " + link);
    if (!link.empty()) platform()->shareOnFacebook(appId, link);
}

void tellSocialNetwork(void (FacebookManagerBase::*action)()) {
    if (FacebookManagerBase* manager = AppManager::get()->getFacebookManagerInstance())
        (manager->*action)();
    else
        log("There is no social network to log in to or out of");
}

void connectToFacebook() {
    tellSocialNetwork(&FacebookManagerBase::login);
}

// Shows a question; the child's "no" and a tap beside it change nothing.
void ask(std::string_view name, std::string_view title, std::string_view message, std::function<void()> accepted) {
    make<Flyout>(name, text(title), text(message), std::move(accepted))->show();
}

void executeBehindGate(std::string_view uri) {
    ProtocolHandler::getInstance()->executeBehindGate(std::string(uri));
}

// On the parents' page the gate has been passed already.
void doForAdult(void (*action)()) {
    // Compares the whole URI: the parents' page opened with a further parameter doesn't count, and
    // the gate is shown.
    if (PlatformServices::getInstance()->currentUri == ProtocolHandler::ParentsControlV2)
        action();
    else
        make<ParentalFlyout>(action)->show();
}

void offerDownload(const std::string& storeUri, const std::string& reportedAs) {
    // The report below is made whatever the gate's answer will be, so it counts taps, not visits
    // to the store.
    executeBehindGate(storeUri);
    analytics()->logEventWithName(EventType::click, reportedAs);
}

void openAssetPack(const std::string& uri) {
    const std::string location = platform()->getPackLocation(Url::getParam(uri, "storyId") + "_asset_pack");
    if (location.empty()) {
        logDetail("fetch assetPack");
        return;
    }
    logDetail(" " + location);
    Navigator::navigateToUri(uri);
}

using Action = void (*)();
const std::map<std::string_view, Action> actions = {
    {ProtocolHandler::GoHome, [] { Navigator::navigateToHome(); }},
    {ProtocolHandler::PlayNow, [] { Navigator::navigateToUri("appprotocol://page?id=PlayGroundPage&type=play"); }},
    {ProtocolHandler::Score, [] { Navigator::navigateToUri("appprotocol://page?id=stickerboard"); }},
    {ProtocolHandler::NoAction, [] {}},
    {ProtocolHandler::Stickers, [] {}},    // the quizzes' own
    {ProtocolHandler::playEffect, [] {}},  // the button that carries it has played its sound already
    {ProtocolHandler::QuitGame, [] { Navigator::quitApp(); }},
    {ProtocolHandler::MusicOn, [] { AudioManager::getInstance()->toggleMusic(true); }},
    {ProtocolHandler::MusicOff, [] { AudioManager::getInstance()->toggleMusic(false); }},
    {ProtocolHandler::MusicToggle, [] { AudioManager::getInstance()->toggleMusic(); }},
    {ProtocolHandler::SoundToggle, [] { AudioManager::getInstance()->toggleSound(); }},
    {ProtocolHandler::PlatFormSocialMediaShareUri, shareOnSocialMedia},
    {ProtocolHandler::ParentsRateUs, [] { Utilities::showRateusDialog(); }},
    {ProtocolHandler::parentsFacebookDisconnect, [] { tellSocialNetwork(&FacebookManagerBase::logout); }},
    // For adults. The ways to the social network have their gate here, whichever button leads to them.
    {ProtocolHandler::parentsFacebookConnect, [] { doForAdult(connectToFacebook); }},
    {ProtocolHandler::parentsFacebookShare, [] { doForAdult(shareOnFacebook); }},
    {ProtocolHandler::HomePageSocialShare,
     [] {
         // A yes leads to `parentsFacebookShare`, whose entry calls `doForAdult`; outside the
         // parents' page the gate therefore follows the question.
         ask("socialShare", "flyout_social_share_title", "flyout_social_share_msg",
             [] { executeAccepted(std::string(ProtocolHandler::parentsFacebookShare)); });
     }},
    {ProtocolHandler::HomePageSocialMediaShare,
     [] { executeBehindGate(ProtocolHandler::PlatFormSocialMediaShareUri); }},
    {ProtocolHandler::HomePageMoreApps, [] { executeBehindGate(config()->getMoreAppsStoreUrl()); }},
    {ProtocolHandler::RateUs, [] { executeBehindGate(ProtocolHandler::ParentsRateUs); }},
    {ProtocolHandler::ParentsControl, [] { make<ParentalFlyout>([] { ParentsControl::create(); })->show(); }},
    {ProtocolHandler::DownloadQuarrydell,
     [] { offerDownload(config()->getQuarrydellStoreUri(), "DownloadQuarrydell"); }},
    {ProtocolHandler::DownloadHeronsby,
     [] { offerDownload(platform()->getHeronsbyStoreUri(), "MoreActivitiesTileLinkClick"); }},
};

// Links that lead out of the app, or into a downloaded pack.
bool openLink(const std::string& uri) {
    // Holds its own copy of the URI, as the answer may come after this call has returned.
    const auto openInStore = [uri] { platform()->openStoreUrl(uri); };
    if (contains(uri, "http://") || contains(uri, "https://")) {
        ask("external", "flyout_browser_title", "flyout_browser_msg", [uri] { platform()->openUrl(uri); });
    } else if (contains(uri, "assetspack://")) {
        openAssetPack(uri);
    } else if (contains(uri, config()->getStoreProtocol())) {
        ask("store", "flyout_store_title", "flyout_store_msg", openInStore);
    } else if (contains(uri, config()->getFacebookAppProtocol()) || contains(uri, config()->getTwitterAppProtocol()) ||
               contains(uri, config()->getGooglePlusAppProtocol()) ||
               contains(uri, config()->getYoutubeAppProtocol())) {
        ask("store", "flyout_leave_app_title", "flyout_leave_app_msg", openInStore);
    } else {
        return false;
    }
    return true;
}

}  // namespace

void ProtocolHandler::registerwithProtocolHandler(std::string_view key, Handler handler) {
    // A second handler for the same key takes the first one's place.
    handlers_.insert_or_assign(std::string(key), std::move(handler));
}

bool ProtocolHandler::execute(const std::string& uri) {
    for (const auto& [key, handler] : handlers_) {
        if (!contains(uri, key)) continue;
        handler(uri);
        return true;
    }
    if (const auto action = actions.find(uri); action != actions.end())
        action->second();
    else if (!openLink(uri))
        Navigator::navigateToUri(uri);
    return true;
}

// The gate keeps its own copy of the URI, so a later `setUri` or a second gate can't change what
// this one carries out.
void ProtocolHandler::executeBehindGate(const std::string& uri) {
    make<ParentalFlyout>([uri] { executeAccepted(uri); })->show();
}

void ProtocolHandler::defaultParentalInterceptAccept() {
    // `std::exchange` empties the field before the URI is carried out: a second acceptance finds
    // nothing, and a URI set meanwhile isn't lost.
    if (!pendingUri_.empty()) executeAccepted(std::exchange(pendingUri_, {}));
}

void ProtocolHandler::promoParentalInterceptAccept() {
    analytics()->logFBAEvent(EventType::FlyoutButtonClick, {{"buttonName", "acceptButton"}});
    // Straight to `execute`, so only the button is reported here and not the URI.
    if (!pendingUri_.empty()) execute(std::exchange(pendingUri_, {}));
}

void ProtocolHandler::promoParentalInterceptReject() {
    analytics()->logFBAEvent(EventType::FlyoutButtonClick, {{"buttonName", "rejectButton"}});
    // Otherwise a later acceptance would carry out the refused URI.
    pendingUri_.clear();
}

void ProtocolHandler::rateUsInterceptAccept() {
    Utilities::showRateusDialog();
}

}  // namespace WhApp::Common
