// The base of all activities: who they are, the home button, and the records of their start and end.
//
// A class sets its name and ad slots in its constructor, builds its screen in `onEnter` and calls the base
// version last. What it does when the child goes belongs into `leave`, which calls the base version too.
#pragma once

#include "common/WhApp.h"
#include "controls/ui/LayoutHelper.h"

namespace WhApp::Controls {
class SuggestionListView;
}

namespace WhApp::ActivityCommon {

class ActivityBaseLayer : public ColorLayer {
public:
    // --- identity
    const std::string& getActivityName() const { return activityName; }
    void setActivityName(std::string_view name) { activityName = name; }
    const std::string& getAdId() const { return adId; }
    void setAdId(std::string_view id) { adId = id; }
    const std::string& getInterstitialAdId() const { return interstitialAdId; }
    void setInterstitialAdId(std::string_view id) { interstitialAdId = id; }
    const std::string& getBackwardUri() const { return backwardUri; }
    const std::string& getForwardUri() const { return forwardUri; }
    std::string getJoinedActivityName() const;  // "NumberSequence" gives "number_sequence"

    void onEnter() override;
    void leave() override;

    // --- hooks
    virtual void registerEventListeners() {}  // for activities with events of their own, which call the two
    virtual void unregisterEventListeners() {}
    virtual void onActivityExitHandle() {}  // before the home button leaves
    virtual void navigateToNextPage(const std::string& uri);
    virtual void navigateToPrevPage(const std::string& uri);

    // --- leaving. Nothing happens while an ad is being exchanged.
    void navigateCallback();  // the home button
    void navigateToHome();

    void addSuggestionListView();
    void playAudioFromId(const std::string& id);
    void showLayoutDebugGrid(const GridSchema& grid, std::string_view hexColor);

    void* interPageData = nullptr;  // of the manager that runs several pages; not owned

protected:
    std::string activityName = "ActivityBaseLayer";
    std::string adId, interstitialAdId;
    std::string backwardUri, forwardUri;
    std::string assetPackRoot;  // folder of the activity's downloaded pictures, with "/"
    SuggestionListView* suggestionListView = nullptr;
};

}  // namespace WhApp::ActivityCommon
