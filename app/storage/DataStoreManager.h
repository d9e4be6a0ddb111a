// Makes the app's stores when they are first asked for. An update of the app empties the caches, never
// the child's progress.
#pragma once

#include "common/Singleton.h"
#include "storage/DataStore.h"

namespace WhApp::Storage {

struct DataStoreMeta {  // under what a store was last opened
    std::string storeKey;
    std::string appVersion;
    std::string storeVersion;
};

class DataStoreManager : public Singleton<DataStoreManager> {
public:
    static constexpr std::string_view MetaInfoKey = "DataStoreManager.MetaInfoKey";

    DataStore* getUser();  // progress and settings
    DataStore* getLocal();
    DataStore* getCloud();
    DataStore* getMemory();
    DataStore* getCache();
    DataStore* getFileCache();
    // A store of one's own.
    std::unique_ptr<DataStore> createStore(std::string_view name, DataStoreType type, std::string_view version);
    // Forgets the open stores, as a new start does.
    void reload();

private:
    friend class Singleton<DataStoreManager>;
    DataStoreManager();
    DataStore* store(std::string_view name, DataStoreType type);
    static bool shouldPurge(DataStoreType type, const DataStoreMeta& earlier, const DataStoreMeta& now);

    std::map<std::string, std::unique_ptr<DataStore>, std::less<>> stores_;
    std::map<std::string, DataStoreMeta, std::less<>> metaInfo_;
};

}  // namespace WhApp::Storage
