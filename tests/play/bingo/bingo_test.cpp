// Bingo, the juicer, the scales and the numbers to match.
#include "controls/ui/DomUtils.h"
#include "quiz/bingo/BalanceQuiz.h"
#include "quiz/bingo/BingoQuizV2.h"
#include "quiz/bingo/DragToMatchQuiz.h"
#include "schema/RealWorldObjectSchema.h"
#include "sprites/PotpourriSprite.h"
#include "tests/play/Player.h"

namespace {

using namespace WhApp;
using engine::Node;
using play::Player;

// Both the schema and its object are used without a check, so the card must have them. The result
// is a reference into the card's data and is not to be kept beyond it.
const RealWorldObjectSchema& thingOn(const Node* card) {
    return *AttributeSpriteSchema::of(card)->object;
}

int countIn(Player& child, const Node* area, std::string_view picture) {
    // A thing counts by the single point of its position, not by its outline, so one that merely
    // overlaps the edge of the area may be left out. Both sides are in world coordinates, since
    // the things and the area may have different parents.
    return int(std::ranges::count_if(child.seesPictures(picture), [area](Node* thing) {
        return area->worldBox().contains(thing->worldPosition());
    }));
}

TEST(BingoQuiz, AllThatWasCalledJumpsIntoTheJar) {
    using Thing = RealWorldObjectSchema;
    // Each set is paired with the field of the object that decides what belongs together. Reading
    // it through a member pointer lets one loop body test colours, shapes and names.
    const std::pair<std::string, std::string Thing::*> sets[] = {{"colours", &Thing::color},
                                                                 {"more_colours", &Thing::color},
                                                                 {"shapes", &Thing::shape},
                                                                 {"farm", &Thing::name},
                                                                 {"zoo", &Thing::name}};
    for (const auto& set : sets) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<BingoQuiz>("BingoQuiz", "set_id=" + set.first);
            const std::string called = thingOn(quiz->solutionSet.front()).*set.second;
            // What follows the first underscore is what gets spoken. Without an underscore, find
            // returns npos, and adding 1 wraps it to 0, so the whole text is used.
            EXPECT_TRUE(child.said("Tap all the " + called.substr(called.find('_') + 1))) << child.words();
            const play::Nodes cards = child.seesAll(
                [](Node* node) { return AttributeSpriteSchema::of(node) && AttributeSpriteSchema::of(node)->object; });
            ASSERT_EQ(cards.size(), 9u);

            // Tapping the jar itself is the mistake here, and it accounts for the single wrong
            // attempt expected at the end.
            child.taps("#sink");
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            for (Node* card : cards) {
                // The cards to tap are picked by their own field, not from the solution set, so
                // the test would notice a matching card that the quiz had left out. The quiz must
                // not finish while such a card is still waiting.
                if (thingOn(card).*set.second != called) continue;
                EXPECT_EQ(child.quizzesFinished(), 0);
                child.taps(card);
                EXPECT_TRUE(child.heardId(called));
                // The pause lets the jump end; the card must then lie within the jar and in front,
                // not hidden behind it.
                child.waits(0.8f);
                EXPECT_TRUE(child.sees("#sink")->worldBox().contains(card->worldPosition()));
                EXPECT_TRUE(child.isOnTop(card));
            }
            child.takesPicture("in the jar");
            EXPECT_EQ(quiz->getWrongAttempts(), 1);
            child.waitsForScoreboard();
        });
    }
}

TEST(BingoQuiz, FewThingsMakeASmallerCard) {
    play::Tablet tablet;
    // Five fruits are listed, but the one without a colour drops out, which leaves four and so a
    // card of two by two. The replacement has to be made before the tablet plays, as the game
    // reads it when it opens.
    tablet.replaces("json/quiz/BingoQuiz.json", R"({"sets": [{"objectSrc": "realworld_set_fruit_set1",
        "includeObjectIds": ["fruit_set1_apple", "fruit_set1_pear", "fruit_set1_lemon", "fruit_set1_kiwi", "fruit_set1_mango"],
        "customKey1": "name", "customKey2": "color", "customKey3": "quizchrome_set1_bingo_jar"}]})");
    tablet.play([](Player& child) {
        auto* quiz = child.opensGame<BingoQuiz>("BingoQuiz");
        EXPECT_TRUE(child.seesPicture("nrow=2&ncolumn=2"));
        EXPECT_FALSE(child.seesPicture("kiwi"));  // it has no colour
        // The id begins with the values of customKey1 and customKey2 from the replaced file.
        EXPECT_TRUE(quiz->getQuizFlavorId().starts_with("name_color_english_"));
        child.solves();
    });
}

