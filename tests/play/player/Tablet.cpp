// Runs each story in a process of its own, and judges how that ended.
#include "desktop/Launch.h"
#include "engine/coming_pictures.h"
#include "tests/play/player/State.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

namespace play {
namespace {

Texts linesOf(const std::string& file) {
    std::ifstream stream(file);
    Texts lines;
    for (std::string line; std::getline(stream, line);) lines.push_back(line);
    return lines;
}

// The same in every run of a test, so that nobody's change fails by bad luck; SEED chooses another.
unsigned chooseSeed() {
    const char* wanted = std::getenv("SEED");
    if (wanted && std::string_view(wanted) == "any") return std::random_device()() % 1000000;
    if (wanted && *wanted) return unsigned(std::strtoul(wanted, nullptr, 10));
    return unsigned(std::hash<std::string>()(testName()) % 1000000);
}

// In memory if possible: the app waits for the disk whenever it stores.
fs::path tabletsFolder() {
    return access("/dev/shm", W_OK) == 0 && !std::getenv("TMPDIR") ? "/dev/shm" : fs::temp_directory_path();
}

// The rows of all games are read once for all stories. Answers what was logged meanwhile.
const std::string& readsShippedRows() {
    static const std::string logged = [] {
        std::string lines;
        engine::setLogReader([&](std::string_view line, bool) { lines.append(line) += '\n'; });
        desktop::prepareStandIns({.cache = standInCache()});
        engine::setLogReader({});
        return lines;
    }();
    return logged;
}

// The lines that name missing content, but for those that the story allows.
std::string missingIn(const Texts& log) {
    Texts allowed;
    for (const std::string& line : log)
        if (line.starts_with(AllowedMark)) allowed.push_back(line.substr(AllowedMark.size()));
    std::string missing;
    for (const std::string& line : log) {
        const auto isInLine = [&](const std::string& part) { return line.find(part) != line.npos; };
        if (!line.starts_with(MissingMark) || std::ranges::any_of(allowed, isInLine)) continue;
        if (missing.find(line + "\n") == missing.npos) missing += line + "\n";
    }
    return missing;
}

std::string endOf(Texts log) {
    constexpr std::size_t Shown = 60;  // a memory checker's report fits
    if (!std::getenv("VERBOSE")) {
        std::erase_if(log,
                      [](const std::string& line) { return line.starts_with('\t') || line.starts_with(MissingMark); });
        log.erase(std::unique(log.begin(), log.end()), log.end());
        if (log.size() > Shown) log.erase(log.begin(), log.end() - Shown);
    }
    std::string text = log.empty() ? "" : "The log (VERBOSE=1 shows all of it):\n";
    for (const std::string& line : log) text += line + "\n";
    return text;
}

}  // namespace

engine::Size usualFrame() {
    engine::Size frame;
    const char* wanted = std::getenv("FRAME");
    return wanted && std::sscanf(wanted, "%fx%f", &frame.width, &frame.height) == 2 ? frame : Wide;
}

Tablet::Tablet(engine::Size frame) : frame_(frame) {
    std::string name = (tabletsFolder() / "tablet-XXXXXX").string();
    if (!mkdtemp(name.data())) ADD_FAILURE() << "no room for a tablet";
    data_ = name;
}

Tablet::~Tablet() {
    std::error_code error;
    fs::remove_all(data_, error);
    if (!content_.empty()) fs::remove_all(content_, error);
}

void Tablet::replaces(const std::string& file, std::string_view content) {
    if (content_.empty()) {
        content_ = data_ + ".content";
        fs::create_directory(content_);
        for (const auto& shipped : fs::recursive_directory_iterator("content")) {
            const fs::path own = content_ / shipped.path().lexically_relative("content");
            if (shipped.is_directory())
                fs::create_directory(own);
            else
                fs::create_symlink(fs::absolute(shipped.path()), own);
        }
    }
    const fs::path own = fs::path(content_) / file;
    fs::create_directories(own.parent_path());
    fs::remove(own);  // the link to the shipped one
    std::ofstream(own, std::ios::binary) << content;
}

void Tablet::offers(const Texts& quizzes) {
    std::string list;
    for (const std::string& quiz : quizzes) list += (list.empty() ? "" : ", ") + (R"({"id": ")" + quiz + R"("})");
    replaces("json/quiz/TallycoveSupportedQuizList.json", R"({"quizList": [)" + list + "]}");
}

void Tablet::stores(const std::string& key, const std::string& value) {
    keys_[key] = value;
}

// In the story's own process, which it never leaves but by ending.
void Tablet::tell(const Story& story) const {
    if (!std::freopen(logOf(data_).c_str(), "w", stderr)) _exit(1);
    std::setvbuf(stderr, nullptr, _IONBF, 0);  // nothing is lost in a crash
    if (content_.empty()) std::fputs(readsShippedRows().c_str(), stderr);
    alarm(realLimit);
    Player player(*this);
    try {
        try {
            player.launch(*this);
            story(player);
        } catch (const std::exception& error) {
            player.fails(std::string("an exception was thrown: ") + error.what());
        }
    } catch (const StoryOver&) {
    } catch (...) {
        std::ofstream(whyOf(data_)) << "an exception of an unknown kind was thrown";
    }
    player.finish();
    std::fflush(nullptr);
    _exit(player.hasFailed() || fs::exists(whyOf(data_)) ? 1 : 0);
}

void Tablet::play(const Story& story) {
    seed_ = chooseSeed();
    readsShippedRows();
    engine::awaitAllPictures();  // their threads wouldn't come along
    std::fflush(nullptr);
    const pid_t test = getpid(), child = fork();
    if (child == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        if (getppid() != test) _exit(1);
        [&]() noexcept { tell(story); }();  // whatever is thrown, this process doesn't go on with the tests
    }
    int status = 0;
    if (child < 0 || waitpid(child, &status, 0) != child) FAIL() << "no process for the story";
    keys_.clear();

    const Texts log = linesOf(logOf(data_));
    std::string faults = missingIn(log);
    for (const std::string& line : linesOf(whyOf(data_))) faults += "The story failed: " + line + "\n";
    if (WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM)
        faults += "The story doesn't end within " + std::to_string(realLimit) + " real seconds.\n";
    else if (WIFSIGNALED(status) && std::ranges::find(log, KilledMark) == log.end())
        faults += std::string("The app crashed: ") + strsignal(WTERMSIG(status)) + "\n";
    else if (WIFEXITED(status) && WEXITSTATUS(status) != 0 && faults.empty())
        faults = "The story failed, see above.\n";
    if (!faults.empty())
        ADD_FAILURE() << faults << "Once more: SEED=" << seed_ << " FRAME=" << frame_.width << "x" << frame_.height
                      << " ./test " << testName() << "\n"
                      << endOf(log);
    std::error_code error;
    fs::remove(whyOf(data_), error);
    fs::remove(logOf(data_), error);
}

void play(const Story& story, engine::Size frame) {
    Tablet(frame).play(story);
}

void playOnBothFrames(const Story& story) {
    for (const engine::Size frame : {Wide, FourByThree}) play(story, frame);
}

}  // namespace play

// The font library reaches its settings by offsets, so the leak checker takes them for lost.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig";
}
