// One key of a keyboard, with a picture for up and one for down. What it plays is its owner's matter.
#pragma once

#include "controls/interactive/PianoBaseSprite.h"

namespace WhApp::Controls {

class PianoKeySprite : public Common::PianoBaseSprite {
public:
    using Callback = std::function<void()>;

    // The pictures keep their own size, in the key's middle. `spareCallback` is only kept for the owner.
    static PianoKeySprite* create(Size size, std::string_view normalImage, std::string_view pressedImage,
                                  Callback onPress, Callback spareCallback = {});

    std::string normalImage, pressedImage;
    Callback onPress, spareCallback;
    Sprite* face = nullptr;  // the picture that is shown; null when that is missing

    void setTouchDownScaleF(float scale) { touchDownScale_ = scale; }
    void addChildInCenter(Node* node);  // stays until the key is first pressed or released
    // Where the key lies at rest: a key that shrinks doesn't slip from under the finger.
    bool isUnder(Point world) const;

    void onFirstEnter() override { showFace(normalImage); }
    void onTouchesBegan(const Touches& touches) override;  // a press, when the first of them is on the key
    void onTouchesMoved(const Touches&) override {}
    void onTouchesEnded(const Touches& touches) override;
    // As when a song plays by itself.
    void onSimulateTouchesBegan();
    void onSimulateTouchesEnded();

private:
    void showFace(const std::string& image);

    float touchDownScale_ = 1;
    bool isDown_ = false;
};

}  // namespace WhApp::Controls
