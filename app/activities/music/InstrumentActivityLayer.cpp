/*
 * Builds the parts of a toy instrument for derived activities to put together: two panels, a menu
 * with speakers, and a row of piano or xylophone keys. loadActivityContainer has to come first,
 * since it sets menuContainer, which loadTopMenu fills, and bottomPanel, which takes the keys. A
 * pressed key plays its sound and calls showMusicNote, which lets a note rise from each speaker
 * that loadTopMenu has stored in speakers_.
 */
#include "activities/music/InstrumentActivityLayer.h"

#include "controls/interactive/PianoControl.h"

namespace WhApp::ActivityCommon {

namespace {

// Parts of file names as well as notes: the upper "do" is spelled "doo" so that it has pictures
// and a sound of its own.
constexpr std::string_view Notes[] = {"do", "re", "mi", "fa", "sol", "la", "ti", "doo"};
constexpr float HandleHeight = 30, MenuInset = 16;
constexpr float KeyGap = 1, BarGap = 17, StruckBarScale = 0.97f;
constexpr int BottomZ = 1, TopZ = 3, MusicNoteZ = 10000;
constexpr int MusicNotePictures = 4;
constexpr float MusicNoteSeconds = 0.5f, MusicNoteRise = 20, MusicNoteScale = 0.5f;

// The gaps lie only between keys, so one is taken off at the end: eight keys 50 wide with a gap of
// 1 need 8 * 51 - 1 = 407.
PianoControl* createRow(Size key, int count, float gap) {
    PianoControl* row = PianoControl::create({float(count) * (key.width + gap) - gap, key.height});
    row->setItemMargin(gap, 0);
    return row;
}

}  // namespace

InstrumentActivityLayer::InstrumentActivityLayer(const ActivitySettings& settings, const Url& uri,
                                                 std::string instrumentType)
    : ActivityLayer(settings, uri), instrumentType(std::move(instrumentType)) {}

// PianoActivityLayerV1::leave sends the same "exit" report itself and goes straight to
// ActivityLayer::leave. Calling this method from there would report the exit twice.
void InstrumentActivityLayer::leave() {
    reportInstrument(EventType::ActivityQuit, "exit");
    ActivityLayer::leave();
}

void InstrumentActivityLayer::reportInstrument(EventType event, std::string_view what, EventParameters more) const {
    // For a piano and "exit" the context reads "piano_activity_exit".
    more.emplace("context", filled("{0}_activity_{1}", instrumentType, what));
    reportEvent(event, more);
}

// --- the case

div* InstrumentActivityLayer::createPanel(std::string_view name) const {
    Sprite* picture = Utilities::createSprite(asset(name));
    div* panel = div::create(picture->contentSize());
    panel->addChildInCenter(picture);
    return panel;
}

void InstrumentActivityLayer::loadActivityContainer(std::string_view instrument) {
    newScreen(asset("background.png"));
    div* activityContainer = div::create(visibleSize);
    activityContainer->setPosition(visibleSize.center());
    // The panels are laid out at the scale of the background picture, so the container as a whole
    // is scaled by the ratio of the visible width to the picture's.
    activityContainer->setScale(visibleSize.width / Utilities::getBgSize().width);
    contentNode->add(activityContainer, backgroundSprite->z());

    div* topPanel = createPanel(filled("{0}/top.png", instrument));
    DomUtils::setSelector(topPanel, "intrumentTop");
    topPanel->setZ(TopZ);
    activityContainer->addChildToTop(topPanel);
    // Shorter than the panel by HandleHeight and set at its bottom, which keeps the menu clear of
    // the strip along the top.
    menuContainer = div::create({topPanel->contentSize().width, topPanel->contentSize().height - HandleHeight});
    topPanel->addChildToBottom(menuContainer);

    bottomPanel = createPanel(filled("{0}/bottom.png", instrument));
    DomUtils::setSelector(bottomPanel, "intrumentBottom");
    bottomPanel->setZ(BottomZ);
    activityContainer->addChildToBottom(bottomPanel);
}

void InstrumentActivityLayer::loadTopMenu(int speakersLowered) {
    const Size menu = menuContainer->contentSize();
    // The piano's 0.6 goes with the 0.25 that PianoActivityLayerV1::loadBottomMenu takes of the
    // same height; together they fill 0.85 of it, so raising one may call for lowering the other.
    const float share = instrumentType == Piano ? 0.6f : 0.9f;  // a piano needs room for its animals
    topMenu = div::create({menu.width - MenuInset, share * menu.height});
    menuContainer->addChildToTop(topMenu);
    speakers_ = {createPanel("speaker.png"), createPanel("speaker.png")};
    topMenu->addChildToLeft(speakers_.front(), speakersLowered);
    topMenu->addChildToRight(speakers_.back(), speakersLowered);
}

// --- the keys

void InstrumentActivityLayer::loadPianoKeyContainer() {
    // The size of the first key serves for the whole row, both for its width and for each key, so
    // the keys fit the row exactly.
    const Size size = sizeOf(asset("piano/keys/do1.png"));
    PianoControl* keys = createRow(size, KeyCount, KeyGap);
    for (int number = 1; number <= KeyCount; ++number) {
        PianoKeySprite* key = createKey(Piano, "piano_4_{0}", number);
        key->setContentSize(size);
        keys->addChildToLeft(key);
    }

    div* box = createPanel("piano/key_container.png");
    // The first child is the picture that createPanel put in. It moves down 50 and the keys 45,
    // while the box keeps its size and place.
    displace(box->children().front(), {0, -50});
    box->addChildToTop(keys);
    displace(keys, {0, -45});
    bottomPanel->addChildToTop(box);
}

void InstrumentActivityLayer::loadXyloKeyContainer() {
    PianoControl* bars = createRow(sizeOf(asset("xylo/keys/do1.png")), KeyCount, BarGap);
    for (int number = 1; number <= KeyCount; ++number) {
        PianoKeySprite* bar = createKey(Xylophone, "xylophone_{0}", number);
        bar->setTouchDownScaleF(StruckBarScale);
        // Bars keep the size of their own pictures, so they are lined up by their top edges.
        bars->addChildToLeftTop(bar);
    }

    div* box = createPanel("xylo/key_container.png");
    box->addChildInCenter(bars);
    bottomPanel->addChildInCenter(box);
    displace(box, {0, -12});
}

PianoKeySprite* InstrumentActivityLayer::createKey(std::string_view instrument, std::string_view soundPattern,
                                                   int number) {
    // Number counts from 1 to KeyCount, the length of Notes. For the piano, 1 gives the sound
    // "piano_4_do" and the pictures "do1.png" for up and "do2.png" for down.
    const std::string_view note = Notes[number - 1];
    const std::string sound = filled(soundPattern, note);
    const std::string up = asset("{0}/keys/{1}1.png", instrument, note);
    const std::string down = asset("{0}/keys/{1}2.png", instrument, note);
    preloadAudioEffects({sound});  // the first press mustn't wait for its file
    PianoKeySprite* key = PianoKeySprite::create(sizeOf(up), up, down, [this, sound] {
        showMusicNote();
        playSound(sound);
    });
    DomUtils::setSelector(key, filled("key_{0}", number));
    return key;
}

void InstrumentActivityLayer::showMusicNote() {
    for (const Node* speaker : speakers_) {
        const std::string picture =
            asset("music_notes/music_note_music_time_{0}.png", 1 + randomBelow(MusicNotePictures));
        // The note hangs on contentNode and not on the speaker, so it is placed by the speaker's
        // world position and can be drawn above both panels.
        Sprite* note = addPicture(contentNode, picture, speaker->worldPosition(), MusicNoteZ);
        note->setScale(MusicNoteScale);
        // removeSelf comes last: without it, faded notes would pile up with every key pressed.
        note->run(
            sequence(together(moveBy(MusicNoteSeconds, {0, MusicNoteRise}), fadeOut(MusicNoteSeconds)), removeSelf()));
    }
}

}  // namespace WhApp::ActivityCommon
