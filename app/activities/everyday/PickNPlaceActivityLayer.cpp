/*
 * Builds pictures part by part as a loop of timed steps. loadView shuffles the items and opens the
 * splash, loadMainScene lays out one picture, and showNextPart offers the right piece beside a
 * wrong one. A right tap leads through pickObject back to showNextPart, until finishPicture moves
 * on to the next item or loadMainScene ends the activity. The steps share itemIndex and partIndex:
 * pickObject alone raises partIndex, and finishPicture resets it and raises itemIndex.
 */
#include "activities/everyday/PickNPlaceActivityLayer.h"

#include "common/AppManager.h"
#include "platform/PlatformInteropBase.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings clawSettings{.name = "PickNPlaceActivityLayer",
                                    .folder = "activities/pick_n_place_activity/",
                                    .color = {178, 168, 211, 255},
                                    .music = {"activities/pick_n_place_activity/background_music.mp3"}};
// Reads clawSettings.name while it is being initialised, so it has to stay below the settings.
const GameRow<PickNPlaceActivityLayer> row{clawSettings.name};

constexpr std::string_view Backdrop = "common/backgrounds/background_fullbleed/background_wood_4.png";
constexpr std::string_view Cross = "common/chrome/quiz/cross_set_0.png";
constexpr std::string_view Bulbs = "background_assets/bulb_sequence.png";
constexpr std::string_view PiecePicture = "{0}/matching_shapes/{1}.png";
constexpr float DesignWidth = 568;
constexpr float TitleSeconds = 3.8f, CheeringSeconds = 5.5f, FrameSeconds = 0.2f;
constexpr float TravelSeconds = 2, LoweringSeconds = 1.6f, LiftingSeconds = 0.8f;
// When the claw is back over the board: out and back at 2 s each, 1.6 s down and 0.8 s up, 6.4 s
// in all. LoweringSeconds and LiftingSeconds must match the claw films in pickObject, 8 and 4
// frames of 0.2 s.
constexpr float SecondsToBoard = 2 * TravelSeconds + LoweringSeconds + LiftingSeconds;
// Parts stack upwards from PartZ by their index, so the six of the bus take 100 to 105. The claw
// stays in front as long as a picture has no more than ten.
constexpr int BulbZ = 2, BoardZ = 5, PartZ = 100, PieceZ = 100, ClawZ = 110;

void sendEvent(const EventParameters& parameters) {
    AppManager::get()->getPlatformInterop()->sendFBAEvent(std::string(clawSettings.name), parameters);
}

}  // namespace

PickNPlaceActivityLayer::PickNPlaceActivityLayer(const Url& uri) : ActivityLayer(clawSettings, uri) {}

void PickNPlaceActivityLayer::loadView() {
    contentNode->setAnchor(0.5f, 0.5f);
    contentNode->setPosition(visibleSize.center());
    if (Utilities::isSmallDevice()) {
        contentNode->setScale(visibleSize.width / DesignWidth);
        addPicture(this, Backdrop, visibleSize.center(), 1);
    }
    AudioManager::getInstance()->preloadAudioEffect(clip("metal_creaking"));
    std::ranges::shuffle(items, rng());
    loadSplashScene();
}

void PickNPlaceActivityLayer::loadSplashScene() {
    const std::string folder = asset("background_assets/tittle_opening_screen/");
    newScreen(folder + "background_assets.png");
    addPicture(contentNode, folder + "shadow_font_artboard.png", onScreen(0.5f, 1), 2)->setAnchor(0.5f, 1);
    const std::string frames = folder + "keyframes_for_animation/{0}.png";
    Sprite* claw = addPicture(contentNode, filled(frames, 1), onScreen(0.5f, 1), 20);
    claw->setAnchor(0.5f, 1);
    claw->run(film(frames, 1, 3, FrameSeconds));
    after(TitleSeconds, [this] { loadMainScene(); });
}

// Entered again after each picture; once itemIndex has passed the last item the activity is
// completed instead of a screen being built.
void PickNPlaceActivityLayer::loadMainScene() {
    if (itemIndex == items.size()) return completeActivity();
    speak(clip("pick_and_place_instruction"));
    sendEvent({{"pageName", std::to_string(itemIndex)}, {"itemIndex", std::to_string(itemIndex)}});
    newScreen(asset("background_assets/background_image.png"));
    addPictureInCenter(contentNode, asset(Bulbs), BulbZ, "bulbSprite");

    const std::string board = asset("background_assets/big_artboard.png");
    shadowPosition = onScreen(0.5f, 0.1f) + Point{0, sizeOf(board).height / 2};
    // Half the free strip left of the big board, so a small board is centred in the strip on
    // either side. With the board's edge at 120, they stand 60 from the left and right screen
    // edges.
    const float margin = addPicture(contentNode, board, shadowPosition, BoardZ)->boundingBox().minX() / 2;
    objectPositions = {Point{margin, shadowPosition.y}, Point{visibleSize.width - margin, shadowPosition.y}};
    for (Point at : objectPositions) addPicture(contentNode, asset("background_assets/small_artboard.png"), at, BoardZ);

    const std::string claw = asset("claw_machine/picking_down_keyframes/1.png");
    addPicture(contentNode, claw, onScreen(0.5f, 1) - Point{0, 0.7f * sizeOf(claw).height}, ClawZ, "claw");
    showNextPart();
}

