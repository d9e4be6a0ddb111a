// A kangaroo runs to her baby, and jumps when the child taps: over gaps, onto blocks, and up to flowers and stars. A
// fall costs one of three hearts. The stage that comes next is stored.
#pragma once

#include "activities/kit/ActivityLayer.h"
#include "activities/playtime/KangarooStage.h"

namespace WhApp::ActivityCommon {

class KangarooActivityLayerV2 : public ActivityLayer {
public:
    explicit KangarooActivityLayerV2(const Url& uri);

private:
    void report(Moment moment) override;
    void loadView() override;
    void addKangaroo();
    void addCromeAndStartPlay();

    void jump();
    void update(float seconds) override;
    void scanContacts();
    void collect(Node* thing);
    void particalExplosion(Node* star);
    void fall();
    void resetAfterFall();

    void arrive();
    void stopRunning();
    void completeActivity() override;
    void incrementLevel();

    static inline int collectedStarCount = 0;  // goes on from the first stage into the second
    int currentStageIndex;
    b2World physicsWorld{EarthGravity};
    b2Body* kangarooBody = nullptr;
    KangarooStage* stageNode = nullptr;
    Sprite* kangaroo = nullptr;
    Label* scoreLabel = nullptr;
    std::vector<Node*> lifeHearts;
    bool isJumping = false, blockedAhead = false, hasStopped = false;
};

}  // namespace WhApp::ActivityCommon
