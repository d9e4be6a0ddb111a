// A bee flies the child from letter to letter: the screens slide past, and after the last they begin again without
// the greeting. In the first version they follow the clock; in the second each waits for its game.
#include "activities/journeys/AlphabetActivityLayer.h"
#include "activities/kit/LeadBack.h"
#include "activities/kit/MultiPageActivityManager.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

// What tells the two versions apart. hasGames decides the most: which screen class is made,
// whether the manager listens to events, whether a screen with a letter waits for its game, and
// how the bee travels.
struct AlphabetSettings {
    std::string_view pageName, screensPath;
    bool hasGames;
    float perchShare, perchHeight;  // where the bee waits; the first of the screen's width
    float speakingFrameSeconds;
    std::uint32_t greetingLoops, hoverTimes;
};
constexpr AlphabetSettings V2{.pageName = "AlphabetActivityV2",
                              .screensPath = "json/activities/alphabet_activity/alphabet_activity_v2.json",
                              .hasGames = false,
                              .perchShare = 0.2f,
                              .perchHeight = 170,
                              .speakingFrameSeconds = 0.19f,
                              .greetingLoops = 2,
                              .hoverTimes = 6};
constexpr AlphabetSettings V3{.pageName = "AlphabetActivityV3",
                              .screensPath = "json/activities/alphabet_activity/alphabet_activity_v3.json",
                              .hasGames = true,
                              .perchShare = 0.25f,
                              .perchHeight = 160,
                              .speakingFrameSeconds = 0.17f,
                              .greetingLoops = 4,
                              .hoverTimes = Endless};

constexpr const char* Bee = "activities/alphabet_activity/common/charactor_flying.png";
constexpr const char* Landing = "activities/alphabet_activity/common/fly_in/frame_{0}.png";
constexpr const char* Speaking = "activities/alphabet_activity/v3/blink_speak/frame_{0}.png";
constexpr const char* Idling = "activities/alphabet_activity/v3/idle/frame_{0}.png";
constexpr const char* Cheering = "activities/alphabet_activity/v3/hurray/frame_{0}.png";
constexpr Point BeeStart{-100, 170};
// Also the shortest time for a screen that slides in, and the moment the bee lands. The speaking
// times in flyAlong are plain numbers that must stay later than this.
constexpr float SlideSeconds = 5;
constexpr int ScreenZ = 1, BeeZ = 2, TransitionZ = 3;

std::vector<AVLV2ScreenSchema> parsePageJson(const JsonDictionary& json) {
    std::vector<AVLV2ScreenSchema> screens;
    for (const JsonDictionary& item : json.getItems("screens"))
        screens.push_back({.bgUri = item.getItemStringValue("bgUri"),
                           .tbgUri = item.getItemStringValue("tbgUri"),
                           .alphabet = item.getItemStringValue("alphabet"),
                           .alphabetUri = item.getItemStringValue("alphabetUri"),
                           .alphabetObjectUri = item.getItemStringValue("alphabetObjectUri"),
                           .phonicId = item.getItemStringValue("phonicId"),
                           .audioId = item.getItemStringValue("audioId"),
                           .narationAudioId = item.getItemStringValue("narationAudioId"),
                           .screenTime = item.getItemFloatValue("screenTime", 5)});
    return screens;
}

// Runs one endless loop through loadActivityLayer: it picks the next screen, swaps it in, slides
// the old one out and sets the clock for the following one. With games, NextScreenEvent calls the
// same method instead of the clock. The bee belongs to the manager, not to a screen, so it stays
// while the screens change.
class AlphabetActivityManager : public MultiPageActivityManager {
public:
    AlphabetActivityManager(const AlphabetSettings& version, const std::string& uri)
        : MultiPageActivityManager(
              {.adName = "AlphabetActivity", .pageName = version.pageName, .context = "Alphabet_activity"}, uri),
          version(version) {}

private:
    void loadFirstPage() override {
        const std::string path(version.screensPath);
        screens = DataController::getInstance()->Request({.localPath = path}, parsePageJson);
        // Everything after this indexes the list without asking, so a missing or empty one has to
        // end here.
        if (!screens || screens->empty()) return leadBack(this, path + " has no screens");
        if (version.hasGames) {
            on(MoveBeeToCenterEvent, [this](void*) { moveBeeToCeter(); });
            on(NextScreenEvent, [this](void*) { loadActivityLayer(); });
            on(HappyBeeEvent, [this](void*) { happyBee(); });
        }
        loadActivityLayer();
        // The screens' own bars leave a gap between them as they slide.
        if (!version.hasGames) add(Utilities::getTopBarForAdsSafety("71C9DF"), Topmost);
        addNavigationMenu([] { Navigator::navigateToHome(); });
    }

