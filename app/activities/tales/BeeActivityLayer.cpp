/*
 * Plays a bee's story in ten scenes, 0 to 9, in which the child dresses the bee, gathers nectar,
 * stirs honey and feeds the queen. There is no table of scenes: each step names its successor
 * through goOn, after fixed seconds or from the handler of a tap, so a step that doesn't get there
 * ends the chain. Each scene is opened from its file first, and its nodes are looked up by name
 * only after that. The colours chosen in scenes 3 and 7 stay in dressColors, from which the later
 * scenes dress the bee. feedTheQueen completes the activity.
 */
#include "activities/tales/BeeActivityLayer.h"

#include "controls/ui/LayoutHelper.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings beeSettings{.name = "BeeActivityLayer",
                                   .folder = "activities/b_bee_v2/",
                                   .color = {156, 156, 205, 255},
                                   .sceneKeys = {.rotation = true, .flips = true, .animations = true, .childLevels = 1},
                                   .music = {"bee_activity_background_music", 0.5f}};
// Objects of one source file are initialised from top to bottom, so the settings have to stand
// above the row that reads their name.
const GameRow<BeeActivityLayer> row{beeSettings.name};

constexpr std::string_view SceneFile = "json/activities/b_bee/beeActivity_scene_{0}.json";
// These names serve as selectors in the scenes, as keys of dressColors and as parts of picture
// paths. "boots" is in both lists, so scene 7 replaces the colour chosen in scene 3.
const std::vector<std::string> TripClothes = {"boots", "goggles", "jacket"}, CookClothes = {"boots", "dress", "hat"};
// The views point at string literals, which live as long as the program, so the tiles' handlers
// may keep them.
constexpr std::string_view Colours[] = {"blue", "pink", "red"}, FirstColour = Colours[0];
constexpr std::string_view Wardrobe = "dressup_assets/dressing_room_dress/{0}.png";

constexpr Point QueenBob{0, -6}, WorkerBob{2, -4};
constexpr Point Meadow{482.52f, 163.41f}, BowlInHand{103.47f, 33.25f};
constexpr int Flowers = 3, NectarFrames = 3, StirringFrames = 8, StirringLoops = 2;
// HoneyZ and StirrerZ order pictures inside the tub: the stirrer is in front of the honey.
constexpr int TubZ = 10, HoneyZ = 50, StirrerZ = 100, DrawerZ = 100, ButtonZ = 1000, NectarZ = 1500, BowlZ = 2000;
constexpr float TubScale = 0.8f, PercentOfQueenToCover = 2;

}  // namespace

BeeActivityLayer::BeeActivityLayer(const Url& uri) : ActivityLayer(beeSettings, uri) {}

// The start is recorded under the name too, and the game's own start waits until the page is entered.
void BeeActivityLayer::report(Moment moment) {
    // Just the start is treated differently here; the other moments go on to the base class.
    if (moment != Moment::Start) return ActivityLayer::report(moment);
    reportEvent(EventType::ActivityStart);
    recordEvent(EventType::ActivityStart, activityName);
}

void BeeActivityLayer::loadView() {
    reportEvent(EventType::GameStart);
    preloadAudioEffects({"bee_activity_screen_1", "bee_activity_screen_2", "bee_activity_screen_3_1",
                         "bee_activity_screen_5_1", "bee_activity_screen_10_3"});
    goOn(1.5f, &Bee::loadScene0);
}

// --- in the hive

void BeeActivityLayer::loadScene0() {
    // When a scene doesn't open, nothing more is scheduled, so the story stops here. The other
    // scenes follow the same rule.
    if (!openScene(0)) return;
    bob("bee3", WorkerBob);
    bob("bee4", WorkerBob);
    // The pause is a fixed number and isn't taken from the narration, so a longer recording needs
    // a longer pause here.
    goOn(3.5f, &Bee::loadScene1);
}

void BeeActivityLayer::loadScene1() {
    if (!openScene(1)) return;
    bob("queen", QueenBob);
    bob("bee3", WorkerBob);
    goOn(6.5f, &Bee::loadScene2);
}

void BeeActivityLayer::loadScene2() {
    if (!openScene(2)) return;
    bob("queen", QueenBob);
    goOn(10.6f, &Bee::loadScene3);
}

