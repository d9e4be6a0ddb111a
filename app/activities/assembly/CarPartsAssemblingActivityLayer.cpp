/*
 * Runs two games on the same code, one with vehicles and one with cars made of shapes, which
 * differ in their CarSettings. The stored index selects a set, loadView builds it through the
 * base, and a hint timer starts anew with each placed part. Finishing or skipping a set moves the
 * stored index on and reloads the page, which then finds the next set. A finished set is counted
 * as soon as it is whole, so skipping it during the drive doesn't count it again.
 */
#include "activities/assembly/CarPartsAssemblingActivityLayer.h"

#include "kit/Turns.h"

namespace WhApp::ActivityCommon {

namespace {

// What is stored is a place in setNumbers and not the number of a set, because the numbers have
// gaps: index 19 is set 25. Play starts at index 9, which is set 10. Reordering the list changes
// which set a stored index means.
const CarSettings vehicles{
    .name = "CarPartsAssemblingActivityLayer",
    .topBarColor = "A4E0E0",
    .setFile = "json/activities/vehicle_parts/vehicle_parts_set{0}.json",
    .setNumbers = {1,  2,  3,  4,  5,  6,  7,  8,  9,  10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 25, 27, 28, 29, 30,
                   31, 32, 33, 34, 35, 36, 37, 38, 39, 40, 41, 42, 43, 44, 45, 46, 47, 48, 49, 50, 51, 52, 53, 54},
    .startSetIndex = 9,
    .CurrentSetIndexKey = "CarPartsAssemblingActivityLayer_CurrentSetIndexKey"};
const CarSettings shapeCars{.name = "CarPartsAssemblingShapesActivityLayer",
                            .topBarColor = "transparent",
                            .setFile = "json/activities/car_shapes_colour/car_{0}.json",
                            .setNumbers = {1, 2, 4, 5, 6, 9, 10},
                            .CurrentSetIndexKey = "CarPartsAssemblingShapesActivityLayer_CurrentSetIndexKey"};
const OwnPageRow<CarPartsAssemblingActivityLayer> vehiclesRow{vehicles.name};
const OwnPageRow<CarPartsAssemblingShapesActivityLayer> shapeCarsRow{shapeCars.name};

constexpr std::string_view PageName = "CarPartsAssemblingActivity";
constexpr std::string_view UsualBackground = "common/backgrounds/background_fullbleed/background_sports_car_2.png";
constexpr std::string_view HintTimer = "showCarAssemblingHint";
constexpr float TrayY = 218, SlotFromMiddle = 120;
constexpr float HintSeconds = 6, TintSeconds = 1.5f;
constexpr float FlagRise = 140, FlagSeconds = 1;
constexpr float DepartureTime = 2.5f, DriveSeconds = 3, NextSetTime = 8;  // times: since the last part was placed

OwnPageSettings pageOf(const CarSettings& cars) {
    return {.activity = {.name = cars.name,
                         .adId = "WHAdId_CarActivity_Top",
                         .pageName = PageName,
                         .startEvent = "CarActivityStart"},
            .topBarColor = cars.topBarColor,
            .hasNextButton = true,
            .suggestionPage = cars.name};
}

}  // namespace

// The base is built before cars_, so pageOf has to read the parameter. cars_ is a reference: the
// settings must outlive the layer, as the two constants above do.
CarPartsAssemblingActivityLayer::CarPartsAssemblingActivityLayer(const CarSettings& cars, const Url& uri)
    : AssemblyActivityLayer(pageOf(cars), uri), cars_(cars) {}

CarPartsAssemblingActivityLayer::CarPartsAssemblingActivityLayer(const Url& uri)
    : CarPartsAssemblingActivityLayer(vehicles, uri) {}

CarPartsAssemblingShapesActivityLayer::CarPartsAssemblingShapesActivityLayer(const Url& uri)
    : CarPartsAssemblingActivityLayer(shapeCars, uri) {}

// --- whose turn it is

int CarPartsAssemblingActivityLayer::getCurrentSetIndex() const {
    return resumeIndex(cars_.CurrentSetIndexKey, cars_.setNumbers.size(), cars_.startSetIndex);
}

void CarPartsAssemblingActivityLayer::incrementIndex() const {
    // The index is read once, before the new one is stored, so the event names the set that was
    // played. After the last of the 48 vehicles, index 47, comes 0.
    const int index = getCurrentSetIndex(), next = (index + 1) % int(cars_.setNumbers.size());
    recordEvent(EventType::ActivityStart, filled("CarAssemblingActivity_set_{0}", cars_.setNumbers[index]));
    storeIndex(cars_.CurrentSetIndexKey, next);
    // A round ends where it began and not at 0: for the vehicles that is the step from index 8 to
    // 9, for the shape cars from 6 to 0.
    if (next == cars_.startSetIndex) recordEvent(EventType::ActivityStart, "CarAssemblingActivityCycleRestarted");
}

// --- the screen

void CarPartsAssemblingActivityLayer::loadView() {
    // A broken set is passed over, or every visit would end at it.
    if (!loadSet(filled(cars_.setFile, cars_.setNumbers[getCurrentSetIndex()]))) return incrementIndex();
    loadSetBackground(UsualBackground);
    // The flag waits unseen, 140 below the place its set gives, and showCompleteEffect lifts it by
    // the same distance.
    if (!vehicleSet.flag.empty())
        addPicture(contentNode, vehicleSet.flag, {vehicleSet.flagX, vehicleSet.flagY - FlagRise}, 1, "flag")
            ->setOpacity(0);
    const float middle = visibleSize.width / 2;
    loadVehicleParts({.slots = {{middle - SlotFromMiddle, TrayY}, {middle + SlotFromMiddle, TrayY}}},
                     {.color = Color3::White, .alpha = 0.5f});
    const bool isCar = vehicleSet.type == "car";  // a truck or a tractor has nothing to do with the C
    play(sequence(isCar ? sayLetter("c", "word_basics_car") : Action(), say("assembly_task")));
    scheduleHint();
}

void CarPartsAssemblingActivityLayer::scheduleHint() {
    // Dropping the old timer restarts the count. A part placed after 5 seconds puts the next hint
    // off to second 11.
    unschedule(HintTimer);
    every(HintSeconds, HintTimer, [this] { showHint(); });
}

void CarPartsAssemblingActivityLayer::showHint() {
    // The timer goes on when the thing is whole, but then there is nothing left to point at.
    if (trayParts.empty()) return;
    trayParts.front()->pulse();
    // The colours end at white, the one that loadView gave the shadows. The three steps take 4.5
    // seconds and so are over before the next hint at 6.
    for (Sprite* shadow : trayParts.front()->freeShadows())
        shadow->run(sequence(tintTo(TintSeconds, Color3::Black), tintTo(TintSeconds, Color3::Red),
                             tintTo(TintSeconds, Color3::White)));
}

// --- the end

void CarPartsAssemblingActivityLayer::onAssembled() {
    report(Moment::Complete);
    // Stored now and not with the reload, so a child who leaves during the drive doesn't get the
    // same set again.
    incrementIndex();
    // With a flag the effect begins at 1.5 seconds and the flag rises for 1; without one it begins
    // at 2.5. The vehicle sets off at 2.5 either way.
    after(node("flag") ? DepartureTime - FlagSeconds : DepartureTime, [this] { showCompleteEffect(); });
    after(NextSetTime, [this] { reloadPage(); });
}

void CarPartsAssemblingActivityLayer::showCompleteEffect() {
    Node* flag = node("flag");
    if (flag) {
        flag->setOpacity(255);
        // The flag hangs on contentNode and not on vehicleParent, so it stays when the vehicle
        // leaves.
        flag->run(moveBy(FlagSeconds, {0, FlagRise}));
    }
    for (DraggableSprite* part : draggableParts) part->animateDraggableSprite();

    const float lead = flag ? FlagSeconds : 0;
    // One screen width to the left, in 4 seconds with a flag and 3 without.
    const Action drive = moveBy(lead + DriveSeconds, {-visibleSize.width, 0});
    const Action bump = moveBy(0.5f, {0, bumpHeight()});
    const std::string sound = vehicleSet.finishSoundEffect.empty() ? "effect_car" : vehicleSet.finishSoundEffect;
    // The bumping has no end of its own; it goes on until the page is reloaded.
    vehicleParent->run(sequence(wait(lead), noise(sound), together(drive, forever(thereAndBack(bump)))));
}

// It bumps only when all its tyres do.
float CarPartsAssemblingActivityLayer::bumpHeight() const {
    // The last tyre decides: bounces of 4 and 5 give 15, while 4 and 0 give 0. A set without tyres
    // gives 0 as well, and the vehicle glides.
    float height = 0;
    for (const PartsList& part : vehicleSet.partsList) {
        if (!part.isTyre()) continue;
        if (part.bounceY == 0) return 0;
        height = 3 * part.bounceY;
    }
    return height;
}

void CarPartsAssemblingActivityLayer::navigateNextCallback() {
    // Reported before the reload, while vehicleSet still holds the set that is being skipped.
    report(Moment::Next);
    if (!isAssembled()) incrementIndex();  // a finished set has been counted
    reloadPage();
}

// --- reports

void CarPartsAssemblingActivityLayer::report(Moment moment) {
    // Going back isn't among these moments; it comes through reportBack.
    if (moment == Moment::Start) reportSet(EventType::ActivityStart, "pagein", "start");
    if (moment == Moment::Complete) reportSet(EventType::ActivityComplete, "pagecomplete", "complete");
    if (moment == Moment::Next) reportSet(EventType::ActivitySkip, "pageskip", "skip");
}

void CarPartsAssemblingActivityLayer::reportBack() {
    reportSet(EventType::ActivityCancelled, "pageout", "exit");
}

void CarPartsAssemblingActivityLayer::reportSet(EventType type, std::string_view event,
                                                std::string_view context) const {
    // A start is sent as "CarPartsAssemblingActivity_pagein", with the context "assembling_", the
    // name of the set and "_start".
    reportEvent(type, {{"event", filled("{0}_{1}", PageName, event)},
                       {"context", filled("assembling_{0}_{1}", vehicleSet.name, context)}});
}

}  // namespace WhApp::ActivityCommon
