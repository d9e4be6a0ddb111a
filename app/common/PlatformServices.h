// The page that is shown: its root node, the key under which its lists remember their place, and the way back from it.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Services {

struct PageState {
    Ref<Node> currentPageRoot;          // as last rendered by a page controller
    std::string currentUri;             // of the last page navigation
    std::string currentPageKey;         // lists store their place under this + "Position", "PositionX", "PositionY"
    bool navigated = false;             // some page was navigated to
    std::vector<std::string> navStack;  // see `Navigator`
    // Of the back key's listeners, the newest last. Each page has its own: an old one's listeners may end later.
    std::shared_ptr<std::vector<int>> backkeyPriorities = std::make_shared<std::vector<int>>(1, 100);
};

class PlatformServices : public Singleton<PlatformServices>, public PageState {};

}  // namespace WhApp::Services
