// Where the trips lead: a shop in which to spend a hundred coins, and a court on which to throw five baskets.
#include "activities/lessons/RoadSafetyActivityLayer.h"
#include "controls/dialogs/WhLabel.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr int FrontZ = 20;
constexpr int PocketMoney = 100;
constexpr float CoinsFontSize = 20, ScoreFontSize = 16;

// Places are shares of the screen.
constexpr Point CoinsPlace{0.896f, 0.486f};
constexpr Point AboveHoop{0.5f, 0.845f}, LeftOfHoop{0.2f, 0.8f}, RightOfHoop{0.8f, 0.8f};
constexpr float HoopLeft = 0.46f, HoopRight = 0.54f, LowestThrow = 0.285f, Floor = 0.2f, BoardHeight = 0.76f;
constexpr float BallRise = 0.33f, BoardInset = 0.6f;  // of their own sizes
constexpr float FlightSeconds = 1, RestSeconds = 0.8f;

constexpr std::string_view Praises[] = {"task_3_correct_3", "task_3_correct_5", "task_3_correct_7", "task_3_correct_8"};
// Four praises and one more basket make five: the last basket ends the screen with its closing
// sound instead of a praise.
constexpr int BasketsToWin = std::ssize(Praises) + 1;

std::string scoreText(int baskets) {
    return filled("{0}/{1}", baskets, BasketsToWin);
}

}  // namespace

// --- the shop. An item's tag is its price.

void RoadSafetyActivityLayer::setUpShop() {
    coinCount = PocketMoney;
    coinsLabel = WhLabel::createBoldTextLabel(std::to_string(coinCount), CoinsFontSize);
    coinsLabel->setTextColor({0, 0, 0, 255});
    coinsLabel->setPosition(onScreen(CoinsPlace.x, CoinsPlace.y));
    DomUtils::setSelector(coinsLabel, "coinsLabel");
    contentNode->add(coinsLabel, FrontZ);
}

void RoadSafetyActivityLayer::fruitsAndVegetablesTouchListener(Node* item) {
    onTap(item, [this, item] {
        // An item that costs more than the coins left stays where it is, and the tap changes
        // nothing.
        if (item->tag() <= coinCount) {
            coinCount -= item->tag();
            coinsLabel->setText(std::to_string(coinCount));
            playAlone(clip("coin"));
            item->remove();
        }
        // The list is fetched after the purchase, so the item just bought is not in it.
        const std::vector<Node*> left = DomUtils::querySelectorAll(contentNode, ShopItem);
        // Shopping goes on while something is affordable. With 12 coins and items at 15 and 20
        // left it ends, as it does with no coins or no items.
        if (coinCount > 0 && std::ranges::any_of(left, [this](Node* other) { return other->tag() <= coinCount; }))
            return;
        // reachFinalPosition clears only the listeners of buttons, so without this another tap on
        // an item could end the screen twice.
        for (Node* other : left) other->removeListeners();
        reachFinalPosition();
    });
}

// --- the court

void RoadSafetyActivityLayer::setUpBasketball() {
    basketScore = 0;
    makeBasketBall();
    const std::string picture = asset("scoreboard.png");
    const Point at = onScreen(1, BoardHeight) - Point{BoardInset * sizeOf(picture).width, 0};
    Sprite* board = addPicture(contentNode, picture, at, FrontZ);
    scoreLabel = WhLabel::createBoldTextLabel(scoreText(basketScore), ScoreFontSize);
    scoreLabel->setPosition(shareOf(board, 0.5f, 0.5f));
    board->add(scoreLabel);
}

void RoadSafetyActivityLayer::makeBasketBall() {
    const std::string picture = asset("basketball.png");
    const Point at{visibleSize.width / 2, BallRise * sizeOf(picture).height};
    Sprite* ball = addPicture(contentNode, picture, at, FrontZ, "basketball");
    // A touch has to begin on the ball, but where it is released decides the throw.
    ball->onTouch({.began = [ball](const Touch& touch) { return ball->containsWorldPoint(touch.location); },
                   .ended = [this, ball](const Touch& touch) { throwBall(ball, touch.location); },
                   .swallow = true});
}

void RoadSafetyActivityLayer::throwBall(Node* ball, Point release) {
    const float aim = release.x / visibleSize.width;
    // A low release returns before the listeners are removed, so the same ball can be thrown
    // again.
    if (release.y <= LowestThrow * visibleSize.height) return;
    ball->removeListeners();
    // Released at x = 250 on a screen 480 wide, the aim is 0.52, between 0.46 and 0.54, and the
    // ball goes in. At exactly 0.46 or 0.54 it misses.
    const Point peak = aim <= HoopLeft ? LeftOfHoop : aim >= HoopRight ? RightOfHoop : AboveHoop;
    // The exact comparison works because peak is a copy of one of the three constants. A miss puts
    // an empty action in the sequence.
    const Action count = peak == AboveHoop ? call([this] { updateScoreLabel(); }) : Action();
    // The next ball appears after 1 + 1 + 0.8 = 2.8 seconds. The old one has no listeners by then,
    // so it can't be thrown in flight.
    ball->run(sequence(moveTo(FlightSeconds, onScreen(peak.x, peak.y)), moveTo(FlightSeconds, onScreen(peak.x, Floor)),
                       count, wait(RestSeconds), call([this] { makeBasketBall(); }), removeSelf()));
}

void RoadSafetyActivityLayer::updateScoreLabel() {
    scoreLabel->setText(scoreText(++basketScore));
    // The score is already raised, so baskets 1 to 4 play Praises 0 to 3, and the fifth would be
    // beyond the array.
    if (basketScore < BasketsToWin) playAudioFromFile(Praises[basketScore - 1]);
    if (basketScore == BasketsToWin) reachFinalPosition();
}

}  // namespace WhApp::ActivityCommon
