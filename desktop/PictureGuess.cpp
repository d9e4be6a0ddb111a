/*
 * Splits a path into words and looks up what they were taught to mean, ending in the text of a
 * drawing and perhaps a movement. The file's own name settles whether it is a button, a background
 * or a letter; for a thing, the name is searched first and then the folders, from the nearest
 * outwards. Some drawing comes out even when no word is known. The words must be learned before
 * guessing, which itself changes nothing.
 */
#include "desktop/PictureGuess.h"

#include "common/Utilities.h"
#include "desktop/Canvas.h"
#include "desktop/Glyphs.h"

#include <algorithm>
#include <functional>

namespace desktop {
namespace {

// An empty text counts as a number too.
bool isNumber(std::string_view text) {
    return std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

}  // namespace

// The way must bring its own blank at the end, since it is cut off by length. Asked for "shape ",
// "color red; shape ball" loses its first 11 letters and gives "ball".
std::string PictureGuess::meaning(std::string_view way, const std::string& word) const {
    auto found = words_.find(word);
    std::string_view all = found == words_.end() ? std::string_view() : found->second;
    while (!all.empty()) {
        auto end = std::min(all.find("; "), all.size());
        if (all.starts_with(way)) return std::string(all.substr(way.size(), end - way.size()));
        all.remove_prefix(std::min(end + 2, all.size()));
    }
    return {};
}

std::string PictureGuess::first(std::string_view way, const Words& words) const {
    for (const auto& word : words)
        if (std::string found = meaning(way, word); !found.empty()) return found;
    return {};
}

bool PictureGuess::plays(std::string_view role, const Words& words) const {
    // A word's first role is the one compared; a second role in the same text has no effect.
    return std::ranges::any_of(words, [&](const auto& word) { return meaning("role ", word) == role; });
}

std::string PictureGuess::scenery(std::string_view path, const Words& words) const {
    if (std::string named = first("scene ", words); !named.empty()) return named;
    // Screens of one game look alike, those of different games don't.
    constexpr const char* Usual[] = {"meadow", "farm", "forest", "sky", "plain"};
    // The hash is of the folder, so all files of one folder get the same scenery.
    return Usual[std::hash<std::string_view>()(path.substr(0, path.rfind('/'))) % std::size(Usual)];
}

// The first noun that can be drawn. Longer names come first ("ice cream" before "cream"), and the last word
// is the thing itself.
std::optional<std::string> PictureGuess::thing(const Words& words, const std::string& color) const {
    // "red ice cream" is tried whole, then "ice cream", "red ice", "cream", "ice" and "red".
    for (std::size_t length = std::min<std::size_t>(3, words.size()); length > 0; --length) {
        for (std::size_t end = words.size(); end >= length; --end) {
            std::string name = words[end - length];
            for (std::size_t i = end - length + 1; i < end; ++i) name += " " + words[i];
            if (auto shape = meaning("shape ", name); !shape.empty()) return "shape " + shape + color;
            for (std::string way : {"emoji ", "letter "})
                if (auto known = meaning(way, name); !known.empty()) return way + known;
            // A word that was taught something else isn't looked up as an emoji, unless it also
            // names a scenery. This is how "skip" works.
            bool saysElse = words_.contains(name) && meaning("scene ", name).empty();
            if (saysElse || Ink::named(name) || emojiFor(name).empty()) continue;
            bool isItsColor = !color.empty() && name.find(color.substr(1)) != std::string::npos;  // "ice cream"
            return "emoji" + (isItsColor ? "" : color) + " " + name;
        }
    }
    return std::nullopt;
}

GuessedPicture PictureGuess::guess(std::string_view path) const {
    const std::string stem = WhApp::Common::Utilities::getAbsFileName(path);
    std::vector<Words> places{wordsOf(stem)};  // the name, then the folders from the nearest on
    Words all = places.front();
    for (auto slash = path.rfind('/'); slash != std::string_view::npos;) {
        std::string_view folders = path.substr(0, slash);
        slash = folders.rfind('/');
        places.push_back(wordsOf(folders.substr(slash + 1)));
        all.insert(all.end(), places.back().begin(), places.back().end());
    }
    const Words own = places.front();
    std::string color = first("color ", own);
    // A word that is itself a colour wins over a taught one, and the last such word counts. The
    // blank put before it later lets it be appended as it is.
    for (const auto& word : own)
        if (Ink::named(word)) color = word;
    if (!color.empty()) color.insert(0, " ");

    if (plays("button", own)) {
        std::string sign = first("sign ", own);
        return {"button " + (sign.empty() ? "star" : sign) + color, ""};
    }
    if (plays("background", own)) return {"scene " + scenery(path, all), ""};

    // A letter or a number alone is that letter or number, unless it counts the frames of something. Sets of
    // them end in it: "alphabet_set12_large_a".
    const std::string end = stem.substr(stem.rfind('_') + 1);
    bool isSign = end.size() == 1 || (end.size() < 4 && isNumber(end));
    // A name that is just a number says little, so the folders may also tell that it is one of a
    // set of letters.
    bool isOfLetters = plays("letters", isNumber(stem) ? all : own);
    if ((isSign && isOfLetters) || (stem.size() == 1 && !isNumber(stem))) return {"letter " + end, ""};

    // The movement may come from any word of the path, even when the thing was found in another
    // place.
    for (const Words& words : places)
        if (auto found = thing(words, color)) return {*found, first("move ", all)};
    return {isNumber(stem) ? "letter " + stem : "shape friendly" + color, ""};
}

}  // namespace desktop
