// The quizzes about letters, sounds and words. The child knows what the pictures are called and can spell.
#include "common/Url.h"
#include "common/Utilities.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "schema/RealWorldObjectSchema.h"
#include "tests/play/Player.h"

#include <filesystem>
#include <set>

namespace {

using engine::Node;
using engine::Point;
using play::Nodes;
using play::Player;
using testing::ElementsAre;
using WhApp::Common::Url;
using WhApp::Quiz::AttributeBasedQuizLayer;
using WhApp::Quiz::AttributeQuizBaseSprite;

// "cat" of "short_word_set1_cat" and of "animals/cat.png".
std::string lastWordOf(const std::string& name) {
    const std::string stem = std::filesystem::path(name).stem();
    // Without an underscore, rfind gives npos, and adding one wraps it to 0, so the whole stem is
    // kept.
    return stem.substr(stem.rfind('_') + 1);
}

std::string shownOn(Node* tile, std::string_view parameter = "imgId") {
    // The tile must be one of the quiz's sprites, as those from seesTiles are, because the result
    // of `of` is used without a check.
    return Url::getParam(AttributeQuizBaseSprite::of(tile)->filePath, parameter);
}

// The quiz's own sprites with such a picture, from left to right.
Nodes seesTiles(Player& child, std::string_view part) {
    Nodes tiles = child.seesAll([part](Node* node) {
        const auto* sprite = AttributeQuizBaseSprite::of(node);
        // Nodes that aren't quiz sprites give null here and are left out before their path is
        // read.
        return sprite && sprite->filePath.find(part) != std::string::npos;
    });
    // Callers rely on this order: the first tile is the leftmost, and tiles at the same x keep the
    // order in which they were found.
    std::ranges::stable_sort(tiles, {}, [](const Node* tile) { return tile->worldPosition().x; });
    return tiles;
}

// What follows these words of the question.
std::string wordAfter(const Player& child, const std::string& beginning) {
    const std::string words = child.allWords();
    // The last occurrence is taken, so a question asked again counts in its newest form.
    const std::size_t found = words.rfind(beginning);
    // `fails` must not return, or the npos would be used as a position below.
    if (found == std::string::npos) child.fails("nobody said \"" + beginning + "\", but: " + words);
    const std::size_t start = found + beginning.size();
    // The word ends at a space or a punctuation mark. In "Oh, the cat!" with the beginning "Oh,
    // the ", it starts at 8, the mark is at 11, and three letters are taken. If no mark follows,
    // the rest of the text is returned.
    return words.substr(start, words.find_first_of(" .,?!", start) - start);
}

// A set of the child's own, in place of a shipped one. A word may be followed by "/" and its rhyme.
void replaceWords(play::Tablet& tablet, const std::string& set, const play::Texts& words) {
    // Builds the list of records as JSON text. It has to be called before the tablet plays.
    std::string list;
    for (const std::string& entry : words) {
        // "cat/at" gives the word "cat" and the rhyme "at". Without a slash the whole entry is the
        // word and also its own rhyme.
        const std::string word = entry.substr(0, entry.find('/'));
        // Ids and file names are in small letters, while the text keeps its capitals: "Orange" in
        // vowel_word_set1 gets the id "vowel_word_set1_orange" and the text "Orange".
        std::string small = word;
        WhApp::Utilities::tolower(small);
        list += std::string(list.empty() ? "" : ",") + R"({"objectId": ")" + set + "_" + small +
                R"(", "name": "english_)" + small + R"(", "text": ")" + word + R"(", "audioId": "english_)" + small +
                R"(", "rhyme": ")" + entry.substr(entry.find('/') + 1) + R"(", "imageUri": "common/alphabets/small/)" +
                small + R"(.png"})";
    }
    tablet.replaces("json/objectMeta/" + set + ".json", R"({"name": ")" + set + R"(", "objectList": [)" + list + "]}");
}

// --- the gallery of vowels

