// The quizzes of sums and of number order. The child works each answer out from the screen alone, over many rounds.
#include "tests/play/Player.h"
#include "tests/play/player/Screen.h"

namespace {

using engine::Node;
using play::Nodes;
using play::Player;
using testing::IsEmpty;

// Counted for each frame. With sets the rounds are shared out in turn: three sets get 9, 8 and 8
// rounds.
constexpr int Rounds = 25;

// Takes the list by value, so the caller's order stays as it was. Nodes at the same x keep their
// order.
Nodes fromLeft(Nodes nodes) {
    std::ranges::stable_sort(nodes, {}, [](const Node* node) { return node->worldPosition().x; });
    return nodes;
}

// The number that follows this part of the picture's name.
int numberOn(Player& child, Node* node, std::string_view before) {
    // Takes the last place where before occurs and reads digits up to the first other character:
    // with "set17_", a name that ends in set17_8.png gives 8. The part has to occur in the name,
    // with digits right after it.
    const std::string picture = child.pictureOf(node);
    return std::stoi(picture.substr(picture.rfind(before) + before.size()));
}

// Two matches fail as well as none: a round with two right answers would be unfair to the child
// even if one of them were accepted.
Node* theOnly(const Nodes& nodes, Player& child, const std::function<bool(Node*)>& isRight) {
    if (std::ranges::count_if(nodes, isRight) != 1) child.fails("there isn't exactly one right answer");
    return *std::ranges::find_if(nodes, isRight);
}

// A signed number, so that counts can be subtracted and compared with numbers read from the
// screen.
int countOf(const Nodes& nodes) {
    return int(nodes.size());
}

// Counts only sprites that are direct children of the box; other nodes in it, and sprites within
// sprites, don't add to the number.
int itemsIn(Node* box) {
    return int(std::ranges::count_if(box->children(),
                                     [](Node* item) { return dynamic_cast<engine::Sprite*>(item) != nullptr; }));
}

// The number must be spoken within two seconds of the move, by its own sound: the third item needs
// number_3.
void hearsCount(Player& child, int number) {
    child.waitsUntil([&] { return child.heardId("number_" + std::to_string(number)); }, "the count", 2);
}

// Each round has to end the quiz; the first one is watched up to the scoreboard. A tablet keeps to the set
// that it drew first, so the sets that differ in their play are named, and take turns.
void playsRounds(const char* game, const play::Story& round, const std::vector<std::string>& sets = {}) {
    play::playOnBothFrames([&](Player& child) {
        for (int i = 0; i < Rounds; ++i) {
            // With two sets, even rounds take the first and odd rounds the second; without sets
            // the game chooses for itself.
            child.opensGame(game, sets.empty() ? "" : "set_id=" + sets[i % sets.size()]);
            if (i == 0) {
                child.waits(0.5f);
                child.takesPicture("the task");
            }
            // Read before the round, because the last move may finish the quiz while the round is
            // still running.
            const int finished = child.quizzesFinished();
            round(child);
            if (i == 0) {
                child.waits(1.4f);
                child.takesPicture("solved");
            }
            child.waitsUntil([&] { return child.quizzesFinished() > finished; }, "the end", 6);
            // Later rounds open the game again right after the end, without waiting for the
            // scoreboard, which saves time.
            if (i == 0) child.waitsForScoreboard();
        }
    });
}

TEST(AdditionSubtractionQuiz, TheFrameTakesTheResultOfThePictures) {
    playsRounds("AdditionSubtractionQuiz", [](Player& child) {
        // The sign on the screen decides which sum is expected, and the spoken question has to
        // agree with it.
        const bool isSum = child.seesPicture("set3_addition");
        EXPECT_TRUE(child.said(isSum ? "add" : "take away"));
        // Five and three pictures make 8 with a plus and 2 with a minus.
        const int result =
            countOf(child.seesAll("first_operand")) + (isSum ? 1 : -1) * countOf(child.seesAll("second_operand"));
        const Nodes digits = child.seesPictures("number_set17/");
        EXPECT_EQ(digits.size(), 4u);
        // theOnly also proves that just one of the four digits on offer is the result.
        child.drags(theOnly(digits, child, [&](Node* digit) { return numberOn(child, digit, "set17_") == result; }),
                    child.seesPicture("frame_set_0"));
    });
}

TEST(NumberLineQuiz, TheArrowsHopToTheResult) {
    playsRounds("NumberLineQuiz", [](Player& child) {
        const bool isSum = child.seesPicture("set3_addition");
        EXPECT_TRUE(child.said(isSum ? "add" : "away"));
        const Nodes numbers = fromLeft(child.seesPictures("number_set3/"));
        // The two leftmost numbers are the operands, in reading order; for a minus the order
        // matters.
        const int first = numberOn(child, numbers.at(0), "set3_"), second = numberOn(child, numbers.at(1), "set3_");
        // The hand is no answer: it has to be met with the sound of a mistake, and the round must
        // still be solvable afterwards.
        child.tapsPicture("quiz/hand.png");
        EXPECT_TRUE(child.heardId("negative_ding_3"));
        // With 5 and 2 the child taps 7 for a sum and 3 for a difference.
        child.tapsPicture("number_set4_" + std::to_string(isSum ? first + second : first - second));
        child.waits(0.8f);
        // There is one arrow for each step: 5 and 2 need five arrows of the first kind and two of
        // the second, whether the second ones add or take away.
        EXPECT_EQ(countOf(child.seesAll("arrow_set1")), first);
        EXPECT_EQ(countOf(child.seesAll("arrow_set2")), second);
    });
}

TEST(HalvesAndDoublesQuiz, TheCaptionTellsWhatTheLadybugHas) {
    playsRounds("HalvesAndDoublesQuiz",
                [](Player& child) {
                    // The round is worked out from the spots that are given. Three of them go with
                    // "half of 6" or "double 3", and the caption tells which.
                    const int spots = countOf(child.seesAll("given_spot"));
                    const std::string half = std::to_string(spots), whole = std::to_string(2 * spots);
                    const bool isHalf = child.said("half of " + whole);
                    EXPECT_TRUE(isHalf || child.said("double " + half));
                    // As many places are open as spots are given, in both kinds of round: big ones
                    // for a half, small ones for a double.
                    EXPECT_EQ(countOf(child.seesPictures(isHalf ? "transparent_big" : "transparent_small")), spots);
                    for (int i = 0; i < spots; ++i) child.makesRightMove();
                    // The closing sentence must state the finished sum, such as "Half of 6 is 3"
                    // or "Double 3 is 6".
                    child.waitsForWords(isHalf ? "Half of " + whole + " is " + half : "Double " + half + " is " + whole,
                                        2);
                },
                {"half", "double"});
}

TEST(AquariumNumberAddQuiz, ThePlatesAgreeWithTheCountedFish) {
    playsRounds("AquariumNumberAddQuiz", [](Player& child) {
        auto plate = [&](const std::string& side) {
            return numberOn(child, child.sees("aquarium_" + side + "_number_bg"), "medium_");
        };
        // The count runs on from the left tank to the right one. Two and three fish are counted
        // from 1 to 5, and the large plate has to show 5.
        int counted = 0;
        for (const std::string side : {"left", "right"}) {
            const Nodes fishes = child.seesAll(side + "_fish");
            // Each side's plate must be right before its fish are tapped.
            EXPECT_EQ(plate(side), countOf(fishes));
            for (Node* fish : fishes) {
                child.taps(fish);
                hearsCount(child, ++counted);
            }
        }
        EXPECT_EQ(plate("large"), counted);
    });
}

TEST(CutItOffQuiz, TheAnswerIsWhatIsNotCrossedOut) {
    playsRounds("CutItOffQuiz",
                [](Player& child) {
                    // Looks at the screen anew on each call, so number(2) below reads what is
                    // shown after the cutting.
                    auto number = [&](int place) {
                        return numberOn(child, fromLeft(child.seesAll("number")).at(place), "medium_");
                    };
                    const Nodes shapes = child.seesAll("shape");
                    ASSERT_EQ(number(0), countOf(shapes));
                    const int cut = number(1);
                    for (int i = 0; i < cut; ++i) {
                        child.taps(shapes.at(i));
                        hearsCount(child, i + 1);
                    }
                    // One tap too many, once the right number is crossed out, must not strike
                    // another shape. With seven shapes and three to cut, three strikes remain and
                    // the answer is 4.
                    child.taps(shapes.back());
                    EXPECT_EQ(countOf(child.seesPictures("strike")), cut);
                    EXPECT_EQ(number(2), countOf(shapes) - cut);
                },
                {"round", "pointed", "four_corners"});
}

TEST(FractionalPizzaQuiz, TheMonsterEatsItsFraction) {
    playsRounds("FractionalPizzaQuiz",
                [](Player& child) {
                    // The pizza is cut into quarters, so a half takes two slices and a quarter
                    // one.
                    const int slices = child.said("half") ? 2 : 1;
                    // 4 / slices gives 4 for a quarter and 2 for a half. Tapping that number
                    // counts as a mistake, and feeding the monster still has to work after it.
                    child.tapsPicture("medium_" + std::to_string(4 / slices));
                    EXPECT_TRUE(child.heardId("negative_ding_3"));
                    for (int i = 1; i <= slices; ++i) {
                        child.drags(child.seesPicture("pizza_" + std::to_string(i)), child.sees("monster"));
                        hearsCount(child, i);
                    }
                },
                {"quarter", "half"});
}

// One slice is a quarter, and then the monster is full.
TEST(FractionalPizzaQuiz, TheOtherHandsSliceGoesBackToThePlate) {
    constexpr int OtherHand = 1;
    play::play([](Player& child) {
        child.opensGame("FractionalPizzaQuiz", "set_id=quarter");
        child.waits(1);
        Node *monster = child.sees("monster"), *spare = child.seesPicture("pizza_2");
        // The place on the plate is noted before the slice is lifted, to compare with at the end.
        const engine::Point plate = spare->position();
        child.putsDown(child.middleOf(spare), OtherHand);
        child.movesTo(child.middleOf(monster), 0.5f, OtherHand);
        // The other hand holds the spare slice over the monster meanwhile. The order matters: the
        // monster has to be full before that hand lets go.
        child.drags(child.seesPicture("pizza_1"), monster);
        hearsCount(child, 1);
        child.lifts(OtherHand);
        child.waits(0.5f);
        // Though released over the monster, the spare slice has to return to within one unit of
        // its place, and the quiz must still end.
        EXPECT_LT(spare->position().distanceTo(plate), 1);
        child.waitsForScoreboard();
    });
}

TEST(MathsAddSubtract, TheQuestionNamesTheOperationThatIsShown) {
    playsRounds("MathsAddSubtract", [](Player& child) {
        const bool isSum = child.seesPicture("symbols/addition");
        EXPECT_TRUE(child.said(isSum ? "altogether" : "take away"));
        const Nodes boxes = fromLeft(child.seesAll("container"));
        // The boxes are used by position below: the first two from the left hold the operands, the
        // other three the answers. Any other number would make those positions wrong.
        ASSERT_EQ(boxes.size(), 5u);
        const int result = itemsIn(boxes[0]) + (isSum ? 1 : -1) * itemsIn(boxes[1]);
        // With four and one items the child looks for the single box with 5 or, for "take away",
        // with 3.
        child.taps(theOnly({boxes.begin() + 2, boxes.end()}, child, [&](Node* box) { return itemsIn(box) == result; }));
    });
}

TEST(MathsGreaterLess, WithAModeOrWithoutTheAnswerIsTheOneAskedFor) {
    playsRounds("MathsGreaterLess",
                [](Player& child) {
                    Nodes boxes = child.seesAll("container");
                    // Sorted by what they hold, the box with the fewest items comes first and the
                    // one with the most last.
                    std::ranges::sort(boxes, {}, itemsIn);
                    // If all boxes held the same number, the question would have no answer.
                    EXPECT_LT(itemsIn(boxes.front()), itemsIn(boxes.back()));
                    // The spoken question decides, not the name of the set, so the set "toys"
                    // works whichever way it asks.
                    child.taps(child.said("fewer") ? boxes.front() : boxes.back());
                },
                {"more", "fewer", "toys"});
}

TEST(MathsMatchCount, TheBoxTakesAsManyAsTheOtherHolds) {
    playsRounds("MathsMatchCount", [](Player& child) {
        const Nodes boxes = fromLeft(child.seesAll("container")), pieces = child.seesAll("piece");
        const int finished = child.quizzesFinished();
        // A piece dropped on the box that is only to be matched must be turned away, which the
        // sound of the card tells.
        child.drags(pieces.back(), boxes[0]);
        EXPECT_TRUE(child.heardId("effect_card_flip"));
        child.waits(0.6f);
        // The left box is counted again on each turn, so a piece that had wrongly stayed in it
        // would ask for one piece more.
        for (int i = 0; i < itemsIn(boxes[0]); ++i) {
            // Checked before each piece: with four to match, the quiz must still be open after
            // none, one, two and three.
            EXPECT_EQ(child.quizzesFinished(), finished);
            child.drags(pieces.at(i), boxes[1], 0.2f);
            hearsCount(child, i + 1);
        }
    });
}

TEST(BeforeAfterNumberQuiz, TheTrainLeavesWithBothNeighbours) {
    playsRounds("BeforeAfterNumberQuiz", [](Player& child) {
        Nodes numbers = child.seesPictures("number_set17/");
        // The number that is lowest on the screen is the given one; the rest are the tiles to
        // choose from.
        std::ranges::sort(numbers, {}, [](Node* number) { return number->worldPosition().y; });
        const int given = numberOn(child, numbers.front(), "set17_");
        const Nodes gaps = fromLeft(child.seesPictures("set1/question_mark"));
        // For a given 6 the child brings 5 and then 7.
        for (int step : {-1, 1}) {
            child.drags(
                theOnly(numbers, child, [&](Node* tile) { return numberOn(child, tile, "set17_") == given + step; }),
                gaps.at(step > 0));
        }
        child.waits(1);
        child.takesPicture("all aboard");
        EXPECT_EQ(child.seesPictures("animal_set11").size(), 3u);
        // Almost five seconds after the last tile the coaches must have left, and only one number
        // picture remains.
        child.waits(3.9f);
        EXPECT_FALSE(child.seesPicture("coach_"));
        EXPECT_EQ(child.seesPictures("number_set17/").size(), 1u);
    });
}

TEST(AscendingDescendingQuiz, TheCirclesTakeTheOrderThatIsAskedFor) {
    playsRounds("AscendingDescendingQuiz", [](Player& child) {
        const bool isUp = child.said("smallest");
        // Three numbers have two signs between them, and both must point the way that is asked
        // for.
        EXPECT_EQ(child.seesPictures(isUp ? "less_than" : "greater_than").size(), 2u);
        child.waits(0.5f);
        Nodes digits = child.seesPictures("number_set17/");
        // For the falling order the numbers are compared with a minus sign: 7, 2 and 5 come as 2,
        // 5, 7 when going up and as 7, 5, 2 when going down.
        std::ranges::sort(digits, {}, [&](Node* digit) { return (isUp ? 1 : -1) * numberOn(child, digit, "set17_"); });
        const Nodes circles = fromLeft(child.seesPictures("color=3B3131"));
        // A circle may consist of several pictures of this colour. Six pictures for three circles
        // give the positions 0, 2 and 4, three give 0, 1 and 2.
        for (std::size_t i = 0; i < 3; ++i) child.drags(digits.at(i), circles.at(i * circles.size() / 3));
    });
}

TEST(EvenOddHopQuiz, TheFrogHopsOnEveryNumberOfTheKind) {
    playsRounds("EvenOddHopQuiz", [](Player& child) {
        const int remainder = child.said("even numbers") ? 0 : 1;
        // Relies on the pictures being listed in the order of the hops, since a pad out of its
        // turn is wrong.
        for (Node* digits : child.seesPictures("number_set20_1_medium/")) {
            const int number = numberOn(child, digits, "medium_");
            if (number % 2 != remainder) continue;
            child.taps(digits);
            // The voice says the number on the pad, not how many hops were made: landing on 4 is
            // heard as number_4.
            hearsCount(child, number);
        }
    });
}

TEST(EvenOddHopQuiz, APadOutOfItsTurnIsWrongAndStillTakesTheFrogLater) {
    play::play([](Player& child) {
        child.opensGame("EvenOddHopQuiz");
        const int remainder = child.said("even numbers") ? 0 : 1;
        Nodes targets = child.seesPictures("number_set20_1_medium/");
        // Keeps only the numbers of the kind that is asked for, so the pad tapped too early below
        // is wrong by its turn alone.
        std::erase_if(targets, [&](Node* digits) { return numberOn(child, digits, "medium_") % 2 != remainder; });
        const std::string sitting = child.pictureOf(child.sees("frog"));
        for (int tap = 0; tap < 2; ++tap) {
            // The second target, while the first is still waiting. It is tapped twice to show that
            // a mistake doesn't use up the pad.
            child.taps(targets.at(1));
            EXPECT_TRUE(child.heardId("negative_ding_3"));
            child.waits(0.2f);
        }
        // Shortly after the mistake the frog shows another picture, and a second later it must sit
        // again as before.
        EXPECT_NE(child.pictureOf(child.sees("frog")), sitting);
        child.waits(1);
        EXPECT_EQ(child.pictureOf(child.sees("frog")), sitting);
        for (Node* digits : targets) {
            child.taps(digits);
            hearsCount(child, numberOn(child, digits, "medium_"));
        }
        child.waitsForScoreboard();
    });
}

TEST(SumsAndOrder, TheQuestionIsAskedWhateverMusicTheDescriptionNames) {
    const std::tuple<const char*, const char*, const char*> games[] = {
        {"MathsAddSubtract", "MathsAddSubtractQuiz", "caption_boxes_{0}"},
        {"MathsGreaterLess", "MathsGreaterLessQuiz", "caption_boxes_{0}"},
        {"FractionalPizzaQuiz", "FractionalPizzaQuiz", "caption_pizza_{0}"},
        {"ComparisonQuiz", "ComparisonQuiz", "caption_big_fish_{0}"}};
    for (const auto& [game, description, question] : games) {
        play::Tablet tablet;
        // A small description takes the place of the whole file. As background music it names a
        // caption that speaks of even numbers, so the voice would give itself away if it were
        // played instead of the question.
        tablet.replaces("json/quiz/" + std::string(description) + ".json",
                        R"({"question": ")" + std::string(question) + R"(", "bgMusic": "caption_hop_on_even", "sets": [
                            {"objectSrc": "realworld_set_animation_set4", "includeObjectIds": ["animation_set4_1"],
                             "customKey1": "half"}]})");
        tablet.play([game](Player& child) {
            child.opensGame(game);
            EXPECT_FALSE(child.words().empty()) << game;
            EXPECT_FALSE(child.said("even")) << game;
        });
    }
}

