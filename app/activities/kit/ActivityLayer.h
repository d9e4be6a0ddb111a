// The frame that activities share: name, ads, reports, music, a screen that is cleared and built anew, narration, and
// the ending with replay and next. A game hands in its settings, and builds its first screen in `loadView`:
//
//     const ActivitySettings kiteSettings{.name = "KiteActivityLayer", .folder = "activities/kite/"};
//     const GameRow<KiteActivityLayer> row{kiteSettings.name};
//     KiteActivityLayer::KiteActivityLayer(const Url& uri) : ActivityLayer(kiteSettings, uri) {}
#pragma once

#include "activities/framework/ActivityFactory.h"
#include "activities/framework/BaseActivityLayer.h"
#include "kit/kit.h"
#include "platform/InstEvent.h"

namespace WhApp::ActivityCommon {

inline constexpr std::string_view ReplayPicture = "common/chrome/buttons/replay_button_2.png";

// Which events tell of an activity's start, completion, replay and skip, each with its "pageName".
enum class Reports {
    ActivityAndGame,  // "ActivityStart" and "GameStart", and so on
    Activity,         // the first of each pair
    ActivityByName,   // likewise, and the start is also recorded under the name
    None,
};

// Keeps views of its texts, no copies: they have to be literals, or to outlive the layer.
struct ActivitySettings {
    struct Music {
        std::string_view sound;  // an audio id or a file; it loops
        float volume = 0.4f;
    };
    struct ReplayButton {
        std::string_view picture = ReplayPicture;
        bool hasNext = true;  // beside it a button for the next page, when there is one
        bool spins = false;
    };

    std::string_view name;
    std::string_view folder;                  // of its pictures and sounds, with "/"
    bool usesAssetPack = false;               // its pictures may come from the pack that the page's URI names
    std::string_view adId, interstitialAdId;  // empty: "WHAdId_", the name, and "_Top" or "_Interstitial"
    bool hasAds = true;
    Reports reports = Reports::ActivityAndGame;
    std::string_view pageName;    // in reports; empty: the name
    std::string_view startEvent;  // recorded when the page is made
    Color4 color;                 // behind everything
    int contentZ = 2;
    SceneKeys sceneKeys;  // obeyed by `showScene` and `placeObjects`
    Music music;
    ReplayButton replay;
    bool isEndless = false;                 // it has no replay button, and counts as complete when the page is left
    std::optional<EventType> leavingEvent;  // reported when the page is left, however the game has ended
};

// Without a button for the next page.
constexpr ActivitySettings::ReplayButton loneReplay(std::string_view picture) {
    return {.picture = picture, .hasNext = false};
}
constexpr ActivitySettings::ReplayButton spinningReplay(std::string_view picture) {
    return {.picture = picture, .hasNext = false, .spins = true};
}
// Two looks that many games have.
inline constexpr auto LoneReplay = loneReplay("activities/zebra_crossing_activity/buttons/replay.png");
inline constexpr auto SpinningReplay = spinningReplay("activities/train_activity/assests/button_replay.png");

class ActivityLayer : public BaseActivityLayer {
public:
    bool init() override;
    void onFirstEnter() override;
    void leave() override;

protected:
    enum class Moment { Start, Complete, Replay, Next };
    using Placed = std::function<void(Sprite*, SceneObjectDataSchema&)>;

    ActivityLayer(const ActivitySettings& settings, const Url& uri);

    virtual void loadView() = 0;  // once; the home button, `contentNode` and the music are there
    virtual void enterPage();     // adds the home button, and records the visit

    // --- its files, by their names in its folder; blanks are filled as by `filled`
    template <class... Values>
    std::string asset(std::string_view name, const Values&... values) const {
        return assetPackRoot + std::string(activitySettings.folder) + filled(name, values...);
    }
    template <class... Values>
    std::string clip(std::string_view name, const Values&... values) const {  // without ".mp3"
        return std::string(activitySettings.folder) + filled(name, values...) + ".mp3";
    }

    // --- the screen
    void clearScreen();  // its nodes, its narration, and all that `play` and `after` have started
    Sprite* loadBackground(std::string_view path);    // centred, at z 1, as "bgSprite"
    Sprite* newScreen(std::string_view background);   // both
    Sprite* sprite(std::string_view selector) const;  // null when the screen has none
    Node* node(std::string_view selector) const;
    // These end with the screen, so they may keep pointers to its nodes. What is to outlast it runs on the layer.
    Run play(Action action) { return contentNode->run(std::move(action)); }
    Run after(float seconds, std::function<void()> then) { return play(sequence(wait(seconds), call(then))); }

    // --- scene files
    // Reads `sceneData`. Of a file that is broken, or lacks one of these objects, the log tells, the answer is
    // false, and the child goes back.
    bool loadScene(const std::string& path, const std::vector<std::string_view>& neededObjects = {});
    // Clears the screen and shows the background and objects of `sceneData`. `placed` hears of each at the top level.
    void showScene(const Placed& placed = {});
    void placeObjects(const Placed& placed = {});
    void narrate();  // the clips of `sceneData`, from now
    // A task that is spoken unless the child is quicker: the next one, a new screen or `stopNarration` ends it.
    void prompt(float seconds, const std::string& sound, std::function<void()> then = {});
    void stopNarration();                 // what hasn't begun, prompts too
    void giveUp(const std::string& why);  // of content that can't be played
    // Of a screen that lacks one of these selectors the log tells, the answer is false, and the child goes back.
    bool sceneHas(const std::vector<std::string_view>& selectors);

    // --- the end
    virtual void completeActivity();  // once: the report, and the buttons
    virtual void showReplayButton();
    virtual void replayActivity();
    void navigateNext(const std::string& uri);
    // For a replay screen of the game's own. A second one takes the place of the first.
    Node* addReplayButton(ActivitySettings::ReplayButton look, Point at);
    bool isComplete() const { return isComplete_; }

    // --- reports
    virtual void report(Moment moment);
    void reportEvent(EventType event, EventParameters more = {}) const;  // to the platform, with the "pageName"
    static void recordEvent(EventType event, const std::string& name);   // in the app's own analytics

    const ActivitySettings activitySettings;
    const Url uri;  // of the page
    const Size visibleSize;
    Node* contentNode = nullptr;  // as large as the screen

private:
    std::vector<NarationAudioSchema> narration_;
    Run prompt_;
    bool hasStarted_ = false, isComplete_ = false;
    Ref<Node> replayButton_;
};

// Makes an activity known by its name.
template <class Layer>
struct GameRow : ActivityRow {
    explicit GameRow(std::string_view name) : ActivityRow(name, [](const Url& uri) { return make<Layer>(uri); }) {}
};

}  // namespace WhApp::ActivityCommon
