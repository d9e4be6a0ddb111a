#include "desktop/PictureRow.h"

#include "desktop/Canvas.h"
#include "desktop/Drawings.h"
#include "desktop/Glyphs.h"
#include "engine/system.h"

#include <rapidjson/document.h>
#include <rapidjson/error/en.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>

namespace desktop {
namespace {

using rapidjson::Value;

double number(const Value& object, const char* key, double otherwise) {
    auto member = object.FindMember(key);
    return member != object.MemberEnd() && member->value.IsNumber() ? member->value.GetDouble() : otherwise;
}

// One number for both, or a pair.
void pair(const Value& object, const char* key, double& first, double& second) {
    auto member = object.FindMember(key);
    if (member == object.MemberEnd()) return;
    const Value& value = member->value;
    if (value.IsNumber()) first = second = value.GetDouble();
    if (value.IsArray() && value.Size() == 2 && value[0].IsNumber() && value[1].IsNumber()) {
        first = value[0].GetDouble();
        second = value[1].GetDouble();
    }
}

PictureLayer readLayer(const Value& value) {
    PictureLayer layer;
    if (value.IsString()) layer.draw = value.GetString();
    if (!value.IsObject()) return layer;
    if (auto draw = value.FindMember("draw"); draw != value.MemberEnd() && draw->value.IsString())
        layer.draw = draw->value.GetString();
    pair(value, "at", layer.x, layer.y);
    pair(value, "size", layer.width, layer.height);
    layer.turn = number(value, "turn", 0);
    layer.opacity = number(value, "opacity", 1);
    layer.flip = value.HasMember("flip") && value["flip"].IsTrue();
    return layer;
}

PictureRow readRow(const Value& value) {
    PictureRow row;
    if (value.IsString()) {
        row.absent = std::string_view(value.GetString()) == "absent";
        if (!row.absent) row.layers.push_back(readLayer(value));
        return row;
    }
    if (!value.IsObject()) return row;
    if (auto size = value.FindMember("size"); size != value.MemberEnd() && size->value.IsNumber())
        row.width = size->value.GetDouble();  // the longer side
    else
        pair(value, "size", row.width, row.height);
    if (auto draw = value.FindMember("draw"); draw != value.MemberEnd()) {
        if (draw->value.IsArray())
            for (const auto& layer : draw->value.GetArray()) row.layers.push_back(readLayer(layer));
        else
            row.layers.push_back(readLayer(draw->value));
    }
    if (auto move = value.FindMember("move"); move != value.MemberEnd() && move->value.IsString())
        row.move = move->value.GetString();
    row.frames = std::max(1, int(number(value, "frames", 8)));
    return row;
}

bool isDigit(char c) {
    return c >= '0' && c <= '9';
}

// Fits "ball_{0}.png" to "ball_12.png" and notes what stands in the blanks, which never hold a "/".
bool fits(std::string_view pattern, std::string_view path, std::map<char, std::string>& blanks) {
    while (!pattern.empty()) {
        if (pattern.size() >= 3 && pattern[0] == '{' && pattern[2] == '}') {
            char blank = pattern[1];
            std::string_view rest = pattern.substr(3);
            for (std::size_t length = 1; length <= path.size() && path[length - 1] != '/'; ++length) {
                blanks[blank] = path.substr(0, length);
                if (fits(rest, path.substr(length), blanks)) {
                    blanks[blank] = path.substr(0, length);
                    return true;
                }
            }
            return false;
        }
        if (path.empty() || path[0] != pattern[0]) return false;
        pattern.remove_prefix(1);
        path.remove_prefix(1);
    }
    return path.empty();
}

std::string fill(std::string text, const std::map<char, std::string>& blanks) {
    for (const auto& [blank, value] : blanks) {
        std::string mark = {'{', blank, '}'};
        for (auto at = text.find(mark); at != std::string::npos; at = text.find(mark, at + value.size()))
            text.replace(at, mark.size(), value);
    }
    return text;
}

std::string_view stemOf(std::string_view path) {
    path.remove_prefix(std::min(path.size(), path.rfind('/') + 1));
    return path.substr(0, path.rfind('.'));
}

// The number at the end of a name is its frame.
int frameOf(std::string_view path) {
    std::string_view stem = stemOf(path);
    std::size_t begin = stem.size();
    while (begin > 0 && isDigit(stem[begin - 1])) --begin;
    std::string digits(stem.substr(begin).substr(0, 6));
    return digits.empty() ? 0 : std::stoi(digits);
}

}  // namespace

void PictureRows::read(const std::string& folder) {
    std::error_code none;
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::directory_iterator(folder, none))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    for (const auto& file : files) {
        std::ifstream stream(file, std::ios::binary);
        add(std::string(std::istreambuf_iterator<char>(stream), {}), file.filename().string());
    }
}

bool PictureRows::add(std::string_view json, std::string_view source) {
    rapidjson::Document document;
    document.Parse<rapidjson::kParseCommentsFlag | rapidjson::kParseTrailingCommasFlag>(json.data(), json.size());
    if (document.HasParseError() || !document.IsObject()) {
        const char* why = document.HasParseError() ? GetParseError_En(document.GetParseError()) : "not an object";
        engine::log("pictures: " + std::string(source) + ": " + why + " (character " +
                    std::to_string(document.GetErrorOffset()) + ")");
        return false;
    }
    for (const auto& member : document.GetObject()) {
        std::string path = member.name.GetString();
        if (path == "words") {
            for (const auto& word : member.value.GetObject()) words_[word.name.GetString()] = word.value.GetString();
        } else if (path.find('{') == std::string::npos) {
            exact_[path] = readRow(member.value);
        } else {
            patterns_.emplace_back(path, readRow(member.value));
        }
    }
    return true;
}

