#include "social/WebDialog.h"

#include "common/AppManager.h"
#include "platform/PlatformInteropBase.h"
#include "social/JsonUtils.h"
#include "social/platform/WebDialogPlatform.h"

namespace WhApp::Social {

namespace {

// They stand under "to[0]", "to[1]" and so on.
Texts recipientsIn(const ValueMap& result) {
    Texts recipients;
    while (true) {
        const auto found = result.find("to[" + std::to_string(recipients.size()) + "]");
        if (found == result.end()) return recipients;
        recipients.push_back(found->second.asString());
    }
}

}  // namespace

WebDialog::WebDialog(std::string dialog, ValueMap params, Callback callback)
    : dialog_(std::move(dialog)),
      params_(std::move(params)),
      callback_(std::move(callback)),
      backend_(AppManager::get()->getPlatformInterop()->createFacebookWebDialogObject()) {}

WebDialog::~WebDialog() = default;

WebDialog* WebDialog::create(std::string dialog, ValueMap params, Callback callback) {
    auto* made = new WebDialog(std::move(dialog), std::move(params), std::move(callback));
    made->autorelease();
    return made;
}

void WebDialog::show() {
    if (backend_ && backend_->show(this)) return;
    log("There is no social network to show the dialog " + dialog_);
    if (callback_) stage().post([callback = callback_] { callback(Outcome::Failed, {}); });
}

// --- a post

FeedDialogBuilder& FeedDialogBuilder::with(const std::string& key, const std::string& text) {
    params_[key] = text;
    return *this;
}

FeedDialogBuilder& FeedDialogBuilder::setCallback(Callback callback) {
    callback_ = std::move(callback);
    return *this;
}

WebDialog* FeedDialogBuilder::build() const {
    return WebDialog::create("feed", params_, [callback = callback_](int outcome, const ValueMap& result) {
        if (callback) callback(outcome, ValueGetter::getString(result, "post_id"));
    });
}

// --- a request

RequestDialogBuilder& RequestDialogBuilder::with(const std::string& key, const std::string& text) {
    params_[key] = text;
    return *this;
}

RequestDialogBuilder& RequestDialogBuilder::setType(int type) {
    data_["_t"] = type;
    return *this;
}

RequestDialogBuilder& RequestDialogBuilder::setData(const std::string& key, const std::string& text) {
    data_[key] = text;
    return *this;
}

RequestDialogBuilder& RequestDialogBuilder::setCallback(Callback callback) {
    callback_ = std::move(callback);
    return *this;
}

WebDialog* RequestDialogBuilder::build() const {
    ValueMap params = params_;
    params["data"] = JsonUtils::toJsonString(data_);
    return WebDialog::create("apprequests", params, [callback = callback_](int outcome, const ValueMap& result) {
        if (callback) callback(outcome, ValueGetter::getString(result, "request"), recipientsIn(result));
    });
}

}  // namespace WhApp::Social
