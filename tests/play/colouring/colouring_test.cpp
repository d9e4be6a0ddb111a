/*
 * Plays the colouring games and checks how regions are filled, how a finished picture ends, and
 * what is stored and reported for the next visit. Two tests run for each game in the table, and
 * the rest look at what sets single games apart. Many stories replace a game's description with a
 * small one from `ballWith`, so that one property can be tested alone. Pictures are also checked
 * as data: the number of fill targets must match the white regions a finger can hit, because the
 * game ends when the targets are used up. A story can play twice on one tablet to see what was
 * remembered.
 */
#include "common/Utilities.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/SpriteFillUtils.h"
#include "controls/ui/DomUtils.h"
#include "kit/SavedPictures.h"
#include "quiz/colouring/ColouringQuiz.h"
#include "tests/play/Player.h"

#include <gmock/gmock.h>
#include <numbers>

using namespace WhApp;
using play::Player;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* Easel = "ColorTheObjects";
// This game is opened as ColorTheObjects, but its file, its stored keys and its reports use the
// longer name with Quiz at the end.
constexpr const char* EaselFile = "json/quiz/ColorTheObjectsQuiz.json";
constexpr const char* EaselTurn = "ColorTheObjectsQuiz_CurrentSetIndexKey";
constexpr const char* Book = "ColorTheObjectsAlphabetsQuiz";
constexpr const char* BookTurn = "ColorTheObjectsAlphabetsQuiz_CurrentSetIndexKey";
constexpr const char* Monster = "ColorTheObjectsQuizV2";
constexpr const char* MonsterTurn = "ColorTheObjectsQuizV2ObjectIndex";
// They are the same numbers as `colorCode` in the descriptions, so the two colours of `ballWith`
// are red and white.
constexpr int Red = 4, Blue = 2, White = 16;  // tags of colour buttons

// The drawing that waits to be coloured.
AttributeQuizBaseSprite* drawingOf(Player& child) {
    // Looked up anew at each call, because turning the page brings another drawing. Without a
    // drawing `at` throws, where an index would read beyond the list.
    return child.waitsFor<ColouringQuiz>()->solutionSprites.at(0);
}

std::string pageOf(Player& child) {
    return Utilities::getAbsFileName(drawingOf(child)->filePath);
}

Node* colorButton(Player& child, int tag) {
    for (Node* button : child.seesAll("menuItem"))
        if (button->tag() == tag) return button;
    // A missing colour ends in a failure that names its tag, so callers needn't check for null.
    child.fails("there is no colour " + std::to_string(tag));
}

// Up to the moment in which the ending begins.
void colours(Player& child) {
    // Stays with the drawing it began with, so the loop ends with this picture and doesn't go on
    // to colour the next. The reference keeps that drawing valid meanwhile.
    for (const Ref<AttributeQuizBaseSprite> drawing = drawingOf(child); drawing->isFillable;) child.makesRightMove();
}

// Keeps the order in which the reports came and passes over those without a picture's context, so
// a test can compare the whole course of a visit.
std::vector<std::string> contexts(const Player& child) {
    std::vector<std::string> all;
    for (const play::Report& report : child.reports()) {
        const auto context = report.parameters.find("context");
        if (context != report.parameters.end() && context->second.starts_with("coloring_image_"))
            all.push_back(context->second);
    }
    return all;
}

// One picture with two fill targets, and only red and white to colour it with.
std::string ballWith(const std::string& keys) {
    // The keys are put in after a comma, as the last members of the drawing. They must therefore
    // be valid JSON members, with no comma at the end.
    return R"({"sets": [{}], "objectsList": [{"imgSet": [{"type": "number"}, {"type": "number"},
        {"type": "quiz", "img": "common/colouring/pages/ball.png", "zIndex": 600, )" +
           keys + R"(}]}], "colorSets": [{"colorCode": 4, "src_img": "common/colouring/paint.png"},
        {"colorCode": 16, "src_img": "common/colouring/paint.png"}]})";
}

// --- all eight

