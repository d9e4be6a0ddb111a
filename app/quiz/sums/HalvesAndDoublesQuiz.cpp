/*
 * Asks for the half or the double of a number with the spots of a ladybug. The right wing shows
 * the given spots, and their pattern is mirrored on the left wing and repeated, larger, beside the
 * ladybug. For a double, the child drags spots from beside it onto the left wing; for a half, from
 * the left wing to the outside. One loop makes given spots, holes and pegs from the same offsets,
 * so the three patterns agree.
 */
#include "quiz/sums/HalvesAndDoublesQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizNumbers.h"
#include "quiz/kit/QuizObjects.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<HalvesAndDoublesQuiz> row("HalvesAndDoublesQuiz");

constexpr float BodyScale = 0.9f, OuterAreaScale = 1.25f;
constexpr const char* SpotKey = "spot";
constexpr const char* SmallDotDark = "quizchrome_set1_dot_dark_small";
constexpr const char* SmallDotTransparent = "quizchrome_set1_dot_transparent_small";
constexpr const char* BigDotDark = "quizchrome_set1_dot_dark_big";
constexpr const char* BigDotTransparent = "quizchrome_set1_dot_transparent_big";

// From the middle of the wing's inner edge, in shares of its size. None for a count that no wing has room for.
std::vector<Point> getPositionOffSetsOfSpots(int count) {
    switch (count) {
        case 1:
            return {{-0.35f, 0.07f}};
        case 2:
            return {{-0.35f, 0.1f}, {-0.35f, -0.1f}};
        case 3:
            return {{-0.35f, 0.2f}, {-0.35f, -0.2f}, {-0.5f, 0}};
        case 4:
            return {{-0.2f, 0.1f}, {-0.2f, -0.1f}, {-0.55f, 0.1f}, {-0.55f, -0.1f}};
        case 5:
            return {{-0.45f, 0.2f}, {-0.45f, -0.2f}, {-0.55f, 0}, {-0.2f, -0.1f}, {-0.2f, 0.1f}};
        default:
            return {};
    }
}

// In an area 200 wide and 300 high, the offset (-0.35, 0.1) lies 70 to the left of the right edge
// and 30 above the middle. A positive x lands beyond that edge, on the other wing.
Point placeIn(Rect area, Point offset) {
    return {area.maxX() + offset.x * area.width, area.center().y + offset.y * area.height};
}

// The hand's finger is at its upper left.
Point handAt(Point spot, const std::string& image) {
    const Size size = sizeOf(image);
    return spot + Point{size.width, -size.height} / 2;
}

}  // namespace

AttributeQuizSchema* HalvesAndDoublesQuiz::getData() {
    openQuizSet({.ownBanner = false});
    numberName_ = pickObjects(getSetObjects(), 1).front()->name;
    // The spots on one wing: 3 for the double of 3, and 4 for the half of 8. A name that is no
    // number gives 0, which createSpots rejects.
    spotCount_ = std::atoi(numberName_.c_str()) / (isDouble() ? 1 : 2);

    AttributeQuizSchema* quiz = createQuizSchema(askingFor(*quizSet, quizSet->type, numberName_));
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    createSpots(quiz, setupLadyBug(quiz));
    return quiz;
}

Rect HalvesAndDoublesQuiz::setupLadyBug(AttributeQuizSchema* quiz) const {
    const std::string left = objectWithId("quizchrome_set1_ladybug_leftpart").imageUri;
    const std::string right = objectWithId("quizchrome_set1_ladybug_rightpart").imageUri;
    const std::string head = objectWithId("quizchrome_set1_ladybug_face").imageUri;
    // Starts at the middle of the canvas, so the wings stand to the right of it and the left half
    // stays free for the spots beside them.
    const Rect leftWing(Point{canvas().center().x, canvasOrigin.y + 12}, sizeOf(left) * BodyScale);
    const Rect rightWing(Point{leftWing.maxX(), leftWing.y}, sizeOf(right) * BodyScale);
    quiz->add(createDecorativeSprite(left, leftWing.center()));
    quiz->add(createDecorativeSprite(right, rightWing.center()));
    // The middle of the head is a sixth of its scaled height above the wings, so its lower part
    // overlaps them.
    quiz->add(createDecorativeSprite(head, {leftWing.maxX(), leftWing.maxY() + sizeOf(head).height * BodyScale / 6}));
    return leftWing;
}

void HalvesAndDoublesQuiz::createSpots(AttributeQuizSchema* quiz, Rect leftWing) {
    const std::vector<Point> offsets = getPositionOffSetsOfSpots(spotCount_);
    // Patterns exist for 1 to 5 spots. The check also keeps offsets.front() below from reading an
    // empty list.
    requireContent(!offsets.empty(), "the ladybug has no pattern for " + numberName_);
    const Rect outside(canvasOrigin + Point{canvasSize.width, canvasSize.height} * 0.1f,
                       leftWing.size() * OuterAreaScale);
    const std::string spotImage = imageOf(isDouble() ? BigDotDark : SmallDotDark);
    const std::string holeImage = imageOf(isDouble() ? SmallDotTransparent : BigDotTransparent);
    for (Point offset : offsets) {
        // The negated x mirrors the spot across the inner edge onto the right wing.
        quiz->add(createDecorativeSprite(imageOf(SmallDotDark), placeIn(leftWing, {-offset.x, offset.y})))->selector =
            "given_spot";
        // Area and offset both grow by 1.25. On a wing 200 wide, -0.35 is 70 from the edge;
        // outside it is 0.4375 * 250, about 109, which spreads the pattern for the big dots.
        const Point onWing = placeIn(leftWing, offset), beside = placeIn(outside, offset * OuterAreaScale);
        quiz->add(createHoleSprite(holeImage, SpotKey, isDouble() ? onWing : beside));
        auto* spot = quiz->add(createPegSprite(spotImage, SpotKey, isDouble() ? beside : onWing));
        // A big dot shrinks for the small hole on the wing, and a small one grows for the big hole
        // outside.
        spot->dropScale = isDouble() ? 0.55f : 1.75f;
        spot->attributes[PegHoleOverlapKey] = isDouble() ? "10" : "30";
    }
    // From the wing to the outside, as the spots go for a half. For a double they go the other
    // way, and loadView shows no hand.
    handStart_ = handAt(placeIn(leftWing, offsets.front()), spotImage);
    handEnd_ = handAt(placeIn(outside, offsets.front() * OuterAreaScale), holeImage);
}

void HalvesAndDoublesQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    if (!isDouble()) showGuideHand(this, handStart_, handEnd_);
}

void HalvesAndDoublesQuiz::onSolutionSpriteClicked(Node* spot) {
    // The spot's target node fades out as the spot takes its place.
    AttributeQuizBaseSprite::of(spot)->targetNode->run(fadeOut(0.1f));
    AttributeBasedQuizLayer::onSolutionSpriteClicked(spot);
}

void HalvesAndDoublesQuiz::onQuizProcessingComplete() {
    // The result is spotCount_ itself for a half, 4 for 8, and twice that for a double, 2 * 3 = 6
    // for 3.
    playSound(
        filled("caption_great_the_{0}_of_{1}_is_{2}", quizSet->type, numberName_, spotCount_ * (isDouble() ? 2 : 1)));
    // Leaves the caption 2.5 seconds to be heard before the quiz completes.
    completeAfter(2.5f);
}

}  // namespace WhApp::Quiz
