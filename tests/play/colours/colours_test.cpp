// The colour balls, the seeds in the rain, the caterpillar and the stars.
#include "quiz/colours/CaterpillarMatchQuiz.h"
#include "quiz/colours/ColorBallsQuiz.h"
#include "quiz/colours/ColorFunQuiz.h"
#include "quiz/colours/StarPaintQuiz.h"
#include "tests/play/Player.h"

namespace {

using namespace WhApp;
using engine::Node;
using play::Player;

// Asks for exactly one finished quiz, so one that reports its end twice between two looks runs
// into the timeout.
void waitsForTheEnd(Player& child) {
    child.waitsUntil([&] { return child.quizzesFinished() == 1; }, "the end");
}

TEST(ColorBallsQuiz, TheThreeLikeTheSampleAreFound) {
    for (const std::string set : {"shape", "letter", "word", "colour"}) {
        play::play([&set](Player& child) {
            // The plural names the set and the singular is what is spoken: shapes is opened and
            // "the same shape" is heard.
            auto* quiz = child.opensGame<ColorBallsQuiz>("ColorBallsQuiz", "set_id=" + set + "s");
            EXPECT_TRUE(child.said("the same " + set));
            // The object is compared by address below, so the right balls must refer to the very
            // same object as the sample, not to one that looks alike.
            const RealWorldObjectSchema* sample = AttributeSpriteSchema::of(child.sees("sampleBall"))->object;
            EXPECT_TRUE(child.shows(child.sees("sampleBall"), "white_selected"));
            child.taps("sampleBall");
            EXPECT_TRUE(child.heardId(sample->audioId));
            // Tapping the sample only repeats its sound and must not be counted as an attempt.
            EXPECT_EQ(quiz->getGameStats().totalAttempts, 0);
            child.makesWrongMove();

            const play::Nodes balls = child.seesAll("soluationBall");
            ASSERT_EQ(balls.size(), 3u);
            const float scale = balls[0]->scale();
            // The balls swell now and then as a hint. The margin of 0.03 keeps tiny differences in
            // scale from passing as a pulse.
            child.waitsUntil([&] { return balls[0]->scale() > scale + 0.03f; }, "a pulse", 3.5f);
            for (Node* ball : balls) {
                EXPECT_EQ(AttributeSpriteSchema::of(ball)->object, sample);
                child.taps(ball);
                // A found letter ball turns into a picture of a thing for that letter, while in
                // the other sets it gets the same mark as the sample.
                EXPECT_TRUE(child.shows(ball, set == "letter" ? "ball_things/" + sample->text : "white_selected"));
            }
            child.waits(2.2f);
            child.takesPicture("all are found");
            if (set == "letter") {
                EXPECT_TRUE(child.heardId("alphabet_phonic_" + sample->text));
            }
            EXPECT_EQ(quiz->getCorrectAttempts(), 3);
            // The one wrong attempt is the deliberate move made before the balls were tapped.
            EXPECT_EQ(quiz->getWrongAttempts(), 1);
            child.waitsForScoreboard();
        });
    }
}

// The turn is remembered from one opening to the next within the session: three backgrounds, then
// the first again.
TEST(ColorBallsQuiz, TheBackgroundsTakeTurns) {
    play::play([](Player& child) {
        for (const std::string name : {"crossword", "green_fullbleed", "clouds", "crossword"}) {
            child.opensGame("ColorBallsQuiz");
            EXPECT_TRUE(child.seesPicture("background_" + name + ".png"));
        }
    });
}

TEST(ColorFunQuiz, EachSeedGrowsIntoTheColourThatIsSaid) {
    for (const std::string set : {"rws165_1", "rws165_2"}) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<ColorFunQuiz>("ColorFunQuiz", "set_id=" + set);
            child.waits(4);  // it listens to the task first, which must not cost a star
            for (int i = 0; i < 3; ++i) {
                Node* cloud = child.sees("item_" + std::to_string(i));
                child.taps(cloud);
                // The second cloud must ignore this tap without being used up, because the next
                // pass taps it again and expects its flower.
                if (i == 0) child.taps("item_1");  // too early: one after the other
                child.waits(2.5f);
                // Only the second set waters with a can; the first must not show one.
                EXPECT_EQ(child.shows(cloud, "watercan_3"), set == "rws165_2");
                // Clouds are numbered from 0 and seeds from 1, so item_0 belongs to the seed
                // ending in 1.
                const std::string flower = child.pictureOf(child.sees("rws165_seed_1_" + std::to_string(i + 1)));
                // Cuts the colour out of the picture's name: from a name ending in _pink.png it
                // takes what lies between the last underscore and the last dot, which is pink.
                const std::size_t start = flower.rfind('_') + 1;
                const std::string colour = flower.substr(start, flower.rfind('.') - start);
                EXPECT_TRUE(child.said(colour == "cyan" ? "light blue" : colour)) << flower << child.words();
            }
            child.takesPicture("three flowers");
            waitsForTheEnd(child);
            // Watering is not counted as answering, so the stars have to come from something other
            // than correct attempts.
            EXPECT_EQ(quiz->getCorrectAttempts(), 0);
            EXPECT_EQ(quiz->getStars(), 3);
            child.waitsForScoreboard();
        });
    }
}

