#include "social/platform/Helper.h"

#include <mutex>

namespace WhApp::Social {

namespace {

const std::pair<jclass&, const char*> classes[] = {
    {Helper::jObjectClassID, "java/lang/Object"},
    {Helper::jBundleClassID, "android/os/Bundle"},
    {Helper::jSessionClassID, "com/wrenhollow/facebook/Session"},
    {Helper::jRequestClassID, "com/wrenhollow/facebook/Request"},
    {Helper::jWebDialogClassID, "com/wrenhollow/facebook/WebDialog"},
    {Helper::jStringClassID, "java/lang/String"},
    {Helper::jDialogClassID, "com/wrenhollow/facebook/Dialog"},
    {Helper::jTwitterClassID, "com/wrenhollow/twitter/Twitter"},
};

// All are static, but the bundle's.
const struct {
    jmethodID& id;
    jclass& type;
    const char* name;
    const char* signature;
} methods[] = {
    {Helper::jBundleConstructor, Helper::jBundleClassID, "<init>", "()V"},
    {Helper::jBundlePutStringMethodID, Helper::jBundleClassID, "putString", "(Ljava/lang/String;Ljava/lang/String;)V"},
    {Helper::jBundlePutBundleMethodID, Helper::jBundleClassID, "putBundle", "(Ljava/lang/String;Landroid/os/Bundle;)V"},
    {Helper::jBundlePutStringArrayMethodID, Helper::jBundleClassID, "putStringArray",
     "(Ljava/lang/String;[Ljava/lang/String;)V"},
    {Helper::jRequestRequestMethodID, Helper::jRequestClassID, "request", "(JLjava/lang/String;Landroid/os/Bundle;I)V"},
    {Helper::jWebDialogShowMethodID, Helper::jWebDialogClassID, "show", "(JLjava/lang/String;Landroid/os/Bundle;)V"},
    {Helper::jDialogCanPresentShareDialogMethodID, Helper::jDialogClassID, "canPresentShareDialog", "()Z"},
    {Helper::jDialogCanPresentShareActionDialogMethodID, Helper::jDialogClassID, "canPresentShareDialog", "()Z"},
    {Helper::jDialogPresentShareDialogMethodID, Helper::jDialogClassID, "presentShareDialog",
     "(JLandroid/os/Bundle;)V"},
    {Helper::jDialogPresentShareActionDialogMethodID, Helper::jDialogClassID, "presentShareOpenGraphActionDialog",
     "(JLandroid/os/Bundle;)V"},
    {Helper::jTwitterTweetMethodID, Helper::jTwitterClassID, "tweet", "(Ljava/lang/String;Ljava/lang/String;)V"},
};

bool lacks(JNIEnv* env, std::string_view name) {
    env->ExceptionClear();
    log("The Java side has no " + std::string(name));
    return false;
}

bool lookUp(JNIEnv* env) {
    for (const auto& [type, name] : classes) {
        if (type) continue;
        const jclass found = java::findClass(env, name);
        if (!found) return lacks(env, name);
        type = static_cast<jclass>(env->NewGlobalRef(found));
        env->DeleteLocalRef(found);
    }
    for (const auto& [id, type, name, signature] : methods) {
        id = type == Helper::jBundleClassID ? env->GetMethodID(type, name, signature)
                                            : env->GetStaticMethodID(type, name, signature);
        if (!id) return lacks(env, name);
    }
    return true;
}

template <class T>
bool is(const Value& value) {
    return std::holds_alternative<T>(value.data());
}

template <class List, class Convert>
jobjectArray arrayOf(JNIEnv* env, jclass type, const List& list, Convert convert) {
    const jobjectArray array = env->NewObjectArray(jsize(list.size()), type, nullptr);
    for (jsize index = 0; const auto& element : list) {
        const jobject converted = convert(env, element);
        env->SetObjectArrayElement(array, index++, converted);
        env->DeleteLocalRef(converted);
    }
    return array;
}

jobject objectOf(JNIEnv* env, const Value& value) {
    if (is<ValueList>(value)) return Helper::valueVector2jObjectArray(env, value.asList());
    if (is<ValueMap>(value)) return Helper::valueMap2jBundle(env, value.asMap());
    return Helper::string2jString(env, value.asString());
}

}  // namespace

bool Helper::initialize(JNIEnv* env) {
    static std::mutex mutex;
    static bool isComplete = false;
    const std::lock_guard lock(mutex);
    if (!isComplete) isComplete = lookUp(env);
    return isComplete;
}

Texts Helper::jStringArray2StringList(JNIEnv* env, jobjectArray array) {
    Texts texts;
    for (jsize index = 0; array && index < env->GetArrayLength(array); ++index) {
        const auto text = static_cast<jstring>(env->GetObjectArrayElement(array, index));
        texts.push_back(jString2String(env, text));
        env->DeleteLocalRef(text);
    }
    return texts;
}

Texts Helper::valueVector2StringList(const ValueList& list) {
    Texts texts;
    for (const Value& element : list) texts.push_back(element.asString());
    return texts;
}

jobjectArray Helper::stringList2jStringArray(JNIEnv* env, const Texts& texts) {
    return arrayOf(env, jStringClassID, texts, string2jString);
}

jobjectArray Helper::valueVector2jObjectArray(JNIEnv* env, const ValueList& list) {
    return arrayOf(env, jObjectClassID, list, objectOf);
}

jobject Helper::valueMap2jBundle(JNIEnv* env, const ValueMap& map) {
    const jobject bundle = env->NewObject(jBundleClassID, jBundleConstructor);
    const auto put = [&](jmethodID method, const std::string& key, jobject content) {
        const jstring name = string2jString(env, key);
        env->CallVoidMethod(bundle, method, name, content);
        java::clearException(env);
        env->DeleteLocalRef(name);
        env->DeleteLocalRef(content);
    };
    for (const auto& [key, value] : map) {
        if (is<ValueList>(value))
            put(jBundlePutStringArrayMethodID, key,
                stringList2jStringArray(env, valueVector2StringList(value.asList())));
        else
            put(is<ValueMap>(value) ? jBundlePutBundleMethodID : jBundlePutStringMethodID, key, objectOf(env, value));
    }
    return bundle;
}

}  // namespace WhApp::Social

extern "C" JNIEXPORT void Java_com_wrenhollow_facebook_Helper_nativeInit(JNIEnv* env, jclass) {
    WhApp::Social::Helper::initialize(env);
}
