/*
 * One table of keys and values is kept in a SQLite file, through three statements that `tryOpen`
 * prepares once and `close` frees. `open` tries the file, and only if its content proves damaged
 * does it move the file away and try once more with a new one. While the storage is closed the
 * statements are null, which each reading or writing method checks first. `set` and `remove` both
 * finish in `change`, which runs the statement, logs a failure and resets it for the next use.
 */
#include "engine/storage.h"

#include "engine/system.h"

#include <sqlite3.h>

#include <filesystem>

namespace engine {
namespace {

void bind(sqlite3_stmt* statement, int index, std::string_view text) {
    // SQLite binds a null pointer as NULL, so an empty text without data is passed as "". The text
    // isn't copied: it must live until the statement has been stepped, which the callers do before
    // they return.
    sqlite3_bind_text64(statement, index, text.data() ? text.data() : "", text.size(), SQLITE_STATIC, SQLITE_UTF8);
}

std::string column(sqlite3_stmt* statement) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, 0));
    return text ? std::string(text, std::size_t(sqlite3_column_bytes(statement, 0))) : std::string();
}

int check(sqlite3* database) {
    sqlite3_stmt* statement = nullptr;
    int code = sqlite3_prepare_v2(database, "PRAGMA quick_check(1)", -1, &statement, nullptr);
    if (code == SQLITE_OK) {
        code = sqlite3_step(statement);
        // The check reports damage as a row of text, not as an error code, so anything but "ok" is
        // turned into one.
        if (code == SQLITE_ROW) code = column(statement) == "ok" ? SQLITE_OK : SQLITE_CORRUPT;
    }
    sqlite3_finalize(statement);
    return code;
}

// With the log of changes, which belongs to the damaged file alone.
void putAside(const std::string& file) {
    for (const char* part : {"", "-wal", "-shm"}) {
        std::error_code error;
        // An older damaged file gives way with its log, even when the new one has no log, so that
        // parts of two databases never lie together. Errors are ignored, as a part may not exist.
        std::filesystem::remove(file + ".damaged" + part, error);
        std::filesystem::rename(file + part, file + ".damaged" + part, error);
    }
}

}  // namespace

bool Storage::open(const std::string& file) {
    close();
    int code = tryOpen(file);
    if (code == SQLITE_OK) return true;
    log("Can't open " + file + ": " + sqlite3_errstr(code));
    close();
    // The low byte of an extended code is the primary one: 267 & 0xff is 11, SQLITE_CORRUPT. After
    // other failures, such as a locked file, the content may be intact, so the file stays where it
    // is.
    if ((code & 0xff) != SQLITE_CORRUPT && code != SQLITE_NOTADB) return false;
    putAside(file);
    code = tryOpen(file);
    if (code != SQLITE_OK) close();
    return code == SQLITE_OK;
}

int Storage::tryOpen(const std::string& file) {
    int code = sqlite3_open(file.c_str(), &database_);
    if (code != SQLITE_OK) return code;
    sqlite3_busy_timeout(database_, 2000);
    // Each change is handed to the system at once, in a log beside the file: cheap, and safe when the
    // process dies at any moment. The log stays there when the file is closed, and with the file to ourselves its index
    // lies in memory: a full disk, which may take no new file, opens too.
    int keepsLog = 1;
    sqlite3_file_control(database_, nullptr, SQLITE_FCNTL_PERSIST_WAL, &keepsLog);
    code = sqlite3_exec(database_,
                        "PRAGMA locking_mode = EXCLUSIVE; PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL;"
                        "CREATE TABLE IF NOT EXISTS data (key TEXT PRIMARY KEY, value TEXT);",
                        nullptr, nullptr, nullptr);
    if (code == SQLITE_OK) code = check(database_);
    const std::pair<const char*, sqlite3_stmt**> statements[] = {{"INSERT OR REPLACE INTO data VALUES (?1, ?2)", &set_},
                                                                 {"SELECT value FROM data WHERE key = ?1", &get_},
                                                                 {"DELETE FROM data WHERE key = ?1", &remove_}};
    // After the first failure the others are skipped and stay null.
    for (const auto& [sql, statement] : statements)
        if (code == SQLITE_OK) code = sqlite3_prepare_v2(database_, sql, -1, statement, nullptr);
    return code;
}

void Storage::close() {
    // The statements go first, since SQLite refuses to close a database that still has some. Null
    // is fine for all these calls, so closing twice does no harm.
    for (sqlite3_stmt** statement : {&set_, &get_, &remove_}) {
        sqlite3_finalize(*statement);
        *statement = nullptr;
    }
    sqlite3_close(database_);
    database_ = nullptr;
}

bool Storage::set(std::string_view key, std::string_view value) {
    if (!set_) return false;
    bind(set_, 1, key);
    bind(set_, 2, value);
    return change(set_);
}

std::optional<std::string> Storage::get(std::string_view key) const {
    if (!get_) return std::nullopt;
    bind(get_, 1, key);
    std::optional<std::string> value;
    if (sqlite3_step(get_) == SQLITE_ROW) value = column(get_);
    sqlite3_reset(get_);
    return value;
}

bool Storage::canRead(std::string_view key) const {
    if (!get_) return false;
    bind(get_, 1, key);
    sqlite3_step(get_);
    // The reset returns the error of the step before it. A missing key is no error, so the answer
    // is true then.
    return sqlite3_reset(get_) == SQLITE_OK;
}

bool Storage::remove(std::string_view key) {
    if (!remove_) return false;
    bind(remove_, 1, key);
    return change(remove_);
}

bool Storage::change(sqlite3_stmt* statement) {
    // Removing a key that isn't there also ends in SQLITE_DONE and counts as done.
    const bool done = sqlite3_step(statement) == SQLITE_DONE;
    if (!done) log(std::string("The storage failed: ") + sqlite3_errmsg(database_));
    sqlite3_reset(statement);
    return done;
}

Storage& storage() {
    static Storage instance;
    return instance;
}

}  // namespace engine
