// The room that home, next and the hint take in the corners of the screen. Nothing to be touched lies there.
#pragma once

namespace WhApp::Controls {

inline constexpr float CornerButtonRoom = 46;  // from either edge

}  // namespace WhApp::Controls
