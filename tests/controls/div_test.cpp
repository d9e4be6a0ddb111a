// The box: where it puts its children, and how it answers fingers.
#include "controls/ui/div.h"
#include "common/WhApp.h"
#include "controls/interactive/Touches.h"
#include "tests/support/OnStage.h"

namespace WhApp {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A div of 100 x 60 centred on middle covers x 234 to 334 and y 130 to 190, so a finger at
// outside, x 500, is well clear of it. Buttons made without another position share that one spot,
// which is why the loops below remove each one before they make the next.
struct Div : testing_support::OnStage {
    div* pressable(DivTouchEffect effect, float scale = 1) {
        div* button = onScene(div::create({100, 60}));
        button->setScale(scale);
        button->setDivTouchEffect(effect);
        button->setImageSrc("up_100x60.png", "down_100x60.png");
        button->onClick(say("click"));
        return button;
    }
    static constexpr Point middle{284, 160};
    static constexpr Point outside{500, 160};
};

// Effects under which a press and a lift on the div give a click. DraggableDiv is left out because
// a dragged piece reports a matched peg instead; tests that want it name it themselves.
constexpr DivTouchEffect clickingEffects[] = {DivTouchEffect::Button,        DivTouchEffect::Jelly,
                                              DivTouchEffect::None,          DivTouchEffect::Key,
                                              DivTouchEffect::PianoButton,   DivTouchEffect::TouchBegin,
                                              DivTouchEffect::ReverseButton, DivTouchEffect::ScrollingDiv};

}  // namespace

// --- placement

TEST_F(Div, StacksChildrenAgainstItsEdges) {
    // From the left the first child is centred at 4 + 20 = 24 and the next at 24 + 40 + 5 = 69;
    // from the right at 300 - 2 - 20 = 278 and then 233. From the top it is 100 - 1 - 10 = 89 and
    // then 89 - 20 - 6 = 63; from the bottom 3 + 10 = 13 and then 39. The optional number lowers a
    // child: 52 - 7 = 45.
    struct Case {
        const char* name;
        std::function<void(div*, Node*)> place;
        // Corner, centre and background don't stack, so both children get the same point. The
        // centre is shifted by the paddings, 150 + 4 - 2 and 50 + 3 - 1, while the background
        // ignores them and stays at (150, 50).
        Point first, second;  // centres
    };
    // 300 x 100 with paddings 1, 2, 3, 4 (clockwise from the top) and margins of 5 and 6; children 40 x 20.
    const Case cases[] = {
        {"left", [](div* d, Node* n) { d->addChildToLeft(n); }, {24, 52}, {69, 52}},
        {"left, lowered", [](div* d, Node* n) { d->addChildToLeft(n, 7); }, {24, 45}, {69, 45}},
        {"left bottom", [](div* d, Node* n) { d->addChildToLeftBottom(n); }, {24, 12}, {69, 12}},
        {"right", [](div* d, Node* n) { d->addChildToRight(n); }, {278, 52}, {233, 52}},
        {"right, lowered", [](div* d, Node* n) { d->addChildToRight(n, 7); }, {278, 45}, {233, 45}},
        {"right bottom", [](div* d, Node* n) { d->addChildToRightBottom(n); }, {278, 12}, {233, 12}},
        {"bottom right", [](div* d, Node* n) { d->addChildToBottonRight(n); }, {278, 10}, {233, 10}},
        {"top", [](div* d, Node* n) { d->addChildToTop(n); }, {152, 89}, {152, 63}},
        {"top left", [](div* d, Node* n) { d->addChildToTopLeft(n); }, {20, 89}, {20, 63}},
        {"top left, further in", [](div* d, Node* n) { d->addChildToTopLeftBack(n); }, {30, 89}, {30, 63}},
        {"bottom", [](div* d, Node* n) { d->addChildToBottom(n); }, {152, 13}, {152, 39}},
        {"bottom left", [](div* d, Node* n) { d->addChildToBottomLeft(n); }, {20, 13}, {20, 39}},
        {"corner", [](div* d, Node* n) { d->addChildToTopRightCorner(n); }, {300, 100}, {300, 100}},
        {"centre", [](div* d, Node* n) { d->addChildInCenter(n); }, {152, 52}, {152, 52}},
        {"background", [](div* d, Node* n) { d->setBackground(n); }, {150, 50}, {150, 50}},
    };
    for (const Case& c : cases) {
        // A div remembers how far each edge is filled, so every case needs a new one.
        div* row = div::create({300, 100});
        row->setPadding(1, 2, 3, 4);
        row->setItemMargin(5, 6);
        Node* children[2];
        for (Node*& child : children) {
            child = Node::create();
            child->setContentSize(40, 20);
            c.place(row, child);
        }
        // Read after both children are in, so this also shows that placing the second doesn't move
        // the first.
        EXPECT_EQ(children[0]->position(), c.first) << c.name;
        EXPECT_EQ(children[1]->position(), c.second) << c.name;
    }
}

