// The rating prompt of the home page, which slides down from the top edge after every so many pages.
#pragma once

#include "controls/dialogs/MessageBox.h"
#include "controls/dialogs/RatingPrompt.h"

namespace WhApp::Controls {

// Add it to the page that it belongs to, then `show` it: mostly nothing happens.
class AppRater : public RatingPrompt {
public:
    static AppRater* create();
    AppRater();
    void show();
    // The setting "appRatingReminderThreshold" says after how many pages; they count anew from then on.
    bool isTimeToShowRateMessage();
    void leave() override;

protected:
    void present(div* box, const std::string& name) override;
    void finish() override;

private:
    Ref<MessageBox> messageBox_;
};

}  // namespace WhApp::Controls
