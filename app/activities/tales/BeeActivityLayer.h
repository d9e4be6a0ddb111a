// The queen bee wants honey. The child dresses a worker bee for the trip, lets her sip from three flowers, dresses
// her as a cook, stirs the honey, and brings the queen a drop of it.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class BeeActivityLayer : public ActivityLayer {
public:
    explicit BeeActivityLayer(const Url& uri);

private:
    using Bee = BeeActivityLayer;
    using Pieces = std::vector<std::string>;
    using Step = void (Bee::*)();

    void report(Moment moment) override;
    void loadView() override;

    // --- in the hive
    void loadScene0();
    void loadScene1();
    void loadScene2();
    void bob(std::string_view selector, Point way);

    // --- dressing
    void loadScene3();
    void loadScene7();
    void startDressing(int scene, const Pieces& pieces, const std::string& praise, float praiseSeconds, Step next);
    void addDressSelectionDrawer();
    void onColorTilePressed(std::string_view colour);
    void onNextButtonPressed();
    void onPrevButtonPressed();
    void setCorrectDress(Node* bee, const Pieces& pieces);

    // --- gathering
    void loadScene4();
    void loadScene5();
    void activateNextFlower();
    void sipFrom(div* flower);
    void loadScene6();

    // --- the honey
    void loadScene8();
    void onHoneyPrepered();
    void loadScene9();
    void feedTheQueen(div* drop);

    // --- what the scenes share
    bool openScene(int scene, const std::vector<std::string_view>& neededObjects = {});
    Node* openSceneWithBee(int scene, const Pieces& worn);  // null when it can't be played
    void goOn(float seconds, Step next);
    float flightSeconds() const;  // the bee arrives as the narration begins
    div* addTub(std::function<void(div*)> tapped);

    std::map<std::string, std::string> dressColors;  // by piece
    Pieces dressItems;                               // in the drawer
    std::size_t currentDressIndex = 0;
    std::function<void()> dressed;  // what follows; only while she is being dressed
    int flowerCount = 0;            // that have been offered
};

}  // namespace WhApp::ActivityCommon
