// One recorded analytics event, and a batch of them as it is sent and stored.
#pragma once

#include "platform/EventType.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace WhApp::Common {

struct InstEvent {
    std::string sessionId;
    std::string impressionId;
    std::string eventId;         // by which the endpoint's answer and the queue know the event
    std::int64_t timestamp = 0;  // milliseconds
    std::string userId;
    std::string context;
    std::string eventType;
    std::string eventName;
    std::optional<EventParameters> attributes;
    std::string appName;
    std::string deviceName;
    std::string osName;
    std::string deviceArch;
    std::string screenSize;
    std::string lang;
    std::string mkt;

    static std::string GetStringFromInstType(EventType type);  // "none" for a number without a name
};

struct InstMessage {
    std::int64_t timestamp = 0;
    std::vector<InstEvent> events;
};

}  // namespace WhApp::Common
