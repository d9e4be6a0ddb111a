#include "desktop/StandIns.h"

#include "desktop/StandInPictures.h"
#include "desktop/StandInSounds.h"
#include "engine/files.h"
#include "engine/stage.h"

#include <filesystem>

namespace desktop {
namespace {

constexpr std::string_view Font = "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf";

bool endsWithAny(std::string_view path, std::initializer_list<std::string_view> endings) {
    for (std::string_view ending : endings)
        if (path.ends_with(ending)) return true;
    return false;
}

// The path inside the package, without the folder it was looked for in; empty when it leads elsewhere.
std::string_view insidePackage(std::string_view path) {
    while (path.starts_with("./")) path.remove_prefix(2);
    if (path.empty() || path.front() == '/') return {};
    for (std::string_view rest = path; !rest.empty();) {
        auto end = std::min(rest.find('/'), rest.size());
        if (rest.substr(0, end) == "..") return {};
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    for (std::string_view folder : engine::files().searchPaths()) {
        while (folder.ends_with('/')) folder.remove_suffix(1);
        if (path.size() > folder.size() && path.starts_with(folder) && path[folder.size()] == '/')
            return path.substr(folder.size() + 1);
    }
    return path;
}

}  // namespace

void useStandIns(const std::string& content, const std::string& cache) {
    auto pictures = std::make_shared<StandInPictures>(content + "/pictures", cache);
    auto sounds = std::make_shared<StandInSounds>(cache);
    engine::files().setStandIn([=](std::string_view asked) -> std::optional<std::string> {
        std::string_view path = insidePackage(asked);
        if (path.empty()) return std::nullopt;
        if (endsWithAny(path, {".png", ".jpg", ".jpeg", ".webp"}))
            return pictures->find(path, engine::stage().contentScale());
        if (endsWithAny(path, {".mp3", ".wav", ".ogg", ".m4a"})) return sounds->find(path);
        if (endsWithAny(path, {".ttf", ".otf"})) return std::string(Font);
        return std::nullopt;
    });
}

}  // namespace desktop
