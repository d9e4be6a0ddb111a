// Speed and memory over all games, each opened as its tile opens it: from the tap to the first frame, a step, and what
// the app holds afterwards. Times are processor time of the main thread, which here also does all the drawing, so
// other load on the machine counts less. Only the very first tap, which waits for other cores, is timed by the clock
// on the wall, and needs a quiet machine. GAMES=Zoo measures only the games with that in their names.
#include "desktop/Games.h"
#include "bench/alone.h"
#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "desktop/Launch.h"
#include "engine/coming_pictures.h"
#include "engine/engine.h"
#include "engine/memory.h"
#include "page/TilePages.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>
#include <set>
#include <thread>

using namespace engine;
using WhApp::Navigator;
namespace fs = std::filesystem;

namespace {

// A minute in each game. Drawing is slow here, so only one step in so many is drawn.
constexpr int StepsOfPlay = 3600, StepsOfATouch = 30, StepsOfAFrame = 240, StepsOfASound = 120;
constexpr double TargetMegabytes = 400, TargetPercent = 5;
constexpr std::size_t WorstNamed = 10;

// --- the games

struct Game {
    std::string name, uri;
};

// A game counts once for each of its tiles that has parameters of its own, and also when it has no tile.
std::vector<Game> allGames() {
    const std::vector<std::string> tiles = desktop::urisOfTiles();
    const char* wanted = std::getenv("GAMES");
    std::vector<Game> games;
    for (const std::string& name : desktop::gameNames()) {
        if (wanted && name.find(wanted) == name.npos) continue;
        const std::string plain = desktop::uriOfGame(name);
        std::set<std::string> uris;
        for (const std::string& tile : tiles)
            if (tile == plain || tile.starts_with(plain + "&")) uris.insert(tile);
        if (uris.empty()) uris.insert(plain);
        for (const std::string& uri : uris) games.push_back({name + uri.substr(plain.size()), uri});
    }
    return games;
}

// --- in the process that measures

fs::path folderOf(pid_t bench) {
    return fs::temp_directory_path() / ("bench-games-" + std::to_string(bench));
}

fs::path keptStandIns() {
    return fs::temp_directory_path() / "bench-stand-ins";
}

void note(const std::string& measure, const Game& game, double figure) {
    std::ofstream(folderOf(getppid()) / measure, std::ios::app) << figure << ' ' << game.name << '\n';
}

double milliseconds(auto&& work) {  // of the main thread's own work
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
    };
    const double start = now();
    work();
    return now() - start;
}

void goHome() {
    events().cancelTouches();
    Navigator::navigateToHome();
    stage().step(2);
}

// Sound is on, though nobody hears it.
bool start(const fs::path& standIns) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setenv("LP_NUM_THREADS", "0", 1);
    fs::create_directories(standIns);
    setLogReader([](std::string_view line, bool isDetail) {
        if (!isDetail) std::cerr << line << std::endl;
    });
    if (!stage().openWindow({"", {1366, 768}, false})) return false;
    desktop::prepare({.data = folderOf(getppid()) / "data", .cache = standIns});
    if (!stage().launch()) return false;
    goHome();
    stage().draw();
    return true;
}

void drawFrame() {
    stage().draw();
    glFinish();
}

double tapToFirstFrame(const Game& game) {
    seedRandom(1);  // each visit should want the same pictures
    return milliseconds([&] {
        WhApp::ProtocolHandler::getInstance()->execute(game.uri);
        stage().play(desktop::SecondsToOpen);
        drawFrame();
    });
}

// What doesn't open would count as very quick.
bool isShown(const Game& game) {
    const std::string why = desktop::whyNotShown(game.uri);
    if (!why.empty()) std::cout << "Not measured: " << why << std::endl;
    return why.empty();
}

// Each game finds only the pictures of the home page. Sounds stay: their thread may be making one just now.
bool openForTheFirstTime() {
    const auto isSound = [](const fs::path& file) {
        return file.filename().string().find(".wav") != std::string::npos;
    };
    const fs::path standIns = folderOf(getppid()) / "stand-ins";
    if (!start(standIns)) return false;
    awaitAllPictures();
    const std::set<fs::path> ofHome(fs::directory_iterator(standIns), fs::directory_iterator{});
    for (const Game& game : allGames()) {
        for (const auto& file : fs::directory_iterator(standIns))
            if (!ofHome.contains(file.path()) && !isSound(file)) fs::remove(file);
        textures().dropAll();
        const auto tapped = std::chrono::steady_clock::now();
        const double ownWork = tapToFirstFrame(game);
        const std::chrono::duration<double, std::milli> waited = std::chrono::steady_clock::now() - tapped;
        if (isShown(game)) {
            note("first_tap_ms", game, waited.count());
            note("of_it_main_thread_ms", game, ownWork);
        }
        goHome();
        awaitAllPictures();
    }
    return !stage().isQuitting();
}

