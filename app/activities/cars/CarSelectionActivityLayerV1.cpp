/*
 * Shows the cars one at a time on a platform and opens the race with the one that is tapped.
 * `current` is the index of the car on the platform, and `locationOf` derives every car's place
 * from it. `roll` changes `current` by one and sends the two cars concerned to their new places;
 * the rest stay where they are, since their side does not change.
 */
#include "activities/cars/CarSelectionActivityLayerV1.h"

#include "activities/cars/RoadObjects.h"
#include "common/Navigator.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings selectionSettings{.name = "CarSelectionActivityLayerV1",
                                         .adId = "WHAdId_CarSelectionActivity_Top",
                                         .interstitialAdId = "WHAdId_CarSelectionActivity_Interstitial",
                                         .reports = Reports::None,
                                         .color = Color3::Black};
const GameRow<CarSelectionActivityLayerV1> row{selectionSettings.name};

// The race reads this value back as `params_carType`.
constexpr std::string_view GameUri =
    "appprotocol://page?id=ActivityPage&name=CarRacingActivityLayerV1&params={carType={0}}";
constexpr float PlatformBelowMiddle = 90, OffScreen = 200, RollSeconds = 1;
constexpr float ArrowBarHeight = 80, ArrowBarInset = 75, ArrowScale = 0.8f;
constexpr int CarZ = 2, ArrowZ = 3, RollTag = 1;

}  // namespace

CarSelectionActivityLayerV1::CarSelectionActivityLayerV1(const Url& uri) : ActivityLayer(selectionSettings, uri) {}

// Only a way to the race: the visit is neither counted nor reported.
void CarSelectionActivityLayerV1::enterPage() {
    add(Utilities::createActivityNavigationMenu([] { Navigator::navigateBack(); }, {}), Topmost);
}

void CarSelectionActivityLayerV1::loadView() {
    loadBackground(racePicture("selection_screen.png"));
    createCars();
    loadNavigationMenu();
    playSound("car_selection_greeting");
}

void CarSelectionActivityLayerV1::createCars() {
    for (const CarKind& kind : SelectableCars) {
        Car* car = make<Car>(kind);
        car->setScale(1);
        DomUtils::setSelector(car, "car");
        // The address is made now and kept by the handler, so it does not depend on the loop's
        // `kind` later.
        car->onClick([uri = Utilities::format(GameUri, kind.carType)] { Navigator::navigateToUri(uri); });
        contentNode->add(car, CarZ);
        cars.push_back(car);
    }
    // Shuffled before the places are given out, because a car's index decides its place and its
    // turn.
    std::ranges::shuffle(cars, rng());
    for (int i = 0; i < std::ssize(cars); ++i) cars[i]->setPosition(locationOf(i));
}

void CarSelectionActivityLayerV1::loadNavigationMenu() {
    div* bar = div::create({visibleSize.width - 2 * ArrowBarInset, ArrowBarHeight});
    bar->setPosition(visibleSize.width / 2, ArrowBarHeight / 2);
    contentNode->add(bar, ArrowZ);
    div* back = createButton(Utilities::createSprite(racePicture("back_arrow.png")), [this] { roll(-1); });
    div* next = createButton(Utilities::createSprite(racePicture("next_arrow.png")), [this] { roll(1); });
    bar->addChildToLeft(back);
    bar->addChildToRight(next);
    for (div* arrow : {back, next}) arrow->setScale(ArrowScale);
}

// Those still to come wait on the left, those that were shown on the right.
Point CarSelectionActivityLayerV1::locationOf(int car) const {
    const Point platform = visibleSize.center() - Point{0, PlatformBelowMiddle};
    if (car == current) return platform;
    // With `current` at 1, car 0 waits on the right and cars 2 to 4 on the left, each 200 points
    // beyond the edge.
    return {car > current ? -OffScreen : visibleSize.width + OffScreen, platform.y};
}

void CarSelectionActivityLayerV1::roll(int step) {
    // There is no way round: at the first and the last car the arrow that leads further does
    // nothing.
    if (current + step < 0 || current + step >= std::ssize(cars)) return;
    current += step;
    for (int car : {current - step, current}) {
        // On quick presses a car may still be rolling. Its old move is dropped so that two moves
        // do not pull at it.
        cars[car]->stopActions(RollTag);
        cars[car]->run(moveTo(RollSeconds, locationOf(car)), RollTag);
    }
}

}  // namespace WhApp::ActivityCommon
