/*
 * Plays a knitting game: a splash title, then a room with granny, a stand of garments and a board
 * of yarn balls. Picking a garment stores it in selectedItem and brings in the cat, and from then
 * on control alternates between the cat and granny. The cat's errand lowers partsRemaining when a
 * ball is chosen and ends by starting granny's knitting, which tints one part of the garment and
 * makes the cat touchable again. When partsRemaining is 0 the activity completes instead. The room
 * is built in a fixed order, as later pieces are placed by measuring earlier ones.
 */
#include "activities/letter_scenes/YarnActivityLayer.h"

#include "common/Fonts.h"
#include "controls/dialogs/WhLabel.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings yarnSettings{.name = "YarnActivityLayer",
                                    .folder = "activities/y_yarn_activity/",
                                    .adId = "WHAdId_YarnActivity_Top",
                                    .interstitialAdId = "WHAdId_YarnActivity_Interstitial",
                                    .reports = Reports::Activity,
                                    .pageName = "YarnActivity",
                                    .startEvent = "YarnActivity",
                                    .color = {255, 133, 65, 255},
                                    .music = {"common/music/casual/background_cosy.mp3", 1},
                                    .replay = LoneReplay,
                                    .leavingEvent = EventType::ActivityCancelled};
// Must stay below yarnSettings: objects in one source file are initialised in the order they are
// written, and this one reads its name from there.
const GameRow<YarnActivityLayer> row{yarnSettings.name};

// The choice buttons keep references to these entries and selectedItem keeps a pointer to one, so
// the table has to outlive the layer, as it does with static storage.
constexpr YarnActivityLayer::Garment Garments[] = {{"scaff", {0.33f, 0.74f}, 2, "y_yarn_activity_8"},
                                                   {"hat", {0.73f, 0.75f}, 2.5f, "y_yarn_activity_9"},
                                                   {"socks", {0.28f, 0.37f}, 3, "y_yarn_activity_10"},
                                                   {"shirt", {0.63f, 0.37f}, 3.5f, "y_yarn_activity_11"}};

struct Yarn {
    std::string_view name, tint;
};
constexpr Yarn Purple{"purple", "EC018C"}, Red{"red", "FF3235"}, Green{"green", "62FF45"};
constexpr Yarn Shelves[] = {Purple, {"blue", "2EB3FF"}, Red, Green, {"yellow", "FFC300"}};  // from the bottom
constexpr int BallsPerShelf = 3;
constexpr std::string_view BallPicture = "y_yarn_ball_{0}.png";

// What moves over granny's body while she knits.
constexpr struct {
    std::string_view selector, frames;
    // One run of a part lasts frameCount * SecondsPerFrame * repeats: the hands take 4 * 0.2 * 4 =
    // 3.2 seconds, the face and legs 7 * 0.2 * 3 = 4.2, the yarn 15 * 0.2 = 3.
    int z, frameCount;
    std::uint32_t repeats;
} GrannyParts[] = {{"granny_face", "granny_weaving/granny_weaving_face_{0}.png", 2, 7, 3},
                   {"granny_hands", "granny_weaving/granny_weaving_hand_{0}.png", 3, 4, 4},
                   {"granny_legs", "granny_weaving/granny_weaving_leg_{0}.png", 2, 7, 3},
                   {"granny_yarn", "granny_weaving/granny_weaving_yarn_{0}.png", 4, 15, 1}};
constexpr std::string_view GrannyBody = "granny_weaving/granny_weaving_body.png";
constexpr int SleepFrames = 19;
// KnittingSeconds equals the length of the yarn film, so a change to that film's frames or to
// SecondsPerFrame calls for a new value here.
constexpr float SecondsPerFrame = 0.2f, SplashSeconds = 4.7f, KnittingSeconds = 3;

