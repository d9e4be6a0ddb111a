/*
 * Runs three scenes in a row, each set up by its own method once the one before is over. Two
 * things drive play: what a tap does is held in `tapped`, which the stages swap or clear, and
 * repeated checks on `contentNode` look for the tiger noticing the monkey. Movement goes through
 * stored runs such as `monkeyMove`, so that a new move can stop the old one together with its
 * arrival callback. The flags decide what a tap or a collision may do meanwhile. Sprite pointers
 * belong to the current scene and are fetched again after each load.
 */
#include "activities/tales/MonkeyActivityLayer.h"

#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings monkeySettings{.name = "MonkeyActivityLayer",
                                      .folder = "activities/monkey_activity/",
                                      .reports = Reports::ActivityByName,
                                      .color = {190, 220, 173, 255},
                                      .contentZ = 1,
                                      .sceneKeys = {.childLevels = 1},
                                      .replay = LoneReplay};
const GameRow<MonkeyActivityLayer> row{monkeySettings.name};

constexpr std::string_view SceneFile = "json/activities/monkey_activity/monkey_activity_scene_{0}.json";
// The `{0}` is the frame number. Filled in, the pattern names one picture; left open, it goes to a
// film, which counts through the frames.
constexpr std::string_view ClimbFrames = "screen_1/monkey_climb/{0}.png", CrawlFrames = "screen_2/crawl_{0}.png",
                           SleepFrames = "screen_2/tiger_sleep/{0}.png";
constexpr std::string_view collisionCheckKey = "collision_check", sleepCheckKey = "sleepCheckKey";
constexpr float MusicVolume = 0.3f;

constexpr int bananaTotal = 5;
constexpr Point MonkeyPosUp{264.66f, 210.53f}, MonkeyPosDown{264.66f, 61.53f}, MonkeyJumpPos{328.54f, 121};
// A catch needs more than 15 percent overlap, so a light brush with the tiger is forgiven, while
// touching the banana by more than 1 percent is enough to grab it.
constexpr float CatchPercent = 15, GrabPercent = 1;
constexpr float CrawlWay = 500, WayHome = 245.05f;
constexpr float JumpSeconds = 0.7f, JumpHeight = 110;
constexpr int CrawlingZ = 150, HidingZ = 9;
// Points a second.
constexpr float ClimbSpeed = 70, FallSpeed = 110, TigerSpeed = 90, CrawlSpeed = 20, RunOffSpeed = 80, WalkSpeed = 45;

// Turns a speed into a duration from where the node stands at the time of the call, so build it
// just before running it. 149 points at `ClimbSpeed` 70 take about 2.13 seconds.
Action goTo(const Node* node, Point place, float speed) {
    return moveTo(node->position().distanceTo(place) / speed, place);
}

// From now on the box is unseen, and this picture shows in its place.
Sprite* standIn(Sprite* box, std::string_view picture, std::string_view selector) {
    box->setOpacity(0);
    return addPictureInCenter(box, picture, 1, selector);
}

// For a picture 100 wide the centre lies 70 points in from the right edge, which leaves 20 free
// beside it; its upper edge is three quarters up the screen.
Point upperRightFor(Size size) {
    return onScreen(1, 0.75f) - Point{0.7f * size.width, 0.5f * size.height};
}

}  // namespace

MonkeyActivityLayer::MonkeyActivityLayer(const Url& uri) : ActivityLayer(monkeySettings, uri) {}

void MonkeyActivityLayer::loadView() {
    // The listener is set once and looks up `tapped` at each touch, so a stage changes the
    // controls by assigning it. An empty function means that the touch is ignored.
    onTouches({.ended = [this](const auto&) {
        if (tapped) tapped();
    }});
    setupStage1();
}

// Returns false when the scene or a needed object can't be loaded, and the stage must then stop
// before it uses the pointers. Stage 3 asks for no tiger, so `tiger` may be null there.
bool MonkeyActivityLayer::loadGameScene(int stageNumber, const std::vector<std::string_view>& needed) {
    if (!loadScene(filled(SceneFile, stageNumber), needed)) return false;
    showScene();
    monkey = sprite("monkey");
    tiger = sprite("tiger");
    AudioManager::getInstance()->playBackgroundMusicFromId(sceneData->bgAudioId, MusicVolume);
    return true;
}

