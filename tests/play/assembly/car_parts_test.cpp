/*
 * Plays the vehicle building games by touch and checks what a child sees and hears, which set
 * index is stored and which analytics are reported. Most stories open a game, drag some parts by
 * hand where a detail matters, and leave the rest to assembles(). A test that wants a certain
 * vehicle stores its index before it opens the game, while playWithParts() swaps in a small set of
 * its own. contexts() gives the order in which vehicles were started, completed, skipped or left.
 */
#include "platform/AdsManager.h"
#include "tests/play/assembly/assembling.h"

#include <set>

using namespace engine;
using namespace play;

namespace {

constexpr const char* Cars = "CarPartsAssemblingActivityLayer";
constexpr const char* Shapes = "CarPartsAssemblingShapesActivityLayer";
// A new tablet begins at index 9, and that is this file: indexes count from 0, file numbers from
// 1.
constexpr const char* FirstSet = "json/activities/vehicle_parts/vehicle_parts_set10.json";

// For the default game this gives "CarPartsAssemblingActivityLayer_CurrentSetIndexKey"; each game
// keeps its own place.
std::string indexKey(std::string game = Cars) {
    return game + "_CurrentSetIndexKey";
}

// The contexts that were reported, in their order.
Texts contexts(const Player& child) {
    Texts all;
    for (const Report& report : child.reports()) {
        const auto context = report.parameters.find("context");
        // Reports without a context, or with one of another kind, are passed over. Callers that
        // use back() need at least one match.
        if (context != report.parameters.end() && context->second.starts_with("assembling_"))
            all.push_back(context->second);
    }
    return all;
}

// The next button is the last child of the bar. Nothing waits for the bar here, so it has to be
// visible already.
void tapsNext(Player& child) {
    child.taps(child.sees("navMenuDiv")->children().back().get());
    child.waits(0.5f);
}

// A story with a first set of its own: wheels with these keys.
void playWithParts(const Texts& parts, const Story& story) {
    // What the parts have in common. The keys passed in add at least an id and an x, so parts
    // differ in place but not in picture.
    const std::string wheel =
        R"("isShadow": true, "y": 80, "imageUri": "activities/vehicle_parts/vehicle_parts_set1/wheel.png")";
    std::string list;
    // The first part opens with "{" and later ones with ", {", so two parts become "{a, wheel},
    // {b, wheel}".
    for (const std::string& part : parts) list += (list.empty() ? "{" : ", {") + part + ", " + wheel + "}";
    Tablet tablet;
    // This replaces the set that a new tablet plays first, so no index has to be stored. The name
    // turns up in contexts, as in "assembling_own_complete".
    tablet.replaces(FirstSet, R"({"name": "own", "partsList": [)" + list + "]}");
    tablet.play([&](Player& child) {
        child.opensGame(Cars);
        story(child);
    });
}

}  // namespace

TEST(CarParts, AChildBuildsACarWhichDrivesOffAndTheNextComes) {
    play::play([](Player& child) {
        child.opensGame(Cars);
        EXPECT_EQ(child.stored(indexKey()), "9");
        child.waitsForWords("on its shadow");
        EXPECT_TRUE(child.heardId("alphabet_c") && child.heardId("word_basics_car"));
        child.takesPicture("a car to build");

        Node* bonnet = child.sees("peg_bonnet");
        const Point slot = bonnet->position();
        // A drop on a wrong shadow: the part has to glide back to its slot without the sound of a
        // fit.
        child.drags(bonnet, child.sees("back_window"));
        child.waits(1.1f);
        EXPECT_NEAR(bonnet->position().x, slot.x, 0.1f);
        EXPECT_NEAR(bonnet->position().y, slot.y, 0.1f);
        EXPECT_FALSE(child.heardId("effect_puzzle_piece_drop"));

        child.drags(bonnet, child.sees("bonnet"));
        EXPECT_TRUE(child.heardId("effect_puzzle_piece_drop"));
        EXPECT_EQ(waitingParts(child).size(), 1u);
        child.drags(child.sees("peg_window"), child.sees("window"));
        child.takesPicture("the wheels are next");
        // The wheel goes to a shadow with another number, so it has to snap to any shadow of its
        // kind, not just the first.
        child.drags(child.sees("peg_wheel"), child.sees("wheel_2"));
        EXPECT_TRUE(child.heardId("effect_tyre_fitting"));
        assembles(child);
        // The index moves on from 9 to 10 as soon as the last part snaps, before the car has
        // driven off.
        EXPECT_EQ(child.stored(indexKey()), "10");
        EXPECT_EQ(child.reported("ActivityStart", "CarAssemblingActivity_set_10"), 1);
        child.takesPicture("it is whole");

        child.waits(3.5f);
        EXPECT_TRUE(child.heardId("effect_car"));
        EXPECT_NE(child.sees("peg_wheel")->rotation(), 0);
        child.waits(2.5f);
        EXPECT_FALSE(child.sees("body"));
        child.waitsFor("peg_chimney", 3);
        child.takesPicture("the next vehicle");
        tapsNext(child);
        child.takesPicture("and the next");
        child.taps("homeButtonSp");
        child.waits(0.5f);
        // Index 9 was the family car and 10 the digger. Skipping the digger moved on to 11, the
        // ambulance; leaving that one unfinished keeps it there for the next visit.
        EXPECT_EQ(child.stored(indexKey()), "11");
        EXPECT_EQ(contexts(child),
                  (Texts{"assembling_family_car_start", "assembling_family_car_complete", "assembling_digger_start",
                         "assembling_digger_skip", "assembling_ambulance_start", "assembling_ambulance_exit"}));
    });
}

