// A whale wants to swim home. After a welcome, the child taps away the waste in its way (screen 2), and then scratches
// away the mountains (screen 1). Each screen is a page, which the URI's "screenId" names.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "activities/whale/GamePlayManager.h"

namespace WhApp::ActivityCommon {

class WhaleActivityBaseLayer : public ActivityLayer {
protected:
    static constexpr int BaseZIndex = 1000, ScrollViewZIndexOffset = 1010;
    struct Gameplay {
        const char* instruction;
        std::string_view obstacleType;  // the one that can be cleared here
        BaseObstacleSprite* (*createObstacle)(const WhaleActivityObjectDataSchema&);
        int layerZ;  // added to the z of what doesn't scroll
    };

    WhaleActivityBaseLayer(std::string_view name, const Url& uri);

    bool showSea(std::string_view sceneName);  // music, water and the empty `scrollView`; false without the file
    void putIntoSea(Sprite* picture, const WhaleActivityObjectDataSchema& object, Node* parent, int zOffset = 0);
    void startGameplay(const Gameplay& gameplay);
    virtual void handleGameplayCompleteEvent() = 0;
    void openScreen(std::string_view screenId);

    ScrollView* scrollView = nullptr;
};

class WhaleActivityWelcomeScreen : public WhaleActivityBaseLayer {
public:
    explicit WhaleActivityWelcomeScreen(const Url& uri) : WhaleActivityBaseLayer("WhaleActivityWelcomeScreen", uri) {}

private:
    void loadView() override;
    void handleGameplayCompleteEvent() override;
};

class WhaleActivityScreen2Gameplay : public WhaleActivityBaseLayer {
public:
    static constexpr std::string_view Name = "WhaleActivityScreen2Gameplay";
    explicit WhaleActivityScreen2Gameplay(const Url& uri) : WhaleActivityBaseLayer(Name, uri) {}

private:
    void loadView() override;
    void handleGameplayCompleteEvent() override;
};

class WhaleActivityScreen1Gameplay : public WhaleActivityBaseLayer {
public:
    explicit WhaleActivityScreen1Gameplay(const Url& uri)
        : WhaleActivityBaseLayer("WhaleActivityScreen1Gameplay", uri) {}

private:
    void loadView() override;
    void handleGameplayCompleteEvent() override;
    void showReplayButton() override;
    void replayActivity() override;
};

}  // namespace WhApp::ActivityCommon
