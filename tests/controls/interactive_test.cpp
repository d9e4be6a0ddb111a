// Pictures to tap and to drag, and the colour boards.
#include "common/WhApp.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/CommonDraggableSprite.h"
#include "controls/interactive/RespawnableDraggableSprite.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "tests/support/OnStage.h"

namespace WhApp {

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Callbacks and scene events alike are noted in said, which a test compares with the words it
// expects and clears between cases.
struct Interactive : testing_support::OnStage {
    static constexpr Point middle{284, 160};

    TouchableSprite* tappable(SpriteTouchEffect effect) {
        // The number in "click 2" is the Press value handed to the callback, so the texts check
        // the kind of press as well as the click.
        auto* sprite = TouchableSprite::create(
            [this](TouchableSprite*, Press press) { said.push_back("click " + std::to_string(int(press))); },
            [this](TouchableSprite*, Node*, Press) { said.push_back("slid off"); }, true, effect);
        sprite->setTexture("toy_200x100.png");
        return onScene(sprite);
    }
    Sprite* peg(std::string_view name, Point position) {
        Sprite* peg = onScene(Sprite::create("peg_100x100.png"), position);
        peg->setName(name);
        return peg;
    }
    void hear(std::string_view event) {
        // The lambda copies the string_view but not its characters, so the text must live as long
        // as the listener. The callers here pass event constants of the classes.
        scene->on(event, [this, event](void*) { said.emplace_back(event); });
    }
};

}  // namespace

// --- tapping

