// The base of a keyboard's keys: a sprite that hands every touch on to the piano sprites on it.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class PianoBaseSprite : public Sprite {
public:
    using TouchOperation = void (PianoBaseSprite::*)(const Touches&);

    static PianoBaseSprite* create(std::string_view file);  // null when the picture is missing

    bool touchActive = false;  // from a touch's beginning to its end

    // Listens for itself. Keys get their touches from their `PianoControl`.
    virtual void registerTouchHandlers();
    virtual void onTouchesBegan(const Touches& touches);
    virtual void onTouchesMoved(const Touches& touches);
    virtual void onTouchesEnded(const Touches& touches);

    // To each child that is a piano sprite, wherever the touches are: a key tests that itself.
    static void childTouchDispatcher(Node* parent, const Touches& touches, TouchOperation operation);
    bool isPixelTransparentAtLocation(Point world);  // of what it shows, with its children; true beside it
};

}  // namespace WhApp::Common
