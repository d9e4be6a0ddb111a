// Makes the app's text labels, each in the font that is set for its purpose.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class WhLabel {
public:
    static constexpr std::string_view SystemFontSelector = "SystemFontLabel";

    static bool providedFontIsACustomFont(std::string_view font);  // a font file: ends in ".ttf"
    static Label* createLabel(std::string_view text, std::string_view font, float size, Size dimensions = {},
                              Align align = Align::Left, AlignV alignV = AlignV::Top);

    static Label* createTitleLabel(std::string_view text, float size);
    static Label* createTextLabel(std::string_view text, float size);
    static Label* createBoldTextLabel(std::string_view text, float size);
    static Label* createScriptTextLabel(std::string_view text, float size);
    static Label* createScriptBoldTextLabel(std::string_view text, float size);
    static Label* createQuizTextLabel(std::string_view text, float size);
    static Label* createQuizTextBoldLabel(std::string_view text, float size);
    static Label* createQuizTitleLabel(std::string_view text, float size);
    // Wrapped in a box and centred both ways.
    static Label* createTextLabelWithDimensions(std::string_view text, float size, Size dimensions);
    static Label* createBoldTextLabelWithDimensions(std::string_view text, float size, Size dimensions);
};

}  // namespace WhApp::Controls
