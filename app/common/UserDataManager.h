// What is known of the user's history with the app. All of it lives in the user store.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

namespace WhApp::Common {

class UserDataManager : public Singleton<UserDataManager> {
public:
    // --- what the user told the app rater, which stores "true" or "false" under this key
    static constexpr std::string_view DidUserLikeTheApp = "didUserLikeTheApp";
    bool hasUserGivenFeedbackAboutApp() const;
    bool hasUserGivenPositiveFeedbackAboutApp() const;
    bool hasUserRatedTheApp() const;  // in the store
    void markAppRatedOnStore();

    bool isFirstLaunch();                    // true once in the life of an installation
    std::int64_t getFirstLaunchTimeStamp();  // wall clock, milliseconds
    void setFirstLaunchTimeStamp();          // now

    // --- levels that a sibling app keeps here
    int getJZVCurentLevel();
    int getJZVCurentMasterLevel();
    void setJZVCurentLevel(const std::string& level);
    void setJZVCurentMasterLevel(const std::string& level);

    void setMobileAdsInitializedFlag(bool initialized);  // the ad platform has started
    bool getMobileAdsInitializedFlag() const;

private:
    friend class Singleton<UserDataManager>;
    UserDataManager();
};

}  // namespace WhApp::Common