struct Game {
    const char* name;
    const char* ownName;
    const char* turnKey;  // holds "1" after the first picture
    const char* reportedPicture;
    const char* lastWords;
    friend void PrintTo(const Game& game, std::ostream* out) { *out << game.name; }
};
constexpr Game Games[] = {
    {Easel, "ColorTheObjectsQuiz", EaselTurn, "fish", ""},
    {"ColorTheObjectsQuizV4", "ColorTheObjectsQuizV4", "ColorTheObjectsQuizV4_CurrentSetIndexKey", "duck", ""},
    {"ColorTheObjectsQuizV5", "ColorTheObjectsQuizV5", "ColorTheObjectsQuizV5_CurrentSetIndexKey", "bus", ""},
    {"ColorAndLearnWordsQuiz", "ColorAndLearnWordsQuiz", "ColorAndLearnWordsQuiz_CurrentSetIndexKey", "cat",
     "C A T cat"},
    {"ColorTheObjectsSpecificLetterQuiz", "ColorTheObjectsSpecificLetterQuiz",
     "ColorTheObjectsSpecificLetterQuiz_CurrentSetIndexKey", "apple", "A /a/ apple"},
    {Book, Book, BookTurn, "apple", "A /a/ apple"},
    {Monster, Monster, MonsterTurn, "0", ""},
    {"ColorTheObjectsQuizV3", "ColorTheObjectsQuizV3", nullptr, nullptr, ""}};

class Colouring : public testing::TestWithParam<Game> {};

TEST_P(Colouring, TheLastWhiteRegionEndsTheQuiz) {
    const Game game = GetParam();
    play::playOnBothFrames([&](Player& child) {
        auto* quiz = child.opensGame<ColouringQuiz>(game.name);
        EXPECT_TRUE(child.said("colour"));
        child.waits(1);
        child.takesPicture("empty");
        // The drawing's box is also sensitive outside its lines: a tap three points from its upper
        // left corner counts as one wrong attempt.
        const Rect drawing = drawingOf(child)->worldBox();
        child.taps(drawing.origin() + Point{3, drawing.height - 3});  // beside the lines
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.makesRightMove();
        EXPECT_TRUE(child.heardId("effect_water_drop"));

        const play::Nodes buttons = child.seesAll("menuItem");
        // Takes the next colour before each region and begins again after the last one. A game
        // without colour buttons is coloured with what it has.
        for (std::size_t i = 0; drawingOf(child)->isFillable; ++i) {
            if (!buttons.empty()) child.taps(child.middleOf(buttons[i % buttons.size()]) - Point{10, 0});
            child.makesRightMove();
        }
        child.waits(0.9f);
        child.takesPicture("coloured");
        child.waitsUntil([&] { return child.quizzesFinished() == 1; }, "for the end");
        child.takesPicture("the end");
        EXPECT_TRUE(child.said(game.lastWords)) << child.words();
        // Still the one mistake from the beginning, so neither the choice of colours nor the right
        // moves added another.
        EXPECT_EQ(quiz->wrongAttempts, 1);
        child.waitsForScoreboard();
        if (!game.turnKey) return;
        EXPECT_EQ(child.stored(game.turnKey), "1");
        const std::string context = std::string("coloring_image_") + game.reportedPicture;
        // The match is exact: a picture that is finished is reported once at its start and once
        // when complete, with nothing such as a skip between.
        EXPECT_THAT(contexts(child), ElementsAre(context + "_start", context + "_complete"));
    });
}

// Paints every white region that has room for a small fingertip, and answers how many those were.
int paintLargeRegions(Image* image, float pixelsPerPoint) {
    constexpr float Fingertip = 8;  // its radius in points
    // The edge of the fingertip as some sixty steps round its centre, counted in pixels. At two
    // pixels per point the circle has a radius of 16.
    std::vector<Coordinate> rim;
    for (float angle = 0; angle < 2 * std::numbers::pi_v<float>; angle += 0.1f)
        rim.push_back(
            {int(Fingertip * pixelsPerPoint * std::cos(angle)), int(Fingertip * pixelsPerPoint * std::sin(angle))});
    SpriteFillUtils filler(image);
    int count = 0;
    // Looking at each second pixel is enough, since a region that has room for the fingertip is
    // far wider than that.
    for (int y = 0; y < image->height(); y += 2) {
        for (int x = 0; x < image->width(); x += 2) {
            const auto isWhite = [&](Coordinate way) { return filler.isWhite({x + way.x, y + way.y}); };
            // A region counts if the centre and the whole rim are white. Filling it makes it red,
            // so the pixels that follow in the same region don't count it again.
            if (isWhite({}) && std::ranges::all_of(rim, isWhite)) count += filler.floodFill({x, y}, {255, 0, 0, 255});
        }
    }
    return count;
}

