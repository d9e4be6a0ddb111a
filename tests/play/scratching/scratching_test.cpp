// The three quizzes in which a picture is rubbed free.
#include "quiz/scratching/ScratchPad.h"
#include "quiz/scratching/ScratchToRevealQuiz.h"
#include "tests/play/Player.h"

namespace {

using namespace WhApp;
using engine::Node;
using engine::Point;
using engine::Rect;
using play::Player;

// Rows 30 apart under a brush 40 wide overlap by 10, so no dark strip stays between them; beyond
// 40 it would.
constexpr float Lines = 30;  // apart; the brush is 40 wide

// Black needn't be pure: the three channels together must stay below 60, and the alpha is left
// out.
bool isDark(Player& child, Point point) {
    const engine::Color4 color = child.colorAt(point);
    return color.r + color.g + color.b < 60;
}

// From the top down, without a finger coming down on a button.
void rubsRows(Player& child, float width, float top, float bottom) {
    child.putsDown({width / 2, top});
    // `bottom` gets a row too: 270 down to 120 makes six rows, 90 down to 30 three. The finger
    // stays down from row to row, so going back to the left rubs a slanting line as well.
    for (float y = top; y >= bottom; y -= Lines) {
        for (float x : {1.f, width - 1}) child.movesTo({x, y}, 0.2f);
    }
    child.lifts();
}

TEST(ScratchPad, TheCoverGoesUnderTheFingerAndThenAltogether) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<ScratchPad>("ScratchPad");
        EXPECT_TRUE(child.said("bring back the colours"));
        const float right = quiz->canvasSize.width;
        for (Point edge : {Point{3, 300}, Point{right - 3, 317}}) {
            EXPECT_TRUE(isDark(child, edge));
            child.taps(edge);
            child.waits(2);
            EXPECT_FALSE(isDark(child, edge));
            // The brush reaches 20 to either side of a tap. At 26 further in, x = 29 for the left
            // point, the cover must still be there: a tap frees a spot and not a strip.
            EXPECT_TRUE(isDark(child, edge + Point{edge.x < 50 ? 26.f : -26.f, 0}));
        }
        rubsRows(child, right, 270, 120);
        child.waits(0.2f);
        child.takesPicture("more than half");
        EXPECT_EQ(child.quizzesFinished(), 0);
        // Six rows mustn't finish it, three more must; the cover then goes altogether although the
        // part above the rows was hardly touched.
        rubsRows(child, right, 90, 30);
        EXPECT_EQ(child.quizzesFinished(), 1);
        EXPECT_FALSE(child.sees("cover"));
        child.takesPicture("free");
        child.waitsForScoreboard();
    });
}

TEST(ScratchPad, ThreeFingersCoverItAgainButWhatWasRubbedCounts) {
    play::play([](Player& child) {
        const float right = child.opensGame<ScratchPad>("ScratchPad")->canvasSize.width;
        rubsRows(child, right, 270, 120);
        child.tapsTogether({{100, 200}, {200, 200}, {300, 200}});
        child.waits(2);
        // This point lay on the first row and was free before the three fingers came; dark again,
        // it shows that the cover is back.
        EXPECT_TRUE(isDark(child, {10, 270}));
        // These are three rows, fewer than the six that don't finish a picture in the test above.
        // If the scoreboard comes all the same, the rows rubbed before the covering still count.
        rubsRows(child, right, 90, 30);
        child.waitsForScoreboard();
    });
}

TEST(ScratchPad, AllItsScenesOpenAndAnUnknownOneIsPassedOver) {
    play::Tablet tablet;
    tablet.play([](Player& child) {
        std::set<std::string> scenes;
        child.opensGame("ScratchPad");
        for (int i = 0; i < 5; ++i) {
            scenes.insert(child.sees<ScratchPad>()->getQuizSetId());
            rubsRows(child, child.sees<ScratchPad>()->canvasSize.width, 270, 90);
            child.takesPicture("a scene");
            child.taps(child.waitsFor("nextButton"));
            child.waits(1);
        }
        // A set keeps no doubles, so five ids from five rounds mean that no scene came twice.
        EXPECT_EQ(scenes.size(), 5u);
    });
    tablet.replaces("json/quiz/ScratchPadQuiz.json", R"({"sets": [{"objectSrc": "RealWorldScene_none"}]})");
    tablet.play([](Player& child) {
        child.waitsForHome();
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=ScratchPad}");
        child.waits(2);
        EXPECT_THAT(child.log(), testing::HasSubstr("no scene \"RealWorldScene_none\""));
        EXPECT_EQ(child.quizzesFinished(), 0);
    });
}

