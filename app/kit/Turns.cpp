/*
 * Keeps a position in a list between visits, as a number in the user settings, and brings it back
 * into range when read, as the list may have become shorter.
 */
#include "kit/Turns.h"

#include "common/AppManager.h"
#include "storage/DataStore.h"

namespace WhApp::Controls {

int indexOrFirst(int index, std::size_t count) {
    // An empty list also gives 0, so check the count before using the answer.
    return index >= 0 && std::size_t(index) < count ? index : 0;
}

int storedIndex(std::string_view key, std::size_t count) {
    return indexOrFirst(AppManager::userSettings()->getIntKey(key), count);
}

void storeIndex(std::string_view key, int index) {
    AppManager::userSettings()->setKey(key, std::to_string(index));
}

int resumeIndex(std::string_view key, std::size_t count, int first) {
    const int index = indexOrFirst(AppManager::userSettings()->getIntKey(key, first), count);
    // Written back, so that a default or corrected index is stored too.
    storeIndex(key, index);
    return index;
}

}  // namespace WhApp::Controls
