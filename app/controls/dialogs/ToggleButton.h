// Small switches with a picture for on and one for off.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// Can be switched by code and disabled. Lets its touches through to other listeners.
class ToggleButton : public Sprite {
public:
    using Switched = std::function<void(ToggleButton*, Press)>;
    static ToggleButton* create(std::string_view offImage, std::string_view onImage, Switched switched, bool pressed);

    bool isPressed() const { return pressed_; }
    void toggleOn();
    void toggleOff();
    void reset();  // shows the off picture; the state stays, as with the next two
    void enable();
    void disable();

private:
    void flip();

    std::string offImage_, onImage_;
    Switched switched_;
    bool pressed_ = false, enabled_ = true;
};

// Only flips on touch and tells the new state, also once when it is made.
class ToggleButtonV2 : public Sprite {
public:
    using Switched = std::function<void(bool on)>;
    static ToggleButtonV2* create(std::string_view onImage, std::string_view offImage, Switched switched, bool on);

private:
    void show(bool on);

    std::string onImage_, offImage_;
    Switched switched_;
    bool isOn_ = false;
};

}  // namespace WhApp::Controls
