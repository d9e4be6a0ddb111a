/*
 * Plays memory on a board chosen by stored progress, and moves that progress on when the board is
 * done. The constructor reads the master level and level and sets the board's size, which the base
 * class needs for loading. getData then deals each object with a partner, and layOut scales the
 * cards to the screen. At the end onBoardFinished stores the next level, while masterLevel_ and
 * level_ keep describing the board just played.
 */
#include "quiz/memory/MemoryGameLayerV2.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizTurns.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MemoryGameLayerV2> row("MemoryGameV2");

constexpr std::string_view MasterLevelKey = "mgMasterLevel", LevelKey = "mgLevel";
constexpr int FirstLevelWithPartners = 2;
constexpr float TopBand = 72, WidthShare = 0.7f;

struct Board {
    int rows, columns;
};
constexpr Board Boards[] = {{2, 2}, {2, 3}, {2, 4}, {2, 5}, {3, 4}, {4, 4}};  // by master level
constexpr Board LaterBoard{2, 4};

}  // namespace

// The base constructor sets quizName before the limits are looked up by it, and the limits are
// declared before the levels that need them. Keep that order.
MemoryGameLayerV2::MemoryGameLayerV2()
    : MemoryCardsQuiz("MemoryGameQuizV2"),
      maxMasterLevels_(config()->getQuizMaxMasterLevels(quizName)),
      maxLevels_(config()->getQuizMaxLevels(quizName)),
      masterLevel_(storedIndex(MasterLevelKey, std::size_t(maxMasterLevels_))),
      level_(storedIndex(LevelKey, std::size_t(maxLevels_))) {
    // Master level 4 gives 3 by 4, so 6 pairs; from 6 on, the board is 2 by 4 with 4 pairs.
    const Board board = masterLevel_ < std::ssize(Boards) ? Boards[masterLevel_] : LaterBoard;
    rowCount = board.rows;
    columnCount = board.columns;
}

std::vector<MemoryGameTileSchema> MemoryGameLayerV2::getData(std::size_t pairCount) {
    std::vector<QuizSetObjectDataSchema> objects = quizSet->objects;
    std::ranges::shuffle(objects, rng());
    objects.resize(pairCount);
    std::vector<MemoryGameTileSchema> cards;
    for (const QuizSetObjectDataSchema& object : objects) {
        for (const QuizSetObjectDataSchema* shown : {&object, &partnerOf(object)}) {
            MemoryGameTileSchema& card = cards.emplace_back(cardOf(*shown));
            card.frameImage = quizSet->customKey2;
            // The name replaces the picture as key, since partners may have different pictures. An
            // object without a name is its own partner, so there the picture will do.
            if (!object.name.empty()) card.matchKey = object.name;
        }
    }
    return cards;
}

// Its namesake in the set that "customKey3" names; otherwise the object itself.
const QuizSetObjectDataSchema& MemoryGameLayerV2::partnerOf(const QuizSetObjectDataSchema& object) const {
    // Master levels count from 0, so 2 is the third.
    if (masterLevel_ < FirstLevelWithPartners || quizSet->customKey3.empty() || object.name.empty()) return object;
    const auto set = std::ranges::find(quizDescription->sets, quizSet->customKey3, &QuizSetDataSchema::id);
    if (set == quizDescription->sets.end()) return object;
    const auto partner = std::ranges::find(set->objects, object.name, &QuizSetObjectDataSchema::name);
    return partner == set->objects.end() ? object : *partner;
}

void MemoryGameLayerV2::layOut(MemoryTile& tile, int row, int column) {
    const Size screen = Utilities::getVisibleSize(), natural = tile.backSprite->contentSize();
    // The scale comes from the back, which is the same picture for all cards, so each card gets
    // the same scale and the rows line up.
    const float scale = Utilities::getScaleF(boardSize(natural), {WidthShare * screen.width, screen.height - TopBand});
    const Size card = natural * scale;
    const Point offset{float(column) * (card.width + Gap * scale), Gap + float(row) * (card.height + Gap * scale)};
    for (Sprite* side : {tile.backSprite, tile.faceSprite}) {
        side->setScale(scale);
        side->setPosition(firstPlace(card, TopBand) + offset);
    }
}

void MemoryGameLayerV2::onBoardFinished() {
    updateGameState();
    onShowScoreBoardEvent();
}

void MemoryGameLayerV2::updateGameState() const {
    // With 3 levels and 6 master levels, level 2 of master level 1 leads to level 0 of master
    // level 2. After level 2 of master level 5 both start again at 0, and the finished cycle is
    // logged.
    const bool isLastLevel = level_ + 1 >= maxLevels_;
    int masterLevel = masterLevel_ + (isLastLevel ? 1 : 0);
    if (masterLevel >= maxMasterLevels_) {
        masterLevel = 0;
        logQuizEvent(EventType::quizCycleComplete, {});
    }
    storeIndex(MasterLevelKey, masterLevel);
    storeIndex(LevelKey, isLastLevel ? 0 : level_ + 1);
}

QuizReport MemoryGameLayerV2::getQuizReport(EventType) const {
    // The stage is still that of the finished board, even after the next level has been stored.
    return {.more = {{"stage", std::to_string(getStageNumber())}}};
}

}  // namespace WhApp::Quiz