int litPainting(Player& child) {
    for (int i = 0; i < 3; ++i) {
        // The picture without a cover is the lit one. If more were uncovered, the first would be
        // returned.
        if (!child.sees("canvasCover_" + std::to_string(i))) return i;
    }
    child.fails("no picture is lit");
}

TEST(GobbleVowelQuiz, EachPictureIsLitAndItsVowelFound) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<AttributeBasedQuizLayer>("GobbleVowelQuiz");
        EXPECT_TRUE(child.said("Which vowel"));
        std::set<std::string> words;
        for (int turn = 0; turn < 3; ++turn) {
            // The light needs time to move on, or the picture of the previous turn would be read.
            child.waits(2.2f);
            const std::string lit = std::to_string(litPainting(child));
            const std::string word = child.sees("picture_" + lit)->name();
            // The first of a, e, i, o, u in the word is taken, so "cat" gives "a". A word without
            // any of them would make substr throw.
            const std::string vowel = word.substr(word.find_first_of("aeiou"), 1);
            words.insert(word);
            EXPECT_FALSE(child.sees("objectLabel_" + lit));
            // The letter's parent is the part that swells and shrinks, so its scale is watched and
            // not the letter's.
            Node* box = child.sees("vowel_" + vowel)->parent();
            if (turn == 0) {
                child.takesPicture("the first picture");
                child.waitsForWords(word, 2);
                // "a" is the wrong answer unless it is the right one, in which case "e" is tapped.
                child.taps(vowel == "a" ? "vowel_e" : "vowel_a");
                EXPECT_TRUE(child.heardId("negative_ding_3"));
                // The written word is help that comes after a mistake. Before the answer it must
                // not be there, as checked above.
                child.waitsFor("objectLabel_" + lit, 4);
                child.waitsUntil([box] { return box->scale() > 1.3f; }, "for the right vowel to swell", 7);
            }
            child.taps("vowel_" + vowel);
            // A right answer ends the swelling at once.
            EXPECT_EQ(box->scale(), 1);
            child.waitsForWords("in " + word, 3);
            // The earlier pictures are covered again when their turn is over, so the cover is
            // missing only in the last turn.
            EXPECT_EQ(child.sees("canvasCover_" + lit) == nullptr, turn == 2) << "only the last one stays lit";
            EXPECT_TRUE(child.heardId("alphabet_set3_" + vowel));
        }
        child.takesPicture("all three are spelt");
        // This tap comes after the last answer and must change neither count below.
        child.taps("vowel_a");
        EXPECT_EQ(words.size(), 3u);
        EXPECT_EQ(quiz->getCorrectAttempts(), 3);
        EXPECT_EQ(quiz->getWrongAttempts(), 1);
        child.waitsForScoreboard();
    });
}

TEST(GobbleVowelQuiz, ACapitalVowelDancesToo) {
    play::Tablet tablet;
    // The three words with a capital O all need the same vowel, so "o" is right whichever is lit.
    // "sky" has none of the five vowels and must not be shown.
    replaceWords(tablet, "vowel_word_set1", {"Orange", "Owl", "Otter", "sky"});
    tablet.play([](Player& child) {
        child.opensGame("GobbleVowelQuiz");
        EXPECT_FALSE(child.sees("sky"));
        child.taps("vowel_o");
        child.waitsForPicture("o_frames/o_5", 1);
    });
}

TEST(GobbleVowelQuiz, ALongWordStaysUnderItsPicture) {
    play::Tablet tablet(play::FourByThree);
    // All three words want "u", so the same tap answers each turn. Their letters "m" number 1 + 3
    // + 1, which are the five counted below.
    replaceWords(tablet, "vowel_word_set1", {"drum", "mummy", "plum"});
    tablet.play([](Player& child) {
        // The made-up words get sound ids such as "english_mummy", for which there may be no
        // sound.
        child.allowsMissing("sound id english_");
        child.opensGame("GobbleVowelQuiz");
        for (int turn = 0; turn < 3; ++turn) child.taps("vowel_u");
        child.waits(1);
        child.takesPicture("long words");
        const engine::Rect frame = child.sees("canvas_2")->worldBox();
        EXPECT_EQ(child.seesAll("alphabet_m").size(), 5u);
        // The right edge of the last picture is the limit for the letters of all three words.
        for (const Node* letter : child.seesAll("alphabet_m")) EXPECT_LT(letter->worldBox().maxX(), frame.maxX());
    });
}

