// Texts under keys in the app's database file.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Storage {

class KVStore : public Singleton<KVStore> {
public:
    bool add(const std::string& key, const std::string& value);  // false, and a log line, when it wasn't stored
    std::string get(const std::string& key) const;               // empty when there is none
    bool canRead(const std::string& key) const;                  // false: there may be one all the same
    void remove(const std::string& key);
    void release();  // closes the file
    ~KVStore() { release(); }
};

}  // namespace WhApp::Storage