TEST(ScratchFunQuiz, TheAnimalInTheMiddleMakesItsSound) {
    for (const std::string set : {"farm", "jungle"}) {
        play::play([&set](Player& child) {
            // This quiz is opened under its own name but is a `ScratchPad` underneath, so the same
            // rows rub it free.
            const float right = child.opensGame<ScratchPad>("ScratchFunQuiz", "set_id=" + set)->canvasSize.width;
            child.taps("hintButton");
            child.waitsForWords("listen to the animal", 1);
            Node* animal = child.sees("#number");
            EXPECT_NEAR(animal->worldPosition().x, right / 2, 1);
            rubsRows(child, right, 270, 180);
            child.takesPicture("half free");
            rubsRows(child, right, 150, 30);
            const std::string picture = child.pictureOf(animal);
            // The sound's name is cut from the picture's path, between the last slash and the last
            // underscore: `a/cow_1.png` gives `cow` and so `sound_of_cow`. Without a slash `rfind`
            // gives `npos`, which plus 1 wraps to 0, and the cut starts at the front.
            const std::size_t start = picture.rfind('/') + 1;
            EXPECT_TRUE(child.heardId("sound_of_" + picture.substr(start, picture.rfind('_') - start)));
            child.waits(0.4f);
            EXPECT_NEAR(animal->parent()->scale(), 1.1f, 0.03f);
            child.waitsForScoreboard();
        });
    }
}

Node* hiddenPicture(Player& child) {
    // Looked up at each call, so it stays right after the next button has changed the picture. The
    // quiz must have a solution sprite by then, as `front` of an empty list is undefined.
    return child.waitsFor<ScratchToRevealQuiz>()->solutionSprites.front();
}

TEST(ScratchToRevealQuiz, EachThemeHasItsEnding) {
    struct Theme {
        std::string set;
        int place, item;  // of the set, and in it
        play::Texts sounds;
        std::string frame = {};
    };
    const Theme themes[] = {{"animal_scratch", 0, 0, {"sound_of_cow"}, "cow_4"},
                            {"vehicle_scratch_1", 1, 0, {"effect_car_honk"}},
                            {"solar_system", 2, 0, {"alphabet_object_sun"}},
                            {"solar_system", 2, 6, {"solar_system_planet_saturn"}},
                            {"number_name_scratch_2", 3, 3, {"number_4"}},
                            {"shape_name_scratch_v2", 4, 2, {"shape_triangle"}, "triangle_8"},
                            {"image_scratch_ping", 5, 0, {"effect_twinkle1"}},
                            {"image_scratch_ping", 5, 1, {"effect_twinkle1"}},
                            {"image_scratch_ping", 5, 2, {"effect_twinkle1"}},
                            {"animal_scratch_2", 6, 0, {"sound_of_lion"}},
                            {"vehicle_scratch_2", 7, 1, {"color_yellow", "english_bus"}},
                            {"dancers", 8, 0, {}, "penguin_4"},
                            {"singers", 9, 0, {"sound_of_hen"}, "notes_7"}};
    for (const Theme& theme : themes) {
        play::Tablet tablet;
        // Stored before the game opens, the index decides which item of the set comes up:
        // `STRQ_set_2_index` at 6 gives Saturn, at 0 the sun.
        tablet.stores("STRQ_set_" + std::to_string(theme.place) + "_index", std::to_string(theme.item));
        tablet.play([&theme](Player& child) {
            SCOPED_TRACE(theme.set);
            auto* quiz = child.opensGame<ScratchToRevealQuiz>("ScratchToRevealQuiz", "set_id=" + theme.set);
            EXPECT_TRUE(child.said("finger") || child.said("Rub"));
            if (theme.set == "number_name_scratch_2") {
                // Item 3 is the number 4, and on a clock face an hour is 30 degrees: 4 x 30 = 120.
                EXPECT_EQ(child.seesPicture("hour_hand")->rotation(), 120);
            }
            child.scribbles(hiddenPicture(child), 20);
            EXPECT_FALSE(child.sees("overlayCanvas"));
            if (!theme.frame.empty()) child.waitsForPicture(theme.frame);
            child.waitsUntil([&] { return child.quizzesFinished() == 1; }, "the end");
            child.takesPicture("free");
            for (const std::string& sound : theme.sounds) EXPECT_TRUE(child.heardId(sound)) << sound;
            // However many strokes the rubbing takes, it counts as one right answer and none
            // wrong.
            EXPECT_EQ(quiz->getCorrectAttempts(), 1);
            EXPECT_EQ(quiz->getWrongAttempts(), 0);
        });
    }
}

