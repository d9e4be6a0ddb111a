/*
 * Builds a scene from its record and takes it through one round of colouring. Pictures that can be
 * tapped are wrapped in buttons; a tap opens the board, takes the picture out of its button and
 * loads the pixels that later taps fill. Closing the board saves them, sends the picture home and
 * starts the timers for the ending and for the event that asks for the next scene. The chosen
 * object, its sprite and its pixels are set together when the board opens, and the later steps
 * rely on them.
 */
#include "activities/journeys/ColoringPageLayer.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "kit/Filling.h"
#include "kit/SavedPictures.h"

#include <filesystem>

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* ColorList = "json/activities/coloring_activity_v2/color_list.json";
constexpr const char* Table = "common/backgrounds/background_fullbleed/background_wood_4.png";
constexpr const char* Canvas = "activities/coloring_activity_v2/canvas/canvas.png";
constexpr const char* CloseButton = "common/chrome/quiz/cross_set_0.png";
constexpr const char* Skirt = "activities/coloring_activity_v2/d_activity/{0}.png";
constexpr const char* WordSound = "activities/coloring_activity_v2/{0}/{1}.mp3";

constexpr float DesignWidth = 568, NarrowBoardScale = 0.94f;
constexpr float MenuShare = 0.15f, BoardLowered = 20, CloseScale = 0.4f, FlightSeconds = 0.5f;
constexpr Size ListShare{0.9f, 0.72f};
constexpr float PencilGap = 5;
constexpr Point ListInset{11, 0};

// The last picture that was picked from several: in a later scene the dog wears it.
std::string selectedId;

const SavedPictures savedPictures("cbv2_cached");

// An earlier version kept them in a folder for each of theirs.
void gatherSavedPictures() {
    namespace fs = std::filesystem;
    // With an error code, a folder that can't be opened gives an iterator with nothing in it
    // instead of an exception.
    std::error_code failed;
    const fs::path folder = savedPictures.getLocalDir();
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, failed)) {
        const fs::path place = folder / entry.path().filename();
        // A file in a subfolder, such as x/cat.png, moves up to cat.png unless that name is taken.
        // Files that already lie at the top are their own destination, so they stay.
        if (entry.is_regular_file(failed) && !fs::exists(place, failed)) fs::rename(entry.path(), place, failed);
    }
}

// As the child has coloured it, at the size of the original whatever the window was then.
Sprite* createPicture(const ColoringObjectDataSchema& object) {
    // Until something has been picked there is no id to fill in, and the object shows its own
    // picture.
    const bool isSkirt = object.objectId.find("seclected_dog_skirt") != std::string::npos && !selectedId.empty();
    const std::string source = isSkirt ? filled(Skirt, selectedId) : object.imgSrc;
    Sprite* sprite = Utilities::createSprite(savedPictures.pathToShow(source));
    sprite->setContentSize(sizeOf(source));
    return sprite;
}

// It silences everything else, the music too.
Action playAudioFromId(const std::string& file) {
    return call([file] {
        // The order matters: the other way round, the new sound would be stopped as well.
        AudioManager::getInstance()->stopAllAudio();
        AudioManager::getInstance()->playAudioFromFile(file);
    });
}

}  // namespace

// On a narrow screen the whole scene is shown smaller, lying on a table.
ColoringPageLayer::ColoringPageLayer(ColoringSceneDataSchema scene) : sceneData(std::move(scene)) {
    boardContainer = div::create(Utilities::getWinSize());
    boardContainer->setPosition(Utilities::getWinCenter());
    add(boardContainer, 2);
    // This has to come before the scene is rendered, because the pictures are looked up among the
    // saved ones.
    gatherSavedPictures();
    renderScene();
    keepSafe(this, [this] { saveImageToDisk(); });
    if (!Utilities::isSmallDevice()) return;
    // A visible width of 426 gives a scale of 0.75. Only the container shrinks; the table is a
    // child of the layer itself and lies below it, at 1 against 2.
    boardContainer->setScale(Utilities::getVisibleSize().width / DesignWidth);
    addPicture(this, Table, Utilities::getWinCenter(), 1);
}

