/*
 * These tests play balloon games as a child would: a Player opens a game, taps, waits and listens,
 * and each test compares what it sees and hears with the state of the quiz layer. The layer's
 * solution set and its counters of right and wrong attempts serve as the reference, while the
 * picture addresses of the balloons supply the values expected in sounds and colours. Timing
 * matters throughout, because balloons, land, bubbles and arrows move between the steps. The games
 * against the clock share a helper that measures from a start time taken just after opening, so
 * that time has to be read before anything else is done.
 */
#include "common/Url.h"
#include "common/Utilities.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

#include <set>

using namespace WhApp;
using play::Player;

namespace {

// The set name goes into the query string as it is, so it must not contain characters that would
// need escaping. The returned layer lets a test read the solution set and counters directly.
AttributeBasedQuizLayer* open(Player& child, const char* game, const std::string& set) {
    return child.opensGame<AttributeBasedQuizLayer>(game, "set_id=" + set);
}

// A balloon's value is taken from the query of its picture address: a type of "color" returns the
// color parameter. The node must carry an AttributeSpriteSchema, since the result of the lookup is
// used without a check.
std::string valueOf(const Node* balloon, const std::string& type) {
    return Url(AttributeSpriteSchema::of(balloon)->imageUri).getParam(type);
}

// The three digits of the board, from their pictures.
std::string counted(const Player& child) {
    // The last character of each picture's name is taken as the digit, so a picture name must not
    // be empty. Leading zeros stay, which is why the result is compared as text such as "001" and
    // not as a number.
    std::string digits;
    for (const char* place : {"digit_1", "digit_2", "digit_3"})
        digits += Utilities::getAbsFileName(child.pictureOf(child.sees(place))).back();
    return digits;
}

// --- over sinking land

TEST(BalloonPopV2Quiz, TheAskedOneBurstsWhileTheLandSinks) {
    for (const std::string type : {"number", "alphabet"}) {
        play::play([&](Player& child) {
            AttributeBasedQuizLayer* quiz = open(child, "BalloonPopV2Quiz", type);
            // The same id serves twice: with a prefix it is the question, and alone it is what
            // must be heard once the right balloon bursts. For the number set it has the form
            // number_ plus the value.
            const std::string asked = type + "_" + valueOf(quiz->solutionSet.front(), type);
            EXPECT_TRUE(child.heardId("question_pop_" + asked));
            // The height is stored before the wait, as the land moves on its own. Two seconds must
            // lower it by 10, give or take 1, which is about 5 a second.
            const float land = child.sees("movingChrome")->position().y;
            child.waits(2);
            EXPECT_NEAR(child.sees("movingChrome")->position().y, land - 10, 1);
            child.makesWrongMove();
            child.makesRightMove();
            EXPECT_TRUE(child.heardId("effect_balloon_pop_1"));
            EXPECT_TRUE(child.heardId(asked));
            child.waitsForScoreboard();
            EXPECT_EQ(quiz->correctAttempts, 1);
            EXPECT_EQ(quiz->wrongAttempts, 1);
        });
    }
}

TEST(BalloonPopV2Quiz, EveryThirdOneWhizzesOff) {
    for (const std::string set : {"number_all", "number_shaped", "alphabet_shaped"}) {
        play::play([&](Player& child) {
            AttributeBasedQuizLayer* quiz = open(child, "BalloonPopV2Quiz", set);
            child.waits(4);
            // Taps 3 and 6 must whizz, while 1, 2, 4 and 5 must not. Tap 4 expects no whizz right
            // after tap 3 had one, so the check relies on heardId not reaching back to the sounds
            // of the previous tap.
            for (int tap = 1; tap <= 6; ++tap) {
                while (quiz->correctAttempts < tap) child.makesRightMove();  // one may just be leaving at the top
                EXPECT_EQ(child.heardId("effect_balloon_flying_around"), tap % 3 == 0) << set << tap;
                // The ordinary pop is expected just for number_all; the shaped sets must not play
                // it on any tap, even on those that do not whizz.
                EXPECT_EQ(child.heardId("effect_balloon_pop_1"), tap % 3 != 0 && set == "number_all") << set << tap;
                EXPECT_NE(child.words(), "");
                child.waits(0.3f);
                if (tap == 1) child.takesPicture("a shower");
            }
            child.waitsForScoreboard();
        });
    }
}

// --- sweet balloons

TEST(BalloonPopV3Quiz, AWrongOneOnlySaysItsColourAndTheRightOneIsWhatWasAsked) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "BalloonPopV3Quiz", "color");
        const std::string color = quiz->solutionSet.front()->recordName;
        EXPECT_TRUE(child.said("Pop the " + color + " balloon"));
        EXPECT_TRUE(child.shows(quiz->solutionSet.front(), "candy_" + color));
        child.makesWrongMove();
        // Exactly one sound means that nothing else, such as a ding, accompanies the wrong
        // balloon. The next check makes sure the words are not the asked colour, which would give
        // the answer away.
        EXPECT_EQ(child.sounds().size(), 1u);
        EXPECT_NE(child.words(), color);
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.makesRightMove();
        EXPECT_EQ(child.words(), color);
        child.waitsForScoreboard();
    });
}

