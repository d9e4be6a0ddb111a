// The choice of dish, and the burger. Their scenes come from a chain of files, of which each names the next.
#include "activities/playtime/BurgerSceneSchema.h"
#include "activities/playtime/PizzaActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view SelectSound = "sound_effect/select_sound";

// What each tap lays on the vegetarian burger, what the child taps for it, and the praise.
constexpr struct {
    // The first two are selectors in the scene file, in their vegetarian form; `ofBurgerType`
    // translates them. A layer without praise is laid without a word.
    std::string_view tapped, shown, praise = {};
} Layers[] = {{"white_sause", "white_sause_big", "excellent"},
              {"veg", "veg_big"},
              {"cheese", "cheese_big"},
              {"green", "green_big"},
              {"tomato", "tomato_1"},
              {"tomato", "tomato_2", "great_job"},
              {"jalapeno", "salad_1"},
              {"jalapeno", "salad_2"},
              {"onion", "onion_1"},
              {"onion", "onion_2"},
              {"top_part", "top_part_big", "well_done"}};
// Holds just the names that differ. Layers such as the cheese are the same on both burgers and
// have no entry.
const std::map<std::string_view, std::string_view> NonVegInstead = {{"white_sause", "brown_sause"},
                                                                    {"white_sause_big", "brown_sause_big"},
                                                                    {"veg", "chicken"},
                                                                    {"veg_big", "chicken_big"}};

}  // namespace

bool PizzaActivityLayer::loadBurgerScene() {
    // The path is kept in `sceneJsonPath` first, so that the message below can name the file that
    // failed. On failure the old screen stays and the chain doesn't move on.
    const auto burgerScene = loadBurgerJson(sceneJsonPath = burgerScenePath);
    if (!burgerScene) {
        giveUp(sceneJsonPath + " can't be read");
        return false;
    }
    // The chain advances by itself, without regard to `sceneIndex`, so files and scenes must be in
    // the same order. An empty name here makes the following `loadView` complete the activity.
    burgerScenePath = burgerScene->nextJsonPath;
    clearScreen();
    for (const BurgerSceneObjectDataSchema& object : burgerScene->objects) {
        Sprite* picture = addPicture(contentNode, assetPackRoot + object.imgSrc, shifted({object.x, object.y}),
                                     int(object.zIndex), object.selector());
        picture->setScale(object.scaleX, object.scaleY);
        picture->setRotation(object.rotation);
        // Hidden objects are added all the same, because stacking and serving find them by
        // selector and reveal them.
        picture->setVisible(!object.isHidden());
    }
    chefFrameAnimation();
    return true;
}

void PizzaActivityLayer::chefFrameAnimation() {
    const std::string open = asset("assets/chef_character/eyes_open.png");
    const std::string closed = asset("assets/chef_character/eyes_closed.png");
    // Five open pictures to one closed keep the blink short, and the last one leaves the eyes
    // open. A scene without this object is passed over.
    if (Node* eyes = node("eyes_open")) eyes->run(animate({open, open, open, open, open, closed, open}, 0.5f, 15));
}

void PizzaActivityLayer::burgerGameplay() {
    switch (sceneIndex) {
        case ChoiceOfDish:
            return selectPizzaOrBurger();
        case ChoiceOfBurger:
            return selectVegOrNonVegBurger();
        case BurgerGathering:
            // The bowl is asked for as well, since `gatherInBowl` looks it up without a check.
            if (!sceneHas({"jalapeno_full", "tomato_full", "onion_full", "bowl"})) return;
            speak(clip("dialogue_12"));
            return gatherInBowl({node("jalapeno_full"), node("tomato_full"), node("onion_full")}, clip(SelectSound));
        case JalapenoChopping:
            speak(clip("dialogue_11"));
            // The number is that of the pictures in the folder, and so also of the taps needed.
            return burgerIngridientsCutTouchListener("jalapeno", 12);
        case OnionChopping:
            return burgerIngridientsCutTouchListener("onion_cutting", 10);
        case TomatoChopping:
            return burgerIngridientsCutTouchListener("tomato", 8);
        case Stacking:
            speak(clip("dialogue_6"));
            return burgerBarTouchListener();
        case BurgerServing:
            speak(clip("dialogue_10"));
            // The chosen type doubles as the selector of the finished burger.
            if (Node* burger = node(burgerType)) burger->setVisible(true);
            return nextSceneAfter(4.5f);
    }
}

