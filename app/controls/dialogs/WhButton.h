// The app's image button: sounds and shrinks a little when pressed, and on release calls its handler or
// runs the action URI in its record.
#pragma once

#include "common/WhApp.h"
#include "controls/dialogs/ClickBehavior.h"

namespace WhApp::Controls {

class WhButton : public Button {
public:
    using Clicked = std::function<void()>;
    using DataClicked = std::function<void(std::string uri, Node* parent)>;
    using SenderClicked = std::function<void(Node* sender)>;
    static constexpr int CoreTag = 999;  // of the button inside a layer

    static WhButton* create(std::string_view name);
    static WhButton* createButton(std::string_view name, std::string_view image, std::string_view uri, Rect = {});
    static WhButton* createButton(std::string_view name, std::string_view image, Clicked clicked);
    static WhButton* createCustomButton(std::string_view name, std::string_view image, std::string_view uri,
                                        DataClicked clicked);
    static WhButton* createButton(std::string_view name, std::string_view sound, std::string_view title,
                                  std::string_view image, std::string_view uri);
    static WhButton* createToggleButton(std::string_view name, std::string_view normal, std::string_view pressed,
                                        std::string_view uri, bool isPressed);

    // A layer with the button's centre on its origin. With a size, the button is scaled to fit it.
    static Layer* createButtonWithLayer(std::string_view name, std::string_view image, SenderClicked clicked);
    static Layer* createButtonWithLayer(std::string_view name, std::string_view image, SenderClicked clicked,
                                        Size size);
    static Layer* createButtonWithLayer(std::string_view name, std::string_view image, std::string_view uri);
    static Layer* createButtonWithLayer(std::string_view name, std::string_view image, std::string_view uri, Size size);
    static Layer* createButtonWithSoundEffect(std::string_view name, std::string_view sound, std::string_view title,
                                              std::string_view image, SenderClicked clicked, Size size);
    // The button inside a layer that was made with a handler; null for those made with a URI or a size.
    static WhButton* getButtonCore(const Node* layer);

    // The first of the three that is set is called; without any, the record's action runs.
    void onClick(Clicked clicked) { clicked_ = std::move(clicked); }
    void onClick(DataClicked clicked) { dataClicked_ = std::move(clicked); }
    void onClick(SenderClicked clicked) { senderClicked_ = std::move(clicked); }

    void setPressed(bool pressed) { toggledOn_ = pressed; }
    void setNormalUrl(std::string_view image) { normalUrl_ = image; }
    void setPressedUrl(std::string_view image) { pressedUrl_ = image; }
    void setToggleButton(bool toggles) { isToggleButton_ = toggles; }
    void toggleState();
    void handleTouchEnded(Node* sender);

protected:
    void pressedStateChanged(bool pressed) override;  // the sound

private:
    static WhButton* build(CustomUserData data, std::string_view image);

    Ref<ClickBehavior> clickBehavior_;
    Clicked clicked_;
    DataClicked dataClicked_;
    SenderClicked senderClicked_;
    bool isToggleButton_ = false, toggledOn_ = false;
    std::string normalUrl_, pressedUrl_;
};

}  // namespace WhApp::Controls
