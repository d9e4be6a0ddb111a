/*
 * Loads the colour sets from a local JSON file and hands out one at random, falling back on a
 * built-in set so that the list is never empty when a set is picked.
 */
#include "activities/framework/ColorThemeManager.h"

#include "common/Utilities.h"
#include "services/DataController.h"

namespace WhApp::ActivityCommon {

// Calling it again replaces the whole list, and if the file fails that time, the built-in set
// takes the place of those loaded before.
void ColorThemeManager::initialize() {
    const std::string path = "activities/math_practice/colors.json";
    const auto sets = DataController::getInstance()->Request({.localPath = path}, parseColorsJson);
    if (sets && !sets->empty()) {
        colorSets_ = *sets;
        return;
    }
    log("the colours file " + path + " can't be read or is empty");
    colorSets_ = {{"FFF4DC", {"E8685A", "3E9BD6", "4DAA63", "9470CE", "E88F2E"}}};
}

std::vector<ColorSet> ColorThemeManager::parseColorsJson(const JsonDictionary& json) {
    std::vector<ColorSet> sets;
    for (const JsonDictionary& set : json.getItems("colors"))
        sets.push_back({set.getItemStringValue("background"), set.getStrings("foregrounds")});
    return sets;
}

ColorSet ColorThemeManager::getRandomSet() const {
    return colorSets_[Utilities::getRandomNumberWithinRange(0, std::ssize(colorSets_))];
}

}  // namespace WhApp::ActivityCommon
