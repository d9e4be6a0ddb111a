// The description of the quiz with two bins, which has a format of its own: sets of categories with their pictures.
#pragma once

#include "services/JsonDictionary.h"

namespace WhApp::Schema {

// The part of a bin's picture that is shown, in percent, from the top left.
struct SortItOutTextureRectMeta {
    int xAxisProportion = 0, yAxisProportion = 0, horizontalProportion = 100, verticalProportion = 100;
};

struct SortItOutDataSetSubtypeSchema {
    std::string type;         // in a set of colours, the colour's name
    std::string background;   // the bin's picture; empty: the usual one
    std::string extraObject;  // its label
    SortItOutTextureRectMeta bgTextureRectMeta;
    std::vector<std::string> objects;  // pictures
};

struct SortItOutDataSetSchema {
    std::string type;  // "color", "shapes" or "alphanumeric"
    std::string qValue, bgMusicValue, customKey1, customKey2;
    std::vector<SortItOutDataSetSubtypeSchema> subtypes;
};

struct SortItOutDataSchema {
    std::string titleBGColor;
    std::vector<SortItOutDataSetSchema> sets;
};

}  // namespace WhApp::Schema
