// The home page's strip of tiles.
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/div.h"
#include "page/lists/HomeTilesListViewBlock.h"
#include "platform/DeviceInfoBase.h"
#include "platform/PlatformInteropBase.h"
#include "tests/support/nodes.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing_support::all;
using testing_support::textsOn;

namespace {

// Puts a scene on the stage and ships the common pictures before a test begins. The fakes are
// members that AppManager is pointed at, so a test changes a field such as phone.language or
// packs.there between two steps and the page code meets the new value at its next question.
struct HomeTiles : PackageTest {
    struct Masked : Settings {
        bool toggles = false;
        bool isTheamMaskEnabled() override { return true; }
        bool isLayoutToggleEnabledOnHomepage() override { return toggles; }
    } masked;
    struct Phone : DeviceInfoBase {
        int language = 0;
        std::string getOsName() override { return "Android"; }
        int getLangCode() override { return language; }
    } phone;
    struct Packs : PlatformInteropBase {
        std::string there;
        std::vector<std::string> reports;
        // Files one report for each parameter, as "name key=value": an event with two parameters
        // adds two lines, and one without parameters leaves no trace.
        void sendFBAEvent(const std::string& name, const EventParameters& parameters) override {
            for (const auto& [key, value] : parameters) reports.push_back(name + " " + key + "=" + value);
        }
        // An empty path means that the pack isn't there. Just the pack named in "there" is found,
        // so a test delivers a pack by setting that one string.
        std::string getPackLocation(const std::string& pack) override { return pack == there ? "/packs/" + pack : ""; }
    } packs;
    Ref<Scene> scene = Scene::create();

    HomeTiles() {
        AppManager::get()->setConfigInstance(&masked);
        AppManager::get()->setDeviceInfoInstance(&phone);
        AppManager::get()->setPlatformInteropInstance(&packs);
        Image* picture = Image::create(100, 100);
        for (const char* path : {"tile.png", "caption.png", "common/tiles/tile_mask/tile_ice_1.png",
                                 "common/tiles/tile_mask/tile_ice_2.png", "common/tiles/tile_mask/tile_ice_3.png"}) {
            ship(path, picture);
        }
        stage().replaceScene(scene);
        stage().step();
    }
    // The fakes die with the fixture, so AppManager has to let go of phone and packs here. The
    // scene's reference is dropped before the stage is reset, so that the fixture doesn't keep
    // nodes alive past it. The log is switched off because a test may have left it on.
    ~HomeTiles() override {
        scene = nullptr;
        stage().reset();
        AppManager::get()->setDeviceInfoInstance(nullptr);
        AppManager::get()->setPlatformInteropInstance(nullptr);
        keepLog(false);
    }

    using Tile = SmallTileTemplateV2Schema;
    // The title ends in é on purpose: the labels are expected as "#TILE_CACHÉ", which shows that
    // letters outside ASCII are put in capitals too.
    static Tile tile(const std::string& type = "smallTileTemplateV2", const std::string& uri = "") {
        Tile tile;
        tile.type = type;
        tile.image = "tile.png";
        tile.titleImg = "caption.png";
        tile.title = "tile_caché";
        tile.clicktarget = uri;
        return tile;
    }
    // The version is the end of the name that the factory looks up: "V6" asks for
    // VaveZoz.HomeTilesListViewBlockV6, and "" for the plain strip. Each tile is copied, so
    // callers can go on using theirs. The cast to a reference throws if the node is no ViewBlock,
    // which fails the test at once.
    Node* show(const std::string& version, const std::vector<Tile>& tiles) {
        auto list = std::make_shared<ListViewData>();
        for (const Tile& tile : tiles) list->components.push_back({tile.type, std::make_shared<Tile>(tile)});
        Node* block = QuizFactory::createNode("VaveZoz.HomeTilesListViewBlock" + version, "");
        scene->add(dynamic_cast<ViewBlock&>(*block).render(list));
        return block;
    }
    // A plain strip with tiles of these types.
    Node* strip(const std::vector<std::string>& types, const std::string& uri = "") {
        std::vector<Tile> tiles;
        for (const std::string& type : types) tiles.push_back(tile(type, uri));
        return show("", tiles);
    }
    // Blocks may hold other buttons besides the tiles, so everything not named "homeTile" is taken
    // out before tests count or index.
    static std::vector<WhButton*> buttonsOf(const Node* block) {
        auto buttons = all<WhButton>(block);
        std::erase_if(buttons, [](WhButton* button) { return button->name() != "homeTile"; });
        return buttons;
    }
    // Calls the button's handler directly, so the tile needn't be within the screen. Without a
    // tile, at(0) throws.
    static void tapFirst(const Node* block) { buttonsOf(block).at(0)->handleTouchEnded(buttonsOf(block).at(0)); }
    // Which of these pictures the block shows, in its order.
    std::vector<std::size_t> picturesOn(const Node* block, const std::vector<std::string>& paths) {
        // Gives indexes into paths, not sprites: {0, 0, 1} means the first picture twice and then
        // the second. Sprites are matched by the address of their texture, which works as long as
        // the cache hands out one texture for a path. Sprites with other pictures are passed over.
        std::vector<std::size_t> shown;
        for (Sprite* sprite : all<Sprite>(block))
            for (std::size_t i = 0; i < paths.size(); ++i)
                if (sprite->texture() == textures().get(paths[i])) shown.push_back(i);
        return shown;
    }
    void shipPictures(const std::vector<std::string>& paths) {
        for (const std::string& path : paths) ship(path, Image::create(100, 100));
    }
};

}  // namespace

