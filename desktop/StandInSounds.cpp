/*
 * Finds what a path should sound like, reads it as a Sound and keeps the result as a WAV file. The
 * constructor fills the rows and the sources of the sound ids; later calls only read them, so
 * locks are needed just for the reported paths and for making. find() and words() go through
 * soundOf(), which falls back on a guess, and seconds() measures the file that find() gives.
 * slips() checks the descriptions without making a sound.
 */
#include "desktop/StandInSounds.h"

#include "common/Utilities.h"
#include "desktop/Glyphs.h"
#include "desktop/MadeFile.h"
#include "engine/system.h"
#include "services/XlfUtils.h"

#include <tinyxml2.h>

#include <filesystem>

namespace desktop {
namespace {

using WhApp::Common::Utilities;
using WhApp::Common::XlfUtils;

// Raise it when the code makes other sounds of the same rows: those that were kept are then made anew.
constexpr int Edition = 9;
constexpr std::string_view Absent = "absent";

std::mutex making;  // the voices are one for the whole process

// A source in brackets is a row itself, other text is spoken: "[tone 440 0.3]" gives "tone 440
// 0.3", and "Hello!" gives "say Hello!".
std::string rowOfSource(const std::string& source) {
    return source.starts_with('[') && source.ends_with(']') ? source.substr(1, source.size() - 2) : "say " + source;
}

}  // namespace

StandInSounds::StandInSounds(const std::string& content, std::string cache) : cache_(std::move(cache)) {
    rows_.read(content + "/sounds");
    readSoundIds(content + "/audioxlf");
}

void StandInSounds::readSoundIds(const std::string& folder) {
    // With an error code, a folder that isn't there counts as empty instead of throwing.
    std::error_code none;
    for (const auto& file : std::filesystem::directory_iterator(folder, none)) {
        tinyxml2::XMLDocument document;
        document.LoadFile(file.path().c_str());
        for (auto* unit = XlfUtils::find(&document, {"xliff", "file", "body", "group", "trans-unit"}); unit;
             unit = unit->NextSiblingElement("trans-unit")) {
            const std::string path = XlfUtils::getXlfNodeStringValue(unit, "target") + ".mp3";
            const std::string row = rowOfSource(XlfUtils::getXlfNodeStringValue(unit, "source"));
            // The first row of a path stays. A repeat of the same row is fine, a different one is
            // noted as a slip.
            if (const std::string& first = rowsOfIds_.emplace(path, row).first->second; first != row)
                rows_.noteSlip(file.path().filename().string(), path + " is both \"" + first + "\" and \"" + row + '"');
        }
    }
}

// A path's own row comes before the source of its id, and that before a pattern.
std::optional<std::string> StandInSounds::rowOf(std::string_view path) const {
    const auto row = rows_.find(path);
    const auto ofId = rowsOfIds_.find(path);
    // A row whose pattern is the very path is the path's own; one that merely matches gives way to
    // the id.
    if (ofId != rowsOfIds_.end() && !(row && row->pattern == path)) return ofId->second;
    if (!row) return std::nullopt;
    return row->fault.empty() ? textOf(row->value) : row->fault;
}

Sound StandInSounds::read(const std::string& row, std::string_view path) const {
    // Rows named inside a row are looked up by the same order of precedence as paths.
    return Sound(row, path, [this](std::string_view name) { return rowOf(name); });
}

std::string StandInSounds::guess(std::string_view path, bool isPlayedAsMusic) const {
    if (isPlayedAsMusic) return "music happy";
    std::string sentence;
    for (const std::string& word : wordsOf(Utilities::getAbsFileName(path))) sentence += " " + word;
    // Each word brings its own leading space, so "say" needs none: the words blue and cat give
    // "say blue cat". A name without words gets a short tone.
    return sentence.empty() ? "tone 440 0.3" : "say" + sentence;
}

std::optional<Sound> StandInSounds::soundOf(std::string_view path, bool isPlayedAsMusic) {
    const auto row = rowOf(path);
    // A sound marked as absent is meant to be missing, so it isn't logged.
    if (row == Absent) return std::nullopt;
    std::string lack = "has no row";
    if (row) {
        Sound sound = read(*row, path);
        if (sound.fault().empty()) return sound;
        lack = "can't be made: " + sound.fault();
    }
    std::scoped_lock lock(reporting_);
    if (reported_.emplace(path).second) engine::log("Missing content: sound " + std::string(path) + " " + lack);
    // The guess is read after the log entry, and on each call, though a path is logged just once.
    return read(guess(path, isPlayedAsMusic), path);
}

std::optional<std::string> StandInSounds::find(std::string_view path, bool isPlayedAsMusic) {
    const auto sound = soundOf(path, isPlayedAsMusic);
    if (!sound) return std::nullopt;
    // The recipe and not the path is the key, so paths that sound the same share a file.
    return madeFile(cache_, std::to_string(Edition) + " " + sound->recipe(), ".wav", [&] {
        // Locked inside the maker, so that working out the key doesn't wait for another sound
        // being made.
        std::scoped_lock lock(making);
        return sound->make().file();
    });
}

std::string StandInSounds::words(std::string_view path) {
    const auto sound = soundOf(path, false);
    return sound ? sound->words() : "";
}

double StandInSounds::seconds(std::string_view path) {
    const auto file = find(path);
    std::error_code error;
    // Without a file the name is empty, asking for its size fails, and the length is 0. Otherwise
    // the length follows from the number of bytes alone, but the file has to be made first.
    const auto bytes = std::filesystem::file_size(file.value_or(""), error);
    return error ? 0 : Wave::secondsOfFile(bytes);
}

std::vector<std::string> StandInSounds::slips() const {
    std::vector<std::string> slips = rows_.slips();
    std::vector<std::string> paths = rows_.paths();
    for (const auto& [path, row] : rowsOfIds_) paths.push_back(path);
    for (const std::string& path : paths) {
        const std::string row = rowOf(path).value_or("");
        if (row == Absent || row.find('{') != row.npos) continue;  // what fills a free blank shows only in a game
        if (const std::string fault = read(row, path).fault(); !fault.empty())
            slips.push_back("sound " + path + ": " + fault);
    }
    return slips;
}

}  // namespace desktop
