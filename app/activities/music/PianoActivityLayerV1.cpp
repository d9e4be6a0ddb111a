/*
 * Runs one of three instruments, chosen by the page's URI, and plays nursery rhymes beside it.
 * Switching instruments doesn't rebuild the view: it opens this page again with another parameter.
 * The rhymes go round through timers: playRhyme starts the music and a tick each second, endRhyme
 * stops the tick when the length is reached and schedules the next playRhyme. isRhymePlaying tells
 * whether that tick is running; pauseRhyme, resumeRhyme and the count of rhyme time depend on it.
 */
#include "activities/music/PianoActivityLayerV1.h"

#include "common/Navigator.h"
#include "realworld/RealWorldSceneStore.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings pianoSettings{.name = "PianoActivityLayerV1",
                                     .folder = InstrumentFolder,
                                     .adId = "WHAdId_PianoActivity_Top",
                                     .interstitialAdId = "WHAdId_PianoActivity_Interstitial",
                                     .pageName = "pianoactivitylayerv1",
                                     .color = {0, 0, 0, 255}};
const GameRow<PianoActivityLayerV1> row{pianoSettings.name};

constexpr int SpeakersLowered = 10;
constexpr float ButtonGap = 5, AnimalGap = 12;
constexpr std::string_view Animals[] = {"tiger", "horse", "elephant", "goat", "hen", "cat", "dog"};

constexpr float KitScale = 0.9f, DiskScale = 0.9f, UpperRowShare = 0.45f;
constexpr int DrumFrames = 4, DiskFrames = 5;
constexpr float SecondsPerHitFrame = 0.03f;
constexpr Point DrumTopOffsets[] = {{0, -5}, {0, -3}, {6, -3}, {-7, -4}};  // by picture

// Scenes of the catalogue: the music is the rhyme, and "customKey2" its length in seconds.
constexpr std::string_view rhymeSceneIds[] = {"RealWorldScene_152", "RealWorldScene_160", "RealWorldScene_153",
                                              "RealWorldScene_154", "RealWorldScene_159", "RealWorldScene_157",
                                              "RealWorldScene_155", "RealWorldScene_156", "RealWorldScene_158"};
constexpr std::string_view RhymeTick = "playTimer", NextRhyme = "playRhyme";
constexpr float SecondsBetweenRhymes = 2;

// The parameters set here are read back by the page they open, as "params_instrumentType" in
// instrumentOf and "params_navSrc" in report. For "drums" they are instrumentType=drums and
// navSrc=drums_button.
std::string getGameUri(std::string_view type) {
    constexpr std::string_view Page =
        "appprotocol://page?id=ActivityPage&name=PianoActivityLayerV1&params={instrumentType={0},navSrc={1}}";
    return Utilities::format(Page, type, filled("{0}_button", type));
}

// Always back to the picture at rest, also when it is struck again while it trembles.
void tremble(Node* picture, const std::string& frames, int count, const std::string& atRest) {
    // Without this, a quick second stroke would leave two films changing the same picture at once.
    picture->stopActions();
    picture->run(sequence(film(frames, 1, count, SecondsPerHitFrame), animate({atRest}, SecondsPerHitFrame)));
}

// Rounds to the nearest whole millisecond: 12.3456 seconds become "12346".
std::string inMilliseconds(double seconds) {
    return std::to_string(std::llround(1000 * seconds));
}

}  // namespace

PianoActivityLayerV1::PianoActivityLayerV1(const Url& uri)
    : InstrumentActivityLayer(pianoSettings, uri, instrumentOf(uri)) {}

// A missing or unknown type becomes the piano, so the rest of the class meets only three values.
// It is static because the constructor calls it for an argument of the base class, before the
// object is built.
std::string PianoActivityLayerV1::instrumentOf(const Url& uri) {
    const std::string type = uri.getParam("params_instrumentType");
    return type == Xylophone || type == Drums ? type : std::string(Piano);
}

