// A row of five numbers has a gap or two, and the child drags the missing numbers into them. After ten rows a
// scoreboard tells how many were right at the first try, and a new game begins.
#pragma once

#include "activities/drills/DrillLayer.h"
#include "activities/framework/DraggableNode.h"
#include "activities/framework/ScoreboardType1.h"
#include "services/SequenceManager.h"

namespace WhApp::ActivityCommon {

class NumberSequenceActivityLayer : public DrillLayer {
public:
    explicit NumberSequenceActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadNextSequence();
    void createOptionNodes(const std::vector<int>& numbers);
    void createReferenceNodes(const SequenceData& sequenceData);
    DraggableNode* createNewSceneItem(int number, const std::string& text, Color3 color, Point at);
    void removeExistingItems(bool animated);

    void onTouchesEnded();
    void processAttributes(DraggableNode* tile);
    void recordResult(bool isSolved);

    void showScoreboard();

    SequenceManager* sequenceManager = nullptr;
    ScoreboardType1* scoreboard = nullptr;
    int currentSequenceIndex = -1, wrongAttempts = 0;
    bool isSequenceSolved = false;
    std::vector<DraggableNode*> optionNodes, openGapNodes;
};

}  // namespace WhApp::ActivityCommon
