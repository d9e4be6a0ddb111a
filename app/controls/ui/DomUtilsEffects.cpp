// Stock motions, particles and decorations.
#include "common/AudioManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Common {

// --- motions

namespace {

// The repetition is long but finite: a swing of 1.5 seconds each way makes rounds of 3 seconds,
// and 16000 of them last 48000 seconds, over 13 hours.
void cycle(Node* node, Action first, Action second, int tag = -1) {
    if (node) node->run(repeat(DomUtils::ManyTimes, sequence(std::move(first), std::move(second))), tag);
}

// Meant for relative motions such as `bezierBy`: each round ends where it began, so the node does
// not wander off.
Action thereAndBack(Action way) {
    return forever(sequence(way, reverse(way)));
}

}  // namespace

void DomUtils::pendulamEffect(Node* node, float seconds, float degrees) {
    // The angles are absolute and replace the node's own rotation. With the defaults and a start
    // at 0, the first swing covers 2 degrees in 1.5 seconds and each later one 4 degrees.
    cycle(node, rotateTo(seconds, -degrees), rotateTo(seconds, degrees));
}

void DomUtils::toAndFroEffect(Node* node) {
    // The null check in `cycle` would come too late here, since the position is read while the
    // arguments are built.
    if (!node) return;
    cycle(node, moveTo(1.5f, node->position() - Point{3, 0}), moveTo(1.5f, node->position() + Point{3, 0}));
}

void DomUtils::upDownEffect(Node* node, float seconds, float distance) {
    cycle(node, moveBy(seconds, {0, distance}), moveBy(seconds, {0, -distance}));
}

void DomUtils::glowEffect(Node* node) {
    // `engine::` is needed because the plain name would find this class's own `fadeTo`. The glow
    // returns to 255, whatever opacity the node had before.
    cycle(node, engine::fadeTo(1.5f, 200), engine::fadeTo(1.5f, 255));
}

void DomUtils::pulseEffect(Node* node) {
    if (!node) return;
    // The scale at the time of the call counts as the resting size: 0.5 grows to 0.55 and returns
    // to 0.5. Call it while the node has its normal size, or a momentary one becomes the base.
    float x = node->scaleX(), y = node->scaleY();
    cycle(node, together(scaleTo(0.5f, 1.1f * x, 1.1f * y), engine::fadeTo(0.5f, 200)),
          together(scaleTo(0.5f, x, y), engine::fadeTo(0.5f, 255)), PulseActionTag);
}

void DomUtils::floatForeverMotion(Node* node) {
    if (!node) return;
    float width = node->contentSize().width, y = node->position().y;
    auto seconds = float(Utilities::getRandomNumberWithinRange(30, 50));
    // The turning points lie two node widths inside the window: a node 100 wide in a window of
    // 1000 drifts between 200 and 800 at an unchanged height.
    Action toLeft = moveTo(seconds, {2 * width, y});
    Action toRight = moveTo(seconds, {stage().windowSize().width - 2 * width, y});
    // Only the parity of this second draw counts, as a coin toss for the first direction.
    bool rightFirst = Utilities::getRandomNumberWithinRange(30, 50) % 2 == 0;
    node->run(forever(rightFirst ? sequence(toRight, toLeft) : sequence(toLeft, toRight)));
}

void DomUtils::boxMotion(Node* node) {
    if (!node) return;
    // The bends grow with the window, 300 up and 300 down for a height of 600, while the offset
    // {85, 65} stays fixed.
    float height = stage().windowSize().height;
    auto seconds = float(Utilities::getRandomNumberWithinRange(20, 26));
    node->run(thereAndBack(bezierBy(seconds, {0, height / 2}, {0, -height / 2}, {85, 65})));
}

// --- particles

namespace {

constexpr std::string_view sparkleImage = "common/chrome/app/star_sparkle.png";

Particles* burst(Node* node, std::string_view texturePath, int z) {
    if (!node) return nullptr;
    Particles* stars = Particles::flower(250);
    stars->setTexture(texturePath);
    stars->settings.duration = 0.2f;
    stars->settings.speed.value = 500;
    stars->setScale(0.5f);
    // The stars become a child of the node, so their place is given in its own coordinates.
    stars->setPosition(node->contentSize().center());
    node->add(stars, z);
    return stars;
}

}  // namespace

// Builds the particles without adding them anywhere; `x` and `y` count in the node to which the
// caller adds them.
Particles* DomUtils::createSparkleAtPosition(float x, float y) {
    Particles* sparkle = Particles::flower(100);
    sparkle->setTexture(sparkleImage);
    sparkle->settings.duration = 0.3f;
    sparkle->setPosition(x, y);
    return sparkle;
}

Particles* DomUtils::createSparkleAtPositionWithScale(float x, float y, float scale) {
    Particles* sparkle = Particles::flower(20);
    sparkle->setTexture(sparkleImage);
    sparkle->settings.duration = 0.2f;
    sparkle->settings.life.value = 0.1f;
    sparkle->setScale(scale);
    sparkle->setPosition(x, y);
    return sparkle;
}

Particles* DomUtils::createFireworks(float seconds) {
    Particles* fireworks = Particles::fireworks();
    fireworks->setTexture("common/chrome/stickerboard/star_filled.png");
    fireworks->settings.duration = seconds;
    fireworks->settings.startColor = fireworks->settings.endColor = Color3::White;
    return fireworks;
}

