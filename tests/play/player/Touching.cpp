// The player's hands.
#include "engine/window.h"
#include "tests/play/player/Screen.h"
#include "tests/play/player/State.h"

namespace play {
namespace {

using namespace engine;

constexpr float TapSeconds = 0.08f;
constexpr int ThumbFinger = 100;
constexpr Point ThumbPlace{4, 120};

// Rounded to the nearest whole step but never below one: with no step at all the loops of movesTo
// and drags wouldn't run, and the finger would stay where it was.
int stepsIn(float seconds) {
    return std::max(1, int(std::lround(seconds / Stage::Step)));
}

}  // namespace

void reportTouch(TouchPhase phase, int finger, Point point) {
    const Size frame = stage().frameSize(), page = stage().scene() ? stage().scene()->contentSize() : screen().size();
    const Rect area = pageArea();
    touchScreen(phase, finger, (area.x + point.x / page.width * area.width) / frame.width,
                1 - (area.y + point.y / page.height * area.height) / frame.height);
}

// The place repeats every six steps and strays by at most two points; step 4 gives (4 + 1, 120 +
// 0).
void Thumb::trembles(long step) {
    if (!rests) return;
    const Point place = ThumbPlace + Point{float(step % 3), float(step % 2)};
    const bool isNewPage = std::exchange(page, stage().scene()) != stage().scene();
    // The old hold ends before the new one begins, so that the same finger doesn't go down twice.
    if (isNewPage) reportTouch(TouchPhase::Ended, ThumbFinger, place);
    reportTouch(isNewPage ? TouchPhase::Began : TouchPhase::Moved, ThumbFinger, place);
    // Only a new hold sets it. Once makesRoomFor has cancelled the thumb, it counts as lifted
    // until trembles sees another page.
    isDown |= isNewPage;
}

// A touch at (60, 160) is about 69 points away and sends the thumb off; one at (100, 120) is 96
// away and leaves it.
bool Thumb::makesRoomFor(Point point) {
    constexpr float Near = 90;
    if (!isDown || point.distanceTo(ThumbPlace) > Near) return false;
    reportTouch(TouchPhase::Cancelled, ThumbFinger, ThumbPlace);
    isDown = false;
    return true;
}

// --- finger by finger

void Player::touch(TouchPhase phase, int finger, Point point) {
    if (phase == TouchPhase::Began) {
        if (state_->thumb.makesRoomFor(point)) waits(0.5f);
        if (state_->album) state_->album->beforeTouch();
        begins();
    }
    if (phase == TouchPhase::Began || phase == TouchPhase::Moved)
        state_->fingers[finger] = point;
    else
        state_->fingers.erase(finger);
    // The fingers are recorded even when the app has left, so a tap that ends the app can still be
    // lifted without placeOf failing.
    if (!hasLeft()) reportTouch(phase, finger, point);
}

// Relies on fails() not returning, since there would be no entry to read.
Point Player::placeOf(int finger) const {
    const auto found = state_->fingers.find(finger);
    if (found == state_->fingers.end()) fails("finger " + std::to_string(finger) + " isn't down");
    return found->second;
}

void Player::putsDown(Point point, int finger) {
    if (hasLeft()) fails("the app has ended");
    touch(TouchPhase::Began, finger, point);
    waits(Stage::Step);
}

void Player::movesTo(Point point, float seconds, int finger) {
    const Point from = placeOf(finger);
    const int steps = stepsIn(seconds);
    for (int i = 1; i <= steps; ++i) {
        // Each place is reckoned from the start, so rounding errors don't add up: 30 points in
        // three steps give 10, 20 and 30.
        touch(TouchPhase::Moved, finger, from + (point - from) * (float(i) / float(steps)));
        waits(Stage::Step);
    }
}

void Player::lifts(int finger) {
    touch(TouchPhase::Ended, finger, placeOf(finger));
    waits(Stage::Step);
}

void Player::losesTouch(int finger) {
    touch(TouchPhase::Cancelled, finger, placeOf(finger));
    waits(Stage::Step);
}

// --- gestures

Point Player::middleOf(Node* node) const {
    if (!node || !node->isOnStage()) fails("tried to touch a thing that isn't there");
    const Point middle = node->worldBox().center();
    if (!screen().contains(middle)) fails("tried to touch " + inWords(node) + ", which is off the screen");
    if (!isSeen(node)) fails("tried to touch " + inWords(node) + ", which can't be seen");
    return middle;
}

void Player::taps(std::string_view selector) {
    taps(waitsFor(selector, 5));
}

void Player::tapsPicture(std::string_view part) {
    taps(waitsForPicture(part, 5));
}

void Player::taps(Node* node) {
    taps(middleOf(node));
}

void Player::taps(Point point) {
    holds(point, TapSeconds);
}

// Bypasses touch, so begins() and the album are called once for the whole group, and the fingers
// are neither recorded nor given room by the thumb.
void Player::tapsTogether(const std::vector<Point>& points) {
    const int fingers = int(points.size());
    if (state_->album) state_->album->beforeTouch();
    begins();
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
        for (int finger = 0; finger < fingers; ++finger) reportTouch(phase, finger, points[std::size_t(finger)]);
        waits(phase == TouchPhase::Began ? TapSeconds : Stage::Step);
    }
}

