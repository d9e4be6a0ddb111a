#include "controls/dialogs/FlyoutButton.h"

#include "controls/dialogs/WhLabel.h"

namespace WhApp::Controls {

FlyoutButton* FlyoutButton::create(std::string_view title, float fontSize, Size size, Color3 text, Color3 background) {
    FlyoutButton* button = make<FlyoutButton>();
    if (!button) return nullptr;
    button->setTextureRect({{}, size});
    button->setColor(background);
    Label* label = WhLabel::createTextLabel(title, fontSize);
    label->setPosition(size.center());
    label->setColor(text);
    button->add(label);
    return button;
}

}  // namespace WhApp::Controls
