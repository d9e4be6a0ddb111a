// Toys, robots and faces put together from shapes, and the tortoise's bubbles.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace {

using engine::Color3;
using engine::Node;
using engine::Point;
using play::Nodes;
using play::Player;
using Quiz = WhApp::Quiz::AttributeBasedQuizLayer;

bool reportedContext(const Player& child, const std::string& context) {
    // Not all reports need to have a context, so its presence is checked first; at would throw on
    // a missing key.
    return std::ranges::any_of(child.reports(), [&context](const play::Report& report) {
        return report.parameters.contains("context") && report.parameters.at("context") == context;
    });
}

// The pieces keep the order of quizSprites, which tests rely on when they pick one by its index.
// Take the list before building starts, since it holds what is draggable at the time of the call.
Nodes piecesOf(const Quiz* quiz) {
    Nodes pieces;
    for (const auto& sprite : quiz->quizSprites)
        if (sprite->isDraggable) pieces.push_back(sprite);
    return pieces;
}

bool liesOnAHole(const Quiz* quiz, const Node* piece) {
    // Positions are compared directly, not in world coordinates, so this works only while holes
    // and pieces share the same coordinate space. A distance below 2 allows for rounding at the
    // end of a move.
    return std::ranges::any_of(quiz->referenceSprites, [piece](const auto& hole) {
        return hole->position().distanceTo(piece->position()) < 2;
    });
}

// A wrong move, after which all pieces lie where they lay; then right ones, each of which counts so many times.
void buildsAfterAMistake(Player& child, Quiz* quiz, int weight = 1) {
    const Nodes pieces = piecesOf(quiz);
    // The starting points are stored before the mistake, as they are what the pieces must return
    // to within half a second.
    std::vector<Point> homes;
    for (Node* piece : pieces) homes.push_back(piece->position());
    child.makesWrongMove();
    child.waits(0.5f);
    EXPECT_EQ(quiz->getWrongAttempts(), 1);
    for (std::size_t i = 0; i < pieces.size(); ++i) EXPECT_LT(pieces[i]->position().distanceTo(homes[i]), 2);

    child.solves();
    child.takesPicture("built");
    const int holes = int(quiz->referenceSprites.size());
    // With four holes and a weight of 2, eight right attempts are expected. There may be more
    // pieces than holes, so the last check asks for exactly as many placed pieces as there are
    // holes.
    EXPECT_EQ(quiz->getCorrectAttempts(), weight * holes);
    EXPECT_EQ(std::ranges::count_if(pieces, [quiz](Node* piece) { return liesOnAHole(quiz, piece); }), holes);
}

TEST(BuildTheToysQuiz, EveryToyIsBuiltFromItsBlocks) {
    for (const std::string toy : {"house", "boat", "lorry", "rocket", "fish", "ice_cream"}) {
        play::play([&toy](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("BuildTheToysQuiz", "set_id=" + toy);
            EXPECT_TRUE(child.said("Let's build")) << child.words();
            // In this game each placed block counts as two right attempts.
            buildsAfterAMistake(child, quiz, 2);
            child.waitsForScoreboard();
            EXPECT_TRUE(reportedContext(child, "building_RealWorldScene_blocks_" + toy + "_complete"));
        });
    }
}

TEST(BuildTheToysQuiz, StraightBlocksStayStraightAndTheTailTurnsLeft) {
    play::play([](Player& child) {
        std::vector<float> turns;
        for (Node* piece : piecesOf(child.opensGame<Quiz>("BuildTheToysQuiz", "set_id=fish")))
            turns.push_back(piece->rotation());
        // The turns come in the order of the pieces, so the third one is the tail; the other three
        // must not be turned at all.
        EXPECT_THAT(turns, testing::ElementsAre(0, 0, -90, 0));
    });
}

TEST(BuildTheToysQuiz, EitherWheelFitsEitherPlace) {
    play::play([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("BuildTheToysQuiz", "set_id=lorry");
        const Nodes pieces = piecesOf(quiz);
        // The second wheel goes into the first place on purpose. solves then has to put the first
        // wheel into the other one, which must not count as a mistake, and the wheels end up in
        // swapped order from left to right.
        child.drags(pieces[1], quiz->referenceSprites[0]);
        EXPECT_TRUE(child.said("circle"));
        child.solves();
        EXPECT_EQ(quiz->getWrongAttempts(), 0);
        EXPECT_GT(pieces[0]->position().x, pieces[1]->position().x);
    });
}

TEST(BuildTheToysQuizV2, ThePartsComeOneAtATime) {
    for (const std::string toy : {"engine", "teddy", "plane", "duck"}) {
        play::play([&toy](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("BuildTheToysQuizV2", "set_id=" + toy);
            EXPECT_TRUE(child.said("Let's finish")) << child.words();
            const Nodes parts = piecesOf(quiz);
            // All parts are expected to appear at the spot where the first one lies, so this one
            // point serves for the whole loop.
            const Point box = parts.front()->position();
            for (Node* part : parts) {
                // Exactly the current part may be in sight; a second one showing early would fail
                // here.
                EXPECT_THAT(child.seesAll("pegSprite"), testing::ElementsAre(part));
                // The part is let go away from its place and must be back in the box before the
                // right move is made.
                child.drags(part, Point{100, 270});
                child.waits(0.3f);
                EXPECT_LT(part->position().distanceTo(box), 2);
                child.makesRightMove();
                child.waits(0.28f);
                EXPECT_TRUE(liesOnAHole(quiz, part));
                // The part must have reached its full size by the time it lies on its hole.
                EXPECT_EQ(part->scale(), 1);
            }
            child.takesPicture("built");
            EXPECT_EQ(quiz->getCorrectAttempts(), 2 * int(parts.size()));
            child.waitsForScoreboard();
        });
    }
}

