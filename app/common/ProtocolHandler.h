// Carries out "appprotocol://" URIs that ask for an action: sound switches, sharing, store links and the
// like. What leads out of the child's part of the app goes through a parental gate or a question first.
#pragma once

#include "common/Singleton.h"
#include "common/WhApp.h"

#include <functional>

namespace WhApp::Common {

class ProtocolHandler : public Singleton<ProtocolHandler> {
public:
    static constexpr std::string_view GoHome = "appprotocol://home";
    static constexpr std::string_view PlayNow = "appprotocol://playnow";
    static constexpr std::string_view NoAction = "appprotocol://noaction";
    static constexpr std::string_view PlatFormSocialMediaShareUri = "appprotocol://platForm_social_media_share";
    static constexpr std::string_view HomePageSocialMediaShare = "appprotocol://social_media_share";
    static constexpr std::string_view HomePageSocialShare = "appprotocol://homepage_facebook_share";
    static constexpr std::string_view HomePageMoreApps = "appprotocol://homepage_more_apps";
    static constexpr std::string_view RateUs = "appprotocol://rateus";
    static constexpr std::string_view ParentsRateUs = "appprotocol://parents_rateus";
    static constexpr std::string_view ParentsControl = "appprotocol://parentscontrol";
    static constexpr std::string_view QuitGame = "appprotocol://quitgame";
    static constexpr std::string_view Stickers = "appprotocol://stickers";
    static constexpr std::string_view Score = "appprotocol://score";
    static constexpr std::string_view MusicOn = "appprotocol://musicon";
    static constexpr std::string_view MusicOff = "appprotocol://musicoff";
    static constexpr std::string_view MusicToggle = "appprotocol://musicToggle";
    static constexpr std::string_view SoundToggle = "appprotocol://SoundToggle";
    static constexpr std::string_view playEffect = "appprotocol://playeffect";
    static constexpr std::string_view DownloadQuarrydell = "appprotocol://downloadQuarrydell";
    static constexpr std::string_view DownloadHeronsby = "appprotocol://downloadHeronsby";
    static constexpr std::string_view parentsFacebookConnect = "appprotocol://parents_facebook_connect";
    static constexpr std::string_view parentsFacebookDisconnect = "appprotocol://parents_facebook_disconnect";
    static constexpr std::string_view parentsFacebookShare = "appprotocol://parents_facebook_share";
    static constexpr std::string_view ParentsControlV2 = "appprotocol://page?id=VaveZoz.ParentPageScene";
    static constexpr std::string_view Storypage = "appprotocol://page?id=storypage";
    static constexpr std::string_view StickerBoardV2page = "appprotocol://page?id=stickerboard_v2";

    using Handler = std::function<bool(const std::string& uri)>;
    // The handler takes every URI in which its key occurs. Where several keys occur, the one that sorts
    // first wins.
    void registerwithProtocolHandler(std::string_view key, Handler handler);

    // Anything that is no action is navigated to. Always true.
    bool execute(const std::string& uri);
    // Shows a parental gate that carries out this URI, and no other, once an adult has passed it.
    void executeBehindGate(const std::string& uri);

    // For gates of one's own: set the URI, and give the gate a pair of these. Each URI is carried out once.
    void setUri(std::string uri) { pendingUri_ = std::move(uri); }
    void defaultParentalInterceptAccept();
    void defaultParentalInterceptReject() { pendingUri_.clear(); }
    void promoParentalInterceptAccept();  // these two report the button
    void promoParentalInterceptReject();
    void rateUsInterceptAccept();

private:
    std::string pendingUri_;
    std::map<std::string, Handler, std::less<>> handlers_;
};

}  // namespace WhApp::Common
