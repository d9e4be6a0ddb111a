/*
 * Plays both ladybug series from beginning to end, then their single games with awkward input. The
 * scene in the page address tells where the child is, and comesTo waits for it before anything is
 * touched. Other helpers each play one kind of game: dropping leaves wrongly or rightly, leading
 * the bug through the maze, clearing leaves. The remaining ones read what the screen, the reports
 * and the store say, so that stars shown can be held against scores saved.
 */
#include "activities/ladybug/LadyBugMazeLayer.h"
#include "tests/play/MazeWay.h"
#include "tests/play/Player.h"

using namespace WhApp;
using play::Player;

namespace {

bool isAt(const Player& child, std::string_view scene) {
    return Url::getParam(child.page(), "scene") == scene;
}

// Allows 10 seconds for the scene to arrive, then watches it for looksFor seconds before the
// picture is taken. Callers pass 0.1 where arriving is all that matters, and more where the scene
// needs time before it can be played.
void comesTo(Player& child, const std::string& scene, float looksFor = 1.5f) {
    child.waitsUntil([&] { return isAt(child, scene); }, "to come to " + scene, 10);
    child.waits(looksFor);
    child.takesPicture(scene);
}

// Leaf and hole belong together when their selectors are equal. With right set to false the same
// comparison finds the first hole that does not fit. Nothing is returned after fails, so that call
// must not come back.
Node* holeFor(Player& child, Node* leaf, bool right = true) {
    for (Node* hole : child.seesAll("hole"))
        if ((DomUtils::getSelector(hole) == DomUtils::getSelector(leaf)) == right) return hole;
    child.fails("there is no such place for the leaf");
}

// Uses the same leaf each time and wants it back at exactly its old position 0.6 seconds after the
// drop. At least one hole must differ from the leaf.
void dropsWrongly(Player& child, int times) {
    Node* leaf = child.waitsFor("peg");
    const Point home = leaf->position();
    for (int i = 0; i < times; ++i) {
        child.drags(leaf, holeFor(child, leaf, false));
        EXPECT_TRUE(child.heardId("effect_card_flip"));
        child.waits(0.6f);
        EXPECT_EQ(leaf->position(), home);
    }
}

// Expects count to be the leaves still loose: in a set of three with one placed, 2 is right. The
// list is taken once, before the first leaf moves.
void placesLeaves(Player& child, std::size_t count) {
    const play::Nodes leaves = child.seesAll("peg");
    ASSERT_EQ(leaves.size(), count);
    for (Node* leaf : leaves) {
        child.drags(leaf, holeFor(child, leaf));
        EXPECT_TRUE(child.heardId("effect_drop"));
    }
}

// A reference into the layer, to be used only while that maze page is open.
const Maze& mazeOf(Player& child) {
    return child.waitsFor<LadyBugMazeLayer>()->maze();
}

// The search needs the start cell as its first point and adds the cells up to the exit. The bug's
// own position goes in front only afterwards, because the stroke must begin on her and that point
// is no part of the search. Time grows with the way: 10 points take 3 seconds.
void leadsBugOut(Player& child) {
    std::vector<Point> way{mazeOf(child).start()};
    ASSERT_TRUE(findsExit(mazeOf(child), way));
    way.insert(way.begin(), child.sees("bug")->position());
    child.strokes(way, 0.3f * float(way.size()));
    child.takesPicture("at the exit");
}

// Into every corridor and back.
void visitsAllCells(Player& child, Point here, Point from) {
    const Maze& maze = mazeOf(child);
    child.movesTo(here);
    for (Point next : neighboursOf(maze, here)) {
        // Only the cell just left is skipped, so the walk ends because corridors do not run in
        // circles; a loop in the maze would keep it going for ever.
        if (next == from) continue;
        visitsAllCells(child, next, here);
        // The finger returns before trying the next corridor, so it always moves between
        // neighbouring cells and never across a wall.
        child.movesTo(here);
    }
}

// Works from the last leaf found to the first, pulling each 70 units down. That is far enough to
// be rid of it, while the 30 units tried in the clock test are not.
void clearsLeaves(Player& child) {
    const play::Nodes leaves = child.seesAll("leafType");
    for (auto leaf = leaves.rbegin(); leaf != leaves.rend(); ++leaf)
        child.drags(*leaf, child.middleOf(*leaf) - Point{0, 70}, 0.2f);
    EXPECT_FALSE(child.sees("leafType"));
}

// Takes the last character of each picture's name and joins them in the order given, highest place
// first: names ending in 0, 4 and 7 give 047, read as 47. A name that ends in no digit may make
// stoi throw.
int numberOn(Player& child, const play::Texts& digits) {
    std::string number;
    for (const std::string& digit : digits)
        number += Utilities::getAbsFileName(child.pictureOf(child.sees(digit))).back();
    return std::stoi(number);
}

// A star that is not there comes back as a null pointer and counts as 0.
int starsShown(const Player& child) {
    return bool(child.sees("star_1")) + bool(child.sees("star_2")) + bool(child.sees("star_3"));
}

// Looks the name up with find, because the reports are const here; one without a pageName is
// simply not counted.
int reportsOf(const Player& child, std::string_view pageName) {
    return int(std::ranges::count_if(child.reports(), [&](const play::Report& report) {
        const auto name = report.parameters.find("pageName");
        return name != report.parameters.end() && name->second == pageName;
    }));
}

}  // namespace

