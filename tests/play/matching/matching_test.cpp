// Letters on boards, word jigsaws, counting bands and the picture bingo.
#include "common/Url.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "schema/RealWorldObjectSchema.h"
#include "tests/play/Player.h"

#include <set>

namespace {

using engine::Node;
using engine::Point;
using play::Player;
using testing::ElementsAre;
using Quiz = WhApp::Quiz::AttributeBasedQuizLayer;
using Piece = WhApp::Quiz::AttributeQuizBaseSprite;
using Record = WhApp::Schema::AttributeSpriteSchema;

// Gives the letter or number a piece stands for, which the tests compare with what is heard or
// counted. at() throws if the attribute is missing, so a piece without a key cannot pass as an
// empty one.
std::string keyOf(const Node* node) {
    return Record::of(node)->attributes.at(Quiz::PegHoleKey);
}

// Compares boxes in world coordinates, so the node and the button may hang under different
// parents.
bool touchesNextButton(Player& child, const Node* node) {
    return node->worldBox().intersects(child.sees("nextButton")->worldBox());
}

// Lets the question's bubble go down first.
const Quiz* opens(Player& child, std::string_view game, std::string_view task, const std::string& parameters = {}) {
    const Quiz* quiz = child.opensGame<Quiz>(game, parameters);
    EXPECT_TRUE(child.said(task)) << child.words();
    child.waits(6);
    EXPECT_THAT(child.findsUnderButtons(), ElementsAre());
    child.takesPicture(std::string(game) + " " + parameters);
    // Returned as const: the tests read the counters through it, while every move goes through
    // Player.
    return quiz;
}

TEST(MatchItemsGridQuiz, TheLetterTakesThePlaceOfItsPictureWhichIsNamed) {
    play::playOnBothFrames([](Player& child) {
        const Quiz* quiz = opens(child, "MatchItemsGridQuiz", "begins with this letter");
        // Fetched before any move, while the letter is still in the set. It is taken to be the one
        // that makesRightMove() plays, since its target and its name are checked afterwards.
        Piece* letter = quiz->solutionSet.at(0);
        child.makesWrongMove();
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.makesRightMove();
        child.waits(1.1f);
        EXPECT_FALSE(child.canSee(letter->targetNode));
        EXPECT_THAT(child.words(), testing::StartsWith(keyOf(letter)));
        child.waitsForScoreboard();
    });
}

TEST(MatchItemsGridV2Quiz, FourLettersComeInOneAfterTheOther) {
    play::playOnBothFrames([](Player& child) {
        const Quiz* quiz = opens(child, "MatchItemsGridV2Quiz", "Drag each letter");
        EXPECT_LE(child.seesPicture("gridsprite")->worldBox().maxX(), quiz->canvas().maxX());
        EXPECT_FALSE(touchesNextButton(child, child.seesPicture("gridsprite")));
        Node* first = child.sees("options");
        // Noted so that a letter dropped in the wrong place can be shown to come back, to within a
        // distance of 1.
        const Point cell = first->position();
        child.makesWrongMove();
        child.waits(0.5f);
        // One wrong move counts as 2 here but as 1 in MatchItemsGridQuiz.
        EXPECT_EQ(quiz->wrongAttempts, 2);
        EXPECT_LT(first->position().distanceTo(cell), 1);
        for (int placed = 0; placed < 4; ++placed) {
            // The next letter has to arrive and come to rest before it is dragged, and exactly one
            // may be waiting at a time.
            child.waitsUntilStill(child.waitsFor("options"));
            ASSERT_EQ(child.seesAll("options").size(), 1u);
            if (placed == 3) child.takesPicture("the last letter");
            // Read before the move, because afterwards "options" may already be the next letter.
            const std::string letter = keyOf(child.sees("options"));
            child.makesRightMove();
            EXPECT_TRUE(child.heardId("alphabet_" + letter));
            child.waits(0.3f);
        }
        child.waitsForScoreboard();
    });
}

TEST(MatchItemsGridQuiz, ALetterFitsOnePictureOnlyThoughTheSetHasMore) {
    play::Tablet tablet;
    tablet.replaces(
        "json/quiz/MatchItemsGridQuiz.json",
        R"({"sets": [{"objectSrc": "word_set1", "customKey1": "letter_small_set1", "customKey2": "alphabet"}]})");
    tablet.replaces("json/quiz/MatchItemsGridV2Quiz.json", R"({"sets": [{"objectSrc": "letter_small_set1",
        "customKey1": "word_set1", "customKey2": "alphabet", "customKey3": "alphabet", "customKey4": "alphabet"}]})");
    tablet.play([](Player& child) {
        for (int round = 0; round < 40; ++round) {
            // Even rounds open the V2 game and odd ones the other, so each gets twenty boards.
            const Quiz* quiz = child.opensGame<Quiz>(round % 2 ? "MatchItemsGridQuiz" : "MatchItemsGridV2Quiz");
            // With an empty set the loop below would check nothing and still pass.
            ASSERT_FALSE(quiz->solutionSet.empty());
            // A single peer means a single picture that takes the letter, even if word_set1 has
            // more words beginning with it.
            for (const Piece* letter : quiz->solutionSet) EXPECT_EQ(letter->peerSprites.size(), 1u);
        }
    });
}

