// Shells in a row, the odd one, hide and seek, and the sea's wonders.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace {

using engine::Node;
using engine::Point;
using play::Player;
using testing::ElementsAre;
using WhApp::AttributeBasedQuizLayer;

TEST(BubbleSequenceQuiz, TheMissingOnesAppearInTheirShells) {
    for (const std::string set : {"numbers", "letters"}) {
        play::playOnBothFrames([&set](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>("BubbleSequenceQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("is missing"));
            EXPECT_THAT(child.findsUnderButtons(), ElementsAre());
            // The name is copied, so it's still at hand after `solves` has emptied `solutionSet`;
            // a node of that name must be missing before and there after.
            const std::string missing = quiz->solutionSet.front()->recordName;
            EXPECT_FALSE(child.sees(missing));
            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            child.solves();
            EXPECT_TRUE(child.sees(missing));
            child.waitsForScoreboard();
        });
    }
}

TEST(BubbleSequenceQuiz, ADropNearTheShellsRimCounts) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<AttributeBasedQuizLayer>("BubbleSequenceQuiz");
        WhApp::AttributeQuizBaseSprite* bubble = quiz->solutionSet.front();
        // The bubble moves, so the drag waits until its height is between 110 and 170; the bounds
        // themselves don't count.
        child.waitsUntil([&] { return bubble->position().y > 110 && bubble->position().y < 170; }, "the bubble", 60);
        // 15 to the right and 15 up is about 21 from the target's middle, off centre but still to
        // be taken; the bubble's own sound tells that it was.
        child.drags(bubble, bubble->targetNode->position() + Point{15, 15});
        child.waits(0.3f);
        EXPECT_TRUE(child.heardId(bubble->recordName));
    });
}

TEST(OddInGroupQuiz, TheCatcherDrivesUnderTheOddOne) {
    const std::pair<std::string, std::string> sets[] = {{"letter_odd", "scene130/bucket"},
                                                        {"bug_color_odd", "bucket_mesh"},
                                                        {"shape_odd", "scene146/bucket"},
                                                        {"toy_odd", "bucket_mesh"},
                                                        {"fruit_color_odd_2", "set1/basket"}};
    for (const auto& [set, catcher] : sets) {
        play::playOnBothFrames([&](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>("OddInGroupQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("is different"));
            // Read before the moves, since the right one may take the odd thing from its place.
            const float place = quiz->solutionSet.front()->position().x;
            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            child.makesRightMove();
            child.waitsForSound("swish");
            Node* bucket = child.seesPicture(catcher);
            // The bucket stops short of the buttons, 48 and half its own width from either side.
            // At a width of 100 that is 98, so on a canvas 800 wide a place of 40 becomes 98 and
            // one of 760 becomes 702. `clamp` needs a canvas at least twice that wide, or its
            // bounds would be the wrong way round.
            const float clearOfButtons = 48 + bucket->worldBox().width / 2;
            EXPECT_NEAR(child.middleOf(bucket).x,
                        std::clamp(place, clearOfButtons, quiz->canvasSize.width - clearOfButtons), 8);
            // Both sides are compared, so a paper ball that turns up in another set fails the test
            // too.
            EXPECT_EQ(child.seesPicture("paperball") != nullptr, set == "toy_odd");
            if (set == "letter_odd") child.waitsForPicture("alphabet_objects");
            child.waits(0.5f);
            child.takesPicture("caught");
            EXPECT_EQ(quiz->correctAttempts, 1);
            child.waitsForScoreboard();
        });
    }
}

TEST(HideAndSeekQuiz, AnEmptyPlaceAnswersAndAllAreFound) {
    const std::tuple<std::string, std::string, std::string> sets[] = {{"set_1", "mushroom", "monkey_"},
                                                                      {"set_2", "tree.png", "gnome_wrong"}};
    for (const auto& [set, cover, answer] : sets) {
        play::playOnBothFrames([&](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>("HideAndSeekQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("Watch where"));
            const play::Nodes covers = child.seesPictures(cover);
            child.waits(1);
            // This early tap must cost nothing: `wrongAttempts` is 1 at the end, for the later tap
            // on an empty place alone.
            child.taps(covers.front());  // nobody hides yet
            child.waits(1.5f);
            child.takesPicture("hidden");
            // A copy, because `solutionSet` shrinks as they are found while the checks below still
            // need them all.
            const auto hiders = quiz->solutionSet;
            // Pictures of that name may be on the screen already, so the answer shows as one more
            // than before and is gone again 2 seconds later.
            const std::size_t before = child.seesPictures(answer).size();
            for (Node* place : covers) {
                EXPECT_GE(place->boundingBox().minX(), 0);
                EXPECT_LE(place->boundingBox().maxX(), quiz->canvasSize.width);
            }
            // Takes the first cover whose box holds no hider's position. One place must be empty,
            // or `find_if` gives the end, which mustn't be dereferenced.
            child.taps(*std::ranges::find_if(covers, [&](Node* place) {
                return std::ranges::none_of(hiders,
                                            [&](Node* it) { return place->worldBox().contains(it->position()); });
            }));
            EXPECT_EQ(child.seesPictures(answer).size(), before + 1);
            child.takesPicture("nobody there");
            child.waits(2);
            EXPECT_EQ(child.seesPictures(answer).size(), before);

            for (Node* hider : hiders) {
                child.taps(hider->position());
                EXPECT_TRUE(child.heardId("effect_monkey_laugh"));
                child.waits(0.3f);
            }
            child.takesPicture("found");
            EXPECT_EQ(quiz->correctAttempts, int(hiders.size()));
            EXPECT_EQ(quiz->wrongAttempts, 1);
            child.waitsForScoreboard();
        });
    }
}

TEST(SeaWonderQuiz, AllSwimHomeAndAllAreCounted) {
    for (const std::string set : {"bug_color", "rws163_barrel"}) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>("SeaWonderQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("swim home"));
            const auto animals = quiz->solutionSet;
            child.waitsForPicture("_blink", 1);
            while (!quiz->solutionSet.empty()) child.makesRightMove();
            EXPECT_EQ(quiz->correctAttempts, int(animals.size()));
            const auto isHome = [&](Node* it) { return it->position().y < 1; };
            // `ssize` is signed, so with a single animal the bound is -1 and not a huge number;
            // with five, three must be home.
            EXPECT_GE(std::ranges::count_if(animals, isHome), std::ssize(animals) - 2);  // two may be on their way
            child.waitsForScoreboard();
        });
    }
}

}  // namespace
