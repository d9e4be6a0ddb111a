// The named animations of scene files: their attributes, and what each does to a node.
#include "activities/framework/BaseActivityLayer.h"

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Speech.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::ActivityCommon {

namespace {

using Attributes = AnimationAttributesSchema;

// Ties a name from a scene file to the method that performs it. `getAnimationAttributes` takes its
// defaults from the row, and `runAnimation` calls `run` once the delay is over.
struct Kind {
    std::string_view name;
    void (BaseActivityLayer::*run)(Node*, const AnimationSchema&);
    // The defaults that differ from kind to kind.
    float angle = 0, speed = 0;
    // Like the angle and the speed above, this holds only when the file leaves the key out: an
    // endless cloud with "repeatForever": false crosses once.
    bool repeatForever = false;
};
// A new animation needs a row here as well as its method, since a name without a row gets no
// attributes and never runs. The rows live as long as the program, so a delayed start can keep a
// pointer to one.
constexpr Kind kinds[] = {
    {.name = "wiggling", .run = &BaseActivityLayer::runWigglAnimation, .angle = 10},
    {.name = "toandfro", .run = &BaseActivityLayer::runToAndFroAnimation, .angle = 10},
    {.name = "nodding", .run = &BaseActivityLayer::runNoddAnimation, .speed = 1},
    {.name = "rotate", .run = &BaseActivityLayer::runRotateAnimation, .speed = 0.5f},
    {.name = "cloud_endless_animation", .run = &BaseActivityLayer::runCloudsEndlessAnimation, .repeatForever = true},
    {"cloud_move_animation", &BaseActivityLayer::runCloudsMovementAnimation},
    {"frame", &BaseActivityLayer::runFrameAnimation},
    {"pulsating", &BaseActivityLayer::runPulsatingAnimation},
    {"pulsating_v2", &BaseActivityLayer::runPulsatingV2Animation},
    {"poping", &BaseActivityLayer::runPopingAnimation},
    {"scaleto", &BaseActivityLayer::runScaleToAnimation},
    {"hint", &BaseActivityLayer::runHintAnimation},
    {"fadeto", &BaseActivityLayer::runFadeToAnimation},
    {"bounce", &BaseActivityLayer::runBounceAnimation},
    {"moveto", &BaseActivityLayer::runMoveToAnimation},
    {"movetovec", &BaseActivityLayer::runMoveToVecToAnimation},
    {"wonder", &BaseActivityLayer::runWonderAnimation},
    {"jumpto", &BaseActivityLayer::runJumpToAnimation},
    {"emit", &BaseActivityLayer::runEmitAnimation},
    {"readd", &BaseActivityLayer::runReaddToAnimation},
    {"zindex", &BaseActivityLayer::runZindexAnimation},
    {"stopallactions", &BaseActivityLayer::runCancleAllActionAnimation},
};

// Compares whole names, case included. Null means an unknown name, which both callers have to
// check before they use the row.
const Kind* findKind(std::string_view name) {
    const Kind* kind = std::ranges::find(kinds, name, &Kind::name);
    return kind == std::end(kinds) ? nullptr : kind;
}

// Brings a place on the design's width to the middle of the screen.
Point screenOffset() {
    return {Utilities::getVisibleWidthAdjustmentFactor(), 0};
}

// Sound and motion start at the same moment. Wrapped inside a loop the sound comes again with each
// cycle; put around a loop it is started once.
Action withSound(const Attributes& attributes, Action cycle) {
    return together(noise(attributes.sfxId), std::move(cycle));
}

Action onceOrForever(const Attributes& attributes, Action cycle) {
    return attributes.repeatForever ? forever(std::move(cycle)) : cycle;
}

// Meant to run beside an endless action on the same node. It ends whatever else runs on that node
// too, not just the animation that asked for it, and leaves the node as it looks at that moment.
Action stopEverythingAfter(float seconds) {
    return sequence(wait(seconds), callWithNode([](Node* node) { node->stopActions(); }));
}

// Both ends are absolute places, so repeated hops can't add up to a drift. A node that is away
// from home when the hop starts is back there after one cycle. With a duration of 1 and a distance
// of 30 it spends 0.5 seconds on the way to y + 30 and 0.5 on the way back.
Action hop(const Attributes& attributes, Point home) {
    const float half = attributes.duration / 2;
    return sequence(moveTo(half, home + Point{0, float(attributes.distance)}), moveTo(half, home));
}

// Both sizes are absolute scales, not factors; a caller that has a factor multiplies it out first,
// as `runHintAnimation` does.
Action swell(const Attributes& attributes, float large, float normal) {
    const float half = attributes.duration / 2;
    return withSound(attributes, sequence(scaleTo(half, large), scaleTo(half, normal)));
}

}  // namespace

// Starts from the schema's defaults, lays those of the kind over them and then reads the file's
// keys. Null for an unknown name, which `runAnimations` and `runAnimation` take as a sign to skip
// the animation.
std::shared_ptr<Attributes> BaseActivityLayer::getAnimationAttributes(std::string_view name,
                                                                      const JsonDictionary& json) {
    const Kind* kind = findKind(name);
    if (!kind) return nullptr;
    Attributes read;
    read.repeatForever = json.getItemBoolvalue("repeatForever", kind->repeatForever);
    read.nRepeate = json.getItemIntValue("nRepeate", read.nRepeate);
    read.hasXfactor = json.getItemBoolvalue("hasXfactor");
    read.sfxId = json.getItemStringValue("sfxId");
    read.direction = json.getItemStringValue("direction");
    read.parentId = json.getItemStringValue("parentId");
    // Distance and angle are cut to whole numbers towards zero: 7.9 becomes 7 and -7.9 becomes -7.
    read.distance = int(json.getItemFloatValue("distance"));
    read.angle = int(json.getItemFloatValue("angle", kind->angle));
    read.zIndex = json.getItemIntValue("zIndex", read.zIndex);
    // Has to come before the loop below, which passes the present value of each field as the
    // fallback for a missing key. Set afterwards, it would overwrite the speed from the file.
    read.speed = kind->speed;
    const std::pair<const char*, float*> numbers[] = {{"delay", &read.delay},
                                                      {"duration", &read.duration},
                                                      {"clickDelay", &read.clickDelay},
                                                      {"scaleF", &read.scaleF},
                                                      {"scale", &read.scale},
                                                      {"opacity", &read.opacity},
                                                      {"speed", &read.speed},
                                                      {"leftAngle", &read.leftAngle},
                                                      {"rightAngle", &read.rightAngle},
                                                      {"frameDelay", &read.frameDelay},
                                                      {"repeatDelay", &read.repeatDelay},
                                                      {"x", &read.x},
                                                      {"y", &read.y}};
    for (const auto& [key, number] : numbers) *number = json.getItemFloatValue(key, *number);
    read.frames = json.getStrings("frames");
    for (const JsonDictionary& point : json.getItems("points"))
        read.points.push_back({std::trunc(point.getItemFloatValue("x")), std::trunc(point.getItemFloatValue("y"))});
    for (const JsonDictionary& item : json.getItems("afterAnimations"))
        read.afterAnimations.push_back(AnimationSchema::parse(item));
    return std::make_shared<Attributes>(std::move(read));
}

// --- starting

void BaseActivityLayer::afterDelay(float seconds, Node* node, std::function<void()> then) {
    if (!node) return;
    // The reference keeps the node alive until the wait is over, so that asking whether it is on
    // stage is valid even when the node has been removed meanwhile.
    run(sequence(wait(seconds), call([held = Ref(node), then = std::move(then)] {
                     if (held->isOnStage()) then();
                 })));
}

// An animation whose type is neither "time" nor "click" is left alone here; something else has to
// start it.
void BaseActivityLayer::runAnimations(Node* node, const Animations& animations) {
    const AnimationStarter start = std::bind_front(&BaseActivityLayer::runAnimation, this);
    for (const AnimationSchema& animation : animations) {
        if (!animation.attributes) continue;
        if (animation.type == "time") runAnimation(node, animation);
        // `clickDelay` is the time before the node begins to answer clicks. The animation's own
        // `delay` comes on top, after the click, because `start` goes through `runAnimation`.
        if (animation.type == "click")
            afterDelay(animation.attributes->clickDelay, node,
                       [this, node, animation, start] { enableClickBehavior(node, animation, start); });
    }
}

void BaseActivityLayer::runAnimation(Node* node, const AnimationSchema& animation) {
    const Kind* kind = findKind(animation.name);
    if (!kind || !animation.attributes) return;
    // The lambda holds a copy of the animation, so the caller's list may change or go during the
    // wait.
    afterDelay(animation.attributes->delay, node,
               [this, kind, node, animation] { (this->*kind->run)(node, animation); });
}

// The place and scale to which a node belongs, even while another animation has it elsewhere. The
// renderer's note comes first, then the record, shifted to the screen: x 100 with an offset of 40
// gives 140. A node with neither counts as being at home where it is now.
BaseActivityLayer::Home BaseActivityLayer::homeOf(const Node* node) {
    if (const Home* rendered = DomUtils::getData<Home>(node, HomeKey)) return *rendered;
    const SceneObjectDataSchema* record = getObjectData(node);
    return record ? Home{record->position() + screenOffset(), record->scale} : Home{node->position(), node->scale()};
}

// --- turning

void BaseActivityLayer::runWigglAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // The turns are relative and add up to zero, so the node ends as it began: an angle of 10
    // takes it to -10, 0, 10 and 0. Four turns of half the duration make a cycle last twice the
    // duration.
    const Action left = rotateBy(how.duration / 2, float(-how.angle)), right = reverse(left);
    node->run(onceOrForever(how, withSound(how, sequence(left, right, right, left))));
}

