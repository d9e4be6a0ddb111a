/*
 * Plays fingers and time against swipe recognizers, held pieces and the transitions of layers and
 * sprites, and checks the state they end in. Touches take two ways: through the stage with press,
 * slide and lift, or straight into a layer's own touch methods. A piece that writes down what it
 * hears shows which finger got through. Transitions are checked at their start and again after
 * playing enough time for them to end. Every test gets a new scene on a stage of fixed size, since
 * the expected positions depend on it.
 */
#include "common/BaseLayer.h"
#include "common/BaseSprite.h"
#include "common/TransitionUtils.h"
#include "controls/interactive/SwipeGestureRecognizer.h"
#include "tests/support/fingers.h"

using namespace WhApp;
using testing::ElementsAre;

namespace {

class OnStage : public testing::Test, protected testing_support::Fingers {
protected:
    void SetUp() override {
        stage().reset();
        stage().setFrameSize({1000, 500});  // 640 points wide
        stage().replaceScene(scene = Scene::create());
        // Lets the new scene take over before a test uses it.
        stage().step();
    }
    void TearDown() override {
        stage().reset();
        // The stage is shared, so the frame size is put back for tests outside this fixture.
        stage().setFrameSize({1366, 768});
    }
    Scene* scene = nullptr;
};

TEST_F(OnStage, AQuickStraightFlickIsASwipe) {
    scene->setContentSize(stage().visibleSize());
    auto* swipes = SwipeGestureRecognizer::create();
    scene->add(swipes);
    // The recognizer takes its parent's size during this step; before it, presses could miss it.
    stage().step();
    int told = 0;
    swipes->onSwipe = [&](SwipeGestureRecognizer*) { ++told; };
    const struct {
        Point way;
        GestureState state;
        // The last two rows are no swipes, one too slanted and one too short, and leave the
        // direction as it was. They expect Down because the row before them was a swipe down, so
        // the order of the rows matters.
        SwipeDirection direction;
    } cases[] = {{{50, 10}, GestureState::Recognized, SwipeDirection::Right},
                 {{-50, 10}, GestureState::Recognized, SwipeDirection::Left},
                 {{0, 50}, GestureState::Recognized, SwipeDirection::Up},
                 {{10, -50}, GestureState::Recognized, SwipeDirection::Down},
                 {{50, 25}, GestureState::Possible, SwipeDirection::Down},
                 {{20, 0}, GestureState::Possible, SwipeDirection::Down}};
    const Point start{300, 150};
    for (const auto& expected : cases) {
        SCOPED_TRACE(testing::Message() << expected.way.x << ", " << expected.way.y);
        told = 0;
        press(start);
        slide(start + expected.way);
        // Going on in the same direction must not report the swipe again; told stays at 1.
        slide(start + expected.way * 2);
        EXPECT_EQ(swipes->state, expected.state);
        EXPECT_EQ(swipes->direction, expected.direction);
        EXPECT_EQ(told, expected.state == GestureState::Recognized);
        lift(start);
    }

    press(start);
    stage().play(0.35f);
    EXPECT_EQ(swipes->state, GestureState::Failed);  // too slow
    told = 0;
    press(start, 2);
    // The callback runs although nothing was swiped, so whoever listens has to look at the state
    // as well.
    EXPECT_EQ(told, 1);  // a second finger
    lift(start);
    lift(start, 2);
}

TEST_F(OnStage, ARecognizerIsAsLargeAsItsParentUntilItIsGivenASize) {
    scene->setContentSize(300, 200);
    auto* swipes = SwipeGestureRecognizer::create();
    scene->add(swipes);
    stage().step();
    EXPECT_EQ(swipes->contentSize(), (Size{300, 200}));
    swipes->setContentSize(Size{100, 100});
    // Another step, to show that the size given by hand isn't replaced by the parent's.
    stage().step();
    drag({150, 50}, {250, 50});  // begins beside it
    EXPECT_EQ(swipes->direction, SwipeDirection::None);
    // Begins inside the 100 x 100 and ends far outside; the start is what counts.
    drag({50, 50}, {250, 50});
    EXPECT_EQ(swipes->direction, SwipeDirection::Right);
}

struct Piece : BaseSprite {
    std::vector<std::string> heard;
    void onTouchesBegan(const Touches& touches) override {
        BaseSprite::onTouchesBegan(touches);
        heard.push_back("began");
    }
    // The base class isn't called here, unlike in the other two, and the piece stays at its place
    // while the finger moves on.
    void onTouchesMoved(const Touches& touches) override {
        heard.push_back("moved " + std::to_string(int(touches.front().location.x)));
    }
    void onTouchesEnded(const Touches& touches) override {
        BaseSprite::onTouchesEnded(touches);
        heard.push_back("ended");
    }
};

TEST_F(OnStage, APieceFollowsOnlyTheFingerThatHoldsIt) {
    BaseLayer* layer = make<BaseLayer>();
    Piece* piece = make<Piece>();
    piece->setTextureRect({0, 0, 40, 40});
    piece->setPosition(100, 100);
    layer->add(piece);
    // Fingers differ in x alone. The piece covers 80 to 120, so 100 is on it and 200 or more is
    // beside it.
    const auto at = [](float x, int finger) { return Touches{Touch{.id = finger, .location = {x, 100}}}; };

    layer->onTouchesBeganCustom(at(100, 1));
    layer->onTouchesBeganCustom(at(300, 2));
    layer->onTouchesMovedCustom(at(310, 2));
    // The holding finger is heard even when it has left the piece.
    layer->onTouchesMovedCustom(at(200, 1));
    EXPECT_THAT(piece->heard, ElementsAre("began", "moved 200"));
    layer->onTouchesEndedCustom(at(310, 2));
    EXPECT_TRUE(piece->touchActive);
    layer->onTouchesEndedCustom(at(200, 1));  // beside the piece, which stayed where it was
    EXPECT_FALSE(piece->touchActive);
    layer->onTouchesMovedCustom(at(210, 1));
    // The lift beside the piece let go of it without an "ended", and the move after that found
    // nothing held. A lift on the piece, as below, is told.
    EXPECT_EQ(piece->heard.size(), 2u);

    layer->onTouchesBeganCustom(at(100, 1));
    layer->onTouchesEndedCustom(at(100, 1));
    EXPECT_EQ(piece->heard.back(), "ended");
}

TEST_F(OnStage, ASecondFingerDoesntTakeAHeldPieceAway) {
    Piece* piece = make<Piece>();
    piece->setTextureRect({0, 0, 40, 40});
    piece->setPosition(100, 100);
    BaseSprite* board = make<BaseSprite>();
    board->registerTouchHandlers();
    board->add(piece);
    scene->add(board);

    press({100, 100}, 1);
    // Also on the piece, and with the lower number, but finger 1 came first and keeps it. There is
    // no second "began", and finger 0's move and lift aren't passed on.
    press({105, 100}, 0);
    slide({310, 100}, 0);
    slide({200, 100}, 1);
    lift({310, 100}, 0);
    EXPECT_THAT(piece->heard, ElementsAre("began", "moved 200"));

    board->removeListeners();  // the first finger lifts unheard
    lift({200, 100}, 1);
    // Registering anew has to forget the finger that was holding the piece; otherwise the next
    // press would be taken for a second finger and ignored.
    board->registerTouchHandlers();
    press({100, 100}, 0);
    EXPECT_EQ(piece->heard.back(), "began");
    lift({100, 100}, 0);
}

TEST_F(OnStage, LayersFlyInAndOut) {
    using enum LayerTransitionEffect;
    const struct {
        LayerTransitionEffect in;
        // The stage is 640 x 320 and the content 200 x 80. Flying in from the top starts at 320 +
        // 40 = 360 and from the bottom at -40, just out of sight; the fade from above starts 10
        // higher than the resting place.
        Point from;
        LayerTransitionEffect out;
        float seconds;  // until it is gone
    } cases[] = {{FlyInFromTop, {100, 360}, FlyOutToTop, 0.5f},
                 {FlyInFromBottom, {100, -40}, FlyOutToBottom, 0.5f},
                 {FlyInFromLeft, {0, 50}, FadeOutLeftwards, 0.7f},
                 {FlyInFromRight, {840, 50}, FlyOutToRight, 0.5f},
                 {FadeInFromAbove, {100, 60}, FadeOutUpwards, 0.7f},
                 {JumpInFromBottom, {100, -40}, JumpOutToBottom, 0.7f},
                 {FadeIn, {100, 50}, FadeOut, 0.5f}};
    for (const auto& expected : cases) {
        SCOPED_TRACE(int(expected.in));
        Layer* layer = Layer::create();
        Sprite* content = Sprite::solid({200, 80}, Color3::Red);
        content->setPosition(100, 50);
        // The effects move the child with this tag and leave the layer itself in place.
        layer->add(content, 0, TransitionUtils::ContentTag);
        TransitionUtils::AddLayerWithTransitionEffect(scene, layer, expected.in, 7);
        EXPECT_EQ(layer->z(), 7);
        EXPECT_EQ(content->position(), expected.from);
        stage().play(0.45f);
        EXPECT_EQ(content->position(), (Point{100, 50}));
        // Effects may stretch or fade the content on the way, so its height and opacity must be
        // back to full at the end.
        EXPECT_EQ(content->scaleY(), 1);
        EXPECT_EQ(content->opacity(), 255);

        TransitionUtils::RemoveLayerWithTransitionEffect(layer, expected.out);
        // Still there 0.1 seconds before its time and gone 0.05 seconds after it.
        stage().play(expected.seconds - 0.1f);
        EXPECT_EQ(scene->childCount(), 1u);
        stage().play(0.15f);
        EXPECT_EQ(scene->childCount(), 0u);
    }
    Layer* layer = Layer::create();
    // An effect for leaving can't bring a layer in, so nothing is added.
    TransitionUtils::AddLayerWithTransitionEffect(scene, layer, FlyOutToTop, 0);
    EXPECT_FALSE(layer->parent());
}

TEST_F(OnStage, WhatReplacesATopmostOverlayStaysInFront) {
    Layer *overlay = Layer::create(), *next = Layer::create();
    scene->add(overlay, Node::Topmost);
    TransitionUtils::ReplaceLayerWithTransitionEffect(overlay, next, LayerTransitionEffect::FadeIn);
    EXPECT_EQ(scene->childCount(), 1u);
    // The sprite replaced below is followed by one a step higher; here the place in front is taken
    // over unchanged.
    EXPECT_EQ(next->z(), Node::Topmost);
}

TEST_F(OnStage, SpritesTakeTheirPlace) {
    using enum SpriteTransitionEffect;
    // References keep both sprites alive after they leave the scene, so their parents can still be
    // asked for.
    const Ref<Sprite> first = Sprite::create(), second = Sprite::create();
    TransitionUtils::AddSpriteWithTransitionEffect(scene, first, {50, 60}, 3, SlideInFromAbove);
    // Starts 20 above its place and slides down to it.
    EXPECT_EQ(first->position(), (Point{50, 80}));
    stage().play(0.9f);
    EXPECT_EQ(first->position(), (Point{50, 60}));
    TransitionUtils::ReplaceSpriteWithTransitionEffect(first, second, FadeIn);
    EXPECT_FALSE(first->parent());
    EXPECT_EQ(second->position(), (Point{50, 60}));
    // One above the 3 of the sprite it replaced, which has left at once.
    EXPECT_EQ(second->z(), 4);
    TransitionUtils::RemoveSpriteWithTransitionEffect(second, FadeOut);
    stage().play(0.25f);
    EXPECT_FALSE(second->parent());
}

}  // namespace
