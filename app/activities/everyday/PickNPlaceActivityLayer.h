// A claw machine that builds thirteen pictures, part by part. Of two pieces the child taps the one that fits the
// shadow on the board, and the claw carries it there.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class PickNPlaceActivityLayer : public ActivityLayer {
public:
    explicit PickNPlaceActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadSplashScene();
    void loadMainScene();
    void showNextPart();
    std::size_t getRandomJunkObjectIndex() const;
    void refuseJunk();
    void pickObject(div* piece, Sprite* outline);
    void finishPicture();

    struct Item {
        std::string_view name;
        int parts;
    };
    std::vector<Item> items = {{"bus", 6},  {"dice", 4},       {"fish", 5},  {"house", 3},  {"ice_cream", 3},
                               {"leaf", 3}, {"rocket", 4},     {"ship", 4},  {"smiley", 4}, {"sun", 2},
                               {"tree", 3}, {"watermelon", 3}, {"window", 5}};
    std::size_t itemIndex = 0;
    int partIndex = 0;  // how many the claw has taken
    Point shadowPosition;
    std::array<Point, 2> objectPositions;
};

}  // namespace WhApp::ActivityCommon
