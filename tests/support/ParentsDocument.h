// An empty page, settings that a test can change, and the document that a screen for parents shows.
#pragma once

#include "common/AppManager.h"
#include "services/ConfigurationBase.h"
#include "services/DataController.h"
#include "tests/support/OnStage.h"

namespace testing_support {

// Gives a test its own package folder, settings with switches to flip, and a JSON document for the
// parents' screen. `section` makes the text of one section, `ship` wraps such texts into the
// document and writes it, so both the switches and the document can change during a test. The
// destructor puts the former package back.
struct ParentsDocument : OnStage {
    struct Settings : WhApp::Common::ConfigurationBase {
        bool rateUs = true, moreApps = true, progress = true;
        std::string appName() override { return "Tallycove"; }
        bool hasRateUs() override { return rateUs; }
        bool hasMoreApps() override { return moreApps; }
        bool hasChildProgress() override { return progress; }
    };

    ParentsDocument() {
        files().setPackage(files().writable() + "package");
        WhApp::AppManager::get()->setConfigInstance(&settings);
    }
    ~ParentsDocument() override {
        // The stage is emptied while the settings are still in place; the pointer to them must be
        // withdrawn before the member is destroyed.
        stage().reset();
        std::filesystem::remove_all(files().package());
        files().setPackage(package_);
        WhApp::AppManager::get()->setConfigInstance(nullptr);
        WhApp::DataController::getInstance()->forget();
    }

    // `sections` is the inside of the document's list.
    void ship(const std::string& file, const std::string& sections, const std::string& excluded = "") {
        const std::string folder = files().package() + "/json/parents/";
        files().makeFolder(folder);
        files().write(folder + file,
                      R"({"title": "title", "sections": [)" + sections + R"(], "excludedQuizes": [)" + excluded + "]}");
        // Makes the controller drop what it has read, so that a second `ship` in one test takes
        // effect.
        WhApp::DataController::getInstance()->forget();
    }
    // With so many items "1", "2" ..., that each run an action.
    static std::string section(const std::string& id, int items) {
        std::string list;
        for (int i = 1; i <= items; ++i) {
            const std::string n = std::to_string(i);
            list += (i > 1 ? "," : "") + (R"({"id": ")" + n + R"(", "title": "text_)" + n +
                                          R"(", "imgSrc": "60x60.png", "target": "tested://)" + n + R"("})");
        }
        return R"({"id": ")" + id + R"(", "title": "heading", "list": [)" + list + "]}";
    }

    Settings settings;

private:
    // Initialised before the constructor's body runs, so it holds the package from before the
    // change.
    std::string package_ = files().package();
};

}  // namespace testing_support
