// The order of drawing, clipping, shapes, text, render targets and particles, read back from the screen.
#include "engine/canvas.h"
#include "engine/renderer.h"
#include "engine/window.h"
#include "tests/offscreen.h"

#include <GLES2/gl2.h>
#include <SDL.h>
#include <malloc.h>

#include <thread>

using namespace engine;

namespace {

constexpr Color4 Red{255, 0, 0, 255}, Green{0, 255, 0, 255}, Blue{0, 0, 255, 255};

// Tests hang nodes under scene or stamp them on a target, then compare single pixels. A box's
// position is its centre, so the default one covers 80 to 120 both ways.
struct Drawing : Offscreen {
    // The sprite belongs to no parent yet. The position counts from the later parent's lower left
    // corner: {30, 30} in a 60 by 60 parent at {100, 100} puts it at {100, 100} on the screen.
    Sprite* box(Color3 color, Point at = {100, 100}, Size size = {40, 40}) {
        Sprite* sprite = Sprite::solid(size, color);
        sprite->setPosition(at);
        return sprite;
    }
    // How many pixels of an area are as dark as that.
    static int dark(const Image* picture, Rect area) {
        // Green alone is enough for black text on white: it falls from 255 at the paper to 0 at
        // full ink, so a pixel counts once more than half covered. The upper bounds are left out,
        // so neighbouring areas share no pixel.
        int count = 0;
        for (float y = area.minY(); y < area.maxY(); ++y)
            for (float x = area.minX(); x < area.maxX(); ++x) count += pixel(picture, {x, y}).g < 128;
        return count;
    }
};

}  // namespace

// --- order

TEST_F(Drawing, NoneOfManyThousandRectanglesIsLost) {
    // One rectangle for each pixel makes 40000. With four corners apiece that is 160000 vertices,
    // more than a 16-bit index can tell apart, so drawing them in one go would lose some.
    constexpr int Side = 200;
    Canvas canvas(Side, Side, {Side, Side});
    for (int i = 0; i < Side * Side; ++i) {
        canvas.renderer().setLayer(i < Side * Side / 2 ? 1 : 0);  // the second half comes first
        // The colour spells out the index, so a lost or misplaced rectangle shows: i = 39999 lies
        // at 199, 199 and has red 63 and green 156.
        canvas.renderer().fill({}, Rect(float(i % Side), float(i / Side), 1, 1), Color4(i % 256, i / 256, 0, 0).rgb(),
                               255);
    }
    canvas.flush();
    const Ref<Image> picture = canvas.texture()->toImage();
    // Counting gives one failure with a number instead of up to 40000 messages.
    int wrong = 0;
    for (int i = 0; i < Side * Side; ++i)
        wrong += pixel(picture, {float(i % Side), float(i / Side)}) != Color4(i % 256, i / 256, 0, 255);
    EXPECT_EQ(wrong, 0);
}

TEST_F(Drawing, LowerZIsBehindAndEqualZKeepsTheOrderOfAdding) {
    Sprite* parent = box({255, 0, 0}, {100, 100}, {60, 60});
    scene->add(parent);
    Sprite* first = box({0, 255, 0}, {30, 30});
    Sprite* second = box({0, 0, 255}, {30, 30});
    // Both get the same z, so the blue one wins by being added later. The largest int, met by
    // INT_MIN below, also catches a comparison by subtraction, which would overflow.
    parent->add(first, INT_MAX);
    parent->add(second, INT_MAX);
    EXPECT_EQ(shown({100, 100}), Blue);
    // Any z below zero puts a child behind its parent, so blue is now hidden twice over and green
    // is on top.
    second->setZ(INT_MIN);
    EXPECT_EQ(shown({100, 100}), Green);
    // With both children behind it, the parent's red covers them.
    first->setZ(-1);
    EXPECT_EQ(shown({100, 100}), Red);
}