// Outlines are not removed here, only the two pieces. The parts coloured so far therefore stay and
// the picture grows. On a picture's first part there may be no pieces yet, hence the null check.
void PickNPlaceActivityLayer::showNextPart() {
    const auto& [name, parts] = items[itemIndex];
    if (partIndex == parts) return finishPicture();
    for (std::string_view selector : {"correctObject", "junkObject"})
        if (Node* piece = node(selector)) piece->remove();
    // The right piece takes place 0 and the wrong one place 1, so shuffling the places is what
    // varies the side.
    std::ranges::shuffle(objectPositions, rng());

    Sprite* outline =
        addPicture(contentNode, asset("{0}/shadow/{1}.png", name, partIndex + 1), shadowPosition, PartZ + partIndex);
    // The piece is looked up at the tap, since the button does not exist yet when this is made.
    // The outline is held by pointer and must stay on the screen until pickObject has coloured it.
    auto pick = [this, outline] { pickObject(static_cast<div*>(node("correctObject")), outline); };
    addButton(contentNode, asset(PiecePicture, name, partIndex + 1), objectPositions[0], PieceZ, "correctObject", pick,
              DivTouchEffect::TouchBegin);
    addButton(
        contentNode, asset(PiecePicture, items[getRandomJunkObjectIndex()].name, 1), objectPositions[1], PieceZ,
        "junkObject", [this] { refuseJunk(); }, DivTouchEffect::TouchBegin);
}

std::size_t PickNPlaceActivityLayer::getRandomJunkObjectIndex() const {
    const auto index = std::size_t(randomBelow(int(items.size())));
    // A draw of the current item moves on to its neighbour, wrapping at the end: 12 of thirteen
    // becomes 0. This keeps the wrong piece from belonging to the picture being built.
    return index == itemIndex ? (index + 1) % items.size() : index;
}

void PickNPlaceActivityLayer::refuseJunk() {
    playAlone("negative_ding_3");
    Node* junk = node("junkObject");
    Sprite* cross = addPicture(junk, Cross, shareOf(junk, 0.5f, -0.5f), 1000);
    cross->setScale(0.6f);
    cross->run(sequence(fadeOut(1), removeSelf()));
}

void PickNPlaceActivityLayer::pickObject(div* piece, Sprite* outline) {
    // A second tap during the ride would raise partIndex again and skip a part.
    piece->pauseClickProcessing();
    const std::string coloured = asset("{0}/colour/{1}.png", items[itemIndex].name, ++partIndex);
    auto clawFilm = [this](std::string_view name, int frames) {
        // The first filling puts "{0}" back in, which leaves a pattern that film can fill with
        // frame numbers.
        return film(asset("claw_machine/{0}_keyframes/{1}.png", name, "{0}"), 1, frames, FrameSeconds);
    };
    Node* claw = node("claw");
    // From the piece to the claw, sideways only. With the claw at 284 and the piece at 60 it is
    // 224: the claw goes 224 left, then both travel 224 right and end over the board.
    const Point way{claw->position().x - piece->position().x, 0};
    claw->run(sequence(moveBy(TravelSeconds, -way), clawFilm("picking_down", 8), clawFilm("picking_up", 4),
                       moveBy(TravelSeconds, way), clawFilm("placing_down", 5)));
    piece->run(sequence(wait(TravelSeconds + LoweringSeconds), moveBy(LiftingSeconds, shareOf(claw, 0, 0.35f)),
                        moveBy(TravelSeconds, way), fadeOut(0.8f)));
    // Each delay counts from the step before it, so the label is spoken at 6.4 s, the part is
    // coloured at 8 s and the next one is offered at 11 s.
    play(script({{0, [this] { playAlone(clip("metal_creaking")); }},
                 {SecondsToBoard, say(clip("open_the_can"))},
                 {LoweringSeconds, [outline, coloured] { outline->setTexture(coloured); }},
                 {0, [this] { playAlone(clip("success")); }},
                 {3, [this] { showNextPart(); }}}));
}

void PickNPlaceActivityLayer::finishPicture() {
    // Must be back at 0 before loadMainScene runs, as showNextPart there starts from it.
    partIndex = 0;
    itemIndex++;
    playAlone(clip("kids_cheering_sound_effect"));
    node("bulbSprite")
        ->run(animate({asset(Bulbs), asset("background_assets/glowing_bulb_sequence.png")}, FrameSeconds, 20));
    sendEvent({{"itemIndexFinished", std::to_string(itemIndex)}});
    after(CheeringSeconds, [this] { loadMainScene(); });
}

}  // namespace WhApp::ActivityCommon