void BeeActivityLayer::bob(std::string_view selector, Point way) {
    const Action down = moveBy(0.5f, way);
    // A bee that isn't in the scene is passed over; its bobbing is decoration and the story goes
    // on without it.
    if (Node* bee = node(selector)) bee->run(forever(thereAndBack(down)));
}

// --- dressing

void BeeActivityLayer::loadScene3() {
    startDressing(3, TripClothes, "bee_activity_screen_3_2", 3, &Bee::loadScene4);
}

void BeeActivityLayer::loadScene7() {
    startDressing(7, CookClothes, "bee_activity_screen_7_2", 2, &Bee::loadScene8);
}

void BeeActivityLayer::startDressing(int scene, const Pieces& pieces, const std::string& praise, float praiseSeconds,
                                     Step next) {
    if (!openScene(scene)) return;
    // The pieces are copied into the member because the arrows and tiles use them long after this
    // call.
    dressItems = pieces;
    currentDressIndex = 0;
    // From the first piece the left arrow leads to the last, and the right arrow then finishes, so
    // a piece may never have been on display. It still needs a colour for setCorrectDress.
    for (const std::string& piece : pieces) dressColors[piece] = FirstColour;
    // This holds what happens at the end and, while it is set, also means that dressing is going
    // on. The arguments are captured by value, since they are gone by the time it runs.
    dressed = [=, this] {
        speak(praise);
        goOn(praiseSeconds, next);
    };
    // The drawer comes first, because showing the first piece changes the "displayImg" picture
    // that it creates.
    addDressSelectionDrawer();
    onColorTilePressed(FirstColour);
}

void BeeActivityLayer::addDressSelectionDrawer() {
    Sprite* bar = addPicture(contentNode, asset(Wardrobe, "bee_rectangular_bar"), onScreen(1, 0), DrawerZ, "drawer");
    bar->setAnchor(1, 0);
    const Point middle = shareOf(bar, 0.5f, 0.3f);
    Sprite* display =
        addPicture(bar, asset(Wardrobe, "display_tile_dress/bee_dress_display_frame"), middle, ButtonZ, "display");
    // The picture starts empty; onColorTilePressed fills it.
    addPictureInCenter(display, {}, 0, "displayImg");

    auto addControl = [&](const std::string& picture, Point at, std::string_view selector, std::function<void()> act) {
        // Once the last piece is confirmed, dressed is empty and the buttons do nothing. Without
        // this test a tap during the praise would use currentDressIndex when it already lies past
        // the last piece.
        auto pressed = [this, act] {
            if (dressed) act();
        };
        addButton(bar, picture, at, ButtonZ, selector, pressed, DivTouchEffect::TouchBegin);
    };
    const std::string left = asset(Wardrobe, "arrow_button/bee_left_arrow");
    const std::string right = asset(Wardrobe, "arrow_button/bee_right_arrow");
    addControl(left, {0.55f * sizeOf(left).width, middle.y}, "arrowLeft", [this] { onPrevButtonPressed(); });
    addControl(right, {bar->contentSize().width - 0.55f * sizeOf(right).width, middle.y}, "arrowRight",
               [this] { onNextButtonPressed(); });

    auto tileOf = [this](std::string_view colour) {
        return asset(Wardrobe, filled("colour_tile/bee_{0}_tile", colour));
    };
    const auto [width, height] = sizeOf(tileOf(FirstColour));
    // The strip is 3.3 tiles wide and centred on the display. With tiles 60 wide it starts 99 to
    // the left of the middle and measures 198, which leaves 18 for gaps between three tiles. More
    // colours would need a wider strip.
    const Rect strip{middle.x - 1.65f * width, display->boundingBox().maxY() + 0.1f * height, 3.3f * width, height};
    const GridSchema grid = LayoutHelper::getLocationsInGrid(strip, LayoutGrid::ColumnStaggered, 1, std::size(Colours));
    // The grid has one cell for each colour, so stepping through both together stays in range.
    auto cell = grid.cells.begin();
    for (std::string_view colour : Colours)
        addControl(tileOf(colour), *cell++, filled("colorTile_{0}", colour),
                   [this, colour] { onColorTilePressed(colour); });
}

