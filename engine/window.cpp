#include "engine/window.h"

#include "engine/canvas.h"
#include "engine/renderer.h"
#include "engine/stage.h"
#include "engine/system.h"

#include <GLES2/gl2.h>
#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <memory>

namespace engine {

namespace {

// Closing only hides the window. The graphics context lives on with every texture, unless a phone takes it away, and
// the next window takes it over, perhaps on another thread.
SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
bool isOpen = false;
bool graphicsAlive = false;
bool opensOnDemand = false;
// The window still shows this one, which needn't be drawn again. Nothing once something happened to the window.
std::optional<std::size_t> shownFrame;
// The next frame still has the size from before, as the driver only asks for the new one afterwards.
bool isNewSize = false;

// Fingers get the lowest free number, the mouse among them.
constexpr std::int64_t Mouse = -1;
std::vector<std::optional<std::int64_t>> fingers;

// Screens and mice report far more often than the app takes steps. It hears where each finger got to since the last
// step, once; games tell a flick by how far that is.
Touches moves;

void reportMoves() {
    if (!moves.empty()) events().touch(TouchPhase::Moved, std::exchange(moves, {}));
}

Size narrowestPage{0, 1}, widestPage{std::numeric_limits<float>::infinity(), 1};

// A page keeps the size it was laid out for, also when the window has changed since.
Size pageSize() {
    return stage().scene() ? stage().scene()->contentSize() : stage().visibleSize();
}

// All that the window shows, in the page's points.
Size seenSize() {
    const Size frame = stage().frameSize(), page = pageSize();
    return frame / std::min(frame.width / page.width, frame.height / page.height);
}

// Beside the page a finger touches what is seen there, the page's edge.
Point onPage(float fromLeft, float fromTop) {
    const Size frame = stage().frameSize(), page = pageSize();
    const Rect area = pageArea();
    const float across = (fromLeft * frame.width - area.x) / area.width;
    const float up = ((1 - fromTop) * frame.height - area.y) / area.height;
    return {std::clamp(across, 0.f, 1.f) * page.width, std::clamp(up, 0.f, 1.f) * page.height};
}

void mouse(TouchPhase phase, int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    touchScreen(phase, Mouse, float(x) / float(width), float(y) / float(height));
}

// Each holder comes back to the graphics card when it is next drawn.
void loseGraphics() {
    for (const auto& [holder, news] : std::exchange(onGraphicsCard(), {})) news.lose();
    shownFrame.reset();
}

void takeFrameSize() {
    isNewSize = true;
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    if (width > 0 && height > 0) stage().setFrameSize({float(width), float(height)});
}

// A window as large as was asked for may be larger than what the desktop's panels and the window's frame leave free.
// Then it shrinks to that, in its shape.
void fitIntoDesktop(int width, int height) {
    SDL_PumpEvents();  // until then the frame isn't known
    SDL_Rect free;
    int top = 0, left = 0, bottom = 0, right = 0;
    if (SDL_GetDisplayUsableBounds(std::max(SDL_GetWindowDisplayIndex(window), 0), &free) != 0) return;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    const float fit =
        std::min(float(free.w - left - right) / float(width), float(free.h - top - bottom) / float(height));
    if (fit >= 1 || fit <= 0) return;
    width = int(float(width) * fit);
    height = int(float(height) * fit);
    SDL_SetWindowSize(window, width, height);
    SDL_SetWindowPosition(window, free.x + (free.w + left - right - width) / 2,
                          free.y + (free.h + top - bottom - height) / 2);
}

void handleWindow(const SDL_WindowEvent& event) {
    shownFrame.reset();
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
            takeFrameSize();
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_FOCUS_LOST:
            stage().enterBackground();
            break;
        case SDL_WINDOWEVENT_RESTORED:
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            stage().enterForeground();
            break;
        default:
            break;
    }
}

}  // namespace

void touchScreen(TouchPhase phase, std::int64_t finger, float fromLeft, float fromTop) {
    auto place = std::find(fingers.begin(), fingers.end(), std::optional(finger));
    if (phase == TouchPhase::Began && place == fingers.end()) {
        place = std::find(fingers.begin(), fingers.end(), std::nullopt);
        if (place == fingers.end()) place = fingers.insert(place, std::nullopt);
        *place = finger;
    }
    if (place == fingers.end()) return;
    int id = int(place - fingers.begin());
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) place->reset();
    const Touch touch{id, onPage(fromLeft, fromTop)};
    if (phase != TouchPhase::Moved) {
        reportMoves();
        events().touch(phase, {touch});
        return;
    }
    std::erase_if(moves, [id](const Touch& earlier) { return earlier.id == id; });
    moves.push_back(touch);
}

void setPageShapes(Size narrowest, Size widest) {
    narrowestPage = narrowest;
    widestPage = widest;
}

Rect pageArea() {
    const Size frame = stage().frameSize(), page = pageSize();
    const float density = std::min(frame.width / page.width, frame.height / page.height);
    const float width = std::round(page.width * density), height = std::round(page.height * density);
    return {std::floor((frame.width - width) / 2), std::floor((frame.height - height) / 2), width, height};
}

Size Stage::visibleSize() const {
    if (frameSize().height <= 0) return designSize();
    const float height = designSize().height;
    const auto widthOf = [height](Size shape) { return height * shape.width / shape.height; };
    return {std::clamp(widthOf(frameSize()), widthOf(narrowestPage), widthOf(widestPage)), height};
}

bool hasGraphics() {
    return graphicsAlive;
}