TEST(BuildRobotQuiz, TheMendedRobotWaves) {
    for (const std::string set : {"first", "tricky"}) {
        play::play([&set](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("BuildRobotQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("mend the robot")) << child.words();
            EXPECT_TRUE(child.sees("guideHand"));
            EXPECT_EQ(piecesOf(quiz).size(), 4u);
            // The wave is recognised by the hand changing its picture, so the one at rest has to
            // be remembered before anything is built.
            const std::string still = child.pictureOf(child.sees("robot_hand"));
            buildsAfterAMistake(child, quiz);
            EXPECT_TRUE(child.heardId("effect_puzzle_piece_drop"));
            child.waitsUntil([&] { return child.pictureOf(quiz->findNode("robot_hand")) != still; }, "for the wave", 1);
            child.waitsForScoreboard();
        });
    }
}

TEST(BuildRobotQuiz, OnlyTheRimOfTheFilledHoleTurnsWhite) {
    play::Tablet tablet;
    // The replaced robot has two holes of the same shape, 26 to either side. As either piece fits
    // either hole, this shows that the rim is chosen by where the piece was dropped and not by its
    // shape.
    tablet.replaces("json/objectMeta/robot_object_first.json", R"({"robotList": [
        {"name": "bolt", "imageUri": "common/scenes/scene173/bolt.png", "holeList": [
            {"shape": "star", "shapePosX": -26}, {"shape": "star", "shapePosX": 26}]}]})");
    tablet.play([](Player& child) {
        child.opensGame("BuildRobotQuiz", "set_id=first");
        const Nodes rims = child.seesAll("holeBoundary");
        ASSERT_EQ(child.seesAll("peg_star").size(), 2u);
        // The piece goes to the second hole, so the first rim must keep its colour while the
        // second turns white.
        child.drags(child.sees("peg_star"), rims[1]);
        child.waits(0.5f);
        EXPECT_NE(rims[0]->color(), Color3::White);
        EXPECT_EQ(rims[1]->color(), Color3::White);
        child.solves();
        // The picture of this robot has no further frames, so the hand stays on bolt_1, and the
        // game must still reach its scoreboard.
        EXPECT_TRUE(child.shows(child.sees("robot_hand"), "bolt_1")) << "it has no more frames";
        child.waitsForScoreboard();
        EXPECT_TRUE(reportedContext(child, "building_bolt_complete"));
    });
}

TEST(FillShapeHolesQuiz, TwoEyesAndAMouthFinishTheFace) {
    for (const std::string face : {"cat", "bear", "curls"}) {
        play::play([&face](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("FillShapeHolesQuiz", "set_id=" + face);
            EXPECT_TRUE(child.said("two eyes and a mouth")) << child.words();
            const Nodes holes = child.seesAll(".faceHole");
            ASSERT_EQ(holes.size(), 3u);
            // The first two holes are the eyes and share a picture; the third is the mouth and
            // must differ. This relies on the order in which the holes are found.
            EXPECT_EQ(child.pictureOf(holes[0]), child.pictureOf(holes[1]));
            EXPECT_NE(child.pictureOf(holes[0]), child.pictureOf(holes[2]));
            buildsAfterAMistake(child, quiz);
            child.waitsForScoreboard();
        });
    }
}

TEST(ShapesMatchingQuiz, TheAskedShapesJumpIntoTheBox) {
    for (const std::string set : {"first_shapes", "all_shapes"}) {
        play::play([&set](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("ShapesMatchingQuiz", "set_id=" + set);
            const std::string question = child.words();
            // The asked shape is the last word without the final mark. In "Tap a star." the last
            // space is at 5, so the word starts at 6 and is 11 - 6 - 1 = 4 letters long. A
            // question without a mark at its end would lose a letter.
            const std::size_t start = question.rfind(' ') + 1;
            const std::string shape = question.substr(start, question.size() - start - 1);
            EXPECT_TRUE(child.shows(child.sees("treasureBoxGems"), shape)) << question;
            // The asked shapes are counted before any is popped, as the total is needed at the
            // end.
            const int asked = int(child.seesAll("shape_" + shape).size());

            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            // All six bubbles must survive the wrong move; after the right one, five are left.
            EXPECT_EQ(child.seesAll("objectInsideBubble").size(), 6u);
            child.makesRightMove();
            EXPECT_TRUE(child.said(shape) && child.heardId("effect_bubble_2"));
            child.waits(0.15f);
            EXPECT_TRUE(child.shows(child.sees("tortoise"), "frame_2"));
            EXPECT_EQ(child.seesAll("bubble").size(), 5u);
            child.takesPicture("popped");
            // If just one shape was asked for, the right move above has already finished the quiz
            // and nothing is left to solve.
            if (asked > 1) child.solves();
            EXPECT_EQ(quiz->getCorrectAttempts(), asked);
            child.waitsForScoreboard();
        });
    }
}

TEST(ShapesMatchingQuiz, NoBubbleDriftsOffTheScreen) {
    play::playOnBothFrames([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("ShapesMatchingQuiz");
        // Thirteen looks, two seconds apart, follow the drift for 26 seconds. It is the right edge
        // of each shape that is compared with the right edge of the canvas, so a shape that is
        // partly outside already fails.
        for (int look = 0; look < 13; ++look) {
            child.waits(2);
            for (Node* shape : child.seesAll("objectInsideBubble"))
                EXPECT_LT(shape->worldBox().maxX(), quiz->canvas().maxX());
        }
        child.takesPicture("drifted");
    });
}

}  // namespace
