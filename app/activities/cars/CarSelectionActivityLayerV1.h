// Before the race: five cars roll onto a platform one after the other, and a tap on one takes it to the start.
#pragma once

#include "activities/kit/ActivityLayer.h"

namespace WhApp::ActivityCommon {

class CarSelectionActivityLayerV1 : public ActivityLayer {
public:
    explicit CarSelectionActivityLayerV1(const Url& uri);

private:
    void enterPage() override;
    void loadView() override;
    void createCars();
    void loadNavigationMenu();
    void roll(int step);  // 1: to the next car, -1: back
    Point locationOf(int car) const;

    std::vector<Node*> cars;
    int current = 0;  // on the platform
};

}  // namespace WhApp::ActivityCommon
