// The shipped package, which is read only, and the writable folder. Relative paths are looked up along
// the search paths in order, then in the package's root; "../" never leads out of it.
#pragma once

#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
public:
    void setPackage(std::string folder);
    std::string package() const;           // ends in "/"
    void setWritable(std::string folder);  // made when missing; what killed processes left half written goes
    // Ends in "/". Until a folder is set, a temporary one serves, which goes with the process.
    const std::string& writable();
    void setSearchPaths(std::vector<std::string> paths);
    std::vector<std::string> searchPaths() const;

    std::string fullPath(std::string_view path) const;  // empty when there is no such file or folder
    bool exists(std::string_view path) const;           // a file
    bool folderExists(std::string_view path) const;
    std::string text(std::string_view path) const;  // empty when missing
    std::optional<std::string> read(std::string_view path) const;
    // A temporary file, then a rename: the old content or the new, never half of it.
    bool write(const std::string& file, std::string_view content);
    bool makeFolder(const std::string& folder);  // with those above it
    bool remove(const std::string& file);        // a file, or a folder with what is in it

    // Makes up what the package lacks: answers the path of a made file, or nothing. Asked only for
    // relative paths inside it that are to be opened, so existence tests stay truthful. Pictures and sounds are
    // loaded in the background, so it is called from several threads at once.
    using StandIn = std::function<std::optional<std::string>(std::string_view path)>;
    void setStandIn(StandIn standIn);
    std::string openable(std::string_view path) const;  // like `fullPath`, with stand-ins

private:
    friend Files& files();
    Files() = default;
    std::vector<std::string> places() const;  // the folders where a relative path may lie, in order

    mutable std::mutex lock_;  // pictures and sounds are looked up in the background
    std::string package_, writable_;
    std::vector<std::string> searchPaths_;
    StandIn standIn_;
};
Files& files();

}  // namespace engine