TEST_F(Drawing, GlobalZOutranksTheTreeAndIsNotInherited) {
    Sprite* high = box({255, 0, 0}, {100, 100}, {60, 60});
    Sprite* child = box({0, 255, 0}, {30, 30}, {20, 20});
    high->add(child);
    scene->add(high);
    Sprite* later = box({0, 0, 255}, {100, 100}, {40, 40});
    // The z of 5 beats the 0 of the red box, and with it the red box's child.
    scene->add(later, 5);
    EXPECT_EQ(shown({100, 100}), Blue);
    // This is 2 to the 31st, one more than an int holds, so the global z has to stay a float all
    // the way through the sorting.
    high->setGlobalZ(2147483648.f);
    EXPECT_EQ(shown({100, 100}), Red);  // over its own child too
    // The blue box goes behind whatever has global z 0. Once the red box is back at 0 the tree
    // decides again, and its green child lies over it.
    later->setGlobalZ(-1);
    high->setGlobalZ(0);
    EXPECT_EQ(shown({100, 100}), Green);
}

TEST_F(Drawing, ClipsNarrowEachOther) {
    struct Clipped : Node {
        Rect area;
        void visit(Renderer& renderer, const Transform& toWorld) override {
            // The area is handed on as it is, without toWorld, which makes no difference here
            // because both clipping nodes stand at the origin. The pop has to follow the children,
            // or the clip would reach the siblings drawn later.
            renderer.pushClip(area);
            Node::visit(renderer, toWorld);
            renderer.popClip();
        }
    };
    auto* outer = make<Clipped>();
    auto* inner = make<Clipped>();
    // The outer area spans x 80 to 120 and y 80 to 180, the inner one x 100 to 200 and y 0 to 100.
    // What is left of both is x 100 to 120 and y 80 to 100.
    outer->area = {80, 80, 40, 100};
    inner->area = {100, 0, 100, 100};
    inner->add(box({255, 0, 0}, {100, 100}, {200, 200}));
    outer->add(inner);
    scene->add(outer);
    // Drawn after the clipped branch and outside its area, this box shows only if both clips have
    // been taken off again.
    scene->add(box({0, 0, 255}, {130, 90}, {10, 10}));
    Image* picture = stage().takePicture();
    EXPECT_EQ(pixel(picture, {100, 99}), Red);
    EXPECT_EQ(pixel(picture, {119, 80}), Red);
    // One point just beyond each of the four sides; the upper bounds 120 and 100 themselves are
    // already outside.
    for (Point outside : {Point{99, 90}, {110, 100}, {120, 90}, {110, 79}}) EXPECT_EQ(pixel(picture, outside), Black);
    EXPECT_EQ(pixel(picture, {130, 90}), Blue);
}

TEST_F(Drawing, AWiderWindowShowsMoreAndKeepsTheHeight) {
    // Twice the height of 320 means two pixels to a point, so the page becomes 720 points wide.
    stage().setFrameSize({1440, 640});
    // The fixture's pointer is set along with the stage's, so that the box below lands in the
    // scene that is shown.
    stage().replaceScene(scene = Scene::create());
    stage().step();
    scene->add(box({255, 0, 0}, {700, 310}, {20, 20}));
    Image* picture = stage().takePicture();
    EXPECT_EQ(picture->width(), 1440);
    // The box covers 690 to 710 and 300 to 320 in points, thus 1380 to 1420 and 600 to 640 in
    // pixels. Its centre is red, and 1379 is the last column before it.
    EXPECT_EQ(pixel(picture, {1400, 620}), Red);
    EXPECT_EQ(pixel(picture, {1379, 620}), Black);
}

TEST_F(Drawing, FramesLeaveNothingBehind) {
    for (int i = 0; i < 200; ++i) scene->add(box({255, 0, 0}, {float(i * 2), 100}));
    auto drawTwoHundred = [this] {
        for (int i = 0; i < 200; ++i) {
            // Moving the scene makes each frame differ from the one before; an unchanged frame
            // would be skipped and test nothing.
            scene->setPosition(float(i), 0);
            stage().draw();
        }
        // The bytes that malloc has given out and not got back.
        return mallinfo2().uordblks;
    };
    // On a busy machine the driver keeps room for frames that wait; what leaks grows in every round.
    bool grows = true;
    // The first round only sets the mark, so that what is allocated once and kept isn't taken for
    // a leak.
    std::size_t held = drawTwoHundred();
    for (int round = 0; round < 5 && grows; ++round) {
        // The new figure is measured before exchange hands back the old one, so before is the
        // round that went just ahead.
        const std::size_t before = std::exchange(held, drawTwoHundred());
        // 4 MB in 200 frames is about 21 KB a frame. One round below that ends the loop and
        // passes; a failure needs five growing rounds in a row. Adding to before, rather than
        // subtracting, keeps the unsigned numbers from wrapping when memory shrinks.
        grows = held >= before + (4 << 20);
    }
    EXPECT_FALSE(grows);
}