// A child 100 wide at scale 0.5 takes up 50 on the left, giving centres 25 and 75. On the right it
// still takes its unscaled 100, giving 600 - 50 = 550 and then 450.
TEST_F(Div, OnlyTheLeftEdgeCountsAChildsScale) {
    div* row = div::create({600, 100});
    // The place is a pointer to a member function, and a call through one can't use default
    // arguments, so the lowering of 0 has to be spelled out.
    auto add = [&](auto place) {
        Node* child = Node::create();
        child->setContentSize(100, 20);
        child->setScale(0.5f);
        (row->*place)(child, 0);
        return child->position().x;
    };
    EXPECT_EQ(add(&div::addChildToLeft), 25);
    EXPECT_EQ(add(&div::addChildToLeft), 75);
    EXPECT_EQ(add(&div::addChildToRight), 550);
    EXPECT_EQ(add(&div::addChildToRight), 450);
}

// With its padding of 9 the column would put a first child at 100 - 9 - 5 = 86. After the reset it
// lands at 100 - 5 = 95, so the padding is forgotten together with the two children stacked
// before.
TEST_F(Div, ResetStartsOverAtTheBareEdges) {
    div* column = div::create({100, 100});
    column->setPadding(9);
    column->setColor(Color3::Red);
    auto add = [&] {
        Node* child = Node::create();
        child->setContentSize(10, 10);
        column->addChildToTop(child);
        return child->position();
    };
    add();
    add();
    column->reset();
    EXPECT_EQ(add(), Point(50, 95));
    // Three added children and the background that setColor made.
    EXPECT_EQ(column->childCount(), 4u);  // nothing was taken away
}

TEST_F(Div, ItsColourIsABackgroundThatFadesWithIt) {
    div* panel = box<div>({80, 40});
    panel->setOpacity(100);
    panel->setColor(Color3::Red);
    // A second colour must reach the background that is already there or take its place; two
    // backgrounds would show up in the child count.
    panel->setColor(Color3::Blue);
    ASSERT_EQ(panel->childCount(), 1u);
    Node* background = panel->children().front();
    EXPECT_EQ(background->contentSize(), Size(80, 40));
    EXPECT_EQ(background->color(), Color3::Blue);
    EXPECT_LT(background->z(), 0);
    // The background has an opacity of its own, so a later change on the div has to be handed down
    // to it.
    panel->setOpacity(50);
    EXPECT_EQ(background->opacity(), 50);
    // Removing the children takes the background too. The div has to notice that, or the next
    // setColor would colour a node that is no longer its child and the count would stay 0.
    panel->removeChildren();
    panel->setColor(Color3::Green);
    EXPECT_EQ(panel->childCount(), 1u);
}

TEST_F(Div, MissingPicturesLeaveNoChild) {
    div* row = div::create({300, 100});
    // Whatever loading an absent picture gives can be passed on unchecked, and so can a null
    // background: the div adds nothing for either.
    row->addChildToLeft(Sprite::create("absent.png"));
    row->setBackground(nullptr);
    EXPECT_EQ(row->childCount(), 0u);
}

// --- press effects

