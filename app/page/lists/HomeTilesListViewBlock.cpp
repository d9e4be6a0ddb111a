/*
 * Builds the scrolling strip of tiles from a cluster's data and handles taps on them. render()
 * makes the list, lets fill() turn each component into an item, and then calls decorate() for what
 * stands around the strip. Themes change the result through the settings and the virtual methods,
 * while the order of the steps stays the same. Taps go through the tile's button, which first
 * stores the scroll position in the AppManager under the page's key; onEnter() reads it back from
 * there. A tile whose asset pack may be absent takes a detour that shows the download instead of
 * opening the game.
 */
#include "page/lists/HomeTilesListViewBlock.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/PlatformServices.h"
#include "common/ProtocolHandler.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/dialogs/AppRater.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/dialogs/WhListView.h"
#include "controls/ui/DomUtils.h"
#include "page/PromotionTile.h"
#include "page/TilePages.h"
#include "platform/DeviceInfoBase.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Page {

namespace {

const TileListRow<HomeTilesListViewBlock> row{"HomeTilesListViewBlock"};

// These widths only set how far the scroll buttons stand from the middle; the tiles take their
// size from their pictures.
constexpr float TileWidth = 106.66f, SkillTileWidth = 110;
constexpr Size CaptionBox{106, 30};
constexpr float AboveCaption = 1.5f;
constexpr int ListZ = 10;  // tracks and wires lie below

TileListSettings plainSettings() {
    const bool isSkillBased = config()->isSkillBasedHomepage();
    const float height = isSkillBased ? 261 : 176.25f;
    // The configuration is read when the block is made, so a later change doesn't reach a strip
    // that exists. The promotion height drops the fraction: 176.25 becomes 176.
    return {.height = height,
            .margin = isSkillBased ? 4.f : 20.f,
            .raised = config()->hasScrollingButtonsOnHomepage() ? -5.f : 0.f,
            .promotionHeight = std::trunc(height),
            .isPlain = true,
            .waitsForPacks = true,
            .gravity = ListView::Gravity::Center};
}

Label* createCaptionText(const std::string& titleId, float width) {
    // The title is the id of a text, so it is looked up first and put in capitals afterwards.
    const std::string text = Utilities::inCapitals(ResourceLoader::getInstance()->getLocString(titleId));
    Label* label = WhLabel::createBoldTextLabelWithDimensions(text, 9, {width, 0});
    label->setColor(Color3::Black);
    return label;
}

}  // namespace

HomeTilesListViewBlock::HomeTilesListViewBlock() : HomeTilesListViewBlock(plainSettings()) {}

Node* HomeTilesListViewBlock::render(const ViewData& data) {
    auto tiles = std::dynamic_pointer_cast<const ListViewData>(data);
    // With data of another kind the block stays empty and list_ stays null, which onEnter() checks
    // for.
    if (!tiles) return this;
    const float border = settings_.isPlain && config()->isSkillBasedHomepage() ? 0 : 12;
    list_ = ListView::create(Direction::Horizontal);
    list_->setBounce(!settings_.isPlain);
    list_->setClipping(false);  // the screen's edge cuts the tiles off, not the strip's
    list_->setGravity(settings_.gravity);
    list_->setContentSize({Utilities::getVisibleSize().width - border, settings_.height});
    list_->setItemMargin(settings_.margin);
    list_->setPosition(0, settings_.raised);
    // The list's own selection only stores the position. The tile's action belongs to its button,
    // so it must not be run here as well.
    list_->onSelect([this](int) { onTileSelect(); });
    fill(*tiles);
    add(list_, ListZ);
    setContentSize(list_->contentSize());
    // Must follow fill() and setContentSize(): decorate() reads the block's size and whether skill
    // groups are shown.
    decorate();
    if (!settings_.isPlain) run(sequence(wait(1), call([this] { rateingDialogCallBack(); })));
    if (config()->isSnowEffectEnabledOnHomepage()) {
        Node* sky = Node::create();
        add(sky, ListZ);
        DomUtils::showSnowEffect(sky);
    }
    return this;
}

