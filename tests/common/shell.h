// An app on a new device: no stored data, settings and a platform that the test can change and ask, and
// pages that are empty scenes named after their URI.
#pragma once

#include "common/BaseScene.h"
#include "common/BigFactory.h"
#include "common/Navigator.h"
#include "platform/InstEvent.h"
#include "platform/PlatformInteropBase.h"
#include "startup/AppInit.h"
#include "tests/support/fingers.h"
#include "tests/support/package.h"

namespace WhApp {

// A test configures the app by filling keys. A key that is not in the map reads as an empty
// string.
struct Settings : PackageTest::Settings {
    // std::less<> lets getKey look up a string_view without building a std::string first.
    std::map<std::string, std::string, std::less<>> keys;

    std::string getKey(std::string_view key) override { return keys.contains(key) ? keys.find(key)->second : ""; }
    // A key stored with an empty value counts as missing too, so it also gives the other value.
    std::string getKey(std::string_view key, std::string_view otherwise) override {
        return getKey(key).empty() ? std::string(otherwise) : getKey(key);
    }
    // Just the exact words "true" and "false" decide. A missing key or a text like "1" gives the
    // value of otherwise.
    bool getBoolKey(std::string_view key, bool otherwise) override {
        return getKey(key) == "true" || (getKey(key) != "false" && otherwise);
    }
    std::string getStoreProtocol() override { return "market://"; }
    std::string getResourceServer() override { return getKey("ResourceServer"); }
    std::string getMoreAppsStoreUrl() override { return "https://store.example/apps"; }
    bool isDebug() override { return false; }
};

// Writes down what the app asks for, as "operation:argument", and every report, as "event parameter=value".
struct Platform : PlatformInteropBase {
    // In the order of the calls. startAnew passes on the same Platform, so entries from before it
    // stay in the list.
    std::vector<std::string> calls;
    std::vector<std::string> reports;

    // Counts up from 1, so a test can foretell the ids: "guid-1", then "guid-2".
    std::string createGuid() override { return "guid-" + std::to_string(++guids_); }
    bool openUrl(const std::string& url) override { return note("openUrl:" + url); }
    bool openStoreUrl(const std::string& url) override { return note("openStoreUrl:" + url); }
    bool ShowDialog(const std::string& name) override { return note("ShowDialog:" + name); }
    void shareOnSocialMedia(const std::string& app, const std::string&, const std::string&) override {
        note("shareOnSocialMedia:" + app);
    }
    bool shareOnFacebook(const std::string&, const std::string& link) override {
        return note("shareOnFacebook:" + link);
    }
    std::string getPackLocation(const std::string& pack) override { return pack == "zoo_asset_pack" ? "/zoo" : ""; }
    void subscribeToTopicForNotifications(const std::string& topic) override { note("subscribe:" + topic); }
    void unsubscribeToTopicForNotifications(const std::string& topic) override { note("unsubscribe:" + topic); }
    void logGoogleAnalyticsEvent(EventType type, EventParameters* parameters) override {
        report(type, parameters ? *parameters : EventParameters{});
    }
    void logFBAEvent(EventType type, const EventParameters& parameters) override { report(type, parameters); }

private:
    // Returns true so that an override can record its call and report success in one expression.
    bool note(std::string call) {
        calls.push_back(std::move(call));
        return true;
    }
    void report(EventType type, const EventParameters& parameters) {
        std::string line = InstEvent::GetStringFromInstType(type);
        for (const auto& [key, value] : parameters) line += " " + key + "=" + value;
        reports.push_back(line);
    }
    int guids_ = 0;
};

// AppManager gets the addresses of settings and platform, so the app must end before these members
// are destroyed; TearDown sees to that. A derived fixture with its own SetUp has to call this one
// first.
class Shell : public PackageTest, protected testing_support::Fingers {
protected:
    void SetUp() override;
    void TearDown() override;
    void startAnew();  // what is stored stays

    static constexpr const char* Home = "appprotocol://scene/?id=Tallycove";
    static std::string page(const std::string& id) { return "appprotocol://page?id=" + id; }
    static void addPage(std::string_view name);  // an empty one
    // The page on stage, by its URI.
    static std::string shown() { return stage().scene() ? stage().scene()->name() : ""; }
    // Steps the stage once after navigating, so that a test can ask shown() directly after the
    // call.
    static void goTo(const std::string& uri) {
        Navigator::navigateToUri(uri);
        stage().step();
    }
    static DataStore* store() { return AppManager::userSettings(); }

    // Qualified because the plain name would find the Settings inherited from PackageTest, which
    // has no keys.
    WhApp::Settings settings;
    Platform platform;
};

}  // namespace WhApp
