// Finger painting with light: each stroke is a coloured glow under a bright core, on a dark picture in a frame. The
// child chooses colour, brush and background, and can wipe the strokes away.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "activities/painting/OptionFlyout.h"

namespace WhApp::ActivityCommon {

class GlowPaintActivityLayer : public ActivityLayer {
public:
    explicit GlowPaintActivityLayer(const Url& uri);

private:
    void loadView() override;
    void loadCanvas();
    RenderTarget* addCanvas(Color4F color);
    void loadButtonMenu();
    void createOptionButtons();
    void registerTouchHandlers();

    void setBrushColor(Color3 color);
    void setBrush(const BrushOptionData& brush);
    void clearCanvas();

    // Points count from the canvases' lower left corner.
    void putDot(Point at);
    void onBrushTouchMove(Point from, Point to);
    void stamp(const std::vector<Point>& points);
    void sparkle(Point at, float scale);

    div* canvasArea = nullptr;
    RenderTarget *backgroundCanvas = nullptr, *bottomCanvas = nullptr, *topCanvas = nullptr;
    Ref<Sprite> backBrushSprite = Sprite::create(), frontBrushSprite = Sprite::create();  // the glow, and its core
    float stampOmitInterval = 0;  // seconds between two stamps of a stroke; 0: a line
};

}  // namespace WhApp::ActivityCommon
