/*
 * Runs three scenes in which the child drags sea animals from a side bar onto their shadows.
 * openScene() clears the screen, sets sceneNumber and pegsRemaining and makes a shadow and a piece
 * for each animal; the scene then adds creatures that swim, rise and blow bubbles on their own. A
 * matching drop brings the animal to life and counts down, and the last one leads to the next
 * scene after a pause. As picture paths contain sceneNumber, openScene() has to come first in a
 * scene.
 */
#include "activities/everyday/OceanAnimalsActivityLayer.h"

#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings oceanSettings{.name = "OceanAnimalsActivityLayer",
                                     .folder = "activities/ocean_animals_activity/",
                                     .music = {"activities/octopus_activity/background.mp3"}};
const GameRow<OceanAnimalsActivityLayer> row{oceanSettings.name};

constexpr std::string_view BubblePicture = "screen_1/background/background_assets/background_bubble.png";
constexpr float FullWidth = 676;  // narrower screens show the pictures smaller
constexpr float MatchPercent = 2, SwimmingSpeed = 18, RisingSpeed = 20;
constexpr float SecondsToNextScene = 4, SecondsBetweenBubbles = 4;
constexpr int EruptionBubbles = 10;
// Background bubbles pass before the creatures but behind the bar. A dragged animal stays above
// the shadows, and an eruption covers everything else.
constexpr int DecorationZ = 2, FishBubbleZ = 3, BarZ = 4, ShadowZ = 50, AnimalZ = 100, EruptionZ = 300;

}  // namespace

OceanAnimalsActivityLayer::OceanAnimalsActivityLayer(const Url& uri)
    : ActivityLayer(oceanSettings, uri), scaleFactor(visibleSize.width / FullWidth) {}

void OceanAnimalsActivityLayer::loadView() {
    loadScene1();
    speak(clip("instruction"));
}

void OceanAnimalsActivityLayer::loadScene1() {
    // The oyster's false stands for hasEyes: it gets no film of eyes, but bubbles burst from it
    // when it is placed.
    openScene(1, {{"oyster", {0.8f, 0.2f}, 7, false}, {"red_octopus", {0.5f, 0.4f}, 2}});
    const auto [width, height] = sizeOf(decoration("background_fish_1"));
    moveNodeToRight(addDecoration("background_fish_1", onScreen(0, 0.1f) + Point{width, height}));
    Sprite* smallFish = addDecoration("background_fish_1", onScreen(0, 0.1f) + Point{2 * width, 0}, 0.8f);
    moveNodeToRight(smallFish);
    fishCreateBubbleAnim(smallFish, false);

    const Size size = sizeOf(decoration("background_sea_horse"));
    Sprite* seaHorse = addDecoration("background_sea_horse", {visibleSize.width - size.width, size.height});
    DomUtils::upDownEffect(seaHorse, 1, 5);
    addJellyfish();
}

void OceanAnimalsActivityLayer::loadScene2() {
    openScene(
        2,
        {{"ocra_fish", {0.5f, 0.5f}, 6}, {"purple_oscar_fish", {0.78f, 0.2f}, 4}, {"red_oscar_fish", {0.9f, 0.4f}, 4}});
    const auto [width, height] = sizeOf(decoration("background_fish"));
    Sprite* fish = addDecoration("background_fish", onScreen(0, 0.1f) + Point{width, height});
    moveNodeToRight(fish);
    fishCreateBubbleAnim(fish, false);
    addJellyfish();
}

void OceanAnimalsActivityLayer::loadScene3() {
    openScene(3, {{"yellow_octopus", {0.45f, 0.5f}, 2}, {"oyster", {0.8f, 0.2f}, 7, false}});
    const auto [width, height] = sizeOf(decoration("fish_4"));
    // Three fish of one kind are placed around this point: one on it, one a width ahead and a
    // height lower, one two heights below, like an arrowhead pointing to the right.
    const Point shoal = onScreen(0.2f, 0.7f) + Point{width, 0};
    moveNodeToRight(addDecoration("fish_4", shoal, 0.8f));
    moveNodeToRight(addDecoration("fish_4", shoal + Point{width, -height}));
    moveNodeToRight(addDecoration("fish_4", shoal - Point{0, 2 * height}, 0.8f));

    // This pair stays where it is. The second fish is placed from the first one's position, a
    // width to the left and its height lower, and blows its bubbles from its left side.
    const Sprite* resting = addDecoration("fish_1", onScreen(1, 0.5f) - Point{1.1f * width, 0});
    fishCreateBubbleAnim(addDecoration("fish_2", resting->position() - Point{width, resting->contentSize().height}),
                         true);
    addDecoration("starfish", {0.3f * visibleSize.width, sizeOf(decoration("starfish")).height});
}