TEST_F(Drawing, AFrameThatWouldLookLikeTheLastIsntDrawn) {
    Sprite* seen = Sprite::create(Texture::fromImage(Image::create(40, 40)));
    seen->setPosition(100, 100);
    // At 900 it lies beyond the right edge of both frame sizes used below, also after its moves to
    // 950 and 1000.
    Sprite* beside = box({0, 0, 255}, {900, 100});
    RenderTarget* canvas = RenderTarget::create(20, 20);
    // The casts give the list one element type; three different pointer types would not deduce.
    for (Node* node : {static_cast<Node*>(seen), static_cast<Node*>(beside), static_cast<Node*>(canvas)})
        scene->add(node);
    // The changes run twice, once for each frame size, and build on one another. So they move by a
    // step or swap between two values instead of setting a fixed one, which would change nothing
    // the second time.
    struct Case {
        const char* what;
        std::function<void()> change;
        bool isDrawn;
    };
    const Case cases[] = {
        {"nothing", [] {}, false},
        {"a place",
         [&] {
             seen->setPosition(seen->position() + Point{1, 0});
         },
         true},
        {"a place beside the screen",
         [&] {
             beside->setPosition(beside->position() + Point{50, 0});
         },
         false},
        {"a colour", [&] { seen->setColor(seen->color() == Color3::Red ? Color3::White : Color3::Red); }, true},
        {"another picture", [&] { seen->setTexture(Texture::fromImage(Image::create(40, 40))); }, true},
        {"a stroke on a canvas",
         [&] {
             // The box lies at 100, 100 and misses the 20 by 20 canvas, so no pixel of it changes.
             // Having been stamped on is enough to count as a change.
             canvas->stamp(box({255, 0, 0}));
         },
         true},
        {"a cleared canvas",
         [&] {
             canvas->clear({0, 0, 0, 0});
         },
         true},
        {"a look at the screen", [&] { stage().takePicture(); }, false},
        {"a covered window that shows again",
         [] {
             // SDL copies the event into its queue, so the local one may go out of scope;
             // pollWindow then meets it as if the system had sent it.
             SDL_Event event{};
             event.type = SDL_WINDOWEVENT;
             event.window.event = SDL_WINDOWEVENT_EXPOSED;
             SDL_PushEvent(&event);
             pollWindow();
         },
         true},
    };
    for (const Size frame : {Size{568, 320}, Size{768, 320}}) {  // the page fills the window, or stands in its middle
        stage().setFrameSize(frame);
        // This uses up the change of frame size, so that the first case, where nothing happens,
        // starts from a settled picture.
        EXPECT_TRUE(isDrawn());
        for (const Case& c : cases) {
            c.change();
            EXPECT_EQ(isDrawn(), c.isDrawn) << c.what << ", " << frame.width;
            // The look before has taken the change in, so a second one must find nothing new. It
            // also leaves the next case a clean start.
            EXPECT_FALSE(isDrawn()) << "after " << c.what;
        }
    }
}

// --- shapes

