/*
 * Plays a shell game on timers that are all set in `loadView`: the coconuts lift to show what they
 * cover, swap in pairs, and then take taps. Each holder carries its coconut and the thing below
 * it, so a swap moves both while a lift moves the coconut alone. `coconutHolders` is in screen
 * order only until the first swap shuffles it, so `createOptions` has to run before that.
 */
#include "activities/ladybug/CoconutGame.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr ActivitySettings coconutSettings = ladybugSettings(FirstSeries, "CoconutGame");
const GameRow<CoconutGame> row{coconutSettings.name};

constexpr int Coconuts = 3, ItemZ = 10, CoconutZ = 100;
// The showing takes 1 + 0.5 + 1 + 0.5 = 3 seconds, so the first swap starts as it ends. Swaps last
// 1 second and start 1.2 apart, so each reads places where the holders have come to rest.
constexpr float SwapTimes[] = {3, 4.2f, 5.4f}, TouchTime = 5.5f, SwapHeight = 100;

Action rise() {
    return moveBy(0.5f, {0, 100});
}

Sprite* coconutOf(const Node* holder) {
    return findSprite(holder, "coconutSp");
}

}  // namespace

CoconutGame::CoconutGame(const Url& uri) : LadyBugLayer(coconutSettings, uri, "coconut_game_scene") {}

void CoconutGame::loadView() {
    if (!openScene()) return;
    renderSceneData(contentNode);
    renderCoconuts();
    createOptions();
    showOptions();
    for (float time : SwapTimes) after(time, [this] { animateCoconuts(); });
    after(TouchTime, [this] { enableTouchOnCoconuts(); });
}

void CoconutGame::renderCoconuts() {
    const std::string coconut = asset("coconut_game/coconut.png");
    for (Point cell : rowIn({25, 50, visibleSize.width - 50, visibleSize.height - 200}, Coconuts).cells) {
        Node* holder = coconutHolders.emplace_back(addPicture(contentNode, {}, cell));
        holder->setContentSize(sizeOf(coconut));
        addPictureInCenter(holder, coconut, CoconutZ, "coconutSp");
    }
}

// The ladybug begins on the left; the others hide leaves or lemons.
void CoconutGame::createOptions() {
    tintByChance(addPictureInCenter(coconutHolders.front(), asset("coconut_game/bug_white.png"), ItemZ, "ladybug"));
    // Four kinds for two places: entry 0 goes unused, and the two that are shown may be alike or
    // differ.
    std::array kinds{"leaf", "lemon", "leaf", "lemon"};
    std::ranges::shuffle(kinds, rng());
    for (int i = 1; i < Coconuts; ++i)
        addPictureInCenter(coconutHolders[i], asset("coconut_game/{0}.png", kinds[i]), ItemZ, kinds[i]);
}

void CoconutGame::showOptions() {
    for (Node* holder : coconutHolders) coconutOf(holder)->run(sequence(wait(1), rise(), wait(1), reverse(rise())));
}

void CoconutGame::animateCoconuts() {
    // Shuffles the list, not the screen: the first two entries are then a random pair, and the
    // third coconut stays put. The same pair may come up again.
    std::ranges::shuffle(coconutHolders, rng());
    Node *one = coconutHolders[0], *other = coconutHolders[1];
    one->run(jumpTo(1, other->position(), SwapHeight, 1));
    other->run(jumpTo(1, one->position(), SwapHeight, 1));
}

// --- the child's guess

void CoconutGame::enableTouchOnCoconuts() {
    for (Node* holder : coconutHolders) {
        // A coconut that is still rising or falling refuses taps, and once the ladybug is found
        // they all do.
        const auto isAtRest = [this, holder] { return !isFinished && coconutOf(holder)->actionCount() == 0; };
        onTap(holder, [this, holder] { liftCoconut(holder); },
              {.when = Tap::ReleasedAnywhere, .swallow = false, .allowed = isAtRest});
    }
}

void CoconutGame::liftCoconut(Node* holder) {
    Sprite* coconut = coconutOf(holder);
    if (!DomUtils::querySelector(holder, "ladybug")) {
        coconut->run(sequence(rise(), reverse(rise())));
        return;
    }
    const auto changeCoconutStatus = [this, coconut] { coconut->setTexture(asset("coconut_game/coconut_open.png")); };
    coconut->run(sequence(rise(), wait(0.1f), call(changeCoconutStatus)));
    onActivityComplete();
}

}  // namespace WhApp::ActivityCommon
