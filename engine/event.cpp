/*
 * Keeps the fingers that are down and the listeners, and brings touches, keys and named events to
 * their handlers. A touch goes through `follow`, which notes its finger and fills in its places,
 * then through `deliver`, which lists the touch listeners front-most first and calls `offer` for a
 * new finger or `tellClaimants` for a known one, and `tellAll` while the finger is shared.
 * Handlers may remove listeners, seize fingers or send events in the middle of this. The loops
 * that call them therefore run over copies, and ask again before a call whether the listener still
 * counts.
 */
#include "engine/event.h"

#include "engine/history.h"
#include "engine/node.h"
#include "engine/stage.h"
#include "engine/touch_count.h"
#include "engine/transform.h"

#include <map>

namespace engine {

namespace {
constexpr float TapRoom = 10;  // a finger that goes no farther only taps
unsigned touchesSoFar = 0;
}  // namespace

unsigned touchCount() {
    return touchesSoFar;
}

struct Events::State {
    struct Finger {
        Point start;
        Point last;
        // Turned off by a swallowing claim, by `seize` and by `dropFingers`. Only a new `Began`
        // with the same id turns it on again.
        bool shared = true;  // false: only those who claimed it hear of it
        bool taken = false;  // by one who hears all fingers
    };
    struct Claim {
        int finger;
        Ref<Listener> listener;
        bool operator==(const Claim& o) const { return finger == o.finger && listener.get() == o.listener.get(); }
    };
    // A listener for touches, and its node as both were when the event came.
    struct Ear {
        float globalZ;
        Ref<Listener> listener;
        Ref<Node> node;
        // Asked right before a handler is called, not when the list is made: an earlier handler
        // may have removed or paused this listener, attached it to another node, or taken the node
        // off the stage.
        bool hears(Listener::Kind kind) const {
            return listener->kind_ == kind && listener->inService_ && !listener->paused_ &&
                   listener->node_ == node.get() && node->onStage_;
        }
    };
    std::map<int, Finger> fingers;
    struct Tap {
        Point place;
        // A negative time means that there was no tap, which `isTooLate` tests first.
        double seconds = -1;
    } lastTap, missedTap;  // of the second, the page that it touched has gone
    std::vector<Claim> claimed;
    std::vector<Ref<Listener>> keys;                                       // by priority
    // The transparent `std::less<>` lets `find` take a `string_view` without making a string of
    // it.
    std::map<std::string, std::vector<Ref<Listener>>, std::less<>> named;  // by priority
    History history;

    static std::vector<Ear> ears();  // the front-most first

    // The way of a touch: where it is noted; then who claims it hears it, and at last, unless it was swallowed, all.
    bool follow(TouchPhase phase, Touch& touch);  // false: nobody hears of it
    void deliver(TouchPhase phase, const Touch& touch);
    void offer(const Touch& touch, const std::vector<Ear>& ears);  // of a finger that comes down
    void tellClaimants(TouchPhase phase, const Touch& touch);
    void tellAll(TouchPhase phase, const Touch& touch, const std::vector<Ear>& ears);

    // Below a clipping list, only what shows can be touched.
    static bool reaches(const Node* node, Point world) {
        while (node && node->letsTouchThrough(world)) node = node->parent();
        // Null means that the climb got past the root, so every node on the way let the touch
        // through.
        return !node;
    }
    // An impatient second tap on what the first one has sent away.
    bool isTooLate(Point point) const {
        constexpr float SamePlace = 40;
        constexpr double Impatience = 0.5;
        // With a missed tap at (100, 100) at 3.0 seconds, a tap at (120, 100) at 3.3 is refused,
        // being 20 points and 0.3 seconds away. At 3.5 seconds it is accepted again.
        return missedTap.seconds >= 0 && point.distanceTo(missedTap.place) < SamePlace &&
               stage().seconds() - missedTap.seconds < Impatience;
    }
    bool claims(Listener* listener, int finger) const {
        return std::find(claimed.begin(), claimed.end(), Claim{finger, listener}) != claimed.end();
    }

