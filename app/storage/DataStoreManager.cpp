/*
 * Keeps one store per name, makes it at the first request, and records in the database under which
 * app and store version it was opened. These records are read at construction and again by
 * `reload`. `createStore` compares the old record with the running versions to decide whether the
 * store is to be purged, and only then overwrites it and writes the list back. The getters go
 * through `store`, which hands out plain pointers while the manager keeps ownership.
 */
#include "storage/DataStoreManager.h"

#include "common/AppManager.h"
#include "services/ConfigurationBase.h"
#include "services/JsonDictionary.h"
#include "storage/KVStore.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

namespace WhApp::Storage {

namespace {

constexpr std::string_view StoreVersion = "v1";

using MetaInfo = std::map<std::string, DataStoreMeta, std::less<>>;

// Of two items with the same storeKey the later one counts.
MetaInfo readMetaInfo() {
    MetaInfo metaInfo;
    JsonDictionary json;
    json.initWithDescription(KVStore::getInstance()->get(std::string(DataStoreManager::MetaInfoKey)));
    for (const JsonDictionary& item : json.getItems("metaInfoMap")) {
        const std::string key = item.getItemStringValue("storeKey");
        metaInfo[key] = {key, item.getItemStringValue("appVersion"), item.getItemStringValue("storeVersion")};
    }
    return metaInfo;
}

// Replaces the whole list, so `metaInfo` must also hold the records of stores that weren't opened
// in this run.
void writeMetaInfo(const MetaInfo& metaInfo) {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(text);
    writer.StartObject();
    writer.Key("metaInfoMap");
    writer.StartArray();
    for (const auto& [name, meta] : metaInfo) {
        writer.StartObject();
        writer.Key("storeKey");
        writer.String(meta.storeKey.c_str());
        writer.Key("appVersion");
        writer.String(meta.appVersion.c_str());
        writer.Key("storeVersion");
        writer.String(meta.storeVersion.c_str());
        writer.EndObject();
    }
    writer.EndArray();
    writer.EndObject();
    KVStore::getInstance()->add(std::string(DataStoreManager::MetaInfoKey), text.GetString());
}

}  // namespace

DataStoreManager::DataStoreManager() : metaInfo_(readMetaInfo()) {}

DataStore* DataStoreManager::getUser() {
    return store("UserSettings", DataStoreType::UserSettings);
}
DataStore* DataStoreManager::getLocal() {
    return store("LocalSettings", DataStoreType::LocalSettings);
}
DataStore* DataStoreManager::getCloud() {
    return store("CloudSettings", DataStoreType::CloudSettings);
}
DataStore* DataStoreManager::getMemory() {
    return store("InMemory", DataStoreType::InMemory);
}
DataStore* DataStoreManager::getCache() {
    return store("ResponseCache", DataStoreType::ResponseCache);
}
DataStore* DataStoreManager::getFileCache() {
    return store("FileCache", DataStoreType::FileCache);
}

// Pointers handed out earlier dangle after this. Reading the records comes last, as it opens the
// database again.
void DataStoreManager::reload() {
    stores_.clear();
    KVStore::getInstance()->release();
    metaInfo_ = readMetaInfo();
}

DataStore* DataStoreManager::store(std::string_view name, DataStoreType type) {
    // The name alone finds a store; `type` only matters while there is none.
    std::unique_ptr<DataStore>& store = stores_[std::string(name)];
    if (!store) store = createStore(name, type, StoreVersion);
    return store.get();
}

std::unique_ptr<DataStore> DataStoreManager::createStore(std::string_view name, DataStoreType type,
                                                         std::string_view version) {
    const DataStoreMeta now{std::string(name), config()->appVersion(), std::string(version)};
    const auto earlier = metaInfo_.find(name);
    // Without a record there is nothing to compare, so `purge` is false even when the
    // configuration asks to purge all.
    const bool purge = earlier != metaInfo_.end() && shouldPurge(type, earlier->second, now);
    auto store = std::make_unique<DataStore>(name, type, version, purge);
    // Must follow the comparison: recorded earlier, the versions would always be equal.
    metaInfo_[now.storeKey] = now;
    writeMetaInfo(metaInfo_);
    return store;
}

// From app version 1.0 to 1.1 the two caches are purged and UserSettings stays; a changed store
// version purges a store of whatever type.
bool DataStoreManager::shouldPurge(DataStoreType type, const DataStoreMeta& earlier, const DataStoreMeta& now) {
    const bool isCache = type == DataStoreType::ResponseCache || type == DataStoreType::FileCache;
    return config()->purgeAllStatesOnRestart() || (isCache && earlier.appVersion != now.appVersion) ||
           earlier.storeVersion != now.storeVersion;
}

}  // namespace WhApp::Storage