// Nothing for work that had to make a stand-in.
std::optional<double> ifWarm(auto&& measure) {
    awaitAllPictures();
    const auto before = fs::last_write_time(keptStandIns());
    const double figure = measure();
    awaitAllPictures();
    return fs::last_write_time(keptStandIns()) == before ? std::optional(figure) : std::nullopt;
}

// On the screen, and not in the corners on the left, where the buttons lead out.
bool staysInGame(Point place) {
    constexpr float Corner = 60;
    const Size screen = stage().visibleSize();
    return Rect({}, screen).contains(place) &&
           (place.x > Corner || (place.y > Corner && place.y < screen.height - Corner));
}

void addMiddlesOfThings(Node* node, std::vector<Point>& middles) {
    if (!node->isVisible()) return;
    const Size screen = stage().visibleSize();
    const Rect box = node->worldBox();
    if (box.width > 8 && box.width < screen.width / 2 && staysInGame(box.center())) middles.push_back(box.center());
    for (Node* child : node->children()) addMiddlesOfThings(child, middles);
}

// Taps and drags in turn, mostly from one thing to another.
class Hand {
public:
    // What the finger does in this step, if anything.
    std::optional<TouchPhase> move(int step) {
        const int moment = step % StepsOfATouch, lift = step / StepsOfATouch % 2 ? StepsOfATouch / 2 : 1;
        if (moment > lift) return std::nullopt;
        if (moment == lift) return TouchPhase::Ended;
        if (moment > 0) {
            finger.location = finger.location + (target_ - finger.location) / float(lift - moment);
            return TouchPhase::Moved;
        }
        finger.location = somewhere();
        target_ = somewhere();
        return TouchPhase::Began;
    }

    Touch finger;

private:
    Point somewhere() {
        std::vector<Point> middles;
        if (chance_() % 4 != 0) addMiddlesOfThings(stage().scene(), middles);
        if (!middles.empty()) return middles[chance_() % middles.size()];
        const Size screen = stage().visibleSize();
        const Point any{float(chance_() % int(screen.width)), float(chance_() % int(screen.height))};
        return staysInGame(any) ? any : screen.center();
    }

    std::minstd_rand chance_;
    Point target_;
};

// Until the time is up or the game is left. Pictures are read when they are first drawn, so frames count too.
void measurePlay(const Game& game) {
    Hand hand;
    double sum = 0, worstStep = 0, worstFrame = 0, mostHeld = 0;
    int counted = 0;
    for (int step = 1; step <= StepsOfPlay && !Navigator::isHome(); ++step) {
        if (step % StepsOfASound == 0) audio().stopEffects();  // these steps outrun the speaker, whom games wait for
        const std::optional<TouchPhase> phase = hand.move(step - 1);
        const std::optional<double> time = ifWarm([&] {
            return milliseconds([&] {
                if (phase) events().touch(*phase, {hand.finger});
                stage().step();
                glFinish();  // what it drew on canvases, or that would pile up and land on a later step
            });
        });
        if (step % StepsOfAFrame == 0) {
            worstFrame = std::max(worstFrame, milliseconds(drawFrame));
            mostHeld = std::max(mostHeld, megabytesHeld());
        }
        if (!time) continue;
        sum += *time;
        worstStep = std::max(worstStep, *time);
        ++counted;
    }
    if (counted == 0) return;
    note("steps", game, counted);
    note("mean_step_ms", game, sum / counted);
    note("worst_step_ms", game, worstStep);
    note("worst_frame_ms", game, worstFrame);
    note("in_play_MB", game, mostHeld);
}

bool openAndPlay() {
    constexpr int Tries = 4;  // a quiz may pick other pictures each time
    if (!start(keptStandIns())) return false;
    for (const Game& game : allGames()) {
        std::optional<double> tap;
        for (int attempt = 0; attempt < Tries && !tap; ++attempt) {
            goHome();
            textures().dropAll();
            tap = ifWarm([&] { return tapToFirstFrame(game); });
        }
        if (!isShown(game)) continue;
        if (tap)
            note("tap_ms", game, *tap);
        else
            std::cout << "No warm tap: " << game.name << " wants new stand-ins each time." << std::endl;
        measurePlay(game);
    }
    return !stage().isQuitting();
}