TEST_F(Drawing, ShapesCoverWhatTheirNumbersSay) {
    DrawNode* pen = DrawNode::create(4);
    scene->add(pen);
    pen->drawDot({50, 50}, 10, {1, 0, 0, 1});
    pen->drawSegment({100, 50}, {150, 50}, 5, {0, 1, 0, 1});
    pen->drawLine({200, 50}, {250, 50}, {0, 0, 1, 1});
    pen->drawRect({300, 30}, {340, 70}, {1, 0, 0, 1});
    // The corners come as upper left and lower right, unlike in the call before; any two opposite
    // ones have to do.
    pen->drawSolidRect({400, 70}, {440, 30}, {0, 1, 0, 1});
    // The border of 6 straddles the edge: around x = 50 it covers 47 to 53, so 48 and 51 are red,
    // 54 is already the blue filling and 45 is outside.
    pen->drawPolygon({{50, 150}, {50, 200}, {100, 200}, {100, 150}}, {0, 0, 1, 1}, 6, {1, 0, 0, 1});
    struct Case {
        Point at;
        Color4 expected;
    };
    Image* picture = stage().takePicture();
    // Points such as {58, 58} tell round from square: it is 8 away both ways but 11.3 from the
    // centre of a dot of radius 10. Likewise {154, 54} is 5.7 from the end of a segment of radius
    // 5.
    for (auto [at, expected] : std::vector<Case>{
             {{50, 50}, Red},    {{58, 50}, Red},    {{61, 50}, Black},  {{58, 58}, Black},   // dot
             {{96, 50}, Green},  {{153, 50}, Green}, {{157, 50}, Black}, {{120, 53}, Green},  // round ends
             {{154, 54}, Black}, {{120, 56}, Black},                                          //
             {{201, 51}, Blue},  {{198, 50}, Black}, {{220, 48}, Blue},  {{220, 53}, Black},  // line
             {{300, 50}, Red},   {{339, 31}, Red},   {{320, 50}, Black}, {{303, 50}, Black},  // outline
             {{401, 31}, Green}, {{439, 69}, Green}, {{441, 50}, Black},                      //
             {{75, 175}, Blue},  {{48, 175}, Red},   {{51, 175}, Red},   {{54, 175}, Blue},  {{45, 175}, Black}})
        EXPECT_EQ(pixel(picture, at), expected) << at.x << ", " << at.y;
    pen->clear();
    EXPECT_EQ(shown({50, 50}), Black);
}

TEST_F(Drawing, ColoursAboveOneWrapRoundInBytes) {
    DrawNode* pen = DrawNode::create();
    scene->add(pen);
    // 70 times 255 is 17850, and 17850 modulo 256 is 186, or 0xBA. Clamping to one would give 255
    // instead. The second rectangle does the same in three channels.
    pen->drawSolidRect({0, 0}, {20, 20}, {70, 0, 0, 1});
    pen->drawSolidRect({20, 0}, {40, 20}, {181, 38, 101, 1});
    EXPECT_EQ(shown({10, 10}), (Color4{0xBA, 0, 0, 255}));
    EXPECT_EQ(shown({30, 10}), (Color4{0x4B, 0xDA, 0x9B, 255}));
}

// --- text

TEST_F(Drawing, TextIsMeasuredAtOnceAndDrawnInsideItsBox) {
    // The page is black without this layer, and dark would count the whole of it.
    scene->add(ColorLayer::create({255, 255, 255, 255}), -1);
    Label* label = Label::create("Mm", "sans-serif", 40);
    Size size = label->contentSize();
    EXPECT_GT(size.width, 40);
    EXPECT_GT(size.height, 40);
    EXPECT_LT(size.height, 70);
    // The size is asked for with no frame in between, so setText itself has to lead to a new
    // measurement.
    label->setText("MmMm");
    EXPECT_NEAR(label->contentSize().width, 2 * size.width, 1);
    label->setColor({0, 0, 0});
    label->setPosition(200, 150);
    scene->add(label);
    Image* picture = stage().takePicture();
    Rect box = label->boundingBox();
    int all = dark(picture, {0, 0, 568, 320});
    // Without this, a label that isn't drawn would pass the next check with zero on both sides.
    EXPECT_GT(all, 500);
    // Rounding the start down can cost the far side up to a pixel, hence the one added: from 180.9
    // with width 40 the box ends at 220.9, but 180 + 40 is only 220.
    EXPECT_EQ(
        dark(picture, {std::floor(box.x), std::floor(box.y), std::ceil(box.width) + 1, std::ceil(box.height) + 1}),
        all);
}

