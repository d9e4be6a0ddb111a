#include "engine/java.h"

using namespace engine;

namespace {

TEST(JavaTest, withoutAVmNeutralValuesHold) {
    if (java::vm()) GTEST_SKIP() << "another test has started a VM";
    EXPECT_EQ(java::env(), nullptr);
    EXPECT_FALSE(java::callStatic("java/lang/System", "gc"));
    EXPECT_EQ(java::callStatic<std::string>("java/lang/System", "getProperty", "java.version"), "");
    EXPECT_EQ(java::callStatic<int>("java/lang/Math", "abs", -7), 0);
    EXPECT_FALSE(java::callStatic<bool>("java/lang/Boolean", "parseBoolean", "true"));
}

}  // namespace
