/*
 * Emits, moves and draws small textured quads. The ready-made emitters fill in settings and go
 * through `preset` and `create`. Each update ages and moves the living particles, drops the dead,
 * then emits new ones at a steady rate; once emission has ended and none is left, the node removes
 * itself. Drawing turns every particle into four vertices and leaves those already emitted behind
 * when the emitter moves. The random source and the formula-drawn pictures are shared by all
 * emitters.
 */
#include "engine/particles.h"

#include "engine/renderer.h"
#include "engine/stage.h"

#include <numbers>
#include <random>

namespace engine {

namespace {

constexpr float Degree = std::numbers::pi_v<float> / 180;

// A source of its own, so that what sparkles doesn't change what a game draws by lot.
float anywhere() {
    // The seed is fixed, so each run of the program gets the same sequence.
    static std::minstd_rand source(7);
    return std::uniform_real_distribution<float>(-1, 1)(source);
}
// Lies within `variance` on both sides of the value: {90, 30} gives 60 to 120.
float pick(Range range) {
    return range.value + range.variance * anywhere();
}
Color4F pick(const Color4F& color, const Color4F& variance) {
    // Each part draws its own random number, so hues vary too. Clamping matters for wide
    // variances: 0.85 with 0.6 gives 0.25 to 1, not 1.45.
    auto part = [](float value, float by) { return std::clamp(value + by * anywhere(), 0.f, 1.f); };
    return {part(color.r, variance.r), part(color.g, variance.g), part(color.b, variance.b), part(color.a, variance.a)};
}

// How bright the strongest part of such a colour is at least.
float strength(const Color4F& color, const Color4F& variance) {
    // Negative when every variance exceeds its value; `draw` then leaves colours as they are.
    return std::max({color.r - variance.r, color.g - variance.g, color.b - variance.b});
}

// White pictures drawn by a formula: how opaque the place is, with both coordinates from -1 to 1.
Texture* drawn(float (*opacity)(float x, float y)) {
    constexpr int Side = 64;
    std::vector<std::uint8_t> rgba;
    for (int y = 0; y < Side; ++y)
        for (int x = 0; x < Side; ++x) {
            // Takes the middle of the pixel: 0 becomes -0.984 and 63 becomes 0.984, so the picture
            // is symmetric.
            auto place = [](int i) { return (float(i) + 0.5f) * 2 / Side - 1; };
            // One byte serves for all four channels, as white multiplied by its opacity equals
            // that opacity.
            rgba.insert(rgba.end(), 4, std::uint8_t(std::clamp(opacity(place(x), place(y)), 0.f, 1.f) * 255));
        }
    return Texture::fromPremultiplied(Side, Side, std::move(rgba));
}

Texture* glow() {
    // Drawn at the first call; the static `Ref` holds it from then on.
    static Ref<Texture> picture = drawn([](float x, float y) {
        float rest = std::max(0.f, 1 - std::hypot(x, y));
        // Squaring makes the rim soft, and the factor makes the core solid out to a distance of
        // about 0.33.
        return rest * rest * 2.2f;
    });
    return picture;
}
Texture* flake() {
    static Ref<Texture> picture = drawn([](float x, float y) { return (1 - std::hypot(x, y)) * 2.5f; });
    return picture;
}
Texture* blossom() {
    static Ref<Texture> picture = drawn([](float x, float y) {
        // The cosine's absolute value peaks five times in a turn, which gives five petals reaching
        // 0.95, with notches at 0.55 between them.
        float edge = 0.55f + 0.4f * std::abs(std::cos(2.5f * std::atan2(y, x)));
        float from = std::hypot(x, y);
        // The heart is a paler disc; elsewhere opacity climbs from 0 to 1 within 1/12 of the edge.
        return from < 0.17f ? 0.45f : (edge - from) * 12;
    });
    return picture;
}
Texture* star() {
    static Ref<Texture> picture = drawn([](float x, float y) {
        // An exponent below 1 pulls the outline in between the axes: it reaches 1 along them, but
        // only about 0.28 in x and y on the diagonal, so four rays remain.
        float rays = std::pow(std::abs(x), 0.55f) + std::pow(std::abs(y), 0.55f);
        return (1 - rays) * 6 + std::max(0.f, 0.5f - std::hypot(x, y));
    });
    return picture;
}

// `total` replaces whatever the settings held. Null when the emitter can't be made.
Particles* preset(int total, Texture* texture, Point place, ParticleSettings settings) {
    settings.total = total;
    Particles* particles = Particles::create(settings);
    if (!particles) return nullptr;
    particles->setTexture(texture);
    particles->setPosition(place);
    return particles;
}

}  // namespace

Particles* Particles::flower(int total) {
    ParticleSettings s;
    s.life = {1.5f, 0.5f};
    s.angle = {90, 360};
    s.speed = {90, 30};
    s.startSize = {22, 8};
    s.endSize = {10, 4};
    s.endSpin = {0, 180};
    // Pulls back towards the birthplace while the tangential part pushes counter-clockwise, so
    // paths curl.
    s.radialAcceleration = {-40, 0};
    s.tangentialAcceleration = {25, 15};
    s.startColor = {0.95f, 0.6f, 0.7f, 1};
    s.startColorVariance = {0.15f, 0.35f, 0.3f, 0};
    s.endColor = {1, 0.75f, 0.5f, 0};
    s.endColorVariance = {0, 0.25f, 0.4f, 0};
    return preset(total, blossom(), stage().center(), s);
}

Particles* Particles::fireworks(int total) {
    ParticleSettings s;
    s.life = {2.4f, 0.8f};
    s.angle = {90, 25};
    // Against this gravity a spark of middling speed climbs for about 2.1 seconds, to some 200
    // points, so it fades near the top of its path.
    s.speed = {190, 50};
    s.gravity = {0, -90};
    s.startSize = {10, 4};
    s.endSize = {4, 2};
    s.endSpin = {0, 360};
    s.startColor = {0.85f, 0.85f, 0.85f, 1};
    s.startColorVariance = {0.6f, 0.6f, 0.6f, 0};
    s.endColor = {1, 0.8f, 0.8f, 0};
    s.endColorVariance = {0.5f, 0.5f, 0.5f, 0};
    return preset(total, star(), stage().center(), s);
}

Particles* Particles::snow(int total) {
    Size window = stage().visibleSize();
    ParticleSettings s;
    s.life = {8, 2};
    s.angle = {-90, 12};
    s.speed = {50, 20};
    s.gravity = {0, -2};
    // Half the width to either side of the middle covers the whole window. The flakes start 10
    // points above its top, and as no end size is set they keep their size.
    s.positionVariance = {window.width / 2, 0};
    s.startSize = {9, 5};
    s.tangentialAcceleration = {0, 2};
    s.startColor = s.endColor = {1, 1, 1, 0.95f};
    return preset(total, flake(), {window.width / 2, window.height + 10}, s);
}

Particles* Particles::sun(int total) {
    ParticleSettings s;
    s.life = {1.2f, 0.4f};
    s.angle = {90, 360};
    s.speed = {34, 16};
    s.startSize = {52, 14};
    s.endSize = {18, 8};
    // Each glow is faint, with alpha from 0.1 to 0.22, and travels only about 40 points, so the
    // bright middle comes from many lying over one another.
    s.startColor = {1, 0.9f, 0.45f, 0.16f};
    s.startColorVariance = {0, 0.1f, 0.2f, 0.06f};
    s.endColor = {1, 0.6f, 0.1f, 0};
    return preset(total, glow(), stage().center(), s);
}

Particles* Particles::explosion(int total) {
    ParticleSettings s;
    s.life = {1.2f, 0.5f};
    s.angle = {90, 360};
    // Speeds run from 60 to 180 in all directions. With 100 particles and this life, about 83 are
    // emitted a second.
    s.speed = {120, 60};
    s.gravity = {0, -60};
    s.startSize = {20, 8};
    s.endSize = {6, 3};
    s.endSpin = {0, 270};
    s.startColor = {1, 0.75f, 0.2f, 1};
    s.startColorVariance = {0, 0.25f, 0.2f, 0};
    s.endColor = {1, 0.45f, 0.15f, 0};
    return preset(total, star(), stage().center(), s);
}

Particles* Particles::create(ParticleSettings settings) {
    Particles* particles = make<Particles>();
    if (particles) particles->settings = std::move(settings);
    return particles;
}

Particles::Particles() : texture_(glow()) {
    wantUpdates();
}
Particles::~Particles() = default;

void Particles::setTexture(Texture* texture) {
    // Null keeps the present picture, so a failed lookup by path changes nothing.
    if (texture) texture_ = texture;
}
void Particles::setTexture(std::string_view path) {
    setTexture(textures().get(path));
}

void Particles::emit() {
    const ParticleSettings& s = settings;
    Particle p;
    // At least one sixtieth of a second, because growth, spin and fade below are divided by it.
    p.life = std::max(pick(s.life), 1.f / 60);
    p.born = position();
    p.at = {s.positionVariance.x * anywhere(), s.positionVariance.y * anywhere()};
    float direction = pick(s.angle) * Degree;
    p.velocity = Point{std::cos(direction), std::sin(direction)} * pick(s.speed);
    p.radial = pick(s.radialAcceleration);
    p.tangential = pick(s.tangentialAcceleration);
    p.size = std::max(pick(s.startSize), 0.f);
    // Change per second that reaches the end size just as life runs out: from 22 to 10 in 1.5
    // seconds is -8.
    p.growth = s.endSize.value < 0 ? 0 : (std::max(pick(s.endSize), 0.f) - p.size) / p.life;
    p.angle = pick(s.startSpin);
    p.spin = (pick(s.endSpin) - p.angle) / p.life;
    p.color = pick(s.startColor, s.startColorVariance);
    Color4F end = pick(s.endColor, s.endColorVariance);
    p.fade = {(end.r - p.color.r) / p.life, (end.g - p.color.g) / p.life, (end.b - p.color.b) / p.life,
              (end.a - p.color.a) / p.life};
    particles_.push_back(p);
}

void Particles::update(float seconds) {
    for (Particle& p : particles_) {
        p.life -= seconds;
        // A particle right at its birthplace has no outward direction; dividing by its length of 0
        // would spoil its place for good.
        Point outward = p.at == Point{} ? Point{} : p.at / p.at.length();
        Point pull = settings.gravity + outward * p.radial + Point{-outward.y, outward.x} * p.tangential;
        // The new velocity is used for the move in the same step.
        p.velocity += pull * seconds;
        p.at += p.velocity * seconds;
        p.size = std::max(p.size + p.growth * seconds, 0.f);
        p.angle += p.spin * seconds;
        p.color = {p.color.r + p.fade.r * seconds, p.color.g + p.fade.g * seconds, p.color.b + p.fade.b * seconds,
                   p.color.a + p.fade.a * seconds};
    }
    // Before emitting, so that freed places can be filled in this same update.
    std::erase_if(particles_, [](const Particle& p) { return p.life <= 0; });

    if (emitting_) {
        float rate = settings.rate > 0 ? settings.rate : float(settings.total) / std::max(settings.life.value, 0.01f);
        // The fraction is carried over: 100 particles with a life of 1.5 at 60 updates a second
        // add 1.11 each time, so one is emitted and 0.11 stays. What falls due while `total` are
        // alive is dropped, not saved up.
        due_ += rate * seconds;
        for (; due_ >= 1; --due_) {
            if (alive() < settings.total) emit();
        }
        elapsed_ += seconds;
        // Checked after emitting, so even a duration of 0 gets one update's worth.
        if (settings.duration >= 0 && elapsed_ >= settings.duration) emitting_ = false;
    }
    // Must stay last: the parent may have held the only reference.
    if (!emitting_ && particles_.empty()) remove();
}

void Particles::draw(Renderer& renderer, const Transform& toWorld) {
    int opacity = shownOpacity();
    Transform own = toParent();
    if (particles_.empty() || opacity <= 0 || !own.isInvertible()) return;
    // `toWorld` includes this node's own transform; multiplying by the inverse takes it out again,
    // which is why a node scaled to nothing isn't drawn.
    Transform parentToWorld = toWorld * own.inverse();
    float aspect = texture_->size().height / texture_->size().width;
    // Between two bright colours lies no dark one: red turns green through yellow, not through brown.
    const float least = std::min(strength(settings.startColor, settings.startColorVariance),
                                 strength(settings.endColor, settings.endColorVariance));
    // Asks for one quad per particle; the loop must write exactly four vertices for each.
    Vertex* to = renderer.quads({texture_, settings.blend, nullptr}, particles_.size());
    for (const Particle& p : particles_) {
        // `born` and the position are in the parent's space. An emitter that went from x 100 to
        // 130 gives -30, which puts the particle back where it was emitted. This is a shift, so
        // the parent's translation is left out.
        Point moved = p.born - position();
        Point center = toWorld(p.at) + Point{parentToWorld.a * moved.x + parentToWorld.c * moved.y,
                                             parentToWorld.b * moved.x + parentToWorld.d * moved.y};
        // Halfway from pure red to pure green the parts are 0.5 and `least` is 1, so the gain of 2
        // makes full yellow. It never darkens, and 0.01 prevents a division by zero for black.
        const float gain = std::max(least / std::max({p.color.r, p.color.g, p.color.b, 0.01f}), 1.f);
        auto byte = [](float value) { return int(std::clamp(value, 0.f, 1.f) * 255); };
        float alpha = p.color.a * (2 - p.color.a);  // bright for long, then gone quickly
        // Node opacity goes into alpha before the colour is multiplied by it.
        Color4 ink = premultiplied(
            {byte(gain * p.color.r), byte(gain * p.color.g), byte(gain * p.color.b), byte(alpha) * opacity / 255});
        // The sign makes positive angles turn clockwise. `right` and `up` are half the sides, so
        // `size` is the full width and the height follows from the picture's aspect.
        float turn = -p.angle * Degree, cosine = std::cos(turn) * p.size / 2, sine = std::sin(turn) * p.size / 2;
        Point right{toWorld.a * cosine + toWorld.c * sine, toWorld.b * cosine + toWorld.d * sine};
        Point up = Point{toWorld.c * cosine - toWorld.a * sine, toWorld.d * cosine - toWorld.b * sine} * aspect;
        *to++ = {center - right - up, {0, 1}, ink};
        *to++ = {center + right - up, {1, 1}, ink};
        *to++ = {center - right + up, {0, 0}, ink};
        *to++ = {center + right + up, {1, 0}, ink};
    }
}

}  // namespace engine
