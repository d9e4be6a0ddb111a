// A named map of texts that is still there after a restart: the child's progress, the settings, and what
// was downloaded. Every change is stored at once. Progress and settings are stored twice, in the database
// and in a file beside it, since either may be damaged or unreadable at a start.
#pragma once

#include "common/WhApp.h"

#include <any>
#include <cstdint>

namespace WhApp::Storage {

enum class DataStoreType {
    InMemory,       // never stored
    ResponseCache,  // each value is an entry of its own in the database
    LocalSettings,
    UserSettings,
    CloudSettings,
    FileCache,  // each value is a file
};

struct DataPacketMeta {
    std::int64_t c_time = 0;  // milliseconds of the wall clock
    int c_validity = 0;       // minutes
};

struct DataStorePacket {
    std::string packetName;
    std::string version;
    std::int64_t changes = 0;  // stored so far: tells which of two copies is newer
    std::map<std::string, std::string> dataMap;
    std::map<std::string, DataPacketMeta> metaMap;
};

class DataStore {
public:
    static constexpr std::string_view CacheDirName = "cached_files";

    DataStore(std::string_view name, DataStoreType type, std::string_view version = "v1", bool purge = false);

    std::string getKey(std::string_view key) const;  // empty when absent
    // `expired` is left alone when the value has no validity.
    std::string getKey(std::string_view key, bool* expired) const;
    int getIntKey(std::string_view key, int otherwise = 0) const;
    bool getBoolKey(std::string_view key, bool otherwise = false) const;
    // The validity is in minutes; below 1 the value holds for ever. False when it couldn't be stored.
    bool setKey(std::string_view key, std::string_view value, int validity = -1);

    // What a caller has made of a value, kept beside its text and read from it when first asked for.
    // Another type than was put in gives null.
    template <class T>
    std::shared_ptr<T> getObject(std::string_view key,
                                 const std::function<std::shared_ptr<T>(const std::string&)>& read = {}) {
        const std::string canonical = getCanonicalKey(key);
        if (auto found = objects_.find(canonical); found != objects_.end()) {
            auto* object = std::any_cast<std::shared_ptr<T>>(&found->second);
            return object ? *object : nullptr;
        }
        const std::string text = read ? getKey(key) : "";
        if (text.empty()) return nullptr;
        std::shared_ptr<T> object = read(text);
        if (object)
            objects_[canonical] = object;
        else
            setKey(key, "");
        return object;
    }
    template <class T>
    bool setObject(std::string_view key, std::shared_ptr<T> object,
                   const std::function<std::string(const T&)>& write = {}) {
        const std::string text = write ? write(*object) : "";
        objects_[getCanonicalKey(key)] = std::move(object);
        return text.empty() || setKey(key, text);
    }

    std::string getCanonicalKey(std::string_view key) const;
    static std::string getHashIdForUrl(std::string_view text);
    static bool isEntryExpired(const DataPacketMeta& meta);
    static std::string_view GetDataStoreTypeString(DataStoreType type);
    static std::string getCacheFolder();
    static std::string getCacheFilePath(const std::string& name);
    static bool createCacheFile(const std::string& name, std::string_view content);
    static std::string getFileContent(const std::string& path);  // empty when there is no such file

private:
    // Progress and settings: the values lie in the store's own document.
    bool isDocument() const;
    std::string copyPath() const;
    std::string asidePath() const;
    void pullFromPersistentStore();
    void join(const std::string& text);
    bool pushToPersistentStore();
    void purgeStore();
    std::string serialize() const;
    static std::optional<DataStorePacket> deserialize(const std::string& text);  // nothing when damaged

    DataStoreType type_;
    std::string version_;
    std::string persistentKey_;
    DataStorePacket packet_;
    std::map<std::string, std::any> objects_;

    bool isDatabaseUnread_ = false;  // then this run leaves it alone: it may hold what nothing else has
};

}  // namespace WhApp::Storage
