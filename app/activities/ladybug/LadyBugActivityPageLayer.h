// The hubs that hold the two ladybug series together: the pages before, between and after the games. Each plays its
// scene for a while and leads on by itself; the second series also has score screens, with the last game's stars.
#pragma once

#include "activities/ladybug/LadyBugLayer.h"

#include <span>

namespace WhApp::ActivityCommon {

struct LadyBugHubPage {
    struct Report {
        EventType event;
        std::string_view pageName;
    };

    std::string_view scene;
    std::string_view nextScene;
    std::string_view nextGame;  // empty: the next scene is a page of the same hub
    float navigateDelay = 2;
    bool isScoreScreen = false;  // leads to its next scene only when the URI's "nextStage" names that
    std::optional<Report> report;
    std::vector<std::string> queuedSoundIds;
};

class LadyBugHubLayer : public LadyBugLayer {
protected:
    // The first of the pages is also where a scene leads that isn't among them.
    LadyBugHubLayer(std::string_view series, std::span<const LadyBugHubPage> pages, const Url& uri);

    void loadView() override;
    virtual void autoNavigateToUri();

    LadyBugHubPage page;
    std::string nextUri;
};

class LadyBugActivityPageLayer : public LadyBugHubLayer {
public:
    explicit LadyBugActivityPageLayer(const Url& uri);
};

class LadyBugActivityPageLayerV2 : public LadyBugHubLayer {
public:
    explicit LadyBugActivityPageLayerV2(const Url& uri);

private:
    void autoNavigateToUri() override;
    void showScore(int stars);
    void leavesTransitionAnimation();
};

}  // namespace WhApp::ActivityCommon
