// An item of a tray: dropped on its target it stays there, and a fresh one grows where it came from, so
// the tray never empties.
#pragma once

#include "common/BaseSprite.h"

namespace WhApp::Schema {

struct SpriteReferenceSchema {
    Ref<Node> sprite;
    std::string imagePath;  // of that sprite, for the test of the touched pixel
};

}  // namespace WhApp::Schema

namespace WhApp::Controls {

class RespawnableDraggableSprite : public BaseSprite {
public:
    static constexpr std::string_view PegMatchedEvent = "RespawnableDraggableSpritePegMatchedEvent";

    // The owner then calls `initWithFile`, sets the members below and adds the sprite to its layer.
    static RespawnableDraggableSprite* create();
    RespawnableDraggableSprite();

    bool touchEnabled = true;  // a match ends it
    bool isDraggable = false;  // follows the finger, and goes home unless a match placed it
    bool isDragging = false;
    std::string imagePath;
    std::string pegKey;                 // the name of the targets that it may be dropped on
    float restScale = 1;                // after a match
    std::optional<Point> homePosition;  // none: where it is first pressed
    std::vector<SpriteReferenceSchema> targets;

    bool isTouchInsideNode(const Touch& touch) const { return containsWorldPoint(touch.location); }
    static bool isTouchInsideNode(const Touch& touch, const SpriteReferenceSchema& target);

    virtual void detectOverlapping(Node* sprite, const Touch& touch);
    virtual void animateRespawnableDraggableSprite(Node* sprite);  // right after a match

    // Puts this sprite on the target and grows a new one at home.
    void respawn(Node* target);
    void leave() override;

private:
    std::optional<float> grownScale_;  // what a fresh one grows to
};

}  // namespace WhApp::Controls
