// The snail's garden: the child picks a seed, then digs, sows, fills the hole, waters and feeds the plant, each on a
// page of its own. When every seed has been grown, a final page shows the garden.
#include "activities/journeys/ScenePageLayer.h"
#include "common/AppManager.h"
#include "platform/DeviceInfoBase.h"

#include <set>

namespace WhApp::ActivityCommon {

namespace {

constexpr ScenePageSettings Snail{
    .manager = {.adName = "SnailActivity", .pageName = "SnailActivity", .context = "Snail_activity"},
    .pageJsonPath = "json/activities/snail_activity/{0}.json",
    .selectionUri = "appprotocol://page?id=SnailActivityPage&scene=selection_scene",
    .nextPageEvent = "SnailActivityNavigateToNextPage",
    .tileEvent = "SnailActivityTileClick",
    .topBarColor = "93F4FD",
    .replayHint = "snailactivity_screen9_instruction"};

// Every page is a layer of its own and learns the seed only from its URI, so `goOnTo` fills in
// both the scene and the seed.
constexpr const char* SeedPageUri = "appprotocol://page?id=SnailActivityPage&scene={0}&seed={1}";
constexpr Point FullRowCorner{100, 200};
constexpr int FullRow = 4;
constexpr float TileGap = 10;
constexpr Point SnailWay{400, 0}, ShovelWay{80, -40};
constexpr int GrownPlantZ = 10, SplashOpacity = 100;
constexpr int FertilizerTalkTag = 1;

// Digging and filling: each tap lays the next picture of the soil over the one before.
struct SoilWork {
    std::string_view node, frames;
    int zStep;
    std::string_view nextScene;
};
// The z step is added at each tap to the z of the picture before: from z 1, three taps of digging
// give 2, 3 and 4, three of filling 6, 11 and 16.
constexpr SoilWork Digging{"digFrame", "dig/frame_{0}.png", 1, "seeding_scene"};
constexpr SoilWork Filling{"fillFrame", "fill/frame_{0}.png", 5, "watering_scene"};

using Tiles = std::vector<ScenePageSchema::Tile>;

class SnailActivityPageLayer : public ScenePageLayer {
public:
    // A seed that no tile offers is the first tile's.
    SnailActivityPageLayer(const std::string& uri, Tiles& tiles)
        : ScenePageLayer(Snail, uri), tiles(tiles), seed(Url::getParam(uri, "seed")) {
        auto seedOf = [](const Tile& tile) { return Url::getParam(tile.nextSceneUri, "seed"); };
        // The URI of the selection page names no seed, so the fallback covers that page too. With
        // no tiles the seed becomes empty, since there is no front to read.
        if (std::ranges::count(tiles, seed, seedOf) == 0) seed = tiles.empty() ? "" : seedOf(tiles.front());
        usesAssetPack =
            Utilities::hasOnDemandAssetPack(uri) && AppManager::get()->getDeviceInfo()->getOsName() == "Android";
        assetPackRoot = assetPackRootOf(uri);
    }

private:
    using TouchAction = ScenePageSchema::TouchAction;

    std::string asset(std::string_view name) const {
        return assetPackRoot + "activities/snail_activity/" + std::string(name);
    }
    std::string seedPicture(std::string_view folder) const { return asset(filled("{0}/{1}.png", folder, seed)); }
    Node* plant() const { return node(seed + "_plant"); }
    void showOn(std::string_view selector, std::string_view folder) {
        if (Sprite* sprite = findSprite(this, selector)) sprite->setTexture(seedPicture(folder));
    }

    void prepareUri(std::string& uri) const override {
        if (usesAssetPack)
            uri = Url::updateParam(Url::updateParam(uri, "storyId", "snail_activity"), "assetPack", "true");
    }

    // --- the snail

    void applyAction(Node* snail, const Object&, const std::string& action) override {
        if (action == "playSnailDialog") playSnailDialog(snail);
        if (action == "moveSnailInAndIrtroduce") moveSnailInAndIrtroduce(snail);
    }
    Action talk(std::uint32_t loops) const {
        return sequence(wait(1), interlude(asset("snail/frame_{0}.png"), 1, 4, 0.15f, loops));
    }
    void playSnailDialog(Node* snail) { snail->run(talk(4)); }
    void moveSnailInAndIrtroduce(Node* snail) {
        // The place the page gave is read before the snail is moved aside, as it is the goal of
        // the way in. The move takes 2 seconds and `talk` waits one more, so the talking frames
        // start after 3.
        const Point place = snail->position();
        snail->setPosition(place + SnailWay);
        snail->run(sequence(moveTo(2, place), talk(11)));
    }

    // --- the scenes

