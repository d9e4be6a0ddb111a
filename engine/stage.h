// The running app: its window, its steps of 1/60 s, and the scene that is on stage.
//
// One step: functions handed over from other threads, input, actions, timers and `update`, then the
// change of scene, then the release pool. Tests take steps by hand, without drawing or waiting.
#pragma once

#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/scene.h"

#include <functional>
#include <string>

namespace engine {

class Image;

// What the app is told. The engine drives the object that was constructed last.
class Application {
public:
    Application();
    virtual ~Application();
    virtual bool didFinishLaunching() = 0;  // once; false ends the app
    virtual void didEnterBackground() = 0;
    virtual void willEnterForeground() = 0;
    static Application* current();
};

struct WindowOptions {
    std::string title;
    Size frame{1366, 768};  // pixels
    bool visible = true;    // false: an offscreen context, for tests and pictures
};

class Stage {
public:
    static constexpr float Step = 1.f / 60;

    // --- window and space
    bool openWindow(const WindowOptions& options);  // without one, nothing can be drawn but all else runs
    void closeWindow();
    bool hasWindow() const;
    Size frameSize() const;           // pixels
    void setFrameSize(Size pixels);   // also without a window, for layout tests
    void setDesignSize(Size points);  // the height is kept, wider screens see more width
    Size designSize() const;
    void setContentScale(float pixelsPerPoint);  // of the pictures that are shipped
    float contentScale() const;
    Size visibleSize() const;  // points; the window size equals it
    Point visibleOrigin() const { return {}; }
    Size windowSize() const { return visibleSize(); }
    Point center() const { return visibleSize().center(); }

    // --- scenes
    // At the end of the step. Of two replacements in one step the last wins; null is refused and logged.
    // Until then the present scene hears no more touches and keys, and its actions and timers stand still:
    // what it leads to is settled.
    void replaceScene(Scene* scene);
    Scene* scene() const;  // null before the first
    // Also while it is paused, when it stands still in the same way.
    bool isChangingScene() const;

    // --- running
    int run();                                  // launches the application and runs to the end
    bool launch();                              // only tells the application that launching has finished
    void step(int steps = 1);                   // 1/60 s each, without drawing
    void play(float seconds);                   // as many steps as that takes
    void draw();                                // one frame
    Image* takePicture();                       // of a frame drawn now; null without a window
    bool savePicture(const std::string& file);  // the same, written as PNG
    void pause();                               // the scene stands still and hears no touches
    void resume();
    void quit();  // ends `run` after this step
    bool isQuitting() const;
    void enterBackground();  // tells the application, once, and stops the steps
    void enterForeground();
    double seconds() const;  // played so far
    // From any thread; runs on the main thread at the start of the next step.
    void post(std::function<void()> function);
    // After the end: takes the scene off and forgets everything that is still to come, so that the app can start anew.
    void reset();

private:
    friend Stage& stage();
    Stage();
    ~Stage();
    void changeScene();
    void drawScene(Renderer& renderer);
    struct State;
    State* state_;
};

Stage& stage();

}  // namespace engine
