/*
 * Builds a row of five pictures that repeat a unit of one or two, hides one of them, and offers
 * three candidates in the strip at the side. The hidden item and the candidates are tied together
 * by PegHoleKey, which holds the address of a picture. getData first lays out the pattern and then
 * shuffles the same options into the strip. When the answer lands, the question mark fades while
 * the base class finishes the move.
 */
#include "quiz/looking/WhatComesNextQuizLayer.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/looking/SideStrip.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<WhatComesNextQuizLayer> row("WhatComesNext");

constexpr int PatternLength = 5, OptionCount = 3, CandidateZ = 5050;
constexpr float RowMargin = 20, CellMargins = 13;
constexpr const char* QuestionMark = "common/symbols/symbol_set3/symbol_set3_question_mark.png";

}  // namespace

AttributeQuizSchema* WhatComesNextQuizLayer::getData() {
    openQuizSet({.name = "WhatComesNextQuiz", .ownBanner = false, .fullBleed = QuizOpening::FullBleed::Never});
    AttributeQuizSchema* quiz = createQuizSchema(
        {.bgMusic = quizSet->bgMusic, .question = quizSet->question, .qsBgColor = quizDescription->qsBgColor},
        "word_object", "word_pattern");
    quiz->hashKeys = {PegHoleKey};

    // The first one or two of the options make the pattern.
    QuizObjects options = pickObjects(getSetObjects(), OptionCount);
    // The upper bound is exclusive and 5 / 2 + 1 is 3, so the unit has one or two pictures: AAAAA
    // or ABABA.
    const int unitLength = Utilities::getRandomNumberWithinRange(1, PatternLength / 2 + 1);
    // An index from 0 to 4, so the gap can also be at either end of the row.
    const int hidden = Utilities::getRandomNumberWithinRange(0, PatternLength);
    const Rect area(canvasOrigin.x + RowMargin, canvasOrigin.y, canvasSize.width - sideStripWidth - 2 * RowMargin,
                    canvasSize.height);
    const std::vector<Point> cells = gridOver(area, 1, PatternLength).cells;
    const Size itemSize(area.width / PatternLength - CellMargins, area.height - CellMargins);
    for (int i = 0; i < PatternLength; ++i) {
        AttributeSpriteSchema* item =
            quiz->add(AttributeSpriteSchema::create(options[i % unitLength]->imageUri, cells[i]));
        item->isReference = item->showBorder = true;
        item->bringToFrontOnTouch = item->hasTouchActions = false;
        item->fitSize = itemSize;
        if (i != hidden) continue;
        // The exchange shows the question mark and returns the picture it replaces, which becomes
        // the key. No other item in the row gets one, so this is the sole hole.
        item->attributes[PegHoleKey] = std::exchange(item->imageUri, QuestionMark);
        item->color = Color3::Black;
    }

    // This must wait until the pattern is built from the front of the list. Without it the answer
    // would lie in one of the first two places of the strip.
    std::ranges::shuffle(options, rng());
    const std::vector<Point> places = placesInSideStrip(*this, OptionCount);
    for (int i = 0; i < OptionCount; ++i) {
        const std::string& image = options[i]->imageUri;
        // At least 1, since the width is a divisor below.
        const float width = std::max(sizeOf(image).width, 1.f);
        AttributeSpriteSchema* candidate = quiz->add(AttributeSpriteSchema::create(image, places[i], CandidateZ));
        candidate->isDraggable = true;
        candidate->attributes[PegHoleKey] = image;
        candidate->homePositions = {places[i]};
        candidate->scale = scaleInSideStrip(*this, width);
        // The candidate is sized for the strip while it waits and for the row once dropped: a
        // picture 240 wide that goes into an item 168 wide gets a drop scale of 0.7.
        candidate->dropScale = itemSize.width / width;
    }
    return quiz;
}

void WhatComesNextQuizLayer::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    addVerticalStripAtRight("000000", 200);
}

void WhatComesNextQuizLayer::endSpriteMoveActionToHole(Node* candidate) {
    // The target is the question mark, which would otherwise stay in view along with the answer.
    AttributeQuizBaseSprite::of(candidate)->targetNode->run(fadeOut(0.6f));
    AttributeBasedQuizLayer::endSpriteMoveActionToHole(candidate);
}

}  // namespace WhApp::Quiz
