/*
 * Plays a feeding game in turns, one for each colour in Tints. Each turn sets wantedColour and
 * remainingCount before it builds the screen, because the tints and the spoken request are made
 * from them. onChilliDropped judges the drops, and chilliTouchEnabled is true only from the end of
 * the opening script to the last chilli eaten. That chilli sets off the goodbye, the flight out
 * and nextTurn, which begins another colour or completes the activity.
 */
#include "activities/tales/ParrotActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings parrotSettings{.name = "ParrotActivityLayer",
                                      .folder = "activities/parrot_activity/",
                                      .usesAssetPack = true,
                                      .reports = Reports::ActivityByName,
                                      .replay = LoneReplay};
const GameRow<ParrotActivityLayer> row{parrotSettings.name};

constexpr const char* SceneFile = "json/activities/parrot_activity/parrotActivityScene.json";
// A key is at once the scene object's name, the dragged chilli's selector and the end of the
// request's sound name, so these have to change together.
const std::map<std::string, std::string_view> Tints = {
    {"chilli_red", "f13f1c"}, {"chilli_yellow", "f6f245"}, {"chilli_green", "2aca04"}};
constexpr std::string_view StalkTint = "4cc527";

constexpr Point AwayFromPerch{250, 10};
constexpr float SecondsPerFrame = 0.07f, SecondsPerWingFrame = 1.f / 14;
constexpr std::string_view FlyInFrames = "parrot_in/parrot_in_{0}.png";
// Coming, it beats its wings, lands, and talks; going, it turns round and beats them again.
constexpr int LastWingFrame = 7, FirstTalkingFrame = 26, LastFlyInFrame = 30;
constexpr int FirstTurnedFrame = 15, LastFlyOutFrame = 21;
constexpr float FlyInSeconds = 3, TalkingTime = 5.82f, FlyOutSeconds = 2;
// A beat is 7 frames at 14 a second, half a second. Six beats fill the 3 seconds of FlyInSeconds,
// and four fill the 2 of FlyOutSeconds.
constexpr int WingBeatsIn = 6, WingBeatsOut = 4;

// The parrot, and what lies over it while it holds a chilli. They fly off together.
constexpr struct {
    std::string_view selector, frames;
} Flyers[] = {{"parrot", "parrot_out/parrot_out_{0}.png"},
              {"parrot_beak", "beak/beak_{0}.png"},
              {"parrot_chilli", "chili/chili_{0}.png"},
              {"parrot_chilli_top", "chili_top/chili_top_{0}.png"}};

}  // namespace

ParrotActivityLayer::ParrotActivityLayer(const Url& uri) : ActivityLayer(parrotSettings, uri) {}

void ParrotActivityLayer::loadView() {
    // Later code looks these up without a null check, so nothing starts unless the load succeeds.
    if (!loadScene(SceneFile, {"parrot", "parrot_beak", "parrot_chilli", "parrot_chilli_top", "parrot_ring_2"})) return;
    for (const auto& [colour, tint] : Tints) colourOrder.push_back(colour);
    std::ranges::shuffle(colourOrder, rng());
    addPictureInCenter(this, assetPackRoot + sceneData->bgImageSrc, 1, "bgSprite");  // behind all that is on the screen
    loadSceneAndStartGamePlay();
    narrate();
    preloadFilm(asset(FlyInFrames), 1, LastFlyInFrame);
    for (const auto& flyer : Flyers) preloadFilm(asset(flyer.frames), 1, LastFlyOutFrame);
}

// --- the parrot comes

void ParrotActivityLayer::loadSceneAndStartGamePlay() {
    // Turns count from 1, hence the step back. The colour is needed before placeObjects, for
    // dressUp tints the parrot's own chilli with it.
    wantedColour = colourOrder[currentTurn - 1];
    remainingCount = 1 + randomBelow(2);
    clearScreen();
    placeObjects([this](Sprite* picture, const SceneObjectDataSchema& object) { dressUp(picture, object); });
    parrotFlyInAnimation();
    const auto enableTouchsForChilli = [this] { chilliTouchEnabled = true; };
    // Alone, for a chilli that comes too early has made it speak already.
    play(script({{5, say("parrot_activity_intro")}, {3, say(request())}, {0, enableTouchsForChilli}}));
}

