// What the maker of an ad wants to hear of it, each with the slot's id.
#pragma once

#include "common/WhApp.h"

#include <functional>
#include <string>

namespace WhApp::Common {

struct JniAdCallbacks {
    using Handler = std::function<void(const std::string& adId)>;
    Handler onLoaded, onComplete, onCancelled, onError;
};

}  // namespace WhApp::Common
