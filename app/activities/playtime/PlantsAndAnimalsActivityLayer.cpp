/*
 * Tells a fixed story screen by screen and ends with two sorting boards. Each scene method sets up
 * its nodes and plays a timeline, and the timeline's last entry either loads the next scene or
 * waits for a tap whose handler carries the story on. Nodes are found again by name ("kangaroo",
 * "plant", "carrot"), so a handler relies on the scene before it having added them. Times in a
 * timeline count from its start and are matched by hand to the movements they go with.
 */
#include "activities/playtime/PlantsAndAnimalsActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings plantsSettings{
    .name = "PlantsAndAnimalsActivityLayer", .folder = "activities/plants_animals/", .music = {GuidedStoryMusic}};
const GameRow<PlantsAndAnimalsActivityLayer> row{plantsSettings.name};

constexpr std::string_view HopFrames = "activities/kangaroo_activity/animation/baby_hop/{0}.png";
constexpr std::string_view Babies[] = {"rabbit1", "rabbit2", "rabbit3"};
// The two grounds are shares of the visible height, and pictures stand on them with their lower
// edge.
constexpr float Ground = 0.28f, PlantGround = 0.13f, HopFrameSeconds = 0.1f;
constexpr int FramesOfAHop = 5, PicturesOfAKind = 6;

}  // namespace

PlantsAndAnimalsActivityLayer::PlantsAndAnimalsActivityLayer(const Url& uri) : GuidedStoryLayer(plantsSettings, uri) {}

void PlantsAndAnimalsActivityLayer::loadView() {
    prepareStory({"1_1", "3_2", "4_4", "5_2", "5_3", "6_1", "6_3"});
    loadScene1();
}

void PlantsAndAnimalsActivityLayer::loadScene1() {
    showTakeOff("screen_1/background_1.png", {0.32f, 0.14f}, [this] { loadScene2(); });
}

void PlantsAndAnimalsActivityLayer::loadScene2() {
    newScreen(asset("screen_2/background_2.png"));
    Sprite* guide = showMainCharacter();
    const float x = 0.533f * visibleSize.width;
    // The goal uses the guide's resting height, so it has to be read before the next line lifts
    // the guide above the screen. The other way round, the guide would head for a point out of
    // sight.
    guide->run(moveTo(2.5f, {x, guide->position().y}));
    guide->setPosition({x, visibleSize.height + guide->contentSize().height});
    guide->setScale(0.5f);
    addCaption("text/text_1.png", 0.05f, 5);
    play(timeline({{2.5f, narration("2_1")}, {7, [this] { loadScene3(); }}}));
}

// --- who moves?

void PlantsAndAnimalsActivityLayer::loadScene3() {
    newScreen(asset("screen_3/background.png"));
    showMainCharacter();
    Sprite* snail = addSnail(Ground);
    snail->run(moveTo(4.5f, {0.4f * visibleSize.width, snail->position().y}));

    const std::string kangaroo = filled(HopFrames, 1);
    const auto [width, height] = sizeOf(kangaroo);
    // The centre lies 0.6 widths past the right edge, so the whole picture waits out of sight, a
    // tenth of its width beyond.
    addPicture(contentNode, kangaroo, {seenArea().maxX() + 0.6f * width, Ground * visibleSize.height + height / 2}, 5,
               "kangaroo");
    // The snail arrives at 4.5 s, just as 3_1 starts. The kangaroo sets off at 13.1 s, and 9 hops
    // of 5 frames at 0.1 s take 4.5 s, so it lands at 17.6 s, when 3_3 starts. Change the hops and
    // these times must follow.
    play(timeline({{4.5f, narration("3_1")},
                   {7.6f, narration("3_2")},
                   {13.1f, [this] { hopTo(0.75f * visibleSize.width, 9); }},
                   {17.6f, narration("3_3")},
                   {21.6f, awaitTap([this] { OnKangarooTouch(); })}}));
}

