/*
 * Cuts a picture into three strips, lays them out in the wrong order and lets the child swap them
 * until the picture is whole. Strip and cell with the same index belong together. A tile's home
 * position is the one record of the cell it occupies: a swap exchanges two homes, and the check
 * for the solution reads nothing else about where tiles are. The cells and the strip images must
 * both exist before the tiles are made.
 */
#include "quiz/words/JigsawWordQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<JigsawWordQuiz> row("JigsawWordQuiz");

constexpr int TileCount = 3;
constexpr float NeededOverlap = 50;  // percent
constexpr const char* TileId = "quizchrome_set1_jigsaw_word_tile";
constexpr const char* MaskTileId = "quizchrome_set1_jigsaw_word_mask_tile";
constexpr const char* SwapBoxId = "quizchrome_set1_jigsaw_word_swap_box";
constexpr std::string_view Masks = "maskTiles", Tiles = "imgTiles";

Size pictureSizeOf(const std::string& objectId) {
    return sizeOf(objectWithId(objectId).imageUri);
}

void moveSprite(AttributeQuizBaseSprite* tile, Point home) {
    // The home changes at once, while the jump still takes half a second. The check that follows a
    // swap therefore sees the new order without waiting.
    tile->homePositions = {home};
    tile->run(jumpTo(0.5f, home, 0, 1));
}

}  // namespace

AttributeQuizSchema* JigsawWordQuiz::getData() {
    openQuizSet({.ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    // All tiles count as solutions, so a right click says nothing about the order. Only the check
    // after a move finishes the quiz.
    suppressAutoComplete = true;
    const RealWorldObjectSchema& wordObject = *pickObjects(withWordLength(getSetObjects(), 1, ShortWord), 1).front();

    const Size tile = pictureSizeOf(TileId);
    const Size board{TileCount * tile.width, tile.height};
    for (Point cell : gridOver({canvas().center() - board.center(), board}, 1, TileCount).cells) {
        // Whole numbers, as in 341.33 becoming 341. Cells, masks and homes are later compared for
        // exact equality.
        cells_.push_back({std::trunc(cell.x), std::trunc(cell.y)});
    }
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, wordObject.name);
    setupBoxAndMasks(quiz);
    createTileSpriteUri(wordObject);
    createAndSetupOptionSprites(quiz);
    return quiz;
}

void JigsawWordQuiz::setupBoxAndMasks(AttributeQuizSchema* quiz) const {
    quiz->add(createDecorativeSprite(imageOf(SwapBoxId), canvas().center()));
    for (std::size_t i = 0; i < cells_.size(); ++i) {
        AttributeSpriteSchema* mask = quiz->add(createDecorativeSprite(imageOf(MaskTileId), cells_[i]));
        mask->selector = Masks;
        mask->tag = int(i);
    }
}

// A box that is higher than wide takes only the middle of the picture.
void JigsawWordQuiz::createTileSpriteUri(const RealWorldObjectSchema& wordObject) {
    const Size picture = sizeOf(wordObject.imageUri), box = pictureSizeOf(SwapBoxId);
    requireContent(picture.width > 0 && box.height > 0, "the word or its box has no picture");
    // For a box of 300 by 400 and a picture 512 wide, the crop is 0.75 * 512 = 384. It starts at
    // (512 - 384) / 2 = 64, and the strips of 128 begin at 64, 192 and 320.
    const float cropWidth = box.width / box.height * picture.width;
    Rect strip((picture.width - cropWidth) / 2, 0, cropWidth / TileCount, picture.height);
    for (int i = 0; i < TileCount; ++i, strip.x += strip.width) {
        // Each start is cut to a whole number before the next is derived from it: with strips of
        // 100.5, a start of 10.25 leads to 10, 110 and 210.
        strip.x = std::trunc(strip.x);
        tileUris_.push_back(
            PotpourriSprite::createJigsaw3LetterRectangleMaskSpriteUri(wordObject.objectId, strip, 1, "fffff"));
    }
}

void JigsawWordQuiz::createAndSetupOptionSprites(AttributeQuizSchema* quiz) const {
    // The list starts in order, so it is shuffled at least once, and again until the puzzle
    // doesn't begin solved.
    std::array<std::size_t, TileCount> strips{0, 1, 2};
    while (std::ranges::is_sorted(strips)) std::ranges::shuffle(strips, rng());
    for (std::size_t i = 0; i < strips.size(); ++i) {
        // With the order 2, 0, 1 the left cell shows the right strip. The tag below holds the
        // starting cell, not the strip.
        auto* tile = quiz->add(createCandidateSprite(tileUris_[strips[i]], cells_[i], pictureSizeOf(MaskTileId)));
        tile->isDraggable = true;
        tile->isSolution = true;
        tile->selector = Tiles;
        tile->tag = int(i);
        tile->homePositions = {cells_[i]};
    }
}

// Comes whenever a tile is let go.
void JigsawWordQuiz::onSolutionSpriteClicked(Node* node) {
    AttributeQuizBaseSprite* tile = AttributeQuizBaseSprite::of(node);
    const Point home = tile->homePositions.front();
    const std::optional<Point> target = checkIfSpriteOverlaps(tile);
    // The other tile must leave first. If the dropped tile already had the target as its home, two
    // tiles would claim that cell and the search might return the wrong one. Dropped from cell 0
    // onto cell 2, a tile sends the one there to cell 0; without a target it goes back home.
    if (target) moveSprite(tileRestingIn(*target), home);
    moveSprite(tile, target.value_or(home));
    if (checkIfSolution()) finishQuiz();
}

// A tile may have to be moved again.
void JigsawWordQuiz::quizSpecificHandler() {
    solutionSet = solutionSprites;
}

// The other cell that the tile mostly covers.
std::optional<Point> JigsawWordQuiz::checkIfSpriteOverlaps(const AttributeQuizBaseSprite* tile) const {
    for (const Node* mask : findNodes({Masks})) {
        // The tile's own cell doesn't count, so a small nudge ends with a return home.
        if (mask->position() == tile->homePositions.front()) continue;
        if (DomUtils::spriteOverlapPercentage(tile, mask) > NeededOverlap) return mask->position();
    }
    return std::nullopt;
}

AttributeQuizBaseSprite* JigsawWordQuiz::tileRestingIn(Point cell) const {
    // The result is used without a check for "not found". That holds because the tiles start with
    // one in each cell and swaps only exchange homes.
    return *std::ranges::find(solutionSprites, cell, [](const auto& tile) { return tile->homePositions.front(); });
}

bool JigsawWordQuiz::checkIfSolution() const {
    // Goes through the cells from left to right and compares the image lying there with the strip
    // of the same index.
    return std::ranges::equal(cells_, tileUris_, {}, [this](Point cell) { return tileRestingIn(cell)->filePath; });
}

}  // namespace WhApp::Quiz