// --- the jigsaw

// Where in the picture each strip begins, as they lie.
std::vector<int> stripsOf(Player& child) {
    std::vector<int> strips;
    // Each strip carries its x within the picture, and the tiles come sorted by where they lie.
    // The picture is whole when these numbers rise from left to right.
    for (Node* tile : seesTiles(child, "J3lrect")) strips.push_back(std::stoi(shownOn(tile, "x")));
    return strips;
}

TEST(JigsawWordQuiz, ItEndsWhenThePictureIsWholeAndNoSooner) {
    constexpr int OtherHand = 1;
    play::playOnBothFrames([](Player& child) {
        child.opensGame("JigsawWordQuiz");
        EXPECT_EQ(wordAfter(child, "Oh, the "), lastWordOf(shownOn(child.sees("imgTiles"), "id")));
        child.takesPicture("mixed up");
        const std::vector<int> mixed = stripsOf(child);
        // Had the strips come in the right order, there would be nothing to put right below.
        ASSERT_FALSE(std::ranges::is_sorted(mixed));
        for (Node* tile : child.seesAll("imgTiles")) {
            // A nudge of 20 by 10 is too small to trade places with a neighbour, so the order must
            // stay as it was.
            child.drags(tile, tile->position() + Point{20, 10});
            child.waits(0.6f);
        }
        EXPECT_EQ(stripsOf(child), mixed);
        EXPECT_EQ(child.quizzesFinished(), 0);

        // Puts the smallest remaining strip in each place in turn. From 2, 0, 1 the first pass
        // makes 0, 2, 1 and the second 0, 1, 2, so the third place needs no pass.
        for (std::size_t place = 0; place < 2; ++place) {
            const std::vector<int> strips = stripsOf(child);
            const auto right =
                std::size_t(std::min_element(strips.begin() + long(place), strips.end()) - strips.begin());
            // Already in its place, and dropping it onto itself would prove nothing.
            if (right == place) continue;
            const Nodes tiles = seesTiles(child, "J3lrect");
            // The other hand has taken the strip that needn't move.
            const Point held = child.middleOf(tiles[3 - right - place]);
            // The three indices add up to 3, so 3 - right - place is the strip that isn't part of
            // the exchange. With right = 1 and place = 0 it is strip 2.
            child.putsDown(held, OtherHand);
            child.movesTo(held + Point{0, 100}, 0.3f, OtherHand);
            child.drags(tiles[right], tiles[place]);
            child.waits(0.6f);
            EXPECT_FALSE(child.heardId("negative_ding_3"));
            child.lifts(OtherHand);
            child.waits(0.5f);
            // Once let go, the held strip returns to its own place, untouched by the exchange that
            // went on meanwhile.
            EXPECT_EQ(child.middleOf(tiles[3 - right - place]), held);
        }
        child.takesPicture("whole");
        EXPECT_TRUE(std::ranges::is_sorted(stripsOf(child)));
        child.waitsForScoreboard();
    });
}

// --- the crossword

// The letters that lie in a line from each picture.
std::set<std::string> readsTheCrossword(Player& child) {
    const Nodes tiles = seesTiles(child, "crossword_letter");
    std::set<std::string> words;
    for (const Node* first : tiles) {
        // Neighbouring letters lie 45.6 apart. Each tile is tried as the beginning of a word along
        // x and of one towards smaller y.
        for (Point step : {Point{45.6f, 0}, Point{0, -45.6f}}) {
            std::string word;
            for (float i : {0.f, 1.f, 2.f}) {
                for (Node* tile : tiles) {
                    // A distance below 3 counts as the same place. Where no tile lies, nothing is
                    // added and the word simply comes out shorter.
                    if (tile->position().distanceTo(first->position() + step * i) < 3)
                        word += lastWordOf(shownOn(tile));
                }
            }
            // Fragments go in as well. They do no harm, because the caller only asks whether the
            // pictured words are among them.
            words.insert(word);
        }
    }
    return words;
}

