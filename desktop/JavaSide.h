// The app's Java side on a desktop: a real Java VM that runs the small classes of java/.
#pragma once

namespace desktop {

// False, and a log line, when no Java is installed.
bool startJavaSide();

}  // namespace desktop