TEST(LadyBugActivityPageLayer, LeadsThroughFourGamesAndBeginsAgain) {
    play::play([](Player& child) {
        child.opensGame("LadyBugActivityPageLayer", "scene=home_scene");
        comesTo(child, "home_scene");
        EXPECT_TRUE(child.isPlaying("ladybug_background"));
        EXPECT_EQ(reportsOf(child, "LadyBugActivityAllinOne"), 1);
        comesTo(child, "transition_scene", 4);
        EXPECT_TRUE(child.heardId("bugs_steps"));

        comesTo(child, "bug_leaf_game_scene", 5);
        EXPECT_TRUE(child.said("its own colour"));
        // The wrong drop comes first, while loose leaves and holes that do not fit them are still
        // there.
        dropsWrongly(child, 1);
        placesLeaves(child, 3);
        comesTo(child, "leaf_end_scene");
        comesTo(child, "transition_scene2", 4);

        comesTo(child, "basket_leaf_game_scene", 5);
        dropsWrongly(child, 1);
        placesLeaves(child, 3);
        comesTo(child, "basket_end_scene");
        comesTo(child, "transition_scene3", 4);

        comesTo(child, "maze_game_scene", 5);
        leadsBugOut(child);
        comesTo(child, "maze_end_scene");
        comesTo(child, "transition_scene4", 4);

        comesTo(child, "coconut_game_scene", 2);
        // She is in plain sight at first and covered 8 seconds later. Only then is she tapped,
        // since an earlier tap does not end the game.
        EXPECT_TRUE(child.isOnTop(child.sees("ladybug")));
        child.waits(8);
        EXPECT_FALSE(child.isOnTop(child.sees("ladybug")));
        child.taps(child.sees("ladybug"));
        child.waits(0.7f);
        EXPECT_TRUE(child.seesPicture("coconut_open"));
        child.takesPicture("found");
        comesTo(child, "end_screen_scene");
        // One report came with the home scene and the second comes with the end, so the scenes
        // between them must not add their own.
        EXPECT_EQ(reportsOf(child, "LadyBugActivityAllinOne"), 2);
        comesTo(child, "home_scene", 0.1f);
        EXPECT_THAT(child.cutOff(), testing::IsEmpty());
        child.leaves();
    });
}

TEST(LadyBugActivityPageLayerV2, LeadsThroughFourGamesAndShowsTheirStars) {
    play::play([](Player& child) {
        child.opensGame("LadyBugActivityPageLayerV2", "scene=welcome_screen");
        comesTo(child, "welcome_screen");
        EXPECT_EQ(reportsOf(child, "LadyBugActivityV2WelcomePage"), 1);

        comesTo(child, "remove_leaves_find_ladybug", 5);
        // The node can be found although a leaf covers it, so the tap goes to the right spot and
        // the leaf has to stop it.
        child.taps(child.sees("bugType_find_ladybug"));
        EXPECT_FALSE(child.heardId("ladybug_v2_well_done")) << "a leaf lies over her";
        clearsLeaves(child);
        child.waits(1);
        child.taps("bugType_locust");
        EXPECT_TRUE(child.heardId("ladybug_v2_locust"));
        child.takesPicture("uncovered");
        child.waits(2);
        child.taps("bugType_find_ladybug");
        EXPECT_TRUE(child.heardId("ladybug_v2_well_done"));
        comesTo(child, "score_screen", 2.5f);
        EXPECT_EQ(starsShown(child), 3);
        child.waits(1);
        EXPECT_TRUE(child.seesPicture("leaves_transition"));
        child.takesPicture("the leaves close");
        comesTo(child, "meet_friends", 4);

        comesTo(child, "maze_game_scene", 6);
        leadsBugOut(child);
        comesTo(child, "mazeScene", 4);
        comesTo(child, "score_screen_2", 2.5f);
        // How many stars there are depends on what lies along the way out, so the screen is
        // compared with the store and not with a fixed number.
        EXPECT_EQ(std::to_string(starsShown(child)), child.stored("LadyBugActivityMazeGameScore"));
        comesTo(child, "sort_leaves_intro", 4);

        comesTo(child, "sort_leaves", 5);
        // Two wrong drops cost one star, hence the 2 expected on the score screen and in the
        // store.
        dropsWrongly(child, 2);
        placesLeaves(child, 6);
        comesTo(child, "score_screen_3", 2.5f);
        EXPECT_EQ(starsShown(child), 2);
        EXPECT_EQ(child.stored("LadyBugActivityLeafMatchingScore"), "2");
        comesTo(child, "share_eat_intro", 4);

        comesTo(child, "share_eat", 5);
        placesLeaves(child, 3);
        comesTo(child, "score_screen_4", 2.5f);
        comesTo(child, "welcome_screen", 0.1f);
        // Only one treat's name ends another's.
        EXPECT_THAT(child.cutOff(), testing::Each(testing::AnyOf("Lemon!", "Lentils!", "Lettuce!", "Lychee!")));
        child.leaves();
    });
}

