/*
 * Lets the child choose one of three characters, or picks one at random when the time is up, and
 * shows it being dressed. A tap and the timeout both end in onCharacterSelection, which clears the
 * choices and starts a script on a copy of the chosen picture. The script calls back into the
 * layer to bring the suit, swap in the suited figure and raise the event that loads the next
 * screen. chosenType_ carries the choice through to that event.
 */
#include "activities/space/GameIntroLayer.h"

#include "common/Navigator.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

// The type is part of the picture names and selectors, and goes out with the final event. The
// offset is measured from the middle of the screen.
struct CharacterDataSchema {
    std::string_view type;
    Point fromCenter;
};
constexpr CharacterDataSchema Characters[] = {{"boy", {-70, -85}}, {"cat", {0, -80}}, {"girl", {70, -85}}};

constexpr std::string_view TimeoutKey = "character_select_timeout";
constexpr float SecondsToChoose = 7, SwapSeconds = 0.2f;
constexpr float ChosenScale = 1.8f, SuitedScale = 1.5f;

}  // namespace

void GameIntroLayer::loadView() {
    Instrumentation::getInstance()->logEventWithName(EventType::ActivityStart,
                                                     InstEvent::GetStringFromInstType(EventType::SpaceActivityStart));
    addPicture(this, SpaceActivityAssetStore::BackgroundSpaceWithStarsWithGradient, Utilities::getWinCenter());
    populateSpaceActivityTitle();
    populatePlanetEarth();
    populateCharacters();
    populateHomeNavigationBtn();
}

void GameIntroLayer::populateSpaceActivityTitle() {
    title_ = addPicture(this, "SpaceActivity/extra_assets/space_massion_title.png", onScreen(0.5f, 1) - Point{0, 60}, 0,
                        "SpaceActivityTitle");
    nudge(title_, 0, -0.5f);
    letAppear(title_, 1);
}

void GameIntroLayer::populatePlanetEarth() {
    Sprite* earth = addPicture(this, SpaceActivityAssetStore::Earth, onScreen(0.5f, 0) + Point{0, 10});
    nudge(earth, 0, -0.5f);
    earth->run(moveBy(1, {0, 70}));
    playSound("SpaceActivity/chrome/planet_entry_1.mp3");
}

void GameIntroLayer::populateCharacters() {
    for (const auto& [type, fromCenter] : Characters) {
        // The size before the push is the character's place in both Characters and characters_, so
        // one index serves for both. It is captured by value for the later tap.
        const std::size_t index = characters_.size();
        Sprite* character =
            createTouchable(filled("SpaceActivity/characters/character_{0}.png", type),
                            Utilities::getWinCenter() + fromCenter, [this, index] { onCharacterSelection(index); });
        DomUtils::setSelector(character, filled("character_{0}", type));
        // The delay is also the length of the fade. The boy waits 1 second, the cat 1.2 and the
        // girl 1.4, so they are fully visible after 2, 2.4 and 2.8 seconds.
        const float delay = 1 + 0.2f * float(index);
        character->setOpacity(0);
        // The endless pulse has to be last, since nothing after it in the sequence would get its
        // turn.
        character->run(sequence(wait(delay), fadeIn(delay), forever(pulse(0.5f, 1.05f))));
        add(character);
        characters_.push_back(character);
    }
    speak("space_activity_choose_astronaut");
    // The seven seconds run from the loading of the screen, fades included, which leaves about 4.2
    // seconds once the girl is fully visible.
    once(SecondsToChoose, TimeoutKey, [this] { selectDefaultCharacterAfterTimeout(); });
}

void GameIntroLayer::populateHomeNavigationBtn() {
    constexpr std::string_view Image = "SpaceActivity/buttons/game_exit_button.png";
    add(createTouchable(Image, inLeftCorner(Image), Navigator::navigateToHome, SpriteTouchEffect::Jelly));
}

// --- suiting up

void GameIntroLayer::selectDefaultCharacterAfterTimeout() {
    // Takes the same way as a tap, so a random choice gets the same sound and dressing.
    onCharacterSelection(randomBelow(std::ssize(Characters)));
}

void GameIntroLayer::onCharacterSelection(std::size_t index) {
    // After a tap the timeout must not choose again: characters_ is empty by then, and the index
    // below would be out of range.
    unschedule(TimeoutKey);
    playSound("SpaceActivity/chrome/character_selection_3.mp3");
    chosenType_ = Characters[index].type;
    // A quick tap can come while the title is still appearing. Stopping that first keeps two fades
    // from working on it at once.
    title_->stopActions();
    title_->run(fadeOut(0.1f));
    Sprite* replica = addPicture(this, filled("SpaceActivity/characters/character_{0}_selected.png", chosenType_),
                                 characters_[index]->position(), 0, "chosen_character_replica");
    replica->run(getCharacterAnimationActionSequence());
    dressingRoom_ = {replica};
    // The replica has taken its position from characters_ above, so the choices can go now. The
    // member is emptied before the pictures are removed.
    for (Sprite* character : std::exchange(characters_, {})) character->remove();
}

Action GameIntroLayer::getCharacterAnimationActionSequence() {
    return script({{0, together(moveTo(0.5f, Utilities::getWinCenter()), scaleTo(0.5f, ChosenScale))},
                   {0, [this] { startWearSpacesuitAnimation(); }},
                   {0.7f, fadeOut(SwapSeconds)},
                   {1, [this] { showOriginalCharacterWithSpaceSuit(); }},
                   {0.5f, [this] { onPlayButtonTouch(); }}});
}

// The lower half starts 100 below the screen and the upper half 100 above it. They stop 26 below
// and 50 above the centre, to close over the character. Both join dressingRoom_, to be faded out
// later.
void GameIntroLayer::startWearSpacesuitAnimation() {
    const auto flyIn = [this](std::string_view image, std::string_view selector, Point from, float aboveCenter) {
        Sprite* half = addPicture(this, image, from, 0, selector);
        half->run(moveTo(1, Utilities::getWinCenter() + Point{0, aboveCenter}));
        dressingRoom_.push_back(half);
    };
    constexpr Point OffScreen{0, 100};
    flyIn("SpaceActivity/characters/character_spacesuit_body.png", "spacesuit_body_lower_part",
          onScreen(0.5f, 0) - OffScreen, -26);
    flyIn("SpaceActivity/characters/character_spacesuit_head.png", "spacesuit_body_upper_part",
          onScreen(0.5f, 1) + OffScreen, 50);
}

void GameIntroLayer::showOriginalCharacterWithSpaceSuit() {
    // The halves fade out in the same time as the suited figure fades in, in the same place, so
    // one seems to turn into the other.
    for (Sprite* sprite : dressingRoom_) sprite->run(fadeOut(SwapSeconds));
    Sprite* astronaut = addPicture(this, filled("SpaceActivity/characters/character_spacesuit_{0}.png", chosenType_),
                                   Utilities::getWinCenter());
    astronaut->setScale(SuitedScale);
    astronaut->setOpacity(0);
    astronaut->run(together(fadeIn(SwapSeconds), pulse(0.5f, SuitedScale)));
}

// Called by the script half a second after the suited figure appears, without a touch.
void GameIntroLayer::onPlayButtonTouch() {
    AudioManager::getInstance()->stopAllSoundEffects();
    SpaceActivityEvent::raiseGameLoad({SpaceActivityEventArgs::SpaceshipAssembly,
                                       "Game intro layer complete. User clicked on game play button",
                                       {{"ActiveCharacterType", chosenType_}}});
}

}  // namespace WhApp::ActivityCommon
