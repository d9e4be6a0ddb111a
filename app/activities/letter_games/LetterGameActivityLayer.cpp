/*
 * Keeps the score, the lives and the end of a match for the letter games, whatever a game chooses
 * to show of them. The views are optional: a change of points or lives goes to the digits, labels
 * and hearts that a game has added and passes over the others. `addHearts` and `addLifeCounter`
 * also set the number of lives, so one of them has to run before `loseLife`. The last loss leads
 * through `callComplete` to the game's own `stopPlaying` and on to the end of the activity.
 */
#include "activities/letter_games/LetterGameActivityLayer.h"

#include "common/AppManager.h"
#include "controls/dialogs/WhLabel.h"
#include "storage/DataStore.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view numberSetFormat = "number_set29_large_{0}";
constexpr float DigitPitch = 0.80f;  // of a digit's height
constexpr float HighScoreSeconds = 2, HighScoreFontSize = 10;
constexpr int HeartZ = 504;
constexpr float LifeFontSize = 15;
constexpr float HeartFadeInSeconds = 1, BlinkSeconds = 0.2f;

std::string pictureOfDigit(int digit) {
    return Utilities::getRealWorldObjectUriFromObjId(filled(numberSetFormat, digit));
}

Label* addLabel(Node* parent, std::string_view text, float fontSize, std::string_view color, std::string_view selector,
                bool isBold = false) {
    Label* label =
        isBold ? WhLabel::createQuizTextBoldLabel(text, fontSize) : WhLabel::createQuizTextLabel(text, fontSize);
    label->setTextColor(Utilities::parseHexColor(color));
    DomUtils::setSelector(label, selector);
    parent->add(label);
    return label;
}

}  // namespace

Point standingOn(Point foot, std::string_view picture) {
    // A picture 80 high on a foot at y = 100 gets its middle at 140.
    return foot + Point{0, sizeOf(picture).height / 2};
}

Action blinkAfterHit() {
    // Two rounds of 0.2 seconds out and 0.2 in make 0.8 seconds, and the sprite ends visible.
    return repeat(2, sequence(fadeOut(BlinkSeconds), fadeIn(BlinkSeconds)));
}

LetterGameActivityLayer::LetterGameActivityLayer(const LetterGameSettings& game, const Url& uri)
    : OwnPageActivityLayer(game.page, uri), game_(game) {}

void LetterGameActivityLayer::enterPage() {
    OwnPageActivityLayer::enterPage();
    // `isTaskTold` turns true only after the sentence has been spoken, so a game can hold back
    // until then.
    run(sequence(say(std::string(game_.instruction)), untilSaid(), call([this] { isTaskTold = true; })));
}

void LetterGameActivityLayer::onTapAnywhere(std::function<void(const Touch&)> tapped) {
    contentNode->onTouches({.ended = [this, tapped](const Touches& touches) {
        // Asked at each tap, since the handler stays in place after the end. Of several touches
        // only the first in the list counts.
        if (!isComplete()) tapped(touches.front());
    }});
}

// --- the score

Sprite* LetterGameActivityLayer::addDigitBoard(const DigitBoard& look, Point at, Point anchor) {
    Sprite* board = addPicture(contentNode, look.picture, at, Topmost, look.selector);
    board->setAnchor(anchor);
    const std::string best = filled("Hi-Score: {0}", getHighScore());
    Label* label = addLabel(board, best, HighScoreFontSize, look.textColor, "scoreLabel");
    label->setPosition(shareOf(board, look.textAt.x, look.textAt.y));

    Node* row = Node::create();
    DomUtils::setSelector(row, "scoreDiv");
    row->setPosition(label->position() + look.digitsOffset);
    row->setVisible(false);
    board->add(row);
    // Goes from the last place to the first, so that `digits_[0]` is the units. With six digits of
    // height 16 the pitch is 12.8, and x runs from 2.5 * 12.8 = 32 down to -32.
    for (int place = look.digitCount; place >= 1; --place) {
        const float x = (float(place) - float(look.digitCount + 1) / 2) * DigitPitch * look.digitHeight;
        Sprite* digit = addPicture(row, pictureOfDigit(0), {x, 0}, 0, filled("digit_{0}", place));
        // The lower bound of 1 avoids a division by zero for a picture without height.
        digit->setScale(look.digitHeight / std::max(digit->contentSize().height, 1.f));
        digit->setColor(Utilities::parseHexColor(look.digitColor));
        digits_.emplace_back(digit);
    }
    updateScoreBoard();
    board->once(HighScoreSeconds, "scheduleScoreboardUpdateCallBack", [label, row] {
        label->setVisible(false);
        row->setVisible(true);
    });
    return board;
}

void LetterGameActivityLayer::addPointsBox(Node* board, float foot, float fontSize, std::string_view textColor) {
    pointsLabel_ = addLabel(board, std::to_string(currentScore), fontSize, textColor, "pointsLabel");
    // Anchored at the middle of its lower edge, so a longer number grows evenly to both sides and
    // keeps its foot.
    pointsLabel_->setAnchor(0.5f, 0);
    pointsLabel_->setPosition(shareOf(board, 0.5f, foot));
}

void LetterGameActivityLayer::addPoints(int points) {
    currentScore += points;
    updateScoreBoard();
    keepHighScore();  // at once: the app may be killed at any moment
}