TEST_F(Interactive, EachKindOfTapHasItsRules) {
    struct Case {
        SpriteTouchEffect effect;
        std::vector<Point> way;  // press, moves, release
        std::vector<std::string> said;
    };
    const Point outside{500, 160};
    // The picture is 200 by 100 around (284, 160), so its right edge lies at x = 384. Shifts of 14
    // and 16 both stay on it, yet a Button clicks at 14 and is silent at 16: there the distance
    // counts and not the edge. A Normal sprite clicks even when the finger lifts at x = 500.
    const Case cases[] = {
        {SpriteTouchEffect::Normal, {middle, outside}, {"click 2"}},
        {SpriteTouchEffect::Button, {middle, middle}, {"click 2"}},
        {SpriteTouchEffect::Button, {middle, middle + Point{14, 0}}, {"click 2"}},
        {SpriteTouchEffect::Button, {middle, middle + Point{16, 0}}, {}},
        {SpriteTouchEffect::Button, {middle, outside, outside}, {"slid off"}},
        {SpriteTouchEffect::Jelly, {middle, outside, middle}, {"slid off", "click 2"}},
        {SpriteTouchEffect(7), {middle, middle}, {"click 2"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << int(c.effect) << " to " << c.way.back().x);
        auto* sprite = tappable(c.effect);
        press(c.way.front());
        for (std::size_t i = 1; i < c.way.size(); ++i) {
            play(1);
            // The last point gets no move of its own; the finger arrives there with the lift. A
            // way of two points is thus press, one second, lift.
            if (i + 1 < c.way.size()) slide(c.way[i]);
        }
        lift(c.way.back());
        play(1.5f);
        EXPECT_EQ(said, c.said);
        EXPECT_FLOAT_EQ(sprite->scale(), 1);
        EXPECT_EQ(sprite->color(), Color3::White);
        // Each case puts its sprite in the same place, so one left behind would lie under the next
        // finger.
        sprite->remove();
        said.clear();
    }
}

TEST_F(Interactive, ASmallButtonForgivesARollingFingerUnlessItLiesInAList) {
    for (const bool inList : {false, true}) {
        auto* button = tappable(SpriteTouchEffect::Button);
        // The button now measures 50 by 25, so even the roll of 11 ends on it.
        button->setScale(0.25f);
        if (inList) {
            ScrollView* list = onScene(ScrollView::create(), {});
            list->setContentSize(568, 320);
            // The taps still aim at middle, so the button has to show at the same spot after the
            // move.
            button->moveOver(list->container(), 0);
        }
        for (const float roll : {3.f, 9.f, 11.f}) {
            press(middle);
            lift(middle + Point{roll, 0});
            play(1.5f);
        }
        // If short rolls are forgiven before long ones, the limit lies between 9 and 11 for the
        // free button and between 3 and 9 in the list, against 14 to 16 at full size.
        EXPECT_EQ(said.size(), inList ? 1u : 2u);
        said.clear();
        button->remove();
    }
}

TEST_F(Interactive, APictureThatHasMovedIsTappedWhereItIs) {
    for (auto effect : {SpriteTouchEffect::Button, SpriteTouchEffect::Jelly}) {
        auto* sprite = tappable(effect);
        // The second place is 184 to the left of the first, more than half the width. A sprite
        // that went on testing its first rectangle would miss the second tap.
        for (Point place : {middle, Point{100, 60}}) {
            sprite->setPosition(place);
            tap(place);
            play(1.5f);
        }
        EXPECT_EQ(said.size(), 2u) << int(effect);
        said.clear();
        sprite->remove();
    }
}

TEST_F(Interactive, SeveralFingersCanDrumOnAPictureThatStandsStill) {
    tappable(SpriteTouchEffect::Normal);
    press(middle, 1);
    press(middle, 2);
    lift(middle, 1);
    lift(middle, 2);
    EXPECT_EQ(said.size(), 2u);
}

TEST_F(Interactive, ACancelledTouchSpringsBackWithoutAClick) {
    for (auto effect : {SpriteTouchEffect::Button, SpriteTouchEffect::Jelly}) {
        auto* sprite = tappable(effect);
        // Red instead of the default white shows that the sprite gets its own colour back.
        sprite->setColor(Color3::Red);
        press(middle);
        play(0.2f);
        // Without this check the one for scale 1 below would also pass if the press had never
        // shrunk the sprite.
        EXPECT_LT(sprite->scale(), 1);
        touch(TouchPhase::Cancelled, middle);
        play(1);
        EXPECT_FLOAT_EQ(sprite->scale(), 1);
        EXPECT_EQ(sprite->color(), Color3::Red);
        EXPECT_THAT(said, IsEmpty());
        sprite->remove();
    }
}

TEST_F(Interactive, TapsCanBePausedAndReportingSwitchedOff) {
    auto* sprite = tappable(SpriteTouchEffect::Jelly);
    // Paused, the sprite does not even play its sound, whereas without a click listener it still
    // does.
    sprite->pauseTouches();
    tap(middle);
    play(1);
    EXPECT_EQ(soundsPlayed(), 0);
    sprite->resumeTouches();
    sprite->removeClickEventListener();
    tap(middle);
    play(1);
    EXPECT_EQ(soundsPlayed(), 1);
    EXPECT_THAT(said, IsEmpty());
    sprite->addClickEventListener([this](TouchableSprite*, Press) { said.push_back("new"); });
    tap(middle);
    play(1);
    EXPECT_THAT(said, ElementsAre("new"));
}

// --- dragging

TEST_F(Interactive, APieceFindsItsPegOrGoesHome) {
    struct Case {
        const char* pegKey;
        float threshold;
        Point drop;
        std::vector<std::string_view> events;
        Point end;
    };
    constexpr auto matched = CommonDraggableSprite::PegMatchedEvent, low = CommonDraggableSprite::LowOverlapEvent,
                   wrong = CommonDraggableSprite::WrongPegMatchedEvent;
    const Point home{100, 160}, place{400, 160};
    // Both pictures are 100 by 100, so 20 to the side leaves 80 by 100 in common and 150 upwards
    // leaves nothing. On a clear miss a piece with the right key still tells of low overlap, while
    // one with another key goes home without an event.
    const Case cases[] = {
        {"cat", 20, place + Point{20, 0}, {matched}, place},  // 80 percent of both areas
        {"cat", 80, place + Point{20, 0}, {low}, home},       // has to be exceeded
        {"dog", 20, place + Point{20, 0}, {wrong}, home},    {"cat", 20, place + Point{0, 150}, {low}, home},
        {"dog", 20, place + Point{0, 150}, {}, home},
    };
    // These listeners sit on the scene and outlast the pieces. Set inside the loop, they would
    // note each event several times.
    for (auto event : {matched, low, wrong}) hear(event);
    Sprite* cat = peg("cat", place);
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::Message() << c.pegKey << " at " << c.drop.y);
        auto* piece = CommonDraggableSprite::create();
        piece->initWithFile("piece_100x100.png");
        piece->isDraggable = true;
        piece->restingZOrder = 7;
        piece->pegKey = c.pegKey;
        piece->overlapThreshold = c.threshold;
        piece->targets = {cat};
        onScene(piece, home);
        drag(home, c.drop);
        EXPECT_THAT(said, testing::ElementsAreArray(c.events));
        EXPECT_EQ(piece->position(), c.end);
        EXPECT_EQ(piece->z(), 7);
        said.clear();
        // At (300, 20) the piece ends at x = 350, where the peg begins, so a piece that can still
        // be dragged finds no overlap and returns.
        drag(c.end, {300, 20});
        EXPECT_EQ(piece->position(), c.end);  // placed for good, or home again
        piece->remove();
        // The second drag can cause events too, such as low overlap for an unplaced "cat", and
        // they must not reach the next case.
        said.clear();
    }
}