void HomeTilesListViewBlock::fill(const ListViewData& data) {
    // Null means "leave this one out", for tiles, promotions and a theme's two ends alike.
    const auto append = [this](Widget* item) {
        if (item) list_->append(item);
    };
    // Components win over skill groups: if a file has both, the groups are not shown. Themed lists
    // ignore groups altogether.
    if (!data.components.empty()) {
        append(createFront());
        int index = 0;
        // The index moves on even when a component yields nothing. If the second of three is left
        // out, the third still gets index 2, so masks and themes keep their pattern.
        for (const auto& component : data.components) append(createComponent(component, index++));
        append(createBack());
    } else if (settings_.isPlain && !data.skillGroups.empty()) {
        showsSkillGroups_ = true;
        // Relative to the raised setting: a strip at -5 ends up at -45.
        list_->setPosition(list_->position() - Point{0, 40});
        for (const auto& group : data.skillGroups) {
            std::vector<Widget*> tiles;
            for (const auto& component : group.components)
                if (Widget* tile = createComponent(component, InSkillGroup)) tiles.push_back(tile);
            append(createSkillBasedTileWidget(tiles, group.skillType));
        }
    }
}

Widget* HomeTilesListViewBlock::createComponent(const IUIComponentData& component, int index) {
    if (const auto tile = TilePages::tileOf(component))
        return TilePages::leadsToAGame(*tile) ? createTileWidget(*tile, index) : nullptr;
    auto* promotion = dynamic_cast<const Tile*>(component.templateData.get());
    // What is left here has the tile schema but another type, and is taken for a promotion. The
    // height is checked because themes have 0 by default, which switches promotions off.
    if (!promotion || settings_.promotionHeight <= 0 || !config()->isPromotionalTileEnabled()) return nullptr;
    return createPromoTileWidget(*promotion, settings_.promotionHeight);
}

Widget* HomeTilesListViewBlock::createPromoTileWidget(const Tile& tile, float height) {
    const Url target(tile.clicktarget);
    PromotionTile* promotion = PromotionTileV2::create(target.getParam("appId"), target.getParam("tileId"));
    // A promotion with nothing to show has no height. Leaving it out here also keeps the division
    // below from dividing by zero.
    if (promotion->contentSize().height <= 0) return nullptr;
    promotion->setScale(height / promotion->contentSize().height);
    // The bounding box includes the scale, the content size does not. A promotion 352 high, shown
    // at 176, is scaled by 0.5 and needs an item of half its size.
    Layout* item = createItem(promotion->boundingBox().size());
    item->add(promotion);
    return item;
}

void HomeTilesListViewBlock::decorate() {
    addScrollButtons({contentSize().width / 2, settings_.raised}, showsSkillGroups_ ? SkillTileWidth : TileWidth);
}

void HomeTilesListViewBlock::addScrollButtons(Point middle, float tileWidth) {
    if (!config()->hasScrollingButtonsOnHomepage() || config()->isSkillBasedHomepage()) return;
    auto addButton = [&](std::string_view name, std::string_view image, float side, void (*scroll)(ListView*)) {
        WhButton* button = WhButton::createButton(name, image, "");
        button->onClick([this, scroll] { scroll(list_); });
        // With tiles 106.66 wide the buttons stand 0.8 * 106.66 + 3, about 88.3, to either side of
        // the middle. A button 40 high has its y 32 below the middle.
        button->setPosition(middle + Point{side * (0.8f * tileWidth + 3), -button->contentSize().height / 2 - 12});
        add(button, ListZ);
    };
    addButton("fwdButton", AssetStore::Image_Common_Fwd, 1, WhListView::scrollLeft);
    addButton("bwdButton", AssetStore::Image_Common_Bwd, -1, WhListView::scrollRight);
}

void HomeTilesListViewBlock::onEnter() {
    ViewBlock::onEnter();
    if (!list_) return;
    // The key is kept so that onTileSelect() stores the position under the same page that it was
    // read for.
    pageId_ = PlatformServices::getInstance()->currentPageKey;
    const float percent = AppManager::get()->homeScrollPercents[pageId_];
    // Zero stands for "nothing stored", so a strip left exactly at 0 also opens at the theme's
    // unscrolledPercent.
    list_->jumpToPercent(percent == 0 ? settings_.unscrolledPercent : percent);
}

