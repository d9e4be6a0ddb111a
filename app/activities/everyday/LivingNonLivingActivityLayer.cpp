/*
 * Leads the child through nine narrated scenes and two sorting boards. Typically a scene builds
 * its screen, plays a timeline of clips and then waits for a tap; the tap's handler answers with
 * an animation, a caption and a second timeline, whose last step loads the next scene. Control
 * thus runs along a chain of callbacks. Handlers look up what their scene has built by its
 * selector, so a scene has to run before its handlers, and a renamed selector breaks the link.
 */
#include "activities/everyday/LivingNonLivingActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings livingSettings{.name = "LivingNonLivingActivityLayer",
                                      .folder = "activities/living_nonliving_things/",
                                      .music = {GuidedStoryMusic}};
// Has to stand below the settings: the objects of one file are built in the order of their
// definition, and this one reads the name from them.
const GameRow<LivingNonLivingActivityLayer> row{livingSettings.name};

constexpr std::string_view LivingNames[] = {"living_boy", "living_hen", "living_plant", "living_snail"};
constexpr std::string_view NonLivingNames[] = {"non_living_bear", "non_living_rubber_duck", "non_living_scarecrow",
                                               "non_living_water_cane"};

// The {0} stands for the frame's number. Filled with 1 it gives the still first picture; left open
// it is the pattern from which the film takes its frames.
constexpr std::string_view HeartFrames = "screen_4/stethoscope/stethoscope_animation/frame_{0}.png";
// The stethoscope waits at its place of use minus StethoscopeReach, that is 50 to the right and 80
// below, and listen() then shifts it by the same reach. Sharing the constant makes it arrive
// exactly.
constexpr Point SplashCorner{-0.1f, -0.4f}, StethoscopeReach{-50, 80};
constexpr float HighLeft = 0.17f, HighGround = 0.43f;  // the guide's place by the plant and the eggs
// Higher than the stethoscope's 100, which would otherwise cover the caption where the two
// overlap.
constexpr int PatientCaptionZ = 200;
constexpr float SnailSpeed = 60, FrameSeconds = 0.125f;

}  // namespace

LivingNonLivingActivityLayer::LivingNonLivingActivityLayer(const Url& uri) : GuidedStoryLayer(livingSettings, uri) {}

void LivingNonLivingActivityLayer::loadView() {
    prepareStory({"1_1", "2_2", "3_1", "4_1", "5_1", "5_3", "9_1"});
    loadScene1();
}

// --- living things

void LivingNonLivingActivityLayer::loadScene1() {
    showTakeOff("screen_1/background.png", {0.28f, 0.113f}, [this] { loadScene2(); });
    // fadeOut(0) takes no time, so the text stands for 2 s and is then gone at once.
    addPictureInCenter(contentNode, asset("text/screen_1.png"), 20, "text")->run(sequence(wait(2), fadeOut(0)));
}

void LivingNonLivingActivityLayer::loadScene2() {
    newScreen(asset("screen_2/background.png"));
    Sprite* guide = showMainCharacter(HighLeft, HighGround);
    // The target is read here, while the guide is still at its place by the plant. The next line
    // puts it above the top edge; were that done first, the target would lie out of sight too.
    guide->run(moveTo(2, guide->position()));
    guide->setPosition({guide->position().x, visibleSize.height + guide->contentSize().height});
    addStanding("screen_2/plant/frame_1.png", visibleSize.width / 2, 0.2838f, 2, "plant");
    // Times count from the start of the timeline, not from the step before: the second clip begins
    // 2.8 s after the first, and a tap is awaited from 8.9 s on.
    play(timeline(
        {{2, narration("2_1")}, {4.8f, narration("2_2")}, {8.9f, awaitTap([this] { waterAnimOnPlantTouch(); })}}));
}

void LivingNonLivingActivityLayer::waterAnimOnPlantTouch() {
    Node* plant = node("plant");
    water(plant, "screen_2", SplashCorner, 3);
    // The plant waits until the watering is over, then four frames of 0.125 s let it grow within
    // half a second. The 6.2 s given to the caption and the clip have to cover both.
    plant->run(sequence(wait(WateringSeconds), film(asset("screen_2/plant/frame_{0}.png"), 1, 4, FrameSeconds)));
    addCaption("text/screen_2.png", 0.1f, 6.2f);
    play(timeline({{6.2f, narration("2_3")}, {10.1f, [this] { loadScene3(); }}}));
}