TEST_F(Interactive, WhoHearsOfADropFindsThePieceAtRestAndMayRaiseIt) {
    auto* piece = CommonDraggableSprite::create();
    piece->initWithFile("piece_100x100.png");
    piece->isDraggable = true;
    piece->restingZOrder = 7;
    piece->pegKey = "cat";
    piece->targets = {peg("cat", {400, 160})};
    // The listener adds 1 to the order it finds. The result is 8 only if the piece is back at 7
    // before it tells of the match and does not set its order again afterwards.
    scene->on(CommonDraggableSprite::PegMatchedEvent, [piece](void*) { piece->setZ(piece->z() + 1); });
    drag(onScene(piece, {100, 160}), {400, 160});
    EXPECT_EQ(piece->z(), 8);
}

TEST_F(Interactive, ASpriteTellsWhereItsPictureIsTransparent) {
    Image* image = Image::create(40, 20);
    // Byte 3 is the alpha, and 1 of 255 is already enough to count as not transparent.
    image->pixel(5, 2)[3] = 1;
    BaseSprite* sprite = onScene(make<BaseSprite>(), {120, 110});
    sprite->setTexture(Texture::fromImage(image));
    // The picture covers x 100 to 140 and y 100 to 120. Column 5 has its centre at 105.5, and row
    // 2, counted from the top, at 120 - 2.5 = 117.5. Flipped, the same row lies at 100 + 2.5 =
    // 102.5.
    EXPECT_FALSE(sprite->isPixelTransparentAtLocation({105.5f, 117.5f}));
    EXPECT_TRUE(sprite->isPixelTransparentAtLocation({105.5f, 102.5f}));
    // Locations are meant on the stage and not in the picture, so (5, 2) is off the sprite, which
    // counts as transparent.
    EXPECT_TRUE(sprite->isPixelTransparentAtLocation({5, 2}));
    sprite->setFlippedY(true);
    EXPECT_FALSE(sprite->isPixelTransparentAtLocation({105.5f, 102.5f}));
}

TEST_F(Interactive, TheFixedStripsMenuIsAsLargeAsTheStrip) {
    Node* strip = ColorPicker::getInstance()->getNode();
    EXPECT_EQ(strip->children().back()->contentSize(), strip->contentSize());
}

TEST_F(Interactive, APieceFollowsOnlyTheFingerThatHoldsIt) {
    auto* piece = CommonDraggableSprite::create();
    piece->initWithFile("piece_100x100.png");
    piece->isDraggable = true;
    onScene(piece, {100, 160});
    press({100, 160}, 1);
    press({400, 100}, 2);
    slide({300, 300}, 2);
    EXPECT_EQ(piece->position(), Point(100, 160));
    slide({150, 160}, 1);
    EXPECT_EQ(piece->position(), Point(150, 160));
    touch(TouchPhase::Cancelled, {150, 160}, 1);
    EXPECT_EQ(piece->position(), Point(100, 160));
    // The second finger is still down after the first was cancelled, and it must not inherit the
    // piece.
    slide({300, 300}, 2);
    EXPECT_EQ(piece->position(), Point(100, 160));
}

