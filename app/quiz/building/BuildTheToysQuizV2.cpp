/*
 * Builds a toy by handing out its parts one after another. getData makes an unseen hole and a
 * parked piece for each part but the first, and movePegSpriteToGridLocation brings the next parked
 * piece into the box. The selector is the queue's only state: a piece is waiting until
 * onSolutionSpriteClicked renames it and calls for the next.
 */
#include "quiz/building/BuildTheToysQuizV2.h"

#include "controls/interactive/ColorPicker.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizScene.h"

#include <span>

namespace WhApp::Quiz {

namespace {

const QuizRow<BuildTheToysQuizV2> row("BuildTheToysQuizV2");

constexpr std::string_view Waiting = "pegSprite", Fitted = "pegSpriteProcessed";
constexpr Size BoxSize{120, 178};
constexpr int BoxZ = 100, BoxOpacity = 100;
constexpr Point OffScreen{1500, 100};
constexpr float WaitingScale = 0.8f;

}  // namespace

AttributeQuizSchema* BuildTheToysQuizV2::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet({.ownBanner = false}));
    quiz->questionBgColor.clear();
    quiz->hashKeys = {PegHoleKey};
    sparklesTwice = true;
    const QuizScene::Objects parts = QuizScene(quizSet->objectSrc).objects({}, 2);

    // The scene has to list the body first, and so must not be empty. The body gets no hole and
    // can't be dragged.
    const RealWorldSceneObjectSchema* body = parts.front();
    quiz->add(AttributeSpriteSchema::create(body->imgSrc, {body->x, body->y}))->isTouchable = false;
    for (const RealWorldSceneObjectSchema* part : std::span(parts).subspan(1)) {
        auto* hole = quiz->add(createHoleSprite(part->imgSrc, part->objectId, {part->x, part->y}));
        // The hole can't be seen but is still there as the target that shares the part's objectId.
        hole->opacity = 0;
        auto* piece = quiz->add(createPegSprite(part->imgSrc, part->objectId, OffScreen));
        piece->selector = Waiting;
        piece->scale = WaitingScale;
        if (!part->color.empty()) piece->color = Utilities::parseHexColor(part->color);
        piece->rotation = hole->rotation = int(part->rotate);
        piece->zIndex = hole->zIndex = part->zIndex;
    }
    return quiz;
}

Rect BuildTheToysQuizV2::waitingBoxRect() const {
    const Size screen = Utilities::getVisibleSize();
    // Flush with the right edge and halfway up: on a screen of 1136 by 640 the corner is at x 1016
    // and y 231 from the canvas's origin.
    return {canvasOrigin + Point{screen.width - BoxSize.width, (screen.height - BoxSize.height) / 2}, BoxSize};
}

void BuildTheToysQuizV2::loadView(AttributeQuizSchema* quiz) {
    Sprite* box = DomUtils::createRectangle(BoxSize.height, BoxSize.width, ColorPicker::BLACK, BoxOpacity);
    box->setPosition(waitingBoxRect().center());
    add(box, BoxZ);
    absolutePositionView(quiz);
    movePegSpriteToGridLocation();
}

void BuildTheToysQuizV2::movePegSpriteToGridLocation() {
    // In the scene's order, whatever their depths.
    const auto next = std::ranges::find(quizSprites, Waiting, &DomUtils::getSelector);
    // After the last part nobody is waiting, and the box stays empty.
    if (next == quizSprites.end()) return;
    AttributeQuizBaseSprite* piece = *next;
    // The home has to move along with the piece, or it would remain at the parking place off the
    // screen.
    piece->homePositions = {waitingBoxRect().center()};
    piece->setPosition(piece->homePositions.front());
}

void BuildTheToysQuizV2::onSolutionSpriteClicked(Node* piece) {
    piece->setScale(1);
    // This must come before movePegSpriteToGridLocation, which would otherwise find the same piece
    // again and pull it back into the box. The scale of 1 undoes the smaller size it had while
    // waiting.
    changeNodeSelector(piece, Fitted);
    correctAttempt();  // each piece counts twice
    AttributeBasedQuizLayer::onSolutionSpriteClicked(piece);
    movePegSpriteToGridLocation();
}

}  // namespace WhApp::Quiz