// Shows the current piece in the given colour and records the choice in one go. Besides the tiles,
// the arrows and startDressing use it to bring up a piece in the first colour.
void BeeActivityLayer::onColorTilePressed(std::string_view colour) {
    const std::string& piece = dressItems[currentDressIndex];
    auto pictureIn = [&](std::string_view folder) {
        // For blue boots on the display this gives "display_tile_dress/boots/bee_blue_boots",
        // which asset then puts into the Wardrobe path.
        return asset(Wardrobe, filled("{0}/{1}/bee_{2}_{3}", folder, piece, colour, piece));
    };
    dressColors[piece] = colour;
    sprite("displayImg")->setTexture(pictureIn("display_tile_dress"));
    if (Sprite* worn = sprite(piece)) {
        // The piece may still be transparent on the bee until it is first chosen.
        worn->setOpacity(255);
        worn->setTexture(pictureIn("display_character_dress"));
    }
}

void BeeActivityLayer::onNextButtonPressed() {
    // With three pieces the index goes 0, 1, 2, and the third press makes it 3 and ends the
    // dressing. dressed is emptied before it is called, which switches the buttons off at once.
    if (++currentDressIndex == dressItems.size())
        std::exchange(dressed, nullptr)();
    else
        onColorTilePressed(FirstColour);
}

void BeeActivityLayer::onPrevButtonPressed() {
    // Adding the size before taking 1 away keeps the sum from going below zero: from piece 0 of 3
    // it is (0 + 3 - 1) % 3 = 2, the last one.
    currentDressIndex = (currentDressIndex + dressItems.size() - 1) % dressItems.size();
    onColorTilePressed(FirstColour);
}

// The dressing scene for these pieces must have run before, as it fills dressColors. The search is
// limited to the given bee, and a piece that it doesn't have is skipped.
void BeeActivityLayer::setCorrectDress(Node* bee, const Pieces& pieces) {
    for (const std::string& piece : pieces)
        if (Sprite* worn = findSprite(bee, piece))
            worn->setTexture(asset("dressup_assets/{0}/bee_{1}_{2}.png", piece, dressColors[piece], piece));
}

// --- gathering

void BeeActivityLayer::loadScene4() {
    Node* bee = openSceneWithBee(4, TripClothes);
    if (!bee) return;
    // The bee shrinks to nothing on its way, as if flying off. The flight takes 4 seconds and the
    // next scene comes at 5, so it is over by then.
    bee->run(together(moveTo(4, shifted(Meadow)), scaleTo(4, 0)));
    goOn(5, &Bee::loadScene5);
}

void BeeActivityLayer::loadScene5() {
    if (!openSceneWithBee(5, TripClothes)) return;
    constexpr std::string_view picture = "flower/bee_flower_{0}.png";
    // The bed takes the middle 60 percent of the width: on a screen 1000 wide, from 200 to 800.
    // Its height is that of the first flower's picture.
    const Rect bed{0.2f * visibleSize.width, 0, 0.6f * visibleSize.width, sizeOf(asset(picture, 1)).height};
    const GridSchema grid = LayoutHelper::getLocationsInGrid(bed, LayoutGrid::Regular, 1, Flowers);
    for (int number = 1; number <= Flowers; ++number) {
        div* flower = div::create();
        Sprite* bloom = addPicture(flower, asset(picture, number), {});
        // A bloom is made smaller to fit its cell but not larger: a factor of 0.5 is used as it
        // is, while 1.4 becomes 1. The flower then takes the scaled size, and only after that can
        // the bloom be centred in it.
        bloom->setScale(std::min(1.f, Utilities::getScaleF(bloom->contentSize(), grid.cellSize)));
        flower->setContentSize(bloom->contentSize() * bloom->scale());
        bloom->setPosition(flower->contentSize().center());
        // Half of its own height as the y of its centre makes the flower stand on the bottom edge.
        flower->setPosition({grid.cells[number - 1].x, flower->contentSize().height / 2});
        flower->setDivTouchEffect(DivTouchEffect::TouchBegin);
        DomUtils::setSelector(flower, filled("flower_{0}", number));
        contentNode->add(flower, ButtonZ);
    }
    // No flower has a tap handler yet. They get one in turn, so the child has to visit them in
    // order.
    activateNextFlower();
}

