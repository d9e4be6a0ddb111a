// Joining pairs with lines, in all its versions.
#include "common/Url.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

#include <set>

namespace {

using engine::Node;
using play::Player;
using testing::ElementsAre;
using Quiz = WhApp::Quiz::AttributeBasedQuizLayer;
using Record = WhApp::Schema::AttributeSpriteSchema;

// An item's picture is named by a URI whose parameters describe the box, so its colour and text
// can be read from the record instead of the screen.
std::string boxParameter(Node* item, std::string_view name) {
    return WhApp::Common::Url(Record::of(item)->imageUri).getParam(name);
}

// Holds plain pointers that keep no node alive, so a Pair is of use only while its quiz is open.
struct Pair {
    Node *left, *right;
};

// Fails unless each item has exactly one partner, and that in the other column.
std::vector<Pair> pairsOf(Player& child, const Quiz* quiz) {
    // Partners share a selector. The map sorts by it, so pairs come out in the order of their keys
    // and not in that of the screen.
    std::map<std::string, play::Nodes> byKey;
    for (Node* item : quiz->quizSprites) byKey[Record::of(item)->selector].push_back(item);
    std::vector<Pair> pairs;
    for (const auto& [key, items] : byKey) {
        // The size is tested first, so the condition does not read items[1] when an item stands
        // alone. The positions also demand that the left item comes before its partner in
        // quizSprites.
        if (items.size() != 2 || items[0]->position().x >= items[1]->position().x) child.fails(key + " is no pair");
        pairs.push_back({items[0], items[1]});
    }
    return pairs;
}

void joins(Player& child, Node* from, Node* to) {
    child.strokes({child.middleOf(from), child.middleOf(to)}, 0.3f);
}

// A row states only what differs from the usual four pairs and the level kept under dlmV2Level.
// The "two" set of ColorMatchQuiz, for example, changes just the number of pairs.
struct Version {
    std::string game, set, task;
    std::size_t pairs = 4;
    std::string levelKey = "dlmV2Level";
};

// Members are filled in order, so the first row has to repeat the 4 in order to reach levelKey.
const Version Versions[] = {
    {"DrawLineMatchQuiz", "things", "to its word", 4, "dlmLevel"},
    {"DrawLineMatchV2Quiz", "four", "to its word"},
    {"ColorMatchQuiz", "four", "to its colour"},
    {"ColorMatchQuiz", "two", "to its colour", 2},
    {"ShapeMatchQuiz", "four", "to its shape"},
    {"NumberMatchQuiz", "stars", "Count them"},
    {"NumberMatchQuiz", "ladybirds", "Count them"},
    {"AlphabetMatchQuiz", "without_l", "small letter"},
    {"AlphabetMatchQuiz", "first_letters", "begins with"},
    {"AnimalMatchQuiz", "faces", "its face"},
    {"AnimalMatchQuiz", "meals", "favourite food"},
    {"RhymingWordsMatchQuiz", "four", "rhymes"},
};

TEST(LineMatchQuiz, EachVersionIsJoinedToItsEndAfterAWrongLine) {
    for (const Version& version : Versions) {
        SCOPED_TRACE(version.game + " " + version.set);
        play::play([&version](Player& child) {
            const Quiz* quiz = child.opensGame<Quiz>(version.game, "set_id=" + version.set);
            EXPECT_TRUE(child.said(version.task)) << child.words();
            const std::vector<Pair> pairs = pairsOf(child, quiz);
            ASSERT_EQ(pairs.size(), version.pairs);
            child.waits(6);
            EXPECT_THAT(child.findsUnderButtons(), ElementsAre());

            // Two entries of pairs have different selectors, so this line cannot be right. It is
            // the one wrong attempt counted at the end.
            joins(child, pairs[0].left, pairs[1].right);
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            // Drawn from right to left, which must count too. solves() then joins the rest, so
            // that correctAttempts reaches the number of pairs.
            joins(child, pairs[0].right, pairs[0].left);
            EXPECT_NE(child.words(), "");
            child.waits(1);
            child.takesPicture(version.game + " " + version.set);
            child.solves();
            EXPECT_EQ(quiz->wrongAttempts, 1);
            EXPECT_EQ(quiz->correctAttempts, int(version.pairs));
            child.waitsForScoreboard();
            EXPECT_EQ(child.stored(version.levelKey), "1");
            // The two level keys are kept apart: a game that sets one to "1" must leave the other
            // empty.
            EXPECT_EQ(child.stored(version.levelKey == "dlmLevel" ? "dlmV2Level" : "dlmLevel"), "");
        });
    }
}

TEST(LineMatchQuiz, InEveryRoundEachItemHasOnePartnerAndLooksLikeNoOther) {
    play::play([](Player& child) {
        child.stores("dlmLevel", "10");  // so that colours tell no boxes apart
        child.stores("dlmV2Level", "10");
        for (const Version& version : Versions) {
            for (int round = 0; round < 12; ++round) {
                std::set<std::string> looks, colors;
                for (const auto [left, right] :
                     pairsOf(child, child.opensGame<Quiz>(version.game, "set_id=" + version.set))) {
                    looks.insert({Record::of(left)->imageUri, Record::of(right)->imageUri});
                    colors.insert(boxParameter(left, "boxColor"));
                }
                // Each item needs a picture of its own, so four pairs must give 8 different URIs
                // and two pairs 4. Two equal pictures would make the set smaller.
                EXPECT_EQ(looks.size(), 2 * version.pairs) << version.game;
                // At this level all left boxes must share one colour; one colour for each pair
                // would give the answers away.
                EXPECT_EQ(colors.size(), 1u) << version.game;
            }
        }
    });
}

TEST(LineMatchQuiz, ColoursHelpABeginnerAndALineFromTheWordSpeaksIt) {
    // The number is the length of the longest word allowed for a beginner. Both games draw on
    // word_set1, yet the second must keep to 3 letters.
    for (const auto& [game, longest] : {std::pair{"DrawLineMatchQuiz", 4u}, {"DrawLineMatchV2Quiz", 3u}}) {
        play::Tablet tablet;
        tablet.replaces(std::string("json/quiz/") + game + ".json",
                        R"({"sets": [{"type": "english", "objectSrc": "word_set1", "customKey1": "english"}]})");
        tablet.play([&](Player& child) {
            std::set<std::string> colors;
            for (const auto [picture, label] : pairsOf(child, child.opensGame<Quiz>(game))) {
                EXPECT_EQ(boxParameter(picture, "boxColor"), boxParameter(label, "boxColor"));
                colors.insert(boxParameter(picture, "boxColor"));
                const std::string word = boxParameter(label, "text");
                EXPECT_LE(word.size(), longest);
                // Starts at the word, since it is the word that must be heard. The pairs were
                // collected once before the loop, so the lines already drawn do not change what is
                // still to be joined.
                joins(child, label, picture);
                EXPECT_TRUE(child.heardId("english_" + word)) << word;
            }
            // Partners share a colour, so with four pairs a count of 4 means that no two pairs
            // look alike.
            EXPECT_EQ(colors.size(), 4u);
        });
    }
}

TEST(LineMatchQuiz, AChildWhoCannotReadTapsAWordToHearIt) {
    play::play([](Player& child) {
        const Quiz* quiz = child.opensGame<Quiz>("DrawLineMatchV2Quiz");
        EXPECT_TRUE(child.said("Tap a word"));
        Node* label = pairsOf(child, quiz).front().right;
        child.taps(label);
        EXPECT_TRUE(child.heardId("english_" + boxParameter(label, "text")));
        // A tap without a line must not count as a mistake.
        EXPECT_EQ(quiz->wrongAttempts, 0);
    });
}

TEST(LineMatchQuiz, ALargeBoxTakesALineAtItsEdge) {
    play::playOnBothFrames([](Player& child) {
        const Quiz* quiz = child.opensGame<Quiz>("ColorMatchQuiz", "set_id=two");
        const auto [left, right] = pairsOf(child, quiz).front();
        const engine::Point beyondASmallBox{38, 0};
        // The stroke starts 38 to the right of the left box's middle, so a box that took lines
        // only close to its middle would miss it.
        child.strokes({child.middleOf(left) + beyondASmallBox, child.middleOf(right)}, 0.3f);
        EXPECT_EQ(quiz->correctAttempts, 1);
    });
}

TEST(LineMatchQuiz, AWordWithoutARhymeStaysAwayAndAPairIsSpokenInTurn) {
    play::Tablet tablet;
    // Of these five only cat and hat rhyme, so they are the one pair that can be laid.
    tablet.replaces("json/quiz/RhymingWordsMatchQuiz.json", R"({"customKey2": "1", "sets": [{
        "objectSrc": "realworld_set_rhyme_set1",
        "includeObjectIds": ["rhyme_set1_cat", "rhyme_set1_hat", "rhyme_set1_dog", "rhyme_set1_bee", "rhyme_set1_car"]}]})");
    tablet.play([](Player& child) {
        // One opening could show the right pair by luck, hence eight. The last one stays open and
        // is played below.
        for (int round = 0; round < 8; ++round) {
            child.opensGame("RhymingWordsMatchQuiz");
            ASSERT_TRUE(child.seesText("Cat") && child.seesText("Hat"));
        }
        child.waits(6);
        for (const auto& [word, spoken] : {std::pair{"Cat", "cat"}, {"Hat", "hat"}}) {  // as the task promises
            child.taps(child.seesText(word));
            EXPECT_EQ(child.words(), spoken);
        }
        // Drawn from Hat to Cat, so "hat" is spoken first and "cat" is added after a pause. This
        // completes the only pair, and the scoreboard follows without solves().
        joins(child, child.seesText("Hat"), child.seesText("Cat"));
        EXPECT_EQ(child.words(), "hat");
        child.waits(0.8f);
        EXPECT_THAT(child.words(), testing::StartsWith("hat cat"));
        child.waitsForScoreboard();
    });
}

}  // namespace
