// What the window hears becomes touches, keys and the application's background.
#include "engine/window.h"
#include "tests/offscreen.h"

#include <SDL.h>

using namespace engine;
using testing::ElementsAre;

namespace {

// Pushes made-up SDL events and checks what the engine makes of them. The helpers only fill SDL's
// queue; nothing is heard before pollWindow() empties it, so a test pushes, polls and then
// compares. The scene's touch callbacks write into one list, in page coordinates counted from the
// lower left. Later tests read pixels back with shown() after the frame has changed its size or
// the graphics context has gone.
struct Window : Offscreen {
    // One line for a touch, in the order the callbacks ran; int() cuts off fractions.
    std::vector<std::string> heard;

    Window() {
        auto say = [this](const char* what) {
            return [this, what](const Touches& touches) {
                for (const Touch& t : touches)
                    heard.push_back(std::string(what) + " " + std::to_string(t.id) + " at " +
                                    std::to_string(int(t.location.x)) + ", " + std::to_string(int(t.location.y)));
            };
        };
        scene->onTouches({say("began"), say("moved"), say("ended"), say("cancelled")});
        pollWindow();  // what opening it has left
    }

    static void mouse(Uint32 type, int x, int y, Uint8 button = SDL_BUTTON_LEFT) {
        SDL_Event event{};
        event.type = type;
        // SDL_Event is a union in which motion and button lay out their fields differently, so the
        // position must go into the member that belongs to the type.
        if (type == SDL_MOUSEMOTION)
            event.motion.x = x, event.motion.y = y;
        else
            event.button.button = button, event.button.x = x, event.button.y = y;
        SDL_PushEvent(&event);
    }
    // x and y are fractions of the window from its upper left corner: 0.25, 0.25 on a page of 568
    // by 320 is heard at 142, 240.
    static void finger(Uint32 type, SDL_FingerID id, float x, float y) {
        SDL_Event event{};
        event.type = type;
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        SDL_PushEvent(&event);
    }
    static void key(Uint32 type, SDL_Keycode code, Uint8 repeat = 0) {
        SDL_Event event{};
        event.type = type;
        event.key.keysym.sym = code;
        event.key.repeat = repeat;
        SDL_PushEvent(&event);
    }
    static void window(Uint8 what) {
        SDL_Event event{};
        event.type = SDL_WINDOWEVENT;
        event.window.event = what;
        SDL_PushEvent(&event);
    }
};

}  // namespace

TEST_F(Window, TheMouseIsAFingerWhileItsLeftButtonIsDown) {
    // Neither a motion without a press nor the right button may begin a touch.
    mouse(SDL_MOUSEMOTION, 1, 1);
    mouse(SDL_MOUSEBUTTONDOWN, 5, 5, SDL_BUTTON_RIGHT);
    mouse(SDL_MOUSEBUTTONDOWN, 100, 20);
    mouse(SDL_MOUSEMOTION, 110, 320);
    mouse(SDL_MOUSEBUTTONUP, 110, 320);
    mouse(SDL_MOUSEMOTION, 1, 1);
    EXPECT_TRUE(pollWindow());
    // SDL counts y from the top, the page from the bottom: 20 becomes 320 - 20 = 300, and 320
    // becomes 0.
    EXPECT_THAT(heard, ElementsAre("began 0 at 100, 300", "moved 0 at 110, 0", "ended 0 at 110, 0"));
}

TEST_F(Window, FingersKeepTheirNumberAndFreeOnesAreUsedAgain) {
    finger(SDL_FINGERDOWN, 7000, 0.5f, 0.5f);
    finger(SDL_FINGERDOWN, 8000, 0.25f, 0.25f);
    finger(SDL_FINGERUP, 7000, 0.5f, 0.5f);
    finger(SDL_FINGERMOTION, 8000, 0.25f, 0.75f);
    // 7000 has left number 0 free, so 9000 gets it while 8000 keeps 1.
    finger(SDL_FINGERDOWN, 9000, 0, 0.5f);
    pollWindow();
    EXPECT_THAT(heard, ElementsAre("began 0 at 284, 160", "began 1 at 142, 240", "ended 0 at 284, 160",
                                   "moved 1 at 142, 80", "began 0 at 0, 160"));
}