TEST_F(Div, EachEffectHasItsLookItsSoundAndItsDelay) {
    // Most effects scale from where the div stood: 0.5 x 0.9 = 0.45 for Button, 0.5 x 0.8 = 0.4
    // for Jelly. ReverseButton goes to fixed sizes, 1.3 and then 1, whatever the div had before.
    // TouchBegin has no row because it clicks on the press, before a delay could be measured.
    struct Case {
        DivTouchEffect effect;
        float pressedScale, restScale;  // of a div that stood at 0.5
        int sounds;                     // until the click
        float clickDelay;
    };
    const Case cases[] = {
        {DivTouchEffect::Button, 0.45f, 0.5f, 1, 0.2f},      {DivTouchEffect::Jelly, 0.4f, 0.5f, 1, 0.2f},
        {DivTouchEffect::None, 0.5f, 0.5f, 1, 0.2f},         {DivTouchEffect::Key, 0.5f, 0.5f, 0, 0.2f},
        {DivTouchEffect::PianoButton, 0.45f, 0.5f, 0, 0.2f}, {DivTouchEffect::ReverseButton, 1.3f, 1, 1, 0.5f},
        {DivTouchEffect::ScrollingDiv, 0.45f, 0.5f, 1, 0.2f}};
    for (const Case& c : cases) {
        SCOPED_TRACE(int(c.effect));
        div* button = pressable(c.effect, 0.5f);
        // Of the effects listed, ReverseButton alone waits this long for its click; the others
        // keep to 0.2 seconds.
        button->setTransitionDelay(0.5f);
        press(middle);
        play(0.8f);
        EXPECT_NEAR(button->scale(), c.pressedScale, 1e-4);
        lift(middle);
        // The two steps close in on the delay: silence 0.05 seconds before it, the click once it
        // is reached. For Button that is 0.15 and then 0.2 seconds after the lift.
        stage().play(c.clickDelay - 0.05f);
        EXPECT_THAT(said, IsEmpty());
        play(0.05f);
        EXPECT_THAT(said, ElementsAre("click"));
        // The count doesn't add up over the rows: Button and Jelly follow each other and each
        // expects 1.
        EXPECT_EQ(soundsPlayed(), c.sounds);
        play(1);
        EXPECT_NEAR(button->scale(), c.restScale, 1e-4);
        button->remove();
        said.clear();
    }
}

TEST_F(Div, NeverStaysBentWhenTheFingerIsLostOrLiftsOutside) {
    // Each ending leaves a pressed div without a proper lift on it. Some also leave the finger
    // down, which the test makes up for further on.
    const std::pair<const char*, std::function<void(div*)>> endings[] = {
        {"cancelled", [this](div*) { touch(TouchPhase::Cancelled, middle); }},
        {"lifted outside without a move", [this](div*) { lift(outside); }},
        {"slid off", [this](div*) { slide(outside), lift(outside); }},
        {"clicks paused", [](div* button) { button->pauseClickProcessing(); }},
        {"taken off and put back", [this](div* button) { button->detach(), scene->add(button); }},
    };
    for (auto effect : clickingEffects)
        for (auto& [name, end] : endings) {
            SCOPED_TRACE(std::string(name) + ", effect " + std::to_string(int(effect)));
            div* button = pressable(effect);
            press(middle);
            play(0.15f);
            // TouchBegin has clicked on the press already; that click is dropped so that the check
            // below sees just what the ending causes.
            said.clear();
            end(button);
            play(1.5f);
            EXPECT_FLOAT_EQ(button->scale(), 1);
            EXPECT_THAT(said, IsEmpty());
            // Pausing and detaching leave the finger on the glass, so it is cancelled here before
            // a new tap with the same finger. The resume is needed after the pause and changes
            // nothing after the other endings.
            touch(TouchPhase::Cancelled, middle);
            button->resumeClickProcessing();
            tap(middle);
            play(1);
            EXPECT_THAT(said, ElementsAre("click"));  // and it still works
            button->remove();
            said.clear();
        }
}

// The lift is judged against where the div stands by then, not where it was pressed. A finger that
// slides to the same spot while the div stays behind gets no click, as the test above shows.
TEST_F(Div, OneThatMovesClicksWhereTheFingerHasFollowedIt) {
    for (auto effect : {DivTouchEffect::Jelly, DivTouchEffect::None}) {
        div* button = pressable(effect);
        press(middle);
        button->setPosition(outside);
        slide(outside);
        lift(outside);
        play(1);
        // Taking the words out empties the list for the next effect.
        EXPECT_THAT(std::exchange(said, {}), ElementsAre("click")) << int(effect);
        button->remove();
    }
}

