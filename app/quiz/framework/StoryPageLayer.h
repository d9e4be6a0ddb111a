// The story page: a sea panorama, wider than the screen, that the child drags sideways. Each milestone
// is an island with a wall of sticker rings before it, and a boat shows how far the child has come.
#pragma once

#include "common/BaseLayer.h"
#include "quiz/framework/StickerSchema.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Controls {
class AcceleratedScrollBehavior;
}

namespace WhApp::Page {

enum class SubMileStoneType { Done = 0, Current = 1, ToCome = 2 };
enum class StickerType { Earned = 0, ToEarn = 1, JustEarned = 2 };  // just earned: waits to be chosen

class StoryPageLayer : public BaseLayer {
public:
    static constexpr int SceneTag = 34340909;
    static constexpr int AutoCloseTag = 34340910;
    static constexpr int ParallaxTag = 900;
    static constexpr int StickerImageTag = 4444;

    // Put up over the running scene, and taken off it.
    static void show();
    static void hide();

    StoryPageLayer();
    ~StoryPageLayer() override;
    bool init() override;
    void leave() override;
    using BaseLayer::load;
    virtual bool load(const std::string& uri, bool highlightLast);
    void close();
    void setOnHideCallback(std::function<void(Node*)> callback) { hideCallback_ = std::move(callback); }
    void setAutoCloseDelayTime(float seconds) { autoCloseDelay_ = seconds; }

    void movePanoramaBy(float dx);
    void shiftParallaxToShipView();
    void registerTimerForAutoClose();
    void onStickerClick(Node* sender);
    void onMilestoneEvent();

    void registerTouchHandlers() override;
    void pauseTouchEventListener() override;
    void resumeTouchEventListener() override;
    void removeTouchEventListener() override;
    void onTouchesBegan(const Touches& touches) override;
    void onTouchesMoved(const Touches& touches) override;
    void onTouchesEnded(const Touches& touches) override;

private:
    void loadStickerList();
    Node* createBgNode();
    Node* createFgNode(bool highlightLast);
    Node* createStickerWall(Size size, SubMileStoneType type, int count, int milestone, bool highlightLast);
    Node* createSticker(StickerType type, Size size, const StickerSchema* sticker);
    void makeStickerActive(Node* ring);
    Node* createSubSea(Size size, SubMileStoneType type, bool hasLast, int milestone, bool isLast, bool highlightLast);
    Node* createSubSeaAtPos(float x, Size size);
    void addCloseButton();
    void addScoreNode();

    static int stickersCreated_;  // rings of all pages: they take turns in two colours
    Node* activeSticker_ = nullptr;
    std::vector<Node*> pendingStickers_;
    std::vector<Sprite*> treasureBoxes_;
    float stickerSpacing_ = 0;
    float panoramaWidth_ = 0;
    Sprite* boat_ = nullptr;
    Node* seaNode_ = nullptr;
    ParallaxNode* parallaxNode_ = nullptr;
    std::unique_ptr<AcceleratedScrollBehavior> scrollBehavior_;
    std::vector<StickerSchema> stickerList_;  // still to be placed on the walls
    std::size_t nextSticker_ = 0;
    Ref<Listener> backKeyListener_;
    float autoCloseDelay_ = -1;  // below 0: never
    std::function<void(Node*)> hideCallback_;
    bool isOverlay_ = false;
};

}  // namespace WhApp::Page
