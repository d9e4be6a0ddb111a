// A little monkey fetches five bananas from under the nose of a pacing tiger, creeps past the tiger while it sleeps,
// and goes home with its mother. A tap anywhere sends it down the tree, and later makes it hide or creep on.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class MonkeyActivityLayer : public ActivityLayer {
public:
    explicit MonkeyActivityLayer(const Url& uri);

private:
    void loadView() override;
    bool loadGameScene(int stageNumber, const std::vector<std::string_view>& needed);
    void showEyes(bool shown);
    void startSqueak(const std::string& sound);
    void stopSqueak();

    // --- the bananas
    void setupStage1();
    void showRhymeBoxWithAnim();
    void showBananaScoreboard();
    void tigerEntersScene();
    void enableMonkeyControls();
    void climbTo(Point place, std::function<void()> arrived);
    void moveMonkeyUp();
    void moveMonkeyDown();
    void showExpression(std::string_view expression);
    void bananaFallDown();
    void checkMonkeyBananaOverlap();
    void moveBananaWithMonkey();
    void onBananaCollected();
    void detectCollision();
    void monkeyCaught();

    // --- past the tiger
    void setupStage2();
    void startTigerSleepingAnimation();
    void tigerWakesFromSleepAnimation();
    void showSleepZ();
    void checkTigerSleepStatus();
    void toggleMonkeyStateAndJump();
    void jumpAndGoOn(Point landing);
    void monkeyRunningAnimation();
    void monkeyHidingAnimation();
    void monkeyReachedEndPoint();

    // --- home
    void setupStage3();

    std::function<void()> tapped;  // none while taps do nothing
    // `monkey` and the pacing `tiger` are unseen boxes that collide; a child of each shows the animal.
    Sprite *monkey = nullptr, *monkeyChild = nullptr, *tiger = nullptr, *banana = nullptr;
    Run monkeyMove, monkeyJump, grabbing;

    Point bananaPosUp, bananaPosDown;
    int bananasRemaining = 0;
    bool monkeyUpFlag = false, monkeyCarryingFlag = false, isCaught = false;

    Point monkeyOriginalPos, monkeyFinalPos;
    bool monkeyRunning = false, safeToWalk = true;
    std::uint32_t squeakEffectId = 0, snarlEffectId = 0;
};

}  // namespace WhApp::ActivityCommon
