#include "services/ResourceLoader.h"

#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "services/ConfigurationBase.h"
#include "services/XlfUtils.h"

#include <tinyxml2.h>

namespace WhApp::Common {

namespace {

constexpr std::string_view TagStart = "{whres:";
constexpr std::string_view Reference = "whres:";
constexpr int English = 0;

// By the engine's number of the language; "en" where there are no texts.
constexpr std::string_view LanguageNames[] = {"en", "zh", "fr", "it", "de", "es", "en", "ru",
                                              "ko", "ja", "hu", "pt", "ar", "en", "pl", "tr"};

}  // namespace

ResourceLoader::ResourceLoader() {
    load(getLangNameFromType(AppManager::get()->getDeviceInfo()->getLangCode()));
}

std::string ResourceLoader::getLangNameFromType(int deviceLanguage) {
    const bool isKnown = deviceLanguage >= 0 && deviceLanguage < int(std::size(LanguageNames));
    return std::string(isKnown ? LanguageNames[deviceLanguage] : "en");
}
bool ResourceLoader::isEnMarket() {
    return AppManager::get()->getDeviceInfo()->getLangCode() == English;
}

void ResourceLoader::load(std::string_view language) {
    AppProfiler::getInstance()->markS("ResourceLoader::load");
    strings_.clear();
    audioPaths_.clear();
    std::vector<std::string_view> languages{"en"};
    if (language != "en") languages.push_back(language);
    for (std::string_view name : languages) {
        for (const std::string& file : config()->getLanguageUriList())
            add(Utilities::format(file, name, name), strings_);
        for (const std::string& file : config()->getAudioUriList()) add(Utilities::format(file, name), audioPaths_);
    }
    AppProfiler::getInstance()->markE("ResourceLoader::load");
}

void ResourceLoader::add(const std::string& file, Texts& texts) {
    tinyxml2::XMLDocument document;
    const std::string xml = files().text(file);
    document.Parse(xml.c_str(), xml.size());
    const auto* first = XlfUtils::find(&document, {"xliff", "file", "body", "group", "trans-unit"});
    if (!first && files().exists(file)) log("Missing content: nothing can be read from " + file);
    for (const auto* unit = first; unit; unit = unit->NextSiblingElement("trans-unit")) {
        if (const char* id = unit->Attribute("id")) texts[id] = XlfUtils::getXlfNodeStringValue(unit, "target");
    }
}

std::string ResourceLoader::getLocString(std::string_view id) const {
    if (id.empty()) return "";
    const auto found = strings_.find(id);
    if (found != strings_.end()) return found->second;
    reportMissing("text id " + std::string(id));
    return "#" + std::string(id);
}
std::string ResourceLoader::getAudio(std::string_view id) const {
    if (const auto found = audioPaths_.find(id); found != audioPaths_.end()) return found->second + ".mp3";
    if (!id.empty()) reportMissing("sound id " + std::string(id));
    return "common/chrome/effects/effect_swish.mp3";
}

void ResourceLoader::reportMissing(const std::string& what) const {
    if (reported_.insert(what).second) log("Missing content: " + what);
}

std::string ResourceLoader::format(std::string_view text, std::string_view a0, std::string_view a1,
                                   std::string_view a2) {
    return Utilities::fill(text, {a0, a1, a2});
}

std::string ResourceLoader::locStringContainingResTags(std::string_view text) const {
    std::string expanded;
    for (std::size_t tag; (tag = text.find(TagStart)) != text.npos;) {
        const auto end = text.find('}', tag);
        if (end == text.npos) break;
        expanded += text.substr(0, tag);
        expanded += resolveResFormat(text.substr(tag + 1, end - tag - 1));
        text.remove_prefix(end + 1);
    }
    return expanded += text;
}
std::string ResourceLoader::resolveResFormat(std::string_view body) const {
    std::vector<std::string> fields = Utilities::convertStringToListString(body, ",");
    if (fields.empty()) return std::string(body);
    for (std::string& field : fields) {
        if (const auto at = field.find(Reference); at != std::string::npos)
            field = getLocString(field.erase(at, Reference.size()));
    }
    return Utilities::fill(fields[0], {fields.begin() + 1, fields.end()});
}

}  // namespace WhApp::Common
