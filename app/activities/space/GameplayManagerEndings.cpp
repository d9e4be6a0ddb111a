// How a flight ends: the planet comes near and is introduced, or the last life is lost.
#include "activities/space/GameplayManager.h"
#include "activities/space/SpaceActivityScene.h"
#include "controls/dialogs/WhLabel.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* WelcomeFile = "json/activities/space_activity/spaceactivity_solar_planets_welcome_message.json";
constexpr float MessageWidth = 250, SecondsPerAudioPart = 2, FlyoutMargin = 10;
constexpr Color4 MessageOutline{0x14, 0, 0x2a, 255};  // for pale planets
// Indexed by the number of flights made before, so the order matters.
constexpr EventType NumberedFlights[] = {
    EventType::SpaceActivityPlanetComplete_1, EventType::SpaceActivityPlanetComplete_2,
    EventType::SpaceActivityPlanetComplete_3, EventType::SpaceActivityPlanetComplete_4,
    EventType::SpaceActivityPlanetComplete_5};

struct PlanetWelcomeMessageSchema {
    std::string planetId, message;
    std::string audioIdFormat;  // "{0}" is the part, from 1
    int audioParts;
};

std::vector<PlanetWelcomeMessageSchema> parseWelcomeMessagesSchema(const JsonDictionary& json) {
    std::vector<PlanetWelcomeMessageSchema> messages;
    // An entry without audioParts counts as having one part.
    for (const JsonDictionary& item : json.getItems("data"))
        messages.push_back({item.getItemStringValue("planetId"), item.getItemStringValue("message"),
                            item.getItemStringValue("audioIdFormat"), item.getItemIntValue("audioParts", 1)});
    return messages;
}

// The returned function keeps its own copy of the message, because it runs later, at a touch.
std::function<void()> backToPlanets(std::string message) {
    return [message] { SpaceActivityEvent::raiseGameLoad({SpaceActivityEventArgs::PlanetSelection, message}); };
}

}  // namespace

// The part both endings share, to be called once in a flight, since cockpit_ must not be null. The
// timers stop first, so that no tick reaches for the widgets being removed. The health bar is a
// child of the cockpit, so its pointer is cleared as well. StarsKey is left running for the
// arrival.
void GameplayManager::endFlight() {
    unscheduleTicks();
    std::exchange(cockpit_, nullptr)->remove();
    healthBar_ = nullptr;
    // Clears the lanes at once: each obstacle goes back above the screen, and with its tick
    // stopped it doesn't come down again.
    for (ObstacleObject* obstacle : obstacles_) disableObstacle(obstacle);
    gameplayState_ = false;
}

// --- the arrival

void GameplayManager::onGameplayTimeOver() {
    endFlight();
    AudioManager::getInstance()->stopAllAudio();
    bringInDestinationPlanet();
    // The second number is a wait after the first. The message comes a second before the planet
    // ends its eight-second approach, and the button eight seconds after the message.
    run(script({{7, [this] { showWelcomeMessage(); }}, {8, [this] { showFinalButton(); }}}));
}

void GameplayManager::bringInDestinationPlanet() {
    Sprite* planet = addPicture(this, filled("SpaceActivity/planets/{0}_big.png", destinationPlanet_),
                                onScreen(0.5f, 1), Space, "destination_planet");
    nudge(planet, 0, 0.5f);
    planet->setScale(0.7f);
    planet->run(moveTo(8, Utilities::getWinCenter()));
    playSound("SpaceActivity/chrome/planet_approaching_2.mp3");

    Sprite* welcome = addPicture(this, filled("SpaceActivity/welcome_messages/welcome_{0}.png", destinationPlanet_),
                                 onScreen(0, 1) - Point{0, 36});
    nudge(welcome, -1, -1);
    // Slides in from beyond the left edge, by one and a half times its own width.
    welcome->run(moveBy(2, shareOf(welcome, 1.5f, 0)));
}

