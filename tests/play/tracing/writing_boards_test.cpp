// The letter-tracing quizzes with a crayon box, a blackboard, brushes, monsters and boards.
#include "controls/interactive/ColorPicker.h"
#include "tests/play/tracing/writing.h"

namespace WhApp::Writing {
namespace {

// Plays the letter-tracing quizzes V2 to V7, checking what is seen, heard and reported around the
// same core: a scribble is refused, then the character is traced and accepted. The numbers here
// are the tags by which crayon finds an item of the crayon box, and picks taps it. The active
// colour sits in the shared ColorPicker and outlives a quiz, so some tests set it beforehand to
// see whether the quiz keeps it. Report counts are compared exactly, so a report sent twice fails
// as surely as a lost one.
constexpr int Green = 0, Red = 4, Pink = 7, Yellow = 9, Olive = 11, Gold = ColorPicker::GoldTextureTag;

Color4 activeColor() {
    return ColorPicker::getInstance()->getColor();
}

// A scribble first, which lets the child go on.
void writes(Player& child) {
    child.waits(1);
    child.takesPicture("ready");
    // The scribble goes over the same character that is traced next, so a refused painting must
    // leave it open to another try.
    EXPECT_FALSE(scribblesOver(child, child.sees<TraceableSprite>()));
    EXPECT_TRUE(traces(child));
}

TEST(LearnToWriteV2, ALetterTurnsIntoItsThing) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV2");
        EXPECT_TRUE(child.said("trace the big A"));
        EXPECT_TRUE(child.shows(crayon(child, Olive), "crayon_white_selected"));
        picks(child, Gold);
        EXPECT_TRUE(child.shows(crayon(child, Gold), "crayon_gold_selected"));
        // Picking gold has to take the mark off the crayon chosen before; two covers would mean
        // that both look selected.
        EXPECT_EQ(child.seesPictures("crayon_cover_selected").size(), 1u);
        writes(child);
        EXPECT_TRUE(child.heardId("alphabet_a"));
        child.waitsForWords("apple");
        EXPECT_TRUE(child.seesPicture("things/apple"));
        // The thing replaces the letter, so no traceable sprite may be left by now.
        EXPECT_FALSE(child.sees<TraceableSprite>());
        child.takesPicture("the thing");
        child.waitsForScoreboard();
        EXPECT_EQ(reportedContext(child, "quizStart", "tracing_tracing_capital_set1_a_start"), 1);
        EXPECT_EQ(reportedContext(child, "quizComplete", "tracing_tracing_capital_set1_a_complete"), 1);
    });
}

TEST(LearnToWriteV2, TheLinkChoosesTheSetAndEachNewRoundIsReported) {
    play::play([](Player& child) {
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=LearnToWriteV2,set=2}");
        child.waitsForPicture("print_digit_0");
        // Stepping back from 0 to the end of the numbers isn't a new round; stepping forward from
        // there to 0 is. The three starts counted below are the opening and these two steps.
        leafs(child, "previousCharacter");
        EXPECT_EQ(child.reported("LearnToWrite", "LearnToWriteV2_numbers_cycle_restarted"), 0);
        leafs(child, "nextCharacter");
        EXPECT_EQ(child.reported("LearnToWrite", "LearnToWriteV2_numbers_cycle_restarted"), 1);
        EXPECT_EQ(child.reported("quizStart", "LearnToWriteV2_numbers"), 3);
        leafs(child, "shapes");
        EXPECT_EQ(child.reported("LearnToWrite", "QuizVariationChange"), 1);
        writes(child);
        EXPECT_TRUE(child.said("circle"));
        // A shape has no thing to turn into, so the quiz must finish soon after the name is
        // spoken.
        child.waitsUntil([&] { return child.quizzesFinished() == 1; }, "the end without a thing", 2);
    });
}

TEST(LearnToWriteV2, WithoutItsThingsALetterStillEnds) {
    play::Tablet tablet;
    // A lone brace isn't valid JSON, so the things can't be read. The child has to be told to
    // allow this before the game opens, and the letter must still lead to the scoreboard.
    tablet.replaces("json/objectMeta/tracing_interacting_objects_set1.json", "{");
    tablet.play([](Player& child) {
        child.allowsMissing("tracing_interacting_objects_set1");
        child.opensGame("LearnToWriteV2");
        EXPECT_TRUE(traces(child));
        child.waitsForScoreboard();
    });
}

