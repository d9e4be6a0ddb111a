/*
 * Builds the lights of a crossing from a JSON file and takes them through a repeating cycle.
 * create loads the board, and the constructor adds its pictures and keeps the lamps in two lists,
 * one for vehicles and one for pedestrians. start then repeats the three phases: updateTick plays
 * a phase's sounds, and a moment later switchTo changes the lamps and the flag that isSafeToCross
 * returns.
 */
#include "activities/lessons/RedLightManager.h"

#include "services/DataController.h"

namespace WhApp::ActivityCommon {

namespace {

using enum RedLightColor;

constexpr float SwitchSeconds = 0.1f;  // from a phase's word to its lights

struct Phase {
    std::string name;
    std::vector<std::string> sounds;
};
// The keys are the vehicles' colours, but the words speak to the pedestrian: red says "go" and
// green says "stop". The name is the key under which the file gives the phase's seconds.
const std::map<RedLightColor, Phase> Phases{
    {Yellow, {"yellow", {"zebra_crossing_activity_word_ready"}}},
    {Red, {"red", {"zebra_crossing_activity_word_go"}}},
    {Green, {"green", {"zebra_crossing_activity_word_stop", "zebra_crossing_activity_traffic_noise"}}}};

// A type that is neither green nor yellow counts as red, so a lamp with an empty or unknown type
// lights up in the red phase.
RedLightColor colorOf(const std::string& type) {
    return type == "color_green" ? Green : type == "color_yellow" ? Yellow : Red;
}

// A phase that the file leaves out lasts 0 seconds, which is how create notices a board without
// red.
float secondsOf(const RedLightBoardSchema& board, RedLightColor color) {
    const auto found = board.componentActivations.find(Phases.at(color).name);
    return found == board.componentActivations.end() ? 0 : found->second;
}

std::vector<RedLightBoardSchema::Element> parseElements(const JsonDictionary& side, std::string_view key) {
    std::vector<RedLightBoardSchema::Element> elements;
    for (const JsonDictionary& json : side.getItems(key))
        elements.push_back({.objectId = json.getItemStringValue("objectId"),
                            .type = json.getItemStringValue("type"),
                            .imgSrc = json.getItemStringValue("imgSrc"),
                            .onStateUri = json.getItemStringValue("onStateUri"),
                            .offStateUri = json.getItemStringValue("offStateUri"),
                            .frames = json.getStrings("frames"),
                            .position = {json.getItemFloatValue("x"), json.getItemFloatValue("y")},
                            .zIndex = int(json.getItemFloatValue("zIndex"))});
    return elements;
}

RedLightBoardSchema::Side parseSide(const JsonDictionary& side) {
    return {parseElements(side, "decorative"), parseElements(side, "active"), parseElements(side, "lights")};
}

RedLightBoardSchema parseJson(const JsonDictionary& json) {
    RedLightBoardSchema board{.redlightObjects = parseSide(json.getSubDictionary("redlight_objects")),
                              .pedestrianObjects = parseSide(json.getSubDictionary("pedestrian_objects"))};
    // emplace keeps the first duration if a component is listed twice.
    for (const JsonDictionary& phase : json.getItems("component_activation"))
        board.componentActivations.emplace(phase.getItemStringValue("component"), phase.getItemFloatValue("duration"));
    return board;
}

}  // namespace

RedLightManager* RedLightManager::create() {
    auto board = DataController::getInstance()->Request({.localPath = jsonPath}, parseJson);
    // A red phase longer than zero also means that each round of the endless cycle takes time, and
    // that the timer's frames get a positive duration.
    return board && secondsOf(*board, Red) > 0 ? make<RedLightManager>(std::move(board)) : nullptr;
}

RedLightManager::RedLightManager(std::shared_ptr<const RedLightBoardSchema> board) : boardData(std::move(board)) {
    setContentSize(Utilities::getWinSize());
    build(boardData->redlightObjects, redLightComponents);
    build(boardData->pedestrianObjects, pedestrianComponents);
}

void RedLightManager::build(const RedLightBoardSchema::Side& side, std::vector<Lamp>& lamps) {
    auto put = [this](const Element& element, const std::string& picture) {
        return addPicture(this, picture, shifted(element.position), element.zIndex, element.objectId);
    };
    for (const Element& element : side.decorative) put(element, element.imgSrc);
    for (const Element& element : side.active) put(element, element.imgSrc);
    // A lamp starts with its off picture. It keeps the address of its element, which lies in
    // boardData and not in a copy; the board is const and held by this node, so the address stays
    // good as long as the lamps do.
    for (const Element& element : side.lights) lamps.push_back({put(element, element.offStateUri), &element});
}

// --- the cycle

void RedLightManager::start() {
    std::vector<Action> cycle;
    // The wait is the full length of the phase and starts with the word. With 8 seconds of red,
    // the lights turn red at 0.1 and change again at 8.1, so they trail the words but still last 8
    // seconds.
    for (RedLightColor color : {Yellow, Red, Green})
        cycle.push_back(sequence(call([this, color] { updateTick(color); }), wait(secondsOf(*boardData, color))));
    run(forever(sequence(std::move(cycle))));
}

void RedLightManager::updateTick(RedLightColor color) {
    log("RedLightManager::updateRedlightState");
    for (const std::string& sound : Phases.at(color).sounds) playSound(sound);
    run(sequence(wait(SwitchSeconds), call([this, color] { switchTo(color); })));
}

void RedLightManager::switchTo(RedLightColor color) {
    // The flag changes together with the lamps and not with the word, so crossing is judged by
    // what can be seen.
    safeToCross = color == Red;
    for (const Lamp& light : redLightComponents) light.turn(colorOf(light.element->type) == color);
    // The cross sign is lit at red and the stop sign at yellow and green. A sign with another id
    // stays off.
    for (const Lamp& sign : pedestrianComponents)
        sign.turn(sign.element->objectId == (safeToCross ? "pedestrian_sign_cross" : "pedestrian_sign_stop"));
    if (Sprite* stopSign = findSprite(this, "vehicle_signal_stop_sign")) stopSign->setOpacity(safeToCross ? 0 : 255);
    if (safeToCross) updateTimerComponentState();
}

void RedLightManager::updateTimerComponentState() {
    for (const Element& element : boardData->redlightObjects.active) {
        if (element.objectId != "vehicle_signal_timer_1" || element.frames.empty()) continue;
        const Frames frames(element.frames.begin(), element.frames.end());
        // One pass of the frames fills the red phase: 10 frames in 5 seconds get 0.5 seconds each.
        // The test for empty frames above prevents a division by zero.
        const float secondsPerFrame = secondsOf(*boardData, Red) / float(frames.size());
        findSprite(this, element.objectId)->run(animate(frames, secondsPerFrame, 1, Afterwards::BringBackFirst));
    }
}

}  // namespace WhApp::ActivityCommon
