/*
 * Gives a drill its frame: themed colours, a progress bar, the end of a run and the reports on it.
 * The colour set is drawn once when the layer is made, so the background and the cards of a run
 * match. A derived drill calls the loading helpers from its own loadView and hands over a finished
 * scoreboard at the end, after which the page reloads for another run.
 */
#include "activities/drills/DrillLayer.h"

#include "common/Navigator.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* applauseAudioIds[] = {
    "applause_brilliant_1",     "applause_excellent_1",    "applause_goodjob_1",    "applause_greatjob_1",
    "applause_intelligent_1",   "applause_keepgoodwork_1", "applause_phenomenal_1", "applause_amazing_1",
    "applause_bravo_1",         "applause_superjob_1",     "applause_terrific_1",   "applause_youchamp_1",
    "applause_youshiningstar_1"};
// Cards go between the bar and the scoreboard, so a drill's own z orders should stay below 1000
// for the scoreboard to cover them.
constexpr int backgroundZOrder = 996, progressBarZOrder = 997, scoreboardZOrder = 1000;
constexpr float ScoreboardSeconds = 3;

}  // namespace

DrillLayer::DrillLayer(const ActivitySettings& settings, const Url& uri, std::string_view variant)
    : ActivityLayer(settings, uri),
      colorSet(ColorThemeManager::getInstance()->getRandomSet()),
      context_(getJoinedActivityName()) {
    // The variant goes between the activity's name and the stage word, as in name_addition_start.
    if (!variant.empty()) context_ = filled("{0}_{1}", context_, variant);
}

void DrillLayer::loadBackGround() {
    Sprite* background = Sprite::solid(visibleSize, Utilities::parseHexColor(colorSet.background));
    background->setPosition(visibleSize.center());
    contentNode->add(background, backgroundZOrder);
}

void DrillLayer::addProgressBar(unsigned count, std::string_view itemImage, std::string_view backgroundImage) {
    progressBar = ProgressBar::create(count, itemImage, backgroundImage);
    progressBar->setPosition(visibleSize.width / 2, progressBar->contentSize().height + 10);
    contentNode->add(progressBar, progressBarZOrder);
}

// The line has no height, so the places differ in x alone. On a screen 1000 wide a width of 600
// runs from 200 to 800.
std::vector<Point> DrillLayer::placesInRow(float heightShare, float width, int count) {
    const Point middle = onScreen(0.5f, heightShare);
    const Rect line{middle.x - width / 2, middle.y, width, 0};
    return LayoutHelper::getLocationsInGrid(line, LayoutGrid::Regular, 1, count).cells;
}

Color3 DrillLayer::getRandomFactorItemBgColor() const {
    // A theme without foregrounds gives the neutral colour, as there is nothing to pick from.
    return colorSet.foregrounds.empty() ? neutralColor : Utilities::parseHexColor(anyOf(colorSet.foregrounds));
}

void DrillLayer::finishRun(Node* scoreboard) {
    reportInContext(EventType::ActivityComplete, "complete");
    playSound(anyOf(applauseAudioIds));
    scoreboard->setPosition(visibleSize.center());
    contentNode->add(scoreboard, scoreboardZOrder);
    // The scoreboard stays for three seconds, then the same page starts afresh with a newly drawn
    // theme.
    after(ScoreboardSeconds, Navigator::reloadCurrentPage);
}

void DrillLayer::onActivityExitHandle() {
    reportInContext(EventType::ActivityCancelled, "exit");
}

void DrillLayer::report(Moment moment) {
    // Other moments are passed over here: completion is reported by finishRun and leaving by
    // onActivityExitHandle.
    if (moment == Moment::Start) reportInContext(EventType::ActivityStart, "start");
}

void DrillLayer::reportInContext(EventType event, std::string_view stageWord) const {
    reportEvent(event, {{"context", filled("{0}_{1}", context_, stageWord)}});
}

}  // namespace WhApp::ActivityCommon
