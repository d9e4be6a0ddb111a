/*
 * Turns notes into sound with FluidSynth, either from a list or from a tune written as text. The
 * text is read into notes with times in seconds, and each note becomes a press and a release.
 * These are sorted by time, and the synthesizer renders the stretch up to each move before the
 * move is applied. One reader serves both the check for faults and the playing, so the two agree
 * on what a tune may contain. The notes only view the instrument's name, so the text they came
 * from has to outlive them.
 */
#include "desktop/Instruments.h"

#include "common/Utilities.h"
#include "engine/system.h"

#include <fluidsynth.h>

#include <algorithm>
#include <charconv>
#include <map>
#include <memory>
#include <optional>

namespace desktop {
namespace {

using WhApp::Common::Utilities;

constexpr const char* Recordings = "/usr/share/sounds/sf2/TimGM6mb.sf2";
constexpr double RingsOn = 1.5;  // seconds after the last note is let go
// Drum sets lie in a bank of their own, apart from the pitched instruments in bank 0.
constexpr int DrumBank = 128, Octave = 12;

// By their numbers among the recordings.
struct Named {
    std::string_view name;
    int number;
};
// "drums" is left out on purpose: a name that isn't found here is what sends a channel to the drum
// bank.
constexpr Named Instruments[] = {
    {"piano", 0},      {"electric_piano", 4},
    {"celesta", 8},    {"glockenspiel", 9},
    {"music_box", 10}, {"vibraphone", 11},
    {"marimba", 12},   {"xylophone", 13},
    {"bells", 14},     {"organ", 19},
    {"accordion", 21}, {"harmonica", 22},
    {"guitar", 24},    {"electric_guitar", 27},
    {"bass", 32},      {"violin", 40},
    {"cello", 42},     {"pizzicato", 45},
    {"harp", 46},      {"timpani", 47},
    {"strings", 48},   {"choir", 52},
    {"trumpet", 56},   {"trombone", 57},
    {"tuba", 58},      {"horn", 60},
    {"saxophone", 65}, {"bassoon", 70},
    {"clarinet", 71},  {"flute", 73},
    {"recorder", 74},  {"pan_flute", 75},
    {"whistle", 78},   {"pad", 89},
    {"sitar", 104},    {"banjo", 105},
    {"kalimba", 108},  {"steel_drum", 114},
    {"seashore", 122}, {"applause", 126},
};
// What "drums" has in place of notes.
constexpr Named Drums[] = {
    {"kick", 36},       {"stick", 37},      {"snare", 38},     {"clap", 39},     {"low_tom", 41},
    {"hi_hat", 42},     {"tom", 45},        {"high_tom", 48},  {"crash", 49},    {"ride", 51},
    {"tambourine", 54}, {"cowbell", 56},    {"bongo", 60},     {"conga", 63},    {"maracas", 70},
    {"guiro", 74},      {"wood_block", 76}, {"low_block", 77}, {"triangle", 81}, {"sleigh_bells", 83},
};

// Answers nothing for an unknown name rather than 0, because 0 is a real number here, the piano's.
std::optional<int> numberOf(std::string_view name, const auto& table) {
    const auto found = std::ranges::find(table, name, &Named::name);
    return found == std::end(table) ? std::nullopt : std::optional(found->number);
}

// "C4", "F#5", "Bb3", or a drum.
std::optional<int> keyOf(std::string_view note, std::string_view instrument) {
    if (instrument == "drums") return numberOf(note, Drums);
    // A letter's place is its distance from C in semitones, and the blanks are the black keys: D
    // is at 2, F at 5, B at 11.
    constexpr std::string_view Semitones = "C D EF G A B";
    // With octaves 1 to 7 the keys run from 23 for "Cb1" to 108 for "B#7", well inside the
    // synthesizer's 0 to 127.
    if (note.size() < 2 || note.size() > 3 || note.back() < '1' || note.back() > '7') return std::nullopt;
    const auto semitone = Semitones.find(note[0]);
    // Whatever isn't a sharp counts as a flat here; the next line then refuses it unless it is a
    // "b".
    const int shift = note.size() == 2 ? 0 : note[1] == '#' ? 1 : -1;
    if (semitone == Semitones.npos || (shift < 0 && note[1] != 'b')) return std::nullopt;
    // "C4" gives (4 + 1) * 12 + 0 = 60, and "F#5" gives 6 * 12 + 5 + 1 = 78.
    return (note.back() - '0' + 1) * Octave + int(semitone) + shift;
}

// The number must take up the whole text, so "2x" is refused. Empty text also ends where it
// should, but leaves the number at 0, which fails the test for being positive.
std::optional<double> positiveNumber(std::string_view text) {
    double number = 0;
    const auto end = std::from_chars(text.data(), text.data() + text.size(), number).ptr;
    return end == text.data() + text.size() && number > 0 && number <= 1000 ? std::optional(number) : std::nullopt;
}

// Either has notes or says in `fault` why it has none.
struct Tune {
    std::vector<Note> notes;
    std::string fault;
};

Tune readTune(std::string_view text) {
    constexpr double UsualPace = 100;
    // Without a blank the whole text is the instrument, and the loop below finds no words.
    const std::string_view instrument = text.substr(0, text.find(' '));
    if (instrument != "drums" && !numberOf(instrument, Instruments)) return {.fault = "there is no such instrument"};
    Tune tune;
    // `at` is where the next word starts, in seconds.
    double pace = UsualPace, at = 0;
    for (const std::string& word : Utilities::convertStringToListString(text.substr(instrument.size()), " ")) {
        // A bare number takes no time; it sets the pace for the words after it, so a tune can
        // change its pace midway.
        if (const auto number = positiveNumber(word)) {
            pace = *number;
            continue;
        }
        const auto colon = word.find(':');
        const auto beats = colon == word.npos ? 1 : positiveNumber(word.substr(colon + 1));
        if (!beats) return {.fault = word + " has no length"};
        // At 90 beats a minute, "F#4:2" lasts 2 * 60 / 90 = 1.33 seconds.
        const double length = *beats * 60 / pace;
        // Notes joined by "+" get the same start and length, which makes them a chord.
        for (const std::string& note : Utilities::convertStringToListString(word.substr(0, colon), "+")) {
            // A rest adds no note, but the time still moves on below.
            if (note == "-") continue;
            const auto key = keyOf(note, instrument);
            if (!key) return {.fault = note + " is no note"};
            tune.notes.push_back({instrument, *key, at, length});
        }
        at += length;
    }
    if (tune.notes.empty()) tune.fault = "there are no notes";
    return tune;
}

// A new one for each sound, so that nothing of the last one rings into it.
class Player {
public:
    // The settings come before the synthesizer, which is built from them. Samples are loaded when
    // an instrument is selected, which keeps a player per sound affordable. If the recordings
    // can't be loaded, that is logged and the player is still made.
    Player() {
        fluid_settings_setnum(settings_.get(), "synth.sample-rate", Wave::Rate);
        fluid_settings_setint(settings_.get(), "synth.dynamic-sample-loading", 1);
        fluid_settings_setint(settings_.get(), "synth.lock-memory", 0);
        fluid_settings_setint(settings_.get(), "synth.chorus.active", 0);
        synth_.reset(new_fluid_synth(settings_.get()));
        recordings_ = fluid_synth_sfload(synth_.get(), Recordings, 0);
        if (recordings_ == FLUID_FAILED) engine::log(std::string("Missing content: the instruments in ") + Recordings);
    }