void PianoActivityLayerV1::loadView() {
    // The order matters: the keys need bottomPanel from this call, loadTopMenu needs
    // menuContainer, and the controls after it need topMenu.
    loadActivityContainer(instrumentType);
    if (instrumentType == Piano) loadPianoKeyContainer();
    if (instrumentType == Xylophone) loadXyloKeyContainer();
    if (instrumentType == Drums) loadDrumsContainer();

    loadTopMenu(SpeakersLowered);
    loadRhymeControl();
    loadMusicTypeControl();
    loadPlayPauseControl();
    if (instrumentType == Piano) loadBottomMenu();
    // The constant for the xylophone is the short "xylo" used in folder names, while the caption
    // has the full word.
    playSound(filled("caption_play_{0}", instrumentType == Xylophone ? "xylophone" : instrumentType));

    everyStep("playTime", [this](float seconds) {
        // The total counts from the loading of the view, rhyme or not. The second sum leaves out
        // pauses and the two seconds between rhymes, as isRhymePlaying is false then.
        playTotalTime += seconds;
        if (isRhymePlaying) accumulatedRhymeTime += seconds;
    });
}

// --- the menu

div* PianoActivityLayerV1::createMenuButton(std::string_view name, std::string_view selector,
                                            std::function<void()> clicked, DivTouchEffect effect) const {
    div* button = createButton(Utilities::createSprite(asset(name)), std::move(clicked), effect);
    DomUtils::setSelector(button, selector);
    return button;
}

void PianoActivityLayerV1::loadRhymeControl() {
    div* frame = createPanel("button_container_1.png");
    frame->addChildInCenter(createMenuButton("rhymesset.png", "rhyme_button", [this] {
        reportClick("rhyme");
        playRhyme();
    }));
    topMenu->addChildToLeft(frame);
    displace(frame, {48, 0});
}

void PianoActivityLayerV1::loadMusicTypeControl() {
    // The three names differ and can't be merged: type goes into the URI and the selector, picture
    // into the file name, button into the click report. The xylophone has "xylo", "xylophone" and
    // "xylo", the drums "drums", "drums" and "drum".
    struct Choice {
        std::string_view type, picture, button;
    };
    std::vector<Node*> buttons;
    for (Choice choice :
         {Choice{Piano, "piano", "piano"}, {Xylophone, "xylophone", "xylo"}, {Drums, "drums", "drum"}}) {
        const std::string_view look = choice.type == instrumentType ? "active_{0}.png" : "inactive_{0}.png";
        buttons.push_back(createMenuButton(
            filled(look, choice.picture), filled("{0}_button", choice.type),
            [this, choice] { navigateToUri(getGameUri(choice.type), choice.button); }, DivTouchEffect::Button));
    }
    div* frame = createPanel("button_container_2.png");
    frame->addChildInCenter(createRow(buttons, ButtonGap));
    topMenu->addChildInCenter(frame);
    displace(frame, {0, -5});
}

void PianoActivityLayerV1::loadPlayPauseControl() {
    div* frame = createPanel("button_container_3.png");
    // Both buttons stay on the screen whatever the state, so pauseRhyme and resumeRhyme themselves
    // ignore a tap that doesn't apply.
    div* pause = createMenuButton("pause.png", "pause_button", [this] { pauseRhyme(); });
    div* resume = createMenuButton("play.png", "play_button", [this] { resumeRhyme(); });
    frame->addChildInCenter(createRow({pause, resume}, ButtonGap));
    topMenu->addChildToRight(frame);
    displace(frame, {-36, 0});
}

void PianoActivityLayerV1::loadBottomMenu() {
    std::vector<Node*> buttons;
    for (std::string_view animal : Animals) {
        // The lambda may keep the string_view, because it points into the constant Animals array,
        // which outlives the buttons. A tiger plays "sound_tiger_v2".
        buttons.push_back(createMenuButton("piano/amimal.png", animal, [this, animal] {
            playSound(filled("sound_{0}_v2", animal));
            reportClick(animal);
        }));
        addPictureInCenter(buttons.back(), asset("piano/animals/{0}.png", animal));
    }
    div* bottomMenu = div::create({topMenu->contentSize().width, 0.25f * menuContainer->contentSize().height});
    bottomMenu->addChildInCenter(createRow(buttons, AnimalGap));
    menuContainer->addChildToTop(bottomMenu);
}

