#include "kit/Effects.h"

#include "controls/ui/DomUtils.h"
#include "kit/Pictures.h"
#include "kit/Script.h"

namespace WhApp::Controls {

Particles* addShower(Node* parent, std::string_view picture, Shower shower) {
    Particles* rain = Particles::snow(shower.total);
    rain->setTexture(picture);
    rain->settings.life = {4, 1};
    rain->settings.rate = float(shower.total) / rain->settings.life.value;
    rain->settings.startSize.value = shower.size;
    rain->settings.speed = {shower.speed, 20};
    rain->settings.gravity = {0, -shower.gravity};
    rain->setPosition(onScreen(0.5f, 1));
    parent->add(rain, shower.z);
    return rain;
}

Particles* addBurst(Node* parent, Point at, std::string_view picture) {
    Particles* burst = Particles::flower();
    burst->setTexture(picture);
    burst->settings.duration = 0.3f;
    burst->settings.rate = 50;
    burst->settings.speed.value = 200;
    burst->settings.life.value = 1;
    burst->setScale(0.4f);
    burst->setPosition(at);
    parent->add(burst, Node::Topmost);
    return burst;
}

void addStarBurst(Node* parent, Point at) {
    playSound("effect_sparkle");
    Particles* stars = Particles::flower();
    ParticleSettings& burst = stars->settings;
    burst.duration = 0.2f;
    burst.rate = 40;
    burst.speed.value = 300;
    burst.startColor = Color3::Yellow;
    burst.endColor = Color3::Green;
    burst.startColorVariance = burst.endColorVariance = {};
    stars->setTexture("common/chrome/stickerboard/star_filled.png");
    stars->setScale(0.5f);
    stars->setPosition(at);
    parent->add(stars, Node::Topmost);
}

Particles* addSparkle(Node* parent, Point at, int z) {
    Particles* sparkle = DomUtils::createSparkleAtPosition(at.x, at.y);
    parent->add(sparkle, z);
    return sparkle;
}

}  // namespace WhApp::Controls
