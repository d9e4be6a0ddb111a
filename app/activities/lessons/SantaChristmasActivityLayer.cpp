/*
 * Plays numbered scenes in a fixed order, with `loadView` as the step from one to the next. A
 * scene moves on by a timer from `Scenes`, by a tap, or, in the two puzzle scenes, when
 * `countShape` has seen all the pieces. Both puzzles share `startPuzzle` and `placedShapeCount`,
 * and differ only in the names of their pieces and in whether a piece is tapped or dragged.
 */
#include "activities/lessons/SantaChristmasActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings santa{.name = "SantaChristmasActivityLayer",
                             .folder = "activities/santa_christmas_activity/",
                             .sceneKeys = {.rotation = true},
                             .music = {"activities/santa_christmas_activity/bg_music.mp3", 0.1f}};
const GameRow<SantaChristmasActivityLayer> row{santa.name};

struct Scene {
    int dialogue;
    float seconds = 0;  // 0: it waits for the child
};
// The entry for scene n is at n - 1. Scene 1 speaks dialogue 0 and scene 2 dialogue 1; from scene
// 3 on the numbers agree, because dialogue 2 is spoken as the answer within scene 2.
constexpr Scene Scenes[] = {{0, 6}, {1, 17}, {3}, {4}, {5, 8}, {6, 7}, {7}, {8, 3}};
constexpr int TalkScene = 2, SearchScene = 3, PuzzleScene = 4, PresentScene = 7, LastScene = 8;
constexpr int AnswerDialogue = 2, ThanksDialogue = 8;
constexpr float AnswerAfterSeconds = 9, FlightSeconds = 2.5f, ThanksSeconds = 4;

constexpr int ShapeCount = 4, HeldZ = 1000;
// The two lists have the same length because `startPuzzle` chooses between them and `countShape`
// waits for `ShapeCount` pieces in either case.
constexpr std::string_view SmallPieces[ShapeCount] = {"reindeer_small_1", "reindeer_small_2", "buggy_wings_small",
                                                      "buggy_base_small"};
constexpr std::string_view Pieces[ShapeCount] = {"reindeer_1", "reindeer_2", "buggy_wings", "buggy_base"};

std::string outlineOf(std::string_view piece) {
    return std::string(piece) + "_grayed";
}

}  // namespace

SantaChristmasActivityLayer::SantaChristmasActivityLayer(const Url& uri) : ActivityLayer(santa, uri) {}

void SantaChristmasActivityLayer::loadView() {
    // Tested before the number is raised, so the index into `Scenes` stays between 0 and 7. The
    // timer of scene 8 ends up here.
    if (sceneNumber == LastScene) return completeActivity();
    if (!loadScene(asset("santa_christmas_scene_{0}.json", ++sceneNumber))) return;
    showScene();
    const Scene& scene = Scenes[sceneNumber - 1];
    speak(clip("dialogues/{0}", scene.dialogue));
    if (scene.seconds > 0) after(scene.seconds, [this] { loadView(); });

    // Scene 2 lasts 17 seconds, so the answer at 9 leaves 8 seconds for it to be heard.
    if (sceneNumber == TalkScene) play(script({{AnswerAfterSeconds, say(clip("dialogues/{0}", AnswerDialogue))}}));
    if (sceneNumber == SearchScene || sceneNumber == PuzzleScene) startPuzzle();
    // Once only, as a second release would call `loadView` again and cut the last scene short.
    if (sceneNumber == PresentScene)
        onTap(contentNode, [this] { loadView(); }, {.when = Tap::ReleasedAnywhere, .once = true});
}

void SantaChristmasActivityLayer::startPuzzle() {
    placedShapeCount = 0;
    const bool isSearch = sceneNumber == SearchScene;
    for (std::string_view name : isSearch ? SmallPieces : Pieces) {
        if (!sceneHas({name, outlineOf(name)})) return;
        Node* piece = node(name);
        Sprite* outline = sprite(outlineOf(name));
        // Both reindeer share the picture "reindeer", while the parts of the buggy use their own
        // names. The views passed on point to constants, so the callbacks can keep them.
        if (isSearch)
            pieceTouchListener(piece, outline);
        else
            puzzleTouchListener(piece, outline, name.starts_with("reindeer") ? "reindeer" : name);
    }
}

void SantaChristmasActivityLayer::pieceTouchListener(Node* piece, Node* outline) {
    // The piece counts when it is tapped, not when it lands. The last one still arrives in view,
    // for its flight takes 2.5 seconds and the scene changes after 4. Without its listeners a
    // piece can't be counted twice.
    onTap(piece, [this, piece, outline] {
        piece->removeListeners();  // on its way it must not hide another from the finger
        piece->run(together(moveTo(FlightSeconds, outline->position()), scaleTo(FlightSeconds, 1)));
        countShape();
    });
}

void SantaChristmasActivityLayer::puzzleTouchListener(Node* piece, Sprite* outline, std::string_view picture) {
    // The outline itself turns into the finished picture, so the dragged piece is merely hidden. A
    // piece dropped elsewhere stays where it was let go.
    auto arrived = [this, piece, outline, picture] {
        outline->setTexture(asset("{0}.png", picture));
        piece->setVisible(false);
        countShape();
    };
    onDragTo(piece, outline, arrived, {.goesHome = false, .heldZ = HeldZ});
}

void SantaChristmasActivityLayer::countShape() {
    // Equality lets the thanks and the timer start just once, at the fourth piece.
    if (++placedShapeCount != ShapeCount) return;
    speak(clip("dialogues/{0}", ThanksDialogue));
    after(ThanksSeconds, [this] { loadView(); });
}

}  // namespace WhApp::ActivityCommon
