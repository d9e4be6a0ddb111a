/*
 * Builds a winter scene with a greeting in place of the logo and title that the base class offers.
 * Background and snow go on the scene itself, while tree, snowman and sleigh go into
 * sceneContainer_, which therefore has to be made before them. The lights, snowman and sleigh loop
 * by themselves, and the two words of the greeting come down on their own timers. A sequence on
 * the scene decides when the home page follows.
 */
#include "startup/Splash4Scene.h"

#include "common/Speech.h"
#include "common/Utilities.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"

namespace WhApp::Scenes {

namespace {

// A picture that goes through its frames for as long as the screen is there.
Sprite* lively(std::string_view selector, const Frames& frames, float secondsPerFrame) {
    // The first frame gives the sprite its picture, so frames must not be empty.
    Sprite* sprite = Utilities::createSprite(frames.front().path);
    DomUtils::setSelector(sprite, selector);
    sprite->run(forever(animate(frames, secondsPerFrame)));
    return sprite;
}

}  // namespace

void Splash4Scene::buildSplash() {
    loadBg();
    loadSnowParticals();
    loadSceneContainer();
    loadXmasTree();
    loadSnowman();
    loadSleigh();
    loadXmasMsgV2();
    // The greeting takes 6 s until it is spoken, which the wait of 8 s leaves room for.
    run(sequence(say("background_splash_xmas"), wait(8), call([this] { disposeSplashScene(); })));
}

void Splash4Scene::loadBg() {
    Sprite* background = Utilities::createSprite("common/splash_xmas/background.png");
    background->setPosition(stage().center());
    add(background);
}

void Splash4Scene::loadSnowParticals() {
    Particles* snow = Particles::snow(50);
    snow->settings.life = {10, 5};
    snow->settings.startSize = {5, 0};
    snow->settings.speed = {20, 20};
    snow->setTexture("common/splash_xmas/snowflake.png");
    snow->setPosition(stage().center().x, stage().visibleSize().height);
    add(snow, 1);
}

void Splash4Scene::loadSceneContainer() {
    const Size screen = stage().visibleSize();
    sceneContainer_ = div::create({screen.width - 20, screen.height - 40});
    sceneContainer_->setPosition(stage().center());
    add(sceneContainer_);
}

void Splash4Scene::loadXmasTree() {
    Sprite* tree = Utilities::createSprite("common/splash_xmas/tree_frames/tree1_2.png");
    DomUtils::setSelector(tree, "xmasTreeSp");
    // The box has the size of the tree, so both centred pictures share a middle, from which the
    // lights are then moved 5 left and 35 up.
    div* treeContainer = div::create(tree->contentSize());
    treeContainer->addChildInCenter(tree);
    Sprite* lights =
        lively("treeLight", Utilities::numberedFrames("common/splash_xmas/lights/light{0}.png", 1, 2), 0.2f);
    treeContainer->addChildInCenter(lights);
    lights->setPosition(lights->position() + Point{-5, 35});
    sceneContainer_->addChildToLeft(treeContainer);
}

void Splash4Scene::loadSnowman() {
    sceneContainer_->addChildToRightBottom(
        lively("snowman", Utilities::numberedFrames("common/splash_xmas/snowman/s{0}.png", 1, 4), 0.5f));
}

void Splash4Scene::loadSleigh() {
    // The folder is spelled so.
    Sprite* sleigh =
        lively("sliegh", Utilities::numberedFrames("common/splash_xmas/sliegh/sleigh_{0}.png", 0, 6), 0.3f);
    sceneContainer_->reset();
    sceneContainer_->addChildToLeftBottom(sleigh);
    sleigh->setPosition(sleigh->position() + Point{60, -20});
}

// Finds the tree by the selector that loadXmasTree gave it, and does nothing before that has run.
void Splash4Scene::animateTree() {
    if (Node* tree = DomUtils::querySelector(this, "xmasTreeSp"))
        tree->run(
            forever(animate(Utilities::numberedFrames("common/splash_xmas/tree_frames/tree1_{0}.png", 0, 8), 0.3f)));
}

// Call it after buildSplash: sceneContainer_ is null until loadSceneContainer has run.
void Splash4Scene::loadXmasMsg() {
    const Frames frames = Utilities::numberedFrames("common/splash_xmas/merry_chrismas/merryxmas_{0}.png", 0, 8);
    Sprite* greeting = Utilities::createSprite(frames.front().path);
    DomUtils::setSelector(greeting, "xmasMsg");
    sceneContainer_->addChildInCenter(greeting);
    greeting->setPosition(greeting->position() + Point{0, 150});
    greeting->run(animate(frames, 0.5f));
}

// The two words come down one after the other, the second below the first.
void Splash4Scene::loadXmasMsgV2() {
    const Point center = stage().center();
    const auto hangUp = [this, center](std::string_view image) {
        Sprite* word = Utilities::createSprite(image);
        // A whole height above the top edge, so that no part of the word shows before it moves.
        word->setPosition(center.x, stage().visibleSize().height + word->contentSize().height);
        add(word);
        return word;
    };
    Sprite* merry = hangUp("common/splash_xmas/merry_chrismas/merry.png");
    Sprite* christmas = hangUp("common/splash_xmas/merry_chrismas/christmas.png");
    const Point place = center + Point{0, 60};
    merry->run(moveTo(2, place));
    // Starts as merry arrives at 2 s, lands at 5 s and is spoken at 6 s. With a merry 80 high it
    // ends 90 below it, 30 under the screen's centre.
    christmas->run(sequence(wait(2), moveTo(3, place - Point{0, merry->contentSize().height + 10}), wait(1),
                            say("word_marry_christmas")));
}

}  // namespace WhApp::Scenes
