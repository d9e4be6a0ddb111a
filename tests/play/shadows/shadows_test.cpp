// The quizzes in which pictures, letters and words are dragged onto their shadows.
#include "quiz/kit/QuizObjects.h"
#include "tests/play/shadows/placing.h"

#include <bitset>

namespace {

using engine::Node;
using play::Player;
using testing::Contains;
using Quiz = WhApp::AttributeBasedQuizLayer;

// Keeps the order of the reports. Those without a context are passed over, as `at` would throw on
// a missing key; if none fits, the list is empty.
play::Texts contextsOf(const Player& child, std::string_view type) {
    play::Texts contexts;
    for (const play::Report& report : child.reports()) {
        if (report.type == type && report.parameters.contains("context")) {
            contexts.push_back(report.parameters.at("context"));
        }
    }
    return contexts;
}

// --- pictures

TEST(MatchTheShadow, EverySetIsPlayedToItsEnding) {
    struct Set {
        std::string id;
        std::size_t pieces, shadows;
        std::string endingPicture;
        bool speaks = true;
    };
    for (const Set& set : std::vector<Set>{{"vehicles", 4, 4},
                                           {"christmas_set_1", 3, 3, "", false},
                                           {"friends", 3, 3, "_happy.png"},
                                           {"letters", 1, 1, "alphabet_objects/"},
                                           {"animals", 1, 2, "alphabet_set12_large"},
                                           {"sea", 1, 2}}) {
        SCOPED_TRACE(set.id);
        play::play([&set](Player& child) {
            Quiz* quiz = child.opensGame<Quiz>("MatchTheShadow", "set_id=" + set.id);
            EXPECT_TRUE(child.said("shadow"));
            EXPECT_EQ(quiz->solutionSet.size(), set.pieces);
            EXPECT_EQ(quiz->referenceSprites.size(), set.shadows);
            // With a single shadow, as in `letters`, there is no wrong place to drop a piece on.
            if (set.shadows > 1) {
                misplacesOne(child);
                EXPECT_TRUE(child.heardId("effect_card_flip") && child.heardId("negative_ding_3"));
            }
            placesOne(child);
            EXPECT_TRUE(child.heardId("effect_drop"));
            EXPECT_EQ(!child.words().empty(), set.speaks) << child.words();
            child.waits(1.5f);
            child.takesPicture("placed");
            // Looked for after the first piece, so in `friends` the happy picture must come while
            // two pieces are still to be placed.
            EXPECT_TRUE(set.endingPicture.empty() || child.seesPicture(set.endingPicture));
            placesAll(child);
            child.waitsForScoreboard();
            // The counter has already moved on to 1, while the play reports the number it began
            // with, 0.
            EXPECT_EQ(child.stored("MatchTheShadowCounter"), "1");
            EXPECT_THAT(contextsOf(child, "quizComplete"), Contains("MatchTheShadow_0"));
        });
    }
}

TEST(MatchTheShadow, ANumberShowsSoManyThings) {
    play::play([](Player& child) {
        for (int round = 0; round < 12; ++round) {
            Quiz* quiz = child.opensGame<Quiz>("MatchTheShadow", "set_id=numbers");
            const std::string name = quiz->solutionSet.front()->recordName;
            // A zero would leave nothing to count, and `ASSERT` gives up the remaining rounds at
            // once.
            ASSERT_NE(name, "number_0");
            placesOne(child);
            child.waits(1.5f);
            if (round == 0) child.takesPicture("counted");
            // Three counted things make `number_3`, which must be the name of the piece just
            // placed.
            EXPECT_EQ("number_" + std::to_string(child.seesAll("counted_thing").size()), name);
        }
    });
}

TEST(MatchTheShadow, ALetterIsNamedAndSoundedBeforeItsThing) {
    for (const std::string set : {"letters", "animals"}) {
        play::play([&set](Player& child) {
            const std::string name =
                child.opensGame<Quiz>("MatchTheShadow", "set_id=" + set)->solutionSet.front()->recordName;
            // One character after the first underscore: `alphabet_b` gives `b`.
            const std::string letter = name.substr(name.find('_') + 1, 1);
            placesOne(child);
            EXPECT_TRUE(child.heardId("alphabet_" + letter)) << name;
            // `placesOne` has waited half a second: the letter's name has come by then, its sound
            // hasn't. A second later the sound is there, and within one more the spoken words have
            // grown.
            EXPECT_FALSE(child.heardId("alphabet_phonic_" + letter));
            child.waits(1);
            EXPECT_TRUE(child.heardId("alphabet_phonic_" + letter));
            const std::string soFar = child.words();
            child.waits(1);
            EXPECT_GT(child.words().size(), soFar.size());
        });
    }
}

TEST(MatchTheShadow, ASkippedPlayIsReportedUnderItsOwnNumber) {
    for (const std::string game : {"MatchTheShadow", "MatchTheShadowActivity", "SightWordsMatchShadow"}) {
        play::play([&game](Player& child) {
            // Stored before the game opens and reads it. Opening alone moves it to 4, yet the skip
            // is reported as 3, the number of the play that was skipped.
            child.stores(game + "Counter", "3");
            child.opensGame(game);
            EXPECT_EQ(child.stored(game + "Counter"), "4");
            child.waits(1);
            child.taps("nextButton");
            child.waits(2);
            EXPECT_EQ(contextsOf(child, "quizSkip"), play::Texts{game + "_3"});
        });
    }
}

TEST(MatchTheShadow, TheTractorDrivesOffWithTheFruit) {
    play::playOnBothFrames([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("MatchTheShadow", "set_id=fruit_set_2");
        EXPECT_LE(child.sees("tractor")->worldBox().maxX(), quiz->canvas().maxX());
        Node* fruit = quiz->solutionSet.front();
        placesAll(child);
        EXPECT_TRUE(child.heardId("effect_tractor"));
        child.waits(0.5f);
        child.takesPicture("loaded");
        // Where the fruit lies on the trolley. While the fruit moves by about 100 in a second,
        // this offset must change by less than 1: it rides along and doesn't slide.
        const engine::Point onTrolley = fruit->worldPosition() - child.sees("trolley")->worldPosition();
        EXPECT_TRUE(child.sees("trolley")->worldBox().contains(fruit->worldPosition()));
        const float x = fruit->worldPosition().x;
        child.waits(1);
        EXPECT_NEAR(fruit->worldPosition().x - x, 100, 5);
        EXPECT_LT((fruit->worldPosition() - child.sees("trolley")->worldPosition()).distanceTo(onTrolley), 1);
        child.waitsForScoreboard();
    });
}

constexpr int Samples = 32;
using Outline = std::bitset<Samples * Samples>;

Outline outlineOf(const std::string& picture) {
    const engine::Image* image = engine::Image::fromFile(picture);
    Outline outline;
    // Sample i stands for column i % 32 and row i / 32, stretched to the picture, so pictures of
    // different sizes can be compared bit by bit. In one of 320 x 160, i = 33 is column 1, row 1
    // and reads pixel (10, 5). Multiplying before dividing keeps small pictures from falling to 0,
    // and the last column, 31 x 320 / 32 = 310, stays inside.
    for (int i = 0; i < Samples * Samples; ++i) {
        const auto* pixel =
            image->pixel(i % Samples * image->width() / Samples, i / Samples * image->height() / Samples);
        outline[std::size_t(i)] = pixel[3] > 127;
    }
    return outline;
}

TEST(MatchTheShadow, ShadowsThatAreShownTogetherDifferInOutline) {
    for (const char* game : {"MatchTheShadow", "MatchTheShadowActivity"}) {
        play::play([game](Player& child) {
            for (const auto& set : child.opensGame<Quiz>(game)->quizDescription->sets) {
                if (set.customKey3 == "1") continue;  // a single shadow
                // Starts empty for each set, so that pictures are compared within their set and
                // not across sets.
                std::map<std::string, Outline> earlier;
                for (const auto& thing : set.objects) {
                    const Outline outline = outlineOf(WhApp::Quiz::imageOf(thing.objectId));
                    for (const auto& [id, other] : earlier) {
                        // The points in both outlines divided by those in either: 300 of 500 is
                        // 0.6 and passes, 450 of 600 is 0.75 and fails. Two blank pictures would
                        // give 0 / 0, which isn't less than anything and fails too.
                        const float shared = float((outline & other).count()) / float((outline | other).count());
                        EXPECT_LT(shared, 0.75f) << thing.objectId << " looks like " << id;
                    }
                    // Added after the comparing, or the picture would be held against itself and
                    // share 1.
                    earlier[thing.objectId] = outline;
                }
            }
        });
    }
}

// --- ten rounds

TEST(MatchTheShadowActivity, EachAnswerGetsItsSmileyAndEvenAWrongLastOneEndsIt) {
    play::play([](Player& child) {
        Quiz* quiz = child.opensGame<Quiz>("MatchTheShadowActivity", "set_id=animals");
        child.waits(1);
        // A drag of 12 to the side is let go near its start: no answer is counted, and the 10 on
        // the screen stays.
        child.drags(child.sees("sol_sprite_itr_0"),
                    child.middleOf(child.sees("sol_sprite_itr_0")) + engine::Point{12, 0});
        child.waits(0.5f);
        EXPECT_TRUE(child.seesText("10")) << "a slip of the finger is no answer";

        for (int round = 0; round < 10; ++round) {
            const std::string number = std::to_string(round);
            // Rounds 0, 3, 6 and 9 are answered wrongly, which leaves the 6 right ones checked
            // below. The tenth round is among the wrong, so the ending can't hang on a right last
            // answer.
            const bool isRight = round % 3 != 0;
            EXPECT_EQ(child.seesAll("ref_sprite_itr_" + number).size(), 4u);
            isRight ? placesOne(child) : misplacesOne(child);
            EXPECT_TRUE(child.heardId(isRight ? "effect_enforcement_positive" : "effect_enforcement_negative"));
            EXPECT_TRUE(child.shows(child.sees("smiley_iteration_" + number), isRight ? "happy" : "sad"));
            EXPECT_TRUE(child.seesText(std::to_string(9 - round)));
            if (round == 4) child.takesPicture("half way");
        }
        EXPECT_EQ(quiz->correctAttempts, 6);
        child.waitsForScoreboard();
        EXPECT_EQ(child.reported("quizComplete", "MatchTheShadowActivityComplete"), 1);
        EXPECT_THAT(contextsOf(child, "quizComplete"), Contains("MatchTheShadowActivity_0"));
    });
}

// --- sight words

TEST(SightWordsMatchShadow, OnlyTheGapTakesTheLetterAndTheWordIsRead) {
    play::Tablet tablet;
    tablet.replaces("json/objectMeta/sight_words_set2.json", R"({"sightWords": [{"word": "I"}, {"word": "See"}]})");
    tablet.play([](Player& child) {
        child.opensGame("SightWordsMatchShadow");
        EXPECT_TRUE(child.seesPicture("alphabet_set28_i"));

        Quiz* quiz = child.opensGame<Quiz>("SightWordsMatchShadow");
        child.waits(1);
        // The same letter isn't enough here: the drop on the other `e` is refused, and `placesOne`
        // then finds the gap.
        child.drags(quiz->solutionSet.front(), quiz->referenceSprites.back());  // the other "e"
        child.waits(0.5f);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        placesOne(child);
        child.waitsForWords("see");
        child.takesPicture("read");
        EXPECT_THAT(child.words(), testing::StartsWith("S E E see"));
        child.waitsForScoreboard();
        // The second of two words sends the counter back to 0. The start is reported as a restart,
        // the ending still under the word's own number, 1.
        EXPECT_EQ(child.stored("SightWordsMatchShadowCounter"), "0");
        EXPECT_THAT(contextsOf(child, "quizStart"), Contains("SightWordsMatchShadow_restart"));
        EXPECT_THAT(contextsOf(child, "quizComplete"), Contains("SightWordsMatchShadow_1"));
    });
}

TEST(SightWordsMatchShadow, AStoredPlaceBeyondTheListIsTheFirstWord) {
    play::Tablet tablet;
    tablet.stores("SightWordsMatchShadowCounter", "999");
    tablet.play([](Player& child) {
        child.opensGame("SightWordsMatchShadow");
        placesAll(child);
        child.waitsForWords("the");
        child.waitsForScoreboard();
    });
}

// --- spelling

void spellsOnly(play::Tablet& tablet, const std::string& word) {
    // The word is put into the JSON as it stands, so it mustn't hold quotes or backslashes.
    // Picture and sound stay those of the apple whatever the word.
    tablet.replaces("json/objectMeta/spelling_set1.json",
                    R"({"name": "spelling_set1", "objectList": [{"objectId": "spelling_set1_apple", "text": ")" + word +
                        R"(", "audioId": "english_apple", "imageUri": "common/fruits/fruit_set1/apple.png"}]})");
}

