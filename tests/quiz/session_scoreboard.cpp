// The scoreboard in its eight looks.
#include "common/Utilities.h"
#include "controls/ui/div.h"
#include "tests/quiz/session_page.h"
#include "tests/support/nodes.h"

using namespace session;

namespace {

// Shows a scoreboard in a scene of its own, without a quiz page around it, and counts in left how
// often the board asks to be hidden.
struct Board : QuizPageTest {
    ScoreboardLayer* show(std::string_view look, int stars) {
        rules.look = look;
        auto* layer = make<ScoreboardLayer>();
        layer->setOnHideCallback([this](Node*) { ++left; });
        // Static because the layer is given a pointer and goes on being used after this function
        // has returned.
        static const KudosInfo kudos{"bravo", "applause_bravo_1"};
        layer->setKudosInfo(&kudos);
        Scene* scene = Scene::create();
        scene->add(layer);
        layer->show(stars, 65);
        stage().replaceScene(scene);
        // One step lets the new scene take over before a test looks at the board or touches it.
        stage().step();
        return layer;
    }
    int left = 0;
};

}  // namespace

TEST_F(Board, EachLookSaysWhatItShould) {
    // The 65 is the score that show() passes in; only some looks print it. A name that isn't known
    // shows the same texts as scoreboard_1.
    const std::pair<const char*, std::vector<std::string>> cases[] = {
        {"scoreboard_1", {"Bravo!", "65"}},
        {"scoreboard_2", {"Bravo!"}},
        {"scoreboard_3", {"Bravo!", "65"}},
        {"scoreboard_4", {"Bravo!"}},
        {"scoreboard_5", {"Bravo!"}},
        {"scoreboard_6", {"Bravo!"}},
        {"scoreboard_7", {}},
        {"scoreboard_8", {"Bravo!"}},
        {"another", {"Bravo!", "65"}},
    };
    for (const auto& [look, expected] : cases) {
        const Node* board = show(look, 5);  // more than there are
        EXPECT_EQ(testing_support::textsOn(board), expected) << look;
        // Lets the opening pass, since a tap during it would be ignored.
        stage().play(4);
        tap({1, 300});
        // Reads the count and sets it back to 0, so that each look has to report its own leaving
        // exactly once.
        EXPECT_EQ(std::exchange(left, 0), 1) << look;
    }
}

TEST_F(Board, WaitsForItsOpening) {
    show("scoreboard_5", 3);
    // Comes during the opening and must be lost, not kept for later.
    tap({50, 50});
    stage().play(3.1f);
    press({50, 50});
    stage().play(0.5f);  // a finger that came down too early doesn't count
    lift({50, 50});
    EXPECT_EQ(left, 0);
    tap({50, 50});
    EXPECT_EQ(left, 1);
}

TEST_F(Board, AThumbOnTheScreenDoesNotHoldTheChildBack) {
    show("scoreboard_4", 3);
    // Finger 7 stays down through the opening and beyond. The tap of another finger must still
    // count, and lifting the thumb afterwards must not count as a second leaving.
    press({3, 100}, 7);
    stage().play(4);
    tap({300, 200});
    EXPECT_EQ(left, 1);
    lift({3, 100}, 7);
    EXPECT_EQ(left, 1);
}

TEST_F(Board, HomeLeadsOutOfTheQuizPage) {
    // The look has to be chosen before the quiz ends and its board is built.
    rules.look = "scoreboard_4";
    open(PlayAll);
    finish();
    stage().play(6);
    // Home stands left of the middle, next to its right.
    const Node* layer = board();
    ASSERT_TRUE(layer);
    const Point middle = stage().center();
    tap({middle.x - 30, 30});
    stage().step();
    EXPECT_FALSE(isOnPage());
}

TEST_F(Board, CanShowTheMakersOtherApps) {
    ship("json/parents/parentscorner_" + device.getOsName() + ".json", R"({"sections": [{"id": "moreapps", "list": [
        {"imgSrc": "a.png", "target": "appprotocol://noaction"}, {"imgSrc": "b.png"}]}]})");
    ScoreboardLayer* layer = show("scoreboard_5", 3);
    layer->populateScoreboard5Chromes();
    const Node* strip = layer->createPromotionStrip();
    // Both apps get a place, also the one whose target does nothing and the one that has no
    // target.
    EXPECT_EQ(strip->children().size(), 2u);
    // A gap of 3 stands before the first picture and after each one: 3 + (width + 3) + (width +
    // 3).
    EXPECT_FLOAT_EQ(strip->contentSize().width, 3 + 2 * (Utilities::getSpriteDimensions("a.png").width + 3));
    EXPECT_EQ(strip->boundingBox().x, 0);
}

TEST_F(Board, BalloonsComeAgainWhenTheyArePopped) {
    rules.hasBalloons = true;
    for (auto name : {"number_balloon_set0", "alphabet_balloon_set0"})
        ship(
            "json/objectMeta/" + std::string(name) + ".json",
            R"({"objectList": [{"imageUri": "1.png"}, {"imageUri": "2.png"}, {"imageUri": "3.png"}, {"imageUri": "4"}]})");
    const Node* layer = show("scoreboard_5", 3);
    stage().play(6);
    for (auto name : {"balloon_1", "balloon_2", "balloon_3"}) {
        const Node* balloon = DomUtils::querySelector(layer, name);
        ASSERT_TRUE(balloon) << name;
        // After six seconds the balloons have risen into view, which makes them fit to be tapped.
        ASSERT_GT(balloon->position().y, 24) << name;
        const float height = balloon->position().y;
        tap(balloon->worldPosition());
        stage().play(1);
        // A popped balloon starts again from further down, so a second later it is still below the
        // height at which it was hit.
        EXPECT_LT(balloon->position().y, height) << name;
    }
    EXPECT_EQ(left, 0);  // popping isn't leaving
}
