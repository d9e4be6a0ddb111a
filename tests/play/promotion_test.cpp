// The maker's other apps: their tile, their page, and the gate before the store.
#include "common/AppManager.h"
#include "common/Utilities.h"
#include "page/PromotionTile.h"
#include "services/ConfigurationBase.h"
#include "tests/play/grown_ups.h"
#include "tests/support/http_server.h"

#include <set>

using namespace WhApp;
using play::Player;
using testing::HasSubstr;

namespace {

// Ends in the open "applicationId=" so that a test can append the application it wants.
const std::string PageOf = "appprotocol://page?id=VaveZoz.AppPromotionPage&applicationId=";

std::string fileOfTile(const std::string& id) {
    return "json/promotionalTiles/Tallycove/" + id + "/promotionalTileConfig_Android.json";
}

// Puts one tile for each id on the home page, joined by commas as a JSON list needs: two ids give
// two objects with one comma between them. Both callers do this before play begins, so the app
// starts with the replaced files.
void shipHomeWithTiles(play::Tablet& tablet, const play::Texts& ids, bool isEnabled = true) {
    std::string tiles;
    for (const std::string& id : ids)
        tiles += std::string(tiles.empty() ? "" : ",") +
                 R"({"type": "promoTileTemplate", "data": {"clicktarget": "promo://tile?appId=Oakumbra&tileId=)" + id +
                 "\"}}";
    // The panel's request names this same file, so one replacement supplies both the panel and the
    // list of tiles.
    tablet.replaces("json/pages/Tallycove.json",
                    R"({"panel": {"clusters": [{"requestUri": "json/pages/Tallycove.json"}]},
        "viewBlocks": [{"type": "HomeTilesListViewBlock", "data": [)" +
                        tiles + "]}]}");
    // Without this the shipped settings stay in force, which is what the test for hidden tiles
    // relies on.
    if (isEnabled)
        tablet.replaces("config/Tallycove.xlf", R"(<xliff><app id="Tallycove"><platform id="Android"><custom>
            <SplashType>splash_2</SplashType><isPromotionalTileEnabled>true</isPromotionalTileEnabled>
            </custom></platform></app></xliff>)");
}

}  // namespace

TEST(Promotion, ATileLeadsToThePageAndOnlyAGrownUpToTheStore) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        // The tile without a file comes first, to show that it is only logged and doesn't keep the
        // next one from appearing.
        shipHomeWithTiles(tablet, {"unknown", "numbers"});
        tablet.play([](Player& parent) {
            parent.waitsForHome();
            parent.takesPicture("a tile");
            EXPECT_THAT(parent.log(), HasSubstr("no file for the promotion tile \"unknown\""));
            parent.tapsPicture("promotion/tiles/Oakumbra");
            parent.waitsForPicture("btn_download_platform_android");
            parent.takesPicture("its page");

            parent.tapsPicture("btn_download_platform_android");
            parent.waitsFor<ParentalFlyout>();
            // Going back stands for a child who can't pass the gate: the flyout must close and
            // leave the page usable.
            parent.pressesBack();
            parent.waits(1);
            EXPECT_FALSE(parent.sees<Flyout>());

            // The press hasn't ended the button's pulse.
            const Node* button = parent.seesPicture("btn_download_platform_android");
            // A pulsing button changes its size, which shifts its left edge in the world. Three
            // samples 0.2 seconds apart go into a set, so a button at rest would leave a single
            // value.
            std::set<float> leftEdges;
            for (int i = 0; i < 3; ++i) {
                leftEdges.insert(button->toWorld({0, 0}).x);
                parent.waits(0.2f);
            }
            EXPECT_GT(leftEdges.size(), 1u);

            parent.tapsPicture("btn_download_platform_android");
            parent.waitsFor<ParentalFlyout>();
            // The gate is up but not yet passed, so the store must not have been reported; the
            // same count must be 1 right after the gate.
            EXPECT_EQ(parent.reported("showFlyout", "store"), 0);
            play::passesTheGate(parent);
            EXPECT_EQ(parent.reported("showFlyout", "store"), 1);
            // Both presses of the button count as clicks, also the first one, which ended at the
            // gate.
            EXPECT_EQ(parent.reported("click", "JivOakumbraMoreSectionLink"), 2);
        });
    }
}

TEST(Promotion, TheShippedSettingsShowNoTile) {
    play::Tablet tablet;
    // The tile is on the page and has its file, so only the setting that was left alone can keep
    // it hidden.
    shipHomeWithTiles(tablet, {"numbers"}, false);
    tablet.play([](Player& child) {
        child.waitsForHome();
        EXPECT_FALSE(child.sees<PromotionTile>());
    });
}

