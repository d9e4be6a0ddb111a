/*
 * Leads a grown-up through up to two questions, building each box and handing it to present(),
 * which the derived class supplies. ask() picks the first box from what UserDataManager knows of
 * earlier answers. The boxes call back into the public on... methods, which go on to the next box
 * or to finish() and log an event.
 */
#include "controls/dialogs/RatingPrompt.h"

#include "common/AppManager.h"
#include "common/UserDataManager.h"
#include "common/Utilities.h"
#include "controls/dialogs/FeedbackMessageBox.h"
#include "platform/Instrumentation.h"
#include "storage/DataStore.h"

namespace WhApp::Controls {

namespace {

DataStore* store() {
    return AppManager::userSettings();
}

void report(EventType event) {
    AppManager::get()->getInstMgr()->logEvent(event);
}

}  // namespace

bool RatingPrompt::hasOptForRateNaver() {
    return store()->getBoolKey(rateNeverKey);
}

// --- boxes

void RatingPrompt::ask() {
    const UserDataManager* user = UserDataManager::getInstance();
    // A known negative answer matches neither branch, so nothing is shown or logged.
    if (!user->hasUserGivenFeedbackAboutApp()) {
        askForFeedback();
        report(EventType::feedbackShow);
    } else if (user->hasUserGivenPositiveFeedbackAboutApp()) {
        askForRating();
        report(EventType::raterShow);
    }
}

void RatingPrompt::askForFeedback() {
    // Both factories take the same arguments, so only the choice between them depends on isBadge_.
    const auto create = isBadge_ ? AppFeedbackMessageBox::createBadge : AppFeedbackMessageBox::create;
    div* box = create(
        "rating_feedback_messagebox_message", [this] { onAcceptGoodApp(); }, [this] { onRejectGoodApp(); });
    present(box, "appFeedbackMessageBox");
}

void RatingPrompt::askForRating() {
    const auto create = isBadge_ ? AppRaterMessageBox::createBadge : AppRaterMessageBox::create;
    div* box = create(
        "rating_apprater_messagebox_message", [this] { onRateNow(); }, [this] { onRateLater(); });
    present(box, "apprater");
}

void RatingPrompt::thankForFeedback() {
    present(isBadge_ ? ContactFeedbackMessageBox::createBadge() : ContactFeedbackMessageBox::create(),
            "contactFeedbackMessageBox");
}

// --- answers

void RatingPrompt::onAcceptGoodApp() {
    // Stored before the next box appears, so the answer is kept even if that box is never
    // answered.
    store()->setKey(UserDataManager::DidUserLikeTheApp, "true");
    askForRating();
    report(EventType::feedbackAccept);
}

void RatingPrompt::onRejectGoodApp() {
    store()->setKey(UserDataManager::DidUserLikeTheApp, "false");
    thankForFeedback();
    report(EventType::feedbackReject);
}

void RatingPrompt::onRateNow() {
    Utilities::showRateusDialog();
    report(EventType::raterAccept);
    finish();
}

void RatingPrompt::onRateLater() {
    // Stored as text and read back by hasOptForRateNaver(). onRateNow() doesn't set it.
    store()->setKey(rateNeverKey, "true");
    report(EventType::raterReject);
    finish();
}

}  // namespace WhApp::Controls
