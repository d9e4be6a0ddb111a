/*
 * Plays one endless sound at a time over its own scenery and steps round a list of them. loadView
 * reads the list from JSON into effectTypes, which keeps the order, and effects, which keeps the
 * data by type; currentEffectIndex points into the former. playBackgroundMusic shows whatever that
 * index names, and goRound moves the index and calls it again. The buttons must exist before the
 * first playBackgroundMusic, because it switches toggle on.
 */
#include "activities/music/BabyAmbientMusicActivityLayer.h"

#include "controls/dialogs/ToggleButton.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings ambientSettings{.name = "BabyAmbientMusicActivityLayer",
                                       .folder = "activities/baby_ambient_music/",
                                       .adId = "WHAdId_BabyAmbientMusicActivity_Top",
                                       .interstitialAdId = "WHAdId_BabyAmbientMusic_Interstitial"};
const GameRow<BabyAmbientMusicActivityLayer> row{ambientSettings.name};

const std::string SoundList = "json/activities/BabyAmbientMusic.json";
constexpr std::string_view asset_button_previous = "common/chrome/recording/play_previous.png",
                           asset_button_next = "common/chrome/recording/play_next.png",
                           asset_button_play = "common/chrome/recording/play_button.png",
                           asset_button_pause = "common/chrome/recording/pause.png";
constexpr int AnimationZ = 100, ButtonZ = 10000;
constexpr float SecondsPerFrame = 0.2f;

struct Animation {
    std::string_view frames;
    std::vector<int> opening, loop;
    float raised;  // share of the screen's height
};
// The keys are matched with "type" in the JSON list; a type without an entry here gets its
// background but no moving picture. The opening runs once, then the loop repeats: rain shows
// frames 1 to 5 in one second, then alternates 4 and 5. The river's 1, 2, 3, 2 returns through the
// middle frame, so it doesn't jump from 3 to 1.
const std::map<std::string, Animation> animations = {
    {"car", {"car/whitenoise_car_frame_{0}.png", {1, 2, 3, 4}, {1, 2, 3, 4}, 0}},
    {"river_stream", {"river_stream/river_stream_frame_{0}.png", {1, 2, 3, 2}, {1, 2, 3, 2}, -0.05f}},
    {"rain", {"rain/rain_frame_{0}.png", {1, 2, 3, 4, 5}, {4, 5}, 0.05f}}};

// Keeps the order of the JSON items, which becomes the order of the round.
std::vector<BabyAmbientMusicEffect> parseBabyAmbientMusicActivityJson(const JsonDictionary& json) {
    std::vector<BabyAmbientMusicEffect> effects;
    for (const JsonDictionary& item : json.getItems("effectTypes")) {
        effects.push_back({item.getItemStringValue("type"), item.getItemStringValue("background"),
                           item.getItemStringValue("bgMusic")});
    }
    return effects;
}

}  // namespace

BabyAmbientMusicActivityLayer::BabyAmbientMusicActivityLayer(const Url& uri) : ActivityLayer(ambientSettings, uri) {}

void BabyAmbientMusicActivityLayer::loadView() {
    const auto list =
        DataController::getInstance()->Request({.localPath = SoundList}, parseBabyAmbientMusicActivityJson);
    // An empty list must stop here: playBackgroundMusic takes the first entry unasked, and goRound
    // divides by the count. No button has been built yet, so neither can be reached afterwards.
    if (!list || list->empty()) return giveUp(SoundList + " has no sounds");
    for (const BabyAmbientMusicEffect& effect : *list) {
        // A type listed twice gets two places in the round, both with the later item's data, since
        // the map holds one effect per type.
        effectTypes.push_back(effect.type);
        effects[effect.type] = effect;
    }
    loadChromeElements();
    playBackgroundMusic();
    run(say("ambient_tap_an_arrow"));
}

// The buttons lie on the layer, where they outlast each scenery.
void BabyAmbientMusicActivityLayer::loadChromeElements() {
    Sprite* previous = addPicture(this, asset_button_previous, onScreen(0, 0.5f), ButtonZ);
    nudge(previous, 1, 0);
    onTap(previous, [this] { goRound(-1, "BabyAmbientMusicPreviousButtonClicked"); }, {.when = Tap::ReleasedAnywhere});

    Sprite* next = addPicture(this, asset_button_next, onScreen(1, 0.5f), ButtonZ);
    nudge(next, -1, 0);
    onTap(next, [this] { goRound(1, "BabyAmbientMusicNextButtonClicked"); }, {.when = Tap::ReleasedAnywhere});

    toggle = ToggleButton::create(
        asset_button_play, asset_button_pause, [this](ToggleButton*, Press) { playToggleButtonClicked(); }, false);
    DomUtils::setSelector(toggle, "toggleButtonPlay");
    toggle->setPosition(onScreen(0.5f, 0));
    nudge(toggle, 0, 0.5f);
    add(toggle, ButtonZ);
}

void BabyAmbientMusicActivityLayer::playBackgroundMusic() {
    // The lookup finds an entry for whatever effectTypes names, because loadView fills both
    // together.
    const BabyAmbientMusicEffect& effect = effects[effectTypes[std::size_t(currentEffectIndex)]];
    DomUtils::setSelector(newScreen(effect.background), "backgroundSprite");
    AudioManager::getInstance()->playBackgroundMusicFromFile(effect.bgMusic, 1, true);
    loadBgAnimation(effect.type);
    // After a pause, an arrow starts the next sound at once, so the button has to go back to its
    // pressed state.
    toggle->toggleOn();
}

void BabyAmbientMusicActivityLayer::loadBgAnimation(const std::string& type) {
    if (!animations.contains(type)) return;
    const Animation& animation = animations.at(type);
    // The path still holds {0} here: filled puts in 1 for the first picture, and film puts in the
    // frame numbers.
    const std::string frames = asset(animation.frames);
    Sprite* picture =
        addPicture(contentNode, filled(frames, 1), onScreen(0.5f, animation.raised), AnimationZ, "animatingBgObject");
    nudge(picture, 0, 0.5f);
    picture->run(sequence(film(frames, animation.opening, SecondsPerFrame),
                          forever(film(frames, animation.loop, SecondsPerFrame))));
}

// --- the buttons

void BabyAmbientMusicActivityLayer::goRound(int steps, const std::string& event) {
    const int count = int(effectTypes.size());
    // Adding count first keeps the left side of % from going negative: with three sounds, a step
    // of -1 from index 0 gives (0 + 3 - 1) % 3 = 2, the last one.
    currentEffectIndex = (currentEffectIndex + count + steps) % count;
    AudioManager::getInstance()->stopAllBackgroundAudio();
    playBackgroundMusic();
    recordEvent(EventType::ActivityStart, event);
}

void BabyAmbientMusicActivityLayer::playToggleButtonClicked() {
    // The state is read as it stands after the press: pressed now means that the music is to go
    // on.
    const bool isResumed = toggle->isPressed();
    AudioManager* manager = AudioManager::getInstance();
    isResumed ? manager->resumeAllBackgroundAudio() : manager->pauseAllBackgroundAudio();
    recordEvent(EventType::ActivityStart,
                isResumed ? "BabyAmbientMusicResumeButtonClicked" : "BabyAmbientMusicPauseButtonClicked");
}

void BabyAmbientMusicActivityLayer::report(Moment moment) {
    if (moment == Moment::Start) recordEvent(EventType::ActivityStart, "BabyAmbientMusicActivityStart");
}

}  // namespace WhApp::ActivityCommon