TEST(CarParts, EverySetCanBePutTogetherAndThenTheyBeginAgain) {
    struct Game {
        const char *name, *startIndex;
        int sets;
    };
    // The first game starts in the middle of its list: from 9 it runs to 47, which is 39 sets, and
    // then from 0 to 8, which is 9 more.
    for (const Game& game : {Game{Cars, "9", 48}, Game{Shapes, "0", 7}}) {
        const Story story = [&](Player& child) {
            child.opensGame(game.name);
            std::set<std::string> built;
            for (int set = 0; set < game.sets; ++set) {
                // Asked before every set, so a restart that comes too early is caught at the set
                // where it happens.
                EXPECT_EQ(child.reported("ActivityStart", "CarAssemblingActivityCycleRestarted"), 0);
                if (set < 3) child.takesPicture(contexts(child).back());
                assembles(child);
                built.insert(contexts(child).back());
                child.waits(2.6f);  // its sound
                tapsNext(child);    // during the ending, this skips no set
            }
            // The names are kept in a std::set, so a vehicle that came twice would make this
            // number too small.
            EXPECT_EQ(std::ssize(built), game.sets);
            EXPECT_EQ(child.reported("ActivityComplete"), game.sets);
            EXPECT_EQ(child.reported("ActivityStart", "CarAssemblingActivityCycleRestarted"), 1);
            EXPECT_EQ(child.stored(indexKey(game.name)), game.startIndex);
            child.leaves();
        };
        play::play(story, FourByThree);  // where the tray has least room
    }
}

TEST(CarParts, ARacerGetsItsFlagBeforeItStarts) {
    play::play([](Player& child) {
        child.stores(indexKey(), "6");
        child.opensGame(Cars);
        child.takesPicture("a racing car");
        assembles(child);
        // The flag may appear only once the car is whole.
        EXPECT_FALSE(child.sees("flag"));
        // The height at first sight is the base from which the rise of about 140 points is
        // measured below.
        const float low = child.waitsFor("flag", 2)->position().y;
        EXPECT_FALSE(child.heardId("assembly_race"));
        child.waits(1.1f);
        EXPECT_NEAR(child.sees("flag")->position().y - low, 140, 5);
        EXPECT_TRUE(child.heardId("assembly_race"));
        child.takesPicture("the flag is up");
    });
}

TEST(CarParts, APoliceCarsLampSoundsAsItSnapsAndFlashesAsItDrives) {
    play::play([](Player& child) {
        child.stores(indexKey(), "2");
        child.opensGame(Cars);
        // Builds until the siren is offered. If no part were waiting any more, at(0) would throw
        // instead of letting the loop run on.
        while (!child.sees("peg_siren")) {
            auto* part = static_cast<WhApp::DraggableSprite*>(waitingParts(child).at(0));
            child.drags(part, part->freeShadows().at(0)->worldPosition());
        }
        child.drags(child.sees("peg_siren"), child.sees("siren"));
        // Sounds are forgotten when a touch begins, so this one belongs to the siren's own drop.
        EXPECT_TRUE(child.heard("siren.mp3"));
        assembles(child);
        const Size lamp = child.sees("peg_siren")->contentSize();
        const Size flashing = child.waitsForPicture("beacon_red", 4)->contentSize();
        // The flashing picture takes the lamp's place, so it has to match its size to within a
        // point.
        EXPECT_NEAR(flashing.width, lamp.width, 1);
        EXPECT_NEAR(flashing.height, lamp.height, 1);
        child.waits(0.4f);
        child.takesPicture("it flashes");
    });
}

TEST(CarParts, AHintedPartKeepsItsScaleAndALostTouchSendsItHome) {
    playWithParts({R"("objectId": "a", "x": 284, "scale": 0.8)"}, [](Player& child) {
        Node *part = child.sees("peg_a"), *shadow = child.sees("a");
        // The part rests at a scale of 0.8, so anything above 0.9 means that a hint is enlarging
        // it.
        child.waitsUntil([&] { return part->scale() > 0.9f; }, "for the hint", 7);
        EXPECT_NE(shadow->color(), Color3::White);
        child.waits(2);
        // After the hint it has to return to its own 0.8, not to 1.
        EXPECT_FLOAT_EQ(part->scale(), 0.8f);

        child.putsDown(child.middleOf(part));
        child.movesTo({100, 100});
        // The system takes the touch away at 100, 100. The part must not stay there but return to
        // its height of 218.
        child.losesTouch();
        child.waits(1.1f);
        EXPECT_NEAR(part->position().y, 218, 0.1f);

        child.waitsUntil([&] { return part->scale() > 0.9f; }, "for the next hint");
        // Dropped while a hint still enlarges it, the part has to end at its own scale and exactly
        // on its shadow.
        child.drags(part, shadow, 0.1f);
        child.waits(1);
        EXPECT_FLOAT_EQ(part->scale(), 0.8f);
        EXPECT_EQ(part->position(), shadow->position());
    });
}

