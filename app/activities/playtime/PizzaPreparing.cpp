// The pizza is chosen, rolled and spread, and its toppings are gathered and chopped.
#include "activities/playtime/PizzaActivityLayer.h"
#include "kit/ScratchCover.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr int LastRollingFrame = 6;
constexpr int SauceZ = 100, OverlayZ = 3000;
constexpr float PercentToSpread = 60;

const std::vector<std::string_view> VegIngredients = {"basil", "jalapeno", "mushroom", "olive", "tomato"};
const std::vector<std::string_view> NonVegIngredients = {"basil", "capsicum", "chicken", "olive", "pepperoni"};
// Every ingredient after the basil needs an entry, because `at` throws for a name that isn't here.
const std::map<std::string_view, int> ingredientFrameCounts = {
    {"capsicum", 9}, {"chicken", 9}, {"jalapeno", 9}, {"mushroom", 2}, {"olive", 9}, {"pepperoni", 9}, {"tomato", 8}};

struct RollerData {
    enum Side { Center, Top, Bottom };
    Side position = Center;  // where the last stroke that counted went
    float x, startY, minY, maxY;

    // Starting at 300 with limits 200 and 400, a y of 350 is `Top` and 250 is `Bottom`. Exactly
    // 300, 200 or 400 keeps the previous side, so resting at a limit is no new stroke.
    Side sideOf(float y) const {
        if (y > startY && y < maxY) return Top;
        return y < startY && y > minY ? Bottom : position;
    }
};

}  // namespace

void PizzaActivityLayer::loadFirstScene() {
    newScreen(asset("screen_1/background/background_1.png"));
    addChef();
    float widthsFromLeft = 0.55f;
    for (const std::string name : {"veg_pizza", "non_veg_pizza"}) {
        const std::string picture = asset("screen_1/pizza/{0}.png", name);
        const Size size = sizeOf(picture);
        addButton(contentNode, picture, {widthsFromLeft * size.width, 0.25f * size.height}, 1, name, [this, name] {
            // The name must be exactly this: it is part of picture and scene paths, and
            // `isVegPizza` compares it.
            pizzaType = name;
            loadSceneOf(Rolling);
        });
        widthsFromLeft += 1.05f;
    }
}

// --- the dough

void PizzaActivityLayer::rollerTouchListener() {
    Node* roller = node("roller");
    const Point start = roller->position();
    const float reach = 2 * roller->contentSize().height;
    RollerData rollerData{.x = start.x, .startY = start.y, .minY = start.y - reach, .maxY = start.y + reach};
    pieceStep = 1;

    // The data is copied into the lambda, and `mutable` lets it remember the side from one move to
    // the next.
    auto roll = [this, roller, rollerData](const Touch&) mutable {
        // Keeps the roller on its own column and within two of its heights from the start.
        roller->setPosition(rollerData.x, std::clamp(roller->position().y, rollerData.minY, rollerData.maxY));
        const RollerData::Side side = rollerData.sideOf(roller->position().y);
        // `exchange` stores the new side and yields the old one, so only a crossing to the other
        // side gets past here. The first stroke counts either way, since it leaves `Center`.
        if (std::exchange(rollerData.position, side) == side || pieceStep > LastRollingFrame) return;
        sprite("dough")->setTexture(asset("screen_2/rolling_animation/frame_{0}.png", pieceStep++));
        playAlone("pizza_activity_rolling");
    };
    auto letGo = [this](const Touch&) {
        // The sixth counted stroke shows frame 6 and leaves `pieceStep` at 7. The scene moves on
        // when the finger lifts, not during the stroke.
        const bool isFlat = pieceStep > LastRollingFrame;
        if (isFlat) nextSceneAfter(1.5f);
        return isFlat;
    };
    onDrag(roller, {.moved = roll, .dropped = letGo, .goesHome = false});
}

// --- sauce and cheese. They are there from the start, and the child rubs away what hides them.

Sprite* PizzaActivityLayer::addSauce() {
    const std::string sauce = asset("screen_3/{0}_sauce.png", isVegPizza() ? "green" : "red");
    return addPictureInCenter(node("pizza_base"), sauce, SauceZ, "sauce");
}

void PizzaActivityLayer::spreadOver(Sprite* covering) {
    scratchableSprite(covering, node("pizza_base"),
                      {.percentToClear = PercentToSpread, .cleared = [this] { nextSceneAfter(1.5f); }});
}

