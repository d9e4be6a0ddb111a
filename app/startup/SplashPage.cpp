/*
 * Makes the splash scene that the configuration names, and registers the one maker under both
 * names by which the page can be asked for.
 */
#include "startup/SplashPage.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/BigFactory.h"
#include "services/ConfigurationBase.h"
#include "startup/Splash2Scene.h"
#include "startup/Splash3Scene.h"
#include "startup/Splash4Scene.h"
#include "startup/Splash5Scene.h"

namespace WhApp::Scenes {

namespace {

// The type is read when a page is made, not when it is registered, and must match exactly:
// "Splash_2" gives null.
Scene* createSplash(const std::string&, const std::string&) {
    const std::string type = config()->getSplashScreenType();
    if (type == "splash_1") return make<Splash1Scene>();
    if (type == "splash_2") return make<Splash2Scene>();
    if (type == "splash_3") return make<Splash3Scene>();
    if (type == "splash_4") return make<Splash4Scene>();
    if (type == "splash_5") return make<Splash5Scene>();
    return nullptr;
}

}  // namespace

void registerSplashPage() {
    BigFactory::getInstance()->registerwithFactory(PageName::SplashScreen, createSplash);
    BigFactory::getInstance()->registerwithFactory("splashscreen", createSplash);
}

}  // namespace WhApp::Scenes
