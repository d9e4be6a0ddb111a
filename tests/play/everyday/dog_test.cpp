/*
 * Plays the dog game with each of three dogs and in each of its cares: washing, feeding and
 * playing. picks leads from the opening screen into one care, and the tests go on from there.
 * Washing has a fixed order of tools, while foods and toys are simply gone through one after
 * another. The last test goes backwards instead, leaving in the middle of a bath.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// Duster has no play pictures of his own here: daisy is expected in his place, in picture and in
// words. Washing and feeding keep the dog that was picked.
std::string playmate(const std::string& dog) {
    return dog == "duster" ? "daisy" : dog;
}

// Ends with the care just opened and none of its tools tapped, which is where the tests take over.
void picks(Player& child, const std::string& dog, const std::string& care) {
    child.opensGame("MyLittleDogActivityLayer");
    child.waitsForWords("Pick a dog");
    child.taps(dog);
    EXPECT_TRUE(child.said("This is " + dog));
    EXPECT_TRUE(child.shows(child.sees("dogTitle"), dog));
    child.takesPicture("a dog is picked");
    child.taps("forward");
    child.taps(care);
    EXPECT_TRUE(child.shows(child.sees("dog"), care == "dog_playing" ? playmate(dog) : dog));
}

class EachDog : public testing::TestWithParam<std::string> {};

}  // namespace

// The lambda names each case after its dog; test names must be unique and free of odd characters,
// and these three are.
INSTANTIATE_TEST_SUITE_P(MyLittleDogActivityLayer, EachDog, testing::Values("daisy", "dodge", "duster"),
                         [](const auto& row) { return row.param; });

TEST_P(EachDog, WashingGoesInItsOrderAndAWrongToolIsAskedForAgain) {
    play::play([](Player& child) {
        picks(child, GetParam(), "dog_washing");
        // The comb is the last tool of the five, so at the start its tap must bring nothing.
        child.taps("button_comb");
        EXPECT_FALSE(child.sees("groomingItem"));
        // The first word is the button's name and the second the one that is spoken; they differ
        // for the cloth, which is called a towel. The shower stands here twice, before the sponge
        // and after it.
        const std::pair<std::string, std::string> steps[] = {
            {"shower", "shower"}, {"sponge", "sponge"}, {"shower", "shower"}, {"cloth", "towel"}, {"comb", "comb"}};
        for (const auto& [tool, word] : steps) {
            child.waitsForWords("Tap the " + word);
            EXPECT_EQ(child.sees("button_" + tool)->opacity(), 255);
            child.taps("button_" + tool);
            child.waits(1);
            EXPECT_TRUE(child.shows(child.sees("groomingItem"), tool + "_frames"));
            // Both sides are booleans: the dog's own node must be missing during the two showers
            // and present with the other tools.
            EXPECT_EQ(child.sees("dog") == nullptr, tool == "shower");
            child.takesPicture(tool);
        }
        child.waitsForWords("All clean");
        child.takesPicture("clean");
        child.waitsFor("dog_feeding");
    });
}

TEST_P(EachDog, EachFoodIsEatenOnceAndOneAtATime) {
    play::play([](Player& child) {
        picks(child, GetParam(), "dog_feeding");
        for (std::string food : {"veggies", "bone", "food", "flesh"}) {
            child.taps("button_" + food);
            EXPECT_TRUE(child.heardId("my_little_dog_food_" + food));
            // A tap on the flesh while another food is out must neither add to it nor replace it.
            // It must not use the flesh up either, since its own turn comes last.
            child.taps("button_flesh");
            child.waits(1.5f);
            ASSERT_EQ(child.seesAll("foodItem").size(), 1);
            EXPECT_TRUE(child.shows(child.sees("foodItem"), "/" + food + "/"));
            child.takesPicture(food);
            child.waitsUntilGone("foodItem");
            child.taps("button_" + food);
            EXPECT_FALSE(child.sees("foodItem"));
        }
        child.waitsFor("dog_washing");
    });
}

TEST_P(EachDog, PlaysWithBothToys) {
    play::play([](Player& child) {
        picks(child, GetParam(), "dog_playing");
        EXPECT_TRUE(child.said(playmate(GetParam()) + " wants to play"));
        for (std::string toy : {"rope", "ball"}) {
            child.taps("button_" + toy);
            child.waitsFor("toyItem");
            child.waits(0.7f);
            EXPECT_TRUE(child.shows(child.sees("dog"), toy + "/dog_frames/" + playmate(GetParam())));
            child.takesPicture(toy);
            // A toy's button fades when its play is over, so an opacity below 255 is the sign to
            // wait for.
            child.waitsUntil([&] { return child.sees("button_" + toy)->opacity() < 255; }, "for the play to end");
            child.takesPicture("after the " + toy);
        }
        child.waitsFor("dog_washing");
    });
}

TEST(MyLittleDogActivityLayer, BackLeadsOutScreenByScreenEvenInTheMiddleOfABath) {
    play::play([](Player& child) {
        picks(child, "daisy", "dog_washing");
        child.taps("button_shower");
        EXPECT_FALSE(child.sees("homeButtonSp"));
        child.taps("back");
        // Six seconds give a step that is still running the time to ask for the next tool, if
        // leaving had not stopped it.
        child.waits(6);
        EXPECT_EQ(child.words(), "") << "the bath asks for nothing more";
        child.taps("back");
        child.waits(0.5f);  // an impatient second tap doesn't lead out of the game
        child.taps("homeButtonSp");
        child.waits(0.5f);
        EXPECT_FALSE(child.sees("dogImgSp"));
        EXPECT_FALSE(child.isPlaying("kids_playing"));
    });
}
