// A loose part. It follows the finger, and snaps onto a shadow that is named as its picture as soon as it covers more
// than half of it; so two like wheels fit either place. Let go anywhere else, it flies home.
#pragma once

#include "activities/kit/PartsList.h"
#include "common/BaseSprite.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view PegMatchedEvent = "PegMatchedEvent";  // a part has snapped

class DraggableSprite : public BaseSprite {
public:
    explicit DraggableSprite(PartsList part);

    void waitAt(Point home);
    void shrinkToFit(Size room);               // while it waits; in the hand and in its place it has its record's scale
    std::vector<Sprite*> freeShadows() const;  // those that it fits
    void pulse();
    void animateDraggableSprite();  // as its record says

    const PartsList partData;
    std::vector<Sprite*> shadowSprites;  // of all parts
    float flightSeconds = 1;
    bool isDraggable = true;  // until it has snapped

protected:
    virtual void detectOverlapping();  // after each move
    bool covers(const Sprite* shadow) const;
    void settleOn(Sprite* shadow);

private:
    void pickUp();
    void flyHome();

    Point homePosition_;
    float restingScale_;
    bool isTouched_ = false;
};

}  // namespace WhApp::ActivityCommon
