// Runs an activity of several pages that follow one another in one scene: it changes the pages, and keeps the ads,
// the menu, the music and the reports. It hears its pages' events with `on`. Its row is a `ManagerRow`.
#pragma once

#include "activities/framework/ActivityAds.h"
#include "activities/framework/ActivityFactory.h"
#include "platform/InstEvent.h"

namespace WhApp::ActivityCommon {

struct ManagerSettings {
    std::string_view adName = "Activity";  // between "WHAdId_" and "_Top" or "_Interstitial"
    std::string_view pageName;             // in reports, in lower case; empty: there are none
    std::string_view context;              // "_start" and "_exit" are added
    bool hasMusic = true;
};

class MultiPageActivityManager : public ActivityAds {
public:
    void onFirstEnter() override;
    void leave() override;

protected:
    MultiPageActivityManager(const ManagerSettings& settings, std::string uri);

    virtual void loadFirstPage() = 0;  // once
    // No button for an empty function. While an ad is being exchanged, neither answers.
    void addNavigationMenu(std::function<void()> left, std::function<void()> right = {});
    // With a fresh banner. The page before goes, unless the caller has taken it out of `activityLayer`; the
    // full-screen ad that was prepared is dropped. A null page changes nothing.
    bool showPage(Node* page);
    void report(EventType event, std::string_view contextEnding) const;

    std::string pageUri;
    Node* activityLayer = nullptr;

private:
    const ManagerSettings settings_;
};

template <class Manager>
struct ManagerRow : ActivityManagerRow {
    explicit ManagerRow(std::string_view pageId)
        : ActivityManagerRow(pageId, [](const std::string& uri) { return make<Manager>(uri); }) {}
};

}  // namespace WhApp::ActivityCommon