    void setUpScene() override {
        if (sceneName == SelectionScene) loadSeedSelectioTiles();
        if (sceneName == "seeding_scene") showSeedsPkt();
        if (sceneName == "filling_scene") showSeeds();
        if (sceneName == "growing_scene") showbabyPlant();
        if (sceneName == "final_scene") showReplayButton();
    }

    // One plant's picture gives the size for all tiles. The row shifts right by half the width of
    // the tiles already done: with tiles 100 wide and two open, it starts at x 100 + 100 * (4 - 2)
    // / 2 = 200 and is 100 * 2 + 10 = 210 wide. With none open the width would be negative, so
    // nothing is laid out.
    void loadSeedSelectioTiles() {
        const auto [width, height] = sizeOf(asset("plants_tile/spinach.png"));
        const auto open = float(std::ranges::count(tiles, false, &Tile::isDone));
        const Point corner = FullRowCorner + Point{width * (FullRow - open) / 2, 0};
        if (open > 0) loadTiles(tiles, Rect(corner, Size{width * open + TileGap * (open - 1), height}), int(open));
    }

    void showSeedsPkt() {
        // The nodes are used below without a check, so `needs` comes first, here as in the other
        // steps.
        if (!needs({"seedPacket"})) return;
        node("seedPacket")->removeChildren();
        addPictureInCenter(node("seedPacket"), seedPicture("seeds_packet"));
        once(1, "playAudioFromIdCB", [this] { playAudioFromId(filled("snailactivity_screen4_dialogue_{0}", seed)); });
    }

    void showSeeds() {
        if (!needs({"seeds"})) return;
        showOn("seeds", "seeds");
        node("seeds")->setOpacity(255);
    }

    void showbabyPlant() {
        // The bag and the snail are first used 6 seconds later by `showFertilizBag`, which has no
        // check of its own, so they are asked for here.
        if (!needs({seed + "_plant", "fertilizerBag", "fertilizerBagSp", "snail"})) return;
        showOn(seed + "_plant", "baby_plants");
        plant()->run(fadeIn(2));
        once(6, "showFertilizBagCB", [this] { showFertilizBag(); });
    }

    // The talk runs on the layer under a tag, so `fertilizPlant` can cut it short when the child
    // is quicker. The snail's own animation runs on the snail, out of the tag's reach.
    void showFertilizBag() {
        node("fertilizerBag")->setScale(1);
        node("fertilizerBagSp")->run(fadeIn(1));
        run(script({{1, say("snailactivity_screen8_dialogue")},
                    {0, [this] { playSnailDialog(node("snail")); }},
                    {6, say("snailactivity_screen8_instruction")}}),
            FertilizerTalkTag);
    }

    void hideFertilizerBag() {
        for (const char* part : {"fertilizerBag", "fertilizerBagSp"}) node(part)->run(fadeOut(2));
    }

    void showGrownPlant() {
        letAppear(addPicture(this, seedPicture("grown_plants"), plant()->position(), GrownPlantZ), 2);
        plant()->run(fadeOut(2));
    }

    // --- the child's work

    void applyTouchActions(Node* touched, Object& object) override {
        // `tap` counts from 0 and serves as the frame number, while `actionDone` already includes
        // this tap. With `nAction` 3 the taps are 0, 1 and 2, and the third is the last; with 0 or
        // 1 the first is. Finished actions are kept by name, so they are finished for other
        // objects too.
        for (TouchAction& touch : object.touchActions) {
            if (doneActions.contains(touch.action)) continue;
            const int tap = touch.actionDone++;
            const bool isLast = touch.actionDone >= touch.nAction;
            if (isLast) doneActions.insert(touch.action);
            if (touch.action == "digHole") shovel(Digging, touched, tap, isLast);
            if (touch.action == "sowSeeds") sowSeeds();
            if (touch.action == "fillHole") shovel(Filling, touched, tap, isLast);
            if (touch.action == "waterPlant") waterPlant();
            if (touch.action == "fertilizPlant") fertilizPlant();
        }
    }

    void goOnTo(std::string_view scene, float seconds) {
        pageData.nextSceneUri = filled(SeedPageUri, scene, seed);
        run(sequence(wait(seconds), call([this] { navigateToNextPage(); })));
    }

    // The soil changes after half a second, when the shovel has reached its lowest point. `work`
    // may be held by reference over that wait because `Digging` and `Filling` are constants; a
    // temporary would be gone. After the last tap, 1.5 seconds cover the wait, the half second of
    // fading and a short look at the result.
    void shovel(const SoilWork& work, Node* tool, int frame, bool isLast) {
        if (!needs({std::string(work.node)})) return;
        moveShovel(tool);
        run(sequence(wait(0.5f), call([this, &work, frame] { changeSoil(work, frame); })));
        if (isLast) goOnTo(work.nextScene, 1.5f);
    }

