// A letter is dragged through a new maze to a thing that begins with it, and leaves a trail. Nothing is wrong here:
// the score rests on the time alone.
#pragma once

#include "kit/Maze.h"
#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Quiz {

class TrickyMaze : public QuizBaseLayer {
public:
    bool load(AvailableQuizTypeSetSchema* play) override;
    QuizReport getQuizReport(EventType) const override { return {}; }
    const Maze& maze() const { return *maze_; }

private:
    void setMazeParameters(int rows, int columns);
    void drawMaze();
    void leaveTrail(const std::vector<Point>& way);
    void showEnding();

    std::optional<Maze> maze_;
    DrawNode* lineDrawNode_ = nullptr;
    Sprite* letterSprite_ = nullptr;
    Sprite* objectSprite_ = nullptr;
};

}  // namespace WhApp::Quiz
