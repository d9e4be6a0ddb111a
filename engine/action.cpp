/*
 * Builds the engine's actions: each factory packs a duration, a function that makes a fresh
 * motion, and where they apply a function for the reverse and one for the resulting scale into a
 * plan. Running a plan calls `begin()` for a motion, which is then fed the seconds of each step
 * and answers a negative number until it ends, or else the seconds it didn't need. Motions with a
 * length share one base that turns elapsed time into a share from 0 to 1. The combining motions
 * begin their parts themselves and hand the unused seconds on from part to part. Plans hold no
 * progress, so one plan can serve many runs at once.
 */
#include "engine/action.h"

#include "engine/schedule.h"
#include "engine/sprite.h"
#include "engine/stage.h"
#include "engine/system.h"

#include <numbers>

namespace engine {

namespace {

using MakeMotion = std::function<std::unique_ptr<Motion>()>;
using MakeAction = std::function<Action()>;
using ScaleAfter = std::function<Point(Point)>;

// A plan that is given by how it begins, how long it takes, how it is undone and what becomes of the scale.
class MadePlan : public Plan {
public:
    MadePlan(float duration, MakeMotion begin, MakeAction reversed, ScaleAfter scaleAfter)
        : duration_(duration),
          begin_(std::move(begin)),
          reversed_(std::move(reversed)),
          scaleAfter_(std::move(scaleAfter)) {}
    // Makes a new motion on each call, so runs of one plan share nothing that changes.
    std::unique_ptr<Motion> begin() const override { return begin_(); }
    float duration() const override { return duration_; }
    // The reverse is built only when somebody asks. Since `moveBy` names `moveBy` as its reverse,
    // and `show` and `hide` name each other, building it beforehand would never come to an end.
    std::shared_ptr<const Plan> reversed() const override { return reversed_ ? reversed_().plan() : nullptr; }
    Point scaleAfter(Point scale) const override { return scaleAfter_ ? scaleAfter_(scale) : scale; }

private:
    float duration_;
    MakeMotion begin_;
    // Empty for plans that can't be undone.
    MakeAction reversed_;
    // Empty for plans that leave the scale as they find it.
    ScaleAfter scaleAfter_;
};

// Negative durations count as zero, which keeps the sums in `sequence` and `repeat` from
// shrinking.
Action made(float duration, MakeMotion begin, MakeAction reversed = {}, ScaleAfter scaleAfter = {}) {
    return Action(std::make_shared<MadePlan>(std::max(0.f, duration), std::move(begin), std::move(reversed),
                                             std::move(scaleAfter)));
}

// Passes the scale through the parts in list order, each getting what the one before it answered.
// Empty parts are left out, for they have no plan to ask.
ScaleAfter scaleAfterAll(std::shared_ptr<const std::vector<Action>> parts) {
    return [parts = std::move(parts)](Point scale) {
        for (const Action& part : *parts)
            if (part) scale = part.plan()->scaleAfter(scale);
        return scale;
    };
}

ScaleAfter scaleAfterOne(const Action& action) {
    return [action](Point scale) { return action ? action.plan()->scaleAfter(scale) : scale; };
}

// Takes a stretch of time, in which something goes from 0 to 1.
class Stretch : public Motion {
public:
    explicit Stretch(float duration) : duration_(std::max(0.f, duration)) {}
    // Adds up the time and hands the share on. With a duration of 0.5 and steps of 0.2, `apply`
    // gets 0.4, 0.8 and then 1, and the third call answers the surplus of 0.1.
    float advance(Node& node, float seconds) final {
        // The start is read at the first step and not in the constructor, because only here is the
        // node known and in the state the earlier parts left it in.
        if (!begun_) {
            begun_ = true;
            begin(node);
        }
        elapsed_ += seconds;
        // The tolerance ends a stretch that misses its end only by rounding, instead of dragging
        // it into another step. It also makes a zero duration done at once, so the division below
        // isn't reached with zero.
        bool done = elapsed_ >= duration_ - Schedule::Tolerance;
        apply(node, done ? 1 : float(elapsed_ / duration_));
        // Ending within the tolerance can make the difference slightly negative, which the caller
        // would read as still running; hence the lower bound of 0.
        return done ? float(std::max(0., elapsed_ - duration_)) : -1;
    }

protected:
    virtual void begin(Node&) {}
    // Gets exactly 1 in the last step, so subclasses can test `share >= 1` to set their final
    // state.
    virtual void apply(Node& node, float share) = 0;

private:
    double duration_, elapsed_ = 0;
    bool begun_ = false;
};

// Sets a value that is worked out from the one at the beginning.
template <class V>
class Change : public Stretch {
public:
    using Read = V (*)(const Node&);
    using Write = void (*)(Node&, const V&);
    // `target` gets the start value and answers the end value, so the same class serves absolute
    // changes, which ignore the start, and relative ones.
    Change(float duration, Read read, Write write, std::function<V(const V&)> target)
        : Stretch(duration), read_(read), write_(write), target_(std::move(target)) {}

protected:
    void begin(Node& node) override {
        from_ = read_(node);
        to_ = target_(from_);
    }
    // Each step is worked out from the stored start, so rounding in the setter doesn't add up, and
    // whatever else changed the value meanwhile is overwritten. The last step writes `to_` itself,
    // since the sum could miss it by a rounding error.
    void apply(Node& node, float share) override { write_(node, share >= 1 ? to_ : V(from_ + (to_ - from_) * share)); }

private:
    Read read_;
    Write write_;
    std::function<V(const V&)> target_;
    V from_{}, to_{};
};

template <class V>
MakeMotion change(float duration, V (*read)(const Node&), void (*write)(Node&, const V&),
                  std::function<V(const V&)> target) {
    // Captures by value, because the factory is called long after this function has returned and
    // possibly many times.
    return [=] { return std::make_unique<Change<V>>(duration, read, write, target); };
}

// Colours while they change: in floats, so that they end on the exact bytes.
struct Tint {
    float r = 0, g = 0, b = 0;
    Tint operator+(Tint o) const { return {r + o.r, g + o.g, b + o.b}; }
    // Differences may be negative, as from 200 to 50, which a byte couldn't hold.
    Tint operator-(Tint o) const { return {r - o.r, g - o.g, b - o.b}; }
    Tint operator*(float f) const { return {r * f, g * f, b * f}; }
};

Point readScale(const Node& node) {
    return {node.scaleX(), node.scaleY()};
}
void writeScale(Node& node, const Point& scale) {
    node.setScale(scale.x, scale.y);
}
float readOpacity(const Node& node) {
    return float(node.opacity());
}
void writeOpacity(Node& node, const float& opacity) {
    // Rounds to the nearest whole number instead of cutting off, so 127.6 becomes 128.
    node.setOpacity(int(std::lround(opacity)));
}
Tint readTint(const Node& node) {
    return {float(node.color().r), float(node.color().g), float(node.color().b)};
}
void writeTint(Node& node, const Tint& tint) {
    // Rounds first and clamps before narrowing, because a value outside 0 to 255 would wrap around
    // in a byte.
    auto byte = [](float v) { return std::uint8_t(std::clamp(std::lround(v), 0L, 255L)); };
    node.setColor({byte(tint.r), byte(tint.g), byte(tint.b)});
}
float readRotation(const Node& node) {
    return node.rotation();
}
void writeRotation(Node& node, const float& degrees) {
    node.setRotation(degrees);
}

// Adds to wherever the node turns meanwhile.
class TurnBy : public Stretch {
public:
    TurnBy(float duration, float degrees) : Stretch(duration), degrees_(degrees) {}

protected:
    void begin(Node& node) override { base_ = last_ = node.rotation(); }
    void apply(Node& node, float share) override {
        // Whatever others turned since the last step goes into the base. Turning by 90 from 10,
        // the node stands at 55 halfway; if somebody adds 5, the base becomes 15 and the end is
        // 105. Two of these on one node therefore add up.
        base_ += node.rotation() - last_;
        node.setRotation(last_ = base_ + degrees_ * share);
    }

private:
    float degrees_, base_ = 0, last_ = 0;
};

// Does one thing, at once.
class Deed : public Motion {
public:
    explicit Deed(std::function<void(Node&)> deed) : deed_(std::move(deed)) {}
    float advance(Node& node, float seconds) override {
        deed_(node);
        // Hands back the whole step, so the next part of a sequence starts within the same step.
        return seconds;
    }

private:
    std::function<void(Node&)> deed_;
};

// Without `reversed` the deed can't be undone, and `reverse` answers an empty action for it.
Action deed(std::function<void(Node&)> function, MakeAction reversed = {}) {
    return made(
        0, [function = std::move(function)] { return std::make_unique<Deed>(function); }, std::move(reversed));
}

}  // namespace

// --- moving

// A way that is added to wherever the node is. One that leads to a target holds the axes along which it
// goes: a later flight takes an axis over if it has at least a point to go along it, there or there and back.
class PathMotion : public Stretch {
public:
    struct Way {
        std::function<Point(float share)> at;  // counted from where it begins
        // Lets a flight claim an axis on which it ends where it began: a jump in place has no
        // distance in y, but its height counts here.
        Point swing;                           // how far it goes besides the way to its end
    };
    PathMotion(float duration, std::optional<Point> target, std::function<Way(Point from)> plan)
        : Stretch(duration), target_(target), plan_(std::move(plan)) {}

protected:
    void begin(Node& node) override {
        // `from_` stays as it is, `base_` takes in foreign movement, and `last_` is where this
        // motion last left the node.
        from_ = base_ = last_ = node.position();
        way_ = plan_(from_);
        if (!target_) return;
        // Decides whether this flight takes over an axis. An earlier flight moving x by 5 a step
        // has brought the node from 45 to 50 when a jump to x = 45 begins: the distance of -5 plus
        // that step of 5 is 0, so the earlier flight keeps x. If no earlier flight is alive, the
        // axis is taken whatever the distance.
        auto hold = [](std::weak_ptr<float>& mover, float distance, float swing) -> std::shared_ptr<float> {
            // Seen from where the node was before the earlier flight's latest step.
            if (auto earlier = mover.lock(); earlier && std::abs(distance + *earlier) < 1 && std::abs(swing) < 1)
                return nullptr;
            // The flight owns this number and the node only watches it, so the axis becomes free
            // by itself when the flight is destroyed. The number is the flight's latest step along
            // the axis.
            auto held = std::make_shared<float>(0.f);
            // Replacing the node's pointer is what deposes the earlier flight, which notices it in
            // `keep`.
            mover = held;
            return held;
        };
        holdsX_ = hold(node.moverX_, target_->x - from_.x, way_.swing.x);
        holdsY_ = hold(node.moverY_, target_->y - from_.y, way_.swing.y);
    }

