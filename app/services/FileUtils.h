// Names and files under the app's writable folder.
#pragma once

#include "common/WhApp.h"

namespace WhApp::Common {

class FileUtils {
public:
    static std::string getResourcePath(std::string_view path);  // of a shipped file
    static std::string getDocumentPath(std::string_view name);  // in the writable folder
    static bool createDirectory(std::string_view name);         // false when it exists already
    static bool isFileExist(std::string_view path);
    static bool createFile(std::string_view content, const std::string& path);  // false unless all of it was written
    static std::string getFileName(std::string_view path);                      // after the last "/"; empty without one
};

}  // namespace WhApp::Common
