// Leads the whale from one obstacle to the next, from left to right, cheers each that is cleared, and lets the whale
// swim off after the last. It is a child of the node that holds the sea.
#pragma once

#include "activities/whale/ObstacleSprites.h"
#include "engine/widgets.h"

namespace WhApp::ActivityCommon {

class GamePlayManager : public Node {
public:
    explicit GamePlayManager(ScrollView* scrollView);

    void appendObstacle(BaseObstacleSprite* sprite);  // takes only what blocks the way
    bool hasObstacles() const { return !obstacles.empty(); }
    void loadNextElement();

private:
    void obstacleResolvedEventHandler(const WhaleActivityObjectDataSchema& cleared);
    void swimOff();
    Node* whale() const;  // null when the scene has none
    void playApplause() const;
    void showFireWorks();

    std::vector<BaseObstacleSprite*> obstacles;  // those that are left; the first has its turn
    int obstacleCount = 0, resolvedCount = 0;
    ScrollView* scrollView;
};

}  // namespace WhApp::ActivityCommon
