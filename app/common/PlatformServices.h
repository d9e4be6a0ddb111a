// The page that is shown: its root node, the key under which its lists remember their place, and the way back from it.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Services {

class PlatformServices : public Singleton<PlatformServices> {
public:
    Ref<Node> currentPageRoot;          // as last rendered by a page controller
    std::string currentUri;             // of the last page navigation
    std::string currentPageKey;         // lists store their place under this + "Position", "PositionX", "PositionY"
    bool navigated = false;             // some page was navigated to
    std::vector<std::string> navStack;  // see `Navigator`
};

}  // namespace WhApp::Services
