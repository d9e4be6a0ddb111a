// The pizza gets its toppings and herbs, and is baked and cut.
#include "activities/playtime/PizzaActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The order in which they are offered. Each name is the stem of six object ids, `olive_1` to
// `olive_6`, and also the name of its picture in the bar.
const std::vector<std::string_view> VegToppings = {"basil_leaf", "jalapeno", "mushroom", "olive", "tomato"};
const std::vector<std::string_view> NonVegToppings = {"basil_leaf", "capsicum_1", "capsicum_2",
                                                      "olive",      "chicken",    "pepperoni"};
constexpr int PiecesOfEach = 6;
constexpr int ToppingBoxZ = 5, HerbsZ = 510;

// How the knife is held for each line, so that its tip is at the finger. The offset is in its widths and heights.
constexpr struct {
    Point offset;
    float rotation;
} Grips[] = {{{0, -0.4f}, 0}, {{3, -0.2f}, -60}, {{-3, -0.2f}, 60}};
constexpr float PercentToCut = 99.9f;

}  // namespace

// --- toppings and herbs

// The scene's bar goes to the right edge, and this object becomes a button, `inset` of its widths from there.
void PizzaActivityLayer::offerInBar(std::string_view objectId, float inset, int z, std::function<void()> clicked) {
    // The place is that of the centre, so 0.5 widths is flush with the edge: on a screen 1000
    // wide, a thing 100 wide stands at 950.
    const auto atRightEdge = [this](Node* thing, float widths) {
        thing->setPosition(visibleSize.width - widths * thing->contentSize().width, visibleSize.height / 2);
    };
    atRightEdge(node("bar"), 0.35f);
    // The scene's own picture goes first, because the button takes over its id and
    // `node(objectId)` must find the button from now on. The path still comes from the scene's
    // data.
    node(objectId)->remove();
    const std::string picture = assetPackRoot + sceneData->find(objectId)->imgSrc;
    atRightEdge(addButton(contentNode, picture, {}, z, objectId, std::move(clicked)), inset);
}

void PizzaActivityLayer::loadSeventhScene() {
    ingredientNames = isVegPizza() ? VegToppings : NonVegToppings;
    ingredientIndex = 0;
    pieceStep = 1;
    // Hides the pieces, which lie in the scene from the start. Nodes without scene data, such as
    // the chef, stay as they are. This comes before `offerInBar`, whose new button must not be
    // hidden.
    for (Node* shown : contentNode->children()) {
        if (const SceneObjectDataSchema* object = getObjectData(shown)) {
            const std::string& id = object->objectId;
            shown->setVisible(id == "bar" || id == "pizza" || id == "chooping_board");
        }
    }
    // The button is looked up at each tap, since it doesn't exist yet when this callback is made.
    // The cast relies on `offerInBar` having replaced the picture.
    offerInBar("ingredient", 0.5f, ToppingBoxZ, [this] { addToppingPiece(static_cast<div*>(node("ingredient"))); });
}

// One tap reveals one piece, and after six the next topping is offered: 5 * 6 = 30 taps for the
// vegetarian pizza, 6 * 6 = 36 for the other. A piece that isn't in the scene still uses up its
// tap.
void PizzaActivityLayer::addToppingPiece(div* box) {
    if (Node* piece = node(filled("{0}_{1}", ingredientNames[ingredientIndex], pieceStep))) piece->setVisible(true);
    if (++pieceStep <= PiecesOfEach) return;
    if (++ingredientIndex == ingredientNames.size()) {
        // The index is now past the last name, so another tap during the wait would read beyond
        // the list.
        box->pauseClickProcessing();
        return nextSceneAfter(2);
    }
    pieceStep = 1;
    // Relies on the button's picture being its first child.
    Node* offered = box->children().front();
    static_cast<Sprite*>(offered)->setTexture(
        asset("screen_7/{0}/bar_ingredients/{1}.png", pizzaType, ingredientNames[ingredientIndex]));
}

void PizzaActivityLayer::loadEighthScene() {
    sprite("pizza")->setTexture(asset("screen_8/{0}/{1}.png", pizzaType, pizzaType));
    node("herbs_pizza")->setOpacity(0);
    offerInBar("herbs", 0.6f, HerbsZ, [this] {
        // One tap is enough; a second would start another change of scene.
        static_cast<div*>(node("herbs"))->pauseClickProcessing();
        playAlone("pizza_activity_herbs_spread");
        node("herbs_pizza")->run(fadeIn(1.5f));
        nextSceneAfter(3.5f);
    });
}

// --- the oven

void PizzaActivityLayer::ovenTouchListener() {
    sprite("pizza")->setTexture(asset("screen_9/{0}.png", pizzaType));
    const auto bake = [this] {
        // The whole content node takes the tap, so a second release anywhere would start the
        // baking again.
        contentNode->removeListeners();
        node("frame")->run(film(asset("screen_9/oven_close_animation/frame_{0}.png"), 1, 5, 0.3f));
        node("countdown")
            ->run(timeline({{2, film(asset("screen_9/countdown_screens/{0}.png"), 1, 3, 1)},
                            {5.5f, sequence(call([] { playAlone("pizza_activity_oven_sound"); }), removeSelf())}}));
        nextSceneAfter(8.5f);
    };
    onTap(contentNode, bake, {.when = Tap::ReleasedAnywhere});
}

// --- the knife

void PizzaActivityLayer::startCutting() {
    sprite("pizza")->setTexture(asset("screen_10/{0}/{1}.png", pizzaType, pizzaType));
    Node* tool = node("cutting_tool");
    // It is turned for the slanting lines, so it rests half its length from the edge.
    tool->setPosition(visibleSize.width - tool->contentSize().height / 2, visibleSize.height / 2);
    pizzaCutListener(1);
}

// Sets up one line, counted from 1, and `cutThrough` sets up the next until all three are cut.
void PizzaActivityLayer::pizzaCutListener(int line) {
    Node* tool = node("cutting_tool");
    const auto& grip = Grips[line - 1];
    tool->setRotation(grip.rotation);
    // With the second grip, a tool 40 wide and 200 high is held at an offset of 120, -40 from the
    // finger.
    const Point offset{grip.offset.x * tool->contentSize().width, grip.offset.y * tool->contentSize().height};

    Sprite* guide = sprite(filled("line_{0}", line));
    // The cover shows a copy of this line. If the guide stayed visible, it would still be there
    // after the copy is rubbed away.
    guide->setVisible(false);

    // The resting place is taken now, before any drag, so that the knife goes back to it between
    // lines.
    const auto cutThrough = [this, tool, line, start = tool->position()] {
        tool->setPosition(start);
        if (line == std::ssize(Grips)) return nextSceneAfter(1.5f);
        pizzaCutListener(line + 1);
    };
    scratchableSprite(guide, node("pizza"),
                      {.percentToClear = PercentToCut,
                       .sound = "pizza_activity_pizza_cutting",
                       .moved = [tool, offset](Point finger) { tool->setPosition(finger + offset); },
                       .cleared = cutThrough});
}

}  // namespace WhApp::ActivityCommon
