// What makes the scoreboard festive.

#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/ParentsControl.h"
#include "controls/dialogs/WhButton.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "quiz/framework/rewards/ScoreboardLayer.h"
#include "realworld/RealWorldObjectMetaInfoStore.h"
#include "services/ConfigurationBase.h"
#include "sprites/PotpourriSprite.h"

namespace WhApp::Quiz {

namespace {

// Moves in whole steps from low and stays below high: anyFrom(2, 5) gives 2, 3 or 4. A span under
// 1 is cut to 0 by the conversion to int, so keep high at least 1 above low.
float anyFrom(float low, float high) {
    return low + float(randomBelow(int(high - low)));
}

// Between the two distances from the window's edges; below 0 lies beyond them.
Point anyPlace(float fromLowerLeft, float fromUpperRight) {
    // In a window 480 wide, distances of 100 and 100 give an x from 100 to 379, while 0 and -100
    // give 0 to 579, which may lie past the right edge.
    const Size window = Utilities::getWinSize();
    return {anyFrom(fromLowerLeft, window.width - fromUpperRight),
            anyFrom(fromLowerLeft, window.height - fromUpperRight)};
}

// Shows its pictures in turn for as long as the board is there.
Sprite* createAnimated(Frames pictures, float secondsPerFrame) {
    // The first path is read before the pictures are moved into the action, and front() needs at
    // least one picture.
    Sprite* sprite = Utilities::createSprite(pictures.front().path);
    sprite->run(forever(animate(std::move(pictures), secondsPerFrame)));
    return sprite;
}

// Order -1 keeps the lights behind what joins the panel with the default order, such as the stars
// and the caption.
void addLights(Node* panel, std::string_view pattern, Point place) {
    Sprite* lights = createAnimated(Utilities::numberedFrames(pattern, 1, 2), 0.75f);
    lights->setPosition(place);
    panel->add(lights, -1);
}

}  // namespace

void ScoreboardLayer::showWHBrandingSprite() {
    if (!config()->showWHBrandingLogoOnScoreboard()) return;
    constexpr std::string_view picture = "common/chrome/app/wh_logo_scoreboard.png";
    // The logo is a button with a link or a plain picture, and the cast gives both branches one
    // pointer type.
    Node* logo = config()->isWHBrandingLogoClickable()
                     ? static_cast<Node*>(WhButton::createButton("whBrandingBtn", picture, config()->getWHWebsiteUrl()))
                     : Utilities::createSprite(picture);
    const Size size = logo->contentSize();
    // Leaves a gap of 3 to the right and lower edges: a logo of 60 by 20 in a visible width of 480
    // has its middle at (447, 13).
    logo->setPosition(Utilities::getVisibleSize().width - 3 - size.width / 2, 3 + size.height / 2);
    add(logo);
}

void ScoreboardLayer::addLightsToBackground(Node* panel) {
    addLights(panel, "common/theme/christmas/hanging_lights_1_{0}.png", {104, 104});
}

// Look::addLights can point to this method or to addLightsToBackground, so the two must keep the
// same signature. The x of 304 lies beyond the panel's width of 208, which hangs these lights to
// its right.
void ScoreboardLayer::addLightsToBackgroundRight(Node* panel) {
    addLights(panel, "common/theme/christmas/hanging_lights_2_{0}.png", {304, 104});
}

void ScoreboardLayer::addBalloonsToScoreboard() {
    if (!config()->hasBalloonsOnScoreboard()) return;
    const auto* set = RealWorldObjectMetaInfoStore::getInstance()->getSet(randomBelow(2) ? "alphabet_balloon_set0"
                                                                                         : "number_balloon_set0");
    if (!set) return;
    // A copy, so that shuffling does not change the order in the shared store. The first three
    // then make a random choice without repeating a place in the list; a shorter list gives fewer
    // balloons.
    auto objects = set->objectList;
    std::shuffle(objects.begin(), objects.end(), rng());
    for (int i = 1; i <= std::min(3, int(objects.size())); ++i) {
        const std::string name = Utilities::format("balloon_{0}", Utilities::itos(i));
        // The name is captured by value because the string ends with this round of the loop, while
        // the balloon can be touched much later.
        TouchableSprite* balloon = TouchableSprite::create(
            [this, name](TouchableSprite*, Press) { balloonTouched(name); }, true, SpriteTouchEffect::Normal);
        // Only the place to touch: what is seen is the picture on it.
        balloon->setTexture("common/chrome/quiz/balloon.png");
        balloon->setOpacity(0);
        PotpourriSprite* picture = PotpourriSprite::create(objects[std::size_t(i - 1)]->imageUri);
        picture->setAnchor(0, 0);
        balloon->add(picture);
        DomUtils::setSelector(balloon, name);
        // Only x matters here, as resetBalloon keeps it and picks its own height. At a window
        // width of 480 the three balloons stand at 151, 247 and 343.
        balloon->setPosition(Utilities::getWinSize().width * float(i) * 0.2f + 55, 0);
        add(balloon);
        resetBalloon(balloon);
    }
}

void ScoreboardLayer::balloonTouched(const std::string& name) {
    Node* balloon = DomUtils::querySelector(this, name);
    AudioManager::getInstance()->playAudioFromId("effect_balloon_pop_1");
    // Without this the old rise would go on beside the new one that resetBalloon starts, and both
    // would move the balloon.
    balloon->stopActions();
    resetBalloon(balloon);
}

// Puts the balloon below the window and lets it rise past the top, then calls itself through the
// action's last step, so a balloon that is not touched keeps coming back. In a window 320 high it
// starts between -64 and -103 and ends at 416.
void ScoreboardLayer::resetBalloon(Node* balloon) {
    const float height = Utilities::getWinSize().height, x = balloon->position().x;
    balloon->setPosition(x, -(height * 0.2f + anyFrom(0, 40)));
    // Whole-number division: the divisor runs from 8 to 12, which gives rises of 12, 11, 10, 9 or
    // 8 seconds.
    const int seconds = 100 / (8 + randomBelow(5));
    balloon->run(
        sequence(moveTo(float(seconds), {x, height * 1.3f}), call([this, balloon] { resetBalloon(balloon); })));
}

void ScoreboardLayer::populateScoreboard5Chromes() {
    const float width = Utilities::getWinSize().width;
    Sprite* web = Utilities::createSprite("common/theme/halloween/spider_web.png");
    web->setScale(0.5f);
    web->setFlippedY(true);
    web->setPosition(std::floor(web->contentSize().width / 2), std::floor(web->contentSize().height / 2));
    add(web);
    add(createHalloweenThemePumpkin({50, 120}));
    add(createHalloweenThemePumpkin({width - 50, 120}));
    add(createSpiderWithThread(20, 20));
    add(createSpiderWithThread(width - 50, 40));
    // Either three bats or five ghosts, never both.
    randomBelow(2) ? createBatsParticles() : createGhostParticles();
}

Sprite* ScoreboardLayer::createHalloweenThemePumpkin(Point position) {
    Sprite* pumpkin = createAnimated(Utilities::numberedFrames("common/theme/halloween/pumpkin_{0}.png", 1, 4), 1);
    pumpkin->setPosition(position);
    return pumpkin;
}

Node* ScoreboardLayer::createSpiderWithThread(float x, float y) {
    const std::string color = randomBelow(2) ? "white_" : "";
    Sprite* thread = Utilities::createSprite("common/theme/halloween/thread.png");
    Sprite* spider =
        createAnimated(Utilities::numberedFrames("common/theme/halloween/spider_" + color + "{0}.png", 2, 1), 0.2f);
    const Size threadSize = thread->contentSize(), spiderSize = spider->contentSize();

    div* container = div::create({threadSize.width, threadSize.height + spiderSize.height});
    container->addChildToTop(thread);
    container->addChildToTop(spider);
    // Lifts the spider by half its height from the place the container gave it, so that it
    // overlaps the thread.
    spider->setPosition(spider->position() + Point{0, spiderSize.height / 2});
    const float height = Utilities::getWinSize().height;
    container->setPosition(std::floor(x), std::floor(height - container->contentSize().height / 2 + y));
    // Goes up and down around the window's upper edge, three seconds each way: with a height of
    // 320 and y of 20, between 340 and 300. The first move also brings the container there from
    // its starting place.
    container->run(forever(sequence(moveTo(3, {x, height + y}), moveTo(3, {x, height - y}))));
    return container;
}

void ScoreboardLayer::createBatsParticles() {
    for (int i = 0; i < 3; ++i) {
        Sprite* bat = createAnimated(Utilities::numberedFrames("common/theme/halloween/bat_{0}.png", 2, 1), 0.2f);
        bat->setPosition(anyPlace(100, 100));
        // The flight happens once and may end up to 100 beyond the right or upper edge; the wings
        // keep beating afterwards.
        bat->run(moveTo(5, anyPlace(0, -100)));
        add(bat);
    }
}

div* ScoreboardLayer::createPromotionStrip() {
    constexpr float height = 54, gap = 3;
    div* strip = div::create({0, height});
    strip->setItemMargin(gap, gap / 2);
    strip->setPadding(0, gap, 0, gap);
    float width = gap;
    // Keeps the data alive while the section pointer taken from it is in use.
    const auto corner = ParentsControl::getData();
    if (const auto* apps = ParentsControl::getSection(corner.get(), "moreapps"))
        for (const ParentsControl::Item& app : apps->list) {
            const Size picture = Utilities::getSpriteDimensions(app.imgSrc);
            // Shrinks tall pictures to the strip's height but never enlarges small ones: a height
            // of 108 gives 0.5, a height of 40 stays at 1.
            const float scale = std::min(1.f, height / picture.height);
            Layer* button =
                WhButton::createButtonWithLayer("StickerBoardAppPromo", app.imgSrc, app.target, picture * scale);
            strip->addChildToLeft(button);
            width += button->contentSize().width + gap;
        }
    // The width is known only after the loop: two buttons of 50 give 3 + 53 + 53 = 109, and no
    // apps leave just the gap of 3. The position is worked out from this size, so it has to
    // follow.
    strip->setContentSize(width, height);
    strip->setPosition(strip->contentSize().center());
    return strip;
}

void ScoreboardLayer::createGhostParticles() {
    for (int i = 0; i < 5; ++i) {
        Sprite* ghost = Utilities::createSprite("common/theme/halloween/white_ghost.png");
        ghost->setPosition(anyPlace(50, 50));
        // A ghost drifts for 2, 3 or 4 seconds and then fades; it stays a child of the board, only
        // unseen.
        ghost->run(sequence(moveTo(anyFrom(2, 5), anyPlace(50, 50)), fadeOut(2)));
        add(ghost);
    }
}

}  // namespace WhApp::Quiz
