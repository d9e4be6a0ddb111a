/*
 * Builds a full-screen advertisement for one app from a JSON file that the page's URI names. The
 * constructor loads the description into `promotion_`, then init() makes the backdrop, the
 * picture, the navigation menu and the download button. A press on that button looks up the store
 * address for the running system and hands it to navigateToUriCallback(), which opens it directly
 * or goes through the gate. A null `promotion_` is an expected state, and the getters and builders
 * check for it.
 */
#include "page/AppPromotionPageLayer.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/div.h"
#include "platform/DeviceInfoBase.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Common {

namespace {

using ForPlatforms = AppPromotionPageLayer::ForPlatforms;

constexpr int PictureZ = 10, ButtonZ = 1000;
constexpr Point ButtonShift{30, -30};  // from the middle: the picture shows the app on its left

// `member` names the field that holds the address, since the files differ: "url" in store lists,
// "uri" in button lists. The file's order is kept, and forThisPlatform() relies on it when a
// platform is listed twice.
ForPlatforms readList(const JsonDictionary& json, std::string_view list, std::string_view member) {
    ForPlatforms entries;
    for (const JsonDictionary& item : json.getItems(list))
        entries.push_back({item.getItemStringValue("platform"), item.getItemStringValue(member)});
    return entries;
}

// The system's name is put in small letters first, so "Android" finds an entry written "android",
// while an entry with capitals isn't found. The first match wins, and its address is returned even
// if it is empty.
std::string forThisPlatform(const ForPlatforms& entries, const std::string& otherwise) {
    std::string platform = AppManager::get()->getDeviceInfo()->getOsName();
    Utilities::tolower(platform);
    const auto found = std::ranges::find(entries, platform, &AppPromotionPageLayer::ForPlatform::platform);
    return found == entries.end() ? otherwise : found->uri;
}

}  // namespace

AppPromotionPageLayer* AppPromotionPageLayer::create(const std::string& uri) {
    return make<AppPromotionPageLayer>(uri);
}

AppPromotionPageLayer::AppPromotionPageLayer(const std::string& uri)
    : applicationId_(Url::getParam(uri, "applicationId")) {
    // The id comes from the URI and becomes part of a path, so only a plain name is looked up. For
    // others `promotion_` stays null, as it does when the file can't be had.
    if (Utilities::isPlainName(applicationId_)) promotion_ = getJsonData("promotion/app/" + applicationId_ + ".json");
    if (!promotion_) log("no promotion file for \"" + applicationId_ + "\"; the page is empty");
    report("AppPromotionPage");
}

bool AppPromotionPageLayer::init() {
    add(ColorLayer::create(Utilities::parseHexColor4B(getBackgroundColor())), INT_MIN);
    if (promotion_) loadBackground();
    loadUi();
    return true;
}

void AppPromotionPageLayer::loadBackground() {
    Sprite* picture = Utilities::createSprite(getBackgroundUri());
    picture->setPosition(Utilities::getWinCenter());
    add(picture, PictureZ);
}

void AppPromotionPageLayer::loadUi() {
    // Added before the check, so that the page can be left even when there is nothing to
    // advertise.
    add(Utilities::createActivityNavigationMenu(navigateCallback, {}), Topmost);
    if (!promotion_) return;
    Node* button = loadDownloadButton();
    button->setPosition(Utilities::getWinCenter() + ButtonShift);
    add(button, ButtonZ);
}

Node* AppPromotionPageLayer::loadDownloadButton() {
    auto* button = TouchableSprite::create([this](TouchableSprite*, Press) { navigateToUriCallback(getStoreUri()); },
                                           true, SpriteTouchEffect::Jelly);
    button->setTexture(getDownloadButtonUri());
    Node* pulse = Node::create();  // a press stops whatever the button itself does
    pulse->add(button);
    // Grows to 1.05 and shrinks back in half a second each, so one beat takes a second.
    pulse->run(forever(sequence(scaleTo(0.5f, 1.05f), scaleTo(0.5f, 1))));
    return pulse;
}

Sprite* AppPromotionPageLayer::loadHomeButton() {
    auto* button =
        TouchableSprite::create([](TouchableSprite*, Press) { navigateCallback(); }, true, SpriteTouchEffect::Button);
    button->setTexture(AssetStore::Image_Common_Button_QuizHome_1);
    // Anchored by its top left corner, which puts it 8 from the left edge and 2 below the top.
    button->setAnchor(0, 1);
    button->setPosition(8, Utilities::getVisibleSize().height - 2);
    return button;
}

// --- where it leads

void AppPromotionPageLayer::navigateCallback() {
    Navigator::navigateBack();
}

void AppPromotionPageLayer::navigateToUriCallback(const std::string& uri) const {
    if (uri.empty() || Navigator::isHomeUri(uri)) return;
    // Only the exact value "true", which is also the default, leads to the gate. With any other
    // value the address opens at once and neither of the events below is sent.
    if (config()->getKey("showPromoFlyout", "true") != "true") {
        AppManager::get()->getPlatformInterop()->openUrl(uri);
        return;
    }
    ProtocolHandler::getInstance()->executeBehindGate(uri);
    Instrumentation::getInstance()->logEventWithName(
        EventType::click, InstEvent::GetStringFromInstType(EventType::JivOakumbraMoreSectionLink));
    report("AppPromotionFlyout");
}

void AppPromotionPageLayer::report(const std::string& event) const {
    // For the id "Oakumbra" the quizName is "promoting_Oakumbra"; the context names the app that
    // shows the page.
    AppManager::get()->getPlatformInterop()->sendFBAEvent(
        event, {{"quizName", "promoting_" + applicationId_}, {"context", "launched_from_" + AppManager::appName()}});
}

// --- the files

std::shared_ptr<const AppPromotionPageLayer::Promotion> AppPromotionPageLayer::getJsonData(const std::string& path) {
    return DataController::getInstance()->Request({.localPath = path}, parseJson);
}

AppPromotionPageLayer::Promotion AppPromotionPageLayer::parseJson(const JsonDictionary& json) {
    // The values must stand in the order of Promotion's members, as the first three are all
    // strings and a swap would still compile.
    return {json.getItemStringValue("id"), json.getItemStringValue("backgroundUri"),
            json.getItemStringValue("backgroundColor"), readList(json, "store_urls", "url")};
}

ForPlatforms AppPromotionPageLayer::getDownloadButtons() {
    const auto buttons =
        DataController::getInstance()->Request({.localPath = "promotion/buttons/buttons.json"}, parseDownloadBtnsJson);
    // Without the file the list is empty, and getDownloadButtonUri() falls back to the default
    // picture.
    return buttons ? *buttons : ForPlatforms{};
}

ForPlatforms AppPromotionPageLayer::parseDownloadBtnsJson(const JsonDictionary& json) {
    return readList(json, "download_buttons", "uri");
}

std::string AppPromotionPageLayer::getStoreUri() const {
    return forThisPlatform(promotion_ ? promotion_->storeUrls : ForPlatforms{}, config()->getWHWebsiteUrl());
}

std::string AppPromotionPageLayer::getDownloadButtonUri() {
    return forThisPlatform(getDownloadButtons(), "promotion/app/buttons/btn_download_platform_default.png");
}

}  // namespace WhApp::Common
