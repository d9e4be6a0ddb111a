// Ready-made menus, bars, hints and silhouettes.
#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "services/ConfigurationBase.h"
#include "tests/support/OnStage.h"
#include "tests/support/nodes.h"

namespace WhApp {

using testing::ElementsAre;

namespace {

struct CommonWidgets : testing_support::OnStage {};

}  // namespace

TEST_F(CommonWidgets, TheNavigationMenuHasANextButtonOnlyForAPageThatGoesOn) {
    // Pictures of 40 by 30 give the buttons a known size, from which the taps below are reckoned.
    struct Configuration : ConfigurationBase {
        std::string getHomeButtonUri() override { return "home_40x30.png"; }
        std::string getQuizButtonUri() override { return "next_40x30.png"; }
    } configuration;
    // The app manager keeps a pointer to this local object, so it has to be reset before the test
    // returns.
    AppManager::get()->setConfigInstance(&configuration);
    for (bool goesOn : {false, true}) {
        div* menu = Utilities::createActivityNavigationMenu(say("home"), goesOn ? say("next") : nullptr);
        scene->add(menu);
        // The bar keeps 5 from each side of the 568 wide screen, which leaves 558.
        EXPECT_EQ(DomUtils::querySelector(menu, "navMenuDiv")->worldBox(), Rect(5, 5, 558, 39));
        // Half a button from each end of the bar: 5 + 20 = 25 for home and 563 - 20 = 543 for
        // next. In the first round the second tap finds no button, so "next" is said once in all.
        tap({25, 24});
        tap({543, 24});
        // Lets the buttons finish their reaction to the tap before the menu goes.
        play(0.5f);
        menu->remove();
    }
    AppManager::get()->setConfigInstance(nullptr);
    EXPECT_THAT(said, ElementsAre("home", "home", "next"));
}

TEST_F(CommonWidgets, SwitchesShowAndChangeWhatTheParentsSet) {
    struct Case {
        std::function<Node*()> create;
        // A pointer to the getter, so that one loop can check music and sound alike.
        bool (AudioManager::*isOn)() const;
    };
    const Case cases[] = {{Utilities::createMusicButton, &AudioManager::isMusicEnabled},
                          {Utilities::createMusicButtonCore, &AudioManager::isMusicEnabled},
                          {Utilities::createMusicButtonCoreV1, &AudioManager::isMusicEnabled},
                          {Utilities::createSoundButtonCore, &AudioManager::isSoundEnabled},
                          {Utilities::createSoundButtonCoreV1, &AudioManager::isSoundEnabled}};
    auto& sizes = testing_support::pictureSizes();
    for (auto picture :
         {AssetStore::Image_Common_DisabledMusicButton, AssetStore::Image_Common_DisabledSoundButton,
          AssetStore::Image_Common_DisabledMusicButton_v1, AssetStore::Image_Common_DisabledSoundButton_v1})
        sizes[std::string(picture)] = {60, 60};
    for (const Case& c : cases) {
        // The first round switches off and the second on again, so each case leaves the setting as
        // the next one expects it.
        for (bool isOn : {true, false}) {
            SCOPED_TRACE(testing::Message() << &c - cases << (isOn ? " on" : " off"));
            EXPECT_EQ((AudioManager::getInstance()->*c.isOn)(), isOn);
            Node* widget = onScene(c.create());
            const auto buttons = testing_support::all<WhButton>(widget);
            ASSERT_FALSE(buttons.empty());
            // A widget may hold several buttons, and the first is taken as the switch.
            const WhButton* toggle = buttons.front();
            EXPECT_EQ(toggle->contentSize().width, isOn ? 100 : 60);
            tap(toggle->worldBox().center());
            EXPECT_EQ(toggle->contentSize().width, isOn ? 60 : 100);
            widget->remove();
        }
    }
    // The sizes are shared by all tests of the process.
    sizes.clear();
}

TEST_F(CommonWidgets, TheTopBarSpansTheScreenWhateverItsPictureMeasures) {
    for (Size picture : {Size{100, 56}, {300, 90}}) {
        testing_support::pictureSizes() = {{"common/chrome/quiz/main_bar.png", picture}};
        // Otherwise the texture loaded in the first round would keep its old size.
        textures().dropAll();
        Sprite* bar = Utilities::getTopBarForAdsSafety("ff0000");
        // The full width of 568, and 320 - 56 = 264 puts it against the upper edge.
        EXPECT_EQ(bar->boundingBox(), Rect(0, 264, 568, 56));
        EXPECT_EQ(bar->color(), Color3::Red);
    }
    testing_support::pictureSizes().clear();
    // This word is no colour value and leaves the picture untinted.
    EXPECT_EQ(Utilities::getTopBarForAdsSafety("transparent")->color(), Color3::White);
}

TEST_F(CommonWidgets, HintsComeBackToWhereTheyBegan) {
    struct Case {
        int opacity, other;
    };
    // Each case has the opacity that the node starts with and the one seen in the middle of the
    // hint.
    for (Case c : {Case{120, 220}, {255, 99}}) {
        Node* node = box({10, 10});
        node->setOpacity(c.opacity);
        Utilities::showHintTilt(node);
        play(1.5f);
        EXPECT_NEAR(node->opacity(), c.other, 2);
        // Long enough for the hint to run out. Opacity and rotation must then be those of the
        // start, with no action left on the node.
        play(13);
        EXPECT_EQ(node->opacity(), c.opacity);
        EXPECT_NEAR(node->rotation(), 0, 0.01);
        EXPECT_EQ(node->actionCount(), 0);
    }
    EXPECT_EQ(Utilities::addHandHintToClickArea(nullptr), nullptr);
}

TEST_F(CommonWidgets, TheZoomHintPulsesAsOftenAsItIsTold) {
    Node* node = box({40, 40});
    node->setScale(2);
    Utilities::showHintZoom(node, 2);
    play(1.5f);
    // A pulse takes one second, so after 1.5 the second one is at its peak, a tenth above the
    // node's own scale: 2 * 1.1 = 2.2.
    EXPECT_NEAR(node->scale(), 2.2f, 0.02f);
    play(0.5f);
    // After two seconds the two pulses are over, and the node is back at 2 and not at 1.
    EXPECT_FLOAT_EQ(node->scale(), 2);
    EXPECT_EQ(node->actionCount(), 0);
}

TEST_F(CommonWidgets, AFilmOfAListEndsOnItsLastFrameOrBringsBackThePicture) {
    for (bool restore : {false, true}) {
        Sprite* sprite = onScene(Utilities::createSprite("before_30x20.png"));
        // Two frames of half a second, played twice, make a film of 2 seconds.
        sprite->run(Utilities::createAnimateFromFrameList({"a_30x20.png", "b_30x20.png"}, {10, 10}, 0.5f, 2, restore));
        play(1.2f);
        // At 1.2 seconds the second round has just begun with the first frame. Its size is the one
        // asked for, not the 30 by 20 of the picture.
        EXPECT_EQ(sprite->texture()->path(), "a_30x20.png");
        EXPECT_EQ(sprite->contentSize(), Size(10, 10));
        play(1);
        // At 2.2 seconds the film is over, and the last argument decides which picture remains.
        EXPECT_EQ(sprite->texture()->path(), restore ? "before_30x20.png" : "b_30x20.png");
    }
}

TEST_F(CommonWidgets, AShadowKeepsOnlyTheShape) {
    Sprite* shadow = Utilities::createSpriteShadow("cat_30x20.png", {1, 2, 3, 255}, 0.5f);
    EXPECT_EQ(shadow->contentSize(), Size(30, 20));
    Image* image = shadow->texture()->toImage();
    ASSERT_TRUE(image);
    // Half of 255 is 127.5, which is cut down to 127.
    EXPECT_EQ(image->pixel(5, 5)[3], 127);
    EXPECT_EQ(Utilities::createSpriteShadow("absent.png", {}, 1), nullptr);
}

}  // namespace WhApp
