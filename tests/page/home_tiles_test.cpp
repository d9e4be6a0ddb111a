// The home page's strip of tiles.
#include "controls/dialogs/WhButton.h"
#include "controls/ui/DomUtils.h"
#include "page/lists/HomeTilesListViewBlock.h"
#include "platform/DeviceInfoBase.h"
#include "platform/PlatformInteropBase.h"
#include "tests/support/nodes.h"
#include "tests/support/package.h"

using namespace WhApp;
using testing_support::all;
using testing_support::textsOn;

namespace {

struct HomeTiles : PackageTest {
    struct Masked : Settings {
        bool isTheamMaskEnabled() override { return true; }
    } masked;
    struct Phone : DeviceInfoBase {
        int language = 0;
        std::string getOsName() override { return "Android"; }
        int getLangCode() override { return language; }
    } phone;
    struct Packs : PlatformInteropBase {
        std::string there;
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
    ~HomeTiles() override {
        scene = nullptr;
        stage().reset();
        AppManager::get()->setDeviceInfoInstance(nullptr);
        AppManager::get()->setPlatformInteropInstance(nullptr);
        keepLog(false);
    }

    // A strip with tiles of these types.
    Node* strip(const std::vector<std::string>& types, const std::string& uri = "") {
        auto list = std::make_shared<ListViewData>();
        for (const std::string& type : types) {
            auto tile = std::make_shared<SmallTileTemplateV2Schema>();
            tile->type = type;
            tile->image = "tile.png";
            tile->titleImg = "caption.png";
            tile->title = "tile_title";
            tile->clicktarget = uri;
            list->components.push_back({type, tile});
        }
        Node* block = make<Page::HomeTilesListViewBlock>()->render(list);
        scene->add(block);
        return block;
    }
};

}  // namespace

TEST_F(HomeTiles, MasksGoByThePlaceAmongAllComponents) {
    const std::string tile = "smallTileTemplateV2";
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
    phone.language = 4;
    EXPECT_THAT(textsOn(strip({"smallTileTemplateV2"})), testing::ElementsAre("#TILE_TITLE"));
}

TEST_F(HomeTiles, ATileWaitsForItsPackAndThenOpens) {
    const std::string uri = "appprotocol://page?id=Zoo&storyId=zoo&assetPack=zoo";
    Node* block = strip({"smallTileTemplateV2"}, uri);
    const auto tap = [&] {
        keepLog(true);
        for (WhButton* button : all<WhButton>(block))
            if (button->name() == "homeTile") button->handleTouchEnded(button);
        stage().play(0.5f);
        return takeLog().find(uri) != std::string::npos;
    };
    for (int taps = 0; taps < 2; ++taps) {
        EXPECT_FALSE(tap());
        EXPECT_THAT(textsOn(block), testing::ElementsAre("DownLoading..."));
    }
    packs.there = "zoo_ap";
    events().send("zoo_ap_DownLoaded");
    EXPECT_THAT(textsOn(block), testing::IsEmpty());
    EXPECT_TRUE(tap());
}