bool openEachTwice() {
    if (!start(keptStandIns())) return false;
    const std::vector<Game> games = allGames();
    for (const std::string round : {"first", "second"}) {
        for (const Game& game : games) {
            const std::optional<double> tap = ifWarm([&] { return tapToFirstFrame(game); });
            if (round == "second" && isShown(game)) {
                note("in_game_MB", game, megabytesHeld());
                if (tap) note("late_tap_ms", game, *tap);  // a full heap gives room back, and must ask for it again
            }
            goHome();
        }
        note("after_round_MB", {round}, megabytesHeld());
        giveBackSpareRoom();  // spare room comes and goes, and would hide what grows
        note("without_spare_MB", {round}, megabytesHeld());
    }
    return !stage().isQuitting();
}

// The two films as large as the screen, from the page's second frame until they are over. At the pace of the clock,
// since their frames are read in the background meanwhile.
bool watchTransitions() {
    constexpr int Steps = 6 * 60, StepsOfAFilmFrame = 6;
    const Game games[] = {
        {"rocket", desktop::uriOfGame("RocketActivityLayer")},
        {"ladybug", desktop::uriOfGame("LadyBugActivityPageLayerV2", "scene=score_screen&nextStage=meet_friends")}};
    if (!start(keptStandIns())) return false;
    for (const Game& game : games) {
        for (const bool hasStandIns : {false, true}) {
            goHome();
            awaitAllPictures();
            textures().dropAll();
            tapToFirstFrame(game);
            if (!isShown(game)) return false;
            double worstStep = 0, worstFrame = 0;
            auto due = std::chrono::steady_clock::now();
            for (int step = 1; step <= Steps; ++step) {
                worstStep = std::max(worstStep, milliseconds([] { stage().step(); }));
                if (step % StepsOfAFilmFrame == 0) worstFrame = std::max(worstFrame, milliseconds(drawFrame));
                std::this_thread::sleep_until(due += std::chrono::microseconds(1'000'000 / 60));
            }
            if (!hasStandIns) continue;
            note("worst_step_ms", game, worstStep);
            note("worst_frame_ms", game, worstFrame);
        }
    }
    return true;
}

// Ten games with their pictures as PNG files and as stand-ins, in turn. What a tap takes counts by the clock, since
// other cores help to read; the best of a few is the least disturbed.
bool openWithArtwork() {
    constexpr std::size_t Games = 10;
    constexpr int Rounds = 7;
    const fs::path folder = folderOf(getppid()), standIns = folder / "qoi", artwork = folder / "png";
    const auto use = [link = folder / "pictures"](const fs::path& pictures) {
        fs::remove(link);
        fs::create_directory_symlink(pictures, link);
        textures().dropAll();
    };
    fs::create_directories(standIns);
    use(standIns);
    if (!start(folder / "pictures")) return false;
    std::vector<Game> games;
    const std::vector<Game> all = allGames();
    for (std::size_t i = 0; i < all.size(); i += std::max<std::size_t>(all.size() / Games, 1)) games.push_back(all[i]);
    for (const Game& game : games) {
        tapToFirstFrame(game);
        if (!isShown(game)) return false;
        goHome();
        awaitAllPictures();
    }
    fs::copy(standIns, artwork);
    for (const auto& file : fs::directory_iterator(standIns))
        if (file.path().extension() == ".qoi")
            Image::fromFile(file.path().string())->save((artwork / file.path().filename()).string());

    for (const Game& game : games) {
        std::map<fs::path, double> best;
        for (int round = 0; round < Rounds; ++round) {
            for (const fs::path& pictures : {standIns, artwork}) {
                use(pictures);
                goHome();
                drawFrame();
                awaitAllPictures();
                const auto tapped = std::chrono::steady_clock::now();
                tapToFirstFrame(game);
                const std::chrono::duration<double, std::milli> waited = std::chrono::steady_clock::now() - tapped;
                const auto entry = best.try_emplace(pictures, waited.count()).first;
                entry->second = std::min(entry->second, waited.count());
            }
        }
        note("stand_ins_ms", game, best[standIns]);
        note("artwork_ms", game, best[artwork]);
    }
    return !stage().isQuitting();
}

const Alone onlyArtwork{"--only-artwork", openWithArtwork};
const Alone onlyTransitions{"--only-transitions", watchTransitions};
const Alone onlyFirstTaps{"--only-first-taps", openForTheFirstTime};
const Alone onlyPlay{"--only-play", openAndPlay};
const Alone onlyTwoRounds{"--only-two-rounds", openEachTwice};

// --- the reports

using Figures = std::vector<std::pair<double, std::string>>;

