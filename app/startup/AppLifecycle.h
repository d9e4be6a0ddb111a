// The application as the engine drives it: launch, background, return, and the sessions in between.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class AppLifecycle : public Application {
public:
    AppLifecycle();
    ~AppLifecycle() override;
    bool didFinishLaunching() override;
    void didEnterBackground() override;
    void willEnterForeground() override;

private:
    void registerAppLaunchEvent();
    void InitViewPortAndResDirs();
};

}  // namespace WhApp::Common
