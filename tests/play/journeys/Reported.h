// How often a game of several pages has reported a moment.
#pragma once

#include "tests/play/Player.h"

namespace play {

inline auto timesReported(const Player& child, const std::string& context) {
    return std::ranges::count_if(child.reports(),
                                 [&](Report report) { return report.parameters["context"] == context; });
}

}  // namespace play
