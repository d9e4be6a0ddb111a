// Three scenes under the sea. The child drags each animal from a bar onto its shadow, where it comes alive.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class OceanAnimalsActivityLayer : public ActivityLayer {
public:
    explicit OceanAnimalsActivityLayer(const Url& uri);

private:
    struct Animal {
        std::string_view name;
        Point shadowAt;  // in shares of the screen
        int frames;
        bool hasEyes = true;  // one without lets bubbles rise
    };

    void loadView() override;
    void loadScene1();
    void loadScene2();
    void loadScene3();
    void moveToNextScene();

    // --- the animals to place
    void openScene(int number, const std::vector<Animal>& animals);  // from the bottom of the bar
    void createPegHole(const Animal& animal, Point slot, Size cell);
    void bringToLife(const Animal& animal, Sprite* body);

    // --- life in the background
    std::string decoration(std::string_view name) const;
    Sprite* addDecoration(std::string_view name, Point at, float scale = 1);
    void addJellyfish();
    void moveNodeToRight(Node* swimmer);
    void moveNodeToTop(Node* swimmer);
    void fishCreateBubbleAnim(Node* fish, bool fromLeft);  // again and again
    void bubblesErruptionAnim(const Node* source);
    Sprite* addBubble(Point at, int z);
    void moveFishBubble(Node* bubble);

    const float scaleFactor;
    int sceneNumber = 0, pegsRemaining = 0;
};

}  // namespace WhApp::ActivityCommon
