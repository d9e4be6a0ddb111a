// The strip of other games under a game.
#include "controls/interactive/TraceableSprite.h"
#include "quiz/framework/AttributeQuizBaseSprite.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

// Returns the thumbs of the open strip, or an empty list if three flicks didn't open it; the
// callers check for that.
play::Nodes opensTheStrip(Player& child) {
    child.waitsForPicture("suggestion_hint_bar");
    // A balloon that rises just there takes the flick; then the child tries again.
    for (int tries = 0; tries < 3 && child.seesPictures("common/tiles/").empty(); ++tries) {
        // A quick flick upwards from just above the bottom edge: 145 units in 0.08 seconds.
        child.strokes({{200, 5}, {200, 150}}, 0.08f);
        child.waits(1);
    }
    return child.seesPictures("common/tiles/");
}

}  // namespace

// The quiz has two tiles, the second and the fourth of five. The strip goes on behind them with
// "action" and then starts again at the front with "letters". The quiz's own pictures, "words" and
// "numbers", are left out, and so is "music", whose tile has another type.
TEST(Suggestions, AGameSuggestsTheOnesThatFollowItsTile) {
    for (Size frame : {play::Wide, play::FourByThree}) {
        play::Tablet tablet(frame);
        // Builds the JSON of one tile. The picture differs from the name, so that the two tiles of
        // the same game can be told apart.
        const auto tile = [](const std::string& type, const std::string& name, const std::string& picture) {
            return R"({"type": ")" + type + R"(", "name": ")" + name + R"(", "data": {"image": "common/tiles/)" +
                   picture + R"(.png", "clicktarget": "appprotocol://page?id=ActivityPage&name=)" + name + "\"}}";
        };
        const std::string on = "smallTileTemplateV2";
        tablet.replaces("json/pages/Tallycove.json",
                        R"({"panel": {"clusters": [{"requestUri": "json/pages/Tallycove.json"}]},
                            "viewBlocks": [{"type": "HomeTilesListViewBlock", "data": [)" +
                            tile(on, "Before", "letters") + "," + tile(on, "BalloonPopQuiz", "words") + "," +
                            tile("soon", "Unbuilt", "music") + "," + tile(on, "BalloonPopQuiz", "numbers") + "," +
                            tile(on, "PoppingBallsActivityLayer", "action") + "]}]}");
        tablet.play([](Player& child) {
            child.opensGame("BalloonPopQuiz");
            child.waits(2);
            child.takesPicture("closed");
            const play::Nodes thumbs = opensTheStrip(child);
            child.takesPicture("open");
            play::Texts pictures;
            for (Node* thumb : thumbs) {
                pictures.push_back(child.pictureOf(thumb));
                // A thumb may be 64 high; the 0.1 leaves room for rounding.
                EXPECT_LE(thumb->worldBox().height, 64.1f);
            }
            // Order counts as well as content. The assertion also guarantees that there is a first
            // thumb to tap below.
            ASSERT_EQ(pictures, (play::Texts{"common/tiles/action.png", "common/tiles/letters.png"}));
            child.taps(thumbs.front());
            child.waits(1);
            EXPECT_THAT(child.page(), testing::HasSubstr("PoppingBalls"));
            child.leaves();  // the quiz isn't on the way back
        });
    }
}

// Each case gives the name that is opened, a part of the page's name that is reached, and the
// picture that the strip has to show first. The names differ, so looking up a shelf by just one of
// them wouldn't do for all cases.
TEST(Suggestions, AGameOfAnotherNameOrBehindAnotherGamesPageHasItsShelf) {
    const std::tuple<const char*, const char*, std::string> cases[] = {
        {"BurgerActivityLayer", "Burger", "IceCreamActivityLayerV3"},
        {"ZebraCrossingActivityLayer", "Zebra", "WhaleActivityLayer"},
        {"SnailActivityPage", "Snail", "LifeCycleQuiz"},
        {"CarSelectionActivityLayerV1", "CarRacing", "BouncingBall"},
        {"LadyBugActivityPageLayer", "BugLeafMatchingGame", "QueenActivityPage"}};
    play::play([&](Player& child) {
        for (const auto& [opened, reached, next] : cases) {
            SCOPED_TRACE(opened);
            child.opensGame(opened);
            // A page that shows cars goes on only after one is chosen; the other cases skip this.
            if (child.sees("car")) child.taps("car");
            child.waitsUntil([&] { return child.page().find(reached) != std::string::npos; }, reached);
            const play::Nodes thumbs = opensTheStrip(child);
            // Stops the whole story, since front() needs at least one thumb.
            ASSERT_FALSE(thumbs.empty());
            EXPECT_EQ(child.pictureOf(thumbs.front()), "common/tiles/" + next + ".png");
        }
    });
}

TEST(Suggestions, TheShelvesServeWhenTheFileIsBroken) {
    play::Tablet tablet;
    // A lone brace can't be parsed as JSON. The strip still has to fill, without suggesting the
    // game that is being played, and the log has to name the file.
    tablet.replaces("json/suggestions/Tallycove.json", "{");
    tablet.play([](Player& child) {
        child.opensGame("PoppingBallsActivityLayer");
        EXPECT_FALSE(opensTheStrip(child).empty());
        child.takesPicture("under an activity");
        EXPECT_FALSE(child.seesPicture("tiles/PoppingBallsActivityLayer"));
        EXPECT_THAT(child.log(), testing::HasSubstr("json/suggestions/Tallycove.json"));
    });
}

TEST(Suggestions, AFlickThatTheGameHasTakenOpensNothing) {
    play::play([](Player& child) {
        // Tells whether a flick from this point opened the strip. The reports add up during a
        // play, so the number before the stroke is compared with the one after it.
        const auto opensByFlickFrom = [&](Point start) {
            const int before = child.reported("suggestionListViewClick");
            // As long and as quick as the flick in opensTheStrip, so that only the starting point
            // makes the difference.
            child.strokes({start, start + Point{0, 145}}, 0.08f);
            child.waits(1);
            return child.reported("suggestionListViewClick") > before;
        };

        child.opensGame("NumberSequenceQuiz");
        // The cast gives null for nodes of other kinds, which the return then rejects before it
        // reads the flags.
        const auto isTile = [](Node* node) {
            const auto* sprite = dynamic_cast<AttributeQuizBaseSprite*>(node);
            return sprite && sprite->isDraggable && sprite->isTouchable;
        };
        child.waitsUntil([&] { return !child.seesAll(isTile).empty(); }, "for the train to stand");
        Node* tile = child.seesAll(isTile).front();
        EXPECT_FALSE(opensByFlickFrom(child.middleOf(tile))) << "dragging";
        // The same flick in the same game does open the strip here. It shows that the refusal
        // above was due to the tile, not to a missing strip.
        EXPECT_TRUE(opensByFlickFrom({stage().visibleSize().width / 2, 5})) << "beside the tiles";

        child.opensGame("LearnToWrite");
        // The stroke starts 80 below the middle of the sprite, so that it runs up across it: from
        // -80 to 65.
        EXPECT_FALSE(opensByFlickFrom(child.middleOf(child.sees<TraceableSprite>()) - Point{0, 80})) << "tracing";

        child.opensGame("ColorTheObjects");
        EXPECT_FALSE(opensByFlickFrom(child.middleOf(child.sees("quiz")) - Point{0, 60})) << "colouring";

        for (const std::string game : {"ScratchPad", "ScratchToRevealQuiz"}) {
            child.opensGame(game);
            EXPECT_FALSE(opensByFlickFrom({200, 100})) << "rubbing in " << game;
        }
    });
}
