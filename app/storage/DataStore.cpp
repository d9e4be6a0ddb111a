/*
 * Keeps named values in a packet in memory and, for all types but InMemory, writes the whole
 * packet out after each change. The two caches list only their keys in it: a ResponseCache has its
 * contents in KVStore, a FileCache in files of the cache folder. The three settings types keep
 * their document twice, in KVStore and in a JSON file, and the constructor joins what it can read
 * of them. The count in packet_.changes decides which one is newer. Keys are prefixed with
 * persistentKey_, which separates stores that share KVStore.
 */
#include "storage/DataStore.h"

#include "common/AppManager.h"
#include "common/AppProfiler.h"
#include "common/CityHash.h"
#include "common/Utilities.h"
#include "services/ConfigurationBase.h"
#include "services/FileUtils.h"
#include "services/JsonDictionary.h"
#include "storage/KVStore.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <filesystem>

namespace WhApp::Storage {

namespace {

constexpr std::int64_t Minute = 60000;  // milliseconds
// The change count of a store that couldn't read all its documents and found nothing in the
// others. A push adds one, so it stays below ordinary counts, which start at 0.
constexpr std::int64_t FarBelow = -1'000'000'000'000;

// By type; also part of what is stored.
constexpr std::string_view TypeNames[] = {"DataStoreType_InMemory",      "DataStoreType_ResponseCache",
                                          "DataStoreType_LocalSettings", "DataStoreType_UserSettings",
                                          "DataStoreType_CloudSettings", "DataStoreType_FileCache"};

bool isPersistenceOff() {
    return config()->disablePersistentStorage();
}

}  // namespace

// packet_ is built from persistentKey_ and version_, so the class has to declare those two before
// it: members are initialised in that order, not in the order of this list. A new version means a
// new key, and so a new document.
DataStore::DataStore(std::string_view name, DataStoreType type, std::string_view version, bool purge)
    : type_(type),
      version_(version),
      persistentKey_(Utilities::format("{0}_{1}_{2}", GetDataStoreTypeString(type), name, version)),
      packet_{.packetName = persistentKey_, .version = version_} {
    if (purge)
        purgeStore();
    else if (type_ != DataStoreType::InMemory)
        pullFromPersistentStore();
    // Comes last, because purging a FileCache removes this folder.
    FileUtils::createDirectory(CacheDirName);
}

std::string DataStore::getKey(std::string_view key) const {
    return getKey(key, nullptr);
}
// An expired value is still returned, and the caller decides. expired is written only when the
// entry has a meta record, so set it before the call. An empty result can mean missing, stored
// empty or storage switched off.
std::string DataStore::getKey(std::string_view key, bool* expired) const {
    if (isPersistenceOff()) return "";
    const std::string canonical = getCanonicalKey(key);
    if (const auto meta = packet_.metaMap.find(canonical); expired && meta != packet_.metaMap.end())
        *expired = isEntryExpired(meta->second);
    const auto value = packet_.dataMap.find(canonical);
    if (value == packet_.dataMap.end()) return "";
    if (type_ == DataStoreType::ResponseCache) return KVStore::getInstance()->get(canonical);
    if (type_ == DataStoreType::FileCache) return getFileContent(getCacheFilePath(canonical));
    return value->second;
}
// Text that isn't a number gives 0; otherwise is for a missing or empty value.
int DataStore::getIntKey(std::string_view key, int otherwise) const {
    const std::string value = getKey(key);
    return value.empty() ? otherwise : std::atoi(value.c_str());
}
// otherwise decides for all but the two exact words: a missing value or "yes" is true with it and
// false without.
bool DataStore::getBoolKey(std::string_view key, bool otherwise) const {
    const std::string value = getKey(key);
    return value == "true" || (otherwise && value != "false");
}

bool DataStore::setKey(std::string_view key, std::string_view value, int validity) {
    if (isPersistenceOff()) return true;
    const std::string canonical = getCanonicalKey(key);
    bool stored = true;
    std::string entry(value);
    if (type_ == DataStoreType::ResponseCache) {
        // exchange hands the content to KVStore and leaves the canonical key in entry, so the
        // packet doesn't carry the content.
        stored = KVStore::getInstance()->add(canonical, std::exchange(entry, canonical));
    } else if (type_ == DataStoreType::FileCache) {
        stored = createCacheFile(canonical, std::exchange(entry, canonical));
    }
    packet_.dataMap[canonical] = entry;
    if (validity >= 1) packet_.metaMap[canonical] = {wallMilliseconds(), validity};
    // The push stands first so that it runs even when stored is already false.
    if (type_ != DataStoreType::InMemory) stored = pushToPersistentStore() && stored;
    return stored;
}

std::string DataStore::getCanonicalKey(std::string_view key) const {
    return persistentKey_ + "_" + std::string(key);
}
// Cache file names contain this number, so another hash would no longer find the files already
// there. As it is signed, it can begin with a minus.
std::string DataStore::getHashIdForUrl(std::string_view text) {
    return Utilities::i64tos(static_cast<std::int64_t>(cityHash64(text)));
}
// Validity is in minutes, and a negative one never expires. With 1, a stamp at 59,999 ms is still
// good at 60,000 (age 1) and expired at 120,000 (age 2), so an entry lasts between one and two
// minutes.
bool DataStore::isEntryExpired(const DataPacketMeta& meta) {
    // Whole minutes of the clock. A stamp from the future counts as expired: the clock was set back.
    const std::int64_t age = wallMilliseconds() / Minute - meta.c_time / Minute;
    return meta.c_validity >= 0 && (age < 0 || age > meta.c_validity);
}

// The cast makes a negative value huge, so one comparison covers both ends of the range.
std::string_view DataStore::GetDataStoreTypeString(DataStoreType type) {
    return std::size_t(type) < std::size(TypeNames) ? TypeNames[std::size_t(type)] : "";
}
std::string DataStore::getCacheFolder() {
    return FileUtils::getDocumentPath(CacheDirName);
}
std::string DataStore::getFileContent(const std::string& path) {
    return files().text(path);
}

bool DataStore::isDocument() const {
    return type_ == DataStoreType::LocalSettings || type_ == DataStoreType::UserSettings ||
           type_ == DataStoreType::CloudSettings;
}
// With hash 123 and the file name a.png the result ends in 123_a.png; the number keeps equal file
// names from different keys apart.
std::string DataStore::getCacheFilePath(const std::string& name) {
    std::string file = getHashIdForUrl(name);
    if (const std::string ending = FileUtils::getFileName(name); !ending.empty()) file += "_" + ending;
    return FileUtils::getDocumentPath(std::string(CacheDirName) + "/" + file);
}
bool DataStore::createCacheFile(const std::string& name, std::string_view content) {
    logDetail("DataStore::createCacheFile:cache file created: " + getCacheFilePath(name));
    return FileUtils::createFile(content, getCacheFilePath(name));
}
std::string DataStore::copyPath() const {
    return FileUtils::getDocumentPath(persistentKey_ + ".json");
}
// Of a copy that couldn't be read.
std::string DataStore::asidePath() const {
    return copyPath() + ".unread";
}

// Of all documents that can be read the one with the most changes counts, and the others give what it lacks; a start
// that could read none of them counts from far below, so what it stores never takes their place.
void DataStore::pullFromPersistentStore() {
    const std::string stretch = "DataStore::pullFromPersistentStore()::" + persistentKey_;
    AppProfiler::getInstance()->markS(stretch);
    // Empty text means that there is no file, nullopt that there may be one but it couldn't be
    // read; isAllRead and the renaming below depend on the difference.
    const auto readIfThere = [](const std::string& path) {
        std::error_code error;
        const bool isMissing = std::filesystem::status(path, error).type() == std::filesystem::file_type::not_found;
        return isMissing ? std::optional<std::string>("") : files().read(path);
    };
    // While this is set, pushes leave the database alone, so that they don't write over a document
    // that couldn't be read.
    isDatabaseUnread_ = !KVStore::getInstance()->canRead(persistentKey_);
    const std::string stored = KVStore::getInstance()->get(persistentKey_);
    const auto copy = readIfThere(copyPath()), aside = readIfThere(asidePath());
    packet_.changes = FarBelow;
    join(stored);
    if (copy != stored) join(copy.value_or(""));
    join(aside.value_or(""));
    const bool isAllRead = !isDatabaseUnread_ && copy && aside;
    if (isAllRead) packet_.changes = std::max<std::int64_t>(packet_.changes, 0);
    if (!copy) {  // later starts try it again
        std::error_code error;
        std::filesystem::rename(copyPath(), asidePath(), error);
    }
    const bool isStored = copy == stored && aside == "";
    // Writes the joined result back only if the places differ. The order matters: the file put
    // aside goes only after a push has succeeded and everything was read.
    if (isDocument() && !isStored && !packet_.dataMap.empty() && pushToPersistentStore() && isAllRead)
        files().remove(asidePath());  // it would be old when nothing else can be read
    logDetail("WhLog:DataStore::pullFromPersistentStore:[" + persistentKey_ +
              "]:size: " + Utilities::ui64tos(stored.size()));
    AppProfiler::getInstance()->markE(stretch);
}

// merge adds only keys that packet_ lacks, so after the swap the higher count wins: {a=1, c=4} at
// 5 joined with {a=2, b=3} at 7 gives {a=2, b=3, c=4} at 7. On a tie packet_ stays, which favours
// what was joined first.
void DataStore::join(const std::string& text) {
    if (text.empty()) return;
    auto other = deserialize(text);
    if (!other) {
        log("DataStore: damaged, put aside: " + persistentKey_);
        FileUtils::createFile(text, copyPath() + ".damaged");
        return;
    }
    if (other->changes > packet_.changes) std::swap(packet_, *other);
    packet_.dataMap.merge(other->dataMap);
    packet_.metaMap.merge(other->metaMap);
}

// The count goes up before the text is made, so that both places get the new number. One of them
// is enough for success.
bool DataStore::pushToPersistentStore() {
    ++packet_.changes;
    const std::string text = serialize();
    const bool isCopied = isDocument() && FileUtils::createFile(text, copyPath());
    return (!isDatabaseUnread_ && KVStore::getInstance()->add(persistentKey_, text)) || isCopied;
}

// The contents of a ResponseCache lie under their own keys, which the document lists, so it has to
// be read before it is removed at the end.
void DataStore::purgeStore() {
    if (type_ == DataStoreType::ResponseCache) {
        const auto old = deserialize(KVStore::getInstance()->get(persistentKey_)).value_or(DataStorePacket());
        for (const auto& [canonical, value] : old.dataMap) KVStore::getInstance()->remove(canonical);
    }
    // With what the list has lost, or a killed process has left half written.
    if (type_ == DataStoreType::FileCache) files().remove(getCacheFolder());
    if (isDocument())
        for (const std::string& copy : {copyPath(), asidePath()}) files().remove(copy);
    KVStore::getInstance()->remove(persistentKey_);
}

// Maps become arrays of key and value pairs, and deserialize looks for the same member names.
// Lengths are passed along, so a zero byte inside a value doesn't cut it short.
std::string DataStore::serialize() const {
    rapidjson::StringBuffer text;
    rapidjson::PrettyWriter<rapidjson::StringBuffer> writer(text);
    auto member = [&writer](const char* name, const std::string& value) {
        writer.Key(name);
        writer.String(value.data(), rapidjson::SizeType(value.size()));
    };
    writer.StartObject();
    member("packetName", packet_.packetName);
    member("version", packet_.version);
    writer.Key("changes");
    writer.Int64(packet_.changes);
    writer.Key("dataMap");
    writer.StartArray();
    for (const auto& [key, value] : packet_.dataMap) {
        writer.StartObject();
        member("key", key);
        member("value", value);
        writer.EndObject();
    }
    writer.EndArray();
    writer.Key("metaMap");
    writer.StartArray();
    for (const auto& [key, meta] : packet_.metaMap) {
        writer.StartObject();
        member("key", key);
        writer.Key("value");
        writer.StartObject();
        writer.Key("c_time");
        writer.Int64(meta.c_time);
        writer.Key("c_validity");
        writer.Int(meta.c_validity);
        writer.EndObject();
        writer.EndObject();
    }
    writer.EndArray();
    writer.EndObject();
    return {text.GetString(), text.GetSize()};
}

// nullopt means damaged: the text can't be parsed or has no dataMap. A key that occurs twice keeps
// its last value.
std::optional<DataStorePacket> DataStore::deserialize(const std::string& text) {
    JsonDictionary json;
    if (!json.initWithDescription(text) || !json.hasMember("dataMap")) return std::nullopt;
    DataStorePacket packet{.packetName = json.getItemStringValue("packetName"),
                           .version = json.getItemStringValue("version"),
                           .changes = std::int64_t(json.getItemInt64Value("changes"))};
    for (const JsonDictionary& item : json.getItems("dataMap"))
        packet.dataMap[item.getItemStringValue("key")] = item.getItemStringValue("value");
    for (const JsonDictionary& item : json.getItems("metaMap")) {
        const JsonDictionary meta = item.getSubDictionary("value");
        packet.metaMap[item.getItemStringValue("key")] = {std::int64_t(meta.getItemInt64Value("c_time")),
                                                          meta.getItemIntValue("c_validity")};
    }
    return packet;
}

}  // namespace WhApp::Storage
