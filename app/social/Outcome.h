// The code that a request's or a dialog's callback gets first. A dialog may fail with a code of the Java side's own.
#pragma once

namespace WhApp::Social::Outcome {

inline constexpr int Done = 0;
inline constexpr int Failed = 1;
inline constexpr int Cancelled = 2;  // the dialog was closed without posting

}  // namespace WhApp::Social::Outcome
