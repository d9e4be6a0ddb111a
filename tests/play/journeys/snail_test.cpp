/*
 * Grows plants on the snail page, from choosing a tile through digging, sowing, covering, watering
 * and feeding to the grown plant. One helper walks that whole chain, and the tests differ in where
 * they enter it and what they put in its way: a full round of four seeds, an asset pack to hand
 * on, hasty taps, odd names in the address and a broken scene. Each step waits for its spoken
 * words before touching anything, because the next object belongs to a later moment or page.
 */
#include "common/AppManager.h"
#include "platform/DeviceInfoBase.h"
#include "platform/PlatformInteropBase.h"
#include "tests/play/journeys/Reported.h"

using namespace engine;
using namespace play;

namespace {

constexpr const char* Snail = "SnailActivityPage";

void shovels(Player& child, int times) {
    for (int i = 0; i < times; ++i) {
        child.taps("shovel");
        child.waits(1.4f);
    }
}

// Has to begin where the seed tiles are shown. It stops with the replay button in sight but
// untouched, so the caller decides whether to tap it or let the page go on by itself.
void grows(Player& child, const std::string& seed) {
    child.tapsPicture("plants_tile/" + seed);
    child.waitsForWords("dig a hole");
    // The three digs are split two and one, because frame_1 has to be seen after the second and
    // the third moves on to the seeds.
    shovels(child, 2);
    EXPECT_TRUE(child.shows(child.sees("digFrame"), "frame_1"));
    shovels(child, 1);
    child.waitsForWords("These are " + seed + " seeds");
    child.tapsPicture("seeds_packet/" + seed);
    child.waitsForWords("cover the seeds");
    EXPECT_TRUE(child.shows(child.sees("seeds"), seed));
    shovels(child, 3);
    child.waitsForWords("need water");
    child.taps("wateringCan");
    child.waitsFor("waterSplash");
    child.waits(1.5f);
    child.takesPicture("watering");
    child.waitsForPicture("baby_plants/" + seed);
    child.waitsForWords("Tap the bag");
    child.taps("fertilizerBag");
    child.waits(1.7f);
    child.takesPicture("feeding");
    child.waitsForWords("We grew");
    EXPECT_TRUE(child.seesPicture("grown_plants/" + seed));
    child.waitsFor("replay");
    child.waits(2);
    child.takesPicture("grown");
}

TEST(SnailGarden, AllFourSeedsGrowAndTheGardenBeginsAgain) {
    play::play([](Player& child) {
        child.opensGame(Snail, "scene=intro_scene");
        child.waitsForWords("Shelly");
        std::size_t open = 4;
        for (const char* seed : {"carrot", "sunflower", "spinach", "tomato"}) {
            child.waitsFor("tile");
            // Compares first and counts down afterwards: 4, 3, 2 and 1 tiles are expected, so a
            // seed already grown must no longer be offered.
            EXPECT_EQ(child.seesAll("tile").size(), open--);
            child.taps("snail");  // does nothing
            grows(child, seed);
            // After the countdown open is 2 only for the sunflower, the second seed; that one time
            // nobody taps and the page must move on alone.
            if (open != 2) child.taps("replay");  // or else it goes on by itself
        }
        child.waitsForWords("beautiful garden");
        child.waitsFor("tile");
        EXPECT_EQ(child.seesAll("tile").size(), 4u);
        EXPECT_EQ(timesReported(child, "Snail_activity_complete"), 1);
        child.leaves();
    });
}

TEST(SnailGarden, EveryPageHandsTheAssetPackOnToTheNext) {
    struct Android : WhApp::DeviceInfoBase {
        std::string getOsName() override { return "Android"; }
    };
    struct Packs : WhApp::PlatformInteropBase {
        // Keeps the name from every request in order, so the whole journey can be compared at its
        // end.
        Texts asked;
        std::string getPackLocation(const std::string& pack) override {
            asked.push_back(pack);
            return "";
        }
    };
    play::play([](Player& child) {
        static Android android;
        static Packs packs;
        WhApp::AppManager::get()->setDeviceInfoInstance(&android);
        WhApp::AppManager::get()->setPlatformInteropInstance(&packs);
        child.opensGame(Snail, "scene=selection_scene&storyId=snail_activity&assetPack=true");
        grows(child, "carrot");
        child.taps("replay");
        child.waitsFor("tile");
        // Seven equal names: the selection, five pages and the selection again. A page that failed
        // to pass the pack on would make the list shorter.
        EXPECT_EQ(packs.asked, Texts(7, "snail_activity_ap")) << "five pages of work between two selections";
    });
}

TEST(SnailGarden, QuickTapsLeaveTheShovelInItsPlaceAndAnOddSeedIsTheFirst) {
    play::play([](Player& child) {
        child.opensGame(Snail, "scene=digging_scene&seed=../x");
        const Point place = child.sees("shovel")->position();
        child.taps("shovel");
        child.waits(0.4f);
        // Comes while the shovel is still moving from the first tap. If the place at that moment
        // were taken for its home, the shovel would end up beside the place noted above.
        child.taps("shovel");
        child.waits(2);
        EXPECT_NEAR(child.sees("shovel")->position().x, place.x, 0.1f);
        shovels(child, 2);
        // The seed in the address is unknown, and the packet that appears is the sunflower's.
        child.waitsForPicture("seeds_packet/sunflower");
    });
}

TEST(SnailGarden, AnUnknownSceneIsTheSelectionAndABrokenOneLeadsBack) {
    Tablet tablet;
    // The text breaks off inside a list and cannot be parsed. The selection still opens, so the
    // fault is met only when the tapped tile leads to digging.
    tablet.replaces("json/activities/snail_activity/digging_scene.json", "{\"objects\": [");
    tablet.play([](Player& child) {
        child.opensGame(Snail, "scene=../nowhere");
        child.taps("tile");
        child.waits(2);
        EXPECT_TRUE(child.page().ends_with("id=Tallycove"));
    });
}

}  // namespace
