// The colours of the drills: a background and the colours of the things on it, picked at random.
#pragma once

#include "common/Singleton.h"
#include "services/JsonDictionary.h"

namespace WhApp::ActivityCommon {

struct ColorSet {  // six hex digits each
    std::string background;
    std::vector<std::string> foregrounds;
};

class ColorThemeManager : public Singleton<ColorThemeManager> {
public:
    ColorThemeManager() { initialize(); }
    void initialize();  // without a usable file there is one plain set
    static std::vector<ColorSet> parseColorsJson(const JsonDictionary& json);
    ColorSet getRandomSet() const;

private:
    std::vector<ColorSet> colorSets_;
};

}  // namespace WhApp::ActivityCommon
