#include "quiz/science/BodyPartsQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<BodyPartsQuiz> row("BodyPartsQuiz");

constexpr const char* sideStripId = "quizchrome_set1_body_parts_strip";
constexpr const char* optionRectangleId = "quizchrome_set1_body_parts_rectangle";
constexpr int Rows = 3, StripZ = 500, PictureZ = 501;

}  // namespace

AttributeQuizSchema* BodyPartsQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->hashKeys = {PegHoleKey};

    const Size strip = sizeOf(pictureOf(sideStripId));
    addPicture(this, pictureOf(sideStripId), strip.center(), StripZ);
    const Rect leftColumnRect(Utilities::getVisibleOrigin(), strip);
    const Rect rightColumnRect = partOf(leftColumnRect, 2, 0, 1, 0.9f);
    const GridSchema leftGrid = gridOver(leftColumnRect, Rows, 1), rightGrid = gridOver(rightColumnRect, Rows, 1);
    addOptionRectangles(leftGrid, 0);
    addOptionRectangles(rightGrid, Rows);
    addJoiningLines(leftGrid, rightGrid);
    addPicture(this, pictureOf(quizSet->customKey1), rightGrid.cells[1] + Point{0.25f * layoutWidth, 20}, PictureZ);
    return quiz;
}

// The set's own objects fill the boxes as far as they go: the left column from the bottom, then the right one.
void BodyPartsQuiz::addOptionRectangles(const GridSchema& column, std::size_t firstPicture) {
    std::size_t next = firstPicture;
    for (Point cell : column.cells) {
        Sprite* box = addPicture(this, pictureOf(optionRectangleId), cell, PictureZ);
        if (next < quizSet->objects.size()) addPictureInCenter(box, quizSet->objects[next++].imgSrc);
    }
}

// Each leads one row up, and the top one to the bottom.
void BodyPartsQuiz::addJoiningLines(const GridSchema& leftGrid, const GridSchema& rightGrid) {
    constexpr float Radius = 3;
    const Size optionRectangleSize = sizeOf(pictureOf(optionRectangleId));
    const Point corner{optionRectangleSize.width / 2, optionRectangleSize.height};
    lineColor = Utilities::parseHexColor4F("FF6600");
    DrawNode* lines = DrawNode::create();
    lines->setLineWidth(2);
    lines->setPosition(leftGrid.cells[0]);
    for (std::size_t i = 0; i < Rows; ++i) {
        lines->drawSegment(leftGrid.cells[i] - corner, rightGrid.cells[(i + 1) % Rows] - corner, Radius, lineColor);
    }
    add(lines, StripZ);
}

}  // namespace WhApp::Quiz