void BaseActivityLayer::runToAndFroAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // Swings to one side only and back, for an angle of 10 to -10 and then 0, in one duration.
    // Without `repeatForever` it swings at least once, even if `nRepeate` is 0 or less.
    const Action left = rotateBy(how.duration / 2, float(-how.angle));
    const Action cycle = withSound(how, sequence(left, reverse(left)));
    node->run(how.repeatForever ? forever(cycle) : repeat(std::max(how.nRepeate, 1), cycle));
}

void BaseActivityLayer::runNoddAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // `speed` is the seconds that one turn takes, and both angles carry their own sign. They have
    // to cancel out, such as -5 and 5, or the node turns a little further with each round of the
    // endless loop.
    const Action left = rotateBy(how.speed, how.leftAngle), right = rotateBy(how.speed, how.rightAngle);
    node->run(forever(sequence(left, right, right, left)));
}

void BaseActivityLayer::runRotateAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // `speed` is the seconds for one turn by `angle`, so a larger value turns more slowly. The
    // sound stands outside the loop and is started once.
    node->run(withSound(how, onceOrForever(how, rotateBy(how.speed, float(how.angle)))));
    // For an endless turn the duration is the total time, after which the node stops; 0 lets it
    // turn on.
    if (how.repeatForever && how.duration > 0) node->run(stopEverythingAfter(how.duration));
}

