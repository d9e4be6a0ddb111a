/*
 * Sets a row of five shells, one or two of them empty, below bubbles that carry items to drag into
 * the gaps. getData cuts a run of neighbouring items out of the set; the first five fill the
 * shells in order, and all of them go into the bubbles, shuffled. An item's name ties the parts
 * together: it pairs bubble and hole, finds the picture in the shell set and serves as the
 * selector by which the click handler fades that picture in.
 */
#include "quiz/seeking/BubbleSequenceQuiz.h"

#include "controls/interactive/ColorPicker.h"
#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ResourceLoader.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BubbleSequenceQuiz> row("BubbleSequenceQuiz");

constexpr int SequenceLength = 5, BubbleRows = 2, BubbleColumns = 4;
constexpr float BubblesLowered = 55, FliesOffBelow = 95, ShellRowHeight = 80;
constexpr float InnerShellMargin = 20, ContentMargin = 50;
constexpr int PoppedZ = 604;
constexpr SpriteVelocity Rising = 0;

AttributeSpriteSchema* createFitted(const std::string& image, Point position, Size size) {
    AttributeSpriteSchema* record = AttributeSpriteSchema::create(image, position);
    record->fitSize = size;
    record->isTouchable = false;
    return record;
}

}  // namespace

// The set's keys: 1 the sound of a burst, 2 its picture, 3 the set of what lies in the shells.
AttributeQuizSchema* BubbleSequenceQuiz::getData() {
    openQuizSet();
    QuizObjects items = getSetObjects();
    const int lastStart = int(items.size()) - SequenceLength;
    requireContent(lastStart >= 0, quizSet->objectSrc + " is too short for a row of shells");
    // The row's own items and those that follow them.
    const int start = std::min(Utilities::getRandomNumberWithinRange(1, lastStart), lastStart);
    items.erase(items.begin(), items.begin() + start);
    // At most eight are kept, one for each cell of the bubble grid; those after the fifth belong
    // to no shell.
    items.resize(std::min<std::size_t>(items.size(), BubbleRows * BubbleColumns));

    AttributeQuizSchema* quiz = createQuizSchema(*quizSet);
    quiz->hashKeys = {PegHoleKey};
    // One or two different positions out of 0 to 4.
    const std::vector<int> missing = Utilities::getNRandomNumbersV1(1 + randomBelow(2), 0, SequenceLength);
    setupBubbleGridElements(quiz, items);
    setupSequenceGridElements(quiz, items, missing);
    return quiz;
}

// The items come by value, because the shuffle must not touch the caller's list: its order is the
// order of the shells.
void BubbleSequenceQuiz::setupBubbleGridElements(AttributeQuizSchema* quiz, QuizObjects bubbles) const {
    std::ranges::shuffle(bubbles, rng());
    const GridSchema grid = LayoutHelper::getLocationsInGrid({canvasOrigin - Point{0, BubblesLowered}, canvasSize},
                                                             LayoutGrid::ColumnStaggered, BubbleRows, BubbleColumns);
    for (std::size_t i = 0; i < bubbles.size(); ++i) {
        auto* bubble = quiz->add(createPegSprite(bubbles[i]->imageUri, bubbles[i]->name, grid.cells[i]));
        bubble->homePositions.clear();                 // it rises on from where it is let go
        bubble->attributes[PegHoleOverlapKey] = "25";  // anywhere on the shell, of which the hole is only the middle
        bubble->spriteName = bubbles[i]->name;
        bubble->fitSize = {0.6f * grid.cellSize.width, 0.6f * grid.cellSize.height};
        bubble->velocityY = Rising;
        bubble->respawnAtBottom = true;
        bubble->topMargin = FliesOffBelow;
    }
}

void BubbleSequenceQuiz::setupSequenceGridElements(AttributeQuizSchema* quiz, const QuizObjects& items,
                                                   const std::vector<int>& missing) const {
    const Rect between(canvasOrigin + Point{CornerButtonRoom, 0},
                       {canvasSize.width - 2 * CornerButtonRoom, ShellRowHeight});
    const GridSchema grid = LayoutHelper::getLocationsInGrid(between, LayoutGrid::Regular, 1, SequenceLength);
    const Size cell = grid.cellSize;
    // A canvas 480 wide gives 480 / 5 - 50, or 46, by 80 - 50, or 30. This counts from the full
    // canvas, while the cells are cut from the part between the corner buttons.
    const Size contentSize{canvasSize.width / SequenceLength - ContentMargin, ShellRowHeight - ContentMargin};
    const QuizObjects shellContentSet = objectsOfSet(quizSet->customKey3);
    std::vector<std::string> colors = ColorPicker::getRandUISafeDarkColorList();
    std::ranges::shuffle(colors, rng());

    for (std::size_t i = 0; i < SequenceLength; ++i) {
        const std::string& name = items[i]->name;
        const Point place = grid.cells[i];
        const RealWorldObjectSchema* picture = objectStore->queryObject(shellContentSet, "name", name);
        // Each name in the row needs a counterpart in the shell set, or the shell would have
        // nothing to show.
        requireContent(picture != nullptr, quizSet->customKey3 + " has no " + name);
        quiz->add(createFitted("common/chrome/quiz/shell.png", place, cell));
        quiz->add(createFitted("common/chrome/quiz/shell_inner.png", place,
                               {cell.width - InnerShellMargin, cell.height - InnerShellMargin}));
        const bool isMissing = std::ranges::count(missing, int(i)) > 0;
        // The hole gets the same name as its bubble's peg, which makes the two a pair.
        AttributeSpriteSchema* content = quiz->add(isMissing ? createHoleSprite(picture->imageUri, name, place)
                                                             : createFitted(picture->imageUri, place, {}));
        content->selector = name;
        content->fitSize = contentSize;
        content->color = Utilities::parseHexColor(colors[i]);
        // The hole holds the right picture from the start, unseen, so that the click handler has
        // no more to do than fade it in.
        if (isMissing) content->opacity = 0;
    }
}

void BubbleSequenceQuiz::onSolutionSpriteClicked(Node* bubble) {
    // The record's name is at once the sound to play and the selector of the shell's content.
    const std::string& name = AttributeQuizBaseSprite::of(bubble)->recordName;
    playSound(name);
    findNode(name)->run(fadeIn(1));
    bubble->setZ(PoppedZ);
    addPopupDecorationWithoutMaskToNode(bubble, resourceLoader->getAudio(quizSet->customKey1), quizSet->customKey2);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(bubble);
}

}  // namespace WhApp::Quiz
