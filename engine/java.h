// Calls into the app's Java side. Without a Java VM every look-up fails and the neutral value holds; a
// Java exception is logged and cleared.
#pragma once

#include <jni.h>

#include <map>
#include <string>
#include <string_view>

namespace engine::java {

// On a phone the system loads this library into its VM. On a desktop the program can start one, if a
// Java is installed: nothing is linked to it. False when there is none. The VM finds this library's own
// functions for the classes' native methods once such a class has loaded the library.
bool startVm(const std::string& classPath);
void setVm(JavaVM* vm);
JavaVM* vm();
JNIEnv* env();  // of the current thread, attached until it ends; null without a VM

std::string toString(JNIEnv* env, jstring text);
jstring fromString(JNIEnv* env, std::string_view text);
jobject toHashMap(JNIEnv* env, const std::map<std::string, std::string>& map);
bool clearException(JNIEnv* env);  // whether the last call threw

// Frees the references that are made while it lives. False without a VM.
class LocalFrame {
public:
    LocalFrame();
    LocalFrame(const LocalFrame&) = delete;
    LocalFrame& operator=(const LocalFrame&) = delete;
    ~LocalFrame();
    explicit operator bool() const { return env_ != nullptr; }
    JNIEnv* operator->() const { return env_; }
    JNIEnv* get() const { return env_; }

private:
    JNIEnv* env_;
};

jclass findClass(JNIEnv* env, std::string_view path);  // null when there is none
jmethodID findStatic(JNIEnv* env, jclass type, std::string_view name, std::string_view signature);

// callStatic<std::string>("com/wrenhollow/android/common/Utilities", "getPackLocation", packName) builds
// the signature from the types. Knows bool, int, long long, float, double, texts, and as an argument
// std::map<std::string, std::string> (a java.util.HashMap). For a method without result (`void`) it
// answers whether the method was there.
template <class R = void, class... Args>
auto callStatic(std::string_view classPath, std::string_view name, const Args&... args);
template <class R = void, class... Args>
auto callStatic(jclass type, std::string_view name, const Args&... args);

}  // namespace engine::java

#include "engine/java_call.h"  // the template's body
