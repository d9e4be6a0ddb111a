// A package of small files and a data folder of its own, for tests of what the app reads and keeps.
#pragma once

#include "common/AppManager.h"
#include "engine/engine.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"
#include "storage/DataStoreManager.h"

#include <filesystem>

struct PackageTest : testing::Test {
    struct Settings : WhApp::Common::ConfigurationBase {
        std::string version = "1.0";
        bool purges = false;
        std::string appName() override { return "Tallycove"; }
        std::string appVersion() override { return version; }
        bool purgeAllStatesOnRestart() override { return purges; }
        bool isCacheEnabled() override { return true; }
    };

    PackageTest() {
        char name[] = "/tmp/package-XXXXXX";
        folder_ = mkdtemp(name);
        engine::files().setPackage(folder_ + "/package");
        engine::files().setWritable(folder_ + "/data");
        engine::stage().setFrameSize({1136, 640});
        WhApp::AppManager::get()->setConfigInstance(&settings);
        restart();
    }
    ~PackageTest() override {
        WhApp::AppManager::get()->setConfigInstance(nullptr);
        engine::files().setPackage(package_);
        engine::files().setWritable(data_);
        restart();
        engine::stage().reset();
        std::filesystem::remove_all(folder_);
    }
    const std::string& folder() const { return folder_; }  // of this test alone
    // For a process that won't get to its end.
    void removeAllFolders() {
        std::filesystem::remove_all(folder_);
        std::filesystem::remove_all(data_);
    }

    // Puts a file into the package.
    void ship(const std::string& path, std::string_view content) {
        const std::string file = folder_ + "/package/" + path;
        engine::files().makeFolder(std::filesystem::path(file).parent_path());
        engine::files().write(file, content);
    }
    void ship(const std::string& picture, const engine::Image* image) {
        ship(picture, "");
        image->save(engine::files().package() + picture);
    }
    // As after the app was ended and opened again, for what it reads and keeps.
    static void restart() {
        WhApp::DataController::getInstance()->forget();
        WhApp::DataStoreManager::getInstance()->reload();
    }

    Settings settings;

private:
    std::string package_ = engine::files().package(), data_ = engine::files().writable(), folder_;
};
