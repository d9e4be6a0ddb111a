// The plain memory game: two or three pairs of picture cards, without levels.
#pragma once

#include "quiz/memory/MemoryCardsQuiz.h"

namespace WhApp::Quiz {

class MemoryGame : public MemoryCardsQuiz {
public:
    MemoryGame();
    void onQuizLoadEvent() override {}  // its start isn't reported

private:
    std::vector<MemoryGameTileSchema> getData(std::size_t pairCount) override;
    void layOut(MemoryTile& tile, int row, int column) override;
};

}  // namespace WhApp::Quiz
