// The first series' maze: a bug is led to the flag, and leaves a white trace.
#pragma once

#include "activities/ladybug/LadyBugMazeLayer.h"

namespace WhApp::ActivityCommon {

class TrickyMaze : public LadyBugMazeLayer {
public:
    explicit TrickyMaze(const Url& uri);

private:
    void loadView() override;
};

}  // namespace WhApp::ActivityCommon
