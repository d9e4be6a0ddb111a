/*
 * Runs three rounds of catching and spraying after a short opening. loadSecondScene picks a target
 * colour and lets dressUp prepare each picture, which also fills pendingColors with the colours to
 * catch. Waves of balls then rise until onBallTapped has emptied that set; this stops the waves
 * and unlocks the painter, whose taps go to spray. The third spray calls endRound, which begins
 * the next round or completes the activity. Balls answer while pendingColors has entries, the
 * painter while isCharacterTouchEnabled is set.
 */
#include "activities/playtime/ColorMixActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings colorMixSettings{
    .name = "ColorMixActivityLayer", .folder = "activities/color_mix_activity/", .sceneKeys = {.rotation = true}};
const GameRow<ColorMixActivityLayer> row{colorMixSettings.name};

constexpr const char* SceneFile = "activities/color_mix_activity/color_mix_scene_2.json";
constexpr std::string_view OpeningBackground = "screen_1/background_1.png", SpawnKey = "SpawnColorBallScheduleKey";

// The names are keys shared with the two tables below, so a spelling must change in all of them at
// once: at() throws on a name it does not know.
const std::map<std::string, std::string_view> colorCodeMap = {{"red", "ff3636"},    {"blue", "5a33ff"},
                                                              {"yellow", "ffff36"}, {"orange", "ffac33"},
                                                              {"voilet", "d733ff"}, {"green", "28ad41"}};
constexpr std::string_view secondaryColors[] = {"orange", "voilet", "green"};
// The parts must be among red, blue and yellow, the colours spawnBubbles sends out, or a round
// could not be finished.
const std::map<std::string, std::vector<std::string>> colorMixMap = {
    {"orange", {"red", "yellow"}}, {"voilet", {"red", "blue"}}, {"green", {"yellow", "blue"}}};
constexpr Color3 Collected{166, 166, 166};

constexpr int Rounds = 3, SpraysToColor = 3, BallZ = 50;
constexpr float SecondsPerFrame = 0.2f, SecondsBetweenReleases = 2, SecondsBetweenMachines = 0.5f, BallSpeed = 100;
constexpr float SecondsUntilPaintLands = 1.5f, FadeSeconds = 0.5f;
constexpr float OpeningSeconds = 6.5f, SecondsToTellTask = 5.5f, AdmiringSeconds = 5.5f, FinaleSeconds = 8.7f;

Color3 stringToColor3B(const std::string& name) {
    return Utilities::parseHexColor(colorCodeMap.at(name));
}

// All nine come before one comes again, also over several visits.
std::string nextShapeName() {
    static std::array shapeNames{"shape_1", "shape_2", "shape_3", "shape_4", "shape_5",
                                 "shape_6", "shape_7", "shape_8", "shape_9"};
    static std::size_t shapeCursor = 0;
    // After the ninth shape the cursor is 9, and the remainder makes it 0, which shuffles anew, as
    // on the first call. The last shape of one shuffle may be the first of the next.
    shapeCursor %= shapeNames.size();
    if (shapeCursor == 0) std::ranges::shuffle(shapeNames, rng());
    return shapeNames[shapeCursor++];
}

}  // namespace

ColorMixActivityLayer::ColorMixActivityLayer(const Url& uri) : ActivityLayer(colorMixSettings, uri) {}

void ColorMixActivityLayer::loadView() {
    newScreen(asset(OpeningBackground));
    const std::string character = asset("screen_1/character.png");
    addPicture(contentNode, character, sizeOf(character).center(), 100);
    speak("color_mix_activity_audio_1");
    after(OpeningSeconds, [this] { loadSecondScene(); });
}

// --- a round begins

void ColorMixActivityLayer::loadSecondScene() {
    // These are the names that later steps look up without a test, so the round does not begin
    // unless the scene loads.
    if (!loadScene(SceneFile, {"watergun_animation", "watergun_color", "gun_fire", "splash_1", "shape",
                               "block_color_layer", "machine_frame_1", "machine_frame_2", "machine_frame_3",
                               "color_ball_1", "color_ball_2", "color_ball_3"}))
        return;
    ++roundCount;
    splashStage = 1;
    isCharacterTouchEnabled = false;
    targetColor = secondaryColors[randomBelow(int(std::size(secondaryColors)))];
    // A copy, because dressUp takes colours off its end. Shuffling it varies which block shows
    // which colour.
    std::vector<std::string> pair = colorMixMap.at(targetColor);
    std::ranges::shuffle(pair, rng());

    showScene([&](Sprite* picture, const SceneObjectDataSchema& object) { dressUp(picture, object, pair); });
    if (backgroundSprite) backgroundSprite->setColor(stringToColor3B(targetColor));
    // The key lets onBallTapped stop the waves once both colours are caught.
    contentNode->every(SecondsBetweenReleases, SpawnKey, [this] { spawnBubbles(); });
    speak("color_mix_activity_audio_2");
    after(SecondsToTellTask, [this] {
        if (!pendingColors.empty()) speak("color_mix_activity_audio_3");  // a quick child is spraying by now
    });
}

