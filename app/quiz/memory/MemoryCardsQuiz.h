// The base of the memory games. All cards show their faces for a moment; then the child turns them over two at a
// time, and a pair stays open. A game says which cards there are and where they lie.
#pragma once

#include "quiz/framework/QuizBaseLayer.h"

namespace WhApp::Schema {

struct MemoryGameTileSchema {
    std::string matchKey;  // equal in a pair
    std::string faceImage, backImage;
    std::string frameImage;  // behind the face's picture; may be empty
};

}  // namespace WhApp::Schema

namespace WhApp::Quiz {

class MemoryCardsQuiz : public QuizBaseLayer {
public:
    bool load(AvailableQuizTypeSetSchema* play) override;

protected:
    static constexpr float Gap = 10;  // between cards
    struct MemoryTile {
        std::string matchKey;
        Sprite *backSprite, *faceSprite;
        bool isOpen = false;  // a found one stays so
    };

    explicit MemoryCardsQuiz(std::string_view name) { quizName = name; }
    // Two cards for each of so many pairs, from `quizSet`, which has that many objects.
    virtual std::vector<MemoryGameTileSchema> getData(std::size_t pairCount) = 0;
    virtual void layOut(MemoryTile& tile, int row, int column) = 0;
    virtual void onBoardFinished() {}

    MemoryGameTileSchema cardOf(const QuizSetObjectDataSchema& object) const;  // pairs by its picture
    // The middle of the lower left card, when the board is centred below a band at the screen's top.
    Point firstPlace(Size card, float topBand) const;
    Size boardSize(Size card) const;

    int rowCount = 2, columnCount = 2;

private:
    MemoryTile createTile(const MemoryGameTileSchema& card, int z);
    void showLoadAnimation();
    void turnCardAt(Point point);
    void checkMatch();

    std::vector<MemoryTile> tiles_;
    std::vector<MemoryTile*> openTiles_;  // not yet compared
};

}  // namespace WhApp::Quiz