TEST(SequentialMatchTheShadow, TheLettersCloseUpInTheirPlacesWithoutCoveringEachOther) {
    for (engine::Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        spellsOnly(tablet, "apple");
        tablet.play([](Player& child) {
            child.opensGame("SequentialMatchTheShadow", "set_id=longer");
            misplacesOne(child);
            child.drags(child.sees("alphabet_1"), child.sees("alphabetShadow_2"));  // either "p" fits
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("alphabet_p"));
            placesAll(child);
            child.waitsForWords("apple");
            child.waits(1);
            child.takesPicture("the word");
            EXPECT_TRUE(child.seesPicture("apple.png"));
            float right = 0;
            // Pieces 1 and 2 have changed places, as the first `p` was dropped on shadow 2; read
            // from left to right the order is 0, 2, 1, 3, 4.
            for (const char* place : {"0", "2", "1", "3", "4"}) {
                const engine::Rect box = child.sees(std::string("alphabet_") + place)->worldBox();
                // A letter may begin less than 1 before its neighbour's right edge. The start at 0
                // also holds the first letter to the screen's left side.
                EXPECT_GT(box.minX(), right - 1);
                right = box.maxX();
            }
            child.waitsForScoreboard();
        });
    }
}

TEST(SequentialMatchTheShadow, ALetterWithoutAPictureIsGiven) {
    play::Tablet tablet;
    spellsOnly(tablet, "fée");
    tablet.play([](Player& child) {
        // `é` stands there as text from the start, so of three letters two are left to place.
        EXPECT_EQ(child.opensGame<Quiz>("SequentialMatchTheShadow", "set_id=longer")->solutionSet.size(), 2u);
        EXPECT_TRUE(child.seesText("é"));
        placesAll(child);
        child.waitsForScoreboard();
    });
}

