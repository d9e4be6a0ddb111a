/*
 * Plays the quizzes in which dots are joined to a picture, and follows two of them into the
 * tracing or colouring that comes after. A test opens a game by link or by name, reads the places
 * of the dots from the screen and taps or slides through them in that order. It then compares the
 * sounds, the stored values and the reports with what the game should have left behind. The
 * outlines from which dots are made are also measured directly, without playing.
 */
#include "controls/interactive/TraceableSprite.h"
#include "quiz/dots/DotsQuizLayer.h"
#include "tests/play/Player.h"
#include "tests/support/tracing.h"

#include <gmock/gmock.h>

using namespace WhApp;
using play::Player;
using testing::Contains;
using testing::IsSupersetOf;

namespace {

// The tests take index 0 as the dot to join first, so they depend on seesAll giving the dots in
// joining order. Points are returned, not nodes, so they stay usable whatever becomes of the dots.
std::vector<Point> dotsOf(Player& child) {
    std::vector<Point> places;
    for (Node* dot : child.seesAll("dot")) places.push_back(child.middleOf(dot));
    return places;
}

// The places are read once, before the first tap, so changes on the screen during the loop don't
// alter which points are tapped.
void joinsAll(Player& child) {
    for (Point dot : dotsOf(child)) child.taps(dot);
}

// Reports without the parameter are left out, as at() would throw on them. The values keep the
// order of the reports, and duplicates stay.
play::Texts reportedAs(const Player& child, const std::string& parameter) {
    play::Texts all;
    for (const play::Report& report : child.reports()) {
        if (report.parameters.contains(parameter)) all.push_back(report.parameters.at(parameter));
    }
    return all;
}

// endOfLink has to close the brace that the test opens after q1=, so options can stand inside it,
// as in ",set=1}", or behind it, as in "}&set_id=vehicles". second is the id of the sound expected
// at the second dot.
struct Play {
    const char *game, *endOfLink, *second, *ending, *completion;  // no second: chance picks numbers or letters
};

}  // namespace

TEST(Dots, AreJoinedInTheirOrderAndShowThePicture) {
    // The row with set=9 expects the fish, which is also what IvyreachV2 begins with when no set
    // is named.
    const Play plays[] = {
        {"Ivyreach", "}", "number_2", "It's a fish", "connecting_dots_animal_set1_fish_complete"},
        {"Ivyreach", "}&set_id=vehicles", "alphabet_b", "", "connecting_dots_vehicle_set2_car_complete"},
        {"IvyreachV2", ",set=1}", "alphabet_b", "It's a car", "connecting_image_car_complete"},
        {"IvyreachV2", ",set=2}", "", "It's a star", "connecting_image_star_complete"},
        {"IvyreachV2", ",set=9}", "number_2", "It's a fish", "connecting_image_fish_complete"},
        {"Ivyreach", "}&set_id=shapes", "number_2", "It's a star", "connecting_dots_shape_set1_star_complete"},
        {"IvyreachV3", "}", "number_2", "It's a fish", "connecting_image_fish_complete"}};
    for (const Play& play : plays) {
        SCOPED_TRACE(play.completion);
        play::play([&](Player& child) {
            child.opens(std::string("appprotocol://page?id=PlayGroundPage&q1={id=") + play.game + play.endOfLink);
            child.waits(1.5f);
            const std::vector<Point> dots = dotsOf(child);
            // The taps below use the indexes 0 to 2 directly, so the test stops here if there are
            // too few dots.
            ASSERT_GE(dots.size(), 5u);
            child.taps(dots[0]);
            // Dot 2 is tapped too early here and again in the loop below, which starts at 2. The
            // early tap must neither join it nor keep it from being joined later.
            child.taps(dots[2]);
            EXPECT_EQ(child.words(), "") << "it isn't this one's turn";
            child.taps(dots[1]);
            // Where chance decides, exactly one of the two sounds must have been heard: comparing
            // the two answers with != fails for both as well as for neither.
            EXPECT_TRUE(*play.second ? child.heardId(play.second)
                                     : child.heardId("number_2") != child.heardId("alphabet_b"));
            for (std::size_t i = 2; i < dots.size(); ++i) child.taps(dots[i]);
            child.takesPicture("all joined");
            child.waitsForScoreboard();
            EXPECT_TRUE(child.said(play.ending)) << child.words();
            EXPECT_THAT(reportedAs(child, "context"), Contains(play.completion));
        });
    }
}