void OceanAnimalsActivityLayer::moveToNextScene() {
    if (sceneNumber == 1) return loadScene2();
    if (sceneNumber == 2) return loadScene3();
    completeActivity();
}

// --- the animals to place

void OceanAnimalsActivityLayer::openScene(int number, const std::vector<Animal>& animals) {
    sceneNumber = number;
    newScreen(asset("screen_{0}/background/background_{1}.png", number, number));
    Sprite* bar = addPicture(contentNode, asset("rectangle_side_bar.png"), {0, 0}, BarZ);
    bar->setAnchor(0, 0);
    bar->setScaleX(scaleFactor);

    pegsRemaining = int(animals.size());
    // The bar's box is read after the scaling above, so that the slots match the width really
    // shown. They begin above the room kept for the corner button.
    const Rect slots{0, CornerButtonRoom, bar->boundingBox().width, 0.8f * bar->boundingBox().height};
    const GridSchema grid = LayoutHelper::getLocationsInGrid(slots, LayoutGrid::Regular, pegsRemaining, 1);
    for (std::size_t i = 0; i < animals.size(); i++) createPegHole(animals[i], grid.cells[i], grid.cellSize);
}

void OceanAnimalsActivityLayer::createPegHole(const Animal& animal, Point slot, Size cell) {
    Sprite* shadow =
        addPicture(contentNode, asset("screen_{0}/{1}/{2}_shadow.png", sceneNumber, animal.name, animal.name),
                   onScreen(animal.shadowAt.x, animal.shadowAt.y), ShadowZ);
    shadow->setScale(scaleFactor);

    const std::string picture = asset("screen_{0}/{1}/{2}.png", sceneNumber, animal.name, animal.name);
    // A picture too big for its cell is shrunk, a small one is never enlarged. If a picture of 300
    // by 200 needs 0.5, the piece becomes 150 by 100 and the body in it is scaled alike.
    const float scale = std::min(1.f, Utilities::getScaleF(sizeOf(picture), cell));
    div* piece = div::create(sizeOf(picture) * scale);
    Sprite* body = addPictureInCenter(piece, picture);
    body->setScale(scale);
    piece->setName(animal.name);
    piece->setPosition(slot);
    piece->pegMatchThreshold = MatchPercent;
    // The animal is copied into the handler: the scene's list is a temporary and is long gone when
    // the child drops the piece.
    piece->allowDrop(shadow, [=, this] {
        piece->setPosition(shadow->position());
        // In the bar the body had the size of its cell; now it takes that of the shadow, which
        // already includes scaleFactor.
        scaleToFit(body, shadow->boundingBox().size());
        // Made invisible rather than removed, because the bubbles below still take their place
        // from it.
        shadow->setOpacity(0);
        playSound("effect_drop");
        bringToLife(animal, body);
        if (!animal.hasEyes) bubblesErruptionAnim(shadow);
        // With three animals the first two drops leave 2 and 1; the third leaves 0, and the placed
        // animals can be watched for 4 s before the scene changes.
        if (--pegsRemaining == 0) after(SecondsToNextScene, [this] { moveToNextScene(); });
    });
    contentNode->add(piece, AnimalZ);
}

void OceanAnimalsActivityLayer::bringToLife(const Animal& animal, Sprite* body) {
    const std::string folder = asset("screen_{0}/{1}/animation/", sceneNumber, animal.name);
    loopFilm(body, folder + "frame_{0}.png", 1, animal.frames, 0.6f);
    // The eyes are a child of the body, so they share its place and scale. Their loop of two
    // frames at 0.9 s runs apart from the body's at 0.6 s, so the two don't move in step.
    if (animal.hasEyes) loopFilm(addPictureInCenter(body, {}, 0, "eyes"), folder + "eye_{0}.png", 1, 2, 0.9f);
}