TEST(BingoQuizV2, TheLastFruitStartsTheJuicer) {
    for (const std::string set : {"orchard", "summer", "tropical"}) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<BingoQuizV2>("BingoQuizV2", "set_id=" + set);
            // The fruit is fetched now because the loop below empties the solution set, after
            // which front would no longer be valid. Its colour is still needed for the juicer's
            // picture.
            const RealWorldObjectSchema& fruit = thingOn(quiz->solutionSet.front());
            EXPECT_TRUE(child.said(fruit.text + " juice"));
            child.makesWrongMove();
            while (!quiz->solutionSet.empty()) {
                // Waiting before the check gives a juicer started too early the time to be heard.
                // This covers the wrong move and each right one except the last, after which the
                // loop ends.
                child.waits(1.2f);
                EXPECT_FALSE(child.heardId("effect_juicer"));
                child.makesRightMove();
            }
            child.waitsUntilStill(child.seesAll("fruit").back());
            child.takesPicture("the fruit is in");
            child.waitsForPicture("juicer_3");
            child.takesPicture("it runs");
            EXPECT_TRUE(child.heardId("effect_juicer"));
            // The fruit must have disappeared by the time the juicer runs.
            EXPECT_FALSE(child.sees("fruit"));
            const Node* juice = child.waitsForPicture("juice_3");
            child.takesPicture("it pours");
            EXPECT_TRUE(child.seesPicture("juicer_" + fruit.color));
            EXPECT_NE(juice->color(), engine::Color3::White);
            // The stream must come down within 10 of the juice's own x position, so that it does
            // not pour beside it.
            EXPECT_LT(std::abs(child.seesPicture("juice_pour")->worldPosition().x - juice->worldPosition().x), 10);
            child.waitsForScoreboard();
            EXPECT_FALSE(child.seesPicture("juice_pour"));
        });
    }
}

TEST(BalanceQuiz, TheLighterPanIsFilledUp) {
    for (const std::string set : {"fruit", "toys", "vegetables"}) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<BalanceQuiz>("BalanceQuiz", "set_id=" + set);
            EXPECT_TRUE(child.said("both sides have the same"));
            Node *lighter = child.sees("lighter_pan"), *fuller = child.sees("fuller_pan");
            const play::Nodes pieces = child.seesAll([](Node* node) {
                return AttributeQuizBaseSprite::of(node) && AttributeQuizBaseSprite::of(node)->isDraggable;
            });
            ASSERT_EQ(pieces.size(), 4u);
            const std::string thing = child.pictureOf(pieces[0]);
            // The goal is what lies on the fuller pan, and the rest is the difference: 5 there and
            // 3 on the lighter one make 2 missing. The goal must be declared first, as the second
            // value uses it. No more than the four pieces may be missing, since the loop below
            // takes one for each.
            const int goal = countIn(child, fuller, thing), missing = goal - countIn(child, lighter, thing);
            ASSERT_GT(missing, 0);

            // A piece dropped on the fuller pan must be refused, and the count there has to be
            // back at the goal after half a second. The same piece is used again in the loop, so
            // it must still be draggable.
            child.drags(pieces[0], fuller);
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            EXPECT_EQ(countIn(child, fuller, thing), goal);
            for (int i = 0; i < missing; ++i) {
                // Checked before each drop, this shows that the quiz does not end while the pans
                // still differ.
                EXPECT_EQ(child.quizzesFinished(), 0);
                child.drags(pieces[std::size_t(i)], lighter);
            }
            child.waitsUntil([&] { return child.quizzesFinished() == 1; }, "the end");
            child.takesPicture("as many on each side");
            EXPECT_EQ(countIn(child, lighter, thing), goal);
            EXPECT_EQ(quiz->getCorrectAttempts(), missing);
            child.waitsForScoreboard();
        });
    }
}

TEST(DragToMatchQuiz, EachNumberGoesToTheFieldWithSoMany) {
    const std::pair<std::string, std::string> sets[] = {{"fruit", "fruit_set1"}, {"toys", "toy_set1"}};
    for (const auto& set : sets) {
        play::play([&set](Player& child) {
            auto* quiz = child.opensGame<DragToMatchQuiz>("DragToMatchQuiz", "set_id=" + set.first);
            EXPECT_TRUE(child.said("Count the things"));
            std::map<int, Node*> fields;
            // Each field is filed under the number of things counted on it. Two fields with the
            // same number would share a key, leaving fewer than four entries, so the assertion
            // below also proves the numbers to be distinct. It must hold before fields are fetched
            // by key, as a missing key would yield a null pointer.
            for (Node* field : quiz->referenceSprites) fields[countIn(child, field, set.second)] = field;
            ASSERT_THAT(fields,
                        testing::ElementsAre(testing::Key(2), testing::Key(3), testing::Key(4), testing::Key(5)));

            // The 2 is dropped on the field with three things and must be refused. It is then
            // dragged again in the loop, so it has to remain usable.
            child.drags(child.seesPicture("number_set17_2"), fields[3]);
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            for (auto [count, field] : fields) {
                child.drags(child.seesPicture("number_set17_" + std::to_string(count)), field);
                child.waits(0.8f);
                EXPECT_EQ(DomUtils::getChildByTag(field, PotpourriSprite::Tag_InnerRectange)->opacity(), 127);
                if (count == 3) child.takesPicture("two are matched");
            }
            EXPECT_EQ(quiz->getCorrectAttempts(), 4);
            child.waitsForScoreboard();
        });
    }
}

}  // namespace
