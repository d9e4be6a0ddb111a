// T is for train. At the station the child loads three things that begin with T into the coaches of their colours.
// Then the train stops at a sign for each of them, and the child lifts that one out.
#pragma once

#include "activities/trains/TrainLayer.h"

namespace WhApp::ActivityCommon {

class TrainActivityLayerV2 : public TrainLayer {
public:
    explicit TrainActivityLayerV2(const Url& uri);

private:
    // The three colours, in the order of their stops.
    enum Colour { Green, Brown, Orange, Colours };

    void loadView() override;
    std::string itemName(int colour) const;
    void addScenery();
    Sprite* addSign(std::string_view name, int tile);
    void createTrainSprite();
    Sprite* addObject(int colour);
    void bringToLife(Sprite* body, const std::string& animal);

    void movePano(int tiles);
    void narrateAfter(float seconds, const char* ofAnimals, const char* ofThings);
    void letDrag(int colour);
    Point footAtStop(int colour) const;
    bool onDropped(int colour);
    void onItemPlaced(int colour);
    void enterNextScene();
    void completeActivity() override;

    // For as long as the process runs.
    static inline int nextItemIndex = 0;
    static inline int repalyCount = 1;  // games since the replay button was shown

    int itemIndex = 0;  // in each colour's list
    float tileWidth = 0;
    Node *panoramaNode = nullptr, *signsNode = nullptr;
    Node* objectsNode = nullptr;     // scrolls with the landscape, but lies in front of the train
    std::vector<Node*> dropTargets;  // the coaches, by colour; later the ground at the stop
    std::vector<Sprite*> draggableObjects;
    std::optional<int> stop;  // the colour whose thing gets off; none at the station
    int pendingPlacements = Colours;
};

}  // namespace WhApp::ActivityCommon
