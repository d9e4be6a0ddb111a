/*
 * Plays one ship of a fixed round at each visit. loadView() takes the set that the counter points
 * to, moves the counter on and lays out the background, the strip and the parts. onAssembled()
 * then runs the ending by timers: the strip slides away, the ship sails and the page reloads. The
 * counter outlives the layer, which is how the reloaded page comes to the next ship.
 */
#include "activities/assembly/ShipPartsAssemblingActivityLayer.h"

#include "common/EndsWithApp.h"

namespace WhApp::ActivityCommon {

namespace {

const OwnPageSettings shipPage{.activity = {.name = "ShipPartsAssemblingActivityLayer",
                                            .folder = "activities/ships_activity/",
                                            .adId = "WHAdId_ShipActivity_Top",
                                            .reports = Reports::Activity,
                                            .pageName = "ShipPartsAssemblingActivity",
                                            .music = {"activities/ships_activity/background.mp3"}},
                               .topBarColor = "BFFBFC",
                               .hasNextButton = true};
const OwnPageRow<ShipPartsAssemblingActivityLayer> row{shipPage.activity.name};

constexpr std::string_view SetFile = "json/activities/ship_parts/ship_parts_set{0}.json";
// In the order of play. shipSetCounter is an index into this list and not a set's number: 0 plays
// set 9, and 8 plays set 1.
constexpr std::array SetNumbers{9, 10, 11, 13, 14, 15, 16, 17, 1, 2, 3, 4, 5, 6, 7, 8};
constexpr std::array Horns{"horn_2", "ship_horn_1"};
constexpr int StripOpacity = 70, StripCells = 3;
constexpr float CellMargin = 10;
constexpr float IntroDelay = 0.7f, StripSeconds = 0.5f, SailSeconds = 3;
// The ship leaves at 2.5 s and sails for 3 s, so it is gone at 5.5 s and 2.5 s remain before the
// next set. A longer SailSeconds must still fit in.
constexpr float DepartureTime = 2.5f, NextSetTime = 8;  // since the last part was placed

std::size_t& shipSetCounter = endsWithApp(std::size_t(0));  // of the set that the next visit plays

}  // namespace

ShipPartsAssemblingActivityLayer::ShipPartsAssemblingActivityLayer(const Url& uri)
    : AssemblyActivityLayer(shipPage, uri) {}

// --- the screen

void ShipPartsAssemblingActivityLayer::loadView() {
    const int number = SetNumbers[shipSetCounter];
    // Moved on before the set is loaded, so a set that can't be loaded is not tried again at the
    // next visit. After index 15 it returns to 0.
    shipSetCounter = (shipSetCounter + 1) % SetNumbers.size();
    if (!loadSet(filled(SetFile, number))) return;
    // Overrides what the set file says about sound and scale. It has to happen before
    // loadVehicleParts() makes use of the parts.
    for (PartsList& part : vehicleSet.partsList) {
        part.dropAudioFile = clip("drop");
        part.scale = 1;
    }
    loadSetBackground(asset("backgrouds/background_1.png"));
    loadVehicleParts(loadStrip(), {.color = Color3::Black, .alpha = 0.3f});
    play(sequence(wait(IntroDelay), sayLetter("s", "word_basics_ship"), say("ship_game_narration")));
}

// Draws the see-through strip at the left edge and returns three slots, one above another. With
// 220 points free a cell is 73.3 high, and its slot is 63.3 after the margin.
AssemblyActivityLayer::Tray ShipPartsAssemblingActivityLayer::loadStrip() {
    const std::string picture = asset("strip.png");
    const float width = sizeOf(picture).width;
    addPicture(contentNode, picture, {width / 2, visibleSize.height / 2}, 1, "strip_tray")->setOpacity(StripOpacity);
    // Between the home button and the top bar, so that neither hides a part.
    const Rect free(0, CornerButtonRoom, width,
                    visibleSize.height - Utilities::getNavButtonsYOffset() - CornerButtonRoom);
    const GridSchema grid = LayoutHelper::getLocationsInGrid(free, LayoutGrid::Regular, StripCells, 1);
    return {.slots = grid.cells, .slotSize = Size{grid.cellSize.width - CellMargin, grid.cellSize.height - CellMargin}};
}

// --- the end

void ShipPartsAssemblingActivityLayer::onAssembled() {
    report(Moment::Complete);
    report(Moment::Replay);
    hideStripTray();
    after(DepartureTime, [this] { showCompleteEffect(); });
    after(NextSetTime, [this] { navigateNextCallback(); });
}

// The strip's middle lies half its width from the left edge, so the mirrored x puts it just out of
// sight: at a width of 100 it goes from 50 to -50.
void ShipPartsAssemblingActivityLayer::hideStripTray() {
    Node* strip = node("strip_tray");
    strip->run(moveTo(StripSeconds, {-strip->position().x, strip->position().y}));
}

void ShipPartsAssemblingActivityLayer::showCompleteEffect() {
    playSound(clip(Horns[Utilities::getRandomNumberWithinRange(0, Horns.size())]));
    // A whole screen width to the left takes the ship out of view wherever it was built.
    vehicleParent->run(moveBy(SailSeconds, {-visibleSize.width, 0}));
}

void ShipPartsAssemblingActivityLayer::navigateNextCallback() {
    // loadView() has already moved the counter on, so 0 here means that the ship just played was
    // the last of the list and the round is complete.
    if (shipSetCounter == 0) {
        logDetail("end firebase event here");
        reportEvent(EventType::ActivityStart,
                    {{"event", "cyclecomplete"}, {"context", "ShipPartsAssemblingActivity_restart"}});
    }
    reloadPage();
}

}  // namespace WhApp::ActivityCommon
