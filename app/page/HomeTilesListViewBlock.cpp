/*
 * Builds the strip of tiles that scrolls sideways on the home page. render() sets up the list, and
 * fill() adds either single tiles or, when the data has no components, one box for each skill
 * group. Each item's name goes into `tileNames_` at the same moment, so that the index of a
 * selected item finds the name to log. The scroll position is kept in AppManager when a tile is
 * selected and is restored in onEnter(), which lets it outlive this block.
 */
#include "page/HomeTilesListViewBlock.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/ProtocolHandler.h"
#include "common/Url.h"
#include "common/Utilities.h"
#include "controls/dialogs/AppRater.h"
#include "controls/dialogs/WhButton.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/dialogs/WhListView.h"
#include "controls/ui/DomUtils.h"
#include "platform/DeviceInfoBase.h"
#include "platform/Instrumentation.h"
#include "platform/PlatformInteropBase.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/framework/session/QuizManager.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Page {

namespace {

const PageRow block{"VaveZoz.HomeTilesListViewBlock",
                    [](const std::string&) { return make<HomeTilesListViewBlock>(); }};

// Widths from which addScrollButtons() works out how far the two buttons stand from the middle;
// the second is for skill groups.
constexpr float TileStep = 106.66f, SkillTileStep = 110;
constexpr Size CaptionBox{106, 30};

}  // namespace

Node* HomeTilesListViewBlock::render(const ViewData& data) {
    auto tiles = std::dynamic_pointer_cast<const ListViewData>(data);
    // Other data leaves the block empty and `list_` null, which is why onEnter() checks it.
    if (!tiles) return this;
    bool isSkillBased = config()->isSkillBasedHomepage();
    float width = Utilities::getVisibleSize().width;

    Node* container = Node::create();
    list_ = ListView::create(Direction::Horizontal);
    list_->setBounce(false);
    list_->setClipping(false);  // the screen's edge cuts the tiles off, not the strip's
    list_->setGravity(ListView::Gravity::Center);
    list_->setContentSize(isSkillBased ? Size{width, 261} : Size{width - 12, 176.25f});
    list_->setItemMargin(isSkillBased ? 4 : 20);
    // The position is saved here because a selection may lead away from the page. `index` counts
    // the list's items, not the data's components, and `tileNames_` has to match it.
    list_->onSelect([this](int index) {
        AppManager::get()->homeScrollPercent = WhListView::getScrollPercent(list_);
        Instrumentation::getInstance()->logFBAEvent(EventType::HomePageTileClick,
                                                    {{"tileName", tileNames_[std::size_t(index)]}});
    });
    // Must come before the scroll buttons are placed, since it may move the list and they are
    // placed by its position.
    fill(*tiles);
    container->setContentSize(list_->contentSize());
    container->add(list_);
    if (config()->hasScrollingButtonsOnHomepage()) {
        list_->setPosition(list_->position() - Point{0, 5});
        if (!isSkillBased)
            addScrollButtons(container,
                             tiles->components.empty() && !tiles->skillGroups.empty() ? SkillTileStep : TileStep);
    }
    add(container);
    setContentSize(container->contentSize());
    if (config()->isSnowEffectEnabledOnHomepage()) DomUtils::showSnowEffect(this);
    return this;
}

void HomeTilesListViewBlock::fill(const ListViewData& data) {
    // Both the C++ type and the type's name in the data must fit; for anything else the result is
    // null and the component is skipped.
    auto tileOf = [](const IUIComponentData& component) {
        auto* tile = dynamic_cast<const SmallTileTemplateV2Schema*>(component.templateData.get());
        return tile && tile->type == "smallTileTemplateV2" ? tile : nullptr;
    };
    // Skipped components count too, so a tile's mask depends on its place in the data. With a
    // tile, something else and a tile, the tiles get the indexes 0 and 2, but their names are at 0
    // and 1.
    int index = 0;  // counts every component
    for (const auto& component : data.components) {
        if (auto* tile = tileOf(component)) {
            tileNames_.push_back(tile->name);
            list_->append(createTileWidget(*tile, index));
        }
        ++index;
    }
    // Skill groups are shown only if there are no components at all. Components of which none is a
    // tile still keep the groups away.
    if (!data.components.empty() || data.skillGroups.empty()) return;
    list_->setPosition(list_->position() - Point{0, 40});
    for (const auto& group : data.skillGroups) {
        std::vector<Widget*> tiles;
        for (const auto& component : group.components)
            if (auto* tile = tileOf(component)) tiles.push_back(createTileWidget(*tile, -1));
        // One name for the whole box, as the list sees the group as a single item.
        tileNames_.push_back(group.skillType);
        list_->append(createSkillBasedTileWidget(tiles, group.skillType));
    }
}

