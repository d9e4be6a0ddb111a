// The ways of a finger on something to be traced: as wobbly as a child's, or a scribble.
#pragma once

#include "engine/engine.h"

#include <random>

namespace testing_support {

using Way = std::vector<engine::Point>;

// A model path's strokes on the screen. The finger sways to both sides, by up to `wobble` of the sprite's
// points, and goes now slowly, now in a hurry, but never leaves out a tip at which the stroke turns back.
inline std::vector<Way> wobblyStrokes(const engine::Node* sprite, const Way& model, float wobble, unsigned seed = 1) {
    constexpr float PenLifted = 12;
    constexpr int MostSkipped = 8;  // points of the model in one step
    int skipped = 0;
    engine::Point last;
    std::minstd_rand chance(seed);
    const float phase = float(chance() % 100);
    std::vector<Way> strokes;
    for (std::size_t i = 0; i < model.size(); ++i) {
        const bool begins = i == 0 || model[i].distanceTo(model[i - 1]) > PenLifted;
        const bool ends = i + 1 == model.size() || model[i].distanceTo(model[i + 1]) > PenLifted;
        if (begins) strokes.emplace_back();
        const bool turnsBack = !ends && model[i + 1].distanceTo(last) < model[i].distanceTo(last);
        if (!begins && !ends && !turnsBack && chance() % 2 == 0 && skipped++ < MostSkipped) continue;
        skipped = 0;
        last = model[i];
        const float angle = phase + float(i) * 0.23f;
        const engine::Point sway = engine::Point{std::sin(angle), std::cos(angle * 0.71f)} * (wobble / std::sqrt(2.f));
        strokes.back().push_back(sprite->toWorld(model[i] + sway));
    }
    return strokes;
}

// Straight lines between corners that are given as shares of the sprite.
inline Way wayThrough(const engine::Node* sprite, const Way& corners) {
    constexpr int Steps = 20;
    const auto [width, height] = sprite->contentSize();
    Way way;
    for (std::size_t i = 1; i < corners.size(); ++i) {
        for (int step = 0; step < Steps; ++step) {
            const engine::Point at = corners[i - 1] + (corners[i] - corners[i - 1]) * (float(step) / Steps);
            way.push_back(sprite->toWorld({at.x * width, at.y * height}));
        }
    }
    return way;
}

// Colours the whole sprite in, from the top down and up again, and then goes wildly all over it.
inline Way scribble(const engine::Node* sprite, unsigned seed = 1) {
    constexpr int Lines = 30;
    std::minstd_rand chance(seed);
    std::uniform_real_distribution<float> anywhere(0.02f, 0.98f);
    Way corners;
    for (int i = -Lines; i <= Lines; ++i)
        corners.push_back({i % 2 ? 0.05f : 0.95f, 0.98f * float(std::abs(i)) / Lines});
    for (int i = 0; i < 2 * Lines; ++i) corners.push_back({anywhere(chance), anywhere(chance)});
    return wayThrough(sprite, corners);
}

}  // namespace testing_support
