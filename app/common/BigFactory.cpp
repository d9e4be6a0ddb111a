#include "common/BigFactory.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Url.h"
#include "services/ConfigurationBase.h"
#include "startup/Splash2Scene.h"
#include "startup/Splash3Scene.h"
#include "startup/Splash4Scene.h"
#include "startup/Splash5Scene.h"

namespace WhApp::Common {

namespace {

Scene* createSplash(const std::string& type) {
    if (type == "splash_1") return make<Splash1Scene>();
    if (type == "splash_2") return make<Splash2Scene>();
    if (type == "splash_3") return make<Splash3Scene>();
    if (type == "splash_4") return make<Splash4Scene>();
    if (type == "splash_5") return make<Splash5Scene>();
    return nullptr;
}

}  // namespace

void BigFactory::registerwithFactory(std::string_view name, PageFactory factory) {
    pages_.insert_or_assign(std::string(name), std::move(factory));
}

void BigFactory::registerWithCustomFactory(std::string_view name, CustomFunction function) {
    functions_.insert_or_assign(std::string(name), std::move(function));
}

Scene* BigFactory::createScene(const std::string& name, const std::string& uri) {
    if (name == PageName::SplashScreen || name == "splashscreen") return createSplash(config()->getSplashScreenType());
    return dynamic_cast<Scene*>(createNode(name, uri));
}

Node* BigFactory::createNode(const std::string& name, const std::string& uri) {
    logDetail("id: " + name + ", uri: " + uri);
    const auto found = pages_.find(name);
    return found == pages_.end() ? nullptr : found->second(name, uri);
}

Node* BigFactory::createLayer(const std::string& uri) {
    return createNode(Url::getParam(uri, "id"), uri);
}

void* BigFactory::createCustomFn(std::string_view name, void* argument) {
    const auto found = functions_.find(name);
    return found == functions_.end() ? nullptr : found->second(argument);
}

}  // namespace WhApp::Common