// The new page takes this one's place, so the way back doesn't grow.
void PianoActivityLayerV1::navigateToUri(const std::string& page, std::string_view button) {
    // Reported first, while this page is still the current one.
    reportClick(button);
    Navigator::navigateToUri(page, true);
}

// --- the drum kit

void PianoActivityLayerV1::loadDrumsContainer() {
    const Size size = bottomPanel->contentSize();
    div* kit = div::create(size);
    div* upper = div::create({size.width, UpperRowShare * size.height});
    // The two rows share the height without a rest: 0.45 above for the disks and 0.55 below for
    // the drums.
    div* lower = div::create({size.width, (1 - UpperRowShare) * size.height});
    kit->addChildToTop(upper);
    kit->addChildToBottom(lower);

    enum Side { Middle, Left, Right };
    // Returns the piece so that a call can be followed by setScale, as for the disks; they are
    // thus placed at full size and shrunk afterwards.
    auto put = [](div* line, div* piece, Side side, Point way) {
        if (side == Middle) line->addChildInCenter(piece);
        if (side == Left) line->addChildToLeft(piece);
        if (side == Right) line->addChildToRight(piece);
        displace(piece, way);
        return piece;
    };
    put(lower, createDrum(1, "drum_sound_1"), Middle, {-9, 30});
    put(lower, createDrum(3, "drum_sound_2"), Left, {});
    // Picture and sound are numbered apart: picture 2 serves for two drums, with sounds 3 and 5.
    put(lower, createDrum(2, "drum_sound_3"), Left, {17, -17});
    put(lower, createDrum(4, "drum_sound_4"), Right, {});
    put(lower, createDrum(2, "drum_sound_5"), Right, {-17, -17});
    put(upper, createDisk(1, "disk_sound_1"), Left, {30, -15})->setScale(DiskScale);
    put(upper, createDisk(2, "disk_sound_2"), Right, {-30, -15})->setScale(DiskScale);

    bottomPanel->addChildInCenter(kit);
    kit->setScale(KitScale);
}

div* PianoActivityLayerV1::createDrum(int picture, const std::string& sound) {
    const std::string name = filled("drums/drum_{0}.png", picture);
    div* drum = createPanel(name);
    // Taken before the top is added, while the picture from createPanel is the only child. It is
    // the body that trembles, though only the top takes the stroke.
    Node* body = drum->children().front();
    div* top = createPanel(filled("drums/drum_{0}_top.png", picture));
    drum->addChildToTop(top);
    displace(top, DrumTopOffsets[picture - 1]);
    soundWhenStruck(top, sound, [this, body, name, picture] {
        showMusicNote();
        // The path is made in two parts because both use {0}: the first is filled with the
        // picture's number here, the second has to stay open for film to put in the frame.
        tremble(body, asset("drum_frames/drum{0}/", picture) + "frame_{0}.png", DrumFrames, asset(name));
    });
    return drum;
}

div* PianoActivityLayerV1::createDisk(int picture, const std::string& sound) {
    const std::string name = filled("drums/disk_{0}.png", picture);
    div* disk = createPanel(name);
    Node* plate = disk->children().front();
    // A disk is struck anywhere on its panel and, unlike a drum, sends up no notes.
    soundWhenStruck(disk, sound, [this, plate, name, picture] {
        tremble(plate, asset("drum_frames/disk{0}/", picture) + "frame_{0}.png", DiskFrames, asset(name));
    });
    return disk;
}

