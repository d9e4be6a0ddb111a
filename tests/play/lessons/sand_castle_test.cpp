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
        for (int built = 1; castles.size() < 10; ++built) {
            Node* plan = child.sees("castle_dehighlighted");
            const bool isNew = castles.insert(child.pictureOf(plan)).second;
            EXPECT_FALSE(child.seesPicture("flags"));
            for (const std::string shape :
                 {"square", "rectangle", "triangle", "semicircle", "circle", "star", "diamond", "trapezium"}) {
                if (!child.sees("shape_" + shape)) continue;
                EXPECT_FALSE(child.sees("fill_" + shape));
                child.drags(child.sees("shape_" + shape), plan, 0.1f);
                EXPECT_TRUE(child.heardId("sand_castle_activity_" + shape));
                EXPECT_TRUE(child.sees("fill_" + shape));
            }
            EXPECT_TRUE(child.said("beautiful sand castle"));
            EXPECT_TRUE(child.seesPicture("flags"));
            child.waits(1);
            if (isNew) child.takesPicture("a castle");
            child.waits(4.2f);
            EXPECT_EQ(child.reported("GameComplete"), built);
            EXPECT_FALSE(child.said("Let's build"));
        }
        child.leaves();
    });
}