TEST_F(Drawing, ABoxWrapsAndAlignsItsText) {
    scene->add(ColorLayer::create({255, 255, 255, 255}), -1);
    // A height of 0 leaves the height to the text, while the width stays at 70 whatever the lines
    // need.
    Label* label = Label::create("one two three", "sans-serif", 20, {70, 0});
    EXPECT_EQ(label->contentSize().width, 70);
    EXPECT_GT(label->contentSize().height, 2 * Label::create("one", "sans-serif", 20)->contentSize().height - 1);

    label->setText("l");
    label->setColor({0, 0, 0});
    // Centred at 50, 50 this box covers 0 to 100 both ways, so the areas below are places in the
    // box and on the screen alike. Y grows upwards, which puts the top at 60 to 100.
    label->setBox({100, 100});
    label->setPosition(50, 50);
    scene->add(label);
    struct Case {
        Align align;
        AlignV alignV;
        Rect where;
    };
    for (auto [align, alignV, where] : std::vector<Case>{{Align::Left, AlignV::Top, {0, 60, 40, 40}},
                                                         {Align::Center, AlignV::Center, {30, 30, 40, 40}},
                                                         {Align::Right, AlignV::Bottom, {60, 0, 40, 40}}}) {
        label->setAlign(align, alignV);
        Image* picture = stage().takePicture();
        EXPECT_GT(dark(picture, where), 10);
        // As many dark pixels in the area as on the whole page means that no ink lies elsewhere.
        EXPECT_EQ(dark(picture, where), dark(picture, {0, 0, 568, 320}));
    }
}

TEST_F(Drawing, EmojiKeepTheirColoursAndTextTakesTheNodes) {
    Label* label = Label::create("🍎", "sans-serif", 60);
    // Black would blot out the apple if the label's colour were applied to it.
    label->setColor({0, 0, 0});
    label->setPosition(100, 100);
    scene->add(label);
    Color4 apple = shown({100, 95});
    EXPECT_GT(apple.r, apple.b + 60);
    label->setText("■");
    label->setColor({0, 0, 255});
    EXPECT_EQ(shown({100, 95}), Blue);
    label->setColor({255, 0, 0});
    EXPECT_EQ(shown({100, 95}), Red);
}

TEST_F(Drawing, TextWithoutSizeOrLettersIsHarmless) {
    for (float size : {0.f, -3.f, 12.f}) {
        // 0 and -3 come with letters, 12 with none, so each label lacks one thing and must measure
        // as empty. The font file is missing in all three.
        Label* label = Label::create(size == 12 ? "" : "text", "missing.ttf", size);
        scene->add(label);
        EXPECT_EQ(label->contentSize(), Size{});
    }
    scene->add(Label::create("  ", "", 12));
    // The bytes 0xff and 0xfe occur nowhere in valid UTF-8.
    scene->add(Label::create("\xff\xfe broken", "", 12));
    stage().draw();
}

TEST(Fonts, TheAppsOwnStayWhenTheSystemsChange) {
    // In a program of its own, before which no font was asked for.
    testing::FLAGS_gtest_death_test_style = "threadsafe";
    // This runs in a child process and has to end it, which is why the verdict leaves as an exit
    // code.
    const auto run = [] {
        const std::string folder = files().writable(), settings = folder + "fonts.conf";
        files().write(settings, "<fontconfig><dir>" + folder + "</dir><rescan><int>1</int></rescan></fontconfig>");
        // Fontconfig reads this variable when it starts up, so it must be set before the first
        // label asks for a font.
        setenv("FONTCONFIG_FILE", settings.c_str(), 1);
        const float width = Label::create("Fonts", "content/fonts/showg.ttf", 20)->contentSize().width;
        std::this_thread::sleep_for(std::chrono::milliseconds(2100));  // it looks at whole seconds
        // A new file in the watched folder makes the loaded configuration out of date. The label
        // after it asks for another font and so gives the reload its chance to happen.
        files().write(folder + "new.ttf", files().text("content/fonts/segoeui.ttf"));
        Label::create("Fonts", "content/fonts/segoeuib.ttf", 20);
        // Had the reload thrown out the app's own font, a substitute would most likely give the
        // word another width.
        const bool isSame = Label::create("Fonts", "content/fonts/showg.ttf", 20)->contentSize().width == width;
        // The next run has to start without this file, or adding it would be no change.
        files().remove(folder + "new.ttf");
        std::exit(isSame ? 0 : 1);
    };
    EXPECT_EXIT(run(), testing::ExitedWithCode(0), "");
}

