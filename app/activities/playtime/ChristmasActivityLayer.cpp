/*
 * Plays ten numbered stories in turn, with a task after each of the first eight. showStory times
 * the pages and ends in endStory, which chooses building, colouring, the final scene or completion
 * from storyNumber. The last shape dropped, or the next button, calls loadNextStory, which raises
 * the number and starts showStory again. Coloured pictures live in coloredObjectsNode, apart from
 * the screen content that is cleared between tasks, so finalScene can bring them back by name.
 */
#include "activities/playtime/ChristmasActivityLayer.h"

#include "kit/Filling.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings christmas{.name = "ChristmasActivityLayer",
                                 .folder = "activities/christmas_activity/",
                                 .sceneKeys = {.rotation = true},
                                 .music = {"activities/christmas_activity/background_music.mp3", 0.5f}};
const GameRow<ChristmasActivityLayer> row{christmas.name};

// How long each page of each story stays.
const std::vector<float> PageSeconds[] = {
    {3, 3, 4, 3, 3, 3}, {3, 2}, {5, 1}, {3, 2}, {4, 2}, {3, 2}, {3, 3}, {3, 2}, {5}, {3, 4}};
constexpr float PauseSeconds = 1;  // before a story's first page, and after the last shape
constexpr int LastStory = 10;

// Each has two stories: after the first it is built, after the second coloured.
struct Craft {
    // The name is also the name of the JSON file with the shapes, and the selector under which
    // finalScene finds the coloured picture.
    std::string_view name, picture;
    Point finalPlace;  // as shares of the screen
    float finalScale = 1;
    bool isMirrored = false;
};
constexpr Craft Crafts[] = {{"tree", "christmas_tree/christmas_tree.png", {0.45f, 0.45f}},
                            {"snowman", "snowman/snowman.png", {0.6f, 0.4f}},
                            {"glove_1", "glove_1/glove_1.png", {0.3f, 0.6f}, 0.5f},
                            {"glove_2", "glove_2/glove_2.png", {0.7f, 0.6f}, 0.5f, true}};

// A shape and its slot are matched by objectId alone: the slot of "x" must be called "x_shadow".
constexpr std::string_view DropZone = "object", Tray = "shape_tray", SlotEnding = "_shadow";
constexpr Color3 SlotGrey{166, 166, 166};
constexpr int ColoredObjectsZ = 3, PictureZ = 100, HeldZ = 1000;

constexpr std::string_view NextPicture = "common/chrome/buttons/next_button_4.png";
constexpr std::string_view FirstColor = "8dc63f";
constexpr int SwatchesInARow = 4;
constexpr std::string_view Palette[] = {"ed1c24", "f26522", "f7941d", "fff200", "8dc63f", "69fffa", "00a651", "00a99d",
                                        "00aeef", "0072bc", "2e3192", "662d91", "92278f", "ec008c", "ffffff", "000000"};

}  // namespace

ChristmasActivityLayer::ChristmasActivityLayer(const Url& uri)
    : ActivityLayer(christmas, uri), fillColor(Utilities::parseHexColor4B(FirstColor)) {}

void ChristmasActivityLayer::loadView() {
    coloredObjectsNode = addScreenNode(this, ColoredObjectsZ);

    background = addPicture(this, asset("background.png"), visibleSize.center(), 0, "background");
    const Size teller = sizeOf(asset("character.png"));
    addPicture(this, asset("character.png"), {0.7f * teller.width, 0.6f * teller.height});
    caption = addPicture(this, asset("text/story_1/1.png"), onScreen(0.5f, 0.06f), 0, "text");
    showStory();
}

// --- the story

void ChristmasActivityLayer::showStory() {
    std::vector<Cue> cues;
    float seconds = PauseSeconds;
    for (int page = 1; float pageSeconds : PageSeconds[storyNumber - 1]) {
        // The number is the wait since the cue before, not since the start. Story 2 with {3, 2}
        // shows page 1 after 1 second, page 2 after 3 more, and ends 2 seconds later.
        cues.emplace_back(seconds, [this, page] { showPage(page); });
        seconds = pageSeconds;
        ++page;
    }
    cues.emplace_back(seconds, [this] { endStory(); });
    run(script(cues));
}

void ChristmasActivityLayer::showPage(int page) {
    // endStory hid the caption for the task before.
    caption->setVisible(true);
    caption->setTexture(asset("text/story_{0}/{1}.png", storyNumber, page));
    speak(clip("story_{0}/{1}", storyNumber, page));
}

void ChristmasActivityLayer::endStory() {
    // Stories 9 and 10 must leave before the table is read: both would give index 4, one past the
    // last craft.
    if (storyNumber == LastStory) return completeActivity();
    if (storyNumber == LastStory - 1) return finalScene();
    caption->setVisible(false);
    // Integer division gives both stories of a pair the same craft: 1 and 2 give 0, 3 and 4 give
    // 1, 7 and 8 give 3.
    const Craft& craft = Crafts[(storyNumber - 1) / 2];
    if (storyNumber % 2 == 1)
        assembleObject(craft.name);
    else
        loadColoringScene(craft.name, asset(craft.picture));
}

void ChristmasActivityLayer::loadNextStory() {
    // After building only the tray goes, so the finished object stays in view during the story
    // that leads to its colouring.
    if (storyNumber % 2 == 1) {
        if (Node* tray = node(Tray)) tray->remove();
    } else {
        clearScreen();
        for (Node* object : coloredObjectsNode->children()) {
            // Without its listeners the picture can no longer be filled while the story goes on.
            // It moves to the middle, now that the colour tray is gone, and keeps its height.
            object->removeListeners();
            object->setPosition({visibleSize.width / 2, object->position().y});
        }
    }
    ++storyNumber;
    showStory();
}