TEST_F(Interactive, APieceIsGrippedWhereItIsSolid) {
    std::string file = files().writable() + "half.png";
    Image* image = Image::create(100, 100);
    // Alpha 50 can be gripped and 49 cannot, which pins the limit between the two.
    for (int y = 0; y < 100; ++y)
        for (int x = 0; x < 100; ++x) image->pixel(x, y)[3] = y < 50 ? 50 : 49;  // the upper half
    image->save(file);
    auto* piece = CommonDraggableSprite::create();
    piece->initWithFile(file);
    piece->imagePath = file;
    onScene(piece, middle);
    auto grips = [&](Point at) { return piece->isTouchInsideNode({0, middle + at, {}, {}}); };
    EXPECT_TRUE(grips({0, 10}));
    EXPECT_FALSE(grips({0, -10}));
    // Fifty below the middle would be row 100, one past the last row 99, so the answer has to be
    // no without a pixel to look at.
    EXPECT_FALSE(grips({0, -50}));  // its very edge
    EXPECT_FALSE(grips({0, 51}));
}

TEST_F(Interactive, ATrayItemStaysOnItsTargetAndGrowsAgain) {
    hear(RespawnableDraggableSprite::PegMatchedEvent);
    Sprite* tree = peg("tree", {400, 160});
    auto* bauble = RespawnableDraggableSprite::create();
    bauble->initWithFile("bauble_40x40.png");
    bauble->imagePath = "bauble_40x40.png";
    bauble->isDraggable = true;
    bauble->pegKey = "tree";
    bauble->restScale = 0.5f;
    bauble->targets = {{tree, "peg_100x100.png"}};
    // The new item is found by this selector further down, so it has to be carried over.
    DomUtils::setSelector(bauble, "bauble");
    onScene(bauble, {100, 100});

    drag({100, 100}, {300, 300});
    EXPECT_EQ(bauble->position(), Point(100, 100));
    drag({100, 100}, {410, 170});
    EXPECT_THAT(said, ElementsAre(RespawnableDraggableSprite::PegMatchedEvent));
    // The bauble becomes a child of its target and keeps the spot where it was let go, while a
    // CommonDraggableSprite snaps to the middle of its peg.
    EXPECT_EQ(bauble->parent(), tree);
    EXPECT_EQ(bauble->worldPosition(), Point(410, 170));
    EXPECT_FLOAT_EQ(bauble->scale(), 0.5f);

    play(1.5f);
    Node* fresh = nullptr;
    // The placed bauble has the same selector but hangs on the tree, so among the scene's own
    // children just the new one is found.
    for (auto& child : scene->children())
        if (DomUtils::getSelector(child) == "bauble") fresh = child;
    ASSERT_TRUE(fresh);
    EXPECT_EQ(fresh->position(), Point(100, 100));
    EXPECT_FLOAT_EQ(fresh->scale(), 1);
    // The new item needs its own key and targets for this drop to count as a second match.
    drag({100, 100}, {390, 150});
    EXPECT_EQ(said.size(), 2u);
    EXPECT_EQ(tree->childCount(), 2u);
}

// --- colours

TEST(ColorPicker, NamesAndCodesMeetEachOther) {
    // Codes are hex digits without a hash sign. Names are taken with or without the prefix color_
    // and are given back with it.
    EXPECT_EQ(ColorPicker::getColorCode("emarald"), "008A00");
    EXPECT_EQ(ColorPicker::getColorCode("color_grey"), "696969");
    // A name that is not found gives black, and the capital letter is enough for that, although
    // color_red exists.
    EXPECT_EQ(ColorPicker::getColorCode("Red"), "000000");
    EXPECT_EQ(ColorPicker::getColorName("FF0000"), "color_red");
    EXPECT_EQ(ColorPicker::getColorName("27A3AD"), "");
    EXPECT_EQ(ColorPicker::getColorIndexFromColor4B({0, 138, 0, 255}), "1");
    EXPECT_EQ(ColorPicker::getColorIndexFromColor4B(ColorPicker::GoldTexture), "");
    EXPECT_EQ(ColorPicker::getColor4BFromColorIndex(1), "008A00");
    EXPECT_EQ(ColorPicker::getColor4BFromColorIndex(15), "000000");
    EXPECT_THAT(ColorPicker::getRandUISafeColorList(),
                ElementsAre("008000", "0000FF", "FF0000", "FF00FF", "F472D0", "FF8000", "A52A2A", "663399"));
}