// --- render targets

TEST_F(Drawing, ATargetKeepsWhatIsStampedByEachNodesOwnTransform) {
    RenderTarget* target = RenderTarget::create(100, 60);
    Node* elsewhere = Node::create();
    elsewhere->setPosition(300, 300);
    Ref<Sprite> brush = box({255, 0, 0}, {10, 10}, {10, 10});
    // The parent's offset of 300 would push the brush off the 100 by 60 target, so red at 10, 10
    // shows that stamping leaves parents out.
    elsewhere->add(brush);
    target->clear({0, 0, 1, 1});
    target->stamp(brush);
    brush->setPosition(90, 10);
    brush->setColor({0, 255, 0});
    target->stamp(brush);
    EXPECT_EQ(target->pixel(10, 10), Red);
    EXPECT_EQ(target->pixel(90, 10), Green);
    EXPECT_EQ(target->pixel(10, 50), Blue);
    // Columns run from 0 to 99; a place outside yields the empty colour.
    EXPECT_EQ(target->pixel(100, 10), Color4{});

    // On the screen it lies centred, upright and without its children.
    target->setPosition(200, 100);
    // If children were drawn, this white box would lie over colours that are checked below.
    target->add(box({255, 255, 255}, {0, 0}));
    scene->add(target);
    Image* picture = stage().takePicture();
    // The target covers 150 to 250 and 70 to 130, so its own 10, 10 appears at 160, 80.
    EXPECT_EQ(pixel(picture, {160, 80}), Red);
    EXPECT_EQ(pixel(picture, {240, 80}), Green);
    EXPECT_EQ(pixel(picture, {200, 100}), Blue);
    EXPECT_EQ(pixel(picture, {149, 80}), Black);
    EXPECT_EQ(pixel(target->toImage(), {10, 10}), Red);

    // Its texture outlives it and counts its rows from the bottom.
    Sprite* copy = Sprite::create(target->texture());
    copy->setPosition(200, 100);
    target->remove();
    scene->add(copy);
    stage().step();
    // A plain sprite takes the first row as the top one, so the stamp 10 above the bottom shows 10
    // below the top, at 120. Flipping puts it back at 80.
    EXPECT_EQ(shown({160, 120}), Red);
    copy->setFlippedY(true);
    EXPECT_EQ(shown({160, 80}), Red);
}

TEST_F(Drawing, ErasingLeavesExactlyNothingAndSoftEdgesStayClean) {
    RenderTarget* target = RenderTarget::create(40, 40);
    Sprite* cover = box({200, 100, 50}, {20, 20});
    target->stamp(cover);
    EXPECT_EQ(target->pixel(20, 20), (Color4{200, 100, 50, 255}));
    Sprite* eraser = box({255, 255, 255}, {10, 20}, {20, 40});
    // Nothing of the source is added and the target is multiplied by one minus its alpha, so an
    // opaque eraser leaves zero in all four channels. It covers x 0 to 20.
    eraser->setBlend({BlendFactor::Zero, BlendFactor::OneMinusSourceAlpha});
    target->stamp(eraser);
    EXPECT_EQ(target->pixel(5, 20), Color4{});
    EXPECT_EQ(target->pixel(25, 20), (Color4{200, 100, 50, 255}));

    // Transparent but white: what is stamped next mustn't pick up any of this colour either.
    target->clear({1, 1, 1, 0});
    cover->setOpacity(51);
    target->stamp(cover);
    Color4 soft = target->pixel(20, 20);
    EXPECT_EQ(soft.a, 51);
    // At a fifth of full opacity, rounding by half a byte can grow to 2.5 when the colour is
    // worked back out, hence the tolerance.
    EXPECT_NEAR(soft.r, 200, 3);  // not darkened by the empty canvas
    EXPECT_NEAR(soft.g, 100, 3);
}

