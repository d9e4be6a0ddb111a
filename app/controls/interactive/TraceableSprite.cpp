// The model, the finger, and the judgement of its way.
#include "controls/interactive/TraceableSprite.h"

#include "common/Utilities.h"
#include "services/DataController.h"

#include <numbers>

namespace WhApp::Controls {

namespace {

// A model with fewer points counts as none, in `hasModel` as in `canBeTraced`.
constexpr std::size_t FewestModelPoints = 5;

std::string modelPathOf(std::string_view picture) {
    return "json/tracing_data/" + Utilities::getAbsFileName(picture) + ".json";
}

// A failed request gives an empty list. A model that is too short is logged but still returned, so
// callers have to check the size.
TraceableSprite::Points loadModel(const std::string& path) {
    logDetail("path " + path);
    logDetail("full path " + files().fullPath(path));
    const auto points =
        DataController::getInstance()->Request({.localPath = path}, TraceableSprite::parseTrainingDataJson);
    if (!points || points->size() < FewestModelPoints) log("Missing content: no model path in " + path);
    return points ? *points : TraceableSprite::Points{};
}

// Where a stroke turns and runs back over itself, as at the top of a small "a", a finger that turned a little early
// seems to go backwards, and would soon be out of reach. Answers the point after the turn that lies on `behind`, or
// else `behind`. The turn may be anywhere in the front window, and the way back from it is as long again.
int pointAfterTurn(const TraceableSprite::Points& model, int behind, int reached, int frontWindow) {
    constexpr float SamePlace = 5;  // in joined-up writing the two ways part a little
    // On a straight stretch the points after `reached` lie farther from `behind` than `reached`
    // itself does, so none is within this distance and `behind` is answered. Only a way that comes
    // back gets nearer.
    const float within = std::min(SamePlace, model[behind].distanceTo(model[reached]));
    // With `behind` 40, `reached` 44 and a front window of 10 the search covers 45 to 67, if the
    // model is long enough.
    const int end = std::min(reached + 2 * frontWindow + (reached - behind), int(model.size()) - 1);
    for (int i = reached + 1; i < end; ++i)
        if (model[i].distanceTo(model[behind]) < within) return i;
    return behind;
}

}  // namespace

// --- making one

TraceableSprite* TraceableSprite::createTraceableSprite(std::string_view picture, float scale) {
    return makeWith(new (std::nothrow) TraceableSprite, [&](TraceableSprite& sprite) {
        if (!sprite.initWithFile(picture)) return false;
        sprite.imagePath = picture;
        sprite.convertToTraceableSprite(scale);
        return true;
    });
}

TraceableSprite* TraceableSprite::createTraceableSprite(std::string_view picture, Points model) {
    TraceableSprite* sprite = createTraceableSprite(picture);
    // With five points or more, `setTestingActive` keeps this model and loads no file.
    if (sprite) sprite->modelPoints = std::move(model);
    return sprite;
}

TraceableSprite::TraceableSprite() {
    TraceableSprite::registerTouchHandlers();
}

void TraceableSprite::convertToTraceableSprite(float scale) {
    setDefaultParameters(scale);
    constructCanvasAndBrushes();
}

TraceableSprite* TraceableSprite::getScaledTraceableSprite(float scale) const {
    // The new sprite gets the picture and a copy of the model, but starts with default rules and
    // no mode.
    TraceableSprite* sprite = createTraceableSprite(imagePath, modelPoints);
    if (sprite) sprite->setScale(scale);
    return sprite;
}

// Resets everything but the picture and the model. Rules, brushes and `customDataPath` therefore
// have to be set after this call, and the path also before `setTestingActive`, which reads it.
void TraceableSprite::setDefaultParameters(float scale) {
    setScale(scale);
    mode_ = Mode::None;
    scratching_ = guiderHandOnDeviation = trailMarksOn = false;
    rules_ = {};
    progress_ = {};
    brushImage = trailImage = DefaultBrush;
    guiderHandImage = DefaultHand;
    trailColor = Color3::Gray;
    brushScale = 1;
    customDataPath.clear();
}

// --- the model and the modes

bool TraceableSprite::hasModel() const {
    return modelPoints.size() >= FewestModelPoints;
}

bool TraceableSprite::canBeTraced(std::string_view picture) {
    // Reads the picture's own model file; a `customDataPath` plays no part here.
    return loadModel(modelPathOf(picture)).size() >= FewestModelPoints;
}

TraceableSprite::Points TraceableSprite::parseTrainingDataJson(const JsonDictionary& json) {
    Points points;
    for (const JsonDictionary& point : json.getItems("points")) {
        // The order in the file is the order of tracing: progress is kept as an index into this
        // list.
        points.push_back({point.getItemFloatValue("x"), point.getItemFloatValue("y")});
    }
    return points;
}

void TraceableSprite::setTestingActive() {
    mode_ = Mode::Testing;
    if (hasModel()) return;
    const Points loaded = loadModel(customDataPath.empty() ? modelPathOf(imagePath) : customDataPath);
    modelPoints.insert(modelPoints.end(), loaded.begin(), loaded.end());
}

void TraceableSprite::letTrace(std::function<void()> traced) {
    // Called for the model it loads. The next line replaces its mode, so a finger that leaves the
    // path brings the guiding hand and does not wipe the stroke.
    setTestingActive();
    setPointMatcherActive();
    guiderHandOnDeviation = true;
    on(patternMatchedEvent, [this, traced = std::move(traced)](void* sprite) {
        // The event is sent with the accepted sprite as its data, and other sprites may send it
        // too, so each listener has to pick out its own.
        if (sprite != this) return;
        // Comes before `traced`, so that no further touch is judged once the pattern is accepted.
        disableTouches();
        guiderHandOnDeviation = false;
        traced();
    });
}

void TraceableSprite::forgiveShakyLines() {
    // With these limits a point closer than 12 is good. From 12 to just under 15 it still moves
    // the progress on, but is reported as a deviation.
    setallowedDeviation(12);
    setAllowedDeviationBuffer(15);
    setFrontWindow(14);
}

void TraceableSprite::setPointMatcherActive() {
    mode_ = Mode::PointMatcher;
}

void TraceableSprite::setInActive() {
    // Point matching is not ended by this; `setDefaultParameters` does that.
    if (mode_ != Mode::PointMatcher) mode_ = Mode::None;
}

// --- the finger

void TraceableSprite::registerTouchHandlers() {
    // Removes an earlier listener, so that registering again does not answer each touch twice.
    disableTouches();
    auto write = [this](const Touch& touch) {
        writer_ = touch.id;
        onTouchesBeganExtended(toLocal(touch.location));
    };
    auto letGo = [this](const Touch& touch) {
        if (writer_ != touch.id) return false;
        writer_.reset();
        events().send(touchEndEvent);
        return true;
    };
    touchListener_ = onTouch({
        .began =
            [this, write](const Touch& touch) {
                if (!containsWorldPoint(touch.location)) return false;
                // A new finger takes over if nobody writes, if the writer is off the path, or if
                // it lands on the path itself. A resting palm thus can't push out a finger that
                // writes well. It is accepted all the same, so that it can take over later by
                // moving onto the path.
                if (!writer_ || !isOnPath(finger_) || isOnPath(toLocal(touch.location))) write(touch);
                return true;
            },
        .moved =
            [this, write](const Touch& touch) {
                if (!containsWorldPoint(touch.location)) return;
                const Point point = toLocal(touch.location);
                if (writer_ == touch.id)
                    onTouchesMovedExtended(point);
                else if (isOnPath(point))
                    write(touch);
            },
        .ended =
            [this, letGo](const Touch& touch) {
                // Only the writer's release is judged. A cancelled touch just goes through
                // `letGo`, which sends the end event but judges nothing.
                if (letGo(touch)) onTouchesEndedExtended();
            },
        .cancelled = letGo,
    });
}

void TraceableSprite::disableTouches() {
    if (touchListener_) touchListener_->remove();
    // The empty writer also tells the step loop in `onTouchesMovedExtended` to stop.
    writer_.reset();
}

void TraceableSprite::enableTouches() {
    touchListener_->attachTo(this);
}

void TraceableSprite::onTouchesBeganExtended(Point point) {
    events().send(touchStartEvent);
    strokePoints_ = {point};
    // Set before the first check, so that the way of a fresh touch is 0 and a jump from the last
    // stroke is not counted.
    finger_ = point;
    strayed_ = 0;
    // A scribble can cost no more than was gained since this touch, or since the last time all
    // straying was made up for.
    beforeStraying_ = progress_;
    onTouchesMovedExtended(point);
}

void TraceableSprite::onTouchesMovedExtended(Point point) {
    if (mode_ == Mode::Training) {
        train(point);
    } else if (scratching_) {
        smoothCurve(point);
        strokePoints_.push_back(point);
    } else if (mode_ != Mode::None) {
        // A hurried finger is followed in short steps: in one it could outrun the front window, and be lost for good.
        constexpr float LongestStep = 8;
        // A way of 20 gives 3 steps: a third of the way, then half of the rest, then `point`
        // itself, each about 6.7 long.
        for (int steps = int(std::ceil(point.distanceTo(finger_) / LongestStep)); steps > 1; --steps) {
            const Point between = finger_ + (point - finger_) * (1 / float(steps));
            check(between);
            if (!writer_) return;  // accepted on the way
            finger_ = between;
        }
        check(point);
    }
    finger_ = point;
}

// --- the judgement

std::pair<int, int> TraceableSprite::window(int from) const {
    // Callers stop before the second number. From 20, with a back window of 5 and a front window
    // of 14, they look at 15 to 33. In a model of 100 points the highest index they can find is
    // 98.
    return {std::max(from - progress_.variableBackWindow, 0),
            std::min(from + rules_.frontWindow, int(modelPoints.size()) - 1)};
}

bool TraceableSprite::isOnPath(Point point) const {
    const auto [first, end] = window(progress_.currentIndex);
    for (int i = first; i < end; ++i)
        if (point.distanceTo(modelPoints[i]) < float(rules_.allowedDeviationBuffer)) return true;
    return false;
}

// Does more than search: it notes the last good index and sends the deviation events, so it should
// run once for each point. `nearest` is filled even when the point is too far away and -1 is
// answered.
int TraceableSprite::getNearestIndex(Point touch, int from, Point& nearest) {
    const auto [first, end] = window(from);
    int index = -1;
    float best = std::numeric_limits<float>::max();
    for (int i = first; i < end; ++i) {
        const float distance = calculateDistance(touch, modelPoints[i]);
        // Of equally near points the earliest wins.
        if (distance >= best) continue;
        best = distance;
        index = i;
        nearest = modelPoints[i];
    }

    if (best < float(rules_.allowedDeviation)) {
        progress_.paintedCount = int(paintedPoints.size()) - 1;
        progress_.lastGoodIndex = index;
        return index;
    }
    if (best < float(rules_.allowedDeviationBuffer)) {
        events().send(deviatedWithinLimitEvent);
        return index;
    }
    if (best > float(rules_.allowedDeviationBuffer)) {
        progress_.returnedToPath = false;
        events().send(outOfDeviationEvent);
    }
    return -1;
}

void TraceableSprite::check(Point point) {
    const int reached = progress_.currentIndex;
    // Measured from the previous position, so callers update `finger_` only after the check.
    const float way = point.distanceTo(finger_);
    Point nearest;
    int index = getNearestIndex(point, reached, nearest);
    if (index < 0) {
        // Has to come before `takeBackScribble`, which judges by the new total.
        countWay(way, 0);
        takeBackScribble();
        if (mode_ == Mode::Testing) {
            restoreSprite();
            strokePoints_.clear();
            // Falls back past points that were only within the buffer, to the last one that was
            // good.
            progress_.currentIndex = progress_.lastGoodIndex;
        } else if (guiderHandOnDeviation) {
            showGuiderHand();
        }
        return;
    }

    if (index < reached) index = pointAfterTurn(modelPoints, index, reached, rules_.frontWindow);
    if (mode_ == Mode::Testing) {
        if (strokePoints_.size() >= 2) smoothCurve(point);
        strokePoints_.push_back(point);
    } else {
        // One point means that the touch has just begun; adding `nearest` makes this happen once
        // in a stroke.
        if (strokePoints_.size() == 1) {  // a touch is answered where the finger is
            putColor({point});
            sparkleAt(point);
            strokePoints_.push_back(nearest);
        }
        // The first paint starts at the model's beginning, even if the finger landed further on. A
        // finger going back paints nothing new.
        if (index > reached || paintedPoints.empty())
            markPositions(modelPathBetween(paintedPoints.empty() ? 0 : reached, std::max(index, reached)));
    }
    if (index < reached) {
        // Each step back narrows the window behind by one, until only points from `currentIndex`
        // on are found. The progress itself stays, and the first step that is not backwards
        // restores the full window.
        --progress_.variableBackWindow;
        return;
    }
    progress_.currentIndex = index;
    progress_.variableBackWindow = rules_.backWindow;
    const bool hasReturned = !std::exchange(progress_.returnedToPath, true);
    // The smaller of the two counts: a finger that moves 20 across the path but gets only 3
    // further along it has followed 3, not 20.
    countWay(0, std::min(way, nearest.distanceTo(modelPoints[reached])));
    if (hasReturned) events().send(patternMatchReturnedEvent);
}

// A scribble gains a little each time it crosses the path, and would get to the end like that. So a finger
// that has strayed much further than it has followed loses what it gained meanwhile. One that slips off, or
// slides over to the next stroke, soon makes up for it.
void TraceableSprite::countWay(float strayed, float followed) {
    constexpr float FollowingCounts = 2, MostToMakeUp = 4;  // times the way; times the limit
    // Having strayed 30 and then followed 10 leaves 10. The cap is four times the limit, so
    // following for twice the limit clears even the longest straying.
    strayed_ = std::clamp(strayed_ + strayed - FollowingCounts * followed, 0.f, MostToMakeUp * scribbleLimit());
    if (strayed_ > 0) return;
    beforeStraying_ = progress_;
    // The copied count dates from before this step was painted, so it is replaced by the present
    // one.
    beforeStraying_.paintedCount = int(paintedPoints.size());
}

void TraceableSprite::takeBackScribble() {
    if (strayed_ < scribbleLimit() || progress_.currentIndex <= beforeStraying_.currentIndex) return;
    progress_ = beforeStraying_;
    // The next point found on the path then sends `patternMatchReturnedEvent`.
    progress_.returnedToPath = false;
    restoreSprite();
}

// However short the model is, half of it has to be traced.
bool TraceableSprite::isNearTheEnd() const {
    const int count = int(modelPoints.size());
    // With an allowed deviation of 12, a model of 100 points needs index 88. One of 10 points
    // needs 5, where the first term alone would be -2 and pass at once.
    return hasModel() && progress_.lastGoodIndex >= std::max(count - rules_.allowedDeviation, count / 2);
}

void TraceableSprite::onTouchesEndedExtended() {
    if ((mode_ != Mode::Testing && mode_ != Mode::PointMatcher) || !hasModel()) return;
    // Comes before the judgement, so that progress gained by scribbling can't complete the
    // pattern.
    takeBackScribble();
    const bool isFarEnough = float(progress_.currentIndex) / float(modelPoints.size()) >= rules_.matchRatio;
    // Near the end the pattern is accepted even if the finger finished off the path; by the ratio
    // alone it has to be back on it. A stroke that is not far enough sends neither event and can
    // be carried on.
    if (isNearTheEnd() || (isFarEnough && progress_.returnedToPath))
        events().send(patternMatchedEvent, this);
    else if (isFarEnough)
        events().send(outOfDeviationEvent);
}

// --- points

float TraceableSprite::getAngle(Point from, Point to) {
    return (to - from).angle() * 180 / std::numbers::pi_v<float>;
}

Point TraceableSprite::getNearestPointInSequence(Point point, const Points& points) {
    // `std::ranges::min` must not be given an empty range. The origin answered here looks like any
    // other point, so callers who need to know have to check first.
    if (points.empty()) return {};
    return std::ranges::min(points, {}, [point](Point other) { return other.distanceTo(point); });
}

Point TraceableSprite::getPosInSprite(Point inParent) const {
    // Without a parent the point is taken as a world position.
    return toLocal(parent() ? parent()->toWorld(inParent) : inParent);
}

}  // namespace WhApp::Controls