TEST(Dots, AreJoinedBySlidingExceptInTheThirdQuiz) {
    for (const std::string game : {"Ivyreach", "IvyreachV2", "IvyreachV3"}) {
        play::play([&](Player& child) {
            child.opensGame(game);
            child.waits(1);
            const std::vector<Point> dots = dotsOf(child);
            child.putsDown(dots[0]);
            child.movesTo(dots[1]);
            // The finger is still down here, so the second dot can only have been joined by the
            // slide. In IvyreachV3 it must stay silent.
            EXPECT_EQ(child.heardId("number_2"), game != "IvyreachV3");
            child.lifts();
            // The dots are read and tapped afresh, so the game reaches its end whether or not the
            // slide joined any.
            joinsAll(child);
            child.waitsForScoreboard();
        });
    }
}

// These two always play their first set, unless the link names another.
TEST(Dots, ATileLeadsToAnimalsAndVehiclesInTurn) {
    for (const char* game : {"IvyreachV2", "ConnectTheDotsAndFillColorQuiz"}) {
        play::play([&](Player& child) {
            // The three openings share one player, so what the first leaves in the store decides
            // the next. Leaving at once is enough, because only the start report is checked.
            for (const std::string picture : {"fish", "car", "elephant"}) {
                child.opensGame(game);
                child.leaves();
                EXPECT_THAT(reportedAs(child, "context"), Contains("connecting_image_" + picture + "_start")) << game;
            }
        });
    }
}

TEST(Dots, JoinByThemselvesAndTheNextSetIsStored) {
    play::play([](Player& child) {
        child.opensGame("IvyreachV3");
        // No dot is tapped, so the limit has to cover the time the game takes to join them all by
        // itself.
        child.waitsForScoreboard(400);
        // The keys of IvyreachV3 begin with CTDQV2, those of Ivyreach with CTDQ.
        EXPECT_EQ(child.stored("CTDQV2_setIndex"), "1");
        EXPECT_EQ(child.stored("CTDQV2_set_0_index"), "0");
    });
}

TEST(Dots, ATouchBeginsTheWaitAnew) {
    play::play([](Player& child) {
        child.opensGame("Ivyreach");
        child.waits(8);
        // This dot is out of turn, yet the touch has to restart the wait. Nothing may be heard 11
        // seconds after it, though 19 have passed since the first wait began, and the first dot
        // must have joined itself by 12.5 seconds.
        child.taps(dotsOf(child).at(2));
        child.waits(11);
        EXPECT_FALSE(child.heardId("number_1"));
        child.waits(1.5f);
        EXPECT_TRUE(child.heardId("number_1"));
        // The next set is stored long before the picture is finished.
        EXPECT_EQ(child.stored("CTDQ_setIndex"), "1");
    });
}

TEST(Dots, SkippingAndLeavingAreReportedWithThePictureAndTheStage) {
    // context and stage lack their last word, to which the test adds "skip" or "exit":
    // "connecting_image_fish_" becomes "connecting_image_fish_skip". An empty stage means that the
    // stage isn't checked for that game.
    struct Case {
        const char* game;
        bool joinsFirst;
        std::string context, stage;
    };
    const Case cases[] = {
        {"Ivyreach", false, "connecting_dots_animal_set1_fish_", ""},
        {"IvyreachV3", false, "connecting_image_fish_", ""},
        {"ConnectTheDotsAndTraceQuiz", false, "connecting_image_apple_", "connectthedotsandtracequiz_stage_1_"},
        {"ConnectTheDotsAndTraceQuiz", true, "tracing_image_print_capital_a_", "connectthedotsandtracequiz_stage_2_"},
        {"ConnectTheDotsAndFillColorQuiz", true, "coloring_image_fish_", "connectthedotsandfillcolorquiz_stage_2_"}};
    for (const Case& row : cases) {
        for (const std::string way : {"skip", "exit"}) {
            SCOPED_TRACE(row.context + way);
            play::play([&](Player& child) {
                child.opensGame(row.game);
                child.waits(1);
                if (row.joinsFirst) {
                    joinsAll(child);
                    // The second stage doesn't begin at once after the last dot. Leaving sooner
                    // could still be reported as the first.
                    child.waits(8);
                }
                child.taps(child.waitsFor(way == "skip" ? "nextButton" : "homeButton"));
                child.waits(1);
                EXPECT_THAT(reportedAs(child, "context"), Contains(row.context + way));
                if (!row.stage.empty()) {
                    EXPECT_THAT(reportedAs(child, "stage"), Contains(row.stage + way));
                }
            });
        }
    }
}