void MonkeyActivityLayer::showEyes(bool shown) {
    if (Node* eyes = node("monkey_eye")) eyes->setOpacity(shown ? 255 : 0);
}

void MonkeyActivityLayer::startSqueak(const std::string& sound) {
    // The monkey may start creeping again without having hidden, after two taps in one jump.
    // Stopping first keeps a second loop from playing on with its id lost.
    stopSqueak();
    squeakEffectId = loopSound(sound);
}

void MonkeyActivityLayer::stopSqueak() {
    // Zero means that no squeak is playing. The exchange clears the id while stopping it, so a
    // second call does nothing.
    if (squeakEffectId) AudioManager::getInstance()->stopEffectById(std::exchange(squeakEffectId, 0));
}

// --- the bananas: a rhyme brings everyone in

void MonkeyActivityLayer::setupStage1() {
    if (!loadGameScene(1, {"monkey", "tiger", "falling_banana"})) return;
    bananasRemaining = bananaTotal;
    banana = sprite("falling_banana");
    // The two places are 149 points apart, just as far as the monkey climbs. As both rise at
    // `ClimbSpeed`, the banana stays with the monkey on the way up.
    bananaPosUp = banana->position() - Point{0, 21};
    bananaPosDown = banana->position() - Point{0, 170};
    monkeyChild = standIn(monkey, asset(ClimbFrames, 1), "monkeyChild");
    contentNode->every(0.05f, collisionCheckKey, [this] { detectCollision(); });
    showRhymeBoxWithAnim();
    moveMonkeyUp();
    // The times are waits after the step before: the controls come after 3 + 2.7 + 5.8 = 11.5
    // seconds, just as the rhyme box fades. Changing one of them means changing the box's timeline
    // too.
    play(script({{3, [this] { bananaFallDown(); }},
                 {2.7f, [this] { tigerEntersScene(); }},
                 {5.8f, [this] { enableMonkeyControls(); }},
                 {0, say("monkey_activity_instruction_1")},
                 {2.3f, say("monkey_activity_instruction_2")}}));
}

void MonkeyActivityLayer::showRhymeBoxWithAnim() {
    const std::string verses = asset("screen_1/rhym_box/{0}.png");
    Sprite* box = addPicture(contentNode, filled(verses, 1), upperRightFor(sizeOf(filled(verses, 1))), 1001);
    // A film from a frame to the same frame in no time just swaps the picture. Unlike the script
    // of the stage, this timeline counts its times from the start.
    const auto verse = [&](int number) { return film(verses, number, number, 0); };
    box->run(timeline({{3, verse(2)}, {5.7f, verse(3)}, {8.7f, verse(4)}, {11.5f, fadeOut(0.1f)}}));
    playSound("monkey_activity_scene_1_monkey_rhyme");
}

void MonkeyActivityLayer::showBananaScoreboard() {
    const std::string picture = asset("screen_1/banana_statusbar.png");
    const Size size = sizeOf(picture);
    Sprite* bar = addPicture(contentNode, picture, upperRightFor(size), 1000);
    const Rect slots{{0.05f * size.width, 0}, Size{0.9f * size.width, size.height}};
    int number = bananaTotal;
    // The pictures start unseen and are numbered downwards, from `banana_5` to `banana_1`. That
    // matches `bananasRemaining`, whose value names the next one to light up.
    for (Point slot : LayoutHelper::getLocationsInGrid(slots, LayoutGrid::Regular, 1, bananaTotal).cells)
        addPicture(bar, asset("screen_1/banana_status.png"), slot, 0, filled("banana_{0}", number--))->setOpacity(0);
}

void MonkeyActivityLayer::tigerEntersScene() {
    playSound("monkey_activity_scene_1_tiger_sound");
    AudioManager::getInstance()->playBackgroundMusicFromId("monkey_activity_scene_1_fast_feel_banana_peel",
                                                           MusicVolume);
    const std::string frames = asset("screen_1/tiger_walk/{0}.png");
    Sprite* tigerChild = standIn(tiger, filled(frames, 1), "tigerChild");
    loopFilm(tigerChild, frames, 1, 4, 0.2f);

    const Point left{tiger->contentSize().width / 2, tiger->position().y}, right{visibleSize.width - left.x, left.y};
    // Each leg starts at the opposite end, so its duration can be fixed beforehand. The first walk
    // to the left edge starts wherever the scene put the tiger, and needs `goTo` to keep the same
    // speed. The picture is mirrored on the way right.
    const auto pace = [&](Point to) {
        return sequence(call([tigerChild, flipped = to == right] { tigerChild->setFlippedX(flipped); }),
                        moveTo(left.distanceTo(right) / TigerSpeed, to));
    };
    tiger->run(sequence(goTo(tiger, left, TigerSpeed), forever(sequence(pace(right), pace(left)))));
}

