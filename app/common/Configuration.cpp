/*
 * Supplies this app's name, version and lists of resource templates. The lists start with those of
 * the base class and grow by what the package's English folders hold, so a new family is found
 * through its English file.
 */
#include "common/Configuration.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"

#include <filesystem>
#include <set>

namespace WhApp::Common {

namespace {

// Adds a template for each English file in a folder: "audio_farm_en.xlf" becomes `start` + "audio_farm" + `end`.
std::vector<std::string> withFamilies(std::vector<std::string> templates, const std::string& folder,
                                      const std::string& start, const std::string& end) {
    constexpr std::string_view English = "_en.xlf";
    // Sorted and free of duplicates, so the result doesn't depend on the order in which the folder
    // is read.
    std::set<std::string> families;
    std::error_code none;
    // With the error code, a folder that can't be opened yields no files instead of an exception,
    // and the shared templates remain.
    for (const auto& file : std::filesystem::directory_iterator(files().package() + folder, none)) {
        const std::string name = file.path().filename();
        if (name.ends_with(English)) families.insert(start + name.substr(0, name.size() - English.size()) + end);
    }
    // The shared templates are in the list already and mustn't come twice.
    for (const std::string& shared : templates) families.erase(shared);
    templates.insert(templates.end(), families.begin(), families.end());
    return templates;
}

}  // namespace

std::string Configuration::appName() {
    return std::string(RegisteredApps::Tallycove);
}

std::string Configuration::appVersion() {
    const std::string version = AppManager::get()->getPlatformInterop()->getAppVersionFromPackage();
    // This value counts as no answer, and the fixed version below takes its place.
    if (version != "0.0.0.0") return version;
    // Later, and once: recording and sending a report ask for the version themselves.
    if (!std::exchange(hasReportedFallback_, true))
        stage().post([] { AppManager::get()->getInstMgr()->logEvent(EventType::AppVersion_Fallback); });
    return "1.0.2.6";
}

std::vector<std::string> Configuration::getLanguageUriList() {
    // The braces stay in the template: "resource_farm_en.xlf" gives
    // "language/{0}/resource_farm_{1}.xlf".
    return withFamilies(ConfigurationBase::getLanguageUriList(), "language/en", "language/{0}/", "_{1}.xlf");
}

std::vector<std::string> Configuration::getAudioUriList() {
    return withFamilies(ConfigurationBase::getAudioUriList(), "audioxlf", "audioxlf/", "_{0}.xlf");
}

}  // namespace WhApp::Common
