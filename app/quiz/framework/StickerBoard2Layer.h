// The sticker board. After a quiz that earned a reward the child picks one of three stickers and puts
// it on the board; from the home page it is the album of all earned stickers, ten to a page.
#pragma once

#include "common/BaseLayer.h"
#include "controls/ui/LayoutHelper.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Controls {
class TouchableSprite;
}

namespace WhApp::Quiz {

class StickersDatabaseManager;

class StickerSprite : public Sprite {
public:
    static StickerSprite* create(std::string_view path, Point position);  // null when the picture is missing
    // Fades out, moves and fades in again.
    void placeAt(Point position);
    void reset();
    Point getOriginalPosition() const { return originalPosition_; }

private:
    float fadeDuration_ = 0.2f;
    Point originalPosition_;
};

class StickerBoard2Layer : public BaseLayer {
public:
    static constexpr std::string_view Selection = "selection";
    static constexpr std::string_view EarnedStickers = "earned_stickers";
    static constexpr int SceneTag = 34340934;

    static StickerBoard2Layer* create(std::string_view mode);
    StickerBoard2Layer();
    bool init_custom(std::string_view mode);
    void render();
    // Runs when the child leaves the board with the next button.
    void setOnHideCallback(std::function<void(Node*)> callback) { onHideCallback_ = std::move(callback); }

    void registerTouchHandlers() override;
    void pauseTouchEventListener() override;
    void resumeTouchEventListener() override;
    void removeTouchEventListener() override;
    void onTouchesBegan(const Touches& touches) override;

    void onNextButtonTouched();
    void onHomeButtonTouched();
    void onPaginationButtonTouch(const std::string& page);
    void handleStickerboardPageUpdate(Sprite* button, int page);

private:
    void doHandleStickerSelectionProcess();
    void doHandleDisplayEarnedStickersProcess();
    void populateBackground();
    void populateStickerboard(std::string_view picture);
    void polulateChromeElements();
    void populateNextButton();
    void populateStickersForSelection();
    void setupEarnedStickersLayout();
    void populatePaginationBar();
    void populateHomeNavigationButton();
    void enableNextButton();
    void resetTempStickerSelection(const StickerSprite* except);
    void animateAndProcessEarnedSticker(StickerSprite* sticker);
    void showMessage(std::string_view text);

    std::string selectedStickerId_;
    std::string mode_;
    std::vector<StickerSprite*> pageStickers_;
    std::vector<StickerSprite*> selectionStickers_;
    Sprite* board_ = nullptr;
    TouchableSprite* nextButton_ = nullptr;
    Point boardCentre_;
    StickersDatabaseManager* stickersDatabase_;
    std::function<void(Node*)> onHideCallback_;
    std::vector<Point> earnedLayout_;  // places of an album page's stickers, upper row first
    int currentPage_ = 1;
};

}  // namespace WhApp::Quiz