// From above the screen, until its lower edge meets `floor`, and a little up again.
void dropIn(Node* thing, float x, float floor) {
    const float height = thing->contentSize().height;
    thing->setPosition(onScreen(0, 1.1f) + Point{x, height});
    // The two small moves leave the thing 0.095 - 0.045 = 0.05 of the screen height above the
    // point where it first landed.
    thing->run(sequence(moveTo(1, {x, floor + height / 2}), moveBy(0.25f, onScreen(0, 0.095f)),
                        moveBy(0.25f, onScreen(0, -0.045f))));
}

}  // namespace

YarnActivityLayer::YarnActivityLayer(const Url& uri) : ActivityLayer(yarnSettings, uri) {}

void YarnActivityLayer::loadView() {
    showSplashScreen();
    add(Utilities::getTopBarForAdsSafety("FAB01B"), Topmost - 1);
    preloadAudioEffects({"y_yarn_activity_3"});
}

void YarnActivityLayer::showSplashScreen() {
    Label* letter = WhLabel::createLabel("Y   For", Fonts::getENTitleFont(), 20);
    Label* word = WhLabel::createLabel("Yarn", Fonts::getENTitleFont(), 20);
    letter->setColor({0, 228, 255});
    word->setColor({251, 255, 0});
    div* title = div::create({std::max(letter->contentSize().width, word->contentSize().width),
                              letter->contentSize().height + word->contentSize().height});
    title->addChildToTop(letter);
    title->addChildToBottom(word);
    title->setPosition(onScreen(0.5f, 1.3f));
    title->run(sequence(moveTo(0.75f, onScreen(0.5f, 0.5f)), thereAndBack(moveBy(0.1f, {0, 7}))));
    contentNode->add(title, 1);

    const auto dropBall = [this](Yarn yarn, float side, float delay) {
        const std::string picture = asset(BallPicture, yarn.name);
        // With side -1, 0 or 1 the balls stand 1.3 picture widths apart, so there is a gap of 0.3
        // widths between neighbours.
        const Point aside{side * 1.3f * sizeOf(picture).width, 0};
        Sprite* ball = addPicture(contentNode, picture, onScreen(0.5f, 1.3f) + aside, 2);
        ball->setColor(Utilities::parseHexColor(yarn.tint));
        ball->run(
            sequence(wait(delay), moveTo(0.8f, onScreen(0.5f, 0.15f) + aside), thereAndBack(moveBy(0.3f, {0, 40}))));
    };
    dropBall(Purple, 0, 1);
    dropBall(Red, -1, 1.2f);
    dropBall(Green, 1, 1.4f);
    // The voice starts at 0.75 seconds, just as the title reaches the middle. The last ball lands
    // at 1.4 + 0.8 = 2.2 seconds, well before the room replaces the splash.
    play(timeline({{0.75f, say("y_yarn_activity_1")}, {SplashSeconds, [this] { startLoadingGameScene(); }}}));
}

// --- the room

void YarnActivityLayer::startLoadingGameScene() {
    // Clears away the title and the balls, which were added to the same node the room now goes
    // into.
    contentNode->removeChildren();
    const std::string background = asset("y_bg_new.png");
    sceneNode = Node::create();
    // The scene takes the size of the background, not of the screen; walk() scrolls it by the
    // difference between the two.
    sceneNode->setContentSize(sizeOf(background));
    contentNode->add(sceneNode);
    addPictureInCenter(sceneNode, background, 1);
    // The order matters: the stand is placed beside the chair, so granny has to be there first.
    createGrannyCharacter();
    createClothChoosingStand();
    createYarnCounter();
}

void YarnActivityLayer::createGrannyCharacter() {
    Sprite* chair = addPicture(sceneNode, asset("granny_weaving/granny_weaving_chair.png"), {}, 3, "granny_chair");
    addPictureInCenter(chair, asset(GrannyBody), 1, "granny_body");
    // The parts get their first frame and are registered under their selectors, by which the
    // sleeping and knitting code finds them again.
    for (const auto& part : GrannyParts) addPictureInCenter(chair, asset(part.frames, 1), part.z, part.selector);
    // No yarn shows until knitting starts; grannyKnittingAnimation makes it opaque and gives it
    // the colour of the ball.
    node("granny_yarn")->setOpacity(0);
    const float width = chair->contentSize().width;
    dropIn(chair, 0.55f * width, 0);

    const std::string table = asset("y_yarn_table.png");
    addPicture(sceneNode, table, onScreen(0, 0.09f) + Point{width, sizeOf(table).height / 2}, 2);
}