TEST_F(Interactive, ASwatchMakesItsColourActiveAndSparkles) {
    struct Case {
        int code;
        std::string value;
        Color4 active;
        int sounds;
    };
    // A colorValue wins over the code: 4 alone is red, but 32CD32 makes (50, 205, 50). The two
    // textures become active without a sound.
    const Case cases[] = {{1, "", {0, 138, 0, 255}, 1},
                          {4, "32CD32", {50, 205, 50, 255}, 1},
                          {16, "", {255, 255, 255, 255}, 1},
                          {100, "", ColorPicker::GoldTexture, 0},
                          {101, "", ColorPicker::BlueTexture, 0}};
    auto* picker = ColorPicker::getInstance();
    // The picker is one shared instance, so a colour chosen earlier has to be cleared first.
    picker->resetColor();
    EXPECT_TRUE(picker->noColorSelected());
    ColorPicker::Colors colors;
    for (const Case& c : cases) {
        ColorBoardSchema color;
        color.colorCode = c.code;
        color.colorValue = c.value;
        color.src_img = "swatch_40x40.png";
        // The list's size is the index of the new swatch, which gives middles at 50, 110, 170 and
        // so on. The taps below use the same formula.
        color.x = 50 + 60 * int(colors.size());
        color.y = 100;
        colors.push_back(color);
    }
    hear(ColorPicker::ColorChangedEvent);
    Node* board = picker->getColorBoardWithCustomMenu(colors);
    scene->add(board);
    auto swatches = DomUtils::querySelectorAll(board, "menuItem");
    ASSERT_EQ(swatches.size(), std::size(cases));
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        SCOPED_TRACE(cases[i].code);
        tap({50 + 60 * float(i), 100});
        EXPECT_EQ(picker->getColor(), cases[i].active);
        // This is no running total: after three taps with one sound each, the fourth expects 0.
        EXPECT_EQ(soundsPlayed(), cases[i].sounds);
        EXPECT_EQ(said.size(), i + 1);
        EXPECT_TRUE(swatches[i]->child(ColorPicker::colorMenuItemSparkelsTag));
        if (i > 0) {
            EXPECT_EQ(picker->getPreviouslyActiveItem(), swatches[i - 1]);
            EXPECT_FALSE(swatches[i - 1]->child(ColorPicker::colorMenuItemSparkelsTag));
        }
    }
    EXPECT_EQ(static_cast<MenuItem*>(swatches[1])->normal()->color(), Color3(50, 205, 50));
    picker->resetColor();
    // The picker outlives this scene and must not keep a pointer to one of its swatches.
    picker->setPreviouslyActiveItem(nullptr);
}

TEST_F(Interactive, OnlyThePencilsTipHasItsColour) {
    ColorBoardSchema pencil;
    pencil.colorCode = 4;
    pencil.src_img = "pencil_{0}_80x20.png";
    const Node* wood = ColorPicker::getInstance()->getMenuItemsFromPencilColorBoard({pencil}).at(0)->normal();
    EXPECT_EQ(wood->color(), Color3::White);
    ASSERT_EQ(wood->childCount(), 1u);
    EXPECT_EQ(wood->children().front()->color(), Color3::Red);
}

TEST_F(Interactive, CrayonsRememberWhereTheyBelong) {
    ColorBoardSchema crayon;
    crayon.colorCode = 4;
    crayon.src_img = "crayon_{0}_80x20.png";
    crayon.x = 30;
    crayon.y = 40;
    auto items = ColorPicker::getInstance()->getMenuItemsForCrayonColorBoard({crayon});
    ASSERT_EQ(items.size(), 1u);
    // The item is moved first, so the stored point has to be a record of the schema's x and y and
    // not the present place.
    items[0]->setPosition(90, 90);
    EXPECT_EQ(*DomUtils::getData<Point>(items[0], ColorPicker::DefaultPositionsKey), Point(30, 40));
    // Here the picture itself is tinted, whereas the pencil's stays white and a child carries the
    // colour.
    EXPECT_EQ(items[0]->normal()->color(), Color3::Red);
    EXPECT_EQ(items[0]->normal()->childCount(), 2u);
}

}  // namespace WhApp