TEST_F(Drawing, AMaskKeepsAPicturesOwnPartOnly) {
    RenderTarget* target = RenderTarget::create(40, 40);
    Sprite* mask = box({255, 255, 255}, {10, 20}, {20, 40});
    Sprite* picture = box({0, 255, 0}, {20, 20});
    // The picture is multiplied by the alpha that is already there and replaces the rest: full
    // under the mask at x 0 to 20, nothing beside it. So the mask has to be stamped first.
    picture->setBlend({BlendFactor::DestinationAlpha, BlendFactor::Zero});
    target->clear({0, 0, 0, 0});
    target->stamp(mask);
    target->stamp(picture);
    EXPECT_EQ(target->pixel(10, 20), Green);
    EXPECT_EQ(target->pixel(30, 20), Color4{});
}

// --- particles

TEST_F(Drawing, ParticlesEmitForTheirDurationAndTakeThemselvesOff) {
    for (auto create :
         {Particles::flower, Particles::fireworks, Particles::snow, Particles::sun, Particles::explosion}) {
        // Called through a pointer, a function has no default arguments, so the number is given.
        Particles* particles = create(50);
        scene->add(particles);
        stage().play(20);
        EXPECT_GT(particles->alive(), 20);
        EXPECT_LE(particles->alive(), 50);
        EXPECT_EQ(particles->parent(), scene);
        // After 20 seconds this limit is already passed, so emission stops at once. The 15 seconds
        // that follow let the last particles die, and the emitter may be gone after them, so it
        // isn't touched again.
        particles->settings.duration = 3;  // long over
        stage().play(15);
        EXPECT_EQ(scene->childCount(), 0);
    }
}

TEST_F(Drawing, ABurstHasAsManyParticlesAsItsRateAllows) {
    Particles* burst = Particles::fireworks();
    burst->settings.duration = 0.1f;
    burst->settings.rate = 7000;
    burst->settings.life = {2.66f, 3.1f};
    scene->add(burst);
    stage().play(0.1f);
    // 7000 a second for 0.1 seconds gives about 700; the margin allows for steps and early deaths.
    EXPECT_GT(burst->alive(), 500);
    stage().play(1);
    EXPECT_GT(burst->alive(), 100);
    stage().draw();
    // By now 7.1 seconds have gone by, more than 2.66 + 3.1 = 5.76.
    stage().play(6);
    EXPECT_EQ(scene->childCount(), 0);
}

TEST_F(Drawing, AMovingEmitterLeavesItsParticlesBehind) {
    ParticleSettings still;
    // Without speed a particle stays where it was born, so its place tells where the emitter stood
    // then.
    still.speed = {};
    still.life = {10, 0};
    still.rate = 60;
    still.startColor = still.endColor = {1, 1, 1, 1};
    Particles* trail = Particles::create(still);
    trail->setPosition(100, 100);
    trail->setScale(0.5f);
    scene->add(trail);
    stage().step(10);
    trail->setPosition(300, 100);
    // No step is called after the move, so nothing has been emitted at the new place and what
    // glows at the old one was left there.
    EXPECT_GT(shown({100, 100}).r, 100);
    EXPECT_EQ(shown({300, 100}), Black);
}

TEST_F(Drawing, AParticleTurnsFromRedToGreenThroughYellow) {
    ParticleSettings still;
    // A single particle makes the reading unambiguous: no younger or older one adds its colour.
    still.total = 1;
    still.speed = {};
    still.life = {2, 0};
    still.rate = 60;
    still.startColor = {1, 0, 0, 1};
    still.endColor = {0, 1, 0, 1};
    Particles* light = Particles::create(still);
    light->setPosition(100, 100);
    scene->add(light);
    stage().play(1);
    // One second is half of its life. A plain mix would put both channels near 128, so asking for
    // more than 200 demands a bright yellow, not a muddy one.
    EXPECT_GT(shown({100, 100}).r, 200);
    EXPECT_GT(shown({100, 100}).g, 200);
}
