// The story page: a sea panorama, wider than the screen, that the child drags sideways. Each milestone
// is an island with a wall of sticker rings before it, and a boat shows how far the child has come.
#pragma once

#include "common/BackKey.h"
#include "common/BaseLayer.h"
#include "quiz/framework/rewards/StickerSchema.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Controls {
class AcceleratedScrollBehavior;
}

namespace WhApp::Page {

class StoryPageLayer : public BaseLayer {
public:
    static constexpr int SceneTag = 34340909;
    static constexpr int AutoCloseTag = 34340910;
    static constexpr int ParallaxTag = 900;
    static constexpr int StickerImageTag = 4444;

    enum class SubMileStoneType { Behind, Current, Ahead };  // a milestone, as far as the child has come

    // Put up over the running scene, and taken off it.
    static void show();
    static void hide();

    StoryPageLayer();
    ~StoryPageLayer() override;
    bool init() override;
    using BaseLayer::load;
    // With `highlightLast` the sticker that was just earned waits to be chosen.
    virtual bool load(const std::string& uri, bool highlightLast);
    void close();
    void setOnHideCallback(std::function<void(Node*)> callback) { hideCallback_ = std::move(callback); }
    void setAutoCloseDelayTime(float seconds) { autoCloseDelay_ = seconds; }  // below 0: never

    void movePanoramaBy(float dx);
    void movePanoramaBy(Point way) { movePanoramaBy(way.x); }
    void shiftPano(float dx) { movePanoramaBy(dx); }  // after a flick
    void shiftParallaxToShipView();
    void registerTimerForAutoClose();
    void onStickerClick();
    void onMilestoneEvent();
    // A milestone's wall of rings, with its lower-left corner on its parent's origin.
    Node* createSubSeaWall(Size size, SubMileStoneType place, int milestone, bool highlightLast);
    static Sprite* createSrcFort();   // the island where the voyage begins
    static Sprite* createDestFort();  // and where it ends

    // For developers: a button that counts as a good quiz.
    void addDummyScoreEventButton();
    void onScoreEarnedEvent();

    // No touch reaches the page beneath.
    void registerTouchHandlers() override;
    void pauseTouchEventListener() override { pauseListeners(); }  // its buttons go on
    void resumeTouchEventListener() override { resumeListeners(); }
    void removeTouchEventListener() override { touchListener_->remove(); }
    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;

private:
    enum class StickerType { Earned, ToEarn, JustEarned };

    void loadStickerList();
    Node* createBgNode();
    Node* createFgNode(bool highlightLast);
    Node* createStickerWall(Size size, SubMileStoneType place, int milestone, bool highlightLast);
    Node* createSticker(StickerType type, float size);
    void makeStickerActive(Node* ring);
    Node* createSubSea(float width, int milestone, bool hasTreasure);
    static Node* createSubSeaAtPos(float x, Size size);
    void addCloseButton();
    void addScoreNode();

    static int stickersCreated_;              // rings of all pages, which take turns in two colours
    std::vector<StickerSchema> stickerList_;  // for the rings, in their order
    std::size_t nextSticker_ = 0;
    Node* activeSticker_ = nullptr;       // the ring that waits to be chosen
    std::vector<Node*> pendingStickers_;  // the rings that are still dark
    std::vector<Sprite*> treasureBoxes_;  // not yet collected
    float stickerSpacing_ = 0;
    float panoramaWidth_ = 0;
    Sprite* boat_ = nullptr;
    Node* seaNode_ = nullptr;
    ParallaxNode* parallaxNode_ = nullptr;
    Ref<AcceleratedScrollBehavior> scrollBehavior_;
    Ref<Listener> touchListener_;
    BackKey backKey_;
    float autoCloseDelay_ = -1;
    std::function<void(Node*)> hideCallback_;
    bool isOverlay_ = false;
};

}  // namespace WhApp::Page
