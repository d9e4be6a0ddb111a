#include "tests/common/shell.h"

#include <unistd.h>

namespace WhApp {

void Shell::SetUp() {
    static int count = 0;
    data_ = std::filesystem::temp_directory_path() /
            ("tallycove-shell-" + std::to_string(getpid()) + "-" + std::to_string(++count));
    files().setPackage(SOURCE_FOLDER "/content");
    before_ = files().writable();
    files().setWritable(data_.string());
    AppManager::get()->setConfigInstance(&settings);
    AppManager::get()->setPlatformInteropInstance(&platform);
    DataStoreManager::getInstance()->reload();
    restartNavigation();
    for (std::string_view name : {"HomePage", "QuizPage", "StoryPage", "exitAppScreen"}) addPage(name);
}

void Shell::addPage(std::string_view name) {
    BigFactory::getInstance()->registerwithFactory(name, [](const std::string&, const std::string& uri) {
        BaseScene* scene = BaseScene::create();
        scene->setName(uri);
        return scene;
    });
}

void Shell::TearDown() {
    restartNavigation();
    AppManager::get()->setConfigInstance(nullptr);
    AppManager::get()->setPlatformInteropInstance(nullptr);
    files().setWritable(before_);
    DataStoreManager::getInstance()->reload();  // it writes to the end
    std::filesystem::remove_all(data_);
}

}  // namespace WhApp
