/*
 * Runs a catching game without an end on two repeating timers: one drops a random shape, the other
 * looks for shapes that have sunk into the basket, removes them and raises the count. The basket
 * moves in short steps that renew themselves while a button is held. The shapes carry the selector
 * "gameObject", which is how the check finds those that are still falling.
 */
#include "activities/playtime/ShapeCatchActivityLayer.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/Holding.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings catchSettings{.name = "ShapeCatchActivityLayer",
                                     .folder = "activities/shape_catch_activity/",
                                     .music = {"activities/shape_catch_activity/background_music.mp3", 0.5f},
                                     .isEndless = true};
const GameRow<ShapeCatchActivityLayer> row{catchSettings.name};

constexpr std::string_view Shapes[] = {"circle", "pentagon", "rectangle", "star", "triangle"};
// Columns are shares of the visible width; speeds are distances per second.
constexpr float Columns[] = {0.3f, 0.4f, 0.5f, 0.6f, 0.7f}, Speeds[] = {100, 125, 150};
// Between two checks the fastest shape falls 150 * 0.15 = 22.5. A longer interval or higher speeds
// could let a shape slip through the basket unseen.
constexpr float SpawnSeconds = 2.75f, CheckSeconds = 0.15f;
constexpr float BasketStep = 25, StepSeconds = 0.1f;
constexpr float PressedScale = 0.9f, PressSeconds = 0.1f;

}  // namespace

ShapeCatchActivityLayer::ShapeCatchActivityLayer(const Url& uri) : ActivityLayer(catchSettings, uri) {}

void ShapeCatchActivityLayer::loadView() {
    loadBackground(asset("background.png"));
    const std::string board = asset("scoreboard.png");
    const Point boardPlace = onScreen(1, 0.76f) - Point{0.6f * sizeOf(board).width, 0};
    caughtCountLabel = WhLabel::createBoldTextLabel("0", 16);
    // The label becomes a child of the board, so this place is measured within the board.
    caughtCountLabel->setPosition(sizeOf(board).center());
    addPicture(contentNode, board, boardPlace, 1000)->add(caughtCountLabel);
    basket = addPicture(contentNode, asset("basket.png"), {}, 500, "basket");
    // Placed after it is made, because its own height decides where it stands: on the lower edge
    // of the screen.
    basket->setPosition(visibleSize.width / 2, basket->contentSize().height / 2);

    Sprite* right = addPicture(contentNode, asset("right_button.png"), {}, 1000, "rightButton");
    right->setPosition(onScreen(1, 0) + shareOf(right, -0.75f, 0.6f));
    enableGameController(right, 1);
    Sprite* left = addPicture(contentNode, asset("left_button.png"), {}, 1000, "leftButton");
    left->setPosition(shareOf(left, 1.5f, 0.6f));
    enableGameController(left, -1);

    every(SpawnSeconds, "ShapeSpawn", [this] { spawnShapes(); });
    every(CheckSeconds, "CheckCollision", [this] { detectCollision(); });
    play(script({{0, say(clip("dialogue_1"))}, {3.5f, say(clip("dialogue_2"))}}));
}

void ShapeCatchActivityLayer::enableGameController(Node* button, float direction) {
    const auto press = [=, this] {
        button->run(scaleTo(PressSeconds, PressedScale));
        moveBasket(direction);
    };
    const auto release = [button] {
        // Stops the shrinking first; after a very short press it would still run and undo the
        // scale set next.
        button->stopActions();
        button->setScale(1);
    };
    // Both buttons share heldButton. It must be set before press runs, or moveBasket returns
    // without a step.
    onHold(button, heldButton, press, release);
}

void ShapeCatchActivityLayer::moveBasket(float direction) {
    const float x = basket->position().x, margin = 0.6f * basket->contentSize().width;
    // Only the edge ahead is tested, so a basket at one side can still go back. It is tested
    // before the step: on a screen 480 wide with a basket 100 wide the margin is 60, and going
    // left from 240 the basket passes 65, stops at 40 and has gone one step over.
    if (!heldButton || (direction < 0 ? x < margin : x > visibleSize.width - margin)) return;
    basket->run(moveTo(StepSeconds, basket->position() + Point{BasketStep * direction, 0}));
    // The next step is due when this one's movement ends. Letting go needs no cancelling, as the
    // next call finds no held button and the chain ends.
    once(StepSeconds, "moveBasketCB", [this, direction] { moveBasket(direction); });
}

void ShapeCatchActivityLayer::spawnShapes() {
    const std::string picture = asset("{0}.png", anyOf(Shapes));
    // The shape starts and ends just out of sight. With a screen 320 high and a shape 50 high, the
    // margin is 30 and the way 380, which takes 3.8 s at speed 100. A missed shape then removes
    // itself.
    const float margin = 0.6f * sizeOf(picture).height, way = visibleSize.height + 2 * margin;
    addPicture(contentNode, picture, onScreen(anyOf(Columns), 1) + Point{0, margin}, 100, "gameObject")
        ->run(sequence(moveBy(way / anyOf(Speeds), {0, -way}), removeSelf()));
}

void ShapeCatchActivityLayer::detectCollision() {
    const Rect inside = basket->boundingBox();
    for (Node* shape : DomUtils::querySelectorAll(contentNode, "gameObject")) {
        const Rect box = shape->boundingBox();
        // Both the centre and the middle of the upper edge must be in the basket, so a shape that
        // merely dips its lower half in isn't caught yet.
        if (!inside.contains(box.center()) || !inside.contains({box.midX(), box.maxY()})) continue;
        shape->remove();
        caughtCountLabel->setText(std::to_string(++caughtShapeCount));
    }
}

}  // namespace WhApp::ActivityCommon
