// A place in the tree of things on the screen. Children count from their parent's lower-left corner,
// whatever its anchor; `position` places the anchor. A node works from its constructor on.
#pragma once

#include "engine/action.h"
#include "engine/event.h"
#include "engine/geometry.h"
#include "engine/object.h"

#include <climits>
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Scene;
class Renderer;
struct Transform;  // an affine map: engine/transform.h

// Timers call back with the seconds since their last call, or with nothing.
class TimerCall {
public:
    template <class F>
    requires std::invocable<F&, float> || std::invocable<F&> TimerCall(F f) {
        if constexpr (std::invocable<F&, float>)
            call_ = std::move(f);
        else
            call_ = [f = std::move(f)](float) mutable { f(); };
    }
    void operator()(float seconds) const { call_(seconds); }

private:
    std::function<void(float)> call_;
};

class Node : public Object {
public:
    static constexpr int Topmost = INT_MAX;

    static Node* create();
    Node();
    ~Node() override;
    // Both may run late or again: parent, children, place, listeners and data stay.
    virtual bool init();

    // --- life
    // The node comes on stage. Children that were added before the call of the base version enter in it,
    // later ones at once. Runs again after a re-entry, so don't add listeners twice.
    virtual void onEnter();
    // Comes once, after the first `onEnter`: build here what stays.
    virtual void onFirstEnter();
    // The node goes for good: stop sounds, drop listeners by name, save, log. Parent before child, once
    // in its life, at the latest just before it is deleted. Destructors only free memory.
    virtual void leave();
    // Ends the actions and timers of the node and its children.
    virtual void cleanup();
    // Every step, once `wantUpdates` was called.
    virtual void update(float seconds);
    void wantUpdates(bool want = true);
    bool isOnStage() const { return onStage_; }

    // --- tree
    void add(Node* child);  // keeps the child's own z
    void add(Node* child, int z);
    void add(Node* child, int z, int tag);
    void add(Node* child, int z, std::string_view name);
    // Takes this node off its parent for good: actions, timers and listeners of the subtree end. It
    // lives to the end of the step, so a callback can remove its own node and go on.
    void remove();
    // Takes it off to be added elsewhere: actions, timers and listeners pause until then.
    void detach();
    void removeChildren();
    void removeChild(int tag);
    void removeChild(std::string_view name);
    // Puts this node under another parent at the same point of the screen; its actions go on.
    void moveOver(Node* newParent, int z);
    Node* parent() const { return parent_; }
    // In drawing order. A copy that keeps the children alive, so a loop may remove them.
    std::vector<Ref<Node>> children() const;
    std::size_t childCount() const { return children_.size(); }
    Node* child(int tag) const;
    Node* child(std::string_view name) const;
    Scene* scene() const;

    // --- place
    Point position() const { return position_; }
    virtual void setPosition(Point position);
    void setPosition(float x, float y) { setPosition(Point{x, y}); }
    Point anchor() const { return anchor_; }
    virtual void setAnchor(Point anchor);  // keeps the position, so the picture shifts
    void setAnchor(float x, float y) { setAnchor(Point{x, y}); }
    // Layers and menus lie by their lower-left corner until told to count their anchor.
    void setAnchorCounts(bool counts);
    bool anchorCounts() const { return anchorCounts_; }
    const Size& contentSize() const { return contentSize_; }
    virtual void setContentSize(const Size& size);
    void setContentSize(float width, float height) { setContentSize(Size{width, height}); }
    float scale() const { return scaleX_; }
    float scaleX() const { return scaleX_; }
    float scaleY() const { return scaleY_; }
    void setScale(float scale) { setScale(scale, scale); }
    virtual void setScale(float x, float y);  // negative mirrors
    void setScaleX(float x) { setScale(x, scaleY_); }
    void setScaleY(float y) { setScale(scaleX_, y); }
    float rotation() const { return rotation_; }
    virtual void setRotation(float degrees);  // clockwise
    // In the parent's space, with anchor, scale and rotation; valid for hidden nodes too.
    Rect boundingBox() const;
    Rect worldBox() const;
    Point toWorld(Point own) const;
    Point toLocal(Point world) const;
    // This node's position in the world's points.
    Point worldPosition() const;
    bool containsWorldPoint(Point world) const;

    // --- order: equal z keeps the order of adding, below zero draws behind the parent's own picture
    int z() const { return z_; }
    void setZ(int z);  // another z puts the node on top of its new equals
    float globalZ() const { return globalZ_; }
    void setGlobalZ(float z);  // outranks the tree, for drawing and touch; children keep their own

