/*
 * Plays a small row of piano keys with simulated fingers and checks which notes sound, which keys
 * look pressed and where they stand. A key's callback adds its note to a list and its face changes
 * size when pressed, so sound and look are checked apart. Touches go to the row, which finds the
 * key under each finger and keeps the fingers apart from press through slide to lift or cancel. A
 * key can also be played directly, or sit on a base sprite that hands touches on.
 */
#include "controls/interactive/PianoControl.h"
#include "tests/support/OnStage.h"

using namespace testing_support;
using namespace WhApp::Controls;
using testing::ElementsAre;
using WhApp::Common::PianoBaseSprite;

namespace {

// Three keys, whose middles lie at x = 50, 160 and 245, y = 30.
struct Piano : OnStage {
    Piano() {
        row->setItemMargin(10, 0);
        for (PianoKeySprite* key : {low, middle, high}) row->addChildToLeft(key);
        scene->add(row);
    }
    // No test expects "spare", so a call of the last callback would show up in the list. The two
    // pictures differ in width, which is how isDown tells the states apart.
    PianoKeySprite* key(const std::string& note, Size size) {
        return PianoKeySprite::create(size, "up_10x10.png", "down_20x20.png", say(note), say("spare"));
    }
    static bool isDown(const PianoKeySprite* key) { return key->face->contentSize().width == 20; }

    // The Ref keeps the row, and with it the keys, alive while it is detached or removed from the
    // scene.
    Ref<PianoControl> row = PianoControl::create({280, 60});
    PianoKeySprite *low = key("do", {100, 60}), *middle = key("re", {100, 60}), *high = key("mi", {50, 60});
};

}  // namespace

TEST_F(Piano, KeysLineUpFromTheLeft) {
    PianoKeySprite* bar = key("fa", {20, 40});
    row->addChildToLeftTop(bar);
    EXPECT_EQ(low->position(), Point(50, 30));
    EXPECT_EQ(middle->position(), Point(160, 30));
    EXPECT_EQ(high->position(), Point(245, 30));
    // The row so far ends at 270, so a margin of 10 and half of 20 give x = 290. At the top of 60
    // a key 40 high has its middle at y = 40.
    EXPECT_EQ(bar->position(), Point(290, 40));
    EXPECT_EQ(row->getKeyAtTouchLocation({160, 5}), middle);
    EXPECT_EQ(row->getKeyAtTouchLocation({105, 30}), nullptr);
}

TEST_F(Piano, ASlidePlaysEachKeyOnceAsItIsEntered) {
    // The finger comes down above the row, which is 60 high, and still plays once it slides in.
    press({50, 100});
    for (float x = 5; x < 200; x += 5) slide({x, 30});
    EXPECT_THAT(said, ElementsAre("do", "re"));
    EXPECT_TRUE(!isDown(low) && isDown(middle));
    slide({160, 100});
    EXPECT_FALSE(isDown(middle));
    slide({160, 30});
    lift({400, 200});  // without a last move
    EXPECT_THAT(said, ElementsAre("do", "re", "re"));
    EXPECT_FALSE(isDown(middle));
}

TEST_F(Piano, EachFingerHoldsItsOwnKey) {
    events().touch(TouchPhase::Began, {{0, {50, 30}}, {1, {245, 30}}});
    slide({51, 30}, 0);
    slide({246, 30}, 1);
    press({60, 30}, 2);
    EXPECT_THAT(said, ElementsAre("do", "mi", "do"));
    lift({51, 30}, 0);
    EXPECT_TRUE(isDown(low) && isDown(high)) << "the third finger is still there";
    touch(TouchPhase::Cancelled, {60, 30}, 2);
    EXPECT_TRUE(!isDown(low) && isDown(high));
}

TEST_F(Piano, AKeySoundsAgainAfterALiftThatTheRowMissed) {
    press({50, 30});
    // The row now believes that the finger is still on the key, and the next press must sound all
    // the same.
    row->pauseListeners();
    lift({50, 30});
    row->resumeListeners();
    tap({50, 30});
    EXPECT_THAT(said, ElementsAre("do", "do"));
}

TEST_F(Piano, AKeyThatShrinksStaysUnderTheFingerAtItsEdge) {
    low->setTouchDownScaleF(0.9f);
    // At 0.9 the key covers x 5 to 95 only. If the shrunk size were tested, the finger at x = 2
    // would leave and enter again and again, sounding each time.
    press({2, 30});
    for (float y : {31.f, 32.f, 33.f}) slide({2, y});
    EXPECT_THAT(said, ElementsAre("do"));
    EXPECT_FLOAT_EQ(low->scale(), 0.9f);
    lift({2, 33});
    EXPECT_FLOAT_EQ(low->scale(), 1);
}

TEST_F(Piano, KeysThatOverlapBothSound) {
    middle->setPosition(90, 30);
    tap({70, 30});
    EXPECT_THAT(said, ElementsAre("do", "re"));
    EXPECT_EQ(row->getKeyAtTouchLocation({70, 30}), low);
}

TEST_F(Piano, ASongPlaysWithoutFingers) {
    low->addChildInCenter(Node::create());
    low->onSimulateTouchesBegan();
    EXPECT_TRUE(isDown(low));
    low->onSimulateTouchesEnded();
    EXPECT_FALSE(isDown(low));
    EXPECT_EQ(low->childCount(), 1u);
    EXPECT_THAT(said, ElementsAre("do"));
}

TEST_F(Piano, PlaysAfterAReEntryWithoutPicturesAndWhileItIsRemoved) {
    row->detach();
    scene->add(row);
    EXPECT_EQ(low->childCount(), 1u);
    low->pressedImage = "absent.png";
    middle->onPress = nullptr;
    // The row is removed from within a key's own callback, and the fourth tap then finds nothing
    // to play.
    high->onPress = [this] { row->remove(); };
    for (float x : {50.f, 160.f, 245.f, 50.f}) tap({x, 30});
    EXPECT_THAT(said, ElementsAre("do"));
}

TEST_F(Piano, ABaseSpriteHandsTouchesToItsKeysAndKnowsWhereItIsClear) {
    PianoBaseSprite* board = onScene(PianoBaseSprite::create("board_100x100.png"), {400, 200});
    PianoKeySprite* bell = key("bell", {40, 40});
    bell->setPosition(50, 50);
    board->add(bell);
    board->registerTouchHandlers();
    press({400, 200});
    EXPECT_TRUE(board->touchActive && isDown(bell));
    lift({400, 200});
    EXPECT_FALSE(board->touchActive || isDown(bell));
    if (!stage().hasWindow()) stage().openWindow({"", {568, 320}, false});
    // The face is 10 wide around (400, 200), so 3 beside the middle is on it and 12 is off it,
    // though still within the key's 40.
    EXPECT_FALSE(bell->isPixelTransparentAtLocation({403, 203}));
    EXPECT_TRUE(bell->isPixelTransparentAtLocation({412, 203})) << "beside its face";
    EXPECT_EQ(bell->position(), Point(50, 50));
}