void YarnActivityLayer::createClothChoosingStand() {
    stand = addPicture(sceneNode, asset("y_shell_1.png"), {}, 5, "stand");
    // The chair is still falling at this moment, but it falls straight down, so its right edge can
    // already be relied on.
    dropIn(stand, node("granny_chair")->boundingBox().maxX() + 0.7f * stand->contentSize().width,
           0.02f * visibleSize.height);
    for (const Garment& garment : Garments) {
        div* choice = createClickableItemChoice(garment);
        DomUtils::setSelector(choice, filled("{0}Div", garment.kind));
        choice->setPosition(shareOf(stand, garment.place.x, garment.place.y));
        choice->setScale(0);
        // Each choice waits its own popsInAfter, then overshoots to 1.2, dips to 0.85 and settles
        // at full size, so the garments appear one after another.
        choice->run(sequence(wait(garment.popsInAfter), scaleTo(0.32f, 1.2f), scaleTo(0.25f, 0.85f), scaleTo(0.2f, 1)));
        stand->add(choice);
        itemChoices.push_back(choice);
    }
    prompt(3.5f, "y_yarn_activity_2");
}

// Its parts lie over each other, each in a picture of the whole's size.
Node* YarnActivityLayer::createGarmentObject(const Garment& garment) const {
    Node* object = Node::create();
    // Lets one setColor on the whole garment reach its parts, which is how the choices on the
    // stand are greyed.
    object->setColorCascades(true);
    object->setContentSize(sizeOf(asset("items/{0}_1.png", garment.kind)));
    object->setAnchor(0.5f, 0.5f);
    for (int part = 1; part <= partsTotal; ++part) {
        // The picture's name is also the part's selector, such as "hat_1" to "hat_4";
        // partKnitCompleted builds the same string to find the part to tint.
        const std::string name = filled("{0}_{1}", garment.kind, part);
        addPictureInCenter(object, asset("items/{0}.png", name), 0, name);
    }
    return object;
}

div* YarnActivityLayer::createClickableItemChoice(const Garment& garment) {
    Node* object = createGarmentObject(garment);
    object->setColor(Utilities::parseHexColor("AFAFAF"));
    addPictureInCenter(object, asset("items/shadow_{0}.png", garment.kind), -1);
    return createButton(object, [this, &garment] { onItemSelected(garment); });
}

void YarnActivityLayer::createYarnCounter() {
    yarnBoard = addPicture(sceneNode, asset("y_yarn_board.png"), {}, 20);
    const Size size = yarnBoard->contentSize();
    // Puts the board's top right corner at 99% of the scene's width and at its very top, by
    // stepping back half the board's size from there.
    yarnBoard->setPosition(shareOf(sceneNode, 0.99f, 1) - size.center());
    const Rect area{shareOf(yarnBoard, 0.1f, 0.08f), {0.8f * size.width, 0.82f * size.height}};
    const GridSchema grid =
        LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, int(std::size(Shelves)), BallsPerShelf);
    // A ball may fill its cell's width but no more than 0.117 of the board's height, whichever
    // limit is met first.
    const Size room{grid.cellSize.width, 0.117f * size.height};

    for (std::size_t i = 0; i < grid.cells.size(); ++i) {
        // Integer division turns a cell into its shelf: cells 0 to 2 give shelf 0, purple, and
        // cell 14 gives 14 / 3 = 4, yellow. This relies on the grid listing its cells row by row
        // from the bottom.
        const Yarn& yarn = Shelves[i / BallsPerShelf];
        const Color3 color = Utilities::parseHexColor(yarn.tint);
        Sprite* picture = Utilities::createSprite(asset(BallPicture, yarn.name));
        picture->setName("yarnBall");
        picture->setColor(color);
        scaleToFit(picture, room);
        div* ball = createButton(picture, {});
        // The handler is set after creation because it needs the pointer to the ball itself. The
        // colour is captured by value, as the local is gone when the tap comes.
        ball->onClick([this, ball, color] { yarnSelected(ball, color); });
        ball->setPosition(grid.cells[i]);
        yarnBoard->add(ball);
    }
}

