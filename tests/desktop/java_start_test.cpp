// The library by itself, as on a phone: a Java program loads it and starts the app.
#include "engine/files.h"

#include <glib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>

using testing::HasSubstr;

TEST(JavaSide, LoadsTheLibraryAndGetsToTheHomePage) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "Java can't load a library that was built with the checkers";
#endif
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::string classes = build + "/java_side.jar", library = build + "/libtallycove.so";
    const std::string data = engine::files().writable() + "from_java";
    const char* command[] = {
        "timeout",       "120",     "java",       "-cp",  classes.c_str(), "com.wrenhollow.tallycove",
        library.c_str(), "content", data.c_str(), nullptr};
    GPid java = 0;
    int input = -1, errors = -1;
    ASSERT_TRUE(g_spawn_async_with_pipes(nullptr, const_cast<char**>(command), nullptr,
                                         GSpawnFlags(G_SPAWN_SEARCH_PATH | G_SPAWN_DO_NOT_REAP_CHILD), nullptr, nullptr,
                                         &java, &input, nullptr, &errors, nullptr));

    // The device is told this once the home page is built.
    constexpr std::string_view AtHome = "java: setAppOpenAdsStatus";
    std::string said;
    char part[4096];
    for (ssize_t length = 0; (length = read(errors, part, sizeof part)) > 0;) {
        said.append(part, std::size_t(length));
        if (input >= 0 && said.find(AtHome) != said.npos) close(std::exchange(input, -1));
    }
    close(errors);
    int status = -1;
    waitpid(java, &status, 0);
    EXPECT_THAT(said, HasSubstr(AtHome));
    EXPECT_EQ(status, 0) << said;
    EXPECT_THAT(engine::files().text(data + "/DataStoreType_UserSettings_UserSettings_v1.json"),
                HasSubstr("app_page_view_count"));
}
