// Quizzes that need the network.
#include "controls/dialogs/NetworkChecker.h"
#include "platform/PlatformInteropBase.h"
#include "tests/quiz/session_page.h"

using namespace session;

namespace {

// Puts a platform in place that is offline until a test says otherwise, and lists a quiz that
// needs the network before one that doesn't.
struct Offline : QuizPageTest {
    struct Platform : PlatformInteropBase {
        bool isOnline = false;
        bool isNetworkConnected() override { return isOnline; }
    } platform;
    struct Insisting : Rules {
        using Rules::getKey;
        std::string getKey(std::string_view key) override { return key == "forceInternetRequirement" ? "true" : ""; }
    } insisting;

    Offline() {
        AppManager::get()->setPlatformInteropInstance(&platform);
        ship("json/quiz/TallycoveSupportedQuizList.json",
             R"({"quizList": [{"id": "SortItOut", "networkConstraint": true}, {"id": "OddOneOut"}]})");
        start();
    }
    // platform and insisting die before the base destructor runs, and that one still starts the
    // app, so both must be taken out here. rules belongs to the base and lives on until later.
    ~Offline() override {
        AppManager::get()->setPlatformInteropInstance(nullptr);
        AppManager::get()->setConfigInstance(&rules);
    }
    static bool isToldWithinASecond() {
        stage().play(1.1f);
        return DomUtils::querySelector(stage().scene(), NetworkChecker::networkDialogSelectorTag);
    }
};

}  // namespace

TEST_F(Offline, ADialogTellsForAsLongAsTheQuizNeedsTheNetwork) {
    open(PlayAll);
    EXPECT_FALSE(isToldWithinASecond());  // the settings don't insist

    AppManager::get()->setConfigInstance(&insisting);
    open(PlayAll);
    EXPECT_TRUE(isToldWithinASecond());
    platform.isOnline = true;
    EXPECT_FALSE(isToldWithinASecond());
    platform.isOnline = false;
    EXPECT_TRUE(isToldWithinASecond());
    // Skipping leads from SortItOut to OddOneOut, which has no constraint, so the dialog goes
    // although the platform is still offline.
    events().send(GameLayer::GameLayerEvent_RaiseGameSkipEvent);
    EXPECT_FALSE(isToldWithinASecond());
}
