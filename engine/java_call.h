// Included by java.h.
#pragma once

#include "engine/java.h"

#include <type_traits>

namespace engine::java {

// Writes a type the way JNI signatures do: a `void` call with an int and a bool looks for "(IZ)V".
// Literals count as texts, being convertible to a view. Whatever isn't listed is taken for a map,
// so an unsigned argument doesn't compile in `toValue`.
template <class T>
constexpr std::string_view typeSignature() {
    if constexpr (std::is_void_v<T>)
        return "V";
    else if constexpr (std::is_same_v<T, bool>)
        return "Z";
    else if constexpr (std::is_same_v<T, int>)
        return "I";
    else if constexpr (std::is_same_v<T, long long>)
        return "J";
    else if constexpr (std::is_same_v<T, float>)
        return "F";
    else if constexpr (std::is_same_v<T, double>)
        return "D";
    else if constexpr (std::is_convertible_v<T, std::string_view>)
        return "Ljava/lang/String;";
    else
        return "Ljava/util/HashMap;";
}

// The branches must match those of `typeSignature`, since the VM picks the union's field by the
// signature. Texts and maps become new local references, which the frame in `callStatic` frees.
template <class T>
jvalue toValue(JNIEnv* env, const T& argument) {
    jvalue value{};
    if constexpr (std::is_same_v<T, bool>)
        value.z = argument;
    else if constexpr (std::is_same_v<T, int>)
        value.i = argument;
    else if constexpr (std::is_same_v<T, long long>)
        value.j = argument;
    else if constexpr (std::is_same_v<T, float>)
        value.f = argument;
    else if constexpr (std::is_same_v<T, double>)
        value.d = argument;
    else if constexpr (std::is_convertible_v<T, std::string_view>)
        value.l = fromString(env, argument);
    else
        value.l = toHashMap(env, argument);
    return value;
}

template <class R, class... Args>
auto callStatic(std::string_view classPath, std::string_view name, const Args&... args) {
    // This frame keeps the class reference alive while the inner call opens and closes its own.
    const LocalFrame env;
    return callStatic<R>(env ? findClass(env.get(), classPath) : nullptr, name, args...);
}

// Gives false, zero or an empty text without a VM, class or method, and after an exception. For
// `void`, true means that the method was found and didn't throw.
template <class R, class... Args>
auto callStatic(jclass type, std::string_view name, const Args&... args) {
    using Result = std::conditional_t<std::is_void_v<R>, bool, R>;
    const LocalFrame env;
    if (!env || !type) return Result();
    std::string signature = "(";
    (signature.append(typeSignature<Args>()), ...);
    signature.append(")").append(typeSignature<R>());
    const jmethodID method = findStatic(env.get(), type, name, signature);
    if (!method) return Result();

    // The extra element keeps the array from having no size when there are no arguments.
    const jvalue values[] = {toValue(env.get(), args)..., jvalue{}};
    Result result{};
    if constexpr (std::is_void_v<R>) {
        env->CallStaticVoidMethodA(type, method, values);
        result = true;
    } else if constexpr (std::is_same_v<R, bool>) {
        result = env->CallStaticBooleanMethodA(type, method, values);
    } else if constexpr (std::is_same_v<R, int>) {
        result = env->CallStaticIntMethodA(type, method, values);
    } else if constexpr (std::is_same_v<R, long long>) {
        result = env->CallStaticLongMethodA(type, method, values);
    } else if constexpr (std::is_same_v<R, float>) {
        result = env->CallStaticFloatMethodA(type, method, values);
    } else if constexpr (std::is_same_v<R, double>) {
        result = env->CallStaticDoubleMethodA(type, method, values);
    } else {
        const jobject text = env->CallStaticObjectMethodA(type, method, values);
        // After an exception `text` may not be used. The exception is cleared here, so the last
        // line finds none and returns the still empty `result`.
        if (!clearException(env.get())) return Result(toString(env.get(), static_cast<jstring>(text)));
    }
    return clearException(env.get()) ? Result() : result;
}

}  // namespace engine::java
