// A row of five numbers has a gap or two, and the child drags the missing numbers into them. After ten rows a
// scoreboard tells how many were right at the first try, and a new game begins.
#pragma once

#include "activities/framework/ColorThemeManager.h"
#include "activities/framework/DraggableNode.h"
#include "activities/framework/ProgressBar.h"
#include "activities/framework/ScoreboardType1.h"
#include "activities/kit/ActivityLayer.h"
#include "services/SequenceManager.h"

namespace WhApp::ActivityCommon {

class NumberSequenceActivityLayer : public ActivityLayer {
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
    void onActivityExitHandle() override;
    void report(Moment moment) override;
    void reportInContext(EventType event, std::string_view word) const;

    const ColorSet colorSet;
    SequenceManager* sequenceManager = nullptr;
    ScoreboardType1* scoreboard = nullptr;
    ProgressBar* progressBar = nullptr;
    int currentSequenceIndex = -1, wrongAttempts = 0;
    bool isSequenceSolved = false;
    std::vector<DraggableNode*> optionNodes, openGapNodes;
};

}  // namespace WhApp::ActivityCommon