void PianoActivityLayerV1::soundWhenStruck(div* pad, const std::string& sound, std::function<void()> struck) {
    preloadAudioEffects({sound});
    // The sound's name serves as selector because it is different for each pad, while a picture
    // can appear twice.
    DomUtils::setSelector(pad, sound);
    const auto strike = [sound, struck = std::move(struck)] {
        playSound(sound);
        struck();
    };
    // Sounds on the press and not on the release, so that the stroke and its sound come together.
    onTap(pad, strike, {.when = Tap::Pressed});
}

// --- the rhymes

void PianoActivityLayerV1::playRhyme() {
    const std::string id{anyOf(rhymeSceneIds)};
    const RealWorldSceneSchema* rhyme = RealWorldSceneStore::getInstance()->getScene(id);
    // Returns before anything is changed, so a rhyme that is already playing goes on.
    if (!rhyme) return log("The scene catalogue lacks the rhyme " + id);
    // When the button is pressed between two rhymes, the next one is still scheduled and would cut
    // this one short.
    unschedule(NextRhyme);
    isRhymeStarted = true;
    rhymeElapsed = 0;
    // Text that doesn't begin with a number gives 0, and such a rhyme ends at the first tick.
    rhymeDuration = std::strtof(rhyme->customKey2.c_str(), nullptr);
    AudioManager::getInstance()->stopAllBackgroundAudio();  // the same one begins anew
    AudioManager::getInstance()->playBackgroundMusicFromFile(rhyme->bgMusicSrc, 1.f, true);
    startTimer();
}

// Leaves rhymeElapsed alone, so that after a pause the count goes on from where it stopped;
// playRhyme sets it to 0 itself.
void PianoActivityLayerV1::startTimer() {
    isRhymePlaying = true;
    every(1, RhymeTick, [this] {
        // The count goes up in whole seconds and has to pass the length: a rhyme of 30 seconds
        // ends at the 31st tick.
        if (++rhymeElapsed > rhymeDuration) endRhyme();
    });
}

void PianoActivityLayerV1::endRhyme() {
    // The music isn't stopped here; playRhyme does that when the next rhyme starts.
    isRhymePlaying = false;
    rhymeElapsed = 0;
    unschedule(RhymeTick);
    once(SecondsBetweenRhymes, NextRhyme, [this] { playRhyme(); });
}

void PianoActivityLayerV1::pauseRhyme() {
    // Reads the flag and clears it in one step. When no rhyme is being timed, also between two
    // rhymes, the tap changes nothing.
    if (!std::exchange(isRhymePlaying, false)) return;
    unschedule(RhymeTick);
    unschedule(NextRhyme);  // still pending when "play" was pressed between two rhymes
    AudioManager::getInstance()->pauseAllBackgroundAudio();
}

void PianoActivityLayerV1::resumeRhyme() {
    // Before the first rhyme there is nothing to resume, and during one a second timer must not be
    // started.
    if (!isRhymeStarted || isRhymePlaying) return;
    AudioManager::getInstance()->resumeAllBackgroundAudio();
    startTimer();
}

// --- reports

void PianoActivityLayerV1::report(Moment moment) {
    if (moment != Moment::Start) return;
    recordEvent(EventType::ActivityStart, "PianoActivityLayerV1Start");
    reportInstrument(EventType::ActivityStart, "start", {{"navigationSource", uri.getParam("params_navSrc")}});
}

void PianoActivityLayerV1::reportClick(std::string_view button) const {
    reportEvent(EventType::click, {{"context", filled("{0}_button_clicked", button)}});
}

void PianoActivityLayerV1::leave() {
    // Goes past InstrumentActivityLayer::leave to ActivityLayer::leave below, since this line
    // already sends the report made there.
    reportInstrument(EventType::ActivityQuit, "exit");
    reportEvent(EventType::PianoActivityLayerV1Start,
                {{"event", filled("{0}_pageout", activitySettings.pageName)},
                 {"pianoPlayTotalTime", inMilliseconds(playTotalTime)},
                 {"accumulatedRhymePlayTime", inMilliseconds(accumulatedRhymeTime)}});
    ActivityLayer::leave();
}

}  // namespace WhApp::ActivityCommon