void DomUtils::particalExplosion(Node* node) {
    // `burst` gives null for a null node, so the sound plays only when stars were added.
    if (burst(node, "common/chrome/app/starPartical.png", 0))
        AudioManager::getInstance()->playAudioFromId("effect_sparkle");
}

void DomUtils::particalExplosion(Node* node, std::string_view texturePath) {
    burst(node, texturePath, Node::Topmost);
}

void DomUtils::playExplosionEffect(Node* node) {
    if (!node) return;
    Particles* fire = Particles::sun(25);
    fire->setTexture("playground/common/images/fire.png");
    fire->settings.life.value = 0.05f;
    // A negative speed makes the particles move against the direction in which they are emitted.
    fire->settings.speed.value = -100;
    fire->settings.duration = 1;
    fire->setPosition(node->contentSize().center());
    node->add(fire, 11);
}

void DomUtils::showSnowEffect(Node* node) {
    if (!node) return;
    Particles* snow = Particles::snow(50);
    snow->setTexture("common/chrome/quiz/snowflake.png");
    snow->settings.life = {10, 5};
    snow->settings.startSize.value = 5;
    snow->settings.speed = {20, 20};
    // Must follow the setting of `life`. A total of 50 and a life of 10 seconds give 5 new flakes
    // a second, about as many as disappear.
    snow->settings.rate = float(snow->settings.total) / snow->settings.life.value;
    Size window = stage().windowSize();
    // The snow starts at the middle of the window's top edge, whatever the node's size, which
    // suits a node that fills the window from its corner.
    snow->setPosition(window.width / 2, window.height);
    node->add(snow, 1);
}

// --- decorations

void DomUtils::showFlyingMessageOnNode(Node* node, std::string_view text) {
    constexpr std::string_view name = "FlyingMessageLabel";
    if (!node) return;
    // Quick repeated calls would otherwise stack their messages. The name given to `add` at the
    // end is what finds the earlier one.
    if (Node* earlier = node->child(name)) earlier->remove();

    Label* label = WhLabel::createBoldTextLabel(Utilities::inCapitals(std::string(text)), 8);
    label->setOutline({0, 0, 0, 155}, 1);

    Node* message = Node::create();
    // The fades run on `message` but the text is in its child, so without the cascade the label
    // would stay visible throughout.
    message->setOpacityCascades(true);
    message->setOpacity(0);
    message->setContentSize(label->contentSize());
    message->setPosition(node->contentSize().center());
    message->add(label);
    // The text rises for 2 seconds, rests, and fades out from 2.2 to 2.4. The transparent node
    // then stays until the next call replaces it.
    message->run(together(sequence(fadeIn(0.2f), wait(2), fadeOut(0.2f)), moveBy(2, {0, 20})));
    node->add(message, 0, name);
}

namespace {

// Fills the node with drifting pictures, row by row, and leaves its middle free for what matters.
void scatter(Node* node, const std::function<std::string()>& nextImage, int z = 0, int firstRowStep = 40) {
    if (!node) return;
    auto random = Utilities::getRandomNumberWithinRange;
    auto [width, height] = node->contentSize();
    // In a node of width 0 the inner loop draws no new step, so `y` moves on by this value alone;
    // at 0 or less the outer loop would not end.
    int step = std::max(firstRowStep, 1);
    for (int y = 0; float(y) < height; y += step) {
        // At a height of 600 the rows between 150 and 420 are skipped. The test ignores the
        // jitter: a row at 140 with a jitter of 50 still puts its picture at 190.
        if (float(y) > 0.25f * height && float(y) < 0.7f * height) continue;
        for (int x = 0; float(x) < width; x += step) {
            int jitter = random(10, 60);
            const Point controls[] = {{0, height / 2}, {0, -height / 2}, {width / 2, 0}, {-width / 2, 0}};
            // One random number serves twice, as the upward shift and, by its remainder, as the
            // choice of the bend: 13 leaves 1 and picks the second control point.
            Point control = controls[jitter % 4];
            if (Sprite* sprite = Sprite::create(nextImage())) {
                sprite->setPosition(float(x), float(y + jitter));
                sprite->run(thereAndBack(bezierBy(float(random(50, 70)), control, -control, {85, 65})));
                node->add(sprite, z);
            }
            // Drawn even when the picture is missing. The outer loop also advances by the last
            // value, so the rows are unevenly spaced too.
            step = random(60, 80);
        }
    }
}

std::function<std::string()> oneOf(std::string_view imagePattern, int count) {
    // The function outlives this call, so it owns a copy of the pattern. Each call draws a new
    // number, so the pictures of one node can differ.
    return [pattern = std::string(imagePattern), count] {
        return Utilities::format(pattern, Utilities::itos(Utilities::getRandomNumberWithinRange(1, count + 1)));
    };
}

}  // namespace

void DomUtils::addMusicNodeAnimation(Node* node, std::string_view imagePattern) {
    scatter(node, oneOf(imagePattern, 4));
}

void DomUtils::addFireFlyAnimation(Node* node, std::string_view imagePath) {
    scatter(node, [path = std::string(imagePath)] { return path; });
}

void DomUtils::addFloatingDropsAnimation(Node* node, std::string_view imagePattern, int count, int z,
                                         int firstRowStep) {
    scatter(node, oneOf(imagePattern, count), z, firstRowStep);
}

}  // namespace WhApp::Common
