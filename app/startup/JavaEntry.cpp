// How the Java side, once it has loaded the library, starts the app and ends it.
#include "engine/java.h"
#include "startup/AppInit.h"

#include <mutex>

using namespace engine;

namespace {
std::mutex visit;  // the next one waits until this one has ended
std::mutex ending;
bool isRunning = false;  // `finish` can also come late, and must not end the next visit
}  // namespace

// Runs the app on the calling thread until it ends. False when it couldn't start. A device often keeps the process, and
// runs the app there again, on any thread.
extern "C" JNIEXPORT jboolean Java_com_wrenhollow_tallycove_run(JNIEnv* env, jclass, jstring packageFolder,
                                                                jstring dataFolder) {
    log("main: Java_com_wrenhollow_tallycove_run");
    const std::lock_guard alone(visit);
    const auto setRunning = [](bool runs) {
        const std::lock_guard lock(ending);
        isRunning = runs;
    };
    setRunning(true);
    files().setPackage(java::toString(env, packageFolder));
    files().setWritable(java::toString(env, dataFolder));
    bool hasPlayed = false;
    if (stage().openWindow({"Wrenhollow App"})) {
        WhApp::startApp();
        hasPlayed = stage().run() == 0;
    }
    setRunning(false);
    WhApp::endApp();
    stage().closeWindow();
    return hasPlayed;
}

// From any thread. The app stores what it has before `run` returns.
extern "C" JNIEXPORT void Java_com_wrenhollow_tallycove_finish(JNIEnv*, jclass) {
    const std::lock_guard lock(ending);
    if (isRunning) stage().quit();  // also in the background, where nothing that is posted runs
}
