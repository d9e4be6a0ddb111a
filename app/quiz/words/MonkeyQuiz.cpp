/*
 * Lays out a three-letter word with one box left empty, then a tree with a monkey, then two loose
 * letter tiles. The order in getData matters: the tiles take the missing letter's key and their
 * size from the word row, and their places from the tree's cells and branch size. When the right
 * tile has been placed, the monkey jumps along the positions stored in its record, and the end of
 * that sequence completes the quiz.
 */
#include "quiz/words/MonkeyQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MonkeyQuiz> row("MonkeyQuiz");

constexpr int BranchCount = 4, BehindLeaves = 1;
// The tree has BranchCount + 1 = 5 cells, so the two tiles take cells 2 and 3, counted from 0.
constexpr std::size_t FirstTileCell = 2;  // of the tree
constexpr float Gap = 5;
constexpr const char* LeavesImage = "common/scenes/scene139/rws139_leafs.png";
constexpr const char* EmptyBoxImage = "common/scenes/scene139/rws139_box_empty.png";
constexpr std::string_view Monkey = "monkey", WordPart = "word0";
// Searched for the missing letter followed by a candidate. Each group reads the same both ways, so
// "un" and "nu" are both found, and the spaces keep letters of different groups from forming a
// pair.
constexpr std::string_view TurnedTwins = "unu bqb dpd";  // on the tilted tiles these neighbours look alike

}  // namespace

AttributeQuizSchema* MonkeyQuiz::getData() {
    openQuizSet();
    // Both limits are ShortWord, so only words of exactly three letters qualify; the word row has
    // boxes for no more.
    const RealWorldObjectSchema& word = *pickObjects(withWordLength(getSetObjects(), ShortWord, ShortWord), 1).front();
    monkeyFrames_ = objectsOfSet("animation_set5");

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, word.name);
    quiz->hashKeys = {PegHoleKey};
    setupWordGridElements(quiz, word);
    setupTreeGridElements(quiz);
    setupOptionGridElements(quiz);
    return quiz;
}

// "customKey1": the set of the letters.
std::string MonkeyQuiz::letterKeyOf(std::string_view letter) const {
    return filled("{0}_{1}", quizSet->customKey1, letter);
}

// The letters of the word and the loose tiles both get their picture here, so a tile looks like
// the boxes it joins.
std::string MonkeyQuiz::tileUri(const std::string& letterKey) {
    return withLetterPadding(PotpourriSprite::createBundleSpriteUri("rws139_box_empty", "rws139_box_full", letterKey));
}

void MonkeyQuiz::setupWordGridElements(AttributeQuizSchema* quiz, const RealWorldObjectSchema& word) {
    // One row of four cells: cell 0 holds the picture, cells 1 to 3 the letters.
    wordGrid_ = gridOver(partOf(canvas(), 0.125f, 0.25f, 0.75f, 0.25f), 1, 1 + ShortWord);
    const auto missing = std::size_t(randomBelow(ShortWord));
    for (std::size_t i = 0; i < ShortWord; ++i) {
        const std::string key = letterKeyOf(wordOf(word).substr(i, 1));
        const Point cell = wordGrid_.cells[1 + i];
        // Kept for setupOptionGridElements, which gives the right tile the same key as this hole.
        if (i == missing) missingLetterKey_ = key;
        AttributeSpriteSchema* box = quiz->add(i == missing ? createHoleSprite(EmptyBoxImage, key, cell)
                                                            : createDecorativeSprite(tileUri(key), cell));
        box->selector = WordPart;
        box->fitSize = insideCell(wordGrid_, Gap);
    }
    AttributeSpriteSchema* picture = quiz->add(createDecorativeSprite(word.imageUri, wordGrid_.cells.front()));
    picture->selector = WordPart;
    // Only ever shrinks: in a cell 200 wide, a picture of 400 gets 0.5, while one of 100 stays at
    // 1.
    picture->scale = std::min(1.f, wordGrid_.cellSize.width / sizeOf(word.imageUri).width);
}

