/*
 * Hides three bugs under leaves that can be dragged, and times the search. `loadView` builds the
 * clock, then the bugs, then the leaves above them; a timer counts `elapsedSeconds` up and redraws
 * the clock until the ladybug is tapped, which turns the count into stars. The selectors carry
 * state as well as names: `onBugClicked` tells the bugs apart by theirs, and renames the ladybug's
 * so that she counts once.
 */
#include "activities/ladybug/LadyBugActivityFindLadybug.h"

#include "common/Fonts.h"
#include "controls/dialogs/WhLabel.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<LadyBugActivityFindLadybug> row{"LadyBugActivityFindLadybug"};

constexpr std::string_view TimerKey = "timerScheduleKey";
constexpr int ClockRound = 6000;  // seconds; the minutes have two digits
constexpr int SecondsForThreeStars = 15, SecondsForTwoStars = 30;
constexpr float RemovingDistance = 50;
constexpr int BugZ = 1, LeafZ = 10, ClockZ = 5000;

}  // namespace

LadyBugActivityFindLadybug::LadyBugActivityFindLadybug(const Url& uri)
    : LadyBugLayer(SecondSeriesGame, uri, "remove_leaves_find_ladybug") {}

void LadyBugActivityFindLadybug::loadView() {
    if (!openScene()) return;
    createClock();
    showBugOptions();
    showLeaves();
}

// --- the clock

void LadyBugActivityFindLadybug::createClock() {
    const std::string picture = asset("find_ladybug_assets/timer_leaf.png");
    const Size size = sizeOf(picture);
    Sprite* clock = addPicture(contentNode, picture, onScreen(0, 0.76f) + Point{0.7f * size.width, 0}, ClockZ);
    // Five cells in a row: the minutes take 0 and 1, the colon 2, the seconds 3 and 4.
    const GridSchema places = rowIn({shareOf(clock, 0.225f, 0.2f), {0.55f * size.width, 0.6f * size.height}}, 5);

    Label* colon = WhLabel::createLabel(":", Fonts::getENTitleFont(), 15);
    colon->setColor(Utilities::parseHexColor(DigitColor));
    colon->setPosition(places.cells[2]);
    clock->add(colon);
    addDigit(clock, places, 0, "minuteDigit0");
    addDigit(clock, places, 1, "minuteDigit1");
    addDigit(clock, places, 3, "secondDigit0");
    addDigit(clock, places, 4, "secondDigit1");
    every(1, TimerKey, [this] { updateTick(); });
}

void LadyBugActivityFindLadybug::updateTick() {
    // Only the shown time wraps, from 99:59 to 00:00; `elapsedSeconds` itself runs on, so a very
    // long search can't earn the stars of a quick one.
    updateTimeOnClock(++elapsedSeconds % ClockRound);
}

// 754 seconds show as 12:34: 754 / 600 = 1, 754 / 60 % 10 = 2, 754 % 60 / 10 = 3 and 754 % 10 = 4.
void LadyBugActivityFindLadybug::updateTimeOnClock(int seconds) {
    showDigit("minuteDigit0", seconds / 600);
    showDigit("minuteDigit1", seconds / 60 % 10);
    showDigit("secondDigit0", seconds % 60 / 10);
    showDigit("secondDigit1", seconds % 10);
}

// --- bugs and leaves

void LadyBugActivityFindLadybug::showBugOptions() {
    std::array kinds{"find_ladybug", "locust", "locust"};
    std::ranges::shuffle(kinds, rng());
    const Rect area{25, 0.25f * visibleSize.height, visibleSize.width - 50, 0.5f * visibleSize.height};
    const GridSchema bugGrid = rowIn(area, int(kinds.size()));
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        div* bug = addButton(contentNode, asset("find_ladybug_assets/{0}.png", kinds[i]), bugGrid.cells[i], BugZ,
                             filled("bugType_{0}", kinds[i]), {}, DivTouchEffect::TouchBegin);
        // Shrinks a bug that is larger than its cell, but doesn't enlarge a small one.
        bug->setScale(std::min(Utilities::getScaleF(bug->contentSize(), bugGrid.cellSize), 1.f));
        bug->onClick([this, bug] { onBugClicked(bug); });
    }
}

void LadyBugActivityFindLadybug::showLeaves() {
    for (const SceneObjectDataSchema& object : sceneData->objects) {
        if (object.name != "leaf") continue;
        const Point place = shifted(object.position()) + Point{0, 30};
        Sprite* leaf = addPicture(contentNode, object.imgSrc, place, LeafZ, "leafType");
        leaf->setScale(object.scale);
        enableTouchBehavior(leaf);
    }
}

void LadyBugActivityFindLadybug::enableTouchBehavior(Node* leaf) {
    const auto removeIfFar = [leaf](const Touch& touch) {
        // Measured straight from where the touch began to where it ends, so a leaf that is carried
        // far out and brought back within 50 isn't removed. It then lies where it was dropped, as
        // `goesHome` is off.
        if (touch.location.distanceTo(touch.startLocation) <= RemovingDistance) return false;
        leaf->run(fadeOut(1));
        DomUtils::setSelector(leaf, "removedLeaf");
        return true;
    };
    onDrag(leaf, {.dropped = removeIfFar, .goesHome = false});
}

void LadyBugActivityFindLadybug::onBugClicked(Node* bug) {
    const std::string kind = DomUtils::getSelector(bug);
    if (kind == "bugType_locust") playSound("ladybug_v2_locust");
    if (kind != "bugType_find_ladybug") return;

    unschedule(TimerKey);
    playSound("ladybug_v2_well_done");
    DomUtils::setSelector(bug, "bugType_find_ladybug_processed");
    // 12 seconds give 1 + 1 + 1 = 3 stars, 20 give 2, and 31 or more give 1.
    const int stars = 1 + (elapsedSeconds <= SecondsForTwoStars) + (elapsedSeconds <= SecondsForThreeStars);
    completeWithStars("LadyBugActivityFindLadybugScore", stars);
}

}  // namespace WhApp::ActivityCommon
