// Calls into the app's Java side. Without a Java VM every look-up fails and the neutral value holds; a
// pending Java exception is cleared.
#pragma once

#include <jni.h>

#include <map>
#include <string>
#include <string_view>
#include <type_traits>

namespace engine::java {

void setVm(JavaVM* vm);
JavaVM* vm();
JNIEnv* env();  // of the current thread, attached when need be; null without a VM

std::string toString(JNIEnv* env, jstring text);
jobject toHashMap(JNIEnv* env, const std::map<std::string, std::string>& map);

struct StaticMethod {
    JNIEnv* env = nullptr;
    jclass type = nullptr;
    jmethodID id = nullptr;
    explicit operator bool() const { return id != nullptr; }
};
StaticMethod findStatic(std::string_view classPath, std::string_view name, std::string_view signature);

// callStatic<std::string>("com/wrenhollow/common/Utilities", "getLocation", packName): builds the
// signature from the arguments' types. Knows void, bool, int, long long, float, double, std::string and
// std::map<std::string, std::string> (a java.util.HashMap, as an argument only).
template <class R = void, class... Args>
R callStatic(std::string_view classPath, std::string_view name, const Args&... args);

}  // namespace engine::java

#include "engine/java_call.h"  // the template's body
