#include "desktop/StandInSounds.h"

#include "common/Utilities.h"
#include "desktop/Glyphs.h"
#include "desktop/MadeFile.h"

#include <flite/flite.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <random>
#include <utility>
#include <vector>

extern "C" cst_voice* register_cmu_us_slt(const char* folder);

namespace desktop {
namespace {

// Raise it when the sounds themselves change: those that were kept are then made anew.
constexpr int Edition = 2;
constexpr int Rate = 22050;

// A sound being made. Times are in seconds, tones in semitones above middle C.
class Tune {
public:
    std::vector<float> samples;

    // A struck bar: a soft attack, a long fall, and an overtone that fades sooner.
    void bell(double at, double tone, double length, double volume = 0.3) {
        add(at, length, [&, phase = 0.0](double t) mutable {
            phase += 2 * M_PI * pitch(tone) / Rate;
            double fall = std::exp(-4.5 * t / length);
            return volume * std::min(1.0, t * 200) * fall * (std::sin(phase) + 0.3 * fall * std::sin(4 * phase));
        });
    }
    // A tone that slides from one height to another.
    void slide(double at, double from, double to, double length, double volume = 0.35, double wobble = 0) {
        add(at, length, [&, phase = 0.0](double t) mutable {
            double share = t / length;
            phase += 2 * M_PI * pitch(from + (to - from) * share + wobble * std::sin(t * 60)) / Rate;
            return volume * std::min(1.0, t * 150) * (1 - share) * std::sin(phase);
        });
    }
    // Air: softer the lower `bright` is (0 to 1). Swells and fades.
    void breath(double at, double length, double volume, double bright, double peak = 0.2) {
        add(at, length, [&, low = 0.0](double t) mutable {
            low += bright * (noise_(random_) - low);
            double share = t / length;
            return volume * low * (share < peak ? share / peak : (1 - share) / (1 - peak));
        });
    }

private:
    static double pitch(double tone) { return 261.63 * std::pow(2, tone / 12); }

    template <class F>
    void add(double at, double length, F sample) {
        auto begin = std::size_t(at * Rate), count = std::size_t(length * Rate);
        samples.resize(std::max(samples.size(), begin + count));
        for (std::size_t i = 0; i < count; ++i) samples[begin + i] += float(sample(double(i) / Rate));
    }