// Opens no new screen: the snail joins the plant and the guide of scene 2. Therefore the old
// caption has to be removed by hand here, which newScreen spares the other scenes.
void LivingNonLivingActivityLayer::loadScene3() {
    node("text")->remove();
    Sprite* snail = addSnail(0.28f);
    // The snail stops with its middle 0.6 of its width from the right edge, which leaves a tenth
    // of its width free. On a screen 1000 wide, a snail of 200 halts at 880; the tap later brings
    // it on to 650.
    snail->run(moveTo(2, {visibleSize.width - 0.6f * snail->contentSize().width, snail->position().y}));
    play(timeline({{2, narration("3_1")}, {6.4f, awaitTap([this] { onSnailTouch(); })}}));
}

void LivingNonLivingActivityLayer::onSnailTouch() {
    Node* snail = node("snail");
    snail->run(moveTo(2, {0.65f * visibleSize.width, snail->position().y}));
    addCaption("text/screen_3.png", 0.1f, 2);
    play(timeline({{2, narration("3_2")}, {6.2f, [this] { loadScene4(); }}}));
}

void LivingNonLivingActivityLayer::loadScene4() {
    // The eyes are laid on the patient's picture that showPatient() answers, as its child, so they
    // keep to the boy's place whatever the screen's size.
    addPictureInCenter(showPatient("screen_4/boy/boy.png"), asset("screen_4/boy/eyes_open.png"), 0, "boyEye");
    play(timeline({{0, narration("4_1")}, {4.5f, awaitTap([this] { showStethoscopeAnim(); })}}));
}

void LivingNonLivingActivityLayer::showStethoscopeAnim() {
    // Five rounds of five frames at 0.125 s make 3.125 s, and with the wait of 0.5 s the film ends
    // at 3.625 s. The caption and the clip below start at that moment, so a change to the frames
    // or rounds must change their times too.
    listen(filled(HeartFrames, 1))->run(sequence(wait(0.5f), film(asset(HeartFrames), 1, 5, FrameSeconds, 5)));
    addCaption("text/screen_4.png", 0.05f, 3.625f)->setZ(PatientCaptionZ);
    play(timeline({{3.625f, narration("4_2")}, {6.825f, [this] { loadScene5(); }}}));
}

void LivingNonLivingActivityLayer::loadScene5() {
    newScreen(asset("screen_5/background.png"));
    showMainCharacter(HighLeft, HighGround);
    Sprite* grass = addPicture(contentNode, asset("screen_5/grass_base.png"), onScreen(0.5f, 0.3f), 3);
    // Counts up while the eggs are made, which also numbers them egg1 and egg2, the selectors
    // enableEggsTouch() looks for. Afterwards it holds the number of whole eggs.
    eggsRemaining = 0;
    for (float x : {0.35f, 0.65f}) {
        div* egg = createEgg();
        egg->setPosition(shareOf(grass, x, 0.5f) + Point{0, egg->contentSize().height / 2});
        DomUtils::setSelector(egg, filled("egg{0}", ++eggsRemaining));
        grass->add(egg);
        // A tap during the first clip would start the next timeline on top of this one, so the
        // eggs stay deaf until 4.89 s.
        egg->pauseClickProcessing();
    }
    play(timeline({{0, narration("5_1")}, {4.89f, [this] { enableEggsTouch(); }}}));
}

void LivingNonLivingActivityLayer::enableEggsTouch() {
    for (auto egg : {"egg1", "egg2"}) static_cast<div*>(node(egg))->resumeClickProcessing();
}

div* LivingNonLivingActivityLayer::createEgg() {
    Sprite* shell = Utilities::createSprite(asset("screen_5/egg_crack_animation/frame_1.png"));
    div* egg = createButton(shell, {}, DivTouchEffect::TouchBegin);
    // Once only: a second tap on a cracked egg would count down again and end the scene while the
    // other egg is still whole.
    egg->onClickOnce([this, shell] {
        shell->setTexture(asset("screen_5/egg_crack_animation/frame_2.png"));
        playSound(clip("sound_effects/egg_crack"));
        checkEggsRemaining();
    });
    return egg;
}

