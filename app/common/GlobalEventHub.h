// App-wide news from the platform and the services, for whatever screens and managers happen to be alive.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

#include <functional>

namespace WhApp::Common {

enum class GlobalEvent {
    AppRatedOnStore = 0,
    FacebookShareCompleted = 2,       // value: result code, 0 for success
    FacebookLoginCompleted = 4,       // value: 0 logged in, -1 failed
    InterstitialAdStatusChanged = 8,  // value: 1 loaded, 0 completed, -1 cancelled or failed
};

class GlobalEventHub : public Singleton<GlobalEventHub> {
public:
    using Handle = unsigned;  // of a listener; 0 is none. An owner gives its handles back when it leaves

    Handle registerEventType1(GlobalEvent event, std::function<void(int value)> heard);
    Handle registerEventType2(GlobalEvent event, std::function<void(int value, const std::string& text)> heard);
    // Gone once they have heard one event.
    Handle registerOneTimeEventType1(GlobalEvent event, std::function<void(int value)> heard);
    Handle registerOneTimeEventType2(GlobalEvent event, std::function<void(int value, const std::string& text)> heard);
    void deregisterEvent(Handle handle);

    // Reaches those who were listening when it was raised, also the ones that leave meanwhile. A listener
    // may raise events itself.
    void executeEvent(GlobalEvent event, int value, const std::string& text = {});

private:
    struct Listener {
        Handle handle;
        GlobalEvent event;
        bool isOneTime;
        std::function<void(int, const std::string&)> heard;
    };
    Handle add(GlobalEvent event, bool isOneTime, std::function<void(int, const std::string&)> heard);

    std::vector<Listener> listeners_;  // in the order of registration
    Handle lastHandle_ = 0;
};

}  // namespace WhApp::Common
