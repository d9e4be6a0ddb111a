#include "kit/Fireworks.h"

#include "common/Utilities.h"

namespace WhApp::Controls {

Particles* addFirework(Node* parent, Size sky, std::string_view sparkPicture, float scale, int z) {
    constexpr int Margin = 100;
    std::array colors{Color3::Yellow,  Color3::Green,  Color3::Blue, Color3::Red,
                      Color3::Magenta, Color3::Orange, Color3::Gray};
    std::ranges::shuffle(colors, rng());
    Particles* burst = Particles::fireworks();
    burst->settings.duration = 0.1f;
    burst->settings.rate = 7000;
    burst->settings.life = {2.66f, 3.1f};
    burst->settings.angle = {90, 360};
    burst->settings.speed = {82, 271};
    burst->settings.startColor = colors[0];
    burst->settings.endColor = colors[1];
    burst->setTexture(sparkPicture);
    burst->setScale(scale);
    const auto within = [](float length) {
        return float(Utilities::getRandomNumberWithinRange(Margin, int(length) - Margin));
    };
    burst->setPosition({within(sky.width), within(sky.height)});
    parent->add(burst, z);
    return burst;
}

}  // namespace WhApp::Controls
