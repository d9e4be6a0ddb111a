// What the app remembers of its user's history with it.
#include "common/GlobalEventHub.h"
#include "common/UserDataManager.h"
#include "common/Utilities.h"
#include "tests/common/shell.h"

using namespace WhApp;

namespace {

using UserData = Shell;

TEST_F(UserData, OnlyOneLaunchIsTheFirst) {
    UserDataManager* user = UserDataManager::getInstance();
    // An old stamp alone does not make this a later launch; the first launch overwrites it with
    // the present time.
    store()->setKey("firstLaunchTimeStamp", "5");
    EXPECT_TRUE(config()->isFirstLaunch());
    const std::int64_t stamp = user->getFirstLaunchTimeStamp();
    EXPECT_NEAR(double(stamp), double(wallMilliseconds()), 10000);
    restart();
    EXPECT_FALSE(config()->isFirstLaunch());
    EXPECT_EQ(user->getFirstLaunchTimeStamp(), stamp);
}

TEST_F(UserData, OnlyARatingThatWentThroughCounts) {
    UserDataManager* user = UserDataManager::getInstance();
    // The number is the outcome of the rating: -1 leaves the app unrated, 0 stores "true".
    GlobalEventHub::getInstance()->executeEvent(GlobalEvent::AppRatedOnStore, -1);
    EXPECT_FALSE(user->hasUserRatedTheApp());
    GlobalEventHub::getInstance()->executeEvent(GlobalEvent::AppRatedOnStore, 0);
    EXPECT_EQ(store()->getKey("appRatedOnStore"), "true");
}

TEST_F(UserData, LevelsBeginAtZero) {
    UserDataManager* user = UserDataManager::getInstance();
    EXPECT_EQ(user->getJZVCurentLevel(), 0);
    // After the first reading the store holds the default as well.
    EXPECT_EQ(store()->getKey("JZVCurentLevel"), "0");
    // The leading digits count and the rest is ignored. The master level is kept apart and stays
    // at 0.
    user->setJZVCurentLevel("12abc");
    EXPECT_EQ(user->getJZVCurentLevel(), 12);
    EXPECT_EQ(user->getJZVCurentMasterLevel(), 0);
}

}  // namespace