void ChristmasActivityLayer::finalScene() {
    for (const Craft& craft : Crafts) {
        Sprite* object = findSprite(coloredObjectsNode, craft.name);
        // assembleObject hid the earlier pictures each time a new object was begun.
        object->setVisible(true);
        object->setScale(craft.finalScale);
        object->setFlippedX(craft.isMirrored);
        object->setPosition(onScreen(craft.finalPlace.x, craft.finalPlace.y));
    }
    // Story 9 is followed directly by 10, without loadNextStory, which would clear things for a
    // next task.
    storyNumber = LastStory;
    showStory();
}

void ChristmasActivityLayer::showReplayButton() {
    caption->setVisible(false);
    ActivityLayer::showReplayButton();
}

// --- building

void ChristmasActivityLayer::assembleObject(std::string_view name) {
    if (storyNumber == 1) background->setTexture(asset("background_blurred.png"));
    // The pictures coloured so far are only hidden, since finalScene needs them again.
    for (Node* object : coloredObjectsNode->children()) object->setVisible(false);
    // The drop zone is named here because the code below uses its node without a test, unlike the
    // tray.
    if (!loadScene(asset("{0}.json", name), {DropZone})) return;
    clearScreen();
    placeObjects();
    // Made transparent and kept in place, because its bounding box still decides where a shape may
    // be dropped.
    node(DropZone)->setOpacity(0);
    if (Node* tray = node(Tray)) tray->setOpacity(255);

    // Only what has both a shape and a slot counts, so that the object can always be finished.
    for (const SceneObjectDataSchema& object : sceneData->objects) {
        Node* slot = node(object.objectId + std::string(SlotEnding));
        // This passes over the slots too, since nothing is called "x_shadow_shadow".
        if (!slot) continue;
        slot->setColor(SlotGrey);
        // The count needs no reset: it starts at 0, and the last drop of each object brings it
        // back there.
        ++remainingPieces;
        objectTouchListener(node(object.objectId), slot);
    }
    // With no pair there would be no last drop, and so nothing to call loadNextStory.
    if (remainingPieces == 0) giveUp(sceneJsonPath + " has no shapes");
}

void ChristmasActivityLayer::objectTouchListener(Node* shape, Node* slot) {
    auto dropped = [this, shape, slot](const Touch&) {
        // A shape need not hit its own slot: anywhere in the drop zone counts, and the shape then
        // jumps to its place.
        if (!node(DropZone)->boundingBox().contains(shape->position())) return false;
        // Place, scale and order are all taken from the slot before it is removed.
        shape->setPosition(slot->position());
        shape->setScale(slot->scaleX());
        shape->setZ(slot->z());
        slot->remove();
        playSound("effect_water_drop");
        if (--remainingPieces == 0) after(PauseSeconds, [this] { loadNextStory(); });
        return true;
    };
    onDrag(shape, {.dropped = dropped, .heldZ = HeldZ});
}

// --- colouring

void ChristmasActivityLayer::loadColoringScene(std::string_view name, const std::string& imagePath) {
    clearScreen();
    const std::string tray = asset("color_tray.png");
    // The tray's centre lies 0.6 of its width from the right edge, which leaves a margin of 0.1: a
    // tray 200 wide on a screen 1000 wide is centred at 880 and ends at 980.
    const Point trayPlace = onScreen(1, 0.45f) - Point{0.6f * sizeOf(tray).width, 0};
    addSwatches(addPicture(contentNode, tray, trayPlace, 0, Tray));
    // The picture goes into coloredObjectsNode to outlast this task, while tray and button go into
    // contentNode.
    enableTouchBehavior(addPicture(coloredObjectsNode, imagePath, onScreen(0.4f, 0.45f), PictureZ, name), imagePath);

    const Size button = sizeOf(NextPicture);
    // The child decides when the picture is finished, so one without any colour goes on as well.
    addButton(contentNode, NextPicture, {visibleSize.width - 0.6f * button.width, 0.6f * button.height}, 0, "next",
              [this] { loadNextStory(); });
}

void ChristmasActivityLayer::addSwatches(Node* tray) {
    const Size size = sizeOf(asset("color_swatch.png"));
    for (int index = 0; std::string_view color : Palette) {
        Sprite* swatch = Utilities::createSprite(asset("color_swatch.png"));
        swatch->setColor(Utilities::parseHexColor(color));
        div* button = createButton(swatch, [this, color] { fillColor = Utilities::parseHexColor4B(color); });
        addPictureInCenter(button, asset("swatch_overlay.png"));
        DomUtils::setSelector(button, color);
        const int column = index % SwatchesInARow, line = index / SwatchesInARow;
        button->setPosition({0.7f * size.width * float(2 * column + 1),
                             tray->contentSize().height - 0.65f * size.height * float(2 * line + 1)});
        tray->add(button);
        ++index;
    }
}

void ChristmasActivityLayer::enableTouchBehavior(Sprite* picture, const std::string& imagePath) {
    const Ref<Image> image = Image::fromFile(imagePath);
    if (!image) return;
    // The closure holds the image for as long as it can be tapped. fillColor is read through this
    // at the moment of the tap, so a swatch chosen later takes effect.
    onFill(picture, [=, this](Point at) { fillRegion(image, picture, at, fillColor); });
}

}  // namespace WhApp::ActivityCommon