TEST(SumsAndOrder, NoBoxOrCardTouchesAButtonOnANarrowScreen) {
    play::play(
        [](Player& child) {
            auto expectClear = [](const Nodes& things) {
                // Stops at an empty list, for which the loops below would pass without checking
                // anything.
                ASSERT_FALSE(things.empty());
                for (Node* button : play::menuButtons()) {
                    for (Node* thing : things) EXPECT_FALSE(thing->worldBox().intersects(button->worldBox()));
                }
            };
            for (const char* game : {"MathsAddSubtract", "MathsGreaterLess"}) {
                SCOPED_TRACE(game);
                child.opensGame(game);
                child.takesPicture("narrow");
                expectClear(child.seesAll("container"));
            }
            child.opensGame("AscendingDescendingQuiz");
            // The cards are given half a second before their places are compared with the buttons.
            child.waits(0.5f);
            child.takesPicture("narrow");
            expectClear(child.seesPictures("color=3B3131"));
        },
        play::FourByThree);
}

TEST(SumsAndOrder, AWrongMoveIsHeardAndTheChildGoesOn) {
    // Each game is paired with the sound of its mistake: the two games with boxes answer with a
    // voice, the others with a ding.
    const std::pair<const char*, const char*> games[] = {{"AdditionSubtractionQuiz", "negative_ding_3"},
                                                         {"NumberLineQuiz", "negative_ding_3"},
                                                         {"MathsAddSubtract", "voice_a_aa"},
                                                         {"MathsGreaterLess", "voice_a_aa"},
                                                         {"BeforeAfterNumberQuiz", "negative_ding_3"},
                                                         {"AscendingDescendingQuiz", "negative_ding_3"},
                                                         {"EvenOddHopQuiz", "negative_ding_3"}};
    for (const auto& game : games) {
        SCOPED_TRACE(game.first);
        play::play(
            [&game](Player& child) {
                child.opensGame(game.first);
                // Checked before the first move, while everything is still in its starting place.
                EXPECT_THAT(child.findsUnderButtons(), IsEmpty());
                child.makesWrongMove();
                EXPECT_TRUE(child.heardId(game.second));
                child.waits(1);
                // A mistake must not end the quiz. Then the same quiz is solved, which shows that
                // the wrong move left it playable.
                EXPECT_EQ(child.quizzesFinished(), 0);
                child.solves();
                child.waitsForScoreboard();
            },
            play::FourByThree);
    }
}

}  // namespace
