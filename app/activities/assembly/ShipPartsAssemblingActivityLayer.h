// The child builds a ship: three parts at a time wait on a strip, and are dragged onto their dark shadows. When it is
// whole it sounds its horn and sails off, and the next of sixteen comes.
#pragma once

#include "activities/assembly/AssemblyActivityLayer.h"

namespace WhApp::ActivityCommon {

class ShipPartsAssemblingActivityLayer : public AssemblyActivityLayer {
public:
    explicit ShipPartsAssemblingActivityLayer(const Url& uri);

private:
    void loadView() override;
    Tray loadStrip();

    void onAssembled() override;
    void hideStripTray();
    void showCompleteEffect();
    void navigateNextCallback() override;
};

}  // namespace WhApp::ActivityCommon
