// A picture that a scene file has placed, as a thing to tap or to drag.
#pragma once

#include "kit/kit.h"

namespace WhApp::ActivityCommon {

// A button takes over the picture's place and selector, and holds it in its middle.
inline Controls::div* wrapInButton(Sprite* picture, std::function<void()> clicked, DivTouchEffect effect) {
    const Ref<Sprite> held(picture);
    Node* parent = picture->parent();
    const Point place = picture->position();
    const int z = picture->z();
    picture->detach();
    Controls::div* button = createButton(picture, std::move(clicked), effect);
    button->setPosition(place);
    DomUtils::setSelector(button, DomUtils::getSelector(picture));
    DomUtils::setSelector(picture, {});
    parent->add(button, z);
    return button;
}

}  // namespace WhApp::ActivityCommon