    // --- look: colour and opacity reach children only where that is switched on
    bool isVisible() const { return visible_; }
    virtual void setVisible(bool visible);
    int opacity() const { return opacity_; }
    virtual void setOpacity(int opacity);  // 0 to 255; a node of opacity 0 still takes touches
    Color3 color() const { return color_; }
    virtual void setColor(const Color3& color);
    void setOpacityCascades(bool cascades);
    void setColorCascades(bool cascades);
    int shownOpacity() const;
    Color3 shownColor() const;

    // --- three separate marks
    const std::string& name() const { return name_; }
    void setName(std::string_view name) { name_ = name; }
    int tag() const { return tag_; }
    void setTag(int tag) { tag_ = tag; }
    Object* record() const { return record_; }  // belongs to the controls' lookup by selector
    void setRecord(Object* record) { record_ = record; }

    // --- actions: many at once, stepped in the order they were started
    Run run(Action action, int tag = -1);
    void stopActions();         // those it has now, not its children's
    void stopActions(int tag);  // every one with this tag
    Run findAction(int tag) const;
    int actionCount() const;
    // The scale to which its running actions lead: a thing that pops up answers its full one.
    Point scaleToCome() const;
    void pauseActions();  // actions and timers of this node
    void resumeActions();

    // --- timers, by key. They wait until the node is on stage and end with it. Setting a repeating key
    // again keeps its rhythm and takes the new interval; setting a pending `once` again starts it anew. The
    // key of a `once` is free when it calls back.
    void every(float seconds, std::string_view key, TimerCall callback, std::uint32_t times = Endless);
    void everyStep(std::string_view key, TimerCall callback) { every(0, key, std::move(callback)); }
    void once(float seconds, std::string_view key, TimerCall callback);
    bool isScheduled(std::string_view key) const;
    void unschedule(std::string_view key);
    void unscheduleAll();

    // --- listeners: active while the node is on stage; several on one node hear in the order of adding
    Listener* onTouch(OneTouch handlers);
    Listener* onTouches(AllTouches handlers);
    Listener* on(std::string_view event, std::function<void(void*)> heard);
    // This node's touch listeners, not its children's. A finger that one of them has claimed and that lifts
    // meanwhile is cancelled for it.
    void pauseListeners();
    void resumeListeners();
    void removeListeners();  // of every kind
    bool hearsTouches() const;

protected:
    // Draws this node's own picture; children are drawn by the engine.
    virtual void draw(Renderer& renderer, const Transform& toWorld);
    // Draws the subtree. Widgets that clip override it.
    virtual void visit(Renderer& renderer, const Transform& parentToWorld);
    // False keeps fingers off the subtree at this point, as a clipping list does.
    virtual bool letsTouchThrough(Point world) const;

    void dying() override;
    // From this node's space to its parent's.
    Transform toParent() const;
    Transform toWorldTransform() const;

private:
    friend class Stage;
    friend class Events;
    friend class Listener;
    friend class RenderTarget;
    friend class Run;
    friend class Schedule;
    friend class PathMotion;
    friend class FlipMotion;
    struct Timer;

    void enterStage();
    void exitStage();
    void leaveForGood();
    void endEverything();
    void putInOrder(Node* child);
    void takeOff(Node* child);
    Transform drawnToParent() const;
    void setTimer(float seconds, std::string_view key, TimerCall callback, std::uint32_t times, bool once);

    Node* parent_ = nullptr;
    std::vector<Node*> children_;  // in drawing order, each held by a reference
    std::vector<std::shared_ptr<Run::State>> runs_;
    std::vector<std::shared_ptr<Timer>> timers_;
    std::vector<Ref<Listener>> listeners_;
    // The flights to a target that hold each axis, by the way they went in the last step.
    std::weak_ptr<float> moverX_, moverY_;
    Point position_;
    Point anchor_;
    Size contentSize_;
    float scaleX_ = 1, scaleY_ = 1, rotation_ = 0, globalZ_ = 0;
    float turned_ = 1;  // how wide a card shows that turns about its upright middle line
    int z_ = 0, tag_ = -1;
    int opacity_ = 255;
    Color3 color_;
    bool visible_ = true, anchorCounts_ = true, opacityCascades_ = false, colorCascades_ = false;
    bool onStage_ = false, hasEntered_ = false, left_ = false, actionsPaused_ = false;
    std::string name_;
    Ref<Object> record_;
};

}  // namespace engine