TEST(Promotion, EveryTargetOutsideTheAppLiesBehindTheGate) {
    play::play([](Player& child) {
        child.waitsForHome();
        // The last target has the app's own scheme but carries a web address as a parameter, and
        // it needs the gate just the same.
        for (const char* target :
             {"https://a.example", "market://details?id=a", "fb://page/1", "appprotocol://page?to=http://a.example"}) {
            PromotionTile::executeProtocolHandlerUri(target);
            child.waits(0.5f);
            EXPECT_TRUE(child.sees<ParentalFlyout>()) << target;
            // Closes the flyout, so that the next target has to bring up one of its own.
            child.pressesBack();
        }
    });
}

TEST(Promotion, TheRicherTilesHaveTextsAndAButton) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        // A tile type the app has no layout for, which must give an empty tile of size zero
        // further down.
        tablet.replaces(fileOfTile("odd"), R"({"tileType": "Round", "backgroundUri": "promotion/tiles/Oakumbra.png"})");
        tablet.play([](Player& child) {
            // An application id that leads to another folder finds no promotion. The page must
            // still open, without a download button but with the way home.
            child.opens(PageOf + "../buttons/buttons");
            EXPECT_THAT(child.log(), HasSubstr("no promotion file for \"../buttons/buttons\""));
            EXPECT_FALSE(child.seesPicture("btn_download"));
            EXPECT_TRUE(child.sees("homeButtonSp"));
            EXPECT_EQ(PromotionTile::create("", "odd")->contentSize(), Size{});

            PromotionTile *quiz = PromotionTile::create("", "numbers"), *pano = PromotionTile::create("", "numbers");
            PromoTileMeta meta = *pano->getTileMetaData();
            meta.tileType = "PanoAppHomePagePromoTile";
            // The changed data goes through text and back, so a field lost on the way would be
            // missing from the tile that is then laid out again.
            pano->updateTileMetaData(PromotionTile::deserializeTileData(PromotionTile::serializeTileData(meta)));
            pano->updateTile();
            quiz->setPosition(50, 40);
            // The tiles stand side by side at x 50 and x 220, which lets the check on the
            // description tell by its x which of them it belongs to.
            pano->setPosition(220, 40);
            for (Node* tile : {quiz, pano}) stage().scene()->add(tile);
            child.takesPicture("two layouts");
            EXPECT_EQ(child.seesPictures("age_bubble").size(), 2u);
            EXPECT_LT(child.middleOf(child.seesText(meta.description)).x, 220);
            // Takes the last button found, as the tile with the changed layout was added to the
            // scene second.
            child.taps(child.seesPictures("btn_download").back());
            child.waits(1);
            EXPECT_EQ(child.page(), PageOf + "Oakumbra");
        });
    }
}

TEST(Promotion, ATileTakesTheServersNewerPicture) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.waitsForHome();
        HttpServer server;
        // The server's address is known only once it runs, so the origin is a field that is filled
        // in afterwards.
        struct WithServer : ConfigurationBase {
            std::string appName() override { return "Tallycove"; }
            std::string origin;
            std::string getResourceServer() override { return origin; }
        } settings;
        settings.origin = server.url("");
        // Kept so that it can be put back at the end: the replacement is a local object and must
        // not stay installed once this function returns.
        ConfigurationBase* shipped = config();
        AppManager::get()->setConfigInstance(&settings);
        // Needs the replaced settings, since the address is built from their resource server.
        const std::string url = Utilities::getServerResPathFromLocalResPath(fileOfTile("numbers"));
        // The answer is registered by path, so as many characters as the origin has are cut from
        // the front. It must be ready before the tile is created and asks for it.
        server.answer(url.substr(settings.origin.size()), {.body = R"({"backgroundUri": "common/tiles/words.png"})"});

        PromotionTile* tile = PromotionTileV2::create("", "numbers");
        stage().scene()->add(tile);
        // The shipped picture is there at once, and the server's takes its place only when the
        // answer has arrived.
        EXPECT_TRUE(child.shows(tile, "Oakumbra"));
        EXPECT_TRUE(waitFor([&] { return child.shows(tile, "words.png"); }));
        // The new picture must replace the old one and not be laid over it.
        EXPECT_EQ(tile->childCount(), 1u);
        AppManager::get()->setConfigInstance(shipped);
    });
}
