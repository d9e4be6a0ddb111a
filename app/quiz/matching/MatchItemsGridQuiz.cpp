/*
 * Two quizzes in which a picture is dragged onto its partner on a board. Both pick targets for the
 * board's cells, let pickQuestions find partners whose property has the same value, and store that
 * value as the key of hole and peg. The first quiz asks one question on a board of four. The
 * second prepares four questions on a board of nine and queues their pictures off screen; a
 * picture's selector tells whether it is still waiting, and each solution lets the next one in.
 */
#include "quiz/matching/MatchItemsGridQuiz.h"

#include "common/Url.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizObjects.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MatchItemsGridQuiz> row("MatchItemsGridQuiz");
const QuizRow<MatchItemsGridV2Quiz> rowV2("MatchItemsGridV2Quiz");

constexpr std::string_view BoardColor = "E0D67D", BoxColor = "867F27";
constexpr std::string_view Waiting = "options", Placed = "option_done";
constexpr std::size_t QuestionCount = 4;
constexpr Point OffScreen{-500, 0};
constexpr float RoomRoundBoard = 80, BelowMiddle = 20;
constexpr float QuestionShare = 0.7f;  // of the board's side

struct Board {
    AttributeSpriteSchema* picture;
    GridSchema grid;  // in the layer's points
};

// The grid is read back from the address of the generated picture, so the cells agree with what is
// drawn. They are relative to the picture and are moved by its corner: with middle (600, 300) and
// side 400 the corner is (400, 100), and a cell at (100, 100) becomes (500, 200). The caller has
// to add the picture to the quiz if it is to be seen.
Board createBoard(Point middle, float side, int rows) {
    const Rect area(middle - Point{side, side} / 2, {side, side});
    AttributeSpriteSchema* picture = AttributeBasedQuizLayer::createGridSprite(area, rows, rows, BoardColor, BoxColor);
    GridSchema grid = PotpourriSprite::getGridLocations(Url(picture->imageUri));
    for (Point& cell : grid.cells) cell = cell + area.origin();
    return {picture, grid};
}

// Of the word for what is shown.
std::string soundOf(const RealWorldObjectSchema& object) {
    // Things from the alphabet are voiced by their word, others by their name.
    return object.name.starts_with("alphabet_") ? "alphabet_object_" + wordOf(object) : object.name;
}

std::vector<Point> middlesOfHalves(Rect area) {
    return gridOver(area, 1, 2).cells;
}

AttributeQuizSchema* setupPageProperties(AttributeBasedQuizLayer& layer) {
    AttributeQuizSchema* quiz = layer.createQuizSchema(*layer.quizSet);
    quiz->hashKeys = {AttributeBasedQuizLayer::PegHoleKey};
    quiz->hintsEnabled = true;
    layer.scoreboardDelay = 2;
    return quiz;
}

// The property is captured by value, because the function is used after the string passed in may
// be gone, as with the literal "name" below.
Likeness byProperty(const std::string& property) {
    return
        [property](const auto& object) { return RealWorldObjectMetaInfoStore::getObjectProperty(&object, property); };
}

// A target, by its place on the board, and what is to be dragged onto it.
struct Question {
    // An index into both the list of targets and the grid's cells, which run in parallel.
    std::size_t cell;
    const RealWorldObjectSchema* partner;
};

// So many of the targets that have a partner, by chance, in the board's order.
std::vector<Question> pickQuestions(const QuizObjects& targets, const Likeness& holeKey, QuizObjects partners,
                                    const Likeness& pegKey, std::size_t count) {
    // The search below takes the first partner that fits, so the shuffle decides among several
    // with the same value. The list is the method's own copy, so the caller's order stays as it
    // was.
    std::ranges::shuffle(partners, rng());
    std::vector<Question> possible, picked;
    for (std::size_t cell = 0; cell < targets.size(); ++cell) {
        const auto partner =
            std::ranges::find(partners, holeKey(*targets[cell]), [&](auto* object) { return pegKey(*object); });
        if (partner != partners.end()) possible.push_back({cell, *partner});
    }
    // Sampling from too short a list would quietly return fewer, and the first quiz takes the
    // front of the result without looking.
    requireContent(possible.size() >= count, "too few of its pictures have a partner");
    // For a vector, sample keeps the order: out of cells 0, 2, 3, 5 and 8 it may pick 0, 3, 5 and
    // 8, but not 5 before 3.
    std::ranges::sample(possible, std::back_inserter(picked), std::ptrdiff_t(count), rng());
    return picked;
}

}  // namespace

// --- four pictures

// The set's keys: 1 the set of the picture to drag, 2 the property of a target that is that picture's name.
AttributeQuizSchema* MatchItemsGridQuiz::getData() {
    openQuizSet();
    panelAdSupported = true;
    AttributeQuizSchema* quiz = setupPageProperties(*this);
    // The left half holds the picture to drag, and the right half the board.
    const auto middles =
        middlesOfHalves({canvasOrigin.x, canvasOrigin.y - 5, canvasSize.width - 40, canvasSize.height - BannerHeight});
    // On a canvas 1000 wide the side is 500 - 80 = 420, which leaves 40 free on either side within
    // that half.
    const Board board = createBoard(middles[1], canvasSize.width / 2 - RoomRoundBoard, 2);
    const Size fitSize = board.grid.cellSize - Size{20, 20};
    quiz->add(board.picture);

    const Likeness holeKey = byProperty(quizSet->customKey2);
    const QuizObjects targets = pickObjects(getSetObjects(), board.grid.cells.size(), holeKey);
    for (std::size_t i = 0; i < targets.size(); ++i) {
        auto* target = quiz->add(createHoleSprite(targets[i]->imageUri, holeKey(*targets[i]), board.grid.cells[i]));
        target->fitSize = fitSize;
        target->selector = targets[i]->alphabet;
    }

    const auto [cell, partner] =
        pickQuestions(targets, holeKey, objectsOfSet(quizSet->customKey1), byProperty("name"), 1).front();
    auto* picture = quiz->add(createPegSprite(partner->imageUri, partner->name, middles[0]));
    picture->fitSize = fitSize;
    picture->motionEffect = AttributeSpriteSchema::Swing;
    // The sound is that of the target, not of the dragged picture, and is kept until the answer is
    // given.
    solutionAudioId_ = soundOf(*targets[cell]);
    return quiz;
}

