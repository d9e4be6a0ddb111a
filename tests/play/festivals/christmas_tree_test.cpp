/*
 * Decorates Christmas trees in two games by dragging, tapping and waiting, then looks at where the
 * decorations ended up. The tests of the first game work on nodes found by name or picture, and
 * compare positions, parents and scales from before and after a drag. Those of the second also
 * hold the quiz layer itself, so that they can read its solution set and the holes that are still
 * free. Several waits are part of what is tested, because a decoration that is still growing or
 * flying behaves differently from one at rest.
 */
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

#include <gtest/gtest.h>

using play::Player;

TEST(ChristmasTreeDecorationQuiz, DecorationsStayOnTheTreeAndGrowBackOnTheBoard) {
    play::play([](Player& child) {
        child.opensGame("ChristmasTreeDecorationQuiz");
        EXPECT_TRUE(child.said("Pick a tree"));
        child.taps("christmas_tree_3");
        child.waitsFor("button_ball");
        child.waits(3);  // no other one is chosen for the child
        engine::Node* tree = child.sees("decorativeChristmasTree");
        // Both names must lead to the same node: the tree that was tapped is the one that gets
        // decorated.
        EXPECT_EQ(tree, child.sees("christmas_tree_3"));

        engine::Node* ball = child.seesPicture("christmas_ball_");
        const engine::Point home = ball->position();
        child.drags(ball, tree->worldPosition() + engine::Point{75, 100});  // the air beside its tip
        EXPECT_EQ(ball->position(), home);

        // The three kinds are hung at different spots, climbing to the right: (-40, -50), (-15,
        // -15) and (10, 20) from the tree's position.
        engine::Point place = tree->worldPosition() + engine::Point{-40, -50};
        for (const std::string kind : {"ball", "candy", "socks"}) {
            child.taps("button_" + kind);
            child.waits(0.6f);
            EXPECT_TRUE(child.seesPicture("tabs_" + kind + "_selected"));
            engine::Node* decoration = child.seesPicture("christmas_" + kind + "_");
            child.drags(decoration, place);
            EXPECT_EQ(decoration->parent(), tree);
            child.waits(1.6f);
            EXPECT_EQ(child.seesPictures("christmas_" + kind + "_").size(), 7u);
            child.takesPicture(kind);
            place += {25, 35};
        }
        child.taps("button_stars");
        child.taps("christmas_star_4");
        child.waits(0.6f);
        EXPECT_TRUE(child.shows(child.sees("treeTopStar"), "christmas_star_4"));
        EXPECT_EQ(child.sees("treeTopStar")->opacity(), 255);
        child.takesPicture("a star on top");
        child.leaves();
    });
}

TEST(ChristmasTreeDecorationQuiz, AChildWhoWaitsIsGivenATree) {
    play::play([](Player& child) {
        child.opensGame("ChristmasTreeDecorationQuiz");
        // No tree is tapped here, so one has to be chosen without the child.
        child.waitsFor("decorativeChristmasTree", 3.5f);
        child.waitsFor("button_ball");
    });
}

TEST(ChristmasTreeDecorationQuiz, ALostTouchHangsNothingAndAQuickHandShrinksNothing) {
    play::play([](Player& child) {
        child.opensGame("ChristmasTreeDecorationQuiz");
        child.waitsFor("button_ball");
        engine::Node* tree = child.sees("decorativeChristmasTree");
        engine::Node* ball = child.seesPicture("christmas_ball_");
        const engine::Point home = child.middleOf(ball);
        // The full scale is noted before anything moves, to be compared with that of the last ball
        // grown at the same place.
        const float scale = ball->scale();
        child.putsDown(home);
        child.movesTo(child.middleOf(tree));
        // The ball is over the tree at this moment, but the touch is lost instead of lifted, so
        // the ball must go back and not be hung.
        child.losesTouch();
        EXPECT_EQ(child.middleOf(ball), home);

        child.drags(ball, tree);
        child.waits(0.3f);
        // Only 0.3 seconds after the first ball was hung, its successor is still growing. Dragging
        // it away now must not leave the next one at a smaller scale.
        engine::Node* growing = child.topmostAt(home);
        child.drags(growing, tree, 0.1f);
        EXPECT_EQ(growing->parent(), tree);
        child.waits(1.6f);
        EXPECT_FLOAT_EQ(child.topmostAt(home)->scale(), scale);
    });
}

TEST(ChristmasTreeDecorationV2Quiz, ADecorationInFlightCannotBeHung) {
    play::play([](Player& child) {
        auto* quiz =
            child.opensGame<WhApp::Quiz::AttributeBasedQuizLayer>("ChristmasTreeDecorationV2Quiz", "set_id=places_3");
        child.waits(0.3f);
        auto* last = quiz->solutionSet.back().get();
        child.drags(last, last->peerSprites.front()->position(), 0.1f);
        child.waits(2);
        EXPECT_FALSE(last->isDone);  // the finger may have caught another of its kind, which may hang there
        EXPECT_LT(last->position().distanceTo(last->homePositions.front()), 1);
    });
}

TEST(ChristmasTreeDecorationV2Quiz, TheGiftBoxHandsOutThreeAtATime) {
    // Three to seven decorations cover full rounds of three as well as last rounds of one (4 and
    // 7) and of two (5).
    for (int count = 3; count <= 7; ++count) {
        play::play([count](Player& child) {
            auto* quiz = child.opensGame<WhApp::Quiz::AttributeBasedQuizLayer>(
                "ChristmasTreeDecorationV2Quiz", "set_id=places_" + std::to_string(count));
            child.waits(1.5f);
            child.drags(child.sees("placed"), engine::Point{60, 200});
            for (int left = count; left > 0; --left) {
                child.waits(1.5f);
                auto isOut = [&child](const auto& decoration) { return child.canSee(decoration); };
                // A new round is handed out only when the last one is used up. With five
                // decorations the numbers in view are 3, 2, 1, then 2, 1: with two left, (5 - 2) %
                // 3 is 0 and the smaller of 2 and 3 is 2.
                EXPECT_EQ(std::ranges::count_if(quiz->solutionSet, isOut), std::min(left, 3 - (count - left) % 3));
                auto* decoration = std::ranges::find_if(quiz->solutionSet, isOut)->get();
                // Takes the first of the decoration's holes that is not done yet, as earlier ones
                // of its kind may have filled some.
                const auto place =
                    std::ranges::find(decoration->peerSprites, false, [](auto* hole) { return hole->isDone; });
                child.drags(decoration, (*place)->position());
                child.waitsForSound("sparkle");
                const bool isLights = decoration->filePath.ends_with("wire.png");
                // Lights vanish once they are hung and a tree_frame_ picture appears in their
                // place, while the other decorations stay in view.
                EXPECT_EQ(child.canSee(decoration), !isLights);
                if (isLights) child.waitsForPicture("tree_frame_");
                if (left == 2) child.takesPicture("one is left");
            }
            child.waitsForScoreboard();
        });
    }
}
