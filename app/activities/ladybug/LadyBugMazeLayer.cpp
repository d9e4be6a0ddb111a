/*
 * Cuts the screen into a maze grid, and draws the walls and the goal for the games that derive
 * from this layer. The maze stays empty until setMazeParameters has run. The walls, the goal and
 * maze() all read it, so that call comes first.
 */
#include "activities/ladybug/LadyBugMazeLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr int WallZ = 100;
constexpr int SideMargin = 50;  // room for who waits at the entrance and at the exit

}  // namespace

LadyBugMazeLayer::LadyBugMazeLayer(const ActivitySettings& settings, const Url& uri)
    : LadyBugLayer(settings, uri, "maze_game_scene") {}

void LadyBugMazeLayer::setMazeParameters(int rows, int cols) {
    // Cells are square, so the tighter side decides. Two spare rows come off the height: 4 rows
    // and 9 columns on 1000 x 540 give min(540 / 6, 900 / 9) = 90.
    const int byHeight = int(visibleSize.height) / (rows + 2);
    const int byWidth = (int(visibleSize.width) - 2 * SideMargin) / cols;
    maze_.emplace(rows, cols, std::min(byHeight, byWidth), visibleSize);
}

void LadyBugMazeLayer::drawMaze(std::string_view lineColor, float radius) {
    drawNode = DrawNode::create();
    contentNode->add(drawNode, WallZ);
    for (const Maze::Wall& wall : maze_->walls())
        drawNode->drawSegment(wall.from, wall.to, radius, Utilities::parseHexColor4F(lineColor));
}

Sprite* LadyBugMazeLayer::addGoal(const std::string& picture, float scale, float cellsLeft) {
    // Measured at its final scale, since the picture is placed before it is scaled.
    const Size size = sizeOf(picture) * scale;
    const Point place{maze_->box().maxX() - cellsLeft * float(maze_->cellSize()) + 1.2f * size.width,
                      0.9f * maze_->box().minY() + size.height / 2};
    Sprite* goal = addPicture(contentNode, picture, place, FigureZ, "goal");
    goal->setScale(scale);
    return goal;
}

}  // namespace WhApp::ActivityCommon