void BeeActivityLayer::activateNextFlower() {
    // The count goes up first, so the call that starts the scene makes it 1 and picks "flower_1";
    // after the third flower it is 4 and the scene ends.
    if (++flowerCount > Flowers) {
        speak("bee_activity_screen_5_3");
        return goOn(3.4f, &Bee::loadScene6);
    }
    if (flowerCount > 1) speak("bee_activity_screen_5_2");
    // The cast relies on loadScene5, which gives these names to divs.
    auto* flower = static_cast<div*>(node(filled("flower_{0}", flowerCount)));
    flower->onClick([this, flower] { sipFrom(flower); });
    // The gentle swelling shows which flower is next. One round takes 1.5 + 0.5 + 0.5 = 2.5
    // seconds.
    flower->run(forever(sequence(wait(1.5f), scaleTo(0.5f, 1.05f), scaleTo(0.5f, 1))));
}

void BeeActivityLayer::sipFrom(div* flower) {
    flower->stopActions();
    // The tap may come in the middle of a swell, so the size is put back by hand after the actions
    // are stopped.
    flower->setScale(1);
    // A second tap on the same flower would call activateNextFlower twice and skip one.
    flower->pauseClickProcessing();
    Node* bee = node("bee_flying");
    // The bee stops a little to the left of the flower's middle and above its top, at 1.2 times
    // its height.
    bee->run(moveTo(1, {flower->position().x - 0.35f * bee->contentSize().width, 1.2f * flower->contentSize().height}));

    const std::string frames = asset("screen_4/nectar/frame_{0}.png");
    Sprite* nectar = addPicture(flower, filled(frames, 1), shareOf(flower, 0.4f, 0.8f), NectarZ);
    nectar->setOpacity(0);
    // These times go with the steps around them: the nectar shows after 1 second, when the bee
    // arrives, and its fade starts at 2.3 and lasts 1, so it is gone at 3.3, when the next flower
    // is called.
    nectar->run(timeline({{1, fadeIn(0.01f)}, {1, film(frames, 1, NectarFrames, 0.1f)}, {2.3f, fadeOut(1)}}));
    playAlone("bee_activity_nector_pick");
    goOn(3.3f, &Bee::activateNextFlower);
}

void BeeActivityLayer::loadScene6() {
    Node* bee = openSceneWithBee(6, TripClothes);
    if (!bee) return;
    div* tub = addTub([this](div* tapped) {
        if (Node* nectar = node("nectar")) nectar->run(fadeOut(0.5f));
        addPictureInCenter(tapped, asset("screen_5/honey.png"), HoneyZ);
        speak("bee_activity_screen_6_2");
        goOn(2, &Bee::loadScene7);
    });
    // The tub takes no taps until the bee has reached it; the resume below uses the same flight
    // time, so the two must change together.
    tub->pauseClickProcessing();
    bee->run(moveTo(flightSeconds(), {tub->position().x - tub->contentSize().width / 3, bee->position().y}));
    after(flightSeconds(), [tub] { tub->resumeClickProcessing(); });
}

// --- the honey

void BeeActivityLayer::loadScene8() {
    if (!openSceneWithBee(8, CookClothes)) return;
    const std::string frames = asset("screen_5/honey_mixing/frame_{0}.png");
    // The path is captured by value, as the tap comes after this method has returned. The stirrer
    // that the handler looks up is added further down, before a tap can arrive.
    div* tub = addTub([this, frames](div*) {
        const Action stirring = film(frames, 1, StirringFrames, 0.2f, StirringLoops);
        node("honeyMixer")->run(stirring);
        // The wait is taken from the film itself, so it follows a change of the frame numbers: 8
        // frames of 0.2 seconds, twice, make 3.2 seconds.
        goOn(stirring.duration(), &Bee::onHoneyPrepered);
    });
    addPictureInCenter(tub, asset("screen_5/honey.png"), HoneyZ);
    // The first frame stands still in the tub until the tap starts the film.
    addPicture(tub, filled(frames, 1), shareOf(tub, 0.5f, 1) + Point{0, 30}, StirrerZ, "honeyMixer");
}

