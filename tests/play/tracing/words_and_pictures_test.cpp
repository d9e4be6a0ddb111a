// Tracing words and pictures, and the two screens on which model paths are made.
#include "tests/play/tracing/writing.h"

#include <fstream>
#include <regex>

namespace WhApp::Writing {
namespace {

// Plays the word games, the picture game and the two model screens from start to finish, mostly as
// a child would, by taps and wobbly strokes. Letters of a word are found by their place, counted
// from 0 at the left, and waited for, since a word is first shown whole. writesWord and skips
// carry most of the word tests: one traces three letters in order, the other moves on without
// finishing. Some tests put their own JSON on a tablet before playing, to get a list or picture
// small enough to check fully.
Node* letter(Player& child, int place) {
    return child.waitsFor("traceable_object_" + std::to_string(place));
}

void writesWord(Player& child) {
    letter(child, 0);
    // Three places are traced, so the word on the screen needs at least three letters. Each must
    // be accepted with its last stroke, and a failure names the picture of the letter.
    for (int place = 0; place < 3; ++place) {
        child.waits(1.3f);
        EXPECT_TRUE(traces(child, letter(child, place))) << child.pictureOf(letter(child, place));
    }
}

void skips(Player& child) {
    child.taps(child.waitsFor("nextButton"));
    // The callers look at the new word or quiz right after this, so it is given half a second to
    // come.
    child.waits(0.5f);
}

TEST(LearnToWriteWords, TheLettersAreTracedFromLeftToRight) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteWords");
        // The word comes whole and is spoken before its letters can be traced, hence the waits
        // ahead of the first stroke.
        EXPECT_FALSE(child.sees("traceable_object_0"));
        child.waitsForWords("cat");
        child.takesPicture("the word");
        child.waits(3.2f);
        child.takesPicture("its letters");
        child.taps("TrcableWordObjectSprite");
        EXPECT_TRUE(child.said("cat"));
        picks(child, 0);
        EXPECT_TRUE(child.said("green"));
        // Scribbling over the last letter must neither be accepted nor spoil the word, which is
        // then written from its first letter on.
        EXPECT_FALSE(scribblesOver(child, letter(child, 2)));
        writesWord(child);
        EXPECT_TRUE(child.heardId("alphabet_t"));
        child.waitsForWords("cat");
        child.takesPicture("written");
        child.waitsForScoreboard();
        child.waits(4);
        child.taps(Point{60, 60});
        child.waitsForPicture("word_small_s");
        writesWord(child);  // the first word's end hasn't silenced it
    });
}

TEST(LearnToWriteWords, TheSwitchBringsTheNextWordInCapitals) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteWords");
        skips(child);
        skips(child);
        EXPECT_LT(letter(child, 0)->position().y, letter(child, 1)->position().y - 30);  // the p of "pig" hangs
        child.waits(1);
        child.takesPicture("hanging letters");
        // The switch doesn't repeat "pig" in capitals but goes on to the next word, "bus". Compare
        // the list below, where it brings capitals before the second quiz.
        child.tapsPicture("toggle_lower_case");
        child.waitsForPicture("word_capital_b");
        child.waits(1);
        child.takesPicture("capitals");
        writesWord(child);
        child.waitsForWords("bus");
        child.waitsForScoreboard();
        child.leaves();
    });
}

TEST(LearnToWriteWords, InAListTheOtherCaseComesBeforeTheNextQuiz) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteWords", "q2={id=BalloonPopQuiz}");
        child.waits(1);
        child.tapsPicture("toggle_lower_case");
        child.waitsForPicture("word_capital_");
        // The capitals were an extra turn inside the first quiz, so one skip from here must reach
        // the balloons.
        skips(child);
        EXPECT_TRUE(child.said("Pop"));
        child.leaves();
    });
}

