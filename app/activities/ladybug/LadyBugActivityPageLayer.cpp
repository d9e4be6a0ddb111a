/*
 * Chains the scenes and games of a series by URI. The constructor finds the row that the URI's
 * "scene" names, works out `nextUri` from it and sends the row's report, if it has one; `loadView`
 * then shows the scene and calls `autoNavigateToUri`, which follows that URI after the row's
 * delay. In the second series a score screen replaces that last step: it fades in the stars that
 * the last game stored, and leaves behind a film of leaves.
 */
#include "activities/ladybug/LadyBugActivityPageLayer.h"

#include "common/AppManager.h"
#include "storage/DataStore.h"

namespace WhApp::ActivityCommon {

namespace {

const GameRow<LadyBugActivityPageLayer> firstRow{"LadyBugActivityPageLayer"};
const GameRow<LadyBugActivityPageLayerV2> secondRow{"LadyBugActivityPageLayerV2"};

constexpr std::string_view PageUri = "appprotocol://page?id=ActivityPage&name={0}&scene={1}";
constexpr std::string_view TransitionFrames = "animation/leaves_transition/leaves_transition_animation_{0}.png";
constexpr int MostStars = 3, LastTransitionFrame = 4, TransitionZ = Node::Topmost - 100;

// A row with a `nextGame` opens that game with `nextScene` as its scene; a row without one leads
// to another row of the table. Rows that no other row leads to, such as "leaf_end_scene", are
// reached by a URI from outside the table.
const LadyBugHubPage firstPages[] = {
    {.scene = "home_scene",
     .nextScene = "transition_scene",
     .navigateDelay = 4,
     .report = {{EventType::ActivityStart, "LadyBugActivityAllinOne"}},
     .queuedSoundIds = {"ladybug_1_game_narration"}},
    {.scene = "transition_scene",
     .nextScene = "bug_leaf_game_scene",
     .nextGame = "BugLeafMatchingGame",
     .navigateDelay = 6,
     .queuedSoundIds = {"ladybug_2_game_narration", "bugs_steps"}},
    {"leaf_end_scene", "transition_scene2"},
    {.scene = "transition_scene2",
     .nextScene = "basket_leaf_game_scene",
     .nextGame = "BasketLeafMatchingGame",
     .navigateDelay = 6,
     .queuedSoundIds = {"bugs_steps"}},
    {"basket_end_scene", "transition_scene3"},
    {.scene = "transition_scene3",
     .nextScene = "maze_game_scene",
     .nextGame = "TrickyMaze",
     .navigateDelay = 6,
     .queuedSoundIds = {"bugs_steps"}},
    {"maze_end_scene", "transition_scene4"},
    {.scene = "transition_scene4",
     .nextScene = "coconut_game_scene",
     .nextGame = "CoconutGame",
     .navigateDelay = 6,
     .queuedSoundIds = {"bugs_steps"}},
    {.scene = "end_screen_scene",
     .nextScene = "home_scene",
     .report = {{EventType::ActivityComplete, "LadyBugActivityAllinOne"}}},
};

// The row "mazeScene" carries a second parameter inside its `nextScene`: once filled in, the URI
// ends in "scene=score_screen_2&nextStage=sort_leaves_intro", which is what lets that score screen
// lead on.
const LadyBugHubPage secondPages[] = {
    {.scene = "welcome_screen",
     .nextScene = "remove_leaves_find_ladybug",
     .nextGame = "LadyBugActivityFindLadybug",
     .navigateDelay = 6,
     .report = {{EventType::ActivityStart, "LadyBugActivityV2WelcomePage"}}},
    {.scene = "score_screen", .nextScene = "meet_friends", .isScoreScreen = true},
    {"meet_friends", "maze_game_scene", "LadyBugActivityMazeGame", 8},
    {.scene = "mazeScene", .nextScene = "score_screen_2&nextStage=sort_leaves_intro", .navigateDelay = 6},
    {.scene = "score_screen_2", .nextScene = "sort_leaves_intro", .isScoreScreen = true},
    {"sort_leaves_intro", "sort_leaves", "LadyBugActivityV2LeafMatching", 6},
    {.scene = "score_screen_3", .nextScene = "share_eat_intro", .isScoreScreen = true},
    {"share_eat_intro", "share_eat", "LadyBugActivityV2EatLeaves", 6},
    {.scene = "score_screen_4",
     .nextScene = "welcome_screen",
     .isScoreScreen = true,
     .report = {{EventType::ActivityComplete, "LadyBugActivityPageLayerV2"}}},
};

// A hub's pages have no name of their own in the reports, and no ads.
ActivitySettings hubSettings(std::string_view series) {
    ActivitySettings settings = ladybugSettings(series, "ActivityBaseLayer");
    settings.hasAds = false;
    return settings;
}

}  // namespace

LadyBugHubLayer::LadyBugHubLayer(std::string_view series, std::span<const LadyBugHubPage> pages, const Url& uri)
    : LadyBugLayer(hubSettings(series), uri) {
    const auto found = std::ranges::find(pages, uri.getParam("scene"), &LadyBugHubPage::scene);
    if (found != pages.end()) page = *found;
    // The screen "score_screen" goes on to "meet_friends" when `nextStage` says so, and otherwise
    // back to the series' first page. An unknown scene goes there too, after the default delay of
    // 2 seconds and without a report.
    if (found == pages.end() || (page.isScoreScreen && uri.getParam("nextStage") != page.nextScene))
        page.nextScene = pages.front().scene;
    const std::string hub = uri.getParam("name");
    // Without a next game the URI keeps the name that this page was opened by, so the same hub
    // opens again with another scene.
    nextUri = filled(PageUri, page.nextGame.empty() ? hub : page.nextGame, page.nextScene);
    if (page.report) reportEvent(page.report->event, {{"pageName", std::string(page.report->pageName)}});
}

// A page whose scene is broken leads on all the same.
void LadyBugHubLayer::loadView() {
    // Not `openScene`, which gives up on a broken scene: here the way on and the sounds below are
    // needed either way.
    sceneData = loadSceneJson(sceneJsonPath);
    if (sceneData) {
        addScenery();
        renderSceneData(contentNode);
        narrate();
    }
    autoNavigateToUri();
    for (const std::string& id : page.queuedSoundIds) playSound(id);
}

void LadyBugHubLayer::autoNavigateToUri() {
    after(page.navigateDelay, [this] { navigateToUri(nextUri); });
}

LadyBugActivityPageLayer::LadyBugActivityPageLayer(const Url& uri) : LadyBugHubLayer(FirstSeries, firstPages, uri) {}

// --- the second series, and its score screens

LadyBugActivityPageLayerV2::LadyBugActivityPageLayerV2(const Url& uri)
    : LadyBugHubLayer(SecondSeries, secondPages, uri) {}

void LadyBugActivityPageLayerV2::autoNavigateToUri() {
    if (!page.isScoreScreen) return LadyBugHubLayer::autoNavigateToUri();
    showScore(AppManager::userSettings()->getIntKey(LastStarsKey));
}

void LadyBugActivityPageLayerV2::showScore(int stars) {
    constexpr float fadeSeconds = 0.8f, restSeconds = 1.5f;
    // At 0.75 seconds, well before the first leaves, which come at 0.5 + 0.8 + 1.5 = 2.8.
    after(restSeconds / 2, [this] { preloadFilm(asset(TransitionFrames), 1, LastTransitionFrame); });
    // A stored 0 still shows one star, and anything above 3 shows three. They start at 0.5, 1 and
    // 1.5 seconds and take 0.8 to fade in, so each begins before the one before it is full.
    for (int number = 1; number <= std::clamp(stars, 1, MostStars); ++number) {
        const float turn = 0.5f * float(number);
        if (Node* star = node(filled("star_{0}", number))) star->run(sequence(wait(turn), fadeIn(fadeSeconds)));
        after(turn + fadeSeconds + restSeconds, [this] { leavesTransitionAnimation(); });
    }
}

void LadyBugActivityPageLayerV2::leavesTransitionAnimation() {
    Sprite* leaves = addPictureInCenter(contentNode, asset(TransitionFrames, 1), TransitionZ);
    leaves->run(film(asset(TransitionFrames), 1, LastTransitionFrame, 0.3f));
    // On a timer of its own, so leaving doesn't depend on the film's end.
    after(1.5f, [this] { navigateToUri(nextUri); });
}

}  // namespace WhApp::ActivityCommon
