// A mother kangaroo leaves her baby with the child, who picks ferns, flowers or leaves from a menu and drags them to
// it. After two servings of three pieces she comes back, and both hop away.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "controls/dialogs/ToggleButton.h"

namespace WhApp::ActivityCommon {

class KangarooActivityLayer : public ActivityLayer {
public:
    explicit KangarooActivityLayer(const Url& uri);

private:
    void loadView() override;
    Sprite* addKangaroo(std::string_view name, float belowMiddle, int z);
    void gameStartScene();

    std::string hopFrames(const Sprite* kangaroo) const;
    void act(Sprite* kangaroo, Action frames);
    void jumpInAnimations(Sprite* kangaroo, float x);
    void jumpOutAnimations(Sprite* kangaroo);
    void helloAnimation(std::string_view words);
    void foodEatingAnimations();
    void babyjumpAnimation();
    Action line(std::string_view words) const;

    void loadMenuItem();
    void showFood(const std::string& food);
    bool onFoodDropped(Sprite* piece);  // whether the baby eats it
    void endServing();
    void toggleOffMenuItems();

    void activityCompleted();
    void showReplayButton() override;

    Sprite *mother = nullptr, *baby = nullptr;
    Node* foodParent = nullptr;
    std::map<std::string, ToggleButton*> menu;  // by food
    std::string selectedFood;
    int fedCount = 0, servingNumber = 1;
    Run askingForMore;  // a quick child brings the second serving first
};

}  // namespace WhApp::ActivityCommon