// With too many targets a picture can't be finished; with too few it ends while there is still white in it.
TEST_P(Colouring, EveryPictureHasATargetForEachRegionAndNoneTooSmallToHit) {
    play::play([](Player& child) {
        // The game is opened for its loader, which reads the description in the same way as in
        // play.
        const auto description =
            child.opensGame<ColouringQuiz>(GetParam().name)->loadQuizJson(GetParam().ownName, parseColorTheObjectJson);
        ASSERT_GE(description->objectsList.size(), 12u);
        for (const ColorTheObjectQuizSetSchema& picture : description->objectsList) {
            const std::string img = picture.drawing().img;
            // Some descriptions name a directory into which the picture's name is put, others give
            // the whole path with the picture.
            const std::string path =
                description->directory.empty() ? img : Utilities::format(description->directory, img);
            const Ref<Image> image = Image::fromFile(path);
            // The image is measured in pixels and the finger in points. An image 600 pixels wide
            // that is shown 300 points wide has two pixels per point.
            const float pixelsPerPoint = float(image->width()) / Utilities::getSpriteDimensions(path).width;
            const auto targets = std::ranges::count_if(picture.imgSet, &ColorTheObjectImageSetSchema::isFillMarker);
            EXPECT_EQ(paintLargeRegions(image, pixelsPerPoint), targets) << path;
            int white = 0;
            // Looks at the second byte of a pixel, its green. The red paint has 255 in the first
            // byte as white does, but 0 in the second, so what has been painted isn't counted.
            for (int i = 0; i < image->width() * image->height(); ++i) white += image->data()[4 * i + 1] == 255;
            constexpr float Specks = 6;  // square points, where lines meet
            // White that remains is made of regions too small for the fingertip. At two pixels per
            // point 23 such pixels make 5.75 square points and pass, while 24 make 6 and fail.
            EXPECT_LT(float(white) / (pixelsPerPoint * pixelsPerPoint), Specks) << path;
        }
    });
}
INSTANTIATE_TEST_SUITE_P(Games, Colouring, testing::ValuesIn(Games), testing::PrintToStringParamName());

// --- the easel

TEST(ColorTheObjects, SkippingBringsTheNextPictureLeavingTheSameAndTheColourStays) {
    play::Tablet tablet;
    // Turn 13 is the last picture. The next one is the first again, the fish, and that is reported
    // as a restart.
    tablet.stores(EaselTurn, "13");
    tablet.play([](Player& child) {
        child.opensGame(Easel);
        EXPECT_EQ(child.stored("ColorTheObjectsQuizActiveColor"), "FF0000");
        const auto start = Contains(testing::Pair("event", "colortheobjectsquiz_quizstart"));
        EXPECT_THAT(child.reports(), Contains(testing::Field(&play::Report::parameters, start)));
        child.taps(colorButton(child, Blue));
        EXPECT_TRUE(child.said("blue"));
        colours(child);
        child.taps("nextButton");  // in the middle of the ending: still one picture on
        child.waits(1);
        EXPECT_EQ(pageOf(child), "fish");
        EXPECT_EQ(child.reported("quizStart", "ColorTheObjectsQuiz_restart"), 1);
        EXPECT_EQ(child.reported("quizStart", "ColorTheObjectsQuiz_13"), 1);
        child.taps("nextButton");
        child.waits(1);
        child.taps("homeButton");
        child.waits(1);
        // The fish was skipped with the button and the house was left through the home button, and
        // the reports tell the two apart.
        EXPECT_THAT(contexts(child), testing::IsSupersetOf({"coloring_image_fish_skip", "coloring_image_house_exit"}));
    });
    // A second visit on the same tablet. The house wasn't finished, so it comes again, and the
    // blue from the first visit is still chosen.
    tablet.play([](Player& child) {
        child.opensGame(Easel);
        EXPECT_EQ(pageOf(child), "house");
        EXPECT_EQ(Utilities::color4bToHex(ColorPicker::getInstance()->getColor()), "4A8FE3");
    });
}

