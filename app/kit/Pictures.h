// Pictures on the screen in one call: plain, as a button, as a film.
#pragma once

#include "controls/ui/div.h"

namespace WhApp::Controls {

// Fills "{0}", "{1}" ... with texts and numbers; places beyond them stay.  filled("{0}/{1}.png", "daisy", 3)
std::string filledWith(std::string_view pattern, const std::vector<std::string>& values);
template <class... Values>
std::string filled(std::string_view pattern, const Values&... values) {
    [[maybe_unused]] auto text = [](const auto& value) {
        if constexpr (std::is_integral_v<std::decay_t<decltype(value)>>)
            return std::to_string(value);
        else
            return std::string(value);
    };
    return filledWith(pattern, {text(values)...});
}

// --- places
Size sizeOf(std::string_view picture);
Point shareOf(const Node* parent, float x, float y);  // (0.5, 0.5) is its middle
Point onScreen(float x, float y);                     // the same of the screen
Point shifted(Point point);                           // from a layout 568 wide to the middle of this screen
void displace(Node* node, Point way);                 // at once, from where it is
// Likewise, by shares of its own size: (0, 0.5) stands it on the point where its middle was.
void nudge(Node* picture, float x, float y);
void scaleToFit(Node* node, Size room);                          // as large as fits, in its own proportions
void letAppear(Node* node, float fadeSeconds, float after = 0);  // from nothing
// An empty node as large as the screen, for things that come, move or go together.
Node* addScreenNode(Node* parent, int z, std::string_view selector = {});

// --- pictures. One that is missing, or an empty path, leaves an empty sprite, so the answer is never null.
Sprite* addPicture(Node* parent, std::string_view path, Point at, int z = 0, std::string_view selector = {});
Sprite* addPictureInCenter(Node* parent, std::string_view path, int z = 0, std::string_view selector = {});
// Below `root`, by its selector. Null when there is none, or when it is no sprite.
Sprite* findSprite(const Node* root, std::string_view selector);

// The node in the middle of a `div` of its size, which takes the clicks and passes its opacity on.
div* createButton(Node* picture, std::function<void()> clicked, DivTouchEffect effect = DivTouchEffect::Button);
div* addButton(Node* parent, std::string_view path, Point at, int z, std::string_view selector,
               std::function<void()> clicked, DivTouchEffect effect = DivTouchEffect::Button);
// Side by side, in a box as high as the tallest.
div* createRow(const std::vector<Node*>& things, float gap = 0);
// The picture in the middle of a box, smaller than it is if need be.
div* createSlot(std::string_view path, Size room);
// It fades in at the lower right of the screen.
div* addCornerButton(Node* parent, std::string_view path, int z, std::string_view selector,
                     std::function<void()> clicked);

// --- films: pictures whose numbers stand in place of the pattern's "{0}". The last one stays.
// From `first` to `last`, also backwards:  dog->run(forever(film("dog/{0}.png", 1, 8, 0.2f)));
Action film(std::string_view pattern, int first, int last, float secondsPerFrame, std::uint32_t loops = 1);
Action film(std::string_view pattern, const std::vector<int>& numbers, float secondsPerFrame, std::uint32_t loops = 1);
// A film after which the sprite shows again what it showed before.
Action interlude(std::string_view pattern, int first, int last, float secondsPerFrame, std::uint32_t loops = 1);
// Shows the first at once and goes round for ever, in place of the sprite's last loop.
void loopFilm(Sprite* sprite, std::string_view pattern, int first, int last, float secondsPerFrame);
// By the number of frames, run at once beside the node's other actions. A null node shows nothing.
Run executeFrameAnimation(Node* node, std::string_view pattern, int frameCount, int repeatCount, float delayPerFrame,
                          int firstIndex);
void preloadFilm(std::string_view pattern, int first, int last);  // in the background

}  // namespace WhApp::Controls
