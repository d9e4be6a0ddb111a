// The library by itself, as on a phone: a Java program loads it and starts the app.
#include "common/AppManager.h"
#include "common/AudioManager.h"
#include "common/Navigator.h"
#include "desktop/JavaSide.h"
#include "desktop/Launch.h"
#include "engine/java.h"
#include "platform/DeviceInfoBase.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/ResourceLoader.h"
#include "startup/AppInit.h"

#include <glib.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <future>
#include <thread>

using testing::HasSubstr;

TEST(JavaSide, LoadsTheLibraryAndGetsToTheHomePage) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "Java can't load a library that was built with the checkers";
#endif
    // The jar and the library are looked for beside the test program, so the test doesn't depend
    // on the working directory for them.
    const std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const std::string classes = build + "/java_side.jar", library = build + "/libtallycove.so";
    const std::string data = engine::files().writable() + "from_java";
    // The time limit ends a program that hangs, which also ends the read loop below. The pointers
    // lead into the strings above, which have to live until the start.
    const char* command[] = {
        "timeout",       "120",     "java",       "-cp",  classes.c_str(), "com.wrenhollow.tallycove",
        library.c_str(), "content", data.c_str(), nullptr};
    GPid java = 0;
    int input = -1, errors = -1;
    // Without the flag against reaping, GLib would collect the child itself, and waitpid()
    // couldn't get its status.
    ASSERT_TRUE(g_spawn_async_with_pipes(nullptr, const_cast<char**>(command), nullptr,
                                         GSpawnFlags(G_SPAWN_SEARCH_PATH | G_SPAWN_DO_NOT_REAP_CHILD), nullptr, nullptr,
                                         &java, &input, nullptr, &errors, nullptr));

    // The device is told this once the home page is built.
    constexpr std::string_view AtHome = "java: setAppOpenAdsStatus";
    // Gathers the whole error output, since the text looked for may be split between two reads.
    std::string said;
    char part[4096];
    for (ssize_t length = 0; (length = read(errors, part, sizeof part)) > 0;) {
        said.append(part, std::size_t(length));
        // Closing its input is the sign for the program to end. The exchange sets the descriptor
        // to -1, so that it is closed only once.
        if (input >= 0 && said.find(AtHome) != said.npos) close(std::exchange(input, -1));
    }
    close(errors);
    int status = -1;
    waitpid(java, &status, 0);
    EXPECT_THAT(said, HasSubstr(AtHome));
    // The raw status is 0 only for a normal exit with code 0, so an end by a signal fails here
    // too.
    EXPECT_EQ(status, 0) << said;
    EXPECT_THAT(engine::files().text(data + "/DataStoreType_UserSettings_UserSettings_v1.json"),
                HasSubstr("app_page_view_count"));
}

namespace {

using namespace WhApp;

// From the activity's start to its end. The app runs on a thread of its own.
class Visit {
public:
    // Returns at once, while run goes on in the new thread until the app has ended.
    explicit Visit(const std::string& data)
        : app_([this, data] { hasPlayed_ = java::callStatic<bool>(Activity, "run", files().package(), data); }) {}
    // Only after the join has run returned and set its result, so it can't be checked earlier.
    ~Visit() {
        if (!isFinished_) finish();
        app_.join();
        EXPECT_TRUE(hasPlayed_);
    }
    // May be called more than once. The flag just tells the destructor that it needn't do it.
    void finish() {
        isFinished_ = true;
        java::callStatic(Activity, "finish");
    }

