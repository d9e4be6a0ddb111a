// CityHash64 as its releases 1.0 computed it. Stored names and marks rest on its values, and later
// releases give others.
#pragma once

#include <cstdint>
#include <string_view>

namespace WhApp::Common {

std::uint64_t cityHash64(std::string_view text);

}  // namespace WhApp::Common
