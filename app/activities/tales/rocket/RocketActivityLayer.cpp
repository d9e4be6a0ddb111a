/*
 * Runs the title, the flight through space and the landing, and holds the steps that the other
 * screens share. Each screen is read from a numbered scene file by loadScreen, and a screen starts
 * its successor through a timed callback, so a scene that fails to load ends the chain there. A
 * film of frames closes over the title and the workshop and opens again on the screen that
 * follows. The options picked in the workshop stay in `choices`, from which the space and landing
 * screens take the picture of the capsule.
 */
#include "activities/tales/rocket/RocketActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

// The rotation key is switched on for the scene objects; loadScreen4 turns the capsule by the
// rotation of its waypoints.
const ActivitySettings rocketSettings{.name = "RocketActivityLayer",
                                      .folder = "activities/r_rocket/",
                                      .usesAssetPack = true,
                                      .reports = Reports::ActivityByName,
                                      .color = {156, 156, 205, 255},
                                      .sceneKeys = {.rotation = true}};
// Has to stand below rocketSettings: objects in one source file are initialised from top to
// bottom, and this one reads the name.
const GameRow<RocketActivityLayer> row{rocketSettings.name};

constexpr std::string_view SceneFile = "json/activities/r_rocket/rocketActivity_scene_{0}.json";
constexpr std::string_view TransitionFrames = "transition_screen/{0}.png";
// One bob is 0.5 seconds down and 0.5 back, so TitleBobs serves both as a count and as a number of
// seconds.
constexpr int LastTransitionFrame = 8, TitleBobs = 4;
constexpr float SecondsPerFrame = 0.1f, DialogueDelay = 0.7f;
constexpr std::size_t TextsOfADialogue = 3;
constexpr float CapsuleSpeed = 120, SpaceTalkSeconds = 4.5f, LandingSeconds = 3.8f, LastTalkSeconds = 6.5f;

}  // namespace

RocketActivityLayer::RocketActivityLayer(const Url& uri) : ActivityLayer(rocketSettings, uri) {}

void RocketActivityLayer::loadView() {
    // Made once, before any call of loadScreen, which empties this node but does not create it.
    foregroundNode = addScreenNode(this, 3);
    preloadAudioEffects({"rocket_activity_dialouge_1", "rocket_activity_dialouge_2", "rocket_activity_dialouge_7",
                         "rocket_activity_dialouge_8", "rocket_activity_effect_rocket_take_off"});
    if (loadScene(filled(SceneFile, 1))) showSplashScreen();
}

void RocketActivityLayer::showSplashScreen() {
    newScreen(asset("screen1/bg.png"));
    const std::string graphics = asset("screen1/graphics.png");
    const Action down = moveBy(0.5f, {0, -6});
    addPicture(contentNode, graphics, {visibleSize.width / 2, sizeOf(graphics).height / 2}, 2)
        ->run(repeat(TitleBobs, thereAndBack(down)));
    // The frames are loaded 1 second in, which leaves 3 seconds before the transition needs them.
    after(1, [this] { preloadFilm(asset(TransitionFrames), 1, LastTransitionFrame); });  // while the title bobs
    after(TitleBobs, [this] { showTransitionStartAnimation([this] { loadScreen2(); }); });
}

// --- what the screens share

bool RocketActivityLayer::loadScreen(int number, const std::vector<std::string_view>& neededObjects,
                                     const Placed& placed) {
    // Returns before anything is touched, so after a failure the current screen stays as it is.
    // Callers must stop on false, since the objects they go on to use may not be there.
    if (!loadScene(filled(SceneFile, number), neededObjects)) return false;
    foregroundNode->removeChildren();
    // The way up scrolls the content, and the next screen has to be placed from the origin again.
    contentNode->setPosition(0, 0);
    showScene(placed);
    return true;
}

void RocketActivityLayer::showTransitionStartAnimation(std::function<void()> loadNextScreen) {
    const Action closing = film(asset(TransitionFrames), 1, LastTransitionFrame, SecondsPerFrame);
    addPictureInCenter(contentNode, asset(TransitionFrames, 1), Topmost - 1)->run(closing);
    // The wait is taken from the film itself: 8 frames of 0.1 seconds make 0.8. If the number of
    // frames changes, the next screen still begins as the last one has been shown.
    after(closing.duration(), std::move(loadNextScreen));
}

// In front, so that it also hides the rocket on its pad.
void RocketActivityLayer::showTransitionEndAnimation() {
    // Plays the same frames backwards, beginning with the one on which the closing film ended, so
    // the change of screen is covered. Call it after loadScreen, which would clear it from
    // foregroundNode.
    const Action opening = film(asset(TransitionFrames), LastTransitionFrame, 1, SecondsPerFrame);
    addPictureInCenter(foregroundNode, asset(TransitionFrames, LastTransitionFrame), Topmost - 1)
        ->run(sequence(opening, fadeOut(0.1f), removeSelf()));
}

void RocketActivityLayer::fadeInAfter(float seconds, std::string_view selector) {
    // The search starts from the whole layer because the third screen moves these pictures into
    // foregroundNode. A scene without the picture is simply left alone.
    if (Sprite* picture = findSprite(this, selector)) picture->run(sequence(wait(seconds), fadeIn(1)));
}

