// The app's way to the social network: signing in and out, the user and their friends, and sharing. Who calls it has
// asked for a grown-up first. Every callback runs once at most, and may be empty.
//
// Sharing works as it is. For the rest, the app hands the manager to `AppManager::setFacebookManagerInstance`
// before it launches.
#pragma once

#include "common/Promise.h"
#include "common/Singleton.h"
#include "social/GraphObject.h"
#include "social/Session.h"

namespace WhApp::Social {

enum class FacebookAccessStatus {
    NotLoggedIn,
    RequestFailed,
    UserDetailFetched,
    FriendsFetched,
    LoginSuccess,
    LoginFailed,
    LoginRequestAlreadyPending,
};

// A node, so that it hears events along with the page that is shown.
class FacebookManagerBase : public Node {
public:
    using LoginCallback = std::function<void(FacebookAccessStatus)>;

    virtual bool startSession() { return true; }
    void registerEvents(Node* scene);  // moves there
    void unregisterEvents();
    virtual void updateUI() {}  // this one shows nothing

    // --- signing in and out
    void login();
    // Null when an attempt is running already. Cancelling silences only the callback: the attempt still ends with
    // GlobalEvent::FacebookLoginCompleted.
    Promise* loginAsync(LoginCallback callback);
    void logout();
    void deauthorize();  // takes back all that the user allowed the app, and signs out
    void requestPublish();
    void updateSessionState(Session::State state, const Texts& permissions, const SessionError* error);
    void updateSessionState(Session::State state, const Texts& permissions, const SessionError* error,
                            const std::string& accessToken, std::int64_t expiry);

    // --- the user: null or empty unless somebody is signed in
    bool isLoggedIn() const { return getUserInfo() != nullptr; }
    GraphUser* getUserInfo() const;
    std::string getUserId() const;
    std::string getUserName() const;
    Sprite* getProfilePicture() const { return profilePicture_; }  // since a photo was downloaded
    GraphList<GraphUser> getFriends() const;
    void fetchUserDetail(std::function<void(FacebookAccessStatus, GraphUser*)> callback);  // at once when it is stored
    void fetchFriends(std::function<void(FacebookAccessStatus, const GraphList<GraphUser>&)> callback);
    void fetchInvitableFriends();
    void fetchPermissions();

    // --- sharing, in the network's own dialog or else in its web dialog; nobody needs to be signed in.
    // The first two end with GlobalEvent::FacebookShareCompleted.
    void shareLink(const std::string& appId, const std::string& link);
    // Null when one is running already.
    virtual Promise* shareAsync(const std::string& appId, const std::string& link,
                                std::function<void(bool shared)> callback);
    void shareStatus();     // an empty post
    void shareOpenGraph();  // only in the network's own dialog

protected:
    // For a manager that shows something: it hears these while it is on the page that is shown.
    virtual void onSessionStateChanged() {}
    virtual void onUserDetailFetched() {}
    virtual void onFriendsFetched() {}

private:
    void onPhotoDownloaded();
    void continueLogin();
    void endLogin(bool succeeded);

    Ref<Sprite> profilePicture_;
    Ref<Promise> login_;  // of the attempt that is running
    LoginCallback loginCallback_;
    Ref<Listener> loginListener_;
    bool isSharePending_ = false;
};

class FacebookManager : public FacebookManagerBase, public Singleton<FacebookManager> {
public:
    bool startSession() override;
};

}  // namespace WhApp::Social