void ColorMixActivityLayer::dressUp(Sprite* picture, const SceneObjectDataSchema& object,
                                    std::vector<std::string>& colorsWithoutBlock) {
    const std::string& role = object.objectId;
    const int above = picture->z() + 1;
    picture->setScaleY(1);
    if (role == "shape") {
        const std::string shape = asset("screen_2/shapes/{0}.png", nextShapeName());
        picture->setTexture(shape);
        // A painted copy lies unseen above the plain shape until endRound fades it in.
        Sprite* painted = addPicture(contentNode, shape, picture->position(), above, "shape_top");
        painted->setColor(stringToColor3B(targetColor));
        painted->setOpacity(0);
    } else if (role == "gun_fire" || role == "splash_1") {
        picture->setColor(stringToColor3B(targetColor));
        // spray tells the first squirt from the second by whether the splash is still hidden.
        picture->setVisible(false);
    } else if (role == "watergun_color") {
        // The painter's film has 16 frames of 0.2 seconds, so the coloured part and its glass
        // begin to appear after eleven of them.
        constexpr float secondsToRaiseGun = 2.2f;
        Sprite* glass = addPictureInCenter(picture, asset("screen_2/watergun/watergun_upper_layer.png"), above);
        for (Sprite* part : {picture, glass}) letAppear(part, FadeSeconds, secondsToRaiseGun);
    } else if (role == "block_color_layer" && !colorsWithoutBlock.empty()) {
        // Each block takes one colour, and only a colour that has a block becomes pending, so the
        // child is not asked for one that is not shown. Further blocks stay as they are.
        const std::string color = colorsWithoutBlock.back();
        colorsWithoutBlock.pop_back();
        pendingColors.insert(color);
        // The new name, such as "block_color_layer_red", lets onBallTapped find the block of the
        // colour just caught.
        DomUtils::setSelector(picture, "block_color_layer_" + color);
        picture->setColor(stringToColor3B(color));
    } else if (role == "watergun_animation") {
        picture->run(film(asset("screen_2/animation_2/With_watergun_{0}.png"), 1, 16, SecondsPerFrame));
        // The condition is asked at each tap, so the listener can be set before the painter is
        // unlocked.
        onTap(picture, [this] { spray(); }, {.allowed = [this] { return isCharacterTouchEnabled; }});
    }
}

// --- catching the colours

void ColorMixActivityLayer::spawnBubbles() {
    std::array colors{"red", "blue", "yellow"};
    std::array slots{1, 2, 3};
    std::ranges::shuffle(colors, rng());
    std::ranges::shuffle(slots, rng());
    // Each wave has one ball of every colour, each from a different machine, at 0, 0.5 and 1
    // second. A missed colour therefore comes again with the next wave.
    for (std::size_t i = 0; i < slots.size(); ++i) releaseBall(slots[i], colors[i], SecondsBetweenMachines * float(i));
}

void ColorMixActivityLayer::releaseBall(int slot, const std::string& color, float delay) {
    const Action puff = film(asset("screen_2/machine/machine_frame_{0}.png"), 1, 7, SecondsPerFrame);
    node(filled("machine_frame_{0}", slot))->run(sequence(wait(delay), puff));

    // The ball in the scene file is only a model: it gives the picture and the starting place for
    // each new ball.
    const SceneObjectDataSchema* model = sceneData->find(filled("color_ball_{0}", slot));
    const Point start = shifted(model->position());
    Sprite* ball = addPicture(contentNode, model->imgSrc, start, BallZ, color);
    ball->setColor(stringToColor3B(color));
    addPictureInCenter(ball, asset("screen_2/machine/color_ball_glow_layer.png"));
    onTap(ball, [this, ball, color] { onBallTapped(ball, color); },
          {.when = Tap::ReleasedAnywhere, .allowed = [this] { return !pendingColors.empty(); }});

    // Half a ball above the top edge it is fully out of sight. From y 100 on a screen 600 high, a
    // ball 80 high travels to 640, which is 540 points or 5.4 seconds.
    const Point goal{start.x, visibleSize.height + ball->contentSize().height / 2};
    const float seconds = start.distanceTo(goal) / BallSpeed;
    // The ball starts one film frame after its machine, and removes itself if nobody caught it.
    ball->run(sequence(wait(delay + 0.2f), moveTo(seconds, goal), wait(seconds + 2), removeSelf()));
}