TEST(ColorTheObjects, OnlyWhiteThatBecomesColouredCounts) {
    play::Tablet tablet;
    tablet.replaces(EaselFile, ballWith(R"("word": "")"));
    tablet.play([](Player& child) {
        child.opensGame(Easel);
        AttributeQuizBaseSprite* ball = drawingOf(child);
        // The ball has two targets, so one region is 50 percent. White on white counts nothing,
        // and red on red isn't counted twice. White over red takes the region back to 0, and red
        // can then fill it again.
        const std::pair<int, unsigned> percentAfterTapWith[] = {
            {White, 0}, {Red, 50}, {Red, 50}, {White, 0}, {Red, 50}};
        for (const auto& [color, percent] : percentAfterTapWith) {
            child.taps(colorButton(child, color));
            child.taps(ball);
            EXPECT_EQ(ball->getFillPercentage(), percent);
        }
        // This description isn't full-bleed; a palette's only colour stands in its middle all the same.
        EXPECT_NEAR(child.middleOf(colorButton(child, Red)).y, child.middleOf(child.seesPicture("palette")).y, 1);
    });
}

TEST(ColorTheObjects, BothHandsColourAtOnce) {
    play::play([](Player& child) {
        child.opensGame(Easel);
        child.waits(1);
        AttributeQuizBaseSprite* drawing = drawingOf(child);
        const Image* image = drawing->getImageData();
        const float pixelsPerPoint = float(image->width()) / drawing->contentSize().width;
        const std::vector regions(drawing->fillTargets.begin(), drawing->fillTargets.begin() + 2);
        for (int hand = 0; hand < 2; ++hand) {
            // The rows of the image count from the top, but a node's points from its bottom. In an
            // image 600 pixels high, row 150 is 450 from the bottom, which is 225 points at two
            // pixels per point.
            const Point pixel{float(regions[hand].x), float(image->height() - regions[hand].y)};
            // Both fingers are down before the first one lifts, so the game has to keep a separate
            // touch for each hand.
            child.putsDown(drawing->toWorld(pixel / pixelsPerPoint), hand);
        }
        for (int hand = 0; hand < 2; ++hand) {
            child.lifts(hand);
            // White has 255 in its blue byte, so a smaller value shows that the region has taken
            // on colour.
            EXPECT_LT(image->pixel(regions[hand].x, regions[hand].y)[2], 255) << "hand " << hand;
        }
    });
}