void ColoringPageLayer::leave() {
    AudioManager::getInstance()->stopAllSoundEffects();
}

// --- the scene

void ColoringPageLayer::renderScene() {
    addPictureInCenter(boardContainer, sceneData.bgUri);
    for (const Object& object : sceneData.objects) renderImage(object);
    if (sceneData.autoNav != 0) run(script({{sceneData.autoNav, [this] { navigateToNextPage(); }}}));
    for (const auto& [path, startTime] : sceneData.audios) run(script({{startTime, playAudioFromId(path)}}));
    // The actions find their nodes by selector, so they can start only when all objects have been
    // added.
    runActions(&Object::preActions);
}

void ColoringPageLayer::renderImage(const Object& object) {
    Sprite* sprite = createPicture(object);
    // A hidden object is still created, so that a fadeIn action can find it and bring it up.
    if (!object.isVisible) sprite->setOpacity(0);
    sprite->setScale(object.scaleX, object.scaleY);
    DomUtils::setSelector(sprite, object.objectId);
    Node* placed = sprite;
    // The handler keeps a reference into sceneData, which is const and lives as long as the layer.
    // Scale and selector stay on the sprite, while position and rotation go to the button around
    // it.
    if (object.isColoringImage || object.isSelectionImage)
        placed = createButton(
            sprite, [this, &object, sprite] { loadArtBoard(object, sprite); }, DivTouchEffect::PianoButton);
    placed->setPosition(shifted(object.position));
    placed->setRotation(object.rotation);
    boardContainer->add(placed, object.zIndex);
}

// The member pointer chooses between the actions for the beginning and those for the end.
void ColoringPageLayer::runActions(std::vector<sceneActionSchema> Object::*which) {
    for (const Object& object : sceneData.objects)
        for (const sceneActionSchema& action : object.*which) runAction(action);
}

void ColoringPageLayer::runAction(const sceneActionSchema& action) {
    Node* node = DomUtils::querySelector(this, action.nodeId);
    if (!node) return;
    // Each change waits for its own delay: a delay of 2 and a duration of 0.5 end 2.5 seconds
    // after the start. Actions on different nodes don't wait for one another.
    auto later = [&](Action change) { node->run(sequence(wait(action.delay), change)); };
    if (action.type == "moveTo") later(moveTo(action.duration, shifted(action.target)));
    if (action.type == "fadeIn") later(fadeIn(action.duration));
    if (action.type == "fadeOut") later(fadeOut(action.duration));
    if (action.type == "flip") node->setScaleX(-node->scaleX());
}

void ColoringPageLayer::navigateToNextPage() {
    events().send(NextColoringSceneEvent);
}

// --- the art board

void ColoringPageLayer::loadArtBoard(const Object& object, Sprite* sprite) {
    // Nothing resets the chosen object, so a scene opens its board once, and other pictures don't
    // react after that.
    if (chosen) return;
    AudioManager::getInstance()->stopAllAudio();
    // Only a picture that is offered for selection is remembered; one that is for colouring leaves
    // the earlier choice as it was.
    if (!object.isColoringImage) selectedId = object.objectId;
    chosen = &object;
    picture = sprite;
    pixels = savedPictures.getImageData(object.imgSrc);

    const float scale = Utilities::isSmallDevice() ? NarrowBoardScale : 1;
    board = createBoard(scale);
    const auto [width, height] = board->contentSize();
    const Point middle = Utilities::getWinCenter() - Point{0, BoardLowered};
    board->setAnchor(1, 0);  // it grows out of its lower right corner
    // The position is that of the lower right corner, so half the size is added to centre the
    // grown board: a board of 400 by 300 has its corner 200 to the right of the middle and 150
    // below it.
    board->setPosition(middle + Point{width / 2, -height / 2});
    board->setScale(0);
    // It grows to 1 and not to the scale, which createBoard has already worked into its size. The
    // picture below does need the scale.
    board->run(scaleTo(FlightSeconds, 1));
    boardContainer->add(board, Topmost - 1);

    Node* wrapper = picture->parent();
    pictureHome = wrapper->position();
    // The home position is read from the button, and the picture leaves it before the button is
    // removed; otherwise it would go too.
    picture->moveOver(boardContainer, Topmost);
    wrapper->remove();
    // The menu takes 15 percent of the width on the right, so the centre of the rest lies 7.5
    // percent to the left: 30 on a board 400 wide.
    const Point drawingArea = middle - Point{MenuShare * width / 2, 0};
    picture->run(together(moveTo(FlightSeconds, drawingArea), scaleTo(FlightSeconds, scale)));
    onFill(picture, [this](Point at) { fillAt(at); });
}