TEST_F(Window, AFingerMovesOnceAStep) {
    finger(SDL_FINGERDOWN, 1, 0, 0.5f);
    finger(SDL_FINGERDOWN, 2, 0.25f, 0.5f);
    // Three motions within one poll are heard as one, at the last place: 0.5 * 568 = 284.
    for (float x : {0.1f, 0.2f, 0.5f}) finger(SDL_FINGERMOTION, 1, x, 0.5f);
    finger(SDL_FINGERMOTION, 2, 0.75f, 0.5f);
    pollWindow();
    EXPECT_THAT(heard,
                ElementsAre("began 0 at 0, 160", "began 1 at 142, 160", "moved 0 at 284, 160", "moved 1 at 426, 160"));
}

TEST_F(Window, EscapeIsTheBackKey) {
    std::vector<int> codes;
    Ref<Listener> listener = events().onKey(1, {{}, [&](KeyEvent& event) { codes.push_back(event.code); }});
    key(SDL_KEYDOWN, SDLK_ESCAPE);
    key(SDL_KEYDOWN, SDLK_ESCAPE, 1);
    key(SDL_KEYUP, SDLK_ESCAPE);
    key(SDL_KEYUP, SDLK_a);
    pollWindow();
    EXPECT_THAT(codes, ElementsAre(KeyEvent::Back));
    // The callback refers to the local codes, so it has to go before the test ends.
    listener->remove();
}

TEST_F(Window, LosingTheFocusSendsTheApplicationToTheBackgroundOnce) {
    struct Told : Application {
        std::vector<std::string> said;
        bool didFinishLaunching() override { return true; }
        void didEnterBackground() override { said.push_back("away"); }
        void willEnterForeground() override { said.push_back("back"); }
    } application;
    // Two events tell of one departure and two of one return; the application must hear of each
    // once.
    window(SDL_WINDOWEVENT_FOCUS_LOST);
    window(SDL_WINDOWEVENT_MINIMIZED);
    window(SDL_WINDOWEVENT_RESTORED);
    window(SDL_WINDOWEVENT_FOCUS_GAINED);
    pollWindow();
    EXPECT_THAT(application.said, ElementsAre("away", "back"));
}

TEST_F(Window, ClosingItEndsTheLoop) {
    SDL_Event event{};
    event.type = SDL_QUIT;
    SDL_PushEvent(&event);
    EXPECT_FALSE(pollWindow());
}

TEST_F(Window, AnotherSizeCentresThePageAndTheNextOneFits) {
    const Color4 red{255, 0, 0, 255};
    for (const Point place : {Point{10, 10}, {-30, 100}, {100, -30}}) {  // two wait beside the page
        Sprite* box = Sprite::solid({20, 20}, red.rgb());
        box->setPosition(place);
        scene->add(box);
    }
    // The page of 568 now has (768 - 568) / 2 = 100 on either side. The first box covers 0 to 20
    // of the page, so 100 to 120 here. The second would cover 60 to 80 and must stay unseen.
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 768, 320);
    pollWindow();
    EXPECT_EQ(stage().visibleSize(), (Size{768, 320}));
    EXPECT_EQ(shown({119, 10}), red);
    EXPECT_EQ(shown({121, 10}), Black);
    EXPECT_EQ(shown({98, 10}), Black);
    EXPECT_EQ(shown({70, 100}), Black);
    // 110 is 10 on the page; 3 would be -97 and is brought to the edge, 0.
    for (const int x : {110, 3}) {
        mouse(SDL_MOUSEBUTTONDOWN, x, 310);
        mouse(SDL_MOUSEBUTTONUP, x, 310);
    }
    pollWindow();

    // The room is now above and below, (640 - 320) / 2 = 160 each: the first box covers 160 to
    // 180, and a press 470 from the top is 640 - 470 - 160 = 10 on the page.
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 568, 640);  // half as wide for its height
    pollWindow();
    EXPECT_EQ(shown({10, 179}), red);
    EXPECT_EQ(shown({10, 181}), Black);
    EXPECT_EQ(shown({10, 158}), Black);
    EXPECT_EQ(shown({100, 130}), Black);
    mouse(SDL_MOUSEBUTTONDOWN, 10, 470);
    pollWindow();
    EXPECT_THAT(heard, ElementsAre("began 0 at 10, 10", "ended 0 at 10, 10", "began 0 at 0, 10", "ended 0 at 0, 10",
                                   "began 0 at 10, 10"));

    stage().replaceScene(Scene::create());
    stage().step();
    EXPECT_EQ(stage().scene()->contentSize(), stage().visibleSize());
}