TEST(ColorTheObjects, EachPictureHasItsEnding) {
    // For each ending: how long it takes, how far the ball has gone to the right by then, and how
    // many pictures of a kind it adds. A negative way goes to the left, and endings that add none
    // are checked for having no background.
    const struct {
        const char* type;
        float seconds;
        float movedRight;
        const char* decoration;
        int decorations;
    } endings[] = {{"bounce", 1, 80, "/background_", 0},         {"moveRight", 1, 504, "/background_", 0},
                   {"moveLeft", 1, -504, "/background_", 0},     {"backAndForthAnimation", 2.5f, 21, "/background_", 0},
                   {"flyCloud", 1, 0, "sky_cloud", 1},           {"seaAnimation", 2, 0, "background_water", 15},
                   {"spaceAnimation", 2.5f, 0, "night_star", 18}};
    for (const auto& ending : endings) {
        SCOPED_TRACE(ending.type);
        play::Tablet tablet(play::Wide);
        tablet.replaces(EaselFile, ballWith(R"("animationType": ")" + std::string(ending.type) + '"'));
        tablet.play([&](Player& child) {
            const Node* quiz = child.opensGame<ColouringQuiz>(Easel);
            const Node* ball = drawingOf(child);
            // Noted before the colouring, since the ending starts moving the ball as soon as the
            // last region is filled.
            const float x = ball->position().x;
            colours(child);
            const float start = child.seconds();
            child.waitsUntil([&] { return child.quizzesFinished() > 0; }, "for the end");
            child.takesPicture(ending.type);
            // The end may come up to 0.4 seconds after the ending's own time. A bounce of one
            // second has to be over between 1.0 and 1.4.
            EXPECT_NEAR(child.seconds() - start, ending.seconds + 0.2f, 0.2f);
            EXPECT_NEAR(ball->position().x - x, ending.movedRight, 10);
            const auto isDecoration = [&](Node* node) {
                return child.pictureOf(node).find(ending.decoration) != std::string::npos;
            };
            // Looks at the direct children of the quiz, which is where the endings put their
            // decorations.
            EXPECT_EQ(std::ranges::count_if(quiz->children(), isDecoration), ending.decorations);
        });
    }
}

TEST(ColorTheObjects, APictureTurnsRoundOrElseStarsFallOnIt) {
    // The type is compared with its exact spelling: `Rotate` with a capital isn't a turn, and like
    // other unknown types it brings the stars.
    for (const auto& [type, turns] :
         {std::pair{"rotate", true}, {"rotation", true}, {"Rotate", false}, {"celebration", false}, {"", false}}) {
        SCOPED_TRACE(type);
        play::Tablet tablet;
        tablet.replaces(EaselFile, ballWith(R"("animationType": ")" + std::string(type) + '"'));
        tablet.play([turns](Player& child) {
            child.opensGame(Easel);
            const Node* ball = drawingOf(child);
            colours(child);
            // Long enough for a turn to have passed 90 degrees, while the stars are still falling.
            child.waits(0.4f);
            EXPECT_EQ(ball->rotation() > 90, turns);
            // The falling stars are known by their gravity of -10, which keeps them apart from
            // other particles on the drawing.
            const auto isShower = [](Node* node) {
                const auto* stars = dynamic_cast<Particles*>(node);
                return stars && stars->settings.gravity.y == -10;
            };
            EXPECT_EQ(std::ranges::any_of(ball->children(), isShower), !turns);
        });
    }
}

TEST(ColorTheObjects, ADescriptionWithNothingToColourIsPassedOver) {
    // Three descriptions that can't be coloured, each with the reason that the log must give: an
    // empty list, a picture with a target but no drawing, and a drawing whose file doesn't exist.
    const std::pair<const char*, const char*> cases[] = {
        {"", "it has no pictures"},
        {R"({"imgSet": [{"type": "number"}]})", "has no drawing"},
        {R"({"imgSet": [{"type": "quiz", "img": "nothing"}]})", "nothing can't be read"}};
    for (const auto& [pictures, why] : cases) {
        play::Tablet tablet;
        tablet.replaces(EaselFile, R"({"sets": [{}], "objectsList": [)" + std::string(pictures) + "]}");
        tablet.play([why = why](Player& child) {
            // The missing picture is meant here, so it mustn't fail the story by itself.
            child.allowsMissing("nothing");
            // The link names two games. The easel has nothing to show, so the second must open
            // with its duck, and the easel must not count as a finished quiz.
            child.opens("appprotocol://page?id=PlayGroundPage&type=ColorTheObjects,ColorTheObjectsQuizV4");
            child.waitsForPicture("duck");
            EXPECT_THAT(child.log(), HasSubstr(why));
            EXPECT_EQ(child.quizzesFinished(), 0);
        });
    }
}

// --- words and letters

TEST(ColorAndLearnWords, APictureThatWasShrunkToTheCanvasStillMakesRoomForItsWord) {
    play::Tablet tablet;
    tablet.replaces("json/quiz/ColorAndLearnWordsQuiz.json",
                    R"({"sets": [{"isFullBleed": true}], "objectsList": [{"imgSet": [{"type": "number"},
                        {"type": "quiz", "img": "common/colouring/house.png", "zIndex": 600, "word": "Hut"}]}]})");
    // Makes the house larger than the canvas, so that the game has to shrink it before play.
    tablet.replaces("pictures/large_house.json",
                    R"({"common/colouring/house.png": {"size": 600, "draw": "outline svg house"}})");
    tablet.play([](Player& child) {
        child.opensGame("ColorAndLearnWordsQuiz");
        const Node* house = drawingOf(child);
        // One point is left for rounding.
        EXPECT_LE(house->worldBox().height, child.sees("canvas_sprite")->worldBox().height + 1);
        colours(child);
        child.waits(3);
        // The final height is the same for a drawing that had been shrunk before, so the ending
        // must reckon with the scale it already has.
        EXPECT_NEAR(house->worldBox().height, 128, 1);
        EXPECT_NEAR(child.middleOf(child.seesPicture("set28_u")).x, house->worldPosition().x, 1);
        // The letters stand 66 points apart with the middle one under the house, so the first of
        // three is 66 to the left. The capital of the word uses the picture of the small letter.
        EXPECT_NEAR(child.middleOf(child.seesPicture("set28_h")).x, house->worldPosition().x - 66, 1);
    });
}

