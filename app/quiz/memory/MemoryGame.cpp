/*
 * Deals a board with two of each picture and lays it out below the banner, with a shadow behind
 * each side of a card. The constructor picks the number of columns, because the base class works
 * out the pairs from it on loading.
 */
#include "quiz/memory/MemoryGame.h"

#include "common/Utilities.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/QuizUtils.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MemoryGame> row("MemoryGame");

constexpr Point ShadowOffset{2.5f, -2.5f};
constexpr int ShadowZ = -100;

}  // namespace

MemoryGame::MemoryGame() : MemoryCardsQuiz("MemoryGameQuiz") {
    columnCount = Utilities::getRandomNumberWithinRange(2, 4);
}

// "customKey2" is only reported to analytics.
std::vector<MemoryGameTileSchema> MemoryGame::getData(std::size_t pairCount) {
    std::vector<QuizSetObjectDataSchema> objects = quizSet->objects;
    const std::string order = QuizUtils::random_shuffle_quiz(objects.begin(), objects.end());
    // The order is that of the whole set, as it was shuffled before the list is cut to the pairs
    // in play.
    setQuizRehydrationParameters(quizSet->objectSrc, quizSet->customKey2, order);
    objects.resize(pairCount);
    std::vector<MemoryGameTileSchema> cards;
    for (const QuizSetObjectDataSchema& object : objects) cards.insert(cards.end(), 2, cardOf(object));
    return cards;
}

void MemoryGame::layOut(MemoryTile& tile, int row, int column) {
    const Size card = tile.backSprite->contentSize();
    const Point offset{float(column) * (card.width + Gap), float(row) * (card.height + Gap)};
    for (Sprite* side : {tile.backSprite, tile.faceSprite}) {
        side->setPosition(firstPlace(card, BannerHeight) + offset);
        // cardOf made the match key the face's picture, so it can serve as the shadow's image
        // here.
        if (Sprite* shadow = Utilities::createSpriteShadow(tile.matchKey, {0, 0, 0, 100}, 0.4f)) {
            shadow->setPosition(card.center() + ShadowOffset);
            side->add(shadow, ShadowZ);
        }
    }
}

}  // namespace WhApp::Quiz
