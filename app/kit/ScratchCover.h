// A sheet that a finger rubs away or paints on: dirt on a car, snow over a picture, sauce on a pizza. It lies by its
// middle, like a sprite, and knows how much of it the finger has been over.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class ScratchCover : public Node {
public:
    static constexpr std::string_view RoundBrush = "common/chrome/quiz/scratcher.png";

    static ScratchCover* create(Size size);              // clear
    static ScratchCover* create(std::string_view path);  // of the picture's size, and showing it
    explicit ScratchCover(Size size);

    // What is stamped along the finger's way; give it another picture, scale or colour at any time.
    Sprite* brush() const { return brush_; }
    RenderTarget* canvas() const { return canvas_; }
    void cover(Node* picture);  // stamps it where it lies, counting from the sheet's lower-left corner

    // Without gaps from one point of the world to the other.
    void rub(Point from, Point to);
    void paint(Point from, Point to);

    float percentDone() const;           // of the whole sheet; a brush counts as round
    float percentDone(Rect part) const;  // counting from the sheet's lower-left corner
    // By its pixels, which is slower. What never was covered counts too: a thin line needs only its own length rubbed.
    float percentClear() const;

private:
    void stroke(Point from, Point to, Blend blend);
    void mark(Point center, float radius);

    RenderTarget* canvas_;
    Ref<Sprite> brush_;
    int columns_, rows_;
    std::vector<bool> done_;
    int doneCount_ = 0;
};

}  // namespace WhApp::Controls
