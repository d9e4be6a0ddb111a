// The child builds a vehicle: two parts at a time are dragged onto their white shadows. When it is whole it drives
// off, and the next one comes. Which one is due is stored, so every visit goes on where the last one ended.
#pragma once

#include "activities/assembly/AssemblyActivityLayer.h"

namespace WhApp::ActivityCommon {

struct CarSettings {
    std::string_view name;
    std::string_view topBarColor;
    std::string_view setFile;     // with "{0}" for the number
    std::vector<int> setNumbers;  // in playing order
    int startSetIndex = 0;
    std::string_view CurrentSetIndexKey;
};

class CarPartsAssemblingActivityLayer : public AssemblyActivityLayer {
public:
    explicit CarPartsAssemblingActivityLayer(const Url& uri);

protected:
    CarPartsAssemblingActivityLayer(const CarSettings& cars, const Url& uri);

private:
    int getCurrentSetIndex() const;
    void incrementIndex() const;

    void loadView() override;
    void scheduleHint();
    void showHint();
    void onPartPlaced(DraggableSprite*) override { scheduleHint(); }

    void onAssembled() override;
    void showCompleteEffect();
    float bumpHeight() const;
    void navigateNextCallback() override;

    void report(Moment moment) override;
    void reportBack() override;
    void reportSet(EventType type, std::string_view event, std::string_view context) const;

    const CarSettings& cars_;
};

// The same with vehicles that are made of circles, squares and triangles.
class CarPartsAssemblingShapesActivityLayer : public CarPartsAssemblingActivityLayer {
public:
    explicit CarPartsAssemblingShapesActivityLayer(const Url& uri);
};

}  // namespace WhApp::ActivityCommon
