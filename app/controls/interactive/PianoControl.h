// A row of keys. Each finger presses the key that it comes down on, and every key that it slides onto.
#pragma once

#include "controls/interactive/PianoKeySprite.h"

namespace WhApp::Controls {

class PianoControl : public Node {
public:
    static PianoControl* create(Size size);

    // Each to the right of the keys before it: in the middle of the row's height, or hanging from its top.
    void addChildToLeft(PianoKeySprite* key);
    void addChildToLeftTop(PianoKeySprite* key);
    void setItemMargin(float horizontal, float vertical);      // after each key; a single row has no use for the second
    PianoKeySprite* getKeyAtTouchLocation(Point world) const;  // the first that was added; null beside the keys

    void onEnter() override;
    void registerTouchHandlers();
    virtual void onTouchesBeganCustom(const Touches& touches);
    virtual void onTouchesMovedCustom(const Touches& touches);
    virtual void onTouchesEndedCustom(const Touches& touches);

private:
    using Keys = std::vector<Ref<PianoKeySprite>>;

    void addKey(PianoKeySprite* key, float y);
    Keys keysAt(Point world) const;  // several, where keys overlap
    void hold(const Touch& finger, const Keys& keys);

    Keys keys_;
    std::map<int, Keys> heldKeys_;  // by finger
    Ref<Listener> listener_;
    float nextX_ = 0, itemMarginX_ = 0;
};

}  // namespace WhApp::Controls
