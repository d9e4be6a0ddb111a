// The settings of this app where they differ from those that the maker's apps share.
#pragma once

#include "common/Singleton.h"
#include "services/ConfigurationBase.h"

namespace WhApp::Common {

class Configuration : public ConfigurationBase, public Singleton<Configuration> {
public:
    std::string appName() override;
    std::string appVersion() override;
    std::string getAppActivityName() override { return "com.wrenhollow.tallycove"; }

    // The shared files first, then every other "resource_FAMILY_en.xlf" and "audio_FAMILY_en.xlf" of their folders.
    std::vector<std::string> getLanguageUriList() override;
    std::vector<std::string> getAudioUriList() override;

    bool isDebug() override { return false; }
    bool isCacheEnabled() override { return true; }
    bool hasSplashAnimation() override { return true; }
    std::string getSplashColor() override { return "FFFFEF"; }
    bool hasImageTitleOnHomePage() override { return true; }
    std::string getScoreboardType() override { return "scoreboard_5"; }

    bool hasRateUs() override { return false; }
    bool hasFacebookShare() override { return true; }
    std::string getStoreProtocol() override { return "market://"; }
    std::string getMoreAppsStoreUrl() override { return "https://store.wrenhollow.example/apps"; }
    bool isFirebaseRemoteConfigSupported() override { return true; }
    bool hasPlatformPanelAdSupport() override { return true; }

private:
    friend class Singleton<Configuration>;
    Configuration() = default;

    bool hasReportedFallback_ = false;
};

}  // namespace WhApp::Common
