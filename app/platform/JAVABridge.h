// Java methods that several classes call. Where the method is missing, nothing happens and the answer
// is empty.
#pragma once

#include "common/WhApp.h"

#include <string>

namespace WhApp::Common {

// The classes of the app's Java side.
namespace JavaClass {
inline constexpr std::string_view Utilities = "com/wrenhollow/android/common/Utilities";
inline constexpr std::string_view DeviceInfo = "com/wrenhollow/android/common/DeviceInfo";
inline constexpr std::string_view AudioRecording = "com/wrenhollow/android/common/AudioRecordingManager";
inline constexpr std::string_view Common = "com/wrenhollow/common/Common";
}  // namespace JavaClass

class JAVABridge {
public:
    static void openUrl(const std::string& url);
    static void vibrateDevice(int milliseconds);
    static void moveFileToPictures(const std::string& file);
    static void logScreen(const std::string& name);
    static void logEvent(const std::string& category, const std::string& label);
    static void logEvent(const std::string& category, const std::string& action, const std::string& label);
    static void logEvent(const std::string& category, const std::string& name, const std::string& source,
                         const std::string& target);
    static std::string getSizeName();  // "small", "normal", "large" or "xlarge"
    static std::string getAppVersion();
    static std::string getStringFromFirebaseRemoteConfig(const std::string& key);
    static std::string getActivityName();  // the class path of the app's main activity
    static void setMultipleTouchEnabled(bool enabled);
};

}  // namespace WhApp::Common
