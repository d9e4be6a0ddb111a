// What the two series' mazes share: their size and look.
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

    DrawNode* drawNode = nullptr;

private:
    std::optional<Maze> maze_;
};

}  // namespace WhApp::ActivityCommon
