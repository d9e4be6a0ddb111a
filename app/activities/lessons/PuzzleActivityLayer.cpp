/*
 * Runs one jigsaw after another. loadView takes an animal from a shuffled queue and points to its
 * scene file, applyRole hides the copies that lie in place, and startScene lets each loose piece
 * drop onto its hidden copy. A drop reveals the copy and is counted; the last one brings up the
 * whole animal, and completeActivity then loads the next puzzle.
 */
#include "activities/lessons/PuzzleActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{.activity = {.name = "PuzzleActivityLayer",
                                             .folder = "activities/puzzle_activity/",
                                             .music = {"activities/puzzle_activity/background_music.mp3", 0.5f}}};
const GameRow<PuzzleActivityLayer> row{lesson.activity.name};

constexpr std::string_view Animals[] = {"bear",    "cow",      "deer", "elephant", "fox",
                                        "gorilla", "kangaroo", "lion", "panda",    "moose"};
constexpr std::string_view Board = "board";
constexpr int CompleteAnimalZ = 100;
constexpr float SecondsUntilWhole = 0.5f, AdmiringSeconds = 3;

std::string placeOf(const SceneChainObjectSchema& piece) {
    return piece.objectId + "_piece";
}

}  // namespace

PuzzleActivityLayer::PuzzleActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void PuzzleActivityLayer::loadView() {
    // The queue is refilled only when empty, so all ten animals come up before one repeats. The
    // last of one round can still be the first of the next.
    if (animalQueue.empty()) {
        animalQueue.assign(std::begin(Animals), std::end(Animals));
        std::ranges::shuffle(animalQueue, rng());
    }
    currentAnimal = animalQueue.front();
    animalQueue.erase(animalQueue.begin());
    // startScene adds to shapeCount instead of setting it, so a count left from the last puzzle
    // would make this one impossible to finish.
    shapeCount = placedShapeCount = 0;
    currentJsonPath = asset("{0}.json", currentAnimal);
    SceneChainActivityLayer::loadView();
}

void PuzzleActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    // The two copies of a piece share an objectId. For "leg", the loose one is found as "leg" and
    // the hidden one in place as "leg_piece".
    DomUtils::setSelector(picture, object.isPlaced ? placeOf(object) : object.objectId);
    picture->setVisible(!object.isPlaced);
}

void PuzzleActivityLayer::startScene() {
    for (const SceneChainObjectSchema& piece : sceneFile->objects) {
        if (piece.isPlaced || !piece.isShape) continue;
        if (!sceneHas({Board, piece.objectId, placeOf(piece)})) return;
        ++shapeCount;
        Node* place = node(placeOf(piece));
        onDropInto(node(piece.objectId), place, [this, place] { showPlaced(place); });
    }
    // Completion is checked only after a drop, so a puzzle without pieces would never end.
    if (shapeCount == 0) return giveUp(currentAnimal + " has no pieces");
    if (sceneCounter == 1) speak(clip("instruction"));
}

void PuzzleActivityLayer::showPlaced(Node* place) {
    place->setVisible(true);
    playAlone(clip("puzzle_part_placed"));
    // With four pieces, the first three drops return here and the fourth goes on to the ending.
    if (++placedShapeCount < shapeCount) return;
    speak(clip("puzzle_complete"));
    play(script(
        {{SecondsUntilWhole, [this] { showCompleteAnimal(); }}, {AdmiringSeconds, [this] { completeActivity(); }}}));
}

void PuzzleActivityLayer::showCompleteAnimal() {
    addPicture(contentNode, asset("complete_image/{0}.png", currentAnimal), node(Board)->position(), CompleteAnimalZ);
}

void PuzzleActivityLayer::completeActivity() {
    report(Moment::Complete);
    loadView();
}

}  // namespace WhApp::ActivityCommon
