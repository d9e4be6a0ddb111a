// Emitters of many small pictures. Ready-made ones emit for ever until given a duration, which counts
// from their start; a finished emitter takes itself off the tree.
#pragma once

#include "engine/sprite.h"

#include <vector>

namespace engine {

struct Range {  // a value and how far it may lie from it
    float value = 0;
    float variance = 0;
};

struct ParticleSettings {
    int total = 100;      // alive at once
    float duration = -1;  // seconds; below 0: for ever
    float rate = 0;       // new ones a second; 0: total / life
    Range life{1, 0};
    Range angle{90, 0};  // degrees, counter-clockwise from the right
    Range speed{50, 0};
    Range startSize{20, 0};
    Range endSize{-1, 0};  // below 0: as at the start
    Range startSpin, endSpin;
    Range radialAcceleration, tangentialAcceleration;
    Point gravity;
    Point positionVariance;
    Color4F startColor{1, 1, 1, 1}, startColorVariance;
    Color4F endColor{1, 1, 1, 0}, endColorVariance;
    Blend blend;
};

class Particles : public Node {
public:
    static Particles* flower(int total = 100);
    static Particles* fireworks(int total = 700);
    static Particles* snow(int total = 100);
    static Particles* sun(int total = 100);
    static Particles* explosion(int total = 100);
    static Particles* create(ParticleSettings settings);
    Particles();
    ~Particles() override;

    ParticleSettings settings;  // change any number at any time
    void setTexture(Texture* texture);
    void setTexture(std::string_view path);
    int alive() const { return int(particles_.size()); }
    void update(float seconds) override;

protected:
    void draw(Renderer& renderer, const Transform& toWorld) override;

private:
    struct Particle {
        Point born;  // where the emitter stood then: a moving one leaves a trail
        Point at, velocity;
        float radial, tangential;
        float size, growth, angle, spin;
        Color4F color, fade;
        float life;
    };
    void emit();
    std::vector<Particle> particles_;
    Ref<Texture> texture_;
    float elapsed_ = 0, due_ = 0;
    bool emitting_ = true;
};

}  // namespace engine
