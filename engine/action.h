// What a node does over time. An `Action` is a plan: a value that can be copied, kept, put into
// several sequences and run on many nodes; each run has its own progress.
//
//     ball->run(sequence(animate(risingFrames, 0.1f), wait(4), call([this] { popBall(); })));
//
// `run` never acts at once, the first effect comes with the next step. Start values are read when a
// part begins, again on every repeat. Times carry their surplus into the next part, so long
// sequences don't drift; parts of length zero run in the same step. All motion is linear.
#pragma once

#include "engine/geometry.h"
#include "engine/object.h"
#include "engine/texture.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

class Node;

// The progress of one run of a plan on one node.
class Motion {
public:
    virtual ~Motion() = default;
    // Goes on by `seconds` and answers what is left over, or a negative number while still running.
    // Called at least once, also for a plan of length zero.
    virtual float advance(Node& node, float seconds) = 0;
};

class Plan {
public:
    virtual ~Plan() = default;
    virtual std::unique_ptr<Motion> begin() const = 0;
    virtual float duration() const = 0;
    // The plan that undoes this one; null where there is none.
    virtual std::shared_ptr<const Plan> reversed() const { return nullptr; }
    // The scale to which it brings a node in the end.
    virtual Point scaleAfter(Point scale) const { return scale; }
};

class Action {
public:
    Action() = default;  // takes no time and does nothing
    explicit Action(std::shared_ptr<const Plan> plan) : plan_(std::move(plan)) {}
    explicit operator bool() const { return plan_ != nullptr; }
    const std::shared_ptr<const Plan>& plan() const { return plan_; }
    float duration() const { return plan_ ? plan_->duration() : 0; }

private:
    std::shared_ptr<const Plan> plan_;
};

// A run of an action, as `Node::run` answers it. Outlives its node safely.
class Run {
public:
    struct State;
    Run() = default;
    explicit Run(std::shared_ptr<State> state) : state_(std::move(state)) {}
    bool isDone() const;  // finished, stopped or never started
    void stop();

private:
    std::shared_ptr<State> state_;
};

inline constexpr std::uint32_t Endless = 4294967295u;

// --- moving: adds its way to wherever the node is, so several moves on one node add up. Of two flights to
// a target the later one takes over each axis along which it has at least a point to go; the earlier one
// keeps the other. So a jump in place doesn't halt a walk.
Action moveTo(float seconds, Point target);
Action moveBy(float seconds, Point way);
Action jumpTo(float seconds, Point target, float height, int jumps);
Action jumpBy(float seconds, Point way, float height, int jumps);
Action bezierBy(float seconds, Point control1, Point control2, Point end);
Action place(Point position);
// Moves the node it runs on (a container) so that `target`, a node inside it, stays at the middle of
// the window plus `offset`, without showing anything outside `world` (an empty one has no limits).
Action follow(Node* target, Rect world = {}, Point offset = {});

// --- turning and growing
Action rotateTo(float seconds, float degrees);
Action rotateBy(float seconds, float degrees);
Action scaleTo(float seconds, float scale);
Action scaleTo(float seconds, float scaleX, float scaleY);
Action scaleBy(float seconds, float factor);
Action scaleBy(float seconds, float factorX, float factorY);
// Turns the node about its upright middle line like a card: 0 and 180 show it full, 90 and 270 edge-on.
Action flip(float seconds, float fromDegrees, float toDegrees);

// --- colour and visibility
Action fadeIn(float seconds);  // from the present opacity to 255
Action fadeOut(float seconds);
Action fadeTo(float seconds, int opacity);
Action tintTo(float seconds, Color3 color);
Action blink(float seconds, int times);
Action show();
Action hide();

// --- pictures
struct Frame {
    std::string path;
    std::optional<Rect> cut;  // points from the picture's top left; none: the whole picture
    Ref<Texture> texture;     // instead of a path
    Frame(std::string path) : path(std::move(path)) {}
    Frame(const char* path) : path(path) {}
    Frame(std::string path, Rect cut) : path(std::move(path)), cut(cut) {}
    Frame(Texture* texture, std::optional<Rect> cut = {}) : cut(cut), texture(texture) {}
};
using Frames = std::vector<Frame>;
enum class Afterwards { KeepLast, BringBackFirst };  // "first": what the sprite showed before
// Each frame sets the sprite's picture and content size. No frames at all are legal and take no time.
Action animate(Frames frames, float secondsPerFrame, std::uint32_t loops = 1,
               Afterwards afterwards = Afterwards::KeepLast);

// --- putting together
Action wait(float seconds);
Action call(std::function<void()> function);
Action callWithNode(std::function<void(Node*)> function);  // gets the node that the action runs on
Action removeSelf();                                       // takes the node off the tree for good
Action sequence(std::vector<Action> parts);
Action together(std::vector<Action> parts);  // ends with the longest
template <class... More>
Action sequence(Action first, More... more) {
    return sequence(std::vector<Action>{std::move(first), std::move(more)...});
}
template <class... More>
Action together(Action first, More... more) {
    return together(std::vector<Action>{std::move(first), std::move(more)...});
}
Action repeat(std::uint32_t times, Action action);  // one that takes no time runs once a step
Action forever(Action action);
Action reverse(const Action& action);

}  // namespace engine