TEST(BalloonPopV3Quiz, TheCandyJumpsIntoTheBowlAndTheDressTakesItsColour) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "BalloonPopV3Quiz", "color_all");
        child.makesRightMove();
        // The jump and the dressing have to be over before the checks below, which look at the
        // final positions and colours.
        child.waits(3.1f);
        child.takesPicture("dressed");
        // The result is dereferenced without comparing it with the end, so the right move above
        // must have marked a balloon as done. The balloon is out of sight by now, but its node is
        // still needed for its colour.
        Node* popped = *std::ranges::find_if(quiz->quizSprites, [](auto& sprite) { return sprite->isDone; });
        EXPECT_FALSE(child.canSee(popped));
        EXPECT_EQ(child.sees("girlDress")->color(), popped->color());
        const Rect bowl = child.seesPicture("candy_bowl")->worldBox();
        // A candy counts when its position lies within the bowl's box. One balloon has been
        // popped, so exactly one candy may be there; the others must still be outside.
        EXPECT_EQ(std::ranges::count_if(child.seesAll("balloon_candy"),
                                        [&](Node* candy) { return bowl.contains(candy->worldPosition()); }),
                  1);
        child.solves();
        // The total includes the right move made at the start, not just those made by solves.
        EXPECT_EQ(quiz->correctAttempts, 3);
    });
}

// --- endless balloons

TEST(BalloonPopUnlimitedQuiz, OnlyTheAskedValueIsRightAndNothingPilesUp) {
    for (const std::string type : {"number", "alphabet", "color"}) {
        play::play([&](Player& child) {
            AttributeBasedQuizLayer* quiz = open(child, "BalloonPopUnlimitedQuiz", type);
            // The asked value is read once and kept for all 20 pops, so the test also fails if the
            // game changes its question on the way.
            const std::string asked = valueOf(quiz->solutionSet.front(), type);
            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            child.waits(10);
            child.takesPicture("the sky is full");
            // The count is taken after ten seconds, when the sky has filled. Taken earlier, it
            // would make the normal growth in balloons look like a leak in the comparison after
            // the pops.
            const std::size_t nodes = child.nodeCount();
            std::set<std::string> rightColors;
            for (int pops = 0; pops < 20; ++pops) {
                for (AttributeQuizBaseSprite* balloon : quiz->quizSprites) {
                    // Balloons that cannot be touched are passed over, as the rule about right and
                    // wrong is checked on those a child could tap at this moment.
                    if (!balloon->isTouchable) continue;
                    EXPECT_EQ(quiz->isInSolutionSet(balloon), valueOf(balloon, type) == asked);
                    if (quiz->isInSolutionSet(balloon)) rightColors.insert(valueOf(balloon, "color"));
                }
                child.makesRightMove();
                EXPECT_TRUE(child.heardId(type + "_" + asked));
                child.waits(1);
            }
            // With color as the type, the right balloons all share the asked colour, so the set
            // holds one entry. For numbers and letters the colour must vary among right balloons,
            // or it would give them away.
            EXPECT_EQ(rightColors.size() == 1, type == "color");
            EXPECT_LE(child.nodeCount(), nodes + 12);
            // Even after 20 pops the quiz has not finished, so the test leaves the game instead of
            // waiting for a scoreboard.
            EXPECT_EQ(child.quizzesFinished(), 0);
            child.leaves();
        });
    }
}

TEST(BalloonPopUnlimitedQuiz, PingTakesTheColourOfHisBalloonAndGetsAnother) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "BalloonPopUnlimitedQuiz", "color_all");
        // The two tags are looked up one after the other: the second balloon must be in place
        // three seconds into the second round, after the first has been tapped.
        for (int tag : {555, 556}) {
            child.waits(3);
            Node* held = quiz->child(tag);
            ASSERT_NE(held, nullptr);
            // The colour is read before the tap, because the balloon may be gone by the time it is
            // compared with Ping.
            const Color3 color = Utilities::parseHexColor(valueOf(held, "color"));
            child.taps(held);
            EXPECT_TRUE(child.sees("balloon_pop_color_splash"));
            child.waits(0.7f);
            EXPECT_FALSE(child.sees("balloon_pop_color_splash"));
            EXPECT_EQ(child.sees("ping")->color(), color);
        }
    });
}

// --- all three with soap bubbles

TEST(BalloonPopVariants, ASoapBubbleIsGoneWhenItHasBurst) {
    const std::pair<const char*, const char*> games[] = {{"BalloonPopV2Quiz", "number_bubbles"},
                                                         {"BalloonPopV3Quiz", "color_bubbles"},
                                                         {"BalloonPopUnlimitedQuiz", "number_bubbles"}};
    for (const auto& [game, set] : games) {
        play::play([&](Player& child) {
            AttributeBasedQuizLayer* quiz = open(child, game, set);
            EXPECT_TRUE(child.said("Pop the")) << game;
            child.waits(3);
            child.takesPicture(std::string("bubbles of ") + game);
            // This is a copy, so the bubbles can still be looked up if the right move takes the
            // burst one out of the quiz's own set.
            const auto rightOnes = quiz->solutionSet;
            child.makesRightMove();
            EXPECT_TRUE(child.heardId("effect_balloon_pop_1")) << game;
            child.waits(0.15f);
            EXPECT_EQ(quiz->correctAttempts, 1) << game;
            for (AttributeQuizBaseSprite* bubble : rightOnes) {
                // Several bubbles may be right and just one has been tapped, so a bubble that is
                // not done may stay in sight. Only one that is both done and visible is an error.
                EXPECT_FALSE(bubble->isDone && child.canSee(bubble)) << game;
            }
        });
    }
}

