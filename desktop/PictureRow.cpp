#include "desktop/PictureRow.h"

#include "common/Utilities.h"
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

// The number at the end of a name is its frame.
int frameOf(std::string_view path) {
    std::string stem = WhApp::Common::Utilities::getAbsFileName(path);
    std::size_t begin = stem.size();
    while (begin > 0 && isDigit(stem[begin - 1])) --begin;
    std::string digits = stem.substr(begin, 6);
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
            for (const auto& word : member.value.GetObject())
                guess_.learn(word.name.GetString(), word.value.GetString());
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
    GuessedPicture guessed = guess_.guess(path);
    PictureAnswer answer{{}, frameOf(path), true};
    answer.row.layers.push_back({std::move(guessed.draw)});
    answer.row.move = std::move(guessed.move);
    return answer;
}

std::vector<std::string> PictureRows::drawings() const {
    std::vector<std::string> all;
    auto collect = [&all](const PictureRow& row) {
        for (const auto& layer : row.layers) all.push_back(layer.draw);
    };
    for (const auto& [path, row] : exact_) collect(row);
    for (const auto& [pattern, row] : patterns_) collect(row);
    return all;
}

}  // namespace desktop