TEST_F(HomeTiles, MasksGoByThePlaceAmongAllComponents) {
    const std::string tile = "smallTileTemplateV2";
    // The header gets no mask but takes up place 1, so the tiles stand at 0, 2 and 3. With three
    // masks in turn that gives 1, 3 and again 1; counting the small tiles alone would give 1, 2,
    // 3.
    Node* block = strip({tile, "wideHeaderTemplate", tile, tile});
    std::vector<Texture*> masks;
    for (Node* mask : DomUtils::querySelectorAll(block, "maskTile"))
        masks.push_back(dynamic_cast<Sprite*>(mask)->texture());
    const auto ice = [](int number) {
        return textures().get("common/tiles/tile_mask/tile_ice_" + std::to_string(number) + ".png");
    };
    EXPECT_THAT(masks, testing::ElementsAre(ice(1), ice(3), ice(1)));
}

TEST_F(HomeTiles, OnlyEnglishChildrenSeeTheCaptionsPicture) {
    EXPECT_THAT(textsOn(strip({"smallTileTemplateV2"})), testing::IsEmpty());
    // Language 0, the default of the fake, shows the picture and hence no text. With another
    // language the title is written out instead. The strip is made anew, since the choice is made
    // while it is built.
    phone.language = 4;
    EXPECT_THAT(textsOn(strip({"smallTileTemplateV2"})), testing::ElementsAre("#TILE_CACHÉ"));
}

TEST_F(HomeTiles, ATileWaitsForItsPackAndThenOpens) {
    const std::string uri = "appprotocol://page?id=Zoo&storyId=zoo&assetPack=zoo";
    Node* block = strip({"smallTileTemplateV2"}, uri);
    // Tells whether the tap opened the tile: the address turns up in the log when it is followed.
    // Half a second is played first, because opening may come later than the touch.
    const auto tap = [&] {
        keepLog(true);
        for (WhButton* button : all<WhButton>(block))
            if (button->name() == "homeTile") button->handleTouchEnded(button);
        stage().play(0.5f);
        return takeLog().find(uri) != std::string::npos;
    };
    // The second tap must neither open the tile nor add a second label, so exactly one text is
    // expected both times.
    for (int taps = 0; taps < 2; ++taps) {
        EXPECT_FALSE(tap());
        EXPECT_THAT(textsOn(block), testing::ElementsAre("DownLoading..."));
    }
    // The address says "zoo", but the pack is looked up and announced as "zoo_ap". It has to be in
    // place before the event is sent, so that whoever hears the event, and the tap after it, find
    // the pack.
    packs.there = "zoo_ap";
    events().send("zoo_ap_DownLoaded");
    EXPECT_THAT(textsOn(block), testing::IsEmpty());
    EXPECT_TRUE(tap());
}

TEST_F(HomeTiles, WithoutACaptionPictureEverybodySeesTheTitle) {
    // The language is still 0, which would prefer a picture. The first tile has none and falls
    // back to its title; the second has neither and must not leave an empty label behind.
    Tile titled = tile(), bare = tile();
    titled.titleImg = bare.titleImg = bare.title = "";
    EXPECT_THAT(textsOn(show("", {titled, bare})), testing::ElementsAre("#TILE_CACHÉ"));
}

TEST_F(HomeTiles, AnEmptyListHasNoVehicle) {
    // The list itself has to exist even without tiles, or at(0) throws. An engine or a hull
    // counted as an item would make the number differ from 0.
    for (const char* version : {"V2", "V3", "V4", "V5", "V6", "V7", "V8"})
        EXPECT_EQ(all<ListView>(show(version, {})).at(0)->itemCount(), 0) << version;
}

TEST_F(HomeTiles, WagonsAndTrolleysTakeTurnsByThePlaceAmongAllComponents) {
    const std::map<std::string, std::vector<std::string>> colours{
        {"V6", {"app/common/train_box_purple.png", "app/common/train_box_blue.png"}},
        {"V7", {"app/common/chrome_trolley_orange.png", "app/common/chrome_trolley_yellow.png"}}};
    for (const auto& [version, pictures] : colours) {
        shipPictures(pictures);
        // The promo tile has no wagon but takes up place 1. The others stand at 0, 2 and 3, and
        // even places get the first colour, odd ones the second: 0, 0, 1. Counting just the wagons
        // would give 0, 1, 0.
        EXPECT_THAT(picturesOn(show(version, {tile(), tile("promoTileTemplate"), tile(), tile()}), pictures),
                    testing::ElementsAre(0, 0, 1))
            << version;
    }
}

