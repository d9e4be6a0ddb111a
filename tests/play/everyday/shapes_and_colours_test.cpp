/*
 * Watches the films on colours and on shapes, which run by themselves until the replay button
 * comes. Both tests hand watches the start parameters, the folder of the films and the turns in
 * order. For every turn it follows the greeting, the three things and the splash. It also looks
 * into the texture store, to see that the frames of a film are let go once it is over.
 */
#include "tests/play/Player.h"

using namespace engine;
using play::Player;

namespace {

// The things stand in the order in which they lie from left to right, and the last word of the
// greeting is also the name of the film's folder.
struct Turn {
    std::string greeting;
    std::array<std::string, 3> things;
};

// The turns come in this order, from any of them on.
void watches(const std::string& parameters, const std::string& films, const std::vector<Turn>& turns) {
    play::play([&](Player& child) {
        child.opensGame("ShapesAndColorsActivityLayer", parameters);
        EXPECT_TRUE(child.sees("pony_1"));
        child.waitsForWords("Hi! I am");
        child.waits(1);
        child.takesPicture("hello");
        // The film may begin with any turn, so the one whose greeting has been spoken is taken as
        // the first.
        const auto first = std::ranges::find_if(turns, [&](const Turn& turn) { return child.said(turn.greeting); });
        ASSERT_NE(first, turns.end());
        for (std::size_t i = 0; i < turns.size(); ++i) {
            // The remainder leads round the end of the list: with six turns and a start at index
            // 4, the order is 4, 5, 0, 1, 2, 3.
            const Turn& turn = turns[(std::size_t(first - turns.begin()) + i) % turns.size()];
            child.waitsForWords(turn.greeting);
            const std::string name = turn.greeting.substr(turn.greeting.rfind(' ') + 1);
            const std::string frame = "activities/shapes_n_color_activity/" + films + "/" + name + "/ani_2/4.png";
            child.waits(0.5f);
            EXPECT_EQ(textures().isLoaded(frame), films == "colors") << "a shape's is over, a colour's to come";
            // The third thing is the last to be named, so its sound means that the other two have
            // had their turn.
            child.waitsForSound("/" + turn.things[2] + ".mp3", 25);
            child.takesPicture(turn.greeting);
            child.waitsFor("splash");
            EXPECT_FALSE(textures().isLoaded(frame)) << "stays in memory: " << frame;
            // Each thing must lie further right than the one before; starting from 0 asks the
            // first to have a positive x.
            float left = 0;
            for (const std::string& thing : turn.things) {
                const float x = child.middleOf(child.sees(thing)).x;
                EXPECT_GT(x, left) << thing;
                left = x;
            }
            EXPECT_FALSE(child.sees("replayButton"));
            // No pony follows the last turn, so it isn't waited for there.
            if (i + 1 < turns.size()) child.waitsFor("pony_1", 3);
        }
        child.waitsFor("replayButton", 3);
        child.taps("replayButton");
        child.waitsFor("pony_1");
        EXPECT_EQ(child.reported("ActivityReplay"), 1);
        EXPECT_EQ(child.reported("GameComplete") + child.reported("GameReplay"), 0);
        const auto visit = std::ranges::find(child.reports(), "ShapesAndColorsActivityLayer", &play::Report::type);
        ASSERT_NE(visit, child.reports().end());
        // The report gives the scene as it was asked for: "scene=colors" has to come back as the
        // pageName "colors".
        EXPECT_EQ("scene=" + visit->parameters.at("pageName"), parameters);
        child.leaves();
    });
}

}  // namespace

TEST(ShapesAndColorsActivityLayer, SixColoursEachBringThreeThings) {
    watches("scene=colors", "colors",
            {{"I am red", {"cherries", "heart", "tomato"}},
             {"I am blue", {"butterfly", "socks", "whale"}},
             {"I am yellow", {"banana", "fish", "honey"}},
             {"I am green", {"caterpillar", "leaves", "watermelon"}},
             {"I am orange", {"ball", "carrot", "orange"}},
             {"I am purple", {"eggplant", "grapes", "popsickle"}}});
}

TEST(ShapesAndColorsActivityLayer, AnyOtherSceneShowsTheSixShapes) {
    // The capital C is the point: "Colors" isn't "colors", so the shapes are shown, yet the report
    // still has to say "Colors".
    watches("scene=Colors", "shapes",
            {{"a circle", {"basket_ball", "sun", "table_clock"}},
             {"a hexagon", {"bee_hive", "nut", "sign"}},
             {"an oval", {"bread", "mirror", "rugby_ball"}},
             {"a rectangle", {"brief_case", "cupboard", "letter"}},
             {"a square", {"frame", "gift_box", "television"}},
             {"a triangle", {"mountain", "pizza", "watermelon"}}});
}
