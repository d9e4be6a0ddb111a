/*
 * Plays the space activity as a child would, from the choice of an astronaut through the building
 * of the ship to a flight and its end, and also with damaged data files. The helpers build on one
 * another: reachesThePlanets picks an astronaut and fits the parts, while dodgesUntil and
 * crashesUntilLost call steers over and over. Each call of steers looks at the lanes afresh, so
 * nothing is remembered between calls. Chance decides what comes towards the ship, so the tests
 * repeat a flight or place a UFO themselves where they need a certain event.
 */
#include "activities/space/FlightWidgets.h"
#include "activities/space/Spaceship.h"
#include "tests/play/Player.h"

#include <gmock/gmock.h>

namespace {

using engine::Node;
using engine::Point;
using play::Player;
using namespace WhApp::ActivityCommon;

const std::string Folder = "json/activities/space_activity/";
// Built from Folder and so has to stay below it: the globals of one file are initialised in the
// order in which they are written.
const std::string PartsFile = Folder + "space_activity_spaceship_assembly_meta.json";
// Left is seen only while the ship can be steered, so the helpers and tests below also take it as
// the sign that a flight is still going on.
const std::string Ship = "gameplay_layer_spaceship", Left = "gameplay_selector_left_control",
                  Right = "gameplay_selector_right_control", PlanetsButton = "planet_selection_home_button";

void picksAnAstronaut(Player& child) {
    child.opensGame("SpaceActivityScene");
    child.taps(child.waitsFor("character_cat"));
}

void fits(Player& child, const std::string& part) {
    // The part is waited for, but its outline must be there by then. Whether the part was accepted
    // is not checked here; that is left to the caller.
    Node* piece = child.waitsForPicture("part_" + part);
    child.drags(piece, child.middleOf(child.seesPicture("outline_" + part)));
}

void reachesThePlanets(Player& child) {
    picksAnAstronaut(child);
    // The planets come only after all four parts. Their order is free: the first test below leaves
    // the window for last.
    for (const char* part : {"window", "tail", "body", "nose"}) fits(child, part);
    child.waitsFor("solar_star_sun");
}

// The nearest thing that hasn't passed the ship yet.
ObstacleObject* nextObstacle(Player& child) {
    // Things come down towards the ship, so the nearest has the smallest y. With nothing in the
    // lanes the result is nullptr. The static_cast relies on the filter, which lets only
    // ObstacleObjects through.
    ObstacleObject* next = nullptr;
    for (Node* node : child.seesAll([](Node* node) { return dynamic_cast<ObstacleObject*>(node) != nullptr; }))
        if (!next || node->position().y < next->position().y) next = static_cast<ObstacleObject*>(node);
    return next;
}

// For a moment: into the lane of what comes next, or out of it.
void steers(Player& child, bool wantsCrash) {
    // The pause must come before the early return below: the loops around this function pass time
    // only here, and without it they would spin for ever on an empty sky.
    child.waits(0.12f);
    const ObstacleObject* next = nextObstacle(child);
    if (!next || !child.sees(Left)) return;
    // Without a Spaceship the thing's own x stands in, which makes way 0, so nothing is chased.
    const float shipX = child.sees<Spaceship>() ? child.sees<Spaceship>()->position().x : next->position().x;
    const float way = next->position().x - shipX;
    const bool isInLane = std::abs(way) < 1;
    // Stars are always sought, other things only for a crash. One call taps once at most: with the
    // ship at 200 and a star at 320, way is 120 and Right is tapped; the next call measures again.
    if (next->isCollectable || wantsCrash) {
        if (!isInLane) child.taps(way < 0 ? Left : Right);
    } else if (isInLane) {
        // To get out of the way the ship goes left, or right when it is already in slot 0. The 1
        // allows for a position that is not quite exact.
        child.taps(shipX > Spaceship::xOfSlot(0) + 1 ? Left : Right);
    }
}

// For a last crash at a chosen moment.
void hasOneLifeLeft(Player& child) {
    HealthBar* bar = child.sees<HealthBar>();
    while (bar->getLivesRemaining() > 1) bar->recordCrash();
}

// Heads for everything. A flight in which chance sends only stars arrives even so, and is flown again.
void crashesUntilLost(Player& child) {
    for (int flight = 0; flight < 5; ++flight) {
        hasOneLifeLeft(child);
        while (child.sees(Left)) steers(child, true);
        // Reached when the controls have gone, either by a loss or by an arrival. After an arrival
        // the way leads back to the planets, and the next flight again begins with one life.
        if (child.seesPicture("gameover_background")) return;
        child.taps(child.waitsForPicture(PlanetsButton));
        child.taps(child.waitsFor("solar_planet_mars"));
    }
}

// Chance may send nothing but stars: the ship meets a UFO at this very moment.
void meetsAUfo(Player& child) {
    child.waitsUntil([&] { return nextObstacle(child) && child.sees(Ship); }, "something in the lanes", 2);
    ObstacleObject* ufo = nextObstacle(child);
    // Whatever was coming, even a star, now counts as something to crash into.
    ufo->isCollectable = false;
    // The thing is put onto the ship up to five times, 0.05 seconds apart, and the loop ends early
    // once the crash has made it inactive.
    for (int step = 0; step < 5 && ufo->isActive; ++step) {  // the ship may be changing lanes
        ufo->setPosition(child.sees(Ship)->position());
        child.waits(0.05f);
    }
}

// seconds is a moment on the child's clock and not a length of time, so callers add it to a time
// they have read.
void dodgesUntil(Player& child, float seconds) {
    while (child.seconds() < seconds) steers(child, false);
}

TEST(SpaceActivityScene, FromTheSpaceSuitToALandingOnSaturn) {
    play::play([](Player& child) {
        child.opensGame("SpaceActivityScene");
        EXPECT_EQ(child.reported("ActivityStart", "SpaceActivityStart"), 1);
        child.waits(4);
        EXPECT_TRUE(child.said("Who will fly")) << child.words();
        child.takesPicture("who flies?");
        child.taps("character_girl");
        EXPECT_FALSE(child.sees("character_boy"));
        child.waits(1.1f);
        child.takesPicture("the suit comes");
        child.waitsForPicture("character_spacesuit_girl");
        child.waits(0.3f);
        child.takesPicture("suited");

        Node* nose = child.waitsForPicture("part_nose");
        child.waitsForSilence();
        // Read before the drag, as the place to which a part dropped on the wrong outline must
        // return.
        const Point home = nose->position();
        child.drags(nose, child.seesPicture("outline_tail"));
        child.waits(1.1f);
        EXPECT_NEAR(nose->position().x, home.x, 0.1f);
        for (const char* part : {"tail", "body", "nose"}) fits(child, part);
        EXPECT_TRUE(child.heardId("effect_puzzle_piece_drop"));
        EXPECT_TRUE(child.isOnTop(child.seesPicture("outline_window")));
        child.waits(2);
        // Three of the four parts are in place, and the ship must not lift off yet.
        EXPECT_FALSE(child.seesPicture("flying_shadowgame"));
        fits(child, "window");
        child.takesPicture("built");
        child.waitsForPicture("flying_shadowgame", 1.1f);
        child.takesPicture("lift-off");

        child.waitsFor("solar_star_sun", 3.1f);
        child.waitsForSilence();
        child.taps("solar_star_sun");
        child.taps("panel_board_handle");
        child.waitsForPicture("handle_down", 1);
        child.taps("solar_planet_saturn");
        const float start = child.seconds();
        dodgesUntil(child, start + 12);
        child.takesPicture("on the way");
        EXPECT_FALSE(child.sees("gameplay_layer_planet_earth"));
        dodgesUntil(child, start + 24);
        // The first crash takes this piece away, so seeing it after 24 seconds proves that every
        // UFO was dodged.
        EXPECT_TRUE(child.sees("healthbar_piece_10"));
        EXPECT_TRUE(child.shows(child.waitsFor("destination_planet", 5), "saturn_big"));
        EXPECT_FALSE(child.sees(Left));
        child.waitsForWords("Welcome to Saturn");
        Node* button = child.waitsForPicture(PlanetsButton);
        // The button's moment is fixed: 40 seconds after the planet was chosen, give or take 0.3.
        EXPECT_NEAR(child.seconds() - start, 40, 0.3f);
        EXPECT_TRUE(child.said("rings"));
        child.takesPicture("arrived");
        EXPECT_THAT(child.cutOff(), testing::IsEmpty());

        child.taps(button);
        child.waitsFor("solar_star_sun", 1);
        // A finished flight is reported twice, once by its number and once by its planet.
        EXPECT_EQ(child.reported("ActivityComplete", "SpaceActivityPlanetComplete_1"), 1);
        EXPECT_EQ(child.reported("ActivityComplete", "SpaceActivity_saturn"), 1);
        EXPECT_EQ(child.reported("showAd", "WHAdId_SpaceActivity_Top"), 1);
        EXPECT_EQ(child.reported("hideAd", "WHAdId_SpaceActivityGamePlayLayer_Top"), 1);
        child.leaves();
    });
}

TEST(SpaceActivityScene, TheLastCrashLosesTheFlight) {
    play::play([](Player& child) {
        reachesThePlanets(child);
        child.taps("solar_planet_mars");
        while (child.sees("healthbar_piece_10")) steers(child, true);
        EXPECT_TRUE(child.sees("healthbar_piece_9"));
        child.takesPicture("a crash");
        child.taps(Left);
        // Just after a crash the controls don't answer, so the tap makes no sound.
        EXPECT_FALSE(child.heard("button_press_2"));

        crashesUntilLost(child);
        child.waitsForWords("try again");
        child.takesPicture("lost");
        // Longer than a whole flight: a lost one must not arrive later on, nor be lost a second
        // time.
        child.waits(30);
        EXPECT_EQ(child.seesPictures("gameover_background").size(), 1u);
        EXPECT_FALSE(child.sees("destination_planet"));
        child.tapsPicture(PlanetsButton);
        child.waitsFor("solar_star_sun", 1);
    });
}

TEST(SpaceActivityScene, AFlightEndsOnceAfterACrashInItsLastSeconds) {
    for (const bool isLastLife : {false, true})
        play::play([isLastLife](Player& child) {
            reachesThePlanets(child);
            child.taps("solar_planet_venus");
            // By now the ship is almost there, so the crash and the arrival come close together.
            dodgesUntil(child, child.seconds() + 23.2f);
            // Must come before the meeting, so that this crash is the one that takes the last
            // life.
            if (isLastLife) hasOneLifeLeft(child);
            meetsAUfo(child);
            child.waits(10);
            // Exactly one of the two endings may appear, and once: the lost flight without a
            // planet, or the planet without a loss.
            EXPECT_EQ(child.seesPictures("gameover_background").size(), isLastLife ? 1u : 0u);
            EXPECT_EQ(child.seesAll("destination_planet").size(), isLastLife ? 0u : 1u);
            child.taps(Point{20, 150});
            EXPECT_FALSE(child.heard("button_press_2"));
        });
}

TEST(SpaceActivityScene, TapsBesideTheShipSteerItAndStarsAreCounted) {
    play::play([](Player& child) {
        reachesThePlanets(child);
        child.taps("solar_planet_earth");
        Node* ship = child.sees(Ship);
        // Both taps lie 50 to the right of slot 2, yet the ship has to stop in the slot itself and
        // not under the finger.
        for (int tap = 0; tap < 2; ++tap) child.taps(Point{Spaceship::xOfSlot(2) + 50, 150});
        child.waits(4);
        EXPECT_NEAR(ship->position().x, Spaceship::xOfSlot(2), 0.1f);
        EXPECT_NEAR(ship->boundingBox().y, 20, 0.1f);

        // The first star turns the count to "1". Steering without wanting a crash still heads for
        // stars, so it is only a matter of time and of enough flights.
        while (!child.seesText("1")) {
            if (!child.sees(Left)) {  // a whole flight without a star
                child.taps(child.waitsForPicture(PlanetsButton));
                child.taps("solar_planet_earth");
            }
            steers(child, false);
        }
    });
}

TEST(SpaceActivityScene, EachPlanetInItsOrderWelcomesTheChild) {
    play::play([](Player& child) {
        reachesThePlanets(child);
        float lastX = child.sees("solar_star_sun")->position().x;
        for (const std::string planet :
             {"mercury", "venus", "earth", "mars", "jupiter", "saturn", "uranus", "neptune"}) {
            Node* choice = child.waitsFor("solar_planet_" + planet);
            // exchange hands back the old x and stores the new one, so each planet is compared
            // with its neighbour on the left, and Mercury with the sun.
            EXPECT_LT(std::exchange(lastX, choice->position().x), choice->position().x) << planet;
            child.taps(choice);
            // The limit has to cover the whole flight, for nobody steers here and the ship takes
            // whatever comes.
            child.waitsForWords("Welcome to " + planet, 33);
            // The looks fall 1.95 and 3.95 seconds after the welcome, each just before a full two
            // seconds are over.
            child.waits(1.95f);
            for (const std::string part : {"_1", "_2"}) {  // each ends before the next begins
                EXPECT_FALSE(child.isPlaying(planet + part)) << planet << part;
                child.waits(2);
            }
            Node* button = child.waitsForPicture(PlanetsButton);
            child.takesPicture(planet);
            child.taps(button);
        }
        child.waitsFor("solar_star_sun");
        EXPECT_EQ(child.reported("ActivityComplete"), 8 + 5);  // the first five flights also by their number
    });
}

TEST(SpaceActivityScene, AnAstronautIsPickedByItselfAndHomeLeadsBackStepByStep) {
    play::play([](Player& child) {
        child.opensGame("SpaceActivityScene");
        // Nobody taps: the scene has to choose by itself within about seven seconds.
        child.waitsFor("chosen_character_replica", 7.1f);
        child.waitsForPicture("part_nose", 3);
        // A number that was never stored reads as an empty text, which atoi turns into 0.
        const int screens = std::atoi(child.stored("UserScreenCounter").c_str());
        child.waits(4.1f);
        EXPECT_EQ(child.stored("UserScreenCounter"), std::to_string(screens + 1));
        child.tapsPicture("space_activity_home_button");
        child.waitsFor("character_boy");
        // Going back to the astronauts starts the activity anew, hence the second report. Only the
        // exit button there leads out of the scene.
        EXPECT_EQ(child.reported("ActivityStart", "SpaceActivityStart"), 2);
        child.tapsPicture("game_exit_button");
        child.waitsForHome();
    });
}

TEST(SpaceActivityScene, APartThatFitsTwoOutlinesCountsOnce) {
    const auto record = [](const std::string& image, const std::string& selector) {
        // Pictures named outline become the places to fill, all others the parts to drag. The last
        // piece of text also closes the record's brace.
        return R"({"imageUri": "SpaceActivity/spaceship/)" + image + R"(.png", "selector": ")" + selector +
               R"(", "isRefSprite": )" + (image.starts_with("outline") ? "true}" : "false}");
    };
    play::Tablet tablet;
    // Body and window share the selector "middle", so each of the two parts fits either outline.
    tablet.replaces(PartsFile, R"({"objectList": [)" + record("outline_tail", "tail") + "," +
                                   record("outline_body", "middle") + "," + record("outline_nose", "nose") + "," +
                                   record("outline_window", "middle") + "," + record("part_body", "middle") + "," +
                                   record("part_window", "middle") + "]}");
    tablet.play([](Player& child) {
        picksAnAstronaut(child);
        fits(child, "body");
        child.waits(2);
        // The window is still to be placed. Were the body counted for both outlines, the ship
        // would fly without it.
        EXPECT_FALSE(child.seesPicture("flying_shadowgame"));
    });
}

