/*
 * Reads a row of text into tracks of steps and turns these into a wave. A step that names another
 * row holds that row as a nested Sound, so fault(), words(), recipe() and make() all walk down the
 * same tree. make() doesn't check what it is given and takes an unknown verb for a pause, so
 * fault() has to be asked first.
 */
#include "desktop/Sound.h"

#include "desktop/Instruments.h"
#include "desktop/Music.h"
#include "desktop/Noises.h"
#include "desktop/Voices.h"

#include <algorithm>
#include <cstdlib>
#include <random>
#include <ranges>

namespace desktop {
namespace {

constexpr int DeepestRow = 8;  // rows that name each other in a circle end here
constexpr double LongestSeconds = 120;
// Words stand out from everything else.
constexpr double VoiceStrength = 0.22, NoteStrength = 0.17, NoiseStrength = 0.15, MusicStrength = 0.16;

std::vector<std::string_view> split(std::string_view text, std::string_view mark) {
    std::vector<std::string_view> parts;
    for (const auto part : std::views::split(text, mark)) parts.emplace_back(part.begin(), part.end());
    return parts;
}

// Takes the first word off a text.
std::string takeWord(std::string_view& text) {
    // Without a space the whole text is the word, and the min keeps the cut inside the text:
    // "wait" leaves nothing, "say Hello there" leaves "Hello there".
    const std::string word(text.substr(0, text.find(' ')));
    text.remove_prefix(std::min(text.size(), word.size() + 1));
    return word;
}

bool isNoise(std::string_view verb) {
    return verb == "tone" || verb == "buzz" || verb == "air";
}

// The standard fixes what seed_seq yields, so the same text gives the same seed in each run and on
// each platform.
std::uint32_t seedOf(std::string_view text) {
    std::uint32_t seed = 0;
    std::seed_seq(text.begin(), text.end()).generate(&seed, &seed + 1);
    return seed;
}

Wave levelled(Wave wave, double strength) {
    wave.level(strength);
    return wave;
}

}  // namespace

// findRow is used only while the tree is being built and isn't kept.
Sound::Sound(std::string_view row, std::string_view path, const FindRow& findRow, int depth) {
    for (std::string_view track : split(row, " & ")) {
        tracks_.emplace_back();
        for (std::string_view step : split(track, " | "))
            tracks_.back().push_back(readStep(step, path, findRow, depth));
    }
}

Sound::Step Sound::readStep(std::string_view text, std::string_view path, const FindRow& findRow, int depth) {
    Step step;
    // Volume is taken off the end first, then the length off the front. "for 2 tone 440 0.3 *0.5"
    // gives volume 0.5, 2 seconds, verb "tone" and the rest "440 0.3". What is no number becomes
    // 0.
    if (const auto star = text.rfind(" *"); star != text.npos) {
        step.volume = std::atof(std::string(text.substr(star + 2)).c_str());
        text = text.substr(0, star);
    }
    if (text.starts_with("for ")) {
        takeWord(text);
        step.seconds = std::atof(takeWord(text).c_str());
    }
    // The whole remaining text is looked up before it is split, so a row's name wins over a verb.
    // At the deepest row nothing is looked up any more, which ends a circle.
    if (const auto row = depth < DeepestRow ? findRow(text) : std::nullopt)
        step.named.emplace_back(*row, path, findRow, depth + 1);
    step.verb = takeWord(text);
    step.what = text;
    // A mood alone gets the path added, and as the seed comes from this text, each path has its
    // own melody. With more words after the mood the text stays as it is, and rows that share it
    // share the melody.
    if (step.verb == "music" && text.find(' ') == text.npos) step.what += " " + std::string(path);
    return step;
}

std::string Sound::Step::fault() const {
    if (volume <= 0) return "the volume is no number above 0";
    if (seconds < 0 || seconds > LongestSeconds) return "it can't last that long";
    // A named row answers before the verbs are looked at, since verb and what are then just its
    // name cut in two.
    if (!named.empty()) return named.front().fault();
    if (verb == "say") return faultOfLine(what);
    if (verb == "play") return faultOfTune(what);
    if (isNoise(verb)) return faultOfNoise(verb + " " + what);
    if (verb == "music") return isMood(what.substr(0, what.find(' '))) ? "" : "there is no such mood";
    if (verb != "wait") return "no row has that name";
    const double pause = std::atof(what.c_str());
    return pause > 0 && pause <= LongestSeconds ? "" : "it can't wait that long";
}

std::string Sound::fault() const {
    if (tracks_.empty()) return "the row is empty";
    for (const Step& step : tracks_ | std::views::join) {
        if (const std::string fault = step.fault(); !fault.empty())
            return '"' + step.verb + " " + step.what + "\": " + fault;
    }
    return "";
}

std::string Sound::words() const {
    std::string all;
    for (const Step& step : tracks_ | std::views::join) {
        std::string words = step.verb == "say" ? sentenceOf(step.what) : "";
        if (!step.named.empty()) words = step.named.front().words();
        // A space goes only between two texts that both have words, so silent steps leave no
        // double spaces.
        all += (all.empty() || words.empty() ? "" : " ") + words;
    }
    return all;
}

std::string Sound::recipe() const {
    std::string recipe;
    for (const auto& track : tracks_) {
        for (const Step& step : track) {
            // A named row is written out by its contents and not by its name, so a change in it
            // also changes the recipe of each row that uses it.
            recipe += step.named.empty() ? step.verb + " " + step.what : "(" + step.named.front().recipe() + ")";
            recipe += " " + std::to_string(step.volume) + " " + std::to_string(step.seconds) + "|";
        }
        recipe += "&";
    }
    return recipe;
}

Wave Sound::Step::make() const {
    if (!named.empty()) return named.front().make();
    if (verb == "say") return levelled(speak(what), VoiceStrength);
    if (verb == "play") return levelled(playTune(what), NoteStrength);
    if (verb == "music") return levelled(composeMusic(what.substr(0, what.find(' ')), seedOf(what)), MusicStrength);
    if (isNoise(verb)) return levelled(makeNoise(verb + " " + what), NoiseStrength);
    return {std::vector<float>(Wave::samplesIn(std::atof(what.c_str())))};
}

Wave Sound::make() const {
    Wave whole;
    for (const auto& track : tracks_) {
        double at = 0;
        for (const Step& step : track) {
            // The single wave is kept apart because the other one grows while copies are added at
            // its end. With 0.8 seconds repeated to 2, it grows to 1.6 and 2.4 and is then cut to
            // 2. An empty wave would never get longer, so it skips the loop.
            const Wave once = step.make();
            Wave wave = once;
            if (step.seconds > 0 && !once.samples.empty()) {
                while (wave.seconds() < step.seconds) wave.mix(wave.seconds(), once);
                wave.cut(step.seconds);
            }
            whole.mix(at, wave, step.volume);
            at += wave.seconds();
        }
    }
    // Limited after the tracks are added up, as only the sum shows how loud they are together.
    whole.limit();
    return whole;
}

}  // namespace desktop