void RocketActivityLayer::startTalking(float seconds) {
    const Action talk = film(asset("rocket_rex_animation/rex_animation_rex_frame_{0}.png"), 1, 4, SecondsPerFrame);
    // The talking has no end of its own; it lasts until Rex is removed or the screen changes.
    if (Sprite* rex = findSprite(this, "rex")) rex->run(sequence(wait(seconds), forever(talk)));
}

// The text in the box changes as each of the first clips begins.
void RocketActivityLayer::startDialogue(int firstText) {
    narrate();
    fadeInAfter(DialogueDelay, "textbox");
    startTalking(DialogueDelay);
    Sprite* textbox = findSprite(this, "textbox");
    if (!textbox) return;
    const auto& clips = sceneData->narationAudios;
    // Three texts follow from firstText: 1 gives the pictures 1 to 3, and 4 gives 4 to 6. A scene
    // with fewer clips changes the text fewer times.
    for (std::size_t i = 0; i < std::min(clips.size(), TextsOfADialogue); ++i) {
        const std::string text = asset("text/dialogue_{0}.png", firstText + i);
        textbox->run(sequence(wait(clips[i].startTime), call([textbox, text] { textbox->setTexture(text); })));
    }
}

void RocketActivityLayer::removeDialogue() {
    for (std::string_view selector : {"textbox", "rex", "overshadow"})
        if (Sprite* picture = findSprite(this, selector)) picture->remove();
}

// --- space, and the landing

void RocketActivityLayer::loadScreen4() {
    std::vector<const SceneObjectDataSchema*> waypoints;
    const auto noteWaypoint = [&](Sprite* picture, const SceneObjectDataSchema& object) {
        // In this scene the object rocket_1 is the capsule. The others named "rocket" only mark
        // where it should pass and at what angle, so their pictures are removed and their data
        // kept, in the order of the scene.
        if (object.name != "rocket" || object.objectId == "rocket_1") return;
        waypoints.push_back(&object);
        picture->remove();
    };
    if (!loadScreen(4, {}, noteWaypoint)) return;

    float arrival = 0.1f;
    if (Sprite* capsule = sprite("rocket_1")) {
        capsule->setTexture(asset("screen4/{0}.png", choices[Head]));
        std::vector<Action> legs;
        for (const SceneObjectDataSchema* waypoint : waypoints) {
            // A leg takes the longer the further its end is from the start, so the capsule slows down.
            const Point end = shifted(waypoint->position());
            // The capsule has not moved yet, so its position here is the start for each leg. With
            // ends 120 and 240 away, the legs take 1 and 2 seconds and arrival becomes 3.1.
            const float seconds = capsule->position().distanceTo(end) / CapsuleSpeed;
            legs.push_back(together(moveTo(seconds, end), rotateTo(seconds, waypoint->rotation)));
            arrival += seconds;
        }
        capsule->run(sequence(legs));
    }
    fadeInAfter(arrival, "overshadow");
    fadeInAfter(arrival, "textbox");
    // One second later than the fades begin, which is when Rex's text box is fully visible.
    startTalking(arrival + 1);
    play(script({{arrival, say("rocket_activity_dialouge_7")}, {SpaceTalkSeconds, [this] { loadScreen5(); }}}));
}

void RocketActivityLayer::loadScreen5() {
    if (!loadScreen(5)) return;
    float arrival = 0.1f;
    if (Sprite* capsule = sprite("rocket")) {
        capsule->setTexture(asset("screen5/head/{0}.png", choices[Head]));
        // Puts the lower edge of the capsule a tenth of the way up the screen: at a height of 400,
        // a capsule 100 high rests with its centre at 40 + 50 = 90.
        const float restingY = 0.1f * visibleSize.height + capsule->contentSize().height / 2;
        capsule->run(moveTo(LandingSeconds, {capsule->position().x, restingY}));
        playAlone("rocket_activity_effect_rocket_landing");
        // Without a capsule arrival stays at 0.1, and the closing talk starts almost at once.
        arrival += LandingSeconds;
    }
    const Action visit = sequence(wait(arrival), fadeIn(1), wait(LastTalkSeconds), fadeOut(1));
    for (std::string_view selector : {"textbox", "rex"})
        if (Sprite* picture = sprite(selector)) picture->run(visit);
    startTalking(arrival);
    // The length of the visit already contains the wait for the landing: 3.9 + 1 + 6.5 + 1 = 12.4
    // seconds, by which time Rex and the text have faded out.
    play(timeline({{arrival, say("rocket_activity_dialouge_8")}, {visit.duration(), [this] { completeActivity(); }}}));
}

void RocketActivityLayer::showReplayButton() {
    const Node* button = addReplayButton(loneReplay(asset("screen5/reload_button.png")), visibleSize.center());
    const std::string caption = asset("screen5/replay.png");
    // Half the button and the full caption leave a gap of half a caption between them: with
    // heights 100 and 20 the caption's centre is 70 up, so it spans 60 to 80 while the button ends
    // at 50.
    const float above = button->contentSize().height / 2 + sizeOf(caption).height;
    addPicture(this, caption, button->position() + Point{0, above}, Topmost - 1);
    speak("rocket_activity_instruction_4");
}

}  // namespace WhApp::ActivityCommon
