// What the two series' mazes share: a finger leads a bug along the corridors, and letting go of it in the last cell
// ends the game.
#pragma once

#include "activities/ladybug/LadyBugLayer.h"
#include "kit/Maze.h"

namespace WhApp::ActivityCommon {

class LadyBugMazeLayer : public LadyBugLayer {
public:
    const Maze& maze() const { return *maze_; }

protected:
    static constexpr int Rows = 4, FigureZ = 1000;

    LadyBugMazeLayer(const ActivitySettings& settings, const Url& uri);

    void setMazeParameters(int rows, int cols);
    void drawMaze(std::string_view lineColor, float radius);
    // Beside the exit. It is placed by its size, from a point that lies so many cells left of the right border.
    Sprite* addGoal(const std::string& picture, float scale, float cellsLeft);
    void registerTouchHandlers(Sprite* bug);

    virtual void onHeld(bool /*isHeld*/) {}
    virtual void onLed(const std::vector<Point>& way) = 0;  // the bug stands at its end; it may not have moved

    DrawNode* drawNode = nullptr;

private:
    void drawBetween(Sprite* bug, Point finger);

    std::optional<Maze> maze_;
    bool isHeld_ = false;
};

}  // namespace WhApp::ActivityCommon
