/*
 * Does arithmetic on one channel of float samples in memory, and writes them out as 16-bit WAV
 * bytes. The methods that shape the sound change the shared samples vector in place, and times in
 * seconds become indices through samplesIn. Silence is judged against the wave's own peak, so
 * trimming doesn't depend on how loud the wave is.
 */
#include "desktop/Wave.h"

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace desktop {
namespace {

constexpr float HighestPeak = 0.85f;  // leaves room for the music underneath
constexpr float Silence = 0.004f;     // of the peak
constexpr double LoudnessSeconds = 0.1, FadeSeconds = 0.02;

float peakOf(const std::vector<float>& samples) {
    float peak = 0;
    for (float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

}  // namespace

std::size_t Wave::samplesIn(double seconds) {
    return std::size_t(std::lround(std::max(0.0, seconds) * Rate));
}

void Wave::mix(double at, const Wave& other, double volume) {
    const std::size_t begin = samplesIn(at);
    samples.resize(std::max(samples.size(), begin + other.samples.size()));
    for (std::size_t i = 0; i < other.samples.size(); ++i) samples[begin + i] += float(other.samples[i] * volume);
}

// A running sum keeps the energy of the last 2205 samples, and the loudest such stretch sets the
// gain: a root mean square of 0.1 and a strength of 0.2 double each sample. limit may then leave
// the wave below that strength.
void Wave::level(double strength) {
    const std::size_t window = samplesIn(LoudnessSeconds);
    double energy = 0, most = 0;
    for (std::size_t i = 0; i < samples.size(); ++i) {
        energy += samples[i] * samples[i];
        if (i >= window) energy -= samples[i - window] * samples[i - window];
        most = std::max(most, energy);
    }
    if (most <= 0) return;
    const auto gain = float(strength / std::sqrt(most / double(window)));
    for (float& sample : samples) sample *= gain;
    limit();
}

void Wave::limit() {
    const float peak = peakOf(samples);
    if (peak <= HighestPeak) return;
    for (float& sample : samples) sample *= HighestPeak / peak;
}

// A silent wave loses everything, since no sample is above a peak of 0.
void Wave::beginAt(float shareOfPeak) {
    const auto isLoud = [least = peakOf(samples) * shareOfPeak](float sample) { return std::abs(sample) > least; };
    samples.erase(samples.begin(), std::ranges::find_if(samples, isLoud));
}

void Wave::trim() {
    beginAt(Silence);
    const float silence = peakOf(samples) * Silence;
    while (!samples.empty() && std::abs(samples.back()) <= silence) samples.pop_back();
}

// A shorter wave is filled up with silence to that length. The fade counts from the end, so the
// last sample becomes 0.
void Wave::cut(double seconds) {
    samples.resize(samplesIn(seconds));
    const std::size_t fade = std::min(samples.size(), samplesIn(FadeSeconds));
    for (std::size_t i = 0; i < fade; ++i) samples[samples.size() - 1 - i] *= float(i) / float(fade);
}

void Wave::loopAt(double seconds) {
    const std::size_t length = std::max<std::size_t>(1, samplesIn(seconds));
    // With a length of 3, samples 3 and 6 are added to sample 0. Targets lie below length and
    // sources don't, so no sum is added twice.
    for (std::size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
}

double Wave::secondsOfFile(std::size_t bytes) {
    constexpr std::size_t Header = 44;
    return bytes < Header ? 0 : double(bytes - Header) / 2 / Rate;
}

std::string Wave::file() const {
    std::string out;
    auto put = [&out](std::uint32_t number, int bytes) {
        for (int byte = 0; byte < bytes; ++byte) out.push_back(char(number >> 8 * byte & 255));
    };
    const auto size = std::uint32_t(samples.size() * 2);
    out += "RIFF";
    put(36 + size, 4);
    out += "WAVEfmt ";
    put(16, 4), put(1, 2), put(1, 2);  // whole numbers, one channel
    put(Rate, 4), put(Rate * 2, 4), put(2, 2), put(16, 2);
    out += "data";
    put(size, 4);
    // A negative number wraps to unsigned, and its lowest two bytes are what WAV expects: -1 gives
    // FF FF.
    for (float sample : samples) put(std::uint32_t(std::lround(std::clamp(sample, -1.f, 1.f) * INT16_MAX)), 2);
    return out;
}

}  // namespace desktop
