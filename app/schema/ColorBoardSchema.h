// One colour of a colour board, as quiz descriptions list them.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Schema {

struct ColorBoardSchema {
    int colorCode = 0;       // palette index, and the swatch's tag
    std::string colorValue;  // six hex digits that overrule the palette; may be empty
    std::string src_img;     // the swatch's picture, or a name with "{0}" for its layers
    int x = 0;
    int y = 0;
    int rotation = 0;  // degrees
    double scale = 1;
    std::string action;
    std::string tintEnabled;  // "false" leaves a plain swatch in its own colours
};

}  // namespace WhApp::Schema
