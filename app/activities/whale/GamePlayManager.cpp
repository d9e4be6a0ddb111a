/*
 * Runs the whale game as a queue of obstacles sorted by x, of which the front one alone is given
 * its touches by this class. Obstacles are appended first, then loadNextElement starts the first
 * turn. Each cleared obstacle comes back as an event, leaves the queue and starts the next turn;
 * when the queue is empty, the whale leaves and an event tells the screen that the game is over.
 */
#include "activities/whale/GamePlayManager.h"

#include "kit/Fireworks.h"
#include "kit/kit.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr float SwimSeconds = 2, ScrollSeconds = 3, LastScrollSeconds = 1.5f;

// For each third of the way.
const std::vector<std::string> Praises[] = {
    {"applause_goodjob_1", "applause_greatjob_1", "applause_brilliant_0", "applause_intelligent_1"},
    {"applause_superjob_1", "applause_amazing_1", "applause_bravo_1", "applause_terrific_1"},
    {"applause_phenomenal_0", "applause_excellent_0", "applause_youchamp_1"}};

constexpr std::string_view SparkPicture = "activities/whale_activity/common/particle/particle_texture.png";
constexpr int FireworksZ = 10000;

}  // namespace

GamePlayManager::GamePlayManager(ScrollView* scrollView) : scrollView(scrollView) {
    // The event carries an untyped pointer, so whoever sends it must pass the address of a
    // WhaleActivityObjectDataSchema.
    on(WhaleActivityConstants::ObstacleResolvedEvent,
       [this](void* record) { obstacleResolvedEventHandler(*static_cast<WhaleActivityObjectDataSchema*>(record)); });
}

void GamePlayManager::appendObstacle(BaseObstacleSprite* sprite) {
    if (!sprite->getData().blocksTheWay()) return;
    obstacles.push_back(sprite);
    ++obstacleCount;
    std::ranges::sort(obstacles, {}, [](const BaseObstacleSprite* each) { return each->getData().x; });
}

void GamePlayManager::loadNextElement() {
    if (obstacles.empty()) return;
    obstacles.front()->initializeCustom();
    const WhaleActivityObjectDataSchema& next = obstacles.front()->getData();
    // The shift is in percent of the whale's own width: 50 moves it half a length to the right.
    if (Node* swimmer = whale(); swimmer && next.whaleShift > 0)
        swimmer->run(moveTo(SwimSeconds, swimmer->position() + shareOf(swimmer, next.whaleShift / 100, 0)));
    // The sea never scrolls back, even if a later obstacle names a smaller percentage.
    if (scrollView->percent() < next.scrollPercentage)
        scrollView->scrollToPercent(next.scrollPercentage, ScrollSeconds);
}

void GamePlayManager::obstacleResolvedEventHandler(const WhaleActivityObjectDataSchema& cleared) {
    // Things that can be cleared without blocking the way send this event too, but they have no
    // turn to end.
    if (!cleared.blocksTheWay()) return;
    playApplause();
    ++resolvedCount;
    showFireWorks();
    // Compared by address, not by content: the event brings the very record that the sprite holds.
    std::erase_if(obstacles, [&](const BaseObstacleSprite* each) { return &each->getData() == &cleared; });
    if (obstacles.empty()) return swimOff();
    loadNextElement();
}

void GamePlayManager::swimOff() {
    playSound("effect_clap");
    scrollView->scrollToPercent(100, LastScrollSeconds);
    auto leaveTheScreen = [this] {
        Node* swimmer = whale();
        if (!swimmer) return;
        swimmer->run(moveTo(SwimSeconds, {onScreen(1, 0).x + swimmer->contentSize().width / 2, swimmer->position().y}));
    };
    // The event goes out 2 seconds after the whale sets off, which is just the time it swims.
    run(script({{LastScrollSeconds, leaveTheScreen},
                {1, [this] { showFireWorks(); }},
                {1, [] { events().send(WhaleActivityConstants::ScreenGameplayCompleteEvent); }}}));
}

Node* GamePlayManager::whale() const {
    return DomUtils::querySelector(parent(), "whale_animation_frame_object");
}

// --- cheering

void GamePlayManager::playApplause() const {
    // The obstacle just cleared isn't counted yet. With three of them this gives 0, 0.333 and
    // 0.667, and so one praise from each row.
    const float done = float(resolvedCount) / float(obstacleCount);
    playSound(anyOf(Praises[done < 0.33f ? 0 : done < 0.66f ? 1 : 2]));
}

void GamePlayManager::showFireWorks() {
    addFirework(parent(), Utilities::getVisibleSize(), SparkPicture, 0.7f, FireworksZ);
}

}  // namespace WhApp::ActivityCommon
