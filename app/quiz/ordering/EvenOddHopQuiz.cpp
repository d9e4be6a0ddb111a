/*
 * Lays out a pond from a JSON list and leads a frog over the pads with even, or odd, numbers.
 * getData picks a layout and a parity, and createLeaves builds the start, the finish, the frog and
 * the pads. The frog's record is the shared state: its pathPoints gather the stops while the pads
 * are made, and its filledCount later serves as the index of the current hop.
 * processSequentialHoles and onQuizProcessingComplete add the frog's animation to what the base
 * class does.
 */
#include "quiz/ordering/EvenOddHopQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizNumbers.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<EvenOddHopQuiz> row("EvenOddHopQuiz");

// The pads count on from the start number, so the highest number on one is 14 + 6 = 20.
constexpr int LeafCount = 7, HighestStart = 14;
constexpr int FlagZ = 501, FrogZ = 20000;
constexpr const char *Frog = "frog", *SmallLeafId = "quizchrome_set1_lotus_leaf_small";

std::unique_ptr<std::vector<EOHQLayoutData>> parseLayoutsJson(const JsonDictionary& json) {
    auto layouts = std::make_unique<std::vector<EOHQLayoutData>>();
    for (const JsonDictionary& layout : json.getItems("layouts")) {
        auto points = [&layout](std::string_view key) {
            std::vector<Point> places;
            for (const JsonDictionary& point : layout.getItems(key)) {
                const Point place = shifted({float(point.getItemIntValue("x")), float(point.getItemIntValue("y"))});
                // x is cut to a whole number and kept from going below zero, while y stays as it
                // is: an x of 12.7 becomes 12 and -3.5 becomes 0.
                places.push_back({std::max(std::trunc(place.x), 0.f), place.y});
            }
            return places;
        };
        // The order follows the fields of EOHQLayoutData. All three are lists of points, so a swap
        // would compile unnoticed.
        layouts->push_back({points("decorative_elements"), points("big_leaf"), points("small_leaf")});
    }
    return layouts;
}

}  // namespace

AttributeQuizSchema* EvenOddHopQuiz::getData() {
    openQuizSet({.ownBanner = false});
    const auto layouts =
        DataController::getInstance()->Request({.localPath = "objectMeta/evenodd_hopquiz_locs.json"}, parseLayoutsJson);
    requireContent(layouts && !layouts->empty(), "objectMeta/evenodd_hopquiz_locs.json has no ponds");
    const EOHQLayoutData& layout = anyOf(*layouts);
    // createLeaves indexes two big leaves and seven small ones without a check of its own, so the
    // sizes are tested here.
    requireContent(layout.bigLeaves.size() >= 2 && layout.smallLeaves.size() >= LeafCount, "a pond has too few leaves");
    frogFrames_ = objectsOfSet("animation_set3");
    // Leaves time for the last leap, which ends 1.5 seconds after the quiz is solved: 1 second of
    // waiting and 0.5 of jumping.
    scoreboardDelay = 2;

    const bool isEven = numberFromTo(0, 1) == 0;
    AttributeQuizSchema* quiz = createQuizSchema(askingFor(*quizSet, isEven ? "even" : "odd"));
    quiz->hashKeys = {SequenceHoleKey};
    createLeaves(quiz, layout, isEven);
    for (Point place : layout.flowers) quiz->add(createDecorativeSprite("common/chrome/quiz/lotus_1.png", place));
    return quiz;
}

void EvenOddHopQuiz::createLeaves(AttributeQuizSchema* quiz, const EOHQLayoutData& layout, bool isEven) {
    const Size cell{0.1875f * canvasSize.width, 0.4f * canvasSize.height};
    const Point seat{0, 0.125f * cell.height};  // of the frog, from a leaf's middle
    finishPosition_ = layout.bigLeaves[1];
    quiz->add(createDecorativeSprite(imageOf(SmallLeafId), layout.bigLeaves[0]));
    quiz->add(createDecorativeSprite(imageOf(SmallLeafId), finishPosition_))->selector = "finish";
    const Point flagPlace = finishPosition_ + Point{-0.125f * cell.width, 0.25f * cell.height};
    quiz->add(createDecorativeSprite(imageOf("quizchrome_set1_finish_flag"), flagPlace))->zIndex = FlagZ;

    // Comes before the pads, because they take its picture and append their stops to its path.
    frogRecord_ = quiz->add(createDecorativeSprite(imageOf("animation_set3_frog_pose_1"), layout.bigLeaves[0] + seat));
    frogRecord_->selector = Frog;
    frogRecord_->zIndex = FrogZ;
    frogRecord_->pathPoints = {frogRecord_->position};
    makePartOfPath(frogRecord_);

    const int startNumber = numberFromTo(1, HighestStart);
    for (int i = 0; i < LeafCount; ++i) {
        const int number = startNumber + i;
        // Asked for odd, 7 gives false == false and is a target. A start at 3 gives pads 3 to 9,
        // with 3, 5, 7 and 9 as targets for odd and 4, 6 and 8 for even.
        const bool isTarget = (number % 2 == 0) == isEven;
        auto* pad = quiz->add(createCountSpriteDecorativeNode(SmallLeafId, filled("number_set20_1_medium_{0}", number),
                                                              isTarget ? "436600" : "964B00", layout.smallLeaves[i],
                                                              {-1, -1}, 0.5f));
        pad->spriteName = Utilities::itos(number);
        pad->selector = "pad";
        pad->scale = 0.9f;
        pad->isTouchable = true;
        pad->bringToFrontOnTouch = false;
        if (!isTarget) continue;
        pad->isSolution = true;
        pad->attributes[PeerUri] = frogRecord_->imageUri;
        makePartOfPath(pad);
        frogRecord_->pathPoints.push_back(pad->position + seat);
    }
}

void EvenOddHopQuiz::animateFrog() {
    findNode(Frog)->run(Utilities::createAnimateFromFrameList(frogFrames_, 0.15f, 1, true));
}

bool EvenOddHopQuiz::processSequentialHoles(AttributeQuizBaseSprite* pad) {
    animateFrog();
    return AttributeBasedQuizLayer::processSequentialHoles(pad);
}

void EvenOddHopQuiz::onSolutionSpriteClicked(Node* pad) {
    // The frog itself comes too, once it has got home. It has no number.
    const std::string& number = AttributeSpriteSchema::of(pad)->spriteName;
    if (!number.empty()) playSound("number_" + number);
    const std::vector<Point>& path = frogRecord_->pathPoints;
    const int step = frogRecord_->filledCount;
    // The test for step > 0 keeps the look back from reading before the start of the path. A stop
    // no further right than the one before it, say 220 after 300, turns the frog round.
    if (step > 0 && path[step].x <= path[step - 1].x) findSprite(this, Frog)->setFlippedX(true);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(pad);
}

void EvenOddHopQuiz::onQuizProcessingComplete() {
    // The leap runs alongside the base class's completion, which is called at once and not from
    // this sequence.
    run(sequence(wait(1), call([this] {
                     findNode(Frog)->run(jumpTo(0.5f, finishPosition_, 30, 1));
                     animateFrog();
                 })));
    AttributeBasedQuizLayer::onQuizProcessingComplete();
}

}  // namespace WhApp::Quiz
