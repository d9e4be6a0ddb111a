// The page, its buttons and the tab with more apps.
#include "page/ParentsControlV2.h"

#include "common/AppConstants.h"
#include "common/AppManager.h"
#include "common/Navigator.h"
#include "common/ProtocolHandler.h"
#include "common/Utilities.h"
#include "controls/dialogs/WhLabel.h"
#include "controls/ui/DomUtils.h"
#include "services/ConfigurationBase.h"
#include "services/ResourceLoader.h"

namespace WhApp::Controls {

namespace {

// The page is laid out for this width; init shrinks the whole panel where the screen offers less,
// so the parts inside can keep fixed sizes.
constexpr float PanelWidth = 420;
constexpr float BackButtonWidth = 46;  // with the room around it
constexpr Color3 Teal{0, 131, 143}, LightBlue{3, 155, 229};

// The size is taken from the picture once, here. Whatever a caller adds to the button later, as
// createHomeButton does, leaves that size as it was.
div* createButton(std::string_view name, Node* picture, std::function<void()> clicked) {
    div* button = div::create(picture->boundingBox().size());
    DomUtils::setSelector(button, name);
    button->addChildInCenter(picture);
    button->setDivTouchEffect(DivTouchEffect::Button);
    button->onClick(std::move(clicked));
    return button;
}

// The uri is copied into the function, so a button can be tapped long after the item it was made
// from is gone.
std::function<void()> execute(const std::string& uri) {
    return [uri] { ProtocolHandler::getInstance()->execute(uri); };
}

div* createPanel(Size size, std::string_view hexColor) {
    div* panel = div::create(size);
    panel->setColor(Utilities::parseHexColor(hexColor));
    return panel;
}

}  // namespace

ParentsControlV2* ParentsControlV2::create() {
    return make<ParentsControlV2>();
}

// Static because the constructor passes the result to the base class, before this object's own
// members exist.
std::shared_ptr<const ParentsControlSchema> ParentsControlV2::getData() {
    return read("json/parents/parentscorner_V2_{0}.json");
}

// The right column is built before the tab widget, whose width is what the column leaves: 420 - 63
// = 357. If the base class fails, nothing is built and the page reports the failure.
bool ParentsControlV2::init() {
    if (!ParentsControl::init()) return false;
    const Size visible = Utilities::getVisibleSize();
    setContentSize(visible);
    Sprite* background = Utilities::createSprite(backgroundUri);
    background->setPosition(visible.center());
    add(background);

    // In the middle, from the lower edge to the upper one. On narrow screens it makes room for the back button.
    const float left = std::max((visible.width - PanelWidth) / 2, BackButtonWidth);
    // On a screen 400 wide, left is max(-10, 46) = 46 and the scale is 354 / 420, about 0.84, so
    // the panel ends exactly at the right edge. On wide screens the scale stays 1 and the panel
    // keeps its 420.
    const float scale = std::min((visible.width - left) / PanelWidth, 1.f);
    // Divided by the scale, so that the panel spans the full visible height again once it is
    // shrunk.
    div* panel = div::create({PanelWidth, visible.height / scale});
    panel->setScale(scale);
    panel->setPosition(left + PanelWidth * scale / 2, visible.height / 2);
    add(panel);
    div* rightColumn = createRightTrailContainer();
    // Set before the tabs are handed over, because the functions that build their contents read
    // the scroll view's size through this member.
    tabWidget_ =
        WhTabWidget::create(int(PanelWidth - rightColumn->contentSize().width), int(panel->contentSize().height));
    tabWidget_->setMainTabItems(getMainTabViewItemsData());
    tabWidget_->populate();
    panel->addChildToLeft(tabWidget_);
    panel->addChildToBottonRight(rightColumn);
    div* links = createExternalLinksContainer();
    tabWidget_->getTabContainer()->addChildToLeft(links);
    // addChildToLeft decides the place, so the shift by 5 has to come after it.
    links->setPosition(links->position() + Point{5, 0});

    add(Utilities::createActivityNavigationMenu([] { Navigator::navigateBack(); }, {}), Topmost);
    return true;
}

void ParentsControlV2::onEnter() {
    ParentsControl::onEnter();
    createPanelAd();
    showPanelAd();
}

void ParentsControlV2::createPanelAd() {
    // The first test keeps a second entry from making another ad while the slot still holds one.
    // Where the platform has no such ad, the slot stays empty, and onEnter calls show on it all
    // the same.
    if (!panelAd_ && config()->hasPlatformPanelAdSupport()) panelAd_.create(this, "WHAdId_ParentsControl_Panel");
}

void ParentsControlV2::leave() {
    disposePanelAd();
    Utilities::showInAppRateusDialog();
    ParentsControl::leave();
}

// --- the page's parts

std::vector<WhTabItemSchema> ParentsControlV2::getMainTabViewItemsData() {
    // A tab whose feature is switched off in the configuration is skipped altogether. An id other
    // than the two known ones still gets its tab, but without a function for its content. The
    // contents aren't built here: each function does that when it is called, and it needs this
    // page to be alive then.
    std::vector<WhTabItemSchema> tabs;
    for (const Item& item : section("main_tabs").list) {
        WhTabItemSchema tab{.imgSrc = item.imgSrc, .activeImgSrc = item.customKey1};
        if (item.id == "child_progress") {
            if (!config()->hasChildProgress()) continue;
            tab.contentCallback = [this] { return createChildsProgressLayout(); };
        } else if (item.id == "moreapps") {
            if (!config()->hasMoreApps()) continue;
            tab.contentCallback = [this] { return createMoreAppsSection(); };
        }
        tabs.push_back(std::move(tab));
    }
    return tabs;
}

// The buttons are gathered first because the column needs its final height when it is created. Two
// buttons of 40 give 2 * (40 + 2) = 84. Items that yield no button add neither height nor gap.
div* ParentsControlV2::createRightTrailContainer() const {
    constexpr float width = 63, gap = 2;
    std::vector<div*> buttons;
    float height = 0;
    for (const Item& item : section("right_trail_items").list) {
        div* button = createRightTrailItem(item);
        if (!button) continue;
        buttons.push_back(button);
        height += buttons.back()->contentSize().height + gap;
    }
    div* column = div::create({width, height});
    column->setItemMargin(0, gap);
    for (div* button : buttons) column->addChildToTopLeft(button);
    return column;
}

div* ParentsControlV2::createRightTrailItem(const Item& item) {
    if (item.id == "sound") return Utilities::createSoundButtonCore();
    return item.id == "music" ? Utilities::createMusicButtonCore() : nullptr;
}

div* ParentsControlV2::createExternalLinksContainer() const {
    std::vector<div*> buttons;
    Size size;
    for (const Item& item : section("external_links").list) {
        // Only this one leads anywhere.
        auto clicked = item.id == "rateus" ? execute(item.target) : [] {};
        buttons.push_back(createButton(item.id, Utilities::createSprite(item.imgSrc), std::move(clicked)));
        // The widths add up, while the height is that of the last button, which suits pictures of
        // equal height. Without items the row has no extent.
        size = {size.width + buttons.back()->contentSize().width, buttons.back()->contentSize().height};
    }
    div* row = div::create(size);
    for (div* button : buttons) row->addChildToLeft(button);
    return row;
}

// The transparent picture fixes the size of the button. The visible one lies on top and can be
// enlarged without changing that size.
div* ParentsControlV2::createHomeButton() {
    Sprite* area = Utilities::createSprite(AssetStore::Image_Common_MusicSoundBackground);
    area->setOpacity(0);
    div* button = createButton("home", area, [] { Navigator::navigateToHome(); });
    Sprite* picture = Utilities::createSprite(AssetStore::Image_Common_Button_QuizHome);
    picture->setScale(1.1f);
    button->addChildInCenter(picture);
    return button;
}

// --- more apps

Node* ParentsControlV2::createMoreAppsSection() const {
    // Two rows of apps are 260 high and the social part is 135, so the section gets 260 + 135 - 15
    // = 380, or the scroll view's height if that is greater. Both parts must be built first, as
    // their heights are needed here.
    constexpr float overlap = 15;
    Node* apps = createMoreAppsLayout();
    Node* social = createSocialLayout();
    // It fills what is visible.
    const float height = std::max(apps->contentSize().height + social->contentSize().height - overlap,
                                  tabWidget_->getScrollViewSize().height);
    div* section = createPanel({apps->contentSize().width, height}, "7cffff");
    section->addChildToTop(apps);
    section->addChildToTop(social);
    return section;
}

Node* ParentsControlV2::createMoreAppsLayout() const {
    constexpr float rowHeight = 120, below = 20, sides = 50;
    const std::vector<Item>& apps = section("moreapps").list;
    // Rounded up: seven apps need (7 + 2) / 3 = 3 rows, and the panel becomes 3 * 120 + 20 = 380
    // high. With no apps only the 20 below remain.
    const std::size_t rows = (apps.size() + 2) / 3;
    const float width = std::trunc(tabWidget_->getScrollViewSize().width);
    div* panel = createPanel({width, rowHeight * float(rows) + below}, "B2FFFF");
    // Each step takes up to three apps. The middle and the right one are checked, because the last
    // row may be short; a single app there stands at the left.
    for (std::size_t i = 0; i < apps.size(); i += 3) {
        div* row = div::create({width - sides, rowHeight});
        row->addChildToLeft(createMoreAppsItem(apps[i]));
        if (i + 1 < apps.size()) row->addChildInCenter(createMoreAppsItem(apps[i + 1]));
        if (i + 2 < apps.size()) row->addChildToRight(createMoreAppsItem(apps[i + 2]));
        panel->addChildToTop(row);
    }
    // A strip in the section's colour inside the 20 left below the rows, so that the panel is set
    // off from what follows.
    panel->addChildToBottom(createPanel({width, 10}, "7cffff"));
    return panel;
}

div* ParentsControlV2::createMoreAppsItem(const Item& item) {
    auto text = [](const std::string& id) { return ResourceLoader::getInstance()->getLocString(id); };
    Sprite* icon = Utilities::createSprite(item.imgSrc);
    // An icon of 100 by 100 gets a cell of 120 by 130. Its centre is put at 130 - 50 = 80, so it
    // touches the upper edge, and the room beneath is for the download button, at 0.22 * 130 =
    // 28.6, and the caption.
    const Size size{icon->contentSize().width * 1.2f, icon->contentSize().height * 1.3f};
    div* app = div::create(size);
    icon->setPosition(size.width / 2, size.height - icon->contentSize().height / 2);
    app->add(icon);
    div* download =
        createButton(item.id, Utilities::createSprite("common/chrome/parents_section/parents_button_download.png"),
                     execute(item.target));
    download->setPosition(size.width / 2, size.height * 0.22f);
    app->add(download);
    Label* caption = WhLabel::createTextLabel(text(item.titlePart1) + " " + text(item.titlePart2), 9);
    caption->setTextColor(Color4(LightBlue));
    caption->setPosition(size.width / 2, 0);
    app->add(caption);
    return app;
}

Node* ParentsControlV2::createSocialLayout() const {
    constexpr float rowHeight = 45, lastRowHeight = 40, gap = 18;
    const float width = tabWidget_->getScrollViewSize().width;
    // The rows must have their widths before any button exists, so one picture of each kind is
    // measured for all. With icons 40 wide the first row is 3 * 40 + 2 * 18 = 156.
    const float icon =
        Utilities::getSpriteDimensions("common/chrome/parents_section/parents_button_facebook.png").width;
    const float wide =
        Utilities::getSpriteDimensions("common/chrome/parents_section/parents_button_facebook_share.png").width;
    div* icons = div::create({3 * icon + 2 * gap, rowHeight});
    div* shares = div::create({2 * wide + gap, rowHeight});
    div* last = div::create({width, lastRowHeight});
    for (div* row : {icons, shares}) row->setItemMargin(gap, 0);

    const std::vector<Item>& items = section("social").list;
    // The position in the list alone decides the row: items 0 to 2 are icons, 3 and 4 share
    // buttons, 5 stands by itself. Further items are ignored, so reordering the data moves buttons
    // between rows.
    for (std::size_t i = 0; i < std::min<std::size_t>(items.size(), 6); ++i) {
        div* button = createSocialItem(items[i]);
        if (i < 3) {
            icons->addChildToLeft(button);
        } else if (i < 5) {
            shares->addChildToLeft(button);
        } else {
            last->addChildToTop(button);
            button->setPosition(button->position() - Point{0, 5});
        }
    }
    div* column = div::create({width, 3 * rowHeight});
    for (div* row : {icons, shares, last}) column->addChildToTop(row);
    return column;
}

// An item without a picture becomes a text button, which is then only as large as its words.
div* ParentsControlV2::createSocialItem(const Item& item) {
    if (!item.imgSrc.empty()) return createButton(item.id, Utilities::createSprite(item.imgSrc), execute(item.target));
    Label* label = WhLabel::createTextLabel(item.title, 10);
    label->setTextColor(Color4(Teal));
    return createButton(item.id, label, execute(item.target));
}

}  // namespace WhApp::Controls
