#include "desktop/Voices.h"

#include "common/Utilities.h"
#include "engine/system.h"

#include <dlfcn.h>
#include <flite/flite.h>
#include <glib.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <optional>
#include <utility>

namespace desktop {
namespace {

using WhApp::Common::Utilities;

struct Voice {
    std::string_view name;
    const char* speaker;
    float pitch;      // in hertz; the speaker of the man and the giant keeps his own
    float smallness;  // the recording is played that much faster, which sounds like a smaller throat
    float slowness;   // small listeners need time
};
constexpr Voice Voices[] = {
    {"narrator", "slt", 210, 1, 1.15f}, {"granny", "slt", 165, 0.94f, 1.3f}, {"girl", "slt", 290, 1.2f, 1.1f},
    {"boy", "awb", 235, 1.3f, 1.15f},   {"man", "rms", 98, 1, 1.05f},        {"grandpa", "awb", 120, 0.97f, 1.25f},
    {"tiny", "slt", 400, 1.45f, 1.05f}, {"giant", "rms", 83, 0.85f, 1.25f},
};

// What can be held is held; what can't be heard alone gets a breath of a vowel after it.
struct LetterSound {
    std::string_view letters, phonemes;
    float length = 1;
};
constexpr float Short = 0.9f, Vowel = 1.2f, Held = 2.4f;
constexpr LetterSound LetterSounds[] = {
    {"a", "ae1", Vowel},     {"b", "b ah1", Short},   {"c", "k ah1", Short}, {"d", "d ah1", Short},
    {"e", "eh1", Vowel},     {"f", "f ah1", Vowel},   {"g", "g ah1", Short}, {"h", "hh ah1", Short},
    {"i", "ih1", Vowel},     {"j", "jh ah1", Short},  {"k", "k ah1", Short}, {"l", "l ah1", Vowel},
    {"m", "m m ah1", Vowel}, {"n", "n n ah1", Vowel}, {"o", "aa1", Vowel},   {"p", "p ah1", Short},
    {"q", "k w ah1", Short}, {"r", "r ah1", Vowel},   {"s", "s", Held},      {"t", "t ah1", Short},
    {"u", "ah1", Vowel},     {"v", "v ah1", Vowel},   {"w", "w ah1", Short}, {"x", "k s", Vowel},
    {"y", "y ah1", Short},   {"z", "z ah1", Vowel},   {"sh", "sh", Held},    {"ch", "ch ah1", Short},
    {"th", "th ah1", Vowel}, {"ee", "iy1", Vowel},    {"oo", "uw1", Vowel},
};

// Words that the dictionary gets wrong, or takes in another sense than the app does; "to" only where a phrase ends.
constexpr LetterSound Words[] = {
    {"shh", "sh", Held},
    {"lead", "l iy1 d"},
    {"sow", "s ow1"},
    {"live", "l ih1 v"},
    {"hurray", "hh ax r ey1"},
    {"piglet", "p ih1 g l ih1 t"},
    {"triceratops", "t r ay s eh1 r ax t aa1 p s"},
    {"pterodactyl", "t eh1 r ax d ae1 k t ih l"},
    {"brachiosaurus", "b r ae1 k iy ax s ao1 r ax s"},
    {"stripy", "s t r ay1 p iy"},
    {"scarecrow", "s k eh1 r k r ow1"},
    {"veggie", "v eh1 jh iy"},
    {"aubergine", "ow1 b er zh iy1 n"},
    {"cosy", "k ow1 z iy"},
    {"i'm", "ay1 m"},
    {"to", "t uw1"},
};

constexpr std::string_view Consonants[] = {"b",  "ch", "d", "dh", "f",  "g", "hh", "jh", "k", "l", "m", "n",
                                           "ng", "p",  "r", "s",  "sh", "t", "th", "v",  "w", "y", "z", "zh"};
constexpr std::string_view Vowels[] = {"aa", "ae", "ah", "ao", "aw", "ax", "ay", "eh",
                                       "er", "ey", "ih", "iy", "ow", "oy", "uh", "uw"};

bool isAmong(std::string_view word, const auto& words) {
    return std::ranges::find(words, word) != std::end(words);
}

bool isPhoneme(std::string_view text) {
    const bool hasStress = text.ends_with('0') || text.ends_with('1');
    return isAmong(text, Consonants) || isAmong(text.substr(0, text.size() - hasStress), Vowels);
}

struct Pronunciation {
    std::string phonemes;
    float length;
};

// Of what stands between slashes; nothing when it is neither a letter nor phonemes.
std::optional<Pronunciation> pronunciationOf(std::string sounds) {
    std::ranges::transform(sounds, sounds.begin(), g_ascii_tolower);
    const auto letter = std::ranges::find(LetterSounds, sounds, &LetterSound::letters);
    if (letter != std::end(LetterSounds)) return Pronunciation{std::string(letter->phonemes), letter->length};
    const std::vector<std::string> phonemes = Utilities::convertStringToListString(sounds, "-");
    if (phonemes.empty() || !std::ranges::all_of(phonemes, isPhoneme)) return std::nullopt;
    std::ranges::replace(sounds, '-', ' ');
    return Pronunciation{sounds, Vowel};
}

const Voice* voiceOf(std::string_view line) {
    if (!line.starts_with('(')) return &Voices[0];
    const auto voice = std::ranges::find(Voices, line.substr(1, line.find(')') - 1), &Voice::name);
    return voice == std::end(Voices) ? nullptr : voice;
}

std::string_view textOf(const cst_item* token, const char* feature) {
    return token && item_feat_present(token, feature) ? item_feat_string(token, feature) : "";
}

// The dictionary takes every "a" for the article.
bool isTheLetterA(const cst_item* token) {
    const std::string_view name = textOf(token, "name");
    if (name != "a" && name != "A") return false;
    const cst_item *before = item_prev(token), *after = item_next(token);
    const bool beginsSentence = !before || textOf(before, "punc").find_first_of(".!?:") != std::string_view::npos;
    constexpr std::string_view NeverAfterTheArticle[] = {"is", "for", "and", "or", "says", "to", "in", "as", "comes"};
    return !after || !textOf(token, "punc").empty() || (name == "A" && !beginsSentence) ||
           textOf(before, "name") == "letter" || isAmong(textOf(after, "name"), NeverAfterTheArticle);
}

void pronounce(cst_item* token, const Pronunciation& how) {
    // The same phones twice in a row are spoken once, unless they are written differently.
    const std::string space = textOf(item_prev(token), "phones") == how.phonemes ? " " : "";
    item_set_string(token, "name", "word");  // any that is taken as one word
    item_set_string(token, "phones", (space + how.phonemes).c_str());
    item_set_float(token, "local_duration_stretch", how.length);
}

// A speaker's library is loaded for its first line: most runs find all their lines made, and it takes megabytes.
cst_voice* speakerNamed(const std::string& name) {
    void* library = dlopen(("libflite_cmu_us_" + name + ".so.1").c_str(), RTLD_NOW);
    void* registers = library ? dlsym(library, ("register_cmu_us_" + name).c_str()) : nullptr;
    if (registers) return reinterpret_cast<cst_voice* (*)(const char* folder)>(registers)(nullptr);
    engine::log("Missing content: the speaker " + name + ": " + dlerror());
    return nullptr;
}

// Null without the voice's speaker.
using Utterance = std::unique_ptr<cst_utterance, decltype(&delete_utterance)>;

Utterance utter(std::string_view line, const Voice& voice) {
    [[maybe_unused]] static const int started = flite_init();
    cst_voice* speaker = speakerNamed(voice.speaker);
    if (!speaker) return {nullptr, delete_utterance};
    Utterance utterance(new_utterance(), delete_utterance);
    utt_init(utterance.get(), speaker);
    feat_set_float(utterance->features, "duration_stretch", voice.slowness * voice.smallness);
    feat_set_float(utterance->features, "int_f0_target_mean", voice.pitch / voice.smallness);
    const std::unique_ptr<char, decltype(&g_free)> plain(g_str_to_ascii(sentenceOf(line).c_str(), "C"), g_free);
    utt_set_input_text(utterance.get(), plain.get());
    default_tokenization(utterance.get());
    for (cst_item* token = relation_head(utt_relation(utterance.get(), "Token")); token; token = item_next(token)) {
        std::string name(textOf(token, "name"));
        std::ranges::transform(name, name.begin(), g_ascii_tolower);
        if (isTheLetterA(token)) pronounce(token, {"ey1", Vowel});
        const auto word = std::ranges::find(Words, name, &LetterSound::letters);
        const bool endsPhrase = !item_next(token) || !textOf(token, "punc").empty();
        if (word != std::end(Words) && (name != "to" || endsPhrase))
            pronounce(token, {std::string(word->phonemes), word->length});
        if (name.size() < 3 || !name.starts_with('/') || !name.ends_with('/')) continue;
        if (const auto how = pronunciationOf(name.substr(1, name.size() - 2))) pronounce(token, *how);
    }
    std::srand(1);  // the voices' noise comes from there, and a line is to be as long on every machine
    utt_synth_tokens(utterance.get());
    return utterance;
}

// Between the second and the third of four samples, on a smooth curve through all four.
float between(const short* four, float share) {
    const float a = four[0], b = four[1], c = four[2], d = four[3];
    return b + share / 2 * (c - a + share * (2 * a - 5 * b + 4 * c - d + share * (3 * (b - c) + d - a)));
}

}  // namespace

std::string sentenceOf(std::string_view line) {
    const auto end = line.find(") ");
    return std::string(line.starts_with('(') && end != line.npos ? line.substr(end + 2) : line);
}

std::string faultOfLine(std::string_view line) {
    if (!voiceOf(line)) return "there is no such voice";
    const std::string sentence = sentenceOf(line);
    if (std::ranges::none_of(sentence, [](char c) { return g_ascii_isalnum(c); })) return "there is nothing to say";
    for (const std::string& word : Utilities::convertStringToListString(sentence, " ")) {
        if (word.starts_with('/') && !pronunciationOf(word.substr(1, word.rfind('/') - 1)))
            return word + " is neither a letter nor phonemes";
    }
    return "";
}

Wave speak(std::string_view line) {
    const Voice* voice = voiceOf(line);
    if (!voice) return {};
    const Utterance utterance = utter(line, *voice);
    if (!utterance) return {};
    const cst_wave* spoken = utt_wave(utterance.get());
    const double stride = double(spoken->sample_rate) * voice->smallness / Wave::Rate;
    Wave wave;
    for (double at = 0; at + 4 < spoken->num_samples; at += stride)
        wave.samples.push_back(between(spoken->samples + int(at), float(at - int(at))) / INT16_MAX);
    // The voices breathe in the pause before the first word, which begins softly within the pause's end.
    constexpr float SoftBeginning = 0.05f;
    const cst_item* pause = relation_head(utt_relation(utterance.get(), "Segment"));
    const float breath = (item_feat_float(pause, "end") - SoftBeginning) / voice->smallness;
    wave.samples.erase(wave.samples.begin(), wave.samples.begin() + Wave::samplesIn(breath));
    // Before a first vowel the rest of it would make "ha" of "a", and "he" of "E".
    constexpr float Breath = 0.2f;
    if (isAmong(textOf(item_next(pause), "name"), Vowels)) wave.beginAt(Breath);
    // Fainter below some 800 Hz: a tablet's loudspeaker plays no deep tones, and words live by the others.
    constexpr float Depth = 0.8f;
    float last = 0, bright = 0;
    for (float& sample : wave.samples) sample = bright = Depth * bright + sample - std::exchange(last, sample);
    wave.trim();
    return wave;
}

std::string phonemesOf(std::string_view line) {
    const Utterance utterance = utter(line, Voices[0]);
    if (!utterance) return {};
    std::string phonemes;
    for (cst_item* segment = relation_head(utt_relation(utterance.get(), "Segment")); segment;
         segment = item_next(segment)) {
        if (const std::string name(textOf(segment, "name")); name != "pau")
            phonemes += (phonemes.empty() ? "" : " ") + name;
    }
    return phonemes;
}

}  // namespace desktop
