#include "startup/AppInit.h"

#include "activities/framework/ActivityFactory.h"
#include "common/AppManager.h"
#include "common/BigFactory.h"
#include "common/EndsWithApp.h"
#include "common/UserDataManager.h"
#include "engine/java.h"
#include "platform/AdsLoader.h"
#include "platform/DeviceInfo.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizProtocolHandler.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"
#include "startup/AppLifecycle.h"
#include "startup/SplashPage.h"

namespace WhApp::Common {

namespace {

AppLifecycle* application = nullptr;  // the engine drives it

// A phone tells it to the Java side only. A language without texts counts as English, and some share its name.
void takeLanguageOfDevice() {
    constexpr int Languages = 16;
    const std::string language = DeviceInfo::getInstance()->getLang();
    int number = 0;
    while (number < Languages && ResourceLoader::getLangNameFromType(number) != language) ++number;
    setDeviceLanguage(number % Languages);
}

}  // namespace

void startApp() {
    if (application) return;
    if (java::vm()) takeLanguageOfDevice();
    config()->initializeAppSpecifics();
    registerSplashPage();
    QuizFactory::registerWithBigFactory();
    ActivityFactory::registerWithBigFactory();
    QuizFactory::createQuizNameToKeyMap();
    QuizProtocolHandler::registerWithProtocolFactory();
    BigFactory::getInstance()->registerWithCustomFactory("create::adsloader", AdsLoader::injectCreateDependency);
    UserDataManager::getInstance();  // listens for news of the store rating
    application = new AppLifecycle;
}

void endApp() {
    stage().reset();
    delete std::exchange(application, nullptr);
    Singletons::endAll();
    for (const auto& forget : whatEndsWithApp()) forget();
}

}  // namespace WhApp::Common