void HomeTilesListViewBlock::onTileSelect() {
    AppManager::get()->homeScrollPercents[pageId_] = WhListView::getScrollPercent(list_);
}

// --- a tile

Widget* HomeTilesListViewBlock::createTileWidget(const Tile& tile, int index) {
    const bool isSkillBased = config()->isSkillBasedHomepage();
    WhButton* button = createTileButton(tile);
    const Size size = button->contentSize();
    Layout* item = createItem(size);
    button->setPosition(size.center());
    item->add(button);

    if (isSkillBased) addPicture(button, "common/chrome/app/tile_box_outline.png", size.center(), 1000);
    const std::string_view shadow =
        isSkillBased ? "common/chrome/app/tile_box.png" : "common/chrome/app/tile_shadow.png";
    const Point shift = isSkillBased ? Point{0, -21} : Point{7, -7};
    // The shadow belongs to the item, at z -1, so it lies behind the button. Half its height is
    // the y that would rest it on the item's foot; the shift then moves it. A skill box 60 high
    // gets y 30 - 21 = 9.
    addPicture(item, shadow, Point{size.width / 2, Utilities::getSpriteDimensions(shadow).height / 2} + shift, -1);
    addMask(button, index);
    addCaptionAndStars(button, tile, StarTypes::App, true);
    return item;
}

WhButton* HomeTilesListViewBlock::createTileButton(const Tile& tile) {
    // Decided once, when the button is made. Elsewhere than on Android the tap runs the action
    // directly, whatever the pack's state.
    const bool isOnDemand = settings_.waitsForPacks && Utilities::hasOnDemandAssetPack(tile.clicktarget) &&
                            AppManager::get()->getDeviceInfo()->getOsName() == "Android";
    // The button tells of the tap, not the list: a tile may hang out of its item, or share it with others.
    const auto tapped = [this, isOnDemand](Node* button) {
        // Stored before the action, which may leave this page.
        onTileSelect();
        const CustomUserData& data = *CustomUserData::of(button);
        isOnDemand ? onDemandTileClickCallback(data.uri, button->parent()) : ClickBehavior::runAction(data);
    };
    WhButton* button = WhButton::createButton("homeTile", tile.image, tile.clicktarget);
    button->onClick(tapped);
    // The button carries its own copy of the tile, which doesn't depend on how long the cluster
    // data lives.
    DomUtils::setData(button, "SmallTileTemplateV2Schema", std::make_shared<Tile>(tile));
    // Despite its name it counts the tiles that are shown.
    if (settings_.isPlain)
        Instrumentation::getInstance()->logFBAEvent(EventType::HomePageTileClick, {{"tileName", tile.name}});
    return button;
}

Layout* HomeTilesListViewBlock::createItem(Size size) {
    Layout* item = Layout::create();
    item->setContentSize(size);
    return item;
}

Sprite* HomeTilesListViewBlock::addPicture(Node* parent, std::string_view path, Point place, int z) {
    Sprite* picture = Utilities::createSprite(path);
    picture->setPosition(place);
    parent->add(picture, z);
    return picture;
}

Sprite* HomeTilesListViewBlock::addEndPicture(Widget* item, std::string_view path, Point shift) {
    item->setContentSize(Utilities::getSpriteDimensions(path));
    // The item keeps the size of the unshifted picture, so the list's spacing doesn't change with
    // the shift.
    return addPicture(item, path, item->contentSize().center() + shift, -1);
}

void HomeTilesListViewBlock::addMask(Node* button, int index) {
    if (!config()->isTheamMaskEnabled() || index == InSkillGroup) return;
    const std::string path =
        Utilities::format("common/tiles/tile_mask/tile_ice_{0}.png", Utilities::itos(index % 3 + 1));
    DomUtils::setSelector(addPicture(button, path, Utilities::getSpriteDimensions(path).center(), Topmost), "maskTile");
}

void HomeTilesListViewBlock::addCaptionAndStars(Node* button, const Tile& tile, StarTypes type, bool isPlainList) {
    // The caption comes first because its height decides where the stars go: above a caption of 30
    // they stand at 31.5, without one at 1.5.
    const float captionHeight = addCaption(button, tile, isPlainList);
    Node* stars = QuizManager::getInstance()->getQuizScoreBadge(tile.name, type);
    if (!stars) return;
    stars->setPosition((button->contentSize().width - stars->contentSize().width) / 2, captionHeight + AboveCaption);
    button->add(stars);
}