TEST(ColouringLetters, ACapitalIsShownAndSpokenLikeASmallLetter) {
    for (const std::string game : {"ColorTheObjectsSpecificLetterQuiz", Book}) {
        SCOPED_TRACE(game);
        play::Tablet tablet;
        // The description has capitals in both the word and the letter. On the screen they stay,
        // next to the small letter, but the sounds are looked up with the small one.
        tablet.replaces("json/quiz/" + game + ".json",
                        ballWith(R"("word": "Ball", "alphabet": "B", "audioId": "english_ball")"));
        tablet.play([&game](Player& child) {
            child.opensGame(game);
            EXPECT_TRUE(child.seesText("Ball"));
            EXPECT_TRUE(child.seesText("Bb"));
            colours(child);
            child.waitsForWords("ball", 2);
            EXPECT_TRUE(child.heardId("alphabet_b"));
            EXPECT_TRUE(child.heardId("alphabet_phonic_b"));
        });
    }
}

TEST(ColouringBook, ALinkOpensItsPageAndTheButtonsTurnFromThere) {
    play::play([](Player& child) {
        child.opens(
            "appprotocol://page?id=PlayGroundPage&q1={id=ColorTheObjectsAlphabetsQuiz,set=1,loadFromUrl=true}"
            "&q2={id=BalloonPopQuiz}");
        child.waitsForPicture("butterfly");
        EXPECT_TRUE(child.seesText("Bb") && child.seesText("butterfly"));
        // Waits before and after the tap, so that the page has finished turning and the answer is
        // the new page.
        const auto turns = [&](const char* button) {
            child.waits(0.6f);
            child.tapsPicture(button);
            child.waits(0.6f);
            return pageOf(child);
        };
        EXPECT_EQ(turns("forward_button"), "cat");
        colours(child);  // the stored page is the next one now
        // Reloading follows the page that is shown and not the stored one, so the cat comes back,
        // and with no colour on it.
        EXPECT_EQ(turns("reload_icon"), "cat");
        EXPECT_EQ(drawingOf(child)->getFillPercentage(), 0u);
        colours(child);
        EXPECT_EQ(turns("backward_button"), "butterfly");
        EXPECT_EQ(turns("backward_button"), "apple");
        // Going back from the first page leads to the last.
        EXPECT_EQ(turns("backward_button"), "zebra");
        // One forward, one reload and three backward: each use of the buttons is reported as a
        // skip.
        EXPECT_EQ(child.reported("click", "quizSkip"), 5);
        child.makesRightMove();
        // The page is only begun, but going to the background must save it.
        child.goesToBackground();
        EXPECT_TRUE(files().exists(files().writable() + "CTOA_cached_images/zebra_user.png"));
    });
}

TEST(ColouringBook, AFinishedPictureStaysUntilANewOneIsFinished) {
    play::play([](Player& child) {
        // Opens the same page each time and paints one region, or with patience all of them. It
        // answers the content of the saved file after the game has been left.
        const auto paintsTheApple = [&](const char* crayon, bool isPatient) {
            child.opens(
                "appprotocol://page?id=PlayGroundPage&q1={id=ColorTheObjectsAlphabetsQuiz,set=0,loadFromUrl=true}");
            child.waitsForPicture("pages/apple");
            child.tapsPicture(crayon);
            child.makesRightMove();
            if (isPatient) colours(child);
            child.leaves();
            return files().read(SavedPictures(SavedPictures::AlphabetFolder).getUserImgFilePath("apple.png"));
        };
        const auto red = paintsTheApple("crayon_red", true);
        // The blue attempt was given up after one region, so the finished red apple must still be
        // in the file. The finished blue one then replaces it. The comparison is made inside
        // EXPECT_TRUE, so a failure doesn't print whole image files.
        EXPECT_TRUE(paintsTheApple("crayon_blue", false) == red);
        EXPECT_FALSE(paintsTheApple("crayon_blue", true) == red);
    });
}

TEST(ColouringBook, TheChosenCrayonSticksOutAndADragOnlyScrolls) {
    play::play([](Player& child) {
        constexpr const char* ColorKey = "ColorTheObjectsAlphabetsQuizActiveColor";
        child.opensGame(Book);
        const Node* green = child.seesPicture("crayon_green");
        const float x = green->worldPosition().x;
        child.tapsPicture("crayon_green");
        child.waits(0.5f);
        // The chosen crayon moves ten points to the left and goes back when another is chosen.
        // Scrolling is upright, so it doesn't disturb this measure.
        EXPECT_NEAR(green->worldPosition().x, x - 10, 0.1f);
        // The drags begin and end on the column of crayons. None of them may count as a tap, so
        // green must still be the stored colour afterwards.
        for (int drags = 0; drags < 3; ++drags) child.strokes({{x, 70}, {x, 230}});
        child.waits(2);
        EXPECT_EQ(child.stored(ColorKey), "63BF5B");
        child.tapsPicture("crayon_grey");
        child.waits(0.5f);
        EXPECT_EQ(child.stored(ColorKey), "B9B9C3");
        EXPECT_NEAR(green->worldPosition().x, x, 0.1f);
    });
}

