/*
 * Draws the right-hand meters, the coin count and the fireworks for the car games. `addMeter`
 * hangs a picture at the right edge and answers an empty box, which the caller keeps and fills.
 * `createCoinMeter` keeps its box in `coinLabel`, and `updateCoinCount` writes there, so the meter
 * has to exist before a coin is counted.
 */
#include "activities/cars/CarGameLayer.h"

#include "controls/dialogs/WhLabel.h"
#include "kit/Fireworks.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view coinMeterImgSrc = "activities/car_racing_activity_v1/coin_score.png";
constexpr std::string_view fireWorkParticleImgSrc = "activities/car_racing_activity_v1/particle_texture1.png";
constexpr float MeterMargin = 10, SecondsBetweenBursts = 0.8f;

void startFireWork(Node* sky, int z) {
    addFirework(sky, sky->contentSize(), fireWorkParticleImgSrc, 0.3f, z);
    playSound("effect_fireworks");
}

}  // namespace

div* CarGameLayer::addMeter(std::string_view picture, Size reading, float belowTop, int z) {
    const Size size = sizeOf(picture);
    div* meter = div::create(size);
    meter->setPosition(onScreen(1, 1) - Point{MeterMargin + size.width / 2, belowTop});
    addPictureInCenter(meter, picture);
    contentNode->add(meter, z);
    div* box = div::create(reading);
    meter->addChildToLeft(box);
    return box;
}

void CarGameLayer::createCoinMeter(float belowTop, int z) {
    coinLabel = addMeter(coinMeterImgSrc, sizeOf(coinMeterImgSrc) * 0.6f, belowTop, z);
    DomUtils::setSelector(coinLabel, "coinLabel");
    // Shows the count as it stands, not 0, for a layer may have set it before its meter is built.
    updateCoinCount(coinCount);
}

void CarGameLayer::updateCoinCount(int count) {
    coinCount = count;
    Label* number = WhLabel::createBoldTextLabel(std::to_string(count), 12);
    number->setColor(Color3::Red);
    coinLabel->removeChildren();
    coinLabel->addChildInCenter(number);
}

void CarGameLayer::showFireworks(Node* sky, int z) {
    // The cast drops the fraction: 6 / 0.8 is about 7.5, which gives 7 bursts.
    const auto bursts = std::uint32_t(FireworkSeconds / SecondsBetweenBursts);
    sky->every(
        SecondsBetweenBursts, "startFireWork", [sky, z] { startFireWork(sky, z); }, bursts);
}

}  // namespace WhApp::ActivityCommon