TEST(LearnToWriteV3, SweetsJumpIntoTheMonstersMouth) {
    for (std::string set : {"capital_alphabets", "small_alphabets", "numbers", "shapes"}) {
        play::play([&set](Player& child) {
            child.opensGame("LearnToWriteV3", "set_id=" + set);
            EXPECT_TRUE(child.said("The monster is hungry"));
            // Pink isn't chosen at first and gives the resting height. The chosen crayon stands 8
            // higher: yellow to begin with, then pink, while yellow drops back.
            const float resting = crayon(child, Pink)->position().y;
            EXPECT_EQ(crayon(child, Yellow)->position().y, resting + 8);
            picks(child, Pink);
            EXPECT_EQ(crayon(child, Pink)->position().y, resting + 8);
            EXPECT_EQ(crayon(child, Yellow)->position().y, resting);
            writes(child);
            child.waits(0.8f);
            // The sweets are collected while they can be seen and measured once eaten, so their
            // nodes must outlive the jump. By then each must be within 10 of the monster's middle.
            const play::Nodes sweets = child.seesPictures("_candy_");
            ASSERT_GE(sweets.size(), 3u);
            child.takesPicture("sweets");
            child.waitsForSound("voice_paper_crumbled");
            child.takesPicture("eaten");
            const Rect monster = child.sees("game_character_monster")->worldBox();
            for (Node* sweet : sweets) EXPECT_NEAR(sweet->worldPosition().x, monster.midX(), 10);
            child.waitsForScoreboard();
        });
    }
}

TEST(LearnToWriteV3, AShortSetDoesNotCutOffTheAlphabet) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV3");
        // l is the twelfth letter, so if the four sets take turns, 4 * 12 skips are enough to
        // reach it. The loop stops as soon as it is seen.
        for (int play = 0; play < 4 * 12 && !child.seesPicture("print_capital_l"); ++play) {
            child.taps(child.waitsFor("nextButton"));
            child.waits(0.5f);
        }
        EXPECT_TRUE(child.seesPicture("print_capital_l"));
    });
}

TEST(LearnToWriteV4, AHandShowsTheWayAndABrushPaintsIt) {
    play::play([](Player& child) {
        ColorPicker::getInstance()->setColor(Color3::Blue);
        child.opensGame("LearnToWriteV4");
        EXPECT_TRUE(child.seesPicture("hand_1"));
        // The blue brought along isn't kept: this quiz starts with yellow. Gold picked inside it,
        // however, survives the change to the cursive set.
        EXPECT_EQ(activeColor(), Color4(Color3::Yellow));
        EXPECT_TRUE(child.shows(crayon(child, Yellow), "selected_highlight"));
        picks(child, Gold);
        // Gold has no highlight, so its being chosen shows only in its place, 15 to the right of
        // yellow.
        EXPECT_FALSE(child.sees("crayonSelectedHighlight"));
        EXPECT_EQ(crayon(child, Gold)->position().x, crayon(child, Yellow)->position().x + 15);
        leafs(child, "cursive_alphabets");
        EXPECT_EQ(activeColor(), ColorPicker::GoldTexture);
        writes(child);
        EXPECT_TRUE(child.heardId("alphabet_a"));
        child.waitsForSound("sparkle");
        child.takesPicture("gold");
        child.waitsForScoreboard();
        EXPECT_EQ(reportedContext(child, "quizStart", "LearnToWriteV4_cursive_alphabets"), 1);
        EXPECT_EQ(reportedContext(child, "quizStart", "tracing_image_tracing_cursive_set1_a_start"), 1);
        EXPECT_EQ(reportedContext(child, "quizComplete", "tracing_image_tracing_cursive_set1_a_complete"), 1);
    });
}

TEST(LearnToWriteV4, EveryCharacterSaysItsNameWhenItIsWritten) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV4");
        const std::pair<const char*, const char*> names[] = {{"capital_alphabets", "alphabet_a"},
                                                             {"small_alphabets", "alphabet_a"},
                                                             {"numbers", "number_0"},
                                                             {"shapes", "shape_circle"}};
        // All four sets are visited in one play through their buttons, which also tries changing
        // the set after a character has been written.
        for (const auto& [set, name] : names) {
            leafs(child, set);
            EXPECT_TRUE(traces(child));
            EXPECT_TRUE(child.heardId(name)) << set;
            leafs(child, "nextButton");
        }
    });
}

