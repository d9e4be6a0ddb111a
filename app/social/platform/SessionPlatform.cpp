/*
 * Carries sign-in calls to the Java session and its reports back to the active session. `open` and
 * `close` only start something; the outcome comes later through the two native functions at the
 * end, on a Java thread. These copy the arguments into a `Report` and post it to the stage, where
 * `beginSession` sets up the session for `nativeInit` and `changeSession` updates it for later
 * changes.
 */
#include "social/platform/SessionPlatform.h"

#include "platform/UIInterop.h"
#include "social/Facebook.h"
#include "social/platform/Helper.h"

namespace WhApp::Social {

namespace {

constexpr std::string_view JavaSession = "com/wrenhollow/facebook/Session";

// What the Java side says of its session.
struct Report {
    // Copies everything into C++ values while the Java call is still running. The `jstring` and
    // `jobjectArray` arguments are local references, valid only on that thread and until the
    // native function returns, whereas the posted work runs later.
    Report(JNIEnv* env, jint state, jobjectArray permissions, jstring token, jlong expiry)
        : state(Session::State(state)),
          permissions(Helper::jStringArray2StringList(env, permissions)),
          token(Helper::jString2String(env, token)),
          expiry(expiry) {}

    Session::State state;
    Texts permissions;
    std::string token;
    std::int64_t expiry;
};

void beginSession(const std::string& appId, const Report& report) {
    // This arrives after the stored session was read. A Java side that has none open, as without a network, doesn't
    // sign the user out.
    if (report.state < Session::State::OPENED && Session::getOpenSession()) return;
    Session::initActiveSession(report.state, appId, report.permissions, report.token, report.expiry);
    Facebook::getInstance()->start();
}

void changeSession(const Report& report) {
    logDetail("Java_com_wrenhollow_facebook_Session_nativeUpdateState current start is [" +
              std::to_string(int(report.state)) + "]");
    Session* session = Session::getActiveSession();
    if (!session) return;
    // Reported for exactly `OPENED`, not for the states beyond it, and before the session itself
    // takes over the new state and token.
    if (report.state == Session::State::OPENED) UIInterop::getInstance()->onFacebookConnectSuccess(report.token);
    session->updateState(report.state, report.permissions, nullptr, report.token, report.expiry);
}

}  // namespace

void SessionPlatform::nativeSessionStart() {
    java::callStatic(JavaSession, "start");
}

// The answer is the Java side's own. The permissions are left unnamed because they aren't passed
// on.
bool SessionPlatform::open(bool allowsLoginUi, const Texts&, DefaultAudience audience, LoginBehavior behavior) {
    logDetail("SessionPlatform::open open session");
    return java::callStatic(JavaSession, "open", allowsLoginUi, int(audience), int(behavior));
}

bool SessionPlatform::close() {
    return java::callStatic(JavaSession, "close");
}

// --- what the Java side calls on a thread of its own ------------------------------------------------

extern "C" JNIEXPORT void Java_com_wrenhollow_facebook_Session_nativeInit(JNIEnv* env, jclass, jint state,
                                                                          jstring appId, jobjectArray permissions,
                                                                          jstring token, jlong expiry) {
    // Prepares the lookups that other calls need. The conversions below work without them, so the
    // answer isn't checked here.
    Helper::initialize(env);
    const Report report(env, state, permissions, token, expiry);
    // `appId` is converted in the capture, thus still on the Java thread; inside the body its
    // reference would already be invalid.
    stage().post([id = Helper::jString2String(env, appId), report] { beginSession(id, report); });
}

extern "C" JNIEXPORT void Java_com_wrenhollow_facebook_Session_nativeUpdateState(JNIEnv* env, jclass, jint state,
                                                                                 jobjectArray permissions,
                                                                                 jstring token, jlong expiry) {
    stage().post([report = Report(env, state, permissions, token, expiry)] { changeSession(report); });
}

}  // namespace WhApp::Social