TEST(LearnToWriteWords, AShortListGoesRoundWithoutWhatCannotBeWritten) {
    play::Tablet tablet;
    tablet.replaces("json/objectMeta/tracing_word_set1.json", R"({"name": "tracing_word_set1", "objectList": [
        {"objectId": "tracing_word_set1_ox", "text": "ox"}, {"objectId": "tracing_word_set1_x", "text": "x-ray"},
        {"objectId": "tracing_word_set1_duck", "text": "duck", "imageUri": "common/tracing/things/duck.png"}]})");
    tablet.play([](Player& child) {
        child.opensGame("LearnToWriteWords");
        skips(child);
        // Of the three texts "duck" alone has a c in third place, so this tells that one skip has
        // led to it. Tracing places 0 to 2, its d, u and c, must then bring the scoreboard.
        EXPECT_TRUE(child.shows(letter(child, 2), "word_small_c"));
        writesWord(child);
        child.waitsForScoreboard();
    });
}

TEST(LearnToWriteWords, EachListHasItsTileInBothScripts) {
    play::play([](Player& child) {
        std::ifstream shelf("content/json/pages/Tallycove_words_spelling.json");
        // The match runs up to the closing quote and also takes in links to LearnToWriteWordsV2.
        // The loop keeps the first match of a line, so it counts on links standing on separate
        // lines.
        const std::regex link(R"(appprotocol:[^"]*LearnToWriteWords[^"]*)");
        std::vector<std::string> links;
        for (std::string line; std::getline(shelf, line);) {
            if (std::smatch found; std::regex_search(line, found, link)) links.push_back(found.str());
        }
        // An assertion that ends the play, because the loop below indexes links up to 3. A file
        // that can't be opened leaves the list empty and stops here too.
        ASSERT_EQ(links.size(), 4u);
        const char* firstLetters[] = {"word_small_c", "word_small_h", "word_cursive_h", "word_cursive_c"};
        for (std::size_t tile : {1, 0, 3, 2}) {  // the first list comes back after the second
            child.opens(links[tile]);
            child.waits(1);
            EXPECT_TRUE(child.shows(letter(child, 0), firstLetters[tile])) << links[tile];
            writesWord(child);
            child.leaves();
        }
    });
}

TEST(LearnToWriteWordsV2, AWordIsWrittenInCursive) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteWordsV2");
        EXPECT_FALSE(child.seesPicture("toggle_"));
        EXPECT_TRUE(child.shows(letter(child, 0), "word_cursive_h"));
        child.waits(1);
        child.takesPicture("its letters");
        writesWord(child);
        child.waitsForWords("hen");
        child.takesPicture("written");
        child.waitsForScoreboard();
    });
}

TEST(LearnToWriteWordsV2, EveryWordOfBothGamesCanBeTraced) {
    for (const std::string game : {"LearnToWriteWords,set=0", "LearnToWriteWords,set=1", "LearnToWriteWordsV2,set=0",
                                   "LearnToWriteWordsV2,set=1"}) {
        play::play([&game](Player& child) {
            child.opens("appprotocol://page?id=PlayGroundPage&q1={id=" + game + "}");
            letter(child, 0);
            const std::string first = child.pictureOf(child.sees("TrcableWordObjectSprite"));
            // Seventeen words are written and skipped without waiting for the scoreboard; after
            // the last skip the picture of the first word must be back.
            for (int word = 0; word < 17; ++word) {
                writesWord(child);
                skips(child);
            }
            EXPECT_EQ(child.pictureOf(child.sees("TrcableWordObjectSprite")), first);
        });
    }
}