// --- life in the background

std::string OceanAnimalsActivityLayer::decoration(std::string_view name) const {
    return asset("screen_{0}/background/background_assets/{1}.png", sceneNumber, name);
}

Sprite* OceanAnimalsActivityLayer::addDecoration(std::string_view name, Point at, float scale) {
    Sprite* creature = addPicture(contentNode, decoration(name), at, DecorationZ);
    creature->setScale(scale * scaleFactor);
    return creature;
}

void OceanAnimalsActivityLayer::addJellyfish() {
    constexpr std::string_view name = "background_jelly_fish";
    moveNodeToTop(addDecoration(name, {0.7f * visibleSize.width, sizeOf(decoration(name)).height / 2}));
}

void OceanAnimalsActivityLayer::moveNodeToRight(Node* swimmer) {
    const auto [x, y] = swimmer->position();
    const float width = swimmer->contentSize().width, end = visibleSize.width + width;
    // The goal lies a full width beyond the right edge and the restart a full width before the
    // left one, so the jump back is out of sight. On a screen of 1000, a fish 100 wide starting at
    // 100 swims to 1100, and this first crossing takes 1000 / 18, about 56 s.
    swimmer->run(forever(sequence(moveTo((end - x) / SwimmingSpeed, {end, y}), place({-width, y}))));
}

void OceanAnimalsActivityLayer::moveNodeToTop(Node* swimmer) {
    const auto [x, y] = swimmer->position();
    const float height = swimmer->contentSize().height, end = visibleSize.height + height;
    swimmer->run(forever(sequence(moveTo((end - y) / RisingSpeed, {x, end}), place({x, -height}))));
}

void OceanAnimalsActivityLayer::fishCreateBubbleAnim(Node* fish, bool fromLeft) {
    const Point mouth = shareOf(fish, fromLeft ? -0.5f : 0.5f, 0);
    // The mouth is an offset fixed once, but the fish's position is read anew for each bubble, so
    // the bubbles follow a swimming fish. The first comes after 4 s.
    auto blow = [this, fish, mouth] { moveFishBubble(addBubble(fish->position() + mouth, FishBubbleZ)); };
    play(forever(sequence(wait(SecondsBetweenBubbles), call(blow))));
}

// They come ever more slowly, in two columns.
void OceanAnimalsActivityLayer::bubblesErruptionAnim(const Node* source) {
    const Point left = source->position() + shareOf(source, 0.3f, -0.1f);
    const Point right = left + Point{0.8f * sizeOf(asset(BubblePicture)).width, 0};
    // Bubbles 0 and 1 both start at 0.5 s, since the first step adds nothing; then come 1, 2, 3.5,
    // 5.5 s and so on, up to 18.5 s for the tenth. Even ones rise on the right, odd ones on the
    // left. The places are copied as points, so the later bubbles don't need the source.
    float delay = 0.5f;
    for (int i = 0; i < EruptionBubbles; i++) {
        after(delay, [this, at = i % 2 ? left : right] { moveFishBubble(addBubble(at, EruptionZ)); });
        delay += 0.5f * float(i);
    }
}

Sprite* OceanAnimalsActivityLayer::addBubble(Point at, int z) {
    Sprite* bubble = addPicture(contentNode, asset(BubblePicture), at, z, "bubble");
    bubble->setScale(0.5f);
    return bubble;
}

void OceanAnimalsActivityLayer::moveFishBubble(Node* bubble) {
    const float speed = anyBetween(110, 300) / 10;
    // The goal is a tenth of the screen's height above the top. From 80 on a screen 800 high the
    // way is 800, which at a speed of 20 takes 40 s; the growing is over after 9 s. At the end the
    // bubble removes itself, or they would pile up unseen, as a fish blows one every 4 s.
    const float way = 1.1f * visibleSize.height - bubble->position().y;
    bubble->run(sequence(together(moveBy(way / speed, {0, way}), scaleTo(9, 1.2f)), removeSelf()));
}

}  // namespace WhApp::ActivityCommon
