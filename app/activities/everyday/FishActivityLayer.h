// Fiona the fish asks for a home for her friends: the child sets up a tank, decorates it, and drops four fish in.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

class FishActivityLayer : public ActivityLayer {
public:
    explicit FishActivityLayer(const Url& uri);

private:
    void loadView() override { loadFirstScene(); }

    // --- Fiona and her friends
    void loadFirstScene();
    void fionaMoveIn();

    // --- tank, sand and water
    void loadSecondScene();
    void placeTank();
    void pourWater();

    // --- decorating
    void loadThirdScene();
    void loadScrollViewItems(ScrollView* list);
    void setDragActionListener(Sprite* icon, ScrollView* list, const std::string& thing);
    void showElementOnTank(const std::string& thing, Point at);

    // --- the fish move in
    void loadFourthScene();
    void dropFish(const std::string& name);
    void startFishAnimation(const std::string& name);
    void fionaFinalMoveIn();

    // --- what the scenes share
    bool loadSceneFile(int number, const std::vector<std::string_view>& neededObjects);
    void movePanelToEdge(std::string_view panel, float widthsFromEdge, const std::vector<std::string_view>& things);
    void addNextButton(std::function<void()> nextScene);
    bool isOverTank(const Node* thing) const;
    void enableDragListener(Node* thing, std::function<void()> arrived = {});  // until it is dropped on the tank

    int waterLevel = 1;  // of the next pouring
    std::set<std::string> fishInTank;
};

}  // namespace WhApp::ActivityCommon