void PlantsAndAnimalsActivityLayer::hopTo(float x, int hops) {
    Node* kangaroo = node("kangaroo");
    // The slide takes its duration from the film, so the kangaroo can't glide on after its last
    // hop, whatever the number of hops. The height stays as it is.
    const Action hopping = film(HopFrames, 1, FramesOfAHop, HopFrameSeconds, std::uint32_t(hops));
    kangaroo->run(together(hopping, moveTo(hopping.duration(), {x, kangaroo->position().y})));
}

void PlantsAndAnimalsActivityLayer::OnKangarooTouch() {
    // Eight hops take 4 s, which is why 3_4 starts at 4. The goal is a full width past the left
    // edge, so nothing of the kangaroo is left in sight.
    hopTo(seenArea().minX() - node("kangaroo")->contentSize().width, 8);
    addCaption("text/text_2.png", 0.1f, 4);
    play(timeline({{4, narration("3_4")}, {8.6f, [this] { loadScene4(); }}}));
}

void PlantsAndAnimalsActivityLayer::loadScene4() {
    // There is no newScreen here: the scene goes on with the snail and the caption of scene 3 and
    // can't be started without them.
    node("text")->remove();
    sprite("snail")->setFlippedX(true);
    addStanding("screen_4/plant.png", 0.75f * visibleSize.width, PlantGround, 5, "plant");
    play(timeline({{0, narration("4_1")}, {2.3f, narration("4_2")}, {5.3f, awaitTap([this] { OnPlantTouch(); })}}));
}

void PlantsAndAnimalsActivityLayer::OnPlantTouch() {
    swell(node("plant"), 0.25f);
    addCaption("text/text_3.png", 0.1f, 2.75f);
    play(timeline({{0.25f, narration("4_3")}, {2.75f, narration("4_4")}, {8.75f, [this] { loadScene5(); }}}));
}

// --- who eats?

void PlantsAndAnimalsActivityLayer::loadScene5() {
    newScreen(asset("screen_3/background.png"));
    const Rect guide = showMainCharacter()->boundingBox();
    const std::string carrot = asset("screen_5/carrot_icon.png");
    const auto [width, height] = sizeOf(carrot);
    // The carrot's lower edge is level with the middle of the guide, and 0.3 of its width
    // separates the two.
    addPicture(contentNode, carrot, {guide.maxX() + 0.8f * width, guide.midY() + height / 2}, 30, "carrotIcon");

    constexpr std::string_view mother = "screen_5/sad_bunny/mother_bunny.png",
                               baby = "screen_5/sad_bunny/baby_bunny.png";
    const float motherWidth = sizeOf(asset(mother)).width, babyWidth = sizeOf(asset(baby)).width;
    float x = visibleSize.width / 2 + 0.6f * motherWidth;
    addStanding(mother, x, Ground, 3, "motherRabbit");
    // The loop adds a baby's width before it places each one, so half a width is taken off first.
    // With a mother 100 wide and babies 40 wide, the babies stand 120, 160 and 200 to the right of
    // her centre, side by side.
    x += motherWidth - babyWidth / 2;
    for (std::string_view name : Babies) addStanding(baby, x += babyWidth, Ground, 3, name);
    play(timeline({{0, narration("5_1")}, {2.4f, narration("5_2")}, {7.5f, awaitTap([this] { onCarrotTouch(); })}}));
}

void PlantsAndAnimalsActivityLayer::onCarrotTouch() {
    node("carrotIcon")->setOpacity(0);
    // Changing the texture keeps each rabbit's place and name; just the mood of the picture
    // differs.
    sprite("motherRabbit")->setTexture(asset("screen_5/happy_bunny/mother_bunny.png"));
    for (std::string_view name : Babies) sprite(name)->setTexture(asset("screen_5/happy_bunny/baby_bunny.png"));
    addCaption("text/text_4.png", 0.1f, 0, 1);
    play(timeline({{0, narration("5_3")}, {6.8f, [this] { loadScene6(); }}}));
}

