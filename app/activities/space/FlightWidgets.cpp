/*
 * Builds the three gauges of a flight, each putting its pictures together in its constructor. The
 * star count and the health bar change when the flight calls onStarCollected or recordCrash, while
 * the distance meter moves by its own timer. The pieces still in the health bar are themselves the
 * count of lives, so picture and number can't drift apart.
 */
#include "activities/space/FlightWidgets.h"

#include "activities/space/SpaceActivityBase.h"
#include "controls/dialogs/WhLabel.h"

namespace WhApp::ActivityCommon {

namespace {
constexpr int MaximumLives = 10;
constexpr float MeterFoot = 10, MeterHead = 25;  // of the gauge, where the indicator doesn't go
}  // namespace

StarBoard::StarBoard() : label_(WhLabel::createTextLabel("0", 15)) {
    Sprite* frame = Utilities::createSprite("SpaceActivity/scoreboard/star_counter_frame.png");
    setContentSize(frame->contentSize());
    addChildInCenter(frame);
    // The centre is read after setContentSize, as it depends on the size.
    const float starWidth = sizeOf(SpaceActivityAssetStore::Star).width, y = getCenter().y;
    addPicture(frame, SpaceActivityAssetStore::Star, {starWidth / 2, y})->setScale(0.6f);
    label_->setPosition(starWidth * 1.5f, y);
    frame->add(label_);
}

void StarBoard::onStarCollected() {
    label_->setText(std::to_string(++count_));
}

HealthBar::HealthBar() {
    Sprite* plus = Utilities::createSprite("SpaceActivity/healthbar/health_bar_plus.png");
    Sprite* frame = Utilities::createSprite("SpaceActivity/healthbar/health_bar_progress_frame.png");
    setContentSize(plus->contentSize().width + frame->contentSize().width, plus->contentSize().height);
    addChildToLeft(plus);
    for (int life = 1; life <= MaximumLives; ++life) {
        pieces_.push_back(Utilities::createSprite("SpaceActivity/healthbar/health_bar_progress_piece.png"));
        DomUtils::setSelector(pieces_.back(), filled("healthbar_piece_{0}", life));
        addChildToLeft(pieces_.back());
    }
    // The frame goes midway between the first and last piece, so all pieces must have their places
    // by now.
    frame->setPosition(Utilities::getMidPointOfTwoCoordinates(pieces_.front()->position(), pieces_.back()->position()));
    add(frame);
}

void HealthBar::recordCrash() {
    // With no pieces left a crash changes nothing, so the lives never fall below zero.
    if (pieces_.empty()) return;
    pieces_.back()->remove();
    pieces_.pop_back();
}

DistanceMeter::DistanceMeter(int steps) {
    Sprite* gauge = Utilities::createSprite("SpaceActivity/timebar/distance_meter.png");
    setContentSize(gauge->contentSize());
    addChildInCenter(gauge);
    Sprite* indicator =
        addPicture(gauge, "SpaceActivity/timebar/distance_meter_indicator.png", {getCenter().x + 2, MeterFoot});
    // The climb is cut to whole points, so the indicator can stop a little short but doesn't pass
    // the head. A gauge 350 high with 25 steps gives 315 / 25 = 12.6, cut to 12, and a climb of
    // 300. The steps must be more than zero.
    const Point step{0, std::trunc((contentSize().height - MeterHead - MeterFoot) / float(steps))};
    every(
        1, "MeterIndicatorUpdateTickKey", [indicator, step] { displace(indicator, step); }, steps);
}

}  // namespace WhApp::ActivityCommon
