#include "kit/Holding.h"

#include "controls/interactive/Touches.h"

namespace WhApp::Controls {

void onHold(Node* button, const Node*& held, std::function<void()> pressed, std::function<void()> released) {
    const auto area = std::make_shared<Rect>();  // it stays as large while the button is pressed in
    const auto letGo = [=, &held] {
        if (held == button) held = nullptr;
        if (released) released();
    };
    const auto slide = [=](const Touch& touch) {
        if (!area->contains(touch.location)) letGo();
    };
    const auto press = [=, &held](const Touch&) {
        *area = button->worldBox();
        held = button;
        pressed();
    };
    onDrag(button, {.follows = [] { return false; }, .began = press, .moved = slide, .released = letGo});
}

}  // namespace WhApp::Controls
