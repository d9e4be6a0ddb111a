// The bee and the little frog on their way home.
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace {

using engine::Node;
using play::Player;
using WhApp::AttributeBasedQuizLayer;
using WhApp::AttributeSpriteSchema;

// The log on whose top edge the hopper lands at this step.
Node* logOfStep(AttributeBasedQuizLayer* quiz, std::size_t step) {
    // Step 0 is where the hopper starts, so the first log belongs to step 1.
    const engine::Point place = AttributeSpriteSchema::of(quiz->findNode("hopper"))->pathPoints[step];
    for (Node* log : quiz->quizSprites) {
        // A path point lies on the log's top edge, half a log's height above its position. For a
        // log 60 high and a point at y 130, the log is looked for at y 100, with less than 4 units
        // of play. When none is that close the result is null.
        if (log->position().distanceTo(place - engine::Point{0, log->boundingBox().height / 2}) < 4) return log;
    }
    return nullptr;
}

TEST(HopQuiz, EachHopCountsAndSoDoesComingHome) {
    const std::pair<std::string, std::string> sets[] = {{"color", ""},         {"fruit", ""},
                                                        {"frog_shape", ""},    {"number", "1 2 3"},
                                                        {"number_7", "7 8 9"}, {"alphabet_j", "J K L"}};
    for (const auto& [set, firstWords] : sets) {
        play::playOnBothFrames([&](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>("HopQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("hop to the flag"));
            child.waits(1);
            Node* hopper = child.sees("hopper");
            // The path has one point more than there are hops, as it begins with the starting
            // place: five points make four hops.
            const std::size_t hops = AttributeSpriteSchema::of(hopper)->pathPoints.size() - 1;
            for (std::size_t step = 1; step <= hops; ++step) {
                child.taps(logOfStep(quiz, step));
                // Gives the hopper time to land before the next log is tapped.
                child.waits(0.6f);
            }
            child.waits(0.3f);
            // The name of the home node comes from the set's own data, so it is looked up and not
            // written here.
            const Node* home = quiz->findNode(quiz->quizSet->customKey3);
            EXPECT_LT(hopper->position().distanceTo(home->worldPosition()), 45);
            // Where words are given, they must turn up as one unbroken run, such as "7 8 9", which
            // also fixes the order of the hops.
            EXPECT_THAT(child.allWords(), testing::HasSubstr(firstWords));
            // The extra attempt is the arrival at home, which counts without a tap of its own.
            EXPECT_EQ(quiz->correctAttempts, int(hops) + 1);
            EXPECT_EQ(quiz->wrongAttempts, 0);
            child.waitsForScoreboard();
        });
    }
}

TEST(HopQuiz, AfterAWrongLogTheBeeCanBeDraggedHome) {
    play::play([](Player& child) {
        auto* quiz = child.opensGame<AttributeBasedQuizLayer>("HopQuiz", "set_id=color");
        child.waits(1);
        const engine::Point start = child.sees("hopper")->position();
        // Step 4 is out of turn while the hopper is still at the start, so it has to stay there.
        child.taps(logOfStep(quiz, 4));
        child.waits(0.5f);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        EXPECT_EQ(child.sees("hopper")->position(), start);
        child.solves();
        EXPECT_EQ(quiz->correctAttempts, 5);
        child.waitsForScoreboard();
    });
}

TEST(SequentialHopQuiz, TheBeeVisitsNineFlowersAsTheyComeUp) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("SequentialHopQuiz");
        EXPECT_TRUE(child.said("Tap each new flower"));
        child.waits(1);
        for (int i = 0; i < 9; ++i) {
            // The next flower must stay hidden until the present one has been tapped. In the last
            // round this asks for "flower_item_9", a tenth flower that must not exist on screen.
            EXPECT_FALSE(child.sees("flower_item_" + std::to_string(i + 1)));
            Node* flower = child.sees("flower_item_" + std::to_string(i));
            child.taps(flower);
            child.waits(0.6f);
            const std::string id = AttributeSpriteSchema::of(flower)->objectId;
            // The spoken word is what follows the last underscore of the object's id: an id ending
            // in "_7" expects "7". An id without an underscore would be taken whole.
            EXPECT_TRUE(child.said(id.substr(id.rfind('_') + 1)));
            // The hopper is compared with the flower just tapped, so it must have followed within
            // the 0.6 seconds above.
            EXPECT_LT(child.sees("hopper")->position().distanceTo(flower->position()), 30);
        }
        child.takesPicture("all have come up");
        child.waitsForScoreboard();
    });
}

}  // namespace