TEST(VerticalMatchQuiz, EachPictureCompletesItsWord) {
    play::playOnBothFrames([](Player& child) {
        const Quiz* quiz = opens(child, "VerticalMatchQuiz", "into the gap");
        child.makesWrongMove();
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        child.waits(0.5f);
        ASSERT_EQ(quiz->solutionSet.size(), 3u);
        // Walks through a copy, since a placed piece leaves solutionSet and would upset a loop
        // over the set itself. The copy's smart pointers also keep the pieces alive.
        for (Piece* piece : Quiz::QuizSprites(quiz->solutionSet)) {
            const Node* word = child.seesText(piece->recordName);
            ASSERT_TRUE(word);
            EXPECT_FALSE(touchesNextButton(child, word->parent()));
            // Aims at the gap from the side but at the height of the word's text, so the drop need
            // not hit the middle of the target.
            child.drags(piece, Point{piece->targetNode->worldPosition().x, word->worldPosition().y});
            child.waits(1.1f);
            EXPECT_TRUE(child.heardId("english_" + piece->recordName));
            // This reads the quiz's own set and not the copy: of 3 pieces, 1 is left once the
            // second is placed.
            if (quiz->solutionSet.size() == 1) child.takesPicture("two are whole");
        }
        child.waitsForScoreboard();
    });
}

TEST(VerticalMatchQuiz, TheTwoLightBluesAreNeverMixed) {
    play::play([](Player& child) {
        for (int round = 0; round < 20; ++round) {
            std::set<std::string> colors;
            for (const Piece* piece : child.opensGame<Quiz>("VerticalMatchQuiz")->solutionSet)
                colors.insert(WhApp::Url::getParam(piece->filePath, "bgcolor"));
            // Three pieces must have three colours. That alone would still allow both light blues
            // on one board, which the next check rules out.
            EXPECT_EQ(colors.size(), 3u);
            EXPECT_FALSE(colors.contains("A1F0F7") && colors.contains("ABF7FF"));
        }
    });
}

TEST(VerticalMatch, ANumberIsTakenAnywhereOnItsBandAndNowhereElse) {
    play::playOnBothFrames([](Player& child) {
        const Quiz* quiz = opens(child, "VerticalMatch", "Count the things");
        // A copy that stays at four while numbers are placed, so numbers.back() is the last one
        // throughout.
        const Quiz::QuizSprites numbers = quiz->solutionSet;
        ASSERT_EQ(numbers.size(), 4u);
        // The four drops land at 5, 30, 55 and 80 percent of the band's width, so between them
        // they try most of its length.
        float along = 0.05f;
        for (Piece* number : numbers) {
            const engine::Rect band = number->targetNode->worldBox();
            // Counts what lies on the band by the position of each node. The test for a null
            // record has to come first, as the search may meet nodes that have none.
            const auto things = child.seesAll([&](Node* node) {
                const Record* record = Record::of(node);
                return record && record->isReference && !record->imageUri.empty() &&
                       band.contains(node->worldPosition());
            });
            EXPECT_EQ(std::to_string(things.size()), keyOf(number));

            // Misses the band by 8, on the side of minY if more than half a band's height is free
            // there, else on the other. With a height of 100, a band from 60 to 160 is missed at
            // 52, and one from 20 to 120 at 128.
            const float justBeside = band.minY() > band.height / 2 ? band.minY() - 8 : band.maxY() + 8;
            child.drags(number, Point{band.minX() + 30, justBeside});
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("voice_a_aa"));
            EXPECT_FALSE(number->isDone);

            if (number == numbers.back().get()) child.takesPicture("three are placed");
            // The same number, refused beside the band, must be accepted here, so a miss may not
            // use it up.
            child.drags(number, Point{band.minX() + along * band.width, band.center().y});
            child.waits(0.2f);
            EXPECT_TRUE(number->isDone);
            along += 0.25f;
        }
        child.waitsForScoreboard();
    });
}

