/*
 * Runs a comparison game in which the scene starts 2.5 seconds late and up to two objects with
 * answer 2 count as extra characters. The rest comes from the base class.
 */
#include "activities/lessons/PositionActivityLayer.h"

namespace WhApp::ActivityCommon {

namespace {

const SceneChainSettings positions{
    .activity = {.name = "PositionActivityLayer", .folder = "activities/position_activity/"},
    .firstFile = "above_below.json",
    .resumes = true};
const GameRow<PositionActivityLayer> row{positions.activity.name};

constexpr int ExtraRole = 2;
constexpr std::size_t MostExtraCharacters = 2;
constexpr float ListeningSeconds = 2.5f;

}  // namespace

PositionActivityLayer::PositionActivityLayer(const Url& uri)
    : SizeComparisionActivityLayer(positions, {"above_below.png", "1.mp3", 7}, uri) {}

bool PositionActivityLayer::isExtraCharacter(const SceneChainObjectSchema& object) const {
    // The size test caps the extras: once two are collected, a third object with answer 2 is
    // refused.
    return object.answer == ExtraRole && extraCharacters.size() < MostExtraCharacters;
}

void PositionActivityLayer::startScene() {
    after(ListeningSeconds, [this] { SizeComparisionActivityLayer::startScene(); });
}

void PositionActivityLayer::praise() {
    // The extras lose their listeners first, so tapping one during the praise does nothing.
    for (Node* extra : extraCharacters) extra->removeListeners();
    SizeComparisionActivityLayer::praise();
}

}  // namespace WhApp::ActivityCommon
