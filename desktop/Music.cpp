/*
 * Composes a piece from a mood and a seed. The composer picks a key and chords, then writes four
 * phrases bar by bar, melody and accompaniment together, into one list of notes that is performed
 * at the end. Everything is thought of in steps of the scale and beats, and becomes keys and
 * seconds only as a note is added. All chance comes from one generator, so the same mood and seed
 * give the same piece, and one more draw anywhere changes what follows it.
 */
#include "desktop/Music.h"

#include "desktop/Instruments.h"

#include <algorithm>
#include <array>
#include <random>

namespace desktop {
namespace {

// An empty `drum` means that the mood has none.
struct Mood {
    std::string_view name;
    double pace;  // beats a minute
    int beats;    // of a bar
    bool isMinor;
    std::string_view melody, chords, bass, drum;
    bool chordsAreBroken;  // one note after the other, in place of strumming between the bass notes
    int liveliness;        // how many of ten beats the melody splits in two
};
constexpr Mood Moods[] = {
    {"happy", 112, 4, false, "marimba", "guitar", "bass", "maracas", false, 4},
    {"calm", 80, 3, false, "vibraphone", "harp", "bass", "", true, 1},
    {"playful", 120, 4, false, "clarinet", "pizzicato", "bassoon", "wood_block", false, 5},
    {"lullaby", 70, 3, false, "music_box", "celesta", "harp", "", true, 0},
    {"adventure", 132, 4, false, "trumpet", "strings", "bass", "snare", false, 3},
    {"racing", 152, 4, false, "electric_piano", "electric_guitar", "bass", "hi_hat", false, 6},
    {"circus", 168, 3, false, "accordion", "organ", "tuba", "tambourine", false, 4},
    {"farm", 124, 4, false, "harmonica", "banjo", "bass", "stick", true, 4},
    {"jungle", 108, 4, false, "pan_flute", "kalimba", "marimba", "conga", true, 3},
    {"sea", 96, 4, false, "steel_drum", "guitar", "bass", "maracas", true, 3},
    {"space", 76, 4, true, "celesta", "vibraphone", "pad", "", true, 1},
    {"spooky", 104, 4, true, "xylophone", "pizzicato", "bassoon", "low_block", false, 3},
    {"winter", 116, 4, false, "glockenspiel", "strings", "bass", "sleigh_bells", false, 2},
};

// Notes are counted in steps of the scale, from its first. A chord is named by its lowest step.
constexpr int Steps = 7, BarsOfPhrase = 4, Phrases = 4;
constexpr int MajorScale[Steps] = {0, 2, 4, 5, 7, 9, 11}, MinorScale[Steps] = {0, 2, 3, 5, 7, 8, 10};
using Chords = std::array<int, BarsOfPhrase>;
// Every question ends on chord 4, which wants to go on, and every answer on chord 0, which is
// home. As all of them begin on 0, the end of the piece leads back into its start.
constexpr Chords Questions[] = {{0, 3, 0, 4}, {0, 5, 3, 4}, {0, 0, 3, 4}, {0, 4, 5, 4}};
constexpr Chords Answers[] = {{0, 3, 4, 0}, {0, 5, 4, 0}};
constexpr int BassOctave = 3, ChordOctave = 4, MelodyOctave = 5;  // counted as keys are: the fifth is middle C's
constexpr int LowestStep = 2, HighestStep = 11;                   // of the melody

class Composer {
public:
    // The key is drawn from `chance_`, so that member has to be declared, and thus seeded, before
    // `key_`.
    Composer(const Mood& mood, std::uint32_t seed) : mood_(mood), chance_(seed), key_(pick(6)) {}

    // A question, its answer, another question, and the answer again. Question and answer begin alike.
    Wave compose() {
        const Chords& answer = Answers[pick(std::size(Answers))];
        // These and the questions are drawn before the first phrase, because each phrase seeds the
        // generator anew.
        const auto theme = chance_(), contrast = chance_();
        const Chords& question = Questions[pick(std::size(Questions))];
        const Chords& otherQuestion = Questions[pick(std::size(Questions))];
        phrase(question, theme);
        phrase(answer, theme);
        phrase(otherQuestion, contrast);
        phrase(answer, theme);
        Wave wave = perform(notes_);
        // The sound rings on after the last bar, so the loop's length is counted from the bars: 16
        // bars of 4 beats at 112 a minute are 34.3 seconds.
        wave.loopAt(Phrases * BarsOfPhrase * mood_.beats * beat());
        return wave;
    }

private:
    int pick(std::size_t count) { return int(chance_() % count); }
    double beat() const { return 60 / mood_.pace; }