    // --- the screens

    void loadActivityLayer() {
        currentScreen = &(*screens)[nextScreenIndex];
        if (++nextScreenIndex == screens->size()) {
            // With three screens the order is 0, 1, 2, 1, 2 and so on. A single screen has no
            // index 1, so it repeats itself. Completion is reported as the last screen is loaded,
            // not when it ends.
            nextScreenIndex = screens->size() > 1 ? 1 : 0;
            report(EventType::ActivityComplete, "_complete");
        }
        AlphabetActivityLayer* previous = std::exchange(screenLayer, createScreen());
        Node* previousTransition = std::exchange(transitionLayer, createAlphabetTransitionLayer());
        if (!version.hasGames)
            for (Node* layer : {static_cast<Node*>(screenLayer), transitionLayer})
                layer->add(Utilities::getTopBarForAdsSafety("71C9DF"), Topmost);
        activityLayer = nullptr;  // the screen before stays while it slides out
        screenLayer->setZ(ScreenZ);
        showPage(screenLayer);
        add(transitionLayer, TransitionZ);
        // The first screen has nothing to push out, and it alone creates the bee that flyAlong
        // needs later.
        if (previous)
            moveLayers(previous, previousTransition);
        else
            moveBeeIn();
        // Only a screen with a letter ever asks for the next one, so a screen without one must
        // keep the clock or the flight would stop there. The first screen keeps it too. A waiting
        // screen drops any timer still pending, which would cut its game short.
        const bool waitsForGame = version.hasGames && previous && !currentScreen->alphabetUri.empty();
        // A screenTime of 3 becomes 5 on a screen that slides in, but stays 3 on the first.
        const float seconds = std::max(currentScreen->screenTime, previous ? SlideSeconds : 0);  // it has to arrive
        if (waitsForGame)
            unschedule("loadActivityLayerCallBack");
        else
            once(seconds, "loadActivityLayerCallBack", [this] { loadActivityLayer(); });
    }

    AlphabetActivityLayer* createScreen() const {
        if (version.hasGames) return make<AlphabetActivityLayerV3>(*currentScreen);
        return make<AlphabetActivityLayerV2>(*currentScreen);
    }

    void moveLayers(AlphabetActivityLayer* previous, Node* previousTransition) {
        // Has to come before the slide starts: it stops the layer's actions, and would otherwise
        // stop the slide and the removal with it.
        previous->slideAway();
        // With screens 2000 wide and the old one at 0, the new one starts at 2000 and ends at 0
        // while the old one goes to -2000. The seam stays closed because both travel equally far,
        // which needs screens of equal width.
        const Point away{previous->position().x - screenLayer->contentSize().width, 0};
        for (const auto& [going, coming] :
             {std::pair<Node*, Node*>{previous, screenLayer}, {previousTransition, transitionLayer}}) {
            coming->setPosition(going->position() + Point{going->contentSize().width, 0});
            coming->run(moveTo(SlideSeconds, {}));
            going->run(sequence(moveTo(SlideSeconds, away), removeSelf()));
        }
        flyAlong();
    }

    // --- the bee