// --- changing the look

void BaseActivityLayer::runFrameAnimation(Node* node, const AnimationSchema& animation) {
    constexpr float secondsBetweenRuns = 0.2f;
    const Attributes& how = *animation.attributes;
    if (how.frames.empty()) return;
    const Action film =
        Utilities::createAnimateFromFrameList(how.frames, node->contentSize(), how.frameDelay, 1, false);
    // A counted film pauses after each run and its sound starts with the pictures. Otherwise
    // `repeatDelay` comes before each run, and the sound starts with that wait.
    if (!how.repeatForever && how.nRepeate >= 1)
        node->run(repeat(how.nRepeate, sequence(withSound(how, film), wait(secondsBetweenRuns))));
    else
        node->run(onceOrForever(how, withSound(how, sequence(wait(how.repeatDelay), film))));
}

void BaseActivityLayer::runPulsatingAnimation(Node* node, const AnimationSchema& animation) {
    const Action glimmer = sequence(fadeTo(1, 230), fadeTo(1, 255));
    const Action breathe = sequence(scaleTo(1, 1.05f), scaleTo(1, 1));
    node->run(forever(together(glimmer, breathe)), AppManager::getTag());
    // One breath lasts 2 seconds, and the duration is the total time. A multiple of 2 therefore
    // stops the node at about full opacity and a scale of 1.
    if (!animation.attributes->repeatForever) node->run(stopEverythingAfter(animation.attributes->duration));
}

void BaseActivityLayer::runPopingAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // `scaleF` is the scale to reach, not a factor. The way back leads to the home scale, so a
    // second run that starts while the node is still swollen doesn't take that size for the normal
    // one.
    node->run(onceOrForever(how, swell(how, how.scaleF, homeOf(node).scale)));
}

void BaseActivityLayer::runScaleToAnimation(Node* node, const AnimationSchema& animation) {
    // The loop never finishes by itself: it holds the node at that scale until its actions are
    // stopped.
    node->run(forever(scaleTo(animation.attributes->duration, animation.attributes->scale)));
}