    // Needs a list that is sorted already and a listener whose priority is set. `upper_bound` puts
    // it behind its equals, so those of one priority hear in the order they came: a new 0 in -1,
    // 0, 5 goes right before the 5.
    static void insert(std::vector<Ref<Listener>>& list, Listener* listener) {
        auto place = std::upper_bound(list.begin(), list.end(), listener->priority_,
                                      [](int priority, const auto& other) { return priority < other->priority_; });
        list.insert(place, Ref<Listener>(listener));
    }
};

Events::Events() : state_(new State) {}
Events::~Events() {
    delete state_;
}

Events& events() {
    // Never deleted, so listeners that are removed while the process ends still find the state.
    static auto* instance = new Events;
    return *instance;
}

// --- listeners

void Listener::remove() {
    if (!inService_) return;
    // The lists below may hold the last references. Without this one the listener could be
    // destroyed halfway through its own method.
    Ref<Listener> hold = this;
    // Comes first, so that a delivery running over a copy of a list skips this listener from now
    // on.
    inService_ = false;
    auto& state = *events().state_;
    auto isThis = [this](const auto& listener) { return listener.get() == this; };
    if (node_) std::erase_if(node_->listeners_, isThis);
    if (kind_ == Kind::Keys) std::erase_if(state.keys, isThis);
    if (kind_ == Kind::Named)
        if (auto it = state.named.find(name_); it != state.named.end()) {
            std::erase_if(it->second, isThis);
            if (it->second.empty()) state.named.erase(it);
        }
    std::erase_if(state.claimed, [this](const auto& claim) { return claim.listener.get() == this; });
    node_ = nullptr;
}

void Listener::attachTo(Node* node) {
    // Returning here keeps the listener's place among its node's listeners, and also its pause if
    // it has one.
    if (inService_ && node_ == node) return;
    Ref<Listener> hold = this;
    remove();
    node_ = node;
    inService_ = true;
    paused_ = false;
    node->listeners_.push_back(hold);
    // A named listener stands in two lists: its node's, which it is removed with, and the one by
    // name, which `send` goes through.
    if (kind_ == Kind::Named) Events::State::insert(events().state_->named[name_], this);
}

Listener* Node::onTouch(OneTouch handlers) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->kind_ = Listener::Kind::OneTouch;
    listener->oneTouch_ = std::move(handlers);
    listener->attachTo(this);
    // The node's list keeps the listener alive once the local reference is gone, so the plain
    // pointer is good until the listener is removed.
    return listener;
}

Listener* Node::onTouches(AllTouches handlers) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->kind_ = Listener::Kind::AllTouches;
    listener->allTouches_ = std::move(handlers);
    listener->attachTo(this);
    return listener;
}

// The kind stays `Named` and the priority 0, the defaults of a new listener.
Listener* Node::on(std::string_view event, std::function<void(void*)> heard) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->name_ = event;
    listener->heard_ = std::move(heard);
    listener->attachTo(this);
    return listener;
}

void Node::pauseListeners() {
    // Named listeners are left out: they go on hearing while their node is paused.
    for (auto& listener : listeners_) listener->paused_ = listener->kind_ != Listener::Kind::Named;
}

void Node::resumeListeners() {
    for (auto& listener : listeners_) listener->paused_ = false;
}

bool Node::hearsTouches() const {
    return std::ranges::any_of(listeners_, [](const auto& listener) {
        return listener->kind_ != Listener::Kind::Named && !listener->paused_;
    });
}

void Node::removeListeners() {
    // Goes over a copy, because `remove` erases from `listeners_`.
    for (auto& listener : std::vector(listeners_)) listener->remove();
}

Listener* Events::onKey(int priority, Keys handlers) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->kind_ = Listener::Kind::Keys;
    listener->keys_ = std::move(handlers);
    listener->priority_ = priority;
    // Done here because `attachTo` isn't used. The node stays null, and by that `reset` finds the
    // listener.
    listener->inService_ = true;
    State::insert(state_->keys, listener);
    return listener;
}