TEST_F(Div, AColouredLayerIsPlacedByItsCentreToo) {
    Node* layer = ColorLayer::create(Color4(255, 0, 0, 255), {40, 20});
    div::create({200, 100})->addChildInCenter(layer);
    // The middle of the div is (100, 50), so a layer of 40 x 20 starts at (80, 40). Placed by its
    // corner it would start at (100, 50).
    EXPECT_EQ(layer->boundingBox(), Rect(80, 40, 40, 20));
}

TEST_F(Div, ATapAtItsEdgeClicksAlthoughItShrinks) {
    for (auto effect : clickingEffects) {
        SCOPED_TRACE(int(effect));
        div* button = pressable(effect);
        // The finger is 48 from the centre, 2 inside the edge. At scale 0.9 the half width is 45,
        // so on lifting it can lie beside the shrunken picture; the full size has to decide.
        press(middle + Point{48, 0});
        play(0.1f);
        lift(middle + Point{48, 0});
        play(1);
        EXPECT_THAT(said, ElementsAre("click"));
        button->remove();
        said.clear();
    }
}

TEST_F(Div, QuickTapsLeaveItsSizeAlone) {
    for (auto effect : {DivTouchEffect::Jelly, DivTouchEffect::Button, DivTouchEffect::DraggableDiv}) {
        SCOPED_TRACE(int(effect));
        div* button = pressable(effect);
        // A round takes 0.08 seconds, so each press comes while the div is still moving from the
        // one before. If a press took the scale of that moment for the resting size, ten rounds
        // would make it drift.
        for (int i = 0; i < 10; ++i) {
            press(middle);
            stage().play(0.05f);
            lift(middle);
            stage().play(0.03f);
        }
        play(1);
        EXPECT_FLOAT_EQ(button->scale(), 1);
        button->remove();
    }
}

TEST_F(Div, ATapWhileItPopsUpLeavesItAtItsFullSize) {
    for (auto effect : {DivTouchEffect::Jelly, DivTouchEffect::DraggableDiv}) {
        div* button = pressable(effect, 0);
        button->run(sequence(scaleTo(0.4f, 1.2f), scaleTo(0.1f, 1)));
        // The tap lands halfway through the first growth, at about 0.6. The div has to end at 1,
        // neither stuck at the scale it was caught at nor left at the overshoot of 1.2.
        stage().play(0.2f);
        tap(middle);
        play(1);
        EXPECT_FLOAT_EQ(button->scale(), 1) << int(effect);
        button->remove();
    }
}

TEST_F(Div, ASecondFingerNeitherClicksNorShrinksItFurtherNorReachesWhatLiesBehind) {
    // Added first, so it lies under the button; its word would be heard if the second finger's
    // touch fell through.
    onTap(box({200, 200}, middle), say("behind"));
    div* button = pressable(DivTouchEffect::Button);
    press(middle, 1);
    play(0.2f);
    press(middle, 2);
    play(0.2f);
    // Shrinking again for the second finger would give 0.81.
    EXPECT_FLOAT_EQ(button->scale(), 0.9f);
    lift(middle, 2);
    lift(middle, 1);
    play(1);
    EXPECT_THAT(said, ElementsAre("click"));
    EXPECT_FLOAT_EQ(button->scale(), 1);
}

TEST_F(Div, SeveralFingersCanDrumOnOneThatStandsStill) {
    pressable(DivTouchEffect::None);
    press(middle, 1);
    press(middle, 2);
    lift(middle, 1);
    press(middle, 1);
    lift(middle, 2);
    lift(middle, 1);
    EXPECT_EQ(soundsPlayed(), 3);
    play(0.5f);
    // Three presses, each with its own lift, make three clicks, even though the presses overlap
    // and finger 1 comes twice.
    EXPECT_EQ(said.size(), 3u);
}