Figures noted(const std::string& measure) {
    Figures figures;
    std::ifstream file(folderOf(getpid()) / measure);
    double figure = 0;
    for (std::string name; file >> figure >> name;) figures.emplace_back(figure, name);
    return figures;
}

// `share`: of the games that must keep to the limit.
void report(benchmark::State& state, const std::string& measure, double limit, double share = 1) {
    Figures figures = noted(measure);
    if (figures.empty()) return state.SkipWithError("nothing was measured");
    std::ranges::sort(figures, std::greater());
    const auto over = std::ranges::count_if(figures, [&](const auto& game) { return game.first > limit; });
    const double atShare = figures[std::size_t(double(figures.size()) * (1 - share))].first;
    state.counters[measure] = atShare;
    std::printf("%s %s its target of %g for %g of 100 games: %td of %zu are above, the median is %.2f. The worst:\n",
                measure.c_str(), atShare > limit ? "MISSES" : "meets", limit, share * 100, over, figures.size(),
                figures[figures.size() / 2].first);
    figures.resize(std::min(figures.size(), WorstNamed));
    for (const auto& [figure, name] : figures) std::printf("%10.2f  %s\n", figure, name.c_str());
}

void overAllGames(benchmark::State& state, const Alone& process, auto&& reports) {
    for (auto _ : state) {
        fs::create_directories(folderOf(getpid()));
        process.run() ? reports() : state.SkipWithError("the app didn't come through all games");
        fs::remove_all(folderOf(getpid()));
    }
}

void gamesForTheFirstTime(benchmark::State& state) {
    overAllGames(state, onlyFirstTaps, [&] {
        report(state, "first_tap_ms", 500);
        report(state, "of_it_main_thread_ms", 500);
    });
}
BENCHMARK(gamesForTheFirstTime)->Iterations(1)->Unit(benchmark::kSecond);

void gamesInPlay(benchmark::State& state) {
    overAllGames(state, onlyPlay, [&] {
        report(state, "tap_ms", 100, 0.95);
        const Figures steps = noted("steps");
        std::printf("%td of %zu games were measured for more than half of their %d steps.\n",
                    std::ranges::count_if(steps, [](const auto& game) { return game.first > StepsOfPlay / 2; }),
                    steps.size(), StepsOfPlay);
        report(state, "mean_step_ms", 1);
        report(state, "worst_step_ms", 50);
        report(state, "worst_frame_ms", 100, 0.95);
        report(state, "in_play_MB", TargetMegabytes);
    });
}
BENCHMARK(gamesInPlay)->Iterations(1)->Unit(benchmark::kSecond);

void gamesWithArtwork(benchmark::State& state) {
    overAllGames(state, onlyArtwork, [&] {
        const Figures standIns = noted("stand_ins_ms"), artwork = noted("artwork_ms");
        double ofStandIns = 0, ofArtwork = 0;
        for (std::size_t i = 0; i < artwork.size(); ++i) {
            ofStandIns += standIns[i].first;
            ofArtwork += artwork[i].first;
            std::printf("%10.2f ms with artwork, %.2f with stand-ins  %s\n", artwork[i].first, standIns[i].first,
                        artwork[i].second.c_str());
        }
        state.counters["ratio"] = ofArtwork / ofStandIns;
        state.SetLabel("target: ratio at most 1.3");
    });
}
BENCHMARK(gamesWithArtwork)->Iterations(1)->Unit(benchmark::kSecond);

void transitions(benchmark::State& state) {
    overAllGames(state, onlyTransitions, [&] {
        report(state, "worst_step_ms", 50);
        report(state, "worst_frame_ms", 100);
    });
}
BENCHMARK(transitions)->Iterations(1)->Unit(benchmark::kSecond);

void gamesOpenedTwice(benchmark::State& state) {
    overAllGames(state, onlyTwoRounds, [&] {
        report(state, "late_tap_ms", 100, 0.95);
        report(state, "in_game_MB", TargetMegabytes);
        const Figures inUse = noted("without_spare_MB");
        const double held = noted("after_round_MB").at(1).first;
        const double added = (inUse.at(1).first / inUse.at(0).first - 1) * 100;
        state.counters["without_spare_MB"] = inUse.at(1).first;
        state.counters["held_MB"] = held;
        state.counters["second_round_percent"] = added;
        const bool isMet = held < TargetMegabytes && added < TargetPercent;
        state.SetLabel(std::string(isMet ? "target" : "MISSES the target") + ": below 400 MB and 5 % more");
    });
}
BENCHMARK(gamesOpenedTwice)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