Listener* Events::on(std::string_view name, int priority, std::function<void(void*)> heard) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->name_ = name;
    listener->heard_ = std::move(heard);
    listener->priority_ = priority;
    listener->inService_ = true;
    State::insert(state_->named[listener->name_], listener);
    return listener;
}

// --- named events and keys

void Events::send(std::string_view name, void* data) {
    // Noted before the lookup, so the history also has events that nobody listens to.
    state_->history.add(std::string(name));
    auto it = state_->named.find(name);
    if (it == state_->named.end()) return;
    // The copy holds references, so a handler may remove any listener, or send the same event
    // again, without upsetting this loop. Listeners added meanwhile aren't in it.
    for (const auto& listener : std::vector(it->second)) {
        if (!listener->inService_ || (listener->node_ && !listener->node_->onStage_)) continue;
        // A handler may let go of its own node; this keeps the node until the handler is done.
        Ref<Node> hold = listener->node_;
        if (listener->heard_) listener->heard_(data);
    }
}

std::vector<std::string> Events::takeHistory() {
    return state_->history.take();
}

void Events::removeAll(std::string_view name) {
    auto it = state_->named.find(name);
    if (it == state_->named.end()) return;
    // The copy is needed: `remove` erases from this list and drops the map's entry with the last
    // listener, which leaves `it` invalid.
    for (const auto& listener : std::vector(it->second)) listener->remove();
}

void Events::key(int code, bool pressed) {
    if (stage().isChangingScene()) return;
    KeyEvent event;
    event.code = code;
    for (const auto& listener : std::vector(state_->keys)) {
        auto& handler = pressed ? listener->keys_.pressed : listener->keys_.released;
        if (listener->inService_ && handler) handler(event);
        // All handlers get the same event object, so a `stop` in one is seen here and ends the
        // round.
        if (event.stopped) return;
    }
}

// --- touches

namespace {

// A node counts as inside itself. A null node or a null container gives false.
bool isInside(const Node* node, const Node* container) {
    while (node && node != container) node = node->parent();
    return node;
}

// Runs what a listener does in a phase, if anything. Its node lives on meanwhile.
void tell(const auto& handlers, TouchPhase phase, const auto& touches, Ref<Node> node) {
    (void)node;
    // What is neither `Moved` nor `Ended` is treated as cancelled, so `Began` must not come here;
    // `offer` and `tellAll` call `began` themselves.
    const auto& handler = phase == TouchPhase::Moved   ? handlers.moved
                          : phase == TouchPhase::Ended ? handlers.ended
                                                       : handlers.cancelled;
    if (handler) handler(touches);
}

}  // namespace

// Collects from back to front, then reverses. A node's children below zero come first, then its
// own listeners, then its other children, which relies on `children_` being sorted by z. The
// node's listeners go in backwards so that the reversal restores their order: listeners A and B
// and a child's C are collected as B, A, C and end as C, A, B.
std::vector<Events::State::Ear> Events::State::ears() {
    std::vector<Ear> ears;
    auto collect = [&ears](auto& self, Node* node) -> void {
        auto next = node->children_.begin();
        for (; next != node->children_.end() && (*next)->z_ < 0; ++next) self(self, *next);
        for (auto it = node->listeners_.rbegin(); it != node->listeners_.rend(); ++it)
            if ((*it)->kind_ != Listener::Kind::Named) ears.push_back({node->globalZ_, *it, node});
        for (; next != node->children_.end(); ++next) self(self, *next);
    };
    if (Node* scene = stage().scene()) collect(collect, scene);
    // Must be stable: nodes of equal global z keep the order of the tree.
    std::stable_sort(ears.begin(), ears.end(), [](const Ear& a, const Ear& b) { return a.globalZ < b.globalZ; });
    std::reverse(ears.begin(), ears.end());
    return ears;
}