void LetterGameActivityLayer::updateScoreBoard() {
    if (pointsLabel_) pointsLabel_->setText(std::to_string(currentScore));
    int rest = currentScore;
    // Units come first: 250 on six places sets 0, 5, 2, 0, 0, 0. A score with more digits than
    // there are places shows only its lowest ones.
    for (Sprite* digit : digits_) {
        digit->setTexture(pictureOfDigit(rest % 10));
        rest /= 10;
    }
}

int LetterGameActivityLayer::getHighScore() const {
    // A negative number from the settings counts as 0.
    return std::max(AppManager::userSettings()->getIntKey(game_.highScoreKey), 0);
}

void LetterGameActivityLayer::keepHighScore() const {
    // Without a key nothing is stored, and a score that only equals the best is not written again.
    if (game_.highScoreKey.empty() || currentScore <= getHighScore()) return;
    AppManager::userSettings()->setKey(game_.highScoreKey, std::to_string(currentScore));
}

// --- lives

void LetterGameActivityLayer::addHearts(const Hearts& look, Point corner) {
    lives_ = look.lives;
    heartFadeOutSeconds_ = look.fadeOutSeconds;
    const Size size = sizeOf(look.picture) * look.scale;
    const float pitch = look.pitch > 0 ? look.pitch : size.width;
    // Every place gets a heart, the empty ones at opacity 0, so `gainLife` only has to fade one
    // in. `hearts_[i]` is filled as long as i is below `lives_`. With a pitch of 40 the middles
    // lie 20, 60, 100 and so on from the corner.
    for (int number = 1; number <= look.maxHearts; ++number) {
        const float way = (float(number) - 0.5f) * pitch;
        const Point at = corner + Point{look.isFromLeft ? way : -way, -size.height / 2};
        Sprite* heart = addPicture(contentNode, look.picture, at, HeartZ, filled(look.selector, number));
        heart->setScale(look.scale);
        if (number > lives_) heart->setOpacity(0);
        hearts_.emplace_back(heart);
    }
}

void LetterGameActivityLayer::addHearts(const Hearts& look) {
    const Size size = sizeOf(look.picture) * look.scale;
    // The cell is the heart's size, scaled in proportion until its width equals the pitch.
    const Size cell = look.pitch > 0 ? size * (look.pitch / size.width) : size;
    Point corner = onScreen(1, 1) - look.inset;
    // Five hearts in cells 40 wide move in by 0.05 * 40 * 5 = 10.
    if (look.inset.x == 0) corner.x -= 0.05f * cell.width * float(look.maxHearts);
    // The other `addHearts` takes half a heart's height off again, so the hearts' middles lie half
    // a cell above the foot. With a cell 50 high and hearts of 40 that is 45 - 20 = 25.
    if (look.foot > 0)
        corner.y = onScreen(0, look.foot).y - Utilities::getNavButtonsYOffset() + (cell.height + size.height) / 2;
    addHearts(look, corner);
}

Label* LetterGameActivityLayer::addLifeCounter(const LifeCounter& look, Node* parent, Point iconAt, Point numberAt) {
    // A counter alone leaves `hearts_` empty, so `isHeartMissing` is false and `gainLife` refuses.
    lives_ = look.lives;
    addPicture(parent, look.icon, iconAt);
    addLabel(parent, "X", LifeFontSize, look.color, "", look.isBold)
        ->setPosition(iconAt + Point{sizeOf(look.icon).width, 0});
    livesLabel_ = addLabel(parent, std::to_string(lives_), LifeFontSize, look.color, "lives", look.isBold);
    livesLabel_->setPosition(numberAt);
    return livesLabel_;
}

void LetterGameActivityLayer::loseLife() {
    if (isComplete()) return;
    // Lowered first, so that the new count is the index of the last filled heart: going from 3
    // lives to 2 fades `hearts_[2]`. The check above stops the count from falling further once the
    // game is over.
    --lives_;
    if (livesLabel_) livesLabel_->setText(std::to_string(lives_));
    if (!hearts_.empty()) {
        Sprite* heart = hearts_[std::size_t(lives_)];
        // The heart may still be fading in from `gainLife`, and two fades at once would work
        // against each other.
        heart->stopActions();
        heart->run(fadeOut(heartFadeOutSeconds_));
    }
    if (lives_ == 0) callComplete();
}

bool LetterGameActivityLayer::gainLife() {
    if (!isHeartMissing() || isComplete()) return false;
    // The old count is the index of the first empty place: with 3 lives `hearts_[3]` fills, and
    // the count becomes 4.
    Sprite* heart = hearts_[std::size_t(lives_++)];
    heart->stopActions();
    heart->run(fadeIn(HeartFadeInSeconds));
    return true;
}

// --- the end

void LetterGameActivityLayer::endVisitClock() {
    ads->unscheduleAll();
}

void LetterGameActivityLayer::callComplete() {
    if (isComplete()) return;
    // Old timers go first, so that those which `stopPlaying` or the ending may start are not ended
    // with them.
    unscheduleAll();
    if (pageSettings.interstitial == OwnPageSettings::AfterAWhile) endVisitClock();
    stopPlaying();
    completeActivity();
}

void LetterGameActivityLayer::showReplayButton() {
    nudge(addReplayButton(activitySettings.replay, visibleSize.center()), game_.replayShift.x, game_.replayShift.y);
}

}  // namespace WhApp::ActivityCommon
