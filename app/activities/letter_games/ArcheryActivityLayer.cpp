/*
 * Plays one archery stage: a bobbing arrow is shot by a tap, and a repeated check looks for a
 * fruit it overlaps. Hits pass through detectCollision and misses through the end of the flight,
 * and both meet in reloadArrow, which settles the spare arrows and either readies the next shot or
 * ends the stage. The end stores the next stage and replays, or goes back. The last stage refills
 * its tree, so only running out of arrows ends it.
 */
#include "activities/letter_games/ArcheryActivityLayer.h"

#include "common/Fonts.h"
#include "common/Navigator.h"
#include "controls/dialogs/WhLabel.h"
#include "kit/Turns.h"
#include "platform/Instrumentation.h"

namespace WhApp::ActivityCommon {

namespace {

// The rules of one stage. A hit outside the middle earns 1 point in each stage, and bullseyePoints
// replaces that 1. Where usesUpArrows is false a miss costs nothing, so the stage ends only when
// the tree is empty.
struct ArcheryStage {
    std::string_view fruitName;
    float targetScale, arrowLength, arrowSpeed;
    int background, minTargets, bullseyePoints;
    bool usesUpArrows = true;
};
constexpr ArcheryStage Stages[] = {
    {"apple", 1.25f, 1.5f, 100, 2, 3, 2, false},
    {"apple", 1.25f, 1.5f, 110, 2, 4, 2, false},
    {"apricot", 1.25f, 1.5f, 100, 2, 4, 2},
    {"avocado", 1.1f, 1.15f, 120, 2, 4, 3},
    {"apricot", 1.1f, 1.1f, 100, 4, 5, 3},
    {"avocado", 1, 1.1f, 100, 5, 5, 4},
    {"apricot", 0.85f, 1, 100, 4, 5, 6},
    {"apple", 0.85f, 1, 100, 5, 6, 6},
    {"apple", 0.9f, 1, 100, 3, 4, 5},  // the fruit grows again for as long as there are arrows
};
constexpr int stageCount = std::size(Stages), LastStage = stageCount - 1;

const LetterGameSettings game{.page = {.activity = {.name = "ArcheryActivityLayer",
                                                    .folder = "common/chrome/quiz/",
                                                    .adId = "WHAdId_Archery_Top",
                                                    .reports = Reports::None,
                                                    .startEvent = "ArcheryActivityStart",
                                                    .music = {"Plumtarn/homepage_music.mp3", 0.4f}},
                                       .topBarColor = "87D3E1",
                                       .replayLimit = stageCount},
                              .instruction = "archery_instruction",
                              .highScoreKey = "ArcheryActivityLayerHighScore"};
const OwnPageRow<ArcheryActivityLayer> row{game.page.activity.name};

constexpr std::string_view GamePlayCountKey = "ArcheryActivityLayer_GamePlayCountKey";
constexpr std::string_view CurrentGameLevelIndexKey = "ArcheryActivityLayer_CurrentGameLevelIndexKey";
constexpr std::string_view asset_background_format =
    "common/backgrounds/background_fullbleed/background_archery_{0}.png";
constexpr std::string_view asset_object_format = "archery_{0}_on_tree_{1}.png";
constexpr std::string_view asset_object_hit_format = "archery_apple_on_ground_{0}.png";

enum Z { TreeZ = 1, ArrowZ = 50, FruitZ = 500, SpareArrowZ = 504, EndScreenZ = 550 };
constexpr int arrowsPerStage = 12, ArrowLooks = 14, PointsPerSpareArrow = 2, PlaysWithHint = 3;
constexpr int FirstBatchThatGivesArrowsBack = 3;
constexpr float FlightSpeed = 350, HitOverlap = 40, BullseyeShare = 0.15f;
constexpr float SuccessSeconds = 5, FailureSeconds = 4;

// Kept outside the layer because each stage has a new one. loadView copies it into currentScore
// and score writes it back.
int archeryScore = 0;  // outlives the page of a stage

// The plays before this one, which is counted.
int getGamePlayCount() {
    const int count = storedIndex(GamePlayCountKey, INT_MAX);
    storeIndex(GamePlayCountKey, count + 1);
    return count;
}

void reportContext(EventType event, const std::string& context) {
    Instrumentation::getInstance()->logFBAEvent(event, {{"context", context}});
}

}  // namespace

// The stored stage goes into both indices. stageIndex_ is const and keeps this page's rules in
// force after winStage has moved currentSetIndex_ on. It is initialised from currentSetIndex_, so
// that member must stay declared before it.
ArcheryActivityLayer::ArcheryActivityLayer(const Url& uri)
    : LetterGameActivityLayer(game, uri),
      currentSetIndex_(resumeIndex(CurrentGameLevelIndexKey, stageCount)),
      stageIndex_(currentSetIndex_) {}

// --- the view

void ArcheryActivityLayer::loadView() {
    // Without replays this is a fresh start and the score begins at zero; after a replay it runs
    // on from the stage before.
    if (counters().replays == 0) archeryScore = 0;
    currentScore = archeryScore;
    const bool isLast = stageIndex_ == LastStage;
    recordEvent(EventType::ActivityStart,
                isLast ? "ArcheryActivityLastStageComplete" : filled("ArcheryActivityEnterStage{0}", stageIndex_ + 1));

    const ArcheryStage& rules = Stages[stageIndex_];
    addPictureInCenter(contentNode, filled(asset_background_format, rules.background));
    const std::string_view tree = rules.fruitName == "avocado" ? "tree_avocado_2" : "tree_common_1";
    addPicture(contentNode, filled("common/chrome/tree/{0}.png", tree), onScreen(0.75f, 0.5f), TreeZ);
    loadMoreTargets();
    loadArrows();
    addDigitBoard({.picture = "common/chrome/quiz/scoreboard_archery.png",
                   .textAt = {0.5f, 0.7f},
                   .textColor = "3D00D7",
                   .digitColor = "000000",
                   .digitCount = 3},
                  onScreen(1, 0), {1, 0});
    // The count is that of earlier plays, so the hint appears at counts 0, 1 and 2. The call also
    // adds one to the stored count, so it must run once a page.
    if (getGamePlayCount() < PlaysWithHint) showHandHint();

    const std::string level = isLast ? "Final Stage" : filled("Level {0}", stageIndex_ + 1);
    Node* banner = addTextPanel("level_repr_background_1.png", level, SpareArrowZ + 1);
    banner->setPosition(banner->contentSize().center() + Point{50, 3});
    banner->run(fadeOut(2));

    // The tap and the check both use currentArrow_, so they are set up only after loadArrows has
    // made it.
    onTapAnywhere([this](const Touch&) { shootArrow(); });
    every(0.05f, "collision_check", [this] { detectCollision(); });
}

// Hangs a new batch of fruit in randomly chosen cells of a grid of three by three. It serves for
// the first batch and, on the last stage, for each refill.
void ArcheryActivityLayer::loadMoreTargets() {
    const Rect crown{onScreen(0.5f, 0.155f), {0.5f * visibleSize.width, 0.7f * visibleSize.height}};
    std::vector<Point> targetLocations = LayoutHelper::getLocationsInGrid(crown, LayoutGrid::Regular, 3, 3).cells;
    targetLocations.erase(targetLocations.begin() + 1);  // the trunk
    std::ranges::shuffle(targetLocations, rng());

    // Without the trunk eight cells are left. minTargets plus the possible extra one must not
    // exceed that, or resize would add points that are no cells; the largest case now is 6 + 1 =
    // 7.
    const ArcheryStage& rules = Stages[stageIndex_];
    // One more at times: the most is the least or one above, and the count is drawn up to that.
    const int more = stageIndex_ == LastStage ? std::min(batches_, 1) : randomBelow(1 + randomBelow(2));
    // Counted after the extra fruit is worked out, so the first batch of the last stage has 4 + 0
    // fruits and each later one 4 + 1.
    ++batches_;
    targetLocations.resize(std::size_t(rules.minTargets + more));
    for (Point spot : targetLocations) {
        const int variant = rules.fruitName == "avocado" ? 1 : 1 + randomBelow(2);
        Sprite* fruit =
            addPicture(contentNode, asset(asset_object_format, rules.fruitName, variant), spot, FruitZ, "target");
        // The tag remembers the variant, so that a fallen apple can show the matching picture on
        // the ground.
        fruit->setTag(variant);
        fruit->setScale(rules.targetScale);
        targets_.push_back(fruit);
    }
}

void ArcheryActivityLayer::loadArrows() {
    const ArcheryStage& rules = Stages[stageIndex_];
    arrowImage_ = filled("common/arrow_set1/archery_arrow_{0}.png", 1 + randomBelow(ArrowLooks));
    // The height may lie below the lower turning point of moveArrow. That does no harm, since the
    // first way leads up to the top.
    const int y = Utilities::getRandomNumberWithinRange(30, int(0.8f * visibleSize.height));
    currentArrow_ = addPicture(contentNode, arrowImage_, {rules.targetScale * 0.15f * visibleSize.width, float(y)},
                               ArrowZ, "arrow");
    currentArrow_->setScale(rules.arrowLength, rules.targetScale);
    moveArrow();

    // One of the twelve arrows is already in place, which leaves eleven spares. Position i in
    // spareArrows_ is shown while i is below arrowsRemaining_.
    arrowsRemaining_ = arrowsPerStage - 1;
    for (int i = 0; i < arrowsRemaining_; ++i) {
        const Point at = onScreen(0.4f, 0) + Point{16 * float(i), -30};
        spareArrows_.push_back(addPicture(contentNode, arrowImage_, at, SpareArrowZ, filled("arrowSet_{0}", i + 1)));
        spareArrows_.back()->setRotation(-90);
    }
}

// Starts the bobbing from wherever the arrow is. The first way to the top is run once, and after
// it the loop goes between the two turning points.
void ArcheryActivityLayer::moveArrow() {
    const Point start = currentArrow_->position();
    const Point top{start.x, 0.8f * visibleSize.height}, bottom{start.x, 0.22f * visibleSize.height};
    auto way = [this](Point from, Point to) {
        // Dividing the distance by the speed keeps the pace equal on short and long ways: 290
        // units at speed 100 take 2.9 seconds.
        return moveTo(from.distanceTo(to) / Stages[stageIndex_].arrowSpeed, to);
    };
    currentArrow_->run(sequence(way(start, top), forever(sequence(way(top, bottom), way(bottom, top)))));
}

void ArcheryActivityLayer::showHandHint() {
    Sprite* hand = addPicture(contentNode, asset("hand.png"), onScreen(0.2f, 0.5f), Topmost, "hand");
    hand->run(sequence(repeat(2, pulse(0.5f, 1.2f)), fadeOut(1), removeSelf()));
}

Node* ArcheryActivityLayer::addTextPanel(std::string_view picture, const std::string& text, int z) {
    Sprite* panel = addPicture(contentNode, asset(picture), {}, z);
    panel->setOpacityCascades(true);
    Label* label = WhLabel::createLabel(text, Fonts::PoppinsSemiBold, 20);
    label->setTextColor(Color3::Black);
    label->setPosition(shareOf(panel, 0.5f, 0.5f));
    panel->add(label);
    return panel;
}

// --- a shot

void ArcheryActivityLayer::shootArrow() {
    // The goal lies half a screen beyond the right edge. Arriving there means that nothing was
    // hit, which is why the call after the move reports a miss.
    const Point from = currentArrow_->position(), to{1.5f * visibleSize.width, from.y};
    // Ends the bobbing, which would otherwise pull the arrow off its line. A tap during the flight
    // also drops the earlier flight with its call, so one arrow is not reloaded twice.
    currentArrow_->stopActions();
    currentArrow_->run(
        sequence(moveTo(from.distanceTo(to) / FlightSpeed, to), call([this] { reloadArrow(false, false); })));
    playSound("effect_whoosh");
}

// Runs every 0.05 seconds, in which an arrow at speed 350 moves 17.5 units. At most one fruit is
// taken at each check, the first in the list that overlaps enough.
void ArcheryActivityLayer::detectCollision() {
    const auto hit = std::ranges::find_if(targets_, [this](const Sprite* fruit) {
        return DomUtils::spriteSrcOverlapPercentage(currentArrow_, fruit) >= HitOverlap;
    });
    if (hit == targets_.end()) return;
    // The pointer is copied before erase and before a refill, since both can make the iterator
    // invalid.
    Sprite* fruit = *hit;
    targets_.erase(hit);
    // The refill must come before reloadArrow, which takes an empty list as the end of the stage.
    if (targets_.empty() && stageIndex_ == LastStage) loadMoreTargets();

    const float offCentre = std::abs(currentArrow_->position().y - fruit->position().y);
    // Only the height counts. With a picture 100 high, an arrow up to 15 units above or below the
    // middle is a bullseye.
    const bool isBullseye = offCentre <= BullseyeShare * fruit->contentSize().height;
    score(isBullseye ? Stages[stageIndex_].bullseyePoints : 1);
    targetFallingAnimation(fruit, isBullseye);
    reloadArrow(true, isBullseye);
}

// The fruit has already left targets_, so it cannot be hit again while it falls. A bullseye splits
// it, another hit puts an apple's ground picture in place, and the remaining fruits are tilted.
void ArcheryActivityLayer::targetFallingAnimation(Sprite* fruit, bool isBullseye) {
    const std::string_view fruitName = Stages[stageIndex_].fruitName;
    if (isBullseye) {
        fruit->setTexture(asset("archery_{0}_split_1.png", fruitName));
        addPicture(fruit, asset("archery_{0}_split_2.png", fruitName), shareOf(fruit, 1.2f, 0.5f));
    } else if (fruitName == "apple") {
        fruit->setTexture(asset(asset_object_hit_format, fruit->tag()));
    } else {
        fruit->setRotation(45);
    }
    DomUtils::setSelector(fruit, "falling");
    fruit->run(sequence(moveTo(1, {fruit->position().x, -0.1f * visibleSize.height}), removeSelf()));
    playSound("effect_star_pop_out_1");
}

void ArcheryActivityLayer::reloadArrow(bool hasHit, bool isBullseye) {
    const bool isLast = stageIndex_ == LastStage;
    // After a hit the flight is still running. Left alone, it would reach its end and reload once
    // more as a miss.
    currentArrow_->stopActions();
    // Clearing the tree turns the spares into points: seven left give 14. This has to happen
    // before callComplete, so that the end screen shows the full score.
    if (targets_.empty()) score(PointsPerSpareArrow * arrowsRemaining_);
    // With no spare left the shot just made was the last one, and the stage ends whether it hit or
    // not.
    if (targets_.empty() || arrowsRemaining_ == 0) return callComplete();

    currentArrow_->setPosition(0.15f * visibleSize.width, currentArrow_->position().y);
    moveArrow();
    // On the last stage a hit costs no arrow, and a miss falls through to the branch below.
    if (isLast && hasHit) {
        // From the third batch on, a bullseye also gives a spare back, up to the eleven that have
        // a picture. The index is used before it grows: with 5 left, picture 5 reappears and the
        // count becomes 6.
        if (isBullseye && batches_ >= FirstBatchThatGivesArrowsBack && arrowsRemaining_ < arrowsPerStage - 1)
            spareArrows_[std::size_t(arrowsRemaining_++)]->setOpacity(255);
    } else if (Stages[stageIndex_].usesUpArrows) {
        // Here the count shrinks first: from 11 to 10, hiding picture 10. It cannot fall below
        // zero, because a count of 0 has returned above.
        spareArrows_[std::size_t(--arrowsRemaining_)]->setOpacity(0);
    }
}

void ArcheryActivityLayer::score(int points) {
    addPoints(points);
    archeryScore = currentScore;
}

// --- the end of a stage

// The page goes on by itself, to the next stage or home.
void ArcheryActivityLayer::showReplayButton() {
    // The last stage cannot be cleared, so any score above zero wins it. That score includes the
    // points brought from earlier stages.
    const bool hasWon = targets_.empty() || (stageIndex_ == LastStage && currentScore > 0);
    hasWon ? winStage() : showFailureEffect();
}

void ArcheryActivityLayer::winStage() {
    reportContext(EventType::ActivityComplete, filled("archery_activity_stage_{0}_complete", stageIndex_));
    // The stage after the last is the first again: (8 + 1) % 9 is 0. It is stored before the wait,
    // so the win is kept even if the child leaves during the end screen.
    currentSetIndex_ = (stageIndex_ + 1) % stageCount;
    storeIndex(CurrentGameLevelIndexKey, currentSetIndex_);
    showSuccessfullEffect();
    after(SuccessSeconds, [this] { replayActivity(); });
}

void ArcheryActivityLayer::showSuccessfullEffect() {
    fadeInEndScreen("common/backgrounds/background_fullbleed/archery_success_background.png");
    Node* panel = addTextPanel("scoreboard_archery_1.png", filled("Score: {0}", currentScore), EndScreenZ + 1);
    panel->setPosition(visibleSize.width - panel->contentSize().width - 10, panel->contentSize().height - 10);
    node("scoreboard")->setVisible(false);

    const std::string_view fruitName = Stages[stageIndex_].fruitName;
    // The shower uses the apple's ground picture, but the tree picture for the other fruits, which
    // have no ground picture in use here.
    const std::string flake =
        fruitName == "apple" ? asset(asset_object_hit_format, 1) : asset(asset_object_format, fruitName, 1);
    addShower(contentNode, flake, {.total = 50, .z = TreeZ});
    std::vector<std::string> sounds{"alphabet_a", "alphabet_phonic_a", filled("fruit_{0}", fruitName)};
    if (fruitName == "avocado") sounds.erase(sounds.begin() + 1);  // it begins with another sound
    play(sequence(wait(0.7f), sayInTurn(sounds, 0.7f)));
}

void ArcheryActivityLayer::showFailureEffect() {
    fadeInEndScreen("common/backgrounds/background_fullbleed/archery_failed_background.png");
    // Nothing is stored on failure, so the same stage is the one to resume.
    after(FailureSeconds, [this] { navigateBackCallback(); });
}

void ArcheryActivityLayer::fadeInEndScreen(std::string_view picture) {
    letAppear(addPictureInCenter(contentNode, picture, EndScreenZ), 2);
}

void ArcheryActivityLayer::report(Moment moment) {
    // Other moments are passed over here; a completed stage is reported by winStage.
    if (moment == Moment::Start)
        reportContext(EventType::ActivityStart, filled("archery_activity_stage_{0}_start", stageIndex_));
}

// Leaving the endless stage counts as finishing it.
void ArcheryActivityLayer::navigateBackCallback() {
    // Before the last stage the base class handles leaving. On it, completion is reported and the
    // page is left directly through the Navigator.
    if (currentSetIndex_ != LastStage) return LetterGameActivityLayer::navigateBackCallback();
    recordEvent(EventType::ActivityStart, "ArcheryActivityNavigateBackLastStage");
    reportContext(EventType::ActivityComplete, "archery_activity_stage_last_exit");
    Navigator::navigateBack();
}

void ArcheryActivityLayer::reportBack() {
    reportContext(EventType::ActivityCancelled, filled("archery_activity_stage_{0}_exit", currentSetIndex_));
}

}  // namespace WhApp::ActivityCommon