    void press(const Note& note) { fluid_synth_noteon(synth_.get(), channelOf(note.instrument), note.key, note.force); }
    void release(const Note& note) { fluid_synth_noteoff(synth_.get(), channelOf(note.instrument), note.key); }

    // The wave is the clock: what it already holds is the time played so far, and only the rest up
    // to `seconds` is rendered. Times must therefore not go backwards, as the count is unsigned.
    // Both sides are added into one channel.
    void playUntil(double seconds, Wave& wave) {
        const std::size_t count = Wave::samplesIn(seconds) - wave.samples.size();
        // The notes of a chord are pressed at the same moment, with nothing to render between
        // them.
        if (count == 0) return;
        std::vector<float> left(count), right(count);
        fluid_synth_write_float(synth_.get(), int(count), left.data(), 0, 1, right.data(), 0, 1);
        for (std::size_t i = 0; i < count; ++i) wave.samples.push_back(left[i] + right[i]);
    }

private:
    static fluid_settings_t* newSettings() {
        const char* none[] = {nullptr};
        fluid_audio_driver_register(none);  // or it would look for loudspeakers
        return new_fluid_settings();
    }

    // The first use of an instrument takes the next free channel, counted from 0, and selects its
    // program there; later uses find it in the map. The size is read before the new entry goes in.
    int channelOf(std::string_view instrument) {
        const auto [channel, isNew] = channels_.emplace(instrument, int(channels_.size()));
        if (isNew) {
            const auto number = numberOf(instrument, Instruments);
            fluid_synth_program_select(synth_.get(), channel->second, recordings_, number ? 0 : DrumBank,
                                       number.value_or(0));
        }
        return channel->second;
    }

    // Declared before the synthesizer so that it is destroyed after it.
    std::unique_ptr<fluid_settings_t, decltype(&delete_fluid_settings)> settings_{newSettings(), delete_fluid_settings};
    std::unique_ptr<fluid_synth_t, decltype(&delete_fluid_synth)> synth_{nullptr, delete_fluid_synth};
    int recordings_ = FLUID_FAILED;
    std::map<std::string_view, int> channels_;
};

}  // namespace

Wave perform(const std::vector<Note>& notes) {
    constexpr double Held = 0.95;  // of its length: a key is let go before it is pressed again
    // Points into the caller's notes, which stay unchanged while the moves are in use.
    struct Move {
        double at;
        bool presses;
        const Note* note;
    };
    std::vector<Move> moves;
    for (const Note& note : notes) {
        moves.push_back({note.at, true, &note});
        // Two notes of 0.6 seconds on the same key, at 0 and 0.6: the first is let go at 0.57, so
        // its release can't silence the second.
        moves.push_back({note.at + note.length * Held, false, &note});
    }
    // Stable, so moves at the same time keep the order in which they were added.
    std::ranges::stable_sort(moves, {}, &Move::at);
    Player player;
    Wave wave;
    for (const Move& move : moves) {
        player.playUntil(move.at, wave);
        move.presses ? player.press(*move.note) : player.release(*move.note);
    }
    player.playUntil(wave.seconds() + RingsOn, wave);
    wave.cut(wave.seconds());
    return wave;
}

// Unknown drums give 0, which is no key in the table.
int keyOfDrum(std::string_view drum) {
    return numberOf(drum, Drums).value_or(0);
}

std::string faultOfTune(std::string_view tune) {
    return readTune(tune).fault;
}

// A tune with a fault has no notes, so none are played.
Wave playTune(std::string_view tune) {
    Wave wave = perform(readTune(tune).notes);
    wave.trim();
    return wave;
}

}  // namespace desktop
