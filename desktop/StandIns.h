// What the package lacks is made up when it is first asked for: pictures, sounds and fonts.
#pragma once

#include <string>

namespace desktop {

// From now on missing files of the package are answered by stand-ins, which are kept in `cache`. Only
// relative paths inside the package are: never "..", absolute paths or the writable folder.
void useStandIns(const std::string& content, const std::string& cache);

}  // namespace desktop
