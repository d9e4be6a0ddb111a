// What the child sees of the tracing: paint, sparkles and the hand.
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/PointHelpers.h"
#include "controls/interactive/TraceableSprite.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

namespace {

constexpr std::string_view GoldBrush = "common/chrome/quiz/brush_gold.png";
constexpr std::string_view BlueBrush = "common/chrome/quiz/brush_blue.png";
constexpr std::string_view GoOnHereMark = "common/chrome/quiz/circle_small_0.png";
constexpr std::string_view SparkleImage = "common/chrome/app/star_sparkle.png";
constexpr std::string_view GuiderHandSelector = "guiderHand";

// Higher numbers lie nearer the eye: both hands pass over the first canvas, but a refreshed canvas
// covers them.
constexpr int CanvasZ = 4000, GuiderHandZ = 5000, DemoHandZ = 20000, RefreshedCanvasZ = 40000;

}  // namespace

// --- the canvas

void TraceableSprite::constructCanvasAndBrushes() {
    paintedPoints.clear();
    makeCanvas(CanvasZ);
}

// The new canvas is blank, yet paintedPoints stays as it is, unlike in constructCanvasAndBrushes,
// so a later restoreSprite can paint the strokes again.
void TraceableSprite::refreshCanvas() {
    makeCanvas(RefreshedCanvasZ);
}

void TraceableSprite::makeCanvas(int z) {
    // The old canvas is a child of the sprite and would stay on screen if just the reference were
    // replaced.
    if (canvas) canvas->remove();
    canvas = RenderTarget::create(int(contentSize().width), int(contentSize().height));
    canvas->setPosition(contentSize().center());
    add(canvas, z);
}

void TraceableSprite::restoreSprite() {
    // The count starts at -1, which clamps to 0 and wipes everything. The upper bound keeps resize
    // from adding points at (0, 0) when fewer are left than were counted.
    paintedPoints.resize(std::size_t(std::clamp(progress_.paintedCount, 0, int(paintedPoints.size()))));
    canvas->clear({});
    putColor(paintedPoints);
    // Also leaves when there is no model, as 0 >= 0.
    if (progress_.lastGoodIndex >= int(modelPoints.size())) return;
    Sprite* mark = Utilities::createSprite(GoOnHereMark);
    mark->setPosition(modelPoints[progress_.lastGoodIndex]);
    // The mark is stamped but not put into paintedPoints, so the next restore wipes it off.
    canvas->stamp(mark);
}

// Changes the canvas alone: paintedPoints keeps the child's strokes, and getDTWCoefficient still
// judges those.
void TraceableSprite::showFinalCompletedImage() {
    removeGuiderHand();
    canvas->clear({});
    if (hasModel()) putColor(modelPathBetween(0, int(modelPoints.size()) - 1));
}

// --- where the paint goes

// The stamps walk back from the finger, along a curve round the stroke's last point, until they meet the
// paint that is there.
void TraceableSprite::smoothCurve(Point to) {
    constexpr float Met = 0.5f;
    // Recorded even when no stamp follows, so a restore also paints the touches that were too
    // short for a curve.
    paintedPoints.push_back(to);
    if (strokePoints_.size() < 3) return;
    // `to` must not be in strokePoints_ yet. Otherwise the distance would be 0 and the slip check
    // would end every call here.
    const Point previous = strokePoints_.back();
    const float distance = to.distanceTo(previous);
    if (distance <= rules_.allowedSlip) return;

    const Point start = getStartingPointForBezier(distance);
    // About one stamp for each pixel of the way: a distance of 10 at a content scale of 2 gives
    // steps of 0.2, so some five stamps. The slip check above keeps a distance of 0 out of this
    // division.
    const float step = stage().contentScale() / distance;
    Points stamps;
    for (float t = 1; t > 0; t -= step) {
        stamps.push_back(getBezierPoint(t, start, previous, to));
        // A sharp bend may pass `previous` at a greater distance than this; then t running out
        // ends the loop.
        if (stamps.back().distanceTo(previous) <= Met) break;
    }
    markPositions(stamps);
}

// The recent point of the stroke that lies about this far behind its last one.
Point TraceableSprite::getStartingPointForBezier(float distance) const {
    const Point previous = strokePoints_.back();
    // Skips the last point itself, which is `previous`. The stroke needs two points or more, or
    // the clamp has no valid range. With a control of 6 and four points, three are looked at.
    const auto latest = strokePoints_.rbegin() + 1;
    const auto end = latest + std::clamp(rules_.backPointControl, 1, int(strokePoints_.size()) - 1);
    return *std::ranges::min_element(latest, end, {},
                                     [&](Point point) { return std::abs(point.distanceTo(previous) - distance); });
}