void LivingNonLivingActivityLayer::checkEggsRemaining() {
    // With two eggs the first tap leaves 1 and returns; the second leaves 0 and goes on to the
    // clips and scene 6. The order in which the eggs are tapped doesn't matter.
    if (--eggsRemaining > 0) return;
    addCaption("text/screen_5.png", 0.1f, 0.5f)->run(sequence(wait(4.5f), fadeOut(0)));
    play(timeline({{0.5f, narration("5_2")}, {4.5f, narration("5_3")}, {10.6f, [this] { loadScene6(); }}}));
}

// --- things that are not alive

void LivingNonLivingActivityLayer::loadScene6() {
    newScreen(asset("screen_6/background.png"));
    showMainCharacter();
    addStanding("screen_6/scarecrow.png", visibleSize.width / 2, 0.231f, 4, "scarecrow");
    play(timeline({{0.5f, narration("6_1")}, {4.3f, awaitTap([this] { onWateringScarecrow(); })}}));
}

void LivingNonLivingActivityLayer::onWateringScarecrow() {
    // The same watering as the plant had, but no film follows it: the scarecrow stays as it was.
    water(node("scarecrow"), "screen_2", SplashCorner, 3);
    addCaption("text/screen_6.png", 0.05f, WateringSeconds);
    play(timeline({{WateringSeconds, narration("6_2")}, {9.9f, [this] { loadScene7(); }}}));
}

void LivingNonLivingActivityLayer::loadScene7() {
    newScreen(asset("screen_7/background.png"));
    showMainCharacter();
    addStanding("screen_7/stone.png", 0.8f * visibleSize.width, 0.231f, 4, "stone");
    Sprite* snail = addSnail(0.15f);
    // The time follows from the way, so the snail keeps its pace of 60 units a second on any
    // screen: 300 units to the middle take 5 s. The clip then starts at 5 s and the tap is awaited
    // from 8.8 s.
    const float way = snail->position().x - visibleSize.width / 2, seconds = way / SnailSpeed;
    snail->run(moveBy(seconds, {-way, 0}));
    play(timeline({{seconds, narration("7_1")}, {seconds + 3.8f, awaitTap([this] { onStoneTouch(); })}}));
}

void LivingNonLivingActivityLayer::onStoneTouch() {
    swell(node("stone"), 1);
    addCaption("text/screen_7.png", 0.05f, 1);
    play(timeline({{1, narration("7_2")}, {5.2f, [this] { loadScene8(); }}}));
}

void LivingNonLivingActivityLayer::loadScene8() {
    showPatient("screen_8/teddy_bear.png");
    play(timeline({{0, narration("8_1")}, {2, narration("8_2")}, {5, awaitTap([this] { showStethoscopeAnim2(); })}}));
}

void LivingNonLivingActivityLayer::showStethoscopeAnim2() {
    // The trace stays blank and no film runs on it, so the answered picture isn't needed. The 3.5
    // s below are merely a pause for the child to look.
    listen("screen_4/stethoscope/blank_screen.png");
    addCaption("text/screen_8.png", 0.05f, 3.5f)->setZ(PatientCaptionZ);
    play(timeline({{3.5f, narration("8_3")}, {7.2f, [this] { loadScene9(); }}}));
}

void LivingNonLivingActivityLayer::loadScene9() {
    newScreen(asset("screen_9/background.png"));
    showMainCharacter();
    Sprite* grass = addPicture(contentNode, asset("screen_9/grass_base.png"), onScreen(0.9f, 0.3f), 3);
    grass->setAnchor(1, 0.5f);
    Sprite* hen = addPicture(grass, asset("screen_9/hen.png"), shareOf(grass, 0.3f, 0.5f), 5);
    hen->setAnchor(0.5f, 0);
    // The egg hangs on the hen, behind her because of its z of -1. After 1 s it sinks by half her
    // height while growing from 0.2 to 0.5, and lies still at 3 s, a second before the clip.
    Sprite* egg = addPicture(hen, asset("screen_9/egg.png"), shareOf(hen, 0.9f, 0.7f), -1, "egg");
    egg->setScale(0.2f);
    egg->run(sequence(wait(1), together(moveBy(2, shareOf(hen, 0, -0.5f)), scaleTo(2, 0.5f))));

    Sprite* tub = addStanding("screen_9/bath_tub.png", visibleSize.width / 2, 0.3f, 10, "bathTub");
    addPicture(tub, asset("screen_9/duck_toy.png"), shareOf(tub, 0.5f, 1.15f), -1, "duck");
    play(timeline({{4, narration("9_1")}, {8.4f, awaitTap([this] { onDuckTouch(); })}}));
}

