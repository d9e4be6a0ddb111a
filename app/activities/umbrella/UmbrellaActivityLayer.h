// It rains, and Ursula the cat has to go to school. The child chooses her umbrella and patches its three holes with
// shapes. Then she walks, jumps over puddles, and gives a friend at the bus stop an umbrella too.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class UmbrellaActivityLayer : public ActivityLayer {
public:
    explicit UmbrellaActivityLayer(const Url& uri);

private:
    // --- at home
    void loadView() override;
    void loadStage1();
    void loadStage2();
    void umbrellaSelected(const std::string& colour);
    div* umbrellaOf(std::string_view colour) const;
    void loadStage3();
    void onItemPlaced(Node* piece, Point hole);
    void onUmbrellaPatched();

    // --- on the way (UmbrellaActivityLayerWalk.cpp)
    void loadStage4();
    void layRoad();
    float scrollRoadToEnd();  // answers how long that takes
    bool catHasReached(const Node* thing, float widths) const;
    void detectSplash();
    void catJumpAnim();
    void catWalkAnim();
    void splashAnim(Node* puddle);
    void detectCat();
    void onCatMeet();
    void catSpeakAnimation(Node* speaker, std::string_view colour, int times);
    void catGivesUmbrella();
    std::string carriedUmbrella(std::string_view colour) const;
    void showRainingEffect(const std::string& picture, float size);
    void onReachingSchool();

    static constexpr float HeldScale = 0.85f, HeldTilt = 30;  // of the umbrella beside the cat

    std::string selectedColor;
    int holesRemaining = 0;
    Point catPlace;              // where she walks on the spot
    std::vector<Node*> puddles;  // those that are still ahead
};

}  // namespace WhApp::ActivityCommon