    // Steps past the seventh go on in the next octave: step 9 in octave 5 of C major is 12 * 6 + 4
    // = 76. A step must not be negative. `onBeat` counts from the start of the current bar.
    void add(std::string_view instrument, int octave, int step, double onBeat, double beats, int force) {
        const auto& scale = mood_.isMinor ? MinorScale : MajorScale;
        const int semitone = scale[step % Steps];
        const int key = key_ + 12 * (octave + step / Steps) + semitone;
        notes_.push_back({instrument, key, (bar_ * mood_.beats + onBeat) * beat(), beats * beat(), force});
    }

    void phrase(const Chords& chords, std::uint_fast32_t theme) {
        // The same theme brings the same draws. As the first chord is always 0 and the melody
        // starts from the same step, phrases with one theme share their first bar, and drift apart
        // where their chords do.
        chance_.seed(theme);
        int step = Steps;
        // `bar` counts within the phrase, while `bar_` runs on through the piece and places the
        // notes in time.
        for (int bar = 0; bar < BarsOfPhrase; ++bar, ++bar_) {
            accompany(chords[bar]);
            if (bar + 1 < BarsOfPhrase)
                step = sing(chords[bar], step);
            else  // comes to rest
                add(mood_.melody, MelodyOctave, chords[bar] == 0 ? Steps : chords[bar], 0, mood_.beats - 1, 90);
        }
    }

    void accompany(int chord) {
        // Two notes to a beat. A bar of three beats uses the first six.
        constexpr int Broken[] = {0, 2, 4, 7, 4, 2, 4, 2};
        for (int onBeat = 0; onBeat < mood_.beats; ++onBeat) {
            const bool isStrong = onBeat == 0 || (mood_.beats == 4 && onBeat == 2);
            // The bass plays the chord's lowest note first and its fifth on the third beat. The
            // remainder keeps it within one octave: for chord 4 the fifth becomes step 1.
            if (isStrong) add(mood_.bass, BassOctave, (chord + (onBeat ? 4 : 0)) % Steps, onBeat, 1.5, 85);
            if (mood_.chordsAreBroken) {
                for (int half : {0, 1})
                    add(mood_.chords, ChordOctave, chord + Broken[2 * onBeat + half], onBeat + half / 2.0, 0.9, 62);
            } else if (!isStrong) {
                for (int above : {0, 2, 4}) add(mood_.chords, ChordOctave, chord + above, onBeat, 0.6, 58);
            }
            // Drums go past `add`, since their keys name a drum and must not move with the key of
            // the piece.
            if (!isStrong && !mood_.drum.empty())
                notes_.push_back({"drums", keyOfDrum(mood_.drum), (bar_ * mood_.beats + onBeat) * beat(), beat(), 50});
        }
    }

    // On each beat a note of the chord near the last one, between them a neighbour. Answers the last step.
    int sing(int chord, int step) {
        for (int onBeat = 0; onBeat < mood_.beats; ++onBeat) {
            // Turns back near the edges. Notes of a chord are at most three steps apart, so from 8
            // the melody climbs to 11 at most, and from 5 it falls to 2 at the lowest.
            const int direction = step >= HighestStep - 2 ? -1 : step <= LowestStep + 2 ? 1 : pick(2) * 2 - 1;
            do step += direction;
            while (!isOfChord(step, chord));
            // The second half goes one step further the same way, in the chord or not, while
            // `step` stays on the chord's note.
            if (pick(10) < mood_.liveliness) {
                add(mood_.melody, MelodyOctave, step, onBeat, 0.5, 92);
                add(mood_.melody, MelodyOctave, step + direction, onBeat + 0.5, 0.5, 78);
                continue;
            }
            // A long note may only start on the last beat but one. It fills the bar, so the loop
            // ends with it.
            const bool isLong = onBeat + 2 == mood_.beats && pick(2) == 0;
            add(mood_.melody, MelodyOctave, step, onBeat, isLong ? 2 : 0.9, 92);
            if (isLong) break;
        }
        return step;
    }

    static bool isOfChord(int step, int chord) {
        // Adding `Steps` keeps the remainder from going negative: step 8 over chord 4 gives 11 % 7
        // = 4, its fifth.
        const int above = (step + Steps - chord) % Steps;
        return above == 0 || above == 2 || above == 4;
    }

    const Mood& mood_;
    std::mt19937 chance_;
    int key_;  // semitones above C
    int bar_ = 0;
    std::vector<Note> notes_;
};

}  // namespace

bool isMood(std::string_view mood) {
    return std::ranges::find(Moods, mood, &Mood::name) != std::end(Moods);
}

// An unknown mood gives an empty wave.
Wave composeMusic(std::string_view mood, std::uint32_t seed) {
    return isMood(mood) ? Composer(*std::ranges::find(Moods, mood, &Mood::name), seed).compose() : Wave{};
}

}  // namespace desktop
