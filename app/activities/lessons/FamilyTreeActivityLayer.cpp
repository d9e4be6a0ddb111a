/*
 * Plays seventeen scenes from a table that gives a scene its opening pause, the lines told while
 * frames glow, and what follows them. startScene turns the entry into one sequence; bulbs and task
 * pieces get their listeners at once, a single drop not until the lines are over. The handlers
 * find pictures by the selectors that applyRole has set before. They reveal hidden pictures and,
 * when the job is done, play a sequence that leads to the next scene or, after the last drop,
 * completes the activity.
 */
#include "activities/lessons/FamilyTreeActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "FamilyTreeActivityLayer", .folder = "activities/family_tree_activity/"},
    .firstFile = "scene_1.json",
    .beginsSilent = true};
const GameRow<FamilyTreeActivityLayer> row{lesson.activity.name};

enum Role { Hidden = -1, Moved = 1, DropPlace, GiftPiece, CakePiece, TreePiece, FirstBulb = 10 };
constexpr std::string_view MovedNode = "moved_node", PlacedNode = "placed_node", Eyes = "eyes";
constexpr std::string_view Tree = "tree_frame", Milo = "milo_frame", Sister = "sister_frame", Father = "father_frame",
                           Mother = "mother_frame", Grandmother = "grandmother_frame",
                           Grandfather = "grandfather_frame";
const std::set<std::string_view> FrameNames{Tree, Milo, Sister, Father, Mother, Grandmother, Grandfather};

constexpr int BulbCount = 8, BulbStep = 10, WhiteBulbOffset = 5;  // the white bulb 15 lights the bulb 10
constexpr int NoClip = 0, LastSuccessClip = 29, GoodbyeClip = 30;
constexpr int GlowFrames = 3, Blinks = 4;
// One glow is three pictures of 0.3 s, so 0.9 s. A line's seconds should cover its glows: for clip
// 1, seven glows take 6.3 s of the 8 s.
constexpr float SecondsPerGlow = 0.3f, SecondsPerBlink = 0.6f;
constexpr float BreathSeconds = 1, ShortLookSeconds = 1.5f, LongLookSeconds = 2;

}  // namespace

// A clip, and the frame that glows round whom it tells of.
struct FamilyTreeActivityLayer::Line {
    int clip;
    std::string_view frame = {};
    int glows = 0;
    float seconds = 0;
};

// One link of a chain: target is the picture revealed when the piece arrives, nextPiece the one to
// drag after it. The last link leaves nextPiece empty.
struct FamilyTreeActivityLayer::TaskStep {
    std::string_view target, nextPiece = {};
};

