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
    void setEnabled(bool answers) { enabled = answers; }

protected:
    virtual void loadView();
    virtual void initializeCustom() {}  // its touches
    bool answersTouches() const { return enabled && !processed; }
    void resolve();

    WhaleActivityObjectDataSchema data;

private:
    bool processed = false;
    bool enabled;  // what blocks the way waits for its turn
};

class ObstacleSpriteMatch : public BaseObstacleSprite {
public:
    using BaseObstacleSprite::BaseObstacleSprite;

private:
    void initializeCustom() override;
};

class ObstacleSpriteScratch : public BaseObstacleSprite {
public:
    using BaseObstacleSprite::BaseObstacleSprite;

private:
    void loadView() override;
    void initializeCustom() override;
    float calculateScratchPercentage() const;  // of its box that is still covered

    ScratchCover* scratchCanvas = nullptr;
};

}  // namespace WhApp::ActivityCommon
