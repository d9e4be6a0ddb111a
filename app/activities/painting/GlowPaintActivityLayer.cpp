/*
 * Lets a finger paint on canvases of equal size that lie on top of each other: the background, the
 * glow of the strokes and their cores. A touch puts down a dot, and each move goes through
 * `onBrushTouchMove`, which turns it into points that `stamp` draws with both brush sprites.
 * Events from an `OptionFlyout` change the look of the next stamps or the background canvas;
 * strokes already painted stay as they are. `loadView` must build the canvases before the touch
 * handlers, which use `canvasArea`.
 */
#include "activities/painting/GlowPaintActivityLayer.h"

#include "controls/dialogs/WhButton.h"
#include "controls/interactive/ColorPicker.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings glowSettings{.name = "GlowPaintActivityLayer",
                                    .folder = "activities/glow_paint/",
                                    .adId = "WHAdId_GlowPaintActivity_Top",
                                    .interstitialAdId = "WHAdId_GlowPaintActivity_Interstitial",
                                    .reports = Reports::Activity,
                                    .pageName = "GlowPaintActivity",
                                    .music = {"common/backgrounds/game_music_loop.mp3"},
                                    .leavingEvent = EventType::ActivityQuit};
const GameRow<GlowPaintActivityLayer> row{glowSettings.name};

constexpr std::string_view asset_wooden_frame = "common/chrome/quiz/wooden_frame.png";
constexpr int PageZ = 1, FlyoutZ = 100;
constexpr Color4F Black{0, 0, 0, 1}, Transparent{0, 0, 0, 0};
constexpr float CoreScale = 0.7f, DotSparkleScale = 0.3f, StrokeSparkleScale = 0.2f;
constexpr float NarrowScreenShrink = 0.18f;
constexpr std::size_t Sparkles = 6;  // at most, on each move whose length is a multiple of this

constexpr std::string_view OmitStamps = "omitStamps";  // a timer: while it is pending, strokes leave nothing

// The one that the child chose last, anywhere in the app; without one any but white.
Color3 firstColor() {
    const ColorPicker* picker = ColorPicker::getInstance();
    if (!picker->noColorSelected()) return Utilities::color4bToColor3b(picker->getColor());
    const Color3 color = ColorPicker::getRandUISafeColor();
    return color == Color3::White ? Utilities::parseHexColor(ColorPicker::ORANGE) : color;
}

void stampAlong(RenderTarget* canvas, Sprite* brush, const std::vector<Point>& points) {
    for (Point point : points) {
        brush->setPosition(point);
        canvas->stamp(brush);
    }
}

}  // namespace

GlowPaintActivityLayer::GlowPaintActivityLayer(const Url& uri) : ActivityLayer(glowSettings, uri) {}

// --- the page

void GlowPaintActivityLayer::loadView() {
    frontBrushSprite->setScale(CoreScale);
    setBrush(BrushOptionData::of(BrushOptionData::Brushes));
    setBrushColor(firstColor());

    newScreen("common/backgrounds/background_fullbleed/background_grow_draw.png");
    loadCanvas();
    loadButtonMenu();
    createOptionButtons();
    registerTouchHandlers();
    playSound("caption_glow_paint");

    // `data` points to something that the sender owns, so the handlers use it up at once. Each
    // cast must name the very type that `OptionFlyout` sends with that event, as `void*` hides a
    // mismatch.
    on(CrayonClicked, [this](void* data) {
        setBrushColor(Utilities::parseHexColor(static_cast<CrayonOptionData*>(data)->colorCode));
    });
    on(BrushOptionClicked, [this](void* data) { setBrush(*static_cast<BrushOptionData*>(data)); });
    on(BackgroundOptionClicked,
       [this](void* code) { backgroundCanvas->clear(Utilities::parseHexColor4F(*static_cast<std::string*>(code))); });
}

void GlowPaintActivityLayer::loadCanvas() {
    const Size size = sizeOf(asset_wooden_frame);
    canvasArea = div::create(size);
    DomUtils::setSelector(canvasArea, "canvasArea");
    // The order of adding is the order of stacking. With all glows on one canvas and all cores on
    // another, a later stroke's glow can't cover an earlier core.
    backgroundCanvas = addCanvas(Black);
    bottomCanvas = addCanvas(Transparent);
    topCanvas = addCanvas(Transparent);

    div* frame = div::create(size);
    frame->addChildInCenter(canvasArea);
    addPictureInCenter(frame, asset_wooden_frame);
    // Beside the boards, and below the banner.
    Point place = visibleSize.center() + Point{sizeOf(asset_color_container).width / 2 + 5, -25};
    if (visibleSize.width < size.width) {
        // A screen 900 wide and a frame 1000 wide give 0.9 - 0.18 = 0.72: the frame takes 720 and
        // leaves 180 free.
        frame->setScale(visibleSize.width / size.width - NarrowScreenShrink);
        place.y += 20;
    }
    frame->setPosition(place);
    contentNode->add(frame, PageZ);
}

RenderTarget* GlowPaintActivityLayer::addCanvas(Color4F color) {
    const Size size = canvasArea->contentSize();
    RenderTarget* canvas = RenderTarget::create(int(size.width), int(size.height));
    canvas->clear(color);
    canvas->setPosition(size.center());
    canvasArea->add(canvas);
    return canvas;
}

