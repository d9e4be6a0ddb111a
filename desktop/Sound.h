// What a row says of a sound, with the rows that it names written out. content/sounds/README.md tells the language.
#pragma once

#include "desktop/Wave.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace desktop {

class Sound {
public:
    using FindRow = std::function<std::optional<std::string>(std::string_view name)>;
    // `path` gives each piece of music a melody of its own.
    Sound(std::string_view row, std::string_view path, const FindRow& findRow, int depth = 0);

    std::string fault() const;   // the first thing in it that can't be made; empty when there is none
    std::string words() const;   // all that is said
    std::string recipe() const;  // the same for sounds that are the same
    Wave make() const;           // one thread at a time

private:
    struct Step {
        std::string verb, what;  // "say", "Hello!"
        double volume = 1;
        double seconds = 0;        // that it is repeated or cut to; 0 leaves it as long as it is
        std::vector<Sound> named;  // the row that it names, if it does

        std::string fault() const;
        Wave make() const;
    };
    static Step readStep(std::string_view text, std::string_view path, const FindRow& findRow, int depth);

    std::vector<std::vector<Step>> tracks_;  // sound together; the steps of each follow one another
};

}  // namespace desktop