TEST(ColorFunQuiz, ACloudRainsOnlyOnce) {
    play::play([](Player& child) {
        child.opensGame("ColorFunQuiz", "set_id=rws165_1");
        child.taps("item_0");
        child.waits(2.5f);
        child.taps("item_0");
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        child.waits(1);
        // The rain switches between frames, so either picture may be showing at this moment. The
        // sum over both must be one, or a second rain has started.
        EXPECT_EQ(child.seesPictures("rain_frame_7").size() + child.seesPictures("rain_frame_8").size(), 1u);
        child.solves();
    });
}

TEST(CaterpillarMatchQuiz, EachThingGoesToItsColour) {
    for (const std::string set : {"first_colours", "all_colours"}) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<CaterpillarMatchQuiz>("CaterpillarMatchQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("Which one is"));
            // Nodes without a schema give null, so that is tested before the object is read.
            const play::Nodes things = child.seesAll(
                [](Node* node) { return AttributeSpriteSchema::of(node) && AttributeSpriteSchema::of(node)->object; });
            ASSERT_EQ(things.size(), 4u);
            auto objectOf = [](Node* thing) { return AttributeSpriteSchema::of(thing)->object; };
            // A segment is found by the colour code of the thing and not by its position.
            auto segmentFor = [&](Node* thing) { return child.seesPicture("colorcode=" + objectOf(thing)->colorcode); };

            child.taps(segmentFor(things[0]));
            EXPECT_TRUE(child.heardId(objectOf(things[0])->color));
            EXPECT_EQ(quiz->getWrongAttempts(), 0);
            // The wrong drop must leave the first thing free to be dragged again, since the loop
            // below still has to place it.
            child.drags(things[0], segmentFor(things[1]));
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            for (Node* thing : things) child.drags(thing, segmentFor(thing));
            waitsForTheEnd(child);
            child.takesPicture("all are placed");
            // The grey tint marks a thing as placed.
            for (Node* thing : things) EXPECT_EQ(thing->color(), (engine::Color3{220, 220, 220}));
            EXPECT_EQ(quiz->getCorrectAttempts(), 4);
            EXPECT_EQ(quiz->getWrongAttempts(), 1);
            child.waitsForScoreboard();
        });
    }
}

TEST(StarPaintQuiz, AllStarsGetOneColour) {
    for (const std::string set : {"purple", "blue", "teal"}) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<StarPaintQuiz>("StarPaintQuiz", "set_id=" + set);
            const play::Nodes stars = child.seesPictures("paint_stars/");
            EXPECT_THAT(stars.size(), testing::AnyOf(3u, 4u, 5u));
            std::set<std::string> names;
            for (Node* star : stars) {
                child.taps(star);
                // The words after each tap go into a set, so it ends with one entry only if each
                // star got the same words. The check below also rules out silence.
                names.insert(child.words());
                EXPECT_NE(star->color(), engine::Color3::White);
                // Not being white isn't enough: each star must match the first one.
                EXPECT_EQ(star->color(), stars[0]->color());
                child.taps(star);  // a painted one counts nothing
            }
            EXPECT_THAT(names, testing::ElementsAre(testing::Ne("")));
            waitsForTheEnd(child);
            child.takesPicture("painted");
            // Each star is tapped twice but counts once, so four stars give eight taps and four
            // attempts.
            EXPECT_EQ(quiz->getGameStats().totalAttempts, int(stars.size()));
            EXPECT_EQ(quiz->getWrongAttempts(), 0);
            child.waitsForScoreboard();
        });
    }
}

}  // namespace
