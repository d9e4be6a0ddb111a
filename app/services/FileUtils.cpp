/*
 * Thin helpers that keep no state and hand each file operation to files().
 */
#include "services/FileUtils.h"

namespace WhApp::Common {

std::string FileUtils::getResourcePath(std::string_view path) {
    return files().fullPath(path);
}
std::string FileUtils::getDocumentPath(std::string_view name) {
    // The name is appended as it is, with no slash put in between.
    return files().writable() + std::string(name);
}
bool FileUtils::createDirectory(std::string_view name) {
    const std::string folder = getDocumentPath(name);
    // False also when the folder couldn't be made, so false alone doesn't prove that it exists.
    return !files().folderExists(folder) && files().makeFolder(folder);
}
bool FileUtils::isFileExist(std::string_view path) {
    return files().exists(path);
}
bool FileUtils::createFile(std::string_view content, const std::string& path) {
    const bool written = files().write(path, content);
    if (!written) log("FileUtils::createFile: not written: " + path);
    return written;
}
std::string FileUtils::getFileName(std::string_view path) {
    const auto slash = path.rfind('/');
    // "a/b.txt" gives "b.txt", and "a/" gives an empty name.
    return slash == path.npos ? "" : std::string(path.substr(slash + 1));
}

}  // namespace WhApp::Common