void GameplayManager::showWelcomeMessage() {
    const auto messages = SpaceActivityBase::loadList(WelcomeFile, parseWelcomeMessagesSchema);
    const auto welcome = std::ranges::find(messages, destinationPlanet_, &PlanetWelcomeMessageSchema::planetId);
    // A planet without an entry gets no text and no voice. The final button still comes, as the
    // script calls it separately.
    if (welcome == messages.end()) return;

    Label* text = WhLabel::createTextLabelWithDimensions(welcome->message, 12, {MessageWidth, 0});
    text->setOutline(MessageOutline, 1.5f);
    // Starts a full message width left of the screen, so none of it shows before it slides to the
    // middle.
    text->setPosition(onScreen(0, 0.5f) - Point{MessageWidth, 0});
    text->run(moveTo(0.3f, onScreen(0.5f, 0.5f)));
    add(text, ControlsZ);

    std::vector<std::string> parts;
    // With audioParts 3 the format is filled with 1, 2 and 3, giving three recordings to be spoken
    // in turn.
    for (int part = 1; part <= welcome->audioParts; ++part) parts.push_back(filled(welcome->audioIdFormat, part));
    run(sayInTurn(parts, SecondsPerAudioPart));
}

void GameplayManager::showFinalButton() {
    constexpr std::string_view Image = SpaceActivityAssetStore::PlanetsButton;
    // The stars have kept moving through the arrival and stand still from here, when there is
    // nothing left but to go back.
    unschedule(StarsKey);
    Sprite* picture = Utilities::createSprite(Image);
    picture->run(forever(pulse(0.5f, 1.2f)));
    div* button = createButton(picture, backToPlanets("Game finished. Used reached destination planet."));
    button->setPosition(SpaceActivityBase::inRightCorner(Image));
    add(button, ControlsZ);
    playSound("space_activity_fly_again");
}

// --- out of lives

void GameplayManager::onUserOutOfLives() {
    endFlight();
    // Without an arrival to watch, the stars stop together with the flight.
    unschedule(StarsKey);
    displayGameoverFlyout();
    playSound("space_activity_try_again");
}

void GameplayManager::displayGameoverFlyout() {
    // Title and button are children of the flyout and placed by shares of its size, the title near
    // its top edge and the button near its bottom edge.
    Sprite* flyout = addPictureInCenter(this, "SpaceActivity/flyout/gameover_background.png", ControlsZ);
    Sprite* title = addPicture(flyout, "SpaceActivity/flyout/gameover_title.png",
                               shareOf(flyout, 0.5f, 1) - Point{0, FlyoutMargin});
    nudge(title, 0, -0.5f);
    title->run(forever(sequence(fadeIn(0.5f), fadeOut(0.5f))));

    Sprite* button = SpaceActivityBase::createTouchable(
        SpaceActivityAssetStore::PlanetsButton, shareOf(flyout, 0.5f, 0) + Point{0, FlyoutMargin},
        backToPlanets("User out of lives. Sending back to planet selection layer."));
    nudge(button, 0, 0.5f);
    button->run(forever(pulse(0.5f, 1.1f)));
    flyout->add(button);
}

// Every flight is reported, however it ended.
void GameplayManager::leave() {
    const auto report = [](const std::string& name) {
        Instrumentation::getInstance()->logEventWithName(EventType::ActivityComplete, name);
    };
    // The count before this flight serves as the index. The third flight finds 2 and reports
    // SpaceActivityPlanetComplete_3. The sixth finds 5, which is past the list, and reports just
    // its planet.
    const int flight = SpaceActivityScene::nPlanetsVisited++;
    if (flight < std::ssize(NumberedFlights)) report(InstEvent::GetStringFromInstType(NumberedFlights[flight]));
    report(filled("SpaceActivity_{0}", Utilities::getCanonicalName("solar_planet", destinationPlanet_)));
    Node::leave();
}

}  // namespace WhApp::ActivityCommon
