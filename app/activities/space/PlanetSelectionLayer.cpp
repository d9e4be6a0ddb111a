/*
 * Shows the planets behind the ship's window frame and starts a flight to the one tapped. The
 * planets are read from a JSON list, each as a button that hands its id to OnPlanetSelection,
 * which raises the event that loads the flight. The panel below holds the home button and three
 * controls that are there to play with: they toggle between two pictures and touch nothing else
 * here.
 */
#include "activities/space/PlanetSelectionLayer.h"

#include "activities/kit/LeadBack.h"
#include "activities/space/ToggleSprite.h"
#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* PlanetsFile = "json/activities/space_activity/space_activity_solar_planets_metadata.json";
// The sun comes in the same list as the planets but is no destination: it turns where they pulse,
// and a tap on it is ignored.
constexpr std::string_view Sun = "solar_star_sun";

struct PlanetDataSchema {
    std::string objectId, imageUri;
    Point position;  // on a screen 568 wide
};

std::vector<PlanetDataSchema> parsePlanetPositionsSchema(const JsonDictionary& json) {
    std::vector<PlanetDataSchema> planets;
    for (const JsonDictionary& item : json.getItems("objectList"))
        planets.push_back({item.getItemStringValue("objectId"), item.getItemStringValue("imageUri"),
                           Point{item.getItemFloatValue("x"), item.getItemFloatValue("y")}});
    return planets;
}

std::string panelImage(std::string_view name) {
    return filled("SpaceActivity/panel/spaceship_panel_{0}.png", name);
}

}  // namespace

void PlanetSelectionLayer::loadView() {
    const Point center = Utilities::getWinCenter();
    addPicture(addPicture(this, SpaceActivityAssetStore::Sky, center), SpaceActivityAssetStore::Stars, center);
    addPicture(this, "SpaceActivity/planets/solar_planets_orbit_4x3.png", center);
    populatePlanets();
    // Added after the planets, so that the frame covers them where they overlap.
    addPicture(this, panelImage(Utilities::isAspect4by3() ? "frame_4x3" : "frame"), center);
    createSpaceshipPanel();
    AudioManager::getInstance()->playBackgroundMusic("SpaceActivity/background/background_gameplay_2.mp3", 1, true);
    speak("space_activity_choose_planet");
}

void PlanetSelectionLayer::populatePlanets() {
    const auto records = loadList(PlanetsFile, parsePlanetPositionsSchema);
    // An empty or unusable list would leave a screen with nothing to choose, so the child is taken
    // back. The loop below then has nothing to do.
    if (records.empty()) leadBack(this, "there is nowhere to fly");
    for (const PlanetDataSchema& record : records) {
        Sprite* planet = createTouchable(record.imageUri, shifted(record.position),
                                         [id = record.objectId] { OnPlanetSelection(id); });
        DomUtils::setSelector(planet, record.objectId);
        // The sun turns 10 degrees in each half second, a full round in 18 seconds.
        planet->run(forever(record.objectId == Sun ? rotateBy(0.5f, 10) : pulse(0.5f, 1.1f)));
        add(planet);
    }
}

void PlanetSelectionLayer::createSpaceshipPanel() {
    Sprite* panel = addPicture(this, "SpaceActivity/panel/spaceship_panel.png", onScreen(0.5f, 0));
    nudge(panel, 0, 0.5f);
    const Size size = panel->contentSize();
    // The strip for the controls covers three quarters of the panel, almost centred. On a panel
    // 400 wide it runs from 152 left of the middle to 148 right of it, and is divided into three
    // cells.
    const Rect strip{onScreen(0.5f, 0) - shareOf(panel, 0.38f, 0), Size{0.75f * size.width, size.height}};
    const std::vector<Point> cells = LayoutHelper::getLocationsInGrid(strip, LayoutGrid::Regular, 1, 3).cells;
    add(createActivityHomeNavButton(cells[0], "Coming from Planet selection layer. User clicked on Home button."));

    // The controls are added to the layer and not to the panel, which is why the cells are worked
    // out in screen positions.
    const auto mount = [this](Node* control, Point at) {
        control->setPosition(at);
        add(control);
    };
    Node* lever = make<TapToggleSprite>(panelImage("handle_up"), panelImage("handle_down"));
    DomUtils::setSelector(lever, "panel_board_handle");
    mount(lever, cells[1]);
    // Two controls share the third cell, one a quarter of the panel's height below its point and
    // one as far above.
    const Point halfRow = shareOf(panel, 0, 0.25f);
    mount(make<TapToggleSprite>(panelImage("analog_board_1"), panelImage("analog_board_2")), cells[2] - halfRow);
    mount(make<ToggleSprite>(panelImage("sidebutton_on"), panelImage("sidebutton_off"), 0.5f), cells[2] + halfRow);
}

void PlanetSelectionLayer::OnPlanetSelection(const std::string& objectId) {
    // Left before the sound and the music are touched, so that a tap on the sun changes nothing.
    if (objectId == Sun) return;
    playSound("SpaceActivity/chrome/selection_1.mp3");
    AudioManager::getInstance()->stopAllBackgroundAudio();
    // GameplayLayer reads the id under this same key. The flight then uses it to find the planet's
    // pictures and its welcome message, so it has to match their names.
    SpaceActivityEvent::raiseGameLoad({SpaceActivityEventArgs::Gameplay,
                                       "User selected planet. Start main gameplay",
                                       {{SpaceActivityEvent::DestinationPlanet, objectId}}});
}

}  // namespace WhApp::ActivityCommon
