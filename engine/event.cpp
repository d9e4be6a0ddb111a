#include "engine/event.h"

#include "engine/node.h"
#include "engine/stage.h"
#include "engine/transform.h"

#include <deque>
#include <map>

namespace engine {

struct Events::State {
    struct Finger {
        Point start;
        Point last;
        bool dropped = false;  // claimed by somebody who is gone: nobody else hears of it
    };
    struct Claim {
        int finger;
        Ref<Listener> listener;
    };
    std::map<int, Finger> fingers;
    std::vector<Claim> claims;
    std::vector<Ref<Listener>> keys;                                       // by priority
    std::map<std::string, std::vector<Ref<Listener>>, std::less<>> named;  // by priority
    static constexpr std::size_t KeptHistory = 1000;
    std::deque<std::string> history;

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
    static auto* instance = new Events;
    return *instance;
}

// --- listeners

void Listener::remove() {
    if (!inService_) return;
    Ref<Listener> hold = this;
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
    std::erase_if(state.claims, [&](const auto& claim) {
        if (claim.listener.get() != this) return false;
        if (oneTouch_.swallow) state.fingers[claim.finger].dropped = true;
        return true;
    });
    node_ = nullptr;
}

void Listener::attachTo(Node* node) {
    if (inService_ && node_ == node) return;
    Ref<Listener> hold = this;
    remove();
    node_ = node;
    inService_ = true;
    paused_ = false;
    node->listeners_.push_back(hold);
    if (kind_ == Kind::Named) Events::State::insert(events().state_->named[name_], this);
}

Listener* Node::onTouch(OneTouch handlers) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->kind_ = Listener::Kind::OneTouch;
    listener->oneTouch_ = std::move(handlers);
    listener->attachTo(this);
    return listener;
}

Listener* Node::onTouches(AllTouches handlers) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->kind_ = Listener::Kind::AllTouches;
    listener->allTouches_ = std::move(handlers);
    listener->attachTo(this);
    return listener;
}

Listener* Node::on(std::string_view event, std::function<void(void*)> heard) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->name_ = event;
    listener->heard_ = std::move(heard);
    listener->attachTo(this);
    return listener;
}

void Node::pauseListeners() {
    for (auto& listener : listeners_) listener->paused_ = listener->kind_ != Listener::Kind::Named;
}

void Node::resumeListeners() {
    for (auto& listener : listeners_) listener->paused_ = false;
}

void Node::removeListeners() {
    for (auto& listener : std::vector(listeners_)) listener->remove();
}

Listener* Events::onKey(int priority, Keys handlers) {
    auto listener = Ref<Listener>::adopt(new Listener);
    listener->kind_ = Listener::Kind::Keys;
    listener->keys_ = std::move(handlers);
    listener->priority_ = priority;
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
    state_->history.emplace_back(name);
    if (state_->history.size() > State::KeptHistory) state_->history.pop_front();
    auto it = state_->named.find(name);
    if (it == state_->named.end()) return;
    for (const auto& listener : std::vector(it->second)) {
        if (!listener->inService_ || (listener->node_ && !listener->node_->onStage_)) continue;
        Ref<Node> hold = listener->node_;
        if (listener->heard_) listener->heard_(data);
    }
}

std::vector<std::string> Events::takeHistory() {
    std::vector<std::string> taken(state_->history.begin(), state_->history.end());
    state_->history.clear();
    return taken;
}

void Events::removeAll(std::string_view name) {
    auto it = state_->named.find(name);
    if (it == state_->named.end()) return;
    for (const auto& listener : std::vector(it->second)) listener->remove();
}

void Events::key(int code, bool pressed) {
    KeyEvent event;
    event.code = code;
    for (const auto& listener : std::vector(state_->keys)) {
        auto& handler = pressed ? listener->keys_.pressed : listener->keys_.released;
        if (listener->inService_ && handler) handler(event);
        if (event.stopped) return;
    }
}

// --- touches

namespace {

struct Ear {
    float globalZ;
    Ref<Listener> listener;
    Ref<Node> node;
};

// Below a clipping list, only what shows can be touched.
bool reaches(const Node* node, Point world, auto letsThrough) {
    for (; node; node = node->parent())
        if (!letsThrough(node, world)) return false;
    return true;
}

bool isInside(const Node* node, const Node* container) {
    while (node && node != container) node = node->parent();
    return node;
}

}  // namespace

void Events::seize(int finger, Listener* listener) {
    Touch touch{finger};
    if (auto it = state_->fingers.find(finger); it != state_->fingers.end())
        touch = {finger, it->second.last, it->second.last, it->second.start};
    for (const auto& claim : std::vector(state_->claims)) {
        if (claim.finger != finger || claim.listener.get() == listener || !claim.listener->inService_) continue;
        std::erase_if(state_->claims, [&](const auto& other) {
            return other.finger == finger && other.listener.get() == claim.listener.get();
        });
        Ref<Node> hold = claim.listener->node_;
        if (claim.listener->oneTouch_.cancelled) claim.listener->oneTouch_.cancelled(touch);
    }
    state_->fingers[finger].dropped = true;
}

