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
constexpr float SentenceSeconds = 1.5f;

int lastFrameOf(const std::string& animal) {
    static const std::map<std::string, int> unusual{{"pig", 22}, {"frog", 27}, {"parrot", 19}};
    return unusual.contains(animal) ? unusual.at(animal) : 20;
}

}  // namespace

AnimalAndFoodActivityLayer::AnimalAndFoodActivityLayer(const Url& uri) : SceneChainActivityLayer(lesson, uri) {}

void AnimalAndFoodActivityLayer::applyRole(Sprite* picture, const SceneChainObjectSchema& object) {
    if (object.answer == AnimalRole) {
        DomUtils::setSelector(picture, Animal);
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
    offerOptions(Foods, RightFood, script({{SentenceSeconds, say(sceneFile->answer)}, {SentenceSeconds, nextScene()}}));
}

}  // namespace WhApp::ActivityCommon
