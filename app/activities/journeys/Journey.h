// What all the games of several pages have.
#pragma once

#include "common/Navigator.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

// For content that can't be played: the log tells why, and the child goes back.
inline void giveUpJourney(Node* page, const std::string& why) {
    log(why);
    page->run(call([] { Navigator::navigateBack(); }));
}

}  // namespace WhApp::ActivityCommon