// A caption picture is in English: other children see the title in their language. Without one, all do.
float HomeTilesListViewBlock::addCaption(Node* button, const Tile& tile, bool isPlainList) {
    const float middle = button->contentSize().width / 2;
    if (tile.titleImg.empty()) {
        if (tile.title.empty()) return 0;
        constexpr float PlateBorder = 10;
        Sprite* plate = addPicture(button, "common/tiles/caption_plate.png", {middle, CaptionBox.height / 2 + 3}, 0);
        Label* text = createCaptionText(tile.title, plate->contentSize().width - PlateBorder);
        text->setPosition(plate->contentSize().center());
        plate->add(text);
        // The top edge of the plate, not its height, since it stands 3 above the foot. A plate 30
        // high has its middle at 18 and answers 33.
        return plate->position().y + plate->contentSize().height / 2;
    }
    // Measured for every language, though only the English market sees the picture. The stars so
    // stand equally high over a picture and over the text in its place.
    const float height = Utilities::getSpriteDimensions(tile.titleImg).height;
    if (ResourceLoader::isEnMarket()) {
        const float raised = isPlainList && config()->hasAnimatedQuizTimeButtonOnHomepage() ? 1 : 0;
        addPicture(button, tile.titleImg, {middle, height / 2 + raised}, 0);
    } else {
        const bool isNarrow = isPlainList && config()->isSkillBasedHomepage();
        Label* text = createCaptionText(tile.title, isNarrow ? 86.7f : 106.7f);
        text->setPosition(isNarrow ? middle : CaptionBox.width / 2, CaptionBox.height / 2);
        button->add(text);
    }
    return height;
}

// The box has the size of its background, however many tiles it gets. Tiles stand from left to
// right in the order given, each 1.4 of its width after the one before: tiles 100 wide get x 40,
// 180 and 320.
Widget* HomeTilesListViewBlock::createSkillBasedTileWidget(const std::vector<Widget*>& tiles,
                                                           const std::string& skillType) {
    constexpr std::string_view background = "common/chrome/app/skill_box.png";
    const Size size = Utilities::getSpriteDimensions(background);
    Layout* box = createItem(size);
    box->setBackgroundPicture(background);
    float x = 40;
    for (Widget* tile : tiles) {
        tile->setPosition(x, 0.146f * size.height);
        box->add(tile, 1000);
        x += 1.4f * tile->contentSize().width;
    }
    // The skill type is the name of the heading's picture file, so a new type needs a picture of
    // that name.
    addPicture(box, Utilities::format("common/chrome/app/{0}.png", skillType), {size.width / 2, 0.86f * size.height},
               1000);
    return box;
}

// --- asset packs, and the rating question

void HomeTilesListViewBlock::onDemandTileClickCallback(const std::string& uri, Node* tile) {
    // The pack's name serves three ends: it finds the pack, marks the tile as waiting, and begins
    // the name of the event that ends the wait. For the storyId "farm" it is "farm_ap".
    const std::string pack = Url::getParam(uri, "storyId") + "_ap";
    if (DomUtils::querySelector(tile, pack)) return;  // on its way
    if (AppManager::get()->getPlatformInterop()->getPackLocation(pack).empty())
        showDownload(pack, tile);
    else
        ProtocolHandler::getInstance()->execute(uri);
}

void HomeTilesListViewBlock::showDownload(const std::string& pack, Node* tile) {
    Label* label = WhLabel::createBoldTextLabel("DownLoading...", 12);
    label->setPosition(tile->contentSize().center());
    DomUtils::setSelector(label, pack);
    tile->add(label, Topmost);
    // Removing the label also removes the mark, so the next tap asks for the pack's location again
    // and can open the game. The game doesn't open by itself.
    label->on(pack + "_DownLoaded", [label](void*) { label->remove(); });
}

void HomeTilesListViewBlock::rateingDialogCallBack() {
    AppRater* rater = AppRater::create();
    add(rater, ListZ);
    rater->show();
}

}  // namespace WhApp::Page
