#include "engine/node.h"

#include "engine/renderer.h"
#include "engine/scene.h"
#include "engine/schedule.h"
#include "engine/system.h"
#include "engine/transform.h"

#include <numbers>

namespace engine {

Node* Node::create() {
    return make<Node>();
}

Node::Node() = default;

Node::~Node() {
    endEverything();
    for (Node* child : children_) {
        child->parent_ = nullptr;
        child->release();
    }
}

bool Node::init() {
    return true;
}

void Node::dying() {
    if (left_) return;
    left_ = true;
    leave();
}

void Node::leave() {}

void Node::update(float) {}

void Node::wantUpdates(bool want) {
    // No text key can be equal to this one.
    static constexpr std::string_view key("\0update", 7);
    if (want)
        everyStep(key, [this](float seconds) { update(seconds); });
    else
        unschedule(key);
}

void Node::cleanup() {
    stopActions();
    unscheduleAll();
    for (const auto& child : children()) child->cleanup();
}

// --- tree

void Node::add(Node* child) {
    add(child, child ? child->z_ : 0);
}

void Node::add(Node* child, int z) {
    if (!child) return log("a missing node can't be added");
    for (const Node* above = this; above; above = above->parent_)
        if (above == child) return log("a node can't be added below itself");
    child->retain();
    if (child->parent_) child->detach();
    child->z_ = z;
    child->parent_ = this;
    putInOrder(child);
    if (onStage_) child->enterStage();
}

void Node::putInOrder(Node* child) {
    auto before = [](const Node* a, const Node* b) { return a->z_ < b->z_; };
    children_.insert(std::upper_bound(children_.begin(), children_.end(), child, before), child);
}

void Node::add(Node* child, int z, int tag) {
    if (child) child->setTag(tag);
    add(child, z);
}

void Node::add(Node* child, int z, std::string_view name) {
    if (child) child->setName(name);
    add(child, z);
}

void Node::takeOff(Node* child) {
    auto it = std::find(children_.begin(), children_.end(), child);
    if (it == children_.end()) return;
    children_.erase(it);
    child->parent_ = nullptr;
    child->autorelease();  // a callback may remove its own node and go on
}

void Node::remove() {
    Ref<Node> hold = this;
    leaveForGood();
    if (parent_) parent_->takeOff(this);
}

void Node::detach() {
    Ref<Node> hold = this;
    exitStage();
    if (parent_) parent_->takeOff(this);
}

void Node::removeChildren() {
    for (const auto& child : children())
        if (child->parent_ == this) child->remove();
}

void Node::removeChild(int tag) {
    if (Node* found = child(tag)) found->remove();
}

void Node::removeChild(std::string_view name) {
    if (Node* found = child(name)) found->remove();
}

void Node::moveOver(Node* newParent, int z) {
    Ref<Node> hold = this;
    Point world = worldPosition();
    detach();
    setPosition(newParent->toLocal(world));
    newParent->add(this, z);
}

std::vector<Ref<Node>> Node::children() const {
    return {children_.begin(), children_.end()};
}

Node* Node::child(int tag) const {
    for (Node* child : children_)
        if (child->tag_ == tag) return child;
    return nullptr;
}

Node* Node::child(std::string_view name) const {
    for (Node* child : children_)
        if (child->name_ == name) return child;
    return nullptr;
}

Scene* Node::scene() const {
    const Node* root = this;
    while (root->parent_) root = root->parent_;
    return dynamic_cast<Scene*>(const_cast<Node*>(root));
}

// --- on and off the stage

void Node::enterStage() {
    if (onStage_) return;
    Ref<Node> hold = this;
    Node* parent = parent_;
    // What was started before counts from the next step on.
    for (auto& run : runs_)
        if (!run->begun) run->since = schedule().step;
    for (auto& timer : timers_)
        if (!timer->begun) timer->since = schedule().step;
    onEnter();
    // An override may leave the base version out, or take its node off again.
    if (!onStage_ && parent_ == parent && (!parent || parent->onStage_)) Node::onEnter();
    if (onStage_ && !std::exchange(hasEntered_, true)) onFirstEnter();
}

void Node::onFirstEnter() {}

void Node::onEnter() {
    if (onStage_) return;
    onStage_ = true;
    for (const auto& child : children())
        if (child->parent_ == this && onStage_) child->enterStage();
}

void Node::exitStage() {
    if (!onStage_) return;
    onStage_ = false;
    for (const auto& child : children()) child->exitStage();
}

void Node::leaveForGood() {
    auto tell = [](auto& self, Node& node) -> void {
        node.dying();
        for (const auto& child : node.children()) self(self, *child);
    };
    tell(tell, *this);
    cleanup();
    exitStage();
    endEverything();
}

void Node::endEverything() {
    stopActions();
    unscheduleAll();
    removeListeners();
    for (Node* child : children_) child->endEverything();
}

// --- place

void Node::setPosition(Point position) {
    position_ = position;
}
void Node::setAnchor(Point anchor) {
    anchor_ = anchor;
}
void Node::setAnchorCounts(bool counts) {
    anchorCounts_ = counts;
}
void Node::setContentSize(const Size& size) {
    contentSize_ = size;
}
void Node::setRotation(float degrees) {
    rotation_ = degrees;
}

void Node::setScale(float x, float y) {
    scaleX_ = x;
    scaleY_ = y;
}

Transform Node::toParent() const {
    Point pivot{anchor_.x * contentSize_.width, anchor_.y * contentSize_.height};
    Transform t{scaleX_, 0, 0, scaleY_, 0, 0};
    if (rotation_ != 0) {
        float angle = -rotation_ * std::numbers::pi_v<float> / 180;
        float c = std::cos(angle), s = std::sin(angle);
        t = {c * scaleX_, s * scaleX_, -s * scaleY_, c * scaleY_, 0, 0};
    }
    Point at = anchorCounts_ ? position_ : position_ + pivot;
    t.tx = at.x - t.a * pivot.x - t.c * pivot.y;
    t.ty = at.y - t.b * pivot.x - t.d * pivot.y;
    return t;
}

Transform Node::drawnToParent() const {
    if (turned_ == 1) return toParent();
    float middle = contentSize_.width / 2;
    return toParent() * Transform{turned_, 0, 0, 1, middle - turned_ * middle, 0};
}

Transform Node::toWorldTransform() const {
    Transform t = toParent();
    for (const Node* above = parent_; above; above = above->parent_) t = above->toParent() * t;
    return t;
}

Rect Node::boundingBox() const {
    return toParent().box(contentSize_);
}
Rect Node::worldBox() const {
    return toWorldTransform().box(contentSize_);
}
Point Node::toWorld(Point own) const {
    return toWorldTransform()(own);
}

Point Node::toLocal(Point world) const {
    Transform t = toWorldTransform();
    return t.isInvertible() ? t.inverse()(world) : Point{};
}

Point Node::worldPosition() const {
    return parent_ ? parent_->toWorld(position_) : position_;
}

bool Node::containsWorldPoint(Point world) const {
    Transform t = toWorldTransform();
    return t.isInvertible() && Rect({}, contentSize_).contains(t.inverse()(world));
}

// --- order

void Node::setZ(int z) {
    if (z == z_) return;
    z_ = z;
    if (!parent_) return;
    std::erase(parent_->children_, this);
    parent_->putInOrder(this);
}

void Node::setGlobalZ(float z) {
    globalZ_ = z;
}

// --- look

void Node::setVisible(bool visible) {
    visible_ = visible;
}
void Node::setOpacity(int opacity) {
    opacity_ = std::clamp(opacity, 0, 255);
}
void Node::setColor(const Color3& color) {
    color_ = color;
}
void Node::setOpacityCascades(bool cascades) {
    opacityCascades_ = cascades;
}
void Node::setColorCascades(bool cascades) {
    colorCascades_ = cascades;
}

int Node::shownOpacity() const {
    int shown = opacity_;
    for (const Node* above = parent_; above && above->opacityCascades_; above = above->parent_)
        shown = shown * above->opacity_ / 255;
    return shown;
}

Color3 Node::shownColor() const {
    Color3 shown = color_;
    for (const Node* above = parent_; above && above->colorCascades_; above = above->parent_) {
        shown.r = std::uint8_t(shown.r * above->color_.r / 255);
        shown.g = std::uint8_t(shown.g * above->color_.g / 255);
        shown.b = std::uint8_t(shown.b * above->color_.b / 255);
    }
    return shown;
}

void Node::draw(Renderer&, const Transform&) {}

void Node::visit(Renderer& renderer, const Transform& parentToWorld) {
    if (!visible_) return;
    Transform toWorld = parentToWorld * drawnToParent();
    const std::size_t first = renderer.thingCount();
    auto next = children_.begin();
    for (; next != children_.end() && (*next)->z_ < 0; ++next) (*next)->visit(renderer, toWorld);
    renderer.setLayer(globalZ_);
    draw(renderer, toWorld);
    renderer.endDrawing();
    for (; next != children_.end(); ++next) (*next)->visit(renderer, toWorld);
    renderer.joinThings(first, toWorld, contentSize());
}

bool Node::letsTouchThrough(Point) const {
    return true;
}

// --- actions

Run Node::run(Action action, int tag) {
    auto run = std::make_shared<Run::State>();
    run->node = this;
    run->motion = action ? action.plan()->begin() : nullptr;
    run->action = std::move(action);
    run->tag = tag;
    run->since = schedule().step;
    runs_.push_back(run);
    schedule().add(run);
    return Run(std::move(run));
}

bool Run::isDone() const {
    return !state_ || !state_->node;
}

void Run::stop() {
    if (isDone()) return;
    std::erase(state_->node->runs_, state_);
    state_->end();
}

void Node::stopActions() {
    for (auto& run : std::exchange(runs_, {})) run->end();
}

void Node::stopActions(int tag) {
    for (auto& run : std::vector(runs_))
        if (run->tag == tag) Run(run).stop();
}

Run Node::findAction(int tag) const {
    for (auto& run : runs_)
        if (run->tag == tag) return Run(run);
    return {};
}

Point Node::scaleToCome() const {
    Point scale{scaleX_, scaleY_};
    for (const auto& run : runs_)
        if (run->node && run->action) scale = run->action.plan()->scaleAfter(scale);
    return scale;
}

int Node::actionCount() const {
    return int(runs_.size());
}
void Node::pauseActions() {
    actionsPaused_ = true;
}
void Node::resumeActions() {
    actionsPaused_ = false;
}

// --- timers

void Node::setTimer(float seconds, std::string_view key, TimerCall callback, std::uint32_t times, bool once) {
    if (times == 0) return unschedule(key);
    auto call = std::make_shared<TimerCall>(std::move(callback));
    for (auto& timer : timers_) {
        if (timer->key != key) continue;
        if (!once && !timer->once) {  // goes on in its rhythm
            timer->interval = seconds;
            timer->left = times;
            timer->callback = std::move(call);
            return;
        }
        unschedule(key);
        break;
    }
    auto timer = std::make_shared<Timer>();
    timer->node = this;
    timer->key = key;
    timer->callback = std::move(call);
    timer->interval = seconds;
    timer->left = times;
    timer->once = once;
    timer->since = schedule().step;
    timers_.push_back(timer);
    schedule().add(std::move(timer));
}

void Node::every(float seconds, std::string_view key, TimerCall callback, std::uint32_t times) {
    setTimer(seconds, key, std::move(callback), times, false);
}

void Node::once(float seconds, std::string_view key, TimerCall callback) {
    setTimer(seconds, key, std::move(callback), 1, true);
}

bool Node::isScheduled(std::string_view key) const {
    return std::any_of(timers_.begin(), timers_.end(), [key](auto& timer) { return timer->key == key; });
}

void Node::unschedule(std::string_view key) {
    auto it = std::find_if(timers_.begin(), timers_.end(), [key](auto& timer) { return timer->key == key; });
    if (it == timers_.end()) return;
    (*it)->node = nullptr;
    timers_.erase(it);
}

void Node::unscheduleAll() {
    for (auto& timer : std::exchange(timers_, {})) timer->node = nullptr;
}

}  // namespace engine
