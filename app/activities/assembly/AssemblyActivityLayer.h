// The base of the games in which a thing is put together. It stands there as shadows and fixed parts; the loose parts
// wait on a tray, which is filled again whenever it is empty. A game reads its set, says where the tray is, and hears
// when the thing is whole:
//
//     if (!loadSet(path)) return;
//     loadSetBackground(fallback);
//     loadVehicleParts({.slots = {left, right}}, {Color3::White, 0.5f});
#pragma once

#include "activities/assembly/VehicleSetSchema.h"
#include "activities/kit/DraggableSprite.h"
#include "activities/kit/OwnPageActivityLayer.h"

namespace WhApp::ActivityCommon {

class AssemblyActivityLayer : public OwnPageActivityLayer {
protected:
    struct Tray {
        std::vector<Point> slots;
        std::optional<Size> slotSize;  // larger parts shrink to it while they wait
        float flightSeconds = 1;       // of a part that was let go, back to its slot
    };
    struct Silhouette {
        Color3 color;
        float alpha;
    };

    using OwnPageActivityLayer::OwnPageActivityLayer;

    // Reads `vehicleSet`. Of a file that is broken the log tells, the answer is false, and the child goes back.
    bool loadSet(const std::string& path);
    void loadSetBackground(std::string_view fallback);  // for a set without a picture of its own
    // A shadow or fixed part has its "objectId" as selector, a loose one "peg_" before it.
    void loadVehicleParts(Tray tray, Silhouette silhouette);

    virtual void onPartPlaced(DraggableSprite*) {}
    virtual void onAssembled() = 0;  // after the last `onPartPlaced`
    bool isAssembled() const { return !draggableParts.empty() && trayParts.empty(); }

    VehicleSetSchema vehicleSet;    // the game's own copy
    Node* vehicleParent = nullptr;  // of all parts; they fade with it
    std::vector<DraggableSprite*> draggableParts, trayParts;

private:
    void addLoosePart(const PartsList& record, const std::vector<Sprite*>& shadows);
    void putOnTray(DraggableSprite* part);
    void pegMatched();
    void showMorePegs();

    Tray tray_;
    std::vector<DraggableSprite*> pendingParts_;  // off the screen; the last comes first
};

}  // namespace WhApp::ActivityCommon
