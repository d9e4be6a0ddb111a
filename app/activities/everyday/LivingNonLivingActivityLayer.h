// What is alive? A plant grows, a snail crawls, a heart beats and eggs hatch; a scarecrow, a stone, a teddy and a toy
// duck do nothing of the kind. Then the child picks out the living things, and those that are not.
#pragma once

#include "activities/kit/GuidedStoryLayer.h"

namespace WhApp::ActivityCommon {

class LivingNonLivingActivityLayer : public GuidedStoryLayer {
public:
    explicit LivingNonLivingActivityLayer(const Url& uri);

private:
    void loadView() override;

    // --- living things
    void loadScene1();
    void loadScene2();
    void waterAnimOnPlantTouch();
    void loadScene3();
    void onSnailTouch();
    void loadScene4();
    void showStethoscopeAnim();
    void loadScene5();
    void enableEggsTouch();
    div* createEgg();
    void checkEggsRemaining();

    // --- things that are not alive
    void loadScene6();
    void onWateringScarecrow();
    void loadScene7();
    void onStoneTouch();
    void loadScene8();
    void showStethoscopeAnim2();
    void loadScene9();
    void onDuckTouch();

    // --- sorting
    void loadScene10();
    void loadScene11();
    void sortOut(bool isLiving, Action task, Step done);

    // --- the boy's and the teddy's check-up
    Sprite* showPatient(std::string_view picture);
    Sprite* listen(std::string_view trace);  // answers the picture on the monitor

    int eggsRemaining = 0;
};

}  // namespace WhApp::ActivityCommon