TEST(LearnToWriteV5, TheSwitchBringsAMonsterThatLaughsUnderTheFinger) {
    // Both plays share this tablet, so the monster switched on in the first is still there when
    // the second opens the numbers, without touching the switch.
    play::Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame("LearnToWriteV5", "set_id=capital_alphabets");
        EXPECT_EQ(child.sees("DummyDollCrayon")->color(), Color3::Red);
        picks(child, Green);
        EXPECT_EQ(child.sees("DummyDollCrayon")->color(), activeColor().rgb());
        child.waits(1);
        child.takesPicture("board");
        child.tapsPicture("monster_off");
        EXPECT_EQ(child.stored("tracing_monster_enabled"), "true");
        EXPECT_FALSE(child.sees("DummyDollCrayon"));
        // The finger goes down and stays there: the laugh must last while it touches the tummy and
        // stop when it lifts. writes then traces the letter from its beginning.
        child.putsDown(strokesOf(child).front().front());
        child.waits(0.5f);
        EXPECT_TRUE(child.isPlaying("monster_laughing"));
        child.takesPicture("tickled");
        child.lifts();
        EXPECT_FALSE(child.isPlaying("monster_laughing"));
        writes(child);
        child.waitsForScoreboard();
        EXPECT_EQ(reportedContext(child, "quizComplete", "LearnToWriteV5_tracing_tummy_capital_set1_a_complete"), 1);
    });
    tablet.play([](Player& child) {
        child.opensGame("LearnToWriteV5", "set_id=numbers");
        child.putsDown(strokesOf(child).front().front());
        EXPECT_TRUE(child.isPlaying("monster_laughing"));
        child.leaves();
    });
}

TEST(LearnToWriteV5, AfterTheMonstersOwnSetItStaysForTheNext) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV5", "set_id=shape_2");
        EXPECT_TRUE(child.sees("monster_base_sprite"));
        // This set comes with the monster and offers no switch. Opening the numbers next, in the
        // same play, keeps the monster and shows the switch as on.
        EXPECT_FALSE(child.seesPicture("toggle_buttons"));
        writes(child);
        child.waitsForScoreboard();
        child.opensGame("LearnToWriteV5", "set_id=numbers");
        EXPECT_TRUE(child.sees("monster_base_sprite"));
        EXPECT_TRUE(child.seesPicture("monster_on"));
    });
}

TEST(LearnToWriteV5, EverySmallCharacterCanBeTraced) {
    for (const auto& [set, count] : {std::pair{"capital_alphabets", 26}, {"numbers", 11}, {"shape_1", 8}}) {
        play::play([set, count](Player& child) {
            // The quiz is opened anew for each character and counts on every opening to bring the
            // next one. If the turn didn't move on, the first would be traced again and again.
            for (int i = 0; i < count; ++i) {
                child.opensGame("LearnToWriteV5", std::string("set_id=") + set);
                EXPECT_TRUE(traces(child)) << set << ' ' << i;
                child.leaves();
            }
        });
    }
}

TEST(LearnToWriteV6, TheBlobWatchesAndJumps) {
    play::play([](Player& child) {
        ColorPicker::getInstance()->setColor(Color3::Yellow);
        child.opensGame("LearnToWriteV6");
        EXPECT_EQ(activeColor(), Color4(Color3::Red));
        // The chosen crayon sticks out to the left here: red, which replaced the yellow brought
        // along, is 14 further left than green.
        EXPECT_EQ(crayon(child, Red)->position().x, crayon(child, Green)->position().x - 14);
        EXPECT_EQ(child.seesPictures("gear.png").size(), 4u);
        picks(child, Pink);
        EXPECT_TRUE(child.said("pink"));
        // Touching the first point of the path makes the blob look to the side, and lifting the
        // finger makes it face the front again. This lone touch mustn't hinder the writing that
        // follows.
        child.putsDown(strokesOf(child).front().front());
        child.waitsForPicture("character_idle_side", 1);
        child.lifts();
        child.waitsForPicture("character_idle_front", 1);
        writes(child);
        EXPECT_FALSE(child.heardId("alphabet_a"));  // its thing will say it
        child.waitsForWords("apple");
        EXPECT_TRUE(child.seesPicture("character_jump"));
        child.takesPicture("joy");
        child.waitsForScoreboard();
        EXPECT_EQ(reportedContext(child, "quizComplete", "tracing_image_tracing_capital_set1_a_complete"), 1);
    });
}

