/*
 * Draws two columns of three boxes joined by lines, and makes a peg and hole pair along each line.
 * getData sets up both grids first, since the lines, the pairs and the figure take their places
 * from them, and loadView has a hand show one drag. partnerOf is the one rule for which rows
 * belong together, and lines, pairs and hand all use it.
 */
#include "quiz/science/BodyPartsQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGuide.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BodyPartsQuiz> row("BodyPartsQuiz");

constexpr const char* sideStripId = "quizchrome_set1_body_parts_strip";
constexpr const char* optionRectangleId = "quizchrome_set1_body_parts_rectangle";
constexpr std::size_t Rows = 3;
constexpr int StripZ = 500, PictureZ = 501;
constexpr Point BesideThePart{36, -4};

// Each line leads one row up, and the top one to the bottom.
std::size_t partnerOf(std::size_t leftRow) {
    // Rows 0, 1, 2 lead to 1, 2, 0.
    return (leftRow + 1) % Rows;
}

}  // namespace

// "customKey1": the figure beside the boxes.
AttributeQuizSchema* BodyPartsQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};

    const Size strip = sizeOf(pictureOf(sideStripId));
    addPicture(this, pictureOf(sideStripId), strip.center(), StripZ);
    // Raised and shortened by the same amount, the column keeps its top and leaves the corner
    // button's room free below.
    const Rect leftColumnRect(Utilities::getVisibleOrigin() + Point{0, CornerButtonRoom},
                              {strip.width, strip.height - CornerButtonRoom});
    leftGrid = gridOver(leftColumnRect, Rows, 1);
    rightGrid = gridOver(partOf(leftColumnRect, 2, 0, 1, 0.9f), Rows, 1);
    addJoiningLines();
    for (std::size_t i = 0; i < Rows; ++i) addPair(quiz, i);
    addPicture(this, pictureOf(quizSet->customKey1), rightGrid.cells[1] + Point{0.25f * layoutWidth, 20}, PictureZ);
    return quiz;
}

// The set's objects fill the boxes, if it has any: the parts of the body from the bottom up, then the things.
void BodyPartsQuiz::addPair(AttributeQuizSchema* quiz, std::size_t leftRow) {
    const std::size_t rightRow = partnerOf(leftRow);
    const Point left = leftGrid.cells[leftRow], right = rightGrid.cells[rightRow];
    for (Point cell : {left, right}) addPicture(this, pictureOf(optionRectangleId), cell, PictureZ);
    // Fewer than six objects leave all boxes empty, and loadView then shows no hand.
    if (quizSet->objects.size() < 2 * Rows) return;

    // Left row 0 takes object 0 as its part and, through right row 1, object 3 + 1 = 4 as its
    // thing.
    const QuizSetObjectDataSchema &part = quizSet->objects[leftRow], &thing = quizSet->objects[Rows + rightRow];
    quiz->add(createHoleSprite(part.imgSrc, part.imgSrc, left));
    // The part's picture serves as the key of both, which is what pairs the thing with its hole.
    AttributeSpriteSchema* piece = quiz->add(createPegSprite(thing.imgSrc, part.imgSrc, right));
    piece->attributes[PegHoleOverlapKey] = "15";
    piece->targetPositions = {left + BesideThePart};
    piece->touchAudioId = thing.audioId;
}

void BodyPartsQuiz::addJoiningLines() {
    constexpr float Radius = 3;
    lineColor = Utilities::parseHexColor4F("FF6600");
    DrawNode* lines = DrawNode::create();
    lines->setLineWidth(2);
    for (std::size_t i = 0; i < Rows; ++i)
        lines->drawSegment(leftGrid.cells[i], rightGrid.cells[partnerOf(i)], Radius, lineColor);
    // StripZ is below PictureZ, so the boxes cover the ends of the lines.
    add(lines, StripZ);
}

void BodyPartsQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    if (!quiz->sprites.empty()) showGuideHand(this, rightGrid.cells[partnerOf(1)], leftGrid.cells[1]);
}

}  // namespace WhApp::Quiz
