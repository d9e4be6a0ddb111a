// Makes the sounds that the package lacks: voices spoken from the words of the path, chimes by kind,
// and soft music that can go on for ever.
#pragma once

#include <mutex>
#include <optional>
#include <string>
#include <string_view>

namespace desktop {

class StandInSounds {
public:
    explicit StandInSounds(std::string cache);
    std::optional<std::string> find(std::string_view path);  // a WAV file; from any thread
    std::string words(std::string_view path);                // what it says

private:
    std::mutex mutex_;
    std::string cache_;
};

}  // namespace desktop
