/*
 * Plays basketball with one to nine balls, each of which is a right answer. getData builds the
 * court and the board; a tap then starts one long sequence on the ball, which flies, lights its
 * number, has it said, moves the net and falls. The parts find each other by selectors made from a
 * number: ball 3 belongs to "ball_shadow_3", and the fourth hit to "scoreRect_4". createCourt and
 * animateScoreboard are open to subclasses that want another board.
 */
#include "quiz/counting/NumberPlayQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizGrid.h"
#include "quiz/kit/QuizGuide.h"
#include "quiz/kit/QuizObjects.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<NumberPlayQuiz> row("NumberPlayQuiz");

constexpr int MostBalls = 9;
constexpr int BoardRows = 2, BoardColumns = 5;
// The order matters for the throw: a ball lies above the shadows and below the hoop, so it passes
// behind the rim. On the board the cells cover the panel, and the numbers the cells.
constexpr int BoardZ = 490, CellZ = 495, NumberZ = 496, ShadowZ = 5000, BallZ = 5050, HoopZ = 20000;
constexpr float FlightSeconds = 0.6f;
constexpr Color3 UnlitCell{128, 129, 132}, LitCell{238, 28, 36};
constexpr std::string_view Hoop = "#hoop", Shadow = "ball_shadow_{0}", Cell = "scoreRect_{0}",
                           Number = "pointsLabel_{0}";

AttributeSpriteSchema* createProp(const std::string& objectId, Point place) {
    return AttributeBasedQuizLayer::createDecorativeSprite(objectWithId(objectId).imageUri, place);
}

}  // namespace

AttributeQuizSchema* NumberPlayQuiz::getData() {
    AttributeQuizSchema* quiz = createQuizSchema(openQuizSet());
    quiz->backgroundImage =
        filled("common/scenes/scene181/basket_background_{0}.png", Utilities::getRandomNumberWithinRange(1, 3));
    createCourt(quiz, {.goalLift = 0.05f, .goalScale = 1.2f});
    createScoreboard(quiz);
    return quiz;
}

Rect NumberPlayQuiz::mainRect() const {
    return partOf(canvas(), 0.02f, 0.03f, 0.96f, 0.94f);
}

void NumberPlayQuiz::createCourt(AttributeQuizSchema* quiz, Court court) {
    quiz->hashKeys = {PegHoleKey};
    createBalls(quiz);
    // Kept in a field because ballFallingAnimation takes the depth of the fall from it, so the
    // court must be made before a ball is tapped.
    basketPoleRect_ = partOf(mainRect(), 0.1f, court.goalLift, 0.18f, 0.7f);
    auto* hoop = quiz->add(createProp("rws181_basket_1", partOf(basketPoleRect_, 0.565f, 0.305f, 0.5f, 0.5f).center()));
    hoop->selector = Hoop;
    hoop->zIndex = HoopZ;
    auto* post = quiz->add(createProp("rws181_goal_post", partOf(basketPoleRect_, 0, 0, 0.9f, 1).center()));
    // Hoop and post share one scale, so that they still fit together when a court asks for another
    // size.
    hoop->scale = post->scale = court.goalScale;
}

void NumberPlayQuiz::createBalls(AttributeQuizSchema* quiz) const {
    Rect field = partOf(mainRect(), 0.55f, 0, 0.3f, 0.45f);
    field.y *= 0.3f;
    // Three by three cells are just enough for MostBalls; if that grows, the grid must grow too,
    // as each ball takes the cell of its index.
    const GridSchema ballsGrid = LayoutHelper::getLocationsInGrid(field, LayoutGrid::RowStaggered, 3, 3);
    const Size size = ballsGrid.cellSize - Size{5, 5};
    const int ballCount = Utilities::getRandomNumberWithinRange(1, MostBalls + 1);
    for (int i = 0; i < ballCount; ++i) {
        const Point place = ballsGrid.cells[std::size_t(i)];
        auto* ball =
            quiz->add(AttributeSpriteSchema::create(objectWithId("rws181_basket_ball").imageUri, place, BallZ));
        ball->selector = Utilities::itos(i);
        ball->isSolution = true;
        // Whole-number division pairs the balls: 0 and 1 fly 110 high, 2 and 3 fly 100, and ball 8
        // flies 70.
        ball->auxValue = 110 - 10 * (i / 2);  // the height of its arc
        auto* shadow =
            quiz->add(createProp("rws181_ball_shadow", place - Point{0.26f * size.width, 0.46f * size.height}));
        shadow->selector = filled(Shadow, i);
        shadow->zIndex = ShadowZ;
        ball->fitSize = shadow->fitSize = size;
    }
}