// --- against the clock

void waitsOutTheClock(Player& child, const std::string& game, float start) {
    // The wait is worked out from the start, so it does not matter how long the caller has played:
    // with a start of 2 and a clock at 50 it waits 11 seconds. Callers must arrive before second
    // 59. The last stage must not have begun at 59, must have begun once by 89, and the quiz must
    // end between 89 and 92.
    child.waits(start + 59 - child.seconds());
    EXPECT_EQ(child.reported("LastStageStarted"), 0);
    child.waits(30);
    EXPECT_EQ(child.reported("LastStageStarted", game), 1);
    EXPECT_EQ(child.quizzesFinished(), 0);
    child.waits(3);
    EXPECT_EQ(child.quizzesFinished(), 1);
    child.waitsForScoreboard();
}

TEST(BalloonPopUnlimitedQuizV2, ArrowsPopAndCountAndAFingerDoesNot) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "BalloonPopUnlimitedQuizV2", "bright");
        const float start = child.seconds();
        EXPECT_TRUE(child.said("shoot an arrow"));
        child.waits(7);
        const std::size_t nodes = child.nodeCount();
        for (int again = 0; again < 2; ++again) {
            const play::Nodes rising = child.seesAll("balloon");
            // The topmost balloon is chosen by its y position. The result is dereferenced at once,
            // so there must be a balloon in sight, which the seven seconds of waiting provide for.
            // These two taps match the 2 wrong attempts expected at the end.
            child.taps(*std::ranges::max_element(rising, {}, [](Node* node) { return node->position().y; }));
            EXPECT_TRUE(child.heardId("effect_whoosh"));
            EXPECT_FALSE(child.heardId("effect_balloon_pop_1"));
        }
        // The loop gives up at second 55 even without ten hits, which leaves time for the steps
        // below before the clock helper needs second 59.
        while (quiz->correctAttempts < 10 && child.seconds() < start + 55) {
            child.taps(Point{100, 120});
            child.waits(0.4f);
        }
        child.takesPicture("shooting");
        // Shots still on their way may add to the count, so the pause lets it settle before it is
        // compared with the digits. That is also why more than ten hits are accepted.
        child.waits(2.5f);
        EXPECT_GE(quiz->correctAttempts, 10);
        // One zero in front makes three digits as long as the count has two: 10 becomes "010". The
        // check above rules out anything below ten.
        EXPECT_EQ(counted(child), "0" + std::to_string(quiz->correctAttempts));
        EXPECT_LE(child.nodeCount(), nodes + 2);
        waitsOutTheClock(child, "BalloonPopUnlimitedQuizV2", start);
        EXPECT_EQ(quiz->wrongAttempts, 2);
    });
}

TEST(BalloonPopUnlimitedQuizV3, TapsPopAndCountAndTheBigOnePaintsPing) {
    play::play([](Player& child) {
        AttributeBasedQuizLayer* quiz = open(child, "BalloonPopUnlimitedQuizV3", "color");
        const float start = child.seconds();
        child.waits(4);
        child.takesPicture("rising");
        EXPECT_FALSE(child.sees("ping")->worldBox().contains(child.sees("balloon_cart")->worldPosition()));
        const std::size_t nodes = child.nodeCount();
        // The colour has to be read before the tap, while the big balloon is still there to be
        // found.
        const std::string color = valueOf(child.sees("big_balloon"), "color");
        child.taps("big_balloon");
        child.waits(0.7f);
        EXPECT_EQ(child.sounds().size(), 2u);
        EXPECT_TRUE(child.heardId("color_" + color));
        EXPECT_EQ(child.sees("ping")->color(), Utilities::parseHexColor(color));
        EXPECT_EQ(counted(child), "001");
        while (quiz->correctAttempts < 12) {
            child.makesRightMove();
            child.waits(0.5f);
        }
        EXPECT_EQ(counted(child), "0" + std::to_string(quiz->correctAttempts));
        EXPECT_LE(child.nodeCount(), nodes + 2);

        // This again waits for a moment counted from the start, second 46, when all balloons on
        // the layer must have a velocity of 4. The clock helper then covers the remaining 13
        // seconds up to 59.
        child.waits(start + 46 - child.seconds());
        for (Node* balloon : quiz->findNodes({"balloon"})) EXPECT_EQ(AttributeSpriteSchema::of(balloon)->velocityY, 4);
        waitsOutTheClock(child, "BalloonPopUnlimitedQuizV3", start);
        EXPECT_EQ(quiz->getStars(), 3);
    });
}

}  // namespace
