// What a child waits for at the start: the first picture, and the home page after the splash. Pictures that
// the package lacks are made on the first run of all, which takes longer.
#include "bench/alone.h"
#include "common/PlatformServices.h"
#include "desktop/Launch.h"
#include "engine/engine.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <filesystem>
#include <thread>

using namespace engine;

namespace {

double milliseconds(auto&& work) {
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

bool showHomePage() {
    stage().openWindow({"", {1366, 768}, false});
    desktop::prepare();
    desktop::openPage("appprotocol://home");
    stage().launch();
    stage().step(2);
    stage().draw();
    return WhApp::PlatformServices::getInstance()->currentPageRoot != nullptr;
}
const Alone onlyHomePage{"--only-home-page", showHomePage};

// From the start of a process to the first frame of the home page, without the splash. A program of its
// own, so that nothing else counts, but the loading of its libraries does.
void processToHomePage(benchmark::State& state) {
    rusage used{};
    for (auto _ : state) {
        const std::optional<rusage> process = onlyHomePage.run();
        if (!process) return state.SkipWithError("the home page didn't come");
        used = *process;
    }
    auto milliseconds = [](const timeval& time) { return double(time.tv_sec) * 1000 + double(time.tv_usec) / 1000; };
    state.counters["processor_ms"] = milliseconds(used.ru_utime) + milliseconds(used.ru_stime);
    state.counters["memory_MB"] = double(used.ru_maxrss) / 1024;
    state.SetLabel("target: below 500 ms and 150 MB");
}
BENCHMARK(processToHomePage)->Iterations(3)->Unit(benchmark::kMillisecond);

// As the window shows it, at the pace of the clock.
template <int Seconds>
bool restOnHomePage() {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    setLogReader([](std::string_view, bool) {});
    if (!stage().openWindow({"", {1366, 768}, false})) return false;
    desktop::prepare();
    desktop::openPage("appprotocol://home");
    const std::jthread end([] {
        std::this_thread::sleep_for(std::chrono::seconds(Seconds));
        stage().post([] { stage().quit(); });
    });
    return stage().run() == 0;
}
constexpr int Short = 5, Long = 25;
const Alone shortRest{"--only-short-rest", restOnHomePage<Short>}, longRest{"--only-long-rest", restOnHomePage<Long>};

// What the still home page takes of one core, drawing and sound included. The start counts in both, and so in neither.
void stillHomePage(benchmark::State& state) {
    for (auto _ : state) {
        const std::optional<rusage> brief = shortRest.run(), full = longRest.run();
        if (!brief || !full) return state.SkipWithError("the home page didn't come");
        const auto seconds = [](const rusage& used) {
            return double(used.ru_utime.tv_sec + used.ru_stime.tv_sec) +
                   double(used.ru_utime.tv_usec + used.ru_stime.tv_usec) / 1e6;
        };
        state.counters["percent_of_a_core"] = (seconds(*full) - seconds(*brief)) / (Long - Short) * 100;
    }
    state.SetLabel("target: at most 5 %");
}
BENCHMARK(stillHomePage)->Iterations(1)->Unit(benchmark::kSecond);

void startToHomePage(benchmark::State& state) {
    stage().reset();
    if (!stage().openWindow({"", {1366, 768}, false})) return state.SkipWithError("no graphics");
    std::filesystem::path data = std::filesystem::temp_directory_path() / "bench-data";
    std::filesystem::remove_all(data);  // a new tablet
    double firstPicture = 0, homePage = 0;
    for (auto _ : state) {
        firstPicture = milliseconds([&] {
            desktop::prepare({.data = data});
            stage().launch();
            stage().step();
            stage().draw();
        });
        Ref<Scene> splash = stage().scene();
        for (int steps = 0; steps < 60 * 60 && stage().scene() == splash; ++steps) {
            homePage = milliseconds([] {
                stage().step();
                stage().draw();
            });
        }
        if (stage().scene() == splash) state.SkipWithError("the home page didn't come");
    }
    state.counters["first_picture_ms"] = firstPicture;
    state.counters["home_page_ms"] = homePage;
    stage().reset();
    std::filesystem::remove_all(data);
}
BENCHMARK(startToHomePage)->Iterations(1)->Unit(benchmark::kMillisecond);  // an app starts once in a process

}  // namespace

int main(int count, char** arguments) {
    if (count == 2) Alone::takeOver(arguments[1]);
    benchmark::Initialize(&count, arguments);
    benchmark::RunSpecifiedBenchmarks();
}
