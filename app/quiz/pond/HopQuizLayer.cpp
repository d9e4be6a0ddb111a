/*
 * Provides the grid, the logs and the way home for the hopping games. setupLayoutProperties must
 * run before the logs are made, since they take their size from it. loadView places the hive and
 * starts the bee's wings where the scene has a hive.
 */
#include "quiz/pond/HopQuizLayer.h"

#include "kit/kit.h"
#include "schema/RealWorldObjectSchema.h"

namespace WhApp::Quiz {

namespace {

constexpr float SideMargin = 30;
constexpr int HiveZ = 500;
constexpr std::string_view BeeFrame = "common/scenes/scene131/bee_animation_frames/rws131_bee_frame_{0}.png";

}  // namespace

void HopQuizLayer::setupLayoutProperties(float bottom, float height, float tileMargin) {
    // Both sides lose the margin: a canvas 1024 wide leaves 964 for the grid.
    gridRect = {canvasOrigin + Point{SideMargin, bottom}, {canvasSize.width - 2 * SideMargin, height}};
    gridLocations = LayoutHelper::getLocationsInGrid(gridRect, LayoutGrid::RowStaggered, GridRows, GridColumns);
    tileSize = {gridLocations.cellSize.width - tileMargin, gridLocations.cellSize.height - tileMargin};
}

AttributeSpriteSchema* HopQuizLayer::createQuizSprite(const RealWorldObjectSchema& object, Point position) const {
    AttributeSpriteSchema* tile = AttributeSpriteSchema::create(object.imageUri, position);
    tile->objectId = object.objectId;
    tile->fitSize = tileSize;
    // A touched log keeps its depth, so it doesn't rise over its neighbours or the hopper.
    tile->bringToFrontOnTouch = false;
    return tile;
}

void HopQuizLayer::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    Node* hive = findNode("rws131_hive");
    if (!hive) return;  // then the hopper is no bee
    hive->moveOver(this, HiveZ);
    hive->setPosition(canvasSize.width - hive->contentSize().width / 2, hive->position().y);
    findNode(Hopper)->run(forever(film(BeeFrame, {0, 1, 2, 1, 0}, 0.2f)));
}

void HopQuizLayer::animateResultAndCallComplete() {
    logDetail(quizName + "::animateResultAndCallComplete");
    const Node* home = findNode(quizSet->customKey3);
    if (!home) return completeAfter(0);
    // The middle of the home's left edge: a home 200 wide at x = 924 gives a door at 824.
    const Point door = toLocal(home->worldPosition()) - Point{home->contentSize().width / 2, 0};
    findNode(Hopper)->run(sequence(jumpTo(0.25f, door, 50, 1), wait(0.3f), completion()));
}

}  // namespace WhApp::Quiz
