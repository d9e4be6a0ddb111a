/*
 * Asks for a rating once enough pages have been viewed, and shows each box of the prompt in a
 * message box of its own, hiding the one before.
 */
#include "controls/dialogs/AppRater.h"

#include "common/AppManager.h"
#include "common/UserDataManager.h"
#include "controls/ui/div.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Controls {

namespace {
int pagesBetweenQuestions() {
    // A missing or unreadable setting gives 0, with which `show` never asks.
    return std::atoi(config()->getKey("appRatingReminderThreshold").c_str());
}
}  // namespace

AppRater* AppRater::create() {
    return make<AppRater>();
}

AppRater::AppRater() : RatingPrompt(false) {}

void AppRater::show() {
    if (isTimeToShowRateMessage() && pagesBetweenQuestions() > 0) ask();
}

// A yes also resets the count, so ask only when acting on it. With a threshold of 10 the eleventh
// page is the first to pass.
bool AppRater::isTimeToShowRateMessage() {
    if (UserDataManager::getInstance()->hasUserRatedTheApp() || hasOptForRateNaver() ||
        AppManager::getPageViewCount() <= pagesBetweenQuestions())
        return false;
    AppManager::resetPageViewCount();
    return true;
}

void AppRater::leave() {
    // Its answers would have nobody to go to.
    if (messageBox_) messageBox_->remove();
    messageBox_ = nullptr;
    RatingPrompt::leave();
}

void AppRater::present(div* box, const std::string& name) {
    finish();
    messageBox_ = MessageBox::create(box, name + "show", name + "hide", MessageBoxType::StaysUntilClosed);
}

void AppRater::finish() {
    if (messageBox_) messageBox_->hide();
}

}  // namespace WhApp::Controls