void BaseActivityLayer::runHintAnimation(Node* node, const AnimationSchema& animation) {
    constexpr float secondsBeforeFirstPulse = 0.3f;
    const Attributes& how = *animation.attributes;
    // A counted hint ends by making the node invisible, so the next one has to show it again
    // first.
    node->setOpacity(255);
    // Here `scaleF` is a factor of the present scale: 1.2 on a node at 0.5 swells it to 0.6 and
    // back to 0.5.
    const Action pulse = swell(how, node->scale() * how.scaleF, node->scale());
    if (!how.repeatForever && how.nRepeate > 0)
        node->run(sequence(wait(secondsBeforeFirstPulse), repeat(how.nRepeate, pulse), fadeTo(0, 0)));
    else
        node->run(onceOrForever(how, pulse));
}

void BaseActivityLayer::runFadeToAnimation(Node* node, const AnimationSchema& animation) {
    constexpr int faint = 150;
    const Attributes& how = *animation.attributes;
    node->setOpacity(faint);
    const Action fade = fadeTo(how.duration, int(how.opacity));
    // Each direction takes the full duration, so one round of the endless fade lasts twice that
    // long. A single fade ends at the opacity from the file.
    node->run(how.repeatForever ? forever(sequence(fade, fadeTo(how.duration, faint))) : fade);
}

// --- moving

void BaseActivityLayer::runPulsatingV2Animation(Node* node, const AnimationSchema& animation) {
    node->run(forever(hop(*animation.attributes, homeOf(node).position)));
}

void BaseActivityLayer::runBounceAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    node->run(onceOrForever(how, withSound(how, hop(how, homeOf(node).position))));
}

void BaseActivityLayer::runCloudsMovementAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // `distance` is the whole width of the swing, halved in whole numbers: 75 gives 37 to either
    // side. The first leg starts from wherever the node is and takes the full duration as well.
    const Point middle = node->position() + screenOffset(), half{float(how.distance / 2), 0};
    node->run(forever(sequence(moveTo(how.duration, middle - half), moveTo(how.duration, middle + half))));
}

void BaseActivityLayer::runCloudsEndlessAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    // This kind has no default speed, so a scene has to give one above 0 or the cloud stays where
    // it is.
    driftAcross(node, 0, Utilities::getVisibleSize().width, how.speed, how.repeatForever ? Endless : 1);
}

void BaseActivityLayer::driftAcross(Node* node, float leftEdge, float rightEdge, float speed, std::uint32_t times) {
    // Also keeps the divisions below from dividing by zero.
    if (speed <= 0) return;
    const Point start = node->position();
    // Half the width on both sides hides the node before it jumps from left to right. A node 100
    // wide between edges 0 and 1000 travels from 1050 to -50, which takes 22 seconds at a speed of
    // 50.
    const float margin = node->contentSize().width / 2;
    const Point left{leftEdge - margin, start.y}, right{rightEdge + margin, start.y};
    const Action crossing = sequence(place(right), moveTo(right.distanceTo(left) / speed, left));
    // The first leg leaves from where the node is and doesn't count towards `times`. With 1 the
    // node drifts out, crosses the sky once more and stays beyond the left edge.
    node->run(sequence(moveTo(start.distanceTo(left) / speed, left), repeat(times, crossing)));
}

void BaseActivityLayer::runMoveToAnimation(Node* node, const AnimationSchema& animation) {
    constexpr int countAtFirstPoint = 3;
    Attributes& how = *animation.attributes;
    // The four directions count from the present place, so running the animation again moves the
    // node on by the same distance. Any other direction except "xy" leaves the target where the
    // node is.
    Point target = node->position();
    if (how.direction == "x") target.x += float(how.distance);
    if (how.direction == "y") target.y += float(how.distance);
    if (how.direction == "-x") target.x -= float(how.distance);
    if (how.direction == "-y") target.y -= float(how.distance);
    if (how.direction == "xy") {
        // `nRepeate` counts down through the points: 3 picks index 0, 2 picks index 1, and so on.
        // A value above 3 gives a negative index and is refused like one past the end.
        const std::int64_t index = std::int64_t(countAtFirstPoint) - how.nRepeate;
        if (index < 0 || index >= std::ssize(how.points))
            return log("the scene animation \"moveto\" has no point " + std::to_string(index));
        target = how.points[index] + screenOffset();
        // Changes the attributes themselves, not a copy, so the next run that uses the same
        // attributes goes to the next point.
        --how.nRepeate;
    }
    node->run(moveTo(how.duration, target));
}

