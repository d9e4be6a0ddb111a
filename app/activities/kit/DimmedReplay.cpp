/*
 * Covers the parent with black at opacity 200 of 255, high above its other children, and puts the
 * replay button on that layer, where the button's first child pulses forever.
 */
#include "activities/kit/DimmedReplay.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr int DimOpacity = 200, DimZ = 20000;
constexpr float PulseSeconds = 0.5f, PulseScale = 1.05f;

}  // namespace

void addDimmedReplay(Node* parent, std::function<void()> replay) {
    Node* dim = ColorLayer::create(Color4(Color3::Black, DimOpacity));
    parent->add(dim, DimZ);
    div* button = addButton(dim, LoneReplay.picture, onScreen(0.5f, 0.5f), 0, "replayButton", std::move(replay));
    button->children().front()->run(forever(pulse(PulseSeconds, PulseScale)));
}

}  // namespace WhApp::ActivityCommon
