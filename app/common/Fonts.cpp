/*
 * Picks a font in up to three steps: a family for the device's language code, else a system family
 * if the device's OS is listed, else a file of the package. The result is a family name or a path,
 * both as a plain string. The choice isn't stored, so each call asks the device again.
 */
#include "common/Fonts.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "platform/DeviceInfoBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Common {

namespace {

constexpr std::string_view TitleFile = "fonts/showg.ttf";

// Devices whose own families are used for text.
bool hasSystemFonts() {
    static constexpr std::string_view Systems[] = {"Amazon", "Xiaomi", "AndroidUniversal", "Android", "Samsung"};
    return std::ranges::find(Systems, AppManager::get()->getDeviceInfo()->getOsName()) != std::end(Systems);
}
std::string ours(std::string_view family, std::string_view file) {
    return std::string(hasSystemFonts() ? family : file);
}

// For scripts that the fonts of the package lack; otherwise empty.
std::string byScript(int language) {
    switch (language) {
        case 1:
            return "DengXian";
        case 8:
            return "Microsoft NeoGothic";
        case 9:
            return "Yu Gothic";
        default:
            return "";
    }
}
std::string byScriptOr(const std::string& otherwise) {
    // The language goes before the system: code 1 gives "DengXian" on the listed systems too.
    const std::string family = byScript(AppManager::get()->getDeviceInfo()->getLangCode());
    return family.empty() ? otherwise : family;
}

}  // namespace

std::string Fonts::getENTextFont() {
    return ours("Droid Sans", "fonts/segoeui.ttf");
}
std::string Fonts::getENTextBoldFont() {
    return ours("Droid Serif", "fonts/segoeuib.ttf");
}
std::string Fonts::getENTitleFont() {
    return ours("Droid Sans Mono", TitleFile);
}
std::string Fonts::text() {
    return byScriptOr(getENTextFont());
}
std::string Fonts::textBold() {
    return byScriptOr(getENTextBoldFont());
}
std::string Fonts::title() {
    // In this market the packaged file is used whatever the device's system or language.
    return ResourceLoader::isEnMarket() ? std::string(TitleFile) : byScriptOr(getENTitleFont());
}
std::string Fonts::textScript() {
    // Works on the packaged file: "fonts/segoeui.ttf" becomes "fonts/segoesc_0.ttf". A family name
    // such as "Droid Sans" has nothing to replace and stays as it is.
    return Utilities::strReplace(text(), "segoeui.ttf", "segoesc_0.ttf");
}
std::string Fonts::textBoldScript() {
    return Utilities::strReplace(textBold(), "segoeuib.ttf", "segoescb_0.ttf");
}
std::string Fonts::getQuizTitleFont() {
    // Unlike `text`, the quiz fonts take no notice of the language code.
    return getENTextFont();
}
std::string Fonts::getQuizTextFont() {
    return getENTextFont();
}
std::string Fonts::getQuizTextBoldFont() {
    return getENTextBoldFont();
}

}  // namespace WhApp::Common