    void moveShovel(Node* tool) {
        playAudioFromId("snailactivity_shovel_dig_sound");
        tool->run(sequence(moveBy(0.5f, ShovelWay), moveTo(0.5f, tool->position())));
    }

    // The old picture gives up its selector, "digFrame" becoming "digFrameDone", and the new one
    // takes it over. So the next tap finds the newest layer of soil and takes place and z from it.
    void changeSoil(const SoilWork& work, int frame) {
        Node* before = node(work.node);
        DomUtils::setSelector(before, std::string(work.node) + "Done");
        before->run(fadeOut(0.5f));
        Sprite* soil = addPicture(this, asset(filled(work.frames, frame)), before->position(), before->z() + work.zStep,
                                  work.node);
        letAppear(soil, 0.5f);
    }

    void sowSeeds() {
        if (!needs({"seeds", "seedInHole"})) return;
        showOn("seeds", "seeds");
        node("seeds")->run(together(scaleTo(0.5f, 1), moveTo(0.5f, node("seedInHole")->position())));
        goOnTo("filling_scene", 1);
    }

    // Five rounds of one second, each up to full and back down to `faintest`. Water goes down to
    // 100 and so stays visible until its page turns after the same 5 seconds; fertilizer nearly
    // vanishes, and `then` adds its sound to each round.
    void sprinkle(std::string_view splash, int faintest, Action then = {}) {
        node(splash)->setOpacity(SplashOpacity);
        node(splash)->run(repeat(5, sequence(fadeIn(0.5f), fadeTo(0.5f, faintest), then)));
    }

    void waterPlant() {
        if (!needs({"waterSplash"})) return;
        sprinkle("waterSplash", SplashOpacity);
        playAudioFromId("snailactivity_wateringsound");
        goOnTo("growing_scene", 5);
    }

    void fertilizPlant() {
        if (!needs({"fertilizerSplash", "fertilizerBag", "fertilizerBagSp", seed + "_plant"})) return;
        doneActions.insert("fertilizPlant");  // the plant grows only once
        stopActions(FertilizerTalkTag);
        sprinkle("fertilizerSplash", 1, noise("snailactivity_fertilizer_dropping"));
        run(script({{5, [this] { hideFertilizerBag(); }},
                    {2, [this] { showGrownPlant(); }},
                    {3, say(filled("snailactivity_screen9_dialogue_{0}", seed))},
                    {1, [this] { showReplayButton(); }}}));
    }

    // A reference, so that the layers of successive pages share the same `isDone` marks; the
    // manager has to outlive them.
    Tiles& tiles;  // the manager's
    std::string seed;
    bool usesAssetPack = false;
    std::set<std::string> doneActions;
};

class SnailActivityManager : public ScenePageManager {
public:
    explicit SnailActivityManager(const std::string& uri) : ScenePageManager(Snail, uri) {}

private:
    // The tiles are copied before the base loads a page, since the layer needs them to settle its
    // seed and lay out the row. Without a selection page the child is led back and nothing more is
    // loaded.
    void loadFirstPage() override {
        const std::string path = filled(Snail.pageJsonPath, SelectionScene);
        const auto selection = ScenePageSchema::getPageData(path);
        if (!selection) return leadBack(this, path + " describes no page");
        tiles = selection->tiles;
        ScenePageManager::loadFirstPage();
        AudioManager::getInstance()->preloadAudioEffectFromId("snailactivity_screen1_dialogue1");
    }

    // The last tile is marked as soon as it is tapped, so all are done while its plant is still
    // being grown. The check for the selection scene lets those pages play on and brings the final
    // one when the child would choose again. Then the marks are cleared, so a new round offers
    // each seed anew.
    void loadActivityLayer() override {
        const bool isComplete = isAllTilesDone() && Url::getParam(pageUri, "scene") == SelectionScene;
        if (isComplete) pageUri = Url::updateParam(pageUri, "scene", "final_scene");
        showPage(make<SnailActivityPageLayer>(pageUri, tiles));
        if (!isComplete) return;
        undoAllTileDone();
        report(EventType::ActivityComplete, "_complete");
    }

    void onTileClick(ScenePageSchema::Tile& tile) override {
        ScenePageManager::onTileClick(tile);
        tile.isDone = true;
    }

    // True of an empty list too, so a selection page without tiles turns straight into the final
    // scene.
    bool isAllTilesDone() const { return std::ranges::all_of(tiles, &ScenePageSchema::Tile::isDone); }
    void undoAllTileDone() {
        for (auto& tile : tiles) tile.isDone = false;
    }

    Tiles tiles;
};

const ManagerRow<SnailActivityManager> row{"SnailActivityPage"};

}  // namespace

}  // namespace WhApp::ActivityCommon
