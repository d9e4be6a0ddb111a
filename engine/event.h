// Touches, keys and named events, and the listeners that hear them.
//
// Touches go to the front-most node first. One-by-one listeners come before all-at-once ones: a
// listener's `began` claims its finger by answering true, and with `swallow` on, a claimed finger
// reaches nobody else. A listener that is added while an event is being delivered misses that event.
#pragma once

#include "engine/geometry.h"
#include "engine/object.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Node;

struct Touch {
    int id = 0;
    Point location;          // in the world's points
    Point previousLocation;  // at the event before
    Point startLocation;     // where the finger came down

    Point delta() const { return location - previousLocation; }
};
using Touches = std::vector<Touch>;
enum class TouchPhase { Began, Moved, Ended, Cancelled };

struct OneTouch {                               // each finger for itself
    std::function<bool(const Touch&)> began{};  // none: claims nothing
    std::function<void(const Touch&)> moved{}, ended{}, cancelled{};
    bool swallow = false;
    // Hears a finger also when a node inside this one swallowed it, as a list must that is dragged by its
    // buttons. It can then take the finger for itself with `Events::seize`.
    bool watches = false;
};
struct AllTouches {  // every finger that is left over, as a list
    std::function<void(const Touches&)> began{}, moved{}, ended{}, cancelled{};
    bool takes = true;  // every finger that comes down on its node; else it tells which, by `Events::take`
};

struct KeyEvent {
    static constexpr int Back = 6;  // Escape on a desktop
    int code = 0;
    void stop() { stopped = true; }  // listeners further on don't hear it
    bool stopped = false;
};
struct Keys {
    std::function<void(KeyEvent&)> pressed{}, released{};
};

// A listener in service. It ends with its node, or with `remove`. Keep a `Ref` only to remove it early
// or to put it back.
class Listener : public Object {
public:
    enum class Kind { OneTouch, AllTouches, Keys, Named };

    void remove();              // hears nothing more, not even of fingers it has claimed
    void attachTo(Node* node);  // in service again, for this node; harmless when it is already
    bool isInService() const { return inService_; }
    void setSwallow(bool swallow) { oneTouch_.swallow = swallow; }

private:
    friend class Events;
    friend class Node;
    Listener() = default;

    Kind kind_ = Kind::Named;
    OneTouch oneTouch_;
    AllTouches allTouches_;
    Keys keys_;
    std::string name_;
    std::function<void(void*)> heard_;
    Node* node_ = nullptr;  // null for a fixed priority
    int priority_ = 0;
    bool inService_ = false;
    bool paused_ = false;
};

// The one dispatcher. Listeners that belong to a node are made by the node (`Node::onTouch` ...).
class Events {
public:
    // Keys and named events for listeners that belong to no node: the lower number hears first.
    Listener* onKey(int priority, Keys handlers);
    Listener* on(std::string_view name, int priority, std::function<void(void*)> heard);
    // Delivered at once, nested if need be, with a pointer of the sender's. Listeners of nodes come
    // after those with a negative priority and before those with a positive one.
    void send(std::string_view name, void* data = nullptr);
    void removeAll(std::string_view name);
    // For tests: the names of what was sent since the last call.
    std::vector<std::string> takeHistory();

    // Input from the window, or made by code. The touches of one call share their phase; places,
    // earlier places and starts are filled in from the finger's id.
    void touch(TouchPhase phase, Touches touches);
    void key(int code, bool pressed);
    // The finger belongs to this listener alone from now on; all others that heard of it hear `cancelled`.
    void seize(int finger, Listener* listener);
    bool isDown(int finger) const;
    bool isClaimedWithin(const Node* container, int finger) const;  // by a node inside it
    // Whether somebody outside of `asker` plays with the finger: has claimed it or, hearing all fingers, taken it.
    bool isTaken(int finger, const Node* asker) const;
    void take(int finger);
    // To be called where a page takes another's place within a scene. Nobody new hears of the fingers that are down
    // now, nor of an impatient second tap in the same place: they were meant for the page before.
    void dropFingers();
    // Fingers that are down now are forgotten; their listeners hear `cancelled`.
    void cancelTouches();
    void reset();  // forgets all listeners that belong to no node, too

private:
    friend class Listener;
    friend Events& events();
    Events();
    ~Events();
    struct State;
    State* state_;
};

Events& events();

}  // namespace engine
