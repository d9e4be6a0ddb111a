/*
 * Creates text labels, with one factory doing the work and the named ones supplying a font. The
 * factory marks labels whose font is not a font file with a selector, so that they can be told
 * apart later. Labels made directly through `Label::create` would miss that mark.
 */
#include "controls/dialogs/WhLabel.h"

#include "common/Fonts.h"
#include "controls/ui/DomUtils.h"

namespace WhApp::Controls {

bool WhLabel::providedFontIsACustomFont(std::string_view font) {
    // The ending is compared exactly, so a name ending in ".TTF" counts as a system font.
    return font.ends_with(".ttf");
}

Label* WhLabel::createLabel(std::string_view text, std::string_view font, float size, Size dimensions, Align align,
                            AlignV alignV) {
    Label* label = Label::create(text, font, size, dimensions, align, alignV);
    // The test looks at the name of the font that was asked for, not at what the label has loaded.
    if (!providedFontIsACustomFont(font)) DomUtils::setSelector(label, SystemFontSelector);
    return label;
}

Label* WhLabel::createTitleLabel(std::string_view text, float size) {
    // The font is asked for at each call and not kept here; the same holds for the methods below.
    return createLabel(text, Fonts::title(), size);
}
Label* WhLabel::createTextLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::text(), size);
}
Label* WhLabel::createBoldTextLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::textBold(), size);
}
Label* WhLabel::createScriptTextLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::textScript(), size);
}
Label* WhLabel::createScriptBoldTextLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::textBoldScript(), size);
}
Label* WhLabel::createQuizTextLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::getQuizTextFont(), size);
}
Label* WhLabel::createQuizTextBoldLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::getQuizTextBoldFont(), size);
}
Label* WhLabel::createQuizTitleLabel(std::string_view text, float size) {
    return createLabel(text, Fonts::getQuizTitleFont(), size);
}
Label* WhLabel::createTextLabelWithDimensions(std::string_view text, float size, Size dimensions) {
    // Alignment is passed explicitly, because the defaults would put the text at the top left of
    // the box.
    return createLabel(text, Fonts::text(), size, dimensions, Align::Center, AlignV::Center);
}
Label* WhLabel::createBoldTextLabelWithDimensions(std::string_view text, float size, Size dimensions) {
    return createLabel(text, Fonts::textBold(), size, dimensions, Align::Center, AlignV::Center);
}

}  // namespace WhApp::Controls