void expectEveryPictureSpelt(Player& child) {
    std::set<std::string> pictured;
    for (Node* picture : seesTiles(child, ".png")) {
        const auto* record = WhApp::AttributeSpriteSchema::of(picture);
        // The decorative pictures show what is to be spelt, and their record knows the word.
        if (record->isDecorative) pictured.insert(record->object->text);
    }
    // Without this count, an empty set of pictures would satisfy the next check.
    EXPECT_EQ(pictured.size(), 3u);
    EXPECT_THAT(readsTheCrossword(child), testing::IsSupersetOf(pictured));
}

TEST(BasicCrossWordQuiz, EveryLayoutSpellsItsThreePictures) {
    for (int layout = 1; layout <= 5; ++layout) {
        play::play(
            [layout](Player& child) {
                child.opensGame("BasicCrossWordQuiz", "set_id=layout_" + std::to_string(layout));
                EXPECT_TRUE(child.said("Two letters are missing"));
                child.takesPicture("layout " + std::to_string(layout));
                // The mistake has to come first, since the puzzle is closed once it is solved.
                child.makesWrongMove();
                EXPECT_TRUE(child.heardId("negative_ding_3"));
                child.solves();
                child.waits(0.2f);
                expectEveryPictureSpelt(child);
                child.waitsForScoreboard();
            },
            layout % 2 ? play::FourByThree : play::Wide);
    }
}

// Both holes want a "d" here, and "did" would be the partner of "dad" twice over.
TEST(BasicCrossWordQuiz, EqualLettersFitEitherHole) {
    // The first letter goes into the left hole in one round and into the right hole in the other,
    // so each "d" is tried in both.
    for (bool crossed : {false, true}) {
        play::Tablet tablet;
        replaceWords(tablet, "short_word_set1", {"dad", "did", "dud", "apple", "fish"});
        tablet.play([crossed](Player& child) {
            child.opensGame("BasicCrossWordQuiz", "set_id=layout_1");
            const Nodes holes = seesTiles(child, "quizchrome_set1/box.png");
            Nodes letters = seesTiles(child, "set1_d");
            // The searched text is also part of names such as "short_word_set1_dad", so only tiles
            // that can be dragged are kept.
            std::erase_if(letters, [](Node* tile) { return !AttributeQuizBaseSprite::of(tile)->isDraggable; });
            ASSERT_EQ(holes.size(), 2u);
            ASSERT_EQ(letters.size(), 2u);
            child.drags(letters[0], holes[crossed ? 1 : 0]);
            child.waits(0.5f);
            // The second "d" is put on the hole that the first one fills. It would fit there, so
            // only the hole's being taken can be the reason for the refusal.
            child.drags(letters[1], holes[crossed ? 1 : 0]);
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("negative_ding_3")) << "that hole is taken";
            child.drags(letters[1], holes[crossed ? 0 : 1]);
            child.waits(0.4f);
            expectEveryPictureSpelt(child);
            child.waitsForScoreboard();
        });
    }
}

// --- the monkey

TEST(MonkeyQuiz, TheRightLetterSendsTheMonkeyToItsBanana) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("MonkeyQuiz");
        const std::string word = wordAfter(child, "to spell ");
        // The slash makes the whole file name match, so "cat" wouldn't be found in a longer name
        // that ends with it.
        const Node* picture = child.seesPicture("/" + word + ".png");
        ASSERT_TRUE(picture);
        EXPECT_LE(picture->worldBox().maxX(), seesTiles(child, "rws139_box").front()->worldBox().minX());
        child.takesPicture("a letter is missing");
        EXPECT_EQ(child.seesPictures("spelling_letter_set1/").size(), 4u);
        Node* monkey = child.sees("monkey");
        const Point start = monkey->position();
        child.makesWrongMove();
        child.waits(1);
        // A wrong letter must not move the monkey at all.
        EXPECT_EQ(monkey->position(), start);

        child.makesRightMove();
        child.waits(0.7f);
        child.takesPicture("the monkey swings");
        std::string spelt;
        for (Node* tile : seesTiles(child, "spelling_letter")) {
            // The letters on offer hang tilted and those in the word stand straight, so the
            // straight ones from left to right are the word. The chosen letter must have
            // straightened by now.
            if (tile->rotation() == 0) spelt += lastWordOf(shownOn(tile));
        }
        EXPECT_EQ(spelt, word);
        child.waits(3.4f);
        child.takesPicture("at the banana");
        EXPECT_TRUE(monkey->worldBox().contains(child.seesPicture("banana")->worldPosition()));
        // The quiz mustn't end before the monkey has arrived, so this is asked while it is at the
        // banana.
        EXPECT_EQ(child.quizzesFinished(), 0);
        child.waitsForScoreboard();
    });
}

