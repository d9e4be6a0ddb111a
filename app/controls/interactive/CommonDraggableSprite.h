// A picture that a child drags onto its place, its peg, among several targets. How well it was dropped
// is told by events that carry the sprite.
#pragma once

#include "common/BaseSprite.h"

namespace WhApp::Controls {

// Above everything else while it is dragged.
inline constexpr int DraggedZOrder = 2147483547;

class CommonDraggableSprite : public BaseSprite {
public:
    static constexpr std::string_view PegMatchedEvent = "CommonDraggableSpritePegMatchedEvent";
    static constexpr std::string_view LowOverlapEvent = "CommonDraggableSpriteLowOverlapEvent";
    static constexpr std::string_view WrongPegMatchedEvent = "CommonDraggableSpriteWrongPegMatchedEvent";

    // The owner then calls `initWithFile`, sets the members below and adds the sprite to its layer.
    static CommonDraggableSprite* create();
    CommonDraggableSprite();

    bool touchEnabled = true;  // a match ends it
    bool isDraggable = false;  // follows the finger, and goes home unless a match placed it
    bool isDragging = false;
    std::string imagePath;        // for the test of the touched pixel
    std::string pegKey;           // the name of the target that is its peg
    Point homePosition;           // taken at every press
    float overlapThreshold = 20;  // percent that has to be exceeded
    int alphaThreshold = 50;      // the least opaque pixel that can be gripped
    bool useMeanOverlap = true;   // measure against both areas; otherwise the covered share of the target
    std::vector<Ref<Node>> targets;

    bool isTouchInsideNode(const Touch& touch);

    virtual void detectOverlapping(Node* sprite);
    virtual void animateCommonDraggableSprite(Node* sprite);  // right after a match

    void leave() override;

private:
    Ref<Image> alphaImage_;
    std::string alphaImagePath_;
};

}  // namespace WhApp::Controls
