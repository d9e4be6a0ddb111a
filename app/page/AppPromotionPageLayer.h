// A page that advertises another of the maker's apps: its picture, and behind the parental gate its download.
//
//     appprotocol://page?id=VaveZoz.AppPromotionPage&applicationId=Oakumbra    shows promotion/app/Oakumbra.json
#pragma once

#include "services/DataController.h"

namespace WhApp::Common {

class AppPromotionPageLayer : public Layer {
public:
    struct ForPlatform {
        std::string platform;  // the system's name in small letters
        std::string uri;
    };
    using ForPlatforms = std::vector<ForPlatform>;
    struct Promotion {
        std::string id, backgroundUri, backgroundColor;
        ForPlatforms storeUrls;
    };

    static AppPromotionPageLayer* create(const std::string& uri);
    explicit AppPromotionPageLayer(const std::string& uri);
    bool init() override;  // without the app's file, there is only the way back

    static std::shared_ptr<const Promotion> getJsonData(const std::string& path);
    static Promotion parseJson(const JsonDictionary& json);
    static ForPlatforms getDownloadButtons();
    static ForPlatforms parseDownloadBtnsJson(const JsonDictionary& json);

    std::string getBackgroundUri() const { return promotion_ ? promotion_->backgroundUri : ""; }
    std::string getBackgroundColor() const { return promotion_ ? promotion_->backgroundColor : ""; }
    std::string getStoreUri() const;  // the maker's web site where the app isn't in a store
    static std::string getDownloadButtonUri();

    static void navigateCallback();
    void navigateToUriCallback(const std::string& uri) const;
    static Sprite* loadHomeButton();  // in place of the navigation menu

private:
    void loadBackground();
    void loadUi();
    Node* loadDownloadButton();
    void report(const std::string& event) const;

    std::string applicationId_;
    std::shared_ptr<const Promotion> promotion_;
};

}  // namespace WhApp::Common
