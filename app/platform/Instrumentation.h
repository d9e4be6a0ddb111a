// The analytics recorder. Reports become events in a queue, which is posted in batches to the configured
// server; what is unsent survives a restart. Each report is also forwarded to the platform's own
// analytics. Without a configured server nothing leaves the device.
#pragma once

#include "common/Singleton.h"
#include "platform/InstEvent.h"

#include <cstdint>
#include <deque>
#include <string>
#include <vector>

namespace engine {
struct HttpResponse;
}

namespace WhApp::Common {

class Instrumentation : public Singleton<Instrumentation> {
public:
    Instrumentation() = default;  // for tests; the app has one

    // Each records an event and forwards it. True when the event could be sent at once.
    bool logEvent(EventType type);
    bool logEvent(EventType type, EventParameters parameters);
    bool logEventWithCustomAttribute(EventType type, EventParameters parameters);
    bool logEventWithContext(EventType type, const std::string& context);
    bool logEventWithName(EventType type, const std::string& name);
    // These only forward to the platform's analytics, and record nothing.
    void logFBAEvent(EventType type, const EventParameters& parameters);
    void sendFBAEvent(EventType type, const EventParameters& parameters);

    bool storeDataToDisk();
    bool restoreDataFromDisk();

    bool addEventToQueue(InstEvent event, bool force);
    bool sendEvent(bool force);
    bool sendMessage(const std::string& body);  // false when analytics are off or have no server
    static std::string getInstServer();
    std::vector<std::string> getInstRequestHeaders() const;
    static std::string serializeInstMessage(const InstMessage& message);
    static InstMessage deserializeInstMessage(const std::string& text);

    // Asked from the device once.
    const std::string& getDeviceName();
    const std::string& getDeviceArch();
    const std::string& getOsName();
    const std::string& getScreenSize();
    const std::string& getLang();
    const std::string& getMkt();

    std::size_t queueLength() const { return queue_.size(); }

private:
    bool record(EventType type, EventParameters* parameters);
    void enqueue(InstEvent event);
    void onHttpRequestCompleted(const HttpResponse& response);
    std::string serverUrl() const;

    bool inFlight_ = false;                     // a batch is posted and not answered
    bool sendPending_ = false;                  // asked for meanwhile
    std::optional<std::int64_t> lastSendTime_;  // `ticks`
    InstMessage batch_;                         // the one in flight
    std::string sessionId_, impressionId_, context_;
    std::deque<InstEvent> queue_;  // oldest first
    std::string deviceName_, deviceArch_, osName_, screenSize_, lang_, mkt_;
};

}  // namespace WhApp::Common
