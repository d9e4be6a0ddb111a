/*
 * Builds a toy piano with eight keys that play notes, a lid with rocking notes and a dog that
 * answers a tap with a horn. loadView fixes the order: the sound prefix is drawn before the keys,
 * which build their sound ids from it, and the body and lid exist before anything is put on them.
 */
#include "quiz/music/MusicInstrumentQuiz.h"

#include "controls/interactive/PianoControl.h"
#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<MusicInstrumentQuiz> row("MusicInstrumentQuiz");

constexpr std::string_view Notes[] = {"_do", "_re", "_mi", "_fa", "_sol", "_la", "_ti", "_doo"};
constexpr std::string_view RestingKey = "common/scenes/scene185/key_on_{0}.png";
constexpr std::string_view HeldKey = "common/scenes/scene185/key_off_{0}.png";
constexpr std::string_view DogFrame = "common/scenes/scene185/dog_{0}.png";
constexpr int RockingNoteCount = 9;
constexpr float Rim = 5;

}  // namespace

void MusicInstrumentQuiz::loadView(AttributeQuizSchema*) {
    instrumentAudioPrefix = randomBelow(2) == 0 ? "piano" : "piano_2";
    createPianoBase("common/scenes/scene185/piano_base.png", "common/scenes/scene185/background_note_{0}.png");
    createMusicNodeContainer();
    createKeyContainer();
    adNNotesToMusicNodeContainer();
    addDogToScreen();
}

void MusicInstrumentQuiz::createKeyContainer() {
    const Size body = pianoBase->contentSize();
    // The keys get the height the lid leaves, 242 of a body of 400, and are then lifted by the
    // rim.
    PianoControl* keys = PianoControl::create({body.width - Rim, (1 - LidShare) * body.height});
    for (int number = 1; std::string_view note : Notes) {
        // The number rises only after both pictures have used it, so the first key has the
        // pictures numbered 1 and a sound such as "piano_do".
        const std::string resting = filled(RestingKey, number), held = filled(HeldKey, number++);
        const std::string sound = instrumentAudioPrefix + std::string(note);
        keys->addChildToLeft(PianoKeySprite::create(sizeOf(resting), resting, held, [sound] { playSound(sound); }));
    }
    pianoBase->addChildToBottom(keys);
    displace(keys, {0, Rim});
}

// In a zigzag over the lid.
void MusicInstrumentQuiz::adNNotesToMusicNodeContainer() {
    const Size lid = musicNodeContainer->contentSize();
    const Size size{0.8f * lid.width, 0.94f * lid.height};
    div* noteStrip = div::create(size);
    musicNodeContainer->addChildInCenter(noteStrip);
    for (int i = 0; i < RockingNoteCount; ++i) {
        Sprite* note = createNote("common/scenes/scene185/key_note_{0}.png");
        note->setScale(0.8f);
        note->run(forever(sequence(rotateTo(2, -5), rotateTo(2, 5))));
        div* cell = div::create({size.width / RockingNoteCount, size.height});
        // Nine equal cells stand side by side; the even ones hold their note at the top, the odd
        // ones at the bottom, which makes five high and four low.
        i % 2 == 0 ? cell->addChildToTop(note) : cell->addChildToBottom(note);
        noteStrip->addChildToLeft(cell);
    }
}

void MusicInstrumentQuiz::addDogToScreen() {
    Sprite* dog = Utilities::createSprite(filled(DogFrame, 1));
    const auto animateDog = [dog] {
        playSound("party_horn");
        // A tap during the film starts it afresh instead of running two at once.
        dog->stopActions();
        // The last film shows frame 1 alone, so the dog ends as it began.
        dog->run(sequence(film(DogFrame, 1, 5, 0.2f, 2), film(DogFrame, 1, 1, 0.2f)));
    };
    musicNodeContainer->addChildToLeft(createButton(dog, animateDog, DivTouchEffect::None), 10);
}

}  // namespace WhApp::Quiz
