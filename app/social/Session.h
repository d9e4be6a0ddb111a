// The app's connection to the social network. The Java side signs in and reports each change; the session
// keeps it over restarts: the token in the keyring, the rest in the user store.
#pragma once

#include "social/ValuePaths.h"

namespace WhApp::Social {

class SessionPlatform;

// The numbers are the Java side's.
enum class DefaultAudience { Usual = 3 };
enum class LoginBehavior { Usual = 0, Silent = 3 };

struct SessionError {
    std::string message;
};

class Session : public Object {
public:
    enum class State {
        CREATED = 1,               // no token yet
        CREATED_TOKEN_LOADED = 2,  // can be opened without asking the user
        OPENING = 3,
        OPENED = 4,
        OPENED_TOKEN_UPDATED = 5,
        CLOSED_LOGIN_FAILED = 6,
        CLOSED = 7,
    };
    using StatusCallback = std::function<void(Session*, const SessionError*)>;

    // --- the active session
    static void start() { pullStateFromDisk(); }
    static Session* getActiveSession();  // null before the start
    static Session* getOpenSession();    // null unless it is open
    // Without an app id, the configured one holds. The expiry is in milliseconds of the wall clock.
    static void initActiveSession(State state, const std::string& appId, const Texts& permissions,
                                  const std::string& accessToken = {}, std::int64_t expiry = 0);
    static void setStatusCallback(StatusCallback callback);  // hears this session and all later ones

    Session();
    ~Session() override;
    void init(State state, const std::string& appId, const Texts& permissions, const std::string& accessToken = {},
              std::int64_t expiry = 0);

    // --- asking the Java side. Without one, opening fails and closing succeeds.
    void open(bool allowsLoginUi, const Texts& permissions, DefaultAudience audience, LoginBehavior behavior);
    void close();
    void requestReadPermissions(const Texts& permissions);
    void requestPublishPermissions(const Texts& permissions);

    // --- what it reports
    void updateState(State state, const Texts& permissions, const SessionError* error);
    void updateState(State state, const Texts& permissions, const SessionError* error, const std::string& accessToken,
                     std::int64_t expiry);

    State getState() const { return state_; }
    bool isOpened() const { return state_ == State::OPENED || state_ == State::OPENED_TOKEN_UPDATED; }
    bool isClosed() const { return state_ == State::CLOSED_LOGIN_FAILED || state_ == State::CLOSED; }
    const std::string& getAppId() const { return appId_; }
    std::string getAccessToken() const { return accessToken_; }
    std::string getExpiryDate() const;  // "2023-11-14T22:13:20.000Z"
    const Texts& getPermissions() const { return permissions_; }
    bool hasPermission(std::string_view name) const;

    // --- keeping
    static void pullStateFromDisk();
    void pushStateToDisk() const;
    static void purgeStateFromDisk();

private:
    std::unique_ptr<SessionPlatform> backend_;
    State state_{};
    std::string appId_, accessToken_;
    Texts permissions_;
    std::int64_t expiry_ = 0;
};

}  // namespace WhApp::Social
