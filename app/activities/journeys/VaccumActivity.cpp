// The vacuum cleaner: the child picks a room and taps the rubbish on its floor; the cleaner drives to each piece and
// sucks it up.
#include "activities/journeys/ScenePageLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr ScenePageSettings Vacuum{
    .manager = {.adName = "VaccumCleaner", .pageName = "VaccumActivity", .context = "Vacuum_activity"},
    .pageJsonPath = "json/activities/vacuume_cleaner_activity/{0}.json",
    .selectionUri = "appprotocol://page?id=VaccumActivityPage&scene=selection_scene",
    .nextPageEvent = "VaccumActivityNavigateToNextPage",
    .tileEvent = "VaccumActivityTileClick",
    .topBarColor = "A7DBE1",
    .replayHint = "vacuume_cleaner_activity_arrow"};

constexpr const char* TileSample = "activities/vacuume_cleaner_activity/second_screen/tile1.png";
constexpr const char* Wheel = "activities/vacuume_cleaner_activity/character_animation/wheel.png";
constexpr const char* Blinking = "activities/vacuume_cleaner_activity/character_animation/eye_blinking/{0}.png";
constexpr const char* Speaking = "activities/vacuume_cleaner_activity/character_animation/speaking/{0}.png";
constexpr const char* Sucking = "activities/vacuume_cleaner_activity/character_animation/swallow_animation/{0}.png";

constexpr int TileCount = 2, MostGarbage = 5;
constexpr float TileGaps = 50, TilesRaised = 30;
constexpr float FloorShare = 0.2f, FloorMargin = 50;
constexpr float Shrunk = 0.7f;  // the cleaner and the rubbish
constexpr Point WheelPlace{56.52f, 35.25f};
constexpr float ParkingMargin = 30, NozzleLift = 10, WheelDegrees = 500;

// `cleaner` and `wheel` are null until an object with the action "moveVacuumCleanerIn" has been
// handled, which has to happen before the rubbish is laid out. From then on `isCleanerReady` lets
// in one tap at a time.
class VaccumActivityPageLayer : public ScenePageLayer {
public:
    VaccumActivityPageLayer(const std::string& uri, std::function<void()> cleaned)
        : ScenePageLayer(Vacuum, uri), cleaned(std::move(cleaned)) {}

private:
    void setUpScene() override {
        if (sceneName == SelectionScene) loadSelectioTiles();
        if (sceneName == "game_scene1" || sceneName == "game_scene2") renderGarbageObjects();
    }

    void loadSelectioTiles() {
        const Size tile = sizeOf(TileSample), band{TileCount * tile.width + TileGaps, tile.height};
        // Taking off half the band's size centres it in the window, and then it is lifted. Tiles
        // 200 wide give a band of 2 * 200 + 50 = 450, which starts 225 left of the centre.
        const Point corner = Utilities::getWinCenter() - band.center() + Point{0, TilesRaised};
        loadTiles(pageData.tiles, Rect(corner, band), TileCount);
    }

    void renderGarbageObjects() {
        auto& pieces = pageData.garbageObjects;
        if (!cleaner || pieces.empty()) return leadBack(this, pageJsonPath + " needs a cleaner and rubbish");
        // Shuffling before the cut makes the choice random, not just the places: of 8 pieces any 5
        // may appear, while of 3 all do. The limit also keeps the index within the five places
        // asked of the grid.
        std::ranges::shuffle(pieces, rng());
        garbageLeft = std::min(MostGarbage, int(pieces.size()));
        const float left = cleaner->contentSize().width;
        const Point corner = onScreen(1, FloorShare);
        // The floor begins one unscaled cleaner's width from the left edge and ends 50 before the
        // right: on a screen 1000 wide, a cleaner of 200 leaves it from 200 to 950.
        const Rect floor(Point{left, 0}, Size{corner.x - left - FloorMargin, corner.y});
        const GridSchema grid = LayoutHelper::getLocationsInGrid(floor, LayoutGrid::ColumnStaggered, 1, MostGarbage);
        for (int i = 0; i < garbageLeft; ++i) {
            div* piece = addButton(this, pieces[i].imgSrc, grid.cells[i], 0, "garbage", {});
            piece->setScale(Shrunk);
            piece->onClick([this, piece] { collacteGarbage(piece); });
        }
    }

