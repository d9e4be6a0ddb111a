// Hands web dialogs to the Java side, and their results back on the main thread.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Social {

class WebDialog;

class WebDialogPlatform {
public:
    bool show(WebDialog* dialog);  // whether a result will follow
    static void onDialogComplete(std::int64_t requestCode, int outcome, const std::string& error,
                                 const std::string& resultJson);
};

}  // namespace WhApp::Social
