// What the queen's pages read from their files, and the choices that they hand on to one another. She is shown in two
// sizes: large and to the waist, or small and from head to foot. Names that begin with "s" are for the small figure.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Services {
class JsonDictionary;
}

namespace WhApp::ActivityCommon {

// --- choices

struct QObjectDataSchema {
    std::string key;  // "skin", or the part that it replaces
    std::string imageUri, simageUri;
    int points = 0;
    float x = 0, y = 0, sx = 0, sy = 0;
};
using QueenChoices = std::map<std::string, QObjectDataSchema>;  // by key

// Carries a `QObjectDataSchema`, of which the manager keeps a copy.
inline constexpr std::string_view UpdateInterPageDataEvent = "QueenActivity_UpdateInterPageData";

// --- page files. Places are middles, from the lower left corner of the figure or the mannequin.

struct QueenPartSchema {  // as it is until the child has chosen
    std::string objectId, imgSrc;
    float x = 0, y = 0, width = 0, height = 0;
    int zIndex = 1, points = 0;
};

struct QueenFigureSchema {
    std::string objectId;
    std::vector<QueenPartSchema> objects;
};

struct ColorSchema {
    std::string color, imageUri;
};

struct OptionSchema {
    std::string color;
    std::string pairId;                          // the part that it replaces
    std::string imageUri, mimageUri, simageUri;  // "m": on a mannequin, or in the wardrobe
    int points = 0;
    float x = 0, y = 0, mx = 0, my = 0, sx = 0, sy = 0;
};

struct ToolOptionSchema {
    std::string id;  // the tool's, "_" and a colour
    std::vector<OptionSchema> options;
};

struct ToolSchema {
    std::string id, toolUri;
    std::string activeColor;  // until the child picks another
    std::vector<ColorSchema> colors;
    std::map<std::string, ToolOptionSchema> options;
};

struct QueenPageSchema {
    QueenFigureSchema queen;
    std::map<std::string, ToolSchema> tools;

    // Of two tools or groups with one id the first counts.
    static QueenPageSchema parsePageJson(const Services::JsonDictionary& json);
};

}  // namespace WhApp::ActivityCommon