void HomeTilesListViewBlock::addScrollButtons(Node* container, float step) {
    Point middle = list_->position() + Point{list_->contentSize().width / 2, 0};
    auto addButton = [&](std::string_view name, std::string_view image, float side, void (*scroll)(ListView*)) {
        WhButton* button = WhButton::createButton(name, image, "");
        button->onClick([this, scroll] { scroll(list_); });
        // `side` is 1 for right and -1 for left. With a step of 106.66 each button stands 0.8 *
        // 106.66 + 3, about 88.3, from the middle; with 110 it is 91. A button 40 high is placed
        // 32 below the list's position.
        button->setPosition(middle + Point{side * (0.8f * step + 3), -button->contentSize().height / 2 - 12});
        container->add(button);
    };
    addButton("fwdButton", AssetStore::Image_Common_Fwd, 1, WhListView::scrollLeft);
    addButton("bwdButton", AssetStore::Image_Common_Bwd, -1, WhListView::scrollRight);
}

void HomeTilesListViewBlock::onEnter() {
    ViewBlock::onEnter();
    // Runs on every entry, so the strip also returns to its place when the child comes back to a
    // page that was kept.
    if (list_) list_->jumpToPercent(AppManager::get()->homeScrollPercent);
}

Widget* HomeTilesListViewBlock::createTileWidget(const SmallTileTemplateV2Schema& tile, int index) {
    bool isSkillBased = config()->isSkillBasedHomepage();
    // Only Android takes the path that checks for the asset pack. Elsewhere the button gets the
    // target directly, even if the tile has a pack.
    bool isOnDemand = Utilities::hasOnDemandAssetPack(tile.clicktarget) &&
                      AppManager::get()->getDeviceInfo()->getOsName() == "Android";
    WhButton* button = isOnDemand ? WhButton::createCustomButton("homeTile", tile.image, tile.clicktarget,
                                                                 [this](std::string uri, Node* parent) {
                                                                     onDemandTileClickCallback(uri, parent);
                                                                 })
                                  : WhButton::createButton("homeTile", tile.image, tile.clicktarget);
    Size size = button->contentSize();
    // The button sits in a layout of its own size, so the shadow can lie behind it at -1 and reach
    // over the edge without changing the item's size in the list.
    Layout* result = Layout::create();
    result->setContentSize(size);
    button->setPosition(size.center());

    Point shadowShift = isSkillBased ? Point{0, 21} : Point{7, 7};
    if (isSkillBased) {
        Sprite* outline = Utilities::createSprite("common/chrome/app/tile_box_outline.png");
        outline->setPosition(button->position());
        button->add(outline, 1000);
    }
    Sprite* shadow =
        Utilities::createSprite(isSkillBased ? "common/chrome/app/tile_box.png" : "common/chrome/app/tile_shadow.png");
    // The height is reckoned from the shadow's lower edge: one 100 high has its middle at 50 - 7 =
    // 43, so it reaches 7 below the tile. On a skill-based page it reaches 21 below and isn't
    // shifted sideways.
    shadow->setPosition(shadowShift.x + size.width / 2, shadow->contentSize().height / 2 - shadowShift.y);
    result->add(shadow, -1);
    result->add(button);

    if (config()->isTheamMaskEnabled() && index >= 0) {
        // The three masks take turns: index 0 gets tile_ice_1, 2 gets tile_ice_3 and 3 gets
        // tile_ice_1 again. Tiles in skill groups come with -1 and have none.
        Sprite* mask = Utilities::createSprite(
            Utilities::format("common/tiles/tile_mask/tile_ice_{0}.png", Utilities::itos(index % 3 + 1)));
        mask->setPosition(mask->contentSize().center());
        DomUtils::setSelector(mask, "maskTile");
        button->add(mask, Topmost);
    }
    // addCaption() sets this to the caption picture's height, so that the badge stands above the
    // caption. Without a caption the badge sits 1.5 above the bottom.
    float captionHeight = 0;
    if (!tile.titleImg.empty()) addCaption(button, tile, captionHeight);
    // Only quizzes earn stars.
    if (QuizManager::getInstance()->getQuizInfo(tile.name)) {
        Node* badge = QuizManager::getInstance()->getQuizScoreBadge(tile.name, StarTypes::App);
        badge->setPosition(size.width / 2 - badge->contentSize().width / 2, captionHeight + 1.5f);
        button->add(badge);
    }
    return result;
}

