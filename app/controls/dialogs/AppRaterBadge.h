// The rating prompt inside a page for grown-ups. It is as large as its box, and empty when there is nothing
// left to ask.
#pragma once

#include "controls/dialogs/RatingPrompt.h"

namespace WhApp::Controls {

class AppRaterBadge : public RatingPrompt {
public:
    static AppRaterBadge* create();
    AppRaterBadge();
    bool init() override;
    static bool isTimeToShowRateMessage();

protected:
    void present(div* box, const std::string& name) override;
};

}  // namespace WhApp::Controls
