// Signs in and out through the Java side, whose reports reach the active session on the main thread.
#pragma once

#include "social/Session.h"

namespace WhApp::Social {

class SessionPlatform {
public:
    virtual ~SessionPlatform() = default;
    static void nativeSessionStart();

    // Each answers whether a report will follow.
    virtual bool open(bool allowsLoginUi, const Texts& permissions, DefaultAudience audience, LoginBehavior behavior);
    virtual bool close();
    // The Java side chooses the permissions when it signs in, and offers no way to ask for more.
    virtual void requestReadPermissions(const Texts&) {}
    virtual void requestPublishPermissions(const Texts&) {}
};

}  // namespace WhApp::Social
