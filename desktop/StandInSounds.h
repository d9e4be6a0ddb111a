// Makes the sounds that the package lacks. A sound id's source in content/audioxlf/, or a row in content/sounds/,
// tells what is heard; a path with neither is logged as missing content and guessed from its words.
#pragma once

#include "desktop/RowFiles.h"
#include "desktop/Sound.h"

#include <map>
#include <mutex>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

// All of it from any thread.
class StandInSounds {
public:
    // `cache`: where made sounds are kept.
    StandInSounds(const std::string& content, std::string cache);

    // A WAV file, or nothing when a row says that there is none. What is played as music is guessed to be music.
    std::optional<std::string> find(std::string_view path, bool isPlayedAsMusic = false);
    std::string words(std::string_view path);  // without making the sound
    double seconds(std::string_view path);

    // One line for each file that can't be read, each path that is described twice, and each row or id that can't
    // be made.
    std::vector<std::string> slips() const;

private:
    void readSoundIds(const std::string& folder);
    std::optional<std::string> rowOf(std::string_view path) const;
    Sound read(const std::string& row, std::string_view path) const;
    std::string guess(std::string_view path, bool isPlayedAsMusic) const;
    std::optional<Sound> soundOf(std::string_view path, bool isPlayedAsMusic);

    RowFiles rows_{"sound"};
    std::map<std::string, std::string, std::less<>> rowsOfIds_;  // by path
    std::string cache_;
    std::mutex reporting_;
    std::set<std::string, std::less<>> reported_;
};

}  // namespace desktop