// English children see the caption as a picture, others as a text in their language.
void HomeTilesListViewBlock::addCaption(Node* button, const SmallTileTemplateV2Schema& tile, float& captionHeight) {
    float middle = button->contentSize().width / 2;
    Sprite* picture = Utilities::createSprite(tile.titleImg);
    // Measured for every language, because the caller places the badge by it even when the picture
    // itself isn't shown.
    captionHeight = picture->contentSize().height;
    if (ResourceLoader::isEnMarket()) {
        picture->setPosition(middle, captionHeight / 2 + (config()->hasAnimatedQuizTimeButtonOnHomepage() ? 1 : 0));
        return button->add(picture);
    }
    bool isSkillBased = config()->isSkillBasedHomepage();
    std::string text = ResourceLoader::getInstance()->getLocString(tile.title);
    Utilities::toupper(text);
    Label* label = WhLabel::createBoldTextLabelWithDimensions(text, 9, {isSkillBased ? 86.7f : 106.7f, 0});
    label->setColor(Color3::Black);
    label->setPosition(CaptionBox.center());
    Layout* box = Layout::create();
    box->setContentSize(CaptionBox);
    box->setAnchor(0.5f, 0.5f);
    // 53 is half the width of CaptionBox, so the box begins at the button's left edge; on a
    // skill-based page it is centred on the button instead.
    box->setPosition(isSkillBased ? middle : 53, 15);
    box->add(label);
    button->add(box);
}

Widget* HomeTilesListViewBlock::createSkillBasedTileWidget(const std::vector<Widget*>& tiles,
                                                           const std::string& skillType) {
    constexpr std::string_view background = "common/chrome/app/skill_box.png";
    Size size = Utilities::getSpriteDimensions(background);
    Layout* box = Layout::create();
    box->setContentSize(size);
    box->setBackgroundPicture(background);
    // Each step is 1.4 times the width of the tile just placed, which leaves a gap of 0.4 widths.
    // Tiles 100 wide stand at 40, 180 and 320.
    float x = 40;
    for (Widget* tile : tiles) {
        tile->setPosition(x, 0.146f * size.height);
        box->add(tile, 1000);
        x += 1.4f * tile->contentSize().width;
    }
    Sprite* skill = Utilities::createSprite(Utilities::format("common/chrome/app/{0}.png", skillType));
    skill->setPosition(size.width / 2, 0.86f * size.height);
    box->add(skill, 1000);
    return box;
}

void HomeTilesListViewBlock::onDemandTileClickCallback(const std::string& uri, Node* tile) {
    // The pack's name does three jobs here: it finds the pack, marks the label and forms the
    // event's name. A storyId of "abc" gives "abc_ap" and waits for "abc_ap_DownLoaded".
    std::string pack = Url::getParam(uri, "storyId") + "_ap";
    // The label below carries the pack's name as its selector, so finding it means that an earlier
    // press is still waiting.
    if (DomUtils::querySelector(tile, pack)) return;  // on its way
    if (!AppManager::get()->getPlatformInterop()->getPackLocation(pack).empty()) {
        ProtocolHandler::getInstance()->execute(uri);
        return;
    }
    Label* label = WhLabel::createBoldTextLabel("DownLoading...", 12);
    label->setPosition(tile->contentSize().center());
    DomUtils::setSelector(label, pack);
    tile->add(label, Topmost);
    // The event only takes the label away. The story opens on a later press, once the pack has a
    // location.
    label->on(pack + "_DownLoaded", [label](void*) { label->remove(); });
}

void HomeTilesListViewBlock::rateingDialogCallBack() {
    AppRater* rater = AppRater::create();
    add(rater);
    rater->show();
}

}  // namespace WhApp::Page
