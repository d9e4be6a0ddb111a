/*
 * Makes pizzas and burgers from the first screen to the replay button, each in a play of its own.
 * The helpers stand for steps in the kitchen, and each leaves the game ready for the next, so
 * their order in a test is the order of the recipe. gathers, chops and seesTheEnd serve both
 * dishes, while rolls, spreads and cuts are for pizza. What differs within a dish stands in a
 * small table in its test. The last test breaks a scene file and expects the child to be taken
 * home.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "PizzaActivityLayer";

// The list must not be empty, as its first ingredient is also used for a drop that misses.
void gathers(Player& child, const play::Texts& ingredients) {
    Node* first = child.waitsFor(ingredients.front());
    const Point home = first->position();
    child.takesPicture("the ingredients");
    // A drop 20 to the right and 30 below its home is outside the bowl and must bring the
    // ingredient back to exactly where it was.
    child.drags(first, home + Point{20, -30});
    EXPECT_EQ(first->position(), home);
    // The drops are spread over the bowl in steps of 25, starting 50 left of its middle: five
    // ingredients land at -50, -25, 0, 25 and 50, three at -50, -25 and 0.
    Point place = child.middleOf(child.sees("bowl")) - Point{50, 0};
    for (const std::string& ingredient : ingredients) {
        child.drags(child.sees(ingredient), place);
        place.x += 25;
    }
}

// lastFrame is given apart from taps because they aren't tied by one rule: the pizza's jalapeno
// ends at frame 9 after eight taps, the burger's at frame 12 after twelve.
void chops(Player& child, const std::string& name, int taps, int lastFrame) {
    Node* ingredient = child.waitsForPicture(name + "/frame_1.png");
    for (int tap = 1; tap <= taps; ++tap) {
        child.taps(ingredient);
        EXPECT_TRUE(child.heard("chop_chop"));
        // With a single tap, as for the mushroom, taps / 2 is 0 and no picture is taken.
        if (tap == taps / 2) child.takesPicture("chopping");
    }
    EXPECT_TRUE(child.shows(ingredient, "frame_" + std::to_string(lastFrame) + ".png")) << name;
    child.taps(ingredient);  // one too many skips nothing
}

void rolls(Player& child) {
    Node* roller = child.waitsFor("roller");
    // The strokes lean 15 to the side on purpose: the roller may follow them up and down, but its
    // x has to be the same at the end.
    const Point middle = child.middleOf(roller), up{15, 50};
    child.strokes({middle, middle + up, middle - up, middle});
    child.waits(2);
    // A little rolling must move the dough on without finishing it; frame 6 is reached after the
    // longer strokes below.
    EXPECT_TRUE(child.shows(child.sees("dough"), "frame_2.png") || child.shows(child.sees("dough"), "frame_3.png"));
    child.takesPicture("rolling");
    child.strokes({middle, middle + up, middle - up, middle + up, middle - up, middle + up, middle - up}, 2);
    EXPECT_TRUE(child.shows(child.sees("dough"), "frame_6.png"));
    EXPECT_NEAR(roller->position().x, middle.x, 0.01f);
}

void spreads(Player& child, const std::string& what) {
    child.waitsForWords(what);
    const Point middle = child.middleOf(child.sees("pizza_base"));
    // One diagonal stroke isn't enough to spread a layer, so the overlay must still be there.
    child.strokes({middle - Point{50, 30}, middle + Point{50, 30}});
    EXPECT_TRUE(child.sees("overlayCanvas"));
    child.takesPicture(what);
    // The square reaches 60 to each side of the base's middle, and rubbing all over it must finish
    // the layer and remove the overlay.
    child.scribbles(Rect{middle - Point{60, 60}, {120, 120}}, 30);
    EXPECT_FALSE(child.sees("overlayCanvas"));
}

void cuts(Player& child) {
    child.waitsFor("cutting_tool");
    const Point middle = child.middleOf(child.sees("pizza")), astray{8, 6};
    // From the middle to the rim is half a line. The same line is then cut in full as the first of
    // the three.
    child.strokes({middle, middle + Point{0, 80}});
    child.takesPicture("half a cut");
    // Each point lies about 80 from the middle, 60 degrees from the next line, and a cut runs
    // through the middle to the opposite side. Three cuts make six slices, and the overlay must
    // last until the third is done.
    for (Point half : {Point{0, 80}, Point{-69, 40}, Point{69, 40}}) {
        EXPECT_TRUE(child.sees("overlayCanvas"));
        // The start and the middle of the stroke are off the line by 8 and 6, a distance of 10, so
        // an unsteady hand has to be accepted.
        child.strokes({middle + half - astray, middle + astray, middle - half});
        EXPECT_TRUE(child.heardId("pizza_activity_pizza_cutting"));
        const Rect knife = child.sees("cutting_tool")->worldBox();
        // The knife must not stick out beyond the right edge of its parent.
        EXPECT_LE(knife.x + knife.width, child.sees("cutting_tool")->parent()->contentSize().width);
    }
    EXPECT_FALSE(child.sees("overlayCanvas"));
}

void seesTheEnd(Player& child) {
    child.takesPicture("served");
    child.waitsFor("replayButton");
    EXPECT_EQ(child.reported("GameComplete"), 1);
    child.taps("replayButton");
    child.waitsFor("first_screen_pizza");
}

}  // namespace

TEST(PizzaActivityLayer, EachPizzaIsMadeFromDoughToPlate) {
    const struct {
        std::string type, sauce;
        std::vector<std::pair<std::string, int>> chopped;
        // The taps on the box needed to lay out all the toppings; lastPiece is the node that the
        // last of them brings.
        int pieces;
        std::string lastPiece;
    } pizzas[] = {
        {"veg_pizza", "green", {{"jalapeno", 8}, {"mushroom", 1}, {"olive", 8}, {"tomato", 7}}, 30, "tomato_6"},
        {"non_veg_pizza", "red", {{"capsicum", 8}, {"chicken", 8}, {"olive", 8}, {"pepperoni", 8}}, 36, "pepperoni_6"}};
    for (const auto& pizza : pizzas) {
        play::play([&](Player& child) {
            child.opensGame(Game);
            child.taps("first_screen_pizza");
            child.takesPicture("which pizza");
            child.taps(pizza.type);
            rolls(child);
            spreads(child, "sauce");
            EXPECT_TRUE(child.seesPicture(pizza.sauce + "_sauce"));
            spreads(child, "cheese");
            gathers(child, {"ingredient_1", "ingredient_2", "ingredient_3", "ingredient_4", "ingredient_5"});
            // Frame 1 is the uncut ingredient, so on the pizzas each tap moves one frame on: eight
            // taps end at frame 9, the mushroom's single tap at frame 2.
            for (const auto& [name, taps] : pizza.chopped) chops(child, name, taps, taps + 1);

            Node* box = child.waitsFor("ingredient");
            for (int piece = 0; piece < pizza.pieces; ++piece) {
                // Checked before each tap and once more after the loop, so the topping is complete
                // after exactly 30 taps for the first pizza and 36 for the second, not sooner.
                EXPECT_FALSE(child.sees(pizza.lastPiece));
                child.taps(box);
                child.waits(0.3f);
            }
            EXPECT_TRUE(child.sees(pizza.lastPiece));
            EXPECT_EQ(child.sees("basil_leaf_2")->rotation(), 60);
            child.takesPicture("topped");
            child.waitsFor("herbs");
            // The herbs must not reach the pizza until the child taps them.
            EXPECT_FALSE(child.sees("herbs_pizza"));
            child.taps("herbs");
            child.waitsFor("herbs_pizza");

            Node* door = child.waitsFor("frame");
            child.takesPicture("the oven");
            child.taps(door);
            child.waits(3);
            child.taps(door);
            child.takesPicture("baking");
            child.waitsForSound("oven_sound");
            cuts(child);
            child.waitsForPicture("screen_11/" + pizza.type);
            seesTheEnd(child);
        });
    }
}

TEST(PizzaActivityLayer, EachBurgerIsStacked) {
    const struct {
        std::string type, sauce, patty;
    } burgers[] = {{"veg_burger", "white_sause", "veg"}, {"non_veg_burger", "brown_sause", "chicken"}};
    for (const auto& burger : burgers) {
        play::play([&](Player& child) {
            child.opensGame(Game);
            child.taps("first_screen_burger");
            child.waits(0.5f);  // sooner, a tap in the same place would be meant for the screen before
            child.takesPicture("which burger");
            child.taps(burger.type + "_select");
            gathers(child, {"jalapeno_full", "tomato_full", "onion_full"});
            chops(child, "jalapeno", 12, 12);
            chops(child, "onion_cutting", 10, 10);
            chops(child, "tomato", 8, 8);
            // Tomato, jalapeno and onion are put on twice. Each layer is waited for before its
            // tap, so the stack grows in this order, and the top part comes last.
            for (const std::string& layer : play::Texts{burger.sauce, burger.patty, "cheese", "green", "tomato",
                                                        "tomato", "jalapeno", "jalapeno", "onion", "onion"})
                child.taps(child.waitsFor(layer));
            EXPECT_TRUE(child.sees(burger.patty + "_big"));
            EXPECT_TRUE(child.sees("onion_2"));
            child.takesPicture("stacking");
            child.taps("top_part");
            EXPECT_TRUE(child.said("Well done"));
            child.waitsFor(burger.type);
            seesTheEnd(child);
        });
    }
}

TEST(PizzaActivityLayer, ABrokenFileOfTheChainLeadsHome) {
    // The first text breaks off inside a list and can't be parsed; the second is valid but has no
    // myScene. Both must end in the same way.
    for (const char* content : {"{\"myScene\": [", "{}"}) {
        play::Tablet tablet;
        tablet.replaces("activities/pizza_activity/pizza_burger_scene_1.json", content);
        tablet.play([](Player& child) {
            child.opensGame(Game);
            child.taps("first_screen_burger");
            child.waitsUntil([&] { return child.page().find(Game) == std::string::npos; }, "to be home");
            // The log has to name the broken file, so that going home doesn't hide the reason.
            EXPECT_NE(child.log().find("pizza_burger_scene_1.json"), std::string::npos);
        });
    }
}
