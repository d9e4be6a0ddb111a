/*
 * Draws a button's face as a bare sprite, whose texture rectangle gives the size and whose colour
 * fills it, with a label on top. create makes it in the default look first, and the longer
 * setTitle then replaces size, colours and text.
 */
#include "controls/dialogs/FlyoutButton.h"

#include "controls/dialogs/WhLabel.h"

namespace WhApp::Controls {

FlyoutButton* FlyoutButton::create(std::string_view title, float fontSize, Size size, Color3 text, Color3 background) {
    FlyoutButton* button = make<FlyoutButton>();
    if (button) button->setTitle(title, fontSize, size, text, background);
    return button;
}

bool FlyoutButton::init() {
    return init({45, 15}, {238, 238, 238});
}

bool FlyoutButton::init(Size size, Color3 color) {
    setTextureRect({{}, size});
    setColor(color);
    return true;
}

void FlyoutButton::setTitle(std::string_view title, float fontSize) {
    if (label_) label_->remove();
    label_ = WhLabel::createTextLabel(title, fontSize);
    label_->setPosition(contentSize().center());
    label_->setColor(Color3::Black);
    add(label_);
}

void FlyoutButton::setTitle(std::string_view title, float fontSize, Size size, Color3 text, Color3 background) {
    // The size goes first, because the title is centred in it; the text colour goes last, because
    // the shorter setTitle paints it black.
    init(size, background);
    setTitle(title, fontSize);
    label_->setColor(text);
}

}  // namespace WhApp::Controls
