/*
 * Shares links, an empty post or a sample Open Graph action, in the network's own dialog where
 * that can be presented. Links and the empty post fall back to the web dialog. shareLink and
 * shareAsync both go through showShareDialog and end in announceShare, which tells the rest of the
 * app; the other two pass no callback, so their outcome isn't announced.
 */
#include "social/FacebookManager.h"

#include "common/GlobalEventHub.h"
#include "platform/UIInterop.h"
#include "social/Dialog.h"
#include "social/WebDialog.h"

namespace WhApp::Social {

namespace {

void traceShare(std::string_view note) {
    logDetail("WhLog::FacebookManagerBase::shareAsync:" + std::string(note));
}

// True when it is the network's own dialog, false for the web dialog.
bool showShareDialog(const std::string& link, std::function<void(int outcome)> ended) {
    ShareDialogParams* params = ShareDialogParams::create();
    params->set("link", link);
    if (Dialog::canPresent(params)) {
        logDetail("shareLinkLog Dialog::[can present]");
        // Either dialog hands its outcome to the same function, so callers needn't know which one
        // was shown.
        Dialog::present(params, [ended](const GraphObject* result, int outcome) {
            logDetail("shareLinkLog Share link dialog callback: result = " + result->getValue().description() +
                      "\nerror = " + std::to_string(outcome));
            ended(outcome);
        });
        return true;
    }
    logDetail("shareLinkLog Dialog::[can not present]");
    logDetail("shareLinkLog Cannot show share dialog, fallback to webview");
    const auto posted = [ended](int outcome, const std::string& postId) {
        logDetail("shareLinkLog Share link web dialog result: error = " + std::to_string(outcome) +
                  ", rid = " + postId);
        ended(outcome);
    };
    FeedDialogBuilder().setLink(link).setCallback(posted).build()->show();
    return false;
}

// Everything but Done goes to the error side as text, so a web dialog closed without posting
// arrives there as "2".
void announceShare(int outcome) {
    GlobalEventHub::getInstance()->executeEvent(GlobalEvent::FacebookShareCompleted, outcome);
    if (outcome == Outcome::Done)
        UIInterop::getInstance()->onFacebookShareSuccess({});
    else
        UIInterop::getInstance()->onFacebookShareError(std::to_string(outcome));
}

}  // namespace

void FacebookManagerBase::shareLink(const std::string&, const std::string& link) {
    showShareDialog(link, announceShare);
}

Promise* FacebookManagerBase::shareAsync(const std::string&, const std::string& link,
                                         std::function<void(bool)> callback) {
    traceShare("start");
    // Only shareAsync looks at this flag, so a shareLink may run beside it. The refused caller
    // hears false, and no completion event is sent for it.
    if (isSharePending_) {
        if (callback) callback(false);
        traceShare("end[ShareRequestAlreadyPending]");
        return nullptr;
    }
    isSharePending_ = true;
    const Ref<Promise> promise = Promise::create();
    const auto ended = [self = Ref<FacebookManagerBase>(this), promise, callback](int outcome) {
        self->isSharePending_ = false;  // first: the callback may try again
        // Cancelling silences the callback and leaves the promise's state alone, but the outcome
        // is still announced below.
        if (!promise->isCancelled()) {
            promise->setState(PromiseState::Done);
            if (callback) callback(outcome == Outcome::Done);
        }
        announceShare(outcome);
    };
    // The dialog is shown while the argument is worked out, so this trace is written after it, and
    // also after the outcome if that comes at once.
    traceShare(showShareDialog(link, ended) ? "canPresentDialog" : "showWebView");
    return promise;
}

void FacebookManagerBase::shareStatus() {
    const ShareDialogParams* params = ShareDialogParams::create();
    if (Dialog::canPresent(params))
        Dialog::present(params, {});
    else
        FeedDialogBuilder().build()->show();
}

void FacebookManagerBase::shareOpenGraph() {
    GraphObject* fish = GraphObject::createForPost();
    fish->set("type", "screwfb:fish");
    fish->set("title", "Selfish");
    fish->set("description", "The biggest fish in the sea!!!");
    OpenGraphAction* action = OpenGraphAction::create();
    // The object travels inside the action under the key "fish", and previewPropertyName below has
    // to name that same key.
    action->set("fish", fish->getValue());

    OpenGraphActionShareDialogParams* params = OpenGraphActionShareDialogParams::create();
    params->set("actionType", "screwfb:catch");
    params->set("previewPropertyName", "fish");
    // Takes a copy, so the action must be complete by now.
    params->setAction(action);
    if (Dialog::canPresent(params)) Dialog::present(params, {});
}

}  // namespace WhApp::Social
