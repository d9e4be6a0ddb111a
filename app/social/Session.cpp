#include "social/Session.h"

#include "common/AppManager.h"
#include "engine/secrets.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"
#include "services/JsonDictionary.h"
#include "social/platform/SessionPlatform.h"
#include "storage/DataStore.h"

#include <ctime>

namespace WhApp::Social {

namespace {

constexpr std::string_view StateKey = "userSessionState";     // in the user store
constexpr std::string_view TokenKey = "facebookAccessToken";  // in the keyring
constexpr std::int64_t Second = 1000;

Ref<Session> activeSession;
Session::StatusCallback statusCallback;

void failToOpen() {
    const SessionError error{"There is no social network to log in to"};
    log(error.message);
    activeSession->updateState(Session::State::CLOSED_LOGIN_FAILED, activeSession->getPermissions(), &error);
}

}  // namespace

Session* Session::getActiveSession() {
    return activeSession;
}

Session* Session::getOpenSession() {
    return activeSession && activeSession->isOpened() ? activeSession.get() : nullptr;
}

void Session::initActiveSession(State state, const std::string& appId, const Texts& permissions,
                                const std::string& accessToken, std::int64_t expiry) {
    const auto session = Ref<Session>::adopt(new Session);
    session->init(state, appId.empty() ? config()->getFacebookAppId() : appId, permissions, accessToken, expiry);
    activeSession = session;
}

void Session::setStatusCallback(StatusCallback callback) {
    statusCallback = std::move(callback);
}

Session::Session() : backend_(AppManager::get()->getPlatformInterop()->createFacebookSessionObject()) {}

Session::~Session() = default;

void Session::init(State state, const std::string& appId, const Texts& permissions, const std::string& accessToken,
                   std::int64_t expiry) {
    logDetail("Session::init - permissions = [" + StringUtils::join(permissions, ",") + "]");
    state_ = state;
    appId_ = appId;
    permissions_ = permissions;
    accessToken_ = accessToken;
    expiry_ = expiry;
}

// --- asking the Java side

void Session::open(bool allowsLoginUi, const Texts& permissions, DefaultAudience audience, LoginBehavior behavior) {
    logDetail("WhLog::Session::open open session");
    if (backend_ && backend_->open(allowsLoginUi, permissions, audience, behavior)) return;
    if (this == activeSession) stage().post(failToOpen);  // later, as every answer
}

void Session::close() {
    if (!backend_ || !backend_->close()) updateState(State::CLOSED, permissions_, nullptr);
}

void Session::requestReadPermissions(const Texts& permissions) {
    if (backend_) backend_->requestReadPermissions(permissions);
}

void Session::requestPublishPermissions(const Texts& permissions) {
    if (backend_) backend_->requestPublishPermissions(permissions);
}

// --- what it reports

void Session::updateState(State state, const Texts& permissions, const SessionError* error) {
    const Ref<Session> hold = this;  // the callback may start another one
    state_ = state;
    permissions_ = permissions;
    if (isClosed()) accessToken_.clear();
    if (const StatusCallback heard = statusCallback) heard(this, error);
    if (isClosed())
        purgeStateFromDisk();
    else
        pushStateToDisk();
}

void Session::updateState(State state, const Texts& permissions, const SessionError* error,
                          const std::string& accessToken, std::int64_t expiry) {
    accessToken_ = accessToken;
    expiry_ = expiry;
    updateState(state, permissions, error);
}

std::string Session::getExpiryDate() const {
    const std::time_t seconds = expiry_ / Second;
    std::tm date{};
    gmtime_r(&seconds, &date);
    char text[40];
    return {text, std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S.000Z", &date)};
}

bool Session::hasPermission(std::string_view name) const {
    return std::ranges::find(permissions_, name) != permissions_.end();
}

// --- keeping

void Session::pullStateFromDisk() {
    const std::string text = AppManager::userSettings()->getKey(StateKey);
    if (text.empty()) return initActiveSession(State::CREATED, {}, {"public_profile", "email", "user_friends"});

    auto stored = JsonDictionary::deserilizeJsonStringPropertiesToMap(text);
    const Texts permissions = Utilities::convertStringToListString(stored["permissions"], ",");
    const std::int64_t expiry = std::strtoll(stored["expiryAt"].c_str(), nullptr, 10);
    const std::string inTheClear = stored["accessToken"];  // as earlier versions wrote it
    const std::string token = inTheClear.empty() ? secrets().get(TokenKey).value_or("") : inTheClear;
    // Without a keyring the token went with the last run.
    if (token.empty() || expiry / Second <= wallMilliseconds() / Second) {
        purgeStateFromDisk();
        return initActiveSession(State::CLOSED, {}, permissions);
    }
    initActiveSession(State::OPENED_TOKEN_UPDATED, {}, permissions, token, expiry);
    if (!inTheClear.empty()) activeSession->pushStateToDisk();
}

void Session::pushStateToDisk() const {
    if (accessToken_.empty())
        secrets().clear(TokenKey);
    else
        secrets().set(TokenKey, accessToken_);
    const std::map<std::string, std::string> stored = {{"expiryAt", Utilities::i64tos(expiry_)},
                                                       {"permissions", StringUtils::join(permissions_, ",")},
                                                       {"provider", "facebook"}};
    AppManager::userSettings()->setKey(StateKey, JsonDictionary::serilizeMapToJsonString(stored));
}

void Session::purgeStateFromDisk() {
    secrets().clear(TokenKey);
    AppManager::userSettings()->setKey(StateKey, "");
}

}  // namespace WhApp::Social