void MonkeyActivityLayer::enableMonkeyControls() {
    showBananaScoreboard();
    if (Node* bunch = node("bananas_bunch")) bunch->run(fadeOut(1));
    tapped = [this] { moveMonkeyDown(); };
}

// --- the bananas: down and up

void MonkeyActivityLayer::climbTo(Point place, std::function<void()> arrived) {
    // Stopping the old move also drops its arrival callback, so an interrupted climb can't set
    // flags later on.
    const Action climb = goTo(monkey, shifted(place), ClimbSpeed);
    monkeyMove.stop();
    monkeyMove = monkey->run(sequence(climb, call(std::move(arrived))));
    monkeyChild->stopActions();
    // One round is two frames of 0.2 seconds, hence the division by 0.4. A climb of 2.13 seconds
    // gives 5.3, rounded to 5 rounds, so the legs stop about when the monkey does.
    executeFrameAnimation(monkeyChild, asset(ClimbFrames), 2, int(std::lround(climb.duration() / 0.4f)), 0.2f, 1);
}

void MonkeyActivityLayer::moveMonkeyUp() {
    showEyes(true);
    climbTo(MonkeyPosUp, [this] { monkeyUpFlag = true; });
}

void MonkeyActivityLayer::moveMonkeyDown() {
    // The flag is set on arrival at the top and cleared at the bottom. Taps during a climb up are
    // therefore ignored, and a tap on the way down just goes on down from the current place.
    if (!monkeyUpFlag) return;
    climbTo(MonkeyPosDown, [this] {
        monkeyUpFlag = false;
        checkMonkeyBananaOverlap();
    });
}

void MonkeyActivityLayer::showExpression(std::string_view expression) {
    showEyes(false);
    monkeyChild->stopActions();
    monkeyChild->setTexture(asset("screen_1/monkey_expressions/monkey_{0}.png", expression));
}

void MonkeyActivityLayer::bananaFallDown() {
    banana->stopActions();
    banana->setOpacity(255);
    // `monkeyCarryingFlag` is cleared on landing and not before, so a banana dropped by a caught
    // monkey can't be grabbed in mid-air.
    banana->run(sequence(noise("monkey_activity_scene_1_short_whistle_fall"), goTo(banana, bananaPosDown, FallSpeed),
                         noise("monkey_activity_scene_1_falling_on_foil"),
                         call([this] { monkeyCarryingFlag = false; })));
}

void MonkeyActivityLayer::checkMonkeyBananaOverlap() {
    if (monkeyCarryingFlag || isCaught || DomUtils::spriteSrcOverlapPercentage(monkey, banana) <= GrabPercent) return;
    showExpression("grab");
    // The short pause shows the grab. The run is kept because a monkey caught during it must not
    // climb off with the banana.
    grabbing = after(0.5f, [this] {
        moveMonkeyUp();
        moveBananaWithMonkey();
    });
}

// It vanishes at the top, and comes back on the ground as the next one.
void MonkeyActivityLayer::moveBananaWithMonkey() {
    monkeyCarryingFlag = true;
    // `place` gets the position read now, while the banana still lies on the ground, and not the
    // one at the top where the step runs.
    banana->run(sequence(goTo(banana, bananaPosUp, ClimbSpeed), fadeOut(1), place(banana->position()),
                         call([this] { onBananaCollected(); }), fadeIn(1)));
}

void MonkeyActivityLayer::onBananaCollected() {
    monkeyCarryingFlag = false;
    // The first banana lights `banana_5` and leaves 4 remaining; the fifth lights `banana_1` and
    // leaves 0, which ends the stage. Light up before counting down, or the numbers slip by one.
    node(filled("banana_{0}", bananasRemaining))->run(fadeIn(1));
    if (--bananasRemaining > 0) return;
    tapped = nullptr;
    playSound("monkey_activity_scene_1_cartoon_monkey_applause");
    contentNode->unschedule(collisionCheckKey);
    after(2, [this] { setupStage2(); });
}