// Makes no claim for `listener`. It goes on hearing the finger only by a claim of its own, made
// when its `began` answers true.
void Events::seize(int id, Listener* listener) {
    auto finger = state_->fingers.find(id);
    if (finger == state_->fingers.end()) return;
    // Both places are the last known one, so those who hear `cancelled` see a delta of zero.
    Touch touch{id, finger->second.last, finger->second.last, finger->second.start};
    bool wasShared = std::exchange(finger->second.shared, false);
    // The claim is erased before its owner is told. `std::erase` gives 0 when an earlier handler
    // has already ended that claim, and then nobody is told twice.
    for (const auto& claim : std::vector(state_->claimed))
        if (claim.finger == id && claim.listener.get() != listener && std::erase(state_->claimed, claim))
            tell(claim.listener->oneTouch_, TouchPhase::Cancelled, touch, claim.listener->node_);
    // Listeners for all touches are told only by the call that ends the sharing, not by a second
    // `seize`.
    if (!wasShared) return;
    for (const auto& ear : state_->ears())
        if (ear.hears(Listener::Kind::AllTouches))
            tell(ear.listener->allTouches_, TouchPhase::Cancelled, Touches{touch}, ear.node);
}

bool Events::isDown(int finger) const {
    return state_->fingers.contains(finger);
}

bool Events::isClaimedWithin(const Node* container, int finger) const {
    return std::any_of(state_->claimed.begin(), state_->claimed.end(), [=](const auto& claim) {
        // `isInside` counts the container itself, hence the extra test.
        return claim.finger == finger && claim.listener->node_ != container &&
               isInside(claim.listener->node_, container);
    });
}

bool Events::isTaken(int id, const Node* asker) const {
    const auto finger = state_->fingers.find(id);
    // The mark doesn't say who took the finger, so it also counts when the asker did. Claims count
    // only from outside the asker.
    if (finger != state_->fingers.end() && finger->second.taken) return true;
    return std::any_of(state_->claimed.begin(), state_->claimed.end(), [=](const auto& claim) {
        return claim.finger == id && !isInside(claim.listener->node_, asker);
    });
}

void Events::take(int id) {
    const auto finger = state_->fingers.find(id);
    if (finger != state_->fingers.end()) finger->second.taken = true;
}

void Events::touch(TouchPhase phase, Touches touches) {
    for (Touch& touch : touches) {
        const bool isLeaving = stage().isChangingScene();
        if (isLeaving && (phase == TouchPhase::Began || phase == TouchPhase::Moved)) continue;
        // While the scene changes, an ending finger still gets this far, as a cancelled one.
        // Otherwise its entry and its claims would stay behind.
        if (state_->follow(phase, touch)) state_->deliver(isLeaving ? TouchPhase::Cancelled : phase, touch);
    }
}

bool Events::State::follow(TouchPhase phase, Touch& touch) {
    if (phase == TouchPhase::Began) {
        // No finger is noted for a refused tap, so its later moves and its end find none below and
        // are dropped too.
        if (isTooLate(touch.location)) return false;
        lastTap = {touch.location, stage().seconds()};
        fingers[touch.id] = {touch.location, touch.location};
    }
    const auto finger = fingers.find(touch.id);
    if (finger == fingers.end()) return false;
    touch.startLocation = finger->second.start;
    touch.previousLocation = std::exchange(finger->second.last, touch.location);
    // Adds one for each finger that comes down and one for each later event more than 10 points
    // from the start. Down at (0, 0), moved to (6, 0), (12, 0) and (20, 0) and lifted there makes
    // 1 + 0 + 1 + 1 + 1 = 4; a plain tap makes 1.
    touchesSoFar += phase == TouchPhase::Began || touch.location.distanceTo(touch.startLocation) > TapRoom;
    return true;
}

void Events::State::deliver(TouchPhase phase, const Touch& touch) {
    // Who listens, front-most first, as things are now: what is added meanwhile misses this event.
    const auto ears = this->ears();
    if (phase == TouchPhase::Began)
        offer(touch, ears);
    else
        tellClaimants(phase, touch);
    // Looked up only now, because the handlers above may have seized the finger or cancelled all
    // touches.
    const auto finger = fingers.find(touch.id);
    if (finger != fingers.end() && finger->second.shared) tellAll(phase, touch, ears);
    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled) {
        // Forgotten last, so that `isDown` and the claims still hold while handlers hear of the
        // end.
        fingers.erase(touch.id);
        std::erase_if(claimed, [&](const Claim& claim) { return claim.finger == touch.id; });
    }
}

