/*
 * Shows a key as up or down by swapping its child picture and its scale. Real touches and
 * simulated ones meet in the same two methods, so both look alike and both call `onPress`.
 */
#include "controls/interactive/PianoKeySprite.h"

namespace WhApp::Controls {

namespace {

constexpr int FaceZ = 2;

}  // namespace

PianoKeySprite* PianoKeySprite::create(Size size, std::string_view normalImage, std::string_view pressedImage,
                                       Callback onPress, Callback spareCallback) {
    return makeWith(new (std::nothrow) PianoKeySprite, [&](PianoKeySprite& key) {
        if (!key.init()) return false;
        key.setContentSize(size);
        key.normalImage = normalImage;
        key.pressedImage = pressedImage;
        key.onPress = std::move(onPress);
        key.spareCallback = std::move(spareCallback);
        return true;
    });
}

void PianoKeySprite::addChildInCenter(Node* node) {
    node->setAnchor(0.5f, 0.5f);
    node->setPosition(contentSize().width / 2, contentSize().height / 2);
    add(node);
}

void PianoKeySprite::showFace(const std::string& image) {
    face = Sprite::create(image);
    if (!face) return;
    face->setZ(FaceZ);
    addChildInCenter(face);
}

bool PianoKeySprite::isUnder(Point world) const {
    const Point pivot(anchor().x * contentSize().width, anchor().y * contentSize().height);
    // Takes the scale out again, about the anchor. On a key 100 wide, anchored in its middle and
    // shrunk to 0.9, a finger 48 from the middle reads as 53.3 in local space and comes back to
    // 48, within the half width of 50.
    const Point atRest = pivot + (toLocal(world) - pivot) * (isDown_ ? touchDownScale_ : 1);
    return Rect(0, 0, contentSize().width, contentSize().height).contains(atRest);
}

void PianoKeySprite::onTouchesBegan(const Touches& touches) {
    if (!touches.empty() && isUnder(touches.front().location)) onSimulateTouchesBegan();
}

// The place isn't tested: a finger that has slid off must still release the key.
void PianoKeySprite::onTouchesEnded(const Touches&) {
    onSimulateTouchesEnded();
}

void PianoKeySprite::onSimulateTouchesBegan() {
    // From here `face` points at a removed picture, until showFace() sets it anew.
    removeChildren();
    showFace(pressedImage);
    if (onPress) onPress();
    setScale(touchDownScale_);
    isDown_ = true;
}

void PianoKeySprite::onSimulateTouchesEnded() {
    removeChildren();
    showFace(normalImage);
    setScale(1);
    isDown_ = false;
}

}  // namespace WhApp::Controls
