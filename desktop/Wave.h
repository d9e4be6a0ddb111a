// A sound being made: one channel of samples from -1 to 1. Times are in seconds.
#pragma once

#include <string>
#include <vector>

namespace desktop {

struct Wave {
    static constexpr int Rate = 22050;
    std::vector<float> samples;

    static std::size_t samplesIn(double seconds);
    double seconds() const { return double(samples.size()) / Rate; }

    void mix(double at, const Wave& other, double volume = 1);  // grows as far as it has to
    // Brings its loudest tenth of a second to that strength, as far as no sample is cut off by that.
    void level(double strength);
    void limit();                     // turns it down if it would be cut off
    void beginAt(float shareOfPeak);  // drops what comes before it is first that loud
    void trim();                      // drops the silence at both ends
    void cut(double seconds);         // with a short fade, so that it doesn't click
    void loopAt(double seconds);      // what rings on after that time rings into the beginning
    static double secondsOfFile(std::size_t bytes);
    std::string file() const;  // as WAV
};

}  // namespace desktop
