// The base of all activities: who they are, the home button, and the records of their start and end.
//
// A class sets its name and ad slots in its constructor, and builds its screen in `onFirstEnter`. The base
// version adds the home button at the topmost z: what is added at that z after the call lies over it.
// What it does when the child goes belongs into `leave`, which calls the base version too.
#pragma once

#include "common/WhApp.h"
#include "controls/ui/LayoutHelper.h"

namespace WhApp::Common {
class SwipeGestureRecognizer;
}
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

    void onFirstEnter() override;
    void leave() override;

    // --- events: an activity appends to `eventListeners` and calls these two itself
    virtual void registerEventListeners();    // each once, however often it is called
    virtual void unregisterEventListeners();  // only this layer's

    // --- hooks
    virtual void onActivityExitHandle() {}  // before the home button leaves
    virtual void navigateToNextPage(const std::string& uri);
    virtual void navigateToPrevPage(const std::string& uri);

    // --- leaving. Nothing happens while an ad is being exchanged.
    virtual void addHomeButton();     // once; a page whose manager has one needs none
    virtual void navigateCallback();  // what it does
    void navigateToHome();

    // --- the strip of suggestions. It hears its event and the upward flick by itself.
    void addSuggestionListView();
    void showSuggestionListView();  // opens or closes it
    void addGestureRecognizers();
    void onSwipe(const SwipeGestureRecognizer* swipe);

    // The folder, with "/", of the pack that a page's URI asks for; empty when there is none on the device.
    static std::string assetPackRootOf(const std::string& uri);
    void playAudioFromId(const std::string& id);
    void showLayoutDebugGrid(const GridSchema& grid, std::string_view hexColor);

    std::string pageInName;         // by which analytics hears that it was opened; empty: that of its row
    void* interPageData = nullptr;  // of the manager that runs several pages; not owned

protected:
    struct EventListener {
        std::string event;
        std::function<void(void*)> heard;
    };

    std::string activityName = "ActivityBaseLayer";
    std::string adId, interstitialAdId;
    std::string backwardUri, forwardUri;
    std::string assetPackRoot;  // folder of the activity's downloaded pictures, with "/"
    SuggestionListView* suggestionListView = nullptr;
    std::vector<EventListener> eventListeners;

private:
    std::vector<Ref<Listener>> registeredListeners_;
};

}  // namespace WhApp::ActivityCommon