// --- choosing

void PizzaActivityLayer::selectPizzaOrBurger() {
    if (!sceneHas({"first_screen_pizza", "first_screen_burger"})) return;
    onChoice("first_screen_pizza", [this] { loadSceneOf(ChoiceOfPizza); });
    onChoice("first_screen_burger", [this] { loadSceneOf(ChoiceOfBurger); });
    speak(clip("choose_dish"));
}

void PizzaActivityLayer::selectVegOrNonVegBurger() {
    if (!sceneHas({"veg_burger_select", "non_veg_burger_select"})) return;
    // The name is a prefix of the button's selector and, as it stands, the value of `burgerType`.
    // The listener takes a copy, as it outlives the loop.
    for (const std::string name : {"veg_burger", "non_veg_burger"}) {
        onChoice(name + "_select", [this, name] {
            burgerType = name;
            loadSceneOf(BurgerGathering);
        });
    }
    speak(clip("choose_burger"));
}

// Expects the object to exist; both callers ask `sceneHas` first.
void PizzaActivityLayer::onChoice(std::string_view selector, std::function<void()> chosen) {
    onTap(node(selector), [this, chosen] {
        playAlone(clip(SelectSound));
        chosen();
    });
}

// --- chopping and stacking

void PizzaActivityLayer::burgerIngridientsCutTouchListener(std::string_view folder, int frameCount) {
    if (!sceneHas({"frame_1"})) return;
    cutTapCount = 0;
    Sprite* ingredient = sprite("frame_1");
    // The listener keeps `folder` as a view, so callers must pass text that lives on, as literals
    // do.
    onTap(ingredient, [this, ingredient, folder, frameCount] {
        playAlone(clip("sound_effect/chop_chop"));
        // The scene already shows frame 1. With 12 frames, taps 1 to 11 bring up frames 2 to 12,
        // and the twelfth tap ends the chopping.
        if (++cutTapCount < frameCount)
            return ingredient->setTexture(asset("assets/{0}/frame_{1}.png", folder, cutTapCount + 1));
        // Without this, taps during the wait would each start another change of scene.
        ingredient->removeListeners();
        nextSceneAfter(1.5f);
    });
}

// For the other burger `veg_big` becomes `chicken_big`, while `cheese` comes back unchanged.
std::string_view PizzaActivityLayer::ofBurgerType(std::string_view vegName) const {
    return burgerType == "non_veg_burger" && NonVegInstead.contains(vegName) ? NonVegInstead.at(vegName) : vegName;
}

// Handles one layer and calls itself for the next after each tap, with `stackStep` as the position
// in `Layers`. If an object of the layer isn't in the scene, no listener is set and the stacking
// stops there.
void PizzaActivityLayer::burgerBarTouchListener() {
    const auto& layer = Layers[stackStep];
    if (!sceneHas({ofBurgerType(layer.tapped), ofBurgerType(layer.shown)})) return;
    Node* offered = node(ofBurgerType(layer.tapped));
    offered->setVisible(true);
    // `layer` can be held by reference because the table lives as long as the program.
    onTap(offered, [this, offered, &layer] {
        if (!layer.praise.empty()) speak(clip(layer.praise));
        // The tomato, jalapeno and onion are each offered twice running, as the same object. Its
        // old listener must go before the next call adds one, or a single tap would lay two
        // layers; and it must be hidden before that call shows it again.
        offered->removeListeners();
        offered->setVisible(false);
        node(ofBurgerType(layer.shown))->setVisible(true);
        // The count is compared before the next call, which would otherwise read past the end of
        // the table.
        if (++stackStep == std::size(Layers)) return nextSceneAfter(1.75f);
        burgerBarTouchListener();
    });
}

}  // namespace WhApp::ActivityCommon