TEST(ScratchToRevealQuiz, APlanetStandsInTheMiddleOfEachScreen) {
    play::playOnBothFrames([](Player& child) {
        auto* quiz = child.opensGame<ScratchToRevealQuiz>("ScratchToRevealQuiz", "set_id=solar_system");
        EXPECT_NEAR(hiddenPicture(child)->worldPosition().x, quiz->canvas().center().x, 2);
    });
}

TEST(ScratchToRevealQuiz, AFingerThatComesFromBesideThePictureRubsToo) {
    play::play([](Player& child) {
        child.opensGame("ScratchToRevealQuiz", "set_id=shape_name_scratch_v2");
        const Rect box = hiddenPicture(child)->worldBox();
        // The strokes lie 20 apart, from 5 above the lower edge; a picture 200 high gets ten, at 5
        // to 185. Each starts and ends 20 outside the box, so the finger doesn't come down on the
        // picture itself.
        for (float y = box.minY() + 5; y < box.maxY(); y += 20) {
            child.strokes({{box.minX() - 20, y}, {box.maxX() + 20, y}}, 0.3f);
        }
        child.waitsForScoreboard();
    });
}

TEST(ScratchToRevealQuiz, SetsAndItemsTakeTurnsAndWhatWasLeftComesAgain) {
    play::Tablet tablet;
    tablet.replaces("json/quiz/ScratchToRevealQuiz.json", R"({"sets": [
        {"objectSrc": "realworld_set_scratch_dancer_set1"},
        {"objectSrc": "realworld_set_scratch_wild_set1", "includeObjectIds": ["scratch_wild_set1_lion"]}]})");
    tablet.play([](Player& child) {
        auto sees = [&child](std::string_view picture) { return child.shows(hiddenPicture(child), picture); };
        auto presses = [&child](std::string_view button) {
            child.taps(child.waitsFor(button));
            child.waits(1);
        };
        child.opensGame("ScratchToRevealQuiz");
        // The sets take turns: the penguin from the first, the lion from the second, then the
        // first set again with its next item, the rocket.
        for (std::string_view picture : {"penguin", "lion"}) {
            EXPECT_TRUE(sees(picture));
            presses("nextButton");
        }
        EXPECT_TRUE(sees("rocket"));
        presses("homeButton");
        EXPECT_EQ(child.stored("ScratchToRevealQuizCounter"), "3");
        child.opensGame("ScratchToRevealQuiz");
        // The rocket was left by the home button and so isn't done with. One press after the game
        // opens again it is back, as the index of its set still stands at 1.
        presses("nextButton");
        EXPECT_TRUE(sees("rocket"));
        EXPECT_EQ(child.stored("STRQ_setIndex"), "1");
        EXPECT_EQ(child.stored("STRQ_set_0_index"), "1");
        EXPECT_EQ(child.stored("ScratchToRevealQuizCounter"), "0");

        play::Texts contexts;
        // Each report is copied, as `[]` on its parameters may add a key. A report without a
        // context gives an empty text, which the superset below lets pass.
        for (play::Report report : child.reports()) contexts.push_back(report.parameters["context"]);
        EXPECT_THAT(contexts, testing::IsSupersetOf({"scratching_scratch_dancer_set1_penguin_start",
                                                     "scratching_scratch_wild_set1_lion_skip",
                                                     "scratching_scratch_dancer_set1_rocket_exit",
                                                     "ScratchToRevealQuiz_3", "ScratchToRevealQuiz_restart"}));
    });
}

}  // namespace
