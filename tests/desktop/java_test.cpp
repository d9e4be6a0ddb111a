#include "desktop/JavaSide.h"

#include "common/GlobalEventHub.h"
#include "engine/java.h"
#include "platform/PlatformInterop.h"

using namespace WhApp;

namespace {

std::string askedOfTheDevice() {
    return java::callStatic<std::string>("com/wrenhollow/Desk", "takeCalls");
}

}  // namespace

// One test, because a process can hold one Java VM, and the others shall run without.
TEST(JavaSide, AnswersTheAppAndReportsBack) {
    if (!desktop::startJavaSide()) GTEST_SKIP() << "no Java VM here";
    PlatformInteropBase* platform = PlatformInterop::getInstance();

    EXPECT_EQ(platform->createGuid().size(), 36u);
    EXPECT_NE(platform->createGuid(), platform->createGuid());
    EXPECT_NE(platform->getAppVersionFromPackage(), "");
    EXPECT_FALSE(platform->isMicPresent());

    askedOfTheDevice();
    platform->setAppOpenAdsStatus(false);
    std::map<std::string, std::string> parameters{{"name", "Käse 🧀"}, {"context", "home"}};
    platform->sendFBAEvent("opened", parameters);
    EXPECT_EQ(askedOfTheDevice(), "setAppOpenAdsStatus false\nevent opened {context=home, name=Käse 🧀}");

    // What Java reports on a thread of its own arrives with the next step of the app's.
    int ratings = 0;
    GlobalEventHub::getInstance()->registerEventType1(GlobalEvent::AppRatedOnStore, [&](int) { ++ratings; });
    EXPECT_TRUE(java::callStatic("com/wrenhollow/common/Common", "completeRating"));
    EXPECT_EQ(ratings, 0);
    stage().step();
    EXPECT_EQ(ratings, 1);

    java::setVm(nullptr);
}
