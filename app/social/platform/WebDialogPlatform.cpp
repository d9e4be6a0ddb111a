/*
 * Shows a web dialog through Java and brings its one answer back to the dialog's callback. `show`
 * files the callback under a new code and passes the code to Java, which returns it with the
 * outcome; `onDialogComplete` then finds the callback by that code on the stage.
 */
#include "social/platform/WebDialogPlatform.h"

#include "social/JsonUtils.h"
#include "social/WebDialog.h"
#include "social/platform/Helper.h"
#include "social/platform/OpenDialogs.h"

namespace WhApp::Social {

namespace {

// Has no lock, so it must be used from one thread; that is why answers are posted instead of being
// handled where they arrive.
OpenDialogs<WebDialog::Callback> openDialogs;

}  // namespace

bool WebDialogPlatform::show(WebDialog* dialog) {
    const java::LocalFrame env;
    if (!env || !Helper::initialize(env.get())) return false;
    const std::int64_t code = openDialogs.add(dialog->getCallback());
    env->CallStaticVoidMethod(Helper::jWebDialogClassID, Helper::jWebDialogShowMethodID, jlong(code),
                              Helper::string2jString(env.get(), dialog->getDialog()),
                              Helper::valueMap2jBundle(env.get(), dialog->getParams()));
    // An exception becomes an ordinary failed answer. It is posted, so the callback doesn't run
    // inside `show`, and the promise made by returning true still holds.
    if (java::clearException(env.get()))
        stage().post([code] { onDialogComplete(code, Outcome::Failed, "it can't be shown", ""); });
    return true;
}

void WebDialogPlatform::onDialogComplete(std::int64_t requestCode, int outcome, const std::string& error,
                                         const std::string& resultJson) {
    if (!error.empty()) log("A dialog of the social network failed: " + error);
    ValueMap result;
    // Unreadable JSON turns `Done` into `Failed`; any other outcome stays as it was reported.
    if (!JsonUtils::parse(resultJson, result) && outcome == Outcome::Done) outcome = Outcome::Failed;
    openDialogs.complete(requestCode, outcome, result);
}

// Called on a thread of the Java side's, for every kind of web dialog.
extern "C" JNIEXPORT void Java_com_wrenhollow_facebook_WebDialog_nativeCompleteAppRequest(JNIEnv* env, jclass,
                                                                                          jlong code, jint outcome,
                                                                                          jstring error,
                                                                                          jstring resultJson) {
    // Both strings are converted before posting, as their Java references end with this call.
    stage().post(std::bind_front(WebDialogPlatform::onDialogComplete, code, outcome, Helper::jString2String(env, error),
                                 Helper::jString2String(env, resultJson)));
}

}  // namespace WhApp::Social