    // On the app's thread, in its next step.
    template <class Do>
    static auto asks(Do what) {
        // A packaged task can't be copied, but the posted function may have to be, so it holds the
        // task by a shared pointer.
        const auto task = std::make_shared<std::packaged_task<decltype(what())()>>(std::move(what));
        stage().post([task] { (*task)(); });
        // Blocks until the task has run. Called on the app's own thread it would wait forever for
        // a step that can't come.
        return task->get_future().get();
    }
    static void waitsUntil(bool (*isSo)()) {
        // Each question waits for a step of the app, so this loop is paced by the app and not by
        // the processor.
        while (!asks(isSo)) {
        }
    }

private:
    static constexpr std::string_view Activity = "com/wrenhollow/tallycove";
    bool hasPlayed_ = false, isFinished_ = false;
    // Must stay the last member: members are initialised in this order, and the thread writes to
    // the flags above.
    std::thread app_;
};

bool isAtHome() {
    // back() may not be called on an empty stack, as it is while the splash shows.
    return !Navigator::navStack().empty() && Navigator::isHomeUri(Navigator::navStack().back());
}

void playsTwice() {
    // Ends the process if one of the waits below never comes to an end.
    alarm(120);
    // Has to be set before the VM starts, since it reads its options then.
    setenv("JAVA_TOOL_OPTIONS", "-Duser.language=fr", 1);
    ASSERT_TRUE(desktop::startJavaSide());
    desktop::prepareStandIns({});
    const std::string data = files().writable() + "twice";
    bool hasLeftOvers = false;
    // Handed to whatever must not outlive the first visit. The flag is checked at the very end.
    const auto isLeftOver = [&hasLeftOvers] { hasLeftOvers = true; };
    auto first = std::make_unique<Visit>(data);
    first->waitsUntil(isAtHome);
    // Leaves something of many kinds behind: a setting and a score, which must last, and an open
    // page, a listener, a finger held down and a posted task, which must not.
    first->asks([&] {
        AudioManager::getInstance()->toggleMusic(false);
        QuizManager::getInstance()->updateAppScore("HopQuiz", 2, 3);
        Navigator::navigateToUri("appprotocol://page?id=PlayGroundPage&type=play");
        events().on("news", 1, [=](void*) { isLeftOver(); });
        audio().takeHistory();
        stage().enterBackground();
        events().touch(TouchPhase::Began, {{0, {100, 100}}});
        stage().post(isLeftOver);
    });
    first->finish();
    first->finish();           // a device may say so twice
    const Visit second(data);  // and starts the app anew while the first visit still ends
    // The destructor joins the first app's thread, so from here on only the second visit can
    // answer.
    first = nullptr;
    second.waitsUntil([] { return stage().scene() != nullptr; });
    second.asks([] {
        EXPECT_THAT(Navigator::navStack(), testing::IsEmpty());  // the splash
        EXPECT_FALSE(events().isDown(0));
        EXPECT_EQ(audio().effectsVolume(), 1);
        EXPECT_THAT(audio().takeHistory(), testing::Not(testing::IsEmpty()));
        // Would reach the first visit's listener if that were still registered.
        events().send("news");
    });
    second.waitsUntil(isAtHome);
    second.asks([] {
        EXPECT_EQ(Navigator::navStack().size(), 1u);
        // The setting and the stars were saved by the first visit and read anew by the second.
        EXPECT_FALSE(AudioManager::getInstance()->isMusicEnabled());
        EXPECT_EQ(QuizManager::getInstance()->getQuizEarnedStars("HopQuiz"), 2);
        // The French title shows that the language of the Java VM reached the app.
        EXPECT_EQ(ResourceLoader::getInstance()->getLocString("quiztitle_balloons"), "Ballons");
    });
    EXPECT_FALSE(hasLeftOvers);
}

}  // namespace

TEST(JavaSide, AnEnglishDeviceIsEnglish) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "the VM handles faults that the address checker takes for errors";
#endif
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto tellsLanguage = [] {
        setenv("JAVA_TOOL_OPTIONS", "-Duser.language=en", 1);
        // A code of its own, so that a missing VM isn't taken for the language code 0 that is
        // expected.
        if (!desktop::startJavaSide()) std::exit(99);
        startApp();
        // The exit code carries the language out of the child process to the test.
        std::exit(AppManager::get()->getDeviceInfo()->getLangCode());
    };
    EXPECT_EXIT(tellsLanguage(), testing::ExitedWithCode(0), "");
}

TEST(JavaSide, TheAppEndsInTheBackgroundAndStartsAnewInTheSameProcess) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "the VM handles faults that the address checker takes for errors";
#endif
    GTEST_FLAG_SET(death_test_style, "threadsafe");  // a process of its own, for its Java VM
    // The inner parentheses make one macro argument of both calls. Expectations that fail in the
    // child are known only there, so its exit code reports them.
    EXPECT_EXIT((playsTwice(), std::exit(HasFailure())), testing::ExitedWithCode(0), "");
}