void BaseActivityLayer::runMoveToVecToAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    const Action there = moveTo(how.duration, {how.x + (how.hasXfactor ? std::trunc(screenOffset().x) : 0), how.y});
    const SceneObjectDataSchema* record = getObjectData(node);
    // The way back follows the same rule as the way there: without `hasXfactor` both use the
    // file's coordinates unshifted.
    const Action back = moveTo(how.duration, record && !how.hasXfactor ? record->position() : homeOf(node).position);
    // `runAnimation` has already waited `delay` once. The endless form waits again before each
    // leg, so with a delay of 1 the first move begins after 2 seconds.
    node->run(how.repeatForever ? forever(sequence(wait(how.delay), there, wait(how.delay), back)) : there);
}

void BaseActivityLayer::runWonderAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    std::vector<Action> legs;
    for (Point point : how.points)
        legs.push_back(moveTo(how.duration / float(how.points.size()), point + screenOffset()));
    node->run(sequence(std::move(legs)));
}

void BaseActivityLayer::runJumpToAnimation(Node* node, const AnimationSchema& animation) {
    constexpr float height = 100;
    const Attributes& how = *animation.attributes;
    // The landing place is taken from the file as it is, without the screen offset that the points
    // of "moveto" and "wonder" get.
    node->run(jumpTo(how.duration, {how.x, how.y}, height, 1));
}

// Sends off a copy of the node's picture and leaves the node itself in place. A node that isn't a
// sprite, or has no picture or parent, emits nothing.
void BaseActivityLayer::runEmitAnimation(Node* node, const AnimationSchema& animation) {
    const Attributes& how = *animation.attributes;
    const auto* source = dynamic_cast<Sprite*>(node);
    if (!source || !source->texture() || !node->parent()) return;
    Sprite* copy = Sprite::create(source->texture());
    copy->setPosition(node->position());
    node->parent()->add(copy, node->z());
    const auto distance = float(how.distance);
    copy->run(moveBy(how.duration, how.direction == "x" ? Point{distance, 0} : Point{0, distance}));
    // Checks at most once a second. An invisible copy is kept while it has actions left, since one
    // of them may still show it or move it.
    copy->every(std::max(how.duration, 1.f), "removeWhenGone", [copy] {
        const bool isOffScreen = !copy->worldBox().intersects({{}, Utilities::getVisibleSize()});
        if (isOffScreen || (copy->opacity() == 0 && copy->actionCount() == 0)) copy->remove();
    });

    SceneObjectDataSchema* record = getObjectData(node);
    if (!record) return;
    // With the record attached, `homeOf` finds a home for the copy as well. The record is shared,
    // not copied, and has to outlive the copy.
    DomUtils::setData(copy, ObjectData, record);
    for (const AnimationSchema& each : record->animations) {
        // Leaving out "emit" keeps the copy from emitting copies of its own without end. The
        // others start whatever their type, "click" ones included.
        if (each.name != "emit") runAnimation(copy, each);
        // Covers the sound of "emit" itself too, and doesn't wait for the animations' delays.
        if (each.attributes) playAudioFromId(each.attributes->sfxId);
    }
}

// --- the tree

void BaseActivityLayer::runReaddToAnimation(Node* node, const AnimationSchema& animation) {
    const std::string& parentId = animation.attributes->parentId;
    Node* parent = parentId.empty() ? nullptr : DomUtils::querySelector(this, parentId);
    // Walks up from the new parent to the root. Meeting the node on the way, or as the parent
    // itself, would mean a ring in the tree, so the move is refused.
    for (Node* above = parent; above; above = above->parent())
        if (above == node) return log("the scene animation \"readd\" can't put \"" + parentId + "\" into itself");
    // An empty or unknown parent id puts the node directly into the layer; its z stays the same.
    node->moveOver(parent ? parent : this, node->z());
}

void BaseActivityLayer::runZindexAnimation(Node* node, const AnimationSchema& animation) {
    node->setZ(animation.attributes->zIndex);
}

// Ends the actions already running on the node. Animations still waiting in `afterDelay` start
// later all the same.
void BaseActivityLayer::runCancleAllActionAnimation(Node* node, const AnimationSchema&) {
    node->stopActions();
}

}  // namespace WhApp::ActivityCommon
