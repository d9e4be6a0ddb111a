/*
 * Signs the user in and out of the social network and answers questions about them. The session
 * holds the state of the connection and Facebook the fetched user and friends, while the manager
 * itself keeps the profile picture and the login attempt that is running. An asynchronous login
 * goes from loginAsync through login to the session, comes back as a status notification in
 * continueLogin, and finishes in endLogin. Being logged in takes both an open session and a
 * fetched user, so a session can be open while isLoggedIn is still false.
 */
#include "social/FacebookManager.h"

#include "common/AppManager.h"
#include "common/GlobalEventHub.h"
#include "platform/Instrumentation.h"
#include "social/Facebook.h"
#include "social/PhotoLoader.h"
#include "social/platform/SessionPlatform.h"

namespace WhApp::Social {

namespace {

using enum FacebookAccessStatus;

constexpr float ProfilePictureWidth = 128;
constexpr std::string_view Nobody = "zz";  // an id without a picture of its own

void traceLogin(std::string_view note) {
    logDetail("WhLog::FacebookManagerBase::loginAsync:" + std::string(note));
}

void traceStatusChange(const std::string& note) {
    traceLogin("cont[FacebookLoginStatusChangedNotification event fired: " + note + "]");
}

}  // namespace

bool FacebookManager::startSession() {
    SessionPlatform::nativeSessionStart();
    Session::start();
    Facebook::getInstance()->start();
    return true;
}

void FacebookManagerBase::registerEvents(Node* scene) {
    // Drops the earlier listeners first, so that registering again for another page doesn't make a
    // handler run twice for one event.
    unregisterEvents();
    on(FacebookLoginStatusChangedNotification, [this](void*) { onSessionStateChanged(); });
    on(FacebookUserDetailDidFetchNotification, [this](void*) { onUserDetailFetched(); });
    on(FacebookFriendsDidFetchNotification, [this](void*) { onFriendsFetched(); });
    on(PhotoLoaderLoadedNotification, [this](void*) { onPhotoDownloaded(); });
    scene->add(this);
}

void FacebookManagerBase::unregisterEvents() {
    removeListeners();
}

// --- signing in and out

void FacebookManagerBase::login() {
    logDetail("WhLog::FacebookManagerBase::login");
    Facebook::getInstance();  // hears how it ends
    // A session that is open but has no fetched user doesn't count as logged in, so this goes on
    // to open it again.
    if (isLoggedIn()) return logDetail("WhLog::FacebookManagerBase::login already logged in");
    Session* session = Session::getActiveSession();
    if (!session) return log("There is no social network to log in to");
    session->open(true, {"user_friends", "email", "public_profile"}, DefaultAudience::Usual, LoginBehavior::Usual);
}

Promise* FacebookManagerBase::loginAsync(LoginCallback callback) {
    traceLogin("start");
    // login_ marks the running attempt. A second caller hears LoginRequestAlreadyPending before
    // this returns null, and the first attempt goes on untouched.
    if (login_) {
        if (callback) callback(LoginRequestAlreadyPending);
        traceLogin("end[LoginRequestAlreadyPending]");
        return nullptr;
    }
    AppManager::get()->getInstMgr()->logEvent(EventType::facebookLoginInit);
    Promise* promise = Promise::create();
    login_ = promise;
    loginCallback_ = std::move(callback);
    const Ref<FacebookManagerBase> self = this;
    if (isLoggedIn() || !Session::getActiveSession()) {  // no change of state will come
        // Ended in a later step, so that the caller already has the promise and can still cancel
        // it. The held reference keeps the manager alive until then.
        stage().post([self] { self->endLogin(self->isLoggedIn()); });
    } else {
        traceLogin("cont[Waiting for FacebookLoginStatusChangedNotification]");
        // Not the node's own listener: the attempt outlasts the page.
        loginListener_ =
            events().on(FacebookLoginStatusChangedNotification, 1, [self](void*) { self->continueLogin(); });
    }
    // Comes after the listener is in place, or a change of state sent while the session opens
    // would be missed. When already logged in, or without a session, it only logs.
    login();
    return promise;
}

void FacebookManagerBase::continueLogin() {
    const Session* session = Session::getActiveSession();
    if (session->getState() == Session::State::OPENING) return traceStatusChange("OPENING, ignore notification");
    // The outcome of opening is settled now. Later changes of state must not come in here again,
    // because endLogin needs a promise that hasn't been taken yet.
    std::exchange(loginListener_, nullptr)->remove();
    if (!session->isOpened()) {
        traceStatusChange("LoginFailed, Session is not opened");
        return endLogin(false);
    }
    traceStatusChange("LoginSuccess, FetchUserDetails");
    // An open session isn't enough: without the user's details the attempt counts as failed,
    // though the session stays open.
    Facebook::getInstance()->fetchUserDetails([self = Ref<FacebookManagerBase>(this)](int, const GraphUser* user) {
        traceLogin(user ? "end[fetchUserDetails SUCCESS, login completed successfully]"
                        : "cont[fetchUserDetails FAILED, login incomplete]");
        self->endLogin(user != nullptr);
    });
}

void FacebookManagerBase::endLogin(bool succeeded) {
    // Taken first: the callback may try again.
    const Ref<Promise> promise = std::exchange(login_, nullptr);
    const LoginCallback callback = std::exchange(loginCallback_, {});
    // A cancelled attempt is not marked as done and its callback stays silent, but the event (0 or
    // -1) and the log entry below still go out.
    if (!promise->isCancelled()) {
        promise->setState(PromiseState::Done);
        if (callback) callback(succeeded ? LoginSuccess : LoginFailed);
    }
    GlobalEventHub::getInstance()->executeEvent(GlobalEvent::FacebookLoginCompleted, succeeded ? 0 : -1);
    AppManager::get()->getInstMgr()->logEvent(succeeded ? EventType::facebookLoginComplete
                                                        : EventType::facebookLoginFailed);
}

// Also when the user's details never came: there is a token to forget.
void FacebookManagerBase::logout() {
    if (Session* session = Session::getOpenSession()) session->close();
}

void FacebookManagerBase::deauthorize() {
    if (!Session::getOpenSession()) return;
    // The session is closed whatever the answer was, since both arguments are ignored.
    Request::requestForDelete("me/permissions", [](int, bool) { Session::getActiveSession()->close(); })->execute();
}

void FacebookManagerBase::requestPublish() {
    const std::string permission = "publish_actions";
    Session* session = Session::getOpenSession();
    if (session && !session->hasPermission(permission)) session->requestPublishPermissions({permission});
}

void FacebookManagerBase::updateSessionState(Session::State state, const Texts& permissions,
                                             const SessionError* error) {
    if (Session* session = Session::getActiveSession()) session->updateState(state, permissions, error);
}

void FacebookManagerBase::updateSessionState(Session::State state, const Texts& permissions, const SessionError* error,
                                             const std::string& accessToken, std::int64_t expiry) {
    Session* session = Session::getActiveSession();
    if (session) session->updateState(state, permissions, error, accessToken, expiry);
}

// --- the user

GraphUser* FacebookManagerBase::getUserInfo() const {
    // A user stored earlier is hidden once no session is open. isLoggedIn, getUserId and
    // getUserName all rest on this check.
    return Session::getOpenSession() ? Facebook::getInstance()->getUser() : nullptr;
}

std::string FacebookManagerBase::getUserId() const {
    const GraphUser* user = getUserInfo();
    return user ? user->getString(GraphUser::ID) : "";
}

std::string FacebookManagerBase::getUserName() const {
    const GraphUser* user = getUserInfo();
    return user ? user->getString(GraphUser::NAME) : "";
}

GraphList<GraphUser> FacebookManagerBase::getFriends() const {
    return Facebook::getInstance()->getFriends();
}

void FacebookManagerBase::fetchUserDetail(std::function<void(FacebookAccessStatus, GraphUser*)> callback) {
    if (!callback) callback = [](FacebookAccessStatus, GraphUser*) {};
    if (!Session::getOpenSession()) return callback(NotLoggedIn, nullptr);
    if (GraphUser* stored = getUserInfo()) return callback(UserDetailFetched, stored);
    Facebook::getInstance()->fetchUserDetails(
        [callback](int, GraphUser* user) { callback(user ? UserDetailFetched : RequestFailed, user); });
}

void FacebookManagerBase::fetchFriends(
    std::function<void(FacebookAccessStatus, const GraphList<GraphUser>&)> callback) {
    if (!callback) callback = [](FacebookAccessStatus, const GraphList<GraphUser>&) {};
    if (!Session::getOpenSession()) return callback(NotLoggedIn, {});
    Facebook::getInstance()->fetchFriends([callback](int outcome, const GraphList<GraphUser>& friends) {
        callback(outcome == Outcome::Done ? FriendsFetched : RequestFailed, friends);
    });
}

void FacebookManagerBase::fetchInvitableFriends() {
    if (Session::getOpenSession()) Request::create("me/invitable_friends")->execute();
}

void FacebookManagerBase::fetchPermissions() {
    if (Session::getOpenSession()) Request::create("me/permissions")->execute();
}

void FacebookManagerBase::onPhotoDownloaded() {
    if (!Session::getOpenSession()) return;
    // Runs after any user's download, as the event's data is ignored, and reloads the picture of
    // the signed-in user. While the session is open but the details are still missing, it asks for
    // Nobody, which gives the default picture unless a file of that name exists.
    Texture* texture = PhotoLoader::getInstance()->loadTexture(isLoggedIn() ? getUserId() : std::string(Nobody));
    if (!texture) return;
    profilePicture_ = Sprite::create(texture);
    // Brings any picture to the same width: one of 256 pixels gets the scale 0.5, one of 64 gets
    // 2.
    profilePicture_->setScale(ProfilePictureWidth / texture->size().width);
}

}  // namespace WhApp::Social
