/*
 * Tests the maze's geometry directly and then plays the looking games through Player. The first
 * test asks Maze for its walls and for the way a finger may take, and TrickyMaze's test uses the
 * same findsExit to learn where to draw. The other tests open a quiz, make right and wrong moves,
 * and compare the result with the quiz's own counters or with what is on the screen.
 */
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "quiz/looking/TrickyMaze.h"
#include "tests/play/MazeWay.h"
#include "tests/play/Player.h"

#include <gtest/gtest.h>

using namespace WhApp;
using play::Player;

namespace {

// The smallest upright rectangle around both points, in whichever order they come. For a level or
// upright wall one of its sides is 0.
Rect boxOf(Point a, Point b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}

}  // namespace

TEST(Maze, CanAlwaysBeSolvedAndLetsNoFingerThroughAWall) {
    std::uniform_real_distribution<float> jump(-45, 45);
    for (int round = 0; round < 50; ++round) {
        const Maze maze(5, 8, 40, {568, 320});
        std::vector<Point> solution{maze.start()};
        ASSERT_TRUE(findsExit(maze, solution));
        const auto walls = maze.walls();
        // A grid of 5 by 8 cells has 4 * 8 + 5 * 7 = 67 walls between neighbours. Joining all 40
        // cells without a loop opens 39 of them, which leaves 28, and the 4 outer walls make 32.
        // One wall fewer would mean a loop, one more a cell that cannot be reached.
        ASSERT_EQ(walls.size(), 4u + 67 - 39);

        Point walker = maze.start();
        for (int move = 0; move < 500; ++move) {
            const auto way = maze.wayTowards(walker, walker + Point{jump(rng()), jump(rng())});
            // Each step is tested, not just the end of the way. The box around a slanting step
            // covers more than its line, so the test can only be too strict. A way of one point
            // has no step to test.
            for (std::size_t i = 1; i < way.size(); ++i) {
                for (const Maze::Wall& wall : walls)
                    ASSERT_FALSE(boxOf(way[i - 1], way[i]).intersects(boxOf(wall.from, wall.to)));
            }
            // The next jump starts here, so the way must hold at least one point even if the
            // walker is stopped at once.
            walker = way.back();
            ASSERT_TRUE(maze.box().contains(walker));
        }
    }
}

TEST(TrickyMaze, ALetterThatHasJustReachedTheExitIsAccepted) {
    play::play([](Player& child) {
        const Maze& maze = child.opensGame<Quiz::TrickyMaze>("TrickyMaze", "set_id=fish")->maze();
        child.waits(1);
        std::vector<Point> way{maze.start()};
        ASSERT_TRUE(findsExit(maze, way));
        // A stroke off to the side must leave the letter at the start, where the way found above
        // begins.
        child.strokes({way.front(), way.front() + Point{-25, 25}});
        EXPECT_EQ(child.sees("letter")->position(), maze.start());

        const Point exit = way.back();
        // The last point is the exit itself. Without it the stroke stops one step short, where the
        // quiz must not yet be finished.
        way.pop_back();
        child.strokes(way, 6);
        EXPECT_EQ(child.quizzesFinished(), 0);
        child.takesPicture("nearly there");
        child.putsDown(way.back());
        child.movesTo(way.back() + (exit - way.back()) * 0.75f, 0);  // just over its edge, as the finger leaves
        child.lifts();
        EXPECT_TRUE(child.said("for fish")) << child.words();
        child.waits(0.8f);
        child.takesPicture("the dance");
        child.waitsForScoreboard();
        // One finished quiz makes two quizComplete reports.
        EXPECT_EQ(child.reported("quizComplete"), 2);
    });
}

TEST(Looking, AMistakeIsCountedAndLetsTheChildGoOn) {
    const std::pair<const char*, const char*> games[] = {{"SpotDifferences", "Four things are missing"},
                                                         {"MissingObjects", "on its shadow"},
                                                         {"WhatComesNext", "Look at the pattern"},
                                                         {"OddItems", "don't belong"},
                                                         {"HiddenItems", "Find them"}};
    for (const auto& game : games) {
        SCOPED_TRACE(game.first);
        play::play([&](Player& child) {
            // Held by a Ref, as its children are looked through after the scoreboard has come.
            const Ref<AttributeBasedQuizLayer> quiz = child.opensGame<AttributeBasedQuizLayer>(game.first);
            EXPECT_TRUE(child.said(game.second)) << child.words();
            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            child.makesRightMove();
            child.takesPicture("one is found");
            // MissingObjects must end up with two wrong attempts, the others with one. The
            // std::string makes this compare the text and not two pointers.
            EXPECT_EQ(quiz->getWrongAttempts(), game.first == std::string("MissingObjects") ? 2 : 1);
            child.solves();
            child.waitsForScoreboard();
            for (Node* piece : quiz->children()) {
                for (Node* frame : piece->children()) EXPECT_EQ(frame->globalZ(), 0) << "it lies over the scoreboard";
            }
        });
    }
}

TEST(Looking, EverySceneCanBePlayedToItsEnd) {
    for (const char* game : {"MissingObjects", "OddItems", "HiddenItems"}) {
        for (const std::string scene : {"farm", "sea", "space", "picnic"}) {
            SCOPED_TRACE(game + (" " + scene));
            play::play([&](Player& child) {
                child.opensGame(game, "set_id=" + scene);
                child.solves();
            });
        }
    }
}

TEST(SpotDifferences, AVeryWideScreenCountsTheFindsOfEachPictureInTurn) {
    play::play(
        [](Player& child) {
            // No set_id is given, so the game itself must move on to the next scene. The second
            // farm shows that the four go round.
            for (const std::string scene : {"farm", "sea", "space", "picnic", "farm"}) {
                child.opensGame("SpotDifferences");
                EXPECT_EQ(child.seesPictures("background_" + scene).size(), 2u);
                child.makesRightMove();
                EXPECT_TRUE(child.shows(child.sees("indicator_3"), "thumb_button"));
                // A single thumb on the whole page rules out marks left from the scene before.
                EXPECT_EQ(child.seesPictures("thumb_button").size(), 1u);
                child.leaves();
            }
        },
        {1520, 720});
}

TEST(OddItems, TheCounterCountsDown) {
    play::play([](Player& child) {
        child.opensGame("OddItems");
        EXPECT_TRUE(child.seesText("4"));
        child.makesRightMove();
        EXPECT_TRUE(child.seesText("3"));
    });
}

TEST(HiddenItems, TappingAFindAgainIsAWrongAttempt) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<AttributeBasedQuizLayer>("HiddenItems");
        child.waits(1);
        Node* wanted = quiz->solutionSet.front();
        child.taps(wanted);
        child.taps(wanted);
        // The first tap takes the find out of solutionSet; the second must not take out another.
        EXPECT_EQ(quiz->solutionSet.size(), 2u);
        EXPECT_EQ(quiz->getWrongAttempts(), 1);
    });
}