void ParrotActivityLayer::dressUp(Sprite* picture, const SceneObjectDataSchema& object) {
    if (object.objectId == "parrot_chilli") picture->setColor(Utilities::parseHexColor(Tints.at(wantedColour)));
    if (object.objectId == "parrot_chilli_top") picture->setColor(Utilities::parseHexColor(StalkTint));
    if (object.objectId != "chilli_body_white") return;

    // A body whose name isn't in Tints stays as it is and is never accepted, since wantedColour is
    // one of the keys.
    if (Tints.contains(object.name)) picture->setColor(Utilities::parseHexColor(Tints.at(object.name)));
    addPictureInCenter(picture, asset("chilli_top_white.png"))->setColor(Utilities::parseHexColor(StalkTint));
    DomUtils::setSelector(picture, object.name);
    onDrag(picture, {.dropped = [this, picture](const Touch&) { return onChilliDropped(picture); }});
}

// The perch is where the scene has put the parrot, so it is read before the parrot is moved away.
// Landing runs 26 frames of 0.07 seconds, from 3 to 4.82, and the talking frames follow a second
// later.
void ParrotActivityLayer::parrotFlyInAnimation() {
    Sprite* parrot = sprite("parrot");
    const Point perch = parrot->position();
    const std::string frames = asset(FlyInFrames);
    parrot->setPosition(perch + AwayFromPerch);
    const Action wings = film(frames, 1, LastWingFrame, SecondsPerWingFrame, WingBeatsIn);
    parrot->run(timeline({{0, together(moveTo(FlyInSeconds, perch), scaleTo(FlyInSeconds, 1), wings)},
                          {FlyInSeconds, film(frames, 1, FirstTalkingFrame, SecondsPerFrame)},
                          {TalkingTime, film(frames, FirstTalkingFrame, LastFlyInFrame, SecondsPerFrame)}}));
}

std::string ParrotActivityLayer::request() const {
    return filled("parrot_activity_want_{0}_{1}", remainingCount, wantedColour);
}

// --- feeding

bool ParrotActivityLayer::onChilliDropped(Sprite* chilli) {
    // A wrong colour is refused wherever it falls, and the parrot asks again for what is still
    // missing. At a count of 0 it keeps silent, for it is leaving.
    if (!chilliTouchEnabled || DomUtils::getSelector(chilli) != wantedColour) {
        if (remainingCount > 0) speak(request());
        return false;
    }
    if (!overlaps(chilli, node("parrot_ring_2"))) return false;

    chilli->remove();
    // Shows the beak and the chilli over the parrot, and sets all four to the first frame of the
    // films they fly off with.
    for (const auto& flyer : Flyers) {
        sprite(flyer.selector)->setOpacity(255);
        sprite(flyer.selector)->setTexture(asset(flyer.frames, 1));
    }
    speak("parrot_activity_thank_you");
    if (--remainingCount == 0) onReqChilliesEaten();
    return true;
}

// --- the parrot goes

void ParrotActivityLayer::onReqChilliesEaten() {
    chilliTouchEnabled = false;
    // The flight out takes 21 frames of 0.07 seconds and then 2 seconds, about 3.5 in all, so it
    // ends before nextTurn clears the screen.
    play(script(
        {{1, say("parrot_activity_bye_bye")}, {0, [this] { parrotFlyOutAnimation(); }}, {5, [this] { nextTurn(); }}}));
}

void ParrotActivityLayer::parrotFlyOutAnimation() {
    Sprite* parrot = sprite("parrot");
    // Worked out once from the parrot's place, so that all four end at the same point.
    const Action away = together(moveTo(FlyOutSeconds, parrot->position() + AwayFromPerch), scaleTo(FlyOutSeconds, 0));
    for (const auto& flyer : Flyers) {
        const std::string frames = asset(flyer.frames);
        const Action wings = flyer.selector == "parrot"
                                 ? film(frames, FirstTurnedFrame, LastFlyOutFrame, SecondsPerWingFrame, WingBeatsOut)
                                 : Action();
        sprite(flyer.selector)->run(sequence(film(frames, 1, LastFlyOutFrame, SecondsPerFrame), together(away, wings)));
    }
}

void ParrotActivityLayer::nextTurn() {
    if (++currentTurn <= colourOrder.size())
        loadSceneAndStartGamePlay();
    else
        completeActivity();
}

}  // namespace WhApp::ActivityCommon
