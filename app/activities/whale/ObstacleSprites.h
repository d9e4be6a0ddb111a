// The things in the whale's sea: scenery, waste that is tapped away, and rock that is scratched away.
#pragma once

#include "activities/whale/WhaleActivitySchema.h"
#include "kit/ScratchCover.h"

namespace WhApp::ActivityCommon {

class BaseObstacleSprite : public Sprite {
public:
    explicit BaseObstacleSprite(const WhaleActivityObjectDataSchema& data);
    bool init() override;

    const WhaleActivityObjectDataSchema& getData() const { return data; }
    virtual void initializeCustom() {}  // its touches; what blocks the way hears them when its turn has come

protected:
    virtual void loadView();
    void resolve();

    WhaleActivityObjectDataSchema data;
};

class ObstacleSpriteMatch : public BaseObstacleSprite {
public:
    using BaseObstacleSprite::BaseObstacleSprite;
    void initializeCustom() override;
};

class ObstacleSpriteScratch : public BaseObstacleSprite {
public:
    using BaseObstacleSprite::BaseObstacleSprite;
    void initializeCustom() override;

private:
    void loadView() override;
    float calculateScratchPercentage() const;  // of its box that is still covered

    ScratchCover* scratchCanvas = nullptr;
};

}  // namespace WhApp::ActivityCommon
