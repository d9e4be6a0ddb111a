// Three trips through town: to school, to the shop and to the basketball court. The child packs a bag, answers with
// a thumb, and holds arrows to walk along and across roads.
#pragma once

#include "activities/lessons/TaskMenuActivityLayer.h"

namespace WhApp::ActivityCommon {

class RoadSafetyActivityLayer : public TaskMenuActivityLayer {
public:
    explicit RoadSafetyActivityLayer(const Url& uri);

    enum Button { ThumbUp = 1, ThumbDown, Left, Right, Down, Up };  // "button_1" to "button_6"

    // What happens on one screen.
    struct Screen {
        enum Kind { Bag, Question, Walk, WalkThenCross, Shop, Basketball };
        struct Line {
            std::string_view sound;
            float seconds = 0;
        };
        struct Traffic {
            int wave = 0;  // 0: the road is empty
            float everySeconds = 3.5f;
            bool collides = false;
        };
        struct Goal {
            Button direction = Right;
            float share = 0;  // of the screen, which the walker has to pass
            bool goesIndoors = false;
        };

        Kind kind;
        std::vector<Line> prompt;  // touches count when it is over
        Traffic traffic;
        std::string_view music;
        std::string_view walker, companion;
        std::vector<Button> buttons;
        Goal goal;
        Button rightAnswer = ThumbUp;
        std::string_view wrongSound;
        Line closing;
    };

private:
    // --- the screens
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScreen() override;
    bool sceneIsWhole();
    void directionAndThumbTouchInitializer();
    void dragAndDropInitializer();
    void answer(Button thumb);
    void reachFinalPosition();
    static std::string selectorOf(Button button) { return filled("button_{0}", int(button)); }

    // --- the road (RoadSafetyCrossing.cpp)
    void startTraffic();
    void moveVechiles(int wave);
    void listenToArrow(Button arrow);
    void moveBoy(Button arrow);
    void reachCrossing();
    void takeStep(Button arrow);
    void watchForCollisions();
    void detectCollision();
    void warn();

    // --- the shop and the court (RoadSafetyGames.cpp)
    void setUpShop();
    void fruitsAndVegetablesTouchListener(Node* item);
    void setUpBasketball();
    void makeBasketBall();
    void throwBall(Node* ball, Point release);
    void updateScoreLabel();

    static constexpr std::string_view ShopItem = "a1";
    const Screen* screen = nullptr;
    int droppedObjectCount = 0, coinCount = 0, basketScore = 0;
    bool crossingReached = false, isWarning = false;
    const Node* heldArrow = nullptr;
    Label *coinsLabel = nullptr, *scoreLabel = nullptr;  // each on its own screen
};

}  // namespace WhApp::ActivityCommon
