// How the Java side, once it has loaded the library, starts the app and ends it.
#include "engine/java.h"
#include "startup/AppInit.h"

using namespace engine;

// Runs the app on the calling thread until it ends. False when it couldn't start.
extern "C" JNIEXPORT jboolean Java_com_wrenhollow_tallycove_run(JNIEnv* env, jclass, jstring packageFolder,
                                                                jstring dataFolder) {
    log("main: Java_com_wrenhollow_tallycove_run");
    files().setPackage(java::toString(env, packageFolder));
    files().setWritable(java::toString(env, dataFolder));
    if (!stage().openWindow({"Wrenhollow App"})) return false;
    WhApp::startApp();
    return stage().run() == 0;
}

// From any thread. The app stores what it has before `run` returns.
extern "C" JNIEXPORT void Java_com_wrenhollow_tallycove_finish(JNIEnv*, jclass) {
    stage().quit();  // also in the background, where nothing that is posted runs
}
