/*
 * Checks what the app learns about its device: the descriptive strings, the picture folder chosen
 * for a screen, unique ids and the dialog shown while offline. Most tests set the stage's frame
 * size or the fixture's platform and then ask the app's own singletons, so the frame size has to
 * be put back afterwards.
 */
#include "controls/dialogs/NetworkChecker.h"
#include "controls/ui/DomUtils.h"
#include "fixture.h"
#include "platform/PlatformInterop.h"

namespace {

class DeviceTest : public PlatformTest {
protected:
    ~DeviceTest() override { stage().setFrameSize(frame_); }
    // Read when the fixture is built, before a test body can change the size that the destructor
    // restores.
    const Size frame_ = stage().frameSize();
};

TEST_F(DeviceTest, describesItself) {
    stage().setFrameSize({720.5f, 480.9f});
    setDeviceLanguage(0);
    DeviceInfoBase plain;
    // Fractions are cut off, not rounded: 720.5 by 480.9 gives 720x480, where rounding would give
    // a height of 481.
    EXPECT_EQ(plain.getScreenSize(), "720x480");
    EXPECT_EQ(plain.getUserAgent(), "Quiz,ANDROID.unknown,en,Mkt.Undefined");
    EXPECT_EQ(plain.getPackageName(), "Quiz-1.2 b");
    EXPECT_EQ(DeviceInfo::getInstance()->getUserAgent(), "Quiz,ANDROID.unknown720x480,en,Mkt.Undefined");
    EXPECT_EQ(DeviceInfo::getInstance()->getOsName(), "Android");
}

TEST_F(DeviceTest, picksPicturesByTheScreensHeight) {
    PlatformInteropBase& device = *PlatformInterop::getInstance();
    stage().setFrameSize({960, 540});
    // The width stays at 960, so the height alone decides: 540 still gets the small pictures, 541
    // the large ones.
    EXPECT_EQ(device.getResourceInfo()->directory, "iphone");
    stage().setFrameSize({960, 541});
    EXPECT_EQ(device.getResourceInfo()->directory, "ipad");
    EXPECT_EQ(device.getResourceInfo()->size, (Size{1366, 768}));
}

TEST_F(DeviceTest, makesUniqueIds) {
    PlatformInteropBase& device = *PlatformInterop::getInstance();
    const std::string guid = device.createGuid();
    EXPECT_THAT(guid, testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
    seedRandom(1);
    const std::string second = device.createGuid();
    seedRandom(1);
    // The same seed must not bring the same id, so ids can't depend on the seedable random source.
    EXPECT_NE(device.createGuid(), second);
}

TEST_F(DeviceTest, saysWhileTheNetworkIsGone) {
    NetworkChecker& checker = *NetworkChecker::getInstance();
    Scene* page = Scene::create();
    stage().replaceScene(page);
    stage().step();
    const auto dialogs = [&] {
        return DomUtils::querySelectorAll(stage().scene(), NetworkChecker::networkDialogSelectorTag);
    };
    EXPECT_TRUE(checker.handleAsPerNetworkState());
    EXPECT_EQ(page->childCount(), 0u);

    platform.isOnline = false;
    EXPECT_TRUE(checker.handleAsPerNetworkState());
    // The result tells whether the state is dealt with by this call: false means the dialog was
    // already up, and no second one is added.
    EXPECT_FALSE(checker.handleAsPerNetworkState());
    ASSERT_EQ(dialogs().size(), 1u);
    const Node* dialog = dialogs()[0];
    EXPECT_EQ(dialog->position(), stage().center());

    EXPECT_TRUE(checker.hideNoInternetDialogImpl());
    EXPECT_FALSE(dialog->isVisible());
    EXPECT_TRUE(checker.handleAsPerNetworkState());
    // Hiding keeps the node in the scene, so the next check shows that same node again instead of
    // making another.
    EXPECT_THAT(dialogs(), testing::ElementsAre(dialog));
    EXPECT_TRUE(dialog->isVisible());

    stage().replaceScene(Scene::create());  // the next page is told, too
    stage().step();
    EXPECT_TRUE(checker.handleAsPerNetworkState());
    EXPECT_EQ(dialogs().size(), 1u);

    platform.isOnline = true;
    EXPECT_TRUE(checker.handleAsPerNetworkState());
    EXPECT_EQ(dialogs().size(), 0u);
}

}  // namespace