// --- the monster and the fox

TEST(ColouringMonster, ItTakesTheCrayonsColourAndALinksPictureComesOnlyOnce) {
    const auto story = [](Player& child) {
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=ColorTheObjectsQuizV2,imgSetIndex=11}");
        child.waitsForPicture("queen");
        child.waits(1);
        // Blue isn't chosen yet, so its place is the resting place. The chosen red stands 18
        // points to the left of it.
        const float home = colorButton(child, Blue)->position().x;
        EXPECT_EQ(colorButton(child, Red)->position().x, home - 18);
        child.taps(child.middleOf(colorButton(child, Blue)) - Point{20, 0});
        // The monster takes on the colour gradually, so it is compared after more than a second.
        child.waits(1.1f);
        EXPECT_EQ(child.sees("objectOut")->color(), Utilities::parseHexColor(ColorPicker::BLUE));
        EXPECT_EQ(colorButton(child, Red)->position().x, home);

        child.taps("nextButton");
        // The queen was the last picture, so the cycle begins again with the robot. The link's
        // index has been used up and doesn't bring the queen back.
        child.waitsForPicture("robot");
        EXPECT_EQ(child.reported("quizStart", "ColorTheObjects_image_cycle_restarted"), 1);
        EXPECT_EQ(child.reported("CycleRestarted"), 1);
        // This game reports the number of the picture where others report its name.
        EXPECT_THAT(contexts(child), Contains("coloring_image_11_skip"));
        // The chosen colour lasts beyond the page: blue still sticks out on the new picture.
        EXPECT_EQ(colorButton(child, Blue)->position().x, home - 18);
    };
    // Played on the wide frame, because the monster isn't there on a narrow one.
    play::play(story, play::Wide);
}

TEST(ColouringMonster, TheFinishedPictureShrinksAndStaysInSight) {
    play::playOnBothFrames([](Player& child) {
        child.opensGame(Monster);
        const Node* drawing = drawingOf(child);
        colours(child);
        child.waits(2);
        child.takesPicture("put aside");
        EXPECT_LT(drawing->worldBox().width, 40);
        // The picture goes to the side, and its left edge must stay within the visible part on
        // both frames.
        EXPECT_GT(drawing->worldBox().minX(), Utilities::getVisibleOrigin().x);
    });
}

TEST(ColouringMonster, ANegativeIndexIsTheFirstPicture) {
    play::play([](Player& child) {
        child.opens("appprotocol://page?id=PlayGroundPage&q1={id=ColorTheObjectsQuizV2,imgSetIndex=-3}");
        child.waitsForPicture("robot");
        // The turn already points to the next picture although this one has just been opened, so
        // it is stored without waiting for the end.
        EXPECT_EQ(child.stored(MonsterTurn), "1");
    });
}

TEST(ColouringFriends, ANarrowScreenHasNoRoomForThem) {
    for (const auto& [game, friendOf] : {std::pair{Monster, "objectOut"}, {"ColorTheObjectsQuizV3", "foxSprite"}}) {
        const auto story = [game, friendOf](Player& child) {
            // The selector finds no node at all, so the friend isn't merely hidden or outside the
            // screen.
            EXPECT_FALSE(DomUtils::querySelector(child.opensGame<ColouringQuiz>(game), friendOf)) << game;
        };
        play::play(story, play::FourByThree);
    }
}

TEST(ColouringFox, ItJumpsWhenThePictureIsDone) {
    const auto story = [](Player& child) {
        child.opensGame("ColorTheObjectsQuizV3");
        // The colour that this game begins with, before anything has been chosen.
        EXPECT_EQ(Utilities::color4bToHex(ColorPicker::getInstance()->getColor()), "FFD600");
        const float y = child.sees("foxSprite")->position().y;
        colours(child);
        // A quarter of a second into the ending the fox is in the air, and it is looked up by the
        // picture it shows at that moment.
        child.waits(0.25f);
        EXPECT_GT(child.seesPicture("color_fox_3")->position().y, y + 10);
    };
    play::play(story, play::Wide);
}

}  // namespace
