// A chef looks on while the child cooks. A pizza is rolled, spread, topped, baked and cut; for a burger the vegetables
// are gathered and chopped, and then it is stacked.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class PizzaActivityLayer : public ActivityLayer {
public:
    explicit PizzaActivityLayer(const Url& uri);

private:
    enum Scene {
        ChoiceOfDish,
        ChoiceOfPizza,
        Rolling,
        Sauce,
        Cheese,
        Gathering,
        Chopping,
        Toppings,
        Herbs,
        Baking,
        Cutting,
        Serving,
        ChoiceOfBurger = 13,
        BurgerGathering,
        JalapenoChopping,
        OnionChopping,
        TomatoChopping,
        Stacking,
        BurgerServing,
    };

    // --- the kitchen (PizzaActivityLayer.cpp)
    void loadView() override;  // the scene of `sceneIndex`
    void loadSceneOf(int index);
    void nextSceneAfter(float seconds);
    bool loadPizzaScene();
    void sceneGameplay();
    void addChef();
    void gatherInBowl(const std::vector<Node*>& ingredients, const std::string& pickSound);
    bool isVegPizza() const { return pizzaType == "veg_pizza"; }

    // --- preparing the pizza (PizzaPreparing.cpp)
    void loadFirstScene();
    void rollerTouchListener();
    Sprite* addSauce();
    void spreadOver(Sprite* covering);
    // Lays a copy of the picture over the base, until more than that share of it is clear.
    struct Rubbing {
        float percentToClear;
        std::string sound;
        std::function<void(Point world)> moved;
        std::function<void()> cleared;
    };
    void scratchableSprite(Sprite* picture, Node* base, Rubbing rubbing);
    void loadIngredients();
    void loadIngredientFrame();

    // --- finishing it (PizzaFinishing.cpp)
    void offerInBar(std::string_view objectId, float inset, int z, std::function<void()> clicked);
    void loadSeventhScene();
    void addToppingPiece(div* box);
    void loadEighthScene();
    void ovenTouchListener();
    void startCutting();
    void pizzaCutListener(int line);

    // --- the choice of dish, and the burger (PizzaBurger.cpp)
    bool loadBurgerScene();
    void burgerGameplay();
    void selectPizzaOrBurger();
    void selectVegOrNonVegBurger();
    void chefFrameAnimation();
    void onChoice(std::string_view selector, std::function<void()> chosen);
    void burgerIngridientsCutTouchListener(std::string_view folder, int frameCount);
    std::string_view ofBurgerType(std::string_view vegName) const;
    void burgerBarTouchListener();

    int sceneIndex = ChoiceOfDish;
    std::string pizzaType = "veg_pizza", burgerType = "veg_burger";
    std::vector<std::string_view> ingredientNames;
    std::size_t ingredientIndex = 0;
    int pieceStep = 0;  // the next frame or piece of what is being rolled, chopped or laid on
    std::string burgerScenePath = "activities/pizza_activity/pizza_burger_scene_0.json";
    std::size_t dropCount = 0, stackStep = 0;
    int cutTapCount = 0;
};

}  // namespace WhApp::ActivityCommon