void Player::holds(Point point, float seconds) {
    putsDown(point);
    // putsDown has already waited one step of the time.
    waits(seconds - Stage::Step);
    lifts();
}

void Player::drags(Node* node, Node* onto, float seconds) {
    const Ref<Node> target = onto;
    if (!onto || !screen().contains(onto->worldBox().center()))
        fails("tried to drag to a place that isn't on the screen");
    putsDown(middleOf(node));
    // Looks anew for the target at each step and covers an equal share of what is left, so the
    // finger also arrives at a thing that moves. The last share is the whole rest.
    for (int left = stepsIn(seconds); left > 0; --left)
        movesTo(placeOf(0) + (onto->worldBox().center() - placeOf(0)) / float(left), Stage::Step);
    lifts();
}

void Player::drags(Node* node, Point to, float seconds) {
    strokes({middleOf(node), to}, seconds);
}

// Each stretch gets the same time, however long it is: three points in one second make two
// stretches of 0.5.
void Player::strokes(const std::vector<Point>& path, float seconds) {
    if (path.empty()) fails("a stroke needs a point");
    if (path.size() == 1) return holds(path.front(), seconds);
    putsDown(path.front());
    for (std::size_t i = 1; i < path.size(); ++i) movesTo(path[i], seconds / float(path.size() - 1));
    lifts();
}

void Player::scribbles(Node* node, float spacing) {
    // Called only for its checks; the point isn't used.
    middleOf(node);
    scribbles(node->worldBox(), spacing);
}

void Player::scribbles(Rect area, float spacing) {
    constexpr float Speed = 600;  // points a second
    const float left = std::max(area.minX(), 0.f) + 1, right = std::min(area.maxX(), screen().maxX()) - 1;
    const float bottom = std::max(area.minY(), 0.f) + 1, top = std::min(area.maxY(), screen().maxY()) - 1;
    // One more row than this is drawn, as the loop includes both ends. An area from 100 to 200 is
    // trimmed to 98 points; with a spacing of 20 that gives 5, so six rows 19.6 apart.
    const int lines = std::max(int(std::ceil((top - bottom) / spacing)), 1);
    const auto reaches = [&](Point point) { movesTo(point, point.distanceTo(placeOf(0)) / Speed); };
    // From the middle, where no button is.
    putsDown({(left + right) / 2, (bottom + top) / 2});
    for (int line = 0; line <= lines; ++line) {
        const float y = top - (top - bottom) * float(line) / float(lines);
        // Even rows run to the right and odd ones back, so the way to the next row is short.
        reaches({line % 2 ? right : left, y});
        reaches({line % 2 ? left : right, y});
    }
    lifts();
}

// --- keys

void Player::pressesBack() {
    begins();
    for (bool pressed : {true, false}) engine::events().key(KeyEvent::Back, pressed);
    waits(0.05f);
}

void Player::goesToBackground(float seconds) {
    begins();
    stage().enterBackground();
    // No end is reported for these fingers, and lifting one afterwards fails in placeOf. The
    // thumb, its page forgotten, takes hold again at its next tremble.
    state_->fingers.clear();
    state_->thumb.page = nullptr;
    // Moved between leaving and returning, so the app finds the time gone by when it comes back,
    // though no steps are played for it.
    setClockAhead(state_->clockAhead += std::int64_t(seconds * 1000));
    stage().enterForeground();
    waits(Stage::Step);
}

}  // namespace play
