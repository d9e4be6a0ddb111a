// Puts a platform and a configuration of its own in the place of the app's for the length of a test.
#pragma once

#include "common/AppManager.h"
#include "platform/DeviceInfo.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"

using namespace WhApp;

// Answers with fixed values except for the fields, which are read on every call. A test can
// therefore change the host or switch sending off midway, and the next question gets the new
// answer.
struct TestConfiguration : ConfigurationBase {
    std::string name = "Quiz", host = "analytics.example", activity;
    bool sendsAnalytics = true;

    std::string getKey(std::string_view) override { return ""; }
    std::string appName() override { return name; }
    std::string getAppActivityName() override { return activity; }
    std::string appVersion() override { return "1.2 b"; }
    bool isDebug() override { return false; }
    bool isInstEnabled() override { return sendsAnalytics; }
    std::string getInstServerHostUrl() override { return host; }
    std::string getInstServerApplicationKey() override { return "app-key"; }
    std::string getInstServerRestApiKey() override { return "rest-key"; }
    std::string getResourceServer() override { return ""; }
};

// Records what would leave the app. No post completes by itself: the test decides when, and with
// what result, by calling the stored callback.
struct TestPlatform : PlatformInteropBase {
    struct Post {
        std::string url;
        std::vector<std::string> headers;
        std::string body;
        std::function<void(const HttpResponse&)> completed;
    };
    std::vector<Post> posts;
    std::vector<std::string> forwarded;
    std::string market = "not-defined";
    bool isOnline = true;
    int guids = 0;

    bool httpPost(const std::string& url, const std::vector<std::string>& headers, const std::string& body,
                  std::function<void(const HttpResponse&)> completed) override {
        posts.push_back({url, headers, body, std::move(completed)});
        // True reports the post as accepted, though its outcome is still open until completed is
        // called.
        return true;
    }
    // Counting up gives ids that differ within a test, so equal ids mean that one was reused.
    std::string createGuid() override { return "guid" + std::to_string(++guids); }
    std::string getMarket() override { return market; }
    bool isNetworkConnected() override { return isOnline; }
    void logFBAEvent(EventType type, const EventParameters& parameters) override {
        // Keeps the type and the number of parameters, not their contents: type 49 with two
        // parameters becomes "49:2".
        forwarded.push_back(std::to_string(type) + ":" + std::to_string(parameters.size()));
    }
};

class PlatformTest : public testing::Test {
protected:
    PlatformTest() {
        stage().reset();
        app().setConfigInstance(&configuration);
        app().setPlatformInteropInstance(&platform);
        app().setDeviceInfoInstance(DeviceInfo::getInstance());
    }
    ~PlatformTest() override {
        // The stage is cleared while the app still points at the test's objects. The earlier
        // pointers go back before configuration and platform are destroyed, since members outlive
        // the destructor's body.
        stage().reset();
        app().setConfigInstance(earlierConfiguration_);
        app().setPlatformInteropInstance(earlierPlatform_);
        app().setDeviceInfoInstance(earlierDevice_);
    }
    static AppManager& app() { return *AppManager::get(); }

    TestConfiguration configuration;
    TestPlatform platform;

private:
    // These initialisers run before the constructor's body, so they catch the app's own instances.
    // Assigned after the set calls, they would hold the test's objects instead.
    ConfigurationBase* const earlierConfiguration_ = app().getConfigInstance();
    PlatformInteropBase* const earlierPlatform_ = app().getPlatformInterop();
    DeviceInfoBase* const earlierDevice_ = app().getDeviceInfo();
};
