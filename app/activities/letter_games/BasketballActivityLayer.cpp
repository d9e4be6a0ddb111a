/*
 * Plays a throwing game: a tap sends the ball straight up and back, and on the way down a repeated
 * check looks for baskets gliding past. shootBall locks out further taps, detectBasketHit scores
 * and notes the hit, and processBallShoot settles the throw when the ball is home. A miss uses up
 * a spare ball, and a miss without spares ends the game.
 */
#include "activities/letter_games/BasketballActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

struct Difficulty {
    int basketSlots;  // one of them is empty
    float basketSpeed;
};
// One row for each replay count, with fewer and faster baskets later on. The replay limit is taken
// from the table's size, so a row added here also allows one more play.
constexpr Difficulty ByReplay[] = {{6, 35}, {6, 35}, {5, 43.75f}, {4, 52.5f}};

const LetterGameSettings game{.page = {.activity = {.name = "BasketballActivityLayer", .adId = "WHAdId_Basketball_Top"},
                                       .topBarColor = "E9CC86",
                                       .replayLimit = std::size(ByReplay)},
                              .instruction = "basketball_game_narration"};
const OwnPageRow<BasketballActivityLayer> row{game.page.activity.name};

constexpr std::string_view asset_basketball = "common/chrome/quiz/basketball_ball.png";
constexpr std::string_view asset_basketball_scoreboard = "common/chrome/quiz/basketball_scoreboard.png";
constexpr std::string_view asset_basket = "common/chrome/quiz/basketball_basket.png";
constexpr std::string_view asset_background = "common/backgrounds/background_fullbleed/background_basketball_2.png";
constexpr std::string_view collisionCheckKey = "basket_check";

enum Z { ShowerZ = 1, FallingBallZ = 400, BasketZ = 500, BallZ = 504, ScoreboardZ = 5000 };
constexpr int RackRows = 3, RackColumns = 2;
constexpr Point RackCorner{60, 15};
constexpr float SpareBallScale = 0.4f, ScaleAtTheTop = 0.75f, ThrowSpeed = 250, HitOverlap = 90;

}  // namespace

BasketballActivityLayer::BasketballActivityLayer(const Url& uri) : LetterGameActivityLayer(game, uri) {}

void BasketballActivityLayer::loadView() {
    addPictureInCenter(contentNode, asset_background);
    loadBasketBalls();
    addBaskets();
    Sprite* board =
        addPicture(contentNode, asset_basketball_scoreboard, onScreen(1, 0), ScoreboardZ, "basketballScoreboard");
    board->setAnchor(1, 0);
    addPointsBox(board, 0.63f, 30, "c6ff00");
    onTapAnywhere([this](const Touch&) { shootBall(); });
}

void BasketballActivityLayer::loadBasketBalls() {
    const Size size = sizeOf(asset_basketball), spare = size * SpareBallScale;
    for (int i = 0; i < RackRows * RackColumns; ++i) {
        // The rack fills from the bottom, two to a row: ball 3 goes to column 1 of row 1.
        const Point at =
            RackCorner + Point{float(i % RackColumns) * spare.width, float(i / RackColumns) * spare.height};
        spareBalls_.push_back(addPicture(contentNode, asset_basketball, at, BallZ, filled("ballSet_{0}", i + 1)));
        spareBalls_.back()->setScale(SpareBallScale);
    }
    // Anywhere between the rack and the scoreboard.
    Point ballHome = onScreen(anyBetween(20, 70) / 100, 0.15f);
    // The last spare stands in the right column, so its edge marks the end of the rack; its box is
    // read after scaling. The limit at the scoreboard is applied second and wins if the two
    // conflict.
    ballHome.x = std::max(ballHome.x, spareBalls_.back()->boundingBox().maxX() + size.width / 2);
    ballHome.x = std::min(ballHome.x, visibleSize.width - 0.8f * sizeOf(asset_basketball_scoreboard).width);
    ball_ = addPicture(contentNode, asset_basketball, ballHome, BallZ, "ball");
}

void BasketballActivityLayer::addBaskets() {
    const auto [basketSlots, basketSpeed] = ByReplay[counters().replays];
    // The band reaches a quarter of the screen past both sides, so the baskets turn up and
    // disappear out of sight.
    const Rect band{onScreen(-0.25f, 0.5f), {1.5f * visibleSize.width, 0.3f * visibleSize.height}};
    const auto basketLocations = LayoutHelper::getLocationsInGrid(band, LayoutGrid::Regular, 1, basketSlots).cells;
    // Begins at 1 to leave the first slot empty: six slots hold five baskets, four hold three.
    for (std::size_t slot = 1; slot < basketLocations.size(); ++slot) {
        Sprite* basket = addPicture(contentNode, asset_basket, basketLocations[slot], BasketZ, "basket");
        glideForever(basket, basketLocations.front(), basketLocations.back(), basketSpeed);
        baskets_.push_back(basket);
    }
}

void BasketballActivityLayer::shootBall() {
    // Taps during a throw are ignored. Otherwise home would be read from a ball in the air, and
    // the ball would come to rest there.
    if (std::exchange(isShooting_, true)) return;
    const Point home = ball_->position(), top{home.x, 0.78f * visibleSize.height};
    const float seconds = home.distanceTo(top) / ThrowSpeed;
    // The check starts only at the top, so a rising ball cannot score. Its z drops from 504 to
    // 400, below the baskets at 500, and it falls behind them.
    const Action turnsRound = call([this] {
        every(0.05f, collisionCheckKey, [this] { detectBasketHit(); });
        ball_->setZ(FallingBallZ);
    });
    // Up and down take the same time: 250 units at speed 250 are one second each way.
    ball_->run(sequence(together(moveTo(seconds, top), scaleTo(seconds, ScaleAtTheTop)), turnsRound,
                        together(moveTo(seconds, home), scaleTo(seconds, 1)), call([this] { processBallShoot(); })));
    playSound("effect_object_moving");
}

// Each check scores anew, so a throw through a basket's middle earns the most.
void BasketballActivityLayer::detectBasketHit() {
    // The loop does not stop at the first hit, so each basket that the ball overlaps by 90 percent
    // or more scores in the same check.
    for (const Sprite* basket : baskets_) {
        if (DomUtils::spriteSrcOverlapPercentage(ball_, basket) < HitOverlap) continue;
        isBasketHit_ = true;
        playSound("effect_coin_sound");
        addBurst(contentNode, ball_->position(), asset_basketball);
        addPoints(1);
    }
}

void BasketballActivityLayer::processBallShoot() {
    // Comes first, so that a ball resting at home is no longer checked.
    unschedule(collisionCheckKey);
    ball_->setZ(BallZ);
    // Reads the hit and clears it for the next throw. A hit costs no ball; with six spares, the
    // seventh miss ends the game.
    if (!std::exchange(isBasketHit_, false)) {
        // Returns with isShooting_ still set, so no further throw can start once the game is over.
        if (spareBalls_.empty()) return callComplete();
        spareBalls_.back()->remove();
        spareBalls_.pop_back();
    }
    isShooting_ = false;
}

void BasketballActivityLayer::showReplayButton() {
    addShower(contentNode, asset_basketball, {.z = ShowerZ});
    // The base class's button is held back until the letter has been spoken for a while.
    play(timeline({{0.7f, sayLetter("b", "alphabet_object_ball")},
                   {4.1f, [this] { LetterGameActivityLayer::showReplayButton(); }}}));
}

void BasketballActivityLayer::replayRefused() {
    recordEvent(EventType::ActivityCancelled, "BasketballActivityNavigateBack");
}

}  // namespace WhApp::ActivityCommon