div* ColoringPageLayer::createBoard(float scale) {
    const Size canvas = sizeOf(Canvas), size{scale * canvas.width, scale * canvas.height};
    div* box = div::create(size);
    addPictureInCenter(box, Canvas)->setScale(scale);
    div* close = createButton(
        Utilities::createSprite(CloseButton), [this] { removeArtBoard(); }, DivTouchEffect::PianoButton);
    box->addChildToTopLeft(close);
    close->setScale(CloseScale);
    div* menuArea = div::create({MenuShare * size.width, size.height});
    box->addChildToRight(menuArea);
    loadColorMenu(menuArea);
    return box;
}

void ColoringPageLayer::loadColorMenu(div* menuArea) {
    const std::vector<ColorObjectSchema> colors = PencilList::read(ColorList);
    // The board still opens without pencils, only with an empty menu.
    if (colors.empty()) return log(filled("{0} has no pencils", ColorList));
    const auto [width, height] = menuArea->contentSize();
    ListView* list = pencils.create(colors, {ListShare.width * width, ListShare.height * height}, PencilGap);
    menuArea->addChildToRight(list);
    displace(list, -ListInset);
}

void ColoringPageLayer::fillAt(Point world) {
    // Without pixels there is nothing to fill, and nothing is marked for saving.
    if (!pixels) return;
    hasUnsavedColors = true;
    fillRegion(pixels, picture, world, pencils.color());
}

void ColoringPageLayer::removeArtBoard() {
    // The close button can be tapped again while the board shrinks; only the first tap counts.
    if (std::exchange(isBoardClosed, true)) return;
    picture->removeListeners();
    picture->run(together(moveTo(FlightSeconds, pictureHome), scaleTo(FlightSeconds, chosen->scaleY)));
    board->run(scaleTo(FlightSeconds, 0));
    saveImageToDisk();

    const std::string word = filled(WordSound, chosen->letterName, chosen->objectId);
    const bool teachesPhonics = AppManager::appName() == RegisteredApps::Cindermoss;
    run(teachesPhonics ? playPhonicSound(word) : playAudioFromId(word));
    // Both times count from the closing of the board, and neither waits for the other. With the
    // default delay of 1 the next scene is asked for after 2.5 seconds. Where phonics is taught
    // the ending starts after 4 seconds, so a scene needs a delay above 2.5 for it to start first.
    run(script({{teachesPhonics ? 4.f : 1.f, [this] { runActions(&Object::postActions); }},
                {chosen->postActionsDelay + 1.5f, [this] { navigateToNextPage(); }}}));
}

Action ColoringPageLayer::playPhonicSound(const std::string& word) const {
    // The phonic starts at 0.8, 1.6 and 2.4 seconds and the word at 3.4. Each sound silences the
    // one before, so a phonic longer than 0.8 seconds is cut off.
    return sequence(repeat(3, sequence(wait(0.8f), playAudioFromId(sceneData.phonicAudio))), wait(1),
                    playAudioFromId(word));
}

void ColoringPageLayer::saveImageToDisk() {
    // The flag is cleared only when saving succeeds, so after a failure the next call tries again.
    // It is set only by filling, which needs an open board, so there is a chosen object whenever
    // it is true.
    if (hasUnsavedColors) hasUnsavedColors = !savedPictures.saveImageToDisk(chosen->imgSrc, pixels);
}

}  // namespace WhApp::ActivityCommon