TEST(LadybugHubs, APageThatLeadsNowhereBeginsTheSeriesAgain) {
    play::play([](Player& child) {
        // A score page without its number, a path that climbs out of the folder, and an empty
        // scene: all three must end at the welcome screen.
        for (const char* page : {"scene=score_screen&nextStage=share_eat_intro", "scene=../ladybug/home_scene", "scene="}) {
            child.opensGame("LadyBugActivityPageLayerV2", page);
            EXPECT_FALSE(child.seesPicture("title"));
            comesTo(child, "welcome_screen", 0.1f);
            child.leaves();
        }
    });
}

TEST(LadybugLeaves, WrongDropsCostPointsAndAPlacedLeafCountsOnce) {
    play::play([](Player& child) {
        // One wrong drop still leaves 3 stars, two leave 2 and four leave 1. The points on screen
        // must show it before any leaf is placed.
        for (auto [wrongDrops, stars] : {std::pair{1, 3}, {2, 2}, {4, 1}}) {
            child.opensGame("LadyBugActivityV2EatLeaves", "scene=share_eat");
            dropsWrongly(child, wrongDrops);
            child.waits(1);
            EXPECT_EQ(child.seesPictures("leaf_point.png").size(), std::size_t(stars));

            Node* leaf = child.sees("peg");
            child.drags(leaf, holeFor(child, leaf));
            child.taps(leaf);
            // The drop itself made this sound, so the question is only about what was heard since
            // the tap on the leaf already placed.
            EXPECT_FALSE(child.heardId("effect_drop"));
            child.waits(0.6f);
            // Two are left of three; had the tap counted as another placed leaf, the set would
            // have ended too early.
            placesLeaves(child, 2);
            EXPECT_EQ(child.stored("LadyBugActivityEatLeavesScore"), std::to_string(stars));
            child.leaves();
        }
    });
}

TEST(LadybugLeaves, AShortSetCanBeWonAndAnEmptyOneLeadsHome) {
    play::Tablet tablet;
    // One basket in place of three must be enough to win, and a set with no objects at all must go
    // home instead of waiting for a leaf that never comes.
    tablet.replaces("json/activities/ladybug/sets/baskets.json", R"({"objects": [{"color": "ff0000"}]})");
    tablet.replaces("json/activities/ladybug/sets/bugs.json", "{}");
    tablet.play([](Player& child) {
        child.opensGame("BasketLeafMatchingGame", "scene=basket_leaf_game_scene");
        placesLeaves(child, 1);
        comesTo(child, "basket_end_scene", 0.1f);
        child.leaves();
        child.opens("appprotocol://page?id=ActivityPage&name=BugLeafMatchingGame&scene=bug_leaf_game_scene");
        child.waitsForHome();
    });
}

TEST(LadybugMazes, FitTheScreenWithWhoStandsBesideThem) {
    // Screens from 4:3 to 2:1. Only the left and right edges are checked, as the bug and the goal
    // stand beside the maze and are the first to be pushed out.
    for (Size frame : {play::FourByThree, Size{1280, 800}, play::Wide, Size{1440, 720}}) {
        play::play(
            [](Player& child) {
                for (const char* game : {"ActivityCommon.TrickyMaze", "LadyBugActivityMazeGame"}) {
                    child.opensGame(game, "scene=maze_game_scene");
                    for (Rect box :
                         {mazeOf(child).box(), child.sees("bug")->worldBox(), child.sees("goal")->worldBox()}) {
                        EXPECT_GE(box.minX(), 0) << game;
                        EXPECT_LE(box.maxX(), stage().visibleSize().width) << game;
                    }
                    child.leaves();
                }
            },
            frame);
    }
}

