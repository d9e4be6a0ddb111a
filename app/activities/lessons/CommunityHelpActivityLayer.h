// Four ways to help: the child grows trees, builds houses, shares fruit, and picks up and sorts garbage.
#pragma once

#include "activities/lessons/TaskMenuActivityLayer.h"

namespace WhApp::ActivityCommon {

class CommunityHelpActivityLayer : public TaskMenuActivityLayer {
public:
    explicit CommunityHelpActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScreen() override;
    void prompt(bool isFirst, std::string_view opening, float openingSeconds, std::string_view task);
    void offerOptions(std::string_view wrongSound, Action whenRight);
    Action loadTreeCelebrationScreen(const std::string& picture);  // as a step; of every task

    // --- trees, houses and fruit; `round` counts each task's screens from 0
    void startTree(int round);
    void treeAnimation();
    void startHouse(int round);
    void buildingBlockDragDropListener(int number, int round);
    void startFood(int round);

    // --- garbage
    void startCollecting(int round);
    void collect(Node* piece);
    void showUpperNumber();
    void startSorting();
    void sortInto(std::string_view bin);
    void removeAndMakeGarbage();

    int placedBlockCount = 0, collectedGarbageCount = 0, garbageTally = 0;
    int wasteIndex = 0;  // from 1
    Point wasteStartPosition;
};

}  // namespace WhApp::ActivityCommon
