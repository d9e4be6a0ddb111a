/*
 * Decides what the back key does on a page. With two or more entries in the stack it goes back a
 * page; with fewer the app is left, by way of an exit ad, the exit screen or at once. The scene
 * listens from its constructor to its destructor.
 */
#include "common/BaseScene.h"

#include "common/AppManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "platform/Instrumentation.h"
#include "platform/WhAd.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Common {

BaseScene* BaseScene::create() {
    return make<BaseScene>();
}

BaseScene::BaseScene() : backKeyListener_(addBackKeyListeners()) {}

Listener* BaseScene::addBackKeyListeners() {
    // The handler is looked up when the key is pressed, so an override in a subclass is reached
    // although the constructor registers this.
    return Utilities::addBackKeyListeners(this, [this] { onBackKeyPressed(); });
}

void BaseScene::userEnteredHomepageOnBackKeyPress() {
    events().send("userEnteredHomepageOnBackKeyPress");
}

void BaseScene::onBackKeyPressed() {
    if (Navigator::isHome()) {
        leaveApp();
    } else {
        // With two entries the next step back leads to the bottom page. This has to be asked
        // before `navigateBack` shortens the stack.
        if (Navigator::navStack().size() == 2) userEnteredHomepageOnBackKeyPress();
        Navigator::navigateBack();
    }
}

void BaseScene::leaveApp() {
    AppManager* app = AppManager::get();
    if (app->isExitAdPlayable()) {
        // Not on this scene: the ad has to outlive it.
        Navigator::navigateToExitAppScreen();
        app->getInstMgr()->logEventWithName(EventType::launch,
                                            InstEvent::GetStringFromInstType(EventType::CallExitAdShow));
        app->exitInterstitialAd->show();
    } else if (app->getConfigInstance()->isAppExitScreenEnabled()) {
        Navigator::navigateToExitAppScreen();
    } else {
        Navigator::quitApp();
    }
}

}  // namespace WhApp::Common