TEST(SequentialMatchTheShadow, TheButtonChangesToCapitals) {
    play::play([](Player& child) {
        child.opensGame("SequentialMatchTheShadow", "q2={id=BalloonPopQuiz}");
        child.waits(1);
        child.tapsPicture("toggle_lower_case");
        child.waits(1);
        EXPECT_EQ(child.stored("SequentialMatchTheShadowType"), "uppercaseLetters");
        EXPECT_TRUE(child.shows(child.sees("alphabet_0"), "alphabet_set28"));
        EXPECT_TRUE(child.seesPicture("toggle_upper_case"));
    });
}

// --- sentences

TEST(SentenceFormationQuiz, TheWholeSentenceIsShownAndRead) {
    play::play([](Player& child) {
        child.opensGame("SentenceFormationQuiz");
        misplacesOne(child);
        child.drags(child.sees("word_cat"), child.sees("wordShadow_cat"));
        child.waits(0.5f);
        EXPECT_TRUE(child.said("cat"));
        EXPECT_FALSE(child.sees("wordShadow_cat"));
        placesAll(child);
        child.waitsForWords("I see a cat");
        child.takesPicture("the sentence");
        EXPECT_TRUE(child.sees("sentence"));
        // One node with the whole sentence takes the place of the single words.
        EXPECT_FALSE(child.sees("word_cat"));
        child.waitsForScoreboard();
        // Asked after the scoreboard has come, when a reading cut short by the end of the quiz
        // would be on the list.
        EXPECT_THAT(child.cutOff(), testing::Not(Contains("I see a cat.")));
    });
}

TEST(SentenceFormationQuiz, AllSentencesComeInTurnAndFitTheBoard) {
    play::play([](Player& child) {
        std::string turns;
        for (int round = 0; round < 10; ++round) {
            Quiz* quiz = child.opensGame<Quiz>("SentenceFormationQuiz");
            const engine::Rect board = child.seesPicture("block_sentence_making")->worldBox();
            for (Node* word : quiz->solutionSet) {
                EXPECT_TRUE(word->worldBox().minX() > board.minX() && word->worldBox().maxX() < board.maxX());
            }
            turns += child.stored("categorySetObjectIndex") + child.stored("sentenceSetObjectIndex") + " ";
        }
        // Read after opening, the two digits name the sentence that comes next: the first round
        // plays 00 and stores 01. Four sentences of category 0, three of 1 and three of 2 make
        // ten, and the last round comes back to 00.
        EXPECT_EQ(turns, "01 02 03 10 11 12 20 21 22 00 ");
    });
}

}  // namespace