TEST_F(Div, ANewOnClickReplacesTheListenerOfTheEarlierOne) {
    div* button = pressable(DivTouchEffect::Button);
    // The effect changes while the listener made for Button is still in place. If onClick left
    // that one registered, a single tap would be answered twice.
    button->setDivTouchEffect(DivTouchEffect::TouchBegin);
    button->onClick(say("second"));
    tap(middle);
    play(0.5f);
    EXPECT_THAT(said, ElementsAre("second"));
    button->pauseClickProcessing();
    tap(middle);
    play(0.5f);
    EXPECT_EQ(said.size(), 1u);
    button->onClick(nullptr);  // a paused one keeps its callback
    button->resumeClickProcessing();
    tap(middle);
    // No time is played before this check because TouchBegin answers on the press itself. The
    // callback survived being set to null during the pause, so the count goes from 1 to 2.
    EXPECT_EQ(said.size(), 2u);
    // Without a pause null does take the callback away, and resuming doesn't bring it back.
    button->onClick(nullptr);
    button->resumeClickProcessing();
    tap(middle);
    EXPECT_EQ(said.size(), 2u);
}

TEST_F(Div, ATapWhileItSpringsBackIsNoSecondClick) {
    pressable(DivTouchEffect::Button);
    tap(middle);
    // The second tap comes 0.05 seconds after the first, while the first click is still waiting
    // out its 0.2 seconds.
    play(0.05f);
    tap(middle);
    play(1);
    EXPECT_EQ(said.size(), 1u);
}

TEST_F(Div, AnEffectThatReactsAtOnceLetsTheTouchThrough) {
    pressable(DivTouchEffect::Jelly);
    // Made later, so it lies above the Jelly button. It answers the press but doesn't keep it, and
    // the one below still clicks after its delay.
    div* above = pressable(DivTouchEffect::TouchBegin);
    above->onClick(say("at once"));
    press(middle);
    EXPECT_THAT(said, ElementsAre("at once"));
    lift(middle);
    play(0.5f);
    EXPECT_THAT(said, ElementsAre("at once", "click"));
}

TEST_F(Div, InAListAFingerThatWanderedDoesntClick) {
    pressable(DivTouchEffect::ScrollingDiv);
    // A way of 11 points counts as scrolling and 10 still as a tap. The sound waits for that
    // decision too, or the wandering finger would have made one.
    drag(middle, middle + Point{11, 0});
    play(0.5f);
    EXPECT_THAT(said, IsEmpty());
    EXPECT_EQ(soundsPlayed(), 0);
    drag(middle, middle + Point{10, 0});
    play(0.5f);
    EXPECT_THAT(said, ElementsAre("click"));
}

// --- dragging onto a peg

TEST_F(Div, APieceMatchesWhenItCoversEnoughOfItsPegAndGoesHome) {
    // The peg covers x 350 to 450 and y 110 to 210. A piece let go at (430, 170) covers 380 to 480
    // and 120 to 220, so they share 70 x 90 = 6300 of 10000, or 63 percent: enough for a threshold
    // of 62, too little for 64.
    Node* peg = box({100, 100}, {400, 160});
    div* piece = onScene(div::create({100, 100}), {100, 160});
    piece->isDraggable = true;
    piece->pegNode = peg;
    piece->setDivTouchEffect(DivTouchEffect::DraggableDiv);
    piece->onPegMatched(say("matched"));
    // It covers 70 x 90 of the peg.
    auto drop = [&] {
        press({100, 160});
        slide({200, 160});
        EXPECT_EQ(piece->position(), Point(200, 160));
        slide({430, 170});
        lift({430, 170});
        play(0.3f);
        // The piece goes home whether it matched or not, and the second drop relies on that by
        // pressing at the same place.
        EXPECT_EQ(piece->position(), Point(100, 160));
        EXPECT_FLOAT_EQ(piece->scale(), 1);
    };
    piece->pegMatchThreshold = 62;
    drop();
    EXPECT_THAT(said, ElementsAre("matched"));
    piece->pegMatchThreshold = 64;
    drop();
    EXPECT_EQ(said.size(), 1u);
}

}  // namespace WhApp