    void apply(Node& node, float share) override {
        Point now = node.position();
        // Movement by others since the last step shifts the base, which is how several moves add
        // up.
        base_ += now - last_;
        Point next = base_ + way_.at(share);
        if (target_) {
            // Games look nodes up by their place, and a sum of floats can miss it by a hair.
            if (share >= 1 && base_.x == from_.x) next.x = target_->x;
            // The exact comparison holds only if nobody else moved the node along this axis.
            // Otherwise the end is the target plus the foreign movement and mustn't be snapped.
            if (share >= 1 && base_.y == from_.y) next.y = target_->y;
            // On an axis this flight doesn't hold, the node stays where it is now. On one it
            // holds, the step is noted for `hold` of a later flight, so this has to come after the
            // snapping to the target.
            auto keep = [](auto& held, auto& mover, float now, float& next) {
                if (!held || mover.lock() != held)
                    next = now;
                else
                    *held = next - now;
            };
            keep(holdsX_, node.moverX_, now.x, next.x);
            keep(holdsY_, node.moverY_, now.y, next.y);
        }
        node.setPosition(next);
        // Read back from the node and not taken from `next`, so a difference made by the setter
        // isn't mistaken for foreign movement in the next step.
        last_ = node.position();
    }

private:
    std::optional<Point> target_;
    std::function<Way(Point)> plan_;
    Way way_;
    Point from_, base_, last_;
    std::shared_ptr<float> holdsX_, holdsY_;
};

namespace {

// The way depends on where the node stands when the run begins, so there is nothing fixed to undo
// and no reverse is given.
Action pathTo(float seconds, Point target, std::function<PathMotion::Way(Point from)> plan) {
    return made(seconds, [=] { return std::make_unique<PathMotion>(seconds, target, plan); });
}

// Without a target no axis is held or taken over, so such a move adds to any flight under way.
Action pathBy(float seconds, PathMotion::Way way, MakeAction reversed) {
    return made(
        seconds, [=] { return std::make_unique<PathMotion>(seconds, std::nullopt, [way](Point) { return way; }); },
        std::move(reversed));
}

PathMotion::Way straight(Point way) {
    return {[way](float share) { return way * share; }, {}};
}

// Each jump is a parabola that is 0 at its ends and reaches `height` in the middle. With 2 jumps
// and a share of 0.25, `part` is 0.5 and 4 * 0.5 * 0.5 is 1, the full height. The sum over the
// straight way lets the jumps climb or descend.
PathMotion::Way jumping(Point way, float height, int jumps) {
    return {[=](float share) {
                float part = share >= 1 ? 1 : std::fmod(share * float(jumps), 1.f);
                return Point{way.x * share, way.y * share + height * 4 * part * (1 - part)};
            },
            {0, height}};
}

}  // namespace

Action moveTo(float seconds, Point target) {
    return pathTo(seconds, target, [=](Point from) { return straight(target - from); });
}

Action moveBy(float seconds, Point way) {
    return pathBy(seconds, straight(way), [=] { return moveBy(seconds, -way); });
}

Action jumpTo(float seconds, Point target, float height, int jumps) {
    return pathTo(seconds, target, [=](Point from) { return jumping(target - from, height, jumps); });
}

Action jumpBy(float seconds, Point way, float height, int jumps) {
    return pathBy(seconds, jumping(way, height, jumps), [=] { return jumpBy(seconds, -way, height, jumps); });
}

Action bezierBy(float seconds, Point control1, Point control2, Point end) {
    // A cubic curve whose start is the zero point, so the term for the start drops out. At t = 0.5
    // the weights are 0.375, 0.375 and 0.125.
    const auto at = [=](float t) {
        const float u = 1 - t;
        return control1 * (3 * u * u * t) + control2 * (3 * u * t * t) + end * (t * t * t);
    };
    // The way back starts at the old end, so the points are counted from there and the controls
    // change places. With an end of (10, 0), a second control of (8, 4) becomes the first one at
    // (-2, 4).
    return pathBy(seconds, {at, {}}, [=] { return bezierBy(seconds, control2 - end, control1 - end, -end); });
}

// Sets the position outright and holds no axis. A `moveBy` under way takes the jump for foreign
// movement and goes on from the new place.
Action place(Point position) {
    return deed([position](Node& node) { node.setPosition(position); });
}

Action follow(Node* target, Rect world, Point offset) {
    struct Following : Motion {
        Ref<Node> target;
        Rect world;
        Point offset;
        Following(Node* target, Rect world, Point offset) : target(target), world(world), offset(offset) {}
        float advance(Node& container, float) override {
            // Still answers that it is running, so the view follows again if the target gets a
            // parent later.
            if (!target || !target->parent()) return -1;  // taken off: the view stays where it is
            // The target's place in the container, however deep it stands in it.
            Point at = container.toLocal(target->worldPosition());
            Size window = stage().windowSize();
            // Puts `at` in the middle, then limits the position so the window stays within the
            // world. With a window of 800, a world from 0 to 2000 and scale 1, a target at 100
            // asks for 300 and gets 0; one at 1900 asks for -1500 and gets -1200. If the world is
            // smaller than the window both limits can't hold, and the upper edge `high` wins. Only
            // the container's own scale is reckoned with.
            auto along = [](float middle, float at, float scale, float low, float high, float window) {
                float position = middle - at * scale;
                if (high <= low) return position;
                return std::max(std::min(position, -low * scale), window - high * scale);
            };
            container.setPosition(
                {along(window.width / 2 + offset.x, at.x, container.scaleX(), world.minX(), world.maxX(), window.width),
                 along(window.height / 2 + offset.y, at.y, container.scaleY(), world.minY(), world.maxY(),
                       window.height)});
            return -1;
        }
    };
    // The factory captures this `Ref` and not the bare pointer, as runs may begin much later.
    Ref<Node> hold = target;
    // 1e30 stands for no end in the sums of durations. What really keeps it running is the -1 from
    // `advance`.
    return made(1e30f, [=] { return std::make_unique<Following>(hold, world, offset); });
}

// --- turning and growing

Action rotateTo(float seconds, float degrees) {
    // Goes through the numbers and doesn't look for the shorter way round: from a rotation of 350
    // to 10 it turns back by 340.
    return made(seconds, change<float>(seconds, readRotation, writeRotation, [=](const float&) { return degrees; }));
}

Action rotateBy(float seconds, float degrees) {
    return made(
        seconds, [=] { return std::make_unique<TurnBy>(seconds, degrees); },
        [=] { return rotateBy(seconds, -degrees); });
}

Action scaleTo(float seconds, float scale) {
    return scaleTo(seconds, scale, scale);
}

Action scaleTo(float seconds, float scaleX, float scaleY) {
    const Point target{scaleX, scaleY};
    // The scale at the end is the target whatever it was before, so the last function ignores its
    // argument.
    return made(seconds, change<Point>(seconds, readScale, writeScale, [=](const Point&) { return target; }), {},
                [=](Point) { return target; });
}

Action scaleBy(float seconds, float factor) {
    return scaleBy(seconds, factor, factor);
}

Action scaleBy(float seconds, float factorX, float factorY) {
    return made(seconds,
                change<Point>(seconds, readScale, writeScale,
                              [=](const Point& from) {
                                  // Multiplies the scale found at the beginning of each run, so
                                  // repeating a factor of 2 three times gives 8.
                                  return Point{from.x * factorX, from.y * factorY};
                              }),
                [=] { return scaleBy(seconds, factorX ? 1 / factorX : 0, factorY ? 1 / factorY : 0); });
}

class FlipMotion : public Stretch {
public:
    FlipMotion(float duration, float from, float to) : Stretch(duration), from_(from), to_(to) {}

protected:
    // The width is the cosine of the angle: 60 degrees give half, 180 give -1, the mirrored side.
    // Values beyond 0.9999 are set to exactly 1 or -1, so a card that lies flat isn't left a hair
    // too narrow. The scale isn't touched.
    void apply(Node& node, float share) override {
        float degrees = from_ + (to_ - from_) * share;
        float width = std::cos(degrees * std::numbers::pi_v<float> / 180);
        node.turned_ = std::abs(width) > 0.9999f ? std::copysign(1.f, width) : width;
    }

private:
    float from_, to_;
};

Action flip(float seconds, float fromDegrees, float toDegrees) {
    return made(
        seconds, [=] { return std::make_unique<FlipMotion>(seconds, fromDegrees, toDegrees); },
        [=] { return flip(seconds, toDegrees, fromDegrees); });
}

// --- colour and visibility

Action fadeTo(float seconds, int opacity) {
    // No reverse is given, since the opacity before it isn't known to the plan.
    return made(seconds,
                change<float>(seconds, readOpacity, writeOpacity, [=](const float&) { return float(opacity); }));
}

// The reverse fades to 0, whatever opacity the node had before.
Action fadeIn(float seconds) {
    return made(seconds, change<float>(seconds, readOpacity, writeOpacity, [](const float&) { return 255.f; }),
                [=] { return fadeOut(seconds); });
}

Action fadeOut(float seconds) {
    return made(seconds, change<float>(seconds, readOpacity, writeOpacity, [](const float&) { return 0.f; }),
                [=] { return fadeIn(seconds); });
}

Action tintTo(float seconds, Color3 color) {
    return made(seconds, change<Tint>(seconds, readTint, writeTint, [=](const Tint&) {
                    return Tint{float(color.r), float(color.g), float(color.b)};
                }));
}

Action blink(float seconds, int times) {
    struct Blinking : Stretch {
        int times;
        bool visibleBefore = true;
        Blinking(float seconds, int times) : Stretch(seconds), times(std::max(1, times)) {}
        // Remembered so that a node that was hidden at the start is hidden again at the end.
        void begin(Node& node) override { visibleBefore = node.isVisible(); }
        void apply(Node& node, float share) override {
            // Each round is hidden in its first half and visible in its second. With 2 rounds in
            // one second the node is hidden up to 0.25, visible up to 0.5, and so on.
            node.setVisible(share >= 1 ? visibleBefore : std::fmod(share * float(times), 1.f) >= 0.5f);
        }
    };
    return made(
        seconds, [=] { return std::make_unique<Blinking>(seconds, times); }, [=] { return blink(seconds, times); });
}

Action show() {
    return deed([](Node& node) { node.setVisible(true); }, [] { return hide(); });
}
Action hide() {
    return deed([](Node& node) { node.setVisible(false); }, [] { return show(); });
}

// --- pictures

class FilmMotion : public Stretch {
public:
    FilmMotion(std::shared_ptr<const Frames> frames, float secondsPerFrame, double total, Afterwards afterwards)
        : Stretch(float(total)),
          frames_(std::move(frames)),
          secondsPerFrame_(secondsPerFrame),
          total_(total),
          afterwards_(afterwards) {}

protected:
    void begin(Node& node) override {
        // On a node that isn't a sprite the film still takes its time but shows nothing.
        sprite_ = dynamic_cast<Sprite*>(&node);
        // Leaving `rest_` empty is what later tells `apply` to stay on the last frame.
        if (!sprite_ || afterwards_ == Afterwards::KeepLast) return;
        // Of a film that this one interrupts no picture stays.
        rest_ =
            sprite_->rest_.value_or(Sprite::Rest{sprite_->texture(), sprite_->textureRect(), sprite_->contentSize()});
    }