void Events::touch(TouchPhase phase, Touches touches) {
    auto& fingers = state_->fingers;
    std::erase_if(touches, [&](Touch& touch) {
        if (phase == TouchPhase::Began) fingers[touch.id] = {touch.location, touch.location};
        auto finger = fingers.find(touch.id);
        if (finger == fingers.end()) return true;
        touch.startLocation = finger->second.start;
        touch.previousLocation = std::exchange(finger->second.last, touch.location);
        return false;
    });
    if (touches.empty()) return;

    // Who listens, front-most first, as things are now: what is added meanwhile misses this event.
    std::vector<Ear> ears;
    auto collect = [&ears](auto& self, Node* node) -> void {
        auto next = node->children_.begin();
        for (; next != node->children_.end() && (*next)->z_ < 0; ++next) self(self, *next);
        for (auto it = node->listeners_.rbegin(); it != node->listeners_.rend(); ++it)
            if ((*it)->kind_ != Listener::Kind::Named) ears.push_back({node->globalZ_, *it, node});
        for (; next != node->children_.end(); ++next) self(self, *next);
    };
    Ref<Node> scene = stage().scene();
    if (scene) collect(collect, scene);
    std::stable_sort(ears.begin(), ears.end(), [](const Ear& a, const Ear& b) { return a.globalZ < b.globalZ; });
    std::reverse(ears.begin(), ears.end());

    auto hears = [](const Ear& ear, Listener::Kind kind) {
        return ear.listener->kind_ == kind && ear.listener->inService_ && !ear.listener->paused_ &&
               ear.listener->node_ == ear.node && ear.node->onStage_;
    };
    auto letsThrough = [](const Node* node, Point world) { return node->letsTouchThrough(world); };

    Touches left;
    for (const Touch& touch : touches) {
        bool swallowed = false;
        if (phase == TouchPhase::Began) {
            const Node* swallower = nullptr;
            for (const Ear& ear : ears) {
                auto& handlers = ear.listener->oneTouch_;
                if (!hears(ear, Listener::Kind::OneTouch) || !handlers.began) continue;
                if (swallower && !(handlers.watches && isInside(swallower, ear.node))) continue;
                if (!ear.node->toWorldTransform().isInvertible() || !reaches(ear.node, touch.location, letsThrough))
                    continue;
                if (!handlers.began(touch)) continue;
                if (ear.listener->inService_)
                    state_->claims.push_back({touch.id, ear.listener});
                else if (handlers.swallow)
                    fingers[touch.id].dropped = true;
                if (handlers.swallow && !swallower) swallower = ear.node;
            }
            swallowed = swallower;
        } else {
            for (const auto& claim : std::vector(state_->claims)) {
                if (claim.finger != touch.id || !claim.listener->inService_ || claim.listener->paused_) continue;
                bool stillClaims = std::any_of(state_->claims.begin(), state_->claims.end(), [&](const auto& now) {
                    return now.finger == touch.id && now.listener.get() == claim.listener.get();
                });
                if (!stillClaims) continue;
                auto& handlers = claim.listener->oneTouch_;
                Ref<Node> hold = claim.listener->node_;
                swallowed |= handlers.swallow;
                auto& handler = phase == TouchPhase::Moved   ? handlers.moved
                                : phase == TouchPhase::Ended ? handlers.ended
                                                             : handlers.cancelled;
                if (handler) handler(touch);
            }
        }
        if (!swallowed && !fingers[touch.id].dropped) left.push_back(touch);
    }

    for (const Ear& ear : ears) {
        if (left.empty()) break;
        if (!hears(ear, Listener::Kind::AllTouches)) continue;
        auto& handlers = ear.listener->allTouches_;
        auto& handler = phase == TouchPhase::Began   ? handlers.began
                        : phase == TouchPhase::Moved ? handlers.moved
                        : phase == TouchPhase::Ended ? handlers.ended
                                                     : handlers.cancelled;
        if (handler) handler(left);
    }

    if (phase == TouchPhase::Ended || phase == TouchPhase::Cancelled)
        for (const Touch& touch : touches) {
            fingers.erase(touch.id);
            std::erase_if(state_->claims, [&](const auto& claim) { return claim.finger == touch.id; });
        }
}

void Events::cancelTouches() {
    Touches touches;
    for (const auto& [id, finger] : state_->fingers) touches.push_back({id, finger.last, finger.last, finger.start});
    touch(TouchPhase::Cancelled, std::move(touches));
}

}  // namespace engine
