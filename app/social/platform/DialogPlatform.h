// The social network's own share dialog, shown by the Java side.
#pragma once

#include "social/GraphObject.h"

namespace WhApp::Social {

class DialogPlatform {
public:
    // Called once, in a later step. The result holds "didCancel", "completionGesture" and "postId".
    using Callback = std::function<void(GraphObject* result, int outcome)>;

    static bool canPresent(const ShareDialogParams* params);
    static bool canPresent(const OpenGraphActionShareDialogParams* params);
    static void present(const ShareDialogParams* params, Callback callback);
    static void present(const OpenGraphActionShareDialogParams* params, Callback callback);
    static void onDialogComplete(std::int64_t requestCode, bool didCancel, const std::string& completionGesture,
                                 const std::string& postId, int outcome);
};

}  // namespace WhApp::Social
