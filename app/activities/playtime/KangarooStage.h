// The ground that the kangaroo runs over: columns of blocks, gaps with tall grass, things to collect, and the baby at
// the far end. It is at least six screens wide.
#pragma once

#include "activities/kit/Bodies.h"

namespace WhApp::ActivityCommon {

class KangarooStage : public Node {
public:
    static constexpr int stageCount = 2;

    KangarooStage(int index, b2World& world);

    // Where a kangaroo that has fallen at `x` goes on: the middle of a block with nothing above or in the way.
    Point footholdAfter(float x) const;

    Sprite* baby = nullptr;
    Point start;  // on the ground, beside the first tree
    std::vector<Node*> gaps;
    std::vector<Node*> collectables;  // named "flower", "leaf" or "star"

private:
    struct Collectable {
        std::string_view folder, name;
        int frames;
    };
    static constexpr Collectable Leaf{"leaf", "leaf", 6}, YellowStar{"yellow_stars", "star", 8},
        RedStar{"red_stars", "star", 8}, YellowFlower{"yellow_flower", "flower", 3},
        RedFlower{"red_flower", "flower", 3};

    void loadStage1();
    void loadStage2();
    void addScenery();
    Point blockAfter(float x) const;

    // Each builds from `x_`; blocks on the ground and holes move it on. Lengths count in blocks.
    void addBlocks(int height, int count);
    void addFloatingBlocks(int height, int count, int columnShift, int rowShift);
    void addColumn(int height, Point foot, float topRow);
    void addHole();
    void addFlower(const Collectable& kind, float ahead, float up);

    b2World& world_;
    const Size blockSize;
    const float grassWidth_;
    std::vector<Point> blocks_;  // the solid ones
    float x_ = 0;
    int z_ = 2;
};

}  // namespace WhApp::ActivityCommon
