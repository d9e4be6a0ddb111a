/*
 * Shows a greeting and then tasks in which the child picks out the right things among others.
 * `applyRole` marks the objects as right or wrong, `startScene` makes them tappable and sets the
 * goal, and `collect` removes each right thing. When `correctTapCount` reaches
 * `totalCorrectOptions`, a praise and the next file follow.
 */
#include "activities/lessons/SortByColourActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "SortByColourActivityLayer", .folder = "activities/sort_by_colour_activity/"},
    .firstFile = "task_0.json"};
const GameRow<SortByColourActivityLayer> row{lesson.activity.name};

constexpr int RightRole = 1, WrongRole = 2;
constexpr std::string_view Right = "1", Wrong = "2";

constexpr float GreetingAfterSeconds = 0.5f, GreetingSeconds = 3.5f, PraiseAfterSeconds = 1, PraiseSeconds = 2.2f;
constexpr std::string_view Praises[] = {"excellent", "great_job", "marvellous", "outstanding", "well_done"};

}  // namespace

SortByColourActivityLayer::SortByColourActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void SortByColourActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    // Many objects may share one selector, which is why `startScene` looks for all that match.
    // Objects with another role stay unmarked and can't be tapped.
    if (object.answer == RightRole) DomUtils::setSelector(picture, Right);
    if (object.answer == WrongRole) DomUtils::setSelector(picture, Wrong);
}

void SortByColourActivityLayer::startScene() {
    // The first task is only the greeting, so it goes on by itself and sets up no taps.
    if (task() == 0) {
        play(script({{GreetingAfterSeconds, say(clip("0"))}, {GreetingSeconds, nextScene()}}));
        return;
    }
    if (!sceneHas({Right})) return;
    const std::vector<Node*> rightThings = DomUtils::querySelectorAll(contentNode, Right);
    // Keeps the goal within reach: with 4 right things, a file that asks for 6 gets 4, and one
    // that gives 0 gets 1. `std::clamp` needs an upper bound of at least 1, hence the test for a
    // right thing above.
    totalCorrectOptions = std::clamp(sceneFile->totalCorrectOptions, 1, int(rightThings.size()));
    correctTapCount = 0;
    speak(sceneFile->currentSceneAudio);

    // The condition reads the members through `this`, so it follows the count. Once the goal is
    // met, right things left over and wrong ones no longer react, and the praise can't be started
    // twice.
    const Tap untilDone{.allowed = [this] { return correctTapCount < totalCorrectOptions; }};
    for (Node* thing : rightThings) {
        const auto pick = [this, thing] { collect(thing); };
        onTap(thing, pick, untilDone);
    }
    const auto click = [this] { playAlone(clip("select_sound")); };
    for (Node* thing : DomUtils::querySelectorAll(contentNode, Wrong)) onTap(thing, click, untilDone);
}

void SortByColourActivityLayer::collect(Node* thing) {
    // A thing that is gone can't be counted again.
    thing->remove();
    playAlone(clip("select_sound"));
    if (++correctTapCount < totalCorrectOptions) return;
    // The praise goes by the task's number: task 1 gets "great_job", task 4 "well_done" and task 5
    // "excellent" again.
    play(
        script({{PraiseAfterSeconds, say(clip(Praises[task() % std::ssize(Praises)]))}, {PraiseSeconds, nextScene()}}));
}

}  // namespace WhApp::ActivityCommon
