// A plain coloured rectangle with a text in its middle, from which flyouts build their buttons.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Controls {

class FlyoutButton : public Sprite {
public:
    static FlyoutButton* create(std::string_view title, float fontSize, Size size, Color3 text, Color3 background);
    bool init() override;  // small and grey
    bool init(Size size, Color3 color);

    // Each takes the place of an earlier title.
    void setTitle(std::string_view title, float fontSize);  // in black
    void setTitle(std::string_view title, float fontSize, Size size, Color3 text, Color3 background);
    std::string getTitle() const { return label_ ? label_->text() : ""; }

private:
    Ref<Label> label_;
};

}  // namespace WhApp::Controls