// A branch hangs between each two cells of the tree.
void MonkeyQuiz::setupTreeGridElements(AttributeQuizSchema* quiz) {
    const float leavesHeight = sizeOf(LeavesImage).height;
    const Rect crown(canvasOrigin.x, canvas().maxY() - leavesHeight, canvasSize.width, leavesHeight);
    treeGrid_ = gridOver(crown, 1, BranchCount + 1);
    quiz->add(createDecorativeSprite(LeavesImage, crown.center()));
    quiz->add(createDecorativeSprite(LeavesImage, crown.center() - Point{0, 15}));

    const std::string branchImage = imageOf("rws139_branch"), monkeyImage = imageOf("rws139_monkey_1");
    branchSize_ = sizeOf(branchImage);
    std::vector<Point> ends;
    for (std::size_t i = 0; i < BranchCount; ++i) {
        // Half a cell to the right of a cell's centre is the border with the next one, so five
        // cells give four branches.
        const Point middle = treeGrid_.cells[i] + Point{treeGrid_.cellSize.width / 2, -branchSize_.height / 4};
        quiz->add(createDecorativeSprite(branchImage, middle))->zIndex = BehindLeaves;
        ends.push_back(middle - Point{0, branchSize_.height / 2});
    }

    const Point besideBranch{-sizeOf(monkeyImage).width / 4, 0};
    AttributeSpriteSchema* monkey = quiz->add(createDecorativeSprite(monkeyImage, ends.front() + besideBranch));
    // One stop for each branch. The first is where the monkey already sits; the last is at the
    // branch end that holds the banana.
    for (Point end : ends) monkey->homePositions.push_back(end + besideBranch);
    monkey->selector = Monkey;
    monkey->scale = 0.75f;

    AttributeSpriteSchema* banana = quiz->add(createDecorativeSprite(imageOf("fruit_set1_banana"), ends.back()));
    banana->zIndex = BehindLeaves;
    banana->scale = 0.5f;
}

void MonkeyQuiz::setupOptionGridElements(AttributeQuizSchema* quiz) const {
    QuizObjects otherLetters = objectsOfSet(quizSet->customKey1);
    // Takes out the missing letter itself and its twin. The key ends in the letter, so back()
    // yields it: with "u" missing, "n" makes "un", which is in TurnedTwins, and is dropped.
    std::erase_if(otherLetters, [this](const auto* letter) {
        return letter->objectId == missingLetterKey_ ||
               TurnedTwins.find(missingLetterKey_.back() + wordOf(*letter)) != TurnedTwins.npos;
    });
    std::array keys{missingLetterKey_, letterKeyOf(wordOf(*pickObjects(std::move(otherLetters), 1).front()))};
    std::ranges::shuffle(keys, rng());

    for (std::size_t i = 0; i < keys.size(); ++i) {
        const Point place = treeGrid_.cells[FirstTileCell + i] - Point{0, branchSize_.height};
        AttributeSpriteSchema* tile = quiz->add(createPegSprite(tileUri(keys[i]), keys[i], place));
        tile->selector = WordPart;
        tile->fitSize = insideCell(wordGrid_, Gap) * 0.75f;
        tile->dropScale = 0.9f;
        // This tilt is the reason for TurnedTwins.
        tile->rotation = -45;
        tile->settledRotation = 0;
    }
}

void MonkeyQuiz::onSolutionSpriteClicked(Node* tile) {
    AttributeQuizBaseSprite* monkey = AttributeQuizBaseSprite::of(findNode(Monkey));
    const Action animateMonkey = Utilities::createAnimateFromFrameList(monkeyFrames_, 0.2f, 1, true);
    std::vector<Action> way;
    // Starts at 1 because the monkey is already at stop 0; four branches make three jumps.
    for (std::size_t i = 1; i < monkey->homePositions.size(); ++i) {
        way.push_back(sequence(together(jumpTo(1, monkey->homePositions[i], 30, 1), animateMonkey), wait(0.5f)));
    }
    monkey->setZ(tile->z() + 1);  // in front of the letter that is left
    // onQuizProcessingComplete does nothing in this class, so completion() has to stay at the end
    // of this sequence.
    monkey->run(sequence(sequence(std::move(way)), completion()));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(tile);
}

}  // namespace WhApp::Quiz
