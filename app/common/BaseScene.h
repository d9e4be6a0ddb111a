// The scene of every page. It answers the back key: the page before, or from the home page the exit screen.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class BaseScene : public Scene {
public:
    static BaseScene* create();
    BaseScene();
    ~BaseScene() override { backKeyListener_->remove(); }

    Listener* addBackKeyListeners();
    virtual void dispose() {}
    // Raises the event of this name; the page below the present one is the home page.
    virtual void userEnteredHomepageOnBackKeyPress();

protected:
    virtual void onBackKeyPressed();

private:
    void leaveApp();
    Ref<Listener> backKeyListener_;
};

}  // namespace WhApp::Common
