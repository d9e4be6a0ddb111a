// For content that can't be played.
#pragma once

#include "common/Navigator.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

// The log tells why, unless it has done so, and the child goes back with the next step, when the page stands.
inline void leadBack(Node* page, const std::string& why) {
    if (!why.empty()) log(why);
    page->run(call([] { Navigator::navigateBack(); }));
}

}  // namespace WhApp::ActivityCommon
