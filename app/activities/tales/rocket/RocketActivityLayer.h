// A story in five screens, told by Rex the dinosaur: the child builds a rocket from parts that roll in on carts,
// drops its stages on the way up, and sees the capsule fly through space and land.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <array>

namespace WhApp::ActivityCommon {

class RocketActivityLayer : public ActivityLayer {
public:
    explicit RocketActivityLayer(const Url& uri);

private:
    enum Part { Head, Middle, Bottom, Side, PartCount };  // in the order in which they are chosen
    struct Flame;

    // --- the title, and what the screens share
    void loadView() override;
    void showSplashScreen();
    bool loadScreen(int number, const std::vector<std::string_view>& neededObjects = {}, const Placed& placed = {});
    void showTransitionStartAnimation(std::function<void()> loadNextScreen);
    void showTransitionEndAnimation();
    void fadeInAfter(float seconds, std::string_view selector);
    void startTalking(float seconds);
    void startDialogue(int firstText);
    void removeDialogue();

    // --- the workshop (RocketAssembly.cpp)
    void loadScreen2();
    void startRocketAssembling();
    void populateOptions(Part part);
    void bringOptionCartIn(Part part, int option, Point cellCentre, Size cell);
    void onRocketPartChosen(Part part, int option);
    void cartOptionsMoveOut(Part part);
    void showNextOption(Part part);

    // --- the way up (RocketLaunch.cpp)
    void loadScreen3();
    void addToRocket(Sprite* picture, Part part);
    void addButtons();
    void startLaunchCountdown();
    void launchStart();
    void moveToLevel(int level);
    void addFlame(const Flame& flame);
    void addNextLevelBackgrounds(int first, int last);
    void startButtonActivationAnim(Part part, float seconds);
    void activateButton(Part part);
    void onSectionButtonClicked(Part part);
    void partFalls(Part part);
    div* sectionButton(Part part) const;

    // --- space, and the landing
    void loadScreen4();
    void loadScreen5();
    void showReplayButton() override;

    Node* foregroundNode = nullptr;  // stays while the sky scrolls
    Node* rocketNode = nullptr;      // on the third screen
    Part currentPart = Head;         // whose options are on offer
    std::array<int, PartCount> choices{};
    int currentLevel = 1;  // of the flight
};

}  // namespace WhApp::ActivityCommon
