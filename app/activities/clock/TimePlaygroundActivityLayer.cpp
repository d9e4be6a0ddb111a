/*
 * Lets the child set a time on two scroll wheels and shows it at once on an analog and a digital
 * clock. Each wheel writes its number straight into the selected hour or minute and, when that
 * number changes, has both clocks brought up to date. The view is built in order: analog clock,
 * wheels, digital clock, and then a first update that needs them all.
 */
#include "activities/clock/TimePlaygroundActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings clockSettings{.name = "TimePlaygroundActivityLayer",
                                     .folder = "activities/time_playground/",
                                     .reports = Reports::None,
                                     .startEvent = "TimePlaygroundActivityStart",
                                     .color = Color3{0xD6, 0xD6, 0xD6},
                                     .music = {"clock_ticking", 0.5f}};
const GameRow<TimePlaygroundActivityLayer> row{clockSettings.name};

constexpr std::string_view TilePicture = "background_time_artifact.png";

constexpr int FaceCount = 6, Hours = 24, Minutes = 60;
constexpr int RowsShown = 3;
constexpr float pickersHeaderRatio = 0.15f;  // the share of their background that lies above the wheels
constexpr float WideScreenOffset = 40, WheelMargin = 15, DigitalClockGap = 5, DigitScale = 0.6f;
constexpr Point HandPivot{0.15f, 0.5f};
constexpr int Twelve = -90;  // degrees: the hands are drawn pointing at three

}  // namespace

TimePlaygroundActivityLayer::TimePlaygroundActivityLayer(const Url& uri) : ActivityLayer(clockSettings, uri) {}

void TimePlaygroundActivityLayer::leave() {
    recordEvent(EventType::ActivityComplete, "TimePlaygroundActivityEnd");
    ActivityLayer::leave();
}

// --- the screen

void TimePlaygroundActivityLayer::loadView() {
    // On wider screens both halves move 40 points towards the middle: the offset is added for the
    // clock and subtracted for the wheels.
    const Point clockFaceOffset{Utilities::isAspect3by2() ? 0 : WideScreenOffset, 0};
    createAnalogClock(onScreen(0.25f, 0.5f) + clockFaceOffset);

    Rect area = addPicture(contentNode, asset("background_pickers.png"), onScreen(0.75f, 0.5f) - clockFaceOffset)
                    ->boundingBox();
    // Heights count upwards from the lower edge, so this cuts the header off the top and leaves
    // area.y alone, from which the digital clock is hung below.
    area.height *= 1 - pickersHeaderRatio;
    const GridSchema pickersGrid = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, 1, 2);
    // The member is handed over by reference and the wheel keeps writing to it, so it has to live
    // as long as the wheel.
    createPicker("HoursPicker", Hours, pickersGrid.cells[0], selectedHour);
    createPicker("MinutesPicker", Minutes, pickersGrid.cells[1], selectedMinute);

    digitalClock = DigitalClock::create(selectedHour, selectedMinute, asset("clock_digital.png"));
    digitalClock->setPosition(area.x + area.width / 2,
                              area.y - digitalClock->contentSize().height / 2 - DigitalClockGap);
    contentNode->add(digitalClock);

    // Brings hands and digits to the selected time before anything is scrolled.
    onPickerSelectionChange();
    playSound("time_playground_task");
}

void TimePlaygroundActivityLayer::createAnalogClock(Point at) {
    Sprite* face = addPicture(contentNode, asset("clock_face_analog_{0}.png", 1 + randomBelow(FaceCount)), at);
    addPictureInCenter(face, asset("clock_analog_circle_center.png"));
    hourHand = addPicture(contentNode, asset("hour_hand.png"), at, 0, "analog_clock_hours_hand");
    minuteHand = addPicture(contentNode, asset("minute_hand.png"), at, 0, "analog_clock_minutes_hand");
    // The hands turn about a point 15 percent along their length, which lies on the middle of the
    // face, so a short tail sticks out behind.
    for (Sprite* hand : {hourHand, minuteHand}) hand->setAnchor(HandPivot);
}

// A wheel of the numbers from 0. An empty row at each end lets the first and the last reach the middle, so the number
// nearest the middle follows from how far the wheel is scrolled.
void TimePlaygroundActivityLayer::createPicker(std::string_view selector, int count, Point at, int& selected) {
    const Size tile = sizeOf(asset(TilePicture));
    const float width = 2 * tile.width + WheelMargin;
    ScrollView* wheel = ScrollView::create();
    wheel->setAnchor(0.5f, 0.5f);
    wheel->setBounce(false);
    wheel->setContentSize(width, RowsShown * tile.height);
    // For 24 hours this makes 26 rows, of which 3 are seen. The wheel can therefore scroll by 23
    // rows, exactly the steps from 0 to 23.
    wheel->setInnerSize({width, float(count + 2) * tile.height});
    for (int value = 0; value < count; ++value) {
        Node* item = getScrollViewItem(value);
        // Heights grow upwards, so 0 goes near the top: of 24 hours it sits at 24.5 tiles, just
        // under the empty top row, and 23 at 1.5 tiles, just above the empty bottom one.
        item->setPosition(width / 2, (float(count - value) + 0.5f) * tile.height);
        wheel->put(item);
    }
    wheel->onScroll([this, wheel, count, &selected](ScrollEvent) {
        // The percentage is spread over the count - 1 steps and rounded: halfway down the hours
        // gives 11.5 and so 12, and the full 100 gives 23.
        const int nearest = int(std::lround(wheel->percent() / 100 * float(count - 1)));
        // Scrolling within the same number changes nothing, so the hands aren't sent off again for
        // each small movement.
        if (std::exchange(selected, nearest) != nearest) onPickerSelectionChange();
    });
    wheel->setPosition(at);
    DomUtils::setSelector(wheel, selector);
    contentNode->add(wheel, Topmost);
}

Node* TimePlaygroundActivityLayer::getScrollViewItem(int value) const {
    // Always two tiles, so 7 is shown as 07 and its selector is item_07.
    Node* item = createRow({getScrollViewItemArtifact(value / 10), getScrollViewItemArtifact(value % 10)});
    DomUtils::setSelector(item, filled("item_{0}{1}", value / 10, value % 10));
    return item;
}

Sprite* TimePlaygroundActivityLayer::getScrollViewItemArtifact(int digit) const {
    const std::string picture = Utilities::getRealWorldObjectUriFromObjId(filled("number_set20_1_medium_{0}", digit));
    Sprite* tile = Utilities::createSprite(asset(TilePicture));
    Sprite* shown = addPictureInCenter(tile, picture);
    shown->setColor(Color3::Black);
    shown->setScale(DigitScale);
    return tile;
}

// --- the time

void TimePlaygroundActivityLayer::onPickerSelectionChange() {
    syncAnalogClock(selectedHour, selectedMinute);
    digitalClock->update(selectedHour, selectedMinute);
}

void TimePlaygroundActivityLayer::syncAnalogClock(int hours, int minutes) {
    // The hour hand moves 30 degrees an hour and one more for every two full minutes. At 15:30 it
    // gets -90 + 450 + 15 = 375, a full turn and 15 degrees, halfway from three to four; the
    // minute hand gets -90 + 180 = 90, which points at six.
    const int hourDegrees = Twelve + hours * 30 + minutes / 2, minuteDegrees = Twelve + minutes * 6;
    hourHand->run(rotateTo(0.3f, float(hourDegrees)));
    minuteHand->run(rotateTo(0.1f, float(minuteDegrees)));
}

}  // namespace WhApp::ActivityCommon