TEST(LearnToWriteV6, ANumberSaysItsName) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV6");
        leafs(child, "numbers");
        EXPECT_EQ(child.reported("click", "LearnToWrite_NumbersTabSelection"), 1);
        EXPECT_TRUE(child.said("trace the number"));
        writes(child);
        // Unlike the letter above, which leaves its name to its thing, a number says it as soon as
        // it is written.
        EXPECT_TRUE(child.heardId("number_0"));
        child.waitsForScoreboard();
    });
}

TEST(LearnToWriteV6, ASetCanDoWithoutBoardAndButtons) {
    play::Tablet tablet;
    // The key on the first set takes away both the set buttons and the board with its gears, even
    // though there is a second set to choose.
    tablet.replaces("json/quiz/LearnToWriteV6.json", R"({"sets": [
        {"id": "english", "objectSrc": "realworld_set_tracing_small_set1", "customKey2": "no_set_selection_bar"},
        {"id": "numbers", "objectSrc": "realworld_set_tracing_digit_set1"}]})");
    tablet.play([](Player& child) {
        child.opensGame("LearnToWriteV6");
        EXPECT_FALSE(child.sees("numbers"));
        EXPECT_FALSE(child.seesPicture("gear.png"));
        EXPECT_TRUE(traces(child));
    });
}

TEST(LearnToWriteV6, AHindiSetIsRedrawnWithFinerDots) {
    play::Tablet tablet;
    // The objects are the ordinary small letters, so it is the id "hindi" that makes the
    // difference. The brush scale stays 1 while tracing and becomes 0.7 once the character is
    // accepted; the sprite is read after that, so it must still exist.
    tablet.replaces("json/quiz/LearnToWriteV6.json", R"({"sets": [
        {"id": "hindi", "objectSrc": "realworld_set_tracing_small_set1"}]})");
    tablet.play([](Player& child) {
        child.opensGame("LearnToWriteV6");
        const TraceableSprite* character = child.sees<TraceableSprite>();
        EXPECT_EQ(character->brushScale, 1);
        EXPECT_TRUE(traces(child));
        EXPECT_EQ(character->brushScale, 0.7f);
    });
}

TEST(LearnToWriteV7, ACapitalTurnsIntoItsThingAndASkipIsReported) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV7");
        leafs(child, "nextCharacter");
        EXPECT_EQ(reportedContext(child, "quizStart", "tracing_image_tracing_capital_set1_b_start"), 1);
        // Stepping on to b with the arrow starts it, and leaving it unwritten with the next button
        // reports a skip under its own name.
        leafs(child, "nextButton");
        EXPECT_EQ(reportedContext(child, "quizSkip", "tracing_image_tracing_capital_set1_b_skip"), 1);
        writes(child);
        child.waits(2.5f);
        // The thing takes a while to come, hence the wait; by then the letter must have gone.
        EXPECT_TRUE(child.sees("animObject"));
        EXPECT_FALSE(child.sees<TraceableSprite>());
        child.waitsForScoreboard();
    });
}

TEST(LearnToWriteV7, LabelledButtonsAndArrowsLeadToACursiveLetter) {
    play::play([](Player& child) {
        child.opensGame("LearnToWriteV7");
        EXPECT_TRUE(child.seesText("ABC"));
        EXPECT_FALSE(child.sees("hintButton"));
        child.waits(1);
        child.takesPicture("capitals");
        leafs(child, "cursive_alphabets");
        leafs(child, "previousCharacter");
        EXPECT_TRUE(child.seesPicture("cursive_z"));
        picks(child, Green);
        writes(child);
        EXPECT_TRUE(child.heardId("alphabet_z"));
        child.takesPicture("cursive");
        child.waitsForScoreboard();
        EXPECT_EQ(child.reported("click", "QuizVariationChange"), 1);
        // Two characters of the cursive set have been brought, first a and then z by stepping back
        // past the beginning, but the set was changed just once.
        EXPECT_EQ(child.reported("LearnToWrite", "LearnToWriteV7_cursive_alphabets"), 2);
    });
}

}  // namespace
}  // namespace WhApp::Writing
