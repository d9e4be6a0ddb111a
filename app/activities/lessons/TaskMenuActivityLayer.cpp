/*
 * Runs a lesson whose screen 0 is a menu and whose other screens are reached through its tiles.
 * goTo names the next file and sets the index one short of the wanted screen; loadView then counts
 * up and lets the base class load. When the scene starts, the menu wires its tiles, while any
 * other screen gets the back button and then startScreen.
 */
#include "activities/lessons/TaskMenuActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

constexpr std::string_view BackButton = "topBackButton";
constexpr float BackButtonInset = 0.66f;  // of its width
constexpr float BackButtonHeight = 0.79f;

}  // namespace

TaskMenuActivityLayer::TaskMenuActivityLayer(const SceneChainSettings& chain, const TaskMenu& menu, const Url& uri)
    : SceneChainActivityLayer(chain, uri), menu_(menu), menuFile_(chain.firstFile) {}

void TaskMenuActivityLayer::loadView() {
    AudioManager::getInstance()->stopAllBackgroundAudio();
    // An empty path means the chain has ended. Returning before the count leaves screenIndex on
    // the screen that stays visible.
    if (currentJsonPath.empty()) return;
    ++screenIndex;
    SceneChainActivityLayer::loadView();
}

void TaskMenuActivityLayer::startScene() {
    if (screenIndex != 0) {
        addTopBackButton();
        return startScreen();
    }
    playAudioFromFile(menu_.sound);
    for (const TaskMenu::Task& task : menu_.tasks) {
        // The first tile missing from the scene ends the wiring, so the tasks after it get no
        // listener.
        if (!sceneHas({task.tile})) return;
        onTap(node(task.tile), [this, task] { goTo(task.firstFile, task.firstScreen); });
    }
}

void TaskMenuActivityLayer::addTopBackButton() {
    const std::string picture = asset("top_back_button.png");
    const Point at{BackButtonInset * sizeOf(picture).width, BackButtonHeight * visibleSize.height};
    onTap(addPicture(contentNode, picture, at, menu_.backButtonZ, BackButton), [this] { goTo(menuFile_, 0); });
}

void TaskMenuActivityLayer::goTo(std::string_view file, int screen) {
    if (endButtons_) std::exchange(endButtons_, nullptr)->remove();
    currentJsonPath = asset(file);
    // Must precede loadView, which adds one: the menu is asked for as 0, stored as -1 and counted
    // back to 0.
    screenIndex = screen - 1;
    loadView();
}

// By way of the menu the end can be reached more than once.
void TaskMenuActivityLayer::completeActivity() {
    report(Moment::Complete);
    endButtons_ = addReplayButton(activitySettings.replay, visibleSize.center());
}

void TaskMenuActivityLayer::playAudioFromFile(std::string_view name) const {
    if (!name.empty()) speak(clip(name));
}

Action TaskMenuActivityLayer::saying(std::string_view name) const {
    return call([this, name = std::string(name)] { playAudioFromFile(name); });
}

}  // namespace WhApp::ActivityCommon