TEST(LearnToTrace, NumbersLettersAndShapesBringTheirPictures) {
    play::play([](Player& child) {
        std::set<std::string> kinds;
        // Which kind of question comes isn't fixed, so the game is opened until three different
        // texts have been heard, 60 times at most. A text heard before is left at once; a new one
        // gets the full check.
        for (int play = 0; play < 60 && kinds.size() < 3; ++play) {
            child.opensGame("LearnToTrace");
            if (kinds.insert(child.words()).second) {
                child.waits(1);
                child.taps(child.seesAll("menuItem").front());
                EXPECT_TRUE(child.said("red"));
                // A stroke of the child's own, 120 to the right of the centre, must not make the
                // reward appear; the check after it relies on that.
                child.strokes({stage().center() + Point{120, 40}, stage().center() + Point{120, -40}});
                child.takesPicture("ready");
                const auto rewards = [&child] {
                    return child.seesPicture("pictures/large_") || child.seesPicture("pictures/big_") ||
                           child.seesPicture("pictures/small_");
                };
                EXPECT_FALSE(rewards());
                child.solves();
                child.waits(1.5f);
                EXPECT_TRUE(rewards());
                child.takesPicture("appeared");
                child.waitsForScoreboard();
            }
            child.leaves();
        }
        EXPECT_THAT(kinds, testing::Contains(testing::HasSubstr("along the shape")));
        EXPECT_EQ(kinds.size(), 3u);
    });
}

TEST(LearnToTrace, ThePictureAppearsWithTheLastOfItsParts) {
    play::Tablet tablet;
    // Two parts are of type "quiz" and the cake has no type. The first right move must therefore
    // leave the cake hidden, and the second must show it.
    tablet.replaces("json/quiz/LearnToTrace.json", R"({"directory": "common/tracing/pictures/", "sets": [
        {"question": "question_trace_picture", "bgMusic": "question_trace_picture_{0}", "objects": [{"imageSet": [
            {"img": "digit_1.png", "type": "quiz", "x": -116}, {"img": "digit_0.png", "type": "quiz", "x": -16},
            {"img": "small_cake.png", "x": 100}]}]}]})");
    tablet.play([](Player& child) {
        child.opensGame("LearnToTrace");
        child.makesRightMove();
        child.waits(1);
        EXPECT_FALSE(child.seesPicture("small_cake"));
        child.makesRightMove();
        child.waitsForPicture("small_cake", 1);
        child.waitsForScoreboard();
    });
}

TEST(LearnToWriteTrain, ARecordedPathTurnsTheSquareGreen) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteTrain");
        const Point corner{60, 100};
        // Tapping the square before anything is drawn turns it red and saves nothing. After the
        // two strokes, given in the character's own coordinates, the same tap turns it green and
        // writes the file.
        child.taps(corner);
        child.waits(1);
        const std::string saved = files().writable() + "training_data/print_capital_a.json";
        const Node* character = child.sees<TraceableSprite>();
        EXPECT_EQ(child.colorAt(corner), Color4(Color3::Red));
        EXPECT_FALSE(files().exists(saved));
        child.strokes({character->toWorld({105, 216}), character->toWorld({168, 28})}, 0.3f);
        child.taps(corner);
        child.waits(1);
        EXPECT_EQ(child.colorAt(corner), Color4(Color3::Green));
        EXPECT_TRUE(files().exists(saved));
        // Going back from the first letter wraps round to z.
        leafs(child, "previousCharacter");
        EXPECT_TRUE(child.seesPicture("print_capital_z"));
    });
}

TEST(LearnToWriteTest, APaintingIsMeasuredButNotJudged) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteTest");
        EXPECT_TRUE(child.seesText("press here to get result"));
        child.taps("square");
        child.waits(1);
        EXPECT_TRUE(child.seesText("distance: 10000"));
        // The character is painted in full, but no stroke is announced as a match, so traces
        // returns false. The second tap shows that the painting was measured all the same, as the
        // distance is no longer 10000.
        EXPECT_FALSE(traces(child));
        child.taps("square");
        child.waits(1);
        EXPECT_FALSE(child.seesText("distance: 10000"));
        child.takesPicture("measured");
    });
}

}  // namespace
}  // namespace WhApp::Writing