// Its tiles hang tilted, so "n" and "u" would look the same.
TEST(MonkeyQuiz, NeverOffersALetterWithItsTurnedTwin) {
    play::Tablet tablet;
    // If "n" or "u" is missing, its twin may not be offered and only "t" is left beside it. If "t"
    // is missing, it is the answer itself. So "t" must be among the two letters each time.
    replaceWords(tablet, "short_word_set1", {"nut"});
    replaceWords(tablet, "spelling_letter_set1", {"n", "u", "t"});
    tablet.play([](Player& child) {
        // One round might avoid the pair by chance, so twelve are played.
        for (int round = 0; round < 12; ++round) {
            child.opensGame("MonkeyQuiz");
            std::set<std::string> offered;
            for (Node* tile : seesTiles(child, "imgId=spelling_letter"))
                if (tile->rotation() != 0) offered.insert(lastWordOf(shownOn(tile)));
            EXPECT_EQ(offered.size(), 2u);
            EXPECT_TRUE(offered.contains("t"));
        }
    });
}

// --- first sounds

TEST(HelloPhoneticsQuiz, TheRightWordIsSoundedOut) {
    // Each set is played on a different shape of screen, which covers both without doubling the
    // rounds.
    for (const auto& [set, frame] : {std::pair{"phonics_set1", play::Wide}, {"phonics_set2", play::FourByThree}}) {
        play::play(
            [set](Player& child) {
                auto* quiz =
                    child.opensGame<AttributeBasedQuizLayer>("HelloPhoneticsQuiz", std::string("set_id=") + set);
                child.takesPicture("three words");
                Node* picture = seesTiles(child, "spriteWithFrame").at(0);
                // The solution's record is called "english_" and the word, so cutting off these
                // eight letters leaves the word.
                const std::string word =
                    AttributeQuizBaseSprite::of(quiz->solutionSet.at(0))->recordName.substr(std::strlen("english_"));
                std::string capitals = word;
                WhApp::Utilities::toupper(capitals);
                EXPECT_EQ(wordAfter(child, "the letter "), capitals.substr(0, 1));

                // The picture is no answer, so tapping it must not count as a mistake.
                child.taps(picture);
                EXPECT_EQ(quiz->getWrongAttempts(), 0);
                child.makesWrongMove();
                EXPECT_TRUE(child.heardId("negative_ding_3"));
                Node* button = child.seesText(capitals);
                // The hint swells the button as a whole, which lies three parents above its text.
                child.waitsUntil([button] { return button->parent()->parent()->parent()->scale() > 0.75f; },
                                 "for the hint", 11);
                child.taps(button);
                child.waitsForWords(word, 3);
                EXPECT_TRUE(child.heardId(word.substr(0, 1)));
                EXPECT_TRUE(child.heardId("alphabet_phonic_" + word.substr(0, 1)));
                child.waitsForScoreboard();
            },
            frame);
    }
}

// --- rhymes

