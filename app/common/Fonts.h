// The font for each kind of text: a file of the package, or a family that the device has.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class Fonts {
public:
    static constexpr std::string_view PoppinsSemiBold = "fonts/poppins-semibold.ttf";

    static std::string text();
    static std::string textBold();
    static std::string title();
    static std::string textScript();
    static std::string textBoldScript();
    static std::string getQuizTitleFont();
    static std::string getQuizTextFont();
    static std::string getQuizTextBoldFont();
    static std::string getENTextFont();
    static std::string getENTextBoldFont();
    static std::string getENTitleFont();
};

}  // namespace WhApp::Common
