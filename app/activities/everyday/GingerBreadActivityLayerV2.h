// A baking day, in scenes between curtains: the child puts seven ingredients into the bowl, mixes and rolls the dough,
// cuts out three gingerbread men, bakes and decorates them. Then they dance.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class GingerBreadActivityLayerV2 : public ActivityLayer {
public:
    explicit GingerBreadActivityLayerV2(const Url& uri);

private:
    using Ids = std::vector<std::string>;

    void loadView() override { loadFirstScene(); }
    void loadFirstScene();

    // --- the dough
    void loadSecondScene();
    void nextIngredient();
    void runIngredientAnimation();
    void bowlTouchListener();
    void loadThirdScene();
    void rollingAnimation();
    void loadFourthScene();
    void cutterTouchListener(int number);

    // --- the gingerbread men
    void loadFifthScene();
    void ovenTouchListener();
    void removeCountdown();
    void loadSixthScene(int man);
    void breadAssetDragListener(const std::string& decoration, int man);
    void loadSeventhScene();

    // --- what the scenes share
    bool openScene(std::string_view file, const Ids& shown, const Ids& hidden);
    void showFilm(std::string_view selector, std::string_view frames, int count, float secondsPerFrame);
    void showTransitionEnd();  // the curtain opens
    void showTransitionStart();
    // The curtain closes after the first time, and the next scene comes the second time after that.
    void endScene(float untilCurtain, float untilNext, std::function<void()> next);

    std::size_t progressCount = 0;  // ingredients in the bowl, or decorations on this man
};

}  // namespace WhApp::ActivityCommon
