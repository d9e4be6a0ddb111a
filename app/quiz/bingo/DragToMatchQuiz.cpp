/*
 * Pairs number circles with fields that hold that many things. getData shuffles the counts, and
 * one index then ties together a count, a kind of thing, a field and a place in the strip; the
 * hole of a field is made before its circle, which is given that hole as its target. When a circle
 * is matched, its hole is made plainer before the base class goes on.
 */
#include "quiz/bingo/DragToMatchQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<DragToMatchQuiz> row("DragToMatchQuiz");

// The four counts 2, 3, 4 and 5 fill the 2 by 2 fields, so range and grid have to change together.
constexpr int FirstNumber = 2, LastNumber = 5;
constexpr int GridRows = 2, GridColumns = 2;
constexpr std::string_view GridColor = "727aa1";
constexpr float StripShare = 0.8f;  // of the lower edge, between home and next
constexpr int MatchedOpacity = 127;

AttributeSpriteSchema* createBorderGrid(Rect area) {
    return AttributeBasedQuizLayer::createBackgroundSprite(
        filled("potsprite://bordergrid/?nrow={0}&ncolumn={1}&bgcolor={2}&boxcolor=FFFFFF&h={3}&w={4}&opacity=1",
               GridRows, GridColumns, GridColor, int(area.height), int(area.width)),
        area.center());
}

// Hardly to be seen until it is matched. The count in its picture's name tells it from the others.
AttributeSpriteSchema* createSubgridDarkHole(Rect field, int count) {
    const std::string image = filled("potsprite://rectangle/?color={0}&h={1}&w={2}&opacity=1&n={3}", GridColor,
                                     int(field.height), int(field.width), count);
    // The field's middle is the only place the hole offers.
    return AttributeBasedQuizLayer::createDarkHoleSprite(image, filled("DragToMatchQuizDarkHole{0}", count),
                                                         field.center(), {.cells = {field.center()}});
}

}  // namespace

AttributeQuizSchema* DragToMatchQuiz::getData() {
    AttributeQuizSchema* quiz = openStripQuiz(QuizOpening::FullBleed::AsTheSetSays);
    // Each shuffle has one chance in four of putting 5 at index 1, so the loop soon ends; it
    // relies on there being other numbers to put there.
    std::vector<int> numbers = Utilities::getNumbersInRange(FirstNumber, LastNumber);
    // The hint would cover the last thing of a full field above it.
    do std::ranges::shuffle(numbers, rng());
    while (numbers[1] == LastNumber);
    const QuizObjects things = pickObjects(getSetObjects(), numbers.size());

    const Rect area(canvasOrigin + Point{0, panHeight_ + 3}, {canvasSize.width, canvasSize.height - stripHeight_});
    const GridSchema fields = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, GridRows, GridColumns);
    quiz->add(createBorderGrid(area));

    const Point stripMiddle{canvas().center().x, canvasOrigin.y + stripHeight_ / 2};
    // Both sides shrink: a strip of 1000 by 100 gives the circles 800 by 80, while the strip drawn
    // is 800 by 100.
    const Size inner = Size{canvasSize.width, stripHeight_} * StripShare;
    const GridSchema pans =
        LayoutHelper::getLocationsInGrid({stripMiddle - inner.center(), inner}, LayoutGrid::Regular, 1, StripPanCount);
    const Size box = boxIn(pans, 8);
    quiz->add(createStripData(stripMiddle, {inner.width, stripHeight_}));

    for (std::size_t i = 0; i < numbers.size(); ++i) {
        const Rect field(fields.cells[i] - fields.cellSize.center(), fields.cellSize);
        const AttributeSpriteSchema* hole = quiz->add(createSubgridDarkHole(field, numbers[i]));
        addCopies(quiz, things[i]->imageUri, field, numbers[i], numbers[i]);
        // The size is joined on as more query parameters, so the picture's address must already
        // have its question mark.
        const std::string circle = objectWithId(filled("number_circle_set0_{0}", numbers[i])).imageUri +
                                   filled("&w={0}&h={1}", Utilities::ftos(box.width), Utilities::ftos(box.height));
        quiz->add(createPiece(circle, pans.cells[i], box, *hole))->motionEffect = AttributeSpriteSchema::Swing;
    }
    setQuizRehydrationParameters(quizSet->objectSrc, "", "");
    return quiz;
}

void DragToMatchQuiz::onSolutionSpriteClicked(Node* piece) {
    for (Node* hole : AttributeSpriteSchema::of(piece)->peerSprites) {
        // Sets the hole's inner rectangle to about half, 127 of 255; each hole among the peers
        // must have a child with this tag.
        DomUtils::getChildByTagRecursive(hole, PotpourriSprite::Tag_InnerRectange)->setOpacity(MatchedOpacity);
    }
    PanStripQuiz::onSolutionSpriteClicked(piece);
}

}  // namespace WhApp::Quiz
