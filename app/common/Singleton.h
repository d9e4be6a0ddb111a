// The services that all code shares: made on first use, and there until the app ends. A device may start the app again
// in the same process; then it begins with new ones.
#pragma once

#include <utility>
#include <vector>

namespace WhApp::Common {

class Singletons {
public:
    // Ends all services, the newest first. What is stored stays.
    static void endAll() {
        while (!all_.empty()) {
            const auto end = all_.back();
            all_.pop_back();
            end();
        }
    }

private:
    template <class T>
    friend class Singleton;
    static inline std::vector<void (*)()>& all_ = *new std::vector<void (*)()>;  // nothing ends them with the process
};

template <class T>
class Singleton {
public:
    static T* getInstance() {
        if (!instance_) {
            instance_ = new T;
            Singletons::all_.push_back([] { delete std::exchange(instance_, nullptr); });
        }
        return instance_;
    }
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() = default;
    ~Singleton() = default;

private:
    static inline T* instance_ = nullptr;
};

}  // namespace WhApp::Common
