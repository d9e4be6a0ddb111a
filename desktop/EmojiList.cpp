/*
 * Lists the emoji that pictures still show, with how many pictures use each. Paths from the JSON
 * texts and from the picture rows go into one set, so a path found in both counts once; the
 * painter then tells which emoji each path needs.
 */
#include "desktop/EmojiList.h"

#include "desktop/Glyphs.h"
#include "desktop/Painter.h"
#include "desktop/PictureFault.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

namespace desktop {

std::set<std::string> picturesNamedIn(const std::string& folder) {
    std::set<std::string> paths;
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        if (file.path().extension() != ".json") continue;
        std::ifstream stream(file.path());
        // Cutting at quotation marks makes a string such as "cat.png" a piece of its own, without
        // parsing the JSON.
        for (std::string text; std::getline(stream, text, '"');)
            if (text.ends_with(".png") && text.find('{') == std::string::npos) paths.insert(text);
    }
    return paths;
}

int listEmoji(const std::string& content) {
    PictureRows rows;
    rows.read(content + "/pictures");
    Painter painter(content + "/drawings");
    std::set<std::string> paths = picturesNamedIn(content + "/json");
    for (std::string& path : rows.paths("", 1)) paths.insert(std::move(path));

    std::map<std::string, std::vector<std::string>> uses;
    for (const std::string& path : paths) {
        const PictureAnswer answer = rows.find(path);
        if (answer.guessed || answer.row.absent) continue;
        try {
            for (const std::string& name : painter.emojiOf(answer)) uses[name].push_back(path);
        } catch (const PictureFault&) {  // a blank is still open
        }
    }
    std::vector<std::pair<std::string, std::vector<std::string>>> sorted(uses.begin(), uses.end());
    // Stable, so that emoji used equally often stay in the map's order, by name.
    std::ranges::stable_sort(sorted, std::ranges::greater(), [](const auto& use) { return use.second.size(); });
    for (const auto& [name, pictures] : sorted)
        std::printf("%4zu  %s %s  %s\n", pictures.size(), emojiFor(name).c_str(), name.c_str(), pictures[0].c_str());
    return 0;
}

}  // namespace desktop
