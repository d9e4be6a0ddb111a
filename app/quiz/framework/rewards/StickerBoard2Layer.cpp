/*
 * Builds the board in one of two modes, picking a reward or looking through the earned stickers,
 * and rebuilds it from scratch on each render. Picking goes from a touch on an offered sticker to
 * the middle of the board, and from there, with the next button, into the sticker database and on
 * to QuizManager. The album reads the database one page at a time and lays the stickers out on a
 * fixed list of places. Both modes set up the board picture first, because the later steps take
 * their positions from it. The child nodes are held as plain pointers, so they are valid just as
 * long as the layer's children are.
 */
#include "quiz/framework/rewards/StickerBoard2Layer.h"

#include "common/Navigator.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/interactive/ColorPicker.h"
#include "controls/interactive/TouchableSprite.h"
#include "controls/ui/DomUtils.h"
#include "controls/ui/LayoutHelper.h"
#include "controls/ui/div.h"
#include "kit/Pictures.h"
#include "platform/Instrumentation.h"
#include "quiz/framework/rewards/BoardTouches.h"
#include "quiz/framework/rewards/StickersDatabaseManager.h"
#include "quiz/framework/session/QuizManager.h"

namespace WhApp::Quiz {

namespace {

constexpr int columns = 5, rows = 2, stickersOnPage = columns * rows;
// Both the number of places in the row and the number of stickers asked for, so an offered sticker
// can't run past the last place.
constexpr int offeredStickers = 3;
constexpr int pageButtonSize = 25;

}  // namespace

// Keeps the position twice: the sprite's own changes when the sticker moves to the board, while
// originalPosition_ stays and is what reset() returns to.
StickerSprite* StickerSprite::create(std::string_view path, Point position) {
    return makeWith(new (std::nothrow) StickerSprite, [&](StickerSprite& sticker) {
        sticker.setPosition(position);
        sticker.originalPosition_ = position;
        return sticker.initWithFile(path);
    });
}

void StickerSprite::placeAt(Point position) {
    constexpr float fadeDuration = 0.2f;
    // Without this, a sticker touched again within the 0.4 seconds of a move would run two
    // sequences at once, and the older one could still put it in the old place.
    stopActions();  // it may still be on its way
    run(sequence(fadeOut(fadeDuration), place(position), fadeIn(fadeDuration)));
}

StickerBoard2Layer* StickerBoard2Layer::create(std::string_view mode) {
    return make<StickerBoard2Layer>(mode);
}

StickerBoard2Layer::StickerBoard2Layer(std::string_view mode)
    : mode_(mode), stickersDatabase_(StickersDatabaseManager::getInstance()) {
    // Named with its class because a virtual call in a constructor doesn't reach a derived class:
    // an override there would not run.
    StickerBoard2Layer::registerTouchHandlers();
}

bool StickerBoard2Layer::init_custom(std::string_view mode) {
    if (!initWithColor({255, 255, 255, 200}, Utilities::getVisibleSize())) return false;
    mode_ = mode;
    render();
    return true;
}

// The lists and the selection are emptied together with the children, since they point to nodes
// that have just been removed. The page goes back to 1, which exists even in an empty album.
void StickerBoard2Layer::render() {
    removeChildren();
    selectionStickers_.clear();
    pageStickers_.clear();
    pageButtons_.clear();
    selectedSticker_ = nullptr;
    currentPage_ = 1;
    addPicture(this, "common/stickerboard_2/background.png", Utilities::getWinCenter(), 2);
    // A mode other than Selection, whatever its text, opens the album.
    mode_ == Selection ? doHandleStickerSelectionProcess() : doHandleDisplayEarnedStickersProcess();
}

// The order matters: the button is placed beside board_, and populateStickersForSelection may call
// enableNextButton, which needs nextButton_ to exist.
void StickerBoard2Layer::doHandleStickerSelectionProcess() {
    populateStickerboard("common/stickerboard_2/banner_home_page.png");
    populateNextButton();
    populateStickersForSelection();
}

// The layout has to come before the pagination bar, which opens the first page at once and takes
// the places from earnedLayout_.
void StickerBoard2Layer::doHandleDisplayEarnedStickersProcess() {
    populateStickerboard("common/stickerboard_2/banner_score_page.png");
    setupEarnedStickersLayout();
    populatePaginationBar();
    div* menu = Utilities::createActivityNavigationMenu([this] { onHomeButtonTouched(); }, {});
    add(menu, Topmost);
}

void StickerBoard2Layer::populateStickerboard(std::string_view picture) {
    const Point place = Utilities::getWinCenter() + Point{0, 4};
    board_ = addPicture(this, picture, place, 3);
    // The middle of the free area, 10 below that of the picture. The picked sticker and the
    // messages both go here.
    boardCentre_ = place - Point{0, 10};
    // Half the board's size, used as an offset from its centre. On a board 400 by 300 it is (200,
    // 150), so the heading sits 145 above the centre and the butterfly 225 to the right and 100
    // up.
    const Point corner{board_->contentSize().width / 2, board_->contentSize().height / 2};
    addPicture(this, "common/stickerboard_2/heading.png", place + Point{0, corner.y - 5}, 4);
    addPicture(this, "common/stickerboard_2/blue_flower.png", place + Point{5 - corner.x, corner.y - 50}, 4);
    addPicture(this, "common/stickerboard_2/blue_flower.png", place + Point{-corner.x, 10}, 4);
    addPicture(this, "common/stickerboard_2/red_flower.png", place + Point{corner.x, corner.y - 30}, 4);
    addPicture(this, "common/stickerboard_2/butterfly.png", place + Point{corner.x + 25, corner.y - 50}, 4);
}

void StickerBoard2Layer::showMessage(std::string_view text) {
    Label* label = WhLabel::createBoldTextLabel(text, 15);
    label->setAlign(Align::Center, AlignV::Center);
    label->setColor(Utilities::parseHexColor("2b95e6"));
    label->setPosition(boardCentre_);
    add(label, 4);
}

// With stickers left to earn, the button starts invisible and deaf to touches, and
// enableNextButton turns it on after a pick. With none left it works from the start, next to the
// message.
void StickerBoard2Layer::populateNextButton() {
    nextButton_ = TouchableSprite::create([this](TouchableSprite*, Press) { onNextButtonTouched(); }, true,
                                          SpriteTouchEffect::Button);
    nextButton_->setTexture("common/chrome/buttons/next_button_4.png");
    const bool isNarrow = Utilities::isAspect4by3();
    // Measured before any scaling. A button 100 wide is placed 20 + 50 = 70 from the board's edge,
    // but just 20 on a 4:3 screen, where it is also halved to fit.
    const float gap = isNarrow ? 20 : 20 + nextButton_->contentSize().width / 2;
    if (isNarrow) nextButton_->setScale(0.5f);
    nextButton_->setPosition(board_->boundingBox().maxX() + gap, board_->position().y);
    add(nextButton_, 4);
    if (stickersDatabase_->getAvailableStickersCount() == 0) {
        showMessage("Hurray! You have earned all the stickers.");
    } else {
        nextButton_->setOpacity(0);
        nextButton_->pauseTouches();
    }
}

// Touches and opacity go together, as populateNextButton takes both away. It runs again when the
// child changes the pick, which leaves the button enabled.
void StickerBoard2Layer::enableNextButton() {
    nextButton_->resumeTouches();
    nextButton_->run(fadeIn(0.5f));
}

void StickerBoard2Layer::populateStickersForSelection() {
    const Rect board = board_->boundingBox();
    // A strip along the lower edge of the layer, as wide as the board and a third of its height:
    // 100 high for a board of 300.
    const GridSchema places = LayoutHelper::getLocationsInGrid(Rect{board.x, 0, board.width, board.height / 3},
                                                               LayoutGrid::Regular, 1, offeredStickers);
    std::size_t i = 0;
    for (const StickerV2MetaSchema& meta : stickersDatabase_->getStickersForSelection(offeredStickers)) {
        // Counted before the check for a missing picture, so such a sticker leaves its place empty
        // and the others keep theirs.
        const Point place = places.cells[i++];
        StickerSprite* sticker = StickerSprite::create(meta.path, place);
        if (!sticker) continue;
        // The id travels with the sprite; onNextButtonTouched reads it back to know what was
        // earned.
        DomUtils::setSelector(sticker, meta.id);
        add(sticker, 4);
        selectionStickers_.push_back(sticker);
        // Marks the place while the sticker is on the board.
        Sprite* shadow = addPicture(this, meta.path, place, 3);
        shadow->setColor(Color3::Black);
        shadow->setScale(1.2f);
        shadow->setOpacity(30);
    }
    if (selectionStickers_.empty()) enableNextButton();  // nothing to pick, so nothing to wait for
}

void StickerBoard2Layer::setupEarnedStickersLayout() {
    const Rect board = board_->boundingBox();
    // Leaves 25 free on either side, 10 at the bottom and the upper part for the heading. A board
    // 400 by 300 gives an area of 350 by 210.
    const Rect area{board.x + 25, board.y + 10, board.width - 50, board.height * 0.7f};
    earnedLayout_ = LayoutHelper::getLocationsInGrid(area, LayoutGrid::Regular, rows, columns).cells;
    // Swaps the two rows: places 5 to 9 move to the front and 0 to 4 follow, so that a page fills
    // from the upper row.
    std::rotate(earnedLayout_.begin(), earnedLayout_.begin() + columns, earnedLayout_.end());
}

// Centres the bar 40 above the lower edge. Three pages make it 75 wide; on a screen of 480 it
// starts at 240 - 37 = 203, the half being a whole number.
std::vector<Point> StickerBoard2Layer::getPaginationBarLayout(int pages) {
    const int width = pageButtonSize * pages;
    const Rect bar{Utilities::getVisibleSize().width / 2 - float(width / 2), 40, float(width), float(pageButtonSize)};
    return LayoutHelper::getLocationsInGrid(bar, LayoutGrid::Regular, 1, pages).cells;
}

void StickerBoard2Layer::populatePaginationBar() {
    const int earned = stickersDatabase_->getEarnedStickersCount();
    if (earned == 0) showMessage("You haven't earned any stickers yet.\nPlease play games to earn stickers.");
    // The added one gives an empty album its page 1, without which the call at the end would find
    // no button. With 23 stickers it is 2 + 1 = 3 pages.
    const int pages = earned / stickersOnPage + 1;
    const std::vector<Point> places = getPaginationBarLayout(pages);
    for (int page = 1; page <= pages; ++page) {
        TouchableSprite* button =
            TouchableSprite::create([this, page](TouchableSprite*, Press) { handleStickerboardPageUpdate(page); }, true,
                                    SpriteTouchEffect::Button);
        const std::string number = Utilities::itos(page);
        button->setTexture(Utilities::format("common/numbers/number_set3/number_set3_{0}.png", number));
        button->setScale(0.4f);
        button->setPosition(places[std::size_t(page - 1)]);
        DomUtils::setSelector(button, "PaginationItemIndex_" + number);
        add(button, 4);
        pageButtons_.push_back(button);
    }
    handleStickerboardPageUpdate(currentPage_);
}

// The page must have a button, as it is used as an index without a check. White comes before
// yellow, so that choosing the current page again leaves its button yellow.
void StickerBoard2Layer::handleStickerboardPageUpdate(int page) {
    pageButtons_[std::size_t(currentPage_ - 1)]->setColor(Color3::White);
    currentPage_ = page;
    pageButtons_[std::size_t(currentPage_ - 1)]->setColor(Color3::Yellow);
    for (StickerSprite* sticker : pageStickers_) sticker->remove();
    pageStickers_.clear();
    auto place = earnedLayout_.begin();
    for (const StickerV2MetaSchema& meta :
         stickersDatabase_->getEarnedStickers(std::size_t(page - 1) * stickersOnPage, stickersOnPage)) {
        StickerSprite* sticker = StickerSprite::create(meta.path, *place++);
        if (!sticker) continue;
        add(sticker, 4);
        pageStickers_.push_back(sticker);
    }
}

void StickerBoard2Layer::registerTouchHandlers() {
    touchListener_ = listenOnBoard(this);
}

// Looks at the first finger only. The sticker on the board is passed over, so touching it changes
// nothing, and the first other one that is hit ends the search.
void StickerBoard2Layer::onTouchesBegan(const Touches& touches) {
    const Point touched = toLocal(touches.front().location);
    for (StickerSprite* sticker : selectionStickers_) {
        if (sticker == selectedSticker_ || !sticker->boundingBox().contains(touched)) continue;
        // Before the new choice is stored, or the new sticker would be the one sent back.
        resetTempStickerSelection();
        selectedSticker_ = sticker;
        sticker->placeAt(boardCentre_);
        enableNextButton();
        return;
    }
}

void StickerBoard2Layer::resetTempStickerSelection() {
    // The pointer is cleared as the sticker leaves, so a second call does nothing.
    if (selectedSticker_) std::exchange(selectedSticker_, nullptr)->reset();
}

void StickerBoard2Layer::showLayoutDebugGrid1(const GridSchema& grid, std::string_view hexColor) {
    LayoutHelper::showLayoutDebugGrid(this, grid, hexColor);
}

// Stores the sticker first, then reports it, and only then runs the callback, which can therefore
// rely on the saved state. The layer is removed last, since the callback still receives it.
void StickerBoard2Layer::onNextButtonTouched() {
    nextButton_->pauseTouches();  // one sticker for one reward
    if (selectedSticker_) {
        const std::string id = DomUtils::getSelector(selectedSticker_);
        stickersDatabase_->markStickerAsEarned(id);
        QuizManager::getInstance()->onStickerEarned({.sticker = id});  // it's in the collection, too
    }
    if (onHideCallback_) onHideCallback_(this);
    Instrumentation::getInstance()->logEvent(EventType::hideGorslingStoryboard);
    remove();
}

// Leaves by way of the page history and doesn't run onHideCallback_.
void StickerBoard2Layer::onHomeButtonTouched() {
    Navigator::navigateBack();
}

}  // namespace WhApp::Quiz