void MonkeyActivityLayer::detectCollision() {
    if (!isCaught && DomUtils::spriteSrcOverlapPercentage(monkey, tiger) > CatchPercent) monkeyCaught();
}

void MonkeyActivityLayer::monkeyCaught() {
    playSound("monkey_activity_scene_1_game_show_wrong_buzzer");
    playSound("monkey_activity_instruction_2");
    isCaught = true;
    // Without this, a monkey caught on its way down could be sent down again by a tap before it
    // has climbed back.
    monkeyUpFlag = false;
    // Takes back the last banana won: with 4 remaining the count returns to 5 and `banana_5`
    // fades. The limit covers a catch before any was won, when 5 stays 5.
    bananasRemaining = std::min(bananasRemaining + 1, bananaTotal);
    if (Node* lost = node(filled("banana_{0}", bananasRemaining))) {
        lost->stopActions();
        lost->run(fadeOut(1));
    }
    showExpression("hit");
    // The blinking takes 0.8 seconds and so ends before the climb at 1 second, whose `stopActions`
    // could otherwise leave the monkey half faded. It has to follow `showExpression`, which stops
    // the actions too.
    monkeyChild->run(repeat(2, sequence(fadeOut(0.2f), fadeIn(0.2f))));
    grabbing.stop();
    monkeyMove.stop();
    // The monkey can't be caught again for 3 seconds. By then a climb from the ground has covered
    // about 140 of its 149 points.
    play(script({{1, [this] { moveMonkeyUp(); }}, {2, [this] { isCaught = false; }}}));
    if (monkeyCarryingFlag) bananaFallDown();
}

// --- past the tiger

void MonkeyActivityLayer::setupStage2() {
    if (!loadGameScene(2, {"monkey", "tiger", "tiger_sleep_z"})) return;
    monkeyOriginalPos = monkey->position();
    // The way ends on the screen: nobody can hide a monkey that they don't see.
    monkeyFinalPos = {std::min(monkeyOriginalPos.x + CrawlWay, visibleSize.width), monkeyOriginalPos.y};
    monkeyChild = standIn(monkey, asset(CrawlFrames, 1), "monkeyChild");
    if (Node* eyes = node("monkey_eye")) eyes->setGlobalZ(2);  // they peep through the hiding place

    // One round lasts 10 seconds. The tiger begins to wake at 5, and its film of five frames of
    // 0.5 seconds is over at 7.5, just when walking becomes unsafe; the danger lasts until the
    // round starts again.
    tiger->run(forever(script({{0, [this] { startTigerSleepingAnimation(); }},
                               {5, [this] { tigerWakesFromSleepAnimation(); }},
                               {2.5f, [this] { safeToWalk = false; }},
                               {2.5f, Action()}})));
    contentNode->every(0.3f, collisionCheckKey, [this] { checkTigerSleepStatus(); });
    monkeyRunning = true;
    monkeyRunningAnimation();
    tapped = [this] { toggleMonkeyStateAndJump(); };
    play(script({{3, say("monkey_activity_instruction_3")}}));
}

void MonkeyActivityLayer::startTigerSleepingAnimation() {
    safeToWalk = true;
    tiger->run(film(asset(SleepFrames), 1, 5, 0.5f));
    snarlEffectId = loopSound("monkey_activity_scene_2_leopard_snarls_with_snorting_inhales");
    contentNode->every(0.8f, sleepCheckKey, [this] { showSleepZ(); });
}

void MonkeyActivityLayer::tigerWakesFromSleepAnimation() {
    tiger->run(film(asset(SleepFrames), 5, 1, 0.5f));
    AudioManager::getInstance()->stopEffectById(snarlEffectId);
    contentNode->unschedule(sleepCheckKey);
}

void MonkeyActivityLayer::showSleepZ() {
    const Node* source = node("tiger_sleep_z");
    const std::string frames = asset("screen_2/sleep_zs/{0}.png");
    // Four frames of 0.8 seconds fill the 3.2 seconds of the rise. The picture then removes
    // itself, so the new one made every 0.8 seconds doesn't pile up.
    const Action rise = together(moveBy(3.2f, {0, 0.3f * visibleSize.height}), film(frames, 1, 4, 0.8f));
    addPicture(contentNode, filled(frames, 1), source->position(), source->z())->run(sequence(rise, removeSelf()));
}