TEST(ThemeBingoQuiz, TheFiveCardsOfEachThemeCrumple) {
    // The first text ends the set_id, the second is listened for in the spoken task.
    const std::pair<std::string, std::string> themes[] = {{"vehicles", "ride in"},      {"winter", "winter"},
                                                          {"vegetables", "vegetables"}, {"christmas", "Christmas"},
                                                          {"summer", "summer"},         {"fruits", "fruit"}};
    for (const auto& [theme, task] : themes) {
        play::play([&](Player& child) {
            const Quiz* quiz = opens(child, "ThemeBingoQuiz", task, "set_id=RealWorldScene_224_" + theme);
            EXPECT_NEAR(child.sees("rws224_scene_title")->worldPosition().x, quiz->canvas().center().x, 1);
            ASSERT_EQ(quiz->quizSprites.size(), 8u);
            ASSERT_EQ(quiz->solutionSet.size(), 5u);
            std::set<std::string> shown;
            for (Node* card : quiz->quizSprites) {
                const std::string& id = Record::of(card)->object->objectId;
                // Keeps what stands before the first underscore, as "rhyme" from "rhyme_set1_cat".
                // An id without an underscore is kept whole.
                shown.insert(id.substr(0, id.find('_')));
            }
            // Eight cards must show four different beginnings. If the five right ones share
            // theirs, each of the three others has to bring a new one.
            EXPECT_EQ(shown.size(), 4u);
            // A Christmas card could pass for a winter one and the other way round, so neither
            // theme may supply wrong cards to the other.
            EXPECT_FALSE(theme == "winter" && shown.contains("christmas"));
            EXPECT_FALSE(theme == "christmas" && shown.contains("winter"));

            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            Node* card = quiz->solutionSet.front();
            child.taps(card);
            EXPECT_TRUE(child.heardId("voice_paper_crumbled"));
            child.waits(0.6f);
            EXPECT_TRUE(child.shows(card, "crumple_5"));
            child.takesPicture("crumpled");
            // A second tap on a crumpled card must change neither counter, unlike in HiddenItems,
            // where it is a wrong attempt.
            child.taps(card);
            EXPECT_EQ(quiz->correctAttempts, 1);
            EXPECT_EQ(quiz->wrongAttempts, 1);
            child.solves();
            child.waitsForScoreboard();
        });
    }
}

TEST(ThemeBingoQuiz, EachSceneIsAlive) {
    play::play([](Player& child) {
        auto opensTheme = [&child](const std::string& theme) {
            child.opensGame("ThemeBingoQuiz", "set_id=RealWorldScene_224_" + theme);
        };
        for (const auto& [theme, laterFrame] : {std::pair{"summer", "crab_119.png"},
                                                {"summer", "sea_59.png"},
                                                {"winter", "tree_29.png"},
                                                {"winter", "house_2.png"},
                                                {"winter", "snowman_3.png"},
                                                {"christmas", "light_animation_frame_2.png"},
                                                {"vehicles", "black_mustang"},
                                                {"vehicles", "green_mustang.png"}}) {
            // Opened anew for each row, even if the theme stays the same, so that every picture is
            // waited for from the start of its scene.
            opensTheme(theme);
            child.waitsForPicture(laterFrame, 7);
        }
        for (const auto& [theme, name] :
             {std::pair{"fruits", "rws224_fruits_fruit_set1_apple"}, {"vegetables", "rws224_vegetables_onion"}}) {
            opensTheme(theme);
            const Node* crop = child.waitsFor(name);
            // Read as soon as the crop is there and compared after the wait. Any growth will do;
            // no final size is asked for.
            const float young = crop->scale();
            child.waits(6);
            EXPECT_GT(crop->scale(), young) << theme;
        }
    });
}

TEST(ThemeBingoQuiz, ACrabLeavesTheScreenBeforeItComesAgainAndOneThemeIsEnough) {
    play::Tablet tablet(play::FourByThree);
    // Only one set is listed, so the quiz must do without other themes to draw on.
    tablet.replaces("json/quiz/ThemeBingoQuiz.json",
                    R"({"isFullBleed": true, "customKey2": "quizchrome_set1_theme_card",
        "sets": [{"type": "summer", "objectSrc": "summer_theme_set1", "bgImg": "potsprite://scene/?id=RealWorldScene_224_summer"}]})");
    tablet.play([](Player& child) {
        const Quiz* quiz = child.opensGame<Quiz>("ThemeBingoQuiz");
        const Node* crab = child.sees("rws224_summer_crab");
        // Both conditions read the crab's live position. It has to be past the right edge first
        // and then beyond the left one, so a crab that started again in full view would not do.
        child.waitsUntil([&] { return crab->worldPosition().x > quiz->canvas().maxX(); }, "the crab to leave");
        child.waitsUntil([&] { return crab->worldPosition().x < quiz->canvas().minX(); }, "the crab to come again");
        child.solves();
        child.waitsForScoreboard();
    });
}

}  // namespace