TEST(RhymingObjectsQuiz, EveryCardSaysItsWordAndTheRhymingOnesEndTheQuiz) {
    // Any of these words has exactly two partners, so it doesn't matter which one is asked.
    const play::Texts twoPartners{"cat/at", "hat/at", "bat/at", "dog/og", "frog/og", "log/og"};
    // Only "fox" and "box" rhyme here, so one of them must be asked and the other is the single
    // right card.
    const play::Texts onePartner{"fox/ox", "box/ox", "cat/at", "bee/ee", "goat/oat"};
    for (const auto& [words, rhymes] : {std::pair{twoPartners, 2}, {onePartner, 1}}) {
        play::Tablet tablet;
        replaceWords(tablet, "rhyme_set1", words);
        tablet.play([rhymes](Player& child) {
            auto* quiz = child.opensGame<AttributeBasedQuizLayer>("RhymingObjectsQuiz");
            const std::string asked = wordAfter(child, "rhymes with ");
            Nodes right;
            // The asked word is in the set from the start, so four cards with different words make
            // five. A card repeating it or another card would make fewer.
            std::set<std::string> shown{asked};
            for (Node* card : seesTiles(child, "rhymimg_circle")) {
                const std::string word = lastWordOf(shownOn(card));
                shown.insert(word);
                // The last two letters stand for the rhyme: "frog" gives "og", which "dog" ends
                // with too. Right cards are kept for later, so that the quiz can't end while the
                // wrong ones are tried.
                if (word.ends_with(asked.substr(asked.size() - 2))) {
                    right.push_back(card);
                    continue;
                }
                child.taps(card);
                EXPECT_EQ(child.words(), word);
            }
            EXPECT_EQ(shown.size(), 5u);
            child.taps(seesTiles(child, "rhymimg_box").at(0));
            EXPECT_EQ(child.words(), asked);
            // Four cards less the rhyming ones are wrong, and the tap on the asked card counts as
            // well. With two rhymes that is 2 + 1 = 3.
            EXPECT_EQ(quiz->getWrongAttempts(), 5 - rhymes);
            for (Node* card : right) {
                // Asked before each right card, so the quiz may end only after the last of them.
                EXPECT_EQ(child.quizzesFinished(), 0);
                child.taps(card);
                child.waitsForWords(lastWordOf(shownOn(card)), 1);
            }
            child.waitsForScoreboard();
        });
    }
}

TEST(RhymingObjectsQuiz, ARightCardTakesTheColourOfTheFirst) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("RhymingObjectsQuiz");
        child.takesPicture("what rhymes");
        const auto colour = child.seesPicture("rhymimg_box.png")->color();
        child.makesRightMove();
        child.waits(1);
        child.takesPicture("one is found");
        // Just the card that was found may have the colour of the asked one, not its neighbours.
        EXPECT_EQ(std::ranges::count(child.seesPictures("rhymimg_circle.png"), colour, &Node::color), 1);
    });
}

// --- the cupcakes

TEST(SightWordsQuiz, TheBoyEatsTheCakeWithTheAskedWord) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("SightWordsQuiz");
        child.takesPicture("three cakes");
        const std::string word = wordAfter(child, "the word: ");
        Node *right = nullptr, *wrong = nullptr;
        // The label with the word must be the last child of the signboard, or the cast gives null.
        for (const std::string place : {"0", "1", "2"}) {
            // The choice decides which pointer is assigned. Two cakes are wrong, and the later of
            // them is kept.
            const auto* note = dynamic_cast<engine::Label*>(&*child.sees("signboard_" + place)->children().back());
            (note->text() == word ? right : wrong) = child.sees("cake_" + place);
        }
        ASSERT_TRUE(right);
        Node* boy = child.sees("boy");
        child.taps(wrong);
        child.waits(2);
        child.takesPicture("he looks");
        // He first has to walk to the cake and think, so his place is compared only after the
        // "aha".
        child.waitsUntil([&] { return child.heardId("effect_aha"); }, "for his aha", 6);
        EXPECT_TRUE(child.heardId("effect_hmm"));
        EXPECT_NEAR(boy->position().x, wrong->position().x, 1);

        child.taps(right);
        child.waits(0.5f);
        child.taps(wrong);  // too late to spoil it
        child.waitsForPicture("picking0040");
        child.takesPicture("he takes it");
        EXPECT_NEAR(boy->position().x, right->position().x, 1);
        // The cake must be gone from its place as soon as he is seen taking it.
        EXPECT_FALSE(child.canSee(right));
        child.waitsForPicture("reaction0060");
        child.takesPicture("yummy");
        EXPECT_TRUE(child.heardId("effect_crunch"));
        child.waitsForSound("word_" + word + ".mp3");
        child.takesPicture("the word");
        EXPECT_TRUE(child.isOnTop(child.sees("wordPanel")));
        child.waitsForScoreboard();
    });
}

