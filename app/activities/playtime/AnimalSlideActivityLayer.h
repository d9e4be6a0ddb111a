// A slide in the shape of an animal has a spot of colour on each of its parts. The child taps each with the crayon of
// that colour, and then a penguin slides down. A second slide follows the first.
#pragma once

#include "activities/kit/ActivityLayer.h"

#include <set>

namespace WhApp::ActivityCommon {

class AnimalSlideActivityLayer : public ActivityLayer {
public:
    explicit AnimalSlideActivityLayer(const Url& uri);

private:
    void loadView() override;
    void addObject(SceneObjectDataSchema& object);
    void createCrayons();
    void onCrayonClicked(std::string_view color);
    void onColorBlockClicked(div* block, const SceneObjectDataSchema& object);

    void onAllColorsFilled();
    float moveAlongPointsAnimation(Sprite* character);  // answers its seconds
    void completeActivity() override;

    static inline int playCounter = 0;
    std::string_view currentColor = "ff282c";
    std::vector<Point> pathPoints;
    std::set<div*> remainingBlocks;
};

}  // namespace WhApp::ActivityCommon
