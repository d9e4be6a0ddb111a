// The goodbye screen: shows itself for a moment, records how long the visit lasted and ends the app.
// Its confirmation variant asks first.
#pragma once

#include "controls/ui/div.h"

namespace WhApp::Controls {

inline constexpr std::string_view timeCountSpriteUriFormat = "common/chrome/dialog/app_exit/number_{0}.png";

class AppExitConfirmationDialog : public ColorLayer {
public:
    static AppExitConfirmationDialog* create();

    void onFirstEnter() override;
    void exit();     // ends the app
    void dismiss();  // goes away
    div* createGoodByeTimer(Size size);
    Action getLogoAnimateObject();
    Label* createLabel(std::string_view text, Color3 color, int fontSize);

    // --- the variant that asks "Do you really want to exit the app?"
    void onEnter_1();
    div* createAcceptButton(int fontSize, Color3 color, Size size);
    div* createRejectButton(int fontSize, Color3 color, Size size);
    void registerTouchEvents();
    bool onTouchBegan(const Touch& touch) override;
    void updateTimer(std::string_view text);
    void rotateTimerEffect(Node* sprite);

private:
    void showGoodBye();
    div* createAnswerButton(std::string_view text, int fontSize, Color3 color, Size size, std::function<void()> chosen);

    Ref<Listener> listener_;
};

}  // namespace WhApp::Controls
