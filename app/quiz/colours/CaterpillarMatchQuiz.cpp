/*
 * Builds a matching game from one list of objects: pegs in a row at the top, and body segments as
 * their holes at the bottom. The same property value is given to a peg and to its segment, and
 * that is what pairs them. The pegs are shuffled while the segments keep the list's order, so a
 * peg's place doesn't give its hole away. One object's value is also used for the question.
 */
#include "quiz/colours/CaterpillarMatchQuiz.h"

#include "controls/ui/LayoutHelper.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<CaterpillarMatchQuiz> row("CaterpillarMatchQuiz");

constexpr int SegmentCount = 4;
constexpr int BodyZ = 501, FaceZ = 502;
constexpr Point FaceOffset{-30, 60};  // from the cell after the last segment's
constexpr Color3 PlacedTint{220, 220, 220};

// Pegs and segments pass the same colour code here, so a pair refers to the same body picture.
std::string createCaterPillarBodyUrl(const std::string& colorCode) {
    return filled("potsprite://colorsprite/?id=quizchrome_set1_caterpillar_body&colorcode={0}&opacity=255", colorCode);
}

}  // namespace

AttributeQuizSchema* CaterpillarMatchQuiz::getData() {
    openQuizSet({.ownBanner = false});
    // The colour code is the key for the pick, because it also tells the body pictures apart.
    const QuizObjects objects = pickObjects(getSetObjects(), SegmentCount,
                                            [](const RealWorldObjectSchema& object) { return object.colorcode; });
    AttributeQuizSchema* quiz = createQuizSchema(*quizSet, valueOf(anyOf(objects)));
    quiz->hashKeys = {DarkHoleKey};
    getQuizSprites(quiz, objects);
    getCaterpillarQuizSprites(quiz, objects);
    return quiz;
}

// "customKey1": the property that is asked for, such as the colour.
std::string CaterpillarMatchQuiz::valueOf(const RealWorldObjectSchema* object) const {
    return objectStore->getObjectProperty(object, quizSet->customKey1);
}

// The list is taken by value, so shuffling it here leaves the caller's order alone for the
// segments.
void CaterpillarMatchQuiz::getQuizSprites(AttributeQuizSchema* quiz, QuizObjects objects) const {
    const float height = 0.15f * canvasSize.height;
    // The row is 15 wider than the canvas on each side, and its top is 55 below the canvas top. A
    // canvas 320 high with its origin at 0 gives a row from 217 to 265.
    const Rect area(canvasOrigin.x - 15, canvas().maxY() - height - 55, canvasSize.width + 30, height);
    const GridSchema grid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, SegmentCount);
    std::ranges::shuffle(objects, rng());
    for (std::size_t i = 0; i < objects.size(); ++i) {
        AttributeSpriteSchema* candidate = quiz->add(createDarkHolePegSprite(
            objects[i]->imageUri, valueOf(objects[i]), createCaterPillarBodyUrl(objects[i]->colorcode), grid.cells[i]));
        candidate->fitSize = grid.cellSize;
        candidate->touchAudioId = valueOf(objects[i]);
        candidate->object = objects[i];
    }
}

void CaterpillarMatchQuiz::getCaterpillarQuizSprites(AttributeQuizSchema* quiz, const QuizObjects& objects) const {
    const Rect area(canvasOrigin + Point{60, 0}, {canvasSize.width - 80, 150});
    // There is one cell more than there are segments, and the face is placed from that last one.
    // The loop indexes cells by object, so the list must not outgrow the grid.
    const GridSchema grid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, SegmentCount + 1);
    const Size cell = grid.cellSize;
    for (std::size_t i = 0; i < objects.size(); ++i) {
        AttributeSpriteSchema* segment =
            quiz->add(createDarkHoleSprite(createCaterPillarBodyUrl(objects[i]->colorcode), valueOf(objects[i]),
                                           grid.cells[i], {.cells = {grid.cells[i]}}));
        segment->zIndex = BodyZ;
        // Each segment is larger than its cell, so neighbours overlap and the body looks joined.
        segment->fitSize = {cell.width + 15, cell.height + 15};
        segment->selector = ".caterpillarBodyPart";
        // It says its colour, and that counts nothing.
        segment->isTouchable = segment->isDecorative = true;
        segment->bringToFrontOnTouch = false;
        segment->touchAudioId = valueOf(objects[i]);
    }
    AttributeSpriteSchema* face =
        quiz->add(createDecorativeSprite("common/chrome/quiz/caterpillar_face.png", grid.cells.back() + FaceOffset));
    face->zIndex = FaceZ;
    // Half a cell to the left is the middle of the four segments rather than of the five cells.
    // The drop is measured in cell widths too: a width of 80 moves the shadow 40 left and 52 down.
    const Point ground = area.center() - Point{0.5f, 0.65f} * cell.width;
    quiz->add(createDecorativeSprite(imageOf("quizchrome_set1_caterpiller_shadow"), ground))->fitSize =
        cell * SegmentCount;
}

void CaterpillarMatchQuiz::onSolutionSpriteClicked(Node* candidate) {
    candidate->setColor(PlacedTint);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(candidate);
}

}  // namespace WhApp::Quiz
