// The shipped package, which is read only, and the writable folder. Relative paths are looked up along
// the search paths in order, then in the package's root.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Files {
public:
    void setPackage(std::string folder);
    void setWritable(std::string folder);  // made when missing
    std::string writable() const;          // ends in "/"
    void setSearchPaths(std::vector<std::string> paths);
    const std::vector<std::string>& searchPaths() const;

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
    // relative paths that are to be opened, so existence tests stay truthful.
    using StandIn = std::function<std::optional<std::string>(std::string_view path)>;
    void setStandIn(StandIn standIn);
    std::string openable(std::string_view path) const;  // like `fullPath`, with stand-ins

private:
    friend Files& files();
    Files();
    ~Files();
    struct State;
    State* state_;
};
Files& files();

}  // namespace engine