TEST_F(Window, WhatReachesIntoThePageIsSeenWholeAndItsLandscapeGoesOn) {
    const Color4 sky{0, 0, 255, 255}, grass{0, 255, 0, 255}, red{255, 0, 0, 255}, white{255, 255, 255, 255};
    const auto add = [](Node* parent, Size size, Color4 color, Point lowerLeft) {
        Sprite* box = Sprite::solid(size, color.rgb());
        box->setAnchor(0, 0);
        box->setPosition(lowerLeft);
        parent->add(box);
        return box;
    };
    add(scene, {568, 320}, sky, {0, 0});
    add(scene, {568, 40}, grass, {0, 0});
    Sprite* face = add(scene, {80, 80}, red, {-60, 120});
    add(face, {10, 10}, white, {10, 10});  // an eye beside the page
    // All three lie wholly outside the page and must stay hidden. The second starts exactly at its
    // edge, 568, and would be seen at 670, 250 in the wide frame; the third at 130, 520 in the
    // tall one.
    for (const Point waiting : {Point{-80, 220}, {568, 220}, {100, 330}}) add(scene, {60, 60}, red, waiting);
    add(scene, {100, 50}, white, {463, 60});  // two parts of a train, of which the last has only just come
    // This one reaches 7 into the page and overlaps the part before it, so it is seen beyond the
    // edge; the next reaches in by 5, stands alone and is not.
    add(scene, {60, 48}, white, {561, 60});
    add(scene, {60, 20}, white, {563, 290});

    stage().setFrameSize({768, 320});
    // 2, 98, 670 and 766 lie in the margins, where sky and grass go on although their boxes end
    // with the page.
    for (const float x : {2.f, 98.f, 102.f, 670.f, 766.f}) {
        EXPECT_EQ(shown({x, 10}), grass) << x;
        EXPECT_EQ(shown({x, 250}), sky) << x;
    }
    // The face starts at -60 + 100 = 40. Its eye, at 50 to 60, is seen with it though no part of
    // the eye is on the page.
    EXPECT_EQ(shown({38, 160}), sky);
    EXPECT_EQ(shown({42, 160}), red);
    EXPECT_EQ(shown({55, 135}), white);
    EXPECT_EQ(shown({102, 160}), red);
    EXPECT_EQ(shown({675, 85}), white);
    EXPECT_NE(shown({675, 300}), white);

    stage().setFrameSize({568, 640});
    for (const float x : {10.f, 560.f}) {
        EXPECT_EQ(shown({x, 70}), grass) << x;
        EXPECT_EQ(shown({x, 637}), sky) << x;
    }
    EXPECT_EQ(shown({130, 520}), sky);
}

