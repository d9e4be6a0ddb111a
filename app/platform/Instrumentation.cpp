#include "platform/Instrumentation.h"

#include "common/AppManager.h"
#include "common/Utilities.h"
#include "engine/http.h"
#include "platform/DeviceInfoBase.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"
#include "services/JsonDictionary.h"
#include "storage/DataStore.h"

#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

namespace WhApp::Common {
namespace {

constexpr std::string_view StoreKey = "InstrumentationDataStore";
constexpr std::size_t LargestBatch = 20;
constexpr std::size_t LargestStore = 5000;
constexpr std::size_t LongestQueue = 6000;   // when nothing can be sent, the oldest events give way
constexpr std::int64_t SessionGap = 120000;  // milliseconds without a batch that end a session
constexpr std::int64_t SendInterval = 5000;

// The texts of an event under the names that they are sent by, in this order.
constexpr std::pair<const char*, std::string InstEvent::*> EventTexts[] = {
    {"sessionId", &InstEvent::sessionId},
    {"impressionId", &InstEvent::impressionId},
    {"eventId", &InstEvent::eventId},
    {"userId", &InstEvent::userId},
    {"context", &InstEvent::context},
    {"eventType", &InstEvent::eventType},
    {"eventName", &InstEvent::eventName},
    {"d_name", &InstEvent::deviceName},
    {"d_osname", &InstEvent::osName},
    {"d_arch", &InstEvent::deviceArch},
    {"d_screen", &InstEvent::screenSize},
    {"lang", &InstEvent::lang},
    {"mkt", &InstEvent::mkt},
};

PlatformInteropBase& platform() {
    return *AppManager::get()->getPlatformInterop();
}
void adviseContext(const EventParameters& parameters) {
    if (!parameters.count("context")) logDetail("No context provided. Please provide one");
}

bool maySend() {
    return config()->isInstEnabled() && !Instrumentation::getInstServer().empty();
}

// Takes an entry out of the parameters.
std::optional<std::string> take(EventParameters* parameters, const char* key) {
    if (!parameters) return std::nullopt;
    auto entry = parameters->extract(key);
    return entry ? std::optional(std::move(entry.mapped())) : std::nullopt;
}

}  // namespace

// --- reports ----------------------------------------------------------------------------------------

bool Instrumentation::logEvent(EventType type) {
    return record(type, nullptr);
}
bool Instrumentation::logEvent(EventType type, EventParameters parameters) {
    return record(type, &parameters);
}

bool Instrumentation::logEventWithCustomAttribute(EventType type, EventParameters parameters) {
    return record(type, &parameters);
}

bool Instrumentation::logEventWithContext(EventType type, const std::string& context) {
    return logEvent(type, {{"context", context}});
}

bool Instrumentation::logEventWithName(EventType type, const std::string& name) {
    logDetail("WhLog::Instrumentation::logEventWithName EventType::" + InstEvent::GetStringFromInstType(type) +
              " and EventName::" + name);
    return logEvent(type, {{"eventName", name}});
}

void Instrumentation::logFBAEvent(EventType type, const EventParameters& parameters) {
    adviseContext(parameters);
    platform().logFBAEvent(type, parameters);
}

void Instrumentation::sendFBAEvent(EventType type, const EventParameters& parameters) {
    adviseContext(parameters);
    platform().sendFBAEvent(InstEvent::GetStringFromInstType(type), parameters);
}

bool Instrumentation::record(EventType type, EventParameters* parameters) {
    platform().logGoogleAnalyticsEvent(type, parameters);

    const std::optional<std::string> context = take(parameters, "context");
    const bool opensSession = type == EventType::launch || type == EventType::resume;
    const bool opensImpression = opensSession || type == EventType::pagein;
    const bool wasIdle = !lastSendTime_ || ticks() - *lastSendTime_ > SessionGap;
    if (opensSession || wasIdle) sessionId_ = platform().createGuid();
    if (opensImpression || wasIdle) {
        impressionId_ = platform().createGuid();
        context_ = context.value_or(opensImpression ? "NA" : context_);
    }

    InstEvent event;
    event.appName = AppManager::appName();
    event.sessionId = sessionId_;
    event.impressionId = impressionId_;
    event.eventId = platform().createGuid();
    event.timestamp = Utilities::getTicks();
    event.userId = Utilities::getUserId();
    event.context = context_;
    event.eventType = InstEvent::GetStringFromInstType(type);
    event.eventName = take(parameters, "eventName").value_or(event.eventType);
    logDetail("WhLog:Instrumentation:logEvent:(" + event.eventType + ", " + event.eventName + ")");
    if (parameters) event.attributes = *parameters;
    event.deviceName = getDeviceName();
    event.deviceArch = getDeviceArch();
    event.osName = getOsName();
    event.screenSize = getScreenSize();
    event.lang = getLang();
    event.mkt = getMkt();
    enqueue(std::move(event));
    return sendEvent(true);
}

void Instrumentation::enqueue(InstEvent event) {
    if (queue_.size() >= LongestQueue) queue_.pop_front();
    queue_.push_back(std::move(event));
}

// --- sending ----------------------------------------------------------------------------------------

bool Instrumentation::addEventToQueue(InstEvent event, bool force) {
    enqueue(std::move(event));
    sendEvent(force);
    return true;
}

bool Instrumentation::sendEvent(bool force) {
    const std::int64_t now = ticks();
    if (inFlight_ || (!force && lastSendTime_ && now - *lastSendTime_ < SendInterval)) {
        sendPending_ = true;
        return false;
    }
    if (queue_.empty()) return true;
    lastSendTime_ = now;  // also when nothing may be posted: the session goes on
    if (!maySend()) return false;
    inFlight_ = true;
    const auto end = queue_.begin() + std::ptrdiff_t(std::min(LargestBatch, queue_.size()));
    batch_ = {Utilities::getTicks(), {queue_.begin(), end}};
    return sendMessage(serializeInstMessage(batch_));
}

bool Instrumentation::sendMessage(const std::string& body) {
    if (!maySend()) return false;
    platform().httpPost(serverUrl(), getInstRequestHeaders(), body,
                        [this](const HttpResponse& response) { onHttpRequestCompleted(response); });
    return true;
}

std::string Instrumentation::getInstServer() {
    return config()->getInstServerHostUrl();
}

std::string Instrumentation::serverUrl() const {
    return Utilities::format("{0}?{1}=true&app={2}&appversion={3}", Utilities::getServerOrigin(getInstServer()),
                             config()->isDebug() ? "debug" : "prod",
                             Utilities::urlencode(AppManager::get()->getDeviceInfo()->getAppName()),
                             Utilities::urlencode(config()->appVersion()));
}

std::vector<std::string> Instrumentation::getInstRequestHeaders() const {
    return {"X-Parse-Application-Id: " + config()->getInstServerApplicationKey(),
            "X-Parse-REST-API-Key: " + config()->getInstServerRestApiKey()};
}

void Instrumentation::onHttpRequestCompleted(const HttpResponse& response) {
    inFlight_ = false;
    if (!response.succeeded || queue_.size() < batch_.events.size()) return;
    for (const InstEvent& sent : batch_.events) {
        if (queue_.empty() || queue_.front().eventId != sent.eventId) break;
        queue_.pop_front();
    }
    if (std::exchange(sendPending_, false)) sendEvent(false);
}

// --- keeping ----------------------------------------------------------------------------------------

bool Instrumentation::storeDataToDisk() {
    // What an earlier pause stored in this run is older than all that is queued.
    const std::deque<InstEvent> newer = std::exchange(queue_, {});
    restoreDataFromDisk();
    for (const InstEvent& event : newer) enqueue(event);
    lastSendTime_ = ticks();
    if (queue_.size() > LargestStore) return true;
    const InstMessage message{Utilities::getTicks(), {queue_.begin(), queue_.end()}};
    AppManager::getCache()->setKey(StoreKey, serializeInstMessage(message));
    queue_.clear();
    return true;
}

bool Instrumentation::restoreDataFromDisk() {
    InstMessage stored = deserializeInstMessage(AppManager::getCache()->getKey(StoreKey));
    std::move(stored.events.begin(), stored.events.end(), std::back_inserter(queue_));
    AppManager::getCache()->setKey(StoreKey, "");
    return true;
}

std::string Instrumentation::serializeInstMessage(const InstMessage& message) {
    rapidjson::StringBuffer buffer;
    rapidjson::PrettyWriter writer(buffer);
    const auto text = [&](const char* key, const std::string& value) {
        writer.Key(key);
        writer.String(value.data(), rapidjson::SizeType(value.size()));
    };
    writer.StartObject();
    writer.Key("timestamp");
    writer.Int64(message.timestamp);
    writer.Key("events");
    writer.StartArray();
    for (const InstEvent& event : message.events) {
        writer.StartObject();
        text("appName", event.appName);
        writer.Key("timestamp");
        writer.Int64(event.timestamp);
        for (const auto& [key, member] : EventTexts) text(key, event.*member);
        if (event.attributes) {
            writer.Key("ev_attributes");
            writer.StartArray();
            for (const auto& [key, value] : *event.attributes) {
                writer.StartObject();
                text("key", key);
                text("value", value);
                writer.EndObject();
            }
            writer.EndArray();
        }
        writer.EndObject();
    }
    writer.EndArray();
    writer.EndObject();
    return {buffer.GetString(), buffer.GetSize()};
}

InstMessage Instrumentation::deserializeInstMessage(const std::string& text) {
    InstMessage message;
    JsonDictionary json;
    if (!json.initWithDescription(text)) return message;
    for (const JsonDictionary& item : json.getItems("events")) {
        InstEvent& event = message.events.emplace_back();
        event.appName = item.getItemStringValue("appName");
        event.timestamp = std::int64_t(item.getItemInt64Value("timestamp"));
        for (const auto& [key, member] : EventTexts) event.*member = item.getItemStringValue(key);
        event.attributes.emplace();
        for (const JsonDictionary& attribute : item.getItems("ev_attributes"))
            event.attributes->emplace(attribute.getItemStringValue("key"), attribute.getItemStringValue("value"));
    }
    return message;
}

// --- the device -------------------------------------------------------------------------------------

namespace {

const std::string& known(std::string& text, std::string (DeviceInfoBase::*ask)()) {
    if (text.empty()) text = (AppManager::get()->getDeviceInfo()->*ask)();
    return text;
}

}  // namespace

const std::string& Instrumentation::getDeviceName() {
    return known(deviceName_, &DeviceInfoBase::getDeviceName);
}
const std::string& Instrumentation::getDeviceArch() {
    return known(deviceArch_, &DeviceInfoBase::getDeviceArch);
}
const std::string& Instrumentation::getOsName() {
    return known(osName_, &DeviceInfoBase::getOsName);
}
const std::string& Instrumentation::getScreenSize() {
    return known(screenSize_, &DeviceInfoBase::getScreenSize);
}
const std::string& Instrumentation::getLang() {
    return known(lang_, &DeviceInfoBase::getLang);
}
const std::string& Instrumentation::getMkt() {
    return known(mkt_, &DeviceInfoBase::getMkt);
}

}  // namespace WhApp::Common
