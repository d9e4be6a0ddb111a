// The tiger's train stops at a station. The tiger thinks of one red, blue or green thing after another, and the child
// drags each to the coach of its colour. What is brought to another coach, a claw carries to the dumpster.
#pragma once

#include "activities/trains/TrainLayer.h"
#include "schema/RealWorldSceneSchema.h"

namespace WhApp::ActivityCommon {

class TrainActivityLayer : public TrainLayer {
public:
    explicit TrainActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadPlatform();
    bool loadTrain();  // false when the scene lacks something
    void addSceneObject(const RealWorldSceneObjectSchema& object, Point at);
    void animateEngineTiger();
    void rotateTrainTyres();
    void tigerComesOut();

    void thinkOfNewObject();
    bool onItemDropped(Sprite* item, const std::string& colour);
    void onItemPlaced(Sprite* item, const std::string& colour);
    void onWrongItemPlaced(Sprite* item);
    void tigerAnimate(std::string_view frames);
    void throwWrongObject(Sprite* item);
    void completeActivity() override;

    const bool isNarrowScreen;
    std::map<std::string, std::vector<Point>> coachSlots;  // the free seats, by colour
    std::vector<std::string> pendingColors;                // one for each of them
    std::vector<Node*> coaches, tyres;
};

}  // namespace WhApp::ActivityCommon