void MonkeyActivityLayer::checkTigerSleepStatus() {
    if (safeToWalk || !monkeyRunning) return;
    playSound("monkey_activity_scene_2_game_show_wrong_buzzer");
    // A monkey in the air is left to land first; if it then creeps, a later check sends it back.
    if (!monkeyJump.isDone()) return;
    // Clearing the flag before the jump makes the monkey land in hiding at its starting place, and
    // keeps the next checks from punishing it again.
    monkeyRunning = false;
    monkeyMove.stop();
    jumpAndGoOn(monkeyOriginalPos);
}

void MonkeyActivityLayer::toggleMonkeyStateAndJump() {
    monkeyRunning = !monkeyRunning;
    if (monkeyJump.isDone()) jumpAndGoOn(monkey->position());
}

// Taps in mid-air count, so only the landing tells whether it creeps or hides.
void MonkeyActivityLayer::jumpAndGoOn(Point landing) {
    const auto jumpFinish = [this] { monkeyRunning ? monkeyRunningAnimation() : monkeyHidingAnimation(); };
    monkeyJump = monkey->run(sequence(jumpTo(JumpSeconds, landing, JumpHeight, 1), call(jumpFinish)));
}

void MonkeyActivityLayer::monkeyRunningAnimation() {
    monkey->setZ(CrawlingZ);
    showEyes(false);
    monkeyMove.stop();
    // The duration is worked out anew from the current place, so the pace stays the same after
    // each stop: with 300 points left, the way takes 15 seconds.
    monkeyMove =
        monkey->run(sequence(goTo(monkey, monkeyFinalPos, CrawlSpeed), call([this] { monkeyReachedEndPoint(); })));
    loopFilm(monkeyChild, asset(CrawlFrames), 1, 2, 0.5f);
    startSqueak("monkey_activity_scene_2_rubber_fast_squeak");
}

void MonkeyActivityLayer::monkeyHidingAnimation() {
    // The low z puts the body behind what it hides in, while the eyes, drawn by their own global
    // z, still show.
    monkey->setZ(HidingZ);
    showEyes(true);
    monkeyMove.stop();
    monkeyChild->stopActions();
    stopSqueak();
}

void MonkeyActivityLayer::monkeyReachedEndPoint() {
    tapped = nullptr;
    stopSqueak();
    // Ends the sleep check as well as the making of new z pictures, so the tiger can't call back a
    // monkey that has arrived.
    contentNode->unscheduleAll();
    tiger->stopActions();
    monkey->stopActions();
    playSound("monkey_activity_scene_2_cartoon_monkey_applause");
    const Action runOff = goTo(monkey, {1.3f * visibleSize.width, monkeyFinalPos.y}, RunOffSpeed);
    monkey->run(runOff);
    // On a screen 600 wide, a monkey at the right edge runs 180 points at 80 a second, so the next
    // stage follows after 2.25 + 1 seconds.
    after(runOff.duration() + 1, [this] { setupStage3(); });
}

// --- home

void MonkeyActivityLayer::setupStage3() {
    // The tiger's script was stopped at the end of stage 2, perhaps while it slept, so its
    // snarling loop may still be playing.
    AudioManager::getInstance()->stopAllSoundEffects();
    if (!loadGameScene(3, {"monkey"})) return;
    narrate();
    playSound("monkey_activity_scene_3_cartoon_monkey_applause");
    startSqueak("monkey_activity_scene_3_rubber_fast_squeak");
    if (Sprite* mother = sprite("mom_monkey")) loopFilm(mother, asset(ClimbFrames), 1, 2, 0.2f);

    monkey->run(sequence(goTo(monkey, monkey->position() + Point{WayHome, 0}, WalkSpeed),
                         call([this] { stopSqueak(); }), jumpTo(JumpSeconds, shifted(MonkeyJumpPos), JumpHeight, 1),
                         call([this] { monkey->setTexture(asset("screen_3/monkey/2.png")); }), wait(1),
                         call([this] { completeActivity(); })));
}

}  // namespace WhApp::ActivityCommon