void LivingNonLivingActivityLayer::onDuckTouch() {
    swell(node("duck"), 1);
    playSound(clip("sound_effects/toy_duck"));
    addCaption("text/screen_9.png", 0.05f, 1);
    play(timeline({{1, narration("9_2")}, {5.8f, [this] { loadScene10(); }}}));
}

// --- sorting

void LivingNonLivingActivityLayer::loadScene10() {
    // The waits hold back what comes next while a clip is speaking; they have to be adjusted when
    // a recording is replaced.
    sortOut(true, sequence(narration("10_1"), wait(3.53f), narration("10_2"), wait(3.1f)), [this] { loadScene11(); });
}

void LivingNonLivingActivityLayer::loadScene11() {
    sortOut(false, sequence(narration("10_3"), wait(3.4f)), [this] { finishGame(); });
}

// Both rounds use the same eight pictures and the same two answers; isLiving just swaps which four
// are wanted and which are the others, and chooses the background. What follows a round is left to
// the caller's done.
void LivingNonLivingActivityLayer::sortOut(bool isLiving, Action task, Step done) {
    std::vector<std::string> living, nonLiving;
    for (auto name : LivingNames) living.push_back(asset("screen_10/bar_elements/living/{0}.png", name));
    for (auto name : NonLivingNames) nonLiving.push_back(asset("screen_10/bar_elements/non_living/{0}.png", name));
    showBoard(
        {.background = asset(isLiving ? "screen_10/backdround_living.png" : "screen_10/backdround_non-living.png"),
         .box = asset("screen_10/bar.png"),
         .wanted = isLiving ? living : nonLiving,
         .others = isLiving ? nonLiving : living,
         .rightClip = clip("10_4"),
         .wrongClip = clip("10_5"),
         .task = task,
         .done = done});
}

// --- the boy's and the teddy's check-up

Sprite* LivingNonLivingActivityLayer::showPatient(std::string_view picture) {
    newScreen(asset("screen_4/background.png"));
    // Also on a narrow screen the guide keeps to the right, so that the monitor doesn't hide the patient.
    Sprite* guide = showMainCharacter(0, 0.375f);
    guide->setPosition({0.726f * visibleSize.width, guide->position().y});

    const std::string stethoscope = asset("screen_4/stethoscope/stethoscope.png");
    const auto [width, height] = sizeOf(stethoscope);
    // Everything is measured from the guide. On a screen 1000 wide it stands at 726; with a
    // stethoscope 200 wide the place of use is at 662, the patient at 578, and the stethoscope
    // waits at 712. Moving the guide moves all of them.
    const Point inUse = guide->position() - Point{0.32f * width, 0.38f * height};
    addPicture(contentNode, stethoscope, inUse - StethoscopeReach, 100, "stethoscope");
    const float y = 0.05f * visibleSize.height + 0.45f * sizeOf(asset(picture)).height;
    return addPicture(contentNode, asset(picture), {inUse.x - 0.42f * width, y}, 3);
}

// Needs showPatient() first, which puts up the stethoscope that is looked up here. The trace is a
// child of the monitor, and is answered so that the caller can run a film on it.
Sprite* LivingNonLivingActivityLayer::listen(std::string_view trace) {
    Node* stethoscope = node("stethoscope");
    displace(stethoscope, StethoscopeReach);
    Sprite* monitor =
        addPicture(contentNode, asset("screen_4/stethoscope/stethoscope_screen.png"), onScreen(0.02f, 0.2f), 10);
    monitor->setAnchor(0, 0);
    return addPictureInCenter(monitor, asset(trace));
}

}  // namespace WhApp::ActivityCommon
