// The order of the kitchen's scenes, and the chef.
#include "activities/playtime/PizzaActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings pizzaSettings{
    .name = "PizzaActivityLayer", .folder = "activities/pizza_activity/", .usesAssetPack = true};
// Objects in one file are initialised in the order they are written, so the settings must stand
// above the row that reads their name.
const GameRow<PizzaActivityLayer> row{pizzaSettings.name};

// From the rolling to the serving.
const struct {
    std::string dialogue;
    // The ids that the scene's gameplay looks up without a check of its own. An id newly used
    // there belongs in this list too.
    std::vector<std::string_view> neededObjects;
} PizzaScenes[] = {
    {"pizza_activity_dialogue_2", {"dough", "roller"}},
    {"pizza_activity_dialogue_3", {"pizza_base"}},
    {"pizza_activity_dialogue_4", {"pizza_base"}},
    {"pizza_activity_dialogue_5",
     {"ingredient_1", "ingredient_2", "ingredient_3", "ingredient_4", "ingredient_5", "bowl"}},
    {"pizza_activity_dialogue_11", {"ingredient_frame"}},
    {"pizza_activity_dialogue_6", {"bar", "ingredient"}},
    {"pizza_activity_dialogue_7", {"bar", "pizza", "herbs", "herbs_pizza"}},
    {"pizza_activity_dialogue_8", {"pizza", "frame", "countdown"}},
    {"pizza_activity_dialogue_9", {"pizza", "cutting_tool", "line_1", "line_2", "line_3"}},
    {"pizza_activity_dialogue_10", {"pizza"}},
};

constexpr int StandingChefZ = 10, PeepingChefZ = 10000;
constexpr float SecondsBetweenBlinks = 3, BlinkSeconds = 0.4f, ServingSeconds = 3.5f;

}  // namespace

PizzaActivityLayer::PizzaActivityLayer(const Url& uri) : ActivityLayer(pizzaSettings, uri) {}

// --- from scene to scene

void PizzaActivityLayer::loadView() {
    // The choice of pizza is built in code and scenes 2 to 11 each have a file chosen by index.
    // Every other index takes the next file of the burger's chain, and an empty path there means
    // that the chain has ended.
    if (sceneIndex == ChoiceOfPizza) {
        loadFirstScene();
    } else if (sceneIndex >= Rolling && sceneIndex <= Serving) {
        if (loadPizzaScene()) sceneGameplay();
    } else if (burgerScenePath.empty()) {
        completeActivity();
    } else if (loadBurgerScene()) {
        burgerGameplay();
    }
}

void PizzaActivityLayer::loadSceneOf(int index) {
    sceneIndex = index;
    loadView();
}

void PizzaActivityLayer::nextSceneAfter(float seconds) {
    // The index is read when the wait is over, and every call moves on by one. A scene must
    // therefore stop its input before it calls this, or a second tap would skip a scene.
    after(seconds, [this] { loadSceneOf(sceneIndex + 1); });
}

bool PizzaActivityLayer::loadPizzaScene() {
    // The table follows the order of `Scene` from `Rolling` on: `Chopping` is 6, so it takes entry
    // 4, with `pizza_activity_dialogue_11`.
    const auto& [dialogue, neededObjects] = PizzaScenes[sceneIndex - Rolling];
    // The toppings lie differently on each pizza, so that scene has a file per type, such as
    // `pizza_activity_scene_7_veg_pizza.json`.
    const std::string path = sceneIndex == Toppings
                                 ? filled("activities/pizza_activity/pizza_activity_scene_7_{0}.json", pizzaType)
                                 : filled("activities/pizza_activity/pizza_activity_scene_{0}.json", sceneIndex);
    if (!loadScene(path, neededObjects)) return false;
    showScene([this](Sprite* picture, const SceneObjectDataSchema& object) {
        if (sceneIndex == Toppings || sceneIndex == Herbs) picture->setRotation(object.rotation);
        // This runs before `sceneGameplay`, so `loadEighthScene` can still make `herbs_pizza`
        // transparent afterwards.
        if (sceneIndex == Herbs) picture->setOpacity(255);
    });
    if (sceneIndex != Herbs) addChef();
    speak(dialogue);
    return true;
}

void PizzaActivityLayer::sceneGameplay() {
    switch (sceneIndex) {
        case Rolling:
            return rollerTouchListener();
        case Sauce:
            // The sauce goes onto the base, and a copy of the bare base then hides it until it is
            // rubbed away.
            addSauce();
            return spreadOver(sprite("pizza_base"));
        case Cheese:
            // At 200 the cheese lies above the sauce's z of 100. The sauce picture is added to be
            // copied as the cover, so rubbing seems to turn sauce into cheese.
            addPictureInCenter(node("pizza_base"), asset("screen_4/pizza_cheese.png"), 200);
            return spreadOver(addSauce());
        case Gathering:
            return loadIngredients();
        // Relies on `ingredientNames` as `Gathering` filled it; both lists begin with basil, which
        // has no frame count either.
        case Chopping:
            ingredientIndex = 1;  // basil isn't chopped
            return loadIngredientFrame();
        case Toppings:
            return loadSeventhScene();
        case Herbs:
            return loadEighthScene();
        case Baking:
            return ovenTouchListener();
        case Cutting:
            return startCutting();
        case Serving:
            sprite("pizza")->setTexture(asset("screen_11/{0}.png", pizzaType));
            // Ends here instead of moving on, because index 12 is no scene and `loadView` would
            // take it for one of the burger's.
            after(ServingSeconds, [this] { completeActivity(); });
    }
}

// --- what the scenes share

// While the child works he only peeps over the edge, on the side that is free.
void PizzaActivityLayer::addChef() {
    const bool stands = sceneIndex == ChoiceOfPizza || sceneIndex == Serving;
    const std::string body = asset("screen_1/chef_character/chef_{0}.png", stands ? 1 : 2);
    const Size size = sizeOf(body);
    constexpr float ClearOfHome = 18;
    // In the toppings scene `offerInBar` moves the bar to the right edge, so he goes to the left.
    const float x = sceneIndex == Toppings ? 0.5f * size.width + ClearOfHome : visibleSize.width - 0.55f * size.width;
    Sprite* chef = addPicture(contentNode, body, {x, size.height / 2}, stands ? StandingChefZ : PeepingChefZ, "chef");

    const std::string open = asset("screen_1/chef_character/eyes_open.png");
    // Ends on the open eyes, which then stay until the next blink.
    const Action chefBlinkAnimation = animate({asset("screen_1/chef_character/eyes_closed.png"), open}, BlinkSeconds);
    Sprite* eyes = addPicture(chef, open, shareOf(chef, 0.52f, stands ? 0.5f : 0.4f), 0, "eyes");
    eyes->every(SecondsBetweenBlinks, "eyesblinkkey", [eyes, chefBlinkAnimation] { eyes->run(chefBlinkAnimation); });
}

void PizzaActivityLayer::gatherInBowl(const std::vector<Node*>& ingredients, const std::string& pickSound) {
    // Reset on each call, because the pizza and the burger share this counter. It is a member
    // since every ingredient may hold its own copy of `arrived`, and all copies must count
    // together. With an empty list nothing would ever arrive, and the scene would not move on.
    dropCount = 0;
    const auto arrived = [this, all = ingredients.size()] {
        if (++dropCount == all) nextSceneAfter(1.5f);
    };
    for (Node* ingredient : ingredients)
        onDragTo(ingredient, node("bowl"), arrived, {.began = [pickSound](const Touch&) { playAlone(pickSound); }});
}

}  // namespace WhApp::ActivityCommon
