// The app's modal question: a band across the darkened screen with a title, a message and two buttons.
// The back key and a tap beside the band close it without an answer.
#pragma once

#include "common/BackKey.h"
#include "controls/dialogs/OpaqueLayer.h"

#include <functional>

namespace WhApp::Controls {

//     make<Flyout>("store", title, message, [uri] { open(uri); })->show();
class Flyout : public OpaqueLayer {
public:
    // `name` is what analytics call it.
    Flyout(std::string_view name, std::string_view title, std::string_view message, std::function<void()> accept,
           std::function<void()> reject = {});
    bool init() override;

    void show();  // on the running scene, once
    void hide();
    void onAccept();
    void onReject();
    const std::string& getTitle() const { return title_; }
    const std::string& getMsg() const { return message_; }
    void setTitle(std::string_view title);
    void setMsg(std::string_view message);
    // Grey, and about as wide as its title. It stands on the menu's lower edge.
    static MenuItem* createButton(std::string_view title, float x, float fontSize, Color3 pressed,
                                  std::function<void()> chosen);

protected:
    virtual Menu* createMenu();
    // Stands left of the band's middle, level with the texts.
    Menu* arrangeMenu(const std::vector<MenuItem*>& items, Size size);

private:
    void showText(Ref<Label>& shown, Label* label, float y);  // in place of the one before

    std::string name_, title_, message_;
    std::function<void()> accept_, reject_;
    Ref<Node> band_;
    Ref<Label> titleLabel_, messageLabel_;
    BackKey backKey_;
};

}  // namespace WhApp::Controls
