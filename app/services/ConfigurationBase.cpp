/*
 * Answers questions about the app's settings, mostly from one platform's part of an XLF file, and
 * picks the pictures of scoreboards from a fixed table. The first getKey or getAppStoreIdentifier
 * loads the file; the shipped copy serves at once, and a server's copy may replace it then or
 * later. The typed readers go through getKey, so a missing entry reaches them as an empty string.
 * The settings are a shared constant record that is swapped whole and not edited in place. Secrets
 * don't pass through it.
 */
#include "services/ConfigurationBase.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/UserDataManager.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "services/DataController.h"
#include "services/ResourceLoader.h"
#include "services/XlfUtils.h"

#include <tinyxml2.h>
#include <array>

namespace WhApp::Common {

namespace {

// The pictures of one type of scoreboard. A background may hold "{0}", which getScoreboardBgUri
// fills in for "scoreboard_5" alone.
struct ScoreboardLook {
    std::string_view type, background, starLit, starGrey;
};
constexpr ScoreboardLook ScoreboardLooks[] = {
    {"scoreboard_2", "common/chrome/scoreboard_2/background_scoreboard_1.png",
     "common/chrome/scoreboard_2/star_enable.png", "common/chrome/scoreboard_2/star_disable.png"},
    {"scoreboard_3", "common/chrome/scoreboard_3/halloween_background_scoreboard_3.png",
     "common/chrome/scoreboard_3/star_enable.png", "common/chrome/scoreboard_3/star_disable.png"},
    {"scoreboard_4", "common/chrome/scoreboard_4/background_scoreboard_4.png",
     "common/chrome/scoreboard_4/star_enable.png", "common/chrome/scoreboard_4/star_disable.png"},
    {"scoreboard_5", "common/scoreboard_assets/scoreboard_5/backgrounds/{0}.png",
     "common/theme/halloween/star_animation/star_1.png", "common/theme/halloween/star_disable.png"},
    {"scoreboard_6", "common/theme/christmas/christmas_background_3.png", "common/theme/christmas/gift_open.png",
     "common/theme/christmas/gift_closed.png"},
    {"scoreboard_7", "common/theme/christmas/christmas_background_2.png", "common/theme/christmas/star_enable.png",
     "common/theme/christmas/star_disable.png"},
    {"scoreboard_8", "common/theme/christmas/christmas_background_4.png", "common/theme/christmas/gift_open.png",
     "common/theme/christmas/gift_closed.png"},
};
// Stands in for a type without a row, such as the default "scoreboard_1". The empty type is what
// tells hasScoreOnScoreBoard that no row matched, so it must stay empty.
constexpr ScoreboardLook PlainLook{"", "", "common/chrome/scoreboard/star_enabled.png",
                                   "common/chrome/scoreboard/star_disabled.png"};

// The reference stays valid, as both the rows and the plain look are constants that live as long
// as the program.
const ScoreboardLook& lookOf(std::string_view type) {
    const auto* look = std::ranges::find(ScoreboardLooks, type, &ScoreboardLook::type);
    return look == std::end(ScoreboardLooks) ? PlainLook : *look;
}

// The changing backgrounds of "scoreboard_5".
constexpr std::array<std::string_view, 10> ScoreboardBackgrounds = {
    "background_blue",          "background_blue_confetti",
    "background_blue_green",    "background_blue_green_confetti",
    "background_blue_yellow",   "background_blue_yellow_confetti",
    "background_purple_yellow", "background_purple_yellow_confetti",
    "background_red_orange",    "background_red_orange_confetti"};

}  // namespace

// Null, unlike an empty record, is what makes the next getKey load the file.
bool ConfigurationBase::initialize() {
    configDocument_ = nullptr;
    return true;
}

// Puts a record in place before it asks for anything. Were the pointer still null, a getKey made
// during the loading would start the loading again, without end.
void ConfigurationBase::loadAppConfigDoc() {
    logDetail("ConfigurationBase::loadAppConfigDoc::in");
    // Whatever asks for a setting meanwhile finds none; and that is how it stays without a usable file.
    configDocument_ = std::make_shared<const AppConfigSchema>();
    DataController* content = DataController::getInstance();
    // The app's name chooses the file: "abc" reads "config/abc.xlf".
    Query query{.localPath = "config/" + appName() + ".xlf", .validity = 10, .noCache = true};
    if (auto shipped = content->Request(query, generateAppConfigFromXlf)) configDocument_ = shipped;

    // The shipped file names the server that may have a newer one.
    isLocatingDocument_ = true;
    // The flag lets getResourceServer fall back to the built-in server. It is cleared right after,
    // so that other content isn't looked for there.
    query.serverPath = Utilities::getServerResPathFromLocalResPath(query.localPath);
    isLocatingDocument_ = false;
    // Without a server the shipped settings stay, or the empty record if there were none.
    if (query.serverPath.empty()) return;
    auto response = content->RequestV2(query, generateAppConfigFromXlf, [this](const auto* newer) {
        logDetail("ConfigurationBase::loadAppConfigDoc::in::1");
        // No answer, or one that isn't modified, leaves the present record as it is.
        if (newer && newer->isModified) {
            logDetail("ConfigurationBase::loadAppConfigDoc::in::2");
            configDocument_ = newer->data;
        }
        logDetail("ConfigurationBase::loadAppConfigDoc::in::3");
        refresh_ = nullptr;
    });
    // Data that is there at once replaces the shipped settings without waiting for the callback.
    if (response.data) configDocument_ = response.data;
    refresh_ = response.promise;
}

// Null when the file has no app element or no platform for this system. A platform without a
// custom part still gives a record, only without keys.
std::unique_ptr<AppConfigSchema> ConfigurationBase::generateAppConfigFromXlf(const tinyxml2::XMLDocument& document) {
    constexpr std::string_view Stretch = "ConfigurationBase::generateAppConfigMapMapFromXlf";
    AppProfiler::getInstance()->markS(Stretch);
    const auto* app = XlfUtils::find(&document, {"xliff", "app"});
    if (!app) return nullptr;
    const std::string system = AppManager::get()->getDeviceInfo()->getOsName();
    // With two arguments, Attribute returns null unless the value is equal, case included. The
    // first platform that matches is taken.
    const auto* platform = app->FirstChildElement("platform");
    while (platform && !platform->Attribute("id", system.c_str())) platform = platform->NextSiblingElement("platform");
    if (!platform) return nullptr;

    auto config = std::make_unique<AppConfigSchema>();
    config->appStoreIdentifier = XlfUtils::getXlfNodeStringValue(platform, "appStoreIdentifier");
    // Each element's name becomes a key and its text the value. A repeated name overwrites the
    // earlier value, and an element without text, for which GetText returns null, is stored as an
    // empty string.
    const auto* custom = XlfUtils::find(platform, {"custom"});
    for (auto* key = custom ? custom->FirstChildElement() : nullptr; key; key = key->NextSiblingElement())
        config->customKeys[key->Name()] = key->GetText() ? key->GetText() : "";
    AppProfiler::getInstance()->markE(Stretch);
    return config;
}

// Returns a copy, so the value outlasts a later swap of the record.
std::string ConfigurationBase::getKey(std::string_view key) {
    if (!configDocument_) loadAppConfigDoc();
    const auto found = configDocument_->customKeys.find(key);
    return found == configDocument_->customKeys.end() ? "" : found->second;
}
// An entry that is present but empty gets the fallback as well.
std::string ConfigurationBase::getKey(std::string_view key, std::string_view otherwise) {
    const std::string value = getKey(key);
    return value.empty() ? std::string(otherwise) : value;
}
// Any other text leaves the decision to the fallback: "yes" gives true when `otherwise` is true,
// and false when it is false.
bool ConfigurationBase::getBoolKey(std::string_view key, bool otherwise) {
    const std::string value = getKey(key);
    return value == "true" || (otherwise && value != "false");
}
// A server named in the file wins. With none named, the answer is empty except during
// loadAppConfigDoc's own lookup.
std::string ConfigurationBase::getResourceServer() {
    return getKey("ResourceServer", isLocatingDocument_ ? getBuiltInResourceServer() : "");
}
std::string ConfigurationBase::getAppStoreIdentifier() {
    if (!configDocument_) loadAppConfigDoc();
    return configDocument_->appStoreIdentifier;
}
// The fallback is for an empty value only. Text goes through atoi, which reads "12s" as 12 and
// "abc" as 0.
int ConfigurationBase::number(std::string_view key, int otherwise) {
    const std::string value = getKey(key);
    return value.empty() ? otherwise : std::atoi(value.c_str());
}
std::string ConfigurationBase::secret(std::string_view key) {
    return secrets().get(key).value_or("");
}

bool ConfigurationBase::isFirstLaunch() {
    return AppManager::get()->getUserDataManagerInstance()->isFirstLaunch();
}

// Each condition that holds adds 1, so 0 means that none does. With this class's defaults, debug
// mode and the disabled cache alone make 2.
int ConfigurationBase::isReadyToShip() {
    const ResourceLoader* sounds = ResourceLoader::getInstance();
    // hasAudio is asked first, so that getAudio is called only for an id that is known.
    const bool hasMissingSounds =
        sounds->hasAudio("DummyAudioNA") &&
        sounds->getAudio("DummyAudioNA").find("caption_audionotavailable") != std::string::npos;
    return isDebug() + !isCacheEnabled() + purgeAllStatesOnRestart() + disablePersistentStorage() + showTestAdStrip() +
           hasMissingSounds + (AppManager::appName() != AppManager::get()->getDeviceInfo()->getAppName());
}

std::string ConfigurationBase::getHomeButtonUri() {
    return std::string(AssetStore::Image_Common_Button_QuizHome_1);
}
std::string ConfigurationBase::getQuizButtonUri() {
    return std::string(AssetStore::Image_Common_Button_QuizNext_1);
}
std::string ConfigurationBase::getWHWebsiteUrl() {
    return "https://www.wrenhollow.example/?utm_source=" + appName() +
           "&utm_medium=homepage&utm_campaign=homepage_experiment";
}

// True for "scoreboard_3" and for types without a row; "scoreboard_4" has a row and gets false.
bool ConfigurationBase::hasScoreOnScoreBoard(std::string_view scoreboardType) {
    return scoreboardType == "scoreboard_3" || lookOf(scoreboardType).type.empty();
}
std::string ConfigurationBase::getScoreboardBgUri(std::string_view scoreboardType) {
    const std::string_view background = lookOf(scoreboardType).background;
    if (scoreboardType != "scoreboard_5") return std::string(background);
    // The counter starts at -1, so the first call gives index 0, "background_blue", and after
    // index 9 it wraps to 0 again. Each call moves on: ask once per scoreboard and keep the
    // result.
    scoreboardBackground_ = (scoreboardBackground_ + 1) % int(ScoreboardBackgrounds.size());
    return Utilities::format(background, ScoreboardBackgrounds[std::size_t(scoreboardBackground_)]);
}
std::string ConfigurationBase::getScoreboardStarsEnabledUri(std::string_view scoreboardType) {
    return std::string(lookOf(scoreboardType).starLit);
}
std::string ConfigurationBase::getScoreboardStarsDisabledUri(std::string_view scoreboardType) {
    return std::string(lookOf(scoreboardType).starGrey);
}

// With "en" for both places, the first becomes "language/en/resource_realworld_en.xlf".
std::vector<std::string> ConfigurationBase::getLanguageUriList() {
    return {"language/{0}/resource_realworld_{1}.xlf", "language/{0}/resource_caption_{1}.xlf",
            "language/{0}/resource_chrome_{1}.xlf", "language/{0}/resource_store_{1}.xlf",
            "language/{0}/resource_Ashlingford_{1}.xlf"};
}
std::vector<std::string> ConfigurationBase::getAudioUriList() {
    return {"audioxlf/audio_realworld_{0}.xlf", "audioxlf/audio_caption_{0}.xlf", "audioxlf/audio_chrome_{0}.xlf",
            "audioxlf/audio_bgmusic_{0}.xlf",   "audioxlf/audio_apps_{0}.xlf",    "audioxlf/audio_Plumtarn_{0}.xlf"};
}

}  // namespace WhApp::Common