void NumberPlayQuiz::createScoreboard(AttributeQuizSchema* quiz) const {
    const RealWorldObjectSchema& board = objectWithId("rws181_scoreboard_2");
    const Rect area{canvas().center().x - board.w / 2, canvas().maxY() - board.h, board.w, board.h};
    quiz->add(createProp(board.objectId, area.center() + Point{0, 2}))->zIndex = BoardZ;

    const GridSchema scoreGrid = gridOver(partOf(area, 0.31f, 0.03f, 0.38f, 0.53f), BoardRows, BoardColumns);
    for (std::size_t i = 0; i < scoreGrid.cells.size(); ++i) {
        // The grid begins with its lower row, so the numbers are shifted by five: cell 0 gets 6,
        // cell 4 gets 10, cell 5 gets 1 and cell 9 gets 5.
        const int count = int((i + BoardColumns) % scoreGrid.cells.size()) + 1;  // the upper row first
        auto* cell = quiz->add(createProp("rws181_rectangle", scoreGrid.cells[i]));
        cell->selector = filled(Cell, count);
        cell->zIndex = CellZ;
        cell->color = UnlitCell;
        auto* number = quiz->add(createBoardText(Utilities::itos(count), 23, "929497", scoreGrid.cells[i]));
        number->selector = filled(Number, count);
        number->zIndex = NumberZ;
    }
}

AttributeSpriteSchema* NumberPlayQuiz::createBoardText(const std::string& text, int size, std::string_view color,
                                                       Point place) {
    return createDecorativeSprite(PotpourriSprite::createSpriteWithTextOnlyUrl(text, "ffffff", 0, size, color), place);
}

void NumberPlayQuiz::loadView(AttributeQuizSchema* quiz) {
    absolutePositionView(quiz);
    scoreboardDelay = 1.5f;  // the last ball is still flying
}

void NumberPlayQuiz::onSolutionSpriteClicked(Node* ball) {
    AttributeBasedQuizLayer::onSolutionSpriteClicked(ball);
    // Copied now, because another ball may be tapped while this one is in the air, and
    // correctAttempts would then have moved on.
    const int count = correctAttempts;
    const AttributeSpriteSchema* record = AttributeSpriteSchema::of(ball);
    Node* hoop = findNode(Hoop);
    findNode(filled(Shadow, record->selector))->setVisible(false);
    playSound("effect_object_moving");
    // Flight and spin take the same 0.6 seconds, with one and a half turns. The board changes only
    // afterwards, when the ball has reached the hoop.
    ball->run(sequence(
        together(jumpTo(FlightSeconds, hoop->position(), float(record->auxValue), 1), rotateBy(FlightSeconds, 540)),
        call([this, count] { animateScoreboard(count); }), sayNumber(count),
        call([this, hoop] { animateBasket(hoop); }), ballFallingAnimation(hoop->position())));
}

void NumberPlayQuiz::animateScoreboard(int count) {
    // With nine balls at most, the tenth cell of this board stays unlit.
    particalExplosion(filled(Number, count))->setColor(Color3::White);
    findNode(filled(Cell, count))->setColor(LitCell);
}

Label* NumberPlayQuiz::particalExplosion(std::string_view selector) {
    Node* text = findNode(selector);
    addBurst(this, text->position(), "common/chrome/app/starPartical.png")->settings.duration = 0.2f;
    // The callers use the label at once, so the selector has to name a text with a "pLabel"
    // inside.
    return dynamic_cast<Label*>(DomUtils::querySelector(text, "pLabel"));
}

void NumberPlayQuiz::animateBasket(Node* hoop) {
    std::vector<std::string> frames;
    for (int frame : {2, 3, 4, 5}) frames.push_back(imageOf(filled("rws181_basket_{0}", frame)));
    // A second ball may arrive while the net still moves; its film then starts afresh and doesn't
    // run beside the first.
    hoop->stopActions();
    hoop->run(Utilities::createAnimateFromFrameList(frames, hoop->contentSize(), 0.15f, 1, false));
}

// Through the net, and bouncing off the screen.
Action NumberPlayQuiz::ballFallingAnimation(Point hoop) const {
    constexpr float Speed = 180;
    // The fall is a third of the post's area: for a height of 180 it is 60 points, which take a
    // third of a second. Two hops then carry the ball 50 points past the left edge.
    const float drop = basketPoleRect_.height / 3;
    return sequence(moveTo(drop / Speed, hoop - Point{0, drop}),
                    jumpTo(0.8f, {Utilities::getVisibleOrigin().x - 50, hoop.y - drop - 10}, 35, 2));
}

}  // namespace WhApp::Quiz