namespace {

struct Script {
    enum Then { GoOn, Drop, Task, Bulbs };
    float pause;
    std::vector<FamilyTreeActivityLayer::Line> lines;
    Then then;
    int successClip = NoClip;  // of the drop
};
// Scene n is entry n - 1, so an inserted entry shifts the scenes after it.
const Script Scripts[] = {
    {8, {}, Script::GoOn},
    {1, {{1, Milo, 7, 8}, {2, Tree, 7, 7}}, Script::GoOn},
    {1, {{3, Milo, 8, 8}, {4, Tree, 4, 4}}, Script::Drop, 5},
    {1, {{6, Milo, 3, 3.5f}, {7, Sister, 5, 4.5f}}, Script::Drop},
    {1, {{8, Tree, 3, 3.5f}}, Script::Drop, 9},
    {1, {{10, Milo, 3, 4}, {11, Father, 4, 5}}, Script::GoOn},
    {0.5f, {{12}}, Script::Task},
    {1, {{13, Tree, 3, 3.5f}}, Script::Drop, 14},
    {1, {{15, Milo, 3, 4}, {16, Mother, 4, 5}}, Script::GoOn},
    {0, {{17}}, Script::Bulbs},
    {1, {{18, Tree, 3, 3.5f}}, Script::Drop, 19},
    {1, {{20, Milo, 4, 5}, {21, Grandmother, 4, 5}}, Script::GoOn},
    {0.5f, {{22}}, Script::Task},
    {1, {{23, Tree, 3, 3.5f}}, Script::Drop, 24},
    {1, {{25, Milo, 4, 5}, {26, Grandfather, 5, 6}}, Script::GoOn},
    {0.5f, {{27}}, Script::Task},
    {1, {{28, Tree, 3, 3.5f}}, Script::Drop, LastSuccessClip},
};

// By the role of a task's first piece.
const std::map<int, std::vector<FamilyTreeActivityLayer::TaskStep>> Tasks{
    {GiftPiece, {{"wrap_1", "wrap_2_frame"}, {"wrap_2", "wrap_3_frame"}, {"wrap_3", "ribbon_frame"}, {"ribbon"}}},
    {CakePiece, {{"cream", "strawberry_1"}, {"strawberry", "candle_1"}, {"candle"}}},
    {TreePiece,
     {{"top_star_tree", "bulb"},
      {"bulbs", "red_marbel"},
      {"red_marbles", "red_ribbon"},
      {"red_ribbons", "white_star"},
      {"white_stars", "yellow_marbel"},
      {"yellow_marbles", "yellow_star"},
      {"yellow_stars"}}},
};

}  // namespace

FamilyTreeActivityLayer::FamilyTreeActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

// The tests don't exclude one another: a picture may pass several, and the selector set last
// stays. mark can hide a picture but doesn't show it again, so a frame is hidden whatever its
// role.
void FamilyTreeActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    const auto mark = [picture](std::string_view selector, bool isVisible) {
        DomUtils::setSelector(picture, selector);
        if (!isVisible) picture->setVisible(false);
    };
    if (object.objectId == "eyes_open") mark(Eyes, true);
    if (FrameNames.contains(object.objectId)) mark(object.objectId, false);

    if (object.answer == Hidden) mark(object.objectId, false);
    if (object.answer == Moved) mark(MovedNode, true);
    if (object.answer == DropPlace) mark(PlacedNode, false);
    if (Tasks.contains(object.answer)) mark(object.objectId, true);
    if (object.answer >= FirstBulb) {
        const bool isWhite = object.objectId == "white_bulb";
        // A lit bulb and its white one share an answer: 20 becomes a hidden "20" for the lit one
        // and a visible "25" for the white one.
        mark(std::to_string(object.answer + (isWhite ? WhiteBulbOffset : 0)), isWhite);
    }
}

void FamilyTreeActivityLayer::startScene() {
    // The counter starts at 1; beyond 17 the last entry is used again.
    const Script& scene = Scripts[std::min<int>(sceneCounter, std::size(Scripts)) - 1];
    if (sceneCounter == 1) {
        playSound(clip("background_music"));  // until somebody speaks
        blink(Eyes, SecondsPerBlink, Blinks);
    }

    std::vector<Action> steps{wait(scene.pause)};
    for (const Line& line : scene.lines) steps.push_back(tell(line));
    if (scene.then == Script::GoOn) steps.push_back(nextScene());
    // As a step of the sequence this runs after the lines, so the piece can't be dropped before.
    // The reference to scene still holds then because the table lives as long as the program.
    if (scene.then == Script::Drop) steps.push_back(call([this, &scene] { setListeners(scene.successClip); }));
    play(sequence(std::move(steps)));

    if (scene.then == Script::Bulbs) return setBulbListeners();
    // The task is found by the scene's objects, not by its script: the first one with role 3, 4 or
    // 5 is the piece the child starts with. A script that says Task without such an object gives
    // up.
    const auto first =
        std::ranges::find_if(sceneFile->myScene, [](const auto& object) { return Tasks.contains(object.answer); });
    if (first != sceneFile->myScene.end())
        setTaskListeners(node(first->objectId), Tasks.at(first->answer));
    else if (scene.then == Script::Task)
        giveUp(filled("scene {0} has no task", sceneCounter));
}

