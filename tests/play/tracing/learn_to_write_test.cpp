// Tracing letters and digits.
#include "controls/interactive/ColorPicker.h"
#include "quiz/framework/QuizBaseLayer.h"
#include "tests/play/tracing/writing.h"

namespace WhApp::Writing {
namespace {

using testing::HasSubstr;

// One set of characters: the button that chooses it, and the beginnings of the picture's name and
// of the spoken words, to which the character is added. For the numbers, "10" gives print_digit_10
// and "the number 10".
struct Set {
    std::string button, picture;
    std::vector<std::string> characters;
    std::string words;
};
const std::vector<std::string> letters{"a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "l", "m",
                                       "n", "o", "p", "q", "r", "s", "t", "u", "v", "w", "x", "y", "z"};
const Set sets[] = {
    {"capital_alphabets", "print_capital_", letters, "the big "},
    {"small_alphabets", "print_small_", letters, "the little "},
    {"cursive_alphabets", "cursive_", letters, "the curly "},
    {"numbers", "print_digit_", {"0", "1", "2", "3", "4", "5", "6", "7", "8", "9", "10"}, "the number "},
};

TEST(LearnToWrite, ALetterIsTracedInTheChosenColourAndTheNextOneFollows) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame("LearnToWrite");
        EXPECT_TRUE(child.said("trace the big A"));
        EXPECT_EQ(ColorPicker::getInstance()->getColor(), Color4(Color3::Yellow));
        child.waits(1);
        child.takesPicture("start");
        // The last of the menu items is the red one, as the next line hears. The pen was yellow
        // until now.
        child.taps(child.seesAll("menuItem").back());
        EXPECT_TRUE(child.said("red"));

        // One way for each stroke of the A, in the order in which they must be traced; number 2 is
        // the crossbar.
        std::vector<Way> strokes = strokesOf(child);
        const auto* letter = child.sees<TraceableSprite>();
        const Point onCrossbar = letter->toWorld({115, 86});
        strokes[2].clear();  // it looks complete when its paint meets the leg, and that is where the finger lifts
        // From 62 to 128 in steps of 3 makes 23 points, the last exactly at 128. The line passes
        // 115, where the colour is checked.
        for (float x = 62; x <= 128; x += 3) strokes[2].push_back(letter->toWorld({x, 86}));
        follows(child, strokes[0]);
        follows(child, strokes[2]);  // not yet its turn
        EXPECT_TRUE(child.sees("guiderHand"));
        child.takesPicture("the wrong stroke");
        // The crossbar was followed before the second leg, so it must not have been painted. The
        // same way is followed again after strokes[1], and then it completes the letter.
        EXPECT_NE(child.colorAt(onCrossbar), Color4(Color3::Red));
        follows(child, strokes[1]);
        follows(child, strokes[2]);
        child.waits(0.6f);
        EXPECT_TRUE(child.heardId("effect_sparkle"));
        child.takesPicture("done");
        follows(child, strokes[2]);  // once is enough
        EXPECT_FALSE(child.noticed("patternMatched"));

        child.waitsForScoreboard();
        EXPECT_EQ(child.quizzesFinished(), 1);
        child.waits(4);
        child.taps(Point{60, 60});
        child.waits(0.5f);
        child.waitsForPicture("print_capital_b");
        follows(child, strokesOf(child).front());
        child.waits(1);
        // Red was chosen for the A and still paints the b. The sprite is fetched anew, because
        // letter was taken from the screen before.
        EXPECT_EQ(child.colorAt(child.sees<TraceableSprite>()->toWorld({55, 100})), Color4(Color3::Red));
        child.leaves();
    });
}

// Leafs through each set once with nextButton. After the last character the first must come back:
// in the numbers, 10 is followed by 0.
TEST(LearnToWrite, EveryCharacterIsAcceptedWobblyAndNoneScribbled) {
    for (const Set& set : sets) {
        play::play([&set](Player& child) {
            child.opensGame("LearnToWrite");
            leafs(child, set.button);
            for (const std::string& character : set.characters) {
                SCOPED_TRACE(set.picture + character);
                EXPECT_TRUE(child.seesPicture(set.picture + character));
                EXPECT_TRUE(child.said(set.words + character));
                // The scribble comes first because a character that is accepted is finished. Being
                // refused, it must leave the same character open for the proper tracing in the
                // next line.
                EXPECT_FALSE(scribblesOver(child, child.sees<TraceableSprite>()));
                EXPECT_TRUE(traces(child));
                leafs(child, "nextButton");
            }
            EXPECT_TRUE(child.seesPicture(set.picture + set.characters.front()));
        });
    }
}

