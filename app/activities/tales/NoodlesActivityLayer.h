// The child chooses a packet of noodles, cooks them step by step, puts toppings on them, and eats them up with
// chopsticks.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class NoodlesActivityLayer : public ActivityLayer {
public:
    explicit NoodlesActivityLayer(const Url& uri);

    struct Packet {
        std::string_view name, soundName, flavour, noodleShape;
    };
    // Where a thing goes, over the left and over the right burner.
    struct Hole {
        float leftX, rightX, y;
    };

private:
    void loadView() override;
    void tell(float seconds, std::string_view step, std::function<void()> then = {});
    void stockShelf(Sprite* shelf);

    // --- the kitchen, in the order of its steps
    void loadCookingScene();
    void furnishKitchen(Sprite* picture, const SceneObjectDataSchema& object);
    div* addItem(std::string_view picture, Point at, int z, std::string_view selector);
    void allowDropInto(div* item, Node* target, const Hole& hole, std::function<void()> dropped);
    void onKnobTurnedOn(div* knob, const std::string& side);
    void setPanDraggable();
    void setLidDraggable();
    void autoOpenLid();
    void onPanLidOpened();
    void showNoodlePacket();
    void openNoodlePacket(Point position);
    void setSeasoningDraggable(div* sachet);
    void activateSpoonDrag();
    void onSpoonDraggedToPan(div* utensil);
    void onKnobTurnedOff();
    void spoonGoesBack();
    void showNoodleBowl();
    void enablePanDragAfterCooking(Sprite* noodlesInBowl);

    // --- the table
    void loadDecorationAndEatingScene();
    void layTable(Sprite* picture, const SceneObjectDataSchema& object);
    void showToppingsSet(int page);
    void onToppingTapped(const std::string& topping);
    void startNoodleEatingInteractions();
    void onChopSticksClicked();
    void eatTopping();
    void eatNoodles();

    Packet selectedPacket;
    bool gameStarted = false;

    std::string burnerSide = "none";
    div *panDiv = nullptr, *litKnob = nullptr, *stirringUtensil = nullptr;
    std::vector<div*> utensils;

    div *toppingChopsticks = nullptr, *noodleChopsticks = nullptr;
    std::vector<std::string> toppingsInBowl;  // those that make a bite of their own, and aren't eaten yet
    int biteCount = 0;
};

}  // namespace WhApp::ActivityCommon
