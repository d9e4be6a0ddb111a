/*
 * Starts an app for each test and ends it afterwards: SetUp fixes the content folder and frame
 * size, and startAnew, which a test may also call midway, ends the running app before it installs
 * settings, platform and pages.
 */
#include "tests/common/shell.h"

#include "startup/SplashPage.h"

namespace WhApp {

void Shell::SetUp() {
    files().setPackage(SOURCE_FOLDER "/content");
    stage().setFrameSize({1366, 768});
    startAnew();
}

void Shell::startAnew() {
    endApp();
    AppManager::get()->setConfigInstance(&settings);
    AppManager::get()->setPlatformInteropInstance(&platform);
    registerSplashPage();
    for (std::string_view name : {"HomePage", "QuizPage", "StoryPage", "exitAppScreen"}) addPage(name);
}

void Shell::addPage(std::string_view name) {
    BigFactory::getInstance()->registerwithFactory(name, [](const std::string&, const std::string& uri) {
        BaseScene* scene = BaseScene::create();
        // The URI becomes the scene's name, which shown() reads back.
        scene->setName(uri);
        return scene;
    });
}

void Shell::TearDown() {
    endApp();
}

}  // namespace WhApp
