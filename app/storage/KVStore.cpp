/*
 * Passes texts to and from the engine's one database, which `database` opens on demand. Callers
 * therefore need no opening step, and may go on after `release`.
 */
#include "storage/KVStore.h"

#include "common/AppManager.h"
#include "common/Utilities.h"

namespace WhApp::Storage {

namespace {

// Opened when first needed, also after `release`.
engine::Storage& database() {
    if (!storage().isOpen()) {
        // An app named Demo gets whdemo.sqlite in the writable folder.
        std::string app = AppManager::appName();
        Utilities::tolower(app);
        storage().open(files().writable() + "wh" + app + ".sqlite");
    }
    return storage();
}

}  // namespace

bool KVStore::add(const std::string& key, const std::string& value) {
    const bool stored = database().set(key.c_str(), value.c_str());  // both end at the first NUL
    if (!stored) log("KVStore::add: not stored: " + key);
    return stored;
}
std::string KVStore::get(const std::string& key) const {
    // An absent key and a stored empty text look the same to the caller.
    return database().get(key).value_or("");
}
bool KVStore::canRead(const std::string& key) const {
    return database().canRead(key);
}
void KVStore::remove(const std::string& key) {
    database().remove(key);
}
void KVStore::release() {
    storage().close();
}

}  // namespace WhApp::Storage
