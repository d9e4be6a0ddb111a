/*
 * Runs test stories against the real app in forked processes and steers it by simulated touches,
 * keys and time. Tablet::play forks; the new process builds a Player, which launches the app, and
 * hands it to the story, while the parent waits and turns a crash or a nonzero exit code into a
 * test failure. Touches meet in strokes(), and time passes through step(), which gathers the
 * sounds and events that heard() and noticed() search. begins() empties those lists, so both
 * answer for what came since the last touch, key or opened page.
 */
#include "tests/play/Player.h"

#include "common/Navigator.h"
#include "controls/ui/DomUtils.h"
#include "desktop/Launch.h"
#include "storage/DataStoreManager.h"

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace play {
namespace {

using namespace engine;
using WhApp::Common::DomUtils;

constexpr const char* KilledMark = "killed-on-purpose";

// Ends the story; the failure has been told.
struct StoryOver {};

// The failure is recorded in the story's own process; the throw unwinds to Tablet::play, whose
// exit code carries it to the parent.
[[noreturn]] void fails(const std::string& why) {
    ADD_FAILURE() << why;
    throw StoryOver();
}

// A hidden ancestor hides the node too. Null passes, so middleOf() rules it out first.
bool canBeSeen(const Node* node) {
    for (; node; node = node->parent())
        if (!node->isVisible()) return false;
    return true;
}

// A hidden node cuts off its whole subtree. A parent comes before its children, so the front()
// that sees() takes is the outermost or earliest match.
void collect(Node* node, const std::function<bool(Node*)>& passes, std::vector<Node*>& found) {
    if (!node->isVisible()) return;
    if (passes(node)) found.push_back(node);
    for (const auto& child : node->children()) collect(child, passes, found);
}

bool anyHolds(const std::vector<std::string>& texts, std::string_view part) {
    return std::ranges::any_of(texts, [&](const auto& text) { return text.find(part) != std::string::npos; });
}

std::string logOf(const std::string& data) {
    return data + ".log";
}

std::string lastLines(const std::string& file, std::size_t count) {
    std::ifstream stream(file);
    std::vector<std::string> lines;
    for (std::string line; std::getline(stream, line);) lines.push_back(line);
    std::string text;
    // The min() keeps the unsigned subtraction from wrapping: with a count of 60, 100 lines start
    // at 40 and 10 lines at 0.
    for (std::size_t i = lines.size() - std::min(lines.size(), count); i < lines.size(); ++i) text += lines[i] + "\n";
    return text;
}

}  // namespace

Player::Player(std::string data, std::string content, Size frame) : data_(std::move(data)), frame_(frame) {
    // The 0 leaves a driver chosen in the environment alone; otherwise SDL needs no sound device.
    // This has to be set before the launch.
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    stage().setFrameSize(frame);
    desktop::prepare({.content = std::move(content), .data = data_, .cache = fs::absolute("build/stand-ins").string()});
    if (!stage().launch()) fails("the app doesn't start");
}

// --- time

void Player::step() {
    // waits() and strokes() ask hasLeft() before they step, so there the app may end. waitsUntil()
    // doesn't, so an app that ends during such a wait fails the story.
    if (hasLeft()) fails("the app has ended");
    stage().step();
    for (auto& sound : audio().takeHistory()) sounds_.push_back(std::move(sound));
    for (auto& event : engine::events().takeHistory()) events_.push_back(std::move(event));
}

void Player::begins() {
    sounds_.clear();
    events_.clear();
}

// Rounds to whole steps: if Step were 1/60 s, 0.08 s would give 4.8 and so 5 steps.
void Player::waits(float seconds) {
    for (int steps = int(std::lround(seconds / Stage::Step)); steps > 0 && !hasLeft(); --steps) step();
}

void Player::waitsUntil(const std::function<bool()>& holds, std::string_view what, float limit) {
    // The condition is asked before the first step, so one that already holds costs no time, and
    // once more after the last.
    for (int steps = int(std::lround(limit / Stage::Step)); !holds(); --steps) {
        if (steps <= 0) fails("waited " + std::to_string(int(limit)) + " s in vain: " + std::string(what));
        step();
    }
}

Node* Player::waitsFor(std::string_view selector, float limit) {
    waitsUntil([&] { return sees(selector) != nullptr; }, "to see " + std::string(selector), limit);
    return sees(selector);
}

void Player::waitsForEvent(std::string_view event, float limit) {
    waitsUntil([&] { return noticed(event); }, "for the event " + std::string(event), limit);
}

void Player::waitsForSound(std::string_view part, float limit) {
    waitsUntil([&] { return heard(part); }, "to hear " + std::string(part), limit);
}

// --- pages

void Player::opens(const std::string& uri) {
    begins();
    desktop::openPage(uri);
    waits(0.1f);
}

void Player::waitsForHome() {
    waitsUntil([] { return !WhApp::Navigator::navStack.empty(); }, "for the home page");
    waits(0.1f);
}

std::string Player::page() const {
    return WhApp::Navigator::navStack.empty() ? "" : WhApp::Navigator::navStack.back();
}

bool Player::hasLeft() const {
    return stage().isQuitting();
}

// --- looking

std::vector<Node*> Player::seesAll(const std::function<bool(Node*)>& passes) const {
    std::vector<Node*> found;
    if (Scene* scene = stage().scene()) collect(scene, passes, found);
    return found;
}

std::vector<Node*> Player::seesAll(std::string_view selector) const {
    return seesAll([&](Node* node) { return DomUtils::getSelector(node) == selector || node->name() == selector; });
}

Node* Player::sees(std::string_view selector) const {
    std::vector<Node*> found = seesAll(selector);
    return found.empty() ? nullptr : found.front();
}

// --- touching

Point Player::middleOf(Node* node) const {
    // Null has to be ruled out before the node is asked for its selector and name.
    if (!node || !node->isOnStage()) fails("tried to touch a thing that isn't there");
    std::string who = "'" + DomUtils::getSelector(node) + node->name() + "'";
    if (!canBeSeen(node)) fails("tried to touch " + who + ", which is hidden");
    Point middle = node->worldBox().center();
    // Only the middle counts: on a visible width of 1366, a node centred at x 1400 fails even if
    // its left edge still shows.
    if (!Rect({}, stage().visibleSize()).contains(middle))
        fails("tried to touch " + who + ", which is off the screen at " + std::to_string(int(middle.x)) + ", " +
              std::to_string(int(middle.y)));
    return middle;
}

void Player::taps(std::string_view selector) {
    taps(waitsFor(selector, 5));
}
void Player::taps(Node* node) {
    taps(middleOf(node));
}
void Player::taps(Point point) {
    strokes({point}, 0.08f);
}
void Player::holds(Point point, float seconds) {
    strokes({point}, seconds);
}
// The target becomes a fixed point before the finger goes down.
void Player::drags(Node* node, Node* onto, float seconds) {
    drags(node, middleOf(onto), seconds);
}
void Player::drags(Node* node, Point to, float seconds) {
    strokes({middleOf(node), to}, seconds);
}

// The path needs at least one point. After the lift comes one more step, so that heard() and
// noticed() learn what the lift set off.
void Player::strokes(const std::vector<Point>& path, float seconds) {
    begins();
    auto touch = [](TouchPhase phase, Point point) { engine::events().touch(phase, {Touch{0, point}}); };
    touch(TouchPhase::Began, path.front());
    int steps = std::max(1, int(std::lround(seconds / Stage::Step)));
    for (int i = 1; i <= steps && !hasLeft(); ++i) {
        step();
        // Counts in legs, so each leg takes the same time whatever its length. With three points
        // and 10 steps, step 3 gives 0.6, which is 60% along the first leg; step 10 gives 2, where
        // both ends are the last point.
        float along = float(path.size() - 1) * float(i) / float(steps);
        auto leg = std::min(std::size_t(along), path.size() - 1);
        // With a single point the loop only lets time pass while the finger rests.
        if (path.size() == 1 || hasLeft()) continue;
        Point from = path[leg], to = path[std::min(leg + 1, path.size() - 1)];
        touch(TouchPhase::Moved, from + (to - from) * (along - float(leg)));
    }
    touch(TouchPhase::Ended, path.back());
    // The touch may have ended the app, which step() would count as a failure.
    if (!hasLeft()) step();
}

void Player::pressesBack() {
    begins();
    for (bool pressed : {true, false}) engine::events().key(KeyEvent::Back, pressed);
    if (!hasLeft()) waits(0.05f);
}

// --- what happened

bool Player::heard(std::string_view part) const {
    return anyHolds(sounds_, part);
}
bool Player::noticed(std::string_view event) const {
    return std::ranges::find(events_, event) != events_.end();
}

// The count is cut down to the number of lines, so the whole file comes back. stderr is
// unbuffered, so a running story can read what was logged so far.
std::string Player::log() const {
    return lastLines(logOf(data_), std::string::npos);
}

std::string Player::stored(std::string_view key) const {
    return WhApp::DataStoreManager::getInstance()->getUser()->getKey(key);
}

void Player::takesPicture(const std::string& name) {
    // The window is opened for the first picture and used again for later ones.
    if (!stage().hasWindow()) stage().openWindow({"", frame_, false});
    fs::path file = fs::absolute("build/pictures/" + name + ".png");
    fs::create_directories(file.parent_path());
    if (!stage().savePicture(file.string())) fails("no picture of " + name);
}

void Player::killsTheApp() {
    if (testing::Test::HasFailure()) _exit(1);  // what went wrong before still counts
    // Tells the parent that this death was meant. The temporary stream is closed at the end of the
    // statement, so the mark is written before the signal.
    std::ofstream(data_ + "/" + KilledMark) << getpid();
    // SIGKILL flushes nothing, so test output still in a buffer would be lost.
    std::fflush(nullptr);
    kill(getpid(), SIGKILL);
    std::abort();
}

// --- tablets

Tablet::Tablet(Size frame) : frame_(frame) {
    std::string name = (fs::temp_directory_path() / "tablet-XXXXXX").string();
    if (!mkdtemp(name.data())) ADD_FAILURE() << "no room for a tablet";
    data_ = name;
}

Tablet::~Tablet() {
    std::error_code error;
    // The overload with an error code reports a failed removal without throwing, which a
    // destructor mustn't do.
    fs::remove_all(data_, error);
    if (!content_.empty()) fs::remove_all(content_, error);
}

void Tablet::replaces(const std::string& file, std::string_view content) {
    // The first replacement copies the whole package beside the data folder; later ones change
    // that copy, and the shipped content stays as it is. Stories started afterwards get the copy.
    if (content_.empty()) {
        content_ = data_ + ".content";
        fs::copy("content", content_, fs::copy_options::recursive);
    }
    fs::create_directories(fs::path(content_ + "/" + file).parent_path());
    std::ofstream(content_ + "/" + file, std::ios::binary) << content;
}

void Tablet::play(const Story& story) {
    std::string log = logOf(data_), mark = data_ + "/" + KilledMark;
    // Output still buffered at the fork would be printed by both processes.
    std::fflush(nullptr);
    pid_t child = fork();
    if (child == 0) {
        // What the app logs is only worth reading when something goes wrong.
        if (!std::freopen(log.c_str(), "w", stderr)) _exit(3);
        std::setvbuf(stderr, nullptr, _IONBF, 0);  // nothing is lost in a crash
        try {
            Player player(data_, content_, frame_);
            story(player);
        } catch (const StoryOver&) {
        }
        // _exit() doesn't flush the streams.
        std::fflush(nullptr);
        // This also counts failed expectations that didn't end the story.
        _exit(testing::Test::HasFailure() ? 1 : 0);
    }
    int status = 0;
    if (child < 0 || waitpid(child, &status, 0) != child) {
        ADD_FAILURE() << "no process for the story";
    } else if (WIFSIGNALED(status) && !fs::exists(mark)) {
        ADD_FAILURE() << "the app crashed: " << strsignal(WTERMSIG(status)) << "\n" << lastLines(log, 60);
    } else if (WIFEXITED(status) && WEXITSTATUS(status) != 0) {
        ADD_FAILURE() << "the story failed, see above. The log ends so:\n" << lastLines(log, 60);
    }
    std::error_code error;
    // A mark left behind would excuse a real crash in the next story on this tablet.
    fs::remove(mark, error);
    fs::remove(log, error);
}

void play(const Story& story, Size frame) {
    Tablet(frame).play(story);
}

}  // namespace play
