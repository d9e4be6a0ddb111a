/*
 * Cooks noodles by taps and drags, from the packet on the shelf to the empty bowl, mostly waiting
 * for the spoken request before the next step. putsThePanOn ends with the pan on the flame and the
 * lid asked for, and cooks goes on from exactly there, so they belong in this order. Both take
 * what differs between packets from a Meal, and the first test plays every entry of Meals to the
 * end. The others try a lid dragged slowly, children who are faster than the requests, and a stove
 * with an invisible knob.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// What differs from packet to packet. The strings become parts of node and picture names: side
// "left" gives fire_left and stove_knob_1, "right" gives fire_right and stove_knob_2. The two
// lists are the toppings tapped on the first and the second page, and bites is the exact number of
// taps that empties the bowl with these toppings in it.
struct Meal {
    std::string packet, flavour, side, utensil;
    play::Texts firstToppings, secondToppings;
    int bites;
};
// The four meals cover each pairing of side and utensil. The spicy one lists shrimp twice on
// purpose: the test still expects a single topping_shrimp after the second tap.
const Meal Meals[] = {{"veggie_curly",
                       "veggie",
                       "left",
                       "spoon",
                       {"boiled_egg", "fried_egg", "shrimp", "fish_cake"},
                       {"ham_strands", "chives", "nori_strands", "peas", "nori_sheets", "sesame_leaves", "bell_pepper"},
                       13},
                      {"spicy_smooth", "spicy", "right", "fork", {"boiled_egg", "shrimp", "shrimp"}, {"peas"}, 6},
                      {"shrimp_smooth", "shrimp", "left", "fork", {}, {}, 4},
                      {"ham_egg_curly", "ham_egg", "right", "spoon", {}, {"chives"}, 4}};

std::string knobOf(const Meal& meal) {
    return meal.side == "left" ? "stove_knob_1" : "stove_knob_2";
}

// Waits for the request to begin and then for it to end, so that the next gesture doesn't fall
// into the middle of it.
void hears(Player& child, const std::string& words) {
    child.waitsForWords(words);
    child.waitsForSilence();
}

void putsThePanOn(Player& child, const Meal& meal) {
    child.opensGame("NoodlesActivityLayer");
    child.taps(meal.packet);  // too early
    child.waitsForWords("Tap a packet");
    EXPECT_FALSE(child.isPlaying("welcome"));
    child.waits(1.4f);
    child.taps(meal.packet);
    hears(child, "knob");
    Node* pan = child.sees("saucepan");
    const Point counter = pan->position();
    // No flame burns yet, so the pan has to go back to the very point where it stood.
    child.drags(pan, child.sees(knobOf(meal)));
    EXPECT_EQ(pan->position(), counter);

    child.taps(knobOf(meal));
    // The other knob is turned right after the first, yet only one flame may burn.
    child.taps(meal.side == "left" ? "stove_knob_2" : "stove_knob_1");
    hears(child, "pan onto the flame");
    EXPECT_EQ(child.seesPictures("fire_").size(), 1);
    // Let go at height 280 above its own place, and not on the flame, the pan goes back again.
    child.drags(pan, Point{counter.x, 280});
    EXPECT_EQ(pan->position(), counter);
    child.drags(pan, child.sees("fire_" + meal.side));
    child.waitsForWords("lid");
}

// Needs the pan on the flame, as putsThePanOn leaves it. Each request that is waited for is
// brought about by the step before it, so the steps can't change places. Pictures are taken only
// if asked for, which the test does for the first meal.
void cooks(Player& child, const Meal& meal, bool takesPictures) {
    const auto looks = [&](const std::string& caption) {
        if (takesPictures) child.takesPicture(caption);
    };
    Node* pan = child.sees("saucepan");
    looks("the lid");
    // The lid has no target to land on: carried to 80 above the middle of the pan it is off, and
    // water is asked for.
    child.drags(child.sees("lid"), child.middleOf(pan) + Point{0, 80});
    hears(child, "water");
    looks("the jug");
    child.drags(child.sees("jug"), pan);
    child.waits(0.5f);
    looks("it pours");
    hears(child, "open");
    child.taps("noodlePacket");
    hears(child, "noodles into the pan");
    looks("the open packet");
    child.drags(child.sees("seasoningSp"), pan);  // takes the noodles beneath it
    hears(child, "seasoning");
    child.drags(child.sees("seasoningSp"), pan);
    child.waits(0.6f);
    looks("seasoning");
    hears(child, "stir");
    Node* utensil = child.sees(meal.utensil);
    const Point hook = utensil->position();
    child.drags(utensil, pan);
    hears(child, "turn the stove off");
    looks("stirring");
    child.taps(knobOf(meal));
    // The second tap must not light the stove again; below, no flame may be seen.
    child.taps(knobOf(meal));
    hears(child, "bowl");
    EXPECT_EQ(child.seesAll("noodleBowl").size(), 1);
    EXPECT_LT(utensil->position().distanceTo(hook), 1);
    EXPECT_FALSE(child.seesPicture("fire_"));
    child.drags(pan, child.sees("noodleBowl"));
    child.waits(1.2f);
    EXPECT_TRUE(child.seesPicture(meal.flavour + "_noodles_in_bowl_kitchen"));
    looks("served");
    hears(child, "toppings");
}

}  // namespace

TEST(NoodlesActivityLayer, EachPacketIsCookedDecoratedAndEatenUp) {
    for (const Meal& meal : Meals) {
        SCOPED_TRACE(meal.packet);
        play::play([&](Player& child) {
            // Compares addresses, which works because the loop takes each meal by reference. A
            // copy would never be equal to the start of the array.
            const bool isFirst = &meal == Meals;
            putsThePanOn(child, meal);
            cooks(child, meal, isFirst);
            // One page on and one back, so that both buttons are used and the first page shows
            // again for its toppings.
            child.taps("topping_button_next");
            child.taps("topping_button_prev");
            for (const play::Texts& page : {meal.firstToppings, meal.secondToppings}) {
                for (const std::string& topping : page) {
                    child.taps("topping_button_" + topping);
                    EXPECT_TRUE(child.heardId("noodles_activity_" + topping));
                    child.waits(1);
                    EXPECT_EQ(child.seesAll("topping_" + topping).size(), 1);
                }
                if (isFirst) child.takesPicture("toppings");
                // Turned even after a page without toppings. The second turn leaves the last page
                // and brings the request for the chopsticks, so the shrimp meal, with two empty
                // lists, gets there too.
                child.taps("topping_button_next");
            }
            hears(child, "chopsticks");
            const Point chopsticks = child.middleOf(child.sees("chopstick_topping"));
            // The bowl must still show noodles before each bite and be gone after the last. With 4
            // bites it is seen before taps 1 to 4 and missing after the fourth, so a wrong number
            // in Meals fails either way.
            for (int bite = 0; bite < meal.bites; ++bite) {
                EXPECT_TRUE(child.seesPicture(meal.flavour + "_noodles_in_bowl")) << bite;
                child.taps(chopsticks);
                child.waits(0.6f);
                if (isFirst && (bite == 1 || bite == 4)) child.takesPicture("a bite");
            }
            EXPECT_FALSE(child.sees("noodlesInBowl") || child.seesPicture("toppings/"));
            child.taps(child.waitsFor("replayButton"));
            child.waitsFor("noodle_shelf");
            EXPECT_EQ(child.reported("ActivityReplay"), 1);
        });
    }
}

TEST(NoodlesActivityLayer, ALidThatComesOffUnderTheFingerBringsOneJugAndAQuickChildIsNotAskedAgain) {
    play::play([](Player& child) {
        putsThePanOn(child, Meals[0]);
        const Point lid = child.middleOf(child.sees("lid"));
        // The finger stays down through the whole move and lifts only afterwards. The lid coming
        // off and the finger letting go must not each bring a jug.
        child.putsDown(lid);
        child.movesTo(lid + Point{0, 80}, 5.2f);
        child.lifts();
        child.waits(2);
        EXPECT_EQ(child.seesAll("jug").size(), 1);

        child.drags(child.sees("jug"), child.sees("saucepan"));
        child.waits(2.9f);
        child.taps("noodlePacket");
        // Moves the noodles without waiting for the request. Four seconds later the seasoning must
        // have been asked for, and the noodles not at all.
        child.drags(child.sees("noodleSp"), child.sees("saucepan"));
        child.waits(4);
        EXPECT_TRUE(child.said("seasoning"));
        EXPECT_FALSE(child.said("noodles into the pan"));
        child.leaves();
    });
}

TEST(NoodlesActivityLayer, AChildWhoLightsTheStoveAtOnceIsNotAskedTo) {
    play::play([](Player& child) {
        child.opensGame("NoodlesActivityLayer");
        child.waits(8);
        child.taps("spicy_smooth");
        // The knob is turned half a second after the packet is chosen, so the next thing to be
        // said is where the pan goes, with no request to light the stove before it.
        child.waits(0.5f);
        child.taps("stove_knob_1");
        child.waitsForWords("pan onto the flame");
        EXPECT_FALSE(child.said("light the stove"));
    });
}

TEST(NoodlesActivityLayer, AKnobThatIsWhollyTransparentIsntThere) {
    // Writes one object of the scene as JSON. What is passed as more follows directly after the x
    // value, so it has to begin with a comma.
    const auto thing = [](const std::string& name, int x, const std::string& more = "") {
        return R"({"objectId": ")" + name + R"(", "imgSrc": "activities/noodles_activity/kitchen_elements/knob.png",
            "y": 54, "x": )" +
               std::to_string(x) + more + "}";
    };
    play::Tablet tablet;
    // Replaces the kitchen by one in which the left knob, at x 180, has opacity 0 and the right
    // one, at x 280, is visible.
    tablet.replaces("json/activities/noodles_activity/noodlesActivity_scene_2.json",
                    R"({"objects": [)" + thing("stove_knob_1", 180, R"(, "name": "left", "opacity": 0)") + "," +
                        thing("stove_knob_2", 280, R"(, "name": "right")") + "," + thing("fire_left", 180) + "," +
                        thing("fire_right", 280) + "," + thing("saucepan", 400) + "," + thing("fork", 450) + "," +
                        thing("spoon", 500) + "]}");
    tablet.play([](Player& child) {
        child.opensGame("NoodlesActivityLayer");
        child.waits(8);
        child.taps("spicy_smooth");
        // The right knob's middle less 100 is the place of the left one: 280 - 100 = 180. A tap
        // there must not light anything, while the tap on the visible knob below does, which shows
        // that the stove itself works.
        child.taps(child.middleOf(child.waitsFor("stove_knob_2")) - Point{100, 0});
        child.waits(2.5f);
        EXPECT_FALSE(child.said("pan onto the flame"));
        child.taps("stove_knob_2");
        child.waitsForWords("pan onto the flame");
    });
}
