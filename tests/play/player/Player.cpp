// The player's start and end, time, pages, and what it has heard and noticed.
#include "tests/play/Player.h"

#include "common/AppManager.h"
#include "common/Navigator.h"
#include "common/Utilities.h"
#include "desktop/Games.h"
#include "desktop/Launch.h"
#include "engine/window.h"
#include "platform/InstEvent.h"
#include "quiz/framework/GameLayer.h"
#include "services/ResourceLoader.h"
#include "storage/DataStoreManager.h"
#include "tests/play/player/Screen.h"
#include "tests/play/player/State.h"

#include <unistd.h>

#include <csignal>
#include <fstream>

namespace play {
namespace {

using namespace WhApp;

// An empty part is found in any text, so it merely asks whether there are texts at all; an empty
// list gives false.
bool anyHolds(const Texts& texts, std::string_view part) {
    return std::ranges::any_of(texts, [&](const auto& text) { return text.find(part) != std::string::npos; });
}

// Clips without words add neither text nor a space. A first at or past the end gives an empty
// string, which is what words() returns right after begins().
std::string wordsFrom(const Ears& ears, std::size_t first) {
    std::string words;
    for (std::size_t i = first; i < ears.clips().size(); ++i) {
        const std::string& more = ears.clips()[i].words;
        if (!more.empty()) words += (words.empty() ? "" : " ") + more;
    }
    return words;
}

std::string inCapitals(std::string text) {
    Utilities::toupper(text);
    return text;
}

std::string inQuotes(std::string_view text) {
    return '"' + std::string(text) + '"';
}

// Counts the failed parts of the test that is running now. Outside a test current_test_info() is
// null, so a Player has to be made within one: its constructor calls this for the count to start
// from.
int failures() {
    const testing::TestResult* result = testing::UnitTest::GetInstance()->current_test_info()->result();
    int count = 0;
    for (int i = 0; i < result->total_part_count(); ++i) count += result->GetTestPartResult(i).failed();
    return count;
}

// A string_view needn't end in a zero byte, so its length goes along as the precision.
void writeLog(std::string_view line, bool isDetail) {
    std::fprintf(stderr, "%s%.*s\n", isDetail ? "\t" : "", int(line.size()), line.data());
}

}  // namespace

// Both logging calls end in sendFBAEvent, so one list holds the reports in the order they came. A
// null pointer counts as no parameters.
void ReportingPlatform::logGoogleAnalyticsEvent(EventType type, EventParameters* parameters) {
    logFBAEvent(type, parameters ? *parameters : EventParameters{});
}

void ReportingPlatform::logFBAEvent(EventType type, const EventParameters& parameters) {
    sendFBAEvent(InstEvent::GetStringFromInstType(type), parameters);
}

// A report without an "eventName" gets an empty name and is still kept, with all its parameters.
void ReportingPlatform::sendFBAEvent(const std::string& type, const EventParameters& parameters) {
    const auto name = parameters.find("eventName");
    reports.push_back({type, name == parameters.end() ? "" : name->second, parameters});
}

// --- start and end

Player::Player(const Tablet& tablet) : state_(new State{tablet.data_, tablet.seed_, tablet.playedLimit, failures()}) {}

Player::~Player() = default;

// The order matters: ears, platform and stored keys have to be in place before stage().launch(),
// as the app may speak, report and read its settings while it starts. Keys can be stored only once
// desktop::prepare has said where the data lies.
void Player::launch(const Tablet& tablet) {
    // The last argument 0 keeps a driver that the environment already names.
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    setLogReader(writeLog);
    if (!tablet.hasSoundDevice) Audio::useSpeaker(&state_->ears);
    textures().preloadNothing();
    openGraphicsOnDemand();
    stage().setFrameSize(tablet.frame_);
    desktop::prepare({.content = tablet.content_, .data = tablet.data_, .cache = standInCache()});
    AppManager::get()->setPlatformInteropInstance(&state_->platform);
    for (const auto& [key, value] : tablet.keys_) stores(key, value);
    // The listener holds this Player by its bare pointer, so the Player has to live as long as
    // such events can come. solves() relies on this count to learn that a quiz is over.
    engine::events().on(GameLayer::GameLayerEvent_RaiseLevelCompleteEvent, 1,
                        [this](void*) { ++state_->quizzesFinished; });
    // The same seed gives the same choice: 8 and 12 rest the thumb, 9 doesn't. THUMB rests it for
    // any seed, whatever its value.
    state_->thumb.rests = std::getenv("THUMB") || seed() % 4 == 0;
    state_->album = Album::ifWanted(*this, state_->ears);
    if (!stage().launch()) fails("the app doesn't start");
    seedRandom(seed());  // the start has seeded it by the clock
}

// Overlapping clips are only noted in the file, not raised as a test failure. A reason that is
// already there stays, since fails() has written what ended the story; of several overlaps the
// first is kept.
void Player::finish() {
    const Texts overlaps = state_->ears.overlaps();
    const std::string why = whyOf(state_->data);
    if (!overlaps.empty() && !std::filesystem::exists(why)) std::ofstream(why) << overlaps.front();
    if (state_->album) state_->album->close();
}

// Failures from before this Player was made don't count: with 2 at that time, 2 now means no and 3
// means yes.
bool Player::hasFailed() const {
    return failures() > state_->earlierFailures;
}

// Doesn't return: it throws StoryOver once the reason is in the file and in the test result.
// Callers count on that and go on without a return, as waitsUntilStill does after its null check.
void Player::fails(const std::string& why) const {
    std::ofstream(whyOf(state_->data)) << why;
    ADD_FAILURE() << "After " << int(seconds()) << " s on " << page() << ": " << why
                  << "\nOn the screen: " << screenInWords();
    throw StoryOver();
}

// SIGKILL runs no destructors or exit handlers, so what must outlast the process is done first:
// finish() writes its reason and closes the album, and the streams are flushed.
void Player::killsTheApp() {
    finish();
    std::fflush(nullptr);
    if (hasFailed()) _exit(1);  // what went wrong before still counts
    writeLog(KilledMark, false);
    kill(getpid(), SIGKILL);
    // Reached only if the signal couldn't be sent, so that the caller isn't returned to in that
    // case either.
    std::abort();
}

// Changes nothing in the player; the marked line in the log is the whole effect.
void Player::allowsMissing(std::string_view part) {
    writeLog(std::string(AllowedMark) + std::string(part), false);
}

void Player::takesPicture(const std::string& caption) {
    if (state_->album) state_->album->take(caption);
}

unsigned Player::seed() const {
    return state_->seed;
}

// --- time

void Player::step() {
    // Checked ahead of the step, so an app that is quitting isn't stepped again.
    if (hasLeft()) fails("the app has ended");
    if (seconds() > state_->playedLimit)
        fails("the story doesn't end within " + std::to_string(int(state_->playedLimit)) + " played seconds");
    // Counted first, so that the ears, the thumb and seconds() agree on the time of the step about
    // to run.
    ++state_->steps;
    state_->ears.setTime(seconds());
    state_->thumb.trembles(state_->steps);
    pollWindow();
    stage().step();
    // Taking the history empties it at its source. It is gathered here so that heard() and
    // noticed() can look back over all steps since begins().
    for (auto& sound : audio().takeHistory()) state_->sounds.push_back(std::move(sound));
    for (auto& event : engine::events().takeHistory()) state_->events.push_back(std::move(event));
    if (state_->album) state_->album->afterStep();
}

// Played time, not the clock's: it stands still unless step() runs. Multiplying the count keeps
// rounding errors from adding up over a long story.
float Player::seconds() const {
    return float(state_->steps) * Stage::Step;
}

// The clips themselves stay and only the mark moves, so words() starts afresh while allWords(),
// cutOff() and playing() still cover the earlier ones. Reports and finished quizzes aren't reset
// either.
void Player::begins() {
    state_->sounds.clear();
    state_->events.clear();
    state_->firstClip = state_->ears.clips().size();
}

// Rounds to whole steps, so less than half a step is no wait at all. It ends early and without
// failing when the app quits; callers who mind ask hasLeft() afterwards.
void Player::waits(float seconds) {
    for (int steps = int(std::lround(seconds / Stage::Step)); steps > 0 && !hasLeft(); --steps) step();
}

// Looks before each step and once after the last: a limit of 2 steps means up to 3 looks. What
// holds already costs no time, and a limit of 0 is a single look.
void Player::waitsUntil(const std::function<bool()>& holds, std::string_view what, float limit) {
    for (int steps = int(std::lround(limit / Stage::Step)); !holds(); --steps) {
        if (steps <= 0) fails("waited " + std::to_string(int(limit)) + " s in vain: " + std::string(what));
        step();
    }
}

Node* Player::waitsFor(std::string_view selector, float limit) {
    waitsUntil([&] { return sees(selector) != nullptr; }, "to see " + inQuotes(selector), limit);
    return sees(selector);
}

Node* Player::waitsForPicture(std::string_view part, float limit) {
    waitsUntil([&] { return seesPicture(part) != nullptr; }, "to see the picture " + inQuotes(part), limit);
    return seesPicture(part);
}

void Player::waitsUntilGone(std::string_view selector, float limit) {
    waitsUntil([&] { return !sees(selector); }, "for " + inQuotes(selector) + " to go", limit);
}

void Player::waitsUntilStill(Node* node, float limit) {
    constexpr float Moment = 0.3f;
    if (!node) fails("waited for a thing that isn't there");
    // Keeps the node alive should the app drop it during the wait.
    const Ref<Node> kept = node;
    Rect place = node->worldBox();
    float since = seconds();
    // Each look swaps in the new box and compares it with the old one; the least change starts the
    // moment anew. A node that last moved at 2 s is still at about 2.3 s, and one that doesn't
    // move at all takes 0.3 s too.
    const auto isStill = [&] {
        if (!(std::exchange(place, node->worldBox()) == node->worldBox())) since = seconds();
        return seconds() - since >= Moment;
    };
    waitsUntil(isStill, "for " + inWords(node) + " to stand still", limit);
}

void Player::waitsForSound(std::string_view part, float limit) {
    waitsUntil([&] { return heard(part); }, "to hear " + inQuotes(part), limit);
}

void Player::waitsForWords(std::string_view part, float limit) {
    waitsUntil([&] { return said(part); }, "for the words " + inQuotes(part), limit);
}

// Only clips with words count, so music may play on. Clips from before begins() are included.
void Player::waitsForSilence(float limit) {
    const Ears& ears = state_->ears;
    const auto speaks = [&](const Ears::Clip& clip) { return !clip.words.empty() && ears.sounds(clip); };
    waitsUntil([&] { return std::ranges::none_of(ears.clips(), speaks); }, "for silence", limit);
}

// --- pages

void Player::opens(const std::string& uri) {
    // Comes before the page opens, so its very first sounds are kept.
    begins();
    desktop::openPage(uri);
    waits(0.1f);
}

void Player::opensGame(std::string_view name, std::string_view parameters) {
    std::string uri = desktop::uriOfGame(name, parameters);
    if (uri.empty()) fails("No game is named " + std::string(name) + ".");
    if (parameters.empty()) uri = desktop::uriOnTile(uri);
    if (state_->album) state_->album->opensGame(uri);
    desktop::openPage(uri);
    step();
    begins();  // the home page was only on the way
    waits(desktop::SecondsToOpen);
    // Has to follow the wait, which ends quietly when the app quits.
    if (hasLeft()) fails("the app has ended in place of opening " + std::string(name));
    if (const std::string why = desktop::whyNotShown(uri); !why.empty()) fails(why);
}

void Player::waitsForHome() {
    waitsUntil([] { return !Navigator::navStack().empty(); }, "for the home page");
    waits(0.1f);
}

void Player::leaves() {
    constexpr int MostPresses = 10;  // a dialog or a game's own screen may take one
    constexpr float Settling = 1;
    if (state_->album) state_->album->close();
    // Already at home, no key is pressed. Otherwise the page is looked at again a second after
    // each press, and an eleventh press is refused.
    for (int presses = 0; !Navigator::isHomeUri(page()); ++presses) {
        if (presses == MostPresses) fails("the back key doesn't lead home");
        pressesBack();
        waits(Settling);
        if (hasLeft()) fails("the back key has ended the app in place of leading home");
    }
    // Two lists tell the game's sounds from the home page's own. If "home" and "game" play on
    // arrival but only "home" after the page is opened again, "game" was left over and fails the
    // story.
    const Texts afterGame = playing();
    Navigator::navigateToHome();  // once more, to hear it by itself
    waits(Settling);
    for (const std::string& path : afterGame)
        if (!isPlaying(path)) fails(path + " still plays on the home page");
}

std::string Player::page() const {
    return Navigator::navStack().empty() ? "" : Navigator::navStack().back();
}

bool Player::hasLeft() const {
    return stage().isQuitting();
}

// --- what happened

bool Player::heard(std::string_view part) const {
    return anyHolds(state_->sounds, part);
}

// The slash makes the match begin at a file or folder name: "/cat.mp3" isn't found in
// "sounds/bobcat.mp3".
bool Player::heardId(std::string_view id) const {
    return heard("/" + ResourceLoader::getInstance()->getAudio(id));
}

// Ignores case and searches the joined words, so a phrase may run over several clips: "Well"
// followed by "done" answers to "well done".
bool Player::said(std::string_view part) const {
    return anyHolds({inCapitals(words())}, inCapitals(std::string(part)));
}

std::string Player::words() const {
    return wordsFrom(state_->ears, state_->firstClip);
}

std::string Player::allWords() const {
    return wordsFrom(state_->ears, 0);
}

// The event's whole name has to match, unlike in heard(), where a part is enough.
bool Player::noticed(std::string_view event) const {
    return std::ranges::find(state_->events, event) != state_->events.end();
}

const Texts& Player::sounds() const {
    return state_->sounds;
}

Texts Player::cutOff() const {
    Texts words;
    for (const Ears::Clip& clip : state_->ears.clips())
        if (!clip.words.empty() && state_->ears.wasCutOff(clip)) words.push_back(clip.words);
    return words;
}

Texts Player::playing() const {
    Texts paths;
    for (const Ears::Clip& clip : state_->ears.clips())
        if (!clip.isPaused && state_->ears.sounds(clip)) paths.push_back(clip.path);
    return paths;
}

bool Player::isPlaying(std::string_view part) const {
    return anyHolds(playing(), part);
}

const std::vector<Report>& Player::reports() const {
    return state_->platform.reports;
}

// The type has to match exactly; an empty name takes any. Reports from the start of the app count
// too, so compare with an earlier count to learn of new ones.
int Player::reported(std::string_view type, std::string_view name) const {
    return int(std::ranges::count_if(
        reports(), [&](const Report& report) { return report.type == type && (name.empty() || report.name == name); }));
}

int Player::quizzesFinished() const {
    return state_->quizzesFinished;
}

std::string Player::log() const {
    return files().text(logOf(state_->data));
}

std::string Player::stored(std::string_view key) const {
    return DataStoreManager::getInstance()->getUser()->getKey(key);
}

void Player::stores(std::string_view key, std::string_view value) {
    if (!DataStoreManager::getInstance()->getUser()->setKey(key, value)) fails(inQuotes(key) + " can't be stored");
}

}  // namespace play