TEST(LearnToWrite, EveryShapeIsNamedAndCanBeTraced) {
    play::play([](Player& child) {
        child.opensGame("LearnToWrite");
        leafs(child, "shapes");
        // This is the order in which the game shows the shapes: nextCharacter has to lead from
        // each one to the next in the list.
        for (std::string shape : {"circle", "square", "triangle", "rectangle", "oval", "diamond", "star", "heart"}) {
            SCOPED_TRACE(shape);
            EXPECT_TRUE(child.seesPicture("print_shape_" + shape));
            EXPECT_TRUE(child.said("trace the " + shape));
            EXPECT_FALSE(scribblesOver(child, child.sees<TraceableSprite>()));
            EXPECT_TRUE(traces(child));
            leafs(child, "nextCharacter");
        }
    });
}

TEST(LearnToWrite, ButtonsChooseTheSetAndLeafBothWays) {
    play::play([](Player& child) {
        child.opensGame("LearnToWrite", "set_id=capital_alphabets");
        // Each button with the picture it must lead to, starting from the big A. Leafing back from
        // there wraps round to Z. A set's button starts the set at its beginning, even if it is
        // pressed again within that set: from small_b it goes back to small_a.
        const std::pair<const char*, const char*> presses[] = {
            {"previousCharacter", "capital_z"}, {"previousCharacter", "capital_y"}, {"small_alphabets", "small_a"},
            {"nextCharacter", "small_b"},       {"small_alphabets", "small_a"},     {"numbers", "digit_0"}};
        for (const auto& [button, picture] : presses) {
            leafs(child, button);
            EXPECT_TRUE(child.seesPicture(picture)) << button << " to " << picture;
        }
        child.takesPicture("digits");
        EXPECT_TRUE(child.seesPicture("button_press_numbers"));
        EXPECT_FALSE(child.seesPicture("button_press_small"));
        // The presses above, counted: small_alphabets twice and numbers once make 3 changes of
        // set, and there are 2 steps back and 1 forward. None of them finishes a quiz.
        EXPECT_EQ(child.reported("click", "QuizVariationChange"), 3);
        EXPECT_EQ(child.reported("click", "QuizPreviousObject"), 2);
        EXPECT_EQ(child.reported("click", "QuizNextObject"), 1);
        EXPECT_EQ(child.quizzesFinished(), 0);
    });
}

TEST(LearnToWrite, InAListTheChosenCharacterComesBeforeTheNextQuiz) {
    play::play([](Player& child) {
        // Another quiz is waiting in the list here. nextCharacter still leafs within the digits,
        // from 0 to 1, while nextButton goes on to the balloons; without such a list it leads to
        // the next character.
        child.opensGame("LearnToWrite", "q2={id=BalloonPopQuiz}");
        leafs(child, "numbers");
        EXPECT_TRUE(child.seesPicture("digit_0"));
        leafs(child, "nextCharacter");
        EXPECT_TRUE(child.seesPicture("digit_1"));
        leafs(child, "nextButton");
        EXPECT_TRUE(child.said("Pop"));
    });
}

TEST(LearnToWrite, ACharacterWithoutAModelIsNotOffered) {
    play::Tablet tablet;
    // A model without points counts as none, so b is left out in both directions: forward from a
    // comes c, and back from c comes a.
    tablet.replaces("json/tracing_data/print_capital_b.json", R"({"points": []})");
    tablet.play([](Player& child) {
        // Has to be said before the game is opened, as the message about the model is in the log
        // before any leafing.
        child.allowsMissing("print_capital_b.json");
        child.opensGame("LearnToWrite");
        EXPECT_THAT(child.log(), HasSubstr("no model path in json/tracing_data/print_capital_b.json"));
        leafs(child, "nextCharacter");
        EXPECT_TRUE(child.seesPicture("print_capital_c"));
        leafs(child, "previousCharacter");
        EXPECT_TRUE(child.seesPicture("print_capital_a"));
    });
}

TEST(LearnToWrite, OneSetNeedsNoButton) {
    play::Tablet tablet;
    // With a single set there is nothing to choose between, so its button must be absent, and
    // tracing must still lead to the scoreboard.
    tablet.replaces("json/quiz/LearnToWrite.json",
                    R"({"sets": [{"id": "numbers", "objectSrc": "realworld_set_tracing_digit_set1"}]})");
    tablet.play([](Player& child) {
        child.opensGame("LearnToWrite");
        EXPECT_FALSE(child.sees("numbers"));
        EXPECT_TRUE(traces(child));
        child.waitsForScoreboard();
    });
}

}  // namespace
}  // namespace WhApp::Writing