TEST(SpaceActivityScene, LeadsHomeWithoutItsPlanets) {
    play::Tablet tablet;
    tablet.replaces(PartsFile, "");  // so that no ship has to be built first
    // The text breaks off inside a name, so the file exists but can't be read as JSON.
    tablet.replaces(Folder + "space_activity_solar_planets_metadata.json", R"({"objectList": [{"ima)");
    tablet.play([](Player& child) {
        child.allowsMissing(Folder);
        picksAnAstronaut(child);
        child.waitsUntil([&] { return child.page().ends_with("id=Tallycove"); }, "for the home page");
        EXPECT_THAT(child.log(), testing::HasSubstr("nothing can be read from " + Folder + "space_activity_solar"));
        child.leaves();
    });
}

TEST(SpaceActivityScene, GoesOnWithoutItsPartsAndMessages) {
    play::Tablet tablet;
    tablet.replaces(PartsFile, R"({"objectList": [{"ima)");
    tablet.replaces(Folder + "spaceactivity_solar_planets_welcome_message.json", "");
    tablet.play([](Player& child) {
        child.allowsMissing(Folder);
        picksAnAstronaut(child);
        // No part is fitted here: without a readable list of parts the planets follow the
        // astronaut directly.
        child.taps(child.waitsFor("solar_planet_mars"));
        // The flight still arrives although there is no message to welcome the child, and the
        // button leads back as usual.
        child.waitsFor("destination_planet", 30);
        child.taps(child.waitsForPicture(PlanetsButton));
        child.waitsFor("solar_star_sun", 1);
    });
}

}  // namespace