void Events::State::offer(const Touch& touch, const std::vector<Ear>& ears) {
    const Node* swallower = nullptr;
    for (const Ear& ear : ears) {
        const OneTouch& handlers = ear.listener->oneTouch_;
        if (!ear.hears(Listener::Kind::OneTouch) || !handlers.began) continue;
        // After a swallow only watchers around the swallower are asked. When a button in a list
        // swallows, the watching list still gets its turn, but a node behind the list doesn't.
        if (swallower && !(handlers.watches && isInside(swallower, ear.node))) continue;
        if (!ear.node->toWorldTransform().isInvertible() || !reaches(ear.node, touch.location)) continue;
        if (!handlers.began(touch)) continue;
        // `began` may have removed its own listener, which must not get a claim then.
        if (ear.listener->inService_ && !claims(ear.listener, touch.id)) claimed.push_back({touch.id, ear.listener});
        // Read after `began`, so a handler can still decide with `setSwallow`. The first swallower
        // stays, even if a watcher around it swallows as well.
        if (handlers.swallow && !swallower) swallower = ear.node;
    }
    if (const auto finger = fingers.find(touch.id); swallower && finger != fingers.end()) finger->second.shared = false;
}

void Events::State::tellClaimants(TouchPhase phase, const Touch& touch) {
    for (const Claim& claim : std::vector(claimed)) {
        // The second test skips claims that a handler earlier in this round has ended.
        if (claim.finger != touch.id || !claims(claim.listener, touch.id)) continue;
        // Who doesn't listen at the moment only has to know that the finger is up.
        const Listener& listener = *claim.listener;
        const bool listens = !listener.paused_ && listener.node_->onStage_;
        if (listens || phase != TouchPhase::Moved)
            tell(listener.oneTouch_, listens ? phase : TouchPhase::Cancelled, touch, listener.node_);
    }
}

void Events::State::tellAll(TouchPhase phase, const Touch& touch, const std::vector<Ear>& ears) {
    for (const Ear& ear : ears) {
        if (!ear.hears(Listener::Kind::AllTouches)) continue;
        const AllTouches& handlers = ear.listener->allTouches_;
        if (phase != TouchPhase::Began) {
            tell(handlers, phase, Touches{touch}, ear.node);
            continue;
        }
        // Marked before `began` runs, so that handler and those after it already find the finger
        // taken.
        if (handlers.takes && ear.node->containsWorldPoint(touch.location)) events().take(touch.id);
        if (handlers.began) handlers.began({touch});
    }
}

// Existing claims stay, so their owners hear the fingers to the end. The wait for a second tap
// counts from the last tap, not from this call: after a tap at 2.0 seconds and a call at 2.4, the
// place is free again at 2.5.
void Events::dropFingers() {
    for (auto& [id, finger] : state_->fingers) finger.shared = false;
    state_->missedTap = state_->lastTap;
}

void Events::reset() {
    // Comes before the removal, so that the listeners still hear `cancelled`.
    cancelTouches();
    std::vector<Ref<Listener>> listeners = state_->keys;
    for (const auto& [name, heard] : state_->named)
        std::ranges::copy_if(heard, std::back_inserter(listeners), [](const auto& each) { return !each->node_; });
    for (const auto& listener : listeners) listener->remove();
}

void Events::cancelTouches() {
    state_->lastTap = state_->missedTap = {};
    Touches touches;
    // Copied out first, since `touch` erases each finger as it ends.
    for (const auto& [id, finger] : state_->fingers) touches.push_back({id, finger.last, finger.last, finger.start});
    touch(TouchPhase::Cancelled, std::move(touches));
}

}  // namespace engine
