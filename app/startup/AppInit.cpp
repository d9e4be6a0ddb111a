#include "startup/AppInit.h"

#include "activities/framework/ActivityFactory.h"
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "common/PlatformServices.h"
#include "common/UserDataManager.h"
#include "platform/AdsLoader.h"
#include "platform/WhAd.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizProtocolHandler.h"
#include "services/ConfigurationBase.h"
#include "startup/AppLifecycle.h"
#include "startup/SplashPage.h"

namespace WhApp::Common {

void startApp() {
    static AppLifecycle* application = nullptr;
    if (application) return;
    config()->initializeAppSpecifics();
    registerSplashPage();
    QuizFactory::registerWithBigFactory();
    ActivityFactory::registerWithBigFactory();
    QuizFactory::createQuizNameToKeyMap();
    QuizProtocolHandler::registerWithProtocolFactory();
    BigFactory::getInstance()->registerWithCustomFactory("create::adsloader", AdsLoader::injectCreateDependency);
    UserDataManager::getInstance();  // listens for news of the store rating
    application = new AppLifecycle;  // the engine drives the newest; it lives as long as the process
}

void restartNavigation() {
    stage().reset();
    AudioManager::getInstance()->stopAllAudio();
    Navigator::navStack.clear();

    PlatformServices* page = PlatformServices::getInstance();
    page->currentPageRoot = nullptr;
    page->currentUri.clear();
    page->currentPageKey.clear();
    page->navigated = false;

    AppManager* app = AppManager::get();
    app->exitInterstitialAd = nullptr;
    app->homeScrollPercents.clear();
    app->suggestionScrollPercent = 0;
    app->homeLayoutToggle = 1;
}

}  // namespace WhApp::Common
