/*
 * Lays a path across a grid of logs and leads the hopper along it. getData sets up the grid,
 * chooses the path and sorts the things so that those of the path come first; the hopper's points,
 * the logs and the sound of each hop all rely on that order. After the last hop the shared layer
 * sends the hopper home and completes the quiz.
 */
#include "quiz/pond/HopQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizNumbers.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HopQuiz> row("HopQuiz");

constexpr float GridBottom = 18;
constexpr float GridHeight = 145, TileMargin = 10, FrogGridHeight = 250, FrogTileMargin = 20;
constexpr int ShortestPath = 3, LongestPath = 5, LongestSequence = 7;
constexpr int HopperZ = 20000;

}  // namespace

// The set's keys: 1 "frog" where the stones lie as a frog needs them, 2 who hops, 3 the node that is its home.
AttributeQuizSchema* HopQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    const bool isFrog = quizSet->customKey1 == "frog";
    setupLayoutProperties(GridBottom, isFrog ? FrogGridHeight : GridHeight, isFrog ? FrogTileMargin : TileMargin);

    const PathFinder::Path path = choosePath();
    placedObjects_ = getSetObjects();
    std::string asked;
    if (!isSequenceSet()) {
        std::ranges::shuffle(placedObjects_, rng());
        RealWorldObjectSchema* solutionObject = placedObjects_.front();
        // The front thing is already there once, so the path needs one copy fewer than it has
        // cells: for four cells, three copies go in, and indices 0 to 3 are all the asked thing.
        placedObjects_.insert(placedObjects_.begin(), path.size() - 1, solutionObject);
        asked = objectStore->getObjectProperty(solutionObject, quizSet->type);
    }
    // getSpritesData takes nine entries, one for each cell, without checking again. With a path of
    // four, a set of six things is enough, since three copies were added.
    requireContent(placedObjects_.size() >= MaxTiles, quizSet->objectSrc + " has too few things for nine logs");

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, asked);
    quiz->hashKeys = {SequenceHoleKey};
    quiz->hintsEnabled = true;
    quiz->add(createPivotSprite(path));
    getSpritesData(quiz, path);
    // Must follow getSpritesData, which makes the last log the question sprite; for colours the
    // swatch takes its place.
    if (quizSet->type == "color") quiz->questionSprite = AttributeSpriteSchema::create(filled(ColorSwatch, asked));
    setQuizRehydrationParameters(quizSet->objectSrc, quizSet->id, "");
    return quiz;
}

bool HopQuiz::isSequenceSet() const {
    return quizSet->type == "alphabet" || quizSet->type == "number";
}

// From the left column to the middle of the right one.
PathFinder::Path HopQuiz::choosePath() const {
    // Sequences may start in any of the three rows, the others only in row 0 or 2. Both end at
    // column 2, row 1.
    const int startRow = isSequenceSet() ? randomBelow(GridRows) : randomBelow(2) * (GridRows - 1);
    const auto paths = PathFinder(GridColumns, GridRows)
                           .getPath(0, startRow, GridColumns - 1, GridRows / 2, ShortestPath,
                                    isSequenceSet() ? LongestSequence : LongestPath);
    return anyOf(paths);
}

AttributeSpriteSchema* HopQuiz::createPivotSprite(const PathFinder::Path& path) const {
    // A log may be lower than its cell. The hopper stands on the log itself, or no tap on it would count.
    const Size picture = PotpourriSprite::create(placedObjects_.front()->imageUri)->contentSize();
    // Half the height of the log as drawn: a picture 100 high at a scale of 0.5 gives 25 above the
    // cell's middle. The first thing's picture stands for all the logs.
    const Point toTopEdge{0, picture.height * Utilities::getScaleF(picture, tileSize) / 2};
    std::vector<Point> points;
    for (const MatrixElement& cell : path) {
        points.push_back(gridLocations.cells[std::size_t(cell.column + GridColumns * cell.row)] + toTopEdge);
    }
    // The hopper waits at the left edge. For a sequence it does so at middle height, which doesn't
    // show the row where the path starts; otherwise it is level with the first log.
    const Point start{gridRect.minX(), isSequenceSet() ? gridRect.center().y : points.front().y};
    // The start becomes point 0, so there is one point more than the path has cells.
    points.insert(points.begin(), start);

    AttributeSpriteSchema* hopper = AttributeSpriteSchema::create(quizSet->customKey2, start, HopperZ);
    hopper->selector = Hopper;
    hopper->pathPoints = points;
    hopper->isSolution = hopper->isReference = hopper->isDraggable = true;
    hopper->scale = 0.8f;
    hopper->motionEffect = AttributeSpriteSchema::Swing;
    makePartOfPath(hopper);
    return hopper;
}

void HopQuiz::getSpritesData(AttributeQuizSchema* quiz, const PathFinder::Path& path) const {
    std::size_t nextOther = path.size();
    for (std::size_t i = 0; i < MaxTiles; ++i) {
        // Cells count along the rows: place 5 is column 2, row 1, the inverse of column +
        // GridColumns * row in createPivotSprite.
        const MatrixElement cell{int(i) % GridColumns, int(i) / GridColumns};
        // The cell's position in the path, or path.size() if it isn't on it. Path cells thus take
        // the things in path order, and the rest take those that follow: with a path of four,
        // indices 4 to 8.
        const auto step = std::size_t(std::ranges::find(path, cell) - path.begin());
        const RealWorldObjectSchema* object = placedObjects_[step < path.size() ? step : nextOther++];
        AttributeSpriteSchema* tile = quiz->add(createQuizSprite(*object, gridLocations.cells[i]));
        if (cell == path.back()) {
            tile->imageUri += "&flag=true";
            quiz->questionSprite = tile;
        }
        tile->attributes[PeerUri] = quizSet->customKey2;
        makePartOfPath(tile);
    }
}

// `touched` is the log, or the hopper if that was dragged.
void HopQuiz::endSpriteMoveActionToHole(Node* touched) {
    logDetail("HopQuiz::endSpriteMoveActionToHole");
    AttributeQuizBaseSprite* hopper = AttributeQuizBaseSprite::of(findNode(Hopper));
    // filledCount must already include this hop, or the index would fall below 0. After the second
    // hop it is 2, and entry 1 is the second log's thing.
    playSound(placedObjects_[std::size_t(AttributeSpriteSchema::of(hopper)->filledCount - 1)]->audioId);
    createParticalExplosion(touched);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(touched);
    // Asked only after the base class has handled the hop, since the answer decides whether the
    // hopper can be touched again.
    hopper->isTouchable = isInSolutionSet(hopper);
}

// The base class isn't called here: the shared layer completes the quiz after the jump home, or at
// once if there is no home.
void HopQuiz::onQuizProcessingComplete() {
    logDetail("HopQuiz::onQuizProcessingComplete");
    animateResultAndCallComplete();
}

void HopQuiz::createParticalExplosion(Node* tile) {
    const std::string& objectId = AttributeSpriteSchema::of(tile)->objectId;
    // The empty id must be ruled out first, because size() - 1 would wrap round and substr would
    // throw. An id that ends in 7 gives a burst of "7".
    if (objectId.empty() || quizSet->type != "number") return;
    addNumberBurst(this, tile->position(), objectId.substr(objectId.size() - 1));
}

}  // namespace WhApp::Quiz