// Close enough together for a smooth edge. A wide gap in the model is where the pen is lifted.
TraceableSprite::Points TraceableSprite::modelPathBetween(int first, int last) const {
    constexpr float Spacing = 1.5f;
    // Needs a model that holds both indexes; an empty one must be kept out by the caller.
    Points path{modelPoints[first]};
    for (int i = first; i < last; ++i) {
        const Point from = modelPoints[i], way = modelPoints[i + 1] - from;
        const bool isLifted = way.length() > float(rules_.allowedDeviationBuffer);
        // A way of 4 gives ceil(2.67) = 3 steps of 1.33 each. A repeated point gives 0 steps and
        // adds nothing. A lift gives one step, which lands on the next stroke without painting the
        // gap.
        const int steps = isLifted ? 1 : int(std::ceil(way.length() / Spacing));
        for (int step = 1; step <= steps; ++step) path.push_back(from + way * (float(step) / float(steps)));
    }
    return path;
}

// --- painting

void TraceableSprite::markPositions(const Points& points) {
    // putColor doesn't record what it paints. That lets restoreSprite repaint paintedPoints
    // without doubling the list.
    putColor(points);
    paintedPoints.insert(paintedPoints.end(), points.begin(), points.end());
    for (Point point : points) sparkleAt(point);
}

void TraceableSprite::putColor(const Points& points) {
    const Color3 color = ColorPicker::getInstance()->getColor().rgb();
    const std::string_view textured = color == goldSentinel ? GoldBrush : BlueBrush;
    Sprite* brush = Utilities::createSprite(isColorTextureType(color) ? textured : brushImage);
    // The textured brushes keep their own colours; a sentinel is nearly black and would darken
    // them.
    if (!isColorTextureType(color)) brush->setColor(color);
    brush->setScale(brushScale);
    for (Point point : points) {
        brush->setPosition(point);
        canvas->stamp(brush);
        if (trailMarksOn) addTracingMarkTrail(point);
    }
}

// Not for each stamp: so many would hide the line that the child has to follow.
void TraceableSprite::sparkleAt(Point point) {
    constexpr float Apart = 24;
    // Measured from the last sparkle shown, not from the last stamp: stamps at 0, 10, 20 and 30
    // along a line sparkle at 0 and 30.
    if (lastSparkle_ && lastSparkle_->distanceTo(point) < Apart) return;
    lastSparkle_ = point;
    Particles* sparkle = Particles::flower(30);
    sparkle->settings.duration = 0.3f;
    sparkle->settings.life = {0.5f, 0};
    sparkle->setTexture(SparkleImage);
    sparkle->setScale(0.8f);
    sparkle->setPosition(point);
    add(sparkle, Topmost);
}

void TraceableSprite::addTracingMarkTrail(Point point) {
    Sprite* mark = Utilities::createSprite(trailImage);
    mark->setColor(trailColor);
    mark->setPosition(point);
    mark->setScale(brushScale * 0.7f);
    mark->run(sequence(fadeOut(0.45f), removeSelf()));
    // A child of the sprite instead of a stamp, so that it can fade by itself and outlasts a
    // cleared canvas. It lies just below the sparkles.
    add(mark, Topmost - 1);
}

// --- the hand

Sprite* TraceableSprite::addHand(Point at, int z) {
    Sprite* hand = Utilities::createSprite(guiderHandImage);
    hand->setAnchor(0, 1);  // its fingertip
    hand->setPosition(at);
    add(hand, z);
    return hand;
}

void TraceableSprite::showGuiderHand() {
    // Close to the end there is nothing left to show, so this call reports the match instead of
    // adding a hand.
    if (isNearTheEnd()) return events().send(patternMatchedEvent, this);
    if (!hasModel()) return;
    removeGuiderHand();
    // The deviation serves here as a number of model points: from index 20 the hand points at 27,
    // or at 24 if the model has 25 points.
    const int ahead = std::min(progress_.lastGoodIndex + rules_.allowedDeviation, int(modelPoints.size()) - 1);
    Sprite* hand = addHand(modelPoints[ahead], GuiderHandZ);
    DomUtils::setSelector(hand, GuiderHandSelector);
    hand->run(sequence(fadeOut(1), wait(1), removeSelf()));
}

void TraceableSprite::removeGuiderHand() {
    // Finds the hand by its selector, which the demo hand doesn't carry, so a running demo goes
    // on.
    if (Node* hand = DomUtils::querySelector(this, GuiderHandSelector)) hand->remove();
}

void TraceableSprite::showGuideHandDemo() {
    if (modelPoints.empty()) return;
    std::vector<Action> moves;
    // The time grows with the number of points, not with the length of the way: 200 points take
    // about a second.
    for (Point point : modelPoints) moves.push_back(moveTo(0.005f, point));
    addHand(modelPoints.front(), DemoHandZ)->run(sequence(sequence(std::move(moves)), wait(0.3f), removeSelf()));
}

}  // namespace WhApp::Controls
