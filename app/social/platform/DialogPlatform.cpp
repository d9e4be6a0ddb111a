#include "social/platform/DialogPlatform.h"

#include "social/JsonUtils.h"
#include "social/Outcome.h"
#include "social/platform/Helper.h"
#include "social/platform/OpenDialogs.h"

namespace WhApp::Social {

namespace {

OpenDialogs<DialogPlatform::Callback> openDialogs;

// The methods are given by reference: they may not have been looked up yet.
bool ask(const jmethodID& method) {
    const java::LocalFrame env;
    if (!env || !Helper::initialize(env.get())) return false;
    const bool answer = env->CallStaticBooleanMethod(Helper::jDialogClassID, method);
    return !java::clearException(env.get()) && answer;
}

void show(const jmethodID& method, const Value& params, DialogPlatform::Callback callback) {
    const std::int64_t code = openDialogs.add(std::move(callback));
    if (const java::LocalFrame env; env && Helper::initialize(env.get())) {
        env->CallStaticVoidMethod(Helper::jDialogClassID, method, jlong(code),
                                  Helper::valueMap2jBundle(env.get(), params.asMap()));
        if (!java::clearException(env.get())) return;
    }
    log("There is no social network to show a share dialog");
    stage().post([code] { DialogPlatform::onDialogComplete(code, false, "", "", Outcome::Failed); });
}

}  // namespace

bool DialogPlatform::canPresent(const ShareDialogParams*) {
    return ask(Helper::jDialogCanPresentShareDialogMethodID);
}

bool DialogPlatform::canPresent(const OpenGraphActionShareDialogParams*) {
    return ask(Helper::jDialogCanPresentShareActionDialogMethodID);
}

void DialogPlatform::present(const ShareDialogParams* params, Callback callback) {
    show(Helper::jDialogPresentShareDialogMethodID, params->getValue(), std::move(callback));
}

void DialogPlatform::present(const OpenGraphActionShareDialogParams* params, Callback callback) {
    Value sent = params->getValue();
    if (params->hasProperty("action")) ValueSetter::set(sent, "action", JsonUtils::toJsonString(params->get("action")));
    show(Helper::jDialogPresentShareActionDialogMethodID, sent, std::move(callback));
}

void DialogPlatform::onDialogComplete(std::int64_t requestCode, bool didCancel, const std::string& completionGesture,
                                      const std::string& postId, int outcome) {
    const ValueMap result = {{"didCancel", didCancel}, {"completionGesture", completionGesture}, {"postId", postId}};
    // To the Java side a cancelled dialog is no error, but nothing was shared.
    if (didCancel && outcome == Outcome::Done) outcome = Outcome::Cancelled;
    openDialogs.complete(requestCode, GraphObject::of(result), outcome);
}

// Called on a thread of the Java side's.
extern "C" JNIEXPORT void Java_com_wrenhollow_facebook_Dialog_nativeCompleteDialog(JNIEnv* env, jclass, jlong code,
                                                                                   jboolean didCancel, jstring gesture,
                                                                                   jstring postId, jint outcome) {
    stage().post(std::bind_front(DialogPlatform::onDialogComplete, code, didCancel != JNI_FALSE,
                                 Helper::jString2String(env, gesture), Helper::jString2String(env, postId), outcome));
}

}  // namespace WhApp::Social
