#include "desktop/JavaSide.h"

#include "engine/java.h"
#include "engine/stage.h"
#include "engine/system.h"

#include <dlfcn.h>

namespace desktop {

bool startJavaSide() {
    using namespace engine;
    if (!java::startVm(JAVA_CLASSES)) {
        log("java: no Java VM can be started");
        return false;
    }
    // Java finds the app's native functions only in libraries that one of its classes has loaded.
    Dl_info library{};
    if (!dladdr(reinterpret_cast<void*>(&engine::stage), &library)) return false;
    return java::callStatic("com/wrenhollow/common/Common", "load", std::string(library.dli_fname));
}

}  // namespace desktop