// A walk round a whisker, or round a cloud beside the picture, would give a few dots that show nothing.
TEST(Dots, GoRoundEveryPicture) {
    play::play([](Player&) {
        for (const char* set :
             {"dots_animal_set1", "dots_vehicle_set1", "dots_vehicle_set2", "dots_shape_set1", "dots_word_set1"}) {
            for (const RealWorldObjectSchema* object : objectsOfSet(set)) {
                const auto outline = AttributeQuizBaseSprite::create(object->imageUri)->generateBoundaryPath({});
                // The front, the back and minmax below all need at least one point.
                ASSERT_FALSE(outline.empty()) << object->imageUri;
                // minmax compares by the given coordinate but returns whole points, so left and
                // right are the outermost points of the outline, not numbers.
                const auto [left, right] = std::ranges::minmax(outline, {}, &Point::x);
                const auto [bottom, top] = std::ranges::minmax(outline, {}, &Point::y);
                // The shorter side of the box round the outline must be over 120, which rules out
                // a walk round a small detail. The next check asks that the walk ends within 10 of
                // where it began.
                EXPECT_GT(std::min(right.x - left.x, top.y - bottom.y), 120) << object->imageUri;
                EXPECT_LT(outline.front().distanceTo(outline.back()), 10) << object->imageUri;
            }
        }
    });
}

TEST(DotsAndTracing, TheFirstLetterIsTracedAfterThePicture) {
    play::play([](Player& child) {
        child.opensGame("ConnectTheDotsAndTraceQuiz");
        child.waits(1);
        joinsAll(child);
        const auto* letter = child.waitsFor<TraceableSprite>();
        child.waitsForWords("Now trace");
        // The strokes follow the letter's own model points with a wobble, drawn from the player's
        // seed.
        for (const auto& stroke : testing_support::wobblyStrokes(letter, letter->modelPoints, 2, child.seed()))
            child.strokes(stroke, 2);
        child.waitsForScoreboard();
        EXPECT_TRUE(child.heardId("alphabet_phonic_a") && child.said("apple")) << child.words();
        // Other reports may stand among these, and in any order, but both halves of the game must
        // be reported as complete.
        EXPECT_THAT(reportedAs(child, "context"),
                    IsSupersetOf({"connecting_image_apple_complete", "tracing_image_print_capital_a_complete"}));
        EXPECT_THAT(reportedAs(child, "stage"), Contains("connectthedotsandtracequiz_stage_2_start"));
    });
}

TEST(DotsAndColours, ThePictureIsColouredAfterwards) {
    play::play([](Player& child) {
        child.opensGame("ConnectTheDotsAndFillColorQuiz");
        child.waits(1);
        joinsAll(child);
        child.waitsForWords("Now colour");
        child.waits(3);
        // at() throws if there are fewer than four items, where an index in brackets would read
        // past the end.
        child.taps(child.seesAll("menuItem").at(3));
        child.takesPicture("the easel");
        child.solves();
        child.waitsForScoreboard();
        EXPECT_THAT(reportedAs(child, "context"),
                    IsSupersetOf({"connecting_image_fish_complete", "coloring_image_fish_complete"}));
    });
}

// A page with more fill targets than regions could never be finished.
TEST(DotsAndColours, EveryPageCanBeFinished) {
    play::play([](Player& child) {
        // One player goes through the whole set, and the game must bring the pictures in the same
        // order as objectsOfSet, since each report is compared with the name of the current
        // object.
        for (const RealWorldObjectSchema* object : objectsOfSet("dots_mixed_set1")) {
            SCOPED_TRACE(object->name);
            child.opensGame("ConnectTheDotsAndFillColorQuiz");
            child.waits(1);
            joinsAll(child);
            // Colouring starts some time after the last dot, and solves() has to find it running.
            child.waits(8.5f);
            child.solves();
            EXPECT_THAT(reportedAs(child, "context"), Contains("coloring_image_" + object->name + "_complete"));
            child.leaves();
        }
    });
}
