/*
 * Reads the command line, then runs the app either live in a window or for a set time, after which
 * a picture may be saved. Options are parsed whole before the app starts, and help and the list of
 * games end there. The rest keeps a fixed order: the data folder is claimed, the log reader set,
 * the window opened, the app prepared, and only then does the stage run. Arguments that make no
 * sense end the program with 2, a later step that fails with 1.
 */
#include "desktop/Games.h"
#include "desktop/JavaSide.h"
#include "desktop/Launch.h"
#include "desktop/PictureSheet.h"
#include "engine/stage.h"
#include "engine/system.h"

#include <SDL.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <optional>
#include <vector>

namespace {

constexpr const char* Help = R"(./run [URI] [OPTION...]
Opens the app, or one page of it, such as 'appprotocol://page?id=PlayGroundPage&type=play'.

  --game NAME     opens a quiz, an activity or a game's page; with parameters: 'BalloonPopQuiz&set_id=ufo_number'
  --games         lists their names
  --shot FILE     writes a picture of the screen and ends; needs no display
  --seconds N     plays that long before the picture; without --shot, plays that long and ends
  --size WxH      the screen in pixels (1366x768); a window is no larger than the desktop has room for
  --data FOLDER   where progress and settings are kept
  --java          with the app's Java side
  --pictures WHAT...  a sheet of a picture file's rows, of an SVG file, a drawing or the emoji for a word
  --seed N        the same chance each time
  --verbose       the whole log, not only what is wrong
  --help

The mouse is a finger, Escape is the back key. Content that was missing is named at the end.
)";

struct Options {
    std::string uri, shot;
    std::optional<float> seconds;
    engine::Size size{1366, 768};
    desktop::Places places;
    std::optional<unsigned> seed;
    bool java = false, help = false, listsGames = false, verbose = false;
};

// Nothing, and a line that says why, when the arguments make no sense.
std::optional<Options> parse(int count, char** arguments) {
    Options options;
    for (int i = 1; i < count; ++i) {
        std::string_view option = arguments[i];
        // Moves i on to the next argument. At the end of the line it gives an empty text, which
        // file, --seed, --seconds and --size refuse.
        auto value = [&] { return i + 1 < count ? arguments[++i] : ""; };
        auto file = [&](std::string& path) {
            path = value();
            // So "--shot --java" is refused instead of writing a picture named --java.
            if (!path.empty() && !path.starts_with("--")) return true;
            std::fprintf(stderr, "%s takes a path\n", option.data());
            return false;
        };
        if (option == "--help") {
            options.help = true;
        } else if (option == "--games") {
            options.listsGames = true;
        } else if (option == "--game") {
            const std::string game = value(), name = game.substr(0, game.find('&'));
            // 'BalloonPopQuiz&set_id=ufo_number' has a name of 14 signs, so the parameters begin
            // at index 15. Without an & the minimum keeps substr at the end of the text, where it
            // gives an empty one instead of throwing.
            options.uri = desktop::uriOfGame(name, game.substr(std::min(name.size() + 1, game.size())));
            if (options.uri.empty()) {
                std::fprintf(stderr, "No game is named \"%s\"; --games lists them.\n", name.c_str());
                return std::nullopt;
            }
        } else if (option == "--seed") {
            if (std::sscanf(value(), "%u", &options.seed.emplace()) != 1) {
                std::fputs("--seed takes a number\n", stderr);
                return std::nullopt;
            }
        } else if (option == "--verbose") {
            options.verbose = true;
        } else if (option == "--java") {
            options.java = true;
        } else if (option == "--shot") {
            if (!file(options.shot)) return std::nullopt;
        } else if (option == "--data") {
            if (!file(options.places.data)) return std::nullopt;
        } else if (option == "--seconds") {
            float seconds = -1;
            if (std::sscanf(value(), "%f", &seconds) != 1 || seconds < 0) {
                std::fputs("--seconds takes a number\n", stderr);
                return std::nullopt;
            }
            options.seconds = seconds;
        } else if (option == "--size") {
            int width = 0, height = 0;
            // Both numbers have to be read: "800x" yields only one and is refused.
            if (std::sscanf(value(), "%dx%d", &width, &height) != 2 || width < 100 || height < 100) {
                std::fputs("--size takes a width and a height, such as 1024x768\n", stderr);
                return std::nullopt;
            }
            options.size = {float(width), float(height)};
        } else if (option.starts_with("--") || !options.uri.empty()) {
            // Also reached by a second page, or by one after --game, as uri is set by then.
            std::fprintf(stderr, "Not understood: %s\n%s", arguments[i], Help);
            return std::nullopt;
        } else {
            options.uri = option;
        }
    }
    return options;
}

