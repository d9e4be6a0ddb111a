// The queen's big day: the child wakes her, and dresses her page by page for her coronation. The manager turns the
// pages, the first two by itself, and keeps what the child has chosen.
#include "activities/kit/MultiPageActivityManager.h"
#include "activities/queen/QueenPageLayer.h"
#include "common/AppManager.h"
#include "common/Navigator.h"
#include "services/ConfigurationBase.h"

namespace WhApp::ActivityCommon {

namespace {

struct Advance {
    QueenPage from;
    float seconds;
    int tag;
};
constexpr Advance Advances[] = {{QueenPage::Home, 5, 81515}, {QueenPage::Sleep, 10, 17215}};

// Nothing leads back to the invitation: that way the story ends.
bool leadsHome(const std::string& uri) {
    return uri.find("HomePage") != uri.npos || uri == config()->getHomePageUri();
}

class QueenActivityManager : public MultiPageActivityManager {
public:
    explicit QueenActivityManager(const std::string& uri) : MultiPageActivityManager({.hasMusic = false}, uri) {}

    // Without a name the story begins at its start. An unknown one gets no page, so the child stays where they are.
    static Node* createWithUri(std::string uri) {
        if (Url::getParam(uri, "name").empty()) uri = Url::updateParam(uri, "name", QueenPages[0]);
        const bool isKnown = std::ranges::count(QueenPages, Url::getParam(uri, "name")) > 0;
        return isKnown ? make<QueenActivityManager>(uri) : nullptr;
    }

private:
    void loadFirstPage() override {
        on(UpdateInterPageDataEvent,
           [this](void* data) { updateInterPageData(*static_cast<QObjectDataSchema*>(data)); });
        addNavigationMenu([this] { navigateBackward(); }, [this] { navigateForward(); });
        loadActivityLayer(pageUri);
    }

    void loadActivityLayer(const std::string& uri) {
        const std::string name = Url::getParam(uri, "name");
        if (activityLayer)
            std::exchange(activityLayer, nullptr)->remove();  // it reports its end before the next starts
        page = ActivityFactory::createCustomActivityLayer(name, pageUri, &interPageData);
        bannerAdId = page->getAdId();
        interstitialAdId = page->getInterstitialAdId();
        showPage(page);
        for (const Advance& advance : Advances) {
            stopActions(advance.tag);
            if (name == QueenPages[int(advance.from)])
                run(sequence(wait(advance.seconds), call([this] { navigateForward(); })), advance.tag);
        }
    }

    void navigateBackward() { turnTo(page->getBackwardUri()); }
    void navigateForward() { turnTo(page->getForwardUri()); }

    void turnTo(std::string uri) {
        if (leadsHome(uri))
            Navigator::navigateToHome();
        else
            loadActivityLayer(uri);
    }

    void updateInterPageData(const QObjectDataSchema& choice) { interPageData[choice.key] = choice; }

    QueenChoices interPageData;
    ActivityBaseLayer* page = nullptr;
};

const ActivityManagerRow row{"QueenActivityPage", QueenActivityManager::createWithUri};

}  // namespace

}  // namespace WhApp::ActivityCommon
