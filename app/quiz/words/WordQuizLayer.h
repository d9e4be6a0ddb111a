// What the quizzes about words share: every record lies at its own place, letters stand on tiles, and a word
// that was found is spoken.
#pragma once

#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

class WordQuizLayer : public AttributeBasedQuizLayer {
public:
    void loadView(AttributeQuizSchema* quiz) override { absolutePositionView(quiz); }

protected:
    static constexpr std::size_t ShortWord = 3;  // letters

    static Size insideCell(const GridSchema& grid, float gap) {
        return {grid.cellSize.width - gap, grid.cellSize.height - gap};
    }
    static std::string withLetterPadding(const std::string& tileUri);

    // The sound of a sprite's word, among those that begin with the set's "customKey2".
    std::string wordAudioOf(const Node* sprite) const;
    void sparkleAndSayWord(Node* sprite);
};

}  // namespace WhApp::Quiz
