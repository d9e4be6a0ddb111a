// An activity that is a page of its own, without a manager: it keeps its ads and the bar over them itself, and its
// reports are the only ones. Its row is an `OwnPageRow`.
#pragma once

#include "activities/framework/ActivityAds.h"
#include "activities/kit/ActivityLayer.h"
#include "common/BaseScene.h"
#include "quiz/framework/QuizFactory.h"

namespace WhApp::ActivityCommon {

struct OwnPageSettings {
    enum Interstitial { AfterVisits, AfterAWhile };

    ActivitySettings activity;  // without an `interstitialAdId`: the one that these games share
    Interstitial interstitial = AfterVisits;
    std::string_view topBarColor;  // six hex digits or "transparent"; empty: no bar
    int topBarZ = Node::Topmost;
    bool hasNextButton = false;       // in the menu, beside the home button: it calls `navigateNextCallback`
    std::string_view suggestionPage;  // the name that its strip of suggestions goes by; empty: no strip
    int replayLimit = 0;              // the visit ends after so many plays; 0: never
};

class OwnPageActivityLayer : public ActivityLayer {
public:
    bool init() override;
    void onFirstEnter() override;
    void leave() override;

protected:
    OwnPageActivityLayer(const OwnPageSettings& page, const Url& uri);

    void enterPage() override;
    virtual void navigateBackCallback();  // the home button
    virtual void navigateNextCallback() {}
    virtual void reportBack();
    void replayActivity() override;
    bool isLastPlay() const;         // of the visit
    virtual void replayRefused() {}  // after the last play: the page is left instead
    void reloadPage();               // without a report, a count or a full-screen ad

    // What a game has counted since the process began.
    struct Counters {
        int exits = 0, replays = 0;
    };
    Counters& counters() const;

    const OwnPageSettings pageSettings;
    ActivityAds* ads = nullptr;
};

// Makes the game known as the page "ActivityCommon.NAME". A layer is put into a scene that answers the back key.
template <class Game>
struct OwnPageRow {
    explicit OwnPageRow(std::string_view name) {
        QuizFactory::addPage("ActivityCommon." + std::string(name), createPage);
    }

private:
    static Node* createPage(const std::string& uri) {
        Node* game = make<Game>(Url(uri));
        if (!game || std::derived_from<Game, Scene>) return game;
        BaseScene* scene = BaseScene::create();
        scene->add(game);
        return scene;
    }
};

}  // namespace WhApp::ActivityCommon
