// Every change of screen. A page URI replaces the scene, a layer URI opens an overlay on it. The back key
// belongs to the newest `BackKey`.
#pragma once

#include "common/PlatformServices.h"

namespace WhApp::Services {

class Navigator {
public:
    enum class Pages { StickerBoard = 0 };

    // The visited pages, oldest first; the last one is the page that is shown. Never the splash, and no
    // page twice: going to a page that is still on the way back drops the pages after it.
    static std::vector<std::string>& navStack();

    static void navigateToUri(const std::string& uri);
    // With `replaceTop` the present page isn't kept on the way back.
    static void navigateToUri(const std::string& uri, bool replaceTop);
    static void navigateToUriImpl(const std::string& uri);  // shows the page and leaves the way back as it is
    static void navigateToPage(Pages page);
    static void navigateToScene(const std::string& sceneId);
    static bool navigateToLayer(const std::string& uri);
    static bool navigateBack();  // from the last page: ends the app and answers false
    static void reloadCurrentPage();
    static void popNavStack();
    static bool navigateToHome();
    static void navigateToStoryPage();
    static void navigateToSplashScreen();
    static void navigateToExitAppScreen();
    static void quitApp();  // stores what the app stores when it goes to the background

    // Built, not shown; null when there is none.
    static Scene* getSceneFromUri(const std::string& uri);
    static Node* getLayerFromUri(const std::string& uri);

    static bool isLayerUri(std::string_view uri);
    static bool isHome();  // nothing to go back to
    static bool isHomeUri(std::string_view uri);

    // The priorities of those who hear the back key: each gets a lower number than the ones before, and so hears first.
    static constexpr int MaxBackkeyListenerPriority = 121;  // each page begins below it
    static int useAndGetCurrentBackkeyPriority();
    static void unuseCurrentBackkeyPriority() {
        auto& inUse = *PlatformServices::getInstance()->backkeyPriorities;
        if (inUse.size() > 1) inUse.pop_back();
    }
    static int getCurrentBackkeyPriority() { return PlatformServices::getInstance()->backkeyPriorities->back(); }
    static int getBackkeyDepth() { return MaxBackkeyListenerPriority - getCurrentBackkeyPriority(); }
};

}  // namespace WhApp::Services
