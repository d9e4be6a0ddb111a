// The sticker board. After a quiz that earned a reward the child picks one of three stickers and puts
// it on the board; from the home page it is the album of all earned stickers, ten to a page.
#pragma once

#include "common/BaseLayer.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace WhApp::Controls {
class TouchableSprite;
struct GridSchema;
}  // namespace WhApp::Controls

namespace WhApp::Quiz {

class StickersDatabaseManager;

class StickerSprite : public Sprite {
public:
    static StickerSprite* create(std::string_view path, Point position);  // null when the picture is missing
    // Fades out and in again at the new place.
    void placeAt(Point position);
    void reset() { placeAt(originalPosition_); }
    Point getOriginalPosition() const { return originalPosition_; }

private:
    Point originalPosition_;
};

class StickerBoard2Layer : public BaseLayer {
public:
    static constexpr std::string_view Selection = "selection";
    static constexpr std::string_view EarnedStickers = "earned_stickers";
    static constexpr int SceneTag = 34340934;  // of the board that is shown after a quiz

    static StickerBoard2Layer* create(std::string_view mode);
    explicit StickerBoard2Layer(std::string_view mode);
    bool init() override { return init_custom(mode_); }
    bool init_custom(std::string_view mode);  // builds the board anew, in this mode
    void render();
    // Runs when the child leaves the board with the next button.
    void setOnHideCallback(std::function<void(Node*)> callback) { onHideCallback_ = std::move(callback); }

    // No touch reaches the page beneath the board.
    void registerTouchHandlers() override;
    void removeTouchEventListener() override { touchListener_->remove(); }
    void onTouchesBegan(const Touches& touches) override;

    void onNextButtonTouched();
    void onHomeButtonTouched();
    void handleStickerboardPageUpdate(int page);  // from 1
    void resetTempStickerSelection();             // the chosen sticker goes back
    static std::vector<Point> getPaginationBarLayout(int pages);
    void showLayoutDebugGrid1(const GridSchema& grid, std::string_view hexColor);

private:
    void doHandleStickerSelectionProcess();
    void doHandleDisplayEarnedStickersProcess();
    Sprite* put(std::string_view picture, Point position, int z);
    void populateStickerboard(std::string_view picture);
    void populateNextButton();
    void enableNextButton();
    void populateStickersForSelection();
    void setupEarnedStickersLayout();
    void populatePaginationBar();
    void showMessage(std::string_view text);

    std::string mode_;
    StickersDatabaseManager* stickersDatabase_;
    std::function<void(Node*)> onHideCallback_;
    Ref<Listener> touchListener_;
    Sprite* board_ = nullptr;
    Point boardCentre_;

    // --- picking a sticker
    std::vector<StickerSprite*> selectionStickers_;
    StickerSprite* selectedSticker_ = nullptr;  // the one on the board
    TouchableSprite* nextButton_ = nullptr;

    // --- the album
    std::vector<Point> earnedLayout_;  // the places of a page, upper row first
    std::vector<StickerSprite*> pageStickers_;
    std::vector<TouchableSprite*> pageButtons_;
    int currentPage_ = 1;
};

}  // namespace WhApp::Quiz