// Puts a cover of the base's size over it and wipes it clear along the finger's path. What is to
// be revealed must already lie beneath. `sound` and `moved` may be left empty, but `cleared` is
// called unchecked.
void PizzaActivityLayer::scratchableSprite(Sprite* picture, Node* base, Rubbing rubbing) {
    ScratchCover* cover = ScratchCover::create(base->contentSize());
    // The cover goes into `contentNode`, so the base's position must be in that node's coordinates
    // for the two to coincide.
    cover->setPosition(base->position());
    DomUtils::setSelector(cover, "overlayCanvas");
    contentNode->add(cover, OverlayZ);
    if (picture->texture()) {
        // A copy, because the picture itself stays in the scene: the pizza base, for one, carries
        // the sauce.
        Sprite* copy = Sprite::create(picture->texture());
        copy->setPosition(base->contentSize().center());
        cover->cover(copy);
    }

    const auto press = [rubbing](const Touch&) {
        if (!rubbing.sound.empty()) playAlone(rubbing.sound);
        return true;
    };
    const auto rub = [cover, rubbing](const Touch& touch) {
        cover->rub(touch.previousLocation, touch.location);
        if (rubbing.moved) rubbing.moved(touch.location);
    };
    const auto lift = [cover, rubbing](const Touch&) {
        // The share is checked as the finger lifts, and must be more than the limit: exactly 60 is
        // not enough for the sauce. A cover without a parent has been dealt with already, so a
        // second finger's lift can't call `cleared` twice.
        if (!cover->parent() || cover->percentClear() <= rubbing.percentToClear) return;
        // Removed before `cleared` runs, as that may lay the next cover, as the cutting does.
        cover->remove();
        rubbing.cleared();
    };
    cover->onTouch({.began = press, .moved = rub, .ended = lift, .cancelled = lift, .swallow = true});
}

// --- the toppings

void PizzaActivityLayer::loadIngredients() {
    ingredientNames = isVegPizza() ? VegIngredients : NonVegIngredients;
    const char* folder = isVegPizza() ? "veg_ingredients" : "non_veg_ingredients";
    std::vector<Node*> ingredients;
    for (std::size_t i = 0; i < ingredientNames.size(); ++i) {
        Sprite* ingredient = sprite(filled("ingredient_{0}", i + 1));
        // Five ingredients stand at 12, 32, 52, 72 and 92 percent of the screen's width, at the
        // height the scene gave them.
        ingredient->setPosition((0.12f + 0.2f * float(i)) * visibleSize.width, ingredient->position().y);
        ingredient->setTexture(asset("screen_5/ingredients/{0}/{1}.png", folder, ingredientNames[i]));
        ingredients.push_back(ingredient);
    }
    gatherInBowl(ingredients, "pizza_activity_select_sound");
}

void PizzaActivityLayer::loadIngredientFrame() {
    // Comes back here after each ingredient; the index passes the last name when all four are
    // chopped.
    if (ingredientIndex >= ingredientNames.size()) return nextSceneAfter(1.5f);
    const std::string_view name = ingredientNames[ingredientIndex];
    // The name is filled in before the second part is joined on, so that the `{0}` of the frame
    // number is left for later.
    const std::string frames = asset("screen_6/cutting_animation/{0}/", name) + "frame_{0}.png";
    Sprite* ingredient = sprite("ingredient_frame");
    ingredient->setTexture(filled(frames, 1));
    pieceStep = 2;

    // Frame 1 is already shown, so nine frames take eight taps, and the mushroom's two take one.
    const auto chop = [this, ingredient, frames, lastFrame = ingredientFrameCounts.at(name)] {
        ingredient->setTexture(filled(frames, pieceStep++));
        if (pieceStep <= lastFrame) return;
        // The same picture serves the next ingredient and gets new listeners then; the old pair
        // would answer as well.
        ingredient->removeListeners();
        ++ingredientIndex;
        after(1, [this] { loadIngredientFrame(); });
    };
    // The knife is heard as the finger comes down, and has cut when it lifts.
    onTap(ingredient, [] { playAlone("pizza_activity_chop_chop"); }, {.when = Tap::Pressed, .swallow = false});
    onTap(ingredient, chop);
}

}  // namespace WhApp::ActivityCommon
