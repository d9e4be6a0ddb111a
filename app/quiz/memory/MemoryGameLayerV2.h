// The memory game that grows with the child: each master level has a larger board, and from the third on a pair may
// be two different pictures of one thing.
#pragma once

#include "quiz/memory/MemoryCardsQuiz.h"

namespace WhApp::Quiz {

class MemoryGameLayerV2 : public MemoryCardsQuiz {
public:
    MemoryGameLayerV2();
    QuizReport getQuizReport(EventType type) const override;

private:
    std::vector<MemoryGameTileSchema> getData(std::size_t pairCount) override;
    const QuizSetObjectDataSchema& partnerOf(const QuizSetObjectDataSchema& object) const;
    void layOut(MemoryTile& tile, int row, int column) override;
    void onBoardFinished() override;
    void updateGameState() const;
    // In reports, which are compared over the years: within the master level, counted on from the last level of all.
    int getStageNumber() const { return maxMasterLevels_ * maxLevels_ + level_ + 1; }

    const int maxMasterLevels_, maxLevels_;
    const int masterLevel_, level_;  // of this board
};

}  // namespace WhApp::Quiz