// Prints what is wrong as it comes, and missing content last, where it is seen.
class QuietLog {
public:
    explicit QuietLog(bool verbose) {
        // The reader holds this, so the destructor has to replace it before missing_ is gone.
        engine::setLogReader([this, verbose](std::string_view line, bool isDetail) {
            const bool isMissing = line.starts_with("Missing content: ");
            if (isMissing && std::ranges::find(missing_, line) == missing_.end()) missing_.emplace_back(line);
            // With --verbose, missing content shows as it comes and again at the end. The view
            // need not end in a zero, hence the printed length.
            if (verbose || !(isDetail || isMissing)) std::fprintf(stderr, "%.*s\n", int(line.size()), line.data());
        });
    }
    ~QuietLog() {
        engine::setLogReader([](std::string_view, bool) {});
        for (const std::string& line : missing_) std::fprintf(stderr, "%s\n", line.c_str());
    }

private:
    std::vector<std::string> missing_;
};

// Ends the app when the page isn't there once it has had its time, and tells why.
void watchOpening(const std::string& uri, std::string& why) {
    engine::Stage& stage = engine::stage();
    // Posts itself again until the stage's clock has come that far. The references reach main's
    // own uri and whyNotShown, which outlive the stage's run, and not the parameters of this
    // finished call.
    if (stage.seconds() < desktop::SecondsToOpen) return stage.post([&] { watchOpening(uri, why); });
    why = desktop::whyNotShown(uri);
    if (!why.empty()) stage.quit();
}

}  // namespace

int main(int count, char** arguments) {
    // Only as the first argument: everything after it goes to showPictures, and parse doesn't know
    // the option.
    if (count > 1 && !std::strcmp(arguments[1], "--pictures"))
        return desktop::showPictures({arguments + 2, arguments + count});
    std::optional<Options> options = parse(count, arguments);
    if (!options) return 2;
    if (options->help) return std::fputs(Help, stdout), 0;
    if (options->listsGames) {
        for (const std::string& name : desktop::gameNames()) std::puts(name.c_str());
        return 0;
    }

    if (!desktop::claimData(options->places.data)) return 1;

    // Lives until main returns, so missing content is printed after the last message below.
    const QuietLog log(options->verbose);
    engine::Stage& stage = engine::stage();
    bool live = options->shot.empty() && !options->seconds;
    // With --seconds alone the run goes on without a window, since no picture is asked for.
    if (!stage.openWindow({"Tallycove", options->size, live}) && (live || !options->shot.empty())) {
        std::fputs("There is nothing to draw with here.\n", stderr);
        return 1;
    }
    // SDL may open its window on the offscreen driver, where nobody would see it. The run then
    // becomes one for a picture.
    if (live && SDL_GetCurrentVideoDriver() && !std::strcmp(SDL_GetCurrentVideoDriver(), "offscreen")) {
        live = false;
        options->shot = std::filesystem::temp_directory_path() / "tallycove.png";
        std::printf("There is no display to open a window on. What it would show: %s\n", options->shot.c_str());
    }
    // The last 0 keeps a driver that the environment already names.
    if (!live) setenv("SDL_AUDIODRIVER", "dummy", 0);  // a picture makes no sound
    if (options->java && !desktop::startJavaSide()) return 1;
    desktop::prepare(options->places);
    if (options->seed) stage.post([&] { engine::seedRandom(*options->seed); });
    std::string whyNotShown;
    float seconds = options->seconds.value_or(8);  // the splash before the home page takes about six
    if (!options->uri.empty()) {
        desktop::openPage(options->uri);
        watchOpening(options->uri, whyNotShown);
        // Long enough for watchOpening to make its check at SecondsToOpen, even with --seconds 0;
        // two steps are to spare.
        seconds = std::max(options->seconds.value_or(2), desktop::SecondsToOpen + 2 * engine::Stage::Step);
    }

    if (live ? stage.run() != 0 : !stage.launch()) return 1;
    if (!live) stage.play(seconds);
    // Comes before the picture is saved, so a page that didn't open writes none.
    if (!whyNotShown.empty()) return std::fprintf(stderr, "%s\n", whyNotShown.c_str()), 1;
    return options->shot.empty() || stage.savePicture(options->shot) ? 0 : 1;
}
