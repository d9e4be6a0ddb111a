/*
 * Sets up one maze of 4 rows and 9 columns and lets a bug be led from its start to the exit, which
 * ends the game. The maze must be measured before it is drawn, and drawn before the bug moves,
 * because the trace goes into the same drawNode as the walls.
 */
#include "activities/ladybug/TrickyMaze.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr ActivitySettings mazeSettings = ladybugSettings(FirstSeries, "TrickyMaze");
const GameRow<TrickyMaze> row{mazeSettings.name};

constexpr int Columns = 9;
constexpr float LineRadius = 5, HeldScale = 1.2f;

}  // namespace

TrickyMaze::TrickyMaze(const Url& uri) : LadyBugMazeLayer(mazeSettings, uri) {}

void TrickyMaze::loadView() {
    if (!openScene()) return;
    renderSceneData(contentNode);
    setMazeParameters(Rows, Columns);
    drawMaze("3d673e", LineRadius);
    addGoal(asset("flag.png"), 1, 0.7f);
    Sprite* bug = addPicture(contentNode, asset("maze_game/bug_white.png"), maze().start(), FigureZ, "bug");
    tintByChance(bug);
    const auto leaveTrail = [this](const auto& way) {
        // Starts at 1 because a segment needs the point before it: 4 points give 3 segments, and a
        // single point gives none.
        for (std::size_t i = 1; i < way.size(); ++i)
            drawNode->drawSegment(way[i - 1], way[i], LineRadius, Color3::White);
    };
    leadThrough(maze(), bug,
                {.held = [bug](bool isHeld) { bug->setScale(isHeld ? HeldScale : 1); },
                 .walked = leaveTrail,
                 .arrived = [this] { onActivityComplete(); }});
}

}  // namespace WhApp::ActivityCommon
