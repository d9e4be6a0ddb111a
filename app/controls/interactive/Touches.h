// Any node as a thing to tap or to drag. It is hit where it is seen, by one finger at a time, and not while it or a
// node above it is hidden. A cancelled touch is a release that hit nothing. `removeListeners` ends either.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

// The room that home, next and the hint take in the corners of the screen, from either edge. Nothing to be touched lies
// there.
inline constexpr float CornerButtonRoom = 46;

struct Tap {
    enum When { Released, ReleasedAnywhere, Pressed };
    When when = Released;  // `Released`: on the node
    bool once = false;
    bool swallow = true;
    std::function<bool()> allowed;  // none: always
};
void onTap(Node* node, std::function<void()> tapped, Tap tap = {});
void onTapOnce(Node* node, std::function<void()> tapped);

// The node follows the finger. Each of the functions may be left out.
struct Drag {
    std::function<bool()> allowed;
    std::function<bool(const Touch&)> grips;  // none: wherever the node is seen
    std::function<bool()> follows;            // none: always
    std::function<void(const Touch&)> began;
    std::function<void(const Touch&)> moved;  // after the node has followed
    std::function<void()> released;           // before it is judged, and also when the touch was cancelled
    // True: the node has found its place; it stays there and can't be dragged again. Otherwise it goes home.
    std::function<bool(const Touch&)> dropped;
    std::function<void()> missed;  // as it sets out for home, which is where it was picked up
    float homeSeconds = 0;
    bool goesHome = true;
    std::optional<int> heldZ;  // while it is held
    bool swallow = true;
};
void onDrag(Node* node, Drag drag);
// For `grips`: a sprite is picked up by its picture, and not by the clear corners around it.
std::function<bool(const Touch&)> byItsPicture(const Sprite* sprite);
// The usual one: a piece that is let go with the finger on its target.
void onDragTo(Node* piece, Node* target, std::function<void()> arrived, Drag drag = {});

bool overlaps(const Node* a, const Node* b);  // as they are seen, whatever their parents; false for null

}  // namespace WhApp::Controls
