// What ends the opening of a quiz whose content is short, empty or missing: the page logs one line with the
// description's file and goes on to the next quiz, and nothing is scored. Only for `load`, `getData` and
// `loadView`; once the child plays, a quiz goes on with what there is.
#pragma once

#include <stdexcept>
#include <string>

namespace WhApp::Quiz {

struct NothingToPlay : std::runtime_error {
    using runtime_error::runtime_error;
};

//     requireContent(stages.size() >= 4, "a life cycle has four stages");
inline void requireContent(bool isThere, const std::string& why) {
    if (!isThere) throw NothingToPlay(why);
}

}  // namespace WhApp::Quiz