PictureAnswer PictureRows::find(std::string_view path) const {
    if (auto row = exact_.find(path); row != exact_.end()) return {row->second, frameOf(path), false};
    for (const auto& [pattern, row] : patterns_) {
        std::map<char, std::string> blanks;
        if (!fits(pattern, path, blanks)) continue;
        PictureAnswer answer{row, frameOf(path), false};
        for (auto& layer : answer.row.layers) layer.draw = fill(layer.draw, blanks);
        return answer;
    }
    return guess(path);
}

// Reads a path as a person would: what kind of thing it is ("background", "button"), else the first
// noun that can be drawn, from the file's name outwards through the folders.
PictureAnswer PictureRows::guess(std::string_view path) const {
    PictureAnswer answer{{}, frameOf(path), true};
    auto draw = [&](std::string drawing) {
        answer.row.layers.push_back({std::move(drawing)});
        return answer;
    };
    // What a word says of this kind: ("scene ", "sea") → "underwater".
    auto meaning = [&](std::string_view kind, const std::string& word) -> std::string {
        auto found = words_.find(word);
        std::string_view all = found == words_.end() ? std::string_view() : found->second;
        while (!all.empty()) {
            auto end = std::min(all.find("; "), all.size());
            if (all.starts_with(kind)) return std::string(all.substr(kind.size(), end - kind.size()));
            all.remove_prefix(std::min(end + 2, all.size()));
        }
        return {};
    };
    auto first = [&](const std::vector<std::string>& words, std::string_view kind) -> std::string {
        for (const auto& word : words)
            if (std::string m = meaning(kind, word); !m.empty()) return m;
        return {};
    };

    std::string_view stem = stemOf(path);
    std::vector<std::string> own = wordsOf(stem), all = own;
    std::vector<std::vector<std::string>> places{own};  // the name, then the folders from the nearest on
    for (auto slash = path.rfind('/'); slash != std::string_view::npos;) {
        std::string_view folders = path.substr(0, slash);
        slash = folders.rfind('/');
        places.push_back(wordsOf(folders.substr(slash == std::string_view::npos ? 0 : slash + 1)));
        all.insert(all.end(), places.back().begin(), places.back().end());
    }
    std::string color = first(own, "color ");
    for (const auto& word : own)
        if (Ink::named(word)) color = word;
    if (!color.empty()) color.insert(0, " ");

    auto plays = [&](std::string_view role) {
        return std::ranges::any_of(own, [&](const auto& word) { return meaning("role ", word) == role; });
    };
    if (plays("button")) {
        std::string sign = first(own, "sign ");
        return draw("button " + (sign.empty() ? std::string("star") : sign) + color);
    }
    if (plays("background")) {
        std::string scenery = first(all, "scene ");
        if (!scenery.empty()) return draw("scene " + scenery);
        // Screens of one game look alike, those of different games don't.
        constexpr std::string_view Usual[] = {"meadow", "farm", "forest", "sky", "plain"};
        std::size_t game = std::hash<std::string_view>()(path.substr(0, path.rfind('/')));
        return draw("scene " + std::string(Usual[game % std::size(Usual)]));
    }
    // A letter or a number alone is that letter or number, unless it counts the frames of something. Sets of
    // them end in it: "alphabet_set12_large_a".
    bool isNumber = std::ranges::all_of(stem, isDigit);
    std::string_view last = stem.substr(stem.rfind('_') + 1);
    bool isSign = last.size() == 1 || (last.size() < 4 && std::ranges::all_of(last, isDigit));
    if (isSign && (plays("letters") || (isNumber && first(all, "role ") == "letters")))
        return draw("letter " + std::string(last));
    if (stem.size() == 1 && !isNumber) return draw("letter " + std::string(stem));

    answer.row.move = first(all, "move ");
    for (const auto& words : places) {
        // Longer names first: "ice cream" before "cream"; and the last word is the thing itself.
        for (std::size_t length = std::min<std::size_t>(3, words.size()); length > 0; --length) {
            for (std::size_t end = words.size(); end >= length; --end) {
                std::string name;
                for (std::size_t i = end - length; i < end; ++i) name += (name.empty() ? "" : " ") + words[i];
                for (std::string kind : {"shape ", "emoji ", "letter "})
                    if (auto known = meaning(kind, name); !known.empty())
                        return draw(kind + known + (kind == "shape " ? color : ""));
                bool saysElse = words_.contains(name) && meaning("scene ", name).empty();
                if (saysElse || Ink::named(name) || emojiFor(name).empty()) continue;
                // "ice cream" isn't cream-coloured.
                bool hasColor = color.empty() || name.find(color.substr(1)) != std::string::npos;
                return draw("emoji" + (hasColor ? "" : color) + " " + name);
            }
        }
    }
    return isNumber ? draw("letter " + std::string(stem)) : draw("shape friendly" + color);
}

}  // namespace desktop