TEST_F(HomeTiles, TheYellowSubmarineHasTwoTilesAboveEachOther) {
    // The rows are laid out for tiles of 112 points.
    const int pixels = int(112 * 100 / Sprite::create("tile.png")->contentSize().width);
    ship("porthole.png", Image::create(pixels, pixels));
    Tile porthole = tile();
    porthole.image = "porthole.png";
    // Here the promo tile takes no place: the first two portholes share a column and the third
    // begins the next one. By the place among all components, the porthole at 2 would already have
    // begun a new column.
    const auto buttons = buttonsOf(show("V8", {porthole, tile("promoTileTemplate"), porthole, porthole}));
    ASSERT_EQ(buttons.size(), 3u);
    const Point first = buttons[0]->worldPosition(), second = buttons[1]->worldPosition();
    EXPECT_NEAR(second.x, first.x, 1);
    // Smaller y is lower on the screen. With tiles of 112 points, a distance of more than 80 rules
    // out the same row or column without fixing the exact gap.
    EXPECT_LT(second.y, first.y - 80);
    EXPECT_EQ(buttons[2]->worldPosition().y, first.y);
    EXPECT_GT(buttons[2]->worldPosition().x, first.x + 80);
}

TEST_F(HomeTiles, TheWheelsTurnOnlyWhileTheTrainMoves) {
    shipPictures({"app/common/train_box_purple.png", "app/common/train_box_blue.png"});
    // Twelve tiles make the train longer than the screen, as it couldn't scroll otherwise.
    Node* block = show("V6", std::vector(12, tile()));
    Node* wheel = DomUtils::querySelector(block, "trainTyers");
    // Asking moves time on by a tenth of a second, so the order of the questions matters.
    const auto turns = [&] {
        const float before = wheel->rotation();
        stage().play(0.1f);
        return wheel->rotation() != before;
    };
    EXPECT_FALSE(turns());
    // The scroll takes a while: the next question falls into its beginning, and the two seconds
    // after that carry it past its end.
    all<ListView>(block).at(0)->scrollToPercent(100, 1);
    EXPECT_TRUE(turns());
    stage().play(2);
    EXPECT_FALSE(turns());
}

TEST_F(HomeTiles, TheChildrenInTheBowChooseASetOfTiles) {
    Tile first = tile(), second = tile();
    first.homeListToggleViewType = 1;
    second.homeListToggleViewType = 2;
    // The tap goes to one block and the count is taken from another that is made afterwards, so
    // the choice has to outlive the block in which it was made.
    const auto tilesAfterTapOn = [&](std::string_view child) {
        dynamic_cast<Controls::div&>(*DomUtils::querySelector(show("V2", {first}), child)).clickHandler();
        return buttonsOf(show("V2", {first, second, second})).size();
    };
    // With the toggle off, a tap changes nothing and reports nothing, and all three tiles stay.
    // With it on, set 2 holds two tiles and set 1 holds one.
    EXPECT_EQ(tilesAfterTapOn("kidNode2"), 3u);
    EXPECT_THAT(packs.reports, testing::IsEmpty());
    masked.toggles = true;
    EXPECT_EQ(tilesAfterTapOn("kidNode2"), 2u);
    EXPECT_THAT(packs.reports, testing::Contains("HomepageLayoutToggleButtonClicked context=onOption1Clicked_2"));
    EXPECT_EQ(tilesAfterTapOn("kidNode1"), 1u);
}

TEST_F(HomeTiles, APortholeShowsOnceThatItsPackIsComing) {
    Node* block = show("V2", {tile("smallTileTemplateV2", "appprotocol://page?id=Zoo&storyId=zoo&assetPack=zoo")});
    tapFirst(block);
    // The mark carries the pack's name, so a second one from the second tap would be found by the
    // same query.
    tapFirst(block);
    EXPECT_EQ(DomUtils::querySelectorAll(block, "zoo_ap").size(), 1u);
    events().send("zoo_ap_DownLoaded");
    EXPECT_FALSE(DomUtils::querySelector(block, "zoo_ap"));
}

TEST_F(HomeTiles, AStaggeredTileMovesWhenItHasFrames) {
    const std::vector<std::string> frames{"frame_1.png", "frame_2.png"};
    shipPictures(frames);
    // This one claims to be animated but has no frames. It must still be built, and it adds
    // nothing to the pictures that are looked for.
    Tile moving = tile(), withoutFrames = tile();
    moving.isAnimationSupported = withoutFrames.isAnimationSupported = true;
    moving.animationFrames = frames;
    moving.animationFrameRate = 1;
    for (const char* version : {"V9", "V10"}) {
        Node* block = show(version, {moving, withoutFrames});
        EXPECT_LT(buttonsOf(block).at(0)->worldPosition().y, buttonsOf(block).at(1)->worldPosition().y);
        // At one frame a second, looking at 0.5, 1.5 and 2.5 seconds hits the middle of each
        // frame, away from the moment of change. The third look shows that the frames start over.
        for (std::size_t frame : {0u, 1u, 0u}) {
            stage().play(0.5f);
            EXPECT_THAT(picturesOn(block, frames), testing::ElementsAre(frame)) << version;
            stage().play(0.5f);
        }
    }
}
