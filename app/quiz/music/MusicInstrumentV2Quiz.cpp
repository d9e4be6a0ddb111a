/*
 * Builds a playable keyboard on the piano base: a row of white keys, a row of black ones and a row
 * of effect buttons. loadView stores the sound prefix first, because the three builders that
 * follow paste it into the ids of their sounds. White keys just sound, while black keys and
 * buttons come from createSoundButton, which also lets a note float up. The key rows take their
 * width from the piano base, so that has to exist before them.
 */
#include "quiz/music/MusicInstrumentV2Quiz.h"

#include "controls/interactive/PianoControl.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MusicInstrumentV2Quiz> row("MusicInstrumentV2Quiz");

constexpr int WhiteKeyCount = 10, ButtonCount = 5;
constexpr int NoKey = 0;
// Ten white keys have nine borders, so there are nine slots; NoKey leaves the third and the
// seventh without a black key.
constexpr int BlackKeys[] = {1, 2, NoKey, 3, 4, 5, NoKey, 6, 7};  // between each two white ones
constexpr int BehindBodyZ = -20;
constexpr float KeysRaised = 25;
constexpr std::string_view RestingWhiteKey = "common/scenes/scene188/white_key_off.png";
constexpr std::string_view HeldWhiteKey = "common/scenes/scene188/white_key_on.png";
constexpr std::string_view RestingBlackKey = "common/scenes/scene188/key_off_{0}.png";
constexpr std::string_view HeldBlackKey = "common/scenes/scene188/key_on_{0}.png";
constexpr std::string_view RestingButton = "common/scenes/scene188/music_button_{0}_off.png";
constexpr std::string_view HeldButton = "common/scenes/scene188/music_button_{0}_on.png";
constexpr std::string_view NoteImage = "common/scenes/scene188/background_note_{0}.png";

}  // namespace

// "customKey2": the instrument, with which the ids of its sounds begin.
void MusicInstrumentV2Quiz::loadView(AttributeQuizSchema*) {
    panelAdSupported = true;
    instrumentAudioPrefix = quizSet->customKey2;
    createPianoBase("common/scenes/scene188/piano_body.png", NoteImage);
    createMusicNodeContainer();
    // The ten keys share 85% of the base's width: a base 1000 wide gives keys of 85.
    const Size whiteKey{0.85f * pianoBase->contentSize().width / WhiteKeyCount, sizeOf(RestingWhiteKey).height};
    addWhiteKeys(whiteKey);
    // A black slot is as wide as a white key. Nine slots are one key narrower than ten, so with
    // both rows centred the black row starts half a key further in and its slots straddle the
    // borders.
    addBlackKeys({whiteKey.width, 0.72f * whiteKey.height});
    adNNotesToMusicNodeContainer();
}

void MusicInstrumentV2Quiz::addWhiteKeys(Size keySize) {
    PianoControl* keys = PianoControl::create({WhiteKeyCount * keySize.width, keySize.height});
    for (int number = 1; number <= WhiteKeyCount; ++number) {
        const std::string sound = instrumentAudioPrefix + filled("_white_{0}", number);
        keys->addChildToLeft(
            PianoKeySprite::create(keySize, RestingWhiteKey, HeldWhiteKey, [sound] { playSound(sound); }));
    }
    pianoBase->addChildToBottom(keys);
    keys->setZ(BehindBodyZ);
    displace(keys, {0, KeysRaised});
}

void MusicInstrumentV2Quiz::addBlackKeys(Size keySize) {
    div* blackRow = div::create({std::size(BlackKeys) * keySize.width, keySize.height});
    for (int number : BlackKeys) {
        // An empty div holds the place of a key that isn't there; without it key 3 would slide
        // from the fourth slot into the third.
        blackRow->addChildToLeft(number == NoKey
                                     ? div::create(keySize)
                                     : createSoundButton(keySize, filled(RestingBlackKey, number),
                                                         filled(HeldBlackKey, number), filled("_black_{0}", number)));
    }
    pianoBase->addChildInCenter(blackRow);
    displace(blackRow, {0, -6});
}

void MusicInstrumentV2Quiz::adNNotesToMusicNodeContainer() {
    const Size size = sizeOf(filled(RestingButton, 1));
    div* buttonRow = div::create({ButtonCount * size.width, size.height});
    for (int number = 1; number <= ButtonCount; ++number) {
        buttonRow->addChildToLeft(createSoundButton(size, filled(RestingButton, number), filled(HeldButton, number),
                                                    filled("_effect_{0}", number)));
    }
    buttonRow->setPosition(shareOf(musicNodeContainer, 0.5f, 0.75f) - Point{0, 0.05f * canvasSize.height});
    musicNodeContainer->add(buttonRow);
}

div* MusicInstrumentV2Quiz::createSoundButton(Size size, const std::string& resting, const std::string& held,
                                              const std::string& suffix) {
    div* button = div::create(size);
    button->addChildToTop(Utilities::createSprite(resting));
    button->setImageSrc(resting, held);
    button->setDivTouchEffect(DivTouchEffect::Key);
    button->onClick([this, button, sound = instrumentAudioPrefix + suffix] {
        playSound(sound);
        Sprite* note = createNote(NoteImage);
        // The note hangs on the piano base, not on the button, so the button's place is converted
        // into the base's coordinates. removeSelf follows the two-second rise and fade, and keeps
        // notes from piling up with repeated taps.
        note->setPosition(pianoBase->toLocal(button->worldPosition()));
        note->run(sequence(together(moveBy(2, {0, 200}), fadeOut(2)), removeSelf()));
        pianoBase->add(note, Topmost);
    });
    return button;
}

}  // namespace WhApp::Quiz
