// The child paints an egg, and then finds it again among printed ones in four baskets; and so on, egg after egg.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "kit/ScratchCover.h"

namespace WhApp::ActivityCommon {

class EasterEggActivityLayer : public ActivityLayer {
public:
    explicit EasterEggActivityLayer(const Url& uri);

private:
    enum class Tool { Brush, Eraser };

    void loadView() override { loadFirstScene(); }
    void loadFirstScene();

    void loadSecondScene();
    void addPaintPots();
    void enableTouchListener(Tool kind, Sprite* tool);
    void useTool(Tool kind, const Touch& touch);

    void loadThirdScene();
    void addBasket(int egg, Point at);
    void onBasketTapped(Point at, bool isRight);
    void completeActivity() override;
    void replayActivity() override;

    Color3 paintColor;
    bool canPickEgg = false;
    Ref<ScratchCover> canvas;  // it goes on from the table into a basket
    Ref<Sprite> eggStencil;
};

}  // namespace WhApp::ActivityCommon