TEST(LadybugMazes, EveryLeafIsOnePointAndEveryTreatTen) {
    play::play([](Player& child) {
        child.opensGame("LadyBugActivityMazeGame", "scene=maze_game_scene");
        const int leaves = int(child.seesPictures("leaf_assets/").size());
        const int treats = int(child.seesPictures("maze_assets/").size()) - 1;  // the friends are none
        // The box divided by the cell size gives cells across and down: 700 by 500 with cells of
        // 100 is 7 by 5, so 35 leaves and treats together.
        const Size maze = mazeOf(child).box().size() / float(mazeOf(child).cellSize());
        EXPECT_EQ(leaves + treats, std::lround(maze.width * maze.height)) << "one in each cell";

        const Point start = mazeOf(child).start();
        child.putsDown(child.sees("bug")->position());
        // The start is given as its own predecessor, so none of its neighbours is skipped. The
        // finger went down on the bug and stays down for the whole walk.
        visitsAllCells(child, start, start);
        // The touch is taken away rather than finished, and no score may have been stored by then.
        child.losesTouch();
        const int points = numberOn(child, {"digit2", "digit1", "digit0"});
        EXPECT_EQ(points, leaves + 10 * treats);
        EXPECT_EQ(child.stored("LadyBugActivityV2Score"), "");
        leadsBugOut(child);
        // Everything was collected on the first walk, so the way out adds nothing and the points
        // read before still hold: 20 leaves and 2 treats make 40 and earn 3, while 39 would earn
        // 2.
        EXPECT_EQ(child.stored("LadyBugActivityV2Score"), points >= 40 ? "3" : points >= 30 ? "2" : "1");
    });
}

TEST(CoconutGame, NeitherAnEarlyNorAWrongNorALostTouchEndsIt) {
    play::play([](Player& child) {
        child.opensGame("CoconutGame", "scene=coconut_game_scene");
        Node* ladybug = child.sees("ladybug");
        // Too early: she has not been covered yet, so the tap must not count as finding her.
        child.taps(ladybug);
        child.waits(7);
        ASSERT_TRUE(isAt(child, "coconut_game_scene"));

        // Either of the two may be in play, so the one that is there is used. Uncovered by the
        // tap, it has to be covered again before the ladybug is tried.
        Node* other = child.sees("leaf") ? child.sees("leaf") : child.sees("lemon");
        child.taps(other);
        child.waits(0.5f);
        EXPECT_TRUE(child.isOnTop(other));
        child.putsDown(child.middleOf(ladybug));
        // A touch that is taken away on the right coconut is no tap, and the scene must stay.
        child.losesTouch();
        child.waits(2);
        ASSERT_TRUE(isAt(child, "coconut_game_scene"));
        EXPECT_FALSE(child.isOnTop(other));
        child.taps(ladybug);
        comesTo(child, "end_screen_scene", 0.1f);
    });
}

TEST(LadyBugActivityFindLadybug, TheClockDecidesTheStars) {
    play::play([](Player& child) {
        // Both sides of each limit: 15 seconds still earn 3 stars and 16 only 2; 30 still earn 2
        // and 31 only 1.
        for (auto [seconds, stars] : {std::pair{15, "3"}, {16, "2"}, {30, "2"}, {31, "1"}}) {
            child.opensGame("LadyBugActivityFindLadybug", "scene=remove_leaves_find_ladybug");
            Node* leaf = child.seesAll("leafType").back();
            // Thirty units are too short a pull, and the leaf must remain one that can be cleared.
            child.drags(leaf, child.middleOf(leaf) + Point{0, -30});
            EXPECT_EQ(DomUtils::getSelector(leaf), "leafType");
            // Cleared before the wait, so that nothing covers the ladybug when the clock shows the
            // wanted second and the tap follows at once.
            clearsLeaves(child);
            const auto isTime = [&, goal = seconds] {
                // Here the digit numbered 0 is the tens, the other way round from the points in
                // the maze.
                return numberOn(child, {"secondDigit0", "secondDigit1"}) == goal;
            };
            // The limit of 40 has to stay above the longest time in the list, 31.
            child.waitsUntil(isTime, "the clock", 40);
            child.taps("bugType_find_ladybug");
            EXPECT_EQ(child.stored("LadyBugActivityFindLadybugScore"), stars);
            child.leaves();
        }
    });
}
