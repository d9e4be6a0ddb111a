// Who hears the device's back key: the newest taker that is on stage, and nobody else.
#pragma once

#include "common/WhApp.h"

#include <functional>

namespace WhApp::Common {

// "I take the back key while I live." A dialog or flyout keeps one as a member:
//
//     BackKey backKey_{this, [this] { hide(); }};
//
// It hears nothing while its node is off stage, so a page that was replaced can't answer the key any more.
class BackKey {
public:
    BackKey() = default;
    BackKey(Node* owner, std::function<void()> pressed);

private:
    std::shared_ptr<void> release_;  // happens when this one ends
};

}  // namespace WhApp::Common
