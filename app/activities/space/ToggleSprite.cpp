/*
 * Shows one of two pictures and swaps them by a timer, by a call or, for the lever, by a tap. The
 * name in shown_ is the picture on display, and a toggle exchanges it with other_.
 */
#include "activities/space/ToggleSprite.h"

#include "kit/Script.h"

namespace WhApp::ActivityCommon {

ToggleSprite::ToggleSprite(std::string_view first, std::string_view second, float interval, std::uint32_t times)
    : shown_(first), other_(second) {
    setTexture(shown_);
    // With times at 0 no timer starts and the interval goes unused, which is how the lever below
    // gets a picture that only taps change.
    if (times > 0) run(repeat(times, script({{interval, [this] { toggleState(); }}})));
}

void ToggleSprite::toggleState() {
    std::swap(shown_, other_);
    setTexture(shown_);
}

TapToggleSprite::TapToggleSprite(std::string_view first, std::string_view second) {
    auto* image = make<ToggleSprite>(first, second, 0.f, 0u);
    setContentSize(image->contentSize());
    addChildInCenter(image);
    setDivTouchEffect(DivTouchEffect::None);
    onClick([image] {
        playSound("SpaceActivity/chrome/spaceship_handle_1.mp3");
        image->toggleState();
    });
}

}  // namespace WhApp::ActivityCommon
