// The quizzes of counting, number words, place value, time and comparing. The child works each answer out from
// what the screen shows, so that a round whose picture, question and answer disagree fails.
#include "common/Url.h"
#include "quiz/framework/AttributeBasedQuizLayer.h"
#include "tests/play/Player.h"

namespace {

using engine::Node;
using play::Nodes;
using play::Player;
using testing::ElementsAre;
using Layer = WhApp::AttributeBasedQuizLayer;

// The index is the number, so Words[3] is "three". The clocks' hours and the cards' numbers are
// used as indexes here and have to lie between 0 and 20.
const play::Texts Words{"zero",     "one",     "two",     "three",     "four",     "five",     "six",
                        "seven",    "eight",   "nine",    "ten",       "eleven",   "twelve",   "thirteen",
                        "fourteen", "fifteen", "sixteen", "seventeen", "eighteen", "nineteen", "twenty"};

// Reads the picture's address from the quiz's record on the sprite, not from what is drawn. A node
// without a record gives an empty text, in which no picture name is found, so things() drops such
// nodes.
std::string imageOf(const Node* sprite) {
    const auto* record = WhApp::AttributeSpriteSchema::of(sprite);
    return record ? record->imageUri : "";
}

// The quiz's own sprites with such a picture, from left to right.
Nodes things(Player& child, std::string_view part) {
    // Callers rely on this order: digits[0] is the tens digit and bubbles[0] the left bubble.
    // World positions are compared, so sprites under different parents can be sorted together, and
    // those with the same x keep the order they were found in.
    Nodes found = child.seesAll([part](Node* node) { return imageOf(node).find(part) != std::string::npos; });
    std::ranges::stable_sort(found, {}, [](const Node* node) { return node->worldPosition().x; });
    return found;
}

// The pictures' addresses carry the values of a round as parameters. They come back as text, and a
// caller that needs a number converts it.
std::string parameter(const Node* sprite, std::string_view name) {
    return WhApp::Url(imageOf(sprite)).getParam(name);
}

// Takes what follows the last underscore: "number_set23_7.png" gives 7, because stoi stops at the
// first character that is no digit. Without an underscore npos + 1 wraps to 0 and the whole name
// is read. If no number stands there, stoi throws.
int numberEnding(const std::string& name) {
    return std::stoi(name.substr(name.rfind('_') + 1));
}

// Spoken numbers have ids such as number_7, so this asks for that very number and not just for
// some sound.
bool counted(Player& child, int number) {
    return child.heardId("number_" + std::to_string(number));
}

// Just these are taken as right.
void expectAnswers(Player& child, const Nodes& answers) {
    // This has to run before the first move, because the answers use up the solution set, which is
    // empty at the end of a round. Sprites marked as references are left out. The order doesn't
    // matter, but one sprite too few or too many fails.
    Nodes taken;
    for (const auto& sprite : child.sees<Layer>()->solutionSet) {
        if (!WhApp::AttributeSpriteSchema::of(sprite)->isReference) taken.push_back(sprite.get());
    }
    EXPECT_THAT(taken, testing::UnorderedElementsAreArray(answers));
}

// Takes the list by value, so the caller's own stays whole. The condition runs once for each node,
// which lets findsTheClock and cardsOfTheFlower put expectations into it that check the wrong
// choices too.
Nodes thatPass(Nodes nodes, const std::function<bool(Node*)>& passes) {
    std::erase_if(nodes, std::not_fn(passes));
    return nodes;
}

void tapsAndCounts(Player& child, const Nodes& objects, float seconds) {
    expectAnswers(child, objects);
    // Counting starts at 1 with the leftmost object: three objects have to bring number_1,
    // number_2 and number_3, each after its own tap. The wait comes before the check to give the
    // game time to speak, and a thrown ball needs longer than a tapped animal.
    int count = 0;
    for (Node* object : objects) {
        child.taps(object);
        child.waits(seconds);
        EXPECT_TRUE(counted(child, ++count));
    }
}

void tapsTheOne(Player& child, const Nodes& answers) {
    // With no answer or with two, the picture is ambiguous and nothing is tapped. The assertion
    // leaves only this function, so the caller's next lines still run.
    ASSERT_EQ(answers.size(), 1u);
    expectAnswers(child, answers);
    child.taps(answers.front());
}

void threadsBeads(Player& child) {
    // Sorted from left to right, index 0 is the tens in both lists and index 1 the ones. For 23,
    // tens_bead_0 and tens_bead_1 go to the left column and ones_bead_0 to ones_bead_2 to the
    // right one. A digit 0 takes no bead.
    const Nodes digits = things(child, "number_set20_1_medium"), columns = things(child, "beads_darkhole.png");
    for (const std::size_t place : {0u, 1u}) {
        for (int i = 0; i < numberEnding(imageOf(digits[place])); ++i) {
            // Checked before each bead, the last one included, so a quiz that is content with
            // fewer beads than the digits ask for fails.
            EXPECT_FALSE(child.sees<Layer>()->isComplete);
            child.drags(child.sees((place == 0 ? "tens_bead_" : "ones_bead_") + std::to_string(i)), columns[place],
                        0.2f);
            child.waits(0.5f);
            EXPECT_TRUE(child.heardId("effect_sparkle"));
        }
    }
}

void countsAnimals(Player& child) {
    const Nodes animals = things(child, "animation/counting");
    tapsAndCounts(child, animals, 0.1f);
    // The rightmost animal is tapped last, so it is the one that has to show the total.
    EXPECT_TRUE(child.shows(animals.back(), "number_set23_" + std::to_string(animals.size()) + ".png"));
}

void findsTheClock(Player& child) {
    child.taps(things(child, "textonly").front());
    tapsTheOne(child, thatPass(things(child, "ticktockclock"), [&child](Node* clock) {
                   // With hours=3, minutes=0 gives "Three o'clock", and any other minutes are read
                   // as "Half past three". The capital is needed because the text is compared as
                   // it stands on the screen.
                   const std::string hour = Words[std::stoul(parameter(clock, "hours"))];
                   const bool isFull = parameter(clock, "minutes") == "0";
                   const std::string text =
                       isFull ? char(std::toupper(hour[0])) + hour.substr(1) + " o'clock" : "Half past " + hour;
                   // Speech and writing must agree for each clock: the time asked for is both said
                   // and shown, the others neither. A question that says one time and shows
                   // another fails here, even if a clock fits it.
                   EXPECT_EQ(child.said(text), child.seesText(text) != nullptr) << text;
                   return child.said(text);
               }));
    // The ticking has to end with the right tap and not run on into what follows.
    EXPECT_FALSE(child.isPlaying("clock_ticking"));
}

void throwsBalls(Player& child) {
    const Nodes balls = things(child, "basket_ball");
    tapsAndCounts(child, balls, 0.7f);
    // Where there is a label, the score is a written number and there are no cells to look at.
    // Otherwise the score is the row of cells checked below.
    if (child.sees("pointsLabel")) {
        EXPECT_TRUE(child.seesText(std::to_string(balls.size())));
        return;
    }
    // All ten cells are looked at, so one coloured too many fails as well: with 4 balls, cells 1
    // to 4 have the red and cells 5 to 10 must not.
    for (std::size_t cell = 1; cell <= 10; ++cell) {
        EXPECT_EQ(child.sees("scoreRect_" + std::to_string(cell))->color() == engine::Color3(238, 28, 36),
                  cell <= balls.size());
    }
}

int onTheFlower(Player& child) {
    // Read afresh from the screen at each call, so the flower has to be there still when a caller
    // asks again after its move.
    return numberEnding(parameter(things(child, "countsprite").front(), "numid"));
}

Nodes cardsOfTheFlower(Player& child) {
    return thatPass(things(child, "numberNamesOption"), [&child](Node* card) {
        const int number = std::stoi(parameter(card, "number"));
        // Each card is checked, not only the right one. The first letter is left out on both
        // sides, so "Four" and "four" both compare as "our", whichever way the card writes it.
        EXPECT_EQ(parameter(card, "text").substr(1), Words[std::size_t(number)].substr(1));
        return number == onTheFlower(child);
    });
}

void carriesTheButterfly(Player& child) {
    const Nodes cards = cardsOfTheFlower(child);
    // Two cards with the flower's number, or none, would make the round unfair, so it ends before
    // the drag.
    ASSERT_EQ(cards.size(), 1u);
    child.drags(things(child, "butterfly").front(), cards.front());
    child.waits(0.5f);
    EXPECT_TRUE(counted(child, onTheFlower(child)));
}

void tapsTheWord(Player& child) {
    tapsTheOne(child, cardsOfTheFlower(child));
    EXPECT_TRUE(counted(child, onTheFlower(child)));
}

void boxesFruit(Player& child) {
    const Nodes fruits = things(child, "fruit");
    // White marks a box that takes fruit; any other colour is a closed one, which
    // AClosedBoxTakesNoFruit tries.
    const Nodes open =
        thatPass(things(child, "frame_big"), [](Node* box) { return box->color() == engine::Color3::White; });
    ASSERT_EQ(int(fruits.size()), onTheFlower(child));
    // The loop pairs fruits[i] with open[i], so both lists must have the same length before it
    // starts. The flower's number has to be that length too.
    ASSERT_EQ(open.size(), fruits.size());
    for (std::size_t i = 0; i < fruits.size(); ++i) {
        child.drags(fruits[i], open[i], 0.2f);
        child.waits(0.3f);
        EXPECT_TRUE(counted(child, int(i) + 1));
    }
}

void fitsThePiece(Player& child) {
    // Counts each sprite with .png in its address, so a further picture of that kind in the scene
    // would raise the number. With five of them, the piece whose imgId ends in _5 is the one that
    // fits.
    const int count = int(things(child, ".png").size());
    const Nodes fitting = thatPass(things(child, "number_set8"),
                                   [count](Node* piece) { return numberEnding(parameter(piece, "imgId")) == count; });
    ASSERT_EQ(fitting.size(), 1u);
    expectAnswers(child, fitting);
    child.drags(fitting.front(), things(child, "set1_frame").front());
    child.waits(0.4f);
    EXPECT_TRUE(counted(child, count));
}

void popsBubbles(Player& child) {
    const Nodes bubbles = child.seesAll("bubble_selector");
    const bool burstsAll = child.said("Pop them all");
    // The two kinds of round are told apart by what is said: six bubbles when all are to be
    // popped, five when one number is asked for.
    EXPECT_EQ(bubbles.size(), burstsAll ? 6u : 5u);
    const Nodes asked = thatPass(bubbles, [&](Node* bubble) {
        // The exclamation mark closes the number: without it "the 1" would also be found in "the
        // 10!", and both bubbles would count as asked for.
        return burstsAll || child.said("the " + std::to_string(numberEnding(parameter(bubble, "spriteObjId"))) + "!");
    });
    expectAnswers(child, asked);
    for (Node* bubble : asked) child.taps(bubble);
    child.waits(0.1f);
    EXPECT_TRUE(child.heardId("effect_pop_1"));
}

void countsInTheScene(Player& child) {
    const Nodes asked = thatPass(things(child, "scenes/counting"), [&child](Node* thing) {
        // Three letters of the file name are enough to know the thing in the question and leave
        // room for a plural: a picture duck.png gives "many duc", which is part of "How many
        // ducks". Things whose names begin with the same three letters would be counted together.
        return child.said("many " + imageOf(thing).substr(imageOf(thing).rfind('/') + 1, 3));
    });
    tapsAndCounts(child, asked, 0.1f);
}

void feedsTheBigFish(Player& child) {
    const Nodes bubbles = things(child, "fishesInBubble");
    auto fishesIn = [](Node* bubble) { return std::stoi(parameter(bubble, "numberOfFishes")); };
    // Equal bubbles would have no answer. The next line compares two truths, so exactly one of the
    // two questions must have been asked.
    ASSERT_NE(fishesIn(bubbles[0]), fishesIn(bubbles[1]));
    ASSERT_NE(child.said("more fish"), child.said("fewer fish"));
    Node* answer =
        child.said("more fish") ? std::ranges::max(bubbles, {}, fishesIn) : std::ranges::min(bubbles, {}, fishesIn);
    tapsTheOne(child, {answer});
    // The fish turns to its food: it is flipped for the left bubble and not for the right one.
    // With 3 fish on the left, 5 on the right and "more fish", it stays unflipped.
    EXPECT_EQ(dynamic_cast<engine::Sprite*>(child.sees("bigFish"))->isFlippedX(), answer == bubbles[0]);
}

void choosesTheSign(Player& child) {
    // The equal sign marks the middle. Each picture left of it adds 1 and each one right of it
    // takes 1 away, while the sign itself adds 0. Four things against two give 2, so "greater.png"
    // is the answer; a sum of 0 asks for "equal.png".
    const float middle = things(child, "equal").front()->position().x;
    int moreOnTheLeft = 0;
    for (Node* thing : things(child, ".png"))
        moreOnTheLeft += (thing->position().x < middle) - (thing->position().x > middle);
    tapsTheOne(child, things(child, moreOnTheLeft > 0 ? "greater.png" : moreOnTheLeft < 0 ? "less.png" : "equal.png"));
}

struct Game {
    std::string name, task;
    void (*answers)(Player&);
    // "-" keeps the quiz out of TheChildGoesOnAfterOne, while an empty text plays it there without
    // parameters.
    std::string withWrongMoves = "-";  // the parameters of a play that has any
};

// GoogleTest finds this through the type's namespace, and PrintToStringParamName makes the test's
// name of it. So a game's name has to be unique in the table and hold only letters, digits and
// underscores.
void PrintTo(const Game& game, std::ostream* out) {
    *out << game.name;
}

// The task is just a piece of what the quiz says. A new row is played by both Counting tests, so
// its function must bring the round to its end without a wrong move.
const Game Games[] = {{"TensAndOnesQuiz", "Build the number", threadsBeads, ""},
                      {"NumberCountQuiz", "count them", countsAnimals},
                      {"TickTockQuiz", "Find this time", findsTheClock, ""},
                      {"NumberPlayQuiz", "count the baskets", throwsBalls},
                      {"NumberPlayV2Quiz", "count the baskets", throwsBalls},
                      {"NumberNamesQuiz", "Take the butterfly", carriesTheButterfly},
                      {"NumberNamesV2Quiz", "Tap the card", tapsTheWord, ""},
                      {"NumberFunQuiz", "Put the fruit", boxesFruit},
                      {"PuzzleManiaQuiz", "Which number fits", fitsThePiece, ""},
                      {"FloatingBubblesQuiz", "Pop the", popsBubbles, "set_id=to_10"},
                      {"CountItem", "How many", countsInTheScene, ""},
                      {"ComparisonQuiz", "Tap the bubble with", feedsTheBigFish, ""},
                      {"CountComparisonQuiz", "tap the sign", choosesTheSign, ""}};

class Counting : public testing::TestWithParam<Game> {};

TEST_P(Counting, IsPlayedToItsEnd) {
    play::playOnBothFrames([&game = GetParam()](Player& child) {
        child.opensGame(game.name);
        EXPECT_TRUE(child.said(game.task)) << child.words();
        // Looked at before the first move, while everything still lies where the round has put it.
        EXPECT_THAT(child.findsUnderButtons(), ElementsAre());
        game.answers(child);
        child.takesPicture("answered");
        child.waitsForScoreboard();
    });
}

TEST_P(Counting, EveryRoundAgreesWithItsPicture) {
    play::play([&game = GetParam()](Player& child) {
        // One opening shows one round only; 25 of them give a picture that disagrees with its
        // answer a chance to turn up.
        for (int round = 0; round < 25; ++round) {
            auto* quiz = child.opensGame<Layer>(game.name);
            game.answers(child);
            // Both are read while the quiz is still open. An answer left over means that the
            // child's own reckoning found fewer than the quiz wants.
            EXPECT_TRUE(quiz->solutionSet.empty());
            EXPECT_EQ(quiz->wrongAttempts, 0);
            child.leaves();
        }
    });
}

INSTANTIATE_TEST_SUITE_P(Quizzes, Counting, testing::ValuesIn(Games), testing::PrintToStringParamName());

TEST(CountingMistakes, TheChildGoesOnAfterOne) {
    for (const Game& game : Games) {
        if (game.withWrongMoves == "-") continue;
        SCOPED_TRACE(game.name);
        play::play([&game](Player& child) {
            auto* quiz = child.opensGame<Layer>(game.name, game.withWrongMoves);
            child.makesWrongMove();
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            EXPECT_EQ(quiz->wrongAttempts, 1);
            // Solving the round to the scoreboard shows that the mistake has neither locked the
            // quiz nor spoilt its answers.
            child.solves();
            child.waitsForScoreboard();
        });
    }
}

TEST(CountingMistakes, AClosedBoxTakesNoFruit) {
    play::play([](Player& child) {
        while (things(child, "frame_big").size() < 10) child.opensGame("NumberFunQuiz");
        // Rounds are opened until one has ten boxes, as a smaller one may have no closed box to
        // try.
        const Nodes closed =
            thatPass(things(child, "frame_big"), [](Node* box) { return box->color() != engine::Color3::White; });
        child.drags(things(child, "fruit").front(), closed.back());
        child.waits(1);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        // The refused fruit must be back and uncounted: this asks again for as many fruits as the
        // flower tells, and for the count to start at 1.
        boxesFruit(child);
        child.waitsForScoreboard();
    });
}

TEST(CountingMistakes, TheButterflyComesBackFromTheWrongCard) {
    play::play([](Player& child) {
        child.opensGame("NumberNamesQuiz");
        Nodes cards = things(child, "numberNamesOption");
        // With the right card taken out, the front one is the leftmost wrong card.
        std::erase(cards, cardsOfTheFlower(child).front());
        child.drags(things(child, "butterfly").front(), cards.front());
        child.waits(1);
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        // Carrying it again, now to the right card, works only if the butterfly can still be
        // taken.
        carriesTheButterfly(child);
        child.waitsForScoreboard();
    });
}

// The overlap that a tens bead needs is met only well below the column's top, so the pictures' sizes decide this.
TEST(TensAndOnesQuiz, ATensBeadIsTakenAtTheNinthPlaceButNotOnTheOtherRod) {
    play::play([](Player& child) {
        child.opensGame("TensAndOnesQuiz");
        const Nodes columns = things(child, "beads_darkhole.png");
        // The wrong rod has to come first: after a bead that is taken, the sparkle would have been
        // heard already.
        child.drags(child.sees("tens_bead_0"), columns[1]);
        child.waits(1);
        EXPECT_FALSE(child.heardId("effect_sparkle"));

        const engine::Rect tens = columns[0]->worldBox();
        // The same bead is used again, so it must have come back. For a column from y 100 with
        // height 200 the point is 100 + 170 = 270, which is 30 short of the far edge.
        child.drags(child.sees("tens_bead_0"), engine::Point{tens.center().x, tens.y + 0.85f * tens.height});
        child.waits(1);
        EXPECT_TRUE(child.heardId("effect_sparkle"));
    });
}

TEST(NumberPlayQuiz, QuickThrowsAreCountedOneByOne) {
    play::play([](Player& child) {
        while (!child.sees("1")) child.opensGame("NumberPlayQuiz");
        // There is no wait between the two taps, so the second ball flies before the first is
        // counted. Both numbers must still be heard; rounds with a single ball are opened anew
        // above.
        child.taps("0");
        child.taps("1");
        child.waits(2);
        EXPECT_TRUE(counted(child, 1));
        EXPECT_TRUE(counted(child, 2));
    });
}

TEST(CountingEndings, TheScoreboardWaitsForTheFishAndTheButterfly) {
    for (const char* game : {"ComparisonQuiz", "NumberNamesV2Quiz"}) {
        SCOPED_TRACE(game);
        play::play([game](Player& child) {
            // Taken before the move, because the right move uses up the solution set.
            const Node* answer = child.opensGame<Layer>(game)->solutionSet.front();
            child.makesRightMove();
            child.waitsUntil([&] { return child.heardId("effect_clap"); }, "the applause");
            // The pictures tell which of the two games is open. At the moment of the applause the
            // end must be reached already: the bubble shrunk to almost nothing, or the butterfly
            // within 2 of its card's height.
            const Nodes butterflies = things(child, "butterfly");
            if (butterflies.empty()) {
                EXPECT_LT(answer->scale(), 0.05f) << "the bubble is swallowed";
            } else {
                EXPECT_NEAR(butterflies.front()->position().y, answer->position().y, 2);
            }
        });
    }
}

TEST(NumberCountQuiz, NineAnimalsFitANarrowScreen) {
    // Rounds are random, so they are opened until one has nine animals, the fullest row to fit
    // between the buttons of this narrow frame.
    play::play(
        [](Player& child) {
            while (things(child, "animation/counting").size() < 9) child.opensGame("NumberCountQuiz");
            EXPECT_THAT(child.findsUnderButtons(), ElementsAre());
            countsAnimals(child);
            child.waitsForScoreboard();
        },
        play::FourByThree);
}

TEST(CountTheFeaturesQuiz, IsPassedOverWithoutAScore) {
    play::Tablet tablet;
    tablet.offers({"CountTheFeaturesQuiz", "NumberFunQuiz"});
    tablet.play([](Player& child) {
        // The link asks for the quiz by name, so it is passed over even when it is wanted and not
        // just left out of a choice.
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=CountTheFeaturesQuiz}");
        child.waitsForHome();
        EXPECT_THAT(child.log(), testing::HasSubstr("CountTheFeaturesQuiz.json is passed over"));
        EXPECT_EQ(child.quizzesFinished(), 0);
    });
}

}  // namespace
