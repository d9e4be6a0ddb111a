// Texts under keys, in one SQLite file. A `kill -9` loses at most what was set in the last step.
#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

class Storage {
public:
    // A damaged file is put aside as FILE.damaged and a new one begun.
    bool open(const std::string& file);
    void close();
    bool isOpen() const;
    bool set(std::string_view key, std::string_view value);  // false when it wasn't stored
    std::optional<std::string> get(std::string_view key) const;
    bool remove(std::string_view key);

private:
    friend Storage& storage();
    Storage();
    ~Storage();
    struct State;
    State* state_;
};
Storage& storage();

// Credentials: the desktop's keyring where there is one, otherwise memory only.
class Secrets {
public:
    bool set(std::string_view key, std::string_view secret);
    std::optional<std::string> get(std::string_view key) const;
    void clear(std::string_view key);
};
Secrets& secrets();

}  // namespace engine
