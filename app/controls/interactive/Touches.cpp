/*
 * Adds tapping or dragging to a node through its touch listener. `onTap` and `onDrag` each put
 * their state into a shared object that the listener's handlers hold, so it lives as long as they
 * do. `press` decides whether a finger is taken, and the later handlers of that touch finish the
 * work. Dragging moves the node by the finger's steps and, on release, leaves it in place or sends
 * it home.
 */
#include "controls/interactive/Touches.h"

#include "common/Utilities.h"
#include "controls/interactive/PixelHitTest.h"
#include "controls/ui/PressFeedback.h"

namespace WhApp::Controls {

namespace {

bool isHit(const Node* node, const Touch& touch) {
    // The node's own flag says nothing of a hidden ancestor, so the whole chain is walked.
    for (const Node* above = node; above; above = above->parent())
        if (!above->isVisible()) return false;
    return node->containsWorldPoint(touch.location);
}

// So that a finger finds it again: its middle stays on the screen, and clear of the home button.
void keepInReach(Node* node) {
    const Point middle = node->worldBox().center();
    const Size screen = Utilities::getVisibleSize();
    Point to{std::clamp(middle.x, 0.f, screen.width), std::clamp(middle.y, 0.f, screen.height)};
    // The larger coordinate is raised, which is the shorter way out of the corner: (20, 30)
    // becomes (20, 46).
    if (std::max(to.x, to.y) < CornerButtonRoom) (to.x > to.y ? to.x : to.y) = CornerButtonRoom;
    const Node* parent = node->parent();
    // Both points go through the parent, so their difference is a shift in its units, whatever its
    // scale and wherever the node's anchor lies.
    node->setPosition(node->position() + parent->toLocal(to) - parent->toLocal(middle));
}

struct Tapping {
    Node* node;
    std::function<void()> tapped;
    Tap tap;
    int finger = NoFinger;  // the latest: a hand may rest on a large thing
    bool isSpent = false;

    bool isOpen() const { return !isSpent && (!tap.allowed || tap.allowed()); }
    void answer() {
        // Set before the callback, so that a tap arriving while it runs finds a `once` node
        // closed.
        isSpent = tap.once;
        tapped();
    }
    bool press(const Touch& touch) {
        if (!isOpen() || !isHit(node, touch)) return false;
        // A tap answered on the press stores no finger, so the later lift does nothing.
        if (tap.when == Tap::Pressed)
            answer();
        else
            finger = touch.id;
        return true;
    }
    bool letGo(const Touch& touch) { return touch.id == finger && std::exchange(finger, NoFinger) != NoFinger; }
    void lift(const Touch& touch) {
        // `letGo` comes first: the finger is freed even when the tap is no longer allowed.
        // `allowed` is asked again because its answer may have changed since the press.
        if (!letGo(touch) || !isOpen()) return;
        if (tap.when == Tap::ReleasedAnywhere || isHit(node, touch)) answer();
    }
};

struct Dragging {
    Node* node;
    Drag drag;
    int finger = NoFinger;
    bool isPlaced = false;
    Point home;
    int homeZ = 0;
    Run flight;

    bool press(const Touch& touch) {
        // A finger that lifted unheard, while the node was off stage, holds nothing.
        const bool isHeld = finger != touch.id && events().isDown(finger);
        if (isHeld || isPlaced || !isHit(node, touch) || (drag.allowed && !drag.allowed())) return false;
        if (drag.grips && !drag.grips(touch)) return false;
        // If an earlier finger was lost unheard, the node is still out of place and at its held z.
        // `home` and `homeZ` then keep their values, or the node would later return to the wrong
        // spot.
        if (std::exchange(finger, touch.id) == NoFinger) {
            if (flight.isDone()) home = node->position();  // caught on its way, it keeps its home
            homeZ = node->z();
        }
        flight.stop();
        if (drag.heldZ) node->setZ(*drag.heldZ);
        if (drag.began) drag.began(touch);
        return true;
    }
    void slide(const Touch& touch) {
        const Node* parent = node->parent();
        // Moving by the finger's step, not to its position, keeps the gripped spot under the
        // finger.
        if (!drag.follows || drag.follows())
            node->setPosition(node->position() + parent->toLocal(touch.location) -
                              parent->toLocal(touch.previousLocation));
        if (drag.moved) drag.moved(touch);
    }
    // `touch` is null for a cancelled touch, so `dropped` is not asked and the node counts as
    // missed.
    void lift(const Touch* touch) {
        finger = NoFinger;
        if (drag.heldZ) node->setZ(homeZ);
        if (drag.released) drag.released();
        isPlaced = touch && drag.dropped && drag.dropped(*touch);
        if (isPlaced) return;
        // The flight is kept so that a new press can stop it and catch the node midway.
        if (drag.goesHome && drag.homeSeconds > 0) flight = node->run(moveTo(drag.homeSeconds, home));
        if (drag.goesHome && drag.homeSeconds <= 0) node->setPosition(home);
        // Its owner may have taken it away or fixed it in the meantime.
        if (!drag.goesHome && node->parent() && (!drag.follows || drag.follows())) keepInReach(node);
        if (drag.missed) drag.missed();
    }
};

}  // namespace

void onTap(Node* node, std::function<void()> tapped, Tap tap) {
    if (!node) return;
    auto state = std::make_shared<Tapping>(Tapping{node, std::move(tapped), std::move(tap)});
    // `swallow` is read from the state, because `tap` has been moved into it.
    node->onTouch({.began = [state](const Touch& touch) { return state->press(touch); },
                   .ended = [state](const Touch& touch) { state->lift(touch); },
                   .cancelled = [state](const Touch& touch) { state->letGo(touch); },
                   .swallow = state->tap.swallow});
}

void onTapOnce(Node* node, std::function<void()> tapped) {
    onTap(node, std::move(tapped), {.once = true});
}

void onDrag(Node* node, Drag drag) {
    if (!node) return;
    auto state = std::make_shared<Dragging>(Dragging{node, std::move(drag)});
    node->onTouch({.began = [state](const Touch& touch) { return state->press(touch); },
                   .moved = [state](const Touch& touch) { state->slide(touch); },
                   .ended = [state](const Touch& touch) { state->lift(&touch); },
                   .cancelled = [state](const Touch&) { state->lift(nullptr); },
                   .swallow = state->drag.swallow});
}

std::function<bool(const Touch&)> byItsPicture(const Sprite* sprite) {
    // The sprite is held by a plain pointer and has to outlive the returned function.
    return [sprite](const Touch& touch) {
        return isOpaqueAt(Image::fromFile(sprite->texture()->path()), *sprite, sprite->toLocal(touch.location), 50);
    };
}

// A `dropped` already set in `drag` is replaced; its other functions stay in use.
void onDragTo(Node* piece, Node* target, std::function<void()> arrived, Drag drag) {
    // The target is held by the piece's listener, which ends when the piece goes.
    drag.dropped = [target = Ref<Node>(target), arrived = std::move(arrived)](const Touch& touch) {
        if (!target || !target->containsWorldPoint(touch.location)) return false;
        if (arrived) arrived();
        return true;
    };
    onDrag(piece, std::move(drag));
}

bool overlaps(const Node* a, const Node* b) {
    return a && b && a->isOnStage() && b->isOnStage() && a->worldBox().intersects(b->worldBox());
}

}  // namespace WhApp::Controls
