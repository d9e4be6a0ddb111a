// Milo shows his family. The child does something kind for each of them (a toy, a present, lights, a cake, a festive
// tree) and then hangs their picture on the family tree.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

#include <span>

namespace WhApp::ActivityCommon {

class FamilyTreeActivityLayer : public SceneChainActivityLayer {
public:
    explicit FamilyTreeActivityLayer(const Url& uri);

    struct Line;
    struct TaskStep;

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    Action tell(const Line& line);

    void setListeners(int successClip);
    void afterDrop(int successClip);
    void setTaskListeners(Node* piece, std::span<const TaskStep> steps);
    void setBulbListeners();
    void reveal(Node* picture);

    int litBulbCount = 0;
};

}  // namespace WhApp::ActivityCommon