void PlantsAndAnimalsActivityLayer::loadScene6() {
    newScreen(asset("screen_6/sky_background.png"));
    addPictureInCenter(contentNode, asset("screen_6/ground_background.png"), 10, "bgSprite2");
    Sprite* guide = showMainCharacter();
    // Depth matters on this screen: the sun at 2 rises behind the ground at 10, the plant at 15
    // stands before it, and the guide at 100 has the carrot at 101 in front.
    guide->setZ(100);
    const Point hand{guide->boundingBox().maxX(), guide->position().y};
    addPicture(contentNode, asset("screen_6/carrot.png"), hand, 101, "carrot");
    addStanding("screen_4/plant.png", 0.6f * visibleSize.width, PlantGround, 15, "plant");
    play(timeline({{0.5f, narration("6_1")}, {5.5f, awaitTap([this] { OnFeedingPlant(); })}}));
}

void PlantsAndAnimalsActivityLayer::OnFeedingPlant() {
    Node* carrot = node("carrot");
    // Half the carrot's height is added because the position is its centre; its lower edge then
    // rests on the ground line.
    carrot->run(moveTo(1.5f, onScreen(0.4f, Ground) + Point{0, carrot->contentSize().height / 2}));
    addCaption("text/text_5.png", 0.05f, 6.12f, 1);
    // The wait for a tap is made here but starts when the timeline reaches 15.817 s, after 6_4 has
    // begun.
    const Action watering = awaitTap([this] { onWateringPlant(); });
    play(timeline(
        {{3.5f, narration("6_2")}, {6.12f, narration("6_3")}, {13.117f, narration("6_4")}, {15.817f, watering}}));
}

void PlantsAndAnimalsActivityLayer::onWateringPlant() {
    node("carrot")->remove();
    node("text")->remove();
    water(node("plant"), "screen_6", {-0.15f, -0.2f}, 30);
    // The narration holds back until the watering is over, hence the shared constant instead of a
    // number.
    play(timeline({{WateringSeconds, narration("6_5")}, {9.2f, awaitTap([this] { showSun(); })}}));
}

void PlantsAndAnimalsActivityLayer::showSun() {
    const std::string sun = asset("screen_6/sun.png");
    const float height = sizeOf(sun).height;
    // The sun starts wholly below the screen and stops with its upper edge at 0.8 of the height.
    // For a sun 100 high on a screen 400 high, the centre goes from -100 to 270.
    addPicture(contentNode, sun, onScreen(0.4f, 0) - Point{0, height}, 2, "sun")
        ->run(moveTo(2, onScreen(0.4f, 0.8f) - Point{0, height / 2}));
    play(timeline({{2, narration("6_6")}, {5.79f, [this] { loadScene7(); }}}));
}

// --- sorting

void PlantsAndAnimalsActivityLayer::loadScene7() {
    const Action task = sequence(narration("7_1"), wait(3.8f), narration("7_2"), wait(2.8f));
    sortOut("plants", "animals", task, [this] { loadScene8(); });
}

void PlantsAndAnimalsActivityLayer::loadScene8() {
    sortOut("animals", "plants", sequence(narration("7_3"), wait(2.9f)), [this] { finishGame(); });
}

void PlantsAndAnimalsActivityLayer::sortOut(std::string_view wanted, std::string_view others, Action task, Step done) {
    auto picturesOf = [this](std::string_view kind) {
        std::vector<std::string> pictures;
        // The kind is both folder and file prefix, and numbers start at 1: "plants" gives
        // screen_7/plants/plants_1.png to plants_6.png. Both kinds need all six pictures, as each
        // is wanted on one board and among the others on the next.
        for (int i = 1; i <= PicturesOfAKind; i++) pictures.push_back(asset("screen_7/{0}/{1}_{2}.png", kind, kind, i));
        return pictures;
    };
    showBoard({.background = asset("screen_7/{0}.png", wanted),
               .box = asset("screen_7/bar.png"),
               .wanted = picturesOf(wanted),
               .others = picturesOf(others),
               .rightClip = clip("7_4"),
               .wrongClip = clip("7_5"),
               .task = task,
               .done = done});
}

}  // namespace WhApp::ActivityCommon