TEST(CarParts, APartMayHaveItsOwnPoseSoundAndFilm) {
    const std::string keys = R"("objectId": "a", "x": 284, "rotateBy": 30, "flipX": true,
        "dropAudioFile": "activities/vehicle_parts/horn.mp3", "animationType": ["dance", "frameAnimation"],
        "frames": ["activities/vehicle_parts/flag.png"])";
    playWithParts({keys}, [](Player& child) {
        // The shadow and the part both have to take on the pose, or they wouldn't match.
        for (const char* selector : {"a", "peg_a"}) {
            EXPECT_EQ(child.sees(selector)->rotation(), 30);
            EXPECT_TRUE(static_cast<Sprite*>(child.sees(selector))->isFlippedX());
        }
        assembles(child);
        EXPECT_TRUE(child.heard("horn.mp3"));
        child.waitsForPicture("flag.png", 3);
    });
}

// The shadows lie only 6 points apart, at 284 and 290, so one drop reaches both. Were both filled
// by it, the set would be complete with a part left over.
TEST(CarParts, APartTakesOnlyOneOfTwoShadowsThatOverlap) {
    playWithParts({R"("objectId": "a", "x": 284)", R"("objectId": "b", "x": 290)"}, [](Player& child) {
        child.drags(child.sees("peg_a"), child.sees("a"));
        EXPECT_EQ(child.reported("ActivityComplete"), 0);
        assembles(child);
        EXPECT_EQ(child.reported("ActivityComplete"), 1);
    });
}

TEST(CarParts, TheNextSetWaitsForAnAdThatIsBeingExchanged) {
    playWithParts({R"("objectId": "a", "x": 284)"}, [](Player& child) {
        assembles(child);
        WhApp::AdsManager::getInstance()->setRetryFlag(true);
        tapsNext(child);
        child.waits(9);
        // After more than 9 seconds the last report is still the finished set, so no new one has
        // begun.
        EXPECT_EQ(contexts(child).back(), "assembling_own_complete");
        WhApp::AdsManager::getInstance()->setRetryFlag(false);
        // Once the flag is cleared, the next set has to come by itself, without another tap.
        child.waitsFor("peg_chimney");
    });
}

TEST(CarParts, TheFourthExitShowsAnAdButNeverTheNextButton) {
    Tablet tablet;
    tablet.replaces("config/Tallycove.xlf", R"(<xliff><app id="Tallycove"><platform id="Android"><custom>
        <hasActivityFullscreenAdSupport>true</hasActivityFullscreenAdSupport>
        <globalAdSkipThresshold>0</globalAdSkipThresshold></custom></platform></app></xliff>)");
    tablet.play([](Player& child) {
        const auto shown = [&] { return child.reported("showAd", "WHAdId_Activities_Interstitial"); };
        for (int visit = 1; visit <= 4; ++visit) {
            child.opensGame(Cars);
            child.leaves();
            // Integer division gives 0 for visits 1 to 3 and 1 for the fourth.
            EXPECT_EQ(shown(), visit / 4);
        }
        EXPECT_EQ(child.reported("showAd", "WHAdId_CarActivity_Top"), 4);
        child.opensGame(Cars);
        for (int skips = 0; skips < 5; ++skips) tapsNext(child);
        // Five skips within one visit add no full-screen ad; the exit after them shows the second.
        EXPECT_EQ(shown(), 1);
        child.leaves();
        EXPECT_EQ(shown(), 2);
    });
}

TEST(CarParts, ABadIndexOrABrokenSetLocksNobodyOut) {
    Tablet tablet;
    tablet.replaces(FirstSet, "{");
    tablet.play([](Player& child) {
        child.waitsForHome();
        const std::string home = child.page();
        // opensGame() would fail the story if the page didn't open, which is just what is expected
        // here, so the URI is opened directly.
        child.opens(std::string("appprotocol://page?id=ActivityCommon.") + Cars);
        child.waits(1);
        EXPECT_EQ(child.page(), home);
        // The broken set at index 9 has been passed over, so the next try doesn't meet it again.
        EXPECT_EQ(child.stored(indexKey()), "10");
        // With 48 sets the last index is 47, so this is the first one out of range; the game still
        // has to start with a vehicle.
        child.stores(indexKey(), "48");
        child.opensGame(Cars);
        EXPECT_EQ(contexts(child).back(), "assembling_taxi_start");
    });
}