// With a frame, two things run side by side: the frame's own action shows it, lets it glow and
// hides it after the line's seconds, while the sequence speaks the clip. The inner call passes no
// frame, so it goes one level deep.
Action FamilyTreeActivityLayer::tell(const Line& line) {
    if (Node* frame = line.frame.empty() ? nullptr : node(line.frame)) {
        const Action glow = film(asset("frame_{0}.png"), 1, GlowFrames, SecondsPerGlow, line.glows);
        const Action shine = call([frame, glow, seconds = line.seconds] {
            frame->run(together(glow, sequence(show(), wait(seconds), hide())));
        });
        return sequence(shine, tell({.clip = line.clip, .seconds = line.seconds}));
    }
    return sequence(say(clip("{0}", line.clip)), wait(line.seconds));
}

// --- what the child does

void FamilyTreeActivityLayer::setListeners(int successClip) {
    if (!sceneHas({MovedNode, PlacedNode})) return;
    onDropInto(node(MovedNode), node(PlacedNode), [this, successClip] { afterDrop(successClip); });
}

void FamilyTreeActivityLayer::afterDrop(int successClip) {
    reveal(node(PlacedNode));
    const Line success{successClip, Tree, 4, 4.5f}, goodbye{GoodbyeClip, Milo, 3, 3.5f};
    // Scene 4 is the drop without a clip and goes on after 1.5 s. Clip 29 marks the last scene, so
    // the goodbye and the end follow it; the other drops speak their clip and go on.
    if (successClip == NoClip)
        play(sequence(wait(ShortLookSeconds), nextScene()));
    else if (successClip == LastSuccessClip)
        play(sequence(wait(BreathSeconds), tell(success), tell(goodbye), call([this] { completeActivity(); })));
    else
        play(sequence(wait(BreathSeconds), tell(success), nextScene()));
}

// Works through the chain link by link, calling itself from the drop with the steps that are left.
// For the cake, the first piece lands on cream, strawberry_1 appears and lands on strawberry, then
// candle_1 on candle; nothing is left, and the next scene comes after 2 s.
void FamilyTreeActivityLayer::setTaskListeners(Node* piece, std::span<const TaskStep> steps) {
    const TaskStep& step = steps.front();
    // The next piece is looked up before this drop is offered, so the handler below can count on
    // finding it.
    if (!sceneHas({step.target}) || (steps.size() > 1 && !sceneHas({step.nextPiece}))) return;
    piece->setVisible(true);
    // step refers into Tasks and rest is a view of it; both stay valid because Tasks is never
    // changed or destroyed while scenes run.
    onDropInto(piece, node(step.target), [this, &step, rest = steps.subspan(1)] {
        reveal(node(step.target));
        if (rest.empty())
            play(sequence(wait(LongLookSeconds), nextScene()));
        else
            setTaskListeners(node(step.nextPiece), rest);
    });
}

void FamilyTreeActivityLayer::setBulbListeners() {
    for (int bulb = 1; bulb <= BulbCount; ++bulb) {
        const std::string lit = std::to_string(bulb * BulbStep),
                          white = std::to_string(bulb * BulbStep + WhiteBulbOffset);
        if (!sceneHas({lit, white})) return;
        // A white bulb counts once, so eight different ones are needed. litBulbCount isn't reset,
        // which works as long as the table has a single scene with bulbs.
        onTapOnce(node(white), [this, lit] {
            reveal(node(lit));
            if (++litBulbCount == BulbCount) play(sequence(wait(ShortLookSeconds), nextScene()));
        });
    }
}

void FamilyTreeActivityLayer::reveal(Node* picture) {
    picture->setVisible(true);
    playAlone(clip("select_sound"));
}

}  // namespace WhApp::ActivityCommon
