/*
 * Asks one question a scene: an animal moves, the question is spoken, and a tap on one of three
 * foods is judged. applyRole has to see the scene's pictures before startScene, which finds them
 * by selector and needs the animal's name for its frames. A wrong tap leaves the foods open for
 * another try; the right one closes them and leads to the next scene.
 */
#include "activities/lessons/AnimalAndFoodActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings lesson{
    .activity = {.name = "AnimalAndFoodActivityLayer", .folder = "activities/animal_food_activity/"},
    .firstFile = "scene_1.json"};
const GameRow<AnimalAndFoodActivityLayer> row{lesson.activity.name};

// From `FirstNumberedRole` on, an object's role is its selector.
constexpr int AnimalRole = 5, FirstNumberedRole = 11;
constexpr std::string_view Animal = "setFrames", RightFood = "12";
const std::vector<std::string_view> Foods{RightFood, "13", "14"};

constexpr float SecondsPerFrame = 0.1f;
constexpr int FilmRepeats = 20;
constexpr float ThinkingSeconds = 0.75f, SentenceSeconds = 1.5f;
constexpr std::string_view Praises[] = {"phenomenal", "amazing", "awesome_work"};

// Animals differ in how many frames they have. A name that isn't listed ends at frame 20.
int lastFrameOf(const std::string& animal) {
    static const std::map<std::string, int> unusual{{"pig", 22}, {"frog", 27}, {"parrot", 19}};
    return unusual.contains(animal) ? unusual.at(animal) : 20;
}

}  // namespace

AnimalAndFoodActivityLayer::AnimalAndFoodActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void AnimalAndFoodActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    if (object.answer == AnimalRole) {
        DomUtils::setSelector(picture, Animal);
        // Names both the folder and the files in it: pig gives pig/pig_{0}.png, with 22 as its
        // last frame.
        frameAnimationName = object.objectId;
    } else if (object.answer >= FirstNumberedRole) {
        DomUtils::setSelector(picture, std::to_string(object.answer));
    }
}

void AnimalAndFoodActivityLayer::startScene() {
    if (!sceneHas({Animal}) || !sceneHas(Foods)) return;
    const std::string frames = asset(frameAnimationName + "/" + frameAnimationName + "_{0}.png");
    node(Animal)->run(film(frames, 0, lastFrameOf(frameAnimationName), SecondsPerFrame, FilmRepeats));
    play(say(sceneFile->question));
    for (std::string_view food : Foods) onTap(node(food), [this, food] { choose(food); });
}

void AnimalAndFoodActivityLayer::choose(std::string_view food) {
    contentNode->stopActions();  // a "try again" that is still to come no longer holds
    playSound(clip("select_sound"));
    if (food != RightFood) {
        play(script({{ThinkingSeconds, say(clip("try_again"))}}));
        return;
    }
    // Closed before the praise, so that another tap can't stop the way to the next scene or book
    // it again.
    for (std::string_view any : Foods) node(any)->removeListeners();
    // Each delay counts from the cue before it: praise at 0.75 s, the answer at 2.25 s, the next
    // scene at 3.75 s. Scene 4 takes praise 4 % 3 = 1, amazing.
    play(script({{ThinkingSeconds, say(clip(Praises[sceneCounter % std::ssize(Praises)]))},
                 {SentenceSeconds, say(sceneFile->answer)},
                 {SentenceSeconds, nextScene()}}));
}

}  // namespace WhApp::ActivityCommon
