// Colouring from A to Z: shows the scenes of one letter in turn, and then opens the page of the next letter.
#include "activities/journeys/ColoringPageLayer.h"
#include "activities/kit/LeadBack.h"
#include "activities/kit/MultiPageActivityManager.h"
#include "services/DataController.h"

#include <set>

namespace WhApp::ActivityCommon {

namespace {

constexpr const char* LetterFile = "json/activities/coloring_activity_v2/{0}.json";
constexpr const char* LetterPage = "appprotocol://page?id=ColoringActivityPageV2&alphabet={0}";
constexpr const char* FirstLetter = "a";

// A letter that has no file is the first.
std::string fileOf(const std::string& letter) {
    const std::string file = filled(LetterFile, letter);
    // The letter becomes part of a path, so anything that isn't a plain name is turned down before
    // its file is looked for. With no file for "q", the answer is the path of a.json.
    return Utilities::isPlainName(letter) && files().exists(file) ? file : filled(LetterFile, FirstLetter);
}

std::shared_ptr<const ColoringAreaDataSchema> getPageData(const std::string& letter) {
    return DataController::getInstance()->Request({.localPath = fileOf(letter)}, ColoringAreaDataSchema::parsePageJson);
}

// From this one on, the first with something to show.
std::optional<std::string> findLetterWithScenes(std::string letter) {
    // The set of tried letters ends the walk when the files lead in a circle. If a leads to b, b
    // leads back to a and neither has scenes, the third insert fails and nothing is found.
    for (std::set<std::string> tried; tried.insert(letter).second;) {
        // An empty letter, as from a file without "next", also falls back to the first, but
        // without a log entry.
        if (const std::string file = filled(LetterFile, letter); !letter.empty() && fileOf(letter) != file)
            log("There is no " + file + ": the first letter is played");
        const auto data = getPageData(letter);
        // Without the data there is no "next" to follow, so the walk ends here.
        if (!data) break;
        // This is the name that was asked for, even if the first letter's file stood in for it.
        // The page opened with it falls back through fileOf in the same way.
        if (!data->scenes.empty()) return letter;
        letter = data->next;
    }
    return {};
}

class ColoringAreaManager : public MultiPageActivityManager {
public:
    explicit ColoringAreaManager(const std::string& uri)
        : MultiPageActivityManager(
              {.adName = "ColoringActivityV2", .pageName = "ColoringActivityV2", .context = "coloring_activity"}, uri) {
    }

private:
    void loadFirstPage() override {
        const std::string name = Url::getParam(pageUri, "alphabet");
        letter = getPageData(name);
        if (!letter) return leadBack(this, fileOf(name) + " can't be read");
        on(NextColoringSceneEvent, [this](void*) { loadActivityLayer(); });
        loadActivityLayer();
    }

    // There is no banner here; each scene begins with a full-screen ad.
    void loadActivityLayer() {
        // The last scene stays on the screen while the next letter is opened, and its timers can
        // still send the event. Without this check a second event would start a second navigation.
        if (hasEnded) return;
        disposeAds();
        // With three scenes the fourth call comes here. A letter without scenes does so on the
        // first call, before any layer exists.
        if (nextScene == letter->scenes.size()) return goToNextLetter();
        if (activityLayer) activityLayer->remove();
        add(activityLayer = make<ColoringPageLayer>(letter->scenes[nextScene++]));
        createInterstitialAd();
        showInterstitialAd();
    }

    void goToNextLetter() {
        hasEnded = true;
        const auto next = findLetterWithScenes(letter->next);
        if (!next) return leadBack(this, filled(LetterFile, letter->name) + " leads to no letter with scenes");
        // The address is captured by value because the action outlives this method's local
        // variables.
        run(call([uri = filled(LetterPage, *next)] { Navigator::navigateToUri(uri, true); }));
    }

    std::shared_ptr<const ColoringAreaDataSchema> letter;
    std::size_t nextScene = 0;
    bool hasEnded = false;
};

const ManagerRow<ColoringAreaManager> row{"ColoringActivityPageV2"};

}  // namespace

}  // namespace WhApp::ActivityCommon