void MatchItemsGridQuiz::onSolutionSpriteClicked(Node* picture) {
    Node* target = AttributeQuizBaseSprite::of(picture)->targetNode;
    addSparkleEffectToNode(target);
    target->run(fadeOut(0.5f));
    // The layer runs this, not the target. The sound starts at 0.8 seconds, after the fade of half
    // a second has ended.
    run(sequence(wait(0.8f), say(solutionAudioId_)));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
}

// --- nine pictures

// The set's keys: 1 the targets' set, 2 and 3 in what picture and target agree, 4 how its sound's id begins.
AttributeQuizSchema* MatchItemsGridV2Quiz::getData() {
    openQuizSet({.ownBanner = false});
    AttributeQuizSchema* quiz = setupPageProperties(*this);
    sparklesTwice = true;
    const auto middles = middlesOfHalves({canvasOrigin - Point{0, BelowMiddle}, canvasSize});
    const float side = canvasSize.height - RoomRoundBoard;
    // The board keeps clear of the next button, and the letter has the room that is left.
    const float boardX = std::min(middles[1].x, canvas().maxX() - CornerButtonRoom - side / 2);
    // What is left of the board. Take a canvas of 1000 by 600 from the origin and a corner room of
    // 100: the side is 520, boardX is the smaller of 750 and 640, and the room is 640 - 260 = 380.
    // The letter's middle is then at 190 instead of 250.
    const float room = boardX - side / 2 - canvasOrigin.x;
    const Board board = createBoard({boardX, middles[1].y}, side, 3);
    quiz->add(board.picture);
    questionCellPosition_ = {std::min(middles[0].x, canvasOrigin.x + room / 2), middles[0].y};
    // Made for its cell size alone; its picture isn't added to the quiz.
    const Board questionCell = createBoard(questionCellPosition_, std::min(QuestionShare * side, room), 1);
    setupGridElements(quiz, board.grid, questionCell.grid.cellSize);
    return quiz;
}

void MatchItemsGridV2Quiz::setupGridElements(AttributeQuizSchema* quiz, const GridSchema& optionGrid,
                                             Size questionCell) const {
    constexpr Size Padding{30, 30};
    // Picture and target may agree through different properties, so each side has its own key
    // function. What they return must be equal text for a pair to be found.
    const Likeness pegKey = byProperty(quizSet->customKey2), holeKey = byProperty(quizSet->customKey3);
    const QuizObjects targets = pickObjects(objectsOfSet(quizSet->customKey1), optionGrid.cells.size(), holeKey);
    const Size targetSize = optionGrid.cellSize - Padding;
    for (std::size_t i = 0; i < targets.size(); ++i) {
        quiz->add(createHoleSprite(targets[i]->imageUri, holeKey(*targets[i]), optionGrid.cells[i]))->fitSize =
            targetSize;
    }
    for (const auto [cell, partner] : pickQuestions(targets, holeKey, getSetObjects(), pegKey, QuestionCount)) {
        auto* picture =
            quiz->add(createPegSprite(partner->imageUri, pegKey(*partner), questionCellPosition_ + OffScreen));
        // This marks the picture as part of the queue. All four start at the same point, 500 to
        // the left of the cell where they are shown.
        picture->selector = Waiting;
        // Home is the cell where the picture is shown, not the place off screen where it starts.
        picture->homePositions = {questionCellPosition_};
        picture->fitSize = questionCell - Padding;
        // Taken from the size of the target's picture, so it depends on which target the question
        // belongs to.
        picture->dropScale = Utilities::getScaleF(sizeOf(targets[cell]->imageUri), targetSize);
        picture->touchAudioId = quizSet->customKey4 + "_" + Utilities::getCanonicalName("alphabet", partner->name);
    }
}

void MatchItemsGridV2Quiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    moveOptionSpToLocation();
}

void MatchItemsGridV2Quiz::moveOptionSpToLocation() {
    // After the last picture nothing is waiting any more, and the call does nothing.
    if (Node* next = findNode(Waiting)) next->run(moveTo(0.5f, questionCellPosition_));
}

void MatchItemsGridV2Quiz::onSolutionSpriteClicked(Node* picture) {
    // The new selector has to be set before the delayed call looks for a waiting picture, or it
    // could find this one again.
    changeNodeSelector(picture, Placed);
    run(sequence(wait(1), call([this] { moveOptionSpToLocation(); })));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(picture);
}

// A wrong drop weighs double here.
void MatchItemsGridV2Quiz::onNonSolutionSpriteClicked(Node* picture) {
    wrongAttempt();
    AttributeBasedQuizLayer::onNonSolutionSpriteClicked(picture);
}

}  // namespace WhApp::Quiz
