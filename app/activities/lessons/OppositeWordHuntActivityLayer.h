// Opposites: of three pictures one after the other pulses, and the child taps its opposite among three others.
#pragma once

#include "activities/lessons/SceneChainActivityLayer.h"

namespace WhApp::ActivityCommon {

class OppositeWordHuntActivityLayer : public SceneChainActivityLayer {
public:
    explicit OppositeWordHuntActivityLayer(const Url& uri);

private:
    void applyRole(Sprite* picture, const SceneChainObjectSchema& object) override;
    void startScene() override;
    void askForNextPair();
    void choose(int pair);
    void removePair();

    int foundCount = 0;
    bool isAsking = false;  // while the narrator has the word, the answers don't react
};

}  // namespace WhApp::ActivityCommon
