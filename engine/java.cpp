/*
 * Holds the process's one VM pointer and wraps the JNI calls that need care. The pointer is set
 * when the VM loads this library or when the program starts a VM itself. After that `env` gives
 * each thread its environment, attaching the thread if needed, and the other helpers are handed
 * that environment. Failed look-ups clear their exception, since few JNI calls are allowed while
 * one is pending.
 */
#include "engine/java.h"

#include "engine/system.h"

#include <glib.h>

#include <atomic>
#include <clocale>
#include <filesystem>
#include <memory>

#include <dlfcn.h>
#include <cstdlib>

namespace engine::java {
namespace {

std::atomic<JavaVM*> theVm{nullptr};

// Lets go of the VM when the thread ends that `env` attached.
struct Attachment {
    // Set only by `env`, so a thread that the VM already knew is not detached here.
    bool attached = false;
    ~Attachment() {
        if (attached && vm()) vm()->DetachCurrentThread();
    }
};

void* openVmLibrary() {
    const char* home = std::getenv("JAVA_HOME");
    for (const std::string& folder : {std::string(home ? home : ""), std::string("/usr/lib/jvm/default-java")})
        if (void* library = dlopen((folder + "/lib/server/libjvm.so").c_str(), RTLD_NOW | RTLD_GLOBAL)) return library;
    return dlopen("libjvm.so", RTLD_NOW | RTLD_GLOBAL);
}

}  // namespace

// A second call keeps the running VM and ignores the class path. The calling thread comes out
// attached, so `env` finds it that way and won't detach it.
bool startVm(const std::string& classPath) {
    if (vm()) return true;
    void* library = openVmLibrary();
    if (!library) return false;
    const auto create = reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM"));
    if (!create) return false;
    std::string path = "-Djava.class.path=" + classPath;
    // `-Xrs` makes the VM use fewer of the system's signals, which leaves them to the program.
    JavaVMOption options[] = {{path.data(), nullptr}, {const_cast<char*>("-Xrs"), nullptr}};
    JavaVMInitArgs arguments{JNI_VERSION_1_6, 2, options, JNI_FALSE};
    JavaVM* started = nullptr;
    void* mainThread = nullptr;
    if (create(&started, &mainThread, &arguments) != JNI_OK) return false;
    setVm(started);
    return true;
}

void setVm(JavaVM* vm) {
    theVm = vm;
    std::setlocale(LC_NUMERIC, "C");  // its start has taken the user's, and some write 0.5 with a comma
}
JavaVM* vm() {
    return theVm;
}

JNIEnv* env() {
    if (!vm()) return nullptr;
    void* found = nullptr;
    if (vm()->GetEnv(&found, JNI_VERSION_1_6) == JNI_OK) return static_cast<JNIEnv*>(found);
    if (vm()->AttachCurrentThread(&found, nullptr) != JNI_OK) return nullptr;
    thread_local Attachment attachment;
    attachment.attached = true;
    return static_cast<JNIEnv*>(found);
}

// Java counts texts in 16-bit units.
std::string toString(JNIEnv* env, jstring text) {
    if (!text) return {};
    const jchar* units = env->GetStringChars(text, nullptr);
    if (!units) return {};
    // Null for broken UTF-16, such as half of a surrogate pair; the result is then empty.
    const std::unique_ptr<char, decltype(&g_free)> bytes(
        g_utf16_to_utf8(units, env->GetStringLength(text), nullptr, nullptr, nullptr), g_free);
    env->ReleaseStringChars(text, units);
    return bytes ? bytes.get() : "";
}

// Goes through UTF-16, since JNI's own form of UTF-8 writes emoji differently: four bytes here
// become two units. Broken bytes are replaced first, so the conversion doesn't fail on them.
jstring fromString(JNIEnv* env, std::string_view text) {
    const std::unique_ptr<char, decltype(&g_free)> valid(g_utf8_make_valid(text.data(), gssize(text.size())), g_free);
    glong length = 0;
    const std::unique_ptr<gunichar2, decltype(&g_free)> units(
        g_utf8_to_utf16(valid.get(), -1, nullptr, &length, nullptr), g_free);
    return env->NewString(units.get(), jsize(length));
}

jobject toHashMap(JNIEnv* env, const std::map<std::string, std::string>& map) {
    const jclass type = env->FindClass("java/util/HashMap");
    const jobject made = env->NewObject(type, env->GetMethodID(type, "<init>", "()V"));
    const jmethodID put = env->GetMethodID(type, "put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;");
    for (const auto& [key, value] : map) {
        const jstring javaKey = fromString(env, key), javaValue = fromString(env, value);
        const jobject earlier = env->CallObjectMethod(made, put, javaKey, javaValue);
        // Freed entry by entry, so that a large map doesn't fill up the table of local references.
        for (const jobject reference : {jobject(javaKey), jobject(javaValue), earlier}) env->DeleteLocalRef(reference);
    }
    return made;
}

bool clearException(JNIEnv* env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionDescribe();  // writes it to the error output, and clears it
    env->ExceptionClear();
    return true;
}

LocalFrame::LocalFrame() : env_(java::env()) {
    // A failure leaves an OutOfMemoryError pending. It is cleared, and the frame then acts as if
    // there were no VM and pops nothing.
    if (env_ && env_->PushLocalFrame(16) != JNI_OK) {
        env_->ExceptionClear();
        env_ = nullptr;
    }
}

LocalFrame::~LocalFrame() {
    if (env_) env_->PopLocalFrame(nullptr);
}

// The copy adds the closing zero that JNI needs and a view may lack.
jclass findClass(JNIEnv* env, std::string_view path) {
    const jclass found = env->FindClass(std::string(path).c_str());
    if (!found) env->ExceptionClear();
    return found;
}

jmethodID findStatic(JNIEnv* env, jclass type, std::string_view name, std::string_view signature) {
    const jmethodID found = env->GetStaticMethodID(type, std::string(name).c_str(), std::string(signature).c_str());
    if (!found) env->ExceptionClear();
    return found;
}

}  // namespace engine::java

// The VM calls this as it loads the library, and learns from the result which JNI version is
// needed.
extern "C" JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*) {
    engine::java::setVm(vm);
    return JNI_VERSION_1_6;
}