void BeeActivityLayer::onHoneyPrepered() {
    auto makeCookBeeTouchable = [this] {
        // Answering once keeps further taps from scheduling scene 9 again.
        onTap(node("bee_flying"), [this] { goOn(1, &Bee::loadScene9); }, {.when = Tap::Pressed, .once = true});
    };
    play(script({{0, say("bee_activity_screen_9_1")},
                 {3.3f, say("bee_activity_screen_9_2")},
                 {2.4f, say("bee_activity_screen_9_3")},
                 {0, makeCookBeeTouchable}}));
}

void BeeActivityLayer::loadScene9() {
    // Both are named as needed because the code below uses them without a null test.
    if (!openScene(9, {"bee_flying", "bee_queen"})) return;
    Node* bee = node("bee_flying");
    setCorrectDress(bee, CookClothes);
    Node* queen = node("bee_queen");
    // With the queen at 600 and 200 wide and a bee 100 wide, the bee stops at 600 - 200 - 50 =
    // 350, on the queen's left.
    const float beforeQueen = queen->position().x - queen->contentSize().width - bee->contentSize().width / 2;
    bee->run(moveTo(flightSeconds(), {beforeQueen, bee->position().y}));

    // The bowl is a child of the bee and the honey a child of the bowl, so both fly along without
    // actions of their own.
    Sprite* bowl = addPicture(bee, asset("screen_6/bowl.png"), BowlInHand, BowlZ);
    div* drop = addButton(bowl, asset("screen_6/honey.png"), shareOf(bowl, 0.5f, 0.6f), 0, "honey_drop", {},
                          DivTouchEffect::DraggableDiv);
    // The threshold is set low, so a slight overlap with the queen is enough for a small child's
    // drag.
    drop->pegMatchThreshold = PercentOfQueenToCover;
    drop->allowDrop(queen, [this, drop] { feedTheQueen(drop); });
}

void BeeActivityLayer::feedTheQueen(div* drop) {
    // The drop is hidden rather than removed, so the node stays alive while its own drop handler
    // is still running.
    drop->setVisible(false);
    const auto end = [this] { completeActivity(); };
    play(script({{0, say("bee_activity_screen_10_2")}, {1.4f, say("bee_activity_screen_10_3")}, {5.6f, end}}));
}

// --- what the scenes share

bool BeeActivityLayer::openScene(int scene, const std::vector<std::string_view>& neededObjects) {
    // On failure nothing is shown or narrated, and the callers return before they look for nodes.
    // neededObjects are the ones that the caller will use unchecked.
    if (!loadScene(filled(SceneFile, scene), neededObjects)) return false;
    showScene();
    narrate();
    return true;
}

// Returns the dressed bee, or nullptr when the scene doesn't open, so callers need one test for
// both.
Node* BeeActivityLayer::openSceneWithBee(int scene, const Pieces& worn) {
    if (!openScene(scene, {"bee_flying"})) return nullptr;
    Node* bee = node("bee_flying");
    setCorrectDress(bee, worn);
    return bee;
}

void BeeActivityLayer::goOn(float seconds, Step next) {
    after(seconds, std::bind(next, this));
}

float BeeActivityLayer::flightSeconds() const {
    // The bee's flight fills the time before the first narration: with a startTime of 2.5 it flies
    // for 2.5 seconds. Without narration the time is 0 and the bee is in its place at once.
    // sceneData must be loaded, so this belongs after openScene.
    return sceneData->narationAudios.empty() ? 0 : sceneData->narationAudios.front().startTime;
}

// It answers one tap.
div* BeeActivityLayer::addTub(std::function<void(div*)> tapped) {
    const std::string picture = asset("screen_5/tub.png");
    const auto [width, height] = sizeOf(picture);
    // The tub stands a little left of the middle and low on the screen: for a screen 1000 wide and
    // a picture of 300 by 200 this gives 500 - 42 = 458 and 100 - 40 = 60. The unscaled size is
    // used, as the scale is set later.
    const Point place{visibleSize.width / 2 - 0.14f * width, height / 2 - 40};
    div* tub = addButton(contentNode, picture, place, TubZ, "tub", {}, DivTouchEffect::TouchBegin);
    tub->setScale(TubScale);
    // The handler needs the tub itself, which exists only after addButton has returned, so it is
    // attached here and not passed above.
    tub->onClickOnce([tub, tapped] { tapped(tub); });
    return tub;
}

}  // namespace WhApp::ActivityCommon
