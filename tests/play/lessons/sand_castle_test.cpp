/*
 * Plays the castle game by dragging shapes onto a plan and checking the pictures, sounds and
 * reports that follow. The first test builds with the game's own files until ten different plans
 * have come by. The second puts one small castle in place of all ten, to try a lost touch, a
 * doubled shape and the drawing order.
 */
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using play::Player;

TEST(SandCastle, AllTenCastlesAreBuiltShapeByShape) {
    play::play([](Player& child) {
        child.opensGame("SandCastleActivityLayer");
        child.waitsForWords("Drag the shapes");
        Node* square = child.sees("shape_square") ? child.sees("shape_square") : child.sees("shape_triangle");
        const Point home = child.middleOf(square);
        child.drags(square, child.sees("character"));
        EXPECT_EQ(child.middleOf(square), home);

        std::set<std::string> castles;
        // Plans may repeat, so the set decides when to stop while built counts each finished
        // castle. If the fourth castle repeats an earlier one, the set stays at three, yet four
        // reports are expected.
        for (int built = 1; castles.size() < 10; ++built) {
            Node* plan = child.sees("castle_dehighlighted");
            const bool isNew = castles.insert(child.pictureOf(plan)).second;
            EXPECT_FALSE(child.seesPicture("flags"));
            for (const std::string shape :
                 {"square", "rectangle", "triangle", "semicircle", "circle", "star", "diamond", "trapezium"}) {
                if (!child.sees("shape_" + shape)) continue;
                // Looked for before the drag too, so that the fill seen afterwards must come from
                // this drag.
                EXPECT_FALSE(child.sees("fill_" + shape));
                child.drags(child.sees("shape_" + shape), plan, 0.1f);
                EXPECT_TRUE(child.heardId("sand_castle_activity_" + shape));
                EXPECT_TRUE(child.sees("fill_" + shape));
            }
            EXPECT_TRUE(child.seesPicture("flags"));
            child.waits(1.5f);
            EXPECT_TRUE(child.said("beautiful sand castle"));
            if (isNew) child.takesPicture("a castle");
            child.waits(3.7f);
            EXPECT_EQ(child.reported("GameComplete"), built);
            EXPECT_FALSE(child.said("Let's build"));
        }
        child.leaves();
    });
}

TEST(SandCastle, ShapesMayComeFirstAndTwiceAndALostOneGoesHome) {
    // The text in more lands just before the closing brace, so it must begin with a comma, as
    // flags does.
    auto object = [](const std::string& id, const std::string& picture, int x, const std::string& more = "") {
        return R"({"objectId": ")" + id + R"(", "imgSrc": "activities/sand_castle_activity/)" + picture +
               R"(.png", "name": "square", "y": 142, "x": )" + std::to_string(x) + more + "}";
    };
    const std::string flags = R"(, "objects": [)" + object("fill_square_1", "castle_1/flags", 290) + "]";
    const std::string castle = R"({"objects": [)" + object("shape_square", "shape_square", 120) + "," +
                               object("shape_square", "shape_square", 458) + "," +
                               object("castle_dehighlighted", "castle_1/plan", 290) + "," +
                               object("fill_square", "castle_1/square", 290, flags) + "]}";
    play::Tablet tablet;
    for (int number = 1; number <= 10; ++number)
        tablet.replaces("activities/sand_castle_activity/castle_" + std::to_string(number) + ".json", castle);
    tablet.play([](Player& child) {
        child.opensGame("SandCastleActivityLayer");
        Node *square = child.sees("shape_square"), *plan = child.sees("castle_dehighlighted");
        const Point home = child.middleOf(square);
        // The finger does not lift here: the touch is lost over the plan, which must not count as
        // a drop.
        child.putsDown(home);
        child.movesTo(child.middleOf(plan));
        EXPECT_TRUE(child.isOnTop(square));
        child.losesTouch();
        EXPECT_EQ(child.middleOf(square), home);
        EXPECT_FALSE(child.sees("fill_square_1"));

        for (Node* shape : child.seesAll("shape_square")) child.drags(shape, plan);
        child.waits(1.5f);
        EXPECT_TRUE(child.said("beautiful sand castle"));
        // The whole list is compared, so a second fill or another order would fail. The flags are
        // nested in fill_square, yet are expected before it.
        const play::Nodes drawn = child.seesPictures("castle_1/");
        EXPECT_EQ(drawn, (play::Nodes{plan, child.sees("fill_square_1"), child.sees("fill_square")}));
    });
}
