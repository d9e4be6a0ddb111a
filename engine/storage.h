// Texts under keys, in one SQLite file. What was set is there after a `kill -9`.
#pragma once

#include <optional>
#include <string>
#include <string_view>

struct sqlite3;
struct sqlite3_stmt;

namespace engine {

class Storage {
public:
    // A damaged file is put aside as FILE.damaged and a new one begun.
    bool open(const std::string& file);
    void close();
    bool isOpen() const { return database_ != nullptr; }
    bool set(std::string_view key, std::string_view value);  // false when it wasn't stored
    std::optional<std::string> get(std::string_view key) const;
    bool canRead(std::string_view key) const;  // false: nothing from `get` doesn't mean that nothing is there
    bool remove(std::string_view key);

private:
    friend Storage& storage();
    Storage() = default;
    ~Storage() { close(); }
    int tryOpen(const std::string& file);
    bool change(sqlite3_stmt* statement);

    sqlite3* database_ = nullptr;
    sqlite3_stmt* set_ = nullptr;
    sqlite3_stmt* get_ = nullptr;
    sqlite3_stmt* remove_ = nullptr;
};
Storage& storage();

}  // namespace engine