std::unordered_map<const void*, GraphicsNews>& onGraphicsCard() {
    static auto& holders = *new std::unordered_map<const void*, GraphicsNews>;
    return holders;
}

void openGraphicsOnDemand() {
    opensOnDemand = true;
}

bool demandGraphics() {
    if (std::exchange(opensOnDemand, false) && !window) stage().openWindow({"", stage().frameSize(), false});
    return hasGraphics();
}

bool pollWindow() {
    SDL_Event event;
    while (isOpen && SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT:
                return false;
            case SDL_WINDOWEVENT:
                handleWindow(event.window);
                break;
            case SDL_RENDER_DEVICE_RESET:  // the old graphics context was taken away, and a new one is there
                context = SDL_GL_GetCurrentContext();
                loseGraphics();
                break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
                if (event.button.button == SDL_BUTTON_LEFT)
                    mouse(event.type == SDL_MOUSEBUTTONDOWN ? TouchPhase::Began : TouchPhase::Ended, event.button.x,
                          event.button.y);
                break;
            case SDL_MOUSEMOTION:
                mouse(TouchPhase::Moved, event.motion.x, event.motion.y);
                break;
            case SDL_FINGERDOWN:
                touchScreen(TouchPhase::Began, event.tfinger.fingerId, event.tfinger.x, event.tfinger.y);
                break;
            case SDL_FINGERMOTION:
                touchScreen(TouchPhase::Moved, event.tfinger.fingerId, event.tfinger.x, event.tfinger.y);
                break;
            case SDL_FINGERUP:
                touchScreen(TouchPhase::Ended, event.tfinger.fingerId, event.tfinger.x, event.tfinger.y);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                if (event.key.repeat == 0 &&
                    (event.key.keysym.sym == SDLK_ESCAPE || event.key.keysym.sym == SDLK_AC_BACK))
                    events().key(KeyEvent::Back, event.type == SDL_KEYDOWN);
                break;
            default:
                break;
        }
    }
    reportMoves();
    return true;
}

bool Stage::openWindow(const WindowOptions& options) {
    int width = int(options.frame.width), height = int(options.frame.height);
    if (!window) {
        if (!options.visible) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
        SDL_SetHint(SDL_HINT_OPENGL_ES_DRIVER, "1");    // through EGL, which has it everywhere
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");  // a finger isn't a mouse as well,
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");  // nor the other way round
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
            SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
            SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
            SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // all is drawn from back to front
            window = SDL_CreateWindow(
                options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI | SDL_WINDOW_HIDDEN);
        }
    }
    if (!isOpen) {
        SDL_PumpEvents();
        if (!context || SDL_HasEvent(SDL_RENDER_DEVICE_RESET) || SDL_GL_MakeCurrent(window, context) != 0) {
            loseGraphics();
            context = window ? SDL_GL_CreateContext(window) : nullptr;
            // Textures that outlive `main` must not call on a driver that has gone.
            std::atexit([] { graphicsAlive = false; });
        }
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);  // such as that the last window was hidden
        if (!context) {
            log(std::string("no window: ") + SDL_GetError());
            if (window) SDL_DestroyWindow(window);
            window = nullptr;
            return false;
        }
        graphicsAlive = true;
    }
    SDL_SetWindowTitle(window, options.title.c_str());
    SDL_SetWindowSize(window, width, height);
    if (options.visible) {
        SDL_ShowWindow(window);
        fitIntoDesktop(width, height);
        SDL_GL_SetSwapInterval(1);
    }
    isOpen = true;
    shownFrame.reset();
    if (options.visible)
        takeFrameSize();
    else
        setFrameSize(options.frame);
    return true;
}

void Stage::closeWindow() {
    if (!isOpen) return;
    isOpen = graphicsAlive = false;
    fingers.clear();
    moves.clear();
    SDL_HideWindow(window);
    SDL_GL_MakeCurrent(window, nullptr);
}

bool Stage::hasWindow() const {
    return isOpen;
}

void Stage::drawScene(Renderer& renderer) {
    if (!scene()) return;
    const Rect area = pageArea();
    const float density = frameSize().height / seenSize().height;
    renderer.setDensity(density);
    if (area.size() == frameSize()) return scene()->visit(renderer, {});
    const Point corner = area.origin() / density;
    renderer.beginPage({corner, pageSize()}, seenSize());
    scene()->visit(renderer, {.tx = corner.x, .ty = corner.y});
    renderer.finishPage();
}

void Stage::draw() {
    if (!isOpen) return;
    static Renderer renderer;
    drawScene(renderer);
    const std::size_t frame = renderer.fingerprint(seenSize());
    if (std::exchange(shownFrame, frame) == frame) return renderer.forget();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    renderer.flush(seenSize(), int(frameSize().width), int(frameSize().height));
    glFlush();  // swapping doesn't do it offscreen, and the driver would keep all frames
    SDL_GL_SwapWindow(window);
    if (std::exchange(isNewSize, false)) shownFrame.reset();
}

Image* Stage::takePicture() {
    if (!isOpen) return nullptr;
    Canvas canvas(int(frameSize().width), int(frameSize().height), seenSize());
    canvas.clear({0, 0, 0, 1});
    drawScene(canvas.renderer());
    canvas.flush();
    Image* image = canvas.texture()->toImage();
    // The screen is opaque whatever was erased from it.
    if (image)
        for (std::size_t i = 3, end = std::size_t(image->width()) * image->height() * 4; i < end; i += 4)
            image->data()[i] = 255;
    return image;
}

bool Stage::savePicture(const std::string& file) {
    Image* image = takePicture();
    return image && image->save(file);
}

}  // namespace engine
