// The social network's dialogs that run in a browser, and the builders that fill them:
//
//     FeedDialogBuilder().setLink(link).setCallback(posted).build()->show();
#pragma once

#include "social/Outcome.h"
#include "social/ValuePaths.h"

namespace WhApp::Social {

class WebDialogPlatform;

class WebDialog : public Object {
public:
    using Callback = std::function<void(int outcome, const ValueMap& result)>;

    explicit WebDialog(std::string dialog = {}, ValueMap params = {}, Callback callback = {});
    ~WebDialog() override;
    static WebDialog* create(std::string dialog, ValueMap params, Callback callback);

    const std::string& getDialog() const { return dialog_; }
    const ValueMap& getParams() const { return params_; }
    const Callback& getCallback() const { return callback_; }
    void setDialog(std::string dialog) { dialog_ = std::move(dialog); }
    void setParams(ValueMap params) { params_ = std::move(params); }
    void setCallback(Callback callback) { callback_ = std::move(callback); }

    void show();  // the callback runs once, in a later step; this object needn't be kept for that

private:
    std::string dialog_;  // its name at the network
    ValueMap params_;
    Callback callback_;
    std::unique_ptr<WebDialogPlatform> backend_;
};

// Posts a link.
class FeedDialogBuilder {
public:
    using Callback = std::function<void(int outcome, const std::string& postId)>;

    FeedDialogBuilder& setName(const std::string& name) { return with("name", name); }
    FeedDialogBuilder& setLink(const std::string& link) { return with("link", link); }
    FeedDialogBuilder& setCaption(const std::string& caption) { return with("caption", caption); }
    FeedDialogBuilder& setDescription(const std::string& description) { return with("description", description); }
    FeedDialogBuilder& setTo(const std::string& id) { return with("to", id); }  // otherwise the user's own feed
    FeedDialogBuilder& setCallback(Callback callback);
    WebDialog* build() const;

private:
    FeedDialogBuilder& with(const std::string& key, const std::string& text);
    ValueMap params_;
    Callback callback_;
};

// Sends other users a request through the app.
class RequestDialogBuilder {
public:
    using Callback = std::function<void(int outcome, const std::string& requestId, const Texts& recipients)>;

    RequestDialogBuilder& setMessage(const std::string& message) { return with("message", message); }
    RequestDialogBuilder& setTitle(const std::string& title) { return with("title", title); }
    RequestDialogBuilder& setTo(const std::string& id) { return with("to", id); }
    RequestDialogBuilder& setTo(const Texts& ids) { return with("to", StringUtils::join(ids, ",")); }
    RequestDialogBuilder& setActionType(const std::string& type) { return with("action_type", type); }
    RequestDialogBuilder& setObjectId(const std::string& id) { return with("object_id", id); }
    // These two travel with the request to the recipient's app.
    RequestDialogBuilder& setType(int type);
    RequestDialogBuilder& setData(const std::string& key, const std::string& text);
    RequestDialogBuilder& setCallback(Callback callback);
    WebDialog* build() const;

private:
    RequestDialogBuilder& with(const std::string& key, const std::string& text);
    ValueMap params_, data_;
    Callback callback_;
};

}  // namespace WhApp::Social