    void apply(Node&, float share) override {
        if (!sprite_ || frames_->empty()) return;
        if (share >= 1) {
            // Shows the last frame even if one long step skipped all the others.
            if (!rest_) return showFrame(frames_->size() - 1);
            // The size comes last, so that it is the remembered one whatever the calls before it
            // set.
            sprite_->Sprite::setTexture(rest_->texture);
            if (rest_->texture) sprite_->Sprite::setTextureRect(rest_->cut);
            sprite_->setContentSize(rest_->size);
            return;
        }
        // Three frames of 0.1 seconds in two loops make 0.6 in all; a share of 0.75 is 0.45
        // seconds, so frame 4, which wraps to 1. The tolerance keeps a step that lands just short
        // of a frame's start from showing the one before. A frame time of zero doesn't get here,
        // as the total is then zero and the share is 1 at once.
        showFrame(std::size_t((share * total_ + Schedule::Tolerance) / secondsPerFrame_) % frames_->size());
    }

private:
    void showFrame(std::size_t index) {
        if (index == shown_) return;
        // Noted before the picture is looked up, so a missing one isn't asked for again in each
        // step of the same frame.
        shown_ = index;
        const Frame& frame = (*frames_)[index];
        Ref<Texture> texture = frame.texture ? frame.texture : Ref<Texture>(textures().get(frame.path));
        if (!texture) return;  // a missing picture leaves the one before
        sprite_->Sprite::setTexture(texture);
        if (frame.cut) sprite_->Sprite::setTextureRect(*frame.cut);
        // Leaves with the sprite what is to come back, for a film that interrupts this one to pick
        // up in `begin`. For a film that keeps its last frame this clears the entry.
        sprite_->rest_ = rest_;
    }