    std::minstd_rand random_{7};
    std::uniform_real_distribution<double> noise_{-1, 1};
};

void pop(Tune& t) {
    t.slide(0, 2, 26, 0.07, 0.6);
    t.breath(0.01, 0.09, 0.5, 0.8, 0.05);
}
void clap(Tune& t) {
    std::minstd_rand random(3);
    for (int i = 0; i < 34; ++i) t.breath(0.02 + (random() % 1500) / 1000.0, 0.05, 0.45, 0.55, 0.05);
}
void ding(Tune& t) {
    t.bell(0, 24, 0.5);
    t.bell(0.09, 31, 0.7);
}
void no(Tune& t) {  // friendly: never frightens
    t.slide(0, 7, 5, 0.16, 0.3);
    t.slide(0.19, 2, 0, 0.26, 0.3);
}
void sparkle(Tune& t) {
    constexpr std::array Tones{24, 28, 31, 36, 40, 43, 48};
    for (std::size_t i = 0; i < Tones.size(); ++i) t.bell(0.055 * double(i), Tones[i], 0.5, 0.16);
}
void boing(Tune& t) {
    t.slide(0, -4, 9, 0.5, 0.45, 1.6);
}
void swish(Tune& t) {
    t.breath(0, 0.35, 0.6, 0.35, 0.5);
}
void button(Tune& t) {
    t.slide(0, 21, 14, 0.06, 0.5);
    t.bell(0.02, 26, 0.16, 0.14);
}
void drop(Tune& t) {
    t.slide(0, 24, 7, 0.14, 0.4);
    t.breath(0.1, 0.06, 0.3, 0.2, 0.1);
}
void splash(Tune& t) {
    t.breath(0, 0.5, 0.6, 0.25, 0.08);
    for (int i = 0; i < 5; ++i) t.slide(0.12 + 0.07 * i, 10 + i * 3, 22 + i * 2, 0.06, 0.18);
}
void hop(Tune& t) {
    t.slide(0, 4, 19, 0.2, 0.4);
}
void win(Tune& t) {
    constexpr std::array Tones{12, 16, 19, 24};
    for (std::size_t i = 0; i < Tones.size(); ++i) t.bell(0.13 * double(i), Tones[i], 0.5, 0.28);
    for (int tone : {24, 28, 31}) t.bell(0.55, tone, 1.1, 0.18);
}
void motor(Tune& t) {
    for (int i = 0; i < 24; ++i) t.slide(i * 0.05, -20, -26, 0.06, 0.5);
}
// Where only numbers name a voice clip: a little melody, as if somebody hummed.
void hum(Tune& t) {
    for (int i = 0; double tone : {7.0, 9.0, 12.0, 9.0}) t.slide(0.17 * i++, tone, tone - 0.4, 0.24, 0.3);
}

struct Kind {
    std::string_view word;
    void (*make)(Tune&);
};
// The first word of a path that stands here says what the effect is.
constexpr std::array Kinds{
    Kind{"pop", pop},       Kind{"burst", pop},        Kind{"bubble", pop},    Kind{"clap", clap},
    Kind{"clapping", clap}, Kind{"cheer", clap},       Kind{"negative", no},   Kind{"wrong", no},
    Kind{"error", no},      Kind{"lose", no},          Kind{"ding", ding},     Kind{"correct", ding},
    Kind{"bell", ding},     Kind{"coin", ding},        Kind{"star", sparkle},  Kind{"sparkle", sparkle},
    Kind{"magic", sparkle}, Kind{"boing", boing},      Kind{"bounce", boing},  Kind{"jump", hop},
    Kind{"hop", hop},       Kind{"swish", swish},      Kind{"whoosh", swish},  Kind{"swoosh", swish},
    Kind{"fly", swish},     Kind{"transition", swish}, Kind{"wind", swish},    Kind{"button", button},
    Kind{"press", button},  Kind{"pressed", button},   Kind{"click", button},  Kind{"tap", button},
    Kind{"select", button}, Kind{"touch", button},     Kind{"drop", drop},     Kind{"drag", drop},
    Kind{"piece", drop},    Kind{"water", splash},     Kind{"splash", splash}, Kind{"rain", splash},
    Kind{"win", win},       Kind{"complete", win},     Kind{"success", win},   Kind{"celebration", win},
    Kind{"engine", motor},  Kind{"motor", motor},      Kind{"vehicle", motor}, Kind{"moving", swish},
};

// Eight quiet bars that end where they begin. Each piece has its own key, pace and way through the chords.
void music(Tune& t, std::uint32_t seed) {
    std::minstd_rand random(seed);
    constexpr int Scale[] = {0, 2, 4, 7, 9, 12, 14, 16};
    constexpr int Chords[][4] = {{0, -3, 5, 7}, {0, 5, -3, 7}, {0, 7, -3, 5}, {0, 5, 7, 5}};
    const int* chords = Chords[random() % 4];
    double key = double(random() % 7) - 3, beat = 0.42 + double(random() % 10) / 100;
    for (int bar = 0; bar < 8; ++bar) {
        double root = key + chords[bar / 2 % 4], at = bar * 4 * beat;
        t.bell(at, root - 12, 2.6 * beat, 0.16);
        t.bell(at + 2 * beat, root - 5, 2 * beat, 0.11);
        for (int i = 0; i < 8; ++i)
            if (i % 2 == 0 || random() % 3 == 0)
                t.bell(at + i * beat / 2, key + 12 + Scale[random() % 8], beat * 1.5, 0.1);
    }
    // What rings on after the last bar rings into the first.
    auto length = std::size_t(32 * beat * Rate);
    for (std::size_t i = length; i < t.samples.size(); ++i) t.samples[i - length] += t.samples[i];
    t.samples.resize(length);
}

std::string wav(const short* samples, std::size_t count, int rate) {
    std::string out;
    auto number = [&out](std::uint32_t n, int bytes) {
        while (bytes-- > 0) out.push_back(char(n & 255)), n >>= 8;
    };
    auto size = std::uint32_t(count * 2);
    out += "RIFF";
    number(36 + size, 4);
    out += "WAVEfmt ";
    number(16, 4), number(1, 2), number(1, 2);  // whole numbers, one channel
    number(std::uint32_t(rate), 4), number(std::uint32_t(rate) * 2, 4), number(2, 2), number(16, 2);
    out += "data";
    number(size, 4);
    return out.append(reinterpret_cast<const char*>(samples), size);
}

std::string wav(const Tune& tune) {
    std::vector<short> samples(tune.samples.size());
    std::ranges::transform(tune.samples, samples.begin(),
                           [](float s) { return short(std::clamp(s, -1.f, 1.f) * 32000); });
    return wav(samples.data(), samples.size(), Rate);
}

std::string speak(const std::string& text) {
    static cst_voice* voice = [] {
        flite_init();
        cst_voice* v = register_cmu_us_slt(nullptr);
        feat_set_float(v->features, "duration_stretch", 1.15f);    // slowly, for small listeners
        feat_set_float(v->features, "int_f0_target_mean", 215.f);  // and brightly
        return v;
    }();
    cst_wave* wave = flite_text_to_wave(text.c_str(), voice);
    std::string result = wav(wave->samples, std::size_t(wave->num_samples), wave->sample_rate);
    delete_wave(wave);
    return result;
}

// What a clip says: its name without the words that only sort it. "number_set3_5" → "5".
std::string sentenceOf(std::string_view stem) {
    constexpr std::array Sorting{"number",   "color",       "shape", "alphabet", "caption",  "word",
                                 "applause", "audio",       "voice", "activity", "dialogue", "screen",
                                 "intro",    "instruction", "v",     "set"};
    std::vector<std::string> words;
    std::string word;
    for (std::size_t i = 0; i <= stem.size(); ++i) {
        char c = i < stem.size() ? stem[i] : '_';
        bool digit = c >= '0' && c <= '9', letter = std::isalpha(static_cast<unsigned char>(c)) != 0;
        bool before = !word.empty() && std::isdigit(static_cast<unsigned char>(word.back()));
        if (!word.empty() && (!(digit || letter) || digit != before)) words.push_back(std::exchange(word, {}));
        if (digit || letter) word += c;
    }
    // Words that were written as one.
    constexpr std::pair<std::string_view, std::string_view> Spelled[] = {{"youdid", "you did it"},
                                                                         {"youchamp", "you champion"},
                                                                         {"goodjob", "good job"},  //
                                                                         {"greatjob", "great job"},
                                                                         {"superjob", "super job"}};
    std::string sentence;
    for (std::size_t i = 0; i < words.size(); ++i) {
        bool last = i + 1 == words.size();
        // A number after words only tells one recording from another.
        if (last && !sentence.empty() && std::isdigit(static_cast<unsigned char>(words[i][0]))) break;
        if (!last && std::ranges::find(Sorting, words[i]) != Sorting.end()) {
            if (words[i] == "set" && i + 2 < words.size()) ++i;  // with its number
            continue;
        }
        auto spelled = std::ranges::find_if(Spelled, [&](const auto& entry) { return entry.first == words[i]; });
        sentence += sentence.empty() ? "" : " ";
        sentence += spelled == std::end(Spelled) ? std::string_view(words[i]) : spelled->second;
    }
    return sentence;
}

}  // namespace

StandInSounds::StandInSounds(std::string cache) : cache_(std::move(cache)) {}

std::string StandInSounds::words(std::string_view path) {
    const bool isVoice = path.find("voice") != path.npos;
    return isVoice ? sentenceOf(WhApp::Common::Utilities::getAbsFileName(path)) : "";
}

std::optional<std::string> StandInSounds::find(std::string_view path) {
    std::scoped_lock lock(mutex_);
    const std::string stem = WhApp::Common::Utilities::getAbsFileName(path);
    const std::vector<std::string> own = wordsOf(stem), all = wordsOf(path.substr(0, path.rfind('.')));
    auto has = [](const std::vector<std::string>& words, std::initializer_list<std::string_view> any) {
        return std::ranges::find_first_of(words, any) != words.end();
    };
    auto keep = [&](const std::string& name, const std::function<std::string()>& make) {
        return madeFile(cache_, std::to_string(Edition) + " " + name, ".wav", make);
    };
    auto play = [&](const std::string& name, const std::function<void(Tune&)>& compose) {
        return keep(name, [&] {
            Tune tune;
            compose(tune);
            return wav(tune);
        });
    };

    if (has(own, {"music", "background", "backgroung", "bg", "bgmusic", "ambient", "bgm"})) {
        std::uint32_t seed = 1;
        for (char c : path) seed = seed * 31 + static_cast<unsigned char>(c);
        return play("music " + std::to_string(seed), [seed](Tune& tune) { music(tune, seed); });
    }
    // Effects lie among their like or have a short name; an instruction ("drag_the_star") is spoken.
    const bool isAmongEffects = has(all, {"effect", "effects", "sfx", "sound", "sounds"});
    const bool isVoice = has(all, {"voice", "word", "words"}) || (!isAmongEffects && own.size() > 2);
    for (const auto& word : own) {
        auto kind = std::ranges::find(Kinds, word, &Kind::word);
        if (!isVoice && kind != Kinds.end()) return play(word, kind->make);
    }
    if (has(all, {"effect", "effects", "sfx"})) return play("ding", ding);

    const std::string sentence = sentenceOf(stem);
    const bool isNumber = std::ranges::all_of(sentence, [](char c) { return c == ' ' || (c >= '0' && c <= '9'); });
    if (isNumber && !has(all, {"number", "numbers"})) return play("hum", hum);
    return keep("say " + sentence, [&] { return speak(sentence); });
}

}  // namespace desktop