TEST_F(Window, EverythingIsDrawnAnewOnceThePhoneHasTakenTheGraphicsAway) {
    const auto add = [this](Sprite* sprite, Point at) {
        sprite->setPosition(at);
        scene->add(sprite);
        return sprite;
    };
    const std::string file = files().writable() + "picture.png";
    Ref<Image> dots = Image::create(40, 40);
    for (int i = 0; i < 40 * 40 * 4; ++i) dots->data()[i] = std::uint8_t(i % 4 == 3 ? 255 : i * i);
    ASSERT_TRUE(dots->save(file));
    add(Sprite::create(file), {50, 50});
    add(Sprite::create(file), {100, 50})->setScale(0.2f);
    add(Sprite::create(Texture::fromImage(dots)), {150, 50})
        ->setShader(Shader::fromSource("void main() { gl_FragColor = texture2D(u_texture, v_texCoord).gbra; }"));
    Label* label = Label::create("Text", "sans-serif", 40);
    label->setPosition(250, 50);
    scene->add(label);
    RenderTarget* painting = RenderTarget::create(100, 100);
    painting->setPosition(300, 200);
    scene->add(painting);
    const auto paint = [&](Point at) {
        Sprite* brush = Sprite::solid({20, 20}, {255, 0, 0});
        brush->setPosition(at);
        painting->stamp(brush);
    };
    paint({20, 20});
    // Drawn once and then hidden, so that removing it later doesn't change the picture compared
    // with.
    Sprite* leaving = add(Sprite::create(Texture::fromImage(dots)), {500, 50});
    stage().draw();
    leaving->setVisible(false);
    const Ref<Image> before = stage().takePicture();
    const auto looksAsBefore = [&] {
        const Ref<Image> now = stage().takePicture();
        return std::equal(before->data(), before->data() + 568 * 320 * 4, now->data());
    };

    for (int trip = 0; trip < 2; ++trip) {  // the second time nothing was drawn in between
        stage().enterBackground();
        SDL_Window* window = SDL_GL_GetCurrentWindow();
        // The textures and shaders go with the context. SDL makes the new one current, and the
        // event tells the engine of the loss.
        SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
        ASSERT_TRUE(SDL_GL_CreateContext(window));
        SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
        SDL_PushEvent(&event);
        pollWindow();
        stage().enterForeground();
        // It leaves only after the context it was drawn in has gone.
        if (trip == 0) leaving->remove();
        stage().step();
    }
    EXPECT_TRUE(isDrawn());
    EXPECT_TRUE(looksAsBefore());

    // This time the window goes too, and opening another has to do without the reset event.
    stage().enterBackground();
    SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
    stage().closeWindow();
    ASSERT_TRUE(stage().openWindow({"", {568, 320}, false}));
    stage().enterForeground();
    EXPECT_TRUE(isDrawn());
    EXPECT_TRUE(looksAsBefore());
    // The painting's lower left corner is at 300 - 50, 200 - 50, so the stamps are at 270, 170 and
    // 330, 230. The first, made before the losses, must have been kept.
    paint({80, 80});
    EXPECT_EQ(shown({270, 170}), (Color4{255, 0, 0, 255}));
    EXPECT_EQ(shown({330, 230}), (Color4{255, 0, 0, 255}));
}

TEST_F(Window, ANewSizeReachesTheScreenWithTheSecondFrame) {
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 600, 338);
    pollWindow();
    EXPECT_TRUE(isDrawn());
    EXPECT_TRUE(isDrawn());
    // With nothing changed since, the third frame is left out.
    EXPECT_FALSE(isDrawn());
}

TEST_F(Window, PagesKeepToTheirShapes) {
    setPageShapes({3, 2}, {2, 1});
    // At a height of 320 the shapes allow widths from 320 * 3 / 2 = 480 to 320 * 2 = 640; what
    // lies outside is brought to the nearer bound.
    const std::pair<Size, float> cases[] = {{{480, 640}, 480}, {{600, 320}, 600}, {{900, 320}, 640}};
    for (const auto& [frame, width] : cases) {
        stage().setFrameSize(frame);
        EXPECT_EQ(stage().visibleSize(), (Size{width, 320}));
    }
    setPageShapes({0, 1}, {100, 1});
}
