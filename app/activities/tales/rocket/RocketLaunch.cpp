// The countdown and the way up. The rocket stays while the sky slides down; after each stretch a button lights up,
// and its tap drops a stage.
#include "activities/tales/rocket/RocketActivityLayer.h"

namespace WhApp::ActivityCommon {

struct RocketActivityLayer::Flame {
    std::string_view selector;
    // The flame is added on reaching the first level and removed on reaching the second, so
    // moveToLevel has to pass through both.
    int litAt, removedAt;  // levels
    std::string_view folder;
    int smoke;
    Point position;
};

namespace {

// By `Part`. The number of a part is also that of its button's icons, from the top.
constexpr struct {
    // The name does three jobs: it finds the part in the scene, names the folder of its pictures
    // and forms the selector of its button.
    std::string_view name, line;  // `line` is filled with the option
} Stages[] = {{"head", "screen3/rocket/lines/head/{0}.png"},
              {"middle", "screen3/rocket/lines/middle.png"},
              {"lower", "screen3/rocket/lines/lower/{0}.png"},
              {"side", "screen3/rocket/lines/side.png"}};

constexpr std::string_view InactiveIcon = "screen3/icons/nonselected{0}.png";
constexpr std::string_view ActiveIcon = "screen3/icons/selected{0}.png";
constexpr float TalkSeconds = 8, IgnitionSeconds = 0.6f, LiftOffSeconds = 0.9f, LiftOffHeight = 81, ClimbSpeed = 144;
constexpr int CountdownStart = 10, SmokeFrames = 20, TimerFrames = 8;
// Level 1 is the pad. Levels 2 to 4 each end with a stage to drop, and level 5 leads into space.
constexpr int LiftOffLevel = 2, LastLevel = 5;

}  // namespace

// --- on the pad

void RocketActivityLayer::loadScreen3() {
    // The countdown is demanded because startLaunchCountdown uses it without a test.
    if (!loadScreen(3, {"countdown"})) return;
    // Gives the ground the number 1 in the chain of backgrounds; addNextLevelBackgrounds looks for
    // bgSprite_1 in order to place number 2 on top of it.
    if (Sprite* ground = sprite("bgSprite")) DomUtils::setSelector(ground, "bgSprite_1");
    // Lies in foregroundNode so that the scrolling sky does not carry the rocket along. It is made
    // anew here because loadScreen has just emptied that node.
    rocketNode = addScreenNode(foregroundNode, 6);
    for (Part part : {Head, Middle, Bottom, Side})
        if (Sprite* picture = sprite(Stages[part].name)) addToRocket(picture, part);
    if (const Sprite* head = findSprite(rocketNode, "head"))
        rocketNode->setPosition(head->position().x - visibleSize.width / 2, 0);
    for (std::string_view selector : {"overshadow", "rex", "textbox"})
        if (Sprite* picture = sprite(selector)) picture->moveOver(foregroundNode, picture->z());

    addButtons();
    showTransitionEndAnimation();
    fadeInAfter(0.7f, "overshadow");
    startDialogue(4);
    // The countdown shows each number for one second, so CountdownStart is also the wait in
    // seconds: the launch begins as 0 appears, 10 seconds after the 10.
    play(script({{TalkSeconds, [this] { startLaunchCountdown(); }}, {CountdownStart, [this] { launchStart(); }}}));
}

void RocketActivityLayer::addToRocket(Sprite* picture, Part part) {
    picture->setTexture(asset("screen3/rocket/fill/{0}/{1}.png", Stages[part].name, choices[part]));
    // The line hangs on the part itself, so it falls together with it later.
    addPictureInCenter(picture, asset(Stages[part].line, choices[part]), -1);
    picture->moveOver(rocketNode, picture->z());
}

void RocketActivityLayer::addButtons() {
    const Rect column{onScreen(0.02f, 0.1f), {0.1f * visibleSize.width, 0.75f * visibleSize.height}};
    const GridSchema grid = LayoutHelper::getLocationsInGrid(column, LayoutGrid::Regular, 3, 1);
    // The head has no button, as it is never dropped: it is the capsule that flies on.
    for (Part part : {Middle, Bottom, Side}) {
        Sprite* icon = Utilities::createSprite(asset(InactiveIcon, int(part)));
        DomUtils::setSelector(icon, "buttonSp");
        div* button = createButton(
            icon, [this, part] { onSectionButtonClicked(part); }, DivTouchEffect::TouchBegin);
        DomUtils::setSelector(button, filled("button_{0}", Stages[part].name));
        // Counts against the order of the parts: Side takes cell 0, Bottom cell 1 and Middle cell
        // 2.
        button->setPosition(grid.cells[Side - part]);
        foregroundNode->add(button, 1000);
        // A button accepts no tap until activateButton releases it at the end of its stretch; an
        // early tap would start the next level in the middle of a scroll.
        button->pauseClickProcessing();
    }
}

div* RocketActivityLayer::sectionButton(Part part) const {
    // Null for Head, which has no button. The callers use the result without a test, so pass only
    // Middle, Bottom or Side.
    return dynamic_cast<div*>(DomUtils::querySelector(foregroundNode, filled("button_{0}", Stages[part].name)));
}

void RocketActivityLayer::startLaunchCountdown() {
    removeDialogue();
    node("countdown")->run(sequence(film(asset("screen3/countdown/{0}.png"), CountdownStart, 0, 1), fadeOut(0.5f)));
}

void RocketActivityLayer::launchStart() {
    speak("rocket_activity_effect_rocket_take_off");
    const std::string smoke = asset("rocket_animation/smoke_animation/rocket_smoke_{0}.png");
    addPicture(contentNode, filled(smoke, 1), {visibleSize.width / 2, sizeOf(filled(smoke, 1)).height / 2}, 5)
        ->run(sequence(film(smoke, 1, SmokeFrames, 0.1f), fadeOut(0.5f)));
    after(IgnitionSeconds, [this] { moveToLevel(LiftOffLevel); });
    if (Node* stand = node("rocket_stand")) {
        // The stand should tip over about its foot. Moving the anchor to the bottom alone would
        // lift the picture by half its height, so it is lowered by the same amount: a stand 200
        // high with its centre at 150 gets y = 50, where its foot already was.
        stand->setAnchor(0.5f, 0);
        displace(stand, -Point{0, stand->contentSize().height / 2});
        stand->run(rotateBy(2, -90));
    }
}

// --- the flight

void RocketActivityLayer::moveToLevel(int level) {
    static constexpr Flame Flames[] = {{"flameLeft", 2, 3, "small_flame_1_animation", 1, {259.68f, 42.92f}},
                                       {"flameRight", 2, 3, "small_flame_1_animation", 1, {308.93f, 42.92f}},
                                       {"bigFlame", 2, 4, "big_flame_3_animation", 3, {284, 18.76f}},
                                       {"mediumFlame", 4, 5, "medium_flame_2_animation", 2, {284, 94.94f}}};
    // Levels must be entered one by one and upwards. A skipped level would leave its flames unlit,
    // and their later removal relies on finding them.
    currentLevel = level;
    for (const Flame& flame : Flames) {
        if (flame.litAt == level) addFlame(flame);
        if (flame.removedAt == level) findSprite(rocketNode, flame.selector)->remove();
    }

    // Level 2 adds the backgrounds 2 and 3, level 3 adds 4 and 5, level 4 adds 6 and 7, and level
    // 5 only 8. The scroll is as many screens long as there are new backgrounds.
    const int screens = level == LastLevel ? 1 : 2, firstBackground = 2 * (level - 1);
    addNextLevelBackgrounds(firstBackground, firstBackground + screens - 1);
    // With a screen 360 high, two screens are 720, which takes 5 seconds at a speed of 144.
    const float way = screens * visibleSize.height, seconds = way / ClimbSpeed;
    const Action scroll = moveBy(seconds, {0, -way});
    // Nothing is left to drop on the last stretch, so no button is prepared and the end of the
    // scroll opens the next screen.
    if (level == LastLevel) {
        play(sequence(scroll, call([this] { loadScreen4(); })));
        return;
    }

    const float delay = level == LiftOffLevel ? LiftOffSeconds : 0;
    if (level == LiftOffLevel) rocketNode->run(moveBy(LiftOffSeconds, {0, LiftOffHeight}));
    // The stages go from the outside in: Side at level 2, Bottom at level 3 and Middle at level 4.
    const Part nextToFall = Part(Side - (level - LiftOffLevel));
    // The timer over the button starts together with the scroll and is given the same length, so
    // it runs out as the button becomes active. Only the lift-off level waits first, while the
    // rocket rises.
    play(script({{delay, [this, nextToFall, seconds] { startButtonActivationAnim(nextToFall, seconds); }},
                 {0, scroll},
                 {0, [this, nextToFall] { activateButton(nextToFall); }}}));
}

void RocketActivityLayer::addFlame(const Flame& flame) {
    const std::string folder = asset("rocket_animation/flame_animation/");
    Sprite* fire = addPicture(rocketNode, {}, shifted(flame.position), 4, flame.selector);
    loopFilm(fire, folder + std::string(flame.folder) + "/rocket_flame_{0}.png", 1, 2, 0.08f);
    // Behind the flame and part of it, so removing the flame takes its smoke away too.
    addPictureInCenter(fire, folder + filled("rocket_flame_{0}_smoke.png", flame.smoke), -1);
}

void RocketActivityLayer::addNextLevelBackgrounds(int first, int last) {
    for (int number = first; number <= last; ++number) {
        // Each background sits on the one below, so they have to be added in rising order, and the
        // first of a level needs the last of the level before. If one is absent, those above it
        // are left out as well.
        const Node* below = node(filled("bgSprite_{0}", number - 1));
        if (!below) continue;
        addPicture(contentNode, asset("screen3/bg/{0}.png", number),
                   below->position() + Point{0, below->contentSize().height}, 1, filled("bgSprite_{0}", number));
    }
}

// --- dropping a stage

void RocketActivityLayer::startButtonActivationAnim(Part part, float seconds) {
    const std::string frames = asset("screen3/timer/{0}.png");
    // A stretch of 5 seconds shows each of the 8 frames for 0.625 seconds, counting down to 1. The
    // fade comes on top of that, when the button is already active.
    const float secondsPerFrame = seconds / TimerFrames;
    addPicture(foregroundNode, filled(frames, TimerFrames), sectionButton(part)->position(), 1010)
        ->run(sequence(film(frames, TimerFrames, 1, secondsPerFrame), fadeOut(secondsPerFrame), removeSelf()));
}

void RocketActivityLayer::activateButton(Part part) {
    speak("rocket_activity_instruction_3");
    sectionButton(part)->resumeClickProcessing();
    findSprite(sectionButton(part), "buttonSp")->setTexture(asset(ActiveIcon, int(part)));
}

void RocketActivityLayer::onSectionButtonClicked(Part part) {
    // Comes first so that one tap counts once; a second would raise the level again.
    sectionButton(part)->pauseClickProcessing();
    findSprite(sectionButton(part), "buttonSp")->setTexture(asset(InactiveIcon, int(part)));
    // The next stretch starts at once, while the stage is still falling. currentLevel is raised
    // inside this call.
    moveToLevel(currentLevel + 1);
    partFalls(part);
}

void RocketActivityLayer::partFalls(Part part) {
    Sprite* stage = findSprite(rocketNode, Stages[part].name);
    // A part that the scene did not contain was never put on the rocket; then nothing falls and no
    // sound is played, but the flight goes on.
    if (!stage) return;
    // One full screen height down in 2 seconds takes the stage out of view before it is removed.
    stage->run(sequence(moveBy(2, onScreen(0, -1)), fadeOut(0.1f), removeSelf()));
    playAlone("rocket_activity_effect_parts_falling");
}

}  // namespace WhApp::ActivityCommon
