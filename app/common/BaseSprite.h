// The sprite under everything that children drag and tap. It hands touches on to the sprites on it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class BaseSprite : public Sprite {
public:
    static BaseSprite* create(std::string_view file);  // null when the picture is missing

    bool touchActive = false;  // a finger came down on it and hasn't lifted yet
    int restingZOrder = 0;     // where it goes back to when it is let go

    bool isPixelTransparentAtLocation(Point world) const;  // reads the whole picture back: not for every step

    // Listens for itself. Sprites on a `BaseLayer` or another `BaseSprite` get their touches from there.
    virtual void registerTouchHandlers();
    virtual void onTouchesBegan(const Touches& touches);
    virtual void onTouchesMoved(const Touches& touches);
    virtual void onTouchesEnded(const Touches& touches);
    virtual void onTouchesCancelled(const Touches& touches);

    // What is drawn on hears every finger on it, so that a hand may rest there. The latest one holds it.
    virtual bool takesEveryFinger() const { return false; }

    // Calls the phase's handler of every `BaseSprite` child under the first touch. A child that is held
    // hears its own finger's moves wherever that is, and nothing of the others'. When the finger lifts
    // beside it, the child is free again, but its end handler isn't called.
    static void childTouchDispatcher(Node* parent, const Touches& touches, TouchPhase phase);

private:
    bool isHeldBy(const Touch& touch) const;
    int finger_ = -1;  // the one behind `touchActive`, where the parent knows it
};

}  // namespace WhApp::Common