    std::shared_ptr<const Frames> frames_;
    float secondsPerFrame_;
    double total_;
    Afterwards afterwards_;
    Sprite* sprite_ = nullptr;
    // Matches no index, so the first frame is set in any case.
    std::size_t shown_ = std::size_t(-1);
    std::optional<Sprite::Rest> rest_;  // none: the last frame stays
};

// The frames are shared by the plan and its runs and not copied for each; only the reverse makes
// its own list, back to front. A total of 4 frames, 0.25 seconds and 2 loops is 2 seconds.
Action animate(Frames frames, float secondsPerFrame, std::uint32_t loops, Afterwards afterwards) {
    auto shared = std::make_shared<const Frames>(std::move(frames));
    double total = double(shared->size()) * std::max(0.f, secondsPerFrame) * loops;
    return made(
        float(total), [=] { return std::make_unique<FilmMotion>(shared, secondsPerFrame, total, afterwards); },
        [=] { return animate(Frames(shared->rbegin(), shared->rend()), secondsPerFrame, loops, afterwards); });
}

// --- putting together

Action wait(float seconds) {
    struct Waiting : Stretch {
        using Stretch::Stretch;
        void apply(Node&, float) override {}
    };
    return made(
        seconds, [=] { return std::make_unique<Waiting>(seconds); }, [=] { return wait(seconds); });
}

// Its reverse is the same call, so a reversed sequence still makes it, at the mirrored place.
Action call(std::function<void()> function) {
    return deed(
        [function](Node&) {
            if (function) function();
        },
        [function] { return call(function); });
}

Action callWithNode(std::function<void(Node*)> function) {
    return deed(
        [function](Node& node) {
            if (function) function(&node);
        },
        [function] { return callWithNode(function); });
}

Action removeSelf() {
    return deed([](Node& node) { node.remove(); });
}

namespace {

// The parts of a running plan. Parts without a plan take no time.
std::unique_ptr<Motion> beginPart(const Action& part) {
    return part ? part.plan()->begin() : nullptr;
}
// An empty part hands back the whole step, just as a part of length zero does.
float advancePart(Motion* part, Node& node, float seconds) {
    return part ? part->advance(node, seconds) : seconds;
}

using Parts = std::shared_ptr<const std::vector<Action>>;

// Runs one part after the other, beginning each only when its turn comes, so that it reads what
// the ones before it left. With two parts of 0.1 and a step of 0.25, the first leaves 0.15, the
// second 0.05, and that is answered.
struct InTurn : Motion {
    Parts parts;
    std::size_t next = 0;
    std::unique_ptr<Motion> current;
    explicit InTurn(Parts parts) : parts(std::move(parts)) {}
    float advance(Node& node, float seconds) override {
        while (next < parts->size()) {
            if (!current) current = beginPart((*parts)[next]);
            float left = advancePart(current.get(), node, seconds);
            if (left < 0) return left;
            seconds = left;
            current.reset();
            ++next;
        }
        return seconds;
    }
};

struct AllAtOnce : Motion {
    std::vector<std::unique_ptr<Motion>> running;
    explicit AllAtOnce(const Parts& parts) {
        for (const Action& part : *parts)
            if (auto motion = beginPart(part)) running.push_back(std::move(motion));
    }
    float advance(Node& node, float seconds) override {
        // Each part gets the full step, and the smallest surplus belongs to the one that ended
        // last. Parts of 0.1 and 0.3 in a step of 0.4 leave 0.3 and 0.1, so 0.1 is answered. An
        // empty list gives the whole step back.
        float least = seconds;
        for (auto& part : running) {
            float left = part->advance(node, seconds);
            if (left < 0) continue;
            least = std::min(least, left);
            part.reset();
        }
        // Finished parts are only emptied in the loop and removed here, since erasing there would
        // upset the iteration.
        std::erase(running, nullptr);
        return running.empty() ? least : -1;
    }
};

struct AgainAndAgain : Motion {
    Action action;
    // Counts the rounds still to do; without meaning when `endless` is set.
    std::uint32_t left;
    bool endless;
    std::unique_ptr<Motion> current;
    AgainAndAgain(Action action, std::uint32_t times, bool endless)
        : action(std::move(action)), left(times), endless(endless) {}
    float advance(Node& node, float seconds) override {
        while (endless || left > 0) {
            if (!current) current = beginPart(action);
            float rest = advancePart(current.get(), node, seconds);
            if (rest < 0) return -1;
            // Makes the next round begin a new motion, which reads its start values again.
            current.reset();
            if (!endless) --left;
            // After a round that took no time the next one waits for the next step.
            if (rest >= seconds && (endless || left > 0)) return -1;
            // A step can hold several rounds: with rounds of 0.1 and a step of 0.25, two are
            // finished and the third is already 0.05 in.
            seconds = rest;
        }
        return seconds;
    }
};

// A part that can't be undone becomes an empty action, so the others are still reversed but its
// time is missing. The order is turned round for sequences only.
std::vector<Action> reversedParts(const std::vector<Action>& parts, bool backwards) {
    std::vector<Action> result;
    for (const Action& part : parts) result.push_back(reverse(part));
    if (backwards) std::reverse(result.begin(), result.end());
    return result;
}

}  // namespace

Action sequence(std::vector<Action> list) {
    float total = 0;
    // This sum serves the callers that ask for a duration; the run itself goes by the surplus of
    // its parts.
    for (const Action& part : list) total += part.duration();
    auto parts = std::make_shared<const std::vector<Action>>(std::move(list));
    return made(
        total, [=] { return std::make_unique<InTurn>(parts); }, [=] { return sequence(reversedParts(*parts, true)); },
        scaleAfterAll(parts));
}

Action together(std::vector<Action> list) {
    float longest = 0;
    for (const Action& part : list) longest = std::max(longest, part.duration());
    auto parts = std::make_shared<const std::vector<Action>>(std::move(list));
    return made(
        longest, [=] { return std::make_unique<AllAtOnce>(parts); },
        [=] { return together(reversedParts(*parts, false)); }, scaleAfterAll(parts));
}

Action repeat(std::uint32_t times, Action action) {
    // With 0 times the action isn't begun at all and the whole step is handed on.
    return made(
        action.duration() * float(times), [=] { return std::make_unique<AgainAndAgain>(action, times, false); },
        [=] { return repeat(times, reverse(action)); }, scaleAfterOne(action));
}

Action forever(Action action) {
    return made(
        1e30f, [=] { return std::make_unique<AgainAndAgain>(action, 0, true); },
        [=] { return forever(reverse(action)); }, scaleAfterOne(action));
}

// An empty action reverses to an empty one without a message. One that can't be undone is logged
// and also answered as empty, so callers can put the result into a list without checking it.
Action reverse(const Action& action) {
    if (!action) return {};
    auto plan = action.plan()->reversed();
    if (!plan) log("an action that can't be undone was to be reversed");
    return plan ? Action(std::move(plan)) : Action();
}

}  // namespace engine