TEST(SightWordsQuiz, TheBoysFilmsLeaveWithHim) {
    play::play([](Player& child) {
        const std::string frame = "common/scenes/scene207/animation_frames/reaction/animation_reaction0094.png";
        child.opensGame("SightWordsQuiz");
        // The frames aren't necessarily loaded when the quiz opens. Without this wait, the last
        // check could pass for a frame that was never there.
        child.waitsUntil([&] { return engine::textures().isLoaded(frame); }, "for the frames");
        child.leaves();
        EXPECT_FALSE(engine::textures().isLoaded(frame));
    });
}

// --- the truck

TEST(WordRecognitionQuiz, TheTruckLeavesWithTheTwoWordsOfItsEnding) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("WordRecognitionQuiz");
        EXPECT_TRUE(child.said("Load the truck"));
        EXPECT_TRUE(child.heardId("voice_truck_start"));
        Node* early = seesTiles(child, "container_full").front();
        const Point waiting = early->position();
        // The finger stays down during the check, because a container that follows it would have
        // moved by now. It is lifted only afterwards.
        child.putsDown(child.middleOf(early));
        child.movesTo(child.middleOf(early) + Point{60, 0}, 0.2f);
        EXPECT_EQ(early->position(), waiting) << "nothing is loaded while the truck rolls";
        child.lifts();
        // Gives the truck time to stop, since a move made before that wouldn't be taken.
        child.waits(2.1f);
        child.takesPicture("the truck has come");
        child.makesWrongMove();
        EXPECT_TRUE(child.heardId("negative_ding_3"));

        Nodes loaded;
        for (Node* container : seesTiles(child, "container_full")) {
            const std::string word = lastWordOf(shownOn(container));
            // The truck shows the ending, so a container belongs on it if its word without the
            // first letter can be read there: "cat" needs "at".
            if (!child.seesText(word.substr(1))) continue;
            loaded.push_back(container);
            // The container was added just before, so the size is 1 for the first empty place and
            // 2 for the second.
            child.drags(container, child.sees("rws138_container_empty_" + std::to_string(loaded.size())));
            child.waitsForWords(word, 1.2f);
        }
        ASSERT_EQ(loaded.size(), 2u);
        child.waits(1.8f);
        child.takesPicture("it leaves");
        EXPECT_TRUE(child.isOnTop(loaded[0]));
        // Both lights are there all the time, and the one with the higher z is the one that shows.
        EXPECT_GT(child.sees("rws138_signal_green")->z(), child.sees("rws138_signal_red")->z());
        // The second container is watched until it is out of sight, which shows that the load
        // travels with the truck.
        child.waitsUntil([&] { return !child.canSee(loaded[1]); }, "for the load to leave", 3);
        child.waitsForScoreboard();
    });
}

TEST(WordRecognitionQuiz, ThereAreNeverMoreRightWordsThanContainers) {
    play::Tablet tablet;
    // Seven of these words contain "at", while "dog" and "sun" don't. Both must be on offer, so
    // the many other words with "at" may not take their places.
    replaceWords(tablet, "short_word_set1", {"cat", "hat", "bat", "rat", "goat", "boat", "bath", "dog", "sun"});
    tablet.play([](Player& child) {
        child.opensGame("WordRecognitionQuiz", "set_id=short_word_set1");
        EXPECT_TRUE(child.sees("short_word_set1_dog"));
        EXPECT_TRUE(child.sees("short_word_set1_sun"));
        child.solves();
    });
}

}  // namespace
