/*
 * Plays the colouring pages, the letter grid and the octopus's shadow game through a simulated
 * child who taps, drags, waits and looks at what is on screen. Colouring is judged by pixels:
 * findsPatch reads the sprite's texture back, looks for a plain spot of one colour and returns it
 * as a point that can be tapped, so the tests need no coordinates of regions. Page changes are
 * checked by the ending of the page's name. Tests that need stored data or replaced lists to hold
 * across sessions share one Tablet between them. Waits matter throughout, since pages, sounds and
 * animations follow a tap with a delay.
 */
#include "activities/colouring_book/ColouringBook.h"
#include "activities/kit/FramedPageLayer.h"
#include "platform/AdsManager.h"
#include "tests/play/Player.h"

#include <set>

using namespace engine;
using namespace play;

namespace {

constexpr const char* Selection = "ColoringSelectionActivityLayer";
constexpr const char* Page = "ColoringActivityLayer";
constexpr const char* Letters = "ColorBookSelectionLayer";
constexpr const char* Octopus = "OctopusSMActivityLayer";
constexpr const char* ImageList = "json/activities/coloring_activity/coloring_images.json";
// Patches are compared with these for exact equality, alpha included, so a pencil whose colour
// differs by a single step would not be found. Red is the same value as the colorHash E84C4C in
// the replaced pencil list further down.
constexpr Color4 White{255, 255, 255, 255}, Blue{0x4A, 0x8F, 0xE3, 255}, Red{0xE8, 0x4C, 0x4C, 255};

// The half second lets a page change or a pencil's movement settle, so callers can look at the
// result straight away.
void presses(Player& child, std::string_view picture) {
    child.tapsPicture(picture);
    child.waits(0.5f);
}

// Only the end is compared, so whatever stands in front of the parameters doesn't matter, but the
// last parameter has to be given whole.
bool isOn(const Player& child, std::string_view ending) {
    return child.page().ends_with(ending);
}

Color4 colourOf(const Image* image, int x, int y) {
    // findsPatch probes past the edges; such points get a default colour instead of a read outside
    // the pixel data.
    if (!image->contains(x, y)) return {};
    const std::uint8_t* pixel = image->pixel(x, y);
    return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

// Reads the texture as it is now, paint included. It is a snapshot, so it has to be taken again
// after each tap.
Ref<Image> pictureSeen(Player& child) {
    return static_cast<Sprite*>(child.waitsFor("colouringSprite"))->texture()->toImage();
}

// Where a fingertip finds nothing but this colour.
std::optional<Point> findsPatch(Player& child, Color4 colour) {
    const Ref<Image> image = pictureSeen(child);
    const Rect box = child.sees("colouringSprite")->worldBox();
    // Picture pixels per world point, taken from the width and used for both directions, so the
    // sprite must not be stretched. A picture 1000 pixels wide shown 500 points wide gives 2, and
    // the reach below becomes 8 pixels to each side.
    const float pixelsPerPoint = float(image->width()) / box.width;
    const int reach = int(4 * pixelsPerPoint);
    // Rows are searched from the top and every third pixel is tried as a centre. The first hit
    // wins, so an unchanged picture gives the same point again.
    for (int y = 0; y < image->height(); y += 3) {
        for (int x = 0; x < image->width(); x += 3) {
            bool isPlain = true;
            // Tests a cross, not a full square: a line that crosses only the diagonals goes
            // unnoticed. The arms keep the tap away from outlines and from thin slivers of colour.
            for (int way = -reach; isPlain && way <= reach; ++way)
                isPlain = colourOf(image, x + way, y) == colour && colourOf(image, x, y + way) == colour;
            // Image rows count downwards and world points upwards, hence the subtraction. With a
            // box at y 100 that is 300 high and 2 pixels per point, row 40 becomes 100 + 300 - 20
            // = 380.
            if (isPlain)
                return Point{box.x + float(x) / pixelsPerPoint, box.y + box.height - float(y) / pixelsPerPoint};
        }
    }
    return {};
}

// Uses whichever pencil is in hand. The painted region is no longer white, so the next call moves
// on to another one. With no white patch left, value() throws and the test fails there.
void coloursOneRegion(Player& child) {
    child.taps(findsPatch(child, White).value());
}

TEST(ColouringBook, AChosenPictureIsColouredToItsEndAndShowsInTheGrid) {
    play::play([](Player& child) {
        child.opensGame(Selection);
        EXPECT_EQ(child.reported("ActivityStart", "ColoringSelectionActivityLayerStart"), 1);
        EXPECT_NE(child.allWords().find("Which picture"), std::string::npos);
        presses(child, "pages/fish");
        EXPECT_TRUE(isOn(child, "imageId=fish"));

        // Kept for the whole test: this region turns blue, then red, and is tapped once more after
        // the end.
        const Point first = findsPatch(child, White).value();
        child.taps(first);
        EXPECT_TRUE(child.heardId("effect_water_drop"));
        EXPECT_TRUE(findsPatch(child, Blue));  // the fifth pencil is ready
        presses(child, "pencil_red");
        // The pencil in hand is told from the others by sticking out further to the left.
        EXPECT_LT(child.seesPicture("pencil_red")->worldBox().x, child.seesPicture("pencil_blue")->worldBox().x);
        child.taps(first);  // painting over doesn't count
        // The first region was the only blue one, so no blue may be left after red has gone over
        // it.
        EXPECT_FALSE(findsPatch(child, Blue));
        // Seven more regions make eight with the first. The applause is checked before each one,
        // so an end that came early, for instance because the red repaint was counted, would show
        // on a later pass.
        for (const char* pencil : {"orange", "yellow", "green", "blue", "purple", "orange", "yellow"}) {
            EXPECT_FALSE(child.isPlaying("effect_clap"));
            presses(child, std::string("pencil_") + pencil);
            coloursOneRegion(child);
        }
        EXPECT_TRUE(child.heardId("effect_clap"));
        child.takesPicture("finished");
        // Yellow is in hand now and the first region is the only red one. If a finished picture
        // still took paint, the red would be gone.
        child.taps(first);
        EXPECT_TRUE(findsPatch(child, Red));
        // Nothing is tapped here: the next picture has to come by itself after the applause.
        child.waits(3.2f);
        EXPECT_TRUE(isOn(child, "imageId=butterfly"));

        presses(child, "menu_icon");
        EXPECT_TRUE(child.seesPicture("cached_images/fish_user.png"));
        EXPECT_TRUE(child.seesPicture("pages/butterfly"));  // untouched, so not saved
        child.takesPicture("the fish is coloured");
        child.leaves();
    });
}

// Holds the image list against the pictures themselves: the stated number of regions must be just
// what can be found in white, and the list's order must agree with the chain of nextId, because
// each page is coloured with the count of the entry at that place.
TEST(ColouringBook, EveryPictureEndsWithItsLastWhiteRegionAndLeadsToTheNext) {
    play::play([](Player& child) {
        child.opensGame(Page, "imageId=nobody");  // the first
        const auto images = WhApp::ActivityCommon::ColouringBook::readImages(ImageList);
        for (const auto& image : images) {
            // A count that is too high throws inside coloursOneRegion, and one that is too low
            // leaves white behind for the next check.
            for (int i = 0; i < image.totalEmptyBuckets; ++i) coloursOneRegion(child);
            EXPECT_FALSE(findsPatch(child, White)) << image.id;
            child.waitsUntil([&] { return isOn(child, "imageId=" + image.nextId); }, "for the next picture", 4);
            child.waits(0.1f);
        }
        // The last picture's nextId leads back to the first, so the chain is a ring.
        EXPECT_TRUE(isOn(child, "imageId=" + images.front().id));
    });
}

TEST(ColouringBook, APictureThatWasHalfColouredIsFinishedOnAnotherDay) {
    play::play([](Player& child) {
        child.opensGame(Page, "imageId=fish");
        coloursOneRegion(child);
        child.leaves();
        child.opensGame(Page, "imageId=fish");
        // Runs on what is seen and not on a count. The region from the first visit must still be
        // included in the tally, or the applause would be missing when the white runs out.
        while (findsPatch(child, White)) {
            EXPECT_FALSE(child.heardId("effect_clap"));
            coloursOneRegion(child);
        }
        EXPECT_TRUE(child.heardId("effect_clap"));
    });
}

// Both sessions run on the same tablet, so the second finds what the first one stored before the
// app was killed.
TEST(ColouringBook, ThePictureSurvivesAKillAndTheToolsTakeColourAway) {
    Tablet tablet;
    tablet.play([](Player& child) {
        child.opensGame(Page, "imageId=car");
        coloursOneRegion(child);
        // The order matters: going to the background is the moment of saving, and the kill leaves
        // no later chance for it.
        child.goesToBackground();
        child.killsTheApp();
    });
    tablet.play([](Player& child) {
        child.opensGame(Page, "imageId=car");
        presses(child, "eraser");
        child.taps(findsPatch(child, Blue).value());
        EXPECT_FALSE(findsPatch(child, Blue));
        child.goesToBackground();  // the break stores what is seen
        // Reloading has to bring the blue back even though the picture has just been stored
        // without it.
        presses(child, "reload_icon");
        EXPECT_TRUE(findsPatch(child, Blue));

        presses(child, "forward_button");
        EXPECT_TRUE(isOn(child, "imageId=cat"));
        presses(child, "backward_button");
        // The blue must also outlast the trip to the cat and back, or the erased picture from the
        // break would return here.
        EXPECT_TRUE(findsPatch(child, Blue));
        child.taps("homeButtonSp");
        child.waits(0.5f);
        EXPECT_TRUE(isOn(child, "id=Tallycove"));
    });
}

// Two fingers are at work. The resting region is blue before the hand comes down with red in use,
// then another finger paints a white region red. If lifting the hand counted as a tap, it would
// turn the blue region red.
TEST(ColouringBook, AHandThatRestedOnThePictureColoursNothingWhenItLifts) {
    play::play([](Player& child) {
        child.opensGame(Page, "imageId=fish");
        const Point resting = findsPatch(child, White).value();
        child.taps(resting);
        presses(child, "pencil_red");
        child.putsDown(resting, 1);
        coloursOneRegion(child);
        child.lifts(1);
        EXPECT_TRUE(findsPatch(child, Red));
        EXPECT_TRUE(findsPatch(child, Blue)) << "the region under the hand";
    });
}

TEST(ColouringBook, WithoutACountNothingEndsAndASinglePencilIsReady) {
    Tablet tablet;
    // The entry has no totalEmptyBuckets and no nextId. A missing count must not be taken for a
    // picture with nothing left to colour, which would bring applause at the first tap.
    tablet.replaces(ImageList, R"({"images": [{"id": "cat", "imageUri": "common/colouring/pages/cat.png"}]})");
    tablet.replaces(
        "json/activities/coloring_activity/color_list.json",
        R"({"colors": [{"imageUri": "activities/coloring_activity/pencil_red.png", "colorHash": "E84C4C"}]})");
    tablet.play([](Player& child) {
        child.opensGame(Page, "imageId=cat");
        // A point at the sprite's own corner, converted to world coordinates for the tap.
        child.taps(child.sees("colouringSprite")->toWorld({1, 1}));
        EXPECT_FALSE(child.heardId("effect_clap"));
        coloursOneRegion(child);
        // No pencil was pressed, so red can only come from the single pencil being chosen from the
        // start. With the full list it is the fifth, which a list of one doesn't have.
        EXPECT_TRUE(findsPatch(child, Red));
    });
}

TEST(ColourBookLetters, ALetterFurtherDownOpensItsPageOfTheQuizAndBackLeadsHome) {
    play::play([](Player& child) {
        child.opensGame(Letters);
        const Point middle = stage().visibleSize().center();
        EXPECT_FALSE(child.seesPicture("pages/mushroom"));
        // Moves 190 points upwards, from below the middle to above it, and names the end twice.
        child.strokes({middle - Point{0, 100}, middle + Point{0, 90}, middle + Point{0, 90}}, 2);
        child.waits(1);
        EXPECT_TRUE(isOn(child, Letters));  // scrolling chooses nothing
        presses(child, "pages/kite");
        EXPECT_TRUE(isOn(child, "set=10,loadFromUrl=true}"));
        child.waitsForPicture("pages/kite");
        child.leaves();
    });
}

// The two books keep their pictures apart, one under cached_images and the other under
// CTOA_cached_images. The cat coloured in one has to stay a plain page in the other's grid, while
// the apple shows its thumbnail after a single right move.
TEST(ColourBookLetters, ShowsWhatWasColouredInItsQuizAndNotTheOtherBooksColouring) {
    play::play([](Player& child) {
        child.opensGame(Page, "imageId=cat");
        coloursOneRegion(child);
        child.leaves();

        child.opensGame(Letters);
        child.waits(1);
        child.tapsPicture("pages/apple");
        child.waits(1);
        child.makesRightMove();
        child.leaves();

        child.opensGame(Letters);
        EXPECT_TRUE(child.seesPicture("CTOA_cached_images/apple_thumbnail.png"));
        EXPECT_TRUE(child.seesPicture("pages/cat"));
        child.takesPicture("a coloured apple");
    });
}

// --- what the four pages share

TEST(FramedPages, ReportTheirVisitCountAsAScreenAndStayWhileAnAdIsRetried) {
    // Each layer with the context it reports. The two selection pages share one context, so that
    // name alone doesn't tell them apart.
    const std::pair<std::string, std::string> pages[] = {{Page, "coloring_activity"},
                                                         {Selection, "coloring_selection_activity"},
                                                         {Letters, "coloring_selection_activity"},
                                                         {Octopus, "OctopusSM_activity"}};
    for (const auto& page : pages) {
        SCOPED_TRACE(page.first);
        play::play([&page](Player& child) {
            const auto& [name, context] = page;
            const auto timesReported = [&child](std::string_view type, const std::string& inContext) {
                return std::ranges::count_if(child.reports(), [&](Report report) {
                    // The report is taken by value, so a lookup with square brackets works on a
                    // copy.
                    return report.type == type && report.parameters["context"] == inContext;
                });
            };
            auto* layer = child.opensGame<WhApp::ActivityCommon::FramedPageLayer>(name);
            EXPECT_EQ(layer->getAdId(), "WHAdId_" + name + "_Top");
            EXPECT_EQ(child.reported("ActivityStart", name + "Start"), 1);
            EXPECT_EQ(timesReported("ActivityStart", context + "_start"), 1);
            // Written after the page has opened, so the count must be read later, when the screen
            // is reported, and raised from 41 to 42 then.
            child.stores("UserScreenCounter", "41");
            child.waits(9);
            EXPECT_EQ(child.stored("UserScreenCounter"), "42");

            // The retry has to come first, because the second pass leaves the page. It also puts
            // the shared flag back to false before the next page is opened.
            for (const bool isRetrying : {true, false}) {
                WhApp::AdsManager::getInstance()->setRetryFlag(isRetrying);
                child.taps("homeButtonSp");
                child.waits(0.5f);
                EXPECT_EQ(isOn(child, "id=Tallycove"), !isRetrying);
                // A refused exit must not be reported as a quit; only the tap that really leaves
                // adds one.
                EXPECT_EQ(timesReported("ActivityQuit", context + "_exit"), isRetrying ? 0 : 1);
            }
        });
    }
}

// The system's back and the menu button both lead to the grid, the house skips it. The fish is
// opened anew before each, since the way before has left its page.
TEST(ColouringBook, BackLeadsToTheGridAndTheHouseHome) {
    play::play([](Player& child) {
        child.opensGame(Selection);
        presses(child, "pages/fish");
        child.pressesBack();
        child.waits(0.5f);
        EXPECT_TRUE(isOn(child, Selection));
        presses(child, "pages/fish");
        presses(child, "tracing_menu_icon");
        EXPECT_TRUE(isOn(child, Selection));
        presses(child, "pages/fish");
        presses(child, "home_button");
        EXPECT_TRUE(isOn(child, "id=Tallycove"));
    });
}

// --- the octopus's shadows

// The two that wait in the box.
Texts creaturesSeen(const Player& child) {
    Texts names;
    for (Node* picture : child.seesPictures("octopus/")) {
        const std::string name = WhApp::DomUtils::getSelector(picture);
        // Several pictures can carry the same name, so repeats are dropped while the order in
        // which they are found is kept.
        if (!std::ranges::count(names, name)) names.push_back(name);
    }
    return names;
}

void matches(Player& child, const std::string& creature) {
    // One name gives both ends of the drag: turtle is pulled from octopus/turtle.png to
    // turtle_shadow.
    child.drags(child.waitsForPicture("octopus/" + creature + ".png"), child.seesPicture(creature + "_shadow"));
    EXPECT_TRUE(child.said(creature));
    child.waits(0.5f);
}

void matchesAll(Player& child) {
    // The names are collected once before the first drag, so creatures that move during the
    // matching don't disturb the loop.
    for (const std::string& creature : creaturesSeen(child)) matches(child, creature);
    EXPECT_TRUE(child.heardId("effect_clap"));
}

TEST(OctopusShadows, TwoScenesLeadToTheLetterGame) {
    playOnBothFrames([](Player& child) {
        child.opensGame(Octopus, "scene=oa_scene1");
        const Texts creatures = creaturesSeen(child);
        ASSERT_EQ(creatures, (Texts{"octopus", "turtle"}));
        EXPECT_LT(child.seesPicture("octopus_shadow")->position().x, child.seesPicture("turtle_shadow")->position().x);
        Node* first = child.seesPicture("octopus/" + creatures[0] + ".png");
        const Point home = first->position();
        // The octopus on the turtle's shadow is a wrong match: it has to return to its exact place
        // and to its small size.
        child.drags(first, child.seesPicture(creatures[1] + "_shadow"));
        EXPECT_TRUE(child.heardId("effect_card_flip"));
        child.waits(0.6f);
        EXPECT_EQ(first->position(), home);
        EXPECT_EQ(first->scale(), 0.5f);

        matches(child, creatures[0]);
        EXPECT_EQ(first->position(), child.seesPicture(creatures[0] + "_shadow")->position());
        EXPECT_FALSE(child.heardId("effect_clap"));
        matches(child, creatures[1]);
        EXPECT_TRUE(child.heardId("effect_clap"));
        // Long enough for the applause to end and the next scene to be set up; matchesAll then
        // reads that scene's creatures afresh.
        child.waits(3.5f);
        child.takesPicture("the second scene");
        matchesAll(child);
        child.waits(3);
        EXPECT_TRUE(isOn(child, "ActivityCommon.OctopusActivityLayer"));
        child.leaves();
    });
}

TEST(OctopusShadows, HomeDuringTheApplauseGoesBackOnePage) {
    play::play([](Player& child) {
        child.opensGame(Octopus, "scene=../oa_scene2");  // no plain name: the first scene
        matchesAll(child);
        child.taps("homeButtonSp");
        // Longer than the pause after which a finished scene moves on, so a change still pending
        // from the applause would show up as a wrong page or a second step back.
        child.waits(4);
        EXPECT_FALSE(child.hasLeft());
        EXPECT_TRUE(isOn(child, "id=Tallycove"));
    });
}

}  // namespace