void YarnActivityLayer::onItemSelected(const Garment& garment) {
    if (selectedItem) return;  // another finger was quicker
    selectedItem = &garment;
    // The choices stay on the stand under the workboard, so their taps are switched off.
    for (div* choice : itemChoices) choice->pauseClickProcessing();
    Sprite* workBoard = addPictureInCenter(stand, asset("y_shell_2.png"), 100, "workboard");
    // A fresh copy without the grey tint or the shadow; its parts are coloured one at a time as
    // granny knits.
    Node* object = createGarmentObject(garment);
    object->setPosition(workBoard->contentSize().center());
    workBoard->add(object);

    createCat();
    letGrannyDoze();
    prompt(0, "y_yarn_activity_3", [this] { prompt(6, "y_yarn_activity_4"); });
}

// --- granny

void YarnActivityLayer::letGrannyDoze() {
    // The name lets others cancel the wait, and also tell whether it has run out: once the timer
    // has fired, it is no longer scheduled.
    once(IdleSeconds, GrannySleeping, [this] { toggleGrannySleepingAnimation(true); });
}

// Asleep, her body's pictures show all of her.
void YarnActivityLayer::toggleGrannySleepingAnimation(bool isAsleep) {
    for (const auto& part : GrannyParts) node(part.selector)->setOpacity(isAsleep ? 0 : 255);
    Sprite* body = sprite("granny_body");
    if (isAsleep) {
        loopFilm(body, asset("granny_sleeping/granny_sleep_{0}.png"), 1, SleepFrames, SecondsPerFrame);
        loopSound("y_yarn_activity_nanny_snoring");
    } else {
        body->stopActions();
        // Stopping the film would leave whichever sleeping frame was showing, so the waking
        // picture is put back by hand.
        body->setTexture(asset(GrannyBody));
        // Ends the looping snore, but every other sound effect with it, so effects meant to be
        // heard must start after this call.
        AudioManager::getInstance()->stopAllSoundEffects();
    }
}

void YarnActivityLayer::grannyKnittingAnimation(Color3 color) {
    node("granny_yarn")->setOpacity(255);
    node("granny_yarn")->setColor(color);
    for (const auto& part : GrannyParts)
        node(part.selector)->run(film(asset(part.frames), 1, part.frameCount, SecondsPerFrame, part.repeats));
    // The face and legs are still moving when this fires, for another 1.2 seconds.
    after(KnittingSeconds, [this, color] { partKnitCompleted(color); });
}

void YarnActivityLayer::partKnitCompleted(Color3 color) {
    // partsRemaining was already lowered when the ball was chosen: after the first ball it is 3,
    // giving part 4 - 3 = 1, and after the fourth it is 0, giving part 4.
    const std::string part = filled("{0}_{1}", selectedItem->kind, partsTotal - partsRemaining);
    DomUtils::querySelector(node("workboard"), part)->run(tintTo(1, color));
    // On the last part the cat stays untouchable and granny's sleep timer is not restarted, so
    // nothing interrupts the ending.
    if (partsRemaining == 0) {
        playSound(selectedItem->narration);
        after(3.5f, [this] { completeActivity(); });
        return;
    }
    // Turns the cat towards the counter again, since it came back mirrored.
    catSprite->setFlippedX(false);
    catTouchable = true;
    playSound("y_yarn_activity_7");
    letGrannyDoze();
}

}  // namespace WhApp::ActivityCommon
