// What all the games of several pages have.
#pragma once

#include "common/Navigator.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

// For content that can't be played: the log tells why, and the child goes back.
inline void giveUpJourney(Node* page, const std::string& why) {
    log(why);
    page->run(call([] { Navigator::navigateBack(); }));
}

// It fades in at the lower right.
inline Controls::div* addCornerButton(Node* page, std::string_view picture, std::string_view selector,
                                      std::function<void()> clicked) {
    constexpr float Margin = 5, FadeSeconds = 2;
    const auto [width, height] = sizeOf(picture);
    const Point corner = onScreen(1, 0) + Point{-Margin - width / 2, Margin + height / 2};
    Controls::div* button = addButton(page, picture, corner, Node::Topmost, selector, std::move(clicked));
    Node* face = button->children().front();  // a button that runs an action of its own takes no taps
    face->setOpacity(0);
    face->run(fadeIn(FadeSeconds));
    return button;
}

// A film after which the sprite shows what it showed before.
inline Action interlude(std::string_view pattern, int frames, float secondsPerFrame, std::uint32_t loops = 1) {
    return animate(Utilities::numberedFrames(pattern, 1, frames), secondsPerFrame, loops, Afterwards::BringBackFirst);
}

}  // namespace WhApp::ActivityCommon
