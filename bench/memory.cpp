// The most memory that the app holds in a long afternoon: 1,000 changes of page, each page drawn. The way leads
// from the home page into a game and back, through the app's own games and 274 made-up ones full of large frames.
#include "activities/framework/ActivityFactory.h"
#include "bench/alone.h"
#include "common/BaseScene.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "common/Url.h"
#include "desktop/Launch.h"
#include "quiz/framework/QuizFactory.h"

#include <benchmark/benchmark.h>

#include <filesystem>

using namespace WhApp;
namespace fs = std::filesystem;

namespace {

// A visit counts as two changes, home and then a game, so 1,000 changes make 500 visits.
constexpr int Changes = 1000, MadeUpGames = 274, FramesOfAGame = 12;
constexpr double TargetMegabytes = 400;

std::string fileOf(const std::string& name) {
    return files().writable() + name + ".png";
}

// The same pixels under a name of its own, which is another picture to the app.
std::string copyOf(const std::string& original, const std::string& name) {
    // A hard link gives the picture a second name without writing its pixels again. It throws if
    // the name is taken, so a game's number must not come twice in one folder.
    fs::create_hard_link(fileOf(original), fileOf(name));
    return fileOf(name);
}

// A background and a film, 15 MB of pixels in all.
Node* madeUpGame(const std::string&, const std::string& uri) {
    const std::string game = Url::getParam(uri, "number");
    Scene* scene = BaseScene::create();
    Frames film;
    for (int frame = 0; frame < FramesOfAGame; ++frame)
        film.push_back({copyOf("frame", game + "_" + std::to_string(frame))});
    Sprite* actor = Sprite::create();
    actor->run(forever(animate(film, Stage::Step)));
    for (Sprite* sprite : {Sprite::create(copyOf("background", game)), actor}) {
        sprite->setPosition(stage().center());
        scene->add(sprite);
    }
    return scene;
}

std::vector<std::string> ownGames() {
    std::vector<std::string> uris;
    for (const auto& name : QuizFactory::getQuizNames())
        uris.push_back("appprotocol://scene/?id=PlayGroundPage&q1={id=" + name + "}");
    for (const auto& name : ActivityFactory::getActivityNames())
        uris.push_back("appprotocol://page?id=ActivityPage&name=" + name);
    return uris;
}

void show(int frames, int stepsBetween) {
    for (int frame = 0; frame < frames; ++frame) {
        stage().step(stepsBetween);
        stage().draw();
    }
}

bool playAnAfternoon() {
    // The last 0 leaves a sound driver alone that the environment already names.
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    if (!stage().openWindow({"", {1366, 768}, false})) return false;
    // The process number keeps overlapping runs apart, whose hard links would otherwise meet names
    // already taken.
    const fs::path data = fs::temp_directory_path() / ("bench-memory-" + std::to_string(getpid()));
    desktop::prepare({.data = data});
    // At four bytes a pixel, this and twelve frames of 480 x 480 come to 16,041,984 bytes. If
    // nothing were let go, 274 games would hold about 4.4 GB, far above the target.
    Image::create(1622, 768)->save(fileOf("background"));
    Image::create(480, 480)->save(fileOf("frame"));
    BigFactory::getInstance()->registerwithFactory("MadeUp", madeUpGame);
    bool cameThrough = stage().launch();

    const std::vector<std::string> own = ownGames();
    for (int visit = 0; visit < Changes / 2 && cameThrough; ++visit) {
        Navigator::navigateToHome();
        show(1, 30);
        // Visits 0 to 225 go round the app's own games and 226 to 499 open made-up ones, since 500
        // - 274 = 226.
        const bool isMadeUp = visit >= Changes / 2 - MadeUpGames;
        const std::string uri = isMadeUp ? "appprotocol://page?id=MadeUp&number=" + std::to_string(visit)
                                         : own[std::size_t(visit) % own.size()];
        Navigator::navigateToUri(uri);
        // The address must now be on top of the stack. Otherwise the loop ends after this visit
        // and the whole run counts as failed.
        cameThrough = Navigator::navStack.back() == uri;
        // Thirteen pictures, one step apart, give the film of twelve frames time to show them all.
        isMadeUp ? show(FramesOfAGame + 1, 1) : show(3, 60);
    }
    // A loop that broke off early comes through here too, so its folder goes as well.
    fs::remove_all(data);
    return cameThrough && !stage().isQuitting();
}
const Alone onlyAfternoon{"--only-afternoon", playAnAfternoon};

void memoryOfALongSession(benchmark::State& state) {
    for (auto _ : state) {
        const std::optional<rusage> used = onlyAfternoon.run();
        if (!used) return state.SkipWithError("a page didn't come");
        // Linux counts ru_maxrss in kilobytes: 409,600 comes out as 400 MB.
        const double most = double(used->ru_maxrss) / 1024;
        state.counters["most_MB"] = most;
        // Exactly 400 is a miss. It changes the label but doesn't fail the benchmark.
        state.SetLabel(most < TargetMegabytes ? "target: below 400 MB" : "MISSES the target of 400 MB");
    }
}
// The count is fixed at one, or the library would choose it and might repeat the afternoon.
BENCHMARK(memoryOfALongSession)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
