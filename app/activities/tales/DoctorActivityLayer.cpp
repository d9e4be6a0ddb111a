/*
 * Works as a hub: the menu offers four icons, an icon opens its examination, and the examination
 * leaves through loadNextScene on a timer, back to the menu or on to the last screen. What is
 * remembered between screens is visitedIcons. A name goes into it at the tap, before the
 * examination opens, so the count already includes the current one when loadNextScene compares it.
 */
#include "activities/tales/DoctorActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const ActivitySettings doctorSettings{.name = "DoctorActivityLayer",
                                      .folder = "activities/doctor_activity/",
                                      .usesAssetPack = true,
                                      .reports = Reports::ActivityByName,
                                      .contentZ = 0};
// Objects at namespace scope are initialised from the top of the file down, so the settings must
// stay above the row that reads their name.
const GameRow<DoctorActivityLayer> row{doctorSettings.name};

constexpr std::string_view SceneFile = "activities/doctor_activity/doctor_activity_scene_{0}.json";
constexpr std::size_t Examinations = 4;
constexpr Color3 Visited{166, 166, 166};
constexpr int IconZ = 10, DisplayFrames = 9;
constexpr float SecondsPerDisplayFrame = 0.5f;

}  // namespace

DoctorActivityLayer::DoctorActivityLayer(const Url& uri) : ActivityLayer(doctorSettings, uri) {}

void DoctorActivityLayer::loadSecondScene() {
    constexpr struct {
        const char* name;
        float x, y;
        void (DoctorActivityLayer::*examination)();
    } icons[Examinations] = {{"icon1", 0.15f, 0.3f, &DoctorActivityLayer::loadThirdScene},
                             {"icon2", 0.15f, 0.7f, &DoctorActivityLayer::loadFourthScene},
                             {"icon3", 0.85f, 0.3f, &DoctorActivityLayer::loadFifthScene},
                             {"icon4", 0.85f, 0.7f, &DoctorActivityLayer::loadSixthScene}};
    newScreen(asset("screen2/background.png"));
    for (const auto& icon : icons) {
        Sprite* picture =
            addPicture(contentNode, asset("screen2/{0}.png", icon.name), onScreen(icon.x, icon.y), IconZ, icon.name);
        // A visited icon keeps its place in grey but gets no tap handler, so it can't be examined
        // twice.
        if (visitedIcons.contains(icon.name)) {
            picture->setColor(Visited);
            continue;
        }
        // The icon is captured by value because the table is local and gone by the time of the
        // tap.
        onTapOnce(picture, [this, icon] {
            visitedIcons.insert(icon.name);
            (this->*icon.examination)();
        });
    }
    speak(clip("screen2"));
}

// --- the examinations

void DoctorActivityLayer::loadThirdScene() {
    if (!openExamination(3, {"pulsemonitor"}, {"pulseanimation_1", "pulsemonitormoving"})) return;
    measureOnTap("pulsemonitor", "pulsemonitormoving", "pulseanimation_1",
                 "screen3/pulseanimation/pulseanimation_{0}.png", 10);
}

void DoctorActivityLayer::loadFourthScene() {
    if (!openExamination(4, {"stethoscope", "patientchest"}, {"stethoscopemoving"})) return;
    // The tap swaps the lying stethoscope for a second picture, and that one is dragged.
    onTapOnce(node("stethoscope"), [this] {
        node("stethoscope")->remove();
        stethoscopeMovingListener(node("stethoscopemoving"));
    });
}

void DoctorActivityLayer::loadFifthScene() {
    if (!openExamination(5, {"weighingmachine", "weightanimation_1"}, {"shoes"})) return;
    measureOnTap("weighingmachine", "shoes", "weightanimation_1", "screen5/weightanimation/weightanimation_{0}.png", 9);
}

void DoctorActivityLayer::loadSixthScene() {
    if (openExamination(6, {"fixingtool"}, {"pain_1", "pain_2", "pain_3"})) fixingToolTouchListener();
}

bool DoctorActivityLayer::openExamination(int screen, std::vector<std::string_view> shown,
                                          const std::vector<std::string_view>& hidden) {
    // Both lists are asked of loadScene, since the nodes are used later without a test; on false
    // the caller must attach nothing. Screen 5, for example, asks doctor_activity_scene_5.json for
    // three objects and hides only the shoes.
    shown.insert(shown.end(), hidden.begin(), hidden.end());
    if (!loadScene(filled(SceneFile, screen), shown)) return false;
    showScene();
    for (std::string_view id : hidden) node(id)->setVisible(false);
    speak(clip("screen{0}", screen));
    return true;
}

void DoctorActivityLayer::measureOnTap(std::string_view instrument, std::string_view inUse, std::string_view display,
                                       std::string_view frames, float secondsToRead) {
    // The names are captured as views, not copies, so callers must pass text that outlives the
    // screen, as string literals do.
    onTapOnce(node(instrument), [=, this] {
        node(instrument)->setVisible(false);
        node(inUse)->setVisible(true);
        // Nine frames of 0.5 s after a wait of 2 s end at 6.5 s. The pulse screen then stays until
        // 2 + 10 = 12 s, the scales until 11 s.
        node(display)->run(sequence(wait(2), show(), film(asset(frames), 1, DisplayFrames, SecondsPerDisplayFrame)));
        after(2 + secondsToRead, [this] { loadNextScene(); });
    });
}

// The child may listen again and again: the scene goes on only once it has lain on the chest for a while.
void DoctorActivityLayer::stethoscopeMovingListener(Node* stethoscope) {
    auto listen = [this, stethoscope](const Touch&) {
        if (node("patientchest")->boundingBox().contains(stethoscope->position()))
            play(script({{0, [this] { playAlone(clip("heartbeat")); }}, {5, [this] { loadNextScene(); }}}));
        // False keeps the stethoscope in play, and without goesHome it stays where it was dropped.
        return false;
    };
    stethoscope->setVisible(true);
    // Lifting it stops the five-second countdown of the last drop, which would otherwise end the
    // scene in the middle of another try.
    onDrag(stethoscope,
           {.began = [this](const Touch&) { contentNode->stopActions(); }, .dropped = listen, .goesHome = false});
}

void DoctorActivityLayer::fixingToolTouchListener() {
    Node* pain = node(filled("pain_{0}", Utilities::getRandomNumberWithinRange(1, 3)));
    Node* tool = node("fixingtool");
    auto heal = [this, pain, tool](const Touch&) {
        // Here the tool's box must cover the sore spot; with the stethoscope it is the chest's box
        // that must hold the tool.
        if (!tool->boundingBox().contains(pain->position())) return false;
        pain->run(fadeOut(3));
        after(6, [this] { loadNextScene(); });
        return true;
    };
    pain->setVisible(true);
    onDrag(tool, {.dropped = heal, .goesHome = false});
}

void DoctorActivityLayer::loadNextScene() {
    if (visitedIcons.size() == Examinations)
        loadSeventhScene();
    else
        loadSecondScene();
}

// --- the end

void DoctorActivityLayer::loadSeventhScene() {
    newScreen(asset("screen7/background.png"));
    speak(clip("screen7"));
    after(5, [this] { completeActivity(); });
}

void DoctorActivityLayer::showReplayButton() {
    newScreen(asset("screen3/background.png"));
    addReplayButton(loneReplay(asset("reload_button.png")), visibleSize.center());
}

}  // namespace WhApp::ActivityCommon
