/*
 * Feeds the hungry animals one after another, choosing among pictures of food. The table of meals
 * drives the full game: each row gives the words to wait for, the food to tap and the sound of the
 * answer. The other tests stay with the first two scenes, where they try wrong and repeated
 * choices and a second scene that cannot be played.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

constexpr const char* Game = "AnimalAndFoodActivityLayer";

struct Meal {
    std::string animal, food;
};
// The rows stand in the order in which the game brings the animals, since the loop waits for each
// in turn. The frog has to stay last, because it is looked for at the end.
const Meal Meals[] = {{"rabbit", "carrot"}, {"cow", "grass"}, {"monkey", "banana"}, {"elephant", "leaves"},
                      {"panda", "bamboo"},  {"cat", "fish"},  {"hen", "corn"},      {"squirrel", "acorn"},
                      {"pig", "apple"},     {"lion", "meat"}, {"horse", "hay"},     {"parrot", "seeds"},
                      {"sheep", "clover"},  {"frog", "fly"}};

}  // namespace

TEST(AnimalAndFood, EveryAnimalGetsItsFoodAndThenItCanBePlayedAgain) {
    play::play([](Player& child) {
        const char* praises[] = {"Amazing", "Awesome work", "Phenomenal"};
        child.opensGame(Game);
        for (int scene = 0; const Meal& meal : Meals) {
            child.waitsForWords("The " + meal.animal + " is hungry");
            EXPECT_TRUE(child.shows(child.sees("setFrames"), meal.animal));
            // Tapping only after the request has been spoken keeps it whole; the empty list of
            // sounds cut off at the end depends on this.
            child.waitsForSilence();
            child.takesPicture(meal.animal);
            child.tapsPicture("food_" + meal.food);
            // The praises go round in threes: rabbit, cow and monkey get one each, and the
            // elephant, with scene at 3, gets the first again.
            child.waitsForWords(praises[scene++ % 3]);
            child.waitsForSound("answer_" + meal.animal);
        }
        child.waitsFor("replayButton");
        child.takesPicture("the end");
        EXPECT_EQ(child.cutOff(), play::Texts{});
        EXPECT_TRUE(child.seesPicture("frog"));
        EXPECT_EQ(child.reported("GameComplete"), 1);

        child.taps("replayButton");
        child.waitsForPicture("rabbit");
        EXPECT_EQ(child.reported("GameReplay"), 1);
        // One start for the opening and one for the replay.
        EXPECT_EQ(child.reported("GameStart"), 2);
        child.leaves();
    });
}

TEST(AnimalAndFood, AWrongFoodLetsTheChildChooseAgainAndTheRightOneCountsOnce) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Game);
        child.tapsPicture("food_fish");
        EXPECT_TRUE(child.heard("select_sound"));
        child.waitsForWords("Try again");

        child.tapsPicture("food_ice_cream");
        child.tapsPicture("food_carrot");
        // The first carrot settles the scene, so a second one and a late fish must change nothing.
        // The fish would otherwise bring back the request to try again.
        child.tapsPicture("food_carrot");
        child.tapsPicture("food_fish");
        child.waitsForPicture("cow");
        EXPECT_FALSE(child.said("Try again"));
        // Long enough for a carrot counted twice to show itself by moving on past the cow.
        child.waits(5);
        EXPECT_TRUE(child.seesPicture("cow"));
    });
}

TEST(AnimalAndFood, ASceneThatIsBrokenOrHasNoFoodsLeadsBack) {
    // One text cannot be parsed and the other is valid but lists nothing; both have to end in the
    // same way.
    for (const char* scene : {"{", R"({"myScene": []})"}) {
        play::Tablet tablet;
        tablet.replaces("activities/animal_food_activity/scene_2.json", scene);
        tablet.play([](Player& child) {
            const std::string home = "appprotocol://scene/?id=Tallycove";
            child.opensGame(Game);
            // The first scene is intact, so the right food is needed to reach the broken second
            // one.
            child.tapsPicture("food_carrot");
            child.waitsUntil([&] { return child.page() == home; }, "for the home page");
            // Going home is not enough: the log has to name the file that was at fault.
            EXPECT_NE(child.log().find("scene_2.json"), std::string::npos);
        });
    }
}
