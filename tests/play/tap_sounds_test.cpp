// Games in which the sound of a tap ends what is being said.
#include "tests/play/Player.h"

using play::Player;

TEST(TapSounds, EndWhatIsBeingSaid) {
    const struct {
        std::string game;
        play::Texts way;  // pictures that lead to the screen
        std::string touched;
    } cases[] = {{"AlphabetFindingActivityLayer", {"menu_room1"}, "alphabet_1"},
                 {"AnimalAndFoodActivityLayer", {}, "13"},
                 {"HalloweenMonstersActivityLayer", {"monsters/monster_1"}, "p1"},
                 {"KangarooActivityLayerV2", {}, "kangaroo"},
                 {"PizzaActivityLayer", {"burger", "veg_burger"}, "jalapeno_full"},
                 {"SizeComparisionActivityLayer", {}, "extra_character0"},
                 {"SizeComparisionActivityLayer", {}, "main_character"},
                 {"SortByColourActivityLayer", {}, "1"},
                 {"SortByColourActivityLayer", {}, "2"}};
    for (const auto& [game, way, touched] : cases) {
        SCOPED_TRACE(game + " " + touched);
        play::play([&](Player& child) {
            child.opensGame(game);
            for (const std::string& picture : way) {
                child.taps(child.waitsForPicture(picture));
                child.waits(0.5f);  // sooner, a tap in the same place would be meant for the screen before
            }
            child.waitsFor(touched);
            child.waitsUntil([&] { return !child.playing().empty(); }, "somebody to speak");
            const std::size_t before = child.cutOff().size();
            child.taps(touched);
            EXPECT_EQ(child.cutOff().size(), before + 1) << child.allWords();
        });
    }
}