void ColorMixActivityLayer::onBallTapped(Node* ball, const std::string& color) {
    // Nothing is erased for a colour that is not wanted or was caught already; the ball then flies
    // on.
    if (pendingColors.erase(color) == 0) return speak("color_mix_activity_audio_6");
    ball->remove();
    node("block_color_layer_" + color)->setColor(Collected);
    const bool isMixed = pendingColors.empty();
    // For orange, a red ball caught first turns the gun red, and the yellow one after it turns it
    // orange.
    node("watergun_color")->setColor(stringToColor3B(isMixed ? targetColor : color));
    speak(isMixed ? "color_mix_activity_audio_7" : "color_mix_activity_audio_4");
    // Balls already in the air keep rising, but no longer answer, since pendingColors is empty.
    if (isMixed) contentNode->unschedule(SpawnKey);
    isCharacterTouchEnabled = isMixed;
}

// --- spraying

void ColorMixActivityLayer::spray() {
    AudioManager::getInstance()->stopAllSoundEffects();
    // Locked at once, so that a second tap cannot start a squirt before the paint of this one has
    // landed.
    isCharacterTouchEnabled = false;
    Node* jet = node("gun_fire");
    jet->setVisible(true);
    // The fade of the squirt before left the jet at opacity 0.
    jet->setOpacity(255);
    jet->run(film(asset("screen_2/watergun/gun_fire/frame_{0}.png"), 1, 7, 0.25f));
    jet->run(sequence(wait(SecondsUntilPaintLands), fadeOut(FadeSeconds)));
    // splashStage is 1, 2 and 3 on the three squirts. The third leaves here with the painter still
    // locked, so endRound runs once in a round.
    if (splashStage == SpraysToColor) return endRound();

    Sprite* splash = sprite("splash_1");
    // The second squirt puts splash_2 in place of the first splash; the first squirt shows the
    // picture the scene already has.
    const std::string larger = asset("screen_2/watergun/gun_fire/splash_{0}.png", splashStage++);
    if (splash->isVisible()) {
        after(SecondsUntilPaintLands, [splash, larger] { splash->setTexture(larger); });
    } else {
        splash->setVisible(true);
        letAppear(splash, FadeSeconds, SecondsUntilPaintLands);
    }
    // The lock lasts 1.5 + 0.5 = 2 seconds, until the splash has fully appeared and the jet has
    // faded.
    after(SecondsUntilPaintLands + FadeSeconds, [this] { isCharacterTouchEnabled = true; });
    playSound("color_mix_activity_audio_7");
}

void ColorMixActivityLayer::endRound() {
    letAppear(node("shape_top"), FadeSeconds, SecondsUntilPaintLands);
    // roundCount went up when the round began, so it is 3 during the last one.
    if (roundCount < Rounds) {
        after(AdmiringSeconds, [this] { loadSecondScene(); });
        return;
    }
    // The jump film takes over the painter's picture, and the coloured layer of the gun would stay
    // hanging above it. Its glass is its child and goes with it.
    node("watergun_color")->remove();
    const Action jump = film(asset("screen_2/animation_1/jump_two_{0}.png"), 1, 21, SecondsPerFrame);
    node("watergun_animation")->run(sequence(wait(2), say("color_mix_activity_audio_5"), jump));
    // The wait of 2 seconds and 21 frames of 0.2 make 6.2 seconds, so FinaleSeconds must stay
    // above that or the jump is cut short.
    after(FinaleSeconds, [this] { completeActivity(); });
}

void ColorMixActivityLayer::showReplayButton() {
    newScreen(asset(OpeningBackground));
    ActivityLayer::showReplayButton();
}

}  // namespace WhApp::ActivityCommon