    Point perch() const { return {onScreen(version.perchShare, 0).x, version.perchHeight}; }
    Action narration() const { return say(currentScreen->narationAudioId); }
    // The landing frames played backwards, 4 to 1.
    static Action changeToFlyingPosition() { return film(Landing, 4, 1, 0.1f); }
    static Action changeToIdlePosition() { return film(Landing, 1, 4, 0.1f); }
    static Action playBlinkAnimation() { return forever(film(Idling, 1, 12, 0.1f)); }
    Action playSpeakAndblinkAnimation(std::uint32_t loops) const {
        // A loop has 12 frames, so the greeting lasts 2 x 12 x 0.19 = 4.56 s in V2 and 4 x 12 x
        // 0.17 = 8.16 s in V3.
        return film(Speaking, 1, 12, version.speakingFrameSeconds, loops);
    }
    Action hoverBee() const {
        constexpr Point Up{0, 5}, Down{0, -5};
        // Up 5, down 10, up 5: each round of 1.6 s ends where it began, so repeating it doesn't
        // make the bee drift.
        const Action bob = sequence(moveBy(0.4f, Up), moveBy(0.4f, Down), moveBy(0.4f, Down), moveBy(0.4f, Up));
        return version.hoverTimes == Endless ? forever(bob) : repeat(version.hoverTimes, bob);
    }
    // Never ends, so it can only be the last step of a sequence.
    Action idle() const { return together(playBlinkAnimation(), hoverBee()); }

    void moveBeeIn() {
        bee = addPicture(this, Bee, BeeStart, BeeZ, "bee");
        // The times count from the start of the timeline. Landing takes 0.4 s from second 1, so
        // its frames are done before the speaking frames begin at 1.5.
        bee->run(
            timeline({{0, moveTo(1, perch())},
                      {1, changeToIdlePosition()},
                      {1.5f, together(playSpeakAndblinkAnimation(version.greetingLoops), hoverBee(), narration())}}));
    }

    void flyAlong() {
        if (version.hasGames) {
            // After a game the bee is in the middle with an endless blink and hover. They have to
            // stop before it flies back to its perch, or they would go on beside the new actions.
            // Without games it never leaves the perch.
            bee->stopActions();
            bee->run(moveTo(1, perch()));
            bee->run(timeline({{5.5f, together(playSpeakAndblinkAnimation(2), hoverBee())},
                               {5.5f, say("aa_v3_look_what_do_we_have_here")},
                               {8.5f, narration()},
                               {11.5f, playBlinkAnimation()}}));
        } else {
            bee->run(timeline({{6, together(playSpeakAndblinkAnimation(3), hoverBee())}, {7, narration()}}));
        }
        // Take-off starts with the slide and landing with its end. The landing is over at 5.4 s,
        // before the speaking frames at 5.5 or 6.
        bee->run(timeline({{0, changeToFlyingPosition()}, {SlideSeconds, changeToIdlePosition()}}));
    }

    void moveBeeToCeter() {
        bee->stopActions();
        const Point middle{Utilities::getWinCenter().x - bee->contentSize().width / 4, bee->position().y};
        bee->run(sequence(moveTo(0.4f, middle), idle()));
    }

    void happyBee() {
        bee->stopActions();
        // Cheering takes 11 x 0.2 = 2.2 s, less than the 3.5 s the screen waits before the found
        // letter peeks.
        bee->run(sequence(film(Cheering, 1, 11, 0.2f), idle()));
    }

    // Refers to V2 or V3 above, which outlive every manager.
    const AlphabetSettings& version;
    std::shared_ptr<const std::vector<AVLV2ScreenSchema>> screens;
    // Points into the list that screens keeps alive.
    const AVLV2ScreenSchema* currentScreen = nullptr;
    std::size_t nextScreenIndex = 0;
    AlphabetActivityLayer* screenLayer = nullptr;
    Node* transitionLayer = nullptr;
    Sprite* bee = nullptr;
};

const ActivityManagerRow rowV2{"AlphabetActivityPageV2",
                               [](const std::string& uri) { return make<AlphabetActivityManager>(V2, uri); }};
const ActivityManagerRow rowV3{"AlphabetActivityPageV3",
                               [](const std::string& uri) { return make<AlphabetActivityManager>(V3, uri); }};

}  // namespace

}  // namespace WhApp::ActivityCommon
