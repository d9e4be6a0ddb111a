/*
 * Routes the four touch phases of a layer through `BaseSprite::childTouchDispatcher`, which picks
 * the sprites that hear them. The back key goes to the navigator instead.
 */
#include "common/BaseLayer.h"

#include "common/BaseSprite.h"
#include "common/Navigator.h"

namespace WhApp::Common {

bool BaseLayer::load(const std::string&) {
    return false;
}

void BaseLayer::onTouchesBeganCustom(const Touches& touches) {
    BaseSprite::childTouchDispatcher(this, touches, TouchPhase::Began);
}

void BaseLayer::onTouchesMovedCustom(const Touches& touches) {
    BaseSprite::childTouchDispatcher(this, touches, TouchPhase::Moved);
}

void BaseLayer::onTouchesEndedCustom(const Touches& touches) {
    BaseSprite::childTouchDispatcher(this, touches, TouchPhase::Ended);
}

void BaseLayer::onTouchesCancelledCustom(const Touches& touches) {
    BaseSprite::childTouchDispatcher(this, touches, TouchPhase::Cancelled);
}

void BaseLayer::onKeyReleased(KeyEvent& event) {
    // The wait is an action of this layer, so `exit` runs later and not inside the key event. If
    // the scene is already changing by then, the navigator refuses the step.
    if (event.code == KeyEvent::Back) run(sequence(wait(0.5f), call([this] { exit(); })));
}

void BaseLayer::exit() {
    Navigator::navigateBack();
}

}  // namespace WhApp::Common
