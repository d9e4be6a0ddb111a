/*
 * Connects the makers of pictures and sounds to the engine's file lookup. useStandIns() builds
 * both, registers the fonts and installs one callback that picks a maker by the ending of the
 * path. The sounds are also kept in a variable of this file, through which spokenWords() and
 * secondsOfSound() reach them; before useStandIns() these answer with no words and 0.
 */
#include "desktop/StandIns.h"

#include "desktop/Hearing.h"
#include "desktop/StandInPictures.h"
#include "desktop/StandInSounds.h"
#include "engine/audio.h"
#include "engine/files.h"
#include "engine/stage.h"

#include <fontconfig/fontconfig.h>

#include <filesystem>

namespace desktop {
namespace {

// This one font answers for each font file that is asked for and missing.
constexpr std::string_view Font = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf";

std::shared_ptr<StandInSounds> soundsInUse;

bool endsWithAny(std::string_view path, std::initializer_list<std::string_view> endings) {
    for (std::string_view ending : endings)
        if (path.ends_with(ending)) return true;
    return false;
}

// The path without the folder it was looked for in.
std::string_view withoutSearchPath(std::string_view path) {
    while (path.starts_with("./")) path.remove_prefix(2);
    for (std::string_view folder : engine::files().searchPaths()) {
        while (folder.ends_with('/')) folder.remove_suffix(1);
        // The slash after the folder must match too, or "art" would be cut from "artists/a.png".
        // With the folder "content/json", "content/json/a.json" becomes "a.json".
        if (path.size() > folder.size() && path.starts_with(folder) && path[folder.size()] == '/')
            return path.substr(folder.size() + 1);
    }
    return path;
}

// A phone has font families that a desktop lacks: the package's own fonts take their place.
void standInForFamilies(const std::string& fonts) {
    struct Family {
        const char *asked, *ours, *weight;
    };
    constexpr Family Families[] = {{"Droid Sans", "Andika", "regular"},
                                   {"Droid Serif", "Quicksand", "bold"},
                                   {"Droid Sans Mono", "Comfortaa", "bold"}};
    std::string rules = "<fontconfig>";
    // Each rule puts our family ahead of the one asked for, which stays behind it as a fallback,
    // and sets the weight: whoever asks for Droid Serif gets Quicksand in bold.
    for (const Family& family : Families)
        rules += std::string("<match><test name=\"family\"><string>") + family.asked +
                 "</string></test><edit name=\"family\" mode=\"prepend\" binding=\"same\"><string>" + family.ours +
                 "</string></edit><edit name=\"weight\" mode=\"assign\"><const>" + family.weight +
                 "</const></edit></match>";
    rules += "</fontconfig>";
    auto bytes = [](const std::string& text) { return reinterpret_cast<const FcChar8*>(text.c_str()); };
    // The null stands for fontconfig's current configuration, the same one that the rules are
    // loaded into below.
    FcConfigAppFontAddDir(nullptr, bytes(fonts));
    FcConfigParseAndLoadFromMemory(FcConfigGetCurrent(), bytes(rules), FcTrue);
}

}  // namespace

void useStandIns(const std::string& content, const std::string& cache) {
    auto pictures = std::make_shared<StandInPictures>(content, cache);
    auto sounds = std::make_shared<StandInSounds>(content, cache);
    soundsInUse = sounds;
    standInForFamilies(content + "/fonts");
    // The callback holds its own shares of both makers, so they live as long as it does.
    engine::files().setStandIn([=](std::string_view asked) -> std::optional<std::string> {
        std::string_view path = withoutSearchPath(asked);
        if (endsWithAny(path, {".png", ".jpg", ".jpeg", ".webp"}))
            return pictures->find(path, engine::stage().contentScale());
        // If the path is what the music player has now, a sound without a row is guessed to be a
        // melody instead of spoken words. The player's path may still have its folder in front, so
        // only the ends are compared.
        if (endsWithAny(path, {".mp3", ".wav", ".ogg", ".m4a"}))
            return sounds->find(path, engine::audio().music().ends_with(path));
        if (endsWithAny(path, {".ttf", ".otf"})) return std::string(Font);
        // "json" is one of the folders that are searched, so the path has lost it.
        if (auto set = pictures->findSet("json/" + std::string(path))) return set;
        // Last of all, since it gives nothing for a path that isn't a model, and the file then
        // counts as missing.
        return pictures->findModel(path);
    });
}

std::string spokenWords(std::string_view path) {
    // The folder is cut off here as in the callback, so that both ask for a sound by the same
    // name.
    return soundsInUse ? soundsInUse->words(withoutSearchPath(path)) : "";
}

double secondsOfSound(std::string_view path) {
    return soundsInUse ? soundsInUse->seconds(withoutSearchPath(path)) : 0;
}

}  // namespace desktop
