// The Java classes and methods of the social layer, and values in their Java forms. What is made here is a local
// reference of the caller's.
#pragma once

#include "engine/java.h"
#include "social/ValuePaths.h"

namespace WhApp::Social {

class Helper {
public:
    // Looks everything up, once, from any thread. False, and a log line, when the Java side lacks something.
    static bool initialize(JNIEnv* env);

    static jstring string2jString(JNIEnv* env, std::string_view text) { return java::fromString(env, text); }
    static std::string jString2String(JNIEnv* env, jstring text) { return java::toString(env, text); }
    static Texts jStringArray2StringList(JNIEnv* env, jobjectArray array);
    static Texts valueVector2StringList(const ValueList& list);
    // These three need `initialize`.
    static jobjectArray stringList2jStringArray(JNIEnv* env, const Texts& texts);
    static jobject valueMap2jBundle(JNIEnv* env, const ValueMap& map);  // of bundles, arrays of texts, and texts
    static jobjectArray valueVector2jObjectArray(JNIEnv* env, const ValueList& list);

    static inline jclass jObjectClassID, jStringClassID, jBundleClassID;
    static inline jclass jSessionClassID, jRequestClassID, jWebDialogClassID, jDialogClassID, jTwitterClassID;
    static inline jmethodID jBundleConstructor, jBundlePutStringMethodID, jBundlePutBundleMethodID,
        jBundlePutStringArrayMethodID;
    static inline jmethodID jRequestRequestMethodID, jWebDialogShowMethodID, jTwitterTweetMethodID;
    static inline jmethodID jDialogCanPresentShareDialogMethodID, jDialogCanPresentShareActionDialogMethodID,
        jDialogPresentShareDialogMethodID, jDialogPresentShareActionDialogMethodID;
};

}  // namespace WhApp::Social