    // --- the cleaner

    void applyAction(Node* node, const Object&, const std::string& action) override {
        if (action == "moveVacuumCleanerIn") moveVacuumCleanerIn(node);
        if (action == "playEyeBlinkAnimation") playEyeBlinkAnimation(node);
    }

    static void playEyeBlinkAnimation(Node* node) {
        node->run(forever(sequence(wait(1), interlude(Blinking, 1, 2, 0.5f))));
    }
    void playSpkingAnimation(std::uint32_t times, float delay) {
        cleaner->run(repeat(times, sequence(wait(delay), interlude(Speaking, 1, 2, 0.5f))));
    }
    void playSuckingAnimation() { cleaner->run(interlude(Sucking, 1, 4, 0.08f, 3)); }

    // The wheel turns the same 500 degrees however long the way is, in the time of the drive. As a
    // child of the cleaner it travels along.
    void driveTo(Point place, float seconds, const std::string& sound) {
        cleaner->run(moveTo(seconds, place));
        wheel->run(rotateBy(seconds, WheelDegrees));
        playAudioFromId(sound);
    }

    // The cleaner and its wheel are stored first, since `driveTo` and the animations use them
    // unchecked. A cleaner 200 wide parks at x 200 / 2 + 30 = 130. The drive takes 2 seconds, and
    // taps count from 2.5.
    void moveVacuumCleanerIn(Node* node) {
        cleaner = node;
        wheel = addPicture(cleaner, Wheel, WheelPlace);
        cleaner->setScale(Shrunk);
        driveTo({cleaner->contentSize().width / 2 + ParkingMargin, cleaner->position().y}, 2,
                "vacuume_cleaner_vaccum_sound_2");
        playEyeBlinkAnimation(cleaner);
        playSpkingAnimation(8, 2);
        run(script({{2.5f, [this] { isCleanerReady = true; }}}));
    }

    // --- cleaning

    void collacteGarbage(Node* piece) {
        // The flag is read and cleared in one step, so a tap on another piece during the work is
        // dropped. That piece keeps its listener, as the return comes before `removeListeners`,
        // and can be tapped later.
        if (!std::exchange(isCleanerReady, false)) return;
        piece->removeListeners();
        driveTo(piece->position() + shareOf(cleaner, -0.25f, 0.25f) + Point{0, NozzleLift}, 1,
                "vacuume_cleaner_vaccum_sound_1");
        run(script({{1, [this] { playSuckingAnimation(); }},
                    {0, [this, piece] { removeGarbage(piece); }},
                    {2, [this] { isCleanerReady = true; }}}));
    }

    // The piece shrinks to nothing but its node stays. After the last one, completion is reported
    // at once, while the praise, the applause and the replay button are still to come.
    void removeGarbage(Node* piece) {
        piece->run(scaleTo(0.5f, 0));
        if (--garbageLeft > 0) return;
        const Action offerReplay = call([this] { showReplayButton(); });
        run(script({{2, say("vacuume_cleaner_activity_cong")}, {4, say("effect_clap_1")}, {4, offerReplay}}));
        cleaned();
    }

    std::function<void()> cleaned;
    Node* cleaner = nullptr;
    Sprite* wheel = nullptr;
    int garbageLeft = 0;
    bool isCleanerReady = false;
};

class VaccumActivityManager : public ScenePageManager {
public:
    explicit VaccumActivityManager(const std::string& uri) : ScenePageManager(Vacuum, uri) {}

private:
    void loadActivityLayer() override {
        // Each cleaned room counts as a completion. The callback keeps `this`, so the manager has
        // to outlive the page.
        showPage(make<VaccumActivityPageLayer>(pageUri, [this] { report(EventType::ActivityComplete, "_complete"); }));
    }
};

const ManagerRow<VaccumActivityManager> row{"VaccumActivityPage"};

}  // namespace

}  // namespace WhApp::ActivityCommon
