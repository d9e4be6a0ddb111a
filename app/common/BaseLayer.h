// The layer under the home page, the quizzes and the boards, with the hooks that they fill in.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class BaseLayer : public ColorLayer {
public:
    virtual bool load(const std::string& uri);
    virtual void dispose() {}
    virtual void registerTouchHandlers() {}
    virtual void pauseTouchEventListener() {}
    virtual void resumeTouchEventListener() {}
    virtual void removeTouchEventListener() {}
    // Hand the touches on to the `BaseSprite`s on this layer.
    virtual void onTouchesBeganCustom(const Touches& touches);
    virtual void onTouchesMovedCustom(const Touches& touches);
    virtual void onTouchesEndedCustom(const Touches& touches);
    virtual void onTouchesCancelledCustom(const Touches& touches);
    virtual void registerSchedulerTasks() {}

    void onKeyReleased(KeyEvent& event) override;  // back key: `exit` after half a second
    void exit();                                   // to the page before
};

}  // namespace WhApp::Common
