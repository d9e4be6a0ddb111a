/*
 * Makes sound effects from a short description in words. The text is read and checked into one
 * record, which is then rendered once or several times and mixed into a single wave. For each
 * sample the pitch at that moment drives a sine, a buzz or filtered hiss, and the strength at that
 * moment scales it. The check for faults uses the same reader, so what it accepts can be rendered.
 * The random generator starts alike on each call, which makes the same text give the same sound.
 */
#include "desktop/Noises.h"

#include "common/Utilities.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>
#include <optional>
#include <random>

namespace desktop {
namespace {

using WhApp::Common::Utilities;

constexpr double Turn = 2 * std::numbers::pi;
constexpr double HighestPitch = 9000, LongestSeconds = 60;

// Dies away from its start, grows to the middle and fades again, or keeps its strength.
enum class Shape { Struck, Swell, Steady };

struct Noise {
    std::string source;           // "tone", "buzz" or "air"
    std::vector<double> pitches;  // that it slides through
    double seconds = 0;
    Shape shape = Shape::Struck;
    double wobble = 0, pulse = 0;  // times a second that its pitch, or its strength, goes up and down
    double times = 1, every = 0;   // it comes again after that many seconds,
    double scatter = 0;            // or as often at random within that many, each time a little different
};

// The source, the pitches and the seconds come first, in that order; the rest may follow in any
// order, as in "tone 400-800 0.5 swell times=3 every=1".
std::optional<Noise> readNoise(std::string_view text) {
    const std::vector<std::string> words = Utilities::convertStringToListString(text, " ");
    if (words.size() < 3) return std::nullopt;
    // Unreadable numbers become 0 here, and the checks at the end refuse a pitch or a length of 0.
    Noise noise{.source = words[0], .seconds = std::atof(words[2].c_str())};
    for (const std::string& pitch : Utilities::convertStringToListString(words[1], "-"))
        noise.pitches.push_back(std::atof(pitch.c_str()));
    // The pointers lead into `noise`, so the loop fills its fields directly.
    const std::pair<std::string_view, double*> numbers[] = {{"wobble=", &noise.wobble},
                                                            {"pulse=", &noise.pulse},
                                                            {"times=", &noise.times},
                                                            {"every=", &noise.every},
                                                            {"scatter=", &noise.scatter}};
    for (auto word = words.begin() + 3; word != words.end(); ++word) {
        const auto number =
            std::ranges::find_if(numbers, [&](const auto& key) { return word->starts_with(key.first); });
        if (number != std::end(numbers))
            *number->second = std::atof(word->c_str() + number->first.size());
        else if (*word == "swell" || *word == "steady")
            noise.shape = *word == "swell" ? Shape::Swell : Shape::Steady;
        else
            return std::nullopt;
    }
    // Without a gap of its own, each repeat starts as the one before it ends.
    if (noise.every <= 0) noise.every = noise.seconds;
    const auto canBeHeard = [](double pitch) { return pitch > 0 && pitch <= HighestPitch; };
    // A scattered sound may start as late as the end of its span and still needs its own length
    // after that. Otherwise times=3 with every=2 counts as 6 seconds.
    const double lasts = noise.scatter > 0 ? noise.scatter + noise.seconds : noise.times * noise.every;
    const bool isSound = !noise.pitches.empty() && std::ranges::all_of(noise.pitches, canBeHeard) &&
                         noise.seconds > 0 && noise.times >= 1 && std::max(lasts, noise.seconds) <= LongestSeconds;
    return isSound ? std::optional(noise) : std::nullopt;
}

double pitchAt(const Noise& noise, double time) {
    constexpr double WobbleDepth = 0.09;
    // The pitches are spread evenly over the length, and between two of them the slide is by
    // ratio, as the ear hears it. With 400-800-200 over one second, 0.75 gives place 1.5, halfway
    // from 800 to 200, which is 400. A single pitch stays at place 0.
    const double place = time / noise.seconds * double(noise.pitches.size() - 1);
    const auto before = std::size_t(place), after = std::min(before + 1, noise.pitches.size() - 1);
    const double pitch =
        noise.pitches[before] * std::pow(noise.pitches[after] / noise.pitches[before], place - double(before));
    return std::min(HighestPitch, pitch * (1 + WobbleDepth * std::sin(Turn * noise.wobble * time)));
}

double strengthAt(const Noise& noise, double time) {
    const double share = time / noise.seconds;
    const double edge = noise.shape == Shape::Steady ? 0.02 : 0.002;  // seconds; or it would click
    // Rises from zero at the start and falls back to zero at the end, whichever of the two is
    // nearer.
    double strength = std::min({1.0, time / edge, (noise.seconds - time) / edge});
    if (noise.shape == Shape::Struck) strength *= std::exp(-3 * share) * (1 - share);
    if (noise.shape == Shape::Swell) strength *= std::pow(std::sin(share * Turn / 2), 2);
    // Swings between full strength and a fifth of it, starting at full.
    return noise.pulse > 0 ? strength * (0.6 + 0.4 * std::cos(Turn * noise.pulse * time)) : strength;
}

// A tone with overtones, as of a horn or a motor. They end early, which keeps it soft.
double buzz(double phase, double pitch) {
    // Overtones fade towards this limit instead of stopping at it, so none drops out audibly as
    // the pitch slides. At a pitch of 1000 the second has a weight of 0.21, the third 0.05, and
    // there is no fourth.
    constexpr double HighestOvertone = 3500;
    constexpr int MostOvertones = 16;
    double sample = std::sin(phase);
    for (int overtone = 2; overtone <= MostOvertones && overtone * pitch < HighestOvertone; ++overtone)
        sample += std::sin(overtone * phase) / overtone * (1 - overtone * pitch / HighestOvertone);
    return sample;
}

// Lets through what lies near a pitch.
class Band {
public:
    // A filter whose two memories carry over from sample to sample, so each sound needs its own,
    // fed in order. The pitch may differ with every call.
    double pass(double sample, double pitch) {
        constexpr double Width = 0.7;
        const double turn = std::tan(Turn / 2 * pitch / Wave::Rate);
        const double band = (bandMemory_ + turn * (sample - lowMemory_)) / (1 + turn * (turn + Width));
        bandMemory_ = 2 * band - bandMemory_;
        lowMemory_ += 2 * turn * band;
        return band;
    }

private:
    double bandMemory_ = 0, lowMemory_ = 0;
};

Wave makeOnce(const Noise& noise, double higher, std::mt19937& chance) {
    std::uniform_real_distribution<double> hiss(-1, 1);
    Band band;
    Wave wave;
    double phase = 0;
    for (std::size_t i = 0; i < Wave::samplesIn(noise.seconds); ++i) {
        // Limited once more, as `higher` can lift the pitch past the limit again.
        const double time = double(i) / Wave::Rate, pitch = std::min(HighestPitch, pitchAt(noise, time) * higher);
        // The phase is summed up step by step; worked out from time and pitch it would jump
        // whenever the pitch changes.
        phase += Turn * pitch / Wave::Rate;
        const double sample = noise.source == "air"    ? band.pass(hiss(chance), pitch)
                              : noise.source == "buzz" ? buzz(phase, pitch)
                                                       : std::sin(phase);
        wave.samples.push_back(float(sample * strengthAt(noise, time)));
    }
    return wave;
}

}  // namespace

std::string faultOfNoise(std::string_view noise) {
    return readNoise(noise) ? "" : "a noise wants a pitch, its seconds, and known keys";
}

Wave makeNoise(std::string_view text) {
    const auto noise = readNoise(text);
    Wave wave;
    std::mt19937 chance;
    std::uniform_real_distribution<double> share(0, 1);
    // Text that can't be read skips the loop and leaves the wave empty.
    for (int time = 0; noise && time < noise->times; ++time) {
        if (noise->scatter <= 0) {
            wave.mix(time * noise->every, makeOnce(*noise, 1, chance));
            continue;
        }
        // The span is cut into equal slots with one start at random in each, except that the first
        // comes at once. With times=4 and scatter=2, the second starts between 0.5 and 1 second.
        const double at = (time + share(chance) * (time > 0)) / noise->times * noise->scatter;
        // Up to half an octave lower or higher, a factor of 0.71 to 1.41.
        const double higher = std::exp2(share(chance) - 0.5), volume = 0.4 + 0.6 * share(chance);
        wave.mix(at, makeOnce(*noise, higher, chance), volume);
    }
    return wave;
}

}  // namespace desktop
