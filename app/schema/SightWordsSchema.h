// A frequent word that children learn to know by sight, and the lists that hold such words.
#pragma once

#include "common/WhApp.h"
#include "services/DataController.h"

namespace WhApp::Schema {

struct SightWordsSchema {
    std::string word;
    std::string category;  // chooses the background
    std::string color;     // six hex digits
};

inline std::unique_ptr<std::vector<SightWordsSchema>> parseSightWordsJson(const JsonDictionary& json) {
    auto words = std::make_unique<std::vector<SightWordsSchema>>();
    for (const JsonDictionary& item : json.getItems("sightWords")) {
        words->push_back(
            {item.getItemStringValue("word"), item.getItemStringValue("category"), item.getItemStringValue("color")});
    }
    return words;
}

}  // namespace WhApp::Schema
