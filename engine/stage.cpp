/*
 * `run` turns the time that has passed into whole steps and draws once after each batch, while
 * `step` does the work of one step and can also be called by hand. A new scene only waits in
 * `nextScene` until `changeScene` puts it on stage at the end of a step, when no action or timer
 * of the old one is still running. Everything shared lies in `State`; of it, `posted` has a lock
 * and `quitting` is atomic, and the rest has no guard against other threads.
 */
#include "engine/stage.h"

#include "engine/event.h"
#include "engine/http.h"
#include "engine/schedule.h"
#include "engine/system.h"
#include "engine/texture.h"
#include "engine/window.h"

#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

namespace engine {

namespace {
std::vector<Application*>& applications() {
    // Never deleted, so an application that is a global object can still take itself off the list
    // while the program ends.
    static auto* list = new std::vector<Application*>;
    return *list;
}
}  // namespace

Application::Application() {
    applications().push_back(this);
}
Application::~Application() {
    std::erase(applications(), this);
}
Application* Application::current() {
    return applications().empty() ? nullptr : applications().back();
}

struct Stage::State {
    Size frame{1366, 768};
    Size design{568, 320};
    float contentScale = 2.4f;
    Ref<Scene> scene, nextScene;
    std::atomic<bool> quitting = false;
    // `hearsWindow` is true only within `run`, so steps taken by hand don't poll the window.
    bool paused = false, inBackground = false, hearsWindow = false;
    unsigned long long steps = 0;
    std::mutex postLock;
    std::vector<std::function<void()>> posted;
};

Stage::Stage() : state_(new State) {}
Stage::~Stage() {
    delete state_;
}

Stage& stage() {
    static auto* instance = new Stage;
    return *instance;
}

Size Stage::frameSize() const {
    return state_->frame;
}
void Stage::setFrameSize(Size pixels) {
    state_->frame = pixels;
}
void Stage::setDesignSize(Size points) {
    state_->design = points;
}
Size Stage::designSize() const {
    return state_->design;
}
void Stage::setContentScale(float pixelsPerPoint) {
    // Zero, negative and NaN all become 1.
    state_->contentScale = pixelsPerPoint > 0 ? pixelsPerPoint : 1;
}
float Stage::contentScale() const {
    return state_->contentScale;
}

// --- scenes

void Stage::replaceScene(Scene* scene) {
    if (!scene) return log("there is no scene to go to; the present one stays");
    state_->nextScene = scene;
}

Scene* Stage::scene() const {
    return state_->scene;
}

bool Stage::isChangingScene() const {
    // Before the first scene is on stage a waiting one doesn't count, as there is nothing to hold
    // still.
    return state_->paused || (state_->scene && state_->nextScene);
}

void Stage::changeScene() {
    if (!state_->nextScene) return;
    if (state_->scene) {
        // The old scene leaves and the pool is drained before the new one enters, so what only the
        // old one held is gone by then.
        state_->scene->leaveForGood();
        schedule().forgetEnded();
        state_->scene = nullptr;
        drainReleasePool();
        events().dropFingers();
    }
    // The old one may have asked for yet another while it left.
    state_->scene = std::exchange(state_->nextScene, nullptr);
    // `nextScene` is already empty here, so a scene asked for during `enterStage` waits for the
    // end of the next step.
    state_->scene->enterStage();
    textures().dropStale();
}

// --- running

bool Stage::launch() {
    Application* application = Application::current();
    return application && application->didFinishLaunching();
}

void Stage::step(int steps) {
    while (steps-- > 0 && !state_->quitting) {
        ++schedule().step;
        std::vector<std::function<void()>> due;
        {
            std::lock_guard lock(state_->postLock);
            // Taken out under the lock but run without it: a function may post again without a
            // deadlock, and what it posts runs in the next step.
            due.swap(state_->posted);
        }
        for (auto& function : due) function();
        if (state_->hearsWindow && !pollWindow()) quit();
        schedule().stepActions(Step);
        schedule().stepTimers(Step);
        ++state_->steps;
        schedule().forgetEnded();
        changeScene();
        drainReleasePool();
    }
}

void Stage::play(float seconds) {
    // Rounded, since a quotient just below a whole number would otherwise lose a step: half a
    // second is 30 steps.
    step(int(std::lround(seconds / Step)));
}

double Stage::seconds() const {
    return double(state_->steps) / 60;
}

int Stage::run() {
    using Clock = std::chrono::steady_clock;
    using namespace std::chrono_literals;
    constexpr std::chrono::duration<double> stepTime(1. / 60);
    constexpr int MostStepsAtOnce = 4;

    if (!launch()) return 1;
    state_->hearsWindow = hasWindow();
    auto last = Clock::now();
    std::chrono::duration<double> due{0};
    while (!isQuitting()) {
        auto now = Clock::now();
        due += now - std::exchange(last, now);
        if (state_->inBackground) {
            if (!pollWindow()) quit();
            std::this_thread::sleep_for(20ms);
            // Time spent in the background isn't made up for afterwards.
            due = {};
            continue;
        }
        if (due < stepTime) {
            std::this_thread::sleep_for(stepTime - due);
            continue;
        }
        // After 40 ms two steps run and about 7 ms stay due. After 200 ms twelve are due, four
        // run, and the remaining 133 ms are dropped below.
        int steps = std::min(int(due / stepTime), MostStepsAtOnce);
        due -= steps * stepTime;
        if (due > stepTime) due = {};  // too slow to catch up: that time is dropped
        step(steps);
        draw();
    }
    state_->hearsWindow = false;
    enterBackground();  // however the app was ended, it can store what it stores then
    return 0;
}

void Stage::quit() {
    state_->quitting = true;
}
bool Stage::isQuitting() const {
    return state_->quitting;
}

void Stage::enterBackground() {
    // Only the first call in a row acts, so the call at the end of `run` doesn't tell an app twice
    // that is in the background already.
    if (std::exchange(state_->inBackground, true)) return;
    events().cancelTouches();
    if (Application* application = Application::current()) application->didEnterBackground();
    if (hasGraphics())
        for (const auto& [holder, news] : onGraphicsCard()) news.keep();
}

void Stage::enterForeground() {
    if (!std::exchange(state_->inBackground, false)) return;
    if (Application* application = Application::current()) application->willEnterForeground();
}

void Stage::pause() {
    state_->paused = true;
}

void Stage::resume() {
    state_->paused = false;
}

void Stage::post(std::function<void()> function) {
    std::lock_guard lock(state_->postLock);
    state_->posted.push_back(std::move(function));
}

void Stage::reset() {
    state_->nextScene = nullptr;
    if (state_->scene) state_->scene->leaveForGood();
    // `nextScene` is cleared again because the scene may have asked for another while it left.
    state_->scene = state_->nextScene = nullptr;
    std::vector<std::function<void()>> posted;
    {
        std::lock_guard lock(state_->postLock);
        posted.swap(state_->posted);
    }
    posted.clear();  // without the lock: what goes with them may post again
    http().cancelAll();
    // While this is set, `step` does nothing.
    state_->quitting = false;
    state_->paused = state_->inBackground = false;
    events().reset();
    schedule().forgetEnded();
    drainReleasePool();
}

}  // namespace engine
