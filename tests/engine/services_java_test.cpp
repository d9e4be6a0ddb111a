/*
 * Calls static Java methods from C++ and checks what comes back, with a virtual machine and
 * without one. The fixture starts the VM for the first test that needs it, sets it before each
 * test and sets null afterwards, so the plain test finds no VM in whatever order the tests run.
 * Argument and result types pick the Java overload, and a call that fails yields false, 0 or an
 * empty text.
 */
#include "engine/java.h"

#include <clocale>
#include <thread>

using namespace engine;
using java::callStatic;

namespace {

// A process can start one VM, so it is kept, and hidden from the other tests.
class JavaVmTest : public testing::Test {
protected:
    void SetUp() override {
#ifdef __SANITIZE_ADDRESS__
        GTEST_SKIP() << "the VM handles faults that the address checker takes for errors";
#endif
        setenv("LC_ALL", "C.UTF-8", true);
        // A static is initialised once, so a start that failed stays null and later tests stop at
        // the assertion too.
        static JavaVM* const started = java::startVm("") ? java::vm() : nullptr;
        java::setVm(started);
        ASSERT_NE(started, nullptr);
    }
    void TearDown() override {
        java::setVm(nullptr);
    }
};

TEST(JavaTest, withoutAVmNeutralValuesHold) {
    ASSERT_EQ(java::env(), nullptr);
    EXPECT_FALSE(callStatic("java/lang/System", "gc"));
    EXPECT_EQ(callStatic<std::string>("java/lang/System", "getProperty", "java.version"), "");
    EXPECT_EQ(callStatic<int>("java/lang/Math", "abs", -7), 0);
    EXPECT_FALSE(callStatic<bool>("java/lang/Boolean", "parseBoolean", "true"));
}

TEST_F(JavaVmTest, callsStaticMethods) {
    EXPECT_TRUE(callStatic("java/lang/System", "gc"));
    EXPECT_EQ(callStatic<int>("java/lang/Math", "abs", -7), 7);
    EXPECT_EQ(callStatic<long long>("java/lang/Math", "abs", -7000000000LL), 7000000000LL);
    EXPECT_EQ(callStatic<double>("java/lang/Math", "pow", 2.0, 10.0), 1024);
    EXPECT_EQ(callStatic<float>("java/lang/Math", "abs", -0.5f), 0.5f);
    EXPECT_TRUE(callStatic<bool>("java/lang/Boolean", "parseBoolean", std::string("true")));
    // Texts keep their characters beyond 16 bits.
    EXPECT_TRUE(callStatic<std::string>("java/lang/System", "setProperty", "cow", "Kühe 🐄").empty());
    // The cow takes two UTF-16 units, which JNI's modified UTF-8 writes as six bytes where
    // standard UTF-8 has four.
    EXPECT_EQ(callStatic<std::string>("java/lang/System", "getProperty", "cow"), "Kühe 🐄");
}

TEST_F(JavaVmTest, leavesNumbersTheirPoint) {
    EXPECT_STREQ(std::setlocale(LC_NUMERIC, nullptr), "C");
}

TEST_F(JavaVmTest, survivesMissingMethodsAndExceptions) {
    EXPECT_FALSE(callStatic("java/lang/NoSuchClass", "gc"));
    EXPECT_FALSE(callStatic("java/lang/System", "noSuchMethod"));
    EXPECT_FALSE(callStatic("java/lang/System", "gc", 1));
    // This throws in Java. JNI allows hardly any call while an exception is pending, so the next
    // line also shows that it was cleared.
    EXPECT_EQ(callStatic<int>("java/lang/Integer", "parseInt", "seven"), 0);
    EXPECT_EQ(callStatic<int>("java/lang/Integer", "parseInt", "7"), 7);
}

// A JNIEnv belongs to one thread, so a new thread must be attached to the VM before it can call.
TEST_F(JavaVmTest, anyThreadCanCall) {
    int answer = 0;
    std::thread([&] { answer = callStatic<int>("java/lang/Math", "abs", -7); }).join();
    EXPECT_EQ(answer, 7);
}

TEST_F(JavaVmTest, makesHashMaps) {
    const java::LocalFrame env;
    const jobject map = java::toHashMap(env.get(), {{"pageName", "Home"}, {"context", ""}});
    const jmethodID toString = env->GetMethodID(env->GetObjectClass(map), "toString", "()Ljava/lang/String;");
    const std::string text = java::toString(env.get(), static_cast<jstring>(env->CallObjectMethod(map, toString)));
    // HashMap promises no order, so both texts are right; an empty value keeps its key.
    EXPECT_THAT(text, testing::AnyOf("{pageName=Home, context=}", "{context=, pageName=Home}"));
}

}  // namespace