void GlowPaintActivityLayer::loadButtonMenu() {
    auto* bar = dynamic_cast<div*>(DomUtils::querySelector(this, "navMenuDiv"));
    Sprite* bin = Utilities::createSprite("common/chrome/buttons/delete_button_white.png");
    if (bar) bar->addChildToLeft(createButton(bin, [this] { clearCanvas(); }));
}

void GlowPaintActivityLayer::createOptionButtons() {
    auto* flyout = make<OptionFlyout>();
    contentNode->add(flyout, FlyoutZ);
    const Point corner{40, 0.85f * visibleSize.height};
    const Size icon = sizeOf(asset("icons/icon_1.png"));

    // `rowsUp` counts icon heights from the middle of the screen. The click handler copies
    // `options` and `corner`, which are gone by the time of a click; the random colours are thus
    // drawn once, and stay the same whenever the board opens again.
    auto addOption = [&](int picture, float rowsUp, OptionFlyout::Options options) {
        WhButton* button = WhButton::createButton("optionsButton", asset("icons/icon_{0}.png", picture),
                                                  WhButton::Clicked([=] { flyout->showFlyout(options, corner); }));
        button->setPosition(icon.width / 2, visibleSize.height / 2 + rowsUp * icon.height);
        contentNode->add(button, PageZ);
    };
    addOption(2, 1, OptionFlyout::ColorOptionFlyout());
    addOption(3, 0, OptionFlyout::BrushOptionFlyout());
    addOption(1, -1, OptionFlyout::BackgroundOptionFlyout());
}

void GlowPaintActivityLayer::registerTouchHandlers() {
    const auto began = [this](const Touch& touch) {
        const bool isOnCanvas = canvasArea->containsWorldPoint(touch.location);
        if (isOnCanvas) putDot(canvasArea->toLocal(touch.location));
        return isOnCanvas;
    };
    const auto moved = [this](const Touch& touch) {
        onBrushTouchMove(canvasArea->toLocal(touch.previousLocation), canvasArea->toLocal(touch.location));
    };
    canvasArea->onTouch({.began = began, .moved = moved});
}

// --- choices

void GlowPaintActivityLayer::setBrushColor(Color3 color) {
    // Only the glow is tinted; the core keeps the colours of its picture. The shared picker is
    // told too, because `OptionFlyout` tints the chosen brush with its colour and `firstColor`
    // reads it on a later visit.
    backBrushSprite->setColor(color);
    ColorPicker::getInstance()->setColor(Utilities::color3bToColor4b(color));
}

void GlowPaintActivityLayer::setBrush(const BrushOptionData& brush) {
    frontBrushSprite->setTexture(brush.front);
    backBrushSprite->setTexture(brush.back);
    stampOmitInterval = brush.stampOmitInterval;
}

void GlowPaintActivityLayer::clearCanvas() {
    bottomCanvas->clear(Transparent);
    topCanvas->clear(Transparent);
}

// --- painting

void GlowPaintActivityLayer::putDot(Point at) {
    // A dot doesn't ask for the pending timer, so each new touch leaves its mark at once.
    stamp({at});
    sparkle(at, DotSparkleScale);
}

void GlowPaintActivityLayer::onBrushTouchMove(Point from, Point to) {
    const float distance = from.distanceTo(to);
    // Past this line `distance` is above 1, so the division below is sound and `length` is at
    // least 1.
    if (distance <= 1) return stamp({to});
    if (isScheduled(OmitStamps)) return;

    const auto length = std::size_t(distance);
    const bool isLine = stampOmitInterval <= 0;
    std::vector<Point> points;
    // A line gets a stamp per unit: a distance of 12.4 gives a `length` of 12 and points 0 to 11
    // units away from `from`. The end is left to the next move, which starts there. Other brushes
    // get a single point, at `from`.
    for (std::size_t i = 0; i < (isLine ? length : 1); ++i)
        points.push_back(from + (to - from) * (float(i) / distance));
    stamp(points);
    // The timer does nothing when it fires; while it is pending, the check above makes longer
    // moves return early.
    if (!isLine) once(stampOmitInterval, OmitStamps, [] {});

    if (length % Sparkles != 0) return;
    // With a length of 12 the step is 2, and a line sparkles at points 0, 2, 4, 6, 8 and 10; a
    // length of 13 gives no sparkle. The step can't be zero, which would loop forever, as `length`
    // is a multiple of 6 and not 0.
    for (std::size_t i = 0; i < points.size(); i += length / Sparkles) sparkle(points[i], StrokeSparkleScale);
}

void GlowPaintActivityLayer::stamp(const std::vector<Point>& points) {
    stampAlong(bottomCanvas, backBrushSprite, points);
    stampAlong(topCanvas, frontBrushSprite, points);
}

void GlowPaintActivityLayer::sparkle(Point at, float scale) {
    canvasArea->add(DomUtils::createSparkleAtPositionWithScale(at.x, at.y, scale), Topmost);
}

}  // namespace WhApp::ActivityCommon
