// The process-wide services: made on first use, there until the process ends.
#pragma once

namespace WhApp::Common {

template <class T>
class Singleton {
public:
    static T* getInstance() {
        static T* instance = new T;  // never destroyed: layers that go late still use their services
        return instance;
    }
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

protected:
    Singleton() = default;
    ~Singleton() = default;
};

}  // namespace WhApp::Common
