// The second series' maze: the ladybug is led to her friends. Each cell has a leaf or a treat for her, and the more
// she gathers on the way, the more stars there are.
#pragma once

#include "activities/ladybug/LadyBugMazeLayer.h"

namespace WhApp::ActivityCommon {

class LadyBugActivityMazeGame : public LadyBugMazeLayer {
public:
    explicit LadyBugActivityMazeGame(const Url& uri);
    void onActivityComplete() override;

private:
    void loadView() override;
    void createScoreboard();
    void addCollectableElements();
    bool hasFood(const MatrixMeta& cell) const;

    void gather();
    void collect(Sprite* item);
    void updateScoreboard();

    Sprite* heroBug = nullptr;
    std::vector<Sprite*> collectables;
    int points = 0;
};

}  // namespace WhApp::ActivityCommon
